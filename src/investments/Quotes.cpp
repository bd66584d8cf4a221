#include "investments/Quotes.h"

#include <QDeadlineTimer>

#include "app/Addresses.h"
#include "base/HTTPSocket.h"
#include "base/Text.h"

namespace UI {

namespace {

// Whoever wants all currencies asks for one after the other. When the service is silent, waiting for each would hold
// the program for minutes: after the first, those that follow at once get nothing.
QByteArray Ask(const QString& query) {
  constexpr int64_t seconds = 5;
  static QDeadlineTimer isSilent(0);
  if (!isSilent.hasExpired()) return {};
  const QDeadlineTimer patience(std::chrono::seconds{seconds - 1});  // the socket counts coarsely
  const QByteArray answer =
      Make<HTTPSocket>()->Get("http://" + Addresses::QuotesHost() + "/d/quotes.csv?" + query, seconds);
  if (answer.isEmpty() && patience.hasExpired()) isSilent.setRemainingTime(1000);
  return answer;
}

// The answer is one line of fields with commas: the symbol, the wanted number, and more. What doesn't begin with the
// symbol is something else, like the log-in page of a hotel.
double Quote(const QString& symbol, const QString& fields) {
  const QString query = "s=" + QString::fromLatin1(QUrl::toPercentEncoding(symbol, "=")) + "&f=" + fields + "&e=.csv";
  const QList<QByteArray> answer = Ask(query).split(',');
  if (answer.size() < 2 || !Equal(Trim(QString::fromUtf8(answer[0]).remove('"')), symbol)) return 0;
  const double value = answer[1].trimmed().toDouble();
  return value > 0 && std::isfinite(value) ? value : 0;
}

}  // namespace

double DownloadInvestmentPrice(const QString& symbol) {
  return symbol.isEmpty() ? 0 : Quote(symbol, "sl1c1d1");
}

double DownloadRate(const QString& fromCode, const QString& toCode) {
  return Quote(fromCode + toCode + "=X", "sl1d1t1c1ohgv");
}

}  // namespace UI
