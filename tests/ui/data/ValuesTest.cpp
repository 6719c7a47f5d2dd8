#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "DataRoutines.h"
#include "DateArithmetic.h"
#include "FormatSettings.h"
#include "LikePattern.h"
#include "SystemInfo.h"
#include "TcxCollection.h"
#include "ValueTypes.h"
#include "VariantStream.h"
#include "cxVariants.h"

namespace {

TEST(CompareVariants, OrdersEverythingWithoutErrors) {
  const Variant list12 = VarRangeCreate(1, 2);
  Variant list123 = list12;
  VarListAppend(list123, 3);
  const struct {
    Variant a, b;
    int sign;
  } cases[] = {
      {{}, Variant::Null(), -1},
      {Variant::Null(), {}, 1},
      {Variant::Null(), Variant::Null(), 0},
      {Variant::Null(), "", -1},
      {"x", 5, -1},
      {5, "x", -1},
      {2, 10, -1},
      {2.5, 2, 1},
      {list12, list123, -1},
      {VarRangeCreate(1, 3), list12, 1},
      {list12, 7, 1},
  };
  const auto sign = [](int n) { return (n > 0) - (n < 0); };
  for (const auto& c : cases) EXPECT_EQ(sign(CompareVariants(c.a, c.b)), c.sign) << &c - cases;
  EXPECT_TRUE(VarEqualsSafe(true, "True"));
  EXPECT_FALSE(VarEqualsSafe(true, "x"));
}

std::string Written(const Variant& value) {
  const auto stream = MakeOwned<TMemoryStream>();
  StreamWriteVariant(stream.get(), value);
  return stream->Bytes();
}

Variant Read(std::string_view bytes) {
  const auto stream = MakeOwned<TStringStream>(bytes);
  return StreamReadVariant(stream.get());
}

TEST(VariantStream, KeepsValuesInTheFewestBytes) {
  const struct {
    Variant value;
    int tag;
    VarCode code;
  } cases[] = {
      {{}, 13, varEmpty},
      {Variant::Null(), 0, varNull},
      {5, 2, varShortInt},
      {-129, 3, varSmallint},
      {200, 3, varSmallint},
      {70000, 4, varInteger},
      {std::int64_t{1} << 31, 19, varInt64},
      {4294967295u, 19, varInt64},
      {0.1, 5, varDouble},
      {Variant::Single(0.5f), 15, varSingle},
      {Variant::Currency(12345), 16, varCurrency},
      {Variant::Date(-1.25), 17, varDate},
      {true, 9, varBoolean},
      {false, 8, varBoolean},
      {std::string(255, 'x'), 6, varString},
      {std::string(256, 'x'), 12, varString},
      {std::u16string(u"Ω"), 18, varOleStr},
      {VarRangeCreate("a", VarListCreate(2.5)), 1, static_cast<VarCode>(varArray | varVariant)},
  };
  for (const auto& c : cases) {
    const std::string bytes = Written(c.value);
    EXPECT_EQ(bytes[0], c.tag);
    const Variant back = Read(bytes);
    EXPECT_EQ(back.Code(), c.code) << c.tag;
    EXPECT_TRUE(VariantsEqual(back, c.value)) << c.tag;
    for (std::size_t size = 0; size < bytes.size(); ++size)
      EXPECT_THROW(Read(bytes.substr(0, size)), EReadError) << c.tag;
  }
}

TEST(VariantStream, RefusesLengthsThatItCannotHold) {
  using namespace std::string_literals;
  EXPECT_THROW(Read("\x0C\xFF\xFF\xFF\x7F x"s), EReadError);        // a long text
  EXPECT_THROW(Read("\x0C\xFF\xFF\xFF\xFF x"s), EReadError);        // of negative length
  EXPECT_THROW(Read("\x12\x00\x00\x00\x40 x"s), EReadError);        // a wide one
  EXPECT_THROW(Read("\x01\x04\xFF\xFF\xFF\x7F\x0D"s), EReadError);  // an array
  EXPECT_THROW(Read("\x07"s), EReadError);
  std::string nested;
  for (int i = 0; i < 100000; ++i) nested += "\x01\x02\x01";
  EXPECT_THROW(Read(nested + '\0'), EReadError);
}

TEST(ValueTypes, AreFoundByTheirCaptions) {
  RegisterValueTypes();
  EXPECT_EQ(ValueTypeClassList().Count(), 14);
  EXPECT_EQ(ValueTypeClassList().ItemByCaption("DateTime"), TcxDateTimeValueType::Class());
  EXPECT_EQ(ValueTypeClassList().ItemByCaption("SQLTimeStamp"), TcxSQLTimeStampValueType::Class());
  EXPECT_FALSE(ValueTypeClassList().ItemByCaption("datetime"));
  UnregisterValueTypes();
  EXPECT_EQ(ValueTypeClassList().Count(), 0);
}

TEST(ValueTypes, ConvertOrLeaveAlone) {
  Variant twelve = "12";
  EXPECT_TRUE(TcxIntegerValueType::Class()->ConvertVariant(twelve));
  EXPECT_TRUE(Variant::Same(twelve, 12));
  Variant letter = "x";
  EXPECT_FALSE(TcxIntegerValueType::Class()->ConvertVariant(letter));
  EXPECT_EQ(letter, "x");
}

TEST(LikePattern, Matches) {
  const struct {
    const char* text;
    const char* pattern;
    bool result;
  } cases[] = {
      {"abc", "a%", true},    {"abc", "%c", true},    {"abc", "%b%", true},
      {"abc", "a_c", true},   {"abc", "a_", false},   {"", "%", true},
      {"", "_", false},       {"", "", true},         {"a", "a%%", false},
      {"", "%%", false},      {"ab", "a%%", true},    {"ABC", "a%", false},
      {"aXbXc", "%X_", true}, {"aabab", "%ab", true}, {"abcd", "a%c", false},
      {"a%", "a\\%", true},   {"ab", "a\\%", false},  {"a", "a\\", true},
      {"a_", "a\\_", true},   {"xaxb", "%a_b", true},
  };
  for (const auto& c : cases)
    EXPECT_EQ(MatchesLike(c.text, c.pattern, {.escape = '\\'}), c.result)
        << c.text << " like " << c.pattern;
  std::string slow;
  for (int i = 0; i < 30; ++i) slow += "%a";
  EXPECT_FALSE(MatchesLike(std::string(5000, 'a'), slow + "b", {}));
}

TEST(LikePattern, LosesTheWildcardsAtItsEnds) {
  const struct {
    std::string pattern;
    const char* rest;
    LikeForm form;
  } cases[] = {{"abc%", "abc", LikeForm::BeginsWith},
               {"%abc", "abc", LikeForm::EndsWith},
               {"%%abc%%", "abc", LikeForm::Contains},
               {"%", "%", LikeForm::Like},
               {"%%", "%", LikeForm::Like},
               {"a%b", "a%b", LikeForm::Like}};
  for (const auto& c : cases) {
    std::string pattern = c.pattern;
    EXPECT_EQ(TrimLikeWildcards(pattern, '%'), c.form) << c.pattern;
    EXPECT_EQ(pattern, c.rest);
  }
}

TEST(DataRoutines, FollowTheLocale) {
  const ScopedSystem turkish("tr_TR");
  const TDateTime monday = EncodeDate(2026, 12, 21);
  for (int day = 0; day < 7; ++day) EXPECT_EQ(FirstDayOfWeekOf(monday + day + 0.5), monday) << day;
  EXPECT_TRUE(TextMatches("Abc", "aB", true));
  EXPECT_FALSE(TextMatches("Abc", "aB", false));
  EXPECT_TRUE(TextMatches("", "", true));
  EXPECT_FALSE(TextMatches("x", "", true));

  TFormatSettings& settings = FormatSettings();
  settings.CurrencyDecimals = 2;
  settings.CurrencyString = "$";
  settings.CurrencyFormat = 0;
  EXPECT_EQ(CurrencyFormatPattern(), "$,0.00");
  settings.CurrencyString = "kr.";
  settings.CurrencyFormat = 3;
  EXPECT_EQ(CurrencyFormatPattern(), ",0.00 kr'.'");
}

class TNumber : public TCollectionItem {
  CLASS(TNumber, TCollectionItem)
 public:
  int value = 0;
  void Assign(TPersistent* source) override { value = As<TNumber>(source)->value; }
};

TEST(TcxCollection, KeepsItsItemsWhenItIsAssigned) {
  const auto source = MakeOwned<TcxCollection>(TNumber::Class());
  const auto target = MakeOwned<TcxCollection>(TNumber::Class());
  for (int i = 0; i < 3; ++i) static_cast<TNumber*>(source->Add())->value = i + 1;
  for (int i = 0; i < 5; ++i) target->Add();
  TCollectionItem* second = target->Item(1);
  target->Assign(source.get());
  EXPECT_EQ(target->Count(), 3);
  EXPECT_EQ(target->Item(1), second);
  EXPECT_EQ(static_cast<TNumber*>(second)->value, 2);
}

}  // namespace
