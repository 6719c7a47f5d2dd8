#include "TdxBarMRUListItem.h"

#include <algorithm>

#include "InOneUpdate.h"
#include "Published.h"
#include "Store.h"
#include "TdxBarManager.h"
#include "TextMeasuring.h"

std::span<const Published> TdxBarMRUListItem::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(MaxItemCount).Default(5),
                                        MEMBER(RemoveItemOnClick).Default(false)};
  return items;
}

void TdxBarMRUListItem::SetMaxItemCount(int value) {
  if (!Store(maxItemCount_, std::max(value, 0)) || maxItemCount_ == 0) return;
  InOneUpdate(Items(), [this] {
    while (Items()->Count() > maxItemCount_) Items()->Delete(Items()->Count() - 1);
  });
}

void TdxBarMRUListItem::RemoveItem(const std::string& text, TObject* object) {
  const int index = text.empty() ? Items()->IndexOfObject(object) : Items()->IndexOf(text);
  if (index >= 0) Items()->Delete(index);
}

std::string TdxBarMRUListItem::FormatItemText(const std::string& text) {
  constexpr int kWidth = 300;
  return ShortenTextWithEllipsis(Inherited::FormatItemText(text), kWidth, EllipsisPlace::Path);
}

void TdxBarMRUListItem::Click() {
  const Alive alive(this);
  const int clicked = ItemIndex();
  const std::string former = Items()->Text();
  Inherited::Click();
  if (!alive || !RemoveItemOnClick || GetActiveLink() || BarManager()->IsCustomizingOrDesigning())
    return;
  // The handler may have moved the document that it opened to the top.
  if (clicked >= 0 && clicked < Items()->Count() && Items()->Text() == former)
    Items()->Delete(clicked);
  if (alive) SetItemIndex(-1);
}
