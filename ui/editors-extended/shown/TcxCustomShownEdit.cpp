#include "TcxCustomShownEdit.h"

#include "Published.h"
#include "TScreen.h"

std::span<const Published> TcxCustomShownEdit::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Align).Default(alNone),
      PROPERTY(Anchors).Default(TAnchors{akLeft, akTop}),
      PROPERTY(AutoSize).Default(true),
      MEMBER(Constraints),
      PROPERTY(DragCursor).Names(kCursorNames).Default(crDrag),
      PROPERTY(DragKind).Default(dkDrag),
      PROPERTY(DragMode).Default(dmManual),
      PROPERTY(Enabled).Default(true),
      PROPERTY(ParentColor).Default(true),
      PROPERTY(ParentFont).Default(true),
      PROPERTY(ParentShowHint).Default(true),
      PROPERTY(PopupMenu),
      PROPERTY(ShowHint).Stored<&ThisClass::IsShowHintStored>(),
      PROPERTY(Style),
      PROPERTY(StyleDisabled),
      PROPERTY(StyleFocused),
      PROPERTY(StyleHot),
      PROPERTY(TabOrder),
      PROPERTY(Transparent).Default(false),
      PROPERTY(Visible).Default(true),
      MEMBER(OnClick),
      MEMBER(OnContextPopup),
      MEMBER(OnDblClick),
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
  return items;
}

void TcxCustomShownEdit::Initialize() {
  Inherited::Initialize();
  SetControlStyle(ControlStyle() - TControlStyle{csCaptureMouse});
  SetBounds(Left(), Top(), 121, 21);
}
