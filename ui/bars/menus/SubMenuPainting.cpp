#include "Gradients.h"
#include "MenuAnimation.h"
#include "MenuScrolling.h"
#include "TBitmap.h"
#include "TdxBarBackgrounds.h"
#include "TdxBarManager.h"
#include "TdxBarPainter.h"
#include "TdxBarPopupMenu.h"
#include "TdxBarSubMenuControl.h"
#include "cxGeometry.h"

// How a menu paints itself and what is around its items.

void TdxBarSubMenuControl::Paint() {
  const HDC dc = BarCanvas()->CanvasHandle();
  if (animation_->PaintFrame(dc)) return;
  DrawMenuBackground(dc, ClientRect());
  DrawMenuBorder(dc);
  PaintSideBar();
  PaintContent();
}

void TdxBarSubMenuControl::PaintSideBar() {
  auto* owner = Supports<IdxBarSubMenuOwner>(GetLinksOwnerObject());
  if (!owner || owner->GetBarSize() == 0) return;
  const TRect border = GetBorderSizes();
  const int margin = GetPainter()->GetSubMenuItemsMargin();
  const TRect band{border.Left + margin, border.Top + margin,
                   border.Left + margin + owner->GetBarSize(),
                   ClientHeight() - border.Bottom - margin};
  const ScopedState state(BarCanvas());
  if (BarManager()->IsDesigning())
    return FillRectWithGradient(BarCanvas()->CanvasHandle(), band, clBlack, clBlue, false);
  owner->DoPaintBar(BarCanvas()->Canvas(), band);
  if (IsDying()) Abort();
}

void TdxBarSubMenuControl::PaintContent() {
  TcxCanvas* canvas = BarCanvas();
  if (scrolling_->HasMoreAbove()) GetPainter()->DrawSubMenuScrollButton(this, canvas, false);
  if (scrolling_->HasMoreBelow()) GetPainter()->DrawSubMenuScrollButton(this, canvas, true);
  if (HasMark()) GetPainter()->DrawSubMenuMark(this, GetMarkRect(), MarkState() == msHot);
  for (const auto& separator : ViewInfo()->Separators())
    GetPainter()->DrawSubMenuSeparator(this, separator.control, canvas, separator.rect);
  DrawItems();
}

void TdxBarSubMenuControl::DrawMenuBackground(HDC dc, const TRect& rect) {
  GetPainter()->FillSubMenuBackground(
      this, {.dc = dc, .rect = rect, .brush = GetPainter()->GetSubMenuBackgroundBrush(this)});
}

void TdxBarSubMenuControl::DrawBackground(HDC dc, const TRect& rect, HBRUSH brush, TColor color) {
  GetPainter()->FillSubMenuBackground(this,
                                      {.dc = dc, .rect = rect, .brush = brush, .color = color});
}

void TdxBarSubMenuControl::DrawItem(TdxBarItemControl* control, TcxCanvas* canvas,
                                    const TRect& rect) {
  if (rect.IsEmpty()) return;
  GetPainter()->DrawSubMenuItemFrame(this, control, canvas->CanvasHandle(), rect);
  Inherited::DrawItem(control, canvas, rect);
}

void TdxBarSubMenuControl::DrawMenuBorder(HDC dc) {
  GetPainter()->DrawSubMenuBorder(this, dc, ClientRect());
  GetPainter()->DrawSubMenuClientFrame(this, dc, RectInsideMargins(ClientRect(), GetBorderSizes()),
                                       GetBackgroundBrush());
}

HBRUSH TdxBarSubMenuControl::GetBackgroundBrush() {
  return GetPainter()->GetSubMenuBackgroundBrush(this);
}

HBRUSH TdxBarSubMenuControl::GetGroundOf(TdxBarItemControl* control) {
  return control->IsNonRecent() && !GetPainter()->HasOwnNonRecentBackground()
             ? lightBrush_
             : GetPainter()->GetSubMenuItemBackgroundBrush(this);
}

TBitmap* TdxBarSubMenuControl::GetBackgroundBitmap() {
  const auto* popup = Cast<TdxBarCustomPopupMenu>(GetLinksOwnerObject());
  if (popup && HasNonEmptyGlyph(popup->BackgroundBitmap())) return popup->BackgroundBitmap();
  return BarManager()->Backgrounds()->SubMenu();
}
