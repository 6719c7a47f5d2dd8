#pragma once

#include "TStrings.h"

using TcxStringListCompareEvent =
    Event<void(TStringList* List, int Index1, int Index2, int& Result)>;

// A string list with an order of its own.
class TcxStringList : public TStringList {
  CLASS(TcxStringList, TStringList)
 public:
  TcxStringListCompareEvent OnCompare;

  void Sort() override {
    if (!OnCompare) return Inherited::Sort();
    CustomSort([](TStringList* list, int a, int b) {
      int result = 0;
      static_cast<TcxStringList*>(list)->OnCompare(list, a, b, result);
      return result;
    });
  }
};
