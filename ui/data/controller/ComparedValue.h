#pragma once

#include <string>
#include <unordered_map>

#include "Variant.h"

// A value in one column of a table, before and now. How much it tells is counted in bits: a name
// says more than a state that half of the rows have.
struct ComparedValue {
  std::string text;
  int were = 0;  // rows that had it
  int are = 0;   // rows that have it now
  double number = 0;
  bool isBlank = false;
  bool isName = false;
  bool isNumber = false;
  bool isOwn = false;  // the former record's, or entered there
  double word = 0;     // to write it
  double news = 0;     // to meet it in a new row

  // How much has happened where it has taken the place of another one.
  double ChangeFrom(const ComparedValue& former) const;
};

class ComparedColumn {
 public:
  ComparedValue* Add(const Variant& value);  // the same one for all that are equal
  void Weigh();
  bool IsKept() const { return isKept_; }      // else all is measured anew
  double Highest() const { return highest_; }  // of those that were there

 private:
  std::unordered_map<std::string, ComparedValue> values_;
  bool isKept_ = false;
  double highest_ = 0;
};
