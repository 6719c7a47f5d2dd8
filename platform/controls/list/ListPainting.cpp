#include "DrawText.h"
#include "Fills.h"
#include "ListWindow.h"
#include "MessageLoop.h"
#include "Messages.h"
#include "SavedDC.h"
#include "SolidBrush.h"
#include "SystemColors.h"
#include "TWinControl.h"
#include "Theme.h"
#include "ThemeMeasures.h"
#include "Tones.h"

// How a list box looks.

namespace {

constexpr int kTextIndent = ThemeMeasures::kFieldText - ThemeMeasures::kFieldFrame;
// A selection without the focus is quieter.
constexpr COLORREF kQuietSelection = ToneColor(Tones::kPressedFill);

}  // namespace

void ListWindow::PaintItem(HDC dc, int index) {
  const ListItems::Item& item = Items()[index];
  const bool caret = IsFocused() && index == Selection().Caret();
  TRect rect = layout_.ItemRect(index);
  if (IsOwnerDrawn()) {
    TOwnerDrawState state;
    state.Put(odSelected, item.selected);
    state.Put(odFocused, caret);
    state.Put(odDisabled, !IsEnabled());
    TDrawItem request{window_, dc, rect, index, state};
    const SavedDC saved(dc);
    SendMessage(GetParent(window_), WM_DRAWITEM, 0, reinterpret_cast<LPARAM>(&request));
    return;
  }
  const SavedDC saved(dc);
  if (item.selected && IsFocused()) {
    FillRect(dc, rect, GetSysColorBrush(COLOR_HIGHLIGHT));
    SetTextColor(dc, GetSysColor(COLOR_HIGHLIGHTTEXT));
  } else if (item.selected) {
    FillRect(dc, rect, SolidBrush(kQuietSelection));
  }
  TRect text = rect;
  text.Left += kTextIndent;
  DrawText(dc, item.text, text,
           DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX |
               (Has(LBS_USETABSTOPS) ? unsigned{DT_EXPANDTABS} : 0u) |
               (layout_.extent == 0 ? unsigned{DT_END_ELLIPSIS} : 0u),
           nullptr, {tabCharacters_});
  if (!caret || Selection().GetKind() == ListSelection::Kind::One) return;
  if (!item.selected) {
    DrawThemeFocus(dc, rect);
    return;
  }
  InflateRect(rect, -1, -1);
  FrameRect(dc, rect, GetSysColorBrush(COLOR_HIGHLIGHTTEXT));
}

void ListWindow::PaintClient(HDC dc, const TRect& update) {
  for (int i = layout_.Top(); i < Items().Count(); ++i) {
    const TRect rect = layout_.ItemRect(i);
    const bool columns = layout_.columnWidth > 0;
    if (columns ? rect.Left >= update.Right : rect.Top >= update.Bottom) break;
    TRect visible;
    if (IntersectRect(visible, rect, update)) PaintItem(dc, i);
  }
}
