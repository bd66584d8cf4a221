// The files that the program loads by name: its pictures and help pages.
#include <gtest/gtest.h>

#include <QCoreApplication>
#include <QDir>
#include <QImage>
#include <QRegularExpression>
#include <QUrl>

TEST(Resources, EveryPictureHasItsSizeAndADoubleSizeTwin) {
  const std::pair<int, QStringList> bySize[] = {
      {16,
       {"reminders16", "budget16", "reports16", "doc16", "credit16", "bank16", "cash16", "investments16", "loan16"}},
      {24, {"checkportrait_24", "checklandscape_24"}},
      {48, {"icon_48", "currency_48", "accounts_48", "reminders_48", "budget_48", "password_48", "check_48"}}};
  for (const auto& [size, names] : bySize) {
    for (const QString& name : names) {
      EXPECT_EQ(QImage(":/pictures/" + name + ".png").size(), QSize(size, size)) << name.toStdString();
      EXPECT_EQ(QImage(":/pictures/" + name + "@2x.png").size(), QSize(2 * size, 2 * size)) << name.toStdString();
    }
  }
}

TEST(Resources, EveryHelpPageExistsAndItsLinksLeadSomewhere) {
  const QDir folder(QCoreApplication::applicationDirPath() + "/Tallywicke 2016 Resources/TallywickeHelp");
  const QStringList pages = {"Tallywicke",           "Getting Started",  "Adding Accounts",
                             "Adding Categories",    "Adding Payees",    "Adding Transactions",
                             "Adding Reminders",     "Adding Budgets",   "Adding Investment Transactions",
                             "Managing Investments", "Balance Forecast", "Printing Checks",
                             "Reconciling Accounts", "Import Filters",   "Online Banking",
                             "Qif Export",           "Direct Connect",   "Bill Pay",
                             "Preferences",          "Reports"};
  static const QRegularExpression link("href=\"([^\"]*)\"");
  for (const QString& page : pages) {
    QFile file(folder.filePath(page + ".html"));
    ASSERT_TRUE(file.open(QIODevice::ReadOnly)) << page.toStdString();
    QSet<QString> targets;
    for (auto links = link.globalMatch(QString::fromUtf8(file.readAll())); links.hasNext();) {
      const QString target = QUrl::fromPercentEncoding(links.next().captured(1).toUtf8());
      EXPECT_TRUE(folder.exists(target)) << page.toStdString() << " -> " << target.toStdString();
      targets.insert(target);
    }
    // Each page leads back to the start page, and that leads to all of them.
    const QStringList wanted = page == "Tallywicke" ? pages.mid(1) : pages.first(1);
    for (const QString& other : wanted) {
      EXPECT_TRUE(targets.contains(other + ".html")) << page.toStdString() << " -> " << other.toStdString();
    }
  }
}
