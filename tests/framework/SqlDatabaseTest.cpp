/*
 * Runs the database class against a real file in a temporary folder. Each test starts from a table
 * of three payees, changes it through a row set or a password and reads the result back with SQL.
 */
#include "framework/SqlDatabase.h"

#include <gtest/gtest.h>
#include <QTemporaryDir>

namespace {

struct SqlDatabaseTest : testing::Test {
  // Declared before the database so that it is destroyed after it; the folder isn't removed while
  // the database object still exists.
  QTemporaryDir folder;
  Ref<SqlDatabase> database = Make<SqlDatabase>();

  void SetUp() override {
    database->DatabaseFile = FolderItem::FromPath(folder.filePath("ledger.qmd"));
    ASSERT_TRUE(database->CreateDatabaseFile());
    database->SQLExecute(
        "CREATE TABLE Payees (ID INTEGER PRIMARY KEY,Name VARCHAR,Amount DOUBLE,Day DATE,Closed BOOLEAN)");
    for (const char* name : {"Müller", "Café", "Bäcker"}) {
      DatabaseRecord record;
      record.Set("Name", name);
      record.Set("Amount", Currency(12.5));
      record.Set("Day", Date(2016, 3, 9));
      record.Set("Closed", true);
      database->InsertRecord("Payees", record);
    }
    ASSERT_FALSE(database->Error()) << database->ErrorMessage().toStdString();
  }

  // The first field of the first row as text, or "none" when the statement fails or finds nothing.
  QString One(const QString& statement, const Values& values = {}) {
    auto rows = database->SQLSelect(statement, values);
    return rows && !rows->AtEnd() ? rows->FieldAt(0).Text() : QStringLiteral("none");
  }
};

}  // namespace

TEST_F(SqlDatabaseTest, RowsAreEditedWhateverColumnsAreSelected) {
  // UPPER has to know more than ASCII, or "ü" and "Ü" would stay different and no row would be
  // found. The selection leaves out the ID and renames Amount, yet Update must find the row and
  // the right column.
  auto rows = database->SQLSelect("SELECT Name, Amount AS Sum FROM Payees WHERE UPPER(Name) = UPPER(?)", {"mÜLLER"});
  ASSERT_EQ(rows->RecordCount(), 1);
  rows->Edit();
  rows->Field("name").Set("Maier");
  rows->Field("Sum").Set({});
  rows->Update();
  ASSERT_FALSE(database->Error()) << database->ErrorMessage().toStdString();
  // The name is followed by "-" for the Amount that was set to NULL and by 1 for the untouched
  // Closed.
  EXPECT_EQ(One("SELECT Name || COALESCE(Amount, '-') || Closed FROM Payees WHERE ID = 1"), "Maier-1");
}

TEST_F(SqlDatabaseTest, PasswordIsSetChangedAndRemovedInPlace) {
  // The key with both kinds of quotes would break a statement that it was pasted into unescaped.
  for (const char* key : {"secret", "it's \"new\"", ""}) {
    ASSERT_TRUE(database->Encrypt(key)) << database->ErrorMessage().toStdString();
    EXPECT_EQ(One("SELECT COUNT(*) FROM Payees"), "3");
    auto other = Make<SqlDatabase>();
    other->DatabaseFile = database->DatabaseFile;
    // Opening without a key is expected to work only when the key just set is empty. The same
    // object then tries again, so a failed Connect must not spoil the next one.
    EXPECT_EQ(other->Connect(), *key == 0) << key;
    other->EncryptionKey = "wrong";
    EXPECT_FALSE(other->Connect());
    other->EncryptionKey = key;
    EXPECT_TRUE(other->Connect()) << key;
  }
}
