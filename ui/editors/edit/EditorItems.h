#pragma once

#include <algorithm>
#include <array>

#include "Published.h"
#include "TScreen.h"
#include "TcxCustomEdit.h"

// What editors have in common, and the published items of one kind among them: properties in the
// order of their names, then events.
template <std::size_t N>
constexpr auto WithEditorItems(const Published (&own)[N]) {
  using ThisClass = TcxCustomEdit;
  const Published common[] = {
      PROPERTY(Align).Default(alNone),
      PROPERTY(Anchors).Default(TAnchors{akLeft, akTop}),
      MEMBER(Constraints),
      PROPERTY(DragCursor).Names(kCursorNames).Default(crDrag),
      PROPERTY(DragKind).Default(dkDrag),
      PROPERTY(DragMode).Default(dmManual),
      PROPERTY(Enabled).Default(true),
      PROPERTY(ParentFont).Default(true),
      PROPERTY(ParentShowHint).Default(true),
      PROPERTY(PopupMenu),
      PROPERTY(ShowHint)
          .Stored<[](TObject& edit) { return !static_cast<TControl&>(edit).ParentShowHint(); }>(),
      PROPERTY(Style),
      PROPERTY(StyleDisabled),
      PROPERTY(StyleFocused),
      PROPERTY(StyleHot),
      PROPERTY(TabOrder),
      PROPERTY(Visible).Default(true),
      MEMBER(OnClick),
      MEMBER(OnContextPopup),
      MEMBER(OnDragDrop),
      MEMBER(OnDragOver),
      MEMBER(OnEndDock),
      MEMBER(OnEndDrag),
      MEMBER(OnEnter),
      MEMBER(OnExit),
      MEMBER(OnKeyDown),
      MEMBER(OnKeyPress),
      MEMBER(OnKeyUp),
      MEMBER(OnMouseDown),
      MEMBER(OnMouseEnter),
      MEMBER(OnMouseLeave),
      MEMBER(OnMouseMove),
      MEMBER(OnMouseUp),
      MEMBER(OnStartDock),
      MEMBER(OnStartDrag),
  };
  const auto comesBefore = [](const Published& a, const Published& b) {
    const bool isEvent = a.kind == PropertyKind::Event;
    return isEvent == (b.kind == PropertyKind::Event) ? a.name < b.name : !isEvent;
  };
  std::array<Published, N + std::size(common)> all;
  std::ranges::merge(common, own, all.begin(), comesBefore);
  return all;
}
