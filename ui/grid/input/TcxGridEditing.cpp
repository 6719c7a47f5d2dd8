#include "TcxGridEditing.h"

#include "EditorStrings.h"
#include "Keys.h"
#include "TcxGrid.h"
#include "TcxGridColumn.h"
#include "TcxGridTableView.h"

void TcxGridEditing::Destroy() {
  FreeEditors();
  Inherited::Destroy();
}

void TcxGridEditing::FreeEditors() {
  Close();
  Free(editors_);
}

void TcxGridEditing::ColumnGoes(TcxGridColumn* column) {
  if (column_ == column) Close();
  if (editors_) editors_->RemoveEditFor(column->GetProperties());
}

// --- Opening ---

template <class F>
void TcxGridEditing::Show(F activate) {
  TcxGrid* grid = view_->Grid();
  const int row = view_->DataController()->GetFocusedRowIndex();
  const int focused = view_->Controller().FocusedColumn();
  if (IsOpen() || !grid || row < 0 || focused < 0) return;
  TcxGridColumn* column = view_->Columns(focused);
  if (!view_->OptionsData()->Editing() || !column->CanEdit()) return;
  const MessageScope scope;
  const ObjectLink alive(this);
  if (!editors_) editors_ = New<TcxInplaceEditList>(grid);
  TcxCustomEdit* edit = editors_->GetEditFor(column->GetProperties());
  if (CanFollowRepositoryItem(column->GetProperties(), column->RepositoryItem()))
    edit->SetRepositoryItem(column->RepositoryItem());
  edit_ = edit;
  column_ = column;
  // The cell's font on a field's colours.
  const auto look = view_->ViewInfo().LookOf(row, focused);
  edit->Style()->LookAndFeel()->SetMasterLookAndFeel(grid->LookAndFeel());
  edit->Style()->SetFont(look.font);
  edit->Style()->SetColor(clWindow);
  edit->Style()->SetTextColor(clWindowText);
  edit->SetParent(grid);
  Place();
  edit->SetEditValue(view_->DataController()->GetEditValue(column->Index()));
  edit->OnEditing = TcxEditEditingEvent::Of<&TcxGridEditing::EditEditing>(this);
  edit->OnPostEditValue = TNotifyEvent::Of<&TcxGridEditing::EditPosted>(this);
  edit->OnExit = TNotifyEvent::Of<&TcxGridEditing::EditExit>(this);
  edit->OnKeyDown = TKeyEvent::Of<&TcxGridEditing::EditKeyDown>(this);
  edit->OnAfterKeyDown = TKeyEvent::Of<&TcxGridEditing::EditAfterKeyDown>(this);
  activate(column->EditData());
  if (alive && edit_) view_->ViewInfo().InvalidateCell(row, focused);
}

void TcxGridEditing::Open() {
  Show([this](TcxCustomEditData*& data) { edit_->Activate(data); });
}

void TcxGridEditing::OpenByKey(char key) {
  Show([this, key](TcxCustomEditData*& data) { edit_->ActivateByKey(key, data); });
}

void TcxGridEditing::OpenByMouse(TShiftState shift, TPoint point) {
  // The press is the editor's from now on.
  view_->Grid()->SetMouseCapture(false);
  Show([&](TcxCustomEditData*& data) { edit_->ActivateByMouse(shift, point.X, point.Y, data); });
}

void TcxGridEditing::Place() {
  if (!IsOpen()) return;
  const int row = view_->DataController()->GetFocusedRowIndex();
  const TRect bounds = view_->ViewInfo().EditBounds(row, column_->Index());
  edit_->SetBounds(bounds.Left, bounds.Top, bounds.Width(), bounds.Height());
}

void TcxGridEditing::LoadValue() {
  if (IsOpen() && !edit_->EditModified())
    edit_->SetEditValue(view_->DataController()->GetEditValue(column_->Index()));
}

// --- Closing ---

void TcxGridEditing::Finish() {
  if (!IsOpen() || finishing_) return;
  const MessageScope scope;
  const ObjectLink alive(this);
  const ScopedValue finishing(finishing_, true);
  // A refused value raises, and the editor keeps the focus.
  if (!edit_->Deactivate()) Abort();
  if (!alive || !IsOpen()) return;
  if (edit_->EditModified()) edit_->PostEditValue(false);
  if (alive) Close();
}

void TcxGridEditing::TakeValue() {
  if (!IsOpen() || finishing_) return;
  const MessageScope scope;
  const ObjectLink alive(this);
  const ScopedValue finishing(finishing_, true);
  if (!edit_->ValidateEdit(true)) Abort();
  if (alive && IsOpen() && edit_->EditModified()) edit_->PostEditValue(false);
}

void TcxGridEditing::Cancel() {
  if (!IsOpen()) return;
  edit_->SetEditModified(false);
  Close();
}

void TcxGridEditing::Close() {
  if (!IsOpen()) return;
  const MessageScope scope;
  const ObjectLink alive(this);
  const ObjectLink edit(edit_.Get());
  const int column = column_->Index();
  edit_ = nullptr;
  column_ = nullptr;
  edit->OnExit = {};
  edit->SetEditModified(false);
  TcxGrid* grid = view_->Grid();
  const bool hadFocus = edit->HasFocus();
  if (grid && hadFocus && grid->CanFocusEx()) grid->SetFocus();
  if (edit) edit->SetVisible(false);
  if (alive && view_->Grid())
    view_->ViewInfo().InvalidateCell(view_->DataController()->GetFocusedRowIndex(), column);
}

// --- What the editor tells ---

void TcxGridEditing::EditEditing(TObject*, bool& canEdit) {
  canEdit = column_ && view_->DataController()->InitItemEditing(column_->Index());
}

void TcxGridEditing::EditPosted(TObject*) {
  if (!IsOpen()) return;
  TcxGridDataController* data = view_->DataController();
  const int item = column_->Index();
  const ObjectLink alive(this);
  const auto refused = [&] {
    if (!alive || !IsOpen()) return;
    // Or a later post would not ask this editor.
    data->InitItemEditing(item);
    if (!alive || !IsOpen()) return;
    edit_->SetModifiedAfterValidation(true);
    if (edit_->CanFocus()) edit_->SetFocus();
    if (alive && IsOpen()) edit_->SelectAllText();
  };
  bool isTaken = false;
  try {
    isTaken = data->SetEditValue(item, edit_->EditValue(), TcxEditValueSource::Text);
  } catch (const EConvertError&) {
    refused();
    throw EcxEditValidationError(ResourceStringText(cxSEditValidateErrorText));
  } catch (...) {
    refused();
    throw;
  }
  if (!isTaken && alive) {
    refused();
    throw EcxEditValidationError(ResourceStringText(cxSEditValidateErrorText));
  }
}

// The focus goes elsewhere. Hidden only once it is gone.
void TcxGridEditing::EditExit(TObject*) {
  TcxGrid* grid = view_->Grid();
  if (!IsOpen() || finishing_ || !grid || grid->IsDestroying()) return;
  const MessageScope scope;
  const ObjectLink alive(this);
  const ScopedValue finishing(finishing_, true);
  if (edit_->EditModified()) edit_->PostEditValue(false);
  if (alive && IsOpen()) Close();
}

void TcxGridEditing::EditKeyDown(TObject*, std::uint16_t& key, TShiftState shift) {
  // Masks and lists use these up: they are the grid's first, unless a list is open.
  if (!IsOpen() || edit_->HasPopupWindow() || (key != VK_RETURN && key != VK_ESCAPE)) return;
  const std::uint16_t pressed = std::exchange(key, std::uint16_t{0});
  TcxGridController& controller = view_->Controller();
  if (pressed == VK_ESCAPE) return controller.CancelEdit();
  const ObjectLink alive(this);
  Finish();
  if (alive && view_->OptionsBehavior()->GoToNextCellOnEnter())
    controller.FocusNextCell(!shift.Has(ssShift));
}

void TcxGridEditing::EditAfterKeyDown(TObject*, std::uint16_t& key, TShiftState shift) {
  if (!IsOpen()) return;
  switch (key) {
    case VK_UP:
    case VK_DOWN:
    case VK_PRIOR:
    case VK_NEXT:
    case VK_TAB: {
      const std::uint16_t pressed = std::exchange(key, std::uint16_t{0});
      const ObjectLink alive(this);
      Finish();
      if (!alive) return;
      if (pressed == VK_TAB) return view_->Controller().FocusNextCell(!shift.Has(ssShift));
      std::uint16_t forGrid = pressed;
      return view_->Controller().KeyDown(forGrid, shift);
    }
    default:
      return;
  }
}
