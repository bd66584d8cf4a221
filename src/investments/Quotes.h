// One number from the quotes service; 0 when it gives none within five seconds.
#pragma once

namespace UI {

double DownloadInvestmentPrice(const QString& symbol);
double DownloadRate(const QString& fromCode, const QString& toCode);

}  // namespace UI
