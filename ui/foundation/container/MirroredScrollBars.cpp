#include "MirroredScrollBars.h"

#include "ControlMessages.h"
#include "EditMessages.h"
#include "Gradients.h"
#include "Guards.h"
#include "ListMessages.h"
#include "MessageLoop.h"
#include "Messages.h"
#include "ScrollBars.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "WindowPainting.h"

namespace {

ScrollBarId IdOf(TScrollBarKind kind) {
  return kind == sbHorizontal ? SB_HORZ : SB_VERT;
}

// Where the native bar shows, in the parent's coordinates; empty when it doesn't, or not all of it.
TRect PlaceOfNativeBar(const TWinControl* inner, TScrollBarKind kind) {
  const TWinControl* parent = inner->Parent();
  if (!parent || !parent->HandleAllocated() || !inner->HandleAllocated()) return {};
  TRect place = GetScrollBarRect(inner->WindowHandle(), IdOf(kind));
  if (place.IsEmpty()) return {};
  MapWindowPoints({}, parent->WindowHandle(), place);
  const bool fits = place.Left >= 0 && place.Top >= 0 && place.Width() <= inner->Width() &&
                    place.Height() <= inner->Height();
  return fits ? place : TRect{};
}

}  // namespace

void TcxMirroredScrollBars::CreateFor(TWinControl* inner) {
  Inherited::Create();
  inner_ = inner;
}

void TcxMirroredScrollBars::Destroy() {
  Free(horizontal_.Get());
  Free(vertical_.Get());
}

TcxScrollBar* TcxMirroredScrollBars::MakeBar(TScrollBarKind kind, TcxLookAndFeel* lookAndFeel) {
  auto* bar = New<TcxScrollBar>(nullptr);
  bar->SetKind(kind);
  bar->SetVisible(false);
  bar->SetTabStop(false);
  bar->SetCtl3D(false);
  bar->LookAndFeel()->SetMasterLookAndFeel(lookAndFeel);
  bar->OnScroll = TScrollEvent::Of<&TcxMirroredScrollBars::Scroll>(this);
  return bar;
}

// As if the native bar had been used; the position becomes what the control made of it.
void TcxMirroredScrollBars::Scroll(TObject* sender, TScrollCode code, int& position) {
  constexpr ScrollCode codes[] = {SB_LINEUP,   SB_LINEDOWN,      SB_PAGEUP,
                                  SB_PAGEDOWN, SB_THUMBPOSITION, SB_THUMBTRACK,
                                  SB_TOP,      SB_BOTTOM,        SB_ENDSCROLL};
  const HWND window = inner_->WindowHandle();
  if (!window) return;
  const ScrollBarId id = IdOf(static_cast<TcxScrollBar*>(sender)->Kind());
  SendMessage(window, id == SB_HORZ ? WM_HSCROLL : WM_VSCROLL, ScrollParam(codes[code], position));
  position = GetScrollPos(window, id);
}

// --- Following the native bars ---

bool TcxMirroredScrollBars::NeedsSyncAfter(const TMessage& message) {
  switch (message.Msg) {
    case WM_SETREDRAW:
      redrawLocked_ = message.WParam == 0;
      return true;
    case WM_DESTROY:
      redrawLocked_ = false;
      return false;
    case WM_NCCALCSIZE:
    case WM_WINDOWPOSCHANGED:
    case WM_HSCROLL:
    case WM_VSCROLL:
    case WM_MOUSEWHEEL:
    case WM_KEYDOWN:
    case WM_CHAR:
    case WM_CUT:
    case WM_CLEAR:
    case WM_UNDO:
    case WM_TIMER:  // the selection is drawn beyond the edge
    case WM_SETTEXT:
    case WM_SETFONT:
    case CM_WININICHANGE:
    case EM_SETSEL:
    case EM_REPLACESEL:
    case EM_UNDO:
    case EM_LINESCROLL:
    case EM_SCROLLCARET:
    case LB_ADDSTRING:
    case LB_INSERTSTRING:
    case LB_DELETESTRING:
    case LB_RESETCONTENT:
    case LB_SETCOUNT:
    case LB_SETCURSEL:
    case LB_SETHORIZONTALEXTENT:
    case LB_SETTOPINDEX:
    case LB_SETCARETINDEX:
      return true;
    default:
      return false;
  }
}

void TcxMirroredScrollBars::Sync(TcxLookAndFeel* lookAndFeel) {
  if (syncing_ || redrawLocked_ || inner_->IsIn(csDestroying)) return;
  const ScopedValue syncing(syncing_, true);
  SyncBar(sbHorizontal, lookAndFeel);
  if (!IsDying()) SyncBar(sbVertical, lookAndFeel);
  if (IsDying()) return;
  const TRect corner = Corner();
  if (corner == corner_) return;
  corner_ = corner;
  PaintCorner();
}

void TcxMirroredScrollBars::SyncBar(TScrollBarKind kind, TcxLookAndFeel* lookAndFeel) {
  ObjectLink<TcxScrollBar>& bar = kind == sbHorizontal ? horizontal_ : vertical_;
  const TRect place = PlaceOfNativeBar(inner_, kind);
  if (place.IsEmpty()) return bar ? bar->SetVisible(false) : void();

  if (!bar) bar = MakeBar(kind, lookAndFeel);
  const TScrollInfo range = GetScrollInfo(inner_->WindowHandle(), IdOf(kind));
  bar->SetParent(inner_->Parent());
  bar->SetBoundsRect(place);
  bar->SetScrollParameters(0, range.Max, range.Pos, std::min(range.Page, range.Max));
  if (!bar) return;
  // A new position has enabled it.
  bar->SetEnabled(inner_->Parent()->Enabled());
  if (bar->Visible()) return;
  bar->SetVisible(true);
  bar->BringToFront();
}

// --- The corner ---

TRect TcxMirroredScrollBars::Corner() const {
  if (!horizontal_ || !vertical_ || !horizontal_->Visible() || !vertical_->Visible() ||
      !inner_->HandleAllocated())
    return {};
  TPoint corner{vertical_->Left(), horizontal_->Top()};
  MapWindowPoints(vertical_->Parent()->WindowHandle(), {}, corner);
  const TRect window = GetWindowRect(inner_->WindowHandle());
  return Bounds(corner.X - window.Left, corner.Y - window.Top, vertical_->Width(),
                horizontal_->Height());
}

void TcxMirroredScrollBars::PaintCorner(HDC dc) {
  if (corner_.IsEmpty() || !vertical_ || !inner_->HandleAllocated()) return;
  const HDC own = dc ? HDC() : GetWindowDC(inner_->WindowHandle());
  FillRectWithSolidColor(dc ? dc : own, corner_,
                         vertical_->GetPainter()->DefaultSizeGripAreaColor());
  if (own) ReleaseDC(inner_->WindowHandle(), own);
}
