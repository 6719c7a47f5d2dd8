#include "TChart.h"

#include "ControlItems.h"
#include "Published.h"
#include "TPopupMenu.h"

std::span<const Published> TChart::PublishedItems() {
  static constexpr auto items = WithWindowItems<TChart>({
      PROPERTY(AutoSize).Default(false),
      PROPERTY(DockSite).Default(false),
      MEMBER(Locked).Default(false),
      PROPERTY(ParentColor).Default(true),
      MEMBER(UseDockManager).Default(true),
      MEMBER(OnCanResize),
      MEMBER(OnConstrainedResize),
      MEMBER(OnZoom),
      MEMBER(OnUndoZoom),
      MEMBER(OnScroll),
      MEMBER(OnDockDrop),
      MEMBER(OnDockOver),
      MEMBER(OnGetSiteInfo),
      MEMBER(OnUnDock),
      MEMBER(OnMouseWheelDown),
      MEMBER(OnMouseWheelUp),
      MEMBER(OnResize),
  });
  return items;
}

void TChart::SetBounds(int left, int top, int width, int height) {
  const MessageScope memory;  // handlers may free it
  if (!IsIn(csLoading) && (width != Width() || height != Height())) AskForSize(width, height);
  Inherited::SetBounds(left, top, width, height);
}

void TChart::AskForSize(int& width, int& height) {
  if (OnCanResize) {
    bool allow = true;
    int newWidth = width;
    int newHeight = height;
    OnCanResize(this, newWidth, newHeight, allow);
    if (IsDying()) return;
    width = allow ? newWidth : Width();
    height = allow ? newHeight : Height();
  }
  if (!OnConstrainedResize) return;
  int minWidth = Constraints()->MinWidth();
  int minHeight = Constraints()->MinHeight();
  int maxWidth = Constraints()->MaxWidth();
  int maxHeight = Constraints()->MaxHeight();
  OnConstrainedResize(this, minWidth, minHeight, maxWidth, maxHeight);
  if (maxWidth > 0) width = std::min(width, maxWidth);
  if (maxHeight > 0) height = std::min(height, maxHeight);
  width = std::max(width, minWidth);
  height = std::max(height, minHeight);
}
