#include "investments/Quotes.h"

#include "app/Addresses.h"
#include "base/HTTPSocket.h"
#include "base/Text.h"
#include "framework/Dialogs.h"

namespace UI {

namespace {

// The answer is one line of fields with commas: the symbol, the wanted number, and more. What doesn't begin with the
// symbol is something else, like the log-in page of a hotel.
double Quote(QuotesRun& run, const QString& name, const QString& symbol, const QString& fields) {
  const QString query = "s=" + QString::fromLatin1(QUrl::toPercentEncoding(symbol, "=")) + "&f=" + fields + "&e=.csv";
  const QList<QByteArray> answer = run.Ask(name, query).split(',');
  if (answer.size() < 2 || !Equal(Trim(QString::fromUtf8(answer[0]).remove('"')), symbol)) return 0;
  const double value = answer[1].trimmed().toDouble();
  return value > 0 && std::isfinite(value) ? value : 0;
}

}  // namespace

QByteArray QuotesRun::Ask(const QString& name, const QString& query) {
  constexpr int64_t seconds = 5, mostSilences = 3;
  if (mSilences == mostSilences || mEnd.hasExpired()) {
    mLeft += name;
    return {};
  }
  const QDeadlineTimer patience(std::chrono::seconds{seconds - 1});  // the socket counts coarsely
  const QByteArray answer =
      Make<HTTPSocket>()->Get("http://" + Addresses::QuotesHost() + "/d/quotes.csv?" + query, seconds);
  if (answer.isEmpty() && patience.hasExpired()) ++mSilences;
  return answer;
}

void QuotesRun::TellWhatIsLeft() const {
  if (!mLeft.isEmpty())
    MessageBox("The quotes service takes too long to answer. These were not asked for, and keep their value: " +
               mLeft.join(", ") + '.');
}

double DownloadInvestmentPrice(QuotesRun& run, const QString& symbol) {
  return symbol.isEmpty() ? 0 : Quote(run, symbol, symbol, "sl1c1d1");
}

double DownloadRate(QuotesRun& run, const QString& fromCode, const QString& toCode) {
  return Quote(run, toCode, fromCode + toCode + "=X", "sl1d1t1c1ohgv");
}

}  // namespace UI
