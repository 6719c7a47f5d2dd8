#include <gtest/gtest.h>

#include "Bcd.h"
#include "Dates.h"
#include "Decimal.h"
#include "Format.h"
#include "FormatSettings.h"
#include "Numbers.h"
#include "SystemInfo.h"
#include "Text.h"
#include "Variant.h"

namespace {

TEST(Text, CaseAndOrderFollowTheLocale) {
  struct Case {
    const char* locale;
    const char* text;
    const char* upper;
    const char* lower;
  };
  for (const Case& c : {Case{"tr_TR", "Işık içi", "IŞIK İÇİ", "ışık içi"},
                        Case{"en_US", "Title i", "TITLE I", "title i"},
                        Case{"de_DE", "Straße", "STRAßE", "straße"}}) {
    const ScopedSystem locale(c.locale);
    EXPECT_EQ(AnsiToUtf8(AnsiUpperCase(Tr(c.text))), c.upper) << c.locale;
    EXPECT_EQ(AnsiToUtf8(AnsiLowerCase(Tr(c.text))), c.lower) << c.locale;
    EXPECT_EQ(AnsiSameText("FILE", "file"), std::string_view(c.locale) != "tr_TR");
  }
  const ScopedSystem turkish("tr_TR");
  // "I" is the capital of the dotless i, which sorts before the dotted one.
  const char* const sorted[] = {"",    "ada", "Ada",  "çam", "dere", "Ilk2",
                                "ilk", "oda", "ömür", "su",  "şal",  "zil"};
  for (std::size_t i = 1; i < std::size(sorted); ++i) {
    EXPECT_LT(AnsiCompareStr(Tr(sorted[i - 1]), Tr(sorted[i])), 0) << sorted[i];
    EXPECT_GT(AnsiCompareStr(Tr(sorted[i]), Tr(sorted[i - 1])), 0) << sorted[i];
  }
  EXPECT_EQ(AnsiCompareText("ada", "ADA"), 0);
  EXPECT_NE(AnsiCompareStr("a", "a\x01"), 0);

  const auto sign = [](int n) { return (n > 0) - (n < 0); };
  for (const char* const left : {"ada", "ADA", "Ilk", "ilk", "İlk", "ILK", "a", "a\x01", "", "çam"})
    for (const char* const right : sorted) {
      const std::string a = Tr(left);
      const std::string b = Tr(right);
      EXPECT_EQ(sign(AnsiSortKey(a, false).compare(AnsiSortKey(b, false))),
                sign(AnsiCompareStr(a, b)))
          << left << " " << right;
      EXPECT_EQ(sign(AnsiSortKey(a, true).compare(AnsiSortKey(b, true))),
                sign(AnsiCompareText(a, b)))
          << left << " " << right;
    }
}

TEST(Text, PartsCountFromOne) {
  EXPECT_EQ(Pos("b", "abcb"), 2);
  EXPECT_EQ(Pos("", "abc"), 0);
  EXPECT_EQ(Copy("abcdef", 3, 2), "cd");
  EXPECT_EQ(Copy("abc", 3, 100), "c");
  EXPECT_EQ(Copy("abc", 9, 1), "");
  EXPECT_EQ(Trim(" \t a b \r\n"), "a b");
  const auto kept = Trim(std::string("  the text of a field, which is gone by the next line "));
  EXPECT_EQ(kept, "the text of a field, which is gone by the next line");
  EXPECT_EQ(ReplaceTextIgnoringCase("XaXbxc", "x", "--"), "--a--b--c");
}

TEST(Numbers, Rounding) {
  const std::pair<double, int> cases[] = {
      {2.5, 2},   {3.5, 4},    {127.5, 128},        {178.5, 178},          {-2.5, -2},
      {-3.5, -4}, {2.4999, 2}, {1e300, 2147483647}, {-1e300, -2147483648}, {std::nan(""), 0}};
  for (const auto& [value, whole] : cases) EXPECT_EQ(Round(value), whole) << value;
  EXPECT_EQ(Round64(1e19), std::numeric_limits<std::int64_t>::min());
  EXPECT_EQ(Round64(9007199254740993.0L), 9007199254740993);

  struct Product {
    int a, b, c, result;
  };
  for (const Product& p :
       {Product{7, 1, 2, 4}, Product{-7, 1, 2, -4}, Product{7, 1, -2, -4}, Product{5, 3, 0, -1},
        Product{1000000, 1000000, 1000, 1000000000}, Product{1000000, 1000000, 1, -1},
        Product{100, 2, 3, 67}, Product{-2147483647 - 1, 1, -1, -1}})
    EXPECT_EQ(MulDiv(p.a, p.b, p.c), p.result) << p.a << "*" << p.b << "/" << p.c;
}

TEST(Numbers, Texts) {
  const ScopedSystem english("en_US");
  struct Whole {
    const char* text;
    bool valid;
    int value;
  };
  for (const Whole& c : {Whole{" 12 ", true, 12}, Whole{"-7", true, -7}, Whole{"+7", true, 7},
                         Whole{"2147483647", true, 2147483647}, Whole{"2147483648", false, 0},
                         Whole{"", false, 0}, Whole{"1 2", false, 0}, Whole{"12.0", false, 0},
                         Whole{"+-5", false, 0}, Whole{"0x10", false, 0}}) {
    int value = 0;
    EXPECT_EQ(TryStrToInt(c.text, value), c.valid) << c.text;
    EXPECT_EQ(value, c.value) << c.text;
  }
  EXPECT_THROW(StrToInt("12a"), EConvertError);
  EXPECT_EQ(IntToStr(-7, 3), "-007");

  struct Real {
    const char* text;
    bool valid;
    double value;
  };
  for (const Real& c : {Real{"1.5", true, 1.5}, Real{"-.5", true, -0.5}, Real{"5.", true, 5},
                        Real{"1.5E3", true, 1500}, Real{"1e-3", true, 0.001}, Real{"1,5", false, 0},
                        Real{"1,000.5", false, 0}, Real{"nan", false, 0}, Real{"inf", false, 0},
                        Real{".", false, 0}, Real{"1e999", false, 0}, Real{"1.2.3", false, 0}}) {
    double value = 0;
    EXPECT_EQ(TryStrToFloat(c.text, value), c.valid) << c.text;
    EXPECT_EQ(value, c.value) << c.text;
  }

  const std::pair<double, const char*> shown[] = {{0, "0"},
                                                  {-0.0, "0"},
                                                  {0.1 + 0.2, "0.3"},
                                                  {1.0 / 3, "0.333333333333333"},
                                                  {1e14, "100000000000000"},
                                                  {1e15, "1E15"},
                                                  {123456789012345678, "1.23456789012346E17"},
                                                  {0.0001, "0.0001"},
                                                  {0.000001, "1E-6"},
                                                  {-1.5e-9, "-1.5E-9"},
                                                  {999999999999999.9, "1E15"}};
  for (const auto& [value, text] : shown) EXPECT_EQ(FloatToStr(value), text);
  EXPECT_EQ(WithoutNoise(0.1 + 0.2), 0.3);
  for (const double exact : {1.0 / 3, 1e15 + 1}) EXPECT_EQ(WithoutNoise(exact), exact);
  EXPECT_EQ(FloatToExponentStr(12345.678, 4), "1.235E4");
  EXPECT_EQ(FloatToExponentStr(2, 4), "2.000E0");
  EXPECT_EQ(StrToCurrDef("12.34567", 0), 123457);
  EXPECT_EQ(StrToCurrDef("x", 5), 5);

  const ScopedSystem turkish("tr_TR");
  EXPECT_EQ(FloatToStr(1.5), "1,5");
  EXPECT_EQ(StrToFloat("1,5"), 1.5);
  EXPECT_THROW(StrToFloat("1.5"), EConvertError);
}

TEST(Numbers, Patterns) {
  const ScopedSystem english("en_US");
  struct Case {
    const char* pattern;
    double value;
    const char* text;
  };
  for (const Case& c : {Case{"", 1234.5, "1234.5"},
                        Case{"0", 2.5, "3"},
                        Case{"0.00", 1.005, "1.01"},
                        Case{"0.00", -0.001, "0.00"},
                        Case{"000.0", 7.25, "007.3"},
                        Case{"#.##", 0.5, ".5"},
                        Case{"#,##0.###", 1234567.5, "1,234,567.5"},
                        Case{"#,##0.0", 999.96, "1,000.0"},
                        Case{"##0.## %", 12.5, "12.5 %"},
                        Case{"##0.## %", 12, "12 %"},
                        Case{"SUM=0.00;SUM=-0.00", -3.456, "SUM=-3.46"},
                        Case{"0.00;-0.00", -0.001, "0.00"},
                        Case{",0.00 kr'.'", 1234.5, "1,234.50 kr."},
                        Case{"0.0 Mio.", 2.5, "2.5 Mio."},
                        Case{"No. #,##0 pcs.", 1234, "No. 1,234 pcs."},
                        Case{",0.00 $;-,0.00 $", -1234.5, "-1,234.50 $"},
                        Case{"$0", -5, "-$5"},
                        Case{"0;(0);'none'", 0, "none"},
                        Case{"0;(0);'none'", -7, "(7)"},
                        Case{"0;;\"a;b\"", 0.2, "a;b"},
                        Case{"(000) 000-0000", 5551234567, "(555) 123-4567"},
                        Case{"0.0", 99999999999999.0, "99999999999999.0"},
                        Case{"0", 1e18, "1E18"},
                        Case{"0.0E+0", 1500, "1.5E+3"},
                        Case{"0.0E+0", 9.96, "1.0E+1"},
                        Case{"#.00e-00", -0.00123, "-1.23e-03"},
                        Case{"0.0E+0", 0.0, "0.0E+0"},
                        Case{"0 'E+0'", 7.0, "7 E+0"}})
    EXPECT_EQ(FormatFloat(c.pattern, c.value), c.text) << c.pattern;
}

TEST(Format, TakesTextsAndWholeNumbers) {
  EXPECT_EQ(Format("%s of %d (%%)", "3", 7), "3 of 7 (%)");
  EXPECT_THROW(Format("%d", "x"), EConvertError);
  EXPECT_THROW(Format("%s %s", "x"), EConvertError);
  EXPECT_THROW(Format("%"), EConvertError);
}

TEST(Variant, ConvertsOrRaises) {
  const ScopedSystem english("en_US");
  EXPECT_EQ(Variant("12").ToInteger(), 12);
  EXPECT_EQ(Variant("2.5").ToInteger(), 2);
  EXPECT_EQ(Variant(2.5).ToInteger(), 2);
  EXPECT_EQ(Variant(std::size_t{3}).ToInteger(), 3);
  EXPECT_EQ(Variant(-4LL).ToText(), "-4");
  EXPECT_EQ(Variant().ToInteger(), 0);
  EXPECT_EQ(Variant("tRUE").ToBoolean(), true);
  EXPECT_EQ(Variant::Currency(125000).ToText(), "12.5");
  EXPECT_EQ(Variant::Currency(9223372036854775807).ToText(), "922337203685477.5807");
  EXPECT_EQ(Variant::Single(0.1f).ToText(), "0.1");
  EXPECT_EQ(Variant(true).ToText(), "True");
  EXPECT_EQ(Variant::Null().ToText(), "");
  EXPECT_EQ(Variant::Date(EncodeDate(2024, 2, 29)).ToText(), "2/29/2024");
  EXPECT_EQ(Variant("2/29/2024 13:30").ToDateTime(), EncodeDate(2024, 2, 29) + 0.5625);
  EXPECT_EQ(Variant("29").AsType(varInteger).Code(), varInteger);
  EXPECT_EQ(Variant(1.25).AsType(varDate).RawReal(), 1.25);

  const Variant bad[] = {Variant::Null(), "", "x", "1 x", Variant::Array(0, 1)};
  for (const Variant& value : bad) {
    EXPECT_THROW(value.ToInteger(), EVariantError);
    EXPECT_THROW(value.ToDouble(), EVariantError);
    EXPECT_THROW(value.ToCurrency(), EVariantError);
    EXPECT_THROW(value.ToBoolean(), EVariantError);
    EXPECT_THROW(value.ToBcd(), EVariantError);
    EXPECT_THROW(value.ToDateTime(), EVariantError);
    EXPECT_THROW(value.AsType(varInteger), EVariantTypeCastError);
  }
  EXPECT_THROW(Variant(1e10).ToInteger(), EVariantError);
  EXPECT_THROW(Variant(300).AsType(varByte), EVariantError);
  EXPECT_THROW(Variant::Array(0, 1).ToText(), EVariantError);
}

TEST(Variant, ComparesByValue) {
  const ScopedSystem english("en_US");
  // Each group equals within itself and lies below the next one.
  const std::vector<std::vector<Variant>> groups = {
      {Variant()},
      {Variant::Null()},
      {-5, -5.0, "-5"},
      {0, false, "0", Variant::Currency(0)},
      {0.1, "0.1", Variant::Currency(1000), DoubleToBcd(0.1)},
      {1, true, Variant::Integer(varByte, 1), "1.0"},
      {Variant(std::int64_t{9007199254740992}), 9007199254740992.0},
      {Variant(std::int64_t{9007199254740993}), "9007199254740993"}};
  for (std::size_t i = 0; i < groups.size(); ++i)
    for (std::size_t k = 0; k < groups.size(); ++k)
      for (const Variant& a : groups[i])
        for (const Variant& b : groups[k]) {
          if (a.IsText() && b.IsText()) continue;
          EXPECT_EQ(a == b, i == k) << a.ToText() << " and " << b.ToText();
          EXPECT_EQ(a < b, i < k) << a.ToText() << " and " << b.ToText();
        }
  const Variant none(std::nan(""));
  EXPECT_TRUE(none == none && none < Variant(-1e300) && none < Variant(-5) && !(none < none));
  EXPECT_FALSE(Variant(0.0) < none || Variant(0) < none);
  EXPECT_TRUE(Variant("B") < Variant("a"));
  EXPECT_TRUE(Variant("a") == Variant(std::u16string(u"a")));
  EXPECT_FALSE(Variant("a") == Variant("A"));
  EXPECT_FALSE(Variant::Null() == Variant(""));
  EXPECT_TRUE(Variant("True") == Variant(true));
  EXPECT_THROW((void)(Variant(1) == Variant("x")), EVariantError);
  EXPECT_THROW((void)(Variant("x") < Variant(1)), EVariantError);
  EXPECT_FALSE(Variant::Same(1, "1"));
  EXPECT_TRUE(Variant::Same("1", "1"));
}

TEST(Variant, ArithmeticKeepsMoneyAndDates) {
  EXPECT_TRUE(Variant::Same(Variant(2147483647) + Variant(1), Variant(std::int64_t{2147483648})));
  EXPECT_TRUE(Variant::Same(Variant(1) + Variant(2), Variant(3)));
  EXPECT_EQ((Variant(std::int64_t{9223372036854775807}) + Variant(1)).Code(), varDouble);
  EXPECT_TRUE(Variant::Same(Variant::Currency(1000) + Variant(0.2), Variant::Currency(3000)));
  EXPECT_TRUE(Variant::Same(Variant::Currency(10000) / Variant(3), Variant::Currency(3333)));
  EXPECT_TRUE(Variant::Same(Variant::Date(10) + Variant(1), Variant::Date(11)));
  EXPECT_TRUE(Variant::Same(Variant::Date(10) - Variant::Date(4), Variant(6.0)));
  EXPECT_TRUE(Variant::Same(Variant(6) / Variant(3), Variant(2.0)));
  EXPECT_TRUE((Variant(1) + Variant::Null()).IsNull());
  EXPECT_THROW(Variant(1) + Variant("x"), EVariantError);
  EXPECT_THROW(Variant(1) / Variant(0), EVariantError);
}

TEST(Variant, Arrays) {
  Variant list = Variant::Array(1, 3);
  list.SetElement(3, "c");
  Variant copy = list;
  copy.SetElement(1, Variant::Array(0, 0));
  EXPECT_TRUE(list.Element(1).IsEmpty());
  EXPECT_EQ(list.Element(3).ToText(), "c");
  EXPECT_FALSE(Variant::Same(list, copy));
  for (int index : {0, 4}) EXPECT_THROW(list.Element(index), EVariantError);
  EXPECT_THROW(Variant(5).Element(0), EVariantError);
  EXPECT_THROW(Variant(5).ArrayHigh(), EVariantError);
  EXPECT_EQ(Variant(5).ArrayDimensions(), 0);

  Variant bytes = Variant::Array(0, 2, varByte);
  bytes.SetElement(1, 200);
  EXPECT_THROW(bytes.SetElement(1, 256), EVariantError);
  EXPECT_EQ(bytes.ArrayBytes(), std::string("\0\xC8\0", 3));
  EXPECT_EQ(Variant::Array(0, -1).ArrayHigh(), -1);
}

TEST(Bcd, KeepsEveryDigit) {
  const ScopedSystem english("en_US");
  TBcd a;
  TBcd b;
  ASSERT_TRUE(TryStrToBcd("12345678901234567890.12345", a));
  ASSERT_TRUE(TryStrToBcd("12345678901234567890.123450", b));
  EXPECT_EQ(BcdCompare(a, b), 0);
  EXPECT_EQ(BcdToStr(a, 4), "12345678901234567890.1235");
  ASSERT_TRUE(TryStrToBcd("12345678901234567890.12346", b));
  EXPECT_LT(BcdCompare(a, b), 0);
  ASSERT_TRUE(TryStrToBcd("-0.5", b));
  EXPECT_EQ(b.SignSpecialPlaces, 0x81);
  EXPECT_EQ(b.Fraction[0], 0x05);
  EXPECT_EQ(BcdToStr(b), "-0.5");
  EXPECT_FALSE(TryStrToBcd("1e70", b));
  EXPECT_FALSE(TryStrToBcd("1,5", b));
}

}  // namespace
