#include "TcxStyles.h"

#include <algorithm>

#include "IndexIn.h"
#include "ObjectLink.h"
#include "TBitmap.h"
#include "TcxStyleSheet.h"

namespace {

// The indexes that a sheet has a style for, itself or through further sheets; each once.
void CollectIndexes(const TcxCustomStyleSheet* sheet, std::vector<int>& indexes) {
  for (; sheet; sheet = sheet->StyleSet()->StyleSheet())
    for (const auto& item : sheet->StyleSet()->Items())
      if (!Contains(indexes, item.index)) indexes.push_back(item.index);
}

}  // namespace

void TcxCustomStyles::Destroy() {
  Clear();
  SetStyleSheet(nullptr);
}

void TcxCustomStyles::Assign(TPersistent* source) {
  auto* styles = Cast<TcxCustomStyles>(source);
  if (!styles) return Inherited::Assign(source);
  SetStyleSheet(styles->StyleSheet());
}

std::vector<TcxCustomStyles::Item>::iterator TcxCustomStyles::Find(int index) {
  return std::ranges::lower_bound(items_, index, {}, &Item::index);
}

TcxCustomStyle* TcxCustomStyles::GetStyle(int index) const {
  auto* self = const_cast<TcxCustomStyles*>(this);
  const auto found = self->Find(index);
  if (found != items_.end() && found->index == index) return found->style;
  // Only its own styles are stored.
  const auto* owner = Cast<TComponent>(self->GetOwner());
  if (!sheet_ || (owner && owner->IsIn(csWriting))) return nullptr;
  return sheet_->StyleSet()->GetStyle(index);
}

void TcxCustomStyles::SetStyle(int index, TcxCustomStyle* value) {
  if (value) value = InheritedFormsStyle(value);
  if (value == GetStyle(index)) return;
  const auto place = Find(index);
  const bool exists = place != items_.end() && place->index == index;
  if (!exists && !value) return;
  if (exists && !value) return DeleteItem(static_cast<int>(place - items_.begin()));

  TcxCustomStyle* const old = exists ? std::exchange(place->style, value) : nullptr;
  if (!exists) items_.insert(place, {index, value});
  if (old && !IsUsed(old)) old->RemoveObserver(this);
  value->AddObserver(this);
  NotifyChanged(index);
}

// A form that descends from the one with this style has a style of the same name of its own.
TcxCustomStyle* TcxCustomStyles::InheritedFormsStyle(TcxCustomStyle* style) {
  TPersistent* outermost = this;
  while (TPersistent* owner = outermost->GetOwner()) outermost = owner;
  auto* form = Cast<TComponent>(outermost);
  const TComponent* stylesForm = style->Owner();
  const bool inherits = form && stylesForm && form != stylesForm && !style->Name().empty() &&
                        form->ClassType().InheritsFrom(stylesForm->ClassType());
  return inherits ? As<TcxCustomStyle>(form->FindComponent(style->Name())) : style;
}

bool TcxCustomStyles::IsUsed(const TcxCustomStyle* style) const {
  return std::ranges::any_of(items_, [style](const Item& item) { return item.style == style; });
}

void TcxCustomStyles::DeleteItem(int position) {
  const Item item = items_[position];
  items_.erase(items_.begin() + position);
  if (!IsUsed(item.style)) item.style->RemoveObserver(this);
  NotifyChanged(item.index);
}

void TcxCustomStyles::Clear() {
  while (!items_.empty()) DeleteItem(static_cast<int>(items_.size()) - 1);
}

TcxCustomStyleSheet* TcxCustomStyles::OwningSheet() {
  return Cast<TcxCustomStyleSheet>(GetOwner());
}

void TcxCustomStyles::NotifyChanged(int index) {
  if (IsDying()) return;
  const Alive alive(this);
  Changed(index);
  if (!alive) return;
  if (auto* sheet = OwningSheet()) sheet->NotifyStyleChanged(index);
}

void TcxCustomStyles::StyleChanged(TcxCustomStyle* style) {
  std::vector<int> indexes;
  for (const Item& item : items_)
    if (item.style == style) indexes.push_back(item.index);
  const Alive alive(this);
  for (const int index : indexes)
    if (alive && IsUsed(style)) NotifyChanged(index);
}

void TcxCustomStyles::StyleRemoved(TcxCustomStyle* style) {
  for (int i = static_cast<int>(items_.size()); i-- > 0;)
    if (i < std::ssize(items_) && items_[i].style == style) DeleteItem(i);
}

void TcxCustomStyles::SetStyleSheet(TcxCustomStyleSheet* value) {
  if (value == sheet_ || !CanUseStyleSheet(value)) return;
  std::vector<int> changed;
  if (sheet_) {
    sheet_->RemoveUser(this);
    if (!IsDying()) CollectIndexes(sheet_, changed);
  }
  sheet_ = value;
  if (sheet_) {
    sheet_->AddUser(this);
    CollectIndexes(sheet_, changed);
  }
  const Alive alive(this);
  for (const int index : changed)
    if (alive) NotifyChanged(index);
}

bool TcxCustomStyles::CanUseStyleSheet(const TcxCustomStyleSheet* sheet) const {
  if (!sheet) return true;
  const auto* own = const_cast<TcxCustomStyles*>(this)->OwningSheet();
  if (sheet == own || sheet->StyleSet()->ClassType() != ClassType()) return false;
  if (own)
    for (const auto* next = sheet; next; next = next->StyleSet()->StyleSheet())
      if (next == own) return false;
  return true;
}

TcxViewParameters TcxStyles::GetViewParameters(int index, TObject* data, const TcxStyle* style) {
  TcxViewParameters params = GetOwnViewParameters(index, style);
  const bool isComplete = (params.Bitmap || !wantsBitmaps_) && params.Color != clDefault &&
                          params.Font && params.TextColor != clDefault;
  if (isComplete) return params;
  TcxViewParameters defaults;
  GetDefaultViewParameters(index, data, defaults);
  if (!params.Bitmap) params.Bitmap = defaults.Bitmap;
  if (params.Color == clDefault) params.Color = defaults.Color;
  if (!params.Font) params.Font = defaults.Font;
  if (params.TextColor == clDefault) params.TextColor = defaults.TextColor;
  return params;
}

TcxViewParameters TcxStyles::GetOwnViewParameters(int index, const TcxStyle* style) const {
  const TcxStyle* const own = GetIndexedStyle(index);
  // The style that tells the value; nil when neither does.
  const auto teller = [&](TcxStyleValue value) {
    if (IsStyleValueAssigned(style, value)) return style;
    return IsStyleValueAssigned(own, value) ? own : nullptr;
  };
  TcxViewParameters params;
  if (const auto* from = wantsBitmaps_ ? teller(svBitmap) : nullptr) params.Bitmap = from->Bitmap();
  if (const auto* from = teller(svColor)) params.Color = from->Color();
  if (const auto* from = teller(svFont)) params.Font = from->Font();
  if (const auto* from = teller(svTextColor)) params.TextColor = from->TextColor();
  return params;
}

void TcxStyles::GetDefaultViewParameters(int index, TObject*, TcxViewParameters& params) {
  params.Bitmap = nullptr;
  highestDefaultIndex_ = std::max(highestDefaultIndex_, index);
}

TBitmap* TcxStyles::GetBitmapAt(int index) const {
  const TcxStyle* style = GetIndexedStyle(index);
  return IsStyleValueAssigned(style, svBitmap) && !style->Bitmap()->IsEmpty() ? style->Bitmap()
                                                                              : nullptr;
}

void TcxStyles::DefaultFontChanged(TObject*, TFont* font) {
  const Alive alive(this);
  for (int index = 0; alive && index <= highestDefaultIndex_; ++index) {
    if (!UsesDefaultFont(index)) continue;
    TcxViewParameters params;
    GetDefaultViewParameters(index, nullptr, params);
    if (params.Font == font) NotifyChanged(index);
  }
}
