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

void TcxGridOptionsBehavior::Assign(TPersistent* source) {
  const auto* other = Cast<TcxGridOptionsBehavior>(source);
  if (!other) return Inherited::Assign(source);
  SetGoToNextCellOnEnter(other->goToNextCellOnEnter_);
  SetImmediateEditor(other->immediateEditor_);
  SetNavigatorHints(other->navigatorHints_);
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

void TcxGridOptionsData::Assign(TPersistent* source) {
  const auto* other = Cast<TcxGridOptionsData>(source);
  if (!other) return Inherited::Assign(source);
  SetEditing(other->editing_);
  SetInserting(other->inserting_);
  SetDeleting(other->deleting_);
  SetDeletingConfirmation(other->deletingConfirmation_);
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

void TcxGridOptionsView::Assign(TPersistent* source) {
  const auto* other = Cast<TcxGridOptionsView>(source);
  if (!other) return Inherited::Assign(source);
  SetColumnAutoWidth(other->columnAutoWidth_);
  SetGridLineColor(other->gridLineColor_);
  SetIndicator(other->indicator_);
  SetNavigator(other->navigator_);
}

void TcxGridOptionsView::SetNavigator(bool value) {
  if (!Store(navigator_, value)) return;
  // There is less room for the rows, and for the scroll bar beside them.
  if (auto* view = Cast<TcxGridTableView>(GetOwner()); view && view->Grid())
    view->Grid()->RoomChanged();
}
