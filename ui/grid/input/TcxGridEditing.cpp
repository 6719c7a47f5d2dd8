#include "TcxGridEditing.h"

#include <algorithm>

#include "Cause.h"
#include "EditMessages.h"
#include "EditorStrings.h"
#include "Input.h"
#include "Keys.h"
#include "KeysInOrder.h"
#include "MessageLoop.h"
#include "MousePress.h"
#include "TCustomForm.h"
#include "TcxCheckBox.h"
#include "TcxCustomDropDownEdit.h"
#include "TcxGrid.h"
#include "TcxGridColumn.h"
#include "TcxGridTableView.h"
#include "TcxSpinEdit.h"
#include "cxVariants.h"

void TcxGridEditing::Destroy() {
  FreeEditors();
}

void TcxGridEditing::FreeEditors() {
  Close();
  Free(editors_);
}

// A list that is filled when it opens shows what is in it now.
void TcxGridEditing::PropertiesChanged(TcxCustomEditProperties* properties) {
  if (properties != properties_ || !IsOpen() || isTaking_) return;
  const ObjectLink edit(edit_.Get());
  edit->LockingChangeEvents([&] { edit->OwnProperties()->Assign(properties); }, false);
  if (edit && IsOpen()) FitProperties(edit->OwnProperties());  // who hears of it may close it
}

void TcxGridEditing::FitProperties(TcxCustomEditProperties* own) {
  // A number stays where it was painted.
  own->SetUseLeftAlignmentOnEditing(false);
  // A tick is a whole value.
  if (view_->DataController()->IsImmediatePost() && Is<TcxCustomCheckBoxProperties>(own))
    own->ImmediatePost = true;
}

void TcxGridEditing::PropertiesGo(TcxCustomEditProperties* properties) {
  const Alive alive(this);
  if (properties_ == properties) Close();
  if (alive && editors_) editors_->RemoveEditFor(properties);
}

bool TcxGridEditing::StaysWhenSorted() const {
  return IsTypedIn() && (isTypedAnew_ || !Is<TcxCustomSpinEdit>(edit_.Get()));
}

// --- Its record ---

void TcxGridEditing::RecordsMoved(const std::function<int(int)>& newIndex) {
  if (IsOpen() && Record() >= 0) edit_->Cell.RecordIndex = newIndex(Record());
  if (last_ && last_->record >= 0) last_->record = newIndex(last_->record);
}

void TcxGridEditing::RecordFound(TcxRecordIndex record) {
  if (IsOpen()) edit_->Cell.RecordIndex = record;
}

// --- Opening ---

template <class F>
void TcxGridEditing::Show(F activate) {
  const TcxRowIndex row = view_->DataController()->GetFocusedRowIndex();
  const int focused = view_->Controller().FocusedColumn();
  if (IsOpen() || isLeaving_ || !view_->Grid() || row < 0 || focused < 0) return;
  if (!view_->Grid()->CanFocusEx()) return;  // a handler of the press has disabled or hidden it
  // Columns have come or gone in an update that is still under way.
  if (!view_->ViewInfo().IsMeasured() || view_->DataController()->IsGroupRow(row)) return;
  TcxGridColumn* column = view_->Columns(focused);
  if (!column->CanEdit()) return;
  const Alive alive(this);
  view_->ViewInfo().MakeCellVisible(row, focused);
  ObjectLink<TcxCustomEdit> edit;
  Finally(
      [&] {
        Prepare(column);
        edit = edit_;
        if (IsOpen()) activate(column->EditData());
      },
      [&] {
        if (!alive) return;
        // One that cannot show the value leaves the cell as it was.
        if (IsOpen() && !edit_->Visible()) Close();
        // A handler has closed it before it was shown.
        if (alive && !IsOpen() && edit) edit->SetVisible(false);
      });
  if (IsOpen()) view_->ViewInfo().InvalidateCell(row, focused);
}

void TcxGridEditing::Open() {
  Show([this](TcxCustomEditData*& data) { edit_->Activate(data); });
}

void TcxGridEditing::OpenByKey(char key) {
  Show([this, key](TcxCustomEditData*& data) {
    isTypedAnew_ = true;
    edit_->ActivateByKey(key, data);
  });
}

// As by Backspace, which takes one letter only where the editor opens behind the text.
void TcxGridEditing::OpenEmptied() {
  Show([this](TcxCustomEditData*& data) {
    isTypedAnew_ = true;
    const ObjectLink edit(edit_.Get());
    edit->Activate(data);
    if (!edit || !IsOpen()) return;
    edit->SelectAllText();
    SendMessage(edit->Handle(), WM_CHAR, VK_BACK, 0);
  });
}

bool TcxGridEditing::OpenDropDown() {
  const int column = view_->Controller().FocusedColumn();
  if (column < 0 || !Cast<TcxCustomDropDownEditProperties>(view_->Columns(column)->GetProperties()))
    return false;
  Open();
  if (auto* edit = Cast<TcxCustomDropDownEdit>(edit_.Get())) edit->SetDroppedDown(true);
  return true;
}

void TcxGridEditing::CloseDropDown() {
  if (auto* edit = Cast<TcxCustomDropDownEdit>(edit_.Get())) edit->SetDroppedDown(false);
}

void TcxGridEditing::OpenByMouse(TShiftState shift, TPoint point) {
  Show([&](TcxCustomEditData*& data) {
    // The press is the editor's from now on.
    view_->Grid()->SetMouseCapture(false);
    isClicked_ = true;
    isByMouse_ = true;
    edit_->ActivateByMouse(shift, point.X, point.Y, data);
  });
}

void TcxGridEditing::OpenAfterPress() {
  Open();
  isByMouse_ = IsOpen();
}

void TcxGridEditing::OpenUnderButton() {
  OpenAfterPress();
  isUnderButton_ = IsOpen();
}

void TcxGridEditing::Prepare(TcxGridColumn* column) {
  TcxGrid* grid = view_->Grid();
  TcxCustomEditProperties* properties = column->GetProperties();
  if (!editors_) editors_ = New<TcxInplaceEditList>(grid);
  TcxCustomEdit* edit = editors_->GetEditFor(properties);
  isClicked_ = false;
  isByMouse_ = false;
  isUnderButton_ = false;
  isDoubleClicked_ = false;
  isTypedAnew_ = false;
  isTypedIn_ = false;
  // It is the one of before, and listens no longer to what it had to do then.
  edit_ = edit;
  column_ = column;
  edit->Cell = {column, view_->DataController()->GetFocusedRecordIndex()};
  properties_ = properties;
  Hear(false);
  FitProperties(edit->OwnProperties());
  if (!column->Properties() && CanFollowRepositoryItem(properties, column->RepositoryItem()))
    edit->SetRepositoryItem(column->RepositoryItem());
  TakeLook();
  edit->SetParent(grid);
  edit->SetEditModified(false);
  Place();
  LoadValue();
  if (!IsOpen()) return;
  ForgetUndo();
  Hear(true);
}

// Where other cells were typed in; the one that was entered last can go back.
void TcxGridEditing::ForgetUndo() {
  if (last_ && last_->record == Record() && last_->item == column_->Index()) return;
  TWinControl* const field = edit_->InnerControl();
  if (field && field->HandleAllocated()) SendMessage(field->Handle(), EM_EMPTYUNDOBUFFER, 0, 0);
}

// The cell's font on a field's colours.
void TcxGridEditing::TakeLook() {
  const TcxRowIndex row = view_->DataController()->GetFocusedRowIndex();
  const auto look = view_->ViewInfo().LookOf(row, column_->Index());
  TcxEditStyle* style = edit_->Style();
  style->LookAndFeel()->SetMasterLookAndFeel(view_->Grid()->LookAndFeel());
  style->SetFont(look.font);
  style->SetColor(clWindow);
  style->SetTextColor(clWindowText);
}

void TcxGridEditing::Hear(bool listens) {
  const auto to = [&](auto event) { return listens ? event : decltype(event)(); };
  edit_->OnEditing = to(TcxEditEditingEvent::Of<&TcxGridEditing::EditEditing>(this));
  edit_->OnPostEditValue = to(TNotifyEvent::Of<&TcxGridEditing::EditPosted>(this));
  edit_->OnExit = to(TNotifyEvent::Of<&TcxGridEditing::EditExit>(this));
  edit_->OnFocusChanged = to(TNotifyEvent::Of<&TcxGridEditing::EditFocusChanged>(this));
  edit_->OnKeyDown = to(TKeyEvent::Of<&TcxGridEditing::EditKeyDown>(this));
  edit_->OnAfterKeyDown = to(TKeyEvent::Of<&TcxGridEditing::EditAfterKeyDown>(this));
  edit_->OnMouseUp = to(TMouseEvent::Of<&TcxGridEditing::EditMouseUp>(this));
  edit_->OnDblClick = to(TNotifyEvent::Of<&TcxGridEditing::EditDoubleClicked>(this));
  edit_->OnContextPopup = to(TContextPopupEvent::Of<&TcxGridEditing::EditContextPopup>(this));
}

void TcxGridEditing::Place() {
  const TcxRowIndex row = view_->DataController()->GetFocusedRowIndex();
  if (!IsOpen()) return;
  if (row < 0) return Close();
  TRect bounds = view_->ViewInfo().EditBounds(row, column_->Index());
  if (!IsOpen()) return;  // the column has another editor by now
  edit_->OwnProperties()->SetReadOnly(!column_->CanEdit());
  if (!IsOpen()) return;  // a handler has heard what was typed
  // A column may be wider than the list.
  bounds.Right = std::max(std::min(bounds.Right, view_->ViewInfo().Client().Right), bounds.Left);
  if (!view_->ViewInfo().IsCellInView(row, column_->Index())) OffsetRect(bounds, 0, -bounds.Bottom);
  edit_->SetBounds(bounds.Left, bounds.Top, bounds.Width(), bounds.Height());
}

void TcxGridEditing::BringIntoView() {
  view_->ViewInfo().MakeCellVisible(view_->DataController()->GetFocusedRowIndex(),
                                    column_->Index());
}

void TcxGridEditing::LoadValue() {
  TcxGridDataController* data = view_->DataController();
  if (!IsOpen() || data->GetFocusedRowIndex() < 0) return;
  if (Record() < 0) return Close();
  if (isTaking_) return;
  const Variant value = data->GetEditValue(column_->Index());
  // What is typed stays, unless the program puts something else there meanwhile.
  if (edit_->EditModified() && VarEqualsOrBlank(value, cellValue_)) return;
  cellValue_ = value;
  if (!edit_->EditModified() && VarEqualsSafe(value, edit_->EditValue())) return;
  edit_->ShowCellValue(value);
}

// --- Closing ---

void TcxGridEditing::Finish() {
  if (!CanTake()) return;
  const auto typedOn = KeysWait();
  const Alive alive(this);
  // A refused value raises, and the editor keeps the focus.
  const bool isAccepted = edit_->Deactivate();
  if (!alive || !IsOpen()) return;
  if (!isAccepted) Abort();
  PostAndClose();
}

void TcxGridEditing::PostAndClose() {
  LoadValue();  // who was told of the entry may have put another one there
  if (!IsOpen()) return;
  const bool isModified = edit_->EditModified();
  Finally(
      [&] {
        if (isModified) edit_->PostEditValue(false);
        // What it learned is for the next cells, too.
        if (IsOpen()) edit_->OwnProperties()->CopyEditingChangesTo(properties_);
      },
      [&] {
        // One that was refused is put right there.
        if (IsOpen() && !edit_->EditModified()) Close();
      });
  if (IsDying() || isModified) return;
  TcxGridDataController* data = view_->DataController();
  const auto state = data->GetEditState();
  if (!data->PostsEntries() || !state.Has(desEditing)) return;
  // A key that changed nothing has begun an edit of the record.
  state.Has(desModified) ? data->Post() : data->Cancel();
}

void TcxGridEditing::TakeValue() {
  if (!CanTake()) return;
  const auto typedOn = KeysWait();
  if (edit_->IsValidating()) {
    // Who is told of the value wants it counted in. While it is being checked it is none yet.
    if (edit_->IsTellingChange() && edit_->EditModified()) edit_->PostEditValue(false);
    return;
  }
  const Alive alive(this);
  const ScopedValue hearing(isHearing_, true);
  const bool isAccepted = edit_->HearEntry();
  if (!alive || !IsOpen()) return;
  if (!isAccepted) Abort();
  if (edit_->EditModified())
    edit_->PostEditValue(false);
  else
    edit_->SetModifiedAfterValidation(false);  // the next letter begins the edit anew
}

void TcxGridEditing::Cancel() {
  if (!IsOpen()) return;
  const Alive alive(this);
  // Who counts along with each key hears of it; the table has nothing to store.
  Hear(false);
  Finally([&] { edit_->ResetValue(); },
          [&] {
            if (!alive || !IsOpen()) return;
            edit_->SetEditModified(false);
            Close();
          });
}

void TcxGridEditing::Close() {
  if (!IsOpen()) return;
  // It is taken from him as he types.
  const bool isLost =
      PresentCause() == Cause::Program && edit_->EditModified() && edit_->HasFocus();
  if (Record() < 0 && isLost && !view_->DataController()->IsDeletingChosen())
    view_->Controller().TypedForGoneRecord();
  const Alive alive(this);
  const ObjectLink edit(edit_.Get());
  Hear(false);
  edit->SetEditModified(false);
  edit_ = nullptr;
  column_ = nullptr;
  properties_ = nullptr;
  TcxGrid* grid = view_->Grid();
  if (grid && edit->HasFocus() && grid->CanFocusEx()) grid->SetFocus();
  // Who is in another window comes back to the grid.
  if (grid && edit && edit->InnerControl())
    TakeFocusOver(edit->InnerControl()->WindowHandle(), grid->WindowHandle());
  // A toolbar's field may have the keyboard, and gives it back to the form.
  if (TCustomForm* form = edit ? GetParentForm(edit.Get()) : nullptr)
    form->ReplaceActiveControl(edit.Get(), grid);
  if (edit) edit->SetVisible(false);
  if (alive && view_->Grid()) view_->ViewInfo().InvalidateSelection();
}

// --- What the editor tells ---

void TcxGridEditing::EditEditing(TObject*, bool& canEdit) {
  // A double click on a number is for the number: its second press must not step it.
  if (std::exchange(isUnderButton_, false) && GetKeyState(VK_LBUTTON) < 0 && TakeSecondPress()) {
    canEdit = false;
    return;
  }
  // Of a table that is being filled anew its record may come back.
  canEdit = column_ && (Record() < 0 || view_->DataController()->InitItemEditing(column_->Index()));
  isTypedIn_ |= canEdit;
}

void TcxGridEditing::EditPosted(TObject*) {
  if (!CanTake()) return;
  const ObjectLink edit(edit_.Get());
  const int item = column_->Index();
  const auto isThere = [&] { return edit && edit_ == edit.Get(); };
  try {
    const ScopedValue taking(isTaking_, true);
    Store();
  } catch (...) {
    // What is posted is taken, whatever the program couldn't do with it.
    if (isThere()) view_->DataController()->IsEditing() ? KeepRefused(item) : ShowTaken();
    throw;
  }
  if (isThere()) ShowTaken();
}

void TcxGridEditing::ShowTaken() {
  edit_->SetEditModified(false);
  if (Record() >= 0) LoadValue();  // a handler may have put another one there
}

void TcxGridEditing::Store() {
  const Variant value = edit_->EditValue();
  const TcxValueTypeClass type = column_->DataBinding()->ValueTypeClass();
  const bool isEmpty = !value.IsArray() && value.ToText().empty();
  // Rounded, it would be a number that nobody has typed.
  if (!isEmpty && type && !type->CanHold(value))
    throw EcxEditValidationError(ResourceStringText(cxSEditValidateErrorText));
  view_->Controller().ValueEntered();
  PutValue(column_->Index(), value);
}

void TcxGridEditing::PutValue(int item, const Variant& value) {
  TcxGridDataController* data = view_->DataController();
  const TcxRecordIndex record = data->GetFocusedRecordIndex();
  // Before it is told: who hears of it may insert or delete records.
  last_ = {record, item, data->GetValue(record, item)};
  data->SetEditValue(item, value, TcxEditValueSource::Text);
  if (IsOpen() && Record() >= 0) cellValue_ = data->GetEditValue(item);
}

void TcxGridEditing::UndoLast() {
  const std::optional<Step> last = std::exchange(last_, std::nullopt);
  if (!last || last->record < 0) return;
  const TcxRowIndex row = view_->DataController()->GetRowIndexByRecordIndex(last->record, false);
  if (row < 0 || !view_->Controller().GoToCell(row, last->item)) return;
  if (!view_->Columns(last->item)->CanEdit()) return;
  const Alive alive(this);
  try {
    // By its editor, whose handlers count a total: they hear of it as of what is typed.
    Show([&](TcxCustomEditData*&) {
      edit_->SetEditValue(last->before);
      if (IsOpen()) edit_->PostEditValue(false);
    });
  } catch (...) {
    // What was there had been refused, too.
    if (alive) view_->Controller().CancelEdit();
    throw;
  }
}

void TcxGridEditing::DataChanged(const TcxDataChangedInfo& info) {
  // The record is posted, or the program counts a total beside it.
  const bool isBeside = last_ && info.RecordIndex == last_->record && info.ItemIndex != last_->item;
  if (!isTaking_ && !isBeside) last_.reset();
}

void TcxGridEditing::KeepRefused(int item) {
  const ScopedValue taking(isTaking_, true);
  // Or a later post would not ask this editor.
  view_->DataController()->InitItemEditing(item);
  if (!IsOpen()) return;
  cellValue_ = view_->DataController()->GetEditValue(item);
  edit_->SetModifiedAfterValidation(true);
  isLeaving_ = false;
  if (edit_->CanFocus()) edit_->SetFocus();
  if (IsOpen()) edit_->SelectAllText();
}

void TcxGridEditing::EditExit(TObject*) {
  TcxGrid* grid = view_->Grid();
  if (!IsOpen() || isTaking_ || !grid || grid->IsDestroying()) return;
  // The program needs the table for a moment: who has typed there goes on.
  if (!grid->CanFocusEx()) return TakeValue();
  const ScopedValue leaving(isLeaving_, true);
  PostAndClose();
}

void TcxGridEditing::EditFocusChanged(TObject*) {
  // Who has left it comes back when its value is refused.
  if (IsOpen() && edit_->HasFocus() && edit_->EditModified()) BringIntoView();
  if (view_->Grid()) view_->ViewInfo().InvalidateSelection();
}

void TcxGridEditing::EditKeyDown(TObject*, std::uint16_t& key, TShiftState shift) {
  if (!IsOpen()) return;
  // Esc ends the scrolling by the middle button, not the edit.
  if (key == VK_ESCAPE && GetCapture() == view_->Grid()->WindowHandle()) {
    key = 0;
    return;
  }
  BringIntoView();
  // A click has selected the value: what is typed or pasted over it is as new as in a closed cell.
  const bool edits = key == VK_DELETE || key == VK_BACK || (key == VK_INSERT && shift.Has(ssShift));
  const bool types = edits || (IsCharacterKey(key) && (!shift.Has(ssCtrl) || key == 'V'));
  if (auto* edit = Cast<TcxCustomTextEdit>(edit_.Get()); isByMouse_ && edit && types)
    isTypedAnew_ |= edit->SelLength() == std::ssize(edit->GetDisplayText());
  // These would change the number that was just typed; one that stood there is counted on. The next
  // record has no use in a text.
  if ((key == VK_INSERT && !edits) || (isTypedAnew_ && Is<TcxCustomSpinEdit>(edit_.Get())))
    EditAfterKeyDown(nullptr, key, shift);
  // Masks and lists use these up: they are the grid's first, unless a list is open.
  if (!IsOpen() || edit_->HasPopupWindow() || (key != VK_RETURN && key != VK_ESCAPE)) return;
  const std::uint16_t pressed = std::exchange(key, std::uint16_t{0});
  if (pressed == VK_ESCAPE) return view_->Controller().CancelEdit();
  FinishByEnter(shift);
}

void TcxGridEditing::FinishByEnter(TShiftState shift) {
  if (!view_->OptionsBehavior()->GoToNextCellOnEnter()) return view_->Controller().FinishEntry();
  view_->Controller().FocusNextCell(!shift.Has(ssShift));
}

// A click selects all, so that what is typed next replaces the value, as it does in a cell whose
// editor is not open yet. The next click places the caret. Masks always select the character there.
void TcxGridEditing::EditMouseUp(TObject*, TMouseButton, TShiftState, int, int) {
  auto* edit = Cast<TcxCustomTextEdit>(edit_.Get());
  const bool isOpening = std::exchange(isDoubleClicked_, false);
  if (!std::exchange(isClicked_, false) || !edit || edit->InnerTextEdit()->IsMultiLine()) return;
  if ((isOpening || edit->SelLength() <= 1) && !edit->EditModified()) edit->SelectAllText();
}

// Only the double click that has opened the cell: later ones choose a word.
void TcxGridEditing::EditDoubleClicked(TObject*) {
  isClicked_ = isDoubleClicked_ = true;
}

// The table's own menu comes first, as elsewhere in its rows.
void TcxGridEditing::EditContextPopup(TObject*, TPoint point, bool& handled) {
  const bool hasText = Is<TcxCustomTextEdit>(edit_.Get());
  const TPoint place = point == TPoint{-1, -1} ? point : edit_->ClientToScreen(point);
  handled = view_->Grid()->Perform(WM_CONTEXTMENU, hasText ? 0 : HandleToParam(edit_->Handle()),
                                   PointToParam(place));
}

void TcxGridEditing::EditAfterKeyDown(TObject*, std::uint16_t& key, TShiftState shift) {
  const bool inserts = key == VK_INSERT && shift.IsEmpty() && view_->OptionsData()->Inserting();
  // A check box has no text to go through.
  const bool isBeside = key >= VK_END && key <= VK_RIGHT && Is<TcxCustomCheckBox>(edit_.Get());
  const bool isForGrid = inserts || isBeside || key == VK_UP || key == VK_DOWN || key == VK_PRIOR ||
                         key == VK_NEXT || key == VK_TAB;
  if (IsOpen() && key == VK_RETURN) return FinishByEnter(shift);
  if (!IsOpen() || !isForGrid) return;
  std::uint16_t pressed = std::exchange(key, std::uint16_t{0});
  // To the row that is seen there: storing the entry may move it.
  if (pressed == VK_UP || pressed == VK_DOWN) return view_->Controller().KeyDown(pressed, shift);
  if (pressed == VK_TAB) return view_->Controller().FocusNextCell(!shift.Has(ssShift));
  Finish();
  if (!IsDying()) view_->Controller().KeyDown(pressed, shift);
}
