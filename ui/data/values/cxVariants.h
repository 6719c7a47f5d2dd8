#pragma once

#include "Variant.h"

// The one order of values, for storage, sorting, conditions and summaries: Empty, Null, then by
// value. Values that cannot be brought together count as less, never as an error. Arrays go after
// plain values, shorter before longer.
int CompareVariants(const Variant& a, const Variant& b);
inline bool VariantsEqual(const Variant& a, const Variant& b) {
  return CompareVariants(a, b) == 0;
}
// The same, and a Boolean equals its text.
bool VarEqualsSafe(const Variant& a, const Variant& b);
// Or both say that nothing was entered: a program's own list has "", 0 or False for Null.
bool VarEqualsOrBlank(const Variant& a, const Variant& b);

inline bool IsDateVarType(VarCode code) {
  return code == varDate || code == varSqlTimeStamp;
}
inline bool IsCurrencyOrBcdVarType(VarCode code) {
  return code == varCurrency || code == varFmtBcd;
}
inline bool VarIsDateOrTimeStamp(const Variant& value) {
  return IsDateVarType(value.Code());
}
inline bool VarIsNumericOrBcd(const Variant& value) {
  return value.IsNumeric() || value.Code() == varFmtBcd;
}
bool VarIsNullOrEmptyString(const Variant& value);

// [low, high], [value], and one value more at the end.
Variant VarRangeCreate(const Variant& low, const Variant& high);
Variant VarListCreate(const Variant& value);
void VarListAppend(Variant& list, const Variant& value);
