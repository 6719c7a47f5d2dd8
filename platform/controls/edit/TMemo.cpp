#include "TMemo.h"

#include "EditMessages.h"
#include "Input.h"
#include "MessageLoop.h"
#include "Published.h"
#include "TFont.h"
#include "TMemoStrings.h"
#include "TPopupMenu.h"

void TCustomMemo::Create(TComponent* owner) {
  lines_ = New<TMemoStrings>(this);
  Inherited::Create(owner);
  RemoveStyle(csFixedHeight);
  SetBounds(0, 0, 185, 89);
}

void TCustomMemo::Destroy() {
  Inherited::Destroy();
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
  if (scrollBars_ == value) return;
  scrollBars_ = value;
  RecreateWnd();
}

void TCustomMemo::SetWordWrap(bool value) {
  if (wordWrap_ == value) return;
  wordWrap_ = value;
  RecreateWnd();
}

void TCustomMemo::KeyPress(char& key) {
  Inherited::KeyPress(key);
  if (key == '\r' && !wantReturns_) key = '\0';
}

void TCustomMemo::WndProc(TMessage& message) {
  const bool changes = message.Msg == WM_SETTEXT ||
                       (message.Msg == CN_COMMAND && HiWord(message.WParam) == EN_CHANGE);
  if (changes) lines_->TextChanged();
  Inherited::WndProc(message);
  if (message.Msg == WM_SETTEXT) lines_->TextChanged();
}

void TCustomMemo::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case WM_GETDLGCODE:
      Inherited::Dispatch(message);
      if (wantTabs_) message.Result |= DLGC_WANTTAB;
      return;
    case CM_WANTSPECIALKEY:
      Inherited::Dispatch(message);
      // Esc and the rest stay the form's.
      if (message.WParam == VK_RETURN && (wantReturns_ || GetKeyState(VK_CONTROL) < 0))
        message.Result = 1;
      return;
    default:
      Inherited::Dispatch(message);
  }
}

std::span<const Published> TMemo::PublishedItems() {
  static constexpr Published items[] = {
      Property<&TMemo::Align, &TMemo::SetAlign>("Align").Default(alNone),
      Property<&TMemo::Alignment, &TMemo::SetAlignment>("Alignment").Default(taLeftJustify),
      Property<&TMemo::Anchors, &TMemo::SetAnchors>("Anchors").Default(TAnchors{akLeft, akTop}),
      Property<&TMemo::BorderStyle, &TMemo::SetBorderStyle>("BorderStyle").Default(bsSingle),
      Property<&TMemo::CharCase, &TMemo::SetCharCase>("CharCase").Default(ecNormal),
      Property<&TMemo::Color, &TMemo::SetColor>("Color").Names(kColorNames).Default(clWindow),
      Property<&TMemo::Constraints>("Constraints"),
      Property<&TMemo::Ctl3D, &TMemo::SetCtl3D>("Ctl3D").Default(true),
      Property<&TMemo::Enabled, &TMemo::SetEnabled>("Enabled").Default(true),
      Property<&TMemo::Font>("Font").Stored<&TMemo::IsFontStored>(),
      Property<&TMemo::HideSelection, &TMemo::SetHideSelection>("HideSelection").Default(true),
      Property<&TMemo::Lines>("Lines"),
      Property<&TMemo::MaxLength, &TMemo::SetMaxLength>("MaxLength").Default(0),
      Property<&TMemo::ParentColor, &TMemo::SetParentColor>("ParentColor").Default(false),
      Property<&TMemo::ParentFont, &TMemo::SetParentFont>("ParentFont").Default(true),
      Property<&TMemo::ParentShowHint, &TMemo::SetParentShowHint>("ParentShowHint").Default(true),
      Property<&TMemo::PopupMenu, &TMemo::SetPopupMenu>("PopupMenu"),
      Property<&TMemo::ReadOnly, &TMemo::SetReadOnly>("ReadOnly").Default(false),
      Property<&TMemo::ScrollBars, &TMemo::SetScrollBars>("ScrollBars").Default(ssNone),
      Property<&TMemo::ShowHint, &TMemo::SetShowHint>("ShowHint")
          .Stored<&TMemo::IsShowHintStored>(),
      Property<&TMemo::TabStop, &TMemo::SetTabStop>("TabStop").Default(true),
      Property<&TMemo::Visible, &TMemo::SetVisible>("Visible").Default(true),
      Property<&TMemo::WantReturns, &TMemo::SetWantReturns>("WantReturns").Default(true),
      Property<&TMemo::WantTabs, &TMemo::SetWantTabs>("WantTabs").Default(false),
      Property<&TMemo::WordWrap, &TMemo::SetWordWrap>("WordWrap").Default(true),
      Property<&TMemo::OnChange>("OnChange"),
      Property<&TMemo::OnClick>("OnClick"),
      Property<&TMemo::OnContextPopup>("OnContextPopup"),
      Property<&TMemo::OnDblClick>("OnDblClick"),
      Property<&TMemo::OnEnter>("OnEnter"),
      Property<&TMemo::OnExit>("OnExit"),
      Property<&TMemo::OnKeyDown>("OnKeyDown"),
      Property<&TMemo::OnKeyPress>("OnKeyPress"),
      Property<&TMemo::OnKeyUp>("OnKeyUp"),
      Property<&TMemo::OnMouseDown>("OnMouseDown"),
      Property<&TMemo::OnMouseMove>("OnMouseMove"),
      Property<&TMemo::OnMouseUp>("OnMouseUp"),
  };
  return items;
}
