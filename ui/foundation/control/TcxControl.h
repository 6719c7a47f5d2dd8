#pragma once

#include <vector>

#include "Listeners.h"
#include "ObjectLink.h"
#include "PopupMenuField.h"
#include "PopupMenus.h"
#include "ResourceStrings.h"
#include "TCustomControl.h"
#include "TcxCanvas.h"
#include "TcxComponent.h"
#include "TcxLookAndFeel.h"

class IcxDefaultFontObserver;
class TcxControl;
class TDragControlObject;
class TcxControlChildComponent;
class TcxControlScrollBar;
class TcxDragAndDropObject;
class TcxDragImageList;
class TcxScreenCanvas;
class TcxSizeGrip;

NAMED_ENUM(TcxControlBorderStyle, cxcbsNone, cxcbsDefault)
// The keys that a control keeps from its form.
enum TcxWantedKey : std::uint8_t { wkAllKeys, wkArrows, wkChars, wkTab };
using TcxWantedKeys = Set<TcxWantedKey>;
enum TcxDragAndDropState : std::uint8_t { dadsNone, dadsStarting, dadsInProcess };
enum TcxWheelScrollKind : std::uint8_t { wskNone, wskHorizontal, wskVertical };

// An object inside a control that holds the mouse for it.
class IcxMouseCaptureHolder {
 public:
  virtual void CaptureLost() = 0;

 protected:
  ~IcxMouseCaptureHolder() = default;
};

// A child that lets its parent show through, and says when.
class IcxTransparentChild {
 public:
  virtual bool IsTransparentChild() = 0;

 protected:
  ~IcxTransparentChild() = default;
};

// What a control asks of one of its scroll bars. A bar that has nothing to scroll is hidden, or
// disabled when it must not hide.
struct TcxScrollBarInfo {
  int Min = 0;
  int Max = 0;
  int Step = 1;
  int Page = 0;
  int Pos = 0;
  bool CanShow = true;
  bool CanHide = true;
};

// The base of the library's controls. It draws itself with the painter of its look-and-feel, and
// has its own scroll bars, drags and mouse capture for objects inside it.
//
// A descendant paints its content in Paint after the inherited call, inside GetClientBounds. It
// scrolls by saying what it needs in InitScrollBarsParameters, calling UpdateScrollBars when that
// changes, and following Scroll. LookAndFeelChanged and FontChanged are the places to measure anew.
class TcxControl : public TCustomControl,
                   public virtual IResourceStringsListener,
                   public virtual IcxLookAndFeelOwner {
  CLASS(TcxControl, TCustomControl)
 public:
  void Create(TComponent* owner) override;
  void BeforeDestruction() override;

  bool IsDestroying() const { return IsIn(csDestroying); }
  virtual bool IsDesigning() const { return IsIn(csDesigning); }

  // --- Look ---
  // For painting; while there is no window, GetActiveCanvas can still measure.
  TcxCanvas* Canvas() const { return paintCanvas_; }
  TcxCanvas* GetActiveCanvas();
  TcxLookAndFeel* LookAndFeel() const { return lookAndFeel_; }
  void SetLookAndFeel(TcxLookAndFeel* value) { lookAndFeel_->Assign(value); }
  TcxLookAndFeel* GetLookAndFeel() override { return GetEffectiveLookAndFeel(); }
  virtual TcxLookAndFeel* GetEffectiveLookAndFeel() { return lookAndFeel_; }
  virtual TcxPainterClass GetPainter() { return lookAndFeel_->GetPainter(); }
  void AddFontListener(IcxDefaultFontObserver* listener);
  void RemoveFontListener(IcxDefaultFontObserver* listener);

  // --- Place ---
  TcxControlBorderStyle BorderStyle() const { return borderStyle_; }
  void SetBorderStyle(TcxControlBorderStyle value);
  virtual int GetBorderSize();
  virtual TRect GetBounds();
  // Without the border and the visible scroll bars.
  virtual TRect GetClientBounds();

  void InvalidateControlRect(const TRect& rect, bool erase = false);
  void InvalidateRegion(const TcxRegion& region, bool erase = false);
  void InvalidateWithChildren();
  // Moves what is shown and repaints only what is uncovered.
  void ScrollWindowArea(int dx, int dy, const TRect& rect);

  // --- Focus and keys ---
  TcxWantedKeys Keys() const { return keys_; }
  void SetKeys(TcxWantedKeys value) { keys_ = value; }
  bool FocusByClick() const { return focusByClick_; }
  void SetFocusByClick(bool value) { focusByClick_ = value; }
  virtual bool IsFocused() { return Focused(); }
  // Also asks the form.
  virtual bool CanFocusEx();
  virtual bool CanFocusOnClick() { return true; }
  virtual bool NeedsFocusOnClick();
  virtual bool NeedsFocusOnClickAt(int x, int y) { return NeedsFocusOnClick(); }
  virtual bool NeedsFocusOnScrollBarClick() { return NeedsFocusOnClick(); }
  TNotifyEvent OnFocusChanged;

  // --- Mouse ---
  // The object inside the control that gets the mouse until another one takes it.
  TObject* MouseCaptureObject() const { return mouseCaptureObject_.Get(); }
  void SetMouseCaptureObject(TObject* value);
  bool MousePressed() const { return mousePressed_; }
  TPoint MouseDownPoint() const { return mouseDownPoint_; }
  bool IsWithinDragThreshold(int x, int y) const;
  // Whether a release here is still a click, not the end of an automatic drag.
  virtual bool CanClickAt(int x, int y);  // for descendants with a click of their own
  // Lets hot parts follow when something has moved under a resting mouse.
  void PostMouseMove(TPoint point);
  void PostMouseMoveAtCursor();
  virtual void CancelMouseOperations();

  // --- Popup menu: a TPopupMenu or an IcxPopupMenuComponent ---
  TComponent* PopupMenu() const { return popupMenu_.Get(this); }
  void SetPopupMenu(TComponent* value) { popupMenu_.Set(this, value); }
  bool IsPopupMenuShortCut(TMessage& message);

  // --- Scrolling ---
  TScrollStyle ScrollBars() const { return scrollBars_; }
  void SetScrollBars(TScrollStyle value);
  TcxControlScrollBar* HScrollBar() const { return hScrollBar_; }
  TcxControlScrollBar* VScrollBar() const { return vScrollBar_; }
  TcxSizeGrip* SizeGrip() const { return sizeGrip_; }
  bool IsHScrollBarVisible() const { return IsScrollBarVisible(hScrollBar_); }
  bool IsVScrollBarVisible() const { return IsScrollBarVisible(vScrollBar_); }
  void SetScrollBarInfo(TScrollBarKind kind, const TcxScrollBarInfo& info);
  virtual void UpdateScrollBars();
  // Between them changes are collected into one update.
  void BeginScrollBarsUpdate();
  void EndScrollBarsUpdate();
  // Makes or frees the bars, as NeedsScrollBars says.
  void RecreateScrollBars();
  virtual bool IsInternalControl(TControl* control) const;
  // By one line.
  void ScrollByWheelStep(TcxDirection direction);

  // --- Dragging inside the control ---
  TcxDragAndDropState DragAndDropState() const { return dragAndDropState_; }
  TcxDragAndDropObject* GetDragAndDropObject();
  void SetDragAndDropObjectClass(ClassRef<TcxDragAndDropObject> value) {
    dragAndDropObjectClass_ = value;
  }
  void FinishDragAndDrop(bool accepted);

  // --- Dragging between controls ---
  void DoStartDrag(TDragObject*& dragObject) override;
  void DoEndDrag(TObject* target, int x, int y) override;
  TDragImageList* GetDragImages() override;
  virtual bool IsCopyDragDrop();

  // --- Components that belong to the control ---
  virtual void AddChildComponent(TcxControlChildComponent* child);
  virtual void RemoveChildComponent(TcxControlChildComponent* child);

  // --- For a form designer ---
  virtual bool GetDesignHitTest(int x, int y, TShiftState shift);
  virtual void NotifyDesignerModified() {}  // for descendants that people change there

  // The library's texts have changed.
  void TranslationChanged() override { Invalidate(); }

 protected:
  void Destroy() override;
  void FreeParts() override;

  void CreateParams(TCreateParams& params) override;
  void CreateWnd() override;
  void DestroyWindowHandle() override;
  void Resize() override;
  void WndProc(TMessage& message) override;
  void Dispatch(TMessage& message) override;

  // --- What has changed ---
  // Size, border or scroll bars.
  virtual void BoundsChanged();
  // True repaints all after that, not only the new part.
  virtual bool NeedsRedrawOnResize() { return false; }
  virtual void LookAndFeelChanged(TcxLookAndFeel* sender, TcxLookAndFeelValues changed) {}
  virtual void FontChanged();
  virtual void HandleColorChange() {}
  virtual void CursorChanged();
  virtual void FocusChanged() { OnFocusChanged(this); }
  virtual void TextChanged() {}
  virtual void VisibleChanged() {}
  virtual void ParentBackgroundChanged() {}

  // --- Painting ---
  void PaintHandler(TMessage& message) override;
  void PaintWindow(HDC dc) override;
  void Paint() override;
  virtual void EraseBackground(HDC dc);
  // False leaves all to Paint.
  virtual bool HandlesEraseBackground() { return false; }

  // --- Mouse ---
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;
  void MouseMove(TShiftState shift, int x, int y) override;
  void MouseUp(TMouseButton button, TShiftState shift, int x, int y) override;
  void MouseEnter(TControl* control) override { OnMouseEnter(this); }
  void MouseLeave(TControl* control) override { OnMouseLeave(this); }
  bool DoMouseWheel(TShiftState shift, int wheelDelta, TPoint mousePos) override;
  void DoContextPopup(TPoint mousePos, bool& handled) override;
  virtual void BeforeMouseDown(TMouseButton button, TShiftState shift, int x, int y) {}
  virtual void AfterMouseDown(TMouseButton button, int x, int y);
  virtual void BeforeMouseUp();
  // Presses that come although the control did not get the focus.
  virtual bool AllowUnfocusedMouseDown() { return false; }
  // Whether a press means the same place on the parent after the focus has moved the control.
  virtual bool NeedsMousePosCorrection() { return true; }
  virtual TCursor GetCurrentCursor(int x, int y) { return rememberedCursor_; }
  // At a screen point.
  virtual bool DoShowPopupMenu(TComponent* menu, int x, int y);
  // Within the press of the right button's release, which opens menus.
  bool InRightButtonUp() const { return inRightButtonUp_; }

  // --- Scrolling ---
  virtual bool NeedsScrollBars() { return true; }
  // Calls SetScrollBarInfo for each bar; GetClientBounds leaves room for those planned so far.
  virtual void InitScrollBarsParameters() {}
  virtual void Scroll(TScrollBarKind kind, TScrollCode scrollCode, int& scrollPos) {}
  // Whether a bar's units are pixels, so that hiding the other one gives it room.
  virtual bool IsPixelScrollBar(TScrollBarKind kind) { return false; }
  virtual TcxWheelScrollKind GetMouseWheelScrollingKind();
  // For controls that scroll without bars.
  virtual bool AllowWheelScrollDirection(TcxDirection direction) { return false; }
  virtual ClassRef<TcxControlScrollBar> GetScrollBarClass(TScrollBarKind kind);
  virtual void InitScrollBars();
  virtual void PlaceScrollBars();
  virtual TRect GetHScrollBarBounds();
  virtual TRect GetVScrollBarBounds();
  virtual TRect GetSizeGripBounds();
  virtual bool KeepScrollBarsOnTop() { return true; }
  virtual void BringScrollBarsToFront();

  // --- Dragging inside the control ---
  // True when a press here may become a drag.
  virtual bool StartDragAndDrop(TPoint point) { return false; }
  virtual void BeginDragAndDrop();
  virtual void DragAndDrop(TPoint point, bool& accepted);
  virtual void EndDragAndDrop(bool accepted);
  virtual ClassRef<TcxDragAndDropObject> GetDragAndDropObjectClass();
  virtual TcxDragAndDropObject* CreateDragAndDropObject();

  // --- Dragging between controls ---
  virtual bool AllowAutoDrag(int x, int y) { return dragAndDropState_ == dadsNone; }
  virtual bool AllowAutoDragAt(int x, int y, TShiftState shift) { return true; }
  virtual ClassRef<TDragControlObject> GetDragObjectClass();
  virtual bool AcceptStartDrag(TDragObject* dragObject) { return true; }
  virtual bool HasDragImages() { return false; }
  virtual ClassRef<TcxDragImageList> GetDragImagesClass();
  virtual TSize GetDragImagesSize() { return {}; }
  virtual void DrawDragImage(TcxCanvas* canvas, const TRect& rect) {}
  virtual void InitDragImages(TcxDragImageList* images);

 private:
  struct BarsShown {
    bool horizontal = false;
    bool vertical = false;
    bool operator==(const BarsShown&) const = default;
  };

  void PaintBorder();  // unless what is asked for lies inside
  void LookAndFeelHasChanged(TcxLookAndFeel* sender, TcxLookAndFeelValues changed);
  void BorderChanged();
  void AfterDispatch(const TMessage& message);
  bool IsPressForAutoDrag(const TMessage& message);
  bool FocusOnPress(int& x, int& y);
  void InvalidateMessage(const TMessage& message);
  void EraseMessage(TMessage& message);
  void PaintThroughBitmap();
  bool KeyCancelsDrag(TMessage& message);
  void ScrollByWheel(TcxDirection direction);

  void CreateScrollBars();
  void DestroyScrollBars();
  TcxControlScrollBar* MakeScrollBar(TScrollBarKind kind);
  void ScrollBarScrolled(TObject* sender, TScrollCode scrollCode, int& scrollPos);
  bool IsScrollBarVisible(const TcxControlScrollBar* bar) const;
  BarsShown ShownBars() const;
  BarsShown PlannedBars() const;
  void PlanScrollBars();
  void DropBarsNeededByEachOther();
  void ApplyPlannedBars(bool nested);
  void ReadSystemScrollBarSizes();

  void SetDragAndDropState(TcxDragAndDropState value);

  TcxCanvas* paintCanvas_ = nullptr;
  TcxScreenCanvas* activeCanvas_ = nullptr;
  TcxLookAndFeel* lookAndFeel_ = nullptr;
  Listeners<IcxDefaultFontObserver*> fontListeners_;
  PopupMenuField popupMenu_;

  ObjectLink<TObject> mouseCaptureObject_;
  bool hasCaptureObject_ = false;
  TPoint mouseDownPoint_;
  TCursor rememberedCursor_ = crDefault;  // without the one for the point under the mouse
  TCursor cursorBeforeDrag_ = crDefault;

  TcxDragAndDropObject* dragAndDropObject_ = nullptr;
  ClassRef<TcxDragAndDropObject> dragAndDropObjectClass_;
  TcxDragImageList* dragImages_ = nullptr;

  TcxControlScrollBar* hScrollBar_ = nullptr;
  TcxControlScrollBar* vScrollBar_ = nullptr;
  TcxSizeGrip* sizeGrip_ = nullptr;
  int scrollBarsLock_ = 0;
  BarsShown barsBeforeUpdate_;
  bool scrollBarsChanged_ = false;  // while locked
  bool planningScrollBars_ = false;
  bool updatingScrollBars_ = false;
  bool scrollBarsSettled_ = false;  // the running update has gone in a circle and stopped

  TcxWantedKeys keys_;
  TScrollStyle scrollBars_ = ssBoth;
  TcxControlBorderStyle borderStyle_ = cxcbsNone;
  TcxDragAndDropState dragAndDropState_ = dadsNone;
  bool finishingDragAndDrop_ = false;
  bool focusByClick_ = true;
  bool mousePressed_ = false;
  bool inRightButtonUp_ = false;
  bool parentBackgroundAtLastPaint_ = true;
};
