#include "TdxBarDragInfo.h"

#include <climits>

#include "BarInsertionMark.h"
#include "BarLookups.h"
#include "CustomizationForm.h"
#include "FollowMouse.h"
#include "GroupMarks.h"
#include "Guards.h"
#include "InOneUpdate.h"
#include "Input.h"
#include "LibraryCursors.h"
#include "MessageLoop.h"
#include "TScreen.h"
#include "TdxBarCustomCustomizationForm.h"
#include "TdxBarDesignController.h"
#include "TdxBarItem.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"

namespace {

int Along(bool isVertical, TPoint point) {
  return isVertical ? point.Y : point.X;
}
int Along(bool isVertical, const TRect& rect) {
  return isVertical ? rect.Top : rect.Left;
}

// Beside the items of a toolbar: behind the last one of the row that begins before the point.
BarHit HitBesideItems(TCustomdxBarControl* bar, TPoint point) {
  BarHit hit{.isVertical = bar->IsVerticalLayout(), .isFirstPart = true};
  for (TdxBarItemControl* control : bar->ViewInfo()->ItemControls()) {
    const TRect rect = bar->GetItemRect(control);
    const bool isInRow = hit.isVertical ? point.X >= rect.Left : point.Y >= rect.Top;
    if (!hit.link) hit.link = control->ItemLink();
    if (!isInRow || Along(hit.isVertical, rect) > Along(hit.isVertical, point)) continue;
    hit.link = control->ItemLink();
    hit.isFirstPart = false;
  }
  return hit;
}

}  // namespace

TdxBarItemLink* TdxBarDragInfo::Link() const {
  return link_.Get();
}
TdxBarItem* TdxBarDragInfo::Item() const {
  return item_.Get();
}

void TdxBarDragInfo::DragAndDrop(TdxBarItem* item, TdxBarItemLink* link, TPoint press) {
  if (IsDragging()) return;
  item_ = item;
  link_ = link;
  isFromList_ = !link;
  effect_ = Effect::None;
  press_ = press;
  mark_ = New<BarInsertionMark>(nullptr);
  const ObjectLink mark(mark_.Get());
  Finally(
      [&] {
        const HWND holder = manager_->OwnerControl()->WindowHandle();
        const bool isReleased = FollowMouseUntilReleased(holder, [&](TPoint mouse) {
          if (!IsDying()) Follow(mouse);
          return !IsDying() && item_ && manager_->IsCustomizingOrDesigning();
        });
        if (mark) mark->Hide();
        if (!IsDying() && isReleased) Drop();
      },
      [&] {
        if (mark) ObjectLife::End(mark.Get());
        ::SetCursor(LoadCursor(IDC_ARROW));
        if (IsDying()) return;
        MarkCategory({INT_MIN, INT_MIN});
        item_ = nullptr;
        link_ = nullptr;
        target_ = nullptr;
      });
}

// --- What is below the mouse ---

void TdxBarDragInfo::Follow(TPoint mouse) {
  mouse_ = mouse;
  const ObjectLink former = under_;
  TakeTarget(FindTarget(mouse), mouse);
  if (under_ && !(former == under_.Get())) OpenMenuBelow();
  if (IsDying()) return;
  category_ = MarkCategory(mouse);
  effect_ = category_ >= 0 ? Effect::Categorize : FindEffect();
  ShowEffect();
}

TCustomdxBarControl* TdxBarDragInfo::FindTarget(TPoint mouse) const {
  auto* bar = Cast<TCustomdxBarControl>(FindControlOfWindow(WindowFromPoint(mouse)));
  const bool canTake =
      bar && bar->BarManager() == manager_ && bar->IsCustomizing() && bar->AllowsCustomizing();
  return canTake ? bar : nullptr;
}

void TdxBarDragInfo::TakeTarget(TCustomdxBarControl* target, TPoint mouse) {
  target_ = target;
  hit_ = {};
  if (target) {
    const TPoint point = target->ScreenToClient(mouse);
    hit_ = target->ItemAtPos(point);
    if (!hit_.link && target->GetKind() == bkToolbar) hit_ = HitBesideItems(target, point);
  }
  under_ = hit_.link;
}

// Designers sort the commands of the list into others of its categories.
int TdxBarDragInfo::MarkCategory(TPoint mouse) const {
  TdxBarCustomCustomizationForm* window = ActiveCustomizationForm();
  const bool isSorting = manager_->IsDesigning() && item_ && isFromList_ && window;
  return isSorting ? window->MarkCategoryFor(item_.Get(), mouse) : -1;
}

void TdxBarDragInfo::OpenMenuBelow() {
  TdxBarItemControl* control = under_->Control();
  if (control && control->HasSubMenu() && !(link_ == under_.Get()))
    target_->HotSelectControl(control);
}

namespace {

// One that takes nothing is no place to throw things away.
bool IsBarOf(const TdxBarManager* manager, HWND window) {
  auto* bar = Cast<TCustomdxBarControl>(FindControlOfWindow(window));
  return bar && bar->BarManager() == manager;
}

}  // namespace

TdxBarDragInfo::Effect TdxBarDragInfo::FindEffect() const {
  if (!target_)
    return link_ && !IsBarOf(manager_, WindowFromPoint(mouse_)) ? Effect::Remove : Effect::None;
  if (!under_ && target_->ItemLinks()->VisibleItemCount() > 0) return Effect::None;
  const bool isCopying = !link_ || GetKeyState(VK_CONTROL) < 0;
  if (!isCopying && WouldNotMove()) return Effect::Regroup;
  std::string reason;
  if (!target_->ItemLinks()->CanContainItem(item_.Get(), reason)) return Effect::None;
  return isCopying ? Effect::Copy : Effect::Move;
}

bool TdxBarDragInfo::WouldNotMove() const {
  const bool isBeforeGroup = hit_.isOnSeparator && hit_.isFirstPart;
  if (link_ == under_.Get()) return !isBeforeGroup;
  if (!under_ || under_->Owner() != link_->Owner()) return false;
  const int place = link_->CanVisibleIndex();
  const int other = under_->CanVisibleIndex();
  if (other == place - 1)
    return !link_->BeginGroup() && !hit_.isOnSeparator && !hit_.isFirstPart;
  return other == place + 1 && hit_.isFirstPart && (hit_.isOnSeparator || !under_->BeginGroup());
}

// --- What is shown of it ---

void TdxBarDragInfo::ShowEffect() {
  const bool isInserting = effect_ == Effect::Copy || effect_ == Effect::Move;
  const TCursor cursor = effect_ == Effect::None     ? crcxNoDrop
                         : effect_ == Effect::Remove ? crcxRemove
                         : effect_ == Effect::Copy   ? crcxDragCopy
                                                     : crcxDrag;
  ::SetCursor(Screen()->Cursors(cursor));
  if (!mark_) return;
  isInserting && target_ ? ShowMark() : mark_->Hide();
}

void TdxBarDragInfo::ShowMark() {
  TRect rect = target_->ClientRect();
  int edge = Along(hit_.isVertical, rect) + 2;
  if (under_ && under_->Control()) {
    rect = target_->GetItemRect(under_->Control());
    const int begin = hit_.isVertical ? rect.Top : rect.Left;
    const int end = hit_.isVertical ? rect.Bottom : rect.Right;
    const auto* line = target_->ViewInfo()->FindSeparator(under_->Control());
    if (hit_.isOnSeparator && line)
      edge = hit_.isFirstPart ? Along(hit_.isVertical, line->rect) : begin;
    else
      edge = hit_.isFirstPart ? begin : end;
  }
  const TPoint from = hit_.isVertical ? TPoint{rect.Left, edge} : TPoint{edge, rect.Top};
  const TPoint to = hit_.isVertical ? TPoint{rect.Right, edge} : TPoint{edge, rect.Bottom};
  mark_->ShowBetween(target_->ClientToScreen(from), target_->ClientToScreen(to));
}

// --- The release ---

void TdxBarDragInfo::Drop() {
  switch (effect_) {
    case Effect::None:
      return;
    case Effect::Remove:
      return link_->DeleteObject(true);
    case Effect::Regroup:
      return Regroup();
    case Effect::Categorize:
      return item_->SetCategory(category_);
    default:
      return Insert();
  }
}

// A small pull away from the item before it begins a group, one towards it ends that.
void TdxBarDragInfo::Regroup() {
  constexpr int kSlack = 3;
  const int offset = Along(hit_.isVertical, mouse_) - Along(hit_.isVertical, press_);
  if (std::abs(offset) > kSlack) MarkGroup(link_.Get(), offset > 0);
}

void TdxBarDragInfo::Insert() {
  if (!target_ || !item_) return;
  const ObjectLink links(target_->ItemLinks());
  const ObjectLink source(effect_ == Effect::Move ? link_.Get() : nullptr);
  ObjectLink<TdxBarItemLink> added;
  InOneUpdate(manager_, [&] {
    InOneUpdate(links.Get(), [&] {
      TdxBarItemLink* link = links->AddLink();
      if (IsDying() || !links || link->IsDying()) return;
      added = link;
      if (link_)
        added->Assign(link_.Get());
      else
        added->SetItem(item_.Get());
      if (!added || IsDying()) return;
      added->SetBeginGroup(false);
      if (const int place = PlaceForNewLink(added.Get()); place >= 0) added->SetIndex(place);
    });
    if (added && source) source->DeleteObject(true);
  });
  if (added && GetBarDesignController()) GetBarDesignController()->SelectObject(added.Get());
}

int TdxBarDragInfo::PlaceForNewLink(TdxBarItemLink* added) const {
  if (!under_) return -1;
  const bool isBefore = hit_.isOnSeparator || hit_.isFirstPart;
  const bool takesGroup = hit_.isOnSeparator ? !hit_.isFirstPart
                                             : hit_.isFirstPart && under_->BeginGroup();
  if (takesGroup) {
    added->SetBeginGroup(true);
    under_->SetBeginGroup(false);
  }
  return under_->Index() + (isBefore ? 0 : 1);
}
