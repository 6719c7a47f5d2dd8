#pragma once

#include <string>

#include "TObject.h"

class TCustomdxBarControl;
class TCanvas;
class TdxBarItem;
class TdxBarItemLink;
struct TRect;

// Who owns item links: a bar, a sub-item, a popup menu.
class IdxBarLinksOwner {
 public:
  virtual TObject* GetLinksOwnerObject() = 0;
  // The window that will show the links; they bind it to themselves.
  virtual TCustomdxBarControl* CreateBarControl() = 0;
  // With the reason when it may not.
  virtual bool CanContainItem(TdxBarItem* item, std::string& errorText) = 0;
  // Nil: more than one link.
  virtual void ItemLinksChanged(TdxBarItemLink* link) {}

 protected:
  ~IdxBarLinksOwner() = default;
};

// Who opens a menu that may have a band of its own painting at its left.
class IdxBarSubMenuOwner {
 public:
  virtual int GetBarSize() = 0;
  virtual void DoPaintBar(TCanvas* canvas, const TRect& rect) = 0;

 protected:
  ~IdxBarSubMenuOwner() = default;
};
