// The program's addresses on the network. Those of the two servers can be set by environment variables, so that a local
// server can stand in.
#pragma once

namespace Addresses {

inline const QString WebSite = QStringLiteral("https://www.tallywicke.example/");
inline const QString EmailUpdates = QStringLiteral("https://www.tallywicke.example/email");
inline const QString Support = QStringLiteral("https://www.tallywicke.example/support");

inline QString UpdateServer() {
  return qEnvironmentVariable("TALLYWICKE_UPDATE_SERVER", WebSite);
}
inline QString QuotesHost() {
  return qEnvironmentVariable("TALLYWICKE_QUOTES_HOST", "quotes.tallywicke.example");
}

}  // namespace Addresses
