/*
 * Runs the database layer against a fresh DataFile in each test: how failures are raised and
 * reported, how nested changes commit or vanish, what a full disk leaves behind and which IDs new
 * rows get. DataFile stands for the open database through * and ->, while Errors collects the
 * messages reported during the test. Errors::Take also empties that collection, so each check sees
 * just what was reported since the one before.
 */
#include <gtest/gtest.h>

#include "support/DataFile.h"
#include "support/Errors.h"
#include "support/FullDisk.h"

namespace {

int64_t Count(Data::Database& database, const QString& table) {
  return database.SQLSelectSafe("SELECT COUNT(*) FROM " + table)->FieldAt(0).Integer();
}

}  // namespace

TEST(Database, AFailingStatementIsReportedOnceAndRaised) {
  DataFile file;
  Errors errors;
  const QString statement = "SELECT * FROM Nowhere";
  try {
    file->SQLSelectSafe(statement);
    FAIL();
  } catch (const Data::DatabaseException& exception) {
    // The same failure has two texts: the exception carries the error number and an indented
    // statement, while the reported message has a heading and no number.
    EXPECT_EQ(exception.Message, "1: no such table: Nowhere\n   SELECT * FROM Nowhere");
    EXPECT_EQ(exception.ErrorNumber, 1);
  }
  EXPECT_EQ(errors.Take(), "Error selecting record(s):\nno such table: Nowhere\nSELECT * FROM Nowhere");
  EXPECT_EQ(errors.LastPlace, "SQLSelectSafe");

  // Place is compared as literal text and doesn't always match the function called: SQLExecuteSafe
  // reports "SqlExecuteSafe" and DeleteRecordSafe reports "DeleteRecord". The two Budgets cases
  // select from a table that exists, so their headings name the edit or delete that fails, not the
  // SELECT.
  const struct {
    std::function<void()> Run;
    const char *Head, *Place;
  } cases[] = {
      {[&] { file->SQLExecuteSafe("DELETE FROM Nowhere"); }, "Error executing SQL:", "SqlExecuteSafe"},
      {[&] { file->InsertRecordSafe("Nowhere", DatabaseRecord()); }, "Error inserting record:", "InsertRecordSafe"},
      {[&] { Data::EditSafe(file->SQLSelectSafe("SELECT * FROM Budgets"), *file); },
       "Error editing record:", "EditSafe"},
      {[&] { Data::DeleteRecordSafe(file->SQLSelectSafe("SELECT * FROM Budgets"), *file); },
       "Error deleting record:", "DeleteRecord"},
  };
  for (const auto& each : cases) {
    EXPECT_THROW(each.Run(), Data::DatabaseException) << each.Place;
    // The size has to be read before Take clears the messages, and && keeps that order.
    EXPECT_TRUE(errors.Messages.size() == 1 && errors.Take().startsWith(each.Head)) << each.Place;
    EXPECT_EQ(errors.LastPlace, each.Place);
  }
}

TEST(Database, AChangeIsWholeOrGone) {
  DataFile file;
  Errors errors;
  const int64_t before = Count(*file, "Payees");
  try {
    // No Commit follows, so the payee has to vanish when the exception destroys the change, even
    // though that exception has nothing to do with the database.
    Data::Change change(*file);
    file->AddPayeeToDB("Lost");
    throw std::runtime_error("not the database's");
  } catch (const std::runtime_error&) {
  }
  EXPECT_EQ(Count(*file, "Payees"), before);

  {
    Data::Change outer(*file);
    file->AddPayeeToDB("Outer");
    {
      Data::Change inner(*file);
      file->AddPayeeToDB("Undone");
    }
    {
      // Only this inner change commits. "Undone" goes when its own change ends while the outer one
      // stays open, so "Outer" and "Inner" remain and the count is before + 2.
      Data::Change inner(*file);
      file->AddPayeeToDB("Inner");
      inner.Commit();
    }
    EXPECT_TRUE(file->InTransaction());
    outer.Commit();
  }
  EXPECT_FALSE(file->InTransaction());
  EXPECT_EQ(Count(*file, "Payees"), before + 2);
  EXPECT_EQ(file->SQLSelectSafe("SELECT * FROM Payees WHERE Name = 'Undone'")->RecordCount(), 0);

  EXPECT_EQ(errors.Take(), "");
}

TEST(Database, AFullDiskUndoesTheWholeChangeAndIsToldOnce) {
  DataFile file;
  Errors errors;
  const int64_t before = Count(*file, "Payees");
  file->SQLExecute("PRAGMA cache_size = 1");  // writes early, as a change does that memory can't hold
  file->SQLExecute("PRAGMA cache_spill = 1");
  {
    // The limit is the file's present length, so the database can't grow while disk is in scope.
    // The block has to end before the checks below, as the last one needs to write again.
    FullDisk disk(static_cast<rlim_t>(file->DatabaseFile.Length()));
    try {
      Data::Change change(*file);
      file->AddPayeeToDB("First");
      // The insert fails, and its caller carries on as the imports do: what follows must not be kept alone.
      EXPECT_EQ(file->AddPayeeToDB(QString(8'000'000, 'x')), -1);
      file->AddPayeeToDB("Last");
      change.Commit();
      // ADD_FAILURE lets the test go on, so the counts below are still checked, whereas FAIL would
      // return here.
      ADD_FAILURE() << "half of the change was kept";
    } catch (const Data::DatabaseException&) {
    }
  }
  EXPECT_EQ(errors.Messages.size(), 1);
  EXPECT_EQ(Count(*file, "Payees"), before);
  EXPECT_GT(file->AddPayeeToDB("Afterwards"), 0);
}

TEST(Database, ANewRowNeverTakesThePlaceOfADeletedOne) {
  DataFile file;
  const int64_t payee = file->AddPayeeToDB("Newest");
  file->SQLExecuteSafe("UPDATE Transactions SET PayeeID = ? WHERE ID = ?", {payee, file.Dinner});
  // Reports keep IDs as text lists. The next payee has to land above 90 and the next category at
  // 95 + 1 = 96, even though a report is all that is shown to name these numbers.
  file->SQLExecuteSafe("INSERT INTO SavedReports (Name, Payees, Categories) VALUES ('Trips', '3,90', '95')");
  file->SQLExecuteSafe("DELETE FROM Payees WHERE ID = ?", {payee});
  file.SaveAndReopen();  // what the program itself remembers is gone
  EXPECT_GT(file->AddPayeeToDB("Next"), 90);
  file->AddCategoryToDB("Trips", -1, true, false);
  EXPECT_EQ(file->LastRowID(), 96);

  // The clipboard and lists of found rows name them as long as the file is open.
  for (const char* table : {"Transactions", "Splits", "Investments", "Payees"}) {
    const auto newest = [&] {
      return file->SQLSelectSafe(QString("SELECT MAX(ID) FROM %1").arg(table))->FieldAt(0).Integer();
    };
    // SQLite by default gives a new row the highest ID plus one. With 7 deleted and 6 left, that
    // would be 7 again, hence the strict comparison after the insert.
    const int64_t deleted = newest();
    file->SQLExecuteSafe(QString("DELETE FROM %1 WHERE ID = ?").arg(table), {deleted});
    file.Add(table, {});
    EXPECT_GT(newest(), deleted) << table;
  }

  // A damaged file names the last identifier that there is.
  file->SQLExecuteSafe("UPDATE Transactions SET PayeeID = 9223372036854775807 WHERE ID = ?", {file.Dinner});
  file.SaveAndReopen();
  // One more than the largest signed 64-bit number would overflow, so the new ID can't be the
  // highest plus one and still has to be positive.
  EXPECT_GT(file->AddPayeeToDB("Last"), 0);
}
