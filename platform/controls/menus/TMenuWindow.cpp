#include "TMenuWindow.h"

#include <algorithm>

#include "Desktop.h"
#include "DrawText.h"
#include "Fills.h"
#include "HintKeeper.h"
#include "Input.h"
#include "MenuLetters.h"
#include "PictureFiles.h"
#include "SystemColors.h"
#include "TApplication.h"
#include "TBitmap.h"
#include "TCanvas.h"
#include "TFont.h"
#include "TImageList.h"
#include "TScreen.h"
#include "Text.h"

namespace {

constexpr int kPadding = 4;      // around the entries
constexpr int kIconColumn = 30;  // check marks and pictures, if these are no larger
constexpr int kTextGap = 28;     // between caption and shortcut
constexpr int kArrowColumn = 20;
constexpr int kSeparatorHeight = 7;
constexpr int kScrollBand = 18;  // with an arrow, above and below what does not fit

std::string ShortcutText(const TMenuItem* item) {
  return ShortCutToText(item->ShortCut());
}

TSize PictureSize(TMenuItem* item) {
  if (item->HasBitmap()) return {item->Bitmap()->Width(), item->Bitmap()->Height()};
  const TCustomImageList* images =
      item->GetParentMenu() ? item->GetParentMenu()->Images() : nullptr;
  return images && item->ImageIndex() >= 0 ? TSize{images->Width(), images->Height()} : TSize();
}

bool BeginsWith(const std::string& caption, char letter) {
  return !GetAccelerator(caption) && !caption.empty() &&
         AnsiUpperCase(caption[0]) == AnsiUpperCase(letter);
}

}  // namespace

void TMenuWindow::CreateMenu(TMenuItem* item) {
  root_ = item;
  iconColumn_ = kIconColumn;
  Create(nullptr);
  Font()->Assign(Screen()->MenuFont());
  Layout();
}

void TMenuWindow::CreateParams(TCreateParams& params) {
  Inherited::CreateParams(params);
  params.Style = WS_POPUP | WS_CLIPSIBLINGS;
  params.ExStyle = WS_EX_TOPMOST | WS_EX_TOOLWINDOW | WS_EX_NOACTIVATE;
  params.WindowClass.Style = CS_DROPSHADOW;
  params.WndParent = GetActiveWindow();
}

void TMenuWindow::Dispatch(TMessage& message) {
  if (message.Msg == WM_MOUSEACTIVATE)
    message.Result = MA_NOACTIVATE;
  else if (message.Msg == WM_ERASEBKGND)
    message.Result = 1;
  else if (message.Msg == WM_CAPTURECHANGED)
    OnMouseTaken(this);
  else
    Inherited::Dispatch(message);
}

// --- Place ---

TFont* TMenuWindow::FontOf(const TMenuItem* item) {
  const TFontStyles style = item->Default() ? TFontStyles{fsBold} : TFontStyles{};
  if (Canvas()->Font()->Style() != style) Canvas()->Font()->SetStyle(style);
  return Canvas()->Font();
}

void TMenuWindow::Layout() {
  Canvas()->Font()->Assign(Font());
  int height = std::max(Canvas()->TextHeight("Wg") + 8, 24);
  for (int i = 0; i < root_->Count(); ++i) {
    const TSize picture = PictureSize(root_->Items(i));
    height = std::max(height, picture.cy + 4);
    iconColumn_ = std::max(iconColumn_, picture.cx + 10);
  }
  int textWidth = 0;
  int keyWidth = 0;
  for (int i = 0; i < root_->Count(); ++i) {
    TMenuItem* item = root_->Items(i);
    if (!item->Visible()) continue;
    rows_.push_back({item, {0, 0, 0, item->IsLine() ? kSeparatorHeight : height}});
    FontOf(item);
    TRect text;
    DrawText(Canvas()->Handle(), item->Caption(), text, DT_SINGLELINE | DT_CALCRECT);
    textWidth = std::max(textWidth, text.Width());
    keyWidth = std::max(keyWidth, Canvas()->TextWidth(ShortcutText(item)));
  }
  const int width = iconColumn_ + textWidth + (keyWidth ? kTextGap + keyWidth : 0) + kArrowColumn;
  int x = kPadding;
  int y = kPadding;
  for (Row& row : rows_) {
    if (row.item->Break() != mbNone && y > kPadding) {
      x += width;
      y = kPadding;
    }
    row.rect = Bounds(x, y, width, row.rect.Height());
    y = row.rect.Bottom;
  }
  SetBounds(0, 0, x + width + kPadding, RowsBottom() + kPadding);
}

// Of the highest column.
int TMenuWindow::RowsBottom() const {
  int bottom = kPadding;
  for (const Row& row : rows_) bottom = std::max(bottom, row.rect.Bottom);
  return bottom;
}

void TMenuWindow::ShowAt(const MenuPlace& place) {
  const TRect work = MonitorFromRect(place.beside).WorkArea;
  if (Height() > work.Height()) {
    scrolls_ = true;
    SetHeight(work.Height());
    ScrollBy(-kScrollBand);
  }
  int x = place.toTheRight              ? place.beside.Right - 2
          : place.alignment == paRight  ? place.beside.Right - Width()
          : place.alignment == paCenter ? place.beside.Left - Width() / 2
                                        : place.beside.Left;
  int y = place.toTheRight ? place.beside.Top - kPadding : place.beside.Bottom;
  if (x + Width() > work.Right)
    x = place.toTheRight ? place.beside.Left - Width() + 2 : work.Right - Width();
  if (y + Height() > work.Bottom)
    y = place.toTheRight ? work.Bottom - Height() : place.beside.Top - Height();
  SetBounds(std::max(x, work.Left), std::max(y, work.Top), Width(), Height());
  StackWindow(Handle(), HWND_TOPMOST, SWP_SHOWWINDOW);
}

int TMenuWindow::RowAt(TPoint client) const {
  for (std::size_t i = 0; i < rows_.size(); ++i)
    if (IsShown(rows_[i]) && PtInRect(rows_[i].rect, client)) return static_cast<int>(i);
  return -1;
}

TRect TMenuWindow::SelectedOnScreen() {
  TRect rect = rows_[static_cast<std::size_t>(selected_)].rect;
  MapWindowPoints(Handle(), {}, rect);
  return rect;
}

// --- Selection ---

bool TMenuWindow::Selectable(int row) const {
  if (row < 0 || row >= std::ssize(rows_)) return false;
  const TMenuItem* item = rows_[static_cast<std::size_t>(row)].item.Get();
  return item && !item->IsLine();
}

TMenuItem* TMenuWindow::Selected() const {
  return Selectable(selected_) ? rows_[static_cast<std::size_t>(selected_)].item.Get() : nullptr;
}

void TMenuWindow::Select(int row) {
  if (!Selectable(row)) row = -1;
  if (row == selected_) return;
  selected_ = row;
  Invalidate();
  Application()->SetHint(Selected() ? LongHint(Selected()->Hint()) : std::string());
}

void TMenuWindow::Select(const TMenuItem* item) {
  for (std::size_t i = 0; i < rows_.size(); ++i)
    if (rows_[i].item == item) Select(static_cast<int>(i));
}

void TMenuWindow::Step(int direction) {
  const int count = static_cast<int>(rows_.size());
  int row = selected_;
  for (int i = 0; i < count; ++i) {
    row = row < 0 ? (direction > 0 ? 0 : count - 1) : (row + direction + count) % count;
    if (Selectable(row) && rows_[static_cast<std::size_t>(row)].item->Enabled()) return GoTo(row);
  }
}

void TMenuWindow::GoTo(int row) {
  const TRect& rect = rows_[static_cast<std::size_t>(row)].rect;
  ScrollBy(std::min(rect.Top - ViewTop(), 0) + std::max(rect.Bottom - ViewBottom(), 0));
  Select(row);
}

bool TMenuWindow::SelectByLetter(char letter) {
  std::vector<int> found;
  const auto look = [&](auto answers) {
    for (int row = 0; row < std::ssize(rows_); ++row)
      if (Selectable(row) && rows_[static_cast<std::size_t>(row)].item->Enabled() &&
          answers(rows_[static_cast<std::size_t>(row)].item->Caption()))
        found.push_back(row);
  };
  FindTyped([&](auto same) {
    look([&](const std::string& caption) { return HasLetter(caption, letter, same); });
    return found.empty() ? -1 : found.front();
  });
  if (found.empty())
    look([letter](const std::string& caption) { return BeginsWith(caption, letter); });
  if (found.empty()) return false;
  const auto next = std::ranges::upper_bound(found, selected_);
  GoTo(next == found.end() ? found.front() : *next);
  return found.size() == 1;
}

// --- Scrolling ---

int TMenuWindow::ViewTop() const {
  return kPadding + (scrolls_ ? kScrollBand : 0);
}

bool TMenuWindow::IsShown(const Row& row) const {
  return row.rect.Top >= ViewTop() && row.rect.Bottom <= ViewBottom();
}

int TMenuWindow::ArrowAt(TPoint client) const {
  if (!scrolls_) return 0;
  return client.Y < ViewTop() ? -1 : client.Y >= ViewBottom() ? +1 : 0;
}

void TMenuWindow::ScrollByRows(int count) {
  ScrollBy(count * rows_.front().rect.Height());
}

void TMenuWindow::ScrollBy(int distance) {
  if (!scrolls_) return;
  distance = std::min(distance, RowsBottom() - ViewBottom());
  distance = std::max(distance, rows_.front().rect.Top - ViewTop());
  if (distance == 0) return;
  for (Row& row : rows_) OffsetRect(row.rect, 0, -distance);
  Invalidate();
}

// --- Painting ---

void TMenuWindow::Paint() {
  const HTHEME theme = OpenThemeData("Menu");
  DrawThemeBackground(theme, Canvas()->Handle(), MP_POPUP, 1, ClientRect());
  for (std::size_t i = 0; i < rows_.size(); ++i)
    if (IsShown(rows_[i])) PaintRow(theme, rows_[i], static_cast<int>(i) == selected_);
  if (!scrolls_) return;
  const HTHEME arrows = OpenThemeData("Spin");
  const auto paintArrow = [&](int part, int top, bool hasMore) {
    DrawThemeBackground(arrows, Canvas()->Handle(), part, hasMore ? 1 : 4,
                        Bounds((Width() - kScrollBand) / 2, top, kScrollBand, kScrollBand));
  };
  paintArrow(SPNP_UP, kPadding, rows_.front().rect.Top < ViewTop());
  paintArrow(SPNP_DOWN, ViewBottom(), RowsBottom() > ViewBottom());
}

void TMenuWindow::PaintRow(HTHEME theme, const Row& row, bool isSelected) {
  const HDC dc = Canvas()->Handle();
  TMenuItem* item = row.item.Get();
  if (!item) return;
  if (item->Break() == mbBarBreak && row.rect.Left > kPadding)
    FillRect(dc, {row.rect.Left, kPadding, row.rect.Left + 1, Height() - kPadding},
             GetSysColorBrush(COLOR_BTNFACE));
  if (item->IsLine()) {
    DrawThemeBackground(theme, dc, MP_SEPARATOR, 1, row.rect);
    return;
  }
  const int state = !item->Enabled() ? 4 : isSelected ? 2 : 1;
  if (isSelected) DrawThemeBackground(theme, dc, MP_POPUPITEM, 2, row.rect);
  TRect icon = row.rect;
  icon.Right = icon.Left + iconColumn_ - 4;
  PaintPicture(theme, item, icon, state);
  COLORREF color = 0;
  GetThemeColor(theme, MP_POPUPITEM, state, TMT_TEXTCOLOR, color);
  FontOf(item)->SetColor(static_cast<TColor>(color));
  Canvas()->Brush()->SetStyle(bsClear);
  const HDC text = Canvas()->Handle();
  TRect caption = row.rect;
  caption.Left += iconColumn_;
  caption.Right -= kArrowColumn;
  DrawText(text, item->Caption(), caption, DT_SINGLELINE | DT_VCENTER);
  DrawText(text, ShortcutText(item), caption, DT_SINGLELINE | DT_VCENTER | DT_RIGHT | DT_NOPREFIX);
  if (item->Count() == 0) return;
  TRect arrow = row.rect;
  arrow.Left = arrow.Right - kArrowColumn;
  DrawThemeBackground(theme, dc, MP_SUBMENU, state, arrow);
}

void TMenuWindow::PaintPicture(HTHEME theme, TMenuItem* item, const TRect& rect, int state) {
  if (item->Checked()) {
    DrawThemeBackground(theme, Canvas()->Handle(), item->RadioItem() ? MP_BULLET : MP_CHECK, state,
                        rect);
    return;
  }
  TCustomImageList* images = item->GetParentMenu() ? item->GetParentMenu()->Images() : nullptr;
  int index = item->ImageIndex();
  Owned<TImageList> own;
  if (item->HasBitmap()) {
    own.reset(New<TImageList>(&TImageList::CreateSize, item->Bitmap()->Width(),
                              item->Bitmap()->Height()));
    images = own.get();
    const PixelImage picture = item->Bitmap()->Image();
    // One colour alone is a sample of it, not a ground.
    const bool hasGround =
        !picture.HasAlpha() &&
        std::ranges::count(picture.pixels, picture.pixels[0]) < std::ssize(picture.pixels);
    index = images->AddMasked(item->Bitmap(), hasGround ? clDefault : clNone);
  }
  if (images)
    images->Draw(Canvas(), rect.Left + (rect.Width() - images->Width()) / 2,
                 rect.Top + (rect.Height() - images->Height()) / 2, index, item->Enabled());
}
