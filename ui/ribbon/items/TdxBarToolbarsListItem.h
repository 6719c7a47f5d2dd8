#pragma once

#include "TdxBarSubItem.h"

// A menu to show and hide the toolbars; it is filled whenever it opens.
class TdxBarToolbarsListItem : public TCustomdxBarSubItem {
  CLASS(TdxBarToolbarsListItem, TCustomdxBarSubItem)
 public:
  void Create(TComponent* owner) override;
  void DoPopup() override;
  bool IsSameKind(TdxBarItem* other) override { return Is<TdxBarToolbarsListItem>(other); }

  // There is nothing of the user's in it.
  void WriteLayout(const BarIniPlace& base) override {}
  void ReadLayout(const BarIniPlace& base) override {}
  void ReadUsage(const BarIniPlace& base) override {}
  void ResetLayout(const BarIniPlace& base) override {}
};
