#pragma once

#include "TdxBarButtonLikeControl.h"
#include "TdxBarSubItem.h"

// The system menu of a window inside the form, in the form's main menu.
class TSystemMenuSubItem : public TCustomdxBarSubItem {
  CLASS(TSystemMenuSubItem, TCustomdxBarSubItem)
 public:
  using TCustomdxBarSubItem::Create;
  virtual void Create(TComponent* manager, HWND child);
  HWND Child() const { return child_; }
  // Filled anew each time: what can be done depends on the window.
  void DoPopup() override;
  TdxBarItemControlClass GetItemControlClass(bool vertical) override;

 private:
  void EntryClick(TObject* sender);
  HWND child_;
};

class TSystemMenuSubItemControl : public TdxBarSubItemControl {
  CLASS(TSystemMenuSubItemControl, TdxBarSubItemControl)
 public:
  // Closes the window.
  void DblClick() override;
  bool AcceptsDblClick() override { return true; }
};
