// Adds a security or changes one: its name, ticker symbol, currency, price and notes. The prices that it had before are
// listed, and can be cleared.
//
//   UI::OpenWindow(Make<InvestmentWindow>(security), UI::IsModal, UI::OneOnly);  // -1 or nothing: a new one
#pragma once

#include "controls/CustomDateControl.h"
#include "controls/CustomListBox.h"
#include "controls/SafePopupMenu.h"
#include "framework/TextArea.h"
#include "framework/TextField.h"
#include "ui/ItemWindow.h"

class InvestmentWindow : public ItemWindow {
 public:
  explicit InvestmentWindow(int64_t itemId = -1) : ItemWindow("Investments", itemId) {}

  TextField* NameField = nullptr;
  TextField* SymbolField = nullptr;
  SafePopupMenu* CurrencyPopup = nullptr;
  TextField* PriceField = nullptr;
  CustomDateControl* PriceDate = nullptr;
  Label* PriceHistoryText = nullptr;
  PushButton* ClearHistoryButton = nullptr;
  CustomListBox* PriceHistoryList = nullptr;
  TextArea* NotesArea = nullptr;
  PushButton* OKButton = nullptr;
  PushButton* CancelButton = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  void PopulateFields() override;
  void RecordShown(RecordSet& investment) override;
  bool ValidateInput() override;
  void Complete(DatabaseRecord& investment) const override;

 private:
  void BindPrice();
  void SymbolField_TextChange();
  void PriceField_LostFocus();
  void ClearHistoryButton_Action();

  static bool IsPrice(const QString& text);
  Currency Price() const;
  Variant History() const;

  // As the security was stored
  Currency mOldPrice;
  Date mOldDate = Date::None();
  QString mHistory;
};
