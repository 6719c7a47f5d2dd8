#pragma once

#include "TdxBarButtonLikeControl.h"
#include "TdxBarQuickControl.h"
#include "TdxBarSubItem.h"
#include "TdxBarSubMenuControl.h"

class TdxRibbonQuickAccessBarControl;

// The menu below the mark of a quick-access toolbar that shows all its commands.
class TdxRibbonQuickAccessMenuControl : public TdxBarInternalSubMenuControl {
  CLASS(TdxRibbonQuickAccessMenuControl, TdxBarInternalSubMenuControl)
 public:
  void OpenBelow(const TRect& mark);
  bool IsQuickCustomizationControl() override { return true; }
  void CloseUp() override;
  void HideControl() override;
};

// The button with the same menu, behind the commands that had no room.
class TdxRibbonQuickAccessPopupSubItem : public TdxBarSubItem {
  CLASS(TdxRibbonQuickAccessPopupSubItem, TdxBarSubItem)
 public:
  void SetToolbar(TdxRibbonQuickAccessBarControl* value);
  void DoPopup() override;
  TdxBarItemControlClass GetItemControlClass(bool vertical) override;

 private:
  ObjectLink<TCustomdxBarControl> toolbar_;
};

class TdxRibbonQuickAccessPopupSubItemControl : public TdxBarSubItemControl {
  CLASS(TdxRibbonQuickAccessPopupSubItemControl, TdxBarSubItemControl)
 public:
  int GetWidth() override;

 protected:
  void DrawInterior(const TRect& rect, TdxBarPaintType type) override;
};

// What a quick-access toolbar had no room for, in one row if the screen has room for it.
class TdxRibbonQuickAccessPopupBarControl : public TdxBarQuickControl {
  CLASS(TdxRibbonQuickAccessPopupBarControl, TdxBarQuickControl)
 public:
  void CreateForPopup(TCustomdxBarControl* opener, TdxBar* bar) override;
  void AddCustomizeItem();

  ClassRef<TdxBarAccessibilityHelper> AccessibilityHelperClass() override;
  TSize GetPopupSize() override;
  void PlaceAsPopup(const TRect& opener) override;
  int GetBorderWidth() override { return 0; }
  TdxBarItemViewLevel GetItemControlViewLevel(TdxBarItemControl* control) override;
  TBitmap* GetDefaultGlyph() override;
  void UpdateFont() override;
  TFont* GetEditFont() override;
  bool CanShowCustomizingPopup(bool rightButton) override { return rightButton; }
  void ShowCustomizingPopupFor(TdxBarItemControl* control) override;

 protected:
  void FreeParts() override;

 private:
  TdxRibbonQuickAccessBarControl* Toolbar() const;

  ObjectLink<TdxRibbonQuickAccessPopupSubItem> customizeItem_;
};
