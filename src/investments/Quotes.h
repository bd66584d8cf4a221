// Numbers from the quotes service, one after the other.
//
//   UI::QuotesRun run;
//   for (const QString& symbol : symbols) Show(symbol, UI::DownloadInvestmentPrice(run, symbol));
//   run.TellWhatIsLeft();
#pragma once

#include <QDeadlineTimer>

namespace UI {

// What one click asks for. Whoever gets no answer within five seconds is passed over; after the third, or a minute in
// all, nothing more is asked, so that a silent service can't hold the program for long.
class QuotesRun {
 public:
  QByteArray Ask(const QString& name, const QString& query);  // empty without an answer
  void TellWhatIsLeft() const;                                // by the names, if anything wasn't asked

 private:
  QDeadlineTimer mEnd{std::chrono::minutes{1}};
  int64_t mSilences = 0;
  QStringList mLeft;
};

// 0 when the service gives none.
double DownloadInvestmentPrice(QuotesRun& run, const QString& symbol);
double DownloadRate(QuotesRun& run, const QString& fromCode, const QString& toCode);

}  // namespace UI
