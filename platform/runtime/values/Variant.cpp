#include "Variant.h"

#include <vector>

#include "Bcd.h"

struct VariantArray {
  int low = 0;
  std::vector<Variant> elements;
  std::string bytes;
};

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

bool Variant::Same(const Variant& a, const Variant& b) {
  return a.code_ == b.code_ && a == b;
}

bool Variant::Equal(const Variant& a, const Variant& b) {
  if (a.code_ != b.code_) return false;
  if (a.code_ == varString) return *a.data_.text == *b.data_.text;
  if (a.code_ == varOleStr) return *a.data_.wide == *b.data_.wide;
  return a.data_.integer == b.data_.integer;
}
