#pragma once

#include "TdxBarListItem.h"

// The documents that were open before, or the like. The program keeps them in their order.
class TdxBarMRUListItem : public TdxBarListItem {
  PUBLISHED_CLASS(TdxBarMRUListItem, TdxBarListItem)
 public:
  // A new limit shortens the list; 0 for none.
  int MaxItemCount() const { return maxItemCount_; }
  void SetMaxItemCount(int value);
  bool RemoveItemOnClick = false;
  // The first one with this text or, without a text, with this object.
  void RemoveItem(const std::string& text, TObject* object);

  void Click() override;

 protected:
  std::string FormatItemText(const std::string& text) override;

 private:
  int maxItemCount_ = 5;
};
