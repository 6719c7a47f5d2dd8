#include "TcxObjectList.h"

void TcxObjectList::Clear() {
  // A dying object may still look for itself here, or take others out.
  if (ownsObjects_)
    for (int i = 0; i < Count(); ++i) {
      TObject* item = ItemAt(i);
      SetItem(i, nullptr);
      Free(item);
    }
  Inherited::Clear();
}

void TcxObjectList::FreeItemAt(int index) {
  TObject* item = ItemAt(index);
  Delete(index);
  Free(item);
}

int TcxObjectList::FreeItem(TObject* item) {
  const int index = IndexOf(item);
  if (index >= 0) FreeItemAt(index);
  return index;
}
