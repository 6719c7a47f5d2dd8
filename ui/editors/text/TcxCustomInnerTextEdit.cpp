#include "TcxCustomInnerTextEdit.h"

#include "EditMessages.h"
#include "MessageLoop.h"
#include "Store.h"
#include "TcxTextEdit.h"
#include "VariantTexts.h"

void TcxCustomInnerTextEdit::Create(TComponent* owner) {
  // It has no size of its own: the editor places it.
  const ScopedCount creating(boundsLock_);
  Inherited::Create(owner);
  SetParentFont(false);
  SetTabStop(false);
  TCustomEdit::SetAutoSize(false);
  SetContainer(Cast<TcxContainer>(owner));
}

TcxCustomTextEdit* TcxCustomInnerTextEdit::Editor() {
  return static_cast<TcxCustomTextEdit*>(GetControlContainer());
}

void TcxCustomInnerTextEdit::LockBounds(bool lock) {
  boundsLock_ = std::max(boundsLock_ + (lock ? 1 : -1), 0);
}

void TcxCustomInnerTextEdit::SetBounds(int left, int top, int width, int height) {
  if (boundsLock_ == 0) Inherited::SetBounds(left, top, width, height);
}

bool TcxCustomInnerTextEdit::CanFocus() {
  return GetControlContainer() ? GetControlContainer()->CanFocus() : Inherited::CanFocus();
}

void TcxCustomInnerTextEdit::CreateWnd() {
  Inherited::CreateWnd();
  SendMessage(Handle(), EM_SETMARGINS, EC_LEFTMARGIN | EC_RIGHTMARGIN, MakeLong(0, 1));
}

std::intptr_t TcxCustomInnerTextEdit::CallDefWndProc(std::uint32_t message, std::uintptr_t wParam,
                                                     std::intptr_t lParam) {
  TMessage toNative{message, wParam, lParam, 0};
  DefWndProc()(Handle(), toNative);
  return toNative.Result;
}

void TcxCustomInnerTextEdit::SetEditValue(const Variant& value) {
  const std::string text = VariantToAnsiString(value);
  if (text != Text()) SetText(text);
}

void TcxCustomInnerTextEdit::SafelySetFocus() {
  const ObjectLink alive(this);
  const bool autoSelect = AutoSelect();
  SetAutoSelect(false);
  Finally([this] { SetFocus(); },
          [&] {
            if (alive) SetAutoSelect(autoSelect);
          });
}

void TcxCustomInnerTextEdit::SelectAll() {
  if (HandleAllocated()) TCustomEdit::SelectAll();
}

int TcxCustomInnerTextEdit::GetFirstVisibleCharIndex() {
  return LoWord(SendMessage(Handle(), EM_CHARFROMPOS, 0, PointToParam({0, 0})));
}

int TcxCustomInnerTextEdit::GetCaretCharIndex() {
  return HandleAllocated() ? static_cast<int>(SendMessage(Handle(), EM_GETCARETINDEX, 0, 0)) : 0;
}

// A right or centred text moves to the left while it is edited.
void TcxCustomInnerTextEdit::SetAlignment(TAlignment value, bool leftOnEditing) {
  wantedAlignment_ = value;
  leftOnEditing_ = leftOnEditing;
  ShowAlignment();
}

void TcxCustomInnerTextEdit::ShowAlignment() {
  TCustomEdit::SetAlignment(leftOnEditing_ && Focused() ? taLeftJustify : wantedAlignment_);
}

void TcxCustomInnerTextEdit::SetEchoMode(TcxEditEchoMode value, char passwordChar) {
  SetPasswordChar(value == eemNormal ? '\0' : passwordChar ? passwordChar : '*');
}

// --- Keys ---

void TcxCustomInnerTextEdit::KeyDown(std::uint16_t& key, TShiftState shift) {
  const ObjectLink alive(this);
  keyHandled_ = false;
  Inherited::KeyDown(key, shift);
  if (alive) keyLeft_ = key;
}

void TcxCustomInnerTextEdit::KeyPress(char& key) {
  const ObjectLink alive(this);
  keyHandled_ = false;
  Inherited::KeyPress(key);
  if (alive && !key) keyHandled_ = true;
}

// The native field beeps at these.
void TcxCustomInnerTextEdit::NativeKeyPress(char& key) {
  const bool isEnter = key == '\r';
  if ((isEnter || key == VK_ESCAPE) && Editor() && Editor()->KeepsFromField(isEnter)) key = '\0';
  if (key) Inherited::NativeKeyPress(key);
}

// A key that moved nothing goes on to the editor's host.
void TcxCustomInnerTextEdit::KeyDownMessage(TMessage& message) {
  const ObjectLink alive(this);
  const State before = CurrentState();
  keyLeft_ = 0;
  Inherited::Dispatch(message);
  if (!alive || !keyLeft_ || keyHandled_ || !Editor() || !HandleAllocated()) return;
  if (CurrentState() == before) Editor()->DoAfterKeyDown(keyLeft_, GetCurrentShiftState());
}

void TcxCustomInnerTextEdit::CharMessage(TMessage& message) {
  const ObjectLink alive(this);
  const State before = CurrentState();
  Inherited::Dispatch(message);
  if (!alive || !Editor() || !HandleAllocated()) return;
  Editor()->CharHandled(!keyHandled_ && CurrentState() != before);
}

// --- Messages ---

void TcxCustomInnerTextEdit::Dispatch(TMessage& message) {
  const MessageScope scope;
  const ObjectLink alive(this);
  TcxCustomTextEdit* editor = Editor();
  if (!editor || editor->IsDestroying()) return Inherited::Dispatch(message);
  switch (message.Msg) {
    case WM_KEYDOWN:
      return KeyDownMessage(message);
    case WM_CHAR:
      return CharMessage(message);
    case EM_REPLACESEL:
      if (editor->Focused() && !editor->DoEditing()) return;
      break;
    case WM_CLEAR:
      return editor->ClearByUserCommand();
    case EM_SETSEL:
      Inherited::Dispatch(message);
      if (alive) onSelChange_(this);
      return;
    case WM_UNDO:
      Inherited::Dispatch(message);
      if (alive) editor->AfterUndo();
      return;
    case WM_SETFOCUS:
    case WM_KILLFOCUS:
      Inherited::Dispatch(message);
      if (alive && !IsDying()) ShowAlignment();
      return;
    case WM_GETDLGCODE:
      Inherited::Dispatch(message);
      if (editor->IsInplace() || editor->HasPopupWindow()) message.Result |= DLGC_WANTALLKEYS;
      return;
    default:
      break;
  }
  Inherited::Dispatch(message);
}
