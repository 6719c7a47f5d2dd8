#include <algorithm>

#include "BarLookups.h"
#include "Guards.h"
#include "Surely.h"
#include "SystemMetrics.h"
#include "TCustomdxBarControl.h"
#include "TFont.h"
#include "TdxBarComboControl.h"
#include "TdxBarDropDownListBox.h"
#include "TdxBarManager.h"
#include "TdxBarPainter.h"
#include "Text.h"
#include "WindowRoutines.h"

// How combos open and close what drops down from them.

void TCustomdxBarCombo::DropDown(TPoint point) {
  const Alive alive(this);
  TellClosed();  // a handler of the last choice opens it again
  if (!alive) return;
  const ObjectLink opener(ActiveControl());
  const bool isOpened = opener && opener->IsDroppedDown();
  OnDropDown(this);
  if (!alive || !BarManager()) return;
  // Somebody may have closed it while the handler filled it.
  if (isOpened && !(opener && opener->IsDroppedDown())) return;
  const HWND window = GetDropDownWindow();
  if (!alive || !window) return;
  openWindow_ = window;
  InitDropDownWindow();
  if (!alive) return;
  const TRect size = GetWindowRect(window);
  const TRect place = FitDropDownWindow(point, {size.Width(), size.Height()});
  SetWindowPos(window, HWND_TOPMOST, place.Left, place.Top, place.Width(), place.Height(),
               SWP_NOACTIVATE | SWP_SHOWWINDOW | SWP_FRAMECHANGED);
}

void TCustomdxBarCombo::CloseUp() {
  ShowWindow(std::exchange(openWindow_, {}), SW_HIDE);
  isClosedUntold_ = true;
  if (choosing_ == 0) TellClosed();
}

void TCustomdxBarCombo::TellClosed() {
  if (std::exchange(isClosedUntold_, false)) Surely([this] { OnCloseUp(this); });
}

void TCustomdxBarCombo::Choosing(const std::function<void()>& choose) {
  const Alive alive(this);
  Finally(
      [&] {
        const ScopedCount choosing(choosing_);
        choose();
      },
      [&] {
        if (alive && choosing_ == 0) TellClosed();
      });
}

// Beside the control in a menu, else below; on the other side where there is more room.
TRect TCustomdxBarCombo::FitDropDownWindow(TPoint point, TSize size) {
  const TPoint asked = point;
  const TRect work = GetDesktopWorkArea(asked);
  if (TdxBarItemControl* control = ActiveControl()) {
    const TRect owner = ItemControlScreenRect(control);
    const bool isBeside = control->Parent()->GetKind() == bkSubMenu;
    if (isBeside && point.X + size.cx > work.Right &&
        owner.Left - work.Left > work.Right - owner.Right)
      point.X = owner.Left - size.cx;
    if (!isBeside && point.Y + size.cy > work.Bottom &&
        owner.Top - work.Top > work.Bottom - owner.Bottom)
      point.Y = owner.Top - size.cy;
  }
  TRect place = Bounds(point.X, point.Y, size.cx, size.cy);
  MakeRectVisibleOnDesktop(place, asked);
  return place;
}

void TCustomdxBarCombo::ApplyEditStyle(TWinControl* target) {
  auto* control = Cast<TdxBarEditControl>(ActiveControl());
  if (!control) return;
  control->CalcDrawParams();  // the field is open from now on
  const auto font = MakeOwned<TFont>();
  control->TakeEditFont(font.get());
  TdxBarPainter* painter = control->GetPainter();
  font->SetColor(painter->GetEditControlTextColor(control->DrawParams()));
  target->SetFont(font.get());
  target->SetColor(painter->GetEditControlBackgroundColor(control->DrawParams()));
}

// --- A list of texts ---

TWinControl* TdxBarCustomCombo::GetOwnDropDown() {
  if (!list_) list_ = New<TdxBarDropDownListBox>(this);
  return list_;
}

void TdxBarCustomCombo::InitDropDownWindow() {
  if (!list_) return;
  ApplyEditStyle(list_);
  const ScopedValue canvas(listCanvas_, list_->ListCanvas());
  listCanvas_->CanvasFont()->Assign(list_->Font());
  list_->SetItems(items_);
  if (IsDying()) return;
  const int rows = std::min(items_->Count(), std::max(DropDownCount, 1));
  int height = 2 * 2 + (rows == 0 ? listCanvas_->HeightOfText("Qq") : 0);
  for (int i = 0; !IsDying() && i < rows; ++i) height += MeasureItemHeight(i);
  if (IsDying()) return;
  list_->SetBounds(list_->Left(), list_->Top(), GetDropDownListWidth(), height);
}

void TdxBarCustomCombo::DropDown(TPoint point) {
  const Alive alive(this);
  Inherited::DropDown(point);
  if (!alive) return;
  if (list_) list_->Opens();
  SelectInList();
}

void TdxBarCustomCombo::FieldPressed() {
  if (list_) list_->Opens();
}

// Follows what is typed.
void TdxBarCustomCombo::CurChange() {
  SelectInList();
  Inherited::CurChange();
}

void TdxBarCustomCombo::SelectInList() {
  if (!list_ || !list_->HandleAllocated() || !IsWindowVisible(list_->WindowHandle())) return;
  TdxBarComboControl* control = OpenControl();
  const std::string text = CurText();
  int index = control ? control->LocalItemIndex() : -1;
  if (index < 0) index = FindItemByPrefix(text);
  const bool isWhole = index >= 0 && AnsiCompareText(items_->Get(index), text) == 0;
  list_->SetItemIndex(isWhole ? index : -1);
  if (!isWhole && index >= 0) list_->SetTopIndex(index);
}

int TdxBarCustomCombo::GetDropDownListWidth() {
  const int scrollBar = items_->Count() > DropDownCount ? GetSystemMetrics(SM_CXVSCROLL) : 0;
  int width = DropDownWidth;
  if (width <= 0) {
    if (auto* control = Cast<TdxBarEditControl>(ActiveControl()))
      width = control->GetEditRectInBar().Width() - 4 - scrollBar;
    for (int i = 0; i < items_->Count(); ++i) width = std::max(width, MeasureItemWidth(i));
    width += scrollBar + 4;
  }
  return width;
}

int TdxBarCustomCombo::MeasureItemHeight(int index) {
  int height = itemHeight_;
  if (height == 0) height = GetListCanvas()->HeightOfText("Qq");
  OnMeasureItem(this, index, height);
  return height;
}

int TdxBarCustomCombo::MeasureItemWidth(int index) {
  return GetListCanvas()->WidthOfText(items_->Get(index)) + 2;
}

void TdxBarCustomCombo::DrawItem(TcxCanvas* canvas, int index, const TRect& rect,
                                 TOwnerDrawState state) {
  const ScopedValue list(listCanvas_, canvas);
  if (OnDrawItem) return OnDrawItem(this, index, rect, state);
  GetPainter()->DrawComboListItem(canvas, rect, index < 0 ? Text() : items_->Get(index),
                                  isDrawingInField_);
  if (state.Has(odFocused)) canvas->Canvas()->DrawFocusRect(rect);
}

void TdxBarCustomCombo::DrawCustomizingEdit(TdxBarItemControl* control, TcxCanvas* canvas,
                                            const TRect& rect) {
  const ScopedValue inField(isDrawingInField_, true);
  auto* combo = Cast<TdxBarComboControl>(control);
  const bool isChoosing = combo && combo->HasFieldFocus();
  DrawItem(canvas, isChoosing ? combo->LocalItemIndex() : ItemIndex(), rect, {});
}
