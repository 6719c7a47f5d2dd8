#include "TcxValueType.h"

#include "Numbers.h"
#include "VariantStream.h"
#include "cxVariants.h"

std::string TcxValueType::Caption() const {
  std::string caption(ClassName());
  for (const std::string_view part : {"Tcx", "ValueType"})
    if (const auto at = caption.find(part); at != caption.npos) caption.erase(at, part.size());
  return caption;
}

bool TcxValueType::ConvertVariant(Variant& value) const {
  if (value.IsNull() || VarTypeCode() == varVariant) return true;
  try {
    value = value.AsType(VarTypeCode());
    return true;
  } catch (const EVariantError&) {
    return false;
  }
}

bool TcxValueType::CanHold(const Variant& value) const {
  Variant converted = value;
  if (!ConvertVariant(converted)) return false;
  if (Numbers() != TcxNumbers::Whole || value.IsNull() || value.Code() == varBoolean) return true;
  std::int64_t whole = 0;
  return value.IsText() ? TryStrToInt64(value.ToText(), whole) : VariantsEqual(converted, value);
}

int TcxValueType::CompareData(const void* a, const void* b) const {
  return CompareVariants(LoadValue(a), LoadValue(b));
}

std::string TcxValueType::ValueToText(const void* place) const {
  try {
    return LoadValue(place).ToText();
  } catch (const EVariantError&) {
    return {};
  }
}

void TcxValueType::ReadValueFromStream(void* place, TdxStream* stream) const {
  const Variant value = StreamReadVariant(stream);
  try {
    StoreValue(place, value);
  } catch (const EVariantError&) {
    RaiseDataReadError();
  }
}

void TcxValueType::WriteValueToStream(const void* place, TdxStream* stream) const {
  StreamWriteVariant(stream, LoadValue(place));
}
