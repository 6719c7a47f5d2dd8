#include "TMemo.h"

#include "ControlItems.h"
#include "EditMessages.h"
#include "Input.h"
#include "MessageLoop.h"
#include "Published.h"
#include "Store.h"
#include "TFont.h"
#include "TMemoStrings.h"
#include "TPopupMenu.h"

void TCustomMemo::Create(TComponent* owner) {
  lines_ = New<TMemoStrings>(this);
  Inherited::Create(owner);
  RemoveStyle(csFixedHeight);
  SetBounds(0, 0, 185, 89);
}

void TCustomMemo::FreeParts() {
  Free(lines_);
}

void TCustomMemo::CreateParams(TCreateParams& params) {
  Inherited::CreateParams(params);
  params.Style |= ES_MULTILINE;
  if (wordWrap_) params.Style &= ~ES_AUTOHSCROLL;
  if (scrollBars_ == ssHorizontal || scrollBars_ == ssBoth) params.Style |= WS_HSCROLL;
  if (scrollBars_ == ssVertical || scrollBars_ == ssBoth) params.Style |= WS_VSCROLL;
}

TStrings* TCustomMemo::Lines() const {
  return lines_;
}

void TCustomMemo::SetLines(TStrings* value) {
  lines_->Assign(value);
}

TPoint TCustomMemo::CaretPos() {
  const HWND window = Handle();
  const auto start = static_cast<int>(SendMessage(window, EM_LINEINDEX, WPARAM(-1)));
  const LRESULT line = SendMessage(window, EM_LINEFROMCHAR, static_cast<WPARAM>(start));
  const TextRange selection = Selection();
  const int caret = selection.start >= start ? selection.start : selection.end;
  return {caret - start, static_cast<int>(line)};
}

void TCustomMemo::SetCaretPos(TPoint value) {
  const auto start =
      static_cast<int>(SendMessage(Handle(), EM_LINEINDEX, static_cast<WPARAM>(value.Y)));
  Select(start + value.X, start + value.X);
}

void TCustomMemo::SetScrollBars(TScrollStyle value) {
  if (Store(scrollBars_, value)) RecreateWnd();
}

void TCustomMemo::SetWordWrap(bool value) {
  if (Store(wordWrap_, value)) RecreateWnd();
}

void TCustomMemo::KeyPress(char& key) {
  Inherited::KeyPress(key);
  if (key == '\r' && !wantReturns_) key = '\0';
}

void TCustomMemo::WndProc(TMessage& message) {
  const bool changes = message.Msg == WM_SETTEXT ||
                       (message.Msg == CN_COMMAND && HiWord(message.WParam) == EN_CHANGE);
  if (changes && lines_) lines_->TextChanged();
  Inherited::WndProc(message);
  if (!IsDying() && message.Msg == WM_SETTEXT) lines_->TextChanged();
}

void TCustomMemo::Dispatch(TMessage& message) {
  // With Ctrl it leaves the memo.
  const auto writesTabs = [this] {
    return wantTabs_ && !ReadOnly() && GetKeyState(VK_CONTROL) >= 0;
  };
  switch (message.Msg) {
    case WM_GETDLGCODE:
      Inherited::Dispatch(message);
      if (writesTabs()) message.Result |= DLGC_WANTTAB;
      return;
    case CM_WANTSPECIALKEY:
      Inherited::Dispatch(message);
      // Esc and the rest stay the form's.
      if (message.WParam == VK_RETURN && !ReadOnly() &&
          (wantReturns_ || GetKeyState(VK_CONTROL) < 0))
        message.Result = 1;
      if (message.WParam == VK_TAB && writesTabs()) message.Result = 1;
      return;
    default:
      Inherited::Dispatch(message);
  }
}

std::span<const Published> TMemo::PublishedItems() {
  static constexpr auto items = WithWindowItems<TMemo>({
      PROPERTY(Alignment).Default(taLeftJustify),
      PROPERTY(BorderStyle).Default(bsSingle),
      PROPERTY(CharCase).Default(ecNormal),
      PROPERTY(Color).Names(kColorNames).Default(clWindow),
      PROPERTY(Ctl3D).Default(true),
      MEMBER(Font).Stored<&TMemo::IsFontStored>(),
      PROPERTY(HideSelection).Default(true),
      MEMBER(Lines),
      PROPERTY(MaxLength).Default(0),
      PROPERTY(ParentColor).Default(false),
      PROPERTY(ReadOnly).Default(false),
      PROPERTY(ScrollBars).Default(ssNone),
      PROPERTY(TabStop).Default(true),
      PROPERTY(WantReturns).Default(true),
      PROPERTY(WantTabs).Default(false),
      PROPERTY(WordWrap).Default(true),
      MEMBER(OnChange),
  });
  return items;
}
