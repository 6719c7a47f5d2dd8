#include "TdxBarCombo.h"

#include <algorithm>

#include "FindAgain.h"
#include "InOneUpdate.h"
#include "Published.h"
#include "Store.h"
#include "TFollowedStrings.h"
#include "TdxBarComboControl.h"
#include "TdxBarDropDownListBox.h"
#include "TdxBarManager.h"
#include "Text.h"

std::span<const Published> TCustomdxBarCombo::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(ShowEditor).Default(true),
                                        MEMBER(OnCheckKeyForDropDownWindow), MEMBER(OnCloseUp),
                                        MEMBER(OnDropDown), MEMBER(OnGetDropDownWindow)};
  return items;
}

std::span<const Published> TdxBarCustomCombo::PublishedItems() {
  static constexpr Published items[] = {MEMBER(DropDownCount).Default(8),
                                        MEMBER(DropDownWidth).Default(0), MEMBER(OnDrawItem),
                                        MEMBER(OnMeasureItem)};
  return items;
}

std::span<const Published> TdxBarCombo::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(ItemHeight).Default(0),
      PROPERTY(Items),
      PROPERTY(Sorted).Default(false),
      PROPERTY(ItemIndex).Default(-1),
  };
  return items;
}

void TCustomdxBarCombo::SetShowEditor(bool value) {
  if (Store(showEditor_, value) && !IsLoading()) UpdateLinks();
}

bool TCustomdxBarCombo::CheckKeyForDropDownWindow(std::uint16_t key, TShiftState shift) {
  bool accepts = key != VK_TAB && key != VK_RETURN && key != VK_ESCAPE;
  OnCheckKeyForDropDownWindow(this, key, shift, accepts);
  return accepts;
}

TdxBarPainter* TCustomdxBarCombo::GetPainter() const {
  TdxBarItemControl* control = ActiveControl();
  return control ? control->GetPainter() : BarManager()->DefaultPainter();
}

HWND TCustomdxBarCombo::GetDropDownWindow() {
  const Alive alive(this);
  HWND window;
  OnGetDropDownWindow(this, window);
  if (window || !alive || !BarManager()) return window;
  TWinControl* own = GetOwnDropDown();
  return own ? own->Handle() : HWND();
}

// --- A list of texts ---

// The chosen entry stays so in another place; where only entries can be chosen, under another text,
// too.
class TdxBarCustomCombo::Strings : public TFollowedStrings {
  CLASS(Strings, TFollowedStrings)
 public:
  TdxBarCustomCombo* combo = nullptr;

  void Put(int index, const std::string& text) override {
    const bool isFixed = !combo->ShowEditor();
    const bool isChosen = isFixed && !combo->Text().empty() && combo->ItemIndex() == index;
    TdxBarComboControl* const control = combo->OpenControl();
    const bool isShown = isFixed && control && control->LocalItemIndex() == index;
    InOneUpdate(this, [&] {
      Inherited::Put(index, text);
      if (isChosen) {
        combo->RenameText(text);
        combo->RepaintLinks();
      }
      if (isShown) control->EntryRenamed(index);
    });
  }

 protected:
  void Change(const std::function<void()>& run, const NewPlace& follow) override {
    InOneUpdate(this, [&] {
      const int chosen = combo->itemIndex_.value_or(-1);
      const bool isThere = !combo->gone_ && combo->IsEntry(chosen, combo->Text());
      const TObject* const object = isThere ? GetObject(chosen) : nullptr;
      TdxBarComboControl* const control = combo->OpenControl();
      const int shown = control ? control->ChosenPlace() : -1;
      run();
      // The place of one that has gone waits for it: the list may be filled anew.
      if (isThere) {
        const int place = follow(chosen);
        combo->itemIndex_ = place < 0 ? chosen : place;
        combo->gone_ = place < 0 ? object : nullptr;
      }
      if (shown >= 0 && follow(shown) >= 0) control->MoveChosen(follow(shown));
    });
  }
};

void TdxBarCustomCombo::Create(TComponent* owner) {
  auto* const items = New<Strings>();
  items->combo = this;
  items_ = items;
  items_->OnChange = TNotifyEvent::Of<&TdxBarCustomCombo::ItemsChanged>(this);
  Inherited::Create(owner);
}

void TdxBarCustomCombo::FreeParts() {
  Free(list_);
  Free(items_);
}

bool TdxBarCustomCombo::IsEntry(int index, const std::string& text) const {
  return index >= 0 && index < items_->Count() && items_->Get(index) == text;
}

void TdxBarCustomCombo::ItemsChanged(TObject*) {
  if (gone_) {
    const int place = ItemIndex();
    TdxBarComboControl* const control = OpenControl();
    if (control && control->ChosenPlace() >= 0 && control->GetFieldText() == Text())
      control->MoveChosen(place);
    gone_ = nullptr;
  }
  // It is looked for when somebody asks: lists are filled entry by entry.
  if (!IsEntry(itemIndex_.value_or(-1), Text())) itemIndex_.reset();
  if (!OpenWindow()) return;
  // What is chosen by its place in the list is what shows there.
  InitDropDownWindow();
  SelectInList();
}

int TdxBarCustomCombo::ItemIndex() {
  // An update of the items is told only at its end.
  const int place = itemIndex_.value_or(-1);
  const bool hasGone = gone_ || (items_->UpdateCount() > 0 && !IsEntry(place, Text()));
  if (!itemIndex_ || hasGone) itemIndex_ = FindAgain(*items_, Text(), gone_, place);
  return *itemIndex_;
}

void TdxBarCustomCombo::SetSorted(bool value) {
  items_->SetSorted(value);
}

TdxBarComboControl* TdxBarCustomCombo::OpenControl() const {
  return Cast<TdxBarComboControl>(ActiveControl());
}

void TdxBarCustomCombo::SetItemIndex(int value) {
  NoteSet();
  TdxBarComboControl* control = OpenControl();
  if (control) control->ItemChosen(value);
  const bool isEntry = value >= 0 && value < items_->Count();
  const int former = ItemIndex();
  itemIndex_ = isEntry ? value : -1;
  gone_ = nullptr;
  if (IsLoading() && !isEntry) return;
  const std::string text = isEntry ? items_->Get(value) : std::string();
  if (text != Text()) return SetText(text);
  // Pictures may have no texts: only the place tells them apart.
  if (control && control->GetFieldText() == text && control->LocalItemIndex() != *itemIndex_)
    control->SetLocalItemIndex(*itemIndex_);
  if (itemIndex_ == former) return;
  RepaintLinks();
  const Alive alive(this);
  Change();
  if (alive) RepaintLinks();
}

void TdxBarCustomCombo::SetText(const std::string& value) {
  if (TdxBarComboControl* control = OpenControl()) control->ItemChosen(FindItem(value));
  if (value != Text()) gone_ = nullptr;
  if (!IsEntry(itemIndex_.value_or(-1), value)) itemIndex_ = items_->IndexOf(value);
  Inherited::SetText(value);
}

int TdxBarCustomCombo::FindItem(const std::string& text) const {
  for (int i = 0; i < items_->Count(); ++i)
    if (items_->Get(i) == text) return i;
  return -1;
}

int TdxBarCustomCombo::FindItemByPrefix(const std::string& text) const {
  if (text.empty()) return -1;
  const int whole = FindTyped([&](auto isSame) {
    for (int i = 0; i < items_->Count(); ++i)
      if (isSame(items_->Get(i).substr(0, text.size()), text)) return i;
    return -1;
  });
  if (whole >= 0) return whole;
  const std::string wanted = AnsiUpperCase(text);
  std::size_t longest = 0;
  int found = -1;
  for (int i = 0; i < items_->Count(); ++i) {
    const std::string entry = AnsiUpperCase(items_->Get(i));
    const auto end = std::ranges::mismatch(wanted, entry).in1;
    const auto shared = static_cast<std::size_t>(end - wanted.begin());
    if (shared <= longest) continue;
    longest = shared;
    found = i;
  }
  return found;
}

bool TdxBarCustomCombo::CheckKeyForDropDownWindow(std::uint16_t key, TShiftState shift) {
  const bool isEnd = key == VK_HOME || key == VK_END;  // in a text they move the caret
  return shift.IsEmpty() && (key == VK_UP || key == VK_DOWN || key == VK_PRIOR || key == VK_NEXT ||
                             (isEnd && !ShowEditor()));
}
