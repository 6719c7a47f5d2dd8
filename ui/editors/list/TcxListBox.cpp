#include "TcxListBox.h"

#include "Published.h"
#include "TStrings.h"

std::span<const Published> TcxListBox::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Align).Default(alNone),
      PROPERTY(Anchors).Default(TAnchors{akLeft, akTop}),
      PROPERTY(AutoComplete).Default(true),
      PROPERTY(AutoCompleteDelay).Default(500),
      PROPERTY(BiDiMode).Stored<&TcxListBox::IsBiDiModeStored>(),
      PROPERTY(Columns).Default(0),
      MEMBER(Constraints),
      PROPERTY(DragCursor).Default(crDrag),
      PROPERTY(DragKind).Default(dkDrag),
      PROPERTY(DragMode).Default(dmManual),
      PROPERTY(Enabled).Default(true),
      PROPERTY(ExtendedSelect).Default(true),
      PROPERTY(IntegralHeight).Default(false),
      PROPERTY(ItemHeight).Default(16),
      PROPERTY(Items),
      PROPERTY(ListStyle).Default(lbStandard),
      PROPERTY(MultiSelect).Default(false),
      PROPERTY(ParentBiDiMode).Default(true),
      PROPERTY(ParentColor).Default(false),
      PROPERTY(ParentFont).Default(true),
      PROPERTY(ParentShowHint).Default(true),
      PROPERTY(PopupMenu),
      PROPERTY(ReadOnly).Default(false),
      PROPERTY(ScrollWidth).Default(0),
      PROPERTY(ShowHint).Stored<&TcxListBox::IsShowHintStored>(),
      PROPERTY(Sorted).Default(false),
      PROPERTY(Style),
      PROPERTY(StyleDisabled),
      PROPERTY(StyleFocused),
      PROPERTY(StyleHot),
      PROPERTY(TabOrder).Default(-1),
      PROPERTY(TabStop).Default(true),
      PROPERTY(TabWidth).Default(0),
      PROPERTY(Visible).Default(true),
      MEMBER(OnClick),
      MEMBER(OnContextPopup),
      PROPERTY(OnData),
      PROPERTY(OnDataFind),
      PROPERTY(OnDataObject),
      MEMBER(OnDblClick),
      MEMBER(OnDragDrop),
      MEMBER(OnDragOver),
      MEMBER(OnDrawItem),
      MEMBER(OnEndDock),
      MEMBER(OnEndDrag),
      MEMBER(OnEnter),
      MEMBER(OnExit),
      MEMBER(OnKeyDown),
      MEMBER(OnKeyPress),
      MEMBER(OnKeyUp),
      MEMBER(OnMeasureItem),
      MEMBER(OnMouseDown),
      MEMBER(OnMouseMove),
      MEMBER(OnMouseUp),
      MEMBER(OnStartDock),
      MEMBER(OnStartDrag),
  };
  return items;
}

void TcxListBox::SetItems(TStrings* value) {
  InnerListBox()->SetItems(value);
  DataChange();
}

bool TcxListBox::DrawItemByEvent(TcxCanvas* canvas, int index, TOwnerDrawState state,
                                 const TRect& rect) {
  OnDrawItem(this, canvas, index, rect, state);
  return static_cast<bool>(OnDrawItem);
}
