#pragma once

#include <string>
#include <vector>

#include "At.h"
#include "Variant.h"

class TcxFilterCriteria;
class TcxFilterCriteriaItem;

enum TcxFilterValueItemKind : std::uint8_t {
  vkAll,
  vkCustom,
  vkBlanks,
  vkNonBlanks,
  vkValue = 5,
  vkRecent,  // used lately; these stand above the others
  vkRecentSeparator,
  vkDateRange,
};

struct TcxFilterValueItem {
  TcxFilterValueItemKind ItemKind;
  Variant ItemValue;
  std::string ItemText;
};

// What a user can choose from to filter an item: recent values, special entries, then the item's
// values in their order.
class TcxFilterValueList {
 public:
  explicit TcxFilterValueList(TcxFilterCriteria& criteria) : criteria_(criteria) {}
  virtual ~TcxFilterValueList() = default;

  int Count() const { return static_cast<int>(items_.size()); }
  const TcxFilterValueItem& Item(int index) const { return At(items_, index); }
  void Clear();
  void DeleteEntry(int index);

  // A value stands in the list once, and only while the criteria's MaxValueListCount allows. With
  // allowDuplicates it goes to the end whatever is there.
  void Add(TcxFilterValueItemKind kind, const Variant& value, const std::string& text,
           bool allowDuplicates = false);
  // All values of an item at once, in any order.
  void AddValues(std::vector<TcxFilterValueItem> values);

  bool FindEntry(const Variant& value, const std::string& text, int& index) const;
  int FindValueIndex(const Variant& value) const;  // -1 when there is none
  int IndexOfKind(TcxFilterValueItemKind kind) const { return IndexOfValue(kind, Variant::Null()); }
  int IndexOfValue(TcxFilterValueItemKind kind, const Variant& value) const;
  // The entry that stands for a condition; nil stands for no filter.
  int GetIndexByCriteriaItem(TcxFilterCriteriaItem* condition) const;

  bool SortByText = false;

 protected:
  TcxFilterCriteria& Criteria() const { return criteria_; }

 private:
  int Compare(const TcxFilterValueItem& item, const Variant& value, const std::string& text) const;
  int FirstValueIndex() const;
  int RecentSeparatorIndex() const;
  int Room() const;

  TcxFilterCriteria& criteria_;
  std::vector<TcxFilterValueItem> items_;
  bool hasUnsortedValues_ = false;
};
