// Asks in which order a file writes the numbers of its dates. The user sees one transaction of the file, with its date
// read in every order.
//
//   const std::optional<DateOrder> order = ImportExport::AskDateOrder(*this, {.Date = "1/31/16", .Payee = "Grocer"});
#pragma once

#include "base/Currency.h"
#include "controls/CustomHelpButton.h"
#include "controls/HighContrastFriendlyWindow.h"
#include "controls/SafePopupMenu.h"
#include "exchange/ImportedDate.h"
#include "framework/Label.h"
#include "framework/PushButton.h"

namespace ImportExport {

struct SampleTransaction {
  QString Date;  // as the file writes it
  QString Payee{};
  Currency Amount{};
  QString Memo{};
  QString Account{};
};
// Finds the one to show: its date tells most about the order. An opening balance of 1 January tells nothing.
class SampleSearch {
 public:
  std::optional<SampleTransaction> Best;
  bool Offer(const SampleTransaction& transaction);  // false when no other can tell more

 private:
  OrderClue mClue = OrderClue::NoDate;
};
// None when the user cancelled: then nothing may be imported.
std::optional<DateOrder> AskDateOrder(Window& parent, const SampleTransaction& sample);

}  // namespace ImportExport

class WebImportDateWindow : public HighContrastFriendlyWindow {
 public:
  explicit WebImportDateWindow(ImportExport::SampleTransaction sample) : mSample(std::move(sample)) {}

  std::optional<ImportExport::DateOrder> DateFormat;  // after OK

  Label *PayeeText = nullptr, *AmountText = nullptr, *MemoText = nullptr, *AccountText = nullptr;
  SafePopupMenu* DatePopup = nullptr;
  CustomHelpButton* HelpButton = nullptr;
  PushButton *OKButton = nullptr, *CancelButton = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  void Event_Open() override;

 private:
  void OKButton_Action();

  const ImportExport::SampleTransaction mSample;
};
