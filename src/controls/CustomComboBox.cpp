#include "controls/CustomComboBox.h"

#include "app/App.h"
#include "base/Text.h"
#include "controls/PopupRows.h"
#include "data/Database.h"

void CustomComboBox::FillWith(std::function<void()> fill) {
  mFill = std::move(fill);
  Refill();
}

void CustomComboBox::UpdateRows() {
  if (mFill && mChanges != App().MainDatabase->Changes()) Refill();
}

void CustomComboBox::Refill() {
  mChanges = App().MainDatabase->Changes();
  const Variant chosen = UI::SelectedTag(*this);
  const bool isShown = !IsTyped() && PopupMenu::Text() == Text();
  DeleteAllRows();
  mFill();
  const int64_t row = chosen.IsNone() ? -1 : UI::GetPopupRowFromTag(*this, chosen);
  if (row == -1) return;
  if (isShown)
    Select(row);
  else
    PopupMenu::Select(row);  // the text is another one
}

void CustomComboBox::Event_LostFocus() {
  UI::EnsureComboSelection(*this);
  ComboBox::Event_LostFocus();
}

// The whole name as it is typed for an entry, also where the list shows accounts without the prefix.
QString CategoryComboBox::FullName(int64_t row) const {
  const QString text = Trim(List(row));
  return row >= FirstCategory || StartsWith(text, TransferPrefix) ? text : TransferPrefix + text;
}

static constexpr int64_t Several = -2;

int64_t CategoryComboBox::OnlyCategory(bool (*fits)(const QString&, const QString&), const QString& lastPart) const {
  int64_t found = -1;
  for (int64_t row = FirstCategory; row < ListCount(); ++row) {
    if (!fits(List(row).section(':', -1), lastPart)) continue;
    if (found != -1) return Several;
    found = row;
  }
  return found;
}

int64_t CategoryComboBox::RowOf(const QString& name) const {
  if (name.isEmpty()) return -1;
  for (int64_t row = 0; row < ListCount(); ++row)
    if (Equal(FullName(row), name)) return row;
  const int64_t category = OnlyCategory(Equal, name);
  if (category == Several) return -1;
  return category != -1 ? category : CustomComboBox::RowOf(name);  // an account that the list shows without the prefix
}

QString CategoryComboBox::Completion(const QString& beginning) const {
  // A row that is typed in full, not another that begins so. "Health" is still on its way to Healthcare, also where
  // there is Insurance:Health.
  if (const int64_t row = RowOf(beginning); row != -1 && Equal(Trim(List(row)), beginning)) return Trim(List(row));
  // Where the list shows accounts without the prefix, they come after the categories until it is typed.
  const bool accountsLast =
      FirstCategory > 0 && !StartsWith(List(0), TransferPrefix) && !StartsWith(beginning, TransferPrefix);
  for (int64_t row = accountsLast ? FirstCategory : 0; row < ListCount(); ++row)
    if (StartsWith(FullName(row), beginning)) return FullName(row);
  const int64_t category = OnlyCategory(StartsWith, beginning);
  if (category == Several) return {};
  return category == -1 ? CustomComboBox::Completion(beginning) : List(category).section(':', -1);
}

bool CategoryComboBox::Event_KeyDown(const QString& key) {
  if (CustomComboBox::Event_KeyDown(key)) return true;
  if (key == " " && Equal(Text(), TransferPrefix)) return true;  // "Transfer: Savings", as one writes
  if (key != ":") return false;
  // The name may have been completed beyond the colon that the user is typing: "Transfer" to "Transfer:Checking".
  QString text = Text();
  const int64_t colon = SelLength() > 0 ? text.indexOf(':', SelStart()) : -1;
  if (colon >= 0) text.truncate(colon);
  bool isBeginning = false;
  for (int64_t row = 0; row < ListCount(); ++row) isBeginning |= StartsWith(FullName(row), text + ':');
  if (const int64_t row = RowOf(text); row != -1 && !isBeginning) text = List(row);
  SetText(text + ':');
  SetSelStart(Text().size());
  SetSelLength(0);
  return true;
}
