#include "investments/CurrencyWindow.h"

#include "data/Balances.h"
#include "investments/SetRateWindow.h"
#include "support/Errors.h"
#include "support/Program.h"
#include "support/Quotes.h"
#include "transactions/Entry.h"
#include "ui/Popups.h"

#include <gtest/gtest.h>

namespace {

class Currencies : public testing::Test {
 protected:
  // Some tests change the default locale, which is shared by the whole process.
  void TearDown() override { QLocale::setDefault(QLocale::system()); }

  double Rate(int64_t currency) {
    return file->SQLSelectSafe("SELECT Rate FROM Currencies WHERE ID = ?", {currency})->Field("Rate").Double();
  }
  // The row of a currency by its code: "Euro EUR 0.8"; empty when it isn't listed.
  static QString Line(const CurrencyWindow& window, const QString& code) {
    const CustomListBox& list = *window.CurrencyList;
    for (int64_t row = 0; row < list.ListCount(); ++row)
      if (list.Cell(row, 1) == code) return list.Cell(row, 0) + ' ' + code + ' ' + list.Cell(row, 2);
    return {};
  }
  // Leaves the selection as it is when the code isn't listed, for instance because it is the base.
  static void Select(const CurrencyWindow& window, const QString& code) {
    for (int64_t row = 0; row < window.CurrencyList->ListCount(); ++row)
      if (window.CurrencyList->Cell(row, 1) == code) window.CurrencyList->SetListIndex(row);
  }

  DataFile file;
};

}  // namespace

TEST_F(Currencies, AnotherBaseLeavesEveryBalanceInItsOwnMoney) {
  const Data::Balances before = Data::GetAllAccountBalances(*file);
  const auto window = Make<CurrencyWindow>();
  window->Show();
  EXPECT_EQ(window->CurrencyList->Heading(2), "Rate/United States Dollar (USD)");
  EXPECT_EQ(Line(*window, "EUR"), "Euro EUR 0.8");
  EXPECT_EQ(Line(*window, "USD"), "");

  Drive::Choose(window->BaseCurrencyPopup, "Japanese Yen (JPY)");
  EXPECT_EQ(App().BaseDecimalPlaces(), 0);
  Drive::Choose(window->BaseCurrencyPopup, "Euro (EUR)");
  EXPECT_EQ(window->CurrencyList->Heading(2), "Rate/Euro (EUR)");
  EXPECT_EQ(Line(*window, "EUR"), "");
  // One dollar is 0.8 euros, so one euro is 1 / 0.8 = 1.25 dollars. The choice of the yen in
  // between leaves no trace.
  EXPECT_EQ(Line(*window, "USD"), "United States Dollar USD 1.25");
  EXPECT_EQ(App().BaseDecimalPlaces(), 2);
  EXPECT_EQ(file->SQLSelectSafe("SELECT ID FROM Currencies WHERE BaseCurrency = 1")->RecordCount(), 1);
  // Still the old number, although the euro is the base now: changing the base doesn't rewrite
  // this rate.
  EXPECT_EQ(Rate(file.Euro), 0.8);
  window->Close();

  file.SaveAndReopen();
  EXPECT_EQ(Data::GetAllAccountBalances(*file), before);
  EXPECT_EQ(Make<CurrencyWindow>()->BaseCurrencyPopup->Text(), "Euro (EUR)");
}

TEST_F(Currencies, TheWayBackToABaseShowsItsRatesAgain) {
  const auto window = Make<CurrencyWindow>();
  window->Show();
  // Types a rate into the dialog, or confirms the shown one when nothing is given. The answer is
  // arranged before the click, because the click opens a modal dialog.
  const auto setRate = [&](const QString& code, const QString& typed) {
    Select(*window, code);
    Drive::WhenModal<SetRateWindow>([&](SetRateWindow&) {
      if (!typed.isEmpty()) Drive::Type(typed);
      Drive::Press(Qt::Key_Return);
    });
    Drive::Click(window->SetRateButton);
  };
  setRate("PLN", "3.87");
  setRate("BSD", "1");  // worth as much
  // Confirming the 1 that is shown gives the currency no rate, while typing 1 for BSD does. The
  // codes from rated tell the two apart.
  setRate("CLP", "");
  // The last word of each line is its rate. The base has no line and leaves a gap: two blanks in
  // the middle, or nothing at the ends because of the trimming.
  const auto rates = [&] {
    QStringList lines;
    for (const char* code : {"USD", "EUR", "PLN", "BSD", "JPY", "CLP"}) lines += Line(*window, code).section(' ', -1);
    return lines.join(' ').trimmed();
  };
  const auto rated = [&] {
    QString codes;
    for (const char* code : {"USD", "EUR", "PLN", "BSD", "JPY", "CLP"}) codes += file->HasRate(code) ? code : "-";
    return codes;
  };
  const QString before = rates();
  EXPECT_EQ(before, "0.8 3.87 1 1 1");
  for (const char* way : {"PLN", "BSD", "EUR PLN BSD", "JPY", "JPY CLP", "CLP PLN JPY EUR"}) {
    SCOPED_TRACE(way);
    for (const QString& code : QString(way).split(' ')) {
      const int64_t row = UI::GetPopupRowFromTag(
          *window->BaseCurrencyPopup,
          file->SQLSelectSafe("SELECT ID FROM Currencies WHERE Code = ?", {code})->FieldAt(0).Integer());
      Drive::Choose(window->BaseCurrencyPopup, window->BaseCurrencyPopup->List(row));
      // The relation of two rated currencies, here 3.87 / 0.8 = 4.8375, mustn't depend on the
      // base.
      EXPECT_NEAR(file->DetermineRate("PLN", "EUR"), 3.87 / 0.8, 1e-12);
    }
    Drive::Choose(window->BaseCurrencyPopup, "United States Dollar (USD)");
    // Compared as text, so even a rounding error in the last shown digit, gathered on the way,
    // would be noticed.
    EXPECT_EQ(rates(), before);
    EXPECT_EQ(rated(), "USDEURPLNBSD--");
  }

  // The first rate tells what a base is worth that never had one.
  Drive::Choose(window->BaseCurrencyPopup, "Japanese Yen (JPY)");
  // The yen has no rate, so nothing can be converted and the numbers stay as they were. The two
  // blanks mark the yen itself.
  EXPECT_EQ(rates(), "1 0.8 3.87 1  1");
  EXPECT_EQ(rated(), "USDEURPLNBSD--");
  setRate("USD", "0.008");
  // One yen is now worth 0.008 dollars, and the others follow through the dollar: 0.8 * 0.008 =
  // 0.0064 and 3.87 * 0.008 = 0.03096. The last one never had a rate and keeps its 1.
  EXPECT_EQ(rates(), "0.008 0.0064 0.03096 0.008  1");
  Drive::Choose(window->BaseCurrencyPopup, "United States Dollar (USD)");
  // Seen from the dollar, the yen has gained a rate: 1 / 0.008 = 125.
  EXPECT_EQ(rates(), "0.8 3.87 1 125 1");

  // That of another one without a rate tells nothing of those that had one.
  Drive::Choose(window->BaseCurrencyPopup, "Chilean Pesos (CLP)");
  setRate("ARS", "1.5");
  // ARS had no rate, so 1.5 links the new base to nothing that was known before. The others count
  // as unrated from now on and show 1.
  EXPECT_EQ(rates(), "1 1 1 1 1");
  EXPECT_EQ(rated(), "-----CLP");
  window->Close();
}

TEST_F(Currencies, AFileWithoutABaseGetsTheOneThatIsChosen) {
  file->SQLExecuteSafe("UPDATE Currencies SET BaseCurrency = 0");
  const auto window = Make<CurrencyWindow>();
  EXPECT_EQ(window->BaseCurrencyPopup->ListIndex(), -1);
  EXPECT_EQ(window->CurrencyList->Heading(2), "Rate/");
  // Pushed while there is no base to ask rates for; the window must get over it and still take the
  // choice below.
  window->DownloadRatesButton->Push();
  Entry::Choose(window->BaseCurrencyPopup, "Euro (EUR)");
  EXPECT_EQ(Entry::Read(*file, "Currencies", file.Euro, "BaseCurrency"), "1");
}

// An empty Typed confirms the shown text, which must give back the very same number. In en_US,
// "1,125" typed over 1.1 means 1.125, while "14,500" and "89,500" keep the comma as a thousands
// separator; in de_DE the point of "1.125" and "14.500" is treated likewise. The last case is a
// sum: 9 / 1.2 = 7.5.
TEST_F(Currencies, ARateKeepsItsDigitsAndIsReadAsItWasMeant) {
  const struct {
    const char* System;
    double Stored;
    QString Shown, Typed;
    double Expected;
  } cases[] = {
      {"en_US", 0.123456789012345, "0.123456789012345", "", 0.123456789012345},
      {"de_DE", 0.123456789012345, "0,123456789012345", "", 0.123456789012345},
      {"de_DE", 1.1, "1,1", "1,125", 1.125},
      {"de_DE", 1.1, "1,1", "1.125", 1.125},
      {"en_US", 1.1, "1.1", "1,125", 1.125},
      {"en_US", 1, "1", "14,500", 14500},
      {"de_DE", 14000, "14000", "14.500", 14500},
      {"en_US", 0.00001, "0.00001", "0.0000123", 0.0000123},
      {"en_US", 1507.5, "1507.5", "89,500", 89500},
      {"de_DE", 1.1, "1,1", "9/1,2", 7.5},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.System + (' ' + c.Shown + ' ' + c.Typed).toStdString());
    // Set before the window is made, so that the list and the dialog both use it.
    QLocale::setDefault(QLocale(QLatin1String(c.System)));
    file->SQLExecuteSafe("UPDATE Currencies SET Rate = ? WHERE ID = ?", {c.Stored, file.Euro});
    const auto window = Make<CurrencyWindow>();
    window->Show();
    EXPECT_EQ(Line(*window, "EUR"), "Euro EUR " + c.Shown);
    Select(*window, "EUR");
    Drive::WhenModal<SetRateWindow>([&](SetRateWindow& dialog) {
      EXPECT_EQ(dialog.RateField->Text(), c.Shown);
      if (!c.Typed.isEmpty()) Drive::Type(c.Typed);
      Drive::Press(Qt::Key_Return);
      if (!dialog.IsClosed()) Drive::Press(Qt::Key_Return);  // the first one has worked out a sum
    });
    Drive::Click(window->SetRateButton);
    EXPECT_EQ(Rate(file.Euro), c.Expected);
    window->Close();
  }
}

TEST_F(Currencies, NoRateThatCannotDivideIsTaken) {
  const auto window = Make<CurrencyWindow>();
  window->Show();
  Drive::WhenMessage("OK");
  Drive::Click(window->SetRateButton);
  EXPECT_EQ(Drive::LastMessage(), "Please select the currency from the list that you wish to set the rate for.");

  Select(*window, "EUR");
  Drive::WhenModal<SetRateWindow>([](SetRateWindow& dialog) {
    // Each text brings a message and leaves the dialog open with the focus back in the field, so
    // the next one can be tried at once.
    for (const char* text : {"0", "-1", "", "much", "1.2.3"}) {
      dialog.RateField->SetText(text);
      Drive::WhenMessage("OK");
      Drive::Click(dialog.OKButton);
      EXPECT_TRUE(dialog.RateField->HasFocus()) << text;
    }
    dialog.Close();  // as another file's opening does
  });
  Drive::DoubleClickCell(window->CurrencyList, window->CurrencyList->ListIndex());
  EXPECT_EQ(Rate(file.Euro), 0.8);
  window->Close();
}

TEST_F(Currencies, DownloadedRatesReplaceOnlyWhatTheServiceKnows) {
  const int64_t yen = file->SQLSelectSafe("SELECT ID FROM Currencies WHERE Code = 'JPY'")->Field("ID").Integer();
  const auto window = Make<CurrencyWindow>();
  window->Show();
  {
    // A quote is named by the base and then the currency. EURUSD runs the other way and isn't
    // turned round, so the euro keeps its 0.8.
    const Quotes quotes({{"USDJPY=X", "113.123456789"}, {"EURUSD=X", "1.1"}});
    Drive::Click(window->DownloadRatesButton);
  }
  EXPECT_EQ(Rate(yen), 113.123456789);
  EXPECT_EQ(Line(*window, "JPY"), "Japanese Yen JPY 113.123456789");
  EXPECT_EQ(Rate(file.Euro), 0.8);

  // Rates that arrive are written together or not at all.
  const Quotes quotes({{"USDJPY=X", "5"}, {"USDEUR=X", "5"}});
  Errors errors;
  // Makes the update of the yen fail inside the database. The euro's new rate must be undone with
  // it, and one error is reported.
  file->SQLExecuteSafe(
      "CREATE TEMP TRIGGER Full BEFORE UPDATE ON Currencies WHEN OLD.Code = 'JPY' BEGIN "
      "SELECT RAISE(ABORT, 'disk full'); END");
  Drive::Click(window->DownloadRatesButton);
  EXPECT_EQ(errors.Messages.size(), 1);
  EXPECT_EQ(Rate(yen), 113.123456789);
  EXPECT_EQ(Rate(file.Euro), 0.8);

  // What the service doesn't know follows from the rest, also when the new base never had a rate.
  file->SQLExecuteSafe("DROP TRIGGER Full");
  Drive::Choose(window->BaseCurrencyPopup, "Swiss Franc (CHF)");
  const Quotes swiss({{"CHFAUD=X", "0.35"}, {"CHFUSD=X", "0.25"}});
  Drive::Click(window->DownloadRatesButton);
  EXPECT_EQ(Line(*window, "AUD"), "Australian Dollar AUD 0.35");
  // The service has no euro quote for the franc, so it follows through the dollar: 0.25 * 0.8 =
  // 0.2.
  EXPECT_EQ(Line(*window, "EUR"), "Euro EUR 0.2");
  window->Close();
}

TEST(CurrenciesInTheProgram, TotalsAndWindowFollowTheMenuCommand) {
  Program program;
  EXPECT_TRUE(program.Rows().contains("Travel € 80.00"));
  Drive::WhenModal<CurrencyWindow>([](CurrencyWindow& window) {
    // The new width is looked for again below, in a window made after this one was closed.
    window.SetBounds({100, 60, 700, 520});
    Drive::Choose(window.BaseCurrencyPopup, "Euro (EUR)");
    Drive::CloseByUser(window);
  });
  program.Window->Show();
  App().Dispatch("ToolsCurrencies");
  EXPECT_TRUE(program.Rows().contains("Travel € 80.00"));
  EXPECT_TRUE(program.Rows().contains("Cash € 80.00"));
  EXPECT_EQ(Make<CurrencyWindow>()->Width(), 700);
  // The remembered place outlives the test, so it is cleared for the tests that follow.
  Preferences::CurrencyWindow = {};
}
