#pragma once

#include <vector>

#include "ObjectLink.h"
#include "TCustomForm.h"

// The drop-down windows that are open, in the order of their showing: the last one lies on top.
struct ShownPopup {
  TCustomForm* window = nullptr;
  ObjectLink<TControl> owner;  // the control that it belongs to
};

const std::vector<ShownPopup>& ShownPopups();
void AddShownPopup(TCustomForm* popup, TControl* owner);
void RemoveShownPopup(const TCustomForm* popup);
bool IsPopupWindowShown(const TControl* popup);
