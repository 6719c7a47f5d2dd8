#pragma once

#include "Event.h"
#include "TComponentList.h"
#include "TcxComponentCollection.h"

// A list of components of others that reports its changes.
class TcxComponentList : public TComponentList {
  CLASS(TcxComponentList, TComponentList)
 public:
  Event<void(TcxComponentList* Sender, TComponent* Item, TcxComponentCollectionNotification Action)>
      OnChange;
  Event<void(TcxComponentList* Sender, TComponent* Item, ListAction Action)> OnNotify;

  void Create() override { CreateOwning(false); }
  void Clear() override;

  void BeginUpdate() { ++updateCount_; }
  void EndUpdate(bool notify = true);

 protected:
  void Destroy() override;
  void Notify(void* item, ListAction action) override;
  virtual void HandleNotify(TComponent* item, ListAction action);
  virtual ClassRef<TComponent> ItemClassOf() { return TComponent::Class(); }
  void ListChanged(TComponent* item, TcxComponentCollectionNotification action);

 private:
  int updateCount_ = 0;
};
