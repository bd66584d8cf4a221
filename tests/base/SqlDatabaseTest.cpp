/*
 * Runs SqlDatabase on a real SQLite file in a temporary folder, with three payees inserted before
 * each test. A failed statement doesn't throw but leaves its code and message in the database
 * until a later call succeeds, so the tests ask right after the call. A select gives a snapshot of
 * rows that is walked with MoveNext. Where a row stands for one row of one table, it is changed by
 * Edit, then Set on its fields, then Update. The later tests cover a full disk, opening, and
 * changing the password in place.
 */
#include "base/SqlDatabase.h"

#include <gtest/gtest.h>
#include "base/Exceptions.h"
#include "support/FullDisk.h"

#include <QDir>
#include <QTemporaryDir>

namespace {

struct SqlDatabaseTest : testing::Test {
  // Declared before the database, so it is destroyed after it: the test's reference to the
  // database goes before the folder with the file is removed.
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

  QString One(const QString& statement, const Values& values = {}) {
    auto rows = database->SQLSelect(statement, values);
    // Gives the first column of the first row. A failed select and an empty result both read
    // "none".
    return rows && !rows->AtEnd() ? rows->FieldAt(0).Text() : QStringLiteral("none");
  }
};

}  // namespace

TEST_F(SqlDatabaseTest, RowsOfOneTableAreEditedWhateverColumnsAreSelected) {
  // Editing needs a result whose rows each stand for one row of one table, which joins, unions,
  // DISTINCT, counts and subselects don't promise. The last statement is refused because it finds
  // no row. The first needs an UPPER that knows umlauts, since SQLite's built-in one changes only
  // ASCII letters.
  const struct {
    const char* Statement;
    bool CanEdit;
  } cases[] = {
      {"SELECT Name FROM Payees WHERE UPPER(Name) = UPPER('mÜLLER')", true},
      {"select * from Payees where Name = 'Müller'", true},
      {"SELECT\nP.Name AS Title, P.Name FROM Payees P ORDER BY Amount, ID LIMIT 1", true},
      {"SELECT Name FROM (SELECT * FROM Payees WHERE ID < 3)", false},
      {"SELECT COUNT(*) FROM Payees", false},
      {"SELECT Name, ID FROM Payees ORDER BY 2", false},
      {"SELECT DISTINCT Name FROM Payees ORDER BY ID", false},
      {"SELECT A.Name FROM Payees A, Payees B WHERE A.ID = B.ID", false},
      {"SELECT Name FROM Payees WHERE ID = 1 UNION SELECT 'x'", false},
      {"SELECT Name FROM Payees WHERE Name = 'None, by 5'", false},
  };
  for (const auto& one : cases) {
    // Each case runs in a transaction that is rolled back, so the next one finds "Müller" again.
    database->SQLExecute("BEGIN");
    auto rows = database->SQLSelect(one.Statement);
    ASSERT_TRUE(rows) << one.Statement;
    rows->Edit();
    EXPECT_EQ(!database->Error(), one.CanEdit) << one.Statement;
    if (one.CanEdit) {
      EXPECT_EQ(rows->Field("name").Text(), "Müller") << one.Statement;
      rows->Field("NAME").Set("Maier");
      rows->Update();
      EXPECT_FALSE(database->Error()) << database->ErrorMessage();
      EXPECT_EQ(rows->Field("Name").Text(), "Maier");
      EXPECT_EQ(One("SELECT Name FROM Payees WHERE ID = 1"), "Maier");
    }
    database->Rollback();
  }
}

TEST_F(SqlDatabaseTest, UpdateWritesOnlyWhatWasAssigned) {
  auto rows = database->SQLSelect("SELECT * FROM Payees");
  // Changes the table behind the snapshot. If Update wrote all columns, it would bring back the
  // old 12.5 and true; it may write only the Day that was set.
  database->SQLExecute("UPDATE Payees SET Amount = NULL, Closed = 0");
  rows->Edit();
  rows->Field("Day").Set(Date::None());
  rows->Update();
  EXPECT_EQ(One("SELECT COUNT(*) FROM Payees WHERE ID = 1 AND Amount IS NULL AND Day IS NULL AND Closed = 0"), "1");
  EXPECT_EQ(rows->Field("Amount").Double(), 12.5);  // the snapshot stands

  rows->MoveNext();
  database->SQLExecute("DELETE FROM Payees WHERE ID = 2");
  rows->Edit();
  rows->Field("Name").Set("Lost");
  rows->Update();
  // The row is gone from the table, and an update that reaches no row counts as an error instead
  // of passing silently.
  EXPECT_TRUE(database->Error());
}

TEST_F(SqlDatabaseTest, DeletingWhileWalkingSkipsNoRow) {
  auto rows = database->SQLSelect("SELECT ID FROM Payees");
  EXPECT_EQ(rows->RecordCount(), 3);
  // Delete leaves the position where it is, so MoveNext is still needed after it and passes over
  // no row.
  for (; !rows->AtEnd(); rows->MoveNext()) rows->Delete();
  EXPECT_EQ(One("SELECT COUNT(*) FROM Payees"), "0");
}

TEST_F(SqlDatabaseTest, ValuesKeepTheirKind) {
  DatabaseRecord record;
  record.Set("Name", QByteArray("M\xFCller"));
  record.Set("Amount", 0.1 + 0.2);
  record.Set("Day", Date::FromSql("2016-02-29 10:11:12"));
  database->InsertRecord("Payees", record);
  const int64_t id = database->LastRowID();
  database->SQLSelect("SELECT * FROM Payees");
  // A select in between must not disturb the ID of the last insert.
  EXPECT_EQ(database->LastRowID(), id);
  // The zero character inside the text checks that its length is taken from the database and not
  // from the first zero byte, hence the size of 3 below.
  auto rows = database->SQLSelect("SELECT *, 'a' || char(0) || 'b' AS Odd FROM Payees WHERE ID = ?", {id});
  EXPECT_EQ(rows->Field("Name").Text(), "Müller");  // bytes of the system's encoding
  EXPECT_EQ(rows->Field("Amount").Double(), 0.1 + 0.2);
  // Double gives back all the digits of 0.1 + 0.2, while Money rounds them to four decimals and so
  // equals 0.3.
  EXPECT_EQ(rows->Field("Amount").Money(), Currency(0.3));
  EXPECT_EQ(rows->Field("Day").Text(), "2016-02-29 10:11:12");
  EXPECT_EQ(rows->Field("Day").DateValue().Hour(), 10);
  EXPECT_TRUE(rows->Field("Closed").IsNull());
  EXPECT_FALSE(rows->Field("Closed").Boolean());
  EXPECT_EQ(rows->Field("Odd").Text().size(), 3);
  EXPECT_THROW(rows->Field("Missing"), OutOfBoundsException);

  DatabaseRecord copy;
  // Value carries the original bytes, not the converted text. The count of 2 below shows that the
  // copy was stored with the same single byte for the umlaut.
  copy.Set("Name", rows->Field("Name").Value());
  database->InsertRecord("Payees", copy);
  EXPECT_EQ(One("SELECT COUNT(*) FROM Payees WHERE Name = CAST(x'4DFC6C6C6572' AS TEXT)"), "2");

  auto none = database->SQLSelect("SELECT * FROM Payees WHERE ID = 99");
  EXPECT_TRUE(none->AtEnd());
  // Without a current row, reading a field gives an empty text, but Edit is an error.
  EXPECT_EQ(none->Field("Name").Text(), "");
  none->Edit();
  EXPECT_TRUE(database->Error());
}

TEST_F(SqlDatabaseTest, ErrorsAnswerThroughTheState) {
  EXPECT_FALSE(database->SQLSelect("SELEC x"));
  // 1 is SQLite's general error code, which it also gives for faulty SQL.
  EXPECT_EQ(database->ErrorCode(), 1);
  EXPECT_EQ(database->ErrorMessage(), "near \"SELEC\": syntax error");
  EXPECT_TRUE(database->SQLSelect("SELECT 1"));
  EXPECT_FALSE(database->Error());
  for (const int64_t id : {3, 4}) {  // the first is taken, and its failure isn't the next one's
    DatabaseRecord record;
    record.Set("ID", id);
    database->InsertRecord("Payees", record);
    EXPECT_EQ(database->Error(), id == 3);
  }
  database->SQLExecute("INSERT INTO Payees (ID) VALUES (1)");
  EXPECT_TRUE(database->Error());
  // No transaction was begun here, yet Commit succeeds and clears the error of the insert before
  // it.
  database->Commit();
  EXPECT_FALSE(database->Error());
  database->Close();
  EXPECT_FALSE(database->SQLSelect("SELECT 1"));
  EXPECT_TRUE(database->Error());
}

TEST_F(SqlDatabaseTest, FullDiskEndsTheTransactionAndRollbackGoesOn) {
  database->SQLExecute("BEGIN");
  {
    const FullDisk full(100000);
    // SQLite may keep changed pages in memory for a while, so the limit can strike during an
    // insert or only at the commit. Ten rows of 10000 characters already fill it.
    for (int i = 0; i < 100 && !database->Error(); ++i)
      database->SQLExecute("INSERT INTO Payees (Name) VALUES (?)", {QString(10000, 'x')});
    if (!database->Error()) database->Commit();
    EXPECT_TRUE(database->Error());
    // SQLite may have ended the transaction by itself after such an error. Rollback must then
    // succeed all the same, even while the disk is still full.
    database->Rollback();
    EXPECT_FALSE(database->Error()) << database->ErrorMessage();
  }
  EXPECT_EQ(One("SELECT COUNT(*) FROM Payees"), "3");
}

TEST_F(SqlDatabaseTest, OpensOnlyWhatIsADatabase) {
  auto other = Make<SqlDatabase>();
  EXPECT_FALSE(other->Connect()) << "no file was named";
  EXPECT_FALSE(other->CreateDatabaseFile());
  other->DatabaseFile = FolderItem::FromPath(folder.filePath("missing.qmd"));
  EXPECT_FALSE(other->Connect());
  // SQLite creates a missing file when it opens one, unless told otherwise. Connect must not leave
  // an empty database where the ledger was expected.
  EXPECT_FALSE(other->DatabaseFile.Exists());
  QFile text(folder.filePath("text.qmd"));
  ASSERT_TRUE(text.open(QFile::WriteOnly));
  // SQLite reads a file's header only when it first needs the contents, so Connect has to look
  // inside to turn this file away.
  text.write(QByteArray(5000, 'x'));
  text.close();
  other->DatabaseFile = FolderItem::FromPath(text.fileName());
  EXPECT_FALSE(other->Connect());
  EXPECT_TRUE(other->Error());
  other->DatabaseFile = database->DatabaseFile;
  // An existing file is refused and not emptied, so it can still be connected to afterwards.
  EXPECT_FALSE(other->CreateDatabaseFile());
  EXPECT_TRUE(other->Connect());
}

TEST_F(SqlDatabaseTest, PasswordIsSetChangedAndRemovedInPlace) {
  // Selected before any password is set; the same rows must stay editable through every change of
  // the key.
  auto rows = database->SQLSelect("SELECT Name FROM Payees");
  // The second key contains both kinds of quotes and a letter outside ASCII, which must reach the
  // database unaltered.
  for (const char* key : {"secret", "it's \"new\" ü", ""}) {
    ASSERT_TRUE(database->Encrypt(key)) << database->ErrorMessage();
    EXPECT_EQ(database->EncryptionKey, key);
    rows->Edit();
    rows->Field("Name").Set(key);
    rows->Update();
    EXPECT_EQ(One("SELECT Name FROM Payees WHERE UPPER(Name) = UPPER(?)", {key}), key);

    QFile file(database->DatabaseFile.AbsolutePath());
    ASSERT_TRUE(file.open(QFile::ReadOnly));
    // A payee's name can be found in the raw bytes of the file only while no key is set.
    EXPECT_EQ(file.readAll().contains("Bäcker"), *key == 0);
    auto other = Make<SqlDatabase>();
    other->DatabaseFile = database->DatabaseFile;
    // A second connection sees the file as another program start would: without a key, with a
    // wrong one, and with the right one. A wrong key is refused even when the file has none.
    EXPECT_EQ(other->Connect(), *key == 0) << key;
    other->EncryptionKey = "wrong";
    EXPECT_FALSE(other->Connect());
    other->EncryptionKey = key;
    EXPECT_TRUE(other->Connect()) << key;
  }
  EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files), QStringList("ledger.qmd"));
}

TEST_F(SqlDatabaseTest, PasswordThatCantBeSetLeavesTheFile) {
  {
    // 1024 bytes are too few for the rewritten database, so the change of password fails on the
    // way.
    const FullDisk full(1024);
    EXPECT_FALSE(database->Encrypt("secret"));
    EXPECT_TRUE(database->Error());
  }
  database->SQLExecute("BEGIN");
  // The password can't be changed inside an open transaction.
  EXPECT_FALSE(database->Encrypt("secret"));
  database->Rollback();
  // The key in memory must still match the file after both failures, or the Connect at the end
  // would fail.
  EXPECT_EQ(database->EncryptionKey, "");
  EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files), QStringList("ledger.qmd"));
  EXPECT_EQ(One("SELECT COUNT(*) FROM Payees"), "3");
  EXPECT_TRUE(database->Connect());
}
