#pragma once

#include "TCustomdxBarControl.h"

class BarFrame;
class MenuButtons;
struct BarItemSize;
class TdxBar;
class TdxBarControlMarkFadingHelper;
struct BarRow;
struct BarRowItem;

// The window of a toolbar: docked in a dock site, or floating in a frame of its own. Its BarFrame
// has what lies outside of the items: frame, caption, buttons, mark.
class TdxBarControl : public TCustomdxBarControl {
  CLASS(TdxBarControl, TCustomdxBarControl)
 public:
  using TCustomdxBarControl::Create;
  virtual void CreateForBar(TComponent* manager, TdxBar* bar);
  // Of the mark's popup: a bar that ends with its window.
  virtual void CreateForPopup(TCustomdxBarControl* opener, TdxBar* bar);

  TdxBar* Bar() const { return bar_; }
  BarFrame& Frame() const { return *frame_; }
  MenuButtons& Buttons() const { return *menuButtons_; }
  TdxBarControlMarkFadingHelper& MarkFading() const { return *markFading_; }

  // --- Size: `length` is along the bar, without the frame ---
  virtual int GetMinWidth(TdxBarDockingStyle style);
  virtual int GetMinHeight(TdxBarDockingStyle style);
  int GetMaxWidth(TdxBarDockingStyle style);
  int GetMaxHeight(TdxBarDockingStyle style);
  int GetMinLength(TdxBarDockingStyle style) {
    return IsVerticalDocking(style) ? GetMinHeight(style) : GetMinWidth(style);
  }
  int GetMaxLength(TdxBarDockingStyle style) {
    return IsVerticalDocking(style) ? GetMaxHeight(style) : GetMaxWidth(style);
  }
  virtual TSize CalcLayout(TdxBarDockingStyle style, int length);
  // The widest one that is at least as high.
  TSize CalcFloatingLayoutForHeight(int height);
  // With the frame.
  TSize CalcSizeForStyle(TdxBarDockingStyle style);
  virtual TRect NonClientOffsets(TdxBarDockingStyle style);
  // Along the bar: with its first items and the mark, and with all.
  int GetMinFrameLength(TdxBarDockingStyle style);
  int GetMaxFrameLength(TdxBarDockingStyle style);
  // Across the bar, when it has that length.
  int GetFrameThickness(TdxBarDockingStyle style, int frameLength);
  // Several rows: floating, or MultiLine.
  virtual bool IsFullSize();
  // In one line even the first item goes behind the mark when it is too long.
  virtual bool CanCutFirstLink() { return false; }
  // Some links did not fit.
  bool IsTruncated() const { return isTruncated_; }
  void SetTruncated(bool value) { isTruncated_ = value; }

  // --- Docking and moving ---
  virtual bool CanDock();
  virtual bool IsShowing();
  // Also where it does not show just now.
  virtual bool HasShortCuts() { return true; }
  // From its bar's settings, not by the user.
  bool IsPlacedByCode() const { return placingCount_ > 0; }
  void BeginPlacing() { ++placingCount_; }
  void EndPlacing() { --placingCount_; }
  // Moves into another dock, or with nil out of all.
  void PlaceIn(TdxDockControl* dock, TdxBarDockingStyle style);
  // The user has put it there, and with it the others of its dock.
  void StorePlace();
  // As a double click does: out of its dock, or back to where it was docked.
  void ToggleDocking();

  // --- Frame ---
  virtual bool HasCaption();
  virtual bool HasCloseButton();
  BarButtonState CloseButtonState() const { return closeButtonState_; }
  void SetCloseButtonState(BarButtonState value);
  virtual bool HasCaptionButtons() { return false; }
  virtual bool HasSizeGrip();
  virtual bool HasGrip();
  virtual bool HasMDIButtons();
  virtual bool AllowsClose() { return true; }
  virtual void UpdateCaption();
  virtual void CalcCaptionButtons() {}
  virtual void CaptionButtonClick(int index);
  std::string GetCaption();
  virtual void DrawSeparator(const TCustomdxBarControlViewInfo::Separator& separator);
  virtual TCustomForm* GetOwnerForm();

  // --- Mark and its popup ---
  virtual std::string GetMarkHint();
  virtual TRect GetMarkRectOnScreen();
  virtual bool CanQuickCustomize();
  virtual void FillMarkLinks(TdxBarItemLinks* links);
  virtual void FillQuickCustomizeLinks(TdxBarItemLinks* links);
  virtual ClassRef<TdxBarControl> QuickControlClass();
  virtual void ResetParentMarkState();
  virtual TSize GetPopupSize() { return {}; }
  virtual void PlaceAsPopup(const TRect& opener);
  TdxBarAccessibilityHelper* MarkAccessibilityHelper();
  virtual ClassRef<TdxBarAccessibilityHelper> MarkAccessibilityHelperClass();

  // --- TCustomdxBarControl ---
  void SetDockingStyle(TdxBarDockingStyle value) override;
  bool IsRealVertical() override { return IsVerticalDocking(DockingStyle()); }
  bool IsVertical() override;
  void RecalcAll() override;
  void PostRecalc() override;
  bool IsUpdateLocked() override;
  void CalcFontMetrics() override;
  void PlaceItems() override;
  int GetBorderWidth() override;
  TRect GetItemRect(TdxBarItemControl* control) override;
  bool IsLinkStretched(TdxBarItemLink* link) override;
  bool IsNormalState() override;
  bool AllowsCustomizing() override;
  bool IsMainMenu() override;
  bool IsStatusBarStyle() override;
  bool HasMark() override;
  TRect GetMarkRect() override;
  void SetMarkState(TdxBarMarkState value) override;
  TObject* GetLinksOwnerObject() override;
  TBitmap* GetBackgroundBitmap() override;
  TFont* GetEditFont() override;
  void UpdateFont() override;
  void ActiveChanged(bool recreateControls) override;
  void DrawBackground(HDC dc, const TRect& rect, HBRUSH brush, TColor color = clNone) override;
  void PaintNonClientParts(HDC dc) override;
  bool IsFadingAllowed() override;
  bool HasDockBackground() override;
  bool HasDockBackgroundBitmap() override;
  TPoint GetBackgroundOffset() override;
  void HideControl() override;
  bool IsPopupControl() override { return OwnsBar(); }
  bool IsInPopupChain() override { return OwnsBar(); }

  void DockingStyleChanged() override;
  void DoMouseLeave() override;
  TRect GetMouseTrackingRect() override;

  // In input, where the toolbar takes and returns the focus.
  ClassRef<TdxBarAccessibilityHelper> AccessibilityHelperClass() override;
  void SelectItemControl(TdxBarItemControl* control) override;
  void DeselectAll() override;
  void SetIsActive(bool value) override;
  void ControlActivateByMouse(TdxBarItemControl* control) override;
  void HandleKeyPress(char& key) override;
  void DoMouseDown(TMouseButton button, TShiftState shift, TPoint point,
                   TdxBarItemControl* control) override;

 protected:
  void Create(TComponent* manager) override;
  void Destroy() override;
  void FreeParts() override;
  ClassRef<TCustomdxBarControlViewInfo> ViewInfoClass() override;
  void CreateParams(TCreateParams& params) override;
  void CreateWnd() override;
  void Dispatch(TMessage& message) override;
  void Paint() override;
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;
  void MouseMove(TShiftState shift, int x, int y) override;
  void MouseUp(TMouseButton button, TShiftState shift, int x, int y) override;

 private:
  bool IsOnMark(TPoint screen);
  // Opens its popup on it; a press anywhere closes one that is open. False beside it.
  bool PressMark(TPoint screen, TMouseButton button);
  void PressBorder(TMessage& message);
  void PressCaption(TPoint screen, bool isSecond);
  // On ground between the items.
  bool StartsDrag(TPoint point);
  // Where the user has put it.
  void StorePosition();
  void FitFloatingSize();
  void SizeFloating(int edge, TRect& rect);
  void KeepOnScreen(TWindowPos& pos);

  bool HasRows(TdxBarDockingStyle style) const;
  std::vector<BarRowItem> RowItems(TdxBarDockingStyle style);
  // The visible ones of all that were measured.
  std::vector<BarItemSize> VisibleSizes();
  void ShowRecentItems(int available);
  int LeastLength(const std::vector<BarRowItem>& items, TdxBarDockingStyle style);
  TSize Measure(const std::vector<BarRowItem>& items, TdxBarDockingStyle style, int length);
  int FrameLength(TdxBarDockingStyle style);
  void PlaceRow(const std::vector<BarItemSize>& items, const BarRow& row, int across,
                int available);

  TdxBar* bar_ = nullptr;
  BarFrame* frame_ = nullptr;
  MenuButtons* menuButtons_ = nullptr;
  TdxBarControlMarkFadingHelper* markFading_ = nullptr;
  TdxBarAccessibilityHelper* markHelper_ = nullptr;
  int placingCount_ = 0;
  BarButtonState closeButtonState_ = bbNormal;
  bool isTruncated_ = false;
};

class TdxBarControlViewInfo : public TCustomdxBarControlViewInfo {
  CLASS(TdxBarControlViewInfo, TCustomdxBarControlViewInfo)
 public:
  void Calculate() override;

 protected:
  virtual void CalcSeparatorInfo(TdxBarItemLink* link);
  virtual bool CanShowSeparators() { return true; }
  virtual void AddSeparatorOf(TdxBarItemLink* link, const TRect& item);
  virtual bool IsLastItem(TdxBarItemControl* control) { return false; }
};
