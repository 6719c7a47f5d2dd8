#include "cxVariants.h"

namespace {

int CompareVariantArrays(const Variant& a, const Variant& b) {
  if (!a.IsArray()) return -1;
  if (!b.IsArray()) return 1;
  if (a.ArrayHigh() != b.ArrayHigh()) return a.ArrayHigh() - b.ArrayHigh();
  for (int i = 0; i <= a.ArrayHigh(); ++i)
    if (const int result = CompareVariants(a.Element(i), b.Element(i))) return result;
  return 0;
}

int CompareSimpleVariants(const Variant& a, const Variant& b) {
  if (a.IsEmpty()) return b.IsEmpty() ? 0 : -1;
  if (b.IsEmpty()) return 1;
  if (a.IsNull()) return b.IsNull() ? 0 : -1;
  if (b.IsNull()) return 1;
  try {
    return Variant::Compare(a, b);
  } catch (const EVariantError&) {
    return -1;
  }
}

bool IsBlank(const Variant& value) {
  return !value.IsArray() && VariantsEqual(value, Variant().AsType(value.Code()));
}

}  // namespace

int CompareVariants(const Variant& a, const Variant& b) {
  return a.IsArray() || b.IsArray() ? CompareVariantArrays(a, b) : CompareSimpleVariants(a, b);
}

bool VarEqualsSafe(const Variant& a, const Variant& b) {
  const bool asTexts =
      !a.IsNull() && !b.IsNull() && (a.Code() == varBoolean || b.Code() == varBoolean);
  if (!asTexts) return VariantsEqual(a, b);
  try {
    return a.ToText() == b.ToText();
  } catch (const EVariantError&) {
    return false;
  }
}

bool VarEqualsOrBlank(const Variant& a, const Variant& b) {
  return VarEqualsSafe(a, b) || (IsBlank(a) && IsBlank(b));
}

bool VarIsNullOrEmptyString(const Variant& value) {
  if (value.Code() == varString) return value.RawText().empty();
  return value.IsNull() || (value.Code() == varOleStr && value.RawWideText().empty());
}

Variant VarRangeCreate(const Variant& low, const Variant& high) {
  Variant range = Variant::Array(0, 1);
  range.SetElement(0, low);
  range.SetElement(1, high);
  return range;
}

Variant VarListCreate(const Variant& value) {
  Variant list = Variant::Array(0, 0);
  list.SetElement(0, value);
  return list;
}

void VarListAppend(Variant& list, const Variant& value) {
  const int count = list.ArrayHigh() - list.ArrayLow() + 1;
  Variant longer = Variant::Array(0, count);
  for (int i = 0; i < count; ++i) longer.SetElement(i, list.Element(list.ArrayLow() + i));
  longer.SetElement(count, value);
  list = std::move(longer);
}
