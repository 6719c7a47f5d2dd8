#pragma once

#include "IdxBarLinksOwner.h"
#include "RestingMouse.h"
#include "TCustomdxBarControl.h"

class MenuAnimation;
class MenuDelays;
class MenuDetaching;
class MenuExpansion;
class MenuScrolling;
class MenuShowing;

// The window of a menu: a column of items that opens beside what it belongs to. Its parts:
// MenuShowing places it and MenuAnimation lets it appear, MenuScrolling moves a column that is
// higher than the screen, MenuExpansion shows all of a menu that hides what is seldom used,
// MenuDelays opens the menus of its entries, and by MenuDetaching it becomes a toolbar.
class TdxBarSubMenuControl : public TCustomdxBarControl {
  CLASS(TdxBarSubMenuControl, TCustomdxBarControl)
 public:
  void Create(TComponent* manager) override;

  // --- Opening ---
  // Left and Top are where it is to open. An opener with an extent leaves room for itself: a width
  // when the menu opens beside it, a height below it.
  void SetOwnerExtent(TSize value) { ownerExtent_ = value; }
  TSize OwnerExtent() const { return ownerExtent_; }
  void SetShowAnimation(bool value) { showAnimation_ = value; }
  // The sub-item's control, if one opened it.
  TdxBarItemControl* OwnerItemControl() const;
  void SetOwnerItemControl(TdxBarItemControl* value);
  // Its parent, which gets the focus back.
  void SetOwnerWindow(HWND value) { ownerWindow_ = value; }
  void Show();
  virtual void ShowAnimated();
  MenuDelays& Delays() const { return *delays_; }
  virtual void DoPopup() { OnPopup(this); }
  TNotifyEvent OnPopup;

  // --- Size and place ---
  virtual TSize CalcSize();
  virtual TSize GetClientSize() { return CalcSize(); }
  virtual TRect GetBorderSizes(bool withDetachCaption = true);
  virtual TRect CalcItemsRectOffset();
  // An item that wants a menu of another size.
  virtual bool GetChildSizeRequest(TSize& size) { return false; }
  // At a point: the right button clicks like the left one.
  virtual bool IsPlacedFreely();
  virtual bool IsScrollable() { return false; }
  virtual bool SelectsFirstOnKeyboardOpen() { return true; }
  int FirstShownIndex() const;

  // --- Detaching ---
  bool IsDetachable();
  TRect DetachCaptionRect();
  bool IsDetachCaptionSelected() const;

  // --- Painting ---
  virtual void PaintContent();
  virtual void DrawMenuBorder(HDC dc);
  virtual void DrawMenuBackground(HDC dc, const TRect& rect);
  // Behind what is seldom used.
  HBRUSH LightBrush() const { return lightBrush_; }
  // The band that its owner paints at the left.
  int SideBarWidth();

  // --- TCustomdxBarControl ---
  ClassRef<TdxBarAccessibilityHelper> AccessibilityHelperClass() override;
  TdxBarKind GetKind() override { return bkSubMenu; }
  TdxBarPaintType GetPaintType() override { return ptMenu; }
  TdxBarOptions GetOptions() override;
  TObject* GetLinksOwnerObject() override;
  void InitItemsRect() override;
  void PlaceItems() override;
  bool IsRectInScrollArea(const TRect& rect) override;
  void MakeControlVisible(TdxBarItemControl* control) override;
  void CalcFontMetrics() override;
  int CalcTextSize() override;
  int GetBorderWidth() override;
  int GetGroupGap(TdxBarItemLink* link) override;
  int GetItemHeight(TdxBarItemControl* control) override;
  bool IsUpdateLocked() override;
  bool IsPopupControl() override { return true; }
  bool IsInPopupChain() override;
  bool AllowsCustomizing() override;
  bool IsVerticalLayout() override { return true; }
  bool CanActivate() override { return true; }
  bool AreHintsShown() override { return HasOption(boMenuHints); }
  void ActiveChanged(bool recreateControls) override;
  void HandleKeyPress(char& key) override;
  void HideControl() override;
  void CloseUp() override;
  void UpdateFont() override;
  TFont* GetEditFont() override;
  void DrawBackground(HDC dc, const TRect& rect, HBRUSH brush, TColor color) override;
  void DrawItem(TdxBarItemControl* control, TcxCanvas* canvas, const TRect& rect) override;
  HBRUSH GetBackgroundBrush() override;
  HBRUSH GetGroundOf(TdxBarItemControl* control) override;
  TBitmap* GetBackgroundBitmap() override;
  bool HasMark() override;
  TRect GetMarkRect() override;
  void SetMarkState(TdxBarMarkState value) override;
  void SetIsActive(bool value) override;
  void SetSelectedLink(TdxBarItemControl* control) override;
  void SelectAndExecute(TdxBarItemControl* control, bool noExecute) override;
  BarHit ItemAtPos(TPoint point) override;
  void DoMouseMove(TShiftState shift, TPoint point, TdxBarItemControl* control) override;
  void DoMouseDown(TMouseButton button, TShiftState shift, TPoint point,
                   TdxBarItemControl* control) override;
  void DoMouseLeave() override;

 protected:
  void FreeParts() override;
  ClassRef<TCustomdxBarControlViewInfo> ViewInfoClass() override;
  void CreateParams(TCreateParams& params) override;
  void CreateWnd() override;
  void Dispatch(TMessage& message) override;
  void Paint() override;

 private:
  void Open();
  // Its opener stays hot while the mouse is here.
  void SelectOpener();
  void PaintSideBar();

  MenuShowing* showing_ = nullptr;
  MenuAnimation* animation_ = nullptr;
  MenuScrolling* scrolling_ = nullptr;
  MenuExpansion* expansion_ = nullptr;
  MenuDelays* delays_ = nullptr;
  MenuDetaching* detaching_ = nullptr;
  ObjectLink<TdxBarItemControl> ownerItemControl_;
  HWND ownerWindow_;
  HBRUSH lightBrush_;
  TSize ownerExtent_;
  RestingMouse mouse_;
  bool showAnimation_ = false;
};

class TdxBarSubMenuControlViewInfo : public TCustomdxBarControlViewInfo {
  CLASS(TdxBarSubMenuControlViewInfo, TCustomdxBarControlViewInfo)
 public:
  void Calculate() override;
};

// A menu with links of its own, for what the bars themselves offer.
class TdxBarInternalSubMenuControl : public TdxBarSubMenuControl, public virtual IdxBarLinksOwner {
  CLASS(TdxBarInternalSubMenuControl, TdxBarSubMenuControl)
 public:
  void Create(TComponent* manager) override;
  bool IsCustomizing() override { return false; }
  bool IsInPopupChain() override { return true; }
  TObject* GetLinksOwnerObject() override { return this; }
  TCustomdxBarControl* CreateBarControl() override { return this; }
  bool CanContainItem(TdxBarItem* item, std::string& errorText) override { return true; }

 protected:
  void FreeParts() override;

 private:
  TdxBarItemLinks* ownLinks_ = nullptr;
};
