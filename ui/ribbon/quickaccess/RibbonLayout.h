#pragma once

#include <optional>
#include <string>
#include <vector>

#include "TdxRibbonQuickAccessToolbar.h"

struct BarIniPlace;

// What the user has changed in a ribbon: it is stored with the layout of the bars. The commands on
// the quick-access toolbar are stored there; only buttons for groups have to be made anew.
class RibbonLayout {
 public:
  RibbonLayout(const TdxCustomRibbon* ribbon, const BarIniPlace& base);
  void ApplyTo(TdxCustomRibbon* ribbon) const;
  static void Save(const TdxCustomRibbon* ribbon, const BarIniPlace& base);

 private:
  struct GroupButton {
    int index;
    std::string group;
  };
  void ApplyGroupButtons(TdxCustomRibbon* ribbon) const;

  std::optional<TdxQuickAccessToolbarPosition> position_;
  std::optional<bool> showTabGroups_;
  // None when nothing of the toolbar was stored.
  std::optional<std::vector<GroupButton>> groupButtons_;
};
