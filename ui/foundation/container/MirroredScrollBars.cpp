#include "MirroredScrollBars.h"

#include "Gradients.h"
#include "LibraryMessages.h"
#include "MessageLoop.h"
#include "Messages.h"
#include "ObjectLink.h"
#include "ScrollBars.h"
#include "TcxContainer.h"
#include "TcxControlScrollBar.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "WindowPainting.h"

namespace {

ScrollBarId IdOf(const TcxScrollBar* bar) {
  return bar->Kind() == sbHorizontal ? SB_HORZ : SB_VERT;
}

}  // namespace

void MirrorScrollBar(TcxScrollBar* bar, TWinControl* inner, TWinControl* frame, TSize room) {
  TScrollBarInfo info;
  const int object = bar->Kind() == sbHorizontal ? OBJID_HSCROLL : OBJID_VSCROLL;
  const bool shows = frame && inner->HandleAllocated() && frame->HandleAllocated() &&
                     GetScrollBarInfo(inner->WindowHandle(), object, info) &&
                     !(info.State & STATE_SYSTEM_INVISIBLE);
  TRect place = info.ScrollBar;
  if (shows) MapWindowPoints({}, frame->WindowHandle(), place);
  if (!shows || place.IsEmpty() || place.Left < 0 || place.Top < 0 || place.Width() > room.cx ||
      place.Height() > room.cy)
    return bar->SetVisible(false);

  TScrollInfo range;
  GetScrollInfo(inner->WindowHandle(), IdOf(bar), range);
  const ObjectLink alive(bar);
  bar->SetParent(frame);
  bar->SetBoundsRect(place);
  bar->SetScrollParameters(range.Min, std::max(range.Max, range.Min), range.Pos,
                           std::clamp(range.Page, 0, std::max(range.Max - range.Min, 0)));
  if (!alive) return;
  // A new position has enabled it.
  bar->SetEnabled(frame->Enabled() && !(info.State & STATE_SYSTEM_UNAVAILABLE));
  bar->SetCtl3D(false);
  if (bar->Visible()) return;
  bar->SetVisible(true);
  bar->BringToFront();
}

void ScrollMirroredControl(TWinControl* inner, const TcxScrollBar* bar, TScrollCode code,
                           int& position) {
  constexpr ScrollCode codes[] = {SB_LINEUP,   SB_LINEDOWN,      SB_PAGEUP,
                                  SB_PAGEDOWN, SB_THUMBPOSITION, SB_THUMBTRACK,
                                  SB_TOP,      SB_BOTTOM,        SB_ENDSCROLL};
  const HWND window = inner->WindowHandle();
  if (!window) return;
  const ScrollBarId id = IdOf(bar);
  SendMessage(window, id == SB_HORZ ? WM_HSCROLL : WM_VSCROLL, ScrollParam(codes[code], position));
  position = GetScrollPos(window, id);
}

TRect GetSizeGripCorner(TWinControl* inner, const TcxScrollBar* horizontal,
                        const TcxScrollBar* vertical) {
  if (!horizontal || !vertical || !horizontal->Visible() || !vertical->Visible() ||
      !inner->HandleAllocated())
    return {};
  TPoint corner{vertical->Left(), horizontal->Top()};
  MapWindowPoints(vertical->Parent()->WindowHandle(), {}, corner);
  const TRect window = GetWindowRect(inner->WindowHandle());
  return Bounds(corner.X - window.Left, corner.Y - window.Top, vertical->Width(),
                horizontal->Height());
}

void PaintSizeGripCorner(TWinControl* inner, const TRect& corner, TcxPainterClass painter, HDC dc) {
  if (corner.IsEmpty() || !inner->HandleAllocated()) return;
  const HDC own = dc ? HDC() : GetWindowDC(inner->WindowHandle());
  FillRectWithSolidColor(dc ? dc : own, corner, painter->DefaultSizeGripAreaColor());
  if (own) ReleaseDC(inner->WindowHandle(), own);
}

// --- A container's bars ---

void TcxContainer::UpdateScrollBars() {
  // The native bars decide, not the content.
  if (InnerControl())
    AdjustScrollBars();
  else
    Inherited::UpdateScrollBars();
}

void TcxContainer::AdjustScrollBars() {
  if (!InnerControl() || !HScrollBar() || IsDestroying() || !HandleAllocated()) return;
  const ObjectLink alive(this);
  const TSize room{Width(), Height()};
  MirrorScrollBar(HScrollBar(), InnerControl(), this, room);
  if (alive && InnerControl()) MirrorScrollBar(VScrollBar(), InnerControl(), this, room);
  if (!alive || !InnerControl()) return;
  const TRect corner = GetSizeGripCorner(InnerControl(), HScrollBar(), VScrollBar());
  if (corner == sizeGripCorner_) return;
  sizeGripCorner_ = corner;
  if (!corner.IsEmpty()) SendMessage(InnerControl()->WindowHandle(), WM_NCPAINT, 1);
}

void TcxContainer::PostAdjustScrollBars() {
  if (!IsDestroying() && HandleAllocated() && InnerControl())
    PostMessage(WindowHandle(), CXM_ADJUSTSCROLLBARS);
}
