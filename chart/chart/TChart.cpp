#include "TChart.h"

#include "Published.h"
#include "TPopupMenu.h"

std::span<const Published> TChart::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Align).Default(alNone),
      PROPERTY(Anchors).Default(TAnchors{akLeft, akTop}),
      PROPERTY(AutoSize).Default(false),
      MEMBER(Constraints),
      PROPERTY(DockSite).Default(false),
      PROPERTY(DragCursor).Default(crDrag),
      PROPERTY(DragKind).Default(dkDrag),
      PROPERTY(DragMode).Default(dmManual),
      PROPERTY(Enabled).Default(true),
      MEMBER(Locked).Default(false),
      PROPERTY(ParentColor).Default(true),
      PROPERTY(ParentShowHint).Default(true),
      PROPERTY(PopupMenu),
      PROPERTY(ShowHint).Stored<&TChart::IsShowHintStored>(),
      MEMBER(UseDockManager).Default(true),
      PROPERTY(Visible).Default(true),
      MEMBER(OnZoom),
      MEMBER(OnUndoZoom),
      MEMBER(OnScroll),
      MEMBER(OnClick),
      MEMBER(OnContextPopup),
      MEMBER(OnDblClick),
      MEMBER(OnDockDrop),
      MEMBER(OnDockOver),
      MEMBER(OnDragDrop),
      MEMBER(OnDragOver),
      MEMBER(OnEndDock),
      MEMBER(OnEndDrag),
      MEMBER(OnGetSiteInfo),
      MEMBER(OnStartDock),
      MEMBER(OnStartDrag),
      MEMBER(OnUnDock),
      MEMBER(OnEnter),
      MEMBER(OnExit),
      MEMBER(OnKeyDown),
      MEMBER(OnKeyPress),
      MEMBER(OnKeyUp),
      MEMBER(OnMouseDown),
      MEMBER(OnMouseMove),
      MEMBER(OnMouseUp),
      MEMBER(OnMouseWheel),
      MEMBER(OnMouseWheelDown),
      MEMBER(OnMouseWheelUp),
      MEMBER(OnResize),
  };
  return items;
}
