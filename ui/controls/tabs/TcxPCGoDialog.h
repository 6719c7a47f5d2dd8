#pragma once

#include "TPopupMenu.h"
#include "TcxTabs.h"

// The menu of all tabs that can be opened.
class TcxPCGoDialog : public TPopupMenu {
  CLASS(TcxPCGoDialog, TPopupMenu)
 public:
  // The index of the tab that was chosen.
  Event<void(int index)> OnSelect;

  // Below the control's button for it.
  void ShowTabs(TcxCustomTabControl* control, bool sorted);

 private:
  void Build(TcxCustomTabControl* control, bool sorted);
  void ItemClick(TObject* sender);

  std::vector<ObjectLink<TcxTab>> tabs_;  // of the items
};
