#include "TcxGridLevel.h"

#include "Published.h"
#include "TcxGrid.h"
#include "TcxGridTableView.h"

std::span<const Published> TcxGridLevel::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(GridView)};
  return items;
}

void TcxGridLevel::Destroy() {
  if (Control()) Control()->RemoveChildComponent(this);
}

void TcxGridLevel::SetGridView(TcxGridTableView* value) {
  if (gridView_ == value) return;
  const Alive alive(this);
  // What is being edited there is not lost.
  if (gridView_ && !gridView_->IsDestroying()) gridView_->Controller().Editing().Finish();
  if (!alive) return;
  if (gridView_) gridView_->RemoveFreeNotification(this);
  gridView_ = value;
  if (gridView_) gridView_->FreeNotification(this);
  TellGrid();
}

void TcxGridLevel::SetControl(TcxControl* value) {
  Inherited::SetControl(value);
  TellGrid();
}

void TcxGridLevel::Notification(TComponent* component, TOperation operation) {
  Inherited::Notification(component, operation);
  if (operation == opRemove && component == gridView_) SetGridView(nullptr);
}

void TcxGridLevel::TellGrid() {
  if (auto* grid = static_cast<TcxGrid*>(Control())) grid->ShowView();
}
