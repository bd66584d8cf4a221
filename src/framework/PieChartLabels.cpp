// Where the labels of a pie stand, and how much of them is shown.
#include <QFontMetricsF>
#include <numeric>

#include "framework/PieChart.h"

namespace {

constexpr double Margin = 4;        // around the columns of labels
constexpr double RowGap = 2;        // between two labels
constexpr int SmallestLetters = 8;  // pixels
constexpr int NameLength = 14;      // letters that are enough to guess the rest

// The places nearest to the wished ones, in their order, that keep a distance and stay between two borders.
std::vector<double> SpreadOut(const std::vector<double>& wished, double distance, double first, double last) {
  // Without the distances, neighbours in the wrong order share the middle of their wishes.
  struct Group {
    double Sum;
    size_t Count;
    double Middle() const { return Sum / static_cast<double>(Count); }
  };
  std::vector<Group> groups;
  for (size_t i = 0; i < wished.size(); ++i) {
    groups.push_back({wished[i] - static_cast<double>(i) * distance, 1});
    // A merged group has a new middle that may now lie before that of the group above it, so
    // merging goes on backwards until the middles ascend.
    while (groups.size() > 1 && groups.end()[-2].Middle() > groups.back().Middle()) {
      groups.end()[-2].Sum += groups.back().Sum;
      groups.end()[-2].Count += groups.back().Count;
      groups.pop_back();
    }
  }
  // The last place that the first row may take while the others still fit. Where they can't fit it
  // is first itself, which keeps the range for clamp() valid, and the rows run past the end. The
  // list must not be empty, or size() - 1 wraps around; PlaceRows returns before that.
  const double latest = std::max(first, last - static_cast<double>(wished.size() - 1) * distance);
  std::vector<double> places;
  for (const Group& group : groups)
    for (size_t i = 0; i < group.Count; ++i)
      places.push_back(std::clamp(group.Middle(), first, latest) + static_cast<double>(places.size()) * distance);
  return places;
}

// "Food:Groceries: 12.50 (3.1%)"
struct LabelParts {
  // For the label above, Name is "Food:Groceries", Amount is "12.50" and Share is " (3.1%)" with
  // its leading space. A colon without a space stays in the name. A label without ": " is all
  // name, and its Amount is empty.
  explicit LabelParts(const QString& label) {
    const qsizetype share = label.lastIndexOf(QStringLiteral(" ("));
    const qsizetype colon = label.lastIndexOf(QStringLiteral(": "), share);
    Share = label.sliced(share);
    Name = label.first(colon < 0 ? share : colon);
    if (colon >= 0) Amount = label.sliced(colon + 2, share - colon - 2);
  }
  QString Name, Amount, Share;
};

// Names of one category begin alike, and may end alike.
QString Shorten(const QString& text, const QFontMetricsF& metrics, double width) {
  return metrics.elidedText(text, Qt::ElideMiddle, width);
}

}  // namespace

PieChart::Style PieChart::MakeStyle(bool beside, int letters) const {
  Style style{.Beside = beside, .Font = mFont};
  style.Font.setPixelSize(letters);
  // For the 500 x 400 chart with radius 66 a column beside the pie is 250 - 4 - 88 = 158 wide.
  // Above and below, it is 250 - 4 - 2 = 244, nearly half the picture.
  style.Width = mCenter.x() - Margin - (beside ? mRadius + Lead : Margin / 2);
  const QFontMetricsF metrics(style.Font);
  const auto allFit = [&](auto textOf) {
    return std::all_of(mSectors.begin(), mSectors.end(), [&](const Sector& each) {
      return metrics.horizontalAdvance(textOf(each.Label)) <= style.Width - 2 * Padding;
    });
  };
  const auto setLines = [&](int lines) {
    const double height = beside ? static_cast<double>(mHeight) - 2 * Margin : mCenter.y() - mRadius - 2 * Margin;
    style.Lines = lines;
    style.RowHeight = std::ceil(metrics.height() * lines) + 4;
    // n rows have only n - 1 gaps, so one gap is added to the height: 392 with rows of 20 gives
    // 394 / 22, which is 17 rows. Above and below the pie the height is that of one part, so the
    // count is doubled and always even; PlaceColumn halves it again.
    style.Rows = static_cast<size_t>(std::max((height + RowGap) / (style.RowHeight + RowGap), 1.0)) * (beside ? 1 : 2);
  };
  setLines(allFit([](const QString& label) { return label; }) ? 1 : 2);
  // Two lines were chosen for the width, but they halve the rows or nearly so. If not all sectors
  // find a place then, one line is used and the names may be cut.
  if (mSectors.size() > 2 * style.Rows) setLines(1);
  style.ShowsAmounts = allFit([](const QString& label) {
    const LabelParts parts(label);
    return parts.Amount + parts.Share;
  });
  // Must follow setLines, as the name shares its line with amount and share only when there is one
  // line.
  style.ShowsNames = allFit([&](const QString& label) {
    const LabelParts parts(label);
    return parts.Name.left(NameLength) + (style.Lines == 1 ? ": " + parts.Amount + parts.Share : QString());
  });
  return style;
}

// The largest letters that leave room for all, if need be without the names.
PieChart::Style PieChart::FindStyle() const {
  Style style;
  // All sizes are tried beside the pie before any above and below it. The first style that shows
  // the names wins, then the largest that shows all amounts.
  for (const bool beside : {true, false}) {
    std::optional<Style> nameless;
    for (int letters = QFontInfo(mFont).pixelSize(); letters >= SmallestLetters; --letters) {
      style = MakeStyle(beside, letters);
      if (!style.ShowsAmounts || mSectors.size() > 2 * style.Rows) continue;
      if (style.ShowsNames) return style;
      if (!nameless) nameless = style;
    }
    if (nameless) return *nameless;
    // The smallest letters show the amounts but have too few rows. This is accepted, and
    // PlaceLabels leaves out the smallest sectors.
    if (style.ShowsAmounts) return style;
  }
  return style;
}

std::vector<PieChart::PlacedLabel> PieChart::PlaceLabels(const Style& style) const {
  std::vector<size_t> shown(mSectors.size());
  std::iota(shown.begin(), shown.end(), 0);
  if (shown.size() > 2 * style.Rows) {
    // Stable, so of equal sectors the earlier ones are kept.
    std::stable_sort(shown.begin(), shown.end(),
                     [&](size_t a, size_t b) { return mSectors[a].Sweep > mSectors[b].Sweep; });
    shown.resize(2 * style.Rows);
  }

  // Both columns from top to bottom. What one has no room for goes over to the other at its nearer end.
  const auto turn = [&](size_t sector) { return std::fmod(mSectors[sector].Middle(), 360); };
  std::sort(shown.begin(), shown.end(),
            [&](size_t a, size_t b) { return std::pair(turn(a), a) < std::pair(turn(b), b); });
  const auto half = std::find_if(shown.begin(), shown.end(), [&](size_t each) { return turn(each) >= 180; });
  // Clockwise order runs down on the right but up on the left, so the left half is reversed:
  // middles of 45, 135, 225 and 315 give right 45, 135 and left 315, 225.
  Column right(shown.begin(), half), left(std::reverse_iterator(shown.end()), std::reverse_iterator(half));
  const auto relieve = [&](Column& full, Column& other) {
    while (full.size() > style.Rows) {
      const double top = At(turn(full.front()), 1).y(), bottom = At(turn(full.back()), 1).y();
      // The end that lies nearer to the vertical goes over. With the first at 10 degrees and the
      // last at 140, 0.98 is more than 0.77, so the first moves to the top of the other column.
      if (mCenter.y() - top > bottom - mCenter.y()) {
        other.push_front(full.front());
        full.pop_front();
      } else {
        other.push_back(full.back());
        full.pop_back();
      }
    }
  };
  relieve(right, left);
  // At most 2 * Rows labels are left, so what this call sends back to the right finds room there.
  relieve(left, right);

  std::vector<PlacedLabel> placed;
  PlaceColumn(right, true, style, placed);
  PlaceColumn(left, false, style, placed);
  return placed;
}

void PieChart::PlaceColumn(const Column& sectors, bool isRight, const Style& style,
                           std::vector<PlacedLabel>& placed) const {
  const double end = static_cast<double>(mHeight) - Margin;
  if (style.Beside) return PlaceRows(sectors, isRight, Margin, end, style, placed);
  const auto isAbove = [&](size_t sector) { return At(mSectors[sector].Middle(), mRadius).y() < mCenter.y(); };
  const size_t room = style.Rows / 2, wished = std::count_if(sectors.begin(), sectors.end(), isAbove);
  // With room for 5 in each part and 7 of 8 sectors in the upper half, clamp(7, 3, 5) puts 5 above
  // and 3 below. The bounds stay in order because a column holds no more than Rows sectors.
  const auto middle = sectors.begin() + std::clamp(wished, sectors.size() - std::min(room, sectors.size()), room);
  PlaceRows({sectors.begin(), middle}, isRight, Margin, mCenter.y() - mRadius - Margin, style, placed);
  PlaceRows({middle, sectors.end()}, isRight, mCenter.y() + mRadius + Margin, end, style, placed);
}

void PieChart::PlaceRows(const Column& sectors, bool isRight, double top, double bottom, const Style& style,
                         std::vector<PlacedLabel>& placed) const {
  if (sectors.empty()) return;
  std::vector<double> wished;
  for (const size_t sector : sectors)
    wished.push_back(At(mSectors[sector].Middle(), mRadius + 2 * Lead).y() - style.RowHeight / 2);
  const std::vector<double> tops = SpreadOut(wished, style.RowHeight + RowGap, top, bottom - style.RowHeight);

  const QFontMetricsF metrics(style.Font);
  const double room = style.Width - 2 * Padding;
  for (size_t i = 0; i < sectors.size(); ++i) {
    const LabelParts parts(mSectors[sectors[i]].Label);
    // The name gives way first, then the amount, and the share never.
    const auto withShare = [&](const QString& text) {
      return Shorten(text, metrics, room - metrics.horizontalAdvance(parts.Share)) + parts.Share;
    };
    QStringList lines;
    if (parts.Name.isEmpty() || parts.Amount.isEmpty()) {
      lines = {withShare(parts.Name + parts.Amount)};
    } else if (style.Lines == 2) {
      lines = {Shorten(parts.Name, metrics, room), withShare(parts.Amount)};
    } else {
      const QString amount = ": " + parts.Amount;
      const double rest = metrics.horizontalAdvance(amount + parts.Share);
      // The name gets what amount and share leave over. If even the amount is too wide, withShare
      // cuts the joined text once more.
      lines = {withShare(Shorten(parts.Name, metrics, room - rest) + amount)};
    }
    double width = 0;
    for (const QString& line : lines) width = std::max(width, std::ceil(metrics.horizontalAdvance(line)) + 2 * Padding);
    // Both columns line up on the side of the pie. On the left, a box 100 wide in a column of 158
    // starts at 4 + 158 - 100 = 62.
    const double x = isRight ? static_cast<double>(mWidth) - Margin - style.Width : Margin + style.Width - width;
    placed.push_back({sectors[i], QRectF(x, std::round(tops[i]), width, style.RowHeight), lines});
  }
}
