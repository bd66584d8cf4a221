/*
 * Types category names key by key into a combo box, then checks the text completion shows, the
 * text left once focus moves on, and the ID selected. The same rows and cases serve both ways of
 * listing accounts. Typed names must lead to categories unless they begin with "transfer:".
 */
#include "ui/TypedNames.h"

#include <gtest/gtest.h>

#include "framework/TextField.h"
#include "support/DataFile.h"
#include "support/Drive.h"
#include "support/Form.h"

TEST(TypedNames, MeanTheSameInEveryWindow) {
  DataFile file;
  const auto addCategory = [&](const char* name, const Variant& parent) {
    return file.Add("Accounts", {{"Name", name}, {"Type", 10}, {"Expense", true}, {"ParentCategoryID", parent}});
  };
  addCategory("Visa", {});  // as one of the accounts
  const int64_t home = addCategory("Home", {}), hobby = addCategory("Hobby", {});
  // Two categories and an account share this name, so "insurance" alone stays as typed, while
  // "home:i" settles on Home:Insurance.
  for (const int64_t parent : {home, hobby}) addCategory("Insurance", parent);
  addCategory("Transfer", home);
  addCategory("Checking", home);  // and again, below another
  for (const char* account : {"Insurance", "Hotel"}) file.Add("Accounts", {{"Name", account}, {"Type", 0}});

  const struct {
    // Typed is the text before focus leaves and Left the text after. For "gro", completion shows
    // Groceries and leaving expands it to Food:Groceries; with Delete after it, the completed rest
    // goes and "gro" stays.
    const char *Keys, *Typed, *Left;  // "<" is Delete
  } cases[] = {{"gro", "Groceries", "Food:Groceries"},
               {"gro<", "gro", "gro"},
               {"groceries", "Groceries", "Food:Groceries"},
               {"gro:or", "Food:Groceries:or", "Food:Groceries:or"},
               {"insur", "insur", "insur"},
               {"insurance", "insurance", "insurance"},
               {"home:i", "Home:Insurance", "Home:Insurance"},
               {"visa", "Visa", "Visa"},
               {"ho", "Hobby", "Hobby"},
               {"check", "Checking", "Home:Checking"},
               {"checking", "Checking", "Home:Checking"}};
  for (const UI::AccountNames accounts : {UI::AccountNames::Transfer, UI::AccountNames::Plain}) {
    const auto form = Make<Form>([&](Form& window) {
      auto* combo = window.Add<CategoryComboBox>({10, 10, 200, 22});
      combo->SetAutoComplete(true);
      UI::FillCategories(*combo, accounts);
      window.Add<TextField>({10, 50, 200, 22});
    });
    auto& combo = *form->The<CategoryComboBox>();
    auto* next = form->The<TextField>();
    form->Show();
    const auto type = [&](const char* keys) {
      combo.SetFocus();
      combo.SelectAll();
      for (const QChar key : QString(keys)) key == '<' ? Drive::Press(Qt::Key_Delete) : Drive::Type(key);
      // Read before the focus moves, since leaving the box can rewrite its text.
      const QString typed = combo.Text();
      next->SetFocus();
      return typed;
    };
    for (const auto& c : cases) {
      SCOPED_TRACE(c.Keys);
      // Each case starts from the account, so a selection that typing failed to replace would be
      // caught below.
      UI::SelectTag(combo, file.Visa);
      EXPECT_EQ(type(c.Keys), c.Typed);
      EXPECT_EQ(combo.Text(), c.Left);
      EXPECT_NE(UI::SelectedID(combo), file.Visa) << "bills would become transfers";
    }
    type("transfer:visa");
    EXPECT_EQ(UI::SelectedID(combo), file.Visa);
    type("transfer: checking");
    EXPECT_EQ(UI::SelectedID(combo), file.Checking) << "without the digits of its number";
    // Passing through the box without typing must keep the account, although typing "visa" means
    // the category of that name.
    UI::SelectTag(combo, file.Visa);
    combo.SetFocus();
    next->SetFocus();
    EXPECT_EQ(UI::SelectedID(combo), file.Visa) << "chosen from the list";
    form->Close();
  }
}
