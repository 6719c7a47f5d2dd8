#include "TcxCustomShownEdit.h"

#include "EditorItems.h"

std::span<const Published> TcxCustomShownEdit::PublishedItems() {
  static constexpr auto items = WithEditorItems({
      PROPERTY(AutoSize).Default(true),
      PROPERTY(ParentColor).Default(true),
      PROPERTY(Transparent).Default(false),
      MEMBER(OnDblClick),
  });
  return items;
}

void TcxCustomShownEdit::Initialize() {
  Inherited::Initialize();
  SetControlStyle(ControlStyle() - TControlStyle{csCaptureMouse});
  SetBounds(Left(), Top(), 121, 21);
}
