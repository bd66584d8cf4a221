/*
 * Asks an institution two things through an OfxComponent: which services it offers at which
 * addresses, and which accounts the user has there. Both functions work alike: they make and
 * initialize a component, let SendRequest run the actual call, and then copy the answer out of the
 * component by name and index. An empty optional means that the request failed.
 */
#include "online/Institution.h"

#include "base/Text.h"
#include "online/Requests.h"

namespace ImportExport::OfxImport {

namespace {

// The institution tells everything that it has told since.
const QString SinceEver = QStringLiteral("01/01/1990");

}  // namespace

std::optional<FiProfile> ImportFiProfile(const Data::OnlineSettings& login, const QString& url,
                                         const QString& newPassword) {
  const OfxComponent component("FiProfile");
  OfxComponent::Initialize();
  // Has to be set before SendRequest, whose lambda makes the call that is to carry it.
  if (!newPassword.isEmpty()) component.Text("Config", "NewPassword=" + newPassword);
  if (!SendRequest(component, "Ofx.GetFiProfile", [&] {
        return component.Integer("GetProfile", login.User, login.Password, url, login.FiId, login.FiOrg, SinceEver,
                                 ApplicationId, ApplicationVersion);
      }))
    return std::nullopt;

  FiProfile profile;
  profile.ChangePasswordFirst = component.Flag("SignonPinChangeFirst", 0);
  // The second half of each pair is a reference into profile, so assigning to address below fills
  // the profile itself, though the table is const.
  const std::pair<const char*, QString&> services[] = {{"SIGNUPMSGSET", profile.SignUpUrl},
                                                       {"BANKMSGSET", profile.BankUrl},
                                                       {"CREDITCARDMSGSET", profile.CreditCardUrl},
                                                       {"INVSTMTMSGSET", profile.InvestmentUrl},
                                                       {"BILLPAYMSGSET", profile.BillPayUrl}};
  // Message sets that the table doesn't name are passed over, and services that the answer doesn't
  // name keep an empty address. If a name comes twice, the later address stays.
  for (int set = 0; set < component.Integer("MessageSetCount"); ++set) {
    const QString name = component.Text("MessageSetName", set);
    for (const auto& [service, address] : services)
      if (Equal(name, service)) address = component.Text("MessageSetUrl", set);
    if (Equal(name, "SIGNUPMSGSET"))
      profile.ListsAccounts = Contains(component.Text("MessageSetAggregate", set), "<AVAILACCTS>Y");
  }
  return profile;
}

std::optional<std::vector<OfxAccount>> ImportAccountInfo(const Data::OnlineSettings& login, const QString& url) {
  const OfxComponent component("Account");
  OfxComponent::Initialize();
  if (!SendRequest(component, "OFX.GetAccountInfo", [&] {
        return component.Integer("GetInfo", login.User, login.Password, url, login.FiId, login.FiOrg, SinceEver,
                                 ApplicationId, ApplicationVersion);
      }))
    return std::nullopt;

  // A successful answer without accounts gives an empty list, which callers must tell apart from
  // the empty optional of a failure.
  std::vector<OfxAccount> accounts;
  for (int row = 0; row < component.Integer("GetAccCount"); ++row)
    accounts.push_back({.Name = component.Text("GetAccDescription", row),
                        .AccountNumber = component.Text("GetAccId", row),
                        .RoutingNumber = component.Text("GetAccBankId", row),
                        .BankAccountType = component.Text("GetAccType", row),
                        .AccountServiceType = component.Text("GetAccServiceType", row)});
  return accounts;
}

}  // namespace ImportExport::OfxImport
