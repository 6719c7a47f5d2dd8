#pragma once

#include "ObjectLink.h"
#include "TComponent.h"
#include "WindowTypes.h"

class TControl;

// A control's popup menu may be of either kind (PopupMenus.h); anything else counts as none. A
// plain one is the TControl's: code that knows the control only as such sets it there.
class PopupMenuField {
 public:
  void Set(TControl* control, TComponent* value);
  TComponent* Get(const TControl* control) const;

 private:
  ObjectLink<TComponent> other_;
};

// Where on the screen it opens. The keyboard's place (-1, -1) is the control's corner.
TPoint PopupMenuPlace(TControl* control, TPoint mousePos);
