#include "Updates.h"

#include <ranges>

#include "Caret.h"
#include "MessageLoop.h"
#include "Messages.h"
#include "Placement.h"
#include "Stacking.h"
#include "Surface.h"
#include "VisibleArea.h"

namespace {

PixelRegion WaitingArea(const GuiWindow& window) {
  return Moved(*window.update, window.ScreenOrigin());
}

PixelRegion Within(PixelRegion area, const TRect& rect) {
  area.Intersect(rect);
  return area;
}

bool IsSeeThrough(const GuiWindow& window) {
  return window.exStyle & WS_EX_TRANSPARENT && !window.IsTopLevel();
}

void MarkParents(GuiWindow& window) {
  for (GuiWindow* above = window.parent; above; above = above->parent) {
    above->updateBelow = true;
    above->paintedChildren = 0;
  }
}

void InvalidateTree(GuiWindow& window, const PixelRegion& area, bool erase, Children children) {
  if (!window.Has(WS_VISIBLE) || !area.Meets(window.ScreenRect())) return;
  PixelRegion part = area;
  part.Intersect(window.ScreenRect());
  PixelRegion own = Moved(part, -window.ScreenOrigin());
  if (window.update)
    window.update->Unite(own);
  else
    window.update = std::move(own);
  window.erase |= erase;
  MarkParents(window);
  if (children == Children::None || window.children.empty()) return;
  const bool all = children == Children::All || !window.Has(WS_CLIPCHILDREN);
  part.Intersect(window.ClientScreenRect());
  TRect bounds = part.Bounds();
  OffsetRect(bounds, -window.ClientScreenOrigin());
  for (GuiWindow* child : window.ChildrenIn(bounds)) {
    // This window paints over all that is in them, however they paint themselves. It paints right
    // through a see-through one in any case.
    if (all || IsSeeThrough(*child))
      InvalidateTree(*child, part, erase, Children::All);
    else if (child->showsGround)
      InvalidateTree(*child, Within(part, child->ClientScreenRect()), true, Children::AsStyled);
  }
}

void InvalidateBelow(GuiWindow& window, const PixelRegion& area) {
  PixelRegion part = area;
  part.Intersect(PaintableArea(window, false));
  if (part.IsEmpty()) return;
  InvalidateTree(*window.parent, part, true, Children::None);
  const std::vector<GuiWindow*> siblings = window.parent->ChildrenIn(window.rect);
  const auto self = std::ranges::find(siblings, &window);
  for (GuiWindow* below : std::ranges::subrange(self, siblings.end()) | std::views::drop(1))
    InvalidateTree(*below, part, true, Children::All);
}

// Paints that nobody can see are forgotten: what uncovers them asks again.
bool HasVisibleUpdate(GuiWindow& window) {
  if (!window.update) return false;
  PixelRegion visible = WaitingArea(window);
  visible.Intersect(PaintableArea(window, false));
  if (!visible.IsEmpty()) return true;
  window.ForgetUpdate();
  return false;
}

GuiWindow* Next(GuiWindow& window) {
  if (!window.IsDesktop()) {
    if (!window.Has(WS_VISIBLE) || window.redrawOff) return nullptr;
    if (HasVisibleUpdate(window)) return &window;
  }
  if (!window.updateBelow) return nullptr;
  // Goes on where it stopped.
  for (int& painted = window.paintedChildren; painted < std::ssize(window.children); ++painted)
    if (GuiWindow* next = Next(*window.children[static_cast<std::size_t>(painted)])) return next;
  window.updateBelow = false;
  return nullptr;
}

// What the window is still to paint itself: its children have their own parts.
PixelRegion OwnWaitingArea(const GuiWindow& window) {
  PixelRegion area = WaitingArea(window);
  if (!window.Has(WS_CLIPCHILDREN)) return area;
  for (const GuiWindow* child : window.children)
    if (child->Has(WS_VISIBLE) && !child->redrawOff && !IsSeeThrough(*child))
      area.Subtract(Within(PixelRegion(child->ScreenRect()), window.ClientScreenRect()));
  return area;
}

void CollectUnpainted(const GuiWindow& window, PixelRegion& unpainted) {
  if (!window.Has(WS_VISIBLE) || window.redrawOff) return;
  if (window.update) unpainted.Unite(OwnWaitingArea(window));
  if (!window.updateBelow) return;
  for (const GuiWindow* child : window.children) CollectUnpainted(*child, unpainted);
}

}  // namespace

void InvalidateSeeThroughAbove(GuiWindow& window, const PixelRegion& area) {
  for (GuiWindow* child = &window; !child->IsTopLevel() && !child->IsDesktop();
       child = child->parent)
    for (GuiWindow* above : child->SiblingsAbove(child->rect))
      if (IsSeeThrough(*above)) InvalidateTree(*above, area, true, Children::All);
}

void Invalidate(GuiWindow& window, const PixelRegion& area, bool erase, Children children) {
  if (area.IsEmpty() || !window.IsShown()) return;
  InvalidateTree(window, area, erase, children);
  InvalidateSeeThroughAbove(window, area);
  if (erase && IsSeeThrough(window)) InvalidateBelow(window, area);
}

PixelRegion WaitingPaintOver(const GuiWindow& window) {
  PixelRegion area;
  for (const GuiWindow* above = &window; !above->IsTopLevel();) {
    above = above->parent;
    if (above->update && !above->Has(WS_CLIPCHILDREN)) area.Unite(WaitingArea(*above));
  }
  return area;
}

void Validate(GuiWindow& window, const PixelRegion& area, Children children) {
  if (window.update) {
    window.update->Subtract(Moved(area, -window.ScreenOrigin()));
    if (window.update->IsEmpty()) window.ForgetUpdate();
  }
  if (children == Children::None || (children == Children::AsStyled && window.Has(WS_CLIPCHILDREN)))
    return;
  for (GuiWindow* child : window.children) Validate(*child, area, children);
}

GuiWindow* NextToPaint() {
  return Next(DesktopWindow());
}

GuiWindow* NextToPaint(GuiWindow& within) {
  return within.IsShown() ? Next(within) : nullptr;
}

void PaintNow(GuiWindow& window) {
  const auto painting = CausedBy(Cause::Program);
  window.paintBegun = false;
  SendMessage(window.handle, WM_PAINT);
  if (!window.paintBegun) window.ForgetUpdate();
}

void PresentAll() {
  PutCaretBack();
  CutOutWhatIsCovered();
  for (GuiWindow* window : DesktopWindow().children) {
    if (!window->surface || !window->surface->HasChanges() || !window->Has(WS_VISIBLE)) continue;
    PixelRegion unpainted;
    CollectUnpainted(*window, unpainted);
    if (window->keyPixel && unpainted.IsEmpty()) CutOutKeyPixels(*window);
    window->surface->Present(unpainted);
  }
}
