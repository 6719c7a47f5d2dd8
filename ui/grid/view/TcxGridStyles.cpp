#include "TcxGridStyles.h"

#include "Published.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "TcxGrid.h"
#include "TcxGridColumn.h"
#include "TcxGridTableView.h"

std::span<const Published> TcxGridTableViewStyles::PublishedItems() {
  using T = ThisClass;
  static constexpr Published items[] = {
      Property<&T::Part<gsContentEven>, &T::SetPart<gsContentEven>>("ContentEven"),
      Property<&T::Part<gsContentOdd>, &T::SetPart<gsContentOdd>>("ContentOdd"),
      Property<&T::Part<gsHeader>, &T::SetPart<gsHeader>>("Header"),
      Property<&T::Part<gsInactive>, &T::SetPart<gsInactive>>("Inactive"),
      Property<&T::Part<gsSelection>, &T::SetPart<gsSelection>>("Selection"),
      PROPERTY(StyleSheet),
  };
  return items;
}

void TcxGridTableViewStyles::GetDefaultViewParameters(int index, TObject* data,
                                                      TcxViewParameters& params) {
  Inherited::GetDefaultViewParameters(index, data, params);
  const auto* view = Cast<TcxGridTableView>(GetOwner());
  if (!view || !view->Grid()) return;
  const TcxPainterClass painter = view->Grid()->GetPainter();
  params.Font = view->Grid()->Font();
  switch (index) {
    case gsContentEven:
      params.Color = painter->DefaultContentEvenColor();
      params.TextColor = painter->DefaultContentTextColor();
      break;
    case gsContentOdd:
      params.Color = painter->DefaultContentOddColor();
      params.TextColor = painter->DefaultContentTextColor();
      break;
    case gsHeader:
      params.Color = painter->DefaultHeaderColor();
      params.TextColor = painter->DefaultHeaderTextColor();
      break;
    case gsInactive:
      params.Color = painter->DefaultInactiveColor();
      params.TextColor = painter->DefaultInactiveTextColor();
      break;
    case gsSelection:
      params.Color = painter->DefaultSelectionColor();
      params.TextColor = painter->DefaultSelectionTextColor();
      break;
  }
}

void TcxGridTableViewStyles::Changed(int) {
  if (auto* view = Cast<TcxGridTableView>(GetOwner())) view->LayoutChanged();
}

std::span<const Published> TcxGridColumnStyles::PublishedItems() {
  static constexpr Published items[] = {
      Property<&ThisClass::Part<0>, &ThisClass::SetPart<0>>("Content")};
  return items;
}

// The row's.
void TcxGridColumnStyles::GetDefaultViewParameters(int index, TObject* data,
                                                   TcxViewParameters& params) {
  Inherited::GetDefaultViewParameters(index, data, params);
  const auto* column = Cast<TcxGridColumn>(GetOwner());
  if (!column || !column->GridView()) return;
  const auto* record = Cast<TcxCustomGridRecord>(data);
  const bool isOdd = record && record->RowPosition % 2 != 0;
  params =
      column->GridView()->Styles()->GetViewParameters(isOdd ? gsContentOdd : gsContentEven, data);
}

void TcxGridColumnStyles::Changed(int) {
  if (auto* column = Cast<TcxGridColumn>(GetOwner())) column->Changed();
}

std::span<const Published> TcxGridTableViewStyleSheet::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(Styles)};
  return items;
}
