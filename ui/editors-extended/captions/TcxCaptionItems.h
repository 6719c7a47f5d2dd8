#pragma once

#include "IcxCaptionList.h"
#include "Store.h"
#include "TcxOwnedInterfacedCollection.h"

// An item of a check list or a group of buttons. Descendants publish Tag, and the caption under the
// name that it has there.
class TcxCaptionItem : public TCollectionItem {
  CLASS(TcxCaptionItem, TCollectionItem)
 public:
  void Assign(TPersistent* source) override;
  const std::string& Caption() const { return caption_; }
  void SetCaption(const std::string& value);
  void SetIndex(int value) override;
  int Tag = 0;

 protected:
  template <class T, class V>
  void Put(T& field, const V& value) {
    if (Store(field, value)) Changed(false);
  }
  void Touch();  // what others look for in it has changed

 private:
  std::string caption_;
};

class TcxCaptionItems : public TcxOwnedInterfacedCollection, public virtual IcxCaptionList {
  CLASS(TcxCaptionItems, TcxOwnedInterfacedCollection)
 public:
  std::string GetCaption(int index) override { return ItemAt(index)->Caption(); }
  int GetCount() override { return Count(); }

  // How many of the first items the owner has looked at and found unchanged since. Whoever fills a
  // list one by one has only its end looked at.
  int Seen() const { return seen_; }
  void SetSeen(int value);
  // Since all were seen, one has gone from behind them, and nothing else has changed.
  bool IsOneGone() const { return isOneGone_; }
  void Touch(const TCollectionItem* item);

 protected:
  void Notify(TCollectionItem* item, CollectionNotification action) override;
  // By their captions, as people order them.
  int CompareItemOrder(TCollectionItem* item1, TCollectionItem* item2) override;

 private:
  TcxCaptionItem* ItemAt(int index) const { return static_cast<TcxCaptionItem*>(Item(index)); }

  int seen_ = 0;
  bool isOneGone_ = false;
};
