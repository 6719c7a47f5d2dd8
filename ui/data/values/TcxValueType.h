#pragma once

#include <cstring>
#include <string>

#include "TdxStream.h"
#include "Variant.h"

// How the direct roads of sorting, filtering and summing see a value in its place.
enum class StoredKind : std::uint8_t {
  Int16,
  Int32,
  Word,
  Boolean,
  Real,
  Int64,
  Currency,  // ten-thousandths
  Text,
  Other,
};

// Calls a function with a 0 of the type in which numbers of this kind are stored. Without one of
// these, and for money and Booleans, it answers {}.
template <class F>
auto WithNumber(StoredKind kind, F function) -> decltype(function(0)) {
  switch (kind) {
    case StoredKind::Int16:
      return function(std::int16_t{});
    case StoredKind::Int32:
      return function(std::int32_t{});
    case StoredKind::Word:
      return function(std::uint16_t{});
    case StoredKind::Int64:
      return function(std::int64_t{});
    case StoredKind::Real:
      return function(double{});
    default:
      return {};
  }
}

// A plain value in its place, which may be at any address.
template <class T>
T ValueAt(const void* place) {
  T value;
  std::memcpy(&value, place, sizeof value);
  return value;
}

// What kind of number a value can be.
enum class TcxNumbers : std::uint8_t { None, Whole, Fractional };

// What a column of values holds: how a value is kept in its place in the record storage, compared,
// shown and streamed. The class itself is the type; there are no objects. A place is DataSize bytes
// that start as zeros. No operation is asked about a place that holds Null.
class TcxValueType : public TObject {
  CLASS(TcxValueType, TObject)
 public:
  // "Integer" for TcxIntegerValueType; forms name the types so.
  std::string Caption() const;
  virtual VarCode VarTypeCode() const { return varVariant; }
  virtual StoredKind Kind() const { return StoredKind::Other; }
  virtual int DataSize() const { return 0; }
  virtual bool IsStringType() const { return false; }
  virtual TcxNumbers Numbers() const { return TcxNumbers::None; }
  // Gives a value this type; False when that can't be done.
  bool ConvertVariant(Variant& value) const;
  // Whether the value stays what it is as this type: 7.5 is no whole number.
  bool CanHold(const Variant& value) const;

  virtual Variant LoadValue(const void* place) const { return Variant::Null(); }
  // Converts before it changes anything, so a value that does not convert leaves the old one.
  virtual void StoreValue(void* place, const Variant& value) const {}
  virtual void ReleaseData(void* place) const {}
  virtual int CompareData(const void* a, const void* b) const;
  virtual std::string ValueToText(const void* place) const;
  virtual void ReadValueFromStream(void* place, TdxStream* stream) const;
  virtual void WriteValueToStream(const void* place, TdxStream* stream) const;
};

using TcxValueTypeClass = ClassRef<TcxValueType>;
