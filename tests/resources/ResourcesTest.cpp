// The files that the program loads by name: its pictures, the demo file and the help pages.
#include <gtest/gtest.h>

#include <QImage>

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
