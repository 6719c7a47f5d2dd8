#pragma once

#include "TdxBarButtonLikeControl.h"

// A command in the menu that shows and hides those of a toolbar: a check mark stands before it and
// its picture.
class TdxBarQuickCustItemControl : public TdxBarButtonControl {
  CLASS(TdxBarQuickCustItemControl, TdxBarButtonControl)
 public:
  int GetMenuItemWidth() override { return Inherited::GetMenuItemWidth() + GetMenuItemHeight(); }

 protected:
  void DrawInterior(const TRect& rect, TdxBarPaintType type) override;
};
