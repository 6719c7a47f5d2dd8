#pragma once

#include "TList.h"

// A list of objects that frees them, if it owns them, only when told to: by Clear, FreeItem and its
// own end. Delete and Remove just take an entry out.
class TcxObjectList : public TList {
  CLASS(TcxObjectList, TList)
 public:
  void Create() override { CreateOwning(true); }
  virtual void CreateOwning(bool ownsObjects) { ownsObjects_ = ownsObjects; }

  TObject* ItemAt(int index) const { return static_cast<TObject*>(Item(index)); }
  int Add(TObject* item) { return TList::Add(item); }
  void Insert(int index, TObject* item) { TList::Insert(index, item); }
  int Remove(TObject* item) { return TList::Remove(item); }
  int IndexOf(const TObject* item) const { return TList::IndexOf(item); }

  void Clear() override;
  void FreeItemAt(int index);
  int FreeItem(TObject* item);  // its former index, or -1

 private:
  bool ownsObjects_ = false;
};
