/*
 * Fetches a share price or an exchange rate over HTTP. 0 means that there was no usable answer.
 */
#include "ui/Quotes.h"

#include "app/Addresses.h"
#include "base/HTTPSocket.h"

namespace UI {

namespace {

// The answer is one line of fields with commas, the wanted number the second.
double SecondField(const QString& pathAndQuery) {
  auto socket = Make<HTTPSocket>();
  const QList<QByteArray> fields = socket->Get("http://" + Addresses::QuotesHost() + pathAndQuery, 5).split(',');
  bool isNumber = false;
  const double value = fields.size() < 2 ? 0 : fields[1].trimmed().toDouble(&isNumber);
  return isNumber && std::isfinite(value) ? value : 0;
}

QString Encoded(const QString& text) {
  return QString::fromLatin1(QUrl::toPercentEncoding(text));
}

}  // namespace

double DownloadInvestmentPrice(const QString& symbol) {
  return SecondField("/d/quotes.csv?s=" + Encoded(symbol) + "&f=sl1c1d1&e=.csv");
}

double DownloadRate(const QString& fromCode, const QString& toCode) {
  return SecondField("/d/quotes.csv?s=" + Encoded(fromCode) + Encoded(toCode) + "=X&f=sl1d1t1c1ohgv&e=.csv");
}

}  // namespace UI
