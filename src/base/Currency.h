// An amount of money, exact to four decimals. Sums and comparisons are exact; a product or quotient is rounded to the
// nearest ten-thousandth. Doubles exist only at the edge of the data file and in rates.
#pragma once

class Currency {
 public:
  constexpr Currency() = default;
  Currency(double value);  // nearest; 0 for a value that is no finite amount
  static bool Holds(double value);
  // What was worked out by a rate or a price, as a bank books it: a whole number of the smallest units of a currency
  // with so many decimals, halves away from zero.
  static Currency Rounded(double value, int64_t decimals);
  Currency Exchanged(double rate, int64_t decimals) const { return Rounded(ToDouble() * rate, decimals); }
  template <std::integral Whole>
  constexpr Currency(Whole value) : mUnits(static_cast<int64_t>(value) * 10000) {}

  static constexpr Currency FromUnits(int64_t tenThousandths) {
    Currency amount;
    amount.mUnits = tenThousandths;
    return amount;
  }
  constexpr int64_t Units() const { return mUnits; }
  double ToDouble() const;
  Currency Abs() const { return FromUnits(mUnits < 0 ? -mUnits : mUnits); }

  Currency operator-() const { return FromUnits(-mUnits); }
  Currency& operator+=(Currency other) { return *this = *this + other; }
  Currency& operator-=(Currency other) { return *this = *this - other; }
  friend Currency operator+(Currency a, Currency b) { return FromUnits(a.mUnits + b.mUnits); }
  friend Currency operator-(Currency a, Currency b) { return FromUnits(a.mUnits - b.mUnits); }
  friend Currency operator*(Currency a, double factor) { return Currency(a.ToDouble() * factor); }
  friend Currency operator*(double factor, Currency a) { return a * factor; }
  friend Currency operator/(Currency a, double divisor) { return Currency(a.ToDouble() / divisor); }
  friend constexpr auto operator<=>(const Currency&, const Currency&) = default;

 private:
  int64_t mUnits = 0;
};
