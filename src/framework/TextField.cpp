#include "framework/TextField.h"

#include <QValidator>

#include <limits>

// Sees each change before it is in the field, and may mend it.
class TextField::Rules : public QValidator {
 public:
  explicit Rules(const bool& byCode) : byCode_(byCode) {}

  State validate(QString& text, int& position) const override {
    if (byCode_) return Acceptable;
    if (text.contains(QLatin1Char('\n')) || text.contains(QLatin1Char('\r'))) {
      const auto before = text.left(position).size();
      text.remove(QLatin1Char('\r'));
      while (text.endsWith(QLatin1Char('\n'))) text.chop(1);
      text.replace(QLatin1Char('\n'), QLatin1Char(' '));
      position = static_cast<int>(std::min(before, text.size()));
    }
    if (Mask == QLatin1String(">")) {
      text = text.toUpper();
      return Acceptable;
    }
    if (Mask.isEmpty()) return Acceptable;
    const auto whole = Mask.indexOf(QLatin1Char('.'));
    const auto digits = whole < 0 ? Mask.size() : whole, decimals = whole < 0 ? 0 : Mask.size() - whole - 1;
    const QString point = QLocale().decimalPoint();
    const auto mark = decimals > 0 ? text.indexOf(point) : -1;
    const auto isNumber = [](QStringView part, qsizetype longest) {
      return part.size() <= longest &&
             std::all_of(part.begin(), part.end(), [](QChar c) { return c >= u'0' && c <= u'9'; });
    };
    const bool fits = mark < 0 ? isNumber(text, digits)
                               : isNumber(QStringView(text).left(mark), digits) &&
                                     isNumber(QStringView(text).mid(mark + point.size()), decimals);
    return fits ? Acceptable : Invalid;
  }

  QString Mask;

 private:
  const bool& byCode_;
};

TextField::TextField() : TextEdit(new QLineEdit), rules_(std::make_unique<Rules>(byCode_)) {
  Edit()->setMaxLength(std::numeric_limits<int>::max());
  Edit()->setValidator(rules_.get());
  QObject::connect(Edit(), &QLineEdit::textChanged, Context(), [this] {
    if (!byCode_) Guarded([this] { Raise(TextChange); });
  });
}

TextField::~TextField() {
  if (Edit()) Edit()->setValidator(nullptr);
}

QLineEdit* TextField::Edit() const {
  return static_cast<QLineEdit*>(Widget());
}

QString TextField::Text() const {
  return Edit()->text();
}

void TextField::SetText(const QString& text) {
  if (text == Edit()->text()) return;
  byCode_ = true;
  Edit()->setText(text);
  byCode_ = false;
  Raise(TextChange);
}

int64_t TextField::SelStart() const {
  return Edit()->hasSelectedText() ? Edit()->selectionStart() : Edit()->cursorPosition();
}

void TextField::SetSelStart(int64_t start) {
  Edit()->setSelection(static_cast<int>(start), 0);
}

int64_t TextField::SelLength() const {
  return Edit()->selectionLength();
}

void TextField::SetSelLength(int64_t length) {
  Edit()->setSelection(static_cast<int>(SelStart()), static_cast<int>(length));
}

QString TextField::SelectedText() const {
  return Edit()->selectedText();
}

void TextField::SetSelectedText(const QString& text) {
  const QString old = Edit()->text();
  byCode_ = true;
  Edit()->insert(text);
  byCode_ = false;
  if (Edit()->text() != old) Raise(TextChange);
}

void TextField::SelectAll() {
  Edit()->selectAll();
}

void TextField::SetReadOnly(bool readOnly) {
  Edit()->setReadOnly(readOnly);
}

void TextField::SetAlignment(int64_t alignment) {
  Edit()->setAlignment((alignment == AlignRight ? Qt::AlignRight : Qt::AlignLeft) | Qt::AlignVCenter);
}

void TextField::SetPassword(bool hidden) {
  Edit()->setEchoMode(hidden ? QLineEdit::Password : QLineEdit::Normal);
}

void TextField::SetCueText(const QString& text) {
  Edit()->setPlaceholderText(text);
}

void TextField::SetMask(const QString& mask) {
  rules_->Mask = mask;
}
