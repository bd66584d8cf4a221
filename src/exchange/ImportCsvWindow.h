// The assistant for CSV files. After the file it asks what the columns of its table hold.
#pragma once

#include "controls/Captions.h"
#include "controls/CustomComboBox.h"
#include "controls/SafePopupMenu.h"
#include "exchange/CsvFile.h"
#include "exchange/FileImportAssistant.h"

class ImportCsvWindow : public FileImportAssistant {
 public:
  ImportCsvWindow();

  SafePopupMenu* DelimiterPopup = nullptr;
  CustomComboBox* StartingRowCombo = nullptr;
  PushButton* PushButton1 = nullptr;  // shows the file
  // Rows are the numbers of columns, the first one stands for none.
  SafePopupMenu *DatePopup = nullptr, *NumberPopup = nullptr, *PayeePopup = nullptr, *MemoPopup = nullptr,
                *CategoryPopup = nullptr, *WithdrawalPopup = nullptr, *DepositPopup = nullptr;
  CheckBox* AmountCheck = nullptr;
  CustomComboBox* Number2Combo = nullptr;

 protected:
  void CreateControls() override;
  bool IsReady() override;
  int64_t Import(const FolderItem& file, Data::ImportRun& run) override;

 private:
  static constexpr int64_t MappingPage = PageCount;

  SafePopupMenu* AddColumnPopup(const QString& caption, int64_t left, int64_t top, int64_t column);
  void CreateMappingPage();
  void StartingRowCombo_LostFocus();
  void AmountCheck_Action();
  void PushButton1_Action();
  QString FindClash() const;  // what is wrong with the columns; empty when nothing is
  ImportExport::CsvFormat Format() const;
};
