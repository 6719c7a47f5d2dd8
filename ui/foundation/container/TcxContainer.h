#pragma once

#include "ContainerWindows.h"
#include "MouseTracking.h"
#include "TcxContainerStyles.h"
#include "TcxContainerViewInfo.h"
#include "TcxControl.h"
#include "WindowRegions.h"

// The pressed or released button, as the looks of editors follow it.
enum TcxMouseButton : std::uint8_t { cmbNone, cmbLeft, cmbRight, cmbMiddle };

// The base of editors and lists: a border and a face around an inner control, a native one in most.
// Both are one for the user: one focus, one colour and font, one cursor. Four styles say what the
// container looks like when it is normal, focused, disabled or hot.
//
// Whatever can change the look ends in RefreshAtCursor, which fills the view info; painting uses
// nothing else. Descendants give their own styles and view info by GetStyleClass and
// GetViewInfoClass. An inner control hands its events over; see below.
class TcxContainer : public TcxControl, public virtual IcxMouseTrackingCaller {
  PUBLISHED_CLASS(TcxContainer, TcxControl)
 public:
  void Create(TComponent* owner) override;
  void Loaded() override;

  // --- Styles ---
  TcxContainerStyle* Style() const { return styles_->NormalStyle(); }
  void SetStyle(TcxContainerStyle* value) { styles_->AssignStyle(ssiNormal, value); }
  TcxContainerStyle* StyleFocused() const { return styles_->FocusedStyle(); }
  void SetStyleFocused(TcxContainerStyle* value) { styles_->AssignStyle(ssiFocused, value); }
  TcxContainerStyle* StyleDisabled() const { return styles_->DisabledStyle(); }
  void SetStyleDisabled(TcxContainerStyle* value) { styles_->AssignStyle(ssiDisabled, value); }
  TcxContainerStyle* StyleHot() const { return styles_->HotStyle(); }
  void SetStyleHot(TcxContainerStyle* value) { styles_->AssignStyle(ssiHot, value); }
  // The one for the present state.
  virtual TcxContainerStyle* GetActiveStyle() const;
  // In the normal style or the active one.
  bool IsStyleValueAssigned(TcxContainerStyleValue value) const;
  // Whether forms store it, for the normal style or another one.
  bool IsStyleValuePublished(TcxContainerStyleValue value, bool isStateStyle) const;
  TFont* GetPaintFont();
  TcxLookAndFeel* GetEffectiveLookAndFeel() override { return Style()->LookAndFeel(); }

  // --- What it is ---
  virtual bool IsInplace() const { return false; }
  virtual bool IsReadOnly() const { return false; }
  virtual bool IsTransparent() const { return false; }
  virtual bool IsNativeStyle() const;
  virtual bool DefaultParentColor() const { return false; }
  virtual bool HasPopupWindow() const { return false; }
  // Whether other controls may be put into it.
  virtual bool HostsChildControls() const { return false; }

  // --- Look ---
  TcxContainerViewInfo* ViewInfo() const { return viewInfo_; }
  // For the mouse and keyboard of now. Not as a mouse event, it only updates the look.
  void RefreshAtCursor(bool isMouseEvent = false);
  // RefreshAtCursor, for descendants that do more.
  virtual void RefreshAtCursorPos() { RefreshAtCursor(); }
  bool RefreshContainerAt(TPoint point, TcxMouseButton button, TShiftState shift,
                          bool isMouseEvent);
  TRect GetClientBounds() override { return viewInfo_->ClientRect; }

  // --- Inner control ---
  TWinControl* InnerControl() const { return innerControl_.Get(); }
  void SetInnerControl(TWinControl* value);
  void SetDragKind(TDragKind value) override;
  void SetDragMode(TDragMode value) override;

  // What an inner control hands over: its keys first, its mouse at the container's coordinates.
  // Each may free both.
  void KeyDown(std::uint16_t& key, TShiftState shift) override;
  using TcxControl::KeyPress;
  using TcxControl::KeyUp;
  void InnerMouseDown(TMouseButton button, TShiftState shift, int x, int y);
  void MouseMove(TShiftState shift, int x, int y) override;
  void MouseUp(TMouseButton button, TShiftState shift, int x, int y) override;
  void DoContextPopup(TPoint mousePos, bool& handled) override;
  using TcxControl::DoMouseWheel;
  bool HasHeardOfWheel = false;  // what the inner control leaves of it goes on to the parent
  void InnerFocusMessage(const TMessage& message);  // WM_SETFOCUS and WM_KILLFOCUS
  // Before the inner control's own window procedure; True when it goes no further.
  virtual bool HandlePopupMenuShortCut(TMessage& message);
  // Before the inner control's default handling; True when the message is handled.
  virtual bool HandleInnerControlMessage(TMessage& message) { return false; }
  // Its scroll bars may have changed.
  void PostAdjustScrollBars();

  // --- Focus ---
  bool Focused() override;
  void EndWord() override;
  void SetFocus() override;
  void FocusChanged() override;
  virtual bool HasFocus() { return Focused(); }
  void GetTabOrderList(std::vector<TWinControl*>& list) override;
  bool CanFocusOnClick() override { return !IsInnerFocused(); }
  bool NeedsFocusOnClick() override;
  bool NeedsFocusOnScrollBarClick() override { return false; }

  void Invalidate() override;
  void Update() override;
  void UpdateScrollBars() override;
  TDragImageList* GetDragImages() override;
  void DragCanceled() override;
  void TranslationChanged() override { RefreshAtCursor(); }
  void TrackedMouseLeave() override { MouseLeave(nullptr); }

 protected:
  void Destroy() override;
  void FreeParts() override;

  virtual ClassRef<TcxContainerStyle> GetStyleClass() { return TcxContainerStyle::Class(); }
  virtual ClassRef<TcxContainerViewInfo> GetViewInfoClass() {
    return TcxContainerViewInfo::Class();
  }
  virtual TcxContainerStyleValues GetUnpublishedStyleValues() const { return {}; }
  // Any of the four styles.
  virtual void ContainerStyleChanged(TObject* sender);

  // --- Refreshing ---
  virtual bool CanRefreshContainer();
  // Answers whether the look is up to date afterwards.
  virtual bool RefreshContainer(TPoint point, TcxMouseButton button, TShiftState shift,
                                bool isMouseEvent);
  // Never runs within itself.
  virtual void AfterMouseRefresh() {}
  virtual void CalculateViewInfo(TPoint point, bool hotTracking);
  virtual void PlaceInnerControl();
  virtual void AdjustInnerControl();
  // What of a window inside can be seen in the face, in its own coordinates; nothing for all of it.
  // The rest would cover the border.
  virtual std::optional<TRect> GetInnerControlVisibleRect(const TRect& rect, TWinControl* control);
  virtual void UpdateWindowRegion();
  virtual TcxWindowRegion GetWindowRegion();

  // A native one needs no window region.
  virtual bool HasNonNativeBorder() { return !viewInfo_->HasNativeBorder(); }
  virtual bool HasShadow() const { return GetActiveStyle()->Shadow() && !IsNativeStyle(); }
  virtual TRect GetBorderExtent();   // a width for each side
  virtual TRect GetVisibleBounds();  // without the shadow
  virtual TRect GetHotTrackBounds();
  virtual TColor GetBackgroundColor();
  virtual TColor GetBorderColor();
  struct PainterColors {
    TColor background = clDefault;
    TColor text = clDefault;
  };
  // What a skin says; clDefault when it says nothing or a style knows better.
  virtual PainterColors GetPainterColors() const;
  virtual TcxEditState GetPainterEditState() const;
  virtual TdxThemeClass GetThemedObjectType() const { return tcEdit; }
  virtual int GetNativePart() const;
  virtual int GetNativeState() const;

  // --- For those bound to data ---
  virtual void DataChange() {}  // shows the value
  virtual void UpdateData() {}  // stores the one shown

  // --- Input ---
  virtual bool MovesFocusOnTab() const { return true; }
  virtual void FocusInnerControl();
  virtual bool CanShowPopupMenu(TPoint point) { return true; }
  virtual void EnabledChanged();

  void CreateHandle() override;
  void CreateParams(TCreateParams& params) override;
  void WndProc(TMessage& message) override;
  void Dispatch(TMessage& message) override;
  void Paint() override;
  void Resize() override;
  void ChangeScale(int m, int d) override;
  void AdjustClientRect(TRect& rect) override;
  void ShowControl(TControl* control) override;
  void AlignControls(TControl* control, TRect& rect) override;
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;
  void MouseEnter(TControl* control) override;
  void MouseLeave(TControl* control) override;
  void HandleColorChange() override;
  void CursorChanged() override;
  bool NeedsScrollBars() override { return false; }
  bool AllowAutoDragAt(int x, int y, TShiftState shift) override { return false; }

  // Those over the inner control's native ones.
  virtual void AdjustScrollBars();

 private:
  // For form designers.
  TcxStyleController* FakeStyleController() const { return Style()->StyleController(); }
  void SetFakeStyleController(TcxStyleController* value) {}
  HWND InnerWindow() const;
  bool IsInnerFocused() const;
  bool IsFocusMoveInside(const TMessage& message) const;
  void UpdateState(TPoint point, bool hotTracking);
  TcxWindowRegion GetShadowRegion();
  void ClipToShadowRegion();
  void ClipToFace(TWinControl* inner);
  void SetCursorMessage(TMessage& message);
  void HandKeyboardOn();
  void FontChangedMessage(TMessage& message);
  void ParentColorMessage(TMessage& message);
  void ParentFontMessage(TMessage& message);

  TcxContainerStyles* styles_ = nullptr;
  TcxContainerViewInfo* viewInfo_ = nullptr;
  ObjectLink<TWinControl> innerControl_;
  int refreshing_ = 0;
  bool refreshRequested_ = false;  // also while one runs
  bool lastRefreshDone_ = false;
  bool inMouseRefresh_ = false;
  bool creating_ = false;
  // The container itself changes its colour and font: the style has them already.
  bool takingFromStyle_ = false;
  bool innerMouseDown_ = false;
};

// Inner controls call it first in their default handling.
bool ContainerHandlesInnerMessage(TcxContainer* container, TMessage& message);
