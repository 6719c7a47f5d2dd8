#include "ShownPopups.h"

#include <algorithm>

namespace {
std::vector<ShownPopup> shown;
}  // namespace

const std::vector<ShownPopup>& ShownPopups() {
  return shown;
}

void AddShownPopup(TCustomForm* popup, TControl* owner) {
  if (!IsPopupWindowShown(popup)) shown.push_back({popup, owner});
}

void RemoveShownPopup(const TCustomForm* popup) {
  std::erase_if(shown, [popup](const ShownPopup& entry) { return entry.window == popup; });
}

bool IsPopupWindowShown(const TControl* popup) {
  return std::ranges::any_of(shown,
                             [popup](const ShownPopup& entry) { return entry.window == popup; });
}
