/*
 * Checks the number items that a data file keeps as one text, first through the Data functions and
 * then through the window that lists, adds and deletes them. Both tests read the stored text back
 * as well as the result, because items are listed in sorted order but stored in the order they
 * were added.
 */
#include "data/NumberItems.h"
#include "lists/NumberItemWindow.h"
#include "lists/NumberItemsManagerWindow.h"
#include "support/DataFile.h"
#include "support/Drive.h"

namespace {

QString Stored(DataFile& file) {
  return file->SQLSelectSafe("SELECT NumberItems FROM BrivaneQuillmarsh")->FieldAt(0).Text();
}

void Store(DataFile& file, const Variant& text) {
  file->SQLExecuteSafe("UPDATE BrivaneQuillmarsh SET NumberItems = ?", {text});
}

}  // namespace

TEST(NumberItems, AreStoredEachWithItsLineEnd) {
  DataFile file;
  Store(file, "EFT\r\nFT\nATM\rrest");
  // Text after the last line end, here rest, is not listed as an item, yet it stays stored.
  EXPECT_EQ(Data::GetNumberItems(*file, {"Check"}).join(' '), "ATM Check EFT FT");
  // FT is also the tail of EFT, so a deletion has to match a whole item.
  Data::DeleteNumberItem(*file, "FT");
  EXPECT_EQ(Stored(file), "EFT\nATM\nrest");
  EXPECT_TRUE(Data::AddNumberItem(*file, " Wire "));
  EXPECT_EQ(Stored(file), "EFT\nATM\nrest\nWire\n");
  // Case doesn't make an item different.
  EXPECT_FALSE(Data::AddNumberItem(*file, "wire"));

  Store(file, Variant());
  EXPECT_FALSE(Data::AddNumberItem(*file, " "));
  EXPECT_TRUE(Data::AddNumberItem(*file, "ATM"));
  EXPECT_EQ(Stored(file), "ATM\n");
}

TEST(NumberItems, AreAddedAndDeletedInTheirWindow) {
  DataFile file;
  Store(file, "Deposit\nATM\n");
  const auto window = Make<NumberItemsManagerWindow>();
  window->Show();
  EXPECT_EQ(window->ItemList->Cell(0, 0), "ATM");
  Drive::WhenModal<NumberItemWindow>([](NumberItemWindow& item) {
    Drive::Type("atm");
    // The answer is arranged before the key press that brings up the message.
    Drive::WhenMessage("OK");
    Drive::Press(Qt::Key_Return);
    EXPECT_EQ(Drive::LastMessage(), "That item already exists, please enter a different one.");
    item.ItemField->SetText("Cash");
    Drive::Press(Qt::Key_Return);
  });
  Drive::Click(window->OKCancelButtonsContainer1->OKButton);
  EXPECT_EQ(window->ItemList->Cell(1, 0), "Cash");

  Drive::WhenMessage("OK");
  Drive::Click(window->OKCancelButtonsContainer1->CancelButton);
  EXPECT_EQ(Drive::LastMessage(), "You must select an item from the list to delete.");
  // Row 0 is ATM, which is stored second.
  window->ItemList->SetListIndex(0);
  Drive::WhenMessage("Yes");
  Drive::Click(window->OKCancelButtonsContainer1->CancelButton);
  EXPECT_EQ(window->ItemList->ListCount(), 2);
  EXPECT_EQ(Stored(file), "Deposit\nCash\n");
  window->Close();
}
