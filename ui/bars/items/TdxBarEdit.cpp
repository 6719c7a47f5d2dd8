#include "TdxBarEdit.h"

#include <algorithm>

#include "Published.h"
#include "Store.h"
#include "TcxStyle.h"
#include "TdxBarItemLink.h"
#include "TdxBarItemLinks.h"
#include "TdxBarPainter.h"

std::span<const Published> TdxCustomBarEdit::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Glyph),
      PROPERTY(ImageIndex)
          .Default(-1)
          .Stored<&TdxCustomBarEdit::IsOwn<&TActionLink::IsImageIndexLinked>>(),
      PROPERTY(ShowCaption).Default(false),
      PROPERTY(Width).Default(kDefaultWidth),
      MEMBER(OnClick),
  };
  return items;
}

std::span<const Published> TdxBarEdit::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(MaxLength).Default(0),
      PROPERTY(ReadOnly).Default(false),
      PROPERTY(StyleEdit),
      PROPERTY(Text),
  };
  return items;
}

void TdxCustomBarEdit::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetWidth(kDefaultWidth);
}

void TdxCustomBarEdit::SetWidth(int value) {
  if (value > 0) Inherited::SetWidth(value);
}

// On a bar its letter shows only with the caption.
bool TdxCustomBarEdit::IsLinkEnabled(TdxBarItemLink* link) {
  return Inherited::IsLinkEnabled(link) && (ShowCaption() || link->Owner()->IsMenuLinks());
}

void TdxBarEdit::SetMaxLength(int value) {
  if (Store(maxLength_, std::max(value, 0))) UpdateLinkControls();
}
void TdxBarEdit::SetReadOnly(bool value) {
  if (Store(readOnly_, value)) UpdateLinkControls();
}

void TdxBarEdit::ExecuteClick() {
  Inherited::ExecuteClick();
  if (!IsDying() && !OnClick && !ReadOnly()) ShowDialog();
}

void TdxBarEdit::DrawCustomizingEdit(TdxBarItemControl* control, TcxCanvas* canvas,
                                     const TRect& rect) {
  control->GetPainter()->DrawComboListItem(canvas, rect, Text(), true);
}
