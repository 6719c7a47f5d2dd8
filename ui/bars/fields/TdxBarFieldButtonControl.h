#pragma once

#include "TdxBarButtonLikeControl.h"

// A field on a bar at the side, where it has no room: a button with its picture or its caption.
class TdxBarFieldButtonControl : public TdxBarButtonLikeControl {
  CLASS(TdxBarFieldButtonControl, TdxBarButtonLikeControl)
 public:
  bool SupportsButtonGroup() override { return false; }
  TdxBarViewStructure GetFullViewStructure() override {
    return HasImageAt(GetViewSize()) ? TdxBarViewStructure{vpIcon} : TdxBarViewStructure{vpText};
  }
};
