#include "TdxBarControl.h"

#include "BarDragging.h"
#include "BarFrame.h"
#include "BarItemsLayout.h"
#include "BarLookups.h"
#include "BarMdiMerging.h"
#include "BarSelection.h"
#include "Hatches.h"
#include "Input.h"
#include "MenuButtons.h"
#include "MessageLoop.h"
#include "Store.h"
#include "Surely.h"
#include "TCustomForm.h"
#include "TFont.h"
#include "TdxBar.h"
#include "TdxBarAccessibilityHelper.h"
#include "TdxBarBackgrounds.h"
#include "TdxBarItem.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarPainter.h"
#include "TdxBarQuickControl.h"
#include "TdxBars.h"
#include "TdxDockControl.h"
#include "ToolbarFading.h"
#include "cxGeometry.h"

namespace {

// While others' bars are customized, these can do nothing.
bool IsWashedOut(const TdxBarManager* manager) {
  const TdxBarManager* customizing = CustomizingBarManager();
  return customizing && customizing != manager;
}

void ShadeArea(HDC dc, const TRect& area) {
  HatchDCArea(dc, area,
              {.color1 = clBtnFace, .alpha1 = 170, .color2 = clBlack, .alpha2 = 20, .step = 2});
}

}  // namespace

void TdxBarControl::Create(TComponent* manager) {
  frame_ = New<BarFrame>(this);
  menuButtons_ = New<MenuButtons>(this);
  markFading_ = New<TdxBarControlMarkFadingHelper>(this);
  Inherited::Create(manager);
}

void TdxBarControl::CreateForBar(TComponent* manager, TdxBar* bar) {
  bar_ = bar;
  Create(manager);
}
void TdxBarControl::CreateForPopup(TCustomdxBarControl* opener, TdxBar* bar) {
  CreateForBar(opener->BarManager(), bar);
  SetParentBar(opener);
}

void TdxBarControl::Destroy() {
  if (DockControl()) Surely([this] { DockControl()->RemoveBarControl(this, true); });
  Free(markHelper_);
}

void TdxBarControl::FreeParts() {
  Free(markFading_);
  Free(menuButtons_);
  Free(frame_);
}

ClassRef<TCustomdxBarControlViewInfo> TdxBarControl::ViewInfoClass() {
  return TdxBarControlViewInfo::Class();
}

// --- Window ---

void TdxBarControl::CreateParams(TCreateParams& params) {
  Inherited::CreateParams(params);
  params.WindowClass.Style = CS_VREDRAW | CS_HREDRAW | CS_DBLCLKS;
  params.Caption = GetCaption();
  if (Parent()) return;
  params.Style = WS_POPUP | WS_CLIPSIBLINGS | WS_CLIPCHILDREN;
  params.ExStyle = WS_EX_TOOLWINDOW | WS_EX_NOACTIVATE;
  TCustomForm* form = GetOwnerForm();
  params.WndParent = form ? form->WindowHandle() : HWND();
}

// Its items are there now, in their font.
void TdxBarControl::CreateWnd() {
  Inherited::CreateWnd();
  if (!IsDying()) RecalcViewInfo();
}

void TdxBarControl::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case WM_NCCALCSIZE: {
      auto& rect = *reinterpret_cast<TRect*>(message.LParam);
      rect = RectInsideMargins(rect, NonClientOffsets(DockingStyle()));
      return;
    }
    case WM_NCHITTEST:
      Inherited::Dispatch(message);
      message.Result =
          frame_->HitTest(ParamToPoint(message.LParam), static_cast<int>(message.Result));
      return;
    case WM_SETCURSOR:
      if ((message.LParam & 0xFFFF) != HTCAPTION || !IsDocked())
        return Inherited::Dispatch(message);
      ::SetCursor(LoadCursor(IDC_SIZEALL));
      message.Result = 1;
      return;
    case WM_NCMOUSEMOVE:
      frame_->MouseMoved(ParamToPoint(message.LParam));
      if (MarkState() != msDropped && !IsDocked())
        SetMarkState(IsOnMark(ParamToPoint(message.LParam)) ? msHot : msNormal);
      return Inherited::Dispatch(message);
    case WM_NCLBUTTONDOWN:
    case WM_NCLBUTTONDBLCLK:
      if (message.WParam == HTCLOSE) return frame_->PressCloseButton();
      if (message.WParam != HTCAPTION) return PressBorder(message);
      return PressCaption(ParamToPoint(message.LParam), message.Msg == WM_NCLBUTTONDBLCLK);
    case WM_NCRBUTTONUP:
      // As between the items.
      if (message.WParam == HTCAPTION && CanShowCustomizingPopup(true))
        return ShowCustomizingPopupFor(nullptr);
      return Inherited::Dispatch(message);
    case WM_CAPTURECHANGED:
      menuButtons_->Cancel();
      return Inherited::Dispatch(message);
    case WM_SIZING:
      SizeFloating(static_cast<int>(message.WParam), *reinterpret_cast<TRect*>(message.LParam));
      message.Result = 1;
      return;
    case WM_MOUSEACTIVATE:
      Inherited::Dispatch(message);
      if (!IsDocked() && !IsActive()) StackWindow(WindowHandle(), HWND_TOP);
      return;
    case WM_GETMINMAXINFO:
      reinterpret_cast<TMinMaxInfo*>(message.LParam)->MinTrackSize = {10, 10};
      return;
    case WM_WINDOWPOSCHANGING:
      Inherited::Dispatch(message);
      if (!IsDocked()) KeepOnScreen(*reinterpret_cast<TWindowPos*>(message.LParam));
      return;
    case WM_EXITSIZEMOVE:
      return StorePosition();
    case CN_SYSCHAR:
      // The form's letters lead there from a floating toolbar, too.
      if (GetParentForm(this)) return Inherited::Dispatch(message);
      if (TCustomForm* const form = BarManager()->GetMainForm())
        message.Result = form->Perform(CN_SYSCHAR, message.WParam, message.LParam);
      return;
    case WM_SIZE:
      Inherited::Dispatch(message);
      if (!IsDying() && !ControlState().Has(csCreating)) RecalcViewInfo();
      return;
    default:
      Inherited::Dispatch(message);
  }
}

void TdxBarControl::HideControl() {
  if (HandleAllocated()) ShowWindow(WindowHandle(), SW_HIDE);
}

std::string TdxBarControl::GetCaption() {
  return bar_->Caption();
}
void TdxBarControl::UpdateCaption() {
  if (HandleAllocated()) SetText(GetCaption());
}
TCustomForm* TdxBarControl::GetOwnerForm() {
  return BarManager()->GetMainForm();
}

TFont* TdxBarControl::GetEditFont() {
  return bar_->UseOwnFont() ? bar_->EditFont() : Inherited::GetEditFont();
}
void TdxBarControl::UpdateFont() {
  SetFont(bar_->Font());
}

// --- Docking and moving ---

bool TdxBarControl::CanDock() {
  return bar_->CanDock();
}
bool TdxBarControl::IsShowing() {
  return HandleAllocated() && IsWindowVisible(WindowHandle());
}

void TdxBarControl::PlaceIn(TdxDockControl* dock, TdxBarDockingStyle style) {
  const Alive alive(this);
  SetDockControl(dock);
  SetDockingStyle(style);
  if (alive) SetParent(dock);
  if (alive) SetVisible(true);
  if (!alive || HandleAllocated()) return;
  // Its dock measures it already: the form's OnCreate finds the room that is left.
  UpdateFont();
  CalcFontMetrics();
}

void TdxBarControl::SetDockingStyle(TdxBarDockingStyle value) {
  if (value != DockingStyle()) isTruncated_ = false;
  Inherited::SetDockingStyle(value);
}
bool TdxBarControl::IsVertical() {
  return IsRealVertical() && bar_->RotateWhenVertical();
}

void TdxBarControl::PostRecalc() {
  if (!HandleAllocated()) return;
  bar_->SetChanged(true);
  BarManager()->UpdateChangedBarsLater();
}

bool TdxBarControl::IsUpdateLocked() {
  if (!Inherited::IsUpdateLocked()) return false;
  bar_->SetChanged(true);
  return true;
}

void TdxBarControl::ActiveChanged(bool recreateControls) {
  Inherited::ActiveChanged(recreateControls);
  if (IsDying()) return;
  if (DockControl())
    DockControl()->UpdateDock();
  else
    FitFloatingSize();
  if (IsDying()) return;
  RecalcViewInfo();
  Invalidate();
}

// --- Frame ---

bool TdxBarControl::HasCaption() {
  return !IsDocked();
}
bool TdxBarControl::HasCloseButton() {
  return !IsDocked() && AllowsClose() && bar_->CanClose();
}
void TdxBarControl::SetCloseButtonState(BarButtonState value) {
  if (Store(closeButtonState_, value) && HandleAllocated()) SendMessage(WindowHandle(), WM_NCPAINT);
}
// One that acts as a status bar and lies in the corner of its form.
bool TdxBarControl::HasSizeGrip() {
  if (!bar_->SizeGrip() || !DockControl() || !bar_->DockRow() || !IsStatusBarStyle()) return false;
  TdxDockControl* dock = DockControl();
  const auto* form = Cast<TCustomForm>(dock->Parent());
  if (!form || form->WindowState() == wsMaximized) return false;
  const TRect place = dock->BoundsRect();
  const TRect client = dock->Parent()->ClientRect();
  return place.Right == client.Right && place.Bottom == client.Bottom &&
         dock->FindSeenRow(dock->IndexOfRow(bar_->DockRow()) + 1) == dock->RowCount();
}
bool TdxBarControl::HasGrip() {
  return IsDocked() && CanDock() && bar_->BorderStyle() == bbsSingle;
}
bool TdxBarControl::HasMDIButtons() {
  const TdxBarManager* manager = BarManager();
  return IsMainMenu() && manager->IsMDIMaximized() &&
         GetWindowStyle(manager->MdiMerging().ActiveChild()) & WS_SYSMENU;
}
void TdxBarControl::CaptionButtonClick(int) {}
void TdxBarControl::PaintNonClientParts(HDC dc) {
  frame_->Paint(dc);
  if (IsWashedOut(BarManager())) ShadeArea(dc, {0, 0, Width(), Height()});
}

// --- Mark and its popup ---

bool TdxBarControl::CanQuickCustomize() {
  return bar_->AllowQuickCustomizing();
}
ClassRef<TdxBarControl> TdxBarControl::QuickControlClass() {
  return TdxBarQuickControl::Class();
}
void TdxBarControl::ResetParentMarkState() {
  if (ParentBar()) ParentBar()->SetMarkState(msNormal);
}
TdxBarAccessibilityHelper* TdxBarControl::MarkAccessibilityHelper() {
  if (!markHelper_) markHelper_ = MarkAccessibilityHelperClass().New(static_cast<TObject*>(this));
  return markHelper_;
}

// --- What it is ---

bool TdxBarControl::IsLinkStretched(TdxBarItemLink* link) {
  return bar_->UseRestSpace() && link->CanVisibleIndex() == ItemLinks()->CanVisibleItemCount() - 1;
}
bool TdxBarControl::IsNormalState() {
  return IsDocked() || BarManager()->Style() != bmsFlat;
}
bool TdxBarControl::AllowsCustomizing() {
  return Inherited::AllowsCustomizing() || bar_->AllowCustomizing();
}
bool TdxBarControl::IsMainMenu() {
  return bar_->IsMainMenu();
}
bool TdxBarControl::IsStatusBarStyle() {
  return bar_->BorderStyle() == bbsNone && DockingStyle() == dsBottom && bar_->WholeRow();
}
TObject* TdxBarControl::GetLinksOwnerObject() {
  return bar_;
}
TBitmap* TdxBarControl::GetBackgroundBitmap() {
  return bar_->BackgroundBitmap();
}
bool TdxBarControl::HasDockBackground() {
  return Inherited::HasDockBackground() || bar_->Color() != clDefault;
}

bool TdxBarControl::HasDockBackgroundBitmap() {
  return Inherited::HasDockBackgroundBitmap() ||
         HasNonEmptyGlyph(BarManager()->Backgrounds()->Bar());
}
TPoint TdxBarControl::GetBackgroundOffset() {
  const TRect offsets = NonClientOffsets(DockingStyle());
  return {offsets.Left, offsets.Top};
}

// --- Painting ---

bool TdxBarControl::IsFadingAllowed() {
  return GetPainter()->SupportsFading();
}

void TdxBarControl::DrawBackground(HDC dc, const TRect& rect, HBRUSH brush, TColor color) {
  GetPainter()->DrawBarBackground(
      this, {.dc = dc, .rect = rect, .origin = ClientRect(), .brush = brush, .color = color});
}

void TdxBarControl::Paint() {
  {
    const ScopedClip whole(BarCanvas());
    DrawItems();
    for (const auto& separator : ViewInfo()->Separators()) DrawSeparator(separator);
    menuButtons_->Paint();
    if (IsDocked() && HasMark()) {
      const TRect mark = GetMarkRect();
      GetPainter()->DrawMarkWithFading(this, BarCanvas(), mark, GetBackgroundBrush());
      BarCanvas()->ExcludeRectFromClip(mark);
    }
    // What lies beside the items.
    DrawBackground(BarCanvas()->CanvasHandle(), ClientRect(), GetBackgroundBrush(), clNone);
  }
  if (IsWashedOut(BarManager())) ShadeArea(BarCanvas()->CanvasHandle(), ClientRect());
}

void TdxBarControl::DrawSeparator(const TCustomdxBarControlViewInfo::Separator& separator) {
  GetPainter()->DrawToolbarSeparator(this, BarCanvas()->CanvasHandle(), separator.rect,
                                     separator.isHorizontal, GetBackgroundBrush());
  BarCanvas()->ExcludeRectFromClip(separator.rect);
}
