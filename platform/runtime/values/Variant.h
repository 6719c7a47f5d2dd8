#pragma once

#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <utility>

#include "Exception.h"

// The codes of a Variant's type.
enum VarCode : std::uint16_t {
  varEmpty = 0,
  varNull = 1,
  varSmallint = 2,
  varInteger = 3,
  varSingle = 4,
  varDouble = 5,
  varCurrency = 6,
  varDate = 7,
  varOleStr = 8,  // wide text
  varBoolean = 11,
  varVariant = 12,  // element type of arrays
  varShortInt = 16,
  varByte = 17,
  varWord = 18,
  varLongWord = 19,
  varInt64 = 20,
  varString = 256,  // text in the system code page; may hold any bytes
  varFmtBcd = 271,
  varSqlTimeStamp = 272,
  varArray = 0x2000,
};

// Negative, 0 or positive. A not-a-number comes first, so that every order stays consistent.
template <class Real>
constexpr int CompareReals(Real a, Real b) {
  if (a == b) return 0;
  if (a < b) return -1;
  if (a > b) return 1;
  return static_cast<int>(b != b) - static_cast<int>(a != a);
}

struct VariantArray;
struct TBcd;
struct TSQLTimeStamp;

// A value that carries its type. It owns its text or array; copying copies.
class Variant {
 public:
  Variant() = default;  // Empty: no value was ever given
  Variant(bool value) : code_(varBoolean) { data_.integer = value; }
  Variant(int value) : code_(varInteger) { data_.integer = value; }
  Variant(unsigned value) : code_(varLongWord) { data_.integer = value; }
  template <std::integral T>
    requires(sizeof(T) == sizeof(std::int64_t))
  Variant(T value) : code_(varInt64) {
    data_.integer = static_cast<std::int64_t>(value);
  }
  Variant(double value) : code_(varDouble) { data_.real = value; }
  Variant(const char* text) : Variant(std::string(text)) {}
  Variant(std::string_view text) : Variant(std::string(text)) {}
  Variant(std::string text) : code_(varString) { data_.text = new std::string(std::move(text)); }
  Variant(std::u16string text) : code_(varOleStr) {
    data_.wide = new std::u16string(std::move(text));
  }
  Variant(const TBcd& value);
  Variant(const TSQLTimeStamp& value);
  template <class T>
  Variant(T*) = delete;  // a pointer is no Boolean

  static Variant Null() { return Variant(varNull, 0); }
  static Variant Date(double days) { return Variant(varDate, days); }
  static Variant Single(float value) { return Variant(varSingle, static_cast<double>(value)); }
  // Ten-thousandths.
  static Variant Currency(std::int64_t scaled) { return Variant(varCurrency, scaled); }
  // One of the integer codes; the value is cut to its range.
  static Variant Integer(VarCode code, std::int64_t value);
  // A one-dimensional array [low..high] of Variants, all Empty, or of bytes, all 0.
  static Variant Array(int low, int high, VarCode elements = varVariant);

  Variant(const Variant& other) : code_(other.code_), data_(other.data_) {
    if (HoldsMemory()) CopyMemory(other);
  }
  Variant(Variant&& other) noexcept
      : code_(std::exchange(other.code_, varEmpty)), data_(other.data_) {}
  Variant& operator=(const Variant& other) {
    if (this != &other) *this = Variant(other);
    return *this;
  }
  Variant& operator=(Variant&& other) noexcept {
    std::swap(code_, other.code_);
    std::swap(data_, other.data_);
    return *this;
  }
  ~Variant() {
    if (HoldsMemory()) FreeMemory();
  }

  // The code with its array bit.
  VarCode Code() const { return code_; }
  bool IsEmpty() const { return code_ == varEmpty; }
  bool IsNull() const { return code_ == varNull; }
  bool IsText() const { return code_ == varString || code_ == varOleStr; }
  bool IsArray() const { return code_ & varArray; }
  bool IsDate() const { return code_ == varDate || code_ == varSqlTimeStamp; }
  bool IsNumeric() const;  // integers, floats, currency

  // Conversions raise EVariantError where there is none. Null becomes an empty text and nothing
  // else, Empty is 0 and the empty text.
  std::string ToText() const;
  std::u16string ToWideText() const;
  std::int64_t ToInt64() const;
  int ToInteger() const;
  double ToDouble() const;
  std::int64_t ToCurrency() const;  // ten-thousandths
  bool ToBoolean() const;
  double ToDateTime() const;
  TBcd ToBcd() const;
  TSQLTimeStamp ToSQLTimeStamp() const;
  // The same value with another code.
  Variant AsType(VarCode code) const;

  // The value as it is stored, for who has looked at the code.
  std::int64_t RawInteger() const { return data_.integer; }
  double RawReal() const { return data_.real; }
  const std::string& RawText() const { return *data_.text; }
  const std::u16string& RawWideText() const { return *data_.wide; }

  int ArrayDimensions() const;  // 0 for a value that is no array
  int ArrayLow() const;
  int ArrayHigh() const;
  Variant Element(int index) const;
  void SetElement(int index, const Variant& value);
  std::string ArrayBytes() const;  // of an array of bytes

  // By value, whatever the codes. Null equals Null and nothing else. Two values that cannot be
  // brought together raise EVariantError.
  friend bool operator==(const Variant& a, const Variant& b) {
    if (a.code_ == b.code_ && a.IsOneOf(kWhole)) return a.data_.integer == b.data_.integer;
    if (a.code_ == b.code_ && a.IsOneOf(kReal))
      return CompareReals(a.data_.real, b.data_.real) == 0;
    return Equal(a, b);
  }
  friend bool operator<(const Variant& a, const Variant& b) {
    if (a.code_ == b.code_ && a.IsOneOf(kWhole)) return a.data_.integer < b.data_.integer;
    if (a.code_ == b.code_ && a.IsOneOf(kReal)) return CompareReals(a.data_.real, b.data_.real) < 0;
    return Compare(a, b) < 0;
  }
  friend bool operator>(const Variant& a, const Variant& b) { return b < a; }
  friend bool operator<=(const Variant& a, const Variant& b) { return !(b < a); }
  friend bool operator>=(const Variant& a, const Variant& b) { return !(a < b); }

  // Negative, 0 or positive.
  static int Compare(const Variant& a, const Variant& b);
  // The same code and an equal value: the integer 1 and the text "1" differ.
  static bool Same(const Variant& a, const Variant& b);

  friend Variant operator+(const Variant& a, const Variant& b);
  friend Variant operator-(const Variant& a, const Variant& b);
  friend Variant operator*(const Variant& a, const Variant& b);
  friend Variant operator/(const Variant& a, const Variant& b);

 private:
  Variant(VarCode code, std::int64_t value) : code_(code) { data_.integer = value; }
  Variant(VarCode code, int value) : Variant(code, static_cast<std::int64_t>(value)) {}
  Variant(VarCode code, double value) : code_(code) { data_.real = value; }

  static bool Equal(const Variant& a, const Variant& b);
  // Sets of the simple codes, for the comparisons that happen millions of times.
  static constexpr std::uint32_t kSmallWhole = 1u << varSmallint | 1u << varInteger |
                                               1u << varBoolean | 1u << varShortInt |
                                               1u << varByte | 1u << varWord | 1u << varLongWord;
  static constexpr std::uint32_t kWhole = kSmallWhole | 1u << varInt64;
  static constexpr std::uint32_t kReal = 1u << varSingle | 1u << varDouble | 1u << varDate;
  bool IsOneOf(std::uint32_t codes) const { return code_ < 32 && codes >> code_ & 1; }
  double SmallNumber() const {
    return IsOneOf(kReal) ? data_.real : static_cast<double>(data_.integer);
  }
  bool HoldsMemory() const { return code_ == varOleStr || code_ >= varString; }
  const VariantArray& ArrayData() const;
  std::size_t CheckedIndex(int index) const;
  void CopyMemory(const Variant& other);
  void FreeMemory() noexcept;

  VarCode code_ = varEmpty;
  union Data {
    std::int64_t integer = 0;
    double real;  // float, double, date
    std::string* text;
    std::u16string* wide;
    VariantArray* array;
    TBcd* bcd;
    TSQLTimeStamp* timeStamp;
  } data_;
};

static_assert(sizeof(Variant) == 16);
