#pragma once

#include "TComponent.h"
#include "TList.h"

// An object list of components; one that is freed elsewhere drops out by itself.
class TComponentList : public TObjectList {
  CLASS(TComponentList, TObjectList)
 public:
  TComponent* Item(int index) const { return static_cast<TComponent*>(TList::Item(index)); }
  TComponent* operator[](int index) const { return Item(index); }

 protected:
  void FreeParts() override;
  void Notify(void* item, ListAction action) override;

 private:
  class Watcher;
  Watcher* watcher_ = nullptr;
};
