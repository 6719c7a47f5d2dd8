#include "TcxGridTableView.h"

#include <algorithm>

#include "Cause.h"
#include "ComponentNames.h"
#include "Guards.h"
#include "IndexIn.h"
#include "Input.h"
#include "MessageLoop.h"
#include "Published.h"
#include "TcxGrid.h"
#include "TcxGridColumn.h"

std::span<const Published> TcxGridTableView::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(DataController),       PROPERTY(OptionsBehavior), PROPERTY(OptionsData),
      PROPERTY(OptionsView),          PROPERTY(Styles),          PROPERTY(NavigatorButtons),
      MEMBER(OnFocusedRecordChanged),
  };
  return items;
}

void TcxGridTableView::Create(TComponent* owner) {
  Inherited::Create(owner);
  dataController_ = New<TcxGridDataController>(this);
  dataController_->ControlNotifyHandler =
      TcxControlNotifyEvent::Of<&TcxGridTableView::DataControllerNotifies>(this);
  optionsBehavior_ = New<TcxGridOptionsBehavior>(&TcxGridOptionsBehavior::CreateOwned, this);
  optionsData_ = New<TcxGridOptionsData>(&TcxGridOptionsData::CreateOwned, this);
  optionsView_ = New<TcxGridOptionsView>(&TcxGridOptionsView::CreateOwned, this);
  styles_ = New<TcxGridTableViewStyles>(&TcxGridTableViewStyles::CreateOwned, this);
  formerRecord_ = New<TcxCustomGridRecord>();
  focusedRecord_ = New<TcxCustomGridRecord>();
  controller_.Start();
  navigator_.Start();
}

void TcxGridTableView::Destroy() {
  controller_.Editing().FreeEditors();
  if (TcxGrid* grid = Grid()) grid->RemoveChildComponent(this);
  while (!columns_.empty()) {
    TcxGridColumn* last = columns_.back();
    if (last->IsDying())  // a handler of its end frees the view
      columns_.pop_back();
    else
      Free(last);
  }
  dataController_->ControlNotifyHandler = {};
}

void TcxGridTableView::FreeParts() {
  navigator_.Stop();
  controller_.Stop();
  Free(focusedRecord_);
  Free(formerRecord_);
  Free(styles_);
  Free(optionsView_);
  Free(optionsData_);
  Free(optionsBehavior_);
  Free(dataController_);
}

void TcxGridTableView::Loaded() {
  Inherited::Loaded();
  dataController_->Loaded();
  LayoutChanged();
}

void TcxGridTableView::SetName(const std::string& value) {
  const std::string old = Name();
  Inherited::SetName(value);
  RenameSubComponents(
      this, Owner(), value, [this](int i) { return columns_[i]; }, ColumnCount(), old);
}

TcxGrid* TcxGridTableView::Grid() const {
  return static_cast<TcxGrid*>(Control());
}

void TcxGridTableView::SetControl(TcxControl* value) {
  if (value != Control()) {
    controller_.Editing().FreeEditors();
    viewInfo_.DropCells();  // one may be under the mouse
  }
  Inherited::SetControl(value);
}

void TcxGridTableView::GetChildren(ChildWriter& write, TComponent* root) {
  Inherited::GetChildren(write, root);
  for (TcxGridColumn* column : columns_)
    if (column->Owner() == root) write.Child(column);
}

// --- Columns ---

TcxGridColumn* TcxGridTableView::CreateColumn() {
  auto* column = New<TcxGridColumn>(Owner());
  column->SetGridView(this);
  return column;
}

void TcxGridTableView::AddColumn(TcxGridColumn* column) {
  columns_.push_back(column);
  dataController_->AddItem(column);
  LayoutChanged();
}

void TcxGridTableView::RemoveColumn(TcxGridColumn* column) {
  const MessageScope scope;
  const auto leave = [&] {
    // A handler may have given it other properties while its editor was opened.
    TcxCustomEditProperties* const properties = column->GetProperties();
    TcxGridEditing& editing = controller_.Editing();
    if (editing.Column() == column) editing.Close();
    editing.PropertiesGo(properties);
  };
  const auto remove = [&] {
    if (!dataController_) return;  // a handler has freed the view
    const int index = IndexOfColumn(column);
    controller_.ColumnRemoved(index);
    viewInfo_.DropCells();
    std::erase(columns_, column);
    dataController_->RemoveItemAt(index);
  };
  Finally(leave, [&] { Finally(remove, [&] { LayoutChanged(); }); });
}

int TcxGridTableView::IndexOfColumn(const TcxGridColumn* column) const {
  return IndexIn(columns_, column);
}

// --- Editing, for code ---

// Who types in a cell goes on there: posting hears of his text.
void TcxGridTableView::FinishEditing() {
  const Alive alive(this);
  TcxGridEditing& editing = controller_.Editing();
  if (!editing.IsOpen() || !editing.Edit()->HasFocus()) editing.Finish();
  if (alive) dataController_->PostIfEditing();
}

void TcxGridTableView::CancelEditing() {
  const Alive alive(this);
  controller_.Editing().Cancel();
  if (alive && dataController_->IsEditing()) dataController_->Cancel();
}

// --- What has changed ---

void TcxGridTableView::LayoutChanged(bool leavesView) {
  layoutPending_ = true;
  TcxGrid* grid = Grid();
  if (IsLocked() || !grid || grid->ActiveView() != this || grid->IsDestroying() || IsDestroying())
    return;
  const Alive alive(this);
  layoutPending_ = false;
  navigator_.MakeDirty();
  TcxGridEditing& editing = controller_.Editing();
  const bool wasInSight = editing.IsInSight() && !leavesView;
  const bool wasRowInSight = viewInfo_.IsRowInView(focusedRow_);
  const TcxRowIndex row = dataController_->GetFocusedRowIndex();
  viewInfo_.Calculate();
  grid->UpdateScrollBars();
  if (wasInSight && editing.IsOpen())
    viewInfo_.MakeCellVisible(row, editing.Column()->Index());
  else if (wasRowInSight && row != focusedRow_)
    viewInfo_.MakeRowVisible(row);
  focusedRow_ = row;
  viewInfo_.InvalidateAll();
  editing.Place();
  if (alive) navigator_.StateChanged();
}

void TcxGridTableView::EndUpdate() {
  if (updateCount_ == 0 || --updateCount_ > 0) return;
  if (layoutPending_)
    LayoutChanged();
  else if (Grid())
    Grid()->UpdateScrollBars();
}

TcxCustomGridRecord* TcxGridTableView::FocusedRecord() const {
  focusedRecord_->RecordIndex = dataController_->GetFocusedRecordIndex();
  focusedRecord_->RowPosition = dataController_->GetFocusedRowIndex();
  // Nobody has chosen the first record of a group by going to the group.
  const bool isOnGroup = dataController_->IsGroupRow(focusedRecord_->RowPosition);
  return focusedRecord_->RecordIndex >= 0 && !isOnGroup ? focusedRecord_ : nullptr;
}

bool TcxGridTableView::CanDeleteRecord() {
  return optionsData_->Deleting() && dataController_->GetFocusedRowIndex() >= 0 &&
         dataController_->GetEditOperations().Has(deoDelete);
}

bool TcxGridTableView::CanEditRecord() {
  const TcxRowIndex row = dataController_->GetFocusedRowIndex();
  return row >= 0 && !dataController_->IsGroupRow(row) && dataController_->CanModify() &&
         HasEditableColumn();
}

bool TcxGridTableView::HasEditableColumn() const {
  return std::ranges::any_of(
      columns_, [](TcxGridColumn* column) { return column->CanEdit() && !column->IsHidden(); });
}

bool TcxGridTableView::CanInsertRecord() {
  return optionsData_->Inserting() && dataController_->CanModify();
}

void TcxGridTableView::DataControllerNotifies(TcxCustomDataController*,
                                              const TcxUpdateControlInfo& info) {
  if (IsDestroying()) return;
  const Alive alive(this);
  Finally([&] { Follow(info); },
          [&] {
            if (alive) navigator_.StateChanged();
          });
}

void TcxGridTableView::Follow(const TcxUpdateControlInfo& info) {
  if (auto* data = dynamic_cast<const TcxDataChangedInfo*>(&info)) return DataChanged(*data);
  if (auto* row = dynamic_cast<const TcxFocusedRowChangedInfo*>(&info))
    return FocusedRowChanged(*row);
  if (auto* record = dynamic_cast<const TcxFocusedRecordChangedInfo*>(&info))
    return TellFocusedRecord(*record);
  if (auto* selection = dynamic_cast<const TcxSelectionChangedInfo*>(&info)) {
    for (const TcxRowIndex row : selection->RowIndexes) viewInfo_.InvalidateRow(row);
    if (selection->RowIndexes.empty()) viewInfo_.InvalidateAll();
  } else if (dynamic_cast<const TcxUpdateRecordInfo*>(&info)) {
    viewInfo_.InvalidateIndicator(dataController_->GetFocusedRowIndex());
  } else if (dynamic_cast<const TcxLayoutChangedInfo*>(&info)) {
    DataChanged({});
  }
}

void TcxGridTableView::DataChanged(const TcxDataChangedInfo& info) {
  controller_.Editing().DataChanged(info);
  // What somebody changes stays in sight, also where others come and go. Who only reads stays where
  // he is when the program's values move the row.
  const TcxRowIndex row = dataController_->GetFocusedRowIndex();
  const bool isRead = PresentCause() == Cause::Program && !controller_.IsBeingFilledIn();
  const bool leavesView = isRead && std::abs(row - focusedRow_) > info.Shift;
  if (leavesView) focusedRow_ = row;
  const bool isOne =
      info.Kind == TcxDataChangeKind::Value || info.Kind == TcxDataChangeKind::Record;
  if (isOne && !viewInfo_.HaveRowsMoved()) {
    viewInfo_.InvalidateRecord(info.RecordIndex, info.ItemIndex);
    if (info.RecordIndex == dataController_->GetFocusedRecordIndex())
      controller_.Editing().LoadValue();
    return;
  }
  const Alive alive(this);
  LayoutChanged(leavesView);
  if (alive) controller_.Editing().LoadValue();
  if (alive) FollowGroups();
}

// A focus that stays in its row is not told, though a group may have taken that or given it back.
void TcxGridTableView::FollowGroups() {
  const TcxRecordIndex record = dataController_->GetFocusedRecordIndex();
  const TcxRowIndex row = dataController_->GetFocusedRowIndex();
  const bool isSame = record == toldFocus_.FocusedRecordIndex;
  if (!isSame || record < 0 || dataController_->IsGroupRow(row) == isOnGroup_) return;
  TcxFocusedRecordChangedInfo info;
  info.FocusedRecordIndex = info.PrevFocusedRecordIndex = record;
  info.FocusedRowIndex = info.PrevFocusedRowIndex = row;
  TellFocusedRecord(info);
}

void TcxGridTableView::FocusedRowChanged(const TcxFocusedRowChangedInfo& info) {
  if (!Grid()) return;
  viewInfo_.InvalidateRow(info.PrevFocusedRowIndex);
  // One that has only moved with others stays in sight or out of it.
  if (info.FocusedRowIndex != focusedRow_) viewInfo_.MakeRowVisible(info.FocusedRowIndex);
  focusedRow_ = info.FocusedRowIndex;
  viewInfo_.InvalidateRow(info.FocusedRowIndex);
  controller_.Editing().Place();
}

void TcxGridTableView::TellFocusedRecord(const TcxFocusedRecordChangedInfo& info) {
  const Alive alive(this);
  // Its value is taken over already, or its record has gone. One that has only moved or come back
  // keeps it, and so does one whose editor was opened before this could be told.
  const bool isOnGroup = !FocusedRecord() && info.FocusedRecordIndex >= 0;
  const bool isOther = info.PrevFocusedRecordIndex != info.FocusedRecordIndex ||
                       info.FocusedRecordIndex < 0 || isOnGroup != isOnGroup_;
  if (isOther && !controller_.Editing().IsFor(info.FocusedRecordIndex))
    controller_.Editing().Close();
  if (!alive) return;
  // One that is back, or takes the place of a gone one, leaves people where they read.
  const bool isThere = info.HasOtherValues || (info.PrevFocusedRecordIndex < 0 &&
                                               info.FocusedRowIndex == info.PrevFocusedRowIndex);
  if (isOther && Grid() && !isThere) viewInfo_.MakeRowVisible(info.FocusedRowIndex);
  formerRecord_->RecordIndex = info.PrevFocusedRecordIndex;
  formerRecord_->RowPosition = info.PrevFocusedRowIndex;
  if (isOther) controller_.RecordEntered(info.PrevFocusedRecordIndex);
  if (!alive) return;
  const int told = std::exchange(toldFocus_, info).FocusedRecordIndex;
  TcxCustomGridRecord* record = FocusedRecord();
  const bool wasOnGroup = std::exchange(isOnGroup_, !record && info.FocusedRecordIndex >= 0);
  // Its row has moved: the program knows it by its number.
  if (!isOther && !info.HasOtherValues && told == info.FocusedRecordIndex) return;
  const bool isFormerKnown = formerRecord_->RecordIndex >= 0 && !wasOnGroup;
  OnFocusedRecordChanged(this, isFormerKnown ? formerRecord_ : nullptr, record,
                         info.NewItemRowFocusingChanged);
}
