#include "framework/Theme.h"

#include <QPalette>
#include <QProxyStyle>
#include <QStyleOption>
#include <QToolButton>
#include <QToolTip>

namespace {
constexpr int SystemPixels = 12, SmallSystemPixels = 11;

QPalette LightPalette() {
  QPalette palette;
  const auto set = [&](QPalette::ColorRole role, QRgb active, QRgb disabled) {
    palette.setColor(role, QColor(active));
    palette.setColor(QPalette::Disabled, role, QColor(disabled));
  };
  set(QPalette::Window, 0xf4f5f7, 0xf4f5f7);
  set(QPalette::WindowText, 0x1f2329, 0x9aa0a8);
  set(QPalette::Base, 0xffffff, 0xf4f5f7);
  set(QPalette::AlternateBase, 0xf4f6fb, 0xf4f5f7);
  set(QPalette::Text, 0x1f2329, 0x9aa0a8);
  set(QPalette::PlaceholderText, 0x8b919a, 0xb4b9c0);
  set(QPalette::Button, 0xf7f8fa, 0xf0f1f3);
  set(QPalette::ButtonText, 0x1f2329, 0x9aa0a8);
  set(QPalette::BrightText, 0xffffff, 0xffffff);
  set(QPalette::Light, 0xffffff, 0xffffff);
  set(QPalette::Midlight, 0xe9ebee, 0xe9ebee);
  set(QPalette::Mid, 0xc3c8cf, 0xd4d8dd);
  set(QPalette::Dark, 0x9fa5ad, 0xc3c8cf);
  set(QPalette::Shadow, 0x6b7178, 0x9fa5ad);
  set(QPalette::Highlight, 0x0550cf, 0xd4d0c8);
  set(QPalette::HighlightedText, 0xffffff, 0x1f2329);
  set(QPalette::Link, 0x0550cf, 0x9aa0a8);
  set(QPalette::LinkVisited, 0x5b3fa8, 0x9aa0a8);
  set(QPalette::ToolTipBase, 0xffffff, 0xffffff);
  set(QPalette::ToolTipText, 0x1f2329, 0x1f2329);
  return palette;
}

QIcon MessagePicture(const QString& sign) {
  QPixmap picture(96, 96);  // shown at half the size, or at this one on a fine screen
  picture.fill(Qt::transparent);
  QPainter painter(&picture);
  painter.setRenderHint(QPainter::Antialiasing);
  painter.setPen(Qt::NoPen);
  painter.setBrush(QApplication::palette().color(QPalette::Link));
  painter.drawEllipse(8, 8, 80, 80);
  QFont font = QApplication::font();
  font.setPixelSize(60);
  font.setBold(true);
  painter.setFont(font);
  painter.setPen(Qt::white);
  painter.drawText(picture.rect(), Qt::AlignCenter, sign);
  return picture;
}

class Style : public QProxyStyle {
 public:
  Style() : QProxyStyle(QStringLiteral("Fusion")) {}
  // Colours that come from here are shared by all widgets, and with them the drawn buttons and arrows that Qt keeps.
  // Those set on the application are copied for each widget, which then has its own pictures drawn.
  void polish(QPalette& palette) override { palette = LightPalette(); }
  using QProxyStyle::polish;
  // Buttons of Qt's own dialogs carry no pictures either.
  int styleHint(StyleHint hint, const QStyleOption* option, const QWidget* widget,
                QStyleHintReturn* data) const override {
    return hint == SH_DialogButtonBox_ButtonsHaveIcons ? 0 : QProxyStyle::styleHint(hint, option, widget, data);
  }
  // Messages look alike on every desktop, also on one without pictures of its own.
  QIcon standardIcon(StandardPixmap kind, const QStyleOption* option, const QWidget* widget) const override {
    if (kind == SP_MessageBoxInformation) return MessagePicture("i");
    if (kind == SP_MessageBoxQuestion) return MessagePicture("?");
    return QProxyStyle::standardIcon(kind, option, widget);
  }
  // Where the keyboard goes can be seen on texts of several lines, and on a button beside the marked default one.
  void drawPrimitive(PrimitiveElement element, const QStyleOption* option, QPainter* painter,
                     const QWidget* widget) const override {
    // Behind the month of a calendar the mark of its menu reads as a comma.
    if (element == PE_IndicatorArrowDown && qobject_cast<const QToolButton*>(widget)) return;
    QProxyStyle::drawPrimitive(element, option, painter, widget);
    if (element == PE_Frame && qobject_cast<const QPlainTextEdit*>(widget)) DrawFocus(*option, 0, *painter);
  }
  void drawControl(ControlElement element, const QStyleOption* option, QPainter* painter,
                   const QWidget* widget) const override {
    if (const auto* box = qstyleoption_cast<const QStyleOptionButton*>(option);
        box && (element == CE_CheckBox || element == CE_RadioButton)) {
      QStyleOptionButton marked(*box);
      marked.state |= State_KeyboardFocusChange;  // also before Tab is pressed
      return QProxyStyle::drawControl(element, &marked, painter, widget);
    }
    QProxyStyle::drawControl(element, option, painter, widget);
    if (element == CE_PushButton) DrawFocus(*option, 3, *painter);
  }
  // A flat light groove and a darker slider: on white lists the style's own can't be told apart.
  void drawComplexControl(ComplexControl control, const QStyleOptionComplex* option, QPainter* painter,
                          const QWidget* widget) const override {
    if (control != CC_ScrollBar) return QProxyStyle::drawComplexControl(control, option, painter, widget);
    painter->fillRect(option->rect, option->palette.color(QPalette::Window));
    const bool isAcross = option->state.testFlag(State_Horizontal);
    const auto drawArrow = [&](SubControl button, PrimitiveElement arrow) {
      QStyleOption place(*option);
      place.rect = subControlRect(control, option, button, widget).adjusted(3, 3, -3, -3);
      drawPrimitive(arrow, &place, painter, widget);
    };
    drawArrow(SC_ScrollBarSubLine, isAcross ? PE_IndicatorArrowLeft : PE_IndicatorArrowUp);
    drawArrow(SC_ScrollBarAddLine, isAcross ? PE_IndicatorArrowRight : PE_IndicatorArrowDown);

    const QRect slider = subControlRect(control, option, SC_ScrollBarSlider, widget);
    const bool isHot = option->state.testFlag(State_MouseOver) && option->activeSubControls & SC_ScrollBarSlider;
    painter->save();
    painter->setRenderHint(QPainter::Antialiasing);
    painter->setPen(Qt::NoPen);
    painter->setBrush(option->palette.color(isHot ? QPalette::Dark : QPalette::Mid));
    painter->drawRoundedRect(QRectF(slider).adjusted(3, 3, -3, -3), 4, 4);
    painter->restore();
  }

 private:
  static void DrawFocus(const QStyleOption& option, int inside, QPainter& painter) {
    if (!option.state.testFlag(State_HasFocus)) return;
    painter.save();
    painter.setPen(FocusColor());
    painter.setBrush(Qt::NoBrush);
    painter.drawRect(option.rect.adjusted(inside, inside, -inside - 1, -inside - 1));
    painter.restore();
  }
};
}  // namespace

void ApplyTheme() {
  QApplication::setStyle(new Style);
  QToolTip::setPalette(LightPalette());
  QFont font = QApplication::font();
  font.setPixelSize(SystemPixels);
  QApplication::setFont(font);
  QToolTip::setFont(font);
}

QFont ThemeFont(const QString& name, int64_t points) {
  QFont font = QApplication::font();
  if (name == QLatin1String("SmallSystem")) {
    font.setPixelSize(SmallSystemPixels);
  } else if (!name.isEmpty() && name != QLatin1String("System")) {
    font.setFamily(name);
  }
  if (points > 0) font.setPixelSize(static_cast<int>(std::lround(static_cast<double>(points) * 4 / 3)));
  return font;
}

QColor FillColor() {
  return QApplication::palette().color(QPalette::Window);
}

QColor FocusColor() {
  return QApplication::palette().color(QPalette::Highlight).lighter(140);
}
