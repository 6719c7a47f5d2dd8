#include "TcxEditButtons.h"

#include "CopyPublished.h"
#include "InOneUpdate.h"
#include "Published.h"
#include "TBitmap.h"
#include "TcxCustomEditProperties.h"

std::span<const Published> TcxEditButton::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Caption),
      PROPERTY(ContentAlignment).Default(taCenter),
      PROPERTY(Default).Default(false),
      PROPERTY(Enabled).Default(true),
      PROPERTY(Glyph).Stored<&TcxEditButton::HasGlyph>(),
      PROPERTY(Hint),
      PROPERTY(Kind).Default(bkDown),
      PROPERTY(LeftAlignment).Default(false),
      PROPERTY(Stretchable).Default(true),
      MEMBER(Tag).Default(0),
      PROPERTY(Visible).Default(true),
      PROPERTY(Width).Default(0),
  };
  return items;
}

void TcxEditButton::Assign(TPersistent* source) {
  auto* other = Cast<TcxEditButton>(source);
  if (!other) return Inherited::Assign(source);
  const auto copy = [&] {
    CopyPublished(this, other);
    SetTextColor(other->textColor_);
  };
  Collection() ? InOneUpdate(Collection(), copy) : copy();
}

void TcxEditButton::SetCaption(const std::string& value) {
  if (!Store(caption_, value)) return;
  visibleCaption_.clear();
  for (std::size_t i = 0; i < value.size(); ++i) {
    if (value[i] != '&')
      visibleCaption_ += value[i];
    else if (++i == value.size())
      visibleCaption_ += '_';
    else
      visibleCaption_ += value[i];
  }
  Changed(false);
}

void TcxEditButton::SetDefault(bool value) {
  if (!Store(default_, value)) return;
  if (value && Collection())
    for (int i = 0; i < Collection()->Count(); ++i)
      if (auto* other = static_cast<TcxEditButton*>(Collection()->Item(i)); other != this)
        other->default_ = false;
  Changed(value);
}

// --- Collection ---

void TcxEditButtons::Create(TPersistent* owner, ClassRef<TcxEditButton> buttonClass) {
  owner_ = owner;
  Inherited::Create(buttonClass);
}

int TcxEditButtons::VisibleCount() const {
  int count = 0;
  for (int i = 0; i < Count(); ++i) count += Items(i)->Visible();
  return count;
}

int TcxEditButtons::DefaultButtonIndex() const {
  for (int i = 0; i < Count(); ++i)
    if (Items(i)->Default()) return i;
  return -1;
}
