#include "TdxBarEditControl.h"

#include "Cause.h"
#include "EditMessages.h"
#include "Input.h"
#include "MessageLoop.h"
#include "TCustomdxBarControl.h"
#include "TFont.h"
#include "TdxBarPainter.h"

HWND TdxBarEditControl::CreateWindowHandle() {
  return CreateWindowEx(
      {.Style = GetEditStyle(), .WndParent = Parent()->WindowHandle(), .WinClassName = "EDIT"});
}

// One line: it stands in the middle, and a pasted text ends at its first break.
std::uint32_t TdxBarEditControl::GetEditStyle() {
  return WS_CHILD | WS_CLIPSIBLINGS | ES_AUTOHSCROLL;
}

void TdxBarEditControl::Open() {
  if (!editFont_) editFont_ = MakeOwned<TFont>();
  TakeEditFont(editFont_.get());
  const HWND window = GetWindowHandle();
  SendMessage(window, WM_SETFONT, static_cast<WPARAM>(HandleToParam(editFont_->Handle())));
  LimitTyping();
  Inherited::Open();
}

void TdxBarEditControl::LimitTyping() {
  SendMessage(GetWindowHandle(), EM_SETREADONLY, IsReadOnly());
  SendMessage(GetWindowHandle(), EM_LIMITTEXT, static_cast<WPARAM>(Edit()->MaxLength()));
}

void TdxBarEditControl::UpdateState() {
  LimitTyping();
  Inherited::UpdateState();
}

void TdxBarEditControl::UpdateWindowRect() {
  Inherited::UpdateWindowRect();
  const TRect field = GetWindowRect();
  const TRect text = GetPainter()->GetEditTextRect(field);
  SendMessage(GetWindowHandle(), EM_SETMARGINS, EC_LEFTMARGIN | EC_RIGHTMARGIN,
              MakeLong(text.Left - field.Left, field.Right - text.Right));
}

void TdxBarEditControl::ControlClick(bool byMouse) {
  // Led here once more by a command, such as Ctrl+F, people write another text; else they go on.
  const bool isByCommand = IsTold() && PresentCause() == Cause::Press;
  const bool goesOn = Focused() && (byMouse || !isByCommand);
  const Alive alive(this);
  Inherited::ControlClick(byMouse);
  if (alive && Focused() && !goesOn) SendMessage(GetWindowHandle(), EM_SETSEL, 0, -1);
}

void TdxBarEditControl::InPlaceWindowProc(TMessage& message) {
  switch (message.Msg) {
    // The bar hands them back from the edit.
    case WM_CTLCOLOREDIT:
    case WM_CTLCOLORSTATIC: {
      const HDC dc{message.WParam};
      SetTextColor(dc, ColorToRGB(GetPainter()->GetEditControlTextColor(EditParams())));
      const HBRUSH brush = GetEditBrush();
      message.Result = static_cast<LRESULT>(HandleToParam(brush));
      return;
    }
    default:
      Inherited::InPlaceWindowProc(message);
  }
}
