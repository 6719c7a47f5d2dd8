#include "TcxInnerTextField.h"

#include "EditMessages.h"
#include "MessageLoop.h"
#include "Store.h"
#include "TMemo.h"
#include "TcxTextEdit.h"
#include "VariantTexts.h"

template <class Native>
void TcxInnerTextField<Native>::Create(TComponent* owner) {
  // It has no size of its own: the editor places it.
  const ScopedCount creating(boundsLock_);
  Inherited::Create(owner);
  this->SetParentFont(false);
  this->SetTabStop(false);
  Native::SetAutoSize(false);
  this->SetContainer(Cast<TcxContainer>(owner));
}

template <class Native>
TcxCustomTextEdit* TcxInnerTextField<Native>::Editor() {
  return static_cast<TcxCustomTextEdit*>(this->GetControlContainer());
}

template <class Native>
void TcxInnerTextField<Native>::LockBounds(bool lock) {
  boundsLock_ = std::max(boundsLock_ + (lock ? 1 : -1), 0);
}

template <class Native>
void TcxInnerTextField<Native>::SetBounds(int left, int top, int width, int height) {
  if (boundsLock_ == 0) Inherited::SetBounds(left, top, width, height);
}

template <class Native>
bool TcxInnerTextField<Native>::CanFocus() {
  return this->GetControlContainer() ? this->GetControlContainer()->CanFocus()
                                     : Inherited::CanFocus();
}

template <class Native>
void TcxInnerTextField<Native>::CreateWnd() {
  Inherited::CreateWnd();
  SendMessage(this->Handle(), EM_SETMARGINS, EC_LEFTMARGIN | EC_RIGHTMARGIN, MakeLong(0, 1));
}

template <class Native>
std::intptr_t TcxInnerTextField<Native>::CallDefWndProc(std::uint32_t message,
                                                        std::uintptr_t wParam,
                                                        std::intptr_t lParam) {
  TMessage toNative{message, wParam, lParam, 0};
  this->DefWndProc()(this->Handle(), toNative);
  return toNative.Result;
}

template <class Native>
void TcxInnerTextField<Native>::SetEditValue(const Variant& value) {
  this->SetText(VariantToAnsiString(value));
}

template <class Native>
void TcxInnerTextField<Native>::SafelySetFocus() {
  const Alive alive(this);
  const bool autoSelect = this->AutoSelect();
  this->SetAutoSelect(false);
  Finally([this] { this->SetFocus(); },
          [&] {
            if (alive) this->SetAutoSelect(autoSelect);
          });
}

template <class Native>
void TcxInnerTextField<Native>::SelectAll() {
  if (this->HandleAllocated()) Native::SelectAll();
}

template <class Native>
int TcxInnerTextField<Native>::GetFirstVisibleCharIndex() {
  return LoWord(SendMessage(this->Handle(), EM_CHARFROMPOS, 0, PointToParam({0, 0})));
}

template <class Native>
int TcxInnerTextField<Native>::GetCaretCharIndex() {
  return this->HandleAllocated()
             ? static_cast<int>(SendMessage(this->Handle(), EM_GETCARETINDEX, 0, 0))
             : 0;
}

// A right or centred text moves to the left while it is edited.
template <class Native>
void TcxInnerTextField<Native>::SetAlignment(TAlignment value, bool leftOnEditing) {
  wantedAlignment_ = value;
  leftOnEditing_ = leftOnEditing;
  ShowAlignment();
}

template <class Native>
void TcxInnerTextField<Native>::ShowAlignment() {
  Native::SetAlignment(leftOnEditing_ && this->Focused() ? taLeftJustify : wantedAlignment_);
}

template <class Native>
void TcxInnerTextField<Native>::SetEchoMode(TcxEditEchoMode value, char passwordChar) {
  this->SetPasswordChar(value == eemNormal ? '\0' : passwordChar ? passwordChar : '*');
}

// --- Keys ---

template <class Native>
void TcxInnerTextField<Native>::KeyDown(std::uint16_t& key, TShiftState shift) {
  keyHandled_ = false;
  Inherited::KeyDown(key, shift);
  keyLeft_ = key;
}

template <class Native>
void TcxInnerTextField<Native>::KeyPress(char& key) {
  keyHandled_ = false;
  Inherited::KeyPress(key);
  if (!key) keyHandled_ = true;
}

// The native field beeps at these.
template <class Native>
void TcxInnerTextField<Native>::NativeKeyPress(char& key) {
  const bool isEnter = key == '\r';
  if ((isEnter || key == VK_ESCAPE) && Editor() && Editor()->KeepsFromField(isEnter)) key = '\0';
  if (key) Inherited::NativeKeyPress(key);
}

// A key that moved nothing goes on to the editor's host.
template <class Native>
void TcxInnerTextField<Native>::KeyDownMessage(TMessage& message) {
  if (Editor()->PassKeyToList(message)) return;
  const auto hearing = Editor()->HearKey(message.WParam == VK_RETURN);
  const State before = CurrentState();
  keyLeft_ = 0;
  Inherited::Dispatch(message);
  if (!keyLeft_ || keyHandled_ || !Editor() || !this->HandleAllocated()) return;
  if (CurrentState() == before) Editor()->DoAfterKeyDown(keyLeft_, GetCurrentShiftState());
}

template <class Native>
void TcxInnerTextField<Native>::CharMessage(TMessage& message) {
  const auto hearing = Editor()->HearKey(message.WParam == VK_RETURN);
  const State before = CurrentState();
  Inherited::Dispatch(message);
  if (!Editor() || !this->HandleAllocated()) return;
  Editor()->CharHandled(!keyHandled_ && CurrentState() != before);
}

// --- Messages ---

// Tab leads from cell to cell.
static bool WantsKey(const TcxCustomTextEdit* editor, WPARAM key) {
  if (key == VK_ESCAPE) return editor->HasRefusedEntry();
  return key == VK_TAB && editor->IsInplace() && GetKeyState(VK_CONTROL) >= 0;
}

template <class Native>
void TcxInnerTextField<Native>::Dispatch(TMessage& message) {
  TcxCustomTextEdit* editor = Editor();
  if (!editor || editor->IsDestroying()) return Inherited::Dispatch(message);
  switch (message.Msg) {
    case WM_KEYDOWN:
      return KeyDownMessage(message);
    case WM_CHAR:
      return CharMessage(message);
    case WM_KEYUP: {
      const auto hearing = editor->HearKey(message.WParam == VK_RETURN);
      return Inherited::Dispatch(message);
    }
    case EM_REPLACESEL:
      // What is typed and pasted comes so, and what the program inserts: that asks nobody.
      if (message.WParam != static_cast<WPARAM>(EditUndo::None) && editor->Focused() &&
          !editor->DoEditing())
        return;
      break;
    case WM_CLEAR:
      return editor->ClearByUserCommand();
    case CM_WANTSPECIALKEY:
      if (!WantsKey(editor, message.WParam)) break;
      message.Result = 1;
      return;
    case WM_GETDLGCODE:
      Inherited::Dispatch(message);
      if (editor->IsInplace() || editor->HasPopupWindow()) message.Result |= DLGC_WANTALLKEYS;
      return;
    default:
      break;
  }
  Inherited::Dispatch(message);
  if (this->IsDying()) return;
  switch (message.Msg) {
    case EM_SETSEL:
      return onSelChange_(this);
    case WM_UNDO:
      return editor->AfterUndo();
    case CN_KEYDOWN:
      return message.WParam == VK_RETURN && message.Result ? editor->EndWord() : void();
    case WM_SETFOCUS:
    case WM_KILLFOCUS:
      return ShowAlignment();
    default:
      return;
  }
}

template class TcxInnerTextField<TCustomEdit>;
template class TcxInnerTextField<TMemo>;
