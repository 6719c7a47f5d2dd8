#pragma once

#include "IdxBarLinksOwner.h"
#include "TdxBarControl.h"

class TcxTimer;

// What a toolbar had no room for, in a little toolbar beside its mark. It looks as its opener's bar
// says, but has links of its own.
class TdxBarQuickControl : public TdxBarControl, public virtual IdxBarLinksOwner {
  CLASS(TdxBarQuickControl, TdxBarControl)
 public:
  void CreateForPopup(TCustomdxBarControl* opener, TdxBar* bar) override;

  TdxBarKind GetKind() override { return bkQuickCustomizing; }
  TdxBarOptions GetOptions() override;
  bool IsQuickCustomizationControl() override { return true; }
  bool OwnsBar() override { return true; }
  bool IsMainMenu() override { return false; }
  bool IsCustomizing() override { return false; }
  bool CanDock() override { return false; }
  bool HasCaption() override { return false; }
  bool HasMark() override { return false; }
  bool AllowsClose() override { return false; }
  TRect NonClientOffsets(TdxBarDockingStyle style) override;
  TSize GetPopupSize() override;
  HBRUSH GetBackgroundBrush() override;
  void CloseUp() override;
  void HideControl() override;
  void DoMouseLeave() override;

  // --- IdxBarLinksOwner ---
  TObject* GetLinksOwnerObject() override { return this; }
  TCustomdxBarControl* CreateBarControl() override { return this; }
  bool CanContainItem(TdxBarItem* item, std::string& errorText) override { return true; }

 protected:
  void Destroy() override;
  void FreeParts() override;
  void CreateParams(TCreateParams& params) override;

 private:
  void MouseWentOn(TObject* sender);

  TdxBarItemLinks* ownLinks_ = nullptr;
  TcxTimer* hidingTimer_ = nullptr;
};
