#include "TcxTabs.h"

#include <algorithm>

#include "FindAgain.h"
#include "Format.h"
#include "InOneUpdate.h"
#include "Published.h"
#include "Store.h"
#include "TControl.h"
#include "TabStrings.h"
#include "TcxCustomTabControl.h"
#include "TdxStream.h"

namespace {

[[noreturn]] void Fail(const std::string& place, const ResString& text, auto... arguments) {
  throw EdxException(place + ": " + Format(ResourceStringText(text), arguments...));
}

}  // namespace

std::span<const Published> TcxTab::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Caption),
      PROPERTY(Color).Default(clDefault).Names(kColorNames),
      PROPERTY(Enabled).Default(true),
      PROPERTY(Highlighted).Default(false),
      PROPERTY(ImageIndex).NoDefault().Stored<&TcxTab::IsImageIndexStored>(),
      PROPERTY(Selected).Default(false),
      PROPERTY(Visible).Default(true),
  };
  return items;
}

void TcxTab::Create(TcxTabs* tabs, int index) {
  Inherited::Create();
  tabs_ = tabs;
  index_ = imageIndex_ = index;
}

void TcxTab::Destroy() {
  if (tabs_) tabs_->Remove(this);
}

void TcxTab::AssignTo(TPersistent* target) {
  auto* other = Cast<TcxTab>(target);
  if (!other) return Inherited::AssignTo(target);
  // Each may run a handler.
  const ObjectLink alive(other);
  const auto copy = [&](auto set, auto value) {
    if (alive) (other->*set)(value);
  };
  const TcxTab& from = *this;
  const std::string caption = from.caption_;
  const bool enabled = from.enabled_, highlighted = from.highlighted_;
  const bool visible = from.visible_, selected = from.selected_;
  const int image = from.imageIndex_;
  TObject* object = from.object_;
  copy(&TcxTab::SetCaption, caption);
  copy(&TcxTab::SetEnabled, enabled);
  copy(&TcxTab::SetHighlighted, highlighted);
  copy(&TcxTab::SetImageIndex, image);
  copy(&TcxTab::SetObject, object);
  copy(&TcxTab::SetVisible, visible);
  copy(&TcxTab::SetSelected, selected);
}

int TcxTab::VisibleIndex() const {
  return tabs_ ? tabs_->VisibleTabs().IndexOf(index_) : -1;
}

void TcxTab::Repaint() {
  if (tabs_ && visible_) tabs_->Control()->RepaintTab(VisibleIndex());
}

void TcxTab::SetCaption(const std::string& value) {
  if (Store(caption_, value) && tabs_ && visible_) tabs_->Control()->TabTextChanged(this);
}

void TcxTab::SetImageIndex(int value) {
  if (Store(imageIndex_, std::max(value, -1)) && tabs_ && visible_) tabs_->Changed(index_);
}

void TcxTab::SetSelected(bool value) {
  if (selected_ == value) return;
  if (!tabs_ || tabs_->Control()->AllowSelected(this, value)) Put(selected_, value);
}

void TcxTab::SetVisible(bool value) {
  if (!Store(visible_, value) || !tabs_) return;
  const ObjectLink tabs(tabs_);
  TcxCustomTabControl* control = tabs_->Control();
  const int former = control->MainTabVisibleIndex();
  const bool wasOpen = control->TabIndex() == index_;
  tabs_->Changed(index_);
  if (tabs && !value && wasOpen) control->OpenTabHidden(former);
}

// --- The list ---

void TcxTabs::Create(TcxCustomTabControl* control) {
  Inherited::Create();
  control_ = control;
  visible_ = std::make_unique<TcxVisibleTabList>(this);
}

void TcxTabs::Destroy() {
  for (TcxTab* tab : std::exchange(tabs_, {})) {
    tab->tabs_ = nullptr;
    Free(tab);
  }
  visible_->Rebuild(0);
}

TPersistent* TcxTabs::GetOwner() {
  return control_;
}

void TcxTabs::FillAnew(const std::function<void()>& fill) {
  const auto former = MakeOwned<TStringList>();
  former->Assign(this);
  const int open = control_->tabIndex_;
  const int down = control_->downTab_ ? control_->downTab_->Index() : -1;
  InOneUpdate(this, [&] {
    fill();
    if (IsDying()) return;
    const auto placeOf = [&](int i) {
      const bool wasThere = i >= 0 && i < former->Count();
      return wasThere ? FindAgain(*this, former->Get(i), former->GetObject(i), i) : -1;
    };
    if (const int place = placeOf(open); place >= 0) control_->tabIndex_ = place;
    if (const int place = placeOf(down); place >= 0) control_->downTab_ = Tabs(place);
  });
}

TcxTab* TcxTabs::Checked(int index, const char* operation) const {
  if (index < 0 || index >= Count())
    Fail(std::string("TcxTabs.") + operation, scxPCTabIndexError, index);
  return tabs_[index];
}

TcxTab* TcxTabs::Tabs(int index) const {
  return Checked(index, "GetTab");
}

TcxTab* TcxTabs::VisibleTab(int visibleIndex) const {
  if (!visible_->Has(visibleIndex))
    Fail("TcxTabs.GetVisibleTab", scxPCTabVisibleIndexOutsOfBounds, visibleIndex,
         visible_->Count() - 1);
  return visible_->GetTab(visibleIndex);
}

void TcxTabs::Renumber(int from) {
  for (int i = from; i < Count(); ++i) tabs_[i]->index_ = i;
}

// The visible tabs are right at once; the layout waits for the end of an update.
void TcxTabs::Changed(int from) {
  visible_->Rebuild(from);
  control_->UpdateMainTab();
  control_->RequestLayoutFrom(from);
}

void TcxTabs::SetUpdateState(bool updating) {
  if (!updating) Changed(Count());
}

void TcxTabs::Insert(int index, const std::string& text) {
  if (index != Count()) Checked(index, "Insert");
  auto* tab = New<TcxTab>(this, index);
  tab->caption_ = text;
  tabs_.insert(tabs_.begin() + index, tab);
  Renumber(index);
  control_->TabInserted(index);
  Changed(index);
}

void TcxTabs::Delete(int index) {
  Free(Checked(index, "Delete"));
}

void TcxTabs::Remove(TcxTab* tab) {
  const int index = tab->index_;
  tabs_.erase(tabs_.begin() + index);
  Renumber(index);
  tab->tabs_ = nullptr;
  control_->TabDeleted(index);
  Changed(index);
}

void TcxTabs::Clear() {
  if (tabs_.empty()) return;
  for (TcxTab* tab : std::exchange(tabs_, {})) {
    tab->tabs_ = nullptr;
    Free(tab);
  }
  Changed(0);
}

void TcxTabs::Move(int from, int to) {
  TcxTab* tab = Checked(from, "Move");
  Checked(to, "Move");
  if (from == to) return;
  tabs_.erase(tabs_.begin() + from);
  tabs_.insert(tabs_.begin() + to, tab);
  Renumber(std::min(from, to));
  control_->TabMoved(from, to);
  Changed(std::min(from, to));
}

void TcxTabs::Exchange(int a, int b) {
  if (a > b) std::swap(a, b);
  Checked(a, "Move");
  Checked(b, "Move");
  if (a == b) return;
  InOneUpdate(this, [&] {
    Move(b, a);
    Move(a + 1, b);
  });
}

// --- The visible ones ---

void TcxVisibleTabList::Rebuild(int from) {
  indexes_.resize(PlaceOf(from));
  for (int i = from; i < tabs_->Count(); ++i)
    if (tabs_->Tabs(i)->Visible()) indexes_.push_back(i);
}

TcxTab* TcxVisibleTabList::GetTab(int visibleIndex) const {
  const char* const place = "TcxVisibleTabList.GetTab";
  if (indexes_.empty()) Fail(place, scxPCVisibleTabListEmpty);
  if (!Has(visibleIndex)) Fail(place, scxPCTabVisibleIndexOutsOfBounds, visibleIndex, Count() - 1);
  return tabs_->Tabs(indexes_[visibleIndex]);
}

int TcxVisibleTabList::PlaceOf(int tabIndex) const {
  return static_cast<int>(std::ranges::lower_bound(indexes_, tabIndex) - indexes_.begin());
}

int TcxVisibleTabList::IndexOf(int tabIndex) const {
  const int place = PlaceOf(tabIndex);
  return Has(place) && indexes_[place] == tabIndex ? place : -1;
}
