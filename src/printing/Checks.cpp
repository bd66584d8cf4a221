/*
 * Draws checks onto preprinted forms and writes each one's number into its transaction. A job
 * first asks for the printer, then hands out the places on a page one after the other and turns
 * the page when they are used up. Printing goes check by check: draw, store the number, draw the
 * vouchers. At the end the rest of the program is told of the change and a window asks which
 * checks came out well. A test page takes the same drawing path but leaves the database alone.
 */
#include "printing/Checks.h"

#include "app/App.h"
#include "data/Checks.h"
#include "mainwindow/TransactionsChanged.h"
#include "printing/AmountInWords.h"
#include "printing/ChoosePrinter.h"
#include "printing/VerifyChecksWindow.h"
#include "ui/Format.h"
#include "ui/GraphicsUtils.h"
#include "ui/OpenWindow.h"

namespace Checks {

namespace {

class Job {
 public:
  Job(const Sheet& sheet, const Preferences::CheckPositions& positions);
  bool IsCancelled() const { return !mPage; }
  int64_t Copies() const { return mPage->Copies(); }
  int64_t ChecksPerPage() const { return mPerPage; }
  void Draw(const Data::Check& check);  // in the next place, on a new page if there is none on this one

 private:
  const Sheet& mSheet;
  const Preferences::CheckPositions& mPositions;
  // Null after a cancelled printer dialog, so IsCancelled has to be asked before Copies or Draw.
  Ref<PrinterGraphics> mPage;
  // Two vouchers make three places, the check and its copies; without vouchers there is at least
  // one, even if the sheet says 0.
  int64_t mPerPage;
  int64_t mDrawn = 0;  // on this page
};

Job::Job(const Sheet& sheet, const Preferences::CheckPositions& positions)
    : mSheet(sheet),
      mPositions(positions),
      mPerPage(sheet.Vouchers > 0 ? sheet.Vouchers + 1 : std::max<int64_t>(sheet.ChecksPerPage, 1)) {
  const auto setup = Make<PrinterSetup>();
  setup->SetLandscape(sheet.Landscape);
  mPage = ChoosePrinter("Checks", setup);
  if (mPage) mPage->SetTextSize(GraphicsUtils::GetPlatformFontSize(Preferences::PrintFontSize));
}

void Job::Draw(const Data::Check& check) {
  // The page turns only when another check needs a place, so no blank page follows a full last
  // one.
  if (mDrawn == mPerPage) {
    mPage->NextPage();
    mDrawn = 0;
  }
  const Preferences::CheckPositions& at = mPositions;
  // Places lie MemoTop + BottomMargin apart: with 150 and 50 the third one starts at 400, before
  // scaling to the printer.
  const int64_t top = mDrawn++ * (at.MemoTop + at.BottomMargin), scale = GraphicsUtils::ResolutionModifier();
  const auto draw = [&](const QString& text, int64_t left, int64_t baseline) {
    mPage->DrawString(text, static_cast<double>(scale * left), static_cast<double>(scale * (top + baseline)));
  };
  draw(check.Payee, at.PayeeLeft, at.PayeeTop);
  draw(UI::SafeShortDate(check.Day), at.DateLeft, at.DateTop);
  draw(check.Memo, at.MemoLeft, at.MemoTop);
  draw("**" + UI::FormatAmount(check.Amount, false, check.Decimals), at.AmountLeft, at.AmountTop);
  draw(GenerateText(check.Amount, check.Decimals) + "******", at.AmountTextLeft, at.AmountTextTop);
  if (mSheet.PayeeAddress) draw(check.PayeeAddress, at.PayeeAddressLeft, at.PayeeAddressTop);
}

// At once, before the next check is drawn: whatever happens then, no number is used twice.
void StoreNumber(int64_t transactionId, int64_t number) {
  try {
    Data::SetCheckNumber(*App().MainDatabase, transactionId, QString::number(number));
  } catch (const Data::DatabaseException&) {
    // The user has seen the report; the check goes on waiting.
  }
}

}  // namespace

std::optional<int64_t> Print(const std::vector<int64_t>& transactionIds, int64_t firstCheckNumber, const Sheet& sheet,
                             const Preferences::CheckPositions& positions) {
  Job job(sheet, positions);
  if (job.IsCancelled()) return {};
  int64_t number = firstCheckNumber;
  try {
    const std::vector<Data::Check> checks = Data::GetChecks(*App().MainDatabase, transactionIds);
    for (int64_t copy = 0; copy < job.Copies(); ++copy) {
      for (const Data::Check& check : checks) {
        job.Draw(check);
        StoreNumber(check.ID, number++);
        // Vouchers repeat the check without taking a number: with one copy, three checks from 1001
        // on give back 1004.
        for (int64_t voucher = 0; voucher < sheet.Vouchers; ++voucher) job.Draw(check);
      }
    }
  } catch (...) {
    // If drawing the third check from 1001 on fails, two numbers are stored and 1003 is returned.
    App().HandleException();  // the user decides about what was printed until then
  }
  TransactionsChanged(transactionIds);
  UI::OpenWindow(Make<VerifyChecksWindow>(transactionIds), UI::Modeless);
  return number;
}

void PrintTest(const Sheet& sheet, const Preferences::CheckPositions& positions) {
  Job job(sheet, positions);
  if (job.IsCancelled()) return;
  Data::Check check;
  check.Payee = "Payee Goes Here";
  check.PayeeAddress = "Payee Address\nGoes Here";
  check.Day = Date();
  check.Memo = "Memo Goes Here";
  check.Amount = 1245.23;
  check.Decimals = UI::BaseDecimals;
  for (int64_t copy = 0; copy < job.Copies(); ++copy)
    for (int64_t i = 0; i < job.ChecksPerPage(); ++i) job.Draw(check);
}

}  // namespace Checks
