#include "MenuScrolling.h"

#include <algorithm>

#include "BarItemsLayout.h"
#include "BarSelection.h"
#include "MessageLoop.h"
#include "TcxTimer.h"
#include "TdxBarItemLinks.h"
#include "TdxBarPainter.h"
#include "TdxBarSubMenuControl.h"
#include "WindowRoutines.h"

void MenuScrolling::Create(TdxBarSubMenuControl* menu) {
  menu_ = menu;
  timer_ = NewWaitingTimer(TNotifyEvent::Of<&MenuScrolling::Tick>(this));
}

void MenuScrolling::Destroy() {
  Free(timer_);
}

bool MenuScrolling::IsRunning() const {
  return timer_->Enabled();
}

// --- Place ---

void MenuScrolling::PlaceItems() {
  const TdxBarItemLinks* links = menu_->ItemLinks();
  const int count = links ? links->VisibleItemCount() : 0;
  firstShown_ = std::clamp(firstShown_, 0, std::max(count - 1, 0));
  BarItemsLayout& layout = menu_->Layout();
  const int arrow = menu_->GetPainter()->GetSubMenuScrollButtonHeight(menu_);
  if (HasMoreAbove()) layout.visibleItemsRect.Top += arrow;
  layout.StackItems(firstShown_);
  hasMoreBelow_ = count > 0 && !IsShown(links->VisibleItem(count - 1));
  if (!hasMoreBelow_) return;
  layout.visibleItemsRect.Bottom -= arrow;
  layout.ClearItemRects();
  layout.StackItems(firstShown_);
}

bool MenuScrolling::IsShown(const TdxBarItemLink* link) const {
  const TRect& rect = link->ItemRect();
  return !rect.IsEmpty() && rect.Bottom <= menu_->VisibleItemsRect().Bottom;
}

void MenuScrolling::ShowFrom(int first) {
  firstShown_ = first;
  menu_->RecalcViewInfo();
}

bool MenuScrolling::Step(int direction) {
  if (direction < 0 ? !HasMoreAbove() : !HasMoreBelow()) return false;
  const int former = firstShown_;
  ShowFrom(former + direction);
  return firstShown_ != former;
}

void MenuScrolling::ScrollBy(int count) {
  const int direction = count < 0 ? -1 : +1;
  const int former = firstShown_;
  for (int i = 0; i < std::abs(count) && Step(direction);) ++i;
  if (firstShown_ != former) menu_->Invalidate();
}

void MenuScrolling::MakeVisible(const TdxBarItemLink* link) {
  const int index = link->VisibleIndex();
  if (index < 0) return;
  const int former = firstShown_;
  if (index < former) ShowFrom(index);
  if (index > former && !IsShown(link)) {
    // As few as can be are left out above it.
    int tooFew = former;
    int enough = index;
    while (tooFew + 1 < enough) {
      const int middle = (tooFew + enough) / 2;
      ShowFrom(middle);
      (IsShown(link) ? enough : tooFew) = middle;
    }
    ShowFrom(enough);
  }
  if (firstShown_ != former) menu_->Invalidate();
}

void MenuScrolling::FillRoom() {
  while (HasMoreAbove() && !HasMoreBelow()) {
    Step(-1);
    if (HasMoreBelow()) {
      Step(+1);
      return;
    }
  }
}

// --- Mouse ---

int MenuScrolling::ArrowAt(TPoint client) const {
  TdxBarPainter* painter = menu_->GetPainter();
  if (HasMoreAbove() && PtInRect(painter->GetSubMenuScrollButtonRect(menu_, false), client))
    return -1;
  if (HasMoreBelow() && PtInRect(painter->GetSubMenuScrollButtonRect(menu_, true), client))
    return +1;
  return 0;
}

bool MenuScrolling::FollowMouse(TPoint client) {
  if (ArrowAt(client) == 0) return false;
  if (IsRunning()) return true;
  constexpr int kInterval = 80;
  constexpr int kBesideItems = 200;
  timer_->SetInterval(menu_->GetPainter()->SubMenuScrollButtonsInItemsArea() ? kBesideItems
                                                                             : kInterval);
  timer_->SetEnabled(true);
  menu_->SetSelectedControl(nullptr);
  return true;
}

void MenuScrolling::Tick(TObject*) {
  const TPoint mouse = menu_->ScreenToClient(GetMouseCursorPosition());
  if (const int direction = ArrowAt(mouse)) return ScrollBy(direction);
  timer_->SetEnabled(false);
  FindHotItemAnew(menu_);
}

void MenuScrolling::ScrollByWheel(int count) {
  if (count < 0 ? !HasMoreAbove() : !HasMoreBelow()) return;
  // Its menu would stay behind, and so would its field.
  menu_->SetSelectedControl(nullptr);
  if (IsDying()) return;
  ScrollBy(count);
  const TPoint mouse = menu_->ScreenToClient(GetMouseCursorPosition());
  // An arrow that has come there waits for a move.
  if (ArrowAt(mouse) == 0) FindHotItemAnew(menu_);
}
