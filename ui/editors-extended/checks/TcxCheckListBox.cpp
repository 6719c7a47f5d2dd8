#include "TcxCheckListBox.h"

#include <algorithm>
#include <utility>

#include "ExtendedEditorStrings.h"
#include "FindAgain.h"
#include "ImageListField.h"
#include "ListBoxItems.h"
#include "NumberTexts.h"
#include "Store.h"
#include "TBitmap.h"
#include "TChangeLink.h"
#include "TImageList.h"
#include "TScreen.h"
#include "TStrings.h"
#include "TdxStream.h"
#include "TextMeasuring.h"
#include "cxVariants.h"

std::span<const Published> TcxCheckListBox::PublishedItems() {
  static constexpr auto items = WithListBoxItems<TcxCheckListBox>({
      MEMBER(AllowDblClickToggle).Default(true),
      MEMBER(AllowGrayed).Default(false),
      PROPERTY(BiDiMode).Stored<&ThisClass::IsBiDiModeStored>(),
      PROPERTY(EditValue).NotStored(),
      PROPERTY(EditValueFormat).Default(cvfInteger),
      PROPERTY(Glyph),
      PROPERTY(GlyphCount).Default(6),
      PROPERTY(Images),
      PROPERTY(ImageLayout).Default(ilBeforeChecks),
      PROPERTY(ShowChecks).Default(true),
      MEMBER(OnCheckStatesToEditValue),
      MEMBER(OnClickCheck),
      PROPERTY(OnCompare),
      MEMBER(OnEditValueChanged),
      MEMBER(OnEditValueToCheckStates),
      PROPERTY(OnMeasureItem),
  });
  return items;
}

void TcxCustomCheckListBox::Create(TComponent* owner) {
  items_ = New<TcxCheckListBoxItems>(this);
  imagesLink_ = New<TChangeLink>();
  imagesLink_->OnChange = TNotifyEvent::Of<&TcxCustomCheckListBox::LookChanged>(this);
  Inherited::Create(owner);
  InnerCheckListBox()->UpdateItemHeight();
}

void TcxCustomCheckListBox::Destroy() {
  items_->Detach();
}

void TcxCustomCheckListBox::FreeParts() {
  Free(imagesLink_);
  Free(items_);
}

void TcxCustomCheckListBox::Loaded() {
  const Alive alive(this);
  Inherited::Loaded();
  if (!alive) return;
  DataBinding()->Reset();
  if (alive && statesAreSource_) {
    if (!HasGrayedStates()) UncheckGrayed();
    const Variant value = ValueOfStates();
    if (alive) editValue_ = value;
  }
  if (!alive) return;
  items_->SetSorted(sorted_);
  if (alive) CheckItemCount();
}

void TcxCustomCheckListBox::Notification(TComponent* component, TOperation operation) {
  Inherited::Notification(component, operation);
  if (operation == opRemove && component == images_) SetImages(nullptr);
}

// --- Items ---

void TcxCustomCheckListBox::SetItems(TcxCheckListBoxItems* value) {
  items_->Assign(value);
  DataBinding()->Reset();
}

void TcxCustomCheckListBox::SetSorted(bool value) {
  if (Store(sorted_, value) && !IsIn(csLoading)) items_->SetSorted(value);
}

// The chosen one is where it has gone to or, in a list that is filled anew, the one with its text.
int TcxCustomCheckListBox::ItemIndex() const {
  const int index = Inherited::ItemIndex();
  if (index < 0) return -1;
  const TStrings* const shown = InnerListBox()->Items();
  const TObject* const item = shown->GetObject(index);
  const std::string text = shown->Get(index);
  return FindAgain(items_->Count(), index, [&](int i, bool isItem) {
    return isItem ? items_->Items(i) == item : items_->Items(i)->Text() == text;
  });
}

bool TcxCustomCheckListBox::Selected(int index) const {
  if (items_->UpdateCount() == 0) return Inherited::Selected(index);
  if (!MultiSelect()) return index == ItemIndex();
  const int shownAt = InnerListBox()->Items()->IndexOfObject(items_->Items(index));
  return shownAt >= 0 && Inherited::Selected(shownAt);
}

bool TcxCustomCheckListBox::ShowUpdate() {
  if (items_->UpdateCount() > 0) ShowItems();
  return !IsDying();
}

bool TcxCustomCheckListBox::IsShownAt(int place, const TcxCheckListBoxItem* item) const {
  const TStrings* const shown = InnerListBox()->Items();
  return place < shown->Count() && shown->GetObject(place) == item;
}

// Of those that the list still shows.
bool TcxCustomCheckListBox::HaveItemsMoved() const {
  for (int i = items_->Seen(); i < InnerListBox()->Count(); ++i)
    if (i >= items_->Count() || !IsShownAt(i, items_->Items(i))) return true;
  return false;
}

void TcxCustomCheckListBox::ItemsChanged() {
  if (IsDestroying() || !InnerListBox()) return;
  const Alive alive(this);
  ShowItems();
  if (!alive) return;
  if (IsIn(csLoading)) return;  // neither the format nor the events need be there yet
  if (statesAreSource_)
    StatesToEditValue();
  else if (OnEditValueToCheckStates || !statesPending_)
    EditValueToStates();
  if (alive) CheckItemCount();
}

// Only what differs goes to the list, so that it stays where it is, and the chosen item stays
// chosen wherever it is now.
void TcxCustomCheckListBox::ShowItems() {
  if (!statesAreSource_ && !statesPending_ && !IsIn(csLoading)) {
    statesPending_ = InnerListBox()->Count() == 0;
    statesAreSource_ = HaveItemsMoved();
  }
  TStrings* const shown = InnerListBox()->Items();
  const int chosen = ItemIndex();
  const bool isOneGone = items_->IsOneGone();
  while (items_->Seen() < items_->Count()) {
    const int i = items_->Seen();
    items_->SetSeen(i + 1);
    TcxCheckListBoxItem* const item = items_->Items(i);
    // One that has gone or come leaves the others as they are.
    if (IsShownAt(i + 1, item)) {
      shown->Delete(i);
      if (isOneGone) items_->SetSeen(items_->Count());
    } else if (i == shown->Count() ||
               (i + 1 < items_->Count() && IsShownAt(i, items_->Items(i + 1)))) {
      shown->Insert(i, item->Text());
    }
    if (!IsDying() && shown->Get(i) != item->Text()) shown->Put(i, item->Text());
    if (IsDying()) return;  // the program may measure the items
    shown->PutObject(i, item);
  }
  while (shown->Count() > items_->Count()) shown->Delete(shown->Count() - 1);
  if (Inherited::ItemIndex() != chosen) {
    const int topIndex = TopIndex();
    Inherited::SetItemIndex(chosen);
    Inherited::SetTopIndex(topIndex);
  }
  InnerListBox()->Invalidate();
}

void TcxCustomCheckListBox::CheckItemCount() {
  if (format_ == cvfInteger && !HasOwnFormat() && items_->Count() > 64)
    throw EdxException(ResourceStringText(cxSCheckControlIncorrectItemCount));
}

void TcxCustomCheckListBox::ToggleItem(int index) {
  if (index < 0 || index >= items_->Count()) return;
  TcxCheckListBoxItem* const item = items_->Items(index);
  if (!item->Enabled()) return;
  const ObjectLink itemAlive(item);
  if (!DataBinding()->BeginModify() || IsDying() || !itemAlive) return;
  const TcxCheckBoxState before = item->State();
  const TcxCheckBoxState next = NextCheckState(before, AllowGrayed && HasGrayedStates());
  item->SetState(next);
  if (!IsDying()) OnClickCheck(this, index, before, next);
}

// --- Value ---

void TcxCustomCheckListBox::ItemStateChanged(int index) {
  if (IsDestroying()) return;
  InnerCheckListBox()->InvalidateCheck(index);
  if (takingStates_ > 0) return;
  statesAreSource_ = true;
  // Many changes give one value.
  if (!IsIn(csLoading) && items_->UpdateCount() == 0) StatesToEditValue();
}

Variant TcxCustomCheckListBox::ValueOfStates() {
  TcxCheckStates states;
  for (int i = 0; i < items_->Count(); ++i) states.push_back(items_->Items(i)->State());
  if (!OnCheckStatesToEditValue) return EncodeCheckStates(states, *items_, format_);
  Variant value;
  OnCheckStatesToEditValue(this, states, value);
  return value;
}

void TcxCustomCheckListBox::StatesToEditValue() {
  const Alive alive(this);
  const Variant value = ValueOfStates();
  if (!alive) return;
  statesAreSource_ = true;
  TakeEditValue(value);
}

void TcxCustomCheckListBox::EditValueToStates() {
  statesPending_ = false;
  TcxCheckStates states(static_cast<std::size_t>(items_->Count()));
  if (OnEditValueToCheckStates)
    OnEditValueToCheckStates(this, editValue_, states);
  else
    DecodeCheckStates(editValue_, *items_, format_, states);
  if (IsDying()) return;
  const ScopedCount taking(takingStates_);
  const int count = std::min(items_->Count(), static_cast<int>(states.size()));
  for (int i = 0; i < count; ++i) items_->Items(i)->SetState(states[static_cast<std::size_t>(i)]);
}

void TcxCustomCheckListBox::TakeEditValue(const Variant& value) {
  const bool differs = !Variant::Same(editValue_, value);
  editValue_ = value;
  if (differs) DoEditValueChanged();
}

void TcxCustomCheckListBox::SetEditValue(const Variant& value) {
  const Alive alive(this);
  const bool differs = !Variant::Same(editValue_, value);
  statesAreSource_ = false;
  editValue_ = value;
  EditValueToStates();
  if (alive) statesPending_ = items_->Count() == 0;
  if (alive && differs) DoEditValueChanged();
}

void TcxCustomCheckListBox::SetEditValueFormat(TcxCheckStatesValueFormat value) {
  if (!Store(format_, value) || IsIn(csLoading)) return;
  const Alive alive(this);
  if (statesAreSource_) {
    if (!HasGrayedStates()) UncheckGrayed();
    StatesToEditValue();
  } else {
    EditValueToStates();
  }
  if (alive) CheckItemCount();
}

void TcxCustomCheckListBox::UncheckGrayed() {
  const ScopedCount taking(takingStates_);
  for (int i = 0; i < items_->Count(); ++i)
    if (items_->Items(i)->State() == cbsGrayed) items_->Items(i)->SetState(cbsUnchecked);
}

bool TcxCustomCheckListBox::IsValidEditValue(const Variant& value, bool allowEmpty) {
  if (value.IsNull() || value.IsEmpty()) return allowEmpty;
  if (!value.IsText()) return VarIsNumericOrBcd(value);
  const std::string text = value.ToText();
  return IsIntegerText(text) || IsFloatText(text);
}

// --- The bound value ---

namespace {

constexpr int kEditValue = 0;

}  // namespace

void TcxCustomCheckListBox::DataChange() {
  if (!showChecks_) return Inherited::DataChange();
  const Variant value = DataBinding()->GetStoredValue(kEditValue, Focused());
  SetEditValue(value);
}

void TcxCustomCheckListBox::UpdateData() {
  if (!showChecks_) return Inherited::UpdateData();
  DataBinding()->SetStoredValue(kEditValue, editValue_);
}

// --- Look ---

void TcxCustomCheckListBox::SetGlyphCount(int value) {
  if (Store(glyphCount_, value) && glyph_.IfMade()) LookChanged(this);
}

void TcxCustomCheckListBox::SetImages(TCustomImageList* value) {
  AssignImageListField(value, images_, imagesLink_, this);
}

void TcxCustomCheckListBox::SetImageLayout(TcxCheckListBoxImageLayout value) {
  if (Store(imageLayout_, value)) InnerListBox()->Invalidate();
}

void TcxCustomCheckListBox::SetShowChecks(bool value) {
  if (!Store(showChecks_, value)) return;
  LookChanged(this);
  DataBinding()->Reset();
}

void TcxCustomCheckListBox::LookChanged(TObject*) {
  if (!IsDestroying() && InnerListBox()) InnerCheckListBox()->UpdateItemHeight();
}

void TcxCustomCheckListBox::SetOnMeasureItem(TMeasureItemEvent value) {
  onMeasureItem_ = value;
  InnerListBox()->SetStyle(value ? lbOwnerDrawVariable : lbOwnerDrawFixed);
}

void TcxCustomCheckListBox::FontChanged() {
  Inherited::FontChanged();
  LookChanged(this);
}

bool TcxCustomCheckListBox::HasNativeChecks() const {
  return Style()->LookAndFeel()->NativeStyle() && ThemesAvailableFor({tcButton, tcComboBox});
}

TcxContainerBorderStyle TcxCustomCheckListBox::CheckBorderStyle() const {
  constexpr TcxContainerBorderStyle ofKinds[] = {cbsFlat, cbs3D, cbsUltraFlat, cbsOffice11};
  return ofKinds[Style()->LookAndFeel()->Kind()];
}

// --- Sizes ---

int TcxCustomCheckListBox::GetItemWidth(int index) {
  constexpr int kRightMargin = 3;
  const TRect border = GetBorderExtent();
  return border.Left + border.Right + InnerCheckListBox()->GetCheckAreaWidth() + kRightMargin +
         TextWidthWithFont(GetPaintFont(), items_->Items(index)->Text());
}

int TcxCustomCheckListBox::GetMaxItemWidth() {
  int width = 0;
  for (int i = 0; i < items_->Count(); ++i) width = std::max(width, GetItemWidth(i));
  return width;
}

int TcxCustomCheckListBox::GetHeightForItems(int count) {
  const TRect border = GetBorderExtent();
  return border.Top + border.Bottom + count * InnerListBox()->ItemHeight();
}
