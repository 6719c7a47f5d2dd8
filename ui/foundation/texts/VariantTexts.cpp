#include "VariantTexts.h"

#include "Text.h"
#include "Variant.h"

std::string VariantToAnsiString(const Variant& value) {
  if (value.Code() == varString) return value.RawText();
  if (value.Code() == (varArray | varByte)) return value.ArrayBytes();
  return value.ToText();
}

std::u16string VariantToWideString(const Variant& value) {
  return value.Code() == varOleStr ? value.RawWideText() : ToWide(VariantToAnsiString(value));
}

bool IsVariantTextLike(const Variant& value) {
  return value.IsText() || value.ArrayDimensions() == 1;
}
