// The windows in which the user keeps his import filters, and what the filters do.
#include "exchange/ImportFilters.h"

#include "exchange/ImportFilterTrainerWindow.h"
#include "exchange/ImportFilterWindow.h"
#include "exchange/ImportFiltersWindow.h"
#include "lists/CategoryWindow.h"
#include "support/Errors.h"
#include "support/Program.h"

namespace {

// Each test gets a Program of its own, whose data file holds no import filters yet. Tests put
// filters straight into the table and read the results from ImportFilters or from the list in the
// window.
class Filters : public testing::Test {
 protected:
  int64_t AddFilter(const Variant& text, const Variant& category, const Variant& payee) {
    return file.Add("ImportFilters", {{"SearchText", text}, {"CategoryID", category}, {"PayeeID", payee}});
  }
  // Builds its ImportFilters anew on each call, so filters added since the last one count. The
  // pair has the payee first and the category second, the reverse of AddFilter, and -1 stands for
  // no match.
  std::pair<int64_t, int64_t> Find(const QString& payee, const QString& memo = {}) {
    const auto meaning = ImportExport::ImportFilters(*file).Find(payee, memo);
    return {meaning.PayeeID, meaning.CategoryID};
  }
  static QStringList Rows(const ImportFiltersWindow& window) {
    const CustomListBox& list = *window.ImportFilterList;
    QStringList rows;
    for (int64_t i = 0; i < list.ListCount(); ++i)
      rows += list.Cell(i, 0) + '|' + list.Cell(i, 1) + '|' + list.Cell(i, 2);
    return rows;
  }
  static Ref<ImportFiltersWindow> Open() {
    App().Dispatch("ToolsImportFilters");
    return App().FrontWindow().As<ImportFiltersWindow>();
  }

  Program program;
  // Refers into program and so must stand below it: members are built in the order of their
  // declaration.
  DataFile& file = program.File;
};

}  // namespace

TEST_F(Filters, TheLongestThatFitsInPayeeOrMemoCounts) {
  // A null or empty text has to match nothing, or these two would catch every line.
  AddFilter({}, file.Salary, file.Employer);
  AddFilter("", file.Salary, file.Employer);
  AddFilter("FUEL", file.DiningOut, file.Mueller);
  AddFilter("corner market", file.Groceries, file.Grocer);
  AddFilter("MÜLLER", file.Food, file.Mueller);
  const int64_t ann = file.Add("Payees", {{"Name", "Ann"}}), green = file.Add("Payees", {{"Name", "Green"}});
  // Three letters have to stand as a word: Ann fits in ANN0231, where a digit follows, but not in
  // HANNAH or ANNUAL. FUEL, with four, also fits inside FUELSTOP.
  AddFilter("Ann", file.Savings, ann);
  AddFilter("green", file.Food, green);
  AddFilter("Green Grocer", file.Groceries, file.Grocer);
  // The same text as an earlier filter but for its case, with another meaning. The earlier one
  // wins, so CORNER MARKET 1234 still gives Grocer and Groceries.
  AddFilter("CORNER MARKET", file.Food, file.Mueller);
  const struct {
    const char *Payee, *Memo;
    int64_t PayeeID, CategoryID;
  } cases[] = {
      {"CORNER MARKET 1234", "", file.Grocer, file.Groceries},
      {"CORNER  MARKET", "", -1, -1},
      {"POS PURCHASE", "Corner Market 12", file.Grocer, file.Groceries},
      {"SUPERCORNER MARKETS", "FUELSTOP 17", file.Grocer, file.Groceries},
      {"FUELSTOP 17", "", file.Mueller, file.DiningOut},
      {"Bäckerei Müller", "", file.Mueller, file.Food},
      {"HANNAH FABRICS", "ANNUAL FEE", -1, -1},
      {"JOHANN & ANN0231", "", ann, file.Savings},
      {"GREEN GROCER 17", "", file.Grocer, file.Groceries},
      {"", "", -1, -1},
  };
  for (const auto& one : cases)
    EXPECT_EQ(Find(one.Payee, one.Memo), std::pair(one.PayeeID, one.CategoryID)) << one.Payee;
}

TEST_F(Filters, AreAddedEditedAndDeletedInTheirList) {
  AddFilter("zoo", file.Groceries, file.Mueller);
  const auto window = Open();
  // The answer to a modal window is arranged before the click that opens it, since the lines after
  // the click already expect its result.
  Drive::WhenModal<ImportFilterWindow>([&](ImportFilterWindow& editor) {
    EXPECT_EQ(editor.Title(), "Add Import Filter");
    const struct {
      const char *Typed, *Message;
    } steps[] = {{" ", "Please enter the search text."},
                 {"acme ", "Please enter a category."},
                 {"Food:Dining Out", "Please enter a payee."}};
    // Typing goes to the field with the focus, and no step moves it. Each refusal must therefore
    // leave the cursor in the field that is missing, or the category would be typed into the
    // search text.
    for (const auto& [typed, message] : steps) {
      Drive::Type(typed);
      Drive::WhenMessage("OK");
      Drive::Click(editor.RecordButtonsContainer1->RecordButton);
      EXPECT_EQ(Drive::LastMessage(), message);
    }
    Drive::Type(" Acme Bar ");
    Drive::Press(Qt::Key_Return);
  });
  Drive::Click(window->RecordButtonsContainer1->RecordButton);
  EXPECT_EQ(Rows(*window), QStringList({"zoo|Food:Groceries|Müller", "acme|Food:Dining Out|Acme Bar"}));
  EXPECT_EQ(window->ImportFilterList->ListIndex(), 1);

  Drive::WhenModal<ImportFilterWindow>([&](ImportFilterWindow& editor) {
    EXPECT_EQ(editor.Title(), "Edit Import Filter");
    EXPECT_EQ(editor.CategoryCombo->Text() + editor.PayeeCombo->Text(), "Food:GroceriesMüller");
    // One letter has to replace all of zoo, so the text must be selected when the editor opens.
    Drive::Type("z");
    Drive::Press(Qt::Key_Return);
  });
  Drive::DoubleClickCell(window->ImportFilterList, 0);
  EXPECT_EQ(Rows(*window), QStringList({"z|Food:Groceries|Müller", "acme|Food:Dining Out|Acme Bar"}));

  // Shift extends the selection from row 0, which was double-clicked before, to row 1, so one Yes
  // deletes both.
  Drive::ClickCell(window->ImportFilterList, 1, 0, Qt::LeftButton, Qt::ShiftModifier);
  Drive::WhenMessage("Yes");
  Drive::Click(window->RecordButtonsContainer1->CancelButton);
  EXPECT_EQ(Rows(*window), QStringList());
  for (PushButton* button :
       {window->RecordButtonsContainer1->AddMoreButton, window->RecordButtonsContainer1->CancelButton}) {
    Drive::WhenMessage("OK");
    Drive::Click(button);
  }
  EXPECT_EQ(Drive::LastMessage(), "You must select an item from the list to delete.");
  window->Close();
}

TEST_F(Filters, AreTrainedFromTheFirstCategoryOfEachPayee) {
  AddFilter("acme works", file.Food, file.Employer);
  const int64_t gone = file.Add("Payees", {{"Name", "Shop"}}), twin = file.Add("Payees", {{"Name", "SHOP"}});
  // The categories -1, null and 99999 are passed over. SHOP then gets Dining Out before Shop gets
  // Food, and as the names differ in case alone, one filter results, with the earlier category.
  // All dates are equal, so the order of adding decides.
  for (const auto& [payee, category] :
       {std::pair(gone, Variant(-1)), std::pair(gone, Variant()), std::pair(gone, Variant(99999)),
        std::pair(twin, Variant(file.DiningOut)), std::pair(gone, Variant(file.Food))})
    file.Add("Transactions", {{"AccountID", file.Checking},
                              {"TransactionDate", Date(2016, 3, 20)},
                              {"PayeeID", payee},
                              {"CategoryID", category},
                              {"Withdrawal", 5}});
  const auto window = Open();
  const auto train = [&] {
    Drive::WhenModal<ImportFilterTrainerWindow>([&](ImportFilterTrainerWindow& trainer) {
      Drive::WhenMessage("OK");
      Drive::Click(trainer.StartButton);
    });
    Drive::Click(window->TrainButton);
  };
  train();
  const QStringList trained = Rows(*window);
  // The filter that was there keeps its spelling and its Food, and training adds no second one for
  // the same text.
  EXPECT_EQ(trained.filter("acme", Qt::CaseInsensitive), QStringList("acme works|Food|Acme Works"));
  EXPECT_EQ(trained.filter("shop|", Qt::CaseInsensitive), QStringList("SHOP|Food:Dining Out|SHOP"));
  EXPECT_TRUE(trained.contains("Green Grocer|Food:Groceries|Green Grocer")) << trained.join('\n').toStdString();
  train();
  EXPECT_EQ(Rows(*window), trained);

  file->SQLExecuteSafe("DELETE FROM ImportFilters");
  // The trigger stops the insert of SHOP and no other, which shows whether filters written in the
  // same run stay behind.
  file->SQLExecuteSafe(
      "CREATE TRIGGER Full BEFORE INSERT ON ImportFilters WHEN NEW.SearchText = 'SHOP' "
      "BEGIN SELECT RAISE(ABORT, 'full'); END");
  Errors errors;
  Drive::WhenModal<ImportFilterTrainerWindow>([&](ImportFilterTrainerWindow& trainer) {
    Drive::Click(trainer.StartButton);
    EXPECT_TRUE(errors.Take().endsWith("full"));
    Drive::Click(trainer.CancelButton);
  });
  Drive::Click(window->TrainButton);
  // Green Grocer and others could have had their filters, but one failure takes back the whole
  // training.
  EXPECT_EQ(Rows(*window), QStringList());
  window->Close();
}
