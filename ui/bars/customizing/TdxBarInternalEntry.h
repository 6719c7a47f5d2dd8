#pragma once

#include <functional>

#include "TdxBarButton.h"
#include "TdxBarDesignController.h"
#include "TdxBarItemLink.h"
#include "TdxBarSubItem.h"

// An item in a menu that the bars open for themselves. It goes when the next such menu opens.
template <class Item>
Item* AddInternalItem(TdxBarItemLinks* links, const std::string& caption, bool beginsGroup) {
  return static_cast<Item*>(GetBarDesignController()
                                ->AddItemLink(links, Item::Class(), caption, {}, beginsGroup)
                                ->Item());
}

// An entry of such a menu.
class TdxBarInternalEntry : public TdxBarButton {
  CLASS(TdxBarInternalEntry, TdxBarButton)
 public:
  static TdxBarInternalEntry* AddTo(TdxBarItemLinks* links, const std::string& caption,
                                    std::function<void()> action, bool beginsGroup = false);
  void SetChecked(bool value);
  // Its mark stands beside the picture, not in its place.
  void SetMarkedBeside(bool value) { isMarkedBeside_ = value; }
  void ExecuteClick() override;
  TdxBarItemControlClass GetItemControlClass(bool vertical) override;

 private:
  std::function<void()> action_;
  bool isMarkedBeside_ = false;
};

// One with a menu of such entries.
class TdxBarInternalSubItem : public TdxBarSubItem {
  CLASS(TdxBarInternalSubItem, TdxBarSubItem)
 public:
  static TdxBarInternalSubItem* AddTo(TdxBarItemLinks* links, const std::string& caption,
                                      bool beginsGroup = false);
  TdxBarItemControlClass GetItemControlClass(bool vertical) override;
};
