#include "TcxFilterCriteria.h"

#include <algorithm>

#include "DataRoutines.h"
#include "DateText.h"
#include "FilterStrings.h"
#include "InOneUpdate.h"
#include "Published.h"
#include "Text.h"
#include "cxVariants.h"

std::span<const Published> TcxFilterCriteria::PublishedItems() {
  static constexpr Published items[] = {
      MEMBER(MaxValueListCount).Default(0),
      PROPERTY(Options).Default(TcxFilterCriteriaOptions{}),
      PROPERTY(PercentWildcard).Default('%'),
      PROPERTY(UnderscoreWildcard).Default('_'),
      MEMBER(OnChanged),
  };
  return items;
}

void TcxFilterCriteria::Create() {
  root_ = New<TcxFilterCriteriaItemList>(&TcxFilterCriteriaItemList::CreateRoot, this);
}

void TcxFilterCriteria::Destroy() {
  BeginUpdate();
  Free(root_);
}

void TcxFilterCriteria::Assign(TPersistent* source) {
  if (auto* other = Cast<TcxFilterCriteria>(source))
    AssignCriteria(other, false);
  else
    Inherited::Assign(source);
}

void TcxFilterCriteria::MarkChanged() {
  changePending_ = true;
  CheckChanges();
}

void TcxFilterCriteria::EndUpdate() {
  --updateCount_;
  CheckChanges();
}

void TcxFilterCriteria::CheckChanges() {
  if (updateCount_ > 0 || !changePending_) return;
  changePending_ = false;
  root_->RefreshCondition();
  DoChanged();
}

TcxFilterCriteriaItem* TcxFilterCriteria::AddItem(TcxFilterCriteriaItemList* parent,
                                                  TObject* itemLink, TcxFilterConditionKind kind,
                                                  const std::string& displayValue,
                                                  const Variant& value) {
  return (parent ? parent : root_)->AddCondition(itemLink, kind, displayValue, value);
}

TcxFilterCriteriaItem* TcxFilterCriteria::FindItemForItemLink(TObject* itemLink) {
  return root_->FindItemForItemLink(itemLink);
}

void TcxFilterCriteria::RemoveAllItems() {
  InOneUpdate(this, [this] {
    root_->DeleteChildren();
    root_->SetBoolOperator(jkAnd);
  });
}

void TcxFilterCriteria::RemoveItemsByItemLink(TObject* itemLink) {
  InOneUpdate(this, [&] {
    while (TcxFilterCriteriaItem* item = FindItemForItemLink(itemLink)) {
      TcxFilterCriteriaItemList* group = item->Parent();
      Free(item);
      while (group != root_ && group->IsVoid()) {
        TcxFilterCriteriaItemList* parent = group->Parent();
        Free(group);
        group = parent;
      }
      // "Not (A and B)" without A is still the contrary of B.
      if (group != root_ && group->Count() == 1 && !group->IsNegated()) group->ReplaceByChild();
    }
  });
}

void TcxFilterCriteria::RestoreDefaults() {
  InOneUpdate(this, [this] {
    SetOptions({});
    SetPercentWildcard('%');
    SetUnderscoreWildcard('_');
    LikeSupported = true;
    ExpandBetween = ExpandLike = ExpandIn = false;
  });
}

void TcxFilterCriteria::AssignCriteria(TcxFilterCriteria* source, bool upToVersion2) {
  if (source == this) return;
  InOneUpdate(this, [&] {
    SetDateFormatText(source->dateFormatText_);
    MaxValueListCount = source->MaxValueListCount;
    SetOptions(source->options_);
    SetPercentWildcard(source->PercentWildcard());
    SetUnderscoreWildcard(source->UnderscoreWildcard());
    ExpandBetween = source->ExpandBetween;
    ExpandLike = source->ExpandLike;
    ExpandIn = source->ExpandIn;
    LikeSupported = source->LikeSupported;
    AssignItems(source, upToVersion2);
    CopyEventsFrom(source);
  });
}

bool TcxFilterCriteria::EvaluateRecord(int record) {
  std::uint8_t matches = 0;
  root_->MatchRecords({&record, 1}, {&matches, 1});
  return matches;
}

std::vector<std::uint8_t> TcxFilterCriteria::EvaluateRecords(std::span<const int> records) {
  // Since the last change "today" may have become yesterday.
  root_->RefreshCondition();
  std::vector<std::uint8_t> matches(records.size());
  root_->MatchRecords(records, matches);
  return matches;
}

Variant TcxFilterCriteria::PrepareValue(const Variant& value) {
  if (value.Code() == varCurrency) return value.ToDouble();
  if (value.IsText() && options_.Has(fcoCaseInsensitive)) {
    std::string text = value.ToText();
    std::ranges::transform(text, text.begin(), FilterLetter);
    return text;
  }
  if (value.Code() != (varArray | varVariant)) return value;
  Variant array = value;
  for (int i = value.ArrayLow(); i <= value.ArrayHigh(); ++i)
    array.SetElement(i, PrepareValue(value.Element(i)));
  return array;
}

bool TcxFilterCriteria::IsNullForFilter(const Variant& value) {
  return options_.Has(fcoSoftNull) ? VarIsNullOrEmptyString(value) : value.IsNull();
}

// --- Texts

std::string TcxFilterCriteria::GetDateValueText(const Variant& value) {
  return dateFormatText_.empty() ? value.ToText()
                                 : FormatDateTime(dateFormatText_, value.ToDateTime());
}

std::string TcxFilterCriteria::BuildFilterText(bool asCaption) {
  return TextOfList(*root_, asCaption);
}

std::string TcxFilterCriteria::TextOfList(TcxFilterCriteriaItemList& list, bool asCaption) {
  const bool isOr = list.BoolOperator() == jkOr || list.BoolOperator() == jkNotOr;
  const std::string join = asCaption
                               ? ResourceStringText(isOr ? cxSFilterOrCaption : cxSFilterAndCaption)
                               : (isOr ? "OR" : "AND");
  std::string text;
  for (int i = 0; i < list.Count(); ++i) {
    TcxCustomFilterCriteriaItem* item = list.GetItem(i);
    if (i > 0) text += " " + join + " ";
    text += "(";
    text += item->IsGroup()
                ? TextOfList(*static_cast<TcxFilterCriteriaItemList*>(item), asCaption)
                : GetItemExpression(*static_cast<TcxFilterCriteriaItem*>(item), asCaption);
    text += ")";
  }
  if (!list.IsNegated()) return text;
  return (asCaption ? ResourceStringText(cxSFilterNotCaption) : "NOT") + " (" + text + ")";
}

std::string TcxFilterCriteria::GetItemExpression(TcxFilterCriteriaItem& condition, bool asCaption) {
  const TcxFilterOperator& op = condition.Operator();
  if (!asCaption && op.UsesExpression()) return op.ExpressionText(condition.Value());
  const bool inWords =
      asCaption && (op.NeedsUserText() || options_.Has(fcoShowOperatorDescription));
  std::string text = asCaption ? condition.GetFieldCaption() : condition.GetFieldName();
  text += " " + (inWords ? op.UserText() : op.OperatorSymbol());
  const std::string value = condition.GetValueText(asCaption);
  return value.empty() ? text : text + " " + value;
}
