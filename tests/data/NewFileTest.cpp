/*
 * Creates a database file in a temporary folder and checks by SQL what it holds at the start, then
 * after the default categories are added. It ends with two places where creation must fail: a
 * folder that does not exist and a disk that runs full.
 */
#include <gtest/gtest.h>

#include "data/Schema.h"
#include "support/DataFile.h"
#include "support/Errors.h"
#include "support/FullDisk.h"

TEST(NewFile, HoldsItsDefaults) {
  QTemporaryDir folder;
  const FolderItem place = FolderItem::FromPath(folder.filePath("New.qmd"));
  const Ref<Data::Database> database = Data::Database::CreateNewDatabase(place);
  const auto value = [&](const QString& query) {
    return database->SQLSelectSafe("SELECT " + query)->FieldAt(0).Text();
  };

  // In SQL a NULL operand makes the whole || text NULL, so the empty part between two slashes
  // proves that OriginalFilename is empty text and not NULL.
  EXPECT_EQ(value("ID || '/' || SchemaVersion || '/' || OriginalFilename || '/' || NumberItems FROM BrivaneQuillmarsh "
                  "WHERE Notes IS NULL AND BudgetId IS NULL"),
            QString("1/%1//ATM\nDebit\nDeposit\nTransfer\nEFT\nPOS\n").arg(Data::SchemaVersion));
  EXPECT_EQ(value("COUNT(*) || '/' || SUM(BaseCurrency) || '/' || SUM(Rate) || '/' || SUM(Decimals) FROM Currencies"),
            "73/1/73.0/144");
  EXPECT_EQ(value("Code FROM Currencies WHERE BaseCurrency = 1 AND ID = 1"), "USD");
  EXPECT_EQ(value("COUNT(*) FROM Accounts"), "0");

  Data::Change change(*database);
  database->AddDefaultCategories();
  // COUNT of a column passes over NULL: of 52 categories 27 have a parent, which leaves 25 at the
  // top.
  EXPECT_EQ(value("COUNT(*) || '/' || COUNT(ParentCategoryID) || '/' || SUM(TaxRelated) FROM Accounts WHERE Type = 10"),
            "52/27/16");
  EXPECT_EQ(value("GROUP_CONCAT(c.Name) FROM Accounts c JOIN Accounts p ON c.ParentCategoryID = p.ID "
                  "WHERE c.TaxRelated <> p.TaxRelated"),
            "Reimbursed,Health");

  Errors errors;
  EXPECT_FALSE(Data::Database::CreateNewDatabase(FolderItem::FromPath("/nowhere/New.qmd")));
  EXPECT_TRUE(errors.Take().startsWith("Error creating database file:\n"));
  EXPECT_EQ(errors.LastPlace, "CreateNewDatabase");
  {
    FullDisk disk(8000);
    const FolderItem full = place.Parent().Child("Full.qmd");
    EXPECT_FALSE(Data::Database::CreateNewDatabase(full));
    // A failed creation must not leave a half-written file behind.
    EXPECT_FALSE(full.Exists());
  }
  EXPECT_EQ(errors.Messages.size(), 1);
}
