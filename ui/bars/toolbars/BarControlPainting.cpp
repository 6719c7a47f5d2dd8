#include "BarDrawing.h"
#include "BarItemsLayout.h"
#include "Edges.h"
#include "Guards.h"
#include "Living.h"
#include "MessageLoop.h"
#include "SavedClip.h"
#include "SharedCanvases.h"
#include "TCustomdxBarControl.h"
#include "TFont.h"
#include "TdxBarDesignController.h"
#include "TdxBarItem.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarPainter.h"
#include "TdxDockControl.h"
#include "TdxFader.h"
#include "WindowPainting.h"

// How a bar window has its items painted.

TcxCanvas* TCustomdxBarControl::BarCanvas() {
  if (HandleAllocated()) {
    Free(screenCanvas_);
    return canvas_;
  }
  if (!screenCanvas_) screenCanvas_ = New<TcxScreenCanvas>();
  screenCanvas_->CanvasFont()->Assign(Font());
  return screenCanvas_;
}

TdxBarPainter* TCustomdxBarControl::GetPainter() {
  if (painter_) return painter_;
  if (ParentBar()) return ParentBar()->GetPainter();
  // A dock that ends has no manager any more.
  const bool hasDock = dockControl_ && dockControl_->BarManager();
  return hasDock ? dockControl_->GetPainter() : BarManager()->DefaultPainter();
}

void TCustomdxBarControl::SetPainter(TdxBarPainter* value) {
  Free(painter_);
  painter_ = value;
}

void TCustomdxBarControl::PainterChanged() {
  if (!HandleAllocated()) return;
  CalcFontMetrics();
  RecalcAll();
  if (!HandleAllocated()) return;
  // The frame has other widths, also where the size stays.
  RefreshFrame(WindowHandle());
  // Fields on it, too: the ground shows at the corners of their frames.
  RedrawWindow(WindowHandle(), nullptr, {},
               RDW_INVALIDATE | RDW_ERASE | RDW_FRAME | RDW_ALLCHILDREN);
}

void TCustomdxBarControl::Paint() {
  DrawItems();
}

void TCustomdxBarControl::DrawItems() {
  TcxCanvas* canvas = BarCanvas();
  TRect dirty;
  GetClipBox(canvas->CanvasHandle(), dirty);
  for (TdxBarItemControl* control : Living(viewInfo_->ItemControls())) {
    const TRect bounds = control->Bounds();
    if (TRect seen; !IntersectRect(seen, bounds, dirty) || !canvas->IsRectVisible(bounds)) continue;
    if (CanDrawItem(control)) PaintItem(canvas, control);
    canvas->ExcludeRectFromClip(bounds);
  }
}

bool TCustomdxBarControl::CanDrawItem(TdxBarItemControl* control) {
  return control && !IsDying() && !isPaintingItem_ && !IsUpdateLocked() && control->Item() &&
         viewInfo_->Contains(control);
}

void TCustomdxBarControl::PaintItem(TcxCanvas* canvas, TdxBarItemControl* control) {
  const ScopedValue painting(isPaintingItem_, true);
  itemBackgroundBrush_ = GetGroundOf(control);
  DrawItem(control, canvas, control->Bounds());
}

void TCustomdxBarControl::DrawItem(TdxBarItemControl* control, TcxCanvas* canvas,
                                   const TRect& rect) {
  const SavedClip clip(canvas->CanvasHandle());
  canvas->IntersectClipWithRect(rect);
  control->Paint(canvas, rect, GetPaintTypeOf(control));
  if (IsDying()) Abort();
  const TdxBarDesignController* designer = GetBarDesignController();
  if (!IsCustomizing() || !designer->IsSelected(control->ItemLink())) return;
  if (designer->Selection().size() == 1)
    FrameRectInColor(canvas->CanvasHandle(), rect, clWindowText);
  else
    DrawFocusRect(canvas->CanvasHandle(), rect);
}

void TCustomdxBarControl::RepaintItemControl(TdxBarItemControl* control) {
  if (!HandleAllocated()) return;
  const TRect rect = GetItemRect(control);
  InvalidateRect(WindowHandle(), &rect, false);
}

void TCustomdxBarControl::RepaintNonClient() {
  if (!HandleAllocated()) return;
  SendMessage(WindowHandle(), WM_NCPAINT);
  Invalidate();
}

HBRUSH TCustomdxBarControl::GetBackgroundBrush() {
  return GetPainter()->GetBarBackgroundBrush(this);
}
HBRUSH TCustomdxBarControl::GetDownBrush() {
  return GetPainter()->GetDownItemBrush(this);
}
HBRUSH TCustomdxBarControl::GetNormalBrush() {
  return GetPainter()->GetNormalItemBrush(this);
}
HBRUSH TCustomdxBarControl::GetSelectedBrush() {
  return GetPainter()->GetSelectedItemBrush(this);
}

bool TCustomdxBarControl::HasDockBackground() {
  return dockControl_ && dockControl_->HasBackground();
}
bool TCustomdxBarControl::HasDockBackgroundBitmap() {
  return HasNonEmptyGlyph(GetBackgroundBitmap()) ||
         (dockControl_ && dockControl_->HasBackgroundBitmap());
}

TdxFader* TCustomdxBarControl::GetFader() {
  return GlobalFader();
}
