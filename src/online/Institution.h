// What the set-up for Direct Connect asks an institution. Without an answer the user has been told why.
#pragma once

#include "data/OnlineSettings.h"

namespace ImportExport::OfxImport {

// The services of an institution and their addresses; one that it doesn't offer has none.
struct FiProfile {
  bool ChangePasswordFirst = false;
  bool ListsAccounts = false;  // by ImportAccountInfo, at SignUpUrl
  QString SignUpUrl, BankUrl, CreditCardUrl, InvestmentUrl, BillPayUrl;
};
// Of the settings only the login and the institution are used. A new password takes the place of the old one there.
std::optional<FiProfile> ImportFiProfile(const Data::OnlineSettings& login, const QString& url,
                                         const QString& newPassword = {});

// One of the user's accounts at the institution, in the words of Data::OnlineSettings.
struct OfxAccount {
  QString Name, AccountNumber, RoutingNumber, BankAccountType, AccountServiceType;
};
std::optional<std::vector<OfxAccount>> ImportAccountInfo(const Data::OnlineSettings& login, const QString& url);

}  // namespace ImportExport::OfxImport
