/*
 * Compares variants across kinds and reads them as other kinds, including the conversions that
 * cut, fall back on an empty value or throw.
 */
#include "base/Variant.h"

#include "base/Exceptions.h"

#include <gtest/gtest.h>

TEST(Variant, EqualityGoesByTheValue) {
  const std::vector<std::vector<Variant>> groups = {
      {Variant()},
      {15, 15.0, Currency(15), "15", QByteArray("15")},
      {0, false, 0.0, "0"},
      {1.5, Currency(1.5), "1.5"},
      {"", QByteArray("")},
      {"Müller", "MÜLLER"},
      {"015"},
      {Date(2016, 3, 9)},
      {Variant::List{1, "a"}, Variant::List{1.0, "A"}},
      {Variant::List{1}},
  };
  // Each pair comes up in both orders, so equality has to be symmetric. A value equals its own
  // group and no other, which keeps "015" apart from 15.
  for (size_t i = 0; i < groups.size(); ++i)
    for (const Variant& a : groups[i])
      for (size_t j = 0; j < groups.size(); ++j)
        for (const Variant& b : groups[j]) EXPECT_EQ(a == b, i == j) << i << ' ' << j;
}

TEST(Variant, ReadsAsTheKindThatIsAsked) {
  EXPECT_EQ(Variant("12;34").Integer(), 12);
  EXPECT_EQ(Variant("folder;2").Integer(), 0);
  EXPECT_EQ(Variant(-7.9).Integer(), -7);
  EXPECT_EQ(Variant("1").Boolean(), true);
  EXPECT_EQ(Variant().Text(), "");
  EXPECT_EQ(Variant().Integer(), 0);
  EXPECT_TRUE(Variant().DateValue().IsNone());
  EXPECT_TRUE(Variant(Date::None()).IsNone());
  EXPECT_EQ(Variant("2016-03-09").DateValue(), Date(2016, 3, 9));
  // An empty variant reads as 0, but a list or a date throws when a number is asked of it.
  EXPECT_THROW(Variant(Variant::List{1}).Integer(), TypeMismatchException);
  EXPECT_THROW(Variant(Date(2016, 3, 9)).Double(), TypeMismatchException);
}
