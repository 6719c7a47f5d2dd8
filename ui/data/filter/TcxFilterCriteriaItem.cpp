#include "TcxFilterCriteriaItem.h"

#include <algorithm>

#include "FilterStrings.h"
#include "InOneUpdate.h"
#include "Store.h"
#include "TcxFilterCriteria.h"
#include "VariantStream.h"
#include "cxVariants.h"

// --- Nodes

void TcxCustomFilterCriteriaItem::Destroy() {
  if (parent_ && std::erase(parent_->items_, this) > 0) parent_->NotifyChanged();
}

TcxFilterCriteria* TcxCustomFilterCriteriaItem::OwnerCriteria() {
  return parent_->OwnerCriteria();
}

void TcxCustomFilterCriteriaItem::NotifyChanged() {
  OwnerCriteria()->MarkChanged();
}

// --- Groups

void TcxFilterCriteriaItemList::Create(TcxFilterCriteriaItemList* parent,
                                       TcxFilterJoinKind joinKind) {
  joinKind_ = joinKind;
  parent->Append(this);
}

void TcxFilterCriteriaItemList::Destroy() {
  DeleteChildren();
}

TcxFilterCriteria* TcxFilterCriteriaItemList::OwnerCriteria() {
  return criteria_ ? criteria_ : Inherited::OwnerCriteria();
}

void TcxFilterCriteriaItemList::Append(TcxCustomFilterCriteriaItem* item) {
  items_.push_back(item);
  item->parent_ = this;
}

void TcxFilterCriteriaItemList::SetBoolOperator(TcxFilterJoinKind value) {
  if (Store(joinKind_, value)) NotifyChanged();
}

TcxCustomFilterCriteriaItem* TcxFilterCriteriaItemList::GetItem(int index) const {
  return index >= 0 && index < Count() ? items_[index] : nullptr;
}

TcxFilterCriteriaItem* TcxFilterCriteriaItemList::AddCondition(TObject* itemLink,
                                                               TcxFilterConditionKind kind,
                                                               const std::string& displayValue,
                                                               const Variant& value) {
  TcxFilterCriteriaItem* item =
      OwnerCriteria()->GetItemClass().New(this, displayValue, value, kind, itemLink);
  NotifyChanged();
  return item;
}

TcxFilterCriteriaItemList* TcxFilterCriteriaItemList::AddSubList(TcxFilterJoinKind joinKind) {
  TcxFilterCriteriaItemList* list = OwnerCriteria()->GetItemListClass().New(this, joinKind);
  NotifyChanged();
  return list;
}

void TcxFilterCriteriaItemList::DeleteChildren() {
  if (items_.empty()) return;
  TcxFilterCriteria* criteria = OwnerCriteria();
  InOneUpdate(criteria, [this] {
    while (!items_.empty()) ObjectLife::End(items_.back());
  });
}

void TcxFilterCriteriaItemList::TakeChildren(TcxFilterCriteriaItemList& source) {
  joinKind_ = source.joinKind_;
  for (TcxCustomFilterCriteriaItem* item : std::exchange(source.items_, {})) Append(item);
  NotifyChanged();
}

void TcxFilterCriteriaItemList::ReplaceByChild() {
  TcxFilterCriteriaItemList* parent = Parent();
  for (TcxCustomFilterCriteriaItem* item : std::exchange(items_, {})) parent->Append(item);
  ObjectLife::End(this);
}

TcxFilterCriteriaItem* TcxFilterCriteriaItemList::FindItemForItemLink(
    const TObject* itemLink) const {
  for (TcxCustomFilterCriteriaItem* item : items_) {
    auto* found = item->IsGroup()
                      ? static_cast<TcxFilterCriteriaItemList*>(item)->FindItemForItemLink(itemLink)
                      : static_cast<TcxFilterCriteriaItem*>(item);
    if (found && found->ItemLink() == itemLink) return found;
  }
  return nullptr;
}

void TcxFilterCriteriaItemList::RefreshCondition() {
  for (TcxCustomFilterCriteriaItem* item : items_) item->RefreshCondition();
}

void TcxFilterCriteriaItemList::MatchRecords(std::span<const int> records,
                                             std::span<std::uint8_t> matches) {
  if (items_.empty()) return void(std::ranges::fill(matches, true));
  const bool isOr = joinKind_ == jkOr || joinKind_ == jkNotOr;
  items_.front()->MatchRecords(records, matches);
  std::vector<std::uint8_t> next(items_.size() > 1 ? records.size() : 0);
  for (std::size_t i = 1; i < items_.size(); ++i) {
    items_[i]->MatchRecords(records, next);
    for (std::size_t k = 0; k < next.size(); ++k)
      matches[k] = isOr ? matches[k] | next[k] : matches[k] & next[k];
  }
  if (IsNegated())
    for (std::uint8_t& match : matches) match ^= 1;
}

void TcxFilterCriteriaItemList::WriteToStream(TStream* stream) {
  stream->WriteValue(joinKind_);
  stream->WriteValue(static_cast<std::int32_t>(Count()));
  for (TcxCustomFilterCriteriaItem* item : items_) {
    stream->WriteValue<std::uint8_t>(item->IsGroup());
    item->WriteToStream(stream);
  }
}

void TcxFilterCriteriaItemList::ReadFromStream(TStream* stream, int nesting) {
  const auto joinKind = stream->ReadValue<std::uint8_t>();
  if (joinKind > jkNotOr) RaiseDataReadError();
  SetBoolOperator(static_cast<TcxFilterJoinKind>(joinKind));
  ReadChildren(stream, StreamReadCount(stream, 1), nesting);
}

void TcxFilterCriteriaItemList::ReadChildren(TStream* stream, int count, int nesting) {
  constexpr int kMaxNesting = 100;
  if (nesting > kMaxNesting) RaiseDataReadError();
  for (int i = 0; i < count; ++i) {
    TcxCustomFilterCriteriaItem* item = nullptr;
    if (stream->ReadValue<std::uint8_t>() != 0)
      item = AddSubList(jkAnd);
    else
      item = AddCondition(nullptr, ckEqual, {}, {});
    item->ReadFromStream(stream, nesting + 1);
    // About an item that there is no more.
    if (item->IsVoid()) ObjectLife::End(item);
  }
}

// --- Conditions

void TcxFilterCriteriaItem::Create(TcxFilterCriteriaItemList* parent,
                                   const std::string& displayValue, const Variant& value,
                                   TcxFilterConditionKind kind, TObject* itemLink) {
  parent->Append(this);
  SetItemLinkObject(itemLink);
  displayValue_ = displayValue;
  kind_ = kind;
  SetValue(value);
  DefaultBlankDisplayValue();
}

void TcxFilterCriteriaItem::DefaultBlankDisplayValue() {
  if (operator_->TestsNull() && displayValue_.empty())
    displayValue_ = ResourceStringText(cxSFilterBlankCaption);
}

TcxFilterConditionKind TcxFilterCriteriaItem::EffectiveKind() {
  if ((kind_ == ckEqual || kind_ == ckLike) && IsValueNull(value_)) return ckIsNull;
  if ((kind_ == ckNotEqual || kind_ == ckNotLike) && IsValueNull(value_)) return ckIsNotNull;
  return kind_;
}

void TcxFilterCriteriaItem::RebuildOperator() {
  const bool isNew = !operator_;
  operator_ = MakeFilterOperator(EffectiveKind(), *this);
  if (!isNew) NotifyChanged();
}

void TcxFilterCriteriaItem::PrepareConditionValue() {
  preparedValue_ = OwnerCriteria()->PrepareValue(value_);
}

void TcxFilterCriteriaItem::RefreshCondition() {
  PrepareConditionValue();
  operator_->PrepareRange();
}

void TcxFilterCriteriaItem::SetValue(const Variant& value) {
  if (operator_ && CompareVariants(value_, value) == 0) return;
  value_ = value;
  PrepareConditionValue();
  RebuildOperator();
}

void TcxFilterCriteriaItem::SetOperatorKind(TcxFilterConditionKind value) {
  if (Store(kind_, value)) RebuildOperator();
}

void TcxFilterCriteriaItem::SetDisplayValue(const std::string& value) {
  if (Store(displayValue_, value)) NotifyChanged();
}

bool TcxFilterCriteriaItem::IsValueNull(const Variant& value) {
  return OwnerCriteria()->IsNullForFilter(value);
}

std::string TcxFilterCriteriaItem::GetDisplayValueText() {
  std::string text = displayValue_;
  operator_->AdjustDisplayValue(text);
  return text;
}

std::string TcxFilterCriteriaItem::GetValueText(bool asCaption) {
  return asCaption ? GetDisplayValueText() : operator_->ValueFilterText(value_);
}

bool TcxFilterCriteriaItem::MatchesRecord(int record) {
  TcxFilterCriteria* criteria = OwnerCriteria();
  try {
    const Variant value = criteria->PrepareValue(GetDataValue(record));
    if (criteria->Options().Has(fcoIgnoreNull) && !operator_->TestsNull() && IsValueNull(value))
      return false;
    return operator_->Matches(value, preparedValue_);
  } catch (const EVariantError&) {
    if (criteria->Options().Has(fcoSoftCompare)) return false;
    throw;
  }
}

void TcxFilterCriteriaItem::MatchRecords(std::span<const int> records,
                                         std::span<std::uint8_t> matches) {
  for (std::size_t i = 0; i < records.size(); ++i) matches[i] = MatchesRecord(records[i]);
}

void TcxFilterCriteriaItem::WriteToStream(TStream* stream) {
  TcxFilterCriteria* criteria = OwnerCriteria();
  WriteAnsiFormatMarker(stream);
  stream->WriteValue(kind_);
  StreamWriteAnsiString(stream, displayValue_);
  TObject* itemLink = GetItemLinkObject();
  stream->WriteValue(static_cast<std::int32_t>(criteria->GetIDByItemLink(itemLink)));
  if (criteria->VersionWritten() > 2)
    StreamWriteAnsiString(stream, criteria->GetNameByItemLink(itemLink));
  StreamWriteVariant(stream, value_);
}

void TcxFilterCriteriaItem::ReadFromStream(TStream* stream, int) {
  TcxFilterCriteria* criteria = OwnerCriteria();
  const Owned<TdxStream> tagged(New<TdxStream>(&TdxStream::CreateOnStream, stream));
  const auto kind = tagged->ReadValue<std::uint8_t>();
  if (kind > ckIsNotNull) RaiseDataReadError();
  SetOperatorKind(static_cast<TcxFilterConditionKind>(kind));
  SetDisplayValue(StreamReadText(tagged.get()));
  const auto id = tagged->ReadValue<std::int32_t>();
  const std::string name = criteria->VersionRead() >= 3 ? StreamReadText(tagged.get()) : "";
  SetValue(StreamReadVariant(tagged.get()));
  SetItemLinkObject(criteria->FindItemLinkForStream(name, id));
  DefaultBlankDisplayValue();
}
