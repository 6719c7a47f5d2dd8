#include "TChart.h"

#include "Published.h"
#include "TPopupMenu.h"

std::span<const Published> TChart::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Align).Default(alNone),
      PROPERTY(Anchors).Default(TAnchors{akLeft, akTop}),
      PROPERTY(AutoSize).Default(false),
      MEMBER(Constraints),
      PROPERTY(DragCursor).Default(crDrag),
      PROPERTY(DragKind).Default(dkDrag),
      PROPERTY(DragMode).Default(dmManual),
      PROPERTY(Enabled).Default(true),
      PROPERTY(ParentColor).Default(true),
      PROPERTY(ParentShowHint).Default(true),
      PROPERTY(PopupMenu),
      PROPERTY(ShowHint).Stored<&TChart::IsShowHintStored>(),
      PROPERTY(Visible).Default(true),
      MEMBER(OnZoom),
      MEMBER(OnUndoZoom),
      MEMBER(OnScroll),
      MEMBER(OnClick),
      MEMBER(OnContextPopup),
      MEMBER(OnDblClick),
      MEMBER(OnDragDrop),
      MEMBER(OnDragOver),
      MEMBER(OnEndDrag),
      MEMBER(OnStartDrag),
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
