#pragma once

#include <functional>

#include "TdxBarSubMenuControl.h"

// A menu of the bars' own, below the mouse. It goes when it closes.
class TdxBarCustomizingPopup : public TdxBarInternalSubMenuControl {
  CLASS(TdxBarCustomizingPopup, TdxBarInternalSubMenuControl)
 public:
  // An empty one does not show.
  static void ShowFor(TdxBarManager* manager, const std::function<void(TdxBarItemLinks*)>& fill);
  void Open(const std::function<void(TdxBarItemLinks*)>& fill);
};
