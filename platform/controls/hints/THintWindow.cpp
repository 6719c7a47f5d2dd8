#include "THintWindow.h"

#include <algorithm>

#include "Desktop.h"
#include "DrawText.h"
#include "TCanvas.h"
#include "TFont.h"
#include "TScreen.h"
#include "Theme.h"

namespace {
constexpr int kPaddingX = 7;
constexpr int kPaddingY = 4;
constexpr int kLeastLetter = 3;

// As much of a text as a screen has room for at most: measuring and keeping more takes long.
std::string WhatFits(const std::string& hint, TFont* font) {
  const TRect work = MonitorFromPoint(Mouse.CursorPos()).WorkArea;
  const int lines = work.Height() / std::max(std::abs(font->Height()), 1) + 1;
  const int letters = work.Width() / kLeastLetter;
  return hint.substr(0, static_cast<std::size_t>(lines) * static_cast<std::size_t>(letters));
}
}  // namespace

void THintWindow::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetColor(clInfoBk);
  Font()->Assign(Screen()->HintFont());
}

void THintWindow::CreateParams(TCreateParams& params) {
  Inherited::CreateParams(params);
  params.Style = WS_POPUP;
  params.ExStyle = WS_EX_TOPMOST | WS_EX_TOOLWINDOW | WS_EX_NOACTIVATE | WS_EX_TRANSPARENT;
  params.WindowClass.Style |= CS_DROPSHADOW | CS_SAVEBITS;
  params.WndParent = GetActiveWindow();
}

TRect THintWindow::CalcHintRect(int maxWidth, const std::string& hint, void*) {
  TRect text{0, 0, maxWidth, 0};
  Canvas()->Font()->Assign(Font());
  DrawText(Canvas()->Handle(), WhatFits(hint, Font()), text,
           DT_CALCRECT | DT_WORDBREAK | DT_NOPREFIX);
  return {0, 0, text.Width() + 2 * kPaddingX, text.Height() + 2 * kPaddingY};
}

void THintWindow::ActivateHint(const TRect& rect, const std::string& hint) {
  SetCaption(WhatFits(hint, Font()));
  const TRect work = MonitorFromRect(rect).WorkArea;
  const int width = std::min(rect.Width(), work.Width());
  const int height = std::min(rect.Height(), work.Height());
  const int x = std::max(std::min(rect.Left, work.Right - width), work.Left);
  const int y = std::max(std::min(rect.Top, work.Bottom - height), work.Top);
  SetBounds(x, y, width, height);
  SetWindowPos(Handle(), HWND_TOPMOST, x, y, width, height, SWP_SHOWWINDOW | SWP_NOACTIVATE);
  Invalidate();
}

void THintWindow::UpdateBoundsRect(const TRect& rect) {
  UpdateBounds(rect.Left, rect.Top, rect.Width(), rect.Height());
}

void THintWindow::Dispatch(TMessage& message) {
  // The mouse belongs to what lies below.
  if (message.Msg == WM_NCHITTEST)
    message.Result = HTTRANSPARENT;
  else
    Inherited::Dispatch(message);
}

void THintWindow::Paint() {
  TRect rect = ClientRect();
  DrawThemeBackground(OpenThemeData("ToolTip"), Canvas()->Handle(), TTP_STANDARD, 1, rect);
  InflateRect(rect, -kPaddingX, -kPaddingY);
  Canvas()->Brush()->SetStyle(bsClear);
  Canvas()->Font()->SetColor(clInfoText);
  DrawText(Canvas()->Handle(), Caption(), rect, DT_WORDBREAK | DT_NOPREFIX);
}
