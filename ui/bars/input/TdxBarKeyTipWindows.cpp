#include "TdxBarKeyTipWindows.h"

#include <algorithm>

#include "DrawText.h"
#include "TCanvas.h"
#include "TFont.h"
#include "Theme.h"

namespace {

constexpr std::uint8_t kDisabledAlpha = 153;

int PlaceBeside(int anchor, int size, TdxBarKeyTipAlignment alignment) {
  return alignment == ktaBefore   ? anchor - size
         : alignment == ktaBehind ? anchor
                                  : anchor - size / 2;
}

}  // namespace

void TdxBarKeyTipWindow::Create(const TdxBarKeyTipInfo& info) {
  Create(static_cast<TComponent*>(nullptr));
  SetCaption(info.text);
  isEnabled_ = info.isEnabled;
  const int width = std::max(Canvas()->TextWidth(info.text) + 6, 16);
  const int height = Canvas()->TextHeight(info.text) + 2;
  SetBounds(PlaceBeside(info.anchor.X, width, info.horizontalAlignment),
            PlaceBeside(info.anchor.Y, height, info.verticalAlignment), width, height);
}

void TdxBarKeyTipWindow::Show() {
  HandleNeeded();
  if (!isEnabled_) {
    SetWindowExStyle(WindowHandle(), GetWindowExStyle(WindowHandle()) | WS_EX_LAYERED);
    SetLayeredWindowAttributes(WindowHandle(), 0, kDisabledAlpha, LWA_ALPHA);
  }
  ShowWindow(WindowHandle(), SW_SHOWNOACTIVATE);
}

void TdxBarKeyTipWindow::Paint() {
  TRect rect = ClientRect();
  DrawThemeBackground(OpenThemeData("ToolTip"), Canvas()->Handle(), TTP_STANDARD, 1, rect);
  Canvas()->Brush()->SetStyle(bsClear);
  Canvas()->Font()->SetColor(clInfoText);
  DrawText(Canvas()->Handle(), Caption(), rect,
           DT_CENTER | DT_VCENTER | DT_SINGLELINE | DT_NOPREFIX);
}

void TdxBarKeyTipWindows::Destroy() {
  windows_.clear();
}

TdxBarKeyTipWindow* TdxBarKeyTipWindows::CreateWindow(const TdxBarKeyTipInfo& info) {
  return New<TdxBarKeyTipWindow>(info);
}

TObject* TdxBarKeyTipWindows::AddKeyTipWindow(const TdxBarKeyTipInfo& info) {
  return windows_.emplace_back(CreateWindow(info)).get();
}

void TdxBarKeyTipWindows::DeleteKeyTipWindow(TObject* window) {
  std::erase_if(windows_, [window](const auto& other) { return other.get() == window; });
}

void TdxBarKeyTipWindows::ShowKeyTipWindows() {
  for (const auto& window : windows_) window->Show();
}
