#pragma once

#include "TcxComponentList.h"
#include "TdxBarComponent.h"

// A list of bar components; its OnChange also tells of changes inside of them.
class TdxBarComponentList : public TcxComponentList {
  CLASS(TdxBarComponentList, TcxComponentList)
 public:
  TdxBarComponent* Item(int index) const {
    return static_cast<TdxBarComponent*>(TcxComponentList::Item(index));
  }
  // Nil: everything.
  void MemberChanged(TdxBarComponent* member) {
    ListChanged(member, TcxComponentCollectionNotification::Changed);
  }

 protected:
  void HandleNotify(TComponent* item, ListAction action) override;
  ClassRef<TComponent> ItemClassOf() override { return TdxBarComponent::Class(); }
};
