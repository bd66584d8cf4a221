/*
 * Supplies the bold chart font, registering the font file once, at the first call.
 */
#include "reports/ChartFont.h"

#include <QFontDatabase>

#include "data/Folders.h"

namespace Reporting {

QFont ChartFont(int64_t points) {
  static const QStringList families = [] {
    const QString file = Data::GetResourcesFolder().Child("LiberationSans-Bold.ttf").AbsolutePath();
    return QFontDatabase::applicationFontFamilies(QFontDatabase::addApplicationFont(file));
  }();
  QFont font;
  if (!families.isEmpty()) font.setFamilies(families);
  font.setBold(true);
  // Converts points to pixels at 96 per inch: 9 points give 12 pixels, 8 give 11.
  font.setPixelSize(static_cast<int>(std::lround(static_cast<double>(points) * 96 / 72)));
  return font;
}

}  // namespace Reporting
