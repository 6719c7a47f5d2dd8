#include "TdxBarListItem.h"

#include <algorithm>

#include "AccelChars.h"
#include "CopyPublished.h"
#include "FindAgain.h"
#include "InOneUpdate.h"
#include "Living.h"
#include "Published.h"
#include "Store.h"
#include "TFileName.h"
#include "TFollowedStrings.h"
#include "TdxBarButton.h"
#include "TdxBarContainerLinkData.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"

namespace {

// 1 to 9, then A to Z; later entries have no letter.
std::string EntryNumber(int number) {
  if (number < 9) return std::string("&") + static_cast<char>('1' + number) + " ";
  return number < 35 ? std::string("&") + static_cast<char>('A' + number - 9) + " " : std::string();
}

}  // namespace

// One that gets another text or another place stays the chosen one.
class TdxBarListItem::Entries : public TFollowedStrings {
  CLASS(Entries, TFollowedStrings)
 public:
  TdxBarListItem* item = nullptr;

  void Put(int index, const std::string& text) override {
    const bool isChosen = index == item->ItemIndex();
    Inherited::Put(index, text);
    if (isChosen) item->SetItemIndex(index);
  }

 protected:
  void Change(const std::function<void()>& run, const NewPlace& follow) override {
    InOneUpdate(this, [&] {
      const int chosen = item->IsChosenThere() ? item->itemIndex_ : -1;
      const TObject* const object = chosen < 0 ? nullptr : GetObject(chosen);
      run();
      if (chosen < 0) return;
      const int place = follow(chosen);
      if (place >= 0) return item->SetItemIndex(place);
      item->gone_ = object;
    });
  }
};

std::span<const Published> TdxBarListItem::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(ItemIndex).Default(-1),    PROPERTY(Items),
      PROPERTY(ShowCheck).Default(false), PROPERTY(ShowNumbers).Default(true),
      PROPERTY(DataIndex).NotStored(),  // among the items
  };
  return items;
}

void TdxBarListItem::Create(TComponent* owner) {
  auto* entries = New<Entries>();
  entries->item = this;
  items_ = entries;
  items_->OnChange = TNotifyEvent::Of<&TdxBarListItem::ItemsChanged>(this);
  Inherited::Create(owner);
}

void TdxBarListItem::Destroy() {
  for (TdxBarItem* item : Living(std::exchange(list_, {}))) ObjectLife::End(item);
}

void TdxBarListItem::FreeParts() {
  Free(items_);
}

bool TdxBarListItem::HasVisibleData() {
  return Inherited::HasVisibleData() || items_->Count() > 0;
}

// --- The chosen entry ---

// It goes with its entry, also before an update of them is told.
int TdxBarListItem::ItemIndex() const {
  if (!chosen_ || IsChosenThere()) return itemIndex_;
  return FindAgain(*items_, *chosen_, gone_, itemIndex_);
}

bool TdxBarListItem::IsChosenThere() const {
  const bool isEntry = itemIndex_ >= 0 && itemIndex_ < items_->Count();
  return !gone_ && isEntry && items_->Get(itemIndex_) == chosen_;
}

void TdxBarListItem::ItemsChanged(TObject*) {
  const bool isThere = itemIndex_ >= 0 && itemIndex_ < items_->Count();
  if (!chosen_ && isThere) chosen_ = items_->Get(itemIndex_);
  itemIndex_ = ItemIndex();
  gone_ = nullptr;
  // A timer may have read the same ones again, while somebody chooses from them.
  if (Store(entries_, items_->Text())) ContentChanged();
}

void TdxBarListItem::SetItemIndex(int value) {
  itemIndex_ = value;
  gone_ = nullptr;
  chosen_.reset();
  if (value >= 0 && value < items_->Count()) chosen_ = items_->Get(value);
  for (TdxBarItem* item : Living(list_)) UpdateCheck(Cast<TdxBarButton>(item));
}

int TdxBarListItem::DataIndex() const {
  const int index = ItemIndex();
  if (index < 0 || index >= items_->Count()) return -1;
  int count = -1;
  for (int i = 0; i <= index; ++i) count += !IsSeparator(i);
  return count;
}

void TdxBarListItem::SetDataIndex(int value) {
  int index = items_->Count() > 0 ? 0 : -1;
  for (; index >= 0 && index < items_->Count(); ++index)
    if (!IsSeparator(index) && value-- == 0) break;
  SetItemIndex(index);
}

void TdxBarListItem::SetShowCheck(bool value) {
  if (Store(showCheck_, value)) ContentChanged();
}
void TdxBarListItem::SetShowNumbers(bool value) {
  if (Store(showNumbers_, value)) ContentChanged();
}

void TdxBarListItem::UpdateCheck(TdxBarButton* button) {
  if (!button) return;
  const bool isChecked = showCheck_ && button->Tag() == itemIndex_;
  button->SetButtonStyle(isChecked ? bsChecked : bsDefault);
  button->SetDown(isChecked);
}

// --- Its entries ---

void TdxBarListItem::Click() {
  if (!GetActiveLink()) Inherited::Click();
}

void TdxBarListItem::EnabledChanged() {
  Inherited::EnabledChanged();
  for (TdxBarItem* item : Living(list_)) item->SetEnabled(Enabled());
}

void TdxBarListItem::EntryClicked(TObject* sender) {
  const Alive alive(this);
  SetItemIndex(static_cast<int>(static_cast<TdxBarButton*>(sender)->Tag()));
  if (alive) Click();
}

void TdxBarListItem::AddToList(TdxBarItem* item) {
  BarManager()->UnregisterItem(item);
  list_.emplace_back(item);
}

bool TdxBarListItem::ClearItemList() {
  const auto isUsed = [](const auto& item) { return item && item->LinkCount() > 0; };
  if (std::ranges::any_of(list_, isUsed)) return false;
  for (TdxBarItem* item : Living(std::exchange(list_, {}))) ObjectLife::End(item);
  return Inherited::ClearItemList();
}

void TdxBarListItem::MakeButton(int entry, int number) {
  const std::string caption = GetEntryCaption(entry);
  // Whoever was asked for it may have ended everything.
  if (IsDying() || !BarManager() || entry >= items_->Count()) return;
  // The form would store it.
  auto* button = New<TdxBarButton>(static_cast<TComponent*>(BarManager()));
  AddToList(button);
  button->SetAction(Action());
  button->SetCaption(showNumbers_ ? EntryNumber(number) + DoubleAmpersands(caption) : caption);
  button->SetHint(GetEntryHint(items_->Get(entry)));
  button->SetTag(entry);
  button->OnClick = TNotifyEvent::Of<&TdxBarListItem::EntryClicked>(this);
  button->SetEnabled(Enabled());
  UpdateCheck(button);
}

void TdxBarListItem::PopulateTargetLinks(TdxBarItemLinks* target, TdxBarContainerLinkData& data,
                                         int index) {
  Inherited::PopulateTargetLinks(target, data, index);
  int number = 0;
  bool beginsGroup = FirstLinkBeginsGroup();
  for (int entry = 0; !IsDying() && entry < items_->Count(); ++entry) {
    if (IsSeparator(entry)) {
      beginsGroup = true;
      continue;
    }
    if (number == std::ssize(list_)) MakeButton(entry, number);
    if (IsDying() || number == std::ssize(list_)) return;
    TdxBarItem* button = list_[static_cast<std::size_t>(number)].Get();
    TdxBarItemLink* link =
        button ? AddGeneratedLink(target, data, button, index + number) : nullptr;
    ++number;
    if (link && std::exchange(beginsGroup, false)) link->SetBeginGroup(true);
  }
}

// --- Recent documents ---

std::span<const Published> TdxBarExtraPaneItem::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(DisplayText), MEMBER(ImageIndex).Default(-1),
                                        PROPERTY(Text)};
  return items;
}

void TdxBarExtraPaneItem::Assign(TPersistent* source) {
  const auto* item = CopyPublished(this, source);
  if (!item) return Inherited::Assign(source);
  Data = item->Data;
}

void TdxBarExtraPaneItem::SetDisplayText(const std::string& value) {
  if (Store(displayText_, value)) Changed(false);
}
void TdxBarExtraPaneItem::SetText(const std::string& value) {
  if (Store(text_, value)) Changed(false);
}

void TdxBarExtraPaneListItem::Destroy() {
  if (header_) ObjectLife::End(header_.Get());
}

TdxBarExtraPaneItem* TdxBarExtraPaneListItem::PaneItem(std::intptr_t index) const {
  const bool isEntry = index >= 0 && index < Items()->Count();
  return isEntry ? Cast<TdxBarExtraPaneItem>(Items()->GetObject(static_cast<int>(index))) : nullptr;
}

std::string TdxBarExtraPaneListItem::GetEntryCaption(int index) {
  const TdxBarExtraPaneItem* item = PaneItem(index);
  std::string text = item ? item->DisplayText() : std::string();
  OnGetItemDisplayText(this, index, text);
  if (!text.empty()) return text;
  return FileTitle(item ? item->Text() : Items()->Get(index));
}

void TdxBarExtraPaneListItem::PopulateTargetLinks(TdxBarItemLinks* target,
                                                  TdxBarContainerLinkData& data, int index) {
  Inherited::PopulateTargetLinks(target, data, index);
  if (IsDying() || !BarManager()) return;
  bool hasImages = false;
  for (TdxBarItem* item : Living(ItemList())) {
    const TdxBarExtraPaneItem* entry = PaneItem(item->Tag());
    if (!entry || entry->ImageIndex == -1) continue;
    item->SetImageIndex(entry->ImageIndex);
    hasImages = true;
  }
  for (TdxBarItem* item : Living(ItemList()))
    item->SetPaintStyle(hasImages ? psCaptionGlyph : psStandard);
  if (!header_) {
    header_ = New<TdxBarLabel>(static_cast<TComponent*>(BarManager()));
    BarManager()->UnregisterItem(header_.Get());
  }
  header_->SetCaption(Caption());
  AddGeneratedLink(target, data, header_.Get(), 0);
}
