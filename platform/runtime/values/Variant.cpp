#include "Variant.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <memory>
#include <vector>

#include "Bcd.h"
#include "DateText.h"
#include "Identifier.h"
#include "Numbers.h"
#include "Text.h"

struct VariantArray {
  int low = 0;
  std::vector<Variant> elements;
  std::string bytes;
};

namespace {

bool IsWhole(VarCode code) {
  return (code >= varShortInt && code <= varInt64) || code == varSmallint || code == varInteger ||
         code == varBoolean;
}

bool IsReal(VarCode code) {
  return code == varSingle || code == varDouble || code == varDate;
}

std::string TypeName(VarCode code) {
  if (code & varArray) return "Array";
  switch (code) {
    case varEmpty:
      return "Empty";
    case varNull:
      return "Null";
    case varSingle:
    case varDouble:
      return "Double";
    case varCurrency:
      return "Currency";
    case varDate:
    case varSqlTimeStamp:
      return "Date";
    case varBoolean:
      return "Boolean";
    case varOleStr:
    case varString:
      return "String";
    case varFmtBcd:
      return "Decimal";
    default:
      return "Integer";
  }
}

[[noreturn]] void FailConversion(const Variant& value, const char* target) {
  std::string shown;
  if (value.IsText()) shown = " '" + value.ToText().substr(0, 60) + "'";
  throw EVariantTypeCastError("Could not convert variant of type (" + TypeName(value.Code()) + ")" +
                              shown + " into type (" + target + ")");
}

int Order(auto a, auto b) {
  return a < b ? -1 : b < a ? 1 : 0;
}

// What two numbers are computed as.
enum class Kind : std::uint8_t { Whole, Currency, Bcd, Real, Date };

Kind KindOf(const Variant& value) {
  const VarCode code = value.Code();
  if (value.IsDate()) return Kind::Date;
  if (code == varCurrency) return Kind::Currency;
  if (code == varFmtBcd) return Kind::Bcd;
  if (IsWhole(code) || code == varEmpty) return Kind::Whole;
  if (IsReal(code)) return Kind::Real;
  if (value.IsText()) {
    std::int64_t whole;
    return TryStrToInt64(value.ToText(), whole) ? Kind::Whole : Kind::Real;
  }
  FailConversion(value, "Number");
}

// Exact for whole numbers too.
long double RealOf(const Variant& value) {
  const bool whole = KindOf(value) == Kind::Whole;
  return whole ? static_cast<long double>(value.ToInt64()) : value.ToDouble();
}

int CompareNumbers(const Variant& a, const Variant& b) {
  const Kind kindA = KindOf(a);
  const Kind kindB = KindOf(b);
  if (kindA == Kind::Whole && kindB == Kind::Whole) return Order(a.ToInt64(), b.ToInt64());
  if (kindA == Kind::Currency && kindB == Kind::Currency)
    return Order(a.RawInteger(), b.RawInteger());
  if (kindA < Kind::Real && kindB < Kind::Real) return BcdCompare(a.ToBcd(), b.ToBcd());
  return CompareReals(RealOf(a), RealOf(b));
}

// Nothing comes first, then Null.
int RankOf(const Variant& value) {
  return value.IsEmpty() ? 0 : value.IsNull() ? 1 : 2;
}

bool IsTruthWord(const Variant& value) {
  const std::string text = value.ToText();
  return SameIdentifier(text, "True") || SameIdentifier(text, "False");
}

int CompareTexts(const Variant& a, const Variant& b) {
  if (a.Code() == varString && b.Code() == varString) return a.RawText().compare(b.RawText());
  return a.ToWideText().compare(b.ToWideText());
}

int CompareArrays(const Variant& a, const Variant& b) {
  if (!a.IsArray() || !b.IsArray())
    throw EVariantError("An array cannot be compared with a single value");
  const int sizeA = a.ArrayHigh() - a.ArrayLow();
  const int sizeB = b.ArrayHigh() - b.ArrayLow();
  if (sizeA != sizeB) return Order(sizeA, sizeB);
  for (int i = 0; i <= sizeA; ++i)
    if (const int order =
            Variant::Compare(a.Element(a.ArrayLow() + i), b.Element(b.ArrayLow() + i)))
      return order;
  return 0;
}

Variant WholeResult(std::int64_t value, const Variant& a, const Variant& b) {
  const bool wide = a.Code() == varInt64 || b.Code() == varInt64;
  if (wide || value != static_cast<std::int32_t>(value)) return Variant(value);
  return Variant(static_cast<int>(value));
}

Variant CurrencyResult(long double value) {
  const std::int64_t scaled = Round64(value * 10000);
  if (scaled == std::numeric_limits<std::int64_t>::min())
    throw EVariantError("The amount is too large");
  return Variant::Currency(scaled);
}

// One of the four operations, as the kinds of its operands ask. `whole` answers False when the
// result does not fit.
template <class Whole, class Real>
Variant Calculate(const Variant& a, const Variant& b, Kind kind, Whole whole, Real real) {
  if (a.IsNull() || b.IsNull()) return Variant::Null();
  std::int64_t result;
  if (kind == Kind::Whole && whole(a.ToInt64(), b.ToInt64(), result))
    return WholeResult(result, a, b);
  const long double value = real(RealOf(a), RealOf(b));
  if (kind == Kind::Currency) return CurrencyResult(value);
  if (kind == Kind::Bcd) return Variant(DoubleToBcd(static_cast<double>(value)));
  if (kind == Kind::Date) return Variant::Date(static_cast<double>(value));
  return Variant(static_cast<double>(value));
}

// Money stays money whatever is added to it, and a date a date.
Kind SumKind(const Variant& a, const Variant& b) {
  if (a.IsNull() || b.IsNull()) return Kind::Whole;
  const Kind kindA = KindOf(a);
  const Kind kindB = KindOf(b);
  const auto either = [&](Kind kind) { return kindA == kind || kindB == kind; };
  for (Kind kind : {Kind::Date, Kind::Currency, Kind::Bcd, Kind::Real})
    if (either(kind)) return kind;
  return Kind::Whole;
}

Kind ProductKind(const Variant& a, const Variant& b) {
  const Kind kind = SumKind(a, b);
  return kind == Kind::Date ? Kind::Real : kind;
}

}  // namespace

Variant::Variant(const TBcd& value) : code_(varFmtBcd) {
  data_.bcd = new TBcd(value);
}

Variant::Variant(const TSQLTimeStamp& value) : code_(varSqlTimeStamp) {
  data_.timeStamp = new TSQLTimeStamp(value);
}

Variant Variant::Integer(VarCode code, std::int64_t value) {
  switch (code) {
    case varShortInt:
      return Variant(code, std::int64_t{static_cast<std::int8_t>(value)});
    case varByte:
      return Variant(code, std::int64_t{static_cast<std::uint8_t>(value)});
    case varSmallint:
      return Variant(code, std::int64_t{static_cast<std::int16_t>(value)});
    case varWord:
      return Variant(code, std::int64_t{static_cast<std::uint16_t>(value)});
    case varInteger:
      return Variant(code, std::int64_t{static_cast<std::int32_t>(value)});
    case varLongWord:
      return Variant(code, std::int64_t{static_cast<std::uint32_t>(value)});
    default:
      return Variant(varInt64, value);
  }
}

Variant Variant::Array(int low, int high, VarCode elements) {
  const std::int64_t count = std::int64_t{high} - low + 1;
  if (count < 0) throw EVariantError("Invalid bounds of an array");
  auto array = std::make_unique<VariantArray>();
  array->low = low;
  if (elements == varByte)
    array->bytes.resize(static_cast<std::size_t>(count));
  else
    array->elements.resize(static_cast<std::size_t>(count));
  Variant result;
  result.data_.array = array.release();
  result.code_ = static_cast<VarCode>(varArray | (elements == varByte ? varByte : varVariant));
  return result;
}

int Variant::Compare(const Variant& a, const Variant& b) {
  if (a.IsOneOf(kWhole) && b.IsOneOf(kWhole)) return Order(a.data_.integer, b.data_.integer);
  // A double holds the small whole numbers exactly.
  if (a.IsOneOf(kReal | kSmallWhole) && b.IsOneOf(kReal | kSmallWhole))
    return CompareReals(a.SmallNumber(), b.SmallNumber());
  if (RankOf(a) < 2 || RankOf(b) < 2) return Order(RankOf(a), RankOf(b));
  if (a.IsArray() || b.IsArray()) return CompareArrays(a, b);
  if (a.IsText() && b.IsText()) return CompareTexts(a, b);
  if (a.IsText() || b.IsText()) {
    if (a.IsDate() || b.IsDate()) return CompareReals(a.ToDateTime(), b.ToDateTime());
    // A Boolean meets its word as a word and a number as 0 or 1.
    if (a.code_ == varBoolean && IsTruthWord(b)) return Order(a.ToBoolean(), b.ToBoolean());
    if (b.code_ == varBoolean && IsTruthWord(a)) return Order(a.ToBoolean(), b.ToBoolean());
  }
  return CompareNumbers(a, b);
}

bool Variant::Equal(const Variant& a, const Variant& b) {
  if (a.code_ == varString && b.code_ == varString) return *a.data_.text == *b.data_.text;
  return Compare(a, b) == 0;
}

bool Variant::Same(const Variant& a, const Variant& b) {
  if (a.code_ != b.code_) return false;
  if (!(a.code_ & varArray)) return Compare(a, b) == 0;
  const VariantArray& left = *a.data_.array;
  const VariantArray& right = *b.data_.array;
  return left.low == right.low && left.bytes == right.bytes &&
         std::equal(left.elements.begin(), left.elements.end(), right.elements.begin(),
                    right.elements.end(), Same);
}

Variant operator+(const Variant& a, const Variant& b) {
  return Calculate(
      a, b, SumKind(a, b),
      [](std::int64_t x, std::int64_t y, std::int64_t& sum) {
        return !__builtin_add_overflow(x, y, &sum);
      },
      [](long double x, long double y) { return x + y; });
}

Variant operator-(const Variant& a, const Variant& b) {
  const bool days = a.IsDate() && b.IsDate();
  return Calculate(
      a, b, days ? Kind::Real : SumKind(a, b),
      [](std::int64_t x, std::int64_t y, std::int64_t& difference) {
        return !__builtin_sub_overflow(x, y, &difference);
      },
      [](long double x, long double y) { return x - y; });
}

Variant operator*(const Variant& a, const Variant& b) {
  return Calculate(
      a, b, ProductKind(a, b),
      [](std::int64_t x, std::int64_t y, std::int64_t& product) {
        return !__builtin_mul_overflow(x, y, &product);
      },
      [](long double x, long double y) { return x * y; });
}

// Whole numbers give a real one; money by a number stays money, money by money is a number.
Variant operator/(const Variant& a, const Variant& b) {
  if (a.IsNull() || b.IsNull()) return Variant::Null();
  if (b.ToDouble() == 0) throw EVariantError("Division by zero");
  const Kind kind = KindOf(a);
  const bool keeps = (kind == Kind::Currency || kind == Kind::Bcd) && KindOf(b) != kind;
  return Calculate(
      a, b, keeps ? kind : Kind::Real,
      [](std::int64_t, std::int64_t, std::int64_t&) { return false; },
      [](long double x, long double y) { return x / y; });
}

bool Variant::IsNumeric() const {
  return code_ != varBoolean &&
         (IsWhole(code_) || code_ == varSingle || code_ == varDouble || code_ == varCurrency);
}

std::string Variant::ToText() const {
  switch (code_) {
    case varEmpty:
    case varNull:
      return {};
    case varString:
      return *data_.text;
    case varOleStr:
      return ToAnsi(*data_.wide);
    case varBoolean:
      return data_.integer ? "True" : "False";
    case varSingle:
      return FloatToStr(data_.real, 7);
    case varDouble:
      return FloatToStr(data_.real);
    case varCurrency:
      return CurrToStr(data_.integer);
    case varDate:
    case varSqlTimeStamp:
      return DateTimeToStr(ToDateTime());
    case varFmtBcd:
      return BcdToStr(*data_.bcd);
    default:
      if (IsArray()) FailConversion(*this, "String");
      return IntToStr(data_.integer);
  }
}

std::u16string Variant::ToWideText() const {
  return code_ == varOleStr ? *data_.wide : ToWide(ToText());
}

std::int64_t Variant::ToInt64() const {
  if (IsWhole(code_)) return data_.integer;
  if (code_ == varEmpty) return 0;
  std::int64_t whole = 0;
  if (IsText() && TryStrToInt64(ToText(), whole)) return whole;
  const double value = ToDouble();
  whole = Round64(value);
  if (whole == std::numeric_limits<std::int64_t>::min()) FailConversion(*this, "Integer");
  return whole;
}

int Variant::ToInteger() const {
  const std::int64_t value = ToInt64();
  if (value != static_cast<std::int32_t>(value)) FailConversion(*this, "Integer");
  return static_cast<int>(value);
}

double Variant::ToDouble() const {
  if (IsReal(code_)) return data_.real;
  if (IsWhole(code_)) return static_cast<double>(data_.integer);
  if (code_ == varEmpty) return 0;
  if (code_ == varCurrency) return static_cast<double>(data_.integer) / 10000;
  if (code_ == varFmtBcd) return BcdToDouble(*data_.bcd);
  if (code_ == varSqlTimeStamp) return ToDateTime();
  double value = 0;
  if (!IsText() || !TryStrToFloat(ToText(), value)) FailConversion(*this, "Double");
  return value;
}

std::int64_t Variant::ToCurrency() const {
  if (code_ == varCurrency) return data_.integer;
  long double value = 0;
  if (!IsText())
    value = RealOf(*this);
  else if (!TryStrToFloat(ToText(), value))
    FailConversion(*this, "Currency");
  const std::int64_t scaled = Round64(value * 10000);
  if (scaled == std::numeric_limits<std::int64_t>::min()) FailConversion(*this, "Currency");
  return scaled;
}

bool Variant::ToBoolean() const {
  if (IsText()) {
    const std::string text = ToText();
    if (SameIdentifier(text, "True")) return true;
    if (SameIdentifier(text, "False")) return false;
  }
  return ToDouble() != 0;
}

double Variant::ToDateTime() const {
  if (code_ == varSqlTimeStamp) {
    try {
      return SQLTimeStampToDateTime(*data_.timeStamp);
    } catch (const EConvertError&) {
      FailConversion(*this, "Date");
    }
  }
  if (!IsText()) return ToDouble();
  TDateTime value = 0;
  if (!TryStrToDateTime(ToText(), value)) FailConversion(*this, "Date");
  return value;
}

TBcd Variant::ToBcd() const {
  if (code_ == varFmtBcd) return *data_.bcd;
  TBcd value;
  const std::string text = IsReal(code_) ? FloatToStr(ToDouble()) : ToText();
  if (code_ != varEmpty &&
      !TryStrToBcd(code_ == varBoolean ? IntToStr(data_.integer) : text, value))
    FailConversion(*this, "Decimal");
  return value;
}

TSQLTimeStamp Variant::ToSQLTimeStamp() const {
  return code_ == varSqlTimeStamp ? *data_.timeStamp : DateTimeToSQLTimeStamp(ToDateTime());
}

Variant Variant::AsType(VarCode code) const {
  if (code == code_ || code == varVariant) return *this;
  switch (code) {
    case varEmpty:
      return {};
    case varNull:
      return Null();
    case varSingle:
      return Single(static_cast<float>(ToDouble()));
    case varDouble:
      return ToDouble();
    case varCurrency:
      return Currency(ToCurrency());
    case varDate:
      return Date(ToDateTime());
    case varOleStr:
      return ToWideText();
    case varString:
      return ToText();
    case varBoolean:
      return ToBoolean();
    case varFmtBcd:
      return ToBcd();
    case varSqlTimeStamp:
      return ToSQLTimeStamp();
    default:
      break;
  }
  if (!IsWhole(code)) FailConversion(*this, "Unknown");
  const std::int64_t value = ToInt64();
  const Variant whole = Integer(code, value);
  if (whole.data_.integer != value) FailConversion(*this, "Integer");
  return whole;
}

int Variant::ArrayDimensions() const {
  return IsArray() ? 1 : 0;
}

const VariantArray& Variant::ArrayData() const {
  if (!IsArray()) throw EVariantError("Variant is not an array");
  return *data_.array;
}

int Variant::ArrayLow() const {
  return ArrayData().low;
}

int Variant::ArrayHigh() const {
  const VariantArray& array = ArrayData();
  return array.low + static_cast<int>(std::max(array.elements.size(), array.bytes.size())) - 1;
}

std::size_t Variant::CheckedIndex(int index) const {
  if (index < ArrayLow() || index > ArrayHigh())
    throw EVariantError("Variant array index out of bounds");
  return static_cast<std::size_t>(std::int64_t{index} - ArrayLow());
}

Variant Variant::Element(int index) const {
  const std::size_t place = CheckedIndex(index);
  if (code_ == (varArray | varByte))
    return Integer(varByte, static_cast<std::uint8_t>(data_.array->bytes[place]));
  return data_.array->elements[place];
}

void Variant::SetElement(int index, const Variant& value) {
  const std::size_t place = CheckedIndex(index);
  if (code_ == (varArray | varByte))
    data_.array->bytes[place] = static_cast<char>(value.AsType(varByte).RawInteger());
  else
    data_.array->elements[place] = value;
}

std::string Variant::ArrayBytes() const {
  if (code_ != (varArray | varByte)) throw EVariantError("Variant is not an array of bytes");
  return data_.array->bytes;
}

void Variant::CopyMemory(const Variant& other) {
  if (code_ == varString)
    data_.text = new std::string(*other.data_.text);
  else if (code_ == varOleStr)
    data_.wide = new std::u16string(*other.data_.wide);
  else if (code_ == varFmtBcd)
    data_.bcd = new TBcd(*other.data_.bcd);
  else if (code_ == varSqlTimeStamp)
    data_.timeStamp = new TSQLTimeStamp(*other.data_.timeStamp);
  else
    data_.array = new VariantArray(*other.data_.array);
}

void Variant::FreeMemory() noexcept {
  if (code_ == varString)
    delete data_.text;
  else if (code_ == varOleStr)
    delete data_.wide;
  else if (code_ == varFmtBcd)
    delete data_.bcd;
  else if (code_ == varSqlTimeStamp)
    delete data_.timeStamp;
  else
    delete data_.array;
}
