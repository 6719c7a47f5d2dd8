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
  using Colors = PainterColors;
  static constexpr std::pair<TColor (Colors::*)(), TColor (Colors::*)()> colors[] = {
      {&Colors::DefaultContentEvenColor, &Colors::DefaultContentTextColor},
      {&Colors::DefaultContentOddColor, &Colors::DefaultContentTextColor},
      {&Colors::DefaultHeaderColor, &Colors::DefaultHeaderTextColor},
      {&Colors::DefaultInactiveColor, &Colors::DefaultInactiveTextColor},
      {&Colors::DefaultSelectionColor, &Colors::DefaultSelectionTextColor},
  };
  PainterColors* painter = view->Grid()->GetPainter().operator->();
  const auto& [ground, text] = colors[index];
  params.Font = view->Grid()->Font();
  params.Color = (painter->*ground)();
  params.TextColor = (painter->*text)();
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
