#include "TcxPageControl.h"

#include <algorithm>

#include "At.h"
#include "FinishTyping.h"
#include "Format.h"
#include "Guards.h"
#include "InOneUpdate.h"
#include "IndexIn.h"
#include "Living.h"
#include "Published.h"
#include "TCustomForm.h"
#include "TabStrings.h"

std::span<const Published> TcxPageControl::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(ActivePage).NoDefault().Stored<&TcxPageControl::HasPages>(),
      MEMBER(OnPageChanging),
  };
  return items;
}

void TcxPageControl::Destroy() {
  for (TcxTabSheet* page : std::exchange(pages_, {})) {
    page->pageControl_ = nullptr;
    page->tab_ = nullptr;
  }
  activePage_ = nullptr;
}

void TcxPageControl::Loaded() {
  const Alive alive(this);
  Inherited::Loaded();
  const ScopedCount silent(changeLock_);
  if (alive && activePage_ && !activePage_->Enabled()) SetActivePage(nullptr);
  for (TcxTabSheet* page : Living(pages_)) UpdateTab(page);
  // The first page is open from the start, unless it is said which one is.
  if (activePage_ || hasStoredActivePage_) return;
  SetActivePage(FindNextPage(nullptr, true, false, true));
}

TcxTabSheet* TcxPageControl::Pages(int index) const {
  return At(pages_, index);
}

TWinControl* TcxPageControl::GetPageByTabIndex(int index) {
  return index >= 0 && index < PageCount() ? Pages(index) : nullptr;
}

void TcxPageControl::GetChildren(ChildWriter& write, TComponent* root) {
  for (TcxTabSheet* page : pages_)
    if (page->Owner() == root) write.Child(page);
}

void TcxPageControl::SetChildOrder(TComponent* child, int order) {
  if (auto* page = Cast<TcxTabSheet>(child)) page->SetPageIndex(order);
}

// --- Pages come, move and go ---

int TcxPageControl::OpenTabIndex() const {
  return activePage_ && activePage_->tab_ && activePage_->TabVisible() ? activePage_->PageIndex()
                                                                       : -1;
}

void TcxPageControl::InsertPage(TcxTabSheet* page) {
  const Alive alive(this);
  const ObjectLink pageAlive(page);
  // It may have been the active one elsewhere.
  page->SetVisible(false);
  pages_.push_back(page);
  page->pageControl_ = this;
  const auto isHere = [&] { return alive && pageAlive && page->pageControl_ == this; };
  {
    // One layout, when all is in place.
    const ScopedCount silent(changeLock_);
    InOneUpdate(Tabs(), [&] {
      page->tab_ = Tabs()->Tabs(Tabs()->Add(page->Caption()));
      UpdateTab(page);
      OpenTab(OpenTabIndex());
    });
  }
  if (isHere()) page->TCustomControl::SetParent(this);
  if (!isHere()) return;
  if (!activePage_ && page->TabVisible() && !IsIn(csLoading)) SetActivePage(page);
}

// Nobody can keep a page that goes.
void TcxPageControl::RemovePage(TcxTabSheet* page) {
  if (IsDestroying()) {
    // Its owner goes first.
    std::erase(pages_, page);
    if (activePage_ == page) activePage_ = nullptr;
    return;
  }
  const Alive alive(this);
  const bool wasActive = activePage_ == page;
  const bool hadFocus = wasActive && HasFocus(page);
  TcxTabSheet* next = FindNextPage(page, true, false, true);
  if (!next) next = FindNextPage(page, false, false, true);
  const ObjectLink nextAlive(next);

  std::erase(pages_, page);
  page->pageControl_ = nullptr;
  if (wasActive) activePage_ = nullptr;
  const ObjectLink tab(std::exchange(page->tab_, nullptr));
  // From here on handlers run; they may free this control, and with it its children.
  page->TCustomControl::SetParent(nullptr);
  ObjectLife::End(tab.Get());
  if (!alive || !wasActive || activePage_) return;
  const bool isThere = nextAlive && next->pageControl_ == this;
  OpenPage(isThere ? next : FindNextPage(nullptr, true, false, true), nullptr, hadFocus);
}

void TcxPageControl::MovePage(TcxTabSheet* page, int index) {
  const int last = PageCount() - 1;
  if (index > last) throw EListError(Format(ResourceStringText(scxPCPageIndexError), index, last));
  (void)Pages(index);
  const auto place = std::ranges::find(pages_, page);
  if (place - pages_.begin() == index) return;
  pages_.erase(place);
  pages_.insert(pages_.begin() + index, page);
  // The tab of a page that is just leaving may still stand among the others.
  const int from = page->PageIndex();
  int to = Tabs()->Count() - 1;
  if (index < last) {
    to = Pages(index + 1)->PageIndex();
    to -= from < to;
  }
  Tabs()->Move(from, to);
}

void TcxPageControl::UpdateTab(TcxTabSheet* page) {
  if (IsIn(csLoading) || IsDestroying() || !page->tab_) return;
  const Alive alive(this);
  const ObjectLink tab(page->tab_);
  InOneUpdate(Tabs(), [&] {
    tab->SetCaption(page->Caption());
    tab->SetEnabled(page->Enabled());
    tab->SetImageIndex(page->ImageIndex());
    tab->SetHighlighted(page->Highlighted());
    tab->SetVisible(page->TabVisible());
  });
  if (alive && page == activePage_ && TabIndex() != OpenTabIndex()) OpenTab(OpenTabIndex());
}

// --- Which page is active ---

TcxTabSheet* TcxPageControl::FindNextPage(TcxTabSheet* from, bool forward, bool wrap,
                                          bool visibleOnly) const {
  const int at = IndexIn(pages_, from);
  const int next = NextPlace(
      PageCount(), at < 0 && !forward ? PageCount() : at, forward, wrap,
      [&](int i) { return !visibleOnly || (pages_[i]->TabVisible() && pages_[i]->Enabled()); });
  return next < 0 ? nullptr : pages_[next];
}

void TcxPageControl::SelectNextPage(bool forward, bool visibleOnly) {
  if (TcxTabSheet* next = FindNextPage(activePage_, forward, true, visibleOnly))
    SetActivePage(next);
}

void TcxPageControl::SetTabIndex(int value) {
  if (value < -1 || value >= PageCount()) return;
  TcxTabSheet* page = value < 0 ? nullptr : Pages(value);
  SetActivePage(page && page->TabVisible() ? page : nullptr);
}

void TcxPageControl::ShowControl(TControl* control) {
  const Alive alive(this);
  if (auto* page = Cast<TcxTabSheet>(ChildHolding(control))) SetActivePage(page);
  if (alive) Inherited::ShowControl(control);
}

// What somebody has written there counts, as in a window.
bool TcxPageControl::DoCanClose() {
  const Alive alive(this);
  FinishEditorsIn(activePage_);
  return alive && Inherited::DoCanClose();
}

void TcxPageControl::CloseActiveTab() {
  // A form that is docked may refuse, or do something else.
  if (auto* form = Cast<TCustomForm>(activePage_->guest_.Get())) return form->Close();
  ObjectLife::End(activePage_);
}

// The one that has taken its place opens.
void TcxPageControl::OpenTabHidden(int formerPlace) {
  if (IsIn(csLoading) || IsDestroying()) return;
  const Alive alive(this);
  const int place = std::min(formerPlace, VisibleCount() - 1);
  Finally(
      [&] {
        if (place < 0) return OpenPage(nullptr, activePage_, false);
        SetActivePage(Pages(VisibleTab(place)->Index()));
      },
      [&] {
        if (alive && TabIndex() != OpenTabIndex()) OpenTab(OpenTabIndex());
      });
}

bool TcxPageControl::HasFocus(TcxTabSheet* page) {
  const TCustomForm* form = GetParentForm(this);
  return form && page->ContainsControl(form->ActiveControl());
}

// False when a control there does not let it go.
bool TcxPageControl::TakeFocusFrom(TcxTabSheet* page) {
  const TCustomForm* const form = GetParentForm(this);
  const ObjectLink pageAlive(page);
  TakeKeyboardFrom(page, this);
  return !pageAlive || !page->ContainsControl(form->ActiveControl());
}

void TcxPageControl::SetActivePage(TcxTabSheet* page) {
  hasStoredActivePage_ |= IsIn(csLoading);
  if (page == activePage_ || IsDestroying() || (page && page->pageControl_ != this)) return;
  const Alive alive(this);
  const ObjectLink target(page);
  const auto isThere = [&] { return alive && (!page || (target && page->pageControl_ == this)); };

  if (!AreChangesLocked()) {
    bool allowed = true;
    OnPageChanging(this, page, allowed);
    if (!allowed || !isThere() || page == activePage_) return;
  }
  const bool hadFocus = activePage_ && HasFocus(activePage_);
  if (hadFocus) {
    const bool left = TakeFocusFrom(activePage_);
    if (!left || !isThere() || page == activePage_) return;
  }
  OpenPage(page, activePage_, hadFocus);
}

void TcxPageControl::OpenPage(TcxTabSheet* page, TcxTabSheet* old, bool hadFocus) {
  const ObjectLink target(page);
  const ObjectLink former(old);
  // A handler may go on to another page, and tells so itself.
  const auto isOpen = [&] {
    return !IsDying() && activePage_ == page && (!page || (target && page->pageControl_ == this));
  };
  activePage_ = page;
  const auto hideFormer = [&] {
    OpenTab(OpenTabIndex());
    if (former && former->pageControl_ == this && former != activePage_) former->SetVisible(false);
  };
  const auto show = [&] {
    if (isOpen() && page) page->BringToFront();
    if (isOpen() && page) page->SetVisible(true);
  };
  const auto tell = [&] {
    if (isOpen()) DoChange();
  };
  const auto focusFirst = [&] {
    if (!IsDying() && hadFocus && activePage_) GoOnIn(activePage_);
  };
  // Whatever fails on the way, another page is open.
  Finally([&] { Finally(hideFormer, show); }, [&] { Finally(tell, focusFirst); });
}
