#include "TCustomEdit.h"

#include <algorithm>

#include "ControlItems.h"
#include "EditMessages.h"
#include "FinishTyping.h"
#include "Guards.h"
#include "Input.h"
#include "KeysInOrder.h"
#include "LineHeight.h"
#include "MessageLoop.h"
#include "Published.h"
#include "SavedDC.h"
#include "Store.h"
#include "TAction.h"
#include "TFont.h"
#include "TPopupMenu.h"
#include "ThemeMeasures.h"
#include "WithoutZeros.h"

namespace {

constexpr std::uint32_t kAlignments[] = {ES_LEFT, ES_RIGHT, ES_CENTER};
constexpr std::uint32_t kCases[] = {0, ES_UPPERCASE, ES_LOWERCASE};

// With these a program leads to another record; with arrows to what completes the text, too.
bool EndsEntry(int key) {
  return key == VK_RETURN || key == VK_PRIOR || key == VK_NEXT;
}

}  // namespace

void TCustomEdit::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetControlStyle({csClickEvents, csSetCaption, csDoubleClicks, csFixedHeight});
  SetBounds(0, 0, 121, 21);
  SetTabStop(true);
  SetParentColor(false);
  SetColor(clWindow);
}

void TCustomEdit::Loaded() {
  Inherited::Loaded();
  if (!HasStoredHeight()) AdjustSize();
}

void TCustomEdit::CreateParams(TCreateParams& params) {
  Inherited::CreateParams(params);
  CreateSubClass(params, "EDIT");
  params.Style |= ES_AUTOHSCROLL | ES_AUTOVSCROLL | kAlignments[alignment_] | kCases[charCase_];
  if (passwordChar_) params.Style |= ES_PASSWORD;
  if (!hideSelection_) params.Style |= ES_NOHIDESEL;
  if (readOnly_) params.Style |= ES_READONLY;
  if (!autoSelect_) params.Style |= ES_KEEPCARET;
  if (oemConvert_) params.Style |= ES_OEMCONVERT;
  if (borderStyle_ != bsSingle) return;
  if (Ctl3D())
    params.ExStyle |= WS_EX_CLIENTEDGE;
  else
    params.Style |= WS_BORDER;
}

void TCustomEdit::CreateWnd() {
  Inherited::CreateWnd();
  SendMessage(WindowHandle(), EM_LIMITTEXT, static_cast<WPARAM>(maxLength_));
  if (passwordChar_)
    SendMessage(WindowHandle(), EM_SETPASSWORDCHAR, static_cast<unsigned char>(passwordChar_));
  SendMessage(WindowHandle(), EM_SETSEL, static_cast<WPARAM>(lastSelection_.start),
              lastSelection_.end);
  SendMessage(WindowHandle(), EM_SETMODIFY, wasModified_);
}

// In its next window the caret stands where it stood, and what was typed waits to be saved.
void TCustomEdit::DestroyWnd() {
  if (!IsDying()) {
    lastSelection_ = Selection();
    wasModified_ = Modified();
  }
  Inherited::DestroyWnd();
}

// --- Selection ---

TextRange TCustomEdit::Selection() {
  TextRange range;
  SendMessage(Handle(), EM_GETSEL, reinterpret_cast<WPARAM>(&range.start),
              reinterpret_cast<LPARAM>(&range.end));
  return range;
}

void TCustomEdit::Select(int start, int end) {
  SendMessage(Handle(), EM_SETSEL, static_cast<WPARAM>(start), end);
}

int TCustomEdit::SelStart() {
  return Selection().start;
}

// Who has pressed Enter types on where the program says, also where it leads back here.
void TCustomEdit::SetSelStart(int value) {
  isEntered_ = false;
  Select(value, value);
}

int TCustomEdit::SelLength() {
  return Selection().Length();
}

void TCustomEdit::SetSelLength(int value) {
  const int start = SelStart();
  Select(start, start + value);
}

std::string TCustomEdit::SelText() {
  const TextRange range = Selection();
  return Text().substr(static_cast<std::size_t>(range.start),
                       static_cast<std::size_t>(range.Length()));
}

void TCustomEdit::SetSelText(const std::string& value) {
  const std::string text = WithoutZeros(value);
  SendMessage(Handle(), EM_REPLACESEL, 0, reinterpret_cast<LPARAM>(text.c_str()));
}

void TCustomEdit::SelectAll() {
  Select(0, -1);
}

void TCustomEdit::ClearSelection() {
  SendMessage(Handle(), WM_CLEAR);
}
void TCustomEdit::CopyToClipboard() {
  SendMessage(Handle(), WM_COPY);
}
void TCustomEdit::CutToClipboard() {
  SendMessage(Handle(), WM_CUT);
}
void TCustomEdit::PasteFromClipboard() {
  SendMessage(Handle(), WM_PASTE);
}
void TCustomEdit::Undo() {
  SendMessage(Handle(), WM_UNDO);
}
bool TCustomEdit::CanUndo() {
  return HandleAllocated() && SendMessage(WindowHandle(), EM_CANUNDO);
}
bool TCustomEdit::Modified() {
  return HandleAllocated() ? SendMessage(WindowHandle(), EM_GETMODIFY) != 0 : wasModified_;
}
void TCustomEdit::SetModified(bool value) {
  SendMessage(Handle(), EM_SETMODIFY, value);
}

// --- Properties ---

void TCustomEdit::PutStyle(std::uint32_t mask, std::uint32_t bits) {
  if (!HandleAllocated()) return;
  SetWindowStyle(WindowHandle(), (GetWindowStyle(WindowHandle()) & ~mask) | bits);
  SendMessage(WindowHandle(), WM_STYLECHANGED);
  Invalidate();
}

void TCustomEdit::SetAlignment(TAlignment value) {
  if (Store(alignment_, value)) PutStyle(ES_CENTER | ES_RIGHT, kAlignments[value]);
}

void TCustomEdit::SetAutoSelect(bool value) {
  if (Store(autoSelect_, value)) PutStyle(ES_KEEPCARET, value ? 0u : ES_KEEPCARET);
}

void TCustomEdit::SetBorderStyle(TBorderStyle value) {
  if (Store(borderStyle_, value)) RecreateWnd();
}

void TCustomEdit::SetCharCase(TEditCharCase value) {
  if (Store(charCase_, value)) PutStyle(ES_UPPERCASE | ES_LOWERCASE, kCases[value]);
}

void TCustomEdit::SetHideSelection(bool value) {
  if (Store(hideSelection_, value)) PutStyle(ES_NOHIDESEL, value ? 0u : ES_NOHIDESEL);
}

void TCustomEdit::SetMaxLength(int value) {
  if (!Store(maxLength_, value)) return;
  if (HandleAllocated()) SendMessage(WindowHandle(), EM_LIMITTEXT, static_cast<WPARAM>(value));
}

void TCustomEdit::SetPasswordChar(char value) {
  if (!Store(passwordChar_, value)) return;
  if (HandleAllocated())
    SendMessage(WindowHandle(), EM_SETPASSWORDCHAR, static_cast<unsigned char>(value));
}

void TCustomEdit::SetReadOnly(bool value) {
  if (!Store(readOnly_, value)) return;
  if (HandleAllocated()) SendMessage(WindowHandle(), EM_SETREADONLY, value);
}

bool TCustomEdit::CanAutoSize(int& width, int& height) {
  height = LineHeight(Font()->Handle()) + ThemeMeasures::kFieldAir;
  return true;
}

// Code may give it a large font before a height.
bool TCustomEdit::CanResize(int& width, int& height) {
  const int room = borderStyle_ == bsNone ? 0 : ThemeMeasures::kLeastFieldAir;
  if (AutoSize() && Align() == alNone)
    height = std::max(height, LineHeight(Font()->Handle()) + room);
  return Inherited::CanResize(width, height);
}

void TCustomEdit::SetFocus() {
  const Alive alive(this);
  Inherited::SetFocus();
  if (alive && IsEntered()) SelectAll();
}

// --- Messages ---

void TCustomEdit::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case CN_COMMAND:
      if (HiWord(message.WParam) == EN_CHANGE && !ControlState().Has(csCreating)) Change();
      return;
    case CM_CLOSEDROPDOWN:  // toolbars have the keys of their commands before
    case CN_KEYDOWN: {
      // A command leaves it ended, and so does Ctrl alone.
      const int key = static_cast<int>(message.WParam);
      if (EndsEntry(key))
        isEntered_ = autoSelect_ && !(GetWindowStyle(WindowHandle()) & ES_MULTILINE);
      else if (key > VK_MENU && IsTextKey(key, KeyboardShiftState()))
        isEntered_ = false;
      return Inherited::Dispatch(message);
    }
    case WM_CHAR:  // of a key on the screen, or the one that has opened a cell
      if (message.WParam != VK_RETURN) isEntered_ = false;
      return Inherited::Dispatch(message);
    case WM_LBUTTONDOWN:
      isEntered_ = false;
      return Inherited::Dispatch(message);
    case WM_KEYDOWN: {
      // What leads on may end an entry: letters are for whatever comes next.
      const auto typedOn = KeysWait(message.WParam <= VK_DELETE);
      return Inherited::Dispatch(message);
    }
    case CM_ENTER:
      if (autoSelect_ && !IsFocusComingBack() && !ControlState().Has(csLButtonDown) &&
          !(GetWindowStyle(WindowHandle()) & ES_MULTILINE))
        SelectAll();
      return Inherited::Dispatch(message);
    case CM_TEXTCHANGED:
      Inherited::Dispatch(message);
      // A window tells it by itself.
      if (!IsDying() && !HandleAllocated() && !IsIn(csLoading)) Change();
      return;
    case CM_FONTCHANGED:
      Inherited::Dispatch(message);
      return AdjustSize();
    case CM_CTL3DCHANGED:
      if (borderStyle_ == bsSingle) RecreateWnd();
      return Inherited::Dispatch(message);
    default:
      Inherited::Dispatch(message);
  }
}

std::span<const Published> TEdit::PublishedItems() {
  static constexpr auto items = WithWindowItems<TEdit>({
      PROPERTY(Alignment).Default(taLeftJustify),
      PROPERTY(AutoSelect).Default(true),
      PROPERTY(AutoSize).Default(true),
      PROPERTY(BorderStyle).Default(bsSingle),
      PROPERTY(CharCase).Default(ecNormal),
      PROPERTY(Color).Names(kColorNames).Default(clWindow),
      PROPERTY(Ctl3D).Default(true),
      MEMBER(Font).Stored<&TEdit::IsFontStored>(),
      PROPERTY(HideSelection).Default(true),
      PROPERTY(MaxLength).Default(0),
      PROPERTY(OEMConvert).Default(false),
      PROPERTY(ParentColor).Default(false),
      PROPERTY(PasswordChar).Default('\0'),
      PROPERTY(ReadOnly).Default(false),
      PROPERTY(TabStop).Default(true),
      PROPERTY(Text),
      MEMBER(OnChange),
  });
  return items;
}

void TEdit::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetAutoSize(true);
}

void TEdit::Dispatch(TMessage& message) {
  Inherited::Dispatch(message);
  if (message.Msg == WM_SETTEXT && !IsDying() && IsEntered()) SelectAll();
}
