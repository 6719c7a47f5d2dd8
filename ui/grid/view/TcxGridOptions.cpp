#include "TcxGridOptions.h"

#include "Published.h"
#include "TcxGrid.h"
#include "TcxGridTableView.h"

void TcxGridOptions::Changed() {
  if (auto* view = Cast<TcxGridTableView>(GetOwner())) view->LayoutChanged();
}

std::span<const Published> TcxGridOptionsBehavior::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(GoToNextCellOnEnter).Default(false),
      PROPERTY(ImmediateEditor).Default(true),
      PROPERTY(NavigatorHints).Default(true),
  };
  return items;
}

std::span<const Published> TcxGridOptionsData::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Deleting).Default(true),
      PROPERTY(DeletingConfirmation).Default(true),
      PROPERTY(Editing).Default(true),
      PROPERTY(Inserting).Default(true),
  };
  return items;
}

std::span<const Published> TcxGridOptionsView::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(ColumnAutoWidth).Default(false),
      PROPERTY(GridLineColor).Names(kColorNames).Default(clDefault),
      PROPERTY(Indicator).Default(false),
      PROPERTY(Navigator).Default(false),
  };
  return items;
}

void TcxGridOptionsView::SetNavigator(bool value) {
  if (!Store(navigator_, value)) return;
  // There is less room for the rows, and for the scroll bar beside them.
  if (auto* view = Cast<TcxGridTableView>(GetOwner()); view && view->Grid())
    view->Grid()->RoomChanged();
}
