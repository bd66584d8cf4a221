// The program's way to the functions of ruriderori.
#include "exchange/OfxLibrary.h"

#include <gtest/gtest.h>

#include <QFile>
#include <QTemporaryDir>

#include "base/Exceptions.h"
#include "ofxbridge/Statements.h"

// Calls the library's functions by name through OfxComponent: after Initialize the count is 0 and
// the account ID empty, an unknown name throws, and a statement with unclosed elements is still
// read.
TEST(OfxLibrary, FindsFunctionsByName) {
  OfxComponent::Initialize();
  const OfxComponent bank("BankStatement");
  EXPECT_EQ(bank.Integer("TxCount"), 0);
  EXPECT_EQ(bank.Text("AccountId"), "");
  EXPECT_THROW(bank.Integer("Missing"), FunctionNotFoundException);
}

TEST(OfxLibrary, AllowsElementsWithoutEndTag) {
  QTemporaryDir folder;
  const QString path = folder.filePath("statement.ofx");
  QByteArray statement = QByteArray::fromStdString(Statements::Bank);
  const qsizetype place = statement.indexOf("<STMTTRN>");
  ASSERT_NE(place, -1);
  QFile file(path);
  ASSERT_TRUE(file.open(QIODevice::WriteOnly));
  // Neither element gets an end tag, and both stand in front of the first transaction, so the two
  // transactions counted below are read after them.
  file.write(statement.insert(place, "<MARK1><MARK2>"));
  file.close();

  OfxComponent::Initialize();
  const OfxComponent bank("BankStatement");
  EXPECT_EQ(bank.Run([&] { return bank.Integer("ReadOFXDataFile", path); }), 0)
      << bank.Text("GetLastError2").toStdString();
  EXPECT_EQ(bank.Integer("TxCount"), 2);
  EXPECT_EQ(bank.Run([] { return 5; }), 5) << "No element is named: tried once";
  OfxComponent::Initialize();
}
