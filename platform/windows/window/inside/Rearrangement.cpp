#include "Rearrangement.h"

#include "Caret.h"
#include "Updates.h"
#include "VisibleArea.h"

namespace {

TPoint SurfaceOrigin(GuiWindow& window) {
  const Surface* surface = window.TopLevel()->surface.get();
  return surface ? surface->Corner() : TPoint();
}

}  // namespace

Rearrangement::Rearrangement(GuiWindow& window)
    : window_(window), parent_(window.parent), before_(Look()) {
  if (const Surface* surface = window.TopLevel()->surface.get())
    TakeCaretAway(*surface, PixelRegion(surface->Area()));
}

Rearrangement::Picture Rearrangement::Look() const {
  const TPoint origin = SurfaceOrigin(window_);
  Picture picture;
  picture.area = Moved(VisibleArea(window_), -origin);
  picture.rect = window_.ScreenRect();
  OffsetRect(picture.rect, -origin);
  picture.client = window_.client;
  OffsetRect(picture.client, picture.rect.Left, picture.rect.Top);
  picture.shared = !picture.area.IsEmpty() && SharesPixels(window_);
  return picture;
}

void Rearrangement::End(bool keepPixels) {
  const Picture now = Look();
  const bool seeThrough = window_.exStyle & WS_EX_TRANSPARENT;
  if (!window_.IsTopLevel() && window_.parent == parent_) {
    PixelRegion uncovered = before_.area;
    if (!seeThrough) uncovered.Subtract(now.area);
    UncoverOthers(uncovered);
  }
  if (!now.area.IsEmpty()) RepaintWindow(now, keepPixels && !before_.shared && !now.shared);
}

void Rearrangement::UncoverOthers(const PixelRegion& uncovered) {
  if (uncovered.IsEmpty()) return;
  Invalidate(*parent_, Moved(uncovered, SurfaceOrigin(*parent_)), true, Children::All);
}

void Rearrangement::RepaintWindow(const Picture& now, bool keepPixels) {
  const bool sameSize =
      before_.rect.Width() == now.rect.Width() && before_.rect.Height() == now.rect.Height();
  const bool sameFrame =
      sameSize && before_.client.Left - before_.rect.Left == now.client.Left - now.rect.Left &&
      before_.client.Width() == now.client.Width() &&
      before_.client.Height() == now.client.Height();
  const TPoint by{now.client.Left - before_.client.Left, now.client.Top - before_.client.Top};
  const TPoint origin = SurfaceOrigin(window_);
  PixelRegion kept;
  if (keepPixels) {
    kept = before_.area;
    if (!sameFrame) kept.Intersect(before_.client);
    kept.Offset(by);
    if (!sameFrame) kept.Intersect(now.client);
    kept.Intersect(now.area);
    kept.Subtract(Moved(WaitingPaintOver(window_), -origin));
    if (Surface* surface = window_.TopLevel()->surface.get())
      surface->MovePixels(Moved(kept, origin), by);
  }
  PixelRegion fresh = now.area;
  fresh.Subtract(kept);
  Invalidate(window_, Moved(fresh, origin), true, Children::All);

  const bool wider = before_.client.Width() != now.client.Width();
  const bool higher = before_.client.Height() != now.client.Height();
  if ((wider && window_.classStyle & CS_HREDRAW) || (higher && window_.classStyle & CS_VREDRAW))
    Invalidate(window_, Moved(PixelRegion(now.client), origin), true, Children::AsStyled);
}
