#include "DrawText.h"
#include "FieldFrame.h"
#include "Fills.h"
#include "Fonts.h"
#include "Guards.h"
#include "ListWindow.h"
#include "MessageLoop.h"
#include "Messages.h"
#include "SavedDC.h"
#include "SystemColors.h"
#include "TWinControl.h"
#include "Theme.h"
#include "Tones.h"
#include "WindowPainting.h"

// How a list box looks.

namespace {

constexpr int kTextIndent = 3;
// A selection without the focus is quieter.
constexpr COLORREF kQuietSelection = ToneColor(Tones::kPressedFill);

}  // namespace

HBRUSH ListWindow::AskColors(HDC dc) const {
  SetTextColor(dc, GetSysColor(COLOR_WINDOWTEXT));
  SetBkColor(dc, GetSysColor(COLOR_WINDOW));
  const LRESULT answer = SendMessage(GetParent(window_), WM_CTLCOLORLISTBOX, HandleToParam(dc),
                                     static_cast<LPARAM>(HandleToParam(window_)));
  const HBRUSH brush{static_cast<std::uintptr_t>(answer)};
  return brush ? brush : GetSysColorBrush(COLOR_WINDOW);
}

void ListWindow::PaintItem(HDC dc, int index) {
  const ListItems::Item& item = items_[index];
  const bool caret = focused_ && index == selection_.Caret();
  const bool enabled = IsWindowEnabled(window_);
  TRect rect = layout_.ItemRect(index);
  if (IsOwnerDrawn()) {
    TOwnerDrawState state;
    state.Put(odSelected, item.selected);
    state.Put(odFocused, caret);
    state.Put(odDisabled, !enabled);
    TDrawItem request{window_, dc, rect, index, state};
    const SavedDC saved(dc);
    SendMessage(GetParent(window_), WM_DRAWITEM, 0, reinterpret_cast<LPARAM>(&request));
    return;
  }
  const SavedDC saved(dc);
  if (item.selected && focused_) {
    FillRect(dc, rect, GetSysColorBrush(COLOR_HIGHLIGHT));
    SetTextColor(dc, GetSysColor(COLOR_HIGHLIGHTTEXT));
  } else if (item.selected) {
    const HBRUSH quiet = CreateSolidBrush(kQuietSelection);
    FillRect(dc, rect, quiet);
    DeleteObject(quiet);
  }
  if (!enabled) SetTextColor(dc, GetSysColor(COLOR_GRAYTEXT));
  TRect text = rect;
  text.Left += kTextIndent;
  DrawText(dc, item.text, text,
           DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX |
               (Has(LBS_USETABSTOPS) ? unsigned{DT_EXPANDTABS} : 0u),
           nullptr, {tabCharacters_});
  if (!caret || selection_.GetKind() == ListSelection::Kind::One) return;
  if (!item.selected) {
    DrawThemeFocus(dc, rect);
    return;
  }
  InflateRect(rect, -1, -1);
  FrameRect(dc, rect, GetSysColorBrush(COLOR_HIGHLIGHTTEXT));
}

void ListWindow::Paint(TMessage& message) {
  const auto paint = [this](HDC dc, const TRect& update) {
    const SavedDC saved(dc);
    SelectObject(dc, font_ ? font_ : SystemFont());
    const HBRUSH brush = AskColors(dc);
    FillRect(dc, update, brush);
    SetBkMode(dc, TRANSPARENT);
    for (int i = layout_.Top(); i < items_.Count(); ++i) {
      const TRect rect = layout_.ItemRect(i);
      const bool columns = layout_.columnWidth > 0;
      if (columns ? rect.Left >= update.Right : rect.Top >= update.Bottom) break;
      TRect visible;
      if (IntersectRect(visible, rect, update)) PaintItem(dc, i);
    }
  };
  if (const HDC dc{message.WParam}) return paint(dc, GetClientRect(window_));
  TPaintStruct data;
  const HDC dc = BeginPaint(window_, data);
  Finally([&] { paint(dc, data.Rect); }, [&] { EndPaint(window_, data); });
}

void ListWindow::PaintFrame(HDC dc) {
  if (!HasFieldFrame(window_) || (!dc && !IsWindowVisible(window_))) return;
  const HDC asking = GetDC(window_);
  AskColors(asking);
  const COLORREF inside = GetBkColor(asking);
  ReleaseDC(window_, asking);
  const int state = !IsWindowEnabled(window_) ? ETS_DISABLED
                    : focused_                ? ETS_FOCUSED
                    : hot_                    ? ETS_HOT
                                              : ETS_NORMAL;
  PaintFieldFrame(window_, dc, state, inside);
}
