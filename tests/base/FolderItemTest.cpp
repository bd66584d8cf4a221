/*
 * Exercises names, copying, locking, line reading and text writing on real files in a temporary
 * folder that is new for each test. Copying and TextOutputStream keep the same rule: the target
 * holds its old contents until the new ones are complete, and no temporary file stays beside it. A
 * failed call leaves an errno value in the item concerned, which the tests read from
 * LastErrorCode, while a stream that can't finish its file throws from Close.
 */
#include "base/FolderItem.h"

#include "base/TextStream.h"
#include "support/Drive.h"
#include "support/FullDisk.h"

#include <gtest/gtest.h>
#include <QTemporaryDir>

namespace {

struct FolderItemTest : testing::Test {
  // Must be declared before folder, which is initialised from its path. Its destructor removes the
  // files after each test.
  QTemporaryDir directory;
  const FolderItem folder = FolderItem::FromPath(directory.path());

  FolderItem Write(const QString& name, const QByteArray& contents) {
    const FolderItem item = folder.Child(name);
    QFile file(item.AbsolutePath());
    EXPECT_TRUE(file.open(QFile::WriteOnly));
    file.write(contents);
    return item;
  }
  static QByteArray Read(const FolderItem& item) {
    QFile file(item.AbsolutePath());
    // A file that can't be opened gives a word of its own, so that it isn't mistaken for an empty
    // one.
    return file.open(QFile::ReadOnly) ? file.readAll() : QByteArray("missing");
  }
};

}  // namespace

TEST_F(FolderItemTest, NothingOutsideAFolderIsReachedByName) {
  EXPECT_EQ(folder.Child("My file .qmd").Name(), "My file .qmd");
  // Child takes exactly one name inside the folder: a slash, a dot name or an empty text gives the
  // none item. FromPath likewise takes no relative path.
  for (const char* name : {"", ".", "..", "../x", "/x", "a/b"}) EXPECT_TRUE(folder.Child(name).IsNone()) << name;
  for (const char* path : {"", "x", "./x", "~"}) EXPECT_TRUE(FolderItem::FromPath(path).IsNone()) << path;
  EXPECT_FALSE(FolderItem().Exists());
  EXPECT_TRUE(FolderItem().Child("x").IsNone());
}

TEST_F(FolderItemTest, CopyReplacesAsAWholeOrNotAtAll) {
  const FolderItem source = Write("new", "new ledger"), target = Write("old", "old");
  // SQLite looks for a rollback journal under the database's name with "-journal" added. One left
  // from the old file could be played back into the new contents, so the copy has to remove it.
  Write("old-journal", "left by a crash");
  // The target's owner-only rights must survive the replacement, although the contents come from
  // another file.
  QFile::setPermissions(target.AbsolutePath(), QFile::ReadOwner | QFile::WriteOwner);
  EXPECT_TRUE(source.CopyTo(target));
  EXPECT_EQ(source.LastErrorCode(), 0);
  EXPECT_EQ(Read(target), "new ledger");
  EXPECT_FALSE(QFile::permissions(target.AbsolutePath()) & QFile::ReadOther);

  EXPECT_FALSE(folder.Child("missing").CopyTo(target));
  EXPECT_FALSE(folder.CopyTo(target));
  EXPECT_EQ(folder.LastErrorCode(), EISDIR);
  EXPECT_FALSE(source.CopyTo(folder.Child("none").Child("x")));
  EXPECT_EQ(source.LastErrorCode(), ENOENT);
  EXPECT_EQ(Read(target), "new ledger");
  EXPECT_EQ(folder.Children().size(), 2u);  // no journal, no temporary file
}

TEST_F(FolderItemTest, CopyFollowsALinkAndKeepsIt) {
  const FolderItem source = Write("new", "new"), target = Write("old", "old"), link = folder.Child("link");
  ASSERT_TRUE(QFile::link(target.AbsolutePath(), link.AbsolutePath()));
  EXPECT_TRUE(source.CopyTo(link));
  EXPECT_EQ(Read(target), "new");
  // Had the copy replaced the link itself, the link would now be a file of its own and no longer
  // the same as the target.
  EXPECT_TRUE(link.SameFile(target));
  EXPECT_FALSE(link.SameFile(source));
}

TEST_F(FolderItemTest, WriteProtectionGoesWithTheCopy) {
  FolderItem item = Write("a", "a"), copy = folder.Child("b");
  QFile::setPermissions(item.AbsolutePath(), QFile::ReadOwner);
  EXPECT_TRUE(item.Locked());
  ASSERT_TRUE(item.CopyTo(copy));
  EXPECT_TRUE(copy.Locked());
  // The copy has taken over the missing write permission, so it is unlocked before it is deleted.
  copy.Unlock();
  EXPECT_FALSE(copy.Locked());
  EXPECT_TRUE(copy.Delete());
  EXPECT_FALSE(copy.Delete());
  EXPECT_EQ(copy.LastErrorCode(), ENOENT);
}

TEST_F(FolderItemTest, LinesOfEverySystemAreReadWithTheirPlaces) {
  const QByteArray longLine(200000, 'x');
  // The text mixes all three line ends: CR LF after "one", a lone CR for the empty line, and a
  // lone LF after the name. The byte FC isn't valid UTF-8 and must come through unchanged.
  const FolderItem file = Write("lines",
                                "\xEF\xBB\xBF"
                                "one\r\n\rM\xFCller\n" +
                                    longLine + "\r\nlast");
  const auto lines = TextInputStream::Open(file);
  EXPECT_EQ(lines->ReadLine(), "one");
  // Positions count bytes of the file, the byte order mark included: 3 for the mark, 3 for "one"
  // and 2 for CR LF.
  EXPECT_EQ(lines->Position(), 8);
  EXPECT_EQ(lines->ReadLine(), "");
  EXPECT_EQ(lines->ReadLine(), "M\xFCller");
  const int64_t place = lines->Position();
  EXPECT_EQ(lines->ReadLine(), longLine);
  EXPECT_FALSE(lines->AtEnd());
  EXPECT_EQ(lines->ReadLine(), "last");
  EXPECT_TRUE(lines->AtEnd());
  EXPECT_EQ(lines->Position(), file.Length());
  EXPECT_EQ(lines->ReadLine(), "");
  // Going back must drop whatever was read ahead. ReadAll then gives the rest with its line ends
  // as they are in the file.
  lines->SetPosition(place);
  EXPECT_EQ(lines->ReadAll(), longLine + "\r\nlast");
  lines->SetPosition(0);
  EXPECT_EQ(lines->ReadLine(), "one");
  EXPECT_FALSE(lines->ReadError());

  EXPECT_FALSE(TextInputStream::Open(folder));
  EXPECT_EQ(folder.LastErrorCode(), EISDIR);
  const FolderItem missing = folder.Child("missing");
  EXPECT_FALSE(TextInputStream::Open(missing));
  EXPECT_EQ(missing.LastErrorCode(), ENOENT);
}

TEST_F(FolderItemTest, WrittenTextTakesTheFilesPlaceAtClose) {
  const FolderItem file = Write("list", "old");
  auto text = TextOutputStream::Create(file);
  text->Write("M\xFCller\n");
  EXPECT_EQ(Read(file), "old");
  text->Close();
  EXPECT_EQ(Read(file), "M\xFCller\n");
  text = TextOutputStream::Create(file);
  text->Write(QByteArray(100000, 'x'));
  // Letting go of the stream without Close abandons the text, so the earlier contents stay and no
  // temporary file is left.
  text = nullptr;
  EXPECT_EQ(Read(file), "M\xFCller\n");
  EXPECT_EQ(folder.Children().size(), 1u);

  EXPECT_FALSE(TextOutputStream::Create(folder));
  EXPECT_EQ(folder.LastErrorCode(), EISDIR);
}

TEST_F(FolderItemTest, FullDiskIsToldAndLeavesTheOldFile) {
  const FolderItem source = Write("new", QByteArray(100000, 'n')), target = Write("old", "old");
  // The limit of 50000 bytes is below both the 100000 of the copy and the 60000 of the text. EFBIG
  // is the errno of a write beyond the permitted file size.
  const FullDisk full(50000);
  EXPECT_FALSE(source.CopyTo(target));
  EXPECT_EQ(source.LastErrorCode(), EFBIG);
  auto text = TextOutputStream::Create(target);
  text->Write(QByteArray(60000, 'x'));
  // Close is the last point at which the failure can be told, since releasing the stream
  // afterwards only discards the text.
  EXPECT_THROW(text->Close(), FileException);
  text = nullptr;
  EXPECT_EQ(Read(target), "old");
  EXPECT_EQ(folder.Children().size(), 2u);
}

TEST_F(FolderItemTest, FolderOpensInTheFileManager) {
  folder.OpenOnDesktop();
  QStringList started;
  // The program starts in the background. What has been started is taken inside the condition and
  // kept in the variable for the comparison below.
  EXPECT_TRUE(Drive::WaitFor([&] { return !(started = Drive::TakeStarted()).isEmpty(); }));
  EXPECT_EQ(started, QStringList("xdg-open\t" + folder.AbsolutePath()));
}
