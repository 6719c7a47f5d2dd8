#include "Input.h"
#include "InputRoutines.h"
#include "MessageLoop.h"
#include "TcxCustomEdit.h"
#include "TcxWindowProcController.h"

// An editor that a host lays over a cell. It starts as if the key or the press that began the
// editing had met it.

void TcxCustomEdit::Activate(TcxCustomEditData*& editData) {
  const Alive alive(this);
  // It may have been pressed in another cell just now.
  doubleClickTimer_->SetEnabled(false);
  if (!editData && GetEditDataClass())
    editData = GetEditDataClass().New(&TcxCustomEditData::CreateForEdit, this);
  editData_ = editData;
  if (editData && editData->Cleared) {
    InitializeEditData();
    editData->Cleared = false;
  }
  SetVisible(true);
  if (alive && HandleAllocated() && CanFocus()) {
    SetFocus();
    if (alive && ActiveProperties()->AutoSelect()) SelectAllText();
  }
  if (!alive) return;
  RefreshDisplayValue();
  SetEditModified(false);
}

void TcxCustomEdit::ActivateByKey(char key, TcxCustomEditData*& editData) {
  const Alive alive(this);
  Finally(
      [&] {
        BeginKeyActivation();
        Activate(editData);
        if (alive && CanForwardActivationKey(key) && HandleAllocated())
          SendMessage(Handle(), WM_CHAR, static_cast<unsigned char>(key), 0);
      },
      [&] {
        if (alive) EndKeyActivation();
      });
}

void TcxCustomEdit::BeginKeyActivation() {
  // Who types on while a handler works may be in the next cell already.
  EndKeyActivation();
  if (InnerControl())
    keyActivationHook_ = GetWindowProcController()->AddWindowProcForControl(
        InnerControl(), TWndMethod::Of<&TcxCustomEdit::ActivationKeyWndProc>(this));
}

void TcxCustomEdit::EndKeyActivation() {
  if (auto* controller = GetWindowProcController())
    controller->RemoveWindowProc(keyActivationHook_);
}

void TcxCustomEdit::ActivationKeyWndProc(TMessage& message) {
  CallPreviousWindowProc(keyActivationHook_, message);
}

void TcxCustomEdit::ActivateByMouse(TShiftState shift, int x, int y, TcxCustomEditData*& editData) {
  const Alive alive(this);
  Activate(editData);
  if (!alive || !HandleAllocated() || !Parent()) return;
  const TPoint screen = Parent()->ClientToScreen({x, y});
  const auto send = [&](std::uint32_t message, int keys) {
    if (!alive || !HandleAllocated()) return;
    // The press goes to what lies under it: the text, or a button of the editor.
    HWND target = Handle();
    if (TWinControl* inner = InnerControl();
        inner && inner->HandleAllocated() && IsWindowVisible(inner->Handle()) &&
        PtInRect(inner->ClientRect(), inner->ScreenToClient(screen)))
      target = inner->Handle();
    TPoint client = screen;
    ::ScreenToClient(target, client);
    SendMessage(target, message, keys, PointToParam(client));
  };
  if (shift.Has(ssLeft)) {
    send(WM_MOUSEMOVE, 0);
    send(WM_LBUTTONDOWN, ShiftStateToKeyFlags(shift));
    // A message box has taken the release.
    const HWND holder = GetCapture();
    const bool isOurs = alive && (MouseCapture() || IsChild(Handle(), holder));
    if (isOurs && GetKeyState(VK_LBUTTON) >= 0) ReleaseCapture();
  } else {
    send(WM_LBUTTONUP, ShiftStateToKeyFlags(shift));
  }
  if (alive) doubleClickTimer_->SetEnabled(true);
}

bool TcxCustomEdit::Deactivate() {
  const Alive alive(this);
  doubleClickTimer_->SetEnabled(false);
  userInput_ = false;
  if (!ValidateEdit(true)) return false;
  RefreshDisplayValue();
  return static_cast<bool>(alive);
}

void TcxCustomEdit::ShowCellValue(const Variant& value) {
  const MessageScope memory;
  const ScopedValue showing(isShowingCell_, true);
  LockingChangeEvents([&] { SetEditValue(value); }, false);
}

// By a handler, a button or a window of the program's.
void TcxCustomEdit::EnterInCell() {
  if (!state_.allowed) {
    const ScopedCount locked(editingEventLock_);
    bool canEdit = true;
    OnEditing(this, canEdit);
    if (IsDying()) return;
    BeginEditing();
  }
  if (!ModifiedAfterEnter()) state_.entry = Entry::Taken;
  state_.edit = true;
}

void TcxCustomEdit::DoubleClickTimePassed(TObject*) {
  doubleClickTimer_->SetEnabled(false);
}
