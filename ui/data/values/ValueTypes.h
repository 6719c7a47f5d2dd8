#pragma once

#include <vector>

#include "At.h"
#include "Bcd.h"
#include "TcxValueType.h"

// The types of values that the record storage knows.

class TcxStringValueType : public TcxValueType {
  CLASS(TcxStringValueType, TcxValueType)
 public:
  VarCode VarTypeCode() const override { return varString; }
  StoredKind Kind() const override { return StoredKind::Text; }
  int DataSize() const override;
  bool IsStringType() const override { return true; }
  Variant LoadValue(const void* place) const override;
  void StoreValue(void* place, const Variant& value) const override;
  void ReleaseData(void* place) const override;
  int CompareData(const void* a, const void* b) const override;
  std::string ValueToText(const void* place) const override;
  void ReadValueFromStream(void* place, TdxStream* stream) const override;
  void WriteValueToStream(const void* place, TdxStream* stream) const override;
};

// A type whose place holds a plain T, which is also what streams hold.
template <class T, VarCode Code, StoredKind kKind>
class TcxPlainValueType : public TcxValueType {
 public:
  VarCode VarTypeCode() const override { return Code; }
  StoredKind Kind() const override { return kKind; }
  int DataSize() const override { return sizeof(T); }
  TcxNumbers Numbers() const override {
    if (Code == varDouble || Code == varCurrency) return TcxNumbers::Fractional;
    const bool isNone = Code == varDate || Code == varBoolean || kKind == StoredKind::Other;
    return isNone ? TcxNumbers::None : TcxNumbers::Whole;
  }

  Variant LoadValue(const void* place) const override {
    const T value = Get(place);
    if constexpr (Code == varDate)
      return Variant::Date(value);
    else if constexpr (Code == varCurrency)
      return Variant::Currency(value);
    else if constexpr (Code == varDouble || Code == varBoolean)
      return value;
    else
      return Variant::Integer(Code, value);
  }
  void StoreValue(void* place, const Variant& value) const override {
    if constexpr (Code == varDate)
      Put(place, value.ToDateTime());
    else if constexpr (Code == varDouble)
      Put(place, value.ToDouble());
    else if constexpr (Code == varCurrency)
      Put(place, value.ToCurrency());
    else if constexpr (Code == varBoolean)
      Put(place, value.ToBoolean());
    else if constexpr (Code == varInt64)
      Put(place, value.ToInt64());
    else
      Put(place, static_cast<T>(value.AsType(Code).ToInteger()));
  }
  int CompareData(const void* a, const void* b) const override {
    const T x = Get(a);
    const T y = Get(b);
    return x == y ? 0 : (x > y ? 1 : -1);
  }
  void ReadValueFromStream(void* place, TdxStream* stream) const override {
    if constexpr (std::is_same_v<T, bool>)
      Put(place, stream->ReadValue<std::uint8_t>() != 0);
    else
      Put(place, stream->ReadValue<T>());
  }
  void WriteValueToStream(const void* place, TdxStream* stream) const override {
    stream->WriteValue(Get(place));
  }

 protected:
  static T Get(const void* place) { return ValueAt<T>(place); }
  static void Put(void* place, T value) { std::memcpy(place, &value, sizeof value); }
};

class TcxSmallintValueType
    : public TcxPlainValueType<std::int16_t, varSmallint, StoredKind::Int16> {
  CLASS(TcxSmallintValueType, TcxValueType)
};
class TcxIntegerValueType : public TcxPlainValueType<std::int32_t, varInteger, StoredKind::Int32> {
  CLASS(TcxIntegerValueType, TcxValueType)
};
class TcxWordValueType : public TcxPlainValueType<std::uint16_t, varWord, StoredKind::Word> {
  CLASS(TcxWordValueType, TcxValueType)
};
class TcxBooleanValueType : public TcxPlainValueType<bool, varBoolean, StoredKind::Boolean> {
  CLASS(TcxBooleanValueType, TcxValueType)
};
class TcxCurrencyValueType
    : public TcxPlainValueType<std::int64_t, varCurrency, StoredKind::Currency> {
  CLASS(TcxCurrencyValueType, TcxValueType)
};
class TcxLargeIntValueType : public TcxPlainValueType<std::int64_t, varInt64, StoredKind::Int64> {
  CLASS(TcxLargeIntValueType, TcxValueType)
};
class TcxDateTimeValueType : public TcxPlainValueType<double, varDate, StoredKind::Real> {
  CLASS(TcxDateTimeValueType, TcxValueType)
};

// Streams hold it with ten bytes.
class TcxFloatValueType : public TcxPlainValueType<double, varDouble, StoredKind::Real> {
  CLASS(TcxFloatValueType, TcxValueType)
 public:
  void ReadValueFromStream(void* place, TdxStream* stream) const override;
  void WriteValueToStream(const void* place, TdxStream* stream) const override;
};

// A type whose place points to a T on the heap, or nowhere.
template <class T>
class TcxHeapValueType : public TcxValueType {
 public:
  int DataSize() const override { return sizeof(T*); }
  void ReleaseData(void* place) const override {
    delete Get(place);
    Put(place, nullptr);
  }

 protected:
  static T* Get(const void* place) { return ValueAt<T*>(place); }
  static void Put(void* place, T* value) { std::memcpy(place, &value, sizeof value); }
  static void Assign(void* place, T value) {
    if (T* old = Get(place))
      *old = std::move(value);
    else
      Put(place, new T(std::move(value)));
  }
};

class TcxWideStringValueType : public TcxHeapValueType<std::u16string> {
  CLASS(TcxWideStringValueType, TcxValueType)
 public:
  VarCode VarTypeCode() const override { return varOleStr; }
  bool IsStringType() const override { return true; }
  Variant LoadValue(const void* place) const override { return *Get(place); }
  void StoreValue(void* place, const Variant& value) const override {
    Assign(place, value.ToWideText());
  }
  int CompareData(const void* a, const void* b) const override;
  void ReadValueFromStream(void* place, TdxStream* stream) const override;
  void WriteValueToStream(const void* place, TdxStream* stream) const override;
};

class TcxVariantValueType : public TcxHeapValueType<Variant> {
  CLASS(TcxVariantValueType, TcxValueType)
 public:
  Variant LoadValue(const void* place) const override { return *Get(place); }
  void StoreValue(void* place, const Variant& value) const override { Assign(place, value); }
};

// Streams hold the two following types as Variants.
class TcxFMTBcdValueType : public TcxValueType {
  CLASS(TcxFMTBcdValueType, TcxValueType)
 public:
  VarCode VarTypeCode() const override { return varFmtBcd; }
  TcxNumbers Numbers() const override { return TcxNumbers::Fractional; }
  int DataSize() const override { return sizeof(TBcd); }
  Variant LoadValue(const void* place) const override;
  void StoreValue(void* place, const Variant& value) const override;
  int CompareData(const void* a, const void* b) const override;
};

class TcxSQLTimeStampValueType : public TcxValueType {
  CLASS(TcxSQLTimeStampValueType, TcxValueType)
 public:
  VarCode VarTypeCode() const override { return varSqlTimeStamp; }
  int DataSize() const override { return sizeof(TSQLTimeStamp); }
  Variant LoadValue(const void* place) const override;  // a date
  void StoreValue(void* place, const Variant& value) const override;
  int CompareData(const void* a, const void* b) const override;
};

// An object that the storage owns. Variants carry its address; streams leave it out.
class TcxObjectValueType : public TcxPlainValueType<std::int64_t, varInt64, StoredKind::Other> {
  CLASS(TcxObjectValueType, TcxValueType)
 public:
  void ReleaseData(void* place) const override;
  void ReadValueFromStream(void* place, TdxStream* stream) const override { Put(place, 0); }
  void WriteValueToStream(const void* place, TdxStream* stream) const override {}
};

inline bool IsDateTimeValueTypeClass(TcxValueTypeClass valueType) {
  return valueType == TcxDateTimeValueType::Class() ||
         valueType == TcxSQLTimeStampValueType::Class();
}

// The types that a user can choose from, by caption ("DateTime").
class TcxValueTypeClassList {
 public:
  void RegisterItem(TcxValueTypeClass valueType);
  void UnregisterItem(TcxValueTypeClass valueType) { std::erase(items_, valueType); }
  int Count() const { return static_cast<int>(items_.size()); }
  TcxValueTypeClass Item(int index) const { return At(items_, index); }
  TcxValueTypeClass ItemByCaption(std::string_view caption) const;

 private:
  std::vector<TcxValueTypeClass> items_;
};

TcxValueTypeClassList& ValueTypeClassList();
void RegisterValueTypes();
void UnregisterValueTypes();
