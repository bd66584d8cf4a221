// What all requests to an institution have in common: how the OFX library is set, who the program says it is, and how
// the user learns of a failure.
//
//   const OfxComponent account("Account");
//   return SendRequest(account, "OFX.GetAccountInfo", [&] { return account.Integer("GetInfo", user, password, ...); });
#pragma once

#include "base/Date.h"
#include "exchange/OfxLibrary.h"

namespace ImportExport::OfxImport {

inline const QString ApplicationId = QStringLiteral("QWIN"), ApplicationVersion = QStringLiteral("2500");
QString RequestDate(const Date& date);  // "03/09/2016"

// Runs a request and waits for its answer, while the user sees that the program is busy. Gives its status: 0 for
// success.
int64_t Send(const OfxComponent& component, const std::function<int64_t()>& request,
             const QString& dateFormat = QStringLiteral("YYYYMMddHHmmss.xxx"));
// The same; true for success. Else the user has been told. The place is the request's name in the error report.
bool SendRequest(const OfxComponent& component, const QString& place, const std::function<int64_t()>& request);

}  // namespace ImportExport::OfxImport
