#include "ValueTypes.h"

#include <algorithm>
#include <compare>
#include <initializer_list>
#include <tuple>

#include "IndexIn.h"
#include "StoredText.h"
#include "VariantStream.h"
#include "VariantTexts.h"

namespace {

int Sign(std::strong_ordering order) {
  return order < 0 ? -1 : order > 0;
}

const StoredText& TextAt(const void* place) {
  return *static_cast<const StoredText*>(place);
}

}  // namespace

int TcxStringValueType::DataSize() const {
  return sizeof(StoredText);
}

Variant TcxStringValueType::LoadValue(const void* place) const {
  return TextAt(place).View();
}

void TcxStringValueType::StoreValue(void* place, const Variant& value) const {
  auto& text = *static_cast<StoredText*>(place);
  if (value.Code() == varString)
    text.Assign(value.RawText());
  else
    text.Assign(VariantToAnsiString(value));
}

void TcxStringValueType::ReleaseData(void* place) const {
  static_cast<StoredText*>(place)->Clear();
}

int TcxStringValueType::CompareData(const void* a, const void* b) const {
  return Sign(TextAt(a).View() <=> TextAt(b).View());
}

std::string TcxStringValueType::ValueToText(const void* place) const {
  return std::string(TextAt(place).View());
}

void TcxStringValueType::ReadValueFromStream(void* place, TdxStream* stream) const {
  static_cast<StoredText*>(place)->Assign(StreamReadText(stream));
}

void TcxStringValueType::WriteValueToStream(const void* place, TdxStream* stream) const {
  StreamWriteText(stream, TextAt(place).View());
}

void TcxFloatValueType::ReadValueFromStream(void* place, TdxStream* stream) const {
  Put(place, static_cast<double>(StreamReadExtended(stream)));
}

void TcxFloatValueType::WriteValueToStream(const void* place, TdxStream* stream) const {
  StreamWriteExtended(stream, Get(place));
}

int TcxWideStringValueType::CompareData(const void* a, const void* b) const {
  return Sign(*Get(a) <=> *Get(b));
}

void TcxWideStringValueType::ReadValueFromStream(void* place, TdxStream* stream) const {
  Assign(place, StreamReadWideString(stream));
}

void TcxWideStringValueType::WriteValueToStream(const void* place, TdxStream* stream) const {
  StreamWriteWideString(stream, *Get(place));
}

Variant TcxFMTBcdValueType::LoadValue(const void* place) const {
  return ValueAt<TBcd>(place);
}

void TcxFMTBcdValueType::StoreValue(void* place, const Variant& value) const {
  const TBcd decimal = value.ToBcd();
  std::memcpy(place, &decimal, sizeof decimal);
}

int TcxFMTBcdValueType::CompareData(const void* a, const void* b) const {
  return BcdCompare(ValueAt<TBcd>(a), ValueAt<TBcd>(b));
}

Variant TcxSQLTimeStampValueType::LoadValue(const void* place) const {
  return Variant::Date(SQLTimeStampToDateTime(ValueAt<TSQLTimeStamp>(place)));
}

void TcxSQLTimeStampValueType::StoreValue(void* place, const Variant& value) const {
  const TSQLTimeStamp stamp = value.ToSQLTimeStamp();
  try {
    SQLTimeStampToDateTime(stamp);  // a number beyond all dates makes none that can be read again
  } catch (const EConvertError& error) {
    throw EVariantTypeCastError(error.Message());
  }
  std::memcpy(place, &stamp, sizeof stamp);
}

int TcxSQLTimeStampValueType::CompareData(const void* a, const void* b) const {
  const auto parts = [](const TSQLTimeStamp& s) {
    return std::tuple(s.Year, s.Month, s.Day, s.Hour, s.Minute, s.Second, s.Fractions);
  };
  return Sign(parts(ValueAt<TSQLTimeStamp>(a)) <=> parts(ValueAt<TSQLTimeStamp>(b)));
}

void TcxObjectValueType::ReleaseData(void* place) const {
  auto* object = reinterpret_cast<TObject*>(Get(place));
  Put(place, 0);
  Free(object);
}

void TcxValueTypeClassList::RegisterItem(TcxValueTypeClass valueType) {
  if (!Contains(items_, valueType)) items_.push_back(valueType);
}

TcxValueTypeClass TcxValueTypeClassList::ItemByCaption(std::string_view caption) const {
  for (const TcxValueTypeClass item : items_)
    if (item->Caption() == caption) return item;
  return nullptr;
}

TcxValueTypeClassList& ValueTypeClassList() {
  static TcxValueTypeClassList list;
  return list;
}

namespace {
template <class F>
void ForEachValueType(F function) {
  for (const TcxValueTypeClass valueType : std::initializer_list<TcxValueTypeClass>{
           TcxStringValueType::Class(), TcxWideStringValueType::Class(),
           TcxSmallintValueType::Class(), TcxIntegerValueType::Class(), TcxWordValueType::Class(),
           TcxBooleanValueType::Class(), TcxFloatValueType::Class(), TcxCurrencyValueType::Class(),
           TcxDateTimeValueType::Class(), TcxLargeIntValueType::Class(),
           TcxFMTBcdValueType::Class(), TcxSQLTimeStampValueType::Class(),
           TcxVariantValueType::Class(), TcxObjectValueType::Class()})
    function(valueType);
}
}  // namespace

void RegisterValueTypes() {
  ForEachValueType([](TcxValueTypeClass type) { ValueTypeClassList().RegisterItem(type); });
}

void UnregisterValueTypes() {
  ForEachValueType([](TcxValueTypeClass type) { ValueTypeClassList().UnregisterItem(type); });
}
