#include "TcxDataSummaryItems.h"

#include <cmath>

#include "CopyPublished.h"
#include "DataRoutines.h"
#include "DateArithmetic.h"
#include "DateText.h"
#include "Format.h"
#include "InOneUpdate.h"
#include "Numbers.h"
#include "Published.h"
#include "Store.h"
#include "TcxCustomDataController.h"
#include "TcxDataSummary.h"
#include "cxVariants.h"

// --- Collections

TcxCustomDataController* TcxSummaryCollection::DataController() const {
  return summary_->DataController();
}

void TcxSummaryCollection::Update(TCollectionItem* item) {
  Inherited::Update(item);
  summary_->NotifyChanged(item != nullptr);
}

// --- Any item

TcxCustomDataController* TcxCustomDataSummaryItem::DataController() const {
  return Collection() ? static_cast<TcxSummaryCollection*>(Collection())->DataController()
                      : nullptr;
}

TObject* TcxCustomDataSummaryItem::GetItemLink() const {
  return field_ ? field_->Item() : nullptr;
}

void TcxCustomDataSummaryItem::SetItemLink(TObject* item) {
  if (!DataController() || item == GetItemLink()) return;
  SetField(item ? DataController()->Fields().FieldByItem(item) : nullptr);
}

void TcxCustomDataSummaryItem::SetField(TcxCustomDataField* field) {
  if (Store(field_, field)) Changed(true);
}

void TcxCustomDataSummaryItem::Assign(TPersistent* source) {
  auto* other = Cast<TcxCustomDataSummaryItem>(source);
  if (!other) return Inherited::Assign(source);
  if (!DataController() || !other->DataController()) return;
  // The source may belong to another controller, whose items have the same numbers.
  TObject* item = other->GetItemLink();
  if (item && other->DataController() != DataController())
    item = DataController()->FindItemByID(other->DataController()->GetItemID(item));
  SetItemLink(item);
}

// --- Summary items

std::span<const Published> TcxDataSummaryItem::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Format),
      PROPERTY(Kind).Default(skNone),
      PROPERTY(Position).Stored<&TcxDataSummaryItem::IsPositionSaved>(),
      PROPERTY(Tag).Default(0),
      MEMBER(OnGetText),
  };
  return items;
}

void TcxDataSummaryItem::Destroy() {
  SetSorted(false);
}

void TcxDataSummaryItem::Assign(TPersistent* source) {
  InOneUpdate(Collection(), [&] {
    Inherited::Assign(source);
    auto* other = CopyPublished(this, source);
    if (!other) return;
    CopyEvents(this, other);
    SetSorted(other->sorted_);
  });
}

void TcxDataSummaryItem::SetFormat(const std::string& value) {
  if (Store(format_, value)) Changed(false);
}

void TcxDataSummaryItem::SetKind(TcxSummaryKind value) {
  if (Store(kind_, value)) Changed(true);
}

TcxSummaryPosition TcxDataSummaryItem::Position() const {
  auto* items = static_cast<TcxDataSummaryItems*>(Collection());
  return items ? items->PositionOfItem(position_) : position_;
}

void TcxDataSummaryItem::SetPosition(TcxSummaryPosition value) {
  if (Position() == value) return;
  position_ = value;
  Changed(false);
}

bool TcxDataSummaryItem::IsPositionSaved() const {
  auto* items = static_cast<TcxDataSummaryItems*>(Collection());
  return items && items->IsItemPositionSaved() && Position() != spGroup;
}

void TcxDataSummaryItem::SetSorted(bool value) {
  TcxCustomDataController* controller = DataController();
  if (sorted_ == value || !controller || controller->SortingBySummaryField()) return;
  controller->Updating([&] {
    static_cast<TcxDataSummaryItems*>(Collection())->ItemSortedChanging(this, value);
    sorted_ = value;
    controller->SortingBySummaryChanged();
    Changed(true);
  });
}

std::string TcxDataSummaryItem::SummaryValueText(const Variant& value, bool isFooter) {
  std::string text = DefaultText(value, isFooter);
  OnGetText(this, value, isFooter, text);
  return text;
}

namespace {

// How values are shown where an item has no format of its own: by type of value, in a group's row
// and in a footer, for each kind but skNone. %s is the pattern for money; dates have a text in
// front.
constexpr const char* kNumberFormats[2][5] = {
    {"SUM=0.00;SUM=-0.00", "MIN=0.00;MIN=-0.00", "MAX=0.00;MAX=-0.00", "COUNT=0",
     "AVG=0.00;AVG=-0.00"},
    {"0.00;-0.00", "MIN=0.00;MIN=-0.00", "MAX=0.00;MAX=-0.00", "0", "AVG=0.00;AVG=-0.00"}};
constexpr const char* kMoneyFormats[2][5] = {
    {"SUM=%s;SUM=-%s", "MIN=%s;MIN=-%s", "MAX=%s;MAX=-%s", "COUNT=0", "AVG=%s;AVG=-%s"},
    {"%s;-%s", "MIN=%s;MIN=-%s", "MAX=%s;MAX=-%s", "0", "AVG=%s;AVG=-%s"}};
constexpr const char* kDateFormats[2][5] = {{"SUM=", "MIN=", "MAX=", "COUNT=0", "AVG="},
                                            {"", "MIN=", "MAX=", "0", "AVG="}};

std::string DefaultFormat(const Variant& value, TcxSummaryKind kind, bool isFooter) {
  const int column = kind - 1;
  if (value.Code() == varDate) return kDateFormats[isFooter][column];
  if (!IsCurrencyOrBcdVarType(value.Code())) return kNumberFormats[isFooter][column];
  if (kind == skCount) return kMoneyFormats[isFooter][column];
  const std::string money = CurrencyFormatPattern();
  return Format(kMoneyFormats[isFooter][column], money, money);
}

std::string DateValueText(TDateTime value) {
  if (TimePartOf(value) == 0) return DateToStr(value);
  return DatePartOf(value) != 0 ? DateTimeToStr(value) : TimeToStr(value);
}

}  // namespace

std::string TcxDataSummaryItem::DefaultText(const Variant& value, bool isFooter) const {
  if (value.IsNull()) return {};
  // The least and the greatest of texts are texts.
  if (kind_ == skNone || value.IsText()) return value.ToText();
  const std::string format = format_.empty() ? DefaultFormat(value, kind_, isFooter) : format_;
  if (value.Code() == varDate && kind_ != skCount)
    return format + DateValueText(value.ToDateTime());
  return FormatFloat(format, value.ToDouble());
}

// --- Lists of them

std::span<const Published> TcxDataSummaryItems::PublishedItems() {
  static constexpr Published items[] = {MEMBER(OnSummary)};
  return items;
}

void TcxDataSummaryItems::Assign(TPersistent* source) {
  Inherited::Assign(source);
  if (auto* other = Cast<TcxDataSummaryItems>(source)) OnSummary = other->OnSummary;
}

TcxDataSummaryItem* TcxDataSummaryItems::AddSummaryItem(TObject* itemLink,
                                                        TcxSummaryPosition position,
                                                        const std::string& format,
                                                        TcxSummaryKind kind) {
  TcxDataSummaryItem* item = nullptr;
  InOneUpdate(this, [&] {
    item = static_cast<TcxDataSummaryItem*>(Add());
    item->SetItemLink(itemLink);
    item->SetPosition(position);
    item->SetKind(kind);
    item->SetFormat(format);
  });
  return item;
}

TcxDataSummaryItem* TcxDataSummaryItems::FindDataItem(int item, TcxSummaryPosition position) const {
  const TcxCustomDataField* field = DataController()->ItemField(item);
  for (int i = 0; i < Count(); ++i)
    if (SummaryItem(i)->Field() == field && SummaryItem(i)->Position() == position)
      return SummaryItem(i);
  return nullptr;
}

template <class Change>
void TcxDataSummaryItems::ChangeDataItem(int item, TcxSummaryPosition position, bool toDefault,
                                         Change change) {
  InOneUpdate(this, [&] {
    TcxDataSummaryItem* found = FindDataItem(item, position);
    if (!found && toDefault) return;
    if (!found)
      found = AddSummaryItem(DataController()->ItemField(item)->Item(), position, {}, skNone);
    change(found);
    if (found->Kind() == skNone && found->Format().empty() && !found->Sorted()) Free(found);
  });
}

TcxSummaryKind TcxDataSummaryItems::GetDataItemKind(int item, TcxSummaryPosition position) const {
  const TcxDataSummaryItem* found = FindDataItem(item, position);
  return found ? found->Kind() : skNone;
}

std::string TcxDataSummaryItems::GetDataItemFormat(int item, TcxSummaryPosition position) const {
  const TcxDataSummaryItem* found = FindDataItem(item, position);
  return found ? found->Format() : std::string();
}

bool TcxDataSummaryItems::GetDataItemSorted(int item, TcxSummaryPosition position) const {
  const TcxDataSummaryItem* found = FindDataItem(item, position);
  return found && found->Sorted();
}

void TcxDataSummaryItems::SetDataItemKind(int item, TcxSummaryPosition position,
                                          TcxSummaryKind value) {
  ChangeDataItem(item, position, value == skNone, [&](auto* found) { found->SetKind(value); });
}

void TcxDataSummaryItems::SetDataItemFormat(int item, TcxSummaryPosition position,
                                            const std::string& value) {
  ChangeDataItem(item, position, value.empty(), [&](auto* found) { found->SetFormat(value); });
}

void TcxDataSummaryItems::SetDataItemSorted(int item, TcxSummaryPosition position, bool value) {
  ChangeDataItem(item, position, !value, [&](auto* found) { found->SetSorted(value); });
}

// --- Those of groups

std::span<const Published> TcxDataGroupSummaryItems::PublishedItems() {
  using T = TcxDataGroupSummaryItems;
  static constexpr Published items[] = {
      PROPERTY(BeginText).Stored<&T::HasOwnBeginText>(),
      PROPERTY(EndText).Stored<&T::HasOwnEndText>(),
      PROPERTY(Separator).Stored<&T::HasOwnSeparator>(),
  };
  return items;
}

void TcxDataGroupSummaryItems::Assign(TPersistent* source) {
  Inherited::Assign(source);
  auto* other = Cast<TcxDataGroupSummaryItems>(source);
  if (!other) return;
  SetBeginText(other->beginText_);
  SetEndText(other->endText_);
  SetSeparator(other->separator_);
}

void TcxDataGroupSummaryItems::SetText(std::string& field, const std::string& value) {
  if (!Store(field, value)) return;
  if (Count() > 0) Update(Item(0));
}

TcxDataSummaryItem* TcxDataGroupSummaryItems::GetSortedSummaryItem() const {
  const TcxCustomDataField* field = DataController()->SortingBySummaryField();
  for (int i = 0; i < Count(); ++i)
    if (field ? SummaryItem(i)->Field() == field : SummaryItem(i)->Sorted()) return SummaryItem(i);
  return nullptr;
}

void TcxDataGroupSummaryItems::ItemSortedChanging(TcxDataSummaryItem* item, bool sorted) {
  TcxDataSummaryItem* other = sorted ? GetSortedSummaryItem() : nullptr;
  if (other && other != item) other->SetSorted(false);
}

std::string TcxDataGroupSummaryItems::GetSummaryText(const std::vector<Variant>& values) const {
  const MessageScope scope;  // handlers may free or remove the items
  std::string text;
  for (int i = 0; i < Count() && i < std::ssize(values); ++i) {
    if (SummaryItem(i)->Position() != spGroup) continue;
    if (!text.empty()) text += separator_ + " ";
    text += SummaryItem(i)->SummaryValueText(values[i], false);
  }
  return text.empty() ? text : beginText_ + text + endText_;
}
