#include "TcxFilterValueList.h"

#include <algorithm>
#include <limits>
#include <numeric>

#include "TList.h"
#include "TcxFilterCriteria.h"
#include "Text.h"
#include "cxVariants.h"

void TcxFilterValueList::Clear() {
  items_.clear();
  hasUnsortedValues_ = false;
}

void TcxFilterValueList::DeleteEntry(int index) {
  Item(index);  // checks the index
  items_.erase(items_.begin() + index);
}

int TcxFilterValueList::FirstValueIndex() const {
  const auto found =
      std::ranges::find_if(items_, [](const auto& item) { return item.ItemKind == vkValue; });
  return static_cast<int>(found - items_.begin());
}

int TcxFilterValueList::RecentSeparatorIndex() const {
  int index = 0;
  while (index < Count() && Item(index).ItemKind == vkRecent) ++index;
  return index < Count() && Item(index).ItemKind == vkRecentSeparator ? index : -1;
}

int TcxFilterValueList::Room() const {
  const int limit = criteria_.MaxValueListCount;
  return limit == 0 ? std::numeric_limits<int>::max() : std::max(limit - Count(), 0);
}

int TcxFilterValueList::Compare(const TcxFilterValueItem& item, const Variant& value,
                                const std::string& text) const {
  if (SortByText) {
    const bool ignoresCase = criteria_.Options().Has(fcoCaseInsensitive);
    const int result = ignoresCase
                           ? AnsiCompareStr(AnsiUpperCase(item.ItemText), AnsiUpperCase(text))
                           : AnsiCompareStr(item.ItemText, text);
    if (result != 0) return result;
  }
  return CompareVariants(criteria_.PrepareValue(item.ItemValue), criteria_.PrepareValue(value));
}

bool TcxFilterValueList::FindEntry(const Variant& value, const std::string& text,
                                   int& index) const {
  const auto isHere = [&](int i) { return Compare(Item(i), value, text) == 0; };
  const int recent = RecentSeparatorIndex();
  for (index = 0; index < recent; ++index)
    if (isHere(index)) return true;

  const auto place = std::partition_point(
      items_.begin() + FirstValueIndex(), items_.end(),
      [&](const TcxFilterValueItem& item) { return Compare(item, value, text) < 0; });
  index = static_cast<int>(place - items_.begin());
  if (index < Count() && isHere(index)) return true;
  if (!hasUnsortedValues_) return false;
  for (int i = FirstValueIndex(); i < Count(); ++i)
    if (isHere(i)) {
      index = i;
      return true;
    }
  return false;
}

void TcxFilterValueList::Add(TcxFilterValueItemKind kind, const Variant& value,
                             const std::string& text, bool allowDuplicates) {
  TcxFilterValueItem item{kind, value, text};
  int index = FirstValueIndex();
  if (kind == vkRecent) {
    if (RecentSeparatorIndex() < 0)
      items_.insert(items_.begin(), {vkRecentSeparator, Variant::Null(), {}});
    index = RecentSeparatorIndex();
  } else if (kind == vkValue && allowDuplicates) {
    index = Count();
    hasUnsortedValues_ = true;
  } else if (kind == vkValue && (Room() == 0 || FindEntry(value, text, index))) {
    return;
  }
  items_.insert(items_.begin() + index, std::move(item));
}

void TcxFilterValueList::AddValues(std::vector<TcxFilterValueItem> values) {
  // Each value once; if there is not room for all, those that came first.
  const auto compare = [&](int a, int b) {
    return Compare(values[a], values[b].ItemValue, values[b].ItemText);
  };
  std::vector<int> order(values.size());
  std::iota(order.begin(), order.end(), 0);
  SafeSort(order.data(), 0, static_cast<int>(order.size()), compare);
  order.erase(
      std::unique(order.begin(), order.end(), [&](int a, int b) { return compare(a, b) == 0; }),
      order.end());
  if (std::ssize(order) > Room()) {
    std::vector<int> first = order;
    std::ranges::sort(first);
    const int last = Room() == 0 ? -1 : first[static_cast<std::size_t>(Room()) - 1];
    std::erase_if(order, [&](int i) { return i > last; });
  }
  for (const int i : order) items_.push_back(std::move(values[i]));
}

int TcxFilterValueList::FindValueIndex(const Variant& value) const {
  int index;
  return FindEntry(value, value.ToText(), index) ? index : -1;
}

int TcxFilterValueList::IndexOfValue(TcxFilterValueItemKind kind, const Variant& value) const {
  for (int i = 0; i < Count(); ++i)
    if (Item(i).ItemKind == kind && (value.IsNull() || VariantsEqual(Item(i).ItemValue, value)))
      return i;
  return -1;
}

int TcxFilterValueList::GetIndexByCriteriaItem(TcxFilterCriteriaItem* condition) const {
  if (!condition) return IndexOfKind(vkAll);
  const TcxFilterConditionKind kind = condition->OperatorKind();
  if (kind == ckEqual || kind == ckNotEqual)
    if (condition->IsValueNull(condition->Value()))
      return IndexOfKind(kind == ckEqual ? vkBlanks : vkNonBlanks);
  int index;
  if (kind == ckEqual && FindEntry(condition->Value(), condition->DisplayValue(), index))
    return index;
  return IndexOfKind(vkCustom);
}
