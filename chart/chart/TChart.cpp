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
      MEMBER(OnZoom),
      MEMBER(OnUndoZoom),
      MEMBER(OnScroll),
      MEMBER(OnDockDrop),
      MEMBER(OnDockOver),
      MEMBER(OnGetSiteInfo),
      MEMBER(OnUnDock),
      MEMBER(OnMouseWheel),
      MEMBER(OnMouseWheelDown),
      MEMBER(OnMouseWheelUp),
      MEMBER(OnResize),
  });
  return items;
}
