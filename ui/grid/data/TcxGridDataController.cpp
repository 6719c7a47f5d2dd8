#include "TcxGridDataController.h"

#include "Guards.h"
#include "Input.h"
#include "Published.h"
#include "TCustomForm.h"
#include "TcxDataFilterCriteria.h"
#include "TcxDataSummary.h"
#include "TcxGrid.h"
#include "TcxGridColumn.h"
#include "TcxGridSummaryItems.h"
#include "TcxGridTableView.h"
#include "Text.h"

std::span<const Published> TcxGridDataController::PublishedItems() {
  static constexpr Published items[] = {
      Property<&ThisClass::FilterCriteria>("Filter"),
      PROPERTY(Options).Default(TcxDataControllerOptions{
          dcoAssignGroupingValues, dcoAssignMasterDetailKeys, dcoSaveExpanding}),
      Property<&ThisClass::SummaryPart>("Summary"),
      MEMBER(OnAfterCancel),
      MEMBER(OnAfterDelete),
      MEMBER(OnAfterInsert),
      MEMBER(OnAfterPost),
      MEMBER(OnBeforeCancel),
      MEMBER(OnBeforeDelete),
      MEMBER(OnBeforeInsert),
      MEMBER(OnBeforePost),
      MEMBER(OnNewRecord),
      MEMBER(OnCompare),
      MEMBER(OnDataChanged),
      MEMBER(OnDetailCollapsing),
      MEMBER(OnDetailCollapsed),
      MEMBER(OnDetailExpanding),
      MEMBER(OnDetailExpanded),
      PROPERTY(OnFilterRecord),
      MEMBER(OnGroupingChanged),
      MEMBER(OnRecordChanged),
      MEMBER(OnSortingChanged),
  };
  return items;
}

TcxGridTableView* TcxGridDataController::GridView() const {
  return static_cast<TcxGridTableView*>(const_cast<TcxGridDataController*>(this)->GetOwner());
}

bool TcxGridDataController::IsGroupOpen(TcxRowIndex row) {
  return Info().Groups().Group(Groups().GetGroupIndexOfRow(row)).Expanded;
}

void TcxGridDataController::BeginFullUpdate() {
  GridView()->BeginUpdate();
  Inherited::BeginFullUpdate();
}

void TcxGridDataController::EndFullUpdate() {
  const ObjectLink view(GridView());
  Finally([&] { Inherited::EndFullUpdate(); },
          [&] {
            if (view) view->EndUpdate();
          });
}

TObject* TcxGridDataController::GetItem(int index) {
  return index >= 0 && index < GridView()->ColumnCount() ? GridView()->Columns(index) : nullptr;
}

int TcxGridDataController::GetItemID(TObject* item) {
  return GridView()->IndexOfColumn(static_cast<TcxGridColumn*>(item));
}

std::string TcxGridDataController::GetDisplayText(int record, int item) {
  TcxCustomEditProperties* properties = GridView()->Columns(item)->GetProperties();
  return properties->GetDisplayText(GetShownValue(record, item), true, true);
}

Variant TcxGridDataController::GetShownValue(int record, int item) {
  const Variant value = GetValue(record, item);
  if (!IsProviderMode() || value.IsArray()) return value;
  const std::string text = Inherited::GetDisplayText(record, item);
  if (text == value.ToText()) return value;
  const auto shows = [&](const std::string& any) {
    TcxCustomEditProperties* properties = GridView()->Columns(item)->GetProperties();
    return AnsiSameText(properties->GetDisplayText(any, true, true), any);
  };
  // A check box or a list of pictures shows no text, not even an empty one.
  return shows("?") && shows(text) ? Variant(text) : value;
}

bool TcxGridDataController::IsItemSortByDisplayText(int, bool byDefault) const {
  return byDefault && Options().Has(dcoSortByDisplayText);
}

std::string TcxGridDataController::GetFilterItemCaption(TObject* item) {
  return static_cast<TcxGridColumn*>(item)->Caption();
}

void TcxGridDataController::UpdateItemValueType(TObject* item) {
  static_cast<TcxGridColumn*>(item)->DataBinding()->Follow(GetItemValueTypeClass(GetItemID(item)));
}

bool TcxGridDataController::FocusItem(int item) {
  return GridView()->Controller().FocusColumn(item);
}

void TcxGridDataController::UpdateEditorValues() {
  GridView()->Controller().Editing().TakeValue();
}

void TcxGridDataController::RecordsLeave(int first, int count) {
  GridView()->Controller().RecordsLeave(first, count);
}

void TcxGridDataController::RecordsMoved(const std::function<int(int)>& newIndex) {
  GridView()->Controller().RecordsMoved(newIndex);
  GridView()->ViewInfo().RecordsMoved(newIndex);
}

void TcxGridDataController::RecordFound(int record) {
  GridView()->Controller().RecordFound(record);
}

bool TcxGridDataController::IsFilledIn() {
  const TcxGridController& controller = GridView()->Controller();
  // He may be on his way to a command, or to a field beside the table.
  if (controller.Editing().IsTaking()) return true;
  return HasKeyboard() && (controller.Editing().IsTypedIn() || controller.IsEntering());
}

// Who looks something up in another program, or reads a message, comes back and goes on.
bool TcxGridDataController::HasKeyboard() {
  TcxGrid* grid = GridView()->Grid();
  // A form that is just being shown has nobody yet.
  if (!grid || !IsWindowVisible(grid->WindowHandle())) return false;
  // Nor has one in which somebody only arrives, from a field that tells what was entered there.
  const bool isEntered = grid->ControlState().Has(csFocusing);
  if (isEntered && !GridView()->Controller().Editing().IsOpen()) return false;
  const TCustomForm* form = GetParentForm(grid);
  if (grid->IsFocused() || !form) return grid->IsFocused();
  const bool isAway = !GetFocus() || !IsWindowEnabled(form->WindowHandle());
  return isAway && grid->ContainsControl(form->ActiveControl());
}

bool TcxGridDataController::IsNewRecordAwaited() {
  TcxGrid* grid = GridView()->Grid();
  if (GetEditState() != Set{desInserting} || !grid) return false;
  const bool isInField = SendMessage(GetFocus(), WM_GETDLGCODE) & DLGC_HASSETSEL;
  return isInField || grid->IsFocused();
}

bool TcxGridDataController::IsEditorTelling() {
  const TcxCustomEdit* edit = GridView()->Controller().Editing().Edit();
  return edit && edit->IsTelling();
}

void TcxGridDataController::PrepareFocusChange() {
  GridView()->Controller().Editing().Finish();
}

ClassRef<TcxDataSummaryItem> TcxGridDataController::GetSummaryItemClass() {
  return TcxGridSummaryItem::Class();
}

ClassRef<TcxDataSummaryGroupItemLink> TcxGridDataController::GetSummaryLinkClass() {
  return TcxGridSummaryGroupItemLink::Class();
}
