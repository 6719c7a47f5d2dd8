#pragma once

#include <vector>

#include "BarMetrics.h"
#include "Rect.h"
#include "TObject.h"
#include "TdxBarContainerLinkData.h"

class TCustomdxBarControl;
class TdxBarItemLink;

struct BarItemSize {
  TdxBarItemLink* link = nullptr;
  TSize size;
};

// Where the items of a bar window lie, and the measures that they follow.
class BarItemsLayout : public TObject {
  CLASS(BarItemsLayout, TObject)
 public:
  void Create() override {}
  virtual void Create(TCustomdxBarControl* control) { control_ = control; }

  BarMetrics metrics;
  TRect itemsRect;         // what the items may fill
  TRect visibleItemsRect;  // without the arrows that scroll it

  // From the font of the window.
  void CalcMetrics();
  // Below each other, as menus have them; answers the lower end of the last one that fits.
  int StackItems(int first);
  void ClearItemRects();
  // Who has a place now, and who has none.
  void TellItems();
  // Of all links that can be visible. They are measured once after each change: who tries several
  // places for them only adds.
  const std::vector<BarItemSize>& ItemSizes();
  void ForgetItemSizes() { itemSizes_.clear(); }

 private:
  TCustomdxBarControl* control_ = nullptr;
  std::vector<BarItemSize> itemSizes_;
};
