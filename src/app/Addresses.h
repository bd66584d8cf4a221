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
// A part of the address of the one institution that wants to be asked for earlier days than others; none by default.
inline QString DateShiftHost() {
  return qEnvironmentVariable("TALLYWICKE_DATE_SHIFT_HOST");
}

}  // namespace Addresses
