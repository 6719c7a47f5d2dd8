#include "TcxValueType.h"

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
