#include "TcxGridController.h"

#include "Cause.h"
#include "Clipboard.h"
#include "EventLoop.h"
#include "Format.h"
#include "GridStrings.h"
#include "InputRoutines.h"
#include "Keys.h"
#include "KeysInOrder.h"
#include "MessageBox.h"
#include "MessageLoop.h"
#include "NavigatorStrings.h"
#include "Numbers.h"
#include "TcxCheckBoxProperties.h"
#include "TcxCurrencyEdit.h"
#include "TcxCustomDropDownEdit.h"
#include "TcxDataFilterCriteria.h"
#include "TcxGrid.h"
#include "TcxGridColumn.h"
#include "TcxGridTableView.h"
#include "VariantTexts.h"
#include "cxVariants.h"

namespace {

constexpr char kSelectAll = 1, kCopy = 3, kErase = 8, kPaste = 22, kCut = 24, kUndo = 26;

// Ctrl+Ins, Shift+Ins and Shift+Del do what Ctrl+C, Ctrl+V and Ctrl+X do.
char ClipboardChar(std::uint16_t key, TShiftState shift) {
  if (key == VK_INSERT && shift == TShiftState{ssCtrl}) return kCopy;
  if (key == VK_INSERT && shift == TShiftState{ssShift}) return kPaste;
  return key == VK_DELETE && shift == TShiftState{ssShift} ? kCut : '\0';
}

}  // namespace

void TcxGridController::Start() {
  editing_.reset(New<TcxGridEditing>(&TcxGridEditing::CreateForView, &view_));
}

TcxRowIndex TcxGridController::FocusedRow() const {
  return view_.DataController()->GetFocusedRowIndex();
}

bool TcxGridController::IsThere(TcxRowIndex row) const {
  return row >= 0 && row < view_.DataController()->GetRowCount();
}

// --- The focused cell ---

int TcxGridController::NextColumn(int from, int direction) {
  for (int i = from + direction; i >= 0 && i < view_.ColumnCount(); i += direction)
    if (view_.Columns(i)->CanFocus()) return i;
  return -1;
}

int TcxGridController::FocusedColumn() {
  if (editing_ && editing_->IsOpen()) return editing_->Column()->Index();
  if (focusedColumn_ < 0 || focusedColumn_ >= view_.ColumnCount()) return NextColumn(-1, +1);
  // It stays where the program allows no changes in this row: what is typed is for no other.
  TcxGridColumn* column = view_.Columns(focusedColumn_);
  const bool isThere = wasEditable_ ? !column->IsHidden() : column->CanFocus();
  return isThere ? focusedColumn_ : NextColumn(-1, +1);
}

void TcxGridController::PutFocusedColumn(int column) {
  if (std::exchange(focusedColumn_, column) != column) wasEditable_ = false;
  wasEditable_ |= column >= 0 && view_.Columns(column)->CanEdit();
}

void TcxGridController::ColumnRemoved(int index) {
  clickedColumn_ = -1;
  if (index == focusedColumn_) wasEditable_ = false;
  if (index < focusedColumn_) --focusedColumn_;
}

void TcxGridController::ValueEntered() {
  entering_ = view_.DataController()->GetFocusedRecordIndex();
}

void TcxGridController::RecordEntered(TcxRecordIndex former) {
  TcxGridDataController* data = view_.DataController();
  // His own may only have been read again, also where the program alone knows it.
  if (former >= 0 && entering_ != data->GetFocusedRecordIndex()) ++enteredRecords_;
  const bool isAdded = data->IsAdded(data->GetFocusedRecordIndex()) && !isMoving_ && former >= 0;
  const bool isNew = isAdded || data->GetEditState().Has(desInserting);
  isNewRecord_ = isNew;
  clickedColumn_ = -1;
  // Not the one that has taken the place of his, unless he has deleted that.
  if (isNew || former >= 0)
    typedForGoneAt_.reset();
  else if (IsEntering() && *entering_ < 0 && FocusedRow() >= 0 && !data->IsDeletingChosen() &&
           PresentCause() == Cause::Program)
    TypedForGoneRecord();
  if (!isMoving_)
    StopEntering();
  else if (IsEntering())
    ValueEntered();
  // Or who deletes it would delete the one that was selected before, or none.
  if (isNew || (!move_ && HasLostSelection(former)))
    Select(-1, {});
  else
    SelectByMoving();
  if (view_.IsDying()) return;
  if (!isNew || editing_->IsOpen()) return;
  focusedColumn_ = -1;
  if (const int first = FocusedColumn(); first >= 0) view_.ViewInfo().MakeColumnVisible(first);
  view_.ViewInfo().InvalidateRow(FocusedRow());
}

// Where a selected one has only gone, the others stay selected.
bool TcxGridController::HasLostSelection(TcxRecordIndex former) const {
  TcxGridDataController* data = view_.DataController();
  if (FocusedRow() >= 0 && data->IsRowSelected(FocusedRow())) return false;
  return data->GetSelectedCount() == 0 || data->Info().GetRecordListIndex(former) >= 0;
}

bool TcxGridController::FocusRow(TcxRowIndex row) {
  TcxGridDataController* data = view_.DataController();
  const TcxRecordIndex former = data->GetFocusedRecordIndex();
  try {
    return data->SetFocusedRowIndex(row);
  } catch (...) {
    if (view_.IsDying()) throw;
    // Nobody selects anything then: who deletes a record would delete the one that he has left.
    if (data->GetFocusedRecordIndex() != former && HasLostSelection(former)) Select(-1, {});
    // What was refused may have been scrolled away.
    if (!view_.IsDying() && view_.Grid()) view_.ViewInfo().MakeRowVisible(FocusedRow());
    throw;
  }
}

bool TcxGridController::MoveToRow(TcxRowIndex row, Selecting selecting) {
  const ScopedValue moving(isMoving_, true);
  TcxGridDataController* data = view_.DataController();
  const int count = data->GetRowCount();
  if (count == 0) return false;
  const TcxRowIndex former = FocusedRow();
  const TcxRowIndex there = std::clamp<int>(row, 0, count - 1);
  // From the last one there is no other to go to, unless a handler adds one.
  row = FinishBefore(there == former && editing_->IsOpen() ? row : there);
  const bool isAnchor =
      former >= 0 && row != former && data->GetSelectionAnchorRowIndex() == former;
  const ScopedValue move(move_, Move{former, row, isAnchor && row >= 0, selecting});
  if (row >= 0 && !FocusRow(row)) return false;
  if (!view_.IsDying()) SelectByMoving();
  return !view_.IsDying();
}

// Before the program hears of the focus, which may ask what is selected.
void TcxGridController::SelectByMoving() {
  const std::optional<Move> move = std::exchange(move_, std::nullopt);
  if (!move) return;
  TcxGridDataController* data = view_.DataController();
  if (move->isFromAnchor && data->HasSelectionAnchor() && FocusedRow() >= 0) {
    // The record that was left may be sorted elsewhere: Shift selects from the next one on.
    const int direction = move->to > move->from ? 1 : -1;
    const int next = FocusedRow() - (move->to - move->from) + direction;
    if (data->GetSelectionAnchorRowIndex() + direction != next)
      data->SetSelectionAnchor(std::clamp(next, 0, data->GetRowCount() - 1));
  }
  if (move->selecting) Select(move->from, *move->selecting);
}

// His row may be read again as the value is told.
void TcxGridController::FinishEntry() {
  ValueEntered();
  editing_->Finish();
  if (!view_.IsDying() && FocusedRow() >= 0) ValueEntered();
}

// Who hears of the entry may sort the rows, or fill the table anew, but he goes to the one that he
// sees: -1 if there is none, or the program has led him elsewhere.
TcxRowIndex TcxGridController::FinishBefore(TcxRowIndex row) {
  if (!editing_->IsOpen()) return row;
  TcxGridDataController* data = view_.DataController();
  const int count = data->GetRecordCount();
  const int direction = row < FocusedRow() ? -1 : 1;
  const bool isThere = IsThere(row);
  const TcxGridPart part = data->IsGroupRow(row) ? TcxGridPart::Group : TcxGridPart::Cell;
  press_ = isThere ? PressOn({.part = part, .row = row}) : Press();
  const int records = enteredRecords_;
  FinishEntry();
  if (view_.IsDying()) return -1;
  Press next = std::exchange(press_, {});
  if (enteredRecords_ != records) return -1;
  if (isThere) FindAgain(next);
  if (const TcxRowIndex found = RowOf(next); found >= 0) return found;
  // It has gone, or another one has come: who stayed would type over what he has just entered.
  if (FocusedRow() < 0 || (!isThere && data->GetRecordCount() <= count)) return -1;
  const TcxRowIndex beside = NextRecordRow(direction);
  return IsThere(beside) ? beside : TcxRowIndex(-1);
}

void TcxGridController::GoToRow(TcxRowIndex row, TShiftState shift) {
  if (!MoveToRow(row, shift) || !view_.Grid()) return;
  // Also the first or last one, which he had already: he may have turned the wheel since.
  view_.ViewInfo().MakeRowVisible(FocusedRow());
  StopEntering();  // what was typed has been stored on the way
}

// What is selected goes with the focus; Shift stretches it, Ctrl adds a row and takes it away.
void TcxGridController::Select(TcxRowIndex formerRow, TShiftState shift) {
  TcxGridDataController* data = view_.DataController();
  const TcxRowIndex row = FocusedRow();
  if (data->IsSingleSelect()) return;
  if (row < 0) return data->ClearSelection();
  if (shift.Has(ssShift)) {
    if (!data->HasSelectionAnchor())
      data->SetSelectionAnchor(std::clamp<int>(formerRow, 0, data->GetRowCount() - 1));
    data->SelectFromAnchor(row, shift.Has(ssCtrl));
  } else if (shift.Has(ssCtrl)) {
    data->ChangeRowSelection(row, !data->IsRowSelected(row));
    if (!view_.IsDying()) data->SetSelectionAnchor(row);
  } else {
    data->SyncSelectionWithFocus();
  }
}

// --- Groups ---

bool TcxGridController::IsOnGroup() const {
  return view_.DataController()->IsGroupRow(FocusedRow());
}

void TcxGridController::OpenGroup(bool open) {
  view_.DataController()->Groups().ChangeExpanding(FocusedRow(), open, false);
}

bool TcxGridController::FocusCell(TcxRowIndex row, int column, Selecting selecting) {
  const Alive alive(&view_);
  clickedColumn_ = -1;
  editing_->Finish();
  if (!alive) return false;
  if (row != FocusedRow()) {
    if (!MoveToRow(row, selecting)) return false;
  } else if (selecting) {
    Select(row, *selecting);
  }
  if (!view_.Grid()) return false;  // freed by who heard of it
  if (column < 0 || column >= view_.ColumnCount()) return true;
  view_.ViewInfo().MakeCellVisible(FocusedRow(), column);
  const int former = FocusedColumn();
  PutFocusedColumn(column);
  if (column == former) return true;
  view_.ViewInfo().InvalidateCell(FocusedRow(), former);
  view_.ViewInfo().InvalidateCell(FocusedRow(), column);
  return true;
}

void TcxGridController::MoveColumn(int direction) {
  if (IsOnGroup()) return OpenGroup(direction > 0);
  if (const int next = NextColumn(FocusedColumn(), direction); next >= 0) FocusColumn(next);
}

// Who goes on typing would overwrite the record beside a new one.
bool TcxGridController::LeadsOn(TcxRowIndex row) {
  return !isNewRecord_ && IsThere(row);
}

TcxRowIndex TcxGridController::NextRecordRow(int direction) {
  TcxRowIndex row = FocusedRow();
  do row += direction;
  while (view_.DataController()->IsGroupRow(row));
  return row;
}

// Who fills in a column goes on typing: a group's line would take none of it.
TcxRowIndex TcxGridController::RowBeside(int direction, bool isEntering) {
  const TcxRowIndex record = NextRecordRow(direction);
  return isEntering && IsThere(record) ? record : TcxRowIndex(FocusedRow() + direction);
}

bool TcxGridController::GoToCell(TcxRowIndex row, int column) {
  return FocusCell(row, column, row == FocusedRow() ? Selecting() : TShiftState()) &&
         !view_.IsDying();
}

void TcxGridController::FocusNextCell(bool forward) {
  const int direction = forward ? 1 : -1;
  const int former = FocusedColumn();
  const int records = enteredRecords_;
  const TcxRowIndex row = FinishBefore(NextRecordRow(direction));
  if (view_.IsDying() || FocusedRow() < 0) return;
  // A handler has led on: to a row that it has added, past columns that need no value.
  if (enteredRecords_ != records || FocusedColumn() != former) return;
  int column = NextColumn(former, direction);
  if (column < 0) {
    const auto typedOn = KeysWait();
    if (!LeadsOn(row) || !GoToCell(row, -1)) return;
    // The program may allow other ones there.
    column = NextColumn(forward ? -1 : view_.ColumnCount(), direction);
  }
  FocusColumn(column);
}

// --- Keys ---

void TcxGridController::TypedForGoneRecord() {
  typedForGoneAt_ = EventLoop::Instance().Now();
}

bool TcxGridController::IsForGoneRecord() const {
  constexpr int kPause = 1000;  // in which he sees it
  return typedForGoneAt_ && EventLoop::Instance().Now() - *typedForGoneAt_ < kPause;
}

bool TcxGridController::WantsKey(std::uint16_t key) {
  if (IsForGoneRecord()) return true;
  if (key == VK_ESCAPE) return view_.DataController()->IsEditing();
  if (key == VK_TAB) return WalksByTab();
  if (key != VK_RETURN || FocusedRow() < 0) return false;
  return IsOnGroup() || view_.OptionsBehavior()->GoToNextCellOnEnter() || view_.CanEditRecord();
}

bool TcxGridController::IsBeingFilledIn() const {
  return isNewRecord_ || IsEntering() || view_.DataController()->IsEditing();
}

// Through what is being filled in; else Tab leaves the list.
bool TcxGridController::WalksByTab() {
  if (!IsBeingFilledIn() || FocusedRow() < 0 || GetKeyState(VK_CONTROL) < 0) return false;
  const int direction = GetKeyState(VK_SHIFT) < 0 ? -1 : 1;
  return NextColumn(FocusedColumn(), direction) >= 0 || LeadsOn(NextRecordRow(direction));
}

void TcxGridController::KeyDown(std::uint16_t& key, TShiftState shift) {
  const MessageScope scope;
  PutFocusedColumn(FocusedColumn());  // the next row may lock it
  const int page = PageSize();
  const bool control = shift.Has(ssCtrl);
  const TShiftState stretch = shift * TShiftState{ssShift};
  const std::uint16_t pressed = std::exchange(key, std::uint16_t{0});
  if (!shift.Has(ssAlt) && IsForGoneRecord()) return;
  const bool isForms = pressed == VK_RETURN || pressed == VK_ESCAPE || pressed == VK_TAB;
  if (isForms && !WantsKey(pressed)) {
    key = pressed;
    return;
  }
  if (IsDropDownKey(pressed, shift) && editing_->OpenDropDown()) return;
  if (char typed = ClipboardChar(pressed, shift)) return KeyPress(typed);
  const bool isArrow = pressed >= VK_PRIOR && pressed <= VK_DOWN;
  const bool wasEntering = IsEntering() || editing_->IsTypedIn();
  if (isArrow || pressed == VK_ESCAPE) StopEntering();
  // From none to one that he sees.
  if (isArrow && !control && FocusedRow() < 0) return GoToRow(view_.ViewInfo().TopRow(), stretch);
  switch (pressed) {
    case VK_UP:
      return GoToRow(RowBeside(-1, wasEntering), stretch);
    case VK_DOWN:
      return GoToRow(RowBeside(+1, wasEntering), stretch);
    case VK_PRIOR:
      return GoToRow(FocusedRow() - page, stretch);
    case VK_NEXT:
      return GoToRow(FocusedRow() + page, stretch);
    case VK_LEFT:
      return MoveColumn(-1);
    case VK_RIGHT:
      return MoveColumn(+1);
    case VK_HOME:
      if (control) return GoToRow(0, stretch);
      return void(FocusColumn(NextColumn(-1, +1)));
    case VK_END:
      if (control) return GoToRow(view_.DataController()->GetRowCount() - 1, stretch);
      return void(FocusColumn(NextColumn(view_.ColumnCount(), -1)));
    case VK_RETURN:
      if (IsOnGroup()) return OpenGroup(!view_.DataController()->IsGroupOpen(FocusedRow()));
      if (view_.OptionsBehavior()->GoToNextCellOnEnter()) return FocusNextCell(!shift.Has(ssShift));
      return editing_->Open();
    case VK_TAB:
      return FocusNextCell(!shift.Has(ssShift));
    case VK_F2:
      return editing_->Open();
    case VK_ESCAPE:
      return CancelRecord();
    case VK_INSERT:
      // A new row is to be filled in.
      if (!shift.IsEmpty() || !view_.OptionsData()->Inserting() || !view_.OptionsData()->Editing())
        break;
      return view_.DataController()->Insert();
    case VK_DELETE:
      if (!control || !view_.OptionsData()->Deleting()) break;
      return DeleteRecord(view_.OptionsData()->DeletingConfirmation());
    default:
      break;
  }
  key = pressed;
}

void TcxGridController::KeyPress(char& key) {
  if (IsForGoneRecord()) {
    TypedForGoneRecord();
    return Beep();
  }
  if (key == kSelectAll) return view_.DataController()->SelectAll();
  const int column = FocusedColumn();
  if (column < 0 || FocusedRow() < 0) return;
  if (key == kUndo) return editing_->UndoLast();
  TcxCustomEditProperties* properties = view_.Columns(column)->GetProperties();
  // A picture is copied and pasted by its editor.
  if (clickedColumn_ < 0 && !IsTextChar(key) && properties->IsActivationKey(key))
    return editing_->OpenByKey(std::exchange(key, '\0'));
  if (key == kCopy || key == kCut) {
    const bool isClicked = clickedColumn_ >= 0;
    if (!CopyCell(isClicked ? clickedColumn_ : column) || isClicked || key == kCopy) return;
  } else if (!IsTextChar(key) && key != kPaste && key != kErase) {
    return;
  }
  if (!properties->GetCapabilities().Has(ecTyping) && !properties->IsActivationKey(key)) return;
  const char typed = std::exchange(key, '\0');
  typed == kCut ? editing_->OpenEmptied() : editing_->OpenByKey(typed);
}

bool TcxGridController::UseClipboard(std::uint32_t message) {
  char key = message == WM_CUT     ? kCut
             : message == WM_COPY  ? kCopy
             : message == WM_PASTE ? kPaste
                                   : '\0';
  if (!key) return false;
  KeyPress(key);
  return true;
}

bool TcxGridController::CopyCell(int column) {
  const std::string text =
      IsOnGroup() ? view_.ViewInfo().GroupText(FocusedRow()) : CopiedText(column);
  if (!text.empty()) SetClipboardText(text);
  return !text.empty();
}

namespace {

// Of a number that is shown rounded all digits, unless it is money: more decimals than the column
// has are refused there. And 0 where "-" stands for it.
std::string TextToPaste(TcxCustomEditProperties* own, const Variant& value) {
  const std::string text = own->GetDisplayText(value, true, true);
  auto* properties = Cast<TcxCustomTextEditProperties>(own);
  if (!properties || !properties->EditsNumbers() || !VarIsNumericOrBcd(value)) return text;
  double shown = 0;
  const auto number = properties->ReadNumber(text);
  if (!number || !TryStrToFloat(*number, shown)) return VariantToAnsiString(value);
  const double real = value.ToDouble();
  const bool isWhole = shown == real || static_cast<float>(shown) == real;  // from a float
  return isWhole || Is<TcxCustomCurrencyEditProperties>(own) ? text : VariantToAnsiString(value);
}

}  // namespace

// What can be pasted into another row is copied as its value: "2 km" would be no number there, and
// "(no name)" a name. "n/a" among numbers is no value, but may be copied elsewhere.
std::string TcxGridController::CopiedText(int column) {
  TcxGridDataController* data = view_.DataController();
  const TcxRecordIndex record = data->GetFocusedRecordIndex();
  const Variant value = data->GetValue(record, column);
  TcxGridColumn* own = view_.Columns(column);
  const auto* properties = Cast<TcxCustomTextEditProperties>(own->GetProperties());
  if (properties && properties->EchoMode() == eemPassword) return {};
  const TcxValueTypeClass type = own->DataBinding()->ValueTypeClass();
  const bool isNoValue = value.IsNull() && type && !type->IsStringType();
  if (isNoValue || !own->CanEdit() || !data->CanModify())
    return data->GetDisplayText(record, column);
  return TextToPaste(own->GetProperties(), value);
}

bool TcxGridController::ConfirmDelete() {
  TcxGridDataController* data = view_.DataController();
  if (data->GetSelectedCount() == 0) data->SelectFocusedRowOnly();
  const std::vector<int> records = data->SelectedRecords();
  if (records.empty()) return false;
  const std::string question =
      records.size() == 1
          ? ResourceStringText(cxNavigator_DeleteRecordQuestion)
          : Format(ResourceStringText(cxGrid_DeleteRecordsQuestion), records.size());
  const auto confirms = [&] {
    return MessageDlg(question, mtConfirmation, mbOKCancel, 0) == mrOk && !view_.IsDying();
  };
  // Meanwhile some may go, and others take their places.
  if (records != std::vector<int>{data->GetFocusedRecordIndex()}) {
    const FormerRecords asked(*data, records);
    return confirms() && SelectOnly(asked.Find(*data));
  }
  TcxFormerRecord asked;
  if (const TcxRecordIndex chosen = data->GetFocusedRecordIndex(); chosen >= 0) {
    asked = data->Remember(chosen);
    asked.RememberOthers(*data, chosen);
  }
  const ScopedValue now(asked_, data->GetFocusedRecordIndex());
  if (!confirms()) return false;
  const TcxRecordIndex chosen = data->GetFocusedRecordIndex();
  if (chosen < 0 || data->GetSelectedCount() == 0) return false;
  return asked.Find(*data, chosen).record == chosen ||
         (asked_ == chosen && asked.IsNamed(*data, chosen));
}

// A table that was filled anew has forgotten all but one.
bool TcxGridController::SelectOnly(std::vector<int> records) {
  TcxGridDataController* data = view_.DataController();
  std::erase(records, -1);
  std::vector<int> selected = data->SelectedRecords();
  std::ranges::sort(records);
  std::ranges::sort(selected);
  if (records == selected || data->IsSingleSelect()) return !records.empty() && records == selected;
  data->Updating([&] {
    data->ClearSelection();
    for (const int record : records) {
      const TcxRowIndex row = data->GetRowIndexByRecordIndex(record, true);
      if (row >= 0) data->ChangeRowSelection(row, true);
      if (view_.IsDying()) return;
    }
  });
  return !view_.IsDying() && data->GetSelectedCount() > 0;
}

void TcxGridController::DeleteRecord(bool asks) {
  TcxGridDataController* data = view_.DataController();
  if (asks && !ConfirmDelete()) return;
  if (view_.IsDying()) return;
  data->GetSelectedCount() > 0 ? data->DeleteSelection() : data->DeleteFocused();
}

// Takes back what is not posted of the record.
void TcxGridController::CancelRecord() {
  if (view_.DataController()->IsEditing()) view_.DataController()->Cancel();
}

void TcxGridController::CancelEdit() {
  StopEntering();
  Finally([&] { editing_->Cancel(); },
          [&] {
            if (view_.IsDying()) return;
            // A value that was refused may be stored already. A new row stays for the next text.
            TcxGridDataController* data = view_.DataController();
            const auto state = data->GetEditState();
            const bool isEntered = state.Has(desModified) && !data->PostsEntries();
            if (!isEntered && !state.Has(desInserting)) CancelRecord();
          });
}

// --- The navigator ---

int TcxGridController::PageSize() {
  return std::max(view_.ViewInfo().VisibleRowCount() - 1, 1);
}

void TcxGridController::RunNavigatorAction(TcxNavigatorButtonIndex button) {
  const MessageScope scope;
  TcxGridDataController* data = view_.DataController();
  switch (button) {
    case nbFirst:
      return GoToRow(0, {});
    case nbPriorPage:
      return GoToRow(FocusedRow() - PageSize(), {});
    case nbPrior:
      return GoToRow(FocusedRow() - 1, {});
    case nbNext:
      return GoToRow(FocusedRow() + 1, {});
    case nbNextPage:
      return GoToRow(FocusedRow() + PageSize(), {});
    case nbLast:
      return GoToRow(data->GetRowCount() - 1, {});
    case nbInsert:
      return data->Insert();
    case nbAppend:
      return data->Append();
    case nbDelete:
      // The navigator may have asked already.
      return DeleteRecord(view_.OptionsData()->DeletingConfirmation() &&
                          !view_.NavigatorButtons()->ConfirmDelete());
    case nbEdit:
      data->Edit();
      if (view_.IsDying()) return;
      if (const int column = FocusedColumn(); column >= 0 && !view_.Columns(column)->CanEdit())
        FocusColumn(NextColumn(-1, +1));
      return editing_->Open();
    case nbPost:
      editing_->Finish();
      return view_.IsDying() ? void() : data->LeaveRecord();
    case nbCancel:
      return view_.CancelEditing();
    case nbRefresh:
      return data->Refresh();
    case nbSaveBookmark:
      data->SetBookmark();
      return;
    case nbGotoBookmark:
      data->FocusBookmark();
      return;
    case nbFilter:
      return data->Filter().SetActive(!data->Filter().Active());
  }
}

// --- Mouse ---

TcxGridController::Press TcxGridController::PressOn(const TcxGridHit& hit) {
  TcxGridDataController* data = view_.DataController();
  Press press{.hit = hit};
  if (hit.row < 0) return press;
  press.record = data->GetRowInfo(hit.row).RecordIndex;
  press.isOnFocusedRecord = press.record == data->GetFocusedRecordIndex();
  if (press.record >= 0) press.seen = data->Remember(press.record);
  const TcxDataGroups& groups = data->Info().Groups();
  if (hit.part == TcxGridPart::Group) press.group = groups.ValuesOf(groups.FindByRow(hit.row));
  return press;
}

void TcxGridController::PressBegins(TPoint point) {
  const TcxGridHit hit = view_.ViewInfo().HitTest(point);
  press_ = PressOn(hit);
  press_.point = point;
  release_ = {};
  if (hit.row < 0 || hit.part != TcxGridPart::Cell) return;
  press_.cell = view_.ViewInfo().CellBounds(hit.row, hit.column);
  press_.isOnButton = view_.ViewInfo().IsButtonAt(hit.row, hit.column, point);
}

void TcxGridController::PressComes(TPoint point, bool isSecond) {
  typedForGoneAt_.reset();
  FindAgain(isSecond ? former_ : press_);
  if (isSecond && former_.hit.row >= 0)
    press_ = former_;  // the first may have moved the rows, or deleted this one
  else if (press_.record < 0 || press_.point != point)
    PressBegins(point);
  former_ = press_;
  const TcxRecordIndex focused = view_.DataController()->GetFocusedRecordIndex();
  press_.isSecond = isSecond;
  // The program may have deleted it since the first, or chosen another one.
  if (isSecond) press_.isOnFocusedRecord = press_.record >= 0 && press_.record == focused;
  press_.isOnFocusedCell = press_.hit.part == TcxGridPart::Cell && view_.Grid()->IsFocused() &&
                           press_.record == focused && press_.hit.column == FocusedColumn();
}

void TcxGridController::FindAgain(Press& press) {
  TcxGridDataController* const data = view_.DataController();
  if (press.hit.part == TcxGridPart::Group) {
    press.hit.row = data->Info().Groups().FindRowByValues(press.group);
    press.record = press.hit.row < 0 ? -1 : data->GetRowInfo(press.hit.row).RecordIndex;
    return;
  }
  if (press.record < 0 && press.hit.row >= 0 && data->GetRecordCount() > 0)
    press.record = press.seen.Find(*data).record;
}

TcxRowIndex TcxGridController::RowOf(const Press& press) {
  if (press.record < 0) return -1;
  if (press.hit.part == TcxGridPart::Group) return press.hit.row;
  return view_.DataController()->GetRowIndexByRecordIndex(press.record, false);
}

void TcxGridController::RecordsLeave(int first, int count) {
  if (PresentCause() == Cause::Program) return;  // a timer, long after the press
  TcxGridDataController* data = view_.DataController();
  for (Press* press : {&press_, &former_}) {
    if (press->record < first || press->record >= first + count) continue;
    const int seen = press->seen.count;  // the others may have gone one by one
    press->seen = data->Remember(press->record);
    press->seen.count = seen;
    press->seen.RememberOthers(*data, press->record);
    // A double click may open a folder.
    press->seen.isPressed = press == &press_ && !press_.isSecond;
  }
}

void TcxGridController::RecordsMoved(const std::function<int(int)>& newIndex) {
  for (Press* press : {&press_, &former_})
    if (press->record >= 0) press->record = newIndex(press->record);
  if (asked_ >= 0) asked_ = newIndex(asked_);
  if (IsEntering() && *entering_ >= 0) entering_ = newIndex(*entering_);
  if (editing_) editing_->RecordsMoved(newIndex);
}

// Also by what has just been entered there, which the press has not seen.
void TcxGridController::RecordFound(TcxRecordIndex record) {
  for (Press* press : {&press_, &former_})
    if (press->isOnFocusedRecord) press->record = record;
  if (IsEntering()) entering_ = record;
  editing_->RecordFound(record);
}

void TcxGridController::MouseDown(TMouseButton button, TShiftState shift, TPoint point) {
  Press press = std::exchange(press_, {});
  TcxGridDataController* data = view_.DataController();
  FindAgain(press);
  // It has got another name in a field beside, and the program has chosen it again.
  const bool isChosenAgain = press.record < 0 && press.isOnFocusedRecord && !press.isSecond &&
                             press.seen.record == data->GetFocusedRecordIndex();
  if (isChosenAgain) press.record = press.seen.record;
  if (button == mbMiddle) return editing_->Finish();  // it scrolls
  // The first press has chosen it, and OnDblClick another one, or it has taken this one away.
  const TcxRecordIndex chosen = data->GetFocusedRecordIndex();
  if (press.isSecond && press.isOnFocusedRecord &&
      (RowOf(press) < 0 || (chosen >= 0 && press.record != chosen)))
    return editing_->Finish();
  if (press.record < 0 || press.record >= data->GetRecordCount()) {
    if (press.hit.row >= 0) TypedForGoneRecord();
    return editing_->Finish();
  }
  const bool isGroup = press.hit.part == TcxGridPart::Group;
  TcxRowIndex row = RowOf(press);
  const int column = press.hit.part == TcxGridPart::Cell ? press.hit.column : -1;
  const bool hadKeyboard = view_.Grid()->IsFocused();
  if (row < 0) return TypedForGoneRecord();  // hidden by a search that the click has ended
  // Those that are selected can be dragged together.
  const bool mayDrag = button == mbLeft && view_.Grid()->DragMode() == dmAutomatic;
  const bool isSelected = view_.ViewInfo().IsSelected(row);
  const bool selects = !isSelected || (button == mbLeft && !mayDrag);
  if (!FocusCell(row, -1, selects ? Selecting(shift) : Selecting())) return;
  // A second press is for the same one, also where a timer reads the table again before it.
  former_.isOnFocusedRecord = former_.record == data->GetFocusedRecordIndex();
  // The program may allow it in some rows only.
  const bool isCell =
      column >= 0 && column < view_.ColumnCount() && view_.Columns(column)->CanFocus();
  if (isCell && !FocusCell(FocusedRow(), column)) return;
  if (!isCell) clickedColumn_ = column;
  StopEntering();
  release_ = {.selects = mayDrag && isSelected, .shift = shift};
  if (view_.IsDying() || button != mbLeft) return;
  if (hadKeyboard && !view_.Grid()->IsFocused()) return;  // a handler shows it in its fields
  // Of a double click the first press has done it.
  if (isGroup && IsOnGroup() && !shift.Has(ssDouble))
    return OpenGroup(!data->IsGroupOpen(FocusedRow()));
  // Or it is another table's: nothing is ticked there unseen.
  if (!isCell || FocusedColumn() != column || isChosenAgain) return;
  if (!press.isOnFocusedCell && !view_.OptionsBehavior()->ImmediateEditor()) return;
  if (!data->IsSingleSelect() && (shift.Has(ssShift) || shift.Has(ssCtrl))) return;
  // It has moved if it was half in view.
  row = FocusedRow();
  const TRect cell = view_.ViewInfo().CellBounds(row, column);
  const TPoint moved{point.X + cell.Left - press.cell.Left, point.Y + cell.Top - press.cell.Top};
  // A button that comes into view only now was not meant.
  if (!press.isOnButton && view_.ViewInfo().IsButtonAt(row, column, moved))
    return editing_->OpenUnderButton();
  // A record that was sorted from under the mouse: a check box there would miss the release.
  const bool isCheckBox = Is<TcxCustomCheckBoxProperties>(view_.Columns(column)->GetProperties());
  if (!PtInRect(cell, point) && isCheckBox) return editing_->OpenByKey(' ');
  // Of a message that the press has set off the release is over.
  if (GetKeyState(VK_LBUTTON) >= 0) return editing_->OpenAfterPress();
  release_.opens = mayDrag && !press.isOnButton && !isCheckBox;
  if (!release_.opens) editing_->OpenByMouse(shift, moved);
}

void TcxGridController::MouseUp() {
  const Release release = std::exchange(release_, {});
  if (release.selects) Select(FocusedRow(), release.shift);
  if (!view_.IsDying() && release.opens) editing_->OpenAfterPress();
}

void TcxGridController::MouseMove(TPoint point) {
  const TcxGridHit hit = view_.ViewInfo().HitTest(point);
  // Only the focused cell shows its buttons, so it alone lights up.
  const bool isFocused =
      hit.part == TcxGridPart::Cell && hit.row == FocusedRow() && hit.column == FocusedColumn();
  TcxGridCellViewInfo* cell = isFocused ? view_.ViewInfo().CellAt(hit.row, hit.column) : nullptr;
  TrackCell(cell);
  if (cell) cell->MouseMoved(point);
}

void TcxGridController::MouseLeave() {
  TrackCell(nullptr);
}

void TcxGridController::TrackCell(TcxGridCellViewInfo* cell) {
  if (hotCell_ == cell) return;
  if (hotCell_) hotCell_->SetState(cxbsNormal);
  hotCell_ = cell;
  if (cell) cell->SetState(cxbsHot);
}
