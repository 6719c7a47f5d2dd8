#include "TcxGridSummaryItems.h"

#include "Published.h"
#include "TcxGridColumn.h"

std::span<const Published> TcxGridSummaryItem::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(Column), PROPERTY(Sorted).Default(false)};
  return items;
}

TcxGridColumn* TcxGridSummaryItem::Column() const {
  return Cast<TcxGridColumn>(GetItemLink());
}

void TcxGridSummaryItem::SetColumn(TcxGridColumn* value) {
  SetItemLink(value);
}

std::span<const Published> TcxGridSummaryGroupItemLink::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(Column)};
  return items;
}

TcxGridColumn* TcxGridSummaryGroupItemLink::Column() const {
  return Cast<TcxGridColumn>(GetItemLink());
}

void TcxGridSummaryGroupItemLink::SetColumn(TcxGridColumn* value) {
  SetItemLink(value);
}
