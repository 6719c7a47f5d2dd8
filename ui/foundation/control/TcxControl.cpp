#include "TcxControl.h"

#include "IcxDefaultFontObserver.h"
#include "Input.h"
#include "ObjectLink.h"
#include "ScrollBars.h"
#include "SharedCanvases.h"
#include "Store.h"
#include "TApplication.h"
#include "TPopupMenu.h"
#include "TScreen.h"
#include "TcxControlChildComponent.h"
#include "TcxControlScrollBar.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "TcxDragAndDropObject.h"
#include "TcxDragControlObject.h"
#include "WindowPainting.h"
#include "cxGeometry.h"

void TcxControl::Create(TComponent* owner) {
  lookAndFeel_ = New<TcxLookAndFeel>(&TcxLookAndFeel::CreateOwned, this);
  lookAndFeel_->OnChanged = TcxLookAndFeelEvent::Of<&TcxControl::LookAndFeelHasChanged>(this);
  Inherited::Create(owner);
  paintCanvas_ = New<TcxCanvas>(TCustomControl::Canvas());
  if (HasDragImages()) AddStyle(csDisplayDragImage);
  AddStyle(csParentBackground);
  CreateScrollBars();
  SetTabStop(CanFocusOnClick());
  ResourceStringsRepositoryInstance()->AddListener(this);
}

void TcxControl::BeforeDestruction() {
  // What a running drag shows goes, too.
  if (dragAndDropState_ == dadsInProcess) {
    Screen()->SetCursor(cursorBeforeDrag_);
    GetDragAndDropObject()->FinishOperation(false);
  }
  Inherited::BeforeDestruction();
}

void TcxControl::Destroy() {
  if (auto* repository = ResourceStringsRepositoryInstance()) repository->RemoveListener(this);
  EndDrag(false);
  Free(dragAndDropObject_);
  DestroyScrollBars();
}

void TcxControl::FreeParts() {
  Free(dragImages_);
  Free(activeCanvas_);
  Free(paintCanvas_);
  Free(lookAndFeel_);
}

void TcxControl::AddChildComponent(TcxControlChildComponent* child) {
  child->SetControl(this);
}

void TcxControl::RemoveChildComponent(TcxControlChildComponent* child) {
  child->SetControl(nullptr);
}

// --- Window ---

void TcxControl::CreateParams(TCreateParams& params) {
  Inherited::CreateParams(params);
  params.Style |= WS_CLIPCHILDREN;
}

void TcxControl::CreateWnd() {
  Inherited::CreateWnd();
  if (IsDying()) return;
  Free(activeCanvas_);
  RecreateScrollBars();
}

void TcxControl::DestroyWindowHandle() {
  Inherited::DestroyWindowHandle();
  PutState(csClicked, false);
}

TcxCanvas* TcxControl::GetActiveCanvas() {
  if (HandleAllocated()) return paintCanvas_;
  if (!activeCanvas_) activeCanvas_ = New<TcxScreenCanvas>();
  return activeCanvas_;
}

// --- Look and place ---

void TcxControl::LookAndFeelHasChanged(TcxLookAndFeel* sender, TcxLookAndFeelValues changed) {
  if (IsDestroying() || !Application() || Application()->IsIn(csDestroying)) return;
  const Alive alive(this);
  LookAndFeelChanged(sender, changed);
  if (alive) BorderChanged();
}

void TcxControl::AddFontListener(IcxDefaultFontObserver* listener) {
  fontListeners_.Add(listener);
}

void TcxControl::RemoveFontListener(IcxDefaultFontObserver* listener) {
  fontListeners_.Remove(listener);
}

void TcxControl::FontChanged() {
  fontListeners_.Tell([&](auto* listener) {
    if (!IsDying()) listener->DefaultFontChanged(this, Font());
  });
  Invalidate();
}

void TcxControl::CursorChanged() {
  rememberedCursor_ = Cursor();
}

void TcxControl::SetBorderStyle(TcxControlBorderStyle value) {
  if (Store(borderStyle_, value)) BorderChanged();
}

// The content has another room, and the place of the old border shows.
void TcxControl::BorderChanged() {
  const Alive alive(this);
  BoundsChanged();
  if (alive) Realign();
  if (alive) Invalidate();
}

int TcxControl::GetBorderSize() {
  return borderStyle_ == cxcbsNone ? 0 : GetPainter()->ControlBorderWidth();
}

TRect TcxControl::GetBounds() {
  return HandleAllocated() ? ClientRect() : TRect{0, 0, Width(), Height()};
}

TRect TcxControl::GetClientBounds() {
  TRect bounds = RectInflatedBy(GetBounds(), -GetBorderSize(), -GetBorderSize());
  if (IsHScrollBarVisible()) bounds.Bottom -= hScrollBar_->Height();
  if (IsVScrollBarVisible()) bounds.Right -= vScrollBar_->Width();
  return bounds;
}

void TcxControl::Resize() {
  Inherited::Resize();
  if (!IsDying()) BoundsChanged();
}

void TcxControl::BoundsChanged() {
  const Alive alive(this);
  UpdateScrollBars();
  if (alive && NeedsRedrawOnResize()) Invalidate();
}

// --- Popup menu ---

bool TcxControl::IsPopupMenuShortCut(TMessage& message) {
  if (IsDesigning()) return false;
  for (TControl* at = this; at; at = at->Parent())
    if (auto* control = Cast<TcxControl>(at);
        control && CheckPopupMenuShortCut(control, control->PopupMenu(), message))
      return true;
  return false;
}

bool TcxControl::DoShowPopupMenu(TComponent* menu, int x, int y) {
  return ShowPopupMenu(this, menu, x, y);
}

void TcxControl::DoContextPopup(TPoint mousePos, bool& handled) {
  Inherited::DoContextPopup(mousePos, handled);
  if (handled || IsDying()) return;
  const TPoint point = PopupMenuPlace(this, mousePos);
  handled = DoShowPopupMenu(PopupMenu(), point.X, point.Y);
}

// --- Messages ---

void TcxControl::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case WM_ERASEBKGND:
      return EraseMessage(message);
    case WM_MOUSEHWHEEL:
      if (!IsHScrollBarVisible()) return Inherited::Dispatch(message);
      return ScrollByWheel(static_cast<std::int16_t>(HiWord(message.WParam)) < 0 ? dirLeft
                                                                                 : dirRight);
    case WM_GETDLGCODE:
      if (keys_.Has(wkAllKeys)) message.Result |= DLGC_WANTALLKEYS;
      if (keys_.Has(wkArrows)) message.Result |= DLGC_WANTARROWS;
      if (keys_.Has(wkChars)) message.Result |= DLGC_WANTCHARS;
      // With Ctrl the Tab key leaves the control.
      if (keys_.Has(wkTab) && GetKeyState(VK_CONTROL) >= 0) message.Result |= DLGC_WANTTAB;
      return;
    case CN_KEYDOWN:
    case CN_SYSKEYDOWN:
      if (IsPopupMenuShortCut(message) || KeyCancelsDrag(message))
        message.Result = 1;
      else
        Inherited::Dispatch(message);
      return;
    case CM_INVALIDATE:
      return InvalidateMessage(message);
    case CM_SCROLLLINE:
      message.Result = IsVScrollBarVisible() ? GetClientBounds().Bottom : 0;
      if (message.Result && message.WParam != SB_ENDSCROLL)
        ScrollByWheelStep(message.WParam == SB_LINEUP ? dirUp : dirDown);
      return;
    case CM_COLORCHANGED:
      HandleColorChange();
      if (!IsDying()) Inherited::Dispatch(message);
      return;
    case CM_CURSORCHANGED:
      CursorChanged();
      return Inherited::Dispatch(message);
    case CM_DESIGNHITTEST:
      Inherited::Dispatch(message);
      if (message.Result == 0) {
        const TPoint point = ParamToPoint(message.LParam);
        message.Result = GetDesignHitTest(point.X, point.Y, KeysToShiftState(message.WParam));
      }
      return;
    default:
      break;
  }
  Inherited::Dispatch(message);
  if (IsDying()) return;
  switch (message.Msg) {
    case WM_CANCELMODE:
      FinishDragAndDrop(false);
      if (!IsDying()) CancelMouseOperations();
      return;
    case CM_FONTCHANGED:
      return FontChanged();
    case CM_TEXTCHANGED:
      return TextChanged();
    case CM_VISIBLECHANGED:
      return VisibleChanged();
    case CM_WININICHANGE:
      return ReadSystemScrollBarSizes();
    default:
      return;
  }
}

bool TcxControl::KeyCancelsDrag(TMessage& message) {
  if (message.Msg != CN_KEYDOWN || dragAndDropState_ == dadsNone) return false;
  FinishDragAndDrop(false);
  return true;
}

bool TcxControl::GetDesignHitTest(int, int, TShiftState) {
  return dragAndDropState_ != dadsNone || mousePressed_;
}
