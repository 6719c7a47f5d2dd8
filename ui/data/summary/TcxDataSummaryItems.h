#pragma once

#include <string>
#include <vector>

#include "EnumNames.h"
#include "Event.h"
#include "TcxCollection.h"
#include "Variant.h"

class TcxCustomDataController;
class TcxCustomDataField;
class TcxDataSummary;
class TcxDataSummaryItem;
class TcxDataSummaryItems;

NAMED_ENUM(TcxSummaryKind, skNone, skSum, skMin, skMax, skCount, skAverage)
// In a group's row, or in a footer.
NAMED_ENUM(TcxSummaryPosition, spGroup, spFooter)

using TcxDataSummaryItemGetTextEvent = Event<void(TcxDataSummaryItem* Sender, const Variant& AValue,
                                                  bool AIsFooter, std::string& AText)>;

// One record on its way into a summary value.
struct TcxSummaryEventArguments {
  int RowRecord;
  TcxDataSummaryItem* ForItem;
};
struct TcxSummaryEventOutArguments {
  Variant RecordValue;
  Variant Accumulated;
  int RunningCount;
  bool Handled;
};
using TcxSummaryEvent =
    Event<void(TcxDataSummaryItems* ASender, const TcxSummaryEventArguments& Arguments,
               TcxSummaryEventOutArguments& OutArguments)>;

// Collections that belong to a summary and tell it of their changes.
class TcxSummaryCollection : public TcxCollection {
  CLASS(TcxSummaryCollection, TcxCollection)
 public:
  void CreateForSummary(TcxDataSummary* summary, ClassRef<TCollectionItem> itemClass) {
    summary_ = summary;
    Create(itemClass);
  }
  TcxDataSummary* Summary() const { return summary_; }
  TcxCustomDataController* DataController() const;

 protected:
  void Update(TCollectionItem* item) override;

 private:
  TcxDataSummary* summary_ = nullptr;
};

// Something about one of the controller's items.
class TcxCustomDataSummaryItem : public TCollectionItem {
  CLASS(TcxCustomDataSummaryItem, TCollectionItem)
 public:
  void Assign(TPersistent* source) override;
  TcxCustomDataField* Field() const { return field_; }
  TObject* GetItemLink() const;
  void SetItemLink(TObject* item);
  virtual void SetField(TcxCustomDataField* field);

 protected:
  TcxCustomDataController* DataController() const;

 private:
  TcxCustomDataField* field_ = nullptr;
};

// A value computed from all records of a group or of the whole list.
class TcxDataSummaryItem : public TcxCustomDataSummaryItem {
  PUBLISHED_CLASS(TcxDataSummaryItem, TcxCustomDataSummaryItem)
 public:
  TcxDataSummaryItemGetTextEvent OnGetText;

  void Assign(TPersistent* source) override;
  const std::string& Format() const { return format_; }
  void SetFormat(const std::string& value);
  TcxSummaryKind Kind() const { return kind_; }
  void SetKind(TcxSummaryKind value);
  TcxSummaryPosition Position() const;
  void SetPosition(TcxSummaryPosition value);
  bool IsPositionSaved() const;
  int Tag() const { return tag_; }
  void SetTag(int value) { tag_ = value; }
  // The groups are ordered by this value.
  bool Sorted() const { return sorted_; }
  void SetSorted(bool value);

  // A count of records needs no item.
  bool IsCalculable() const { return Field() || (kind_ == skCount && Position() == spGroup); }
  std::string SummaryValueText(const Variant& value, bool isFooter);

 protected:
  void Destroy() override;

 private:
  std::string DefaultText(const Variant& value, bool isFooter) const;

  std::string format_;
  int tag_ = 0;
  TcxSummaryKind kind_ = skNone;
  TcxSummaryPosition position_ = spGroup;
  bool sorted_ = false;
};

class TcxDataSummaryItems : public TcxSummaryCollection {
  PUBLISHED_CLASS(TcxDataSummaryItems, TcxSummaryCollection)
 public:
  TcxSummaryEvent OnSummary;

  void Assign(TPersistent* source) override;
  TcxDataSummaryItem* SummaryItem(int index) const {
    return static_cast<TcxDataSummaryItem*>(Item(index));
  }
  TcxDataSummaryItem* AddSummaryItem(TObject* itemLink, TcxSummaryPosition position,
                                     const std::string& format, TcxSummaryKind kind);
  // What the owner shows for one of its items. Setting everything back to nothing removes it.
  TcxDataSummaryItem* FindDataItem(int item, TcxSummaryPosition position) const;
  TcxSummaryKind GetDataItemKind(int item, TcxSummaryPosition position) const;
  void SetDataItemKind(int item, TcxSummaryPosition position, TcxSummaryKind value);
  std::string GetDataItemFormat(int item, TcxSummaryPosition position) const;
  void SetDataItemFormat(int item, TcxSummaryPosition position, const std::string& value);
  bool GetDataItemSorted(int item, TcxSummaryPosition position) const;
  void SetDataItemSorted(int item, TcxSummaryPosition position, bool value);

  virtual TcxSummaryPosition PositionOfItem(TcxSummaryPosition stored) const { return stored; }
  virtual bool IsItemPositionSaved() const { return true; }
  virtual void ItemSortedChanging(TcxDataSummaryItem* item, bool sorted) {}
  // For a group's row: "(SUM=10.00, COUNT=3)".
  virtual std::string GetSummaryText(const std::vector<Variant>& values) const { return {}; }

 private:
  template <class Change>
  void ChangeDataItem(int item, TcxSummaryPosition position, bool toDefault, Change change);
};

class TcxDataFooterSummaryItems : public TcxDataSummaryItems {
  CLASS(TcxDataFooterSummaryItems, TcxDataSummaryItems)
 public:
  TcxSummaryPosition PositionOfItem(TcxSummaryPosition) const override { return spFooter; }
  bool IsItemPositionSaved() const override { return false; }
};

class TcxDataGroupSummaryItems : public TcxDataSummaryItems {
  PUBLISHED_CLASS(TcxDataGroupSummaryItems, TcxDataSummaryItems)
 public:
  void Assign(TPersistent* source) override;
  const std::string& BeginText() const { return beginText_; }
  void SetBeginText(const std::string& value) { SetText(beginText_, value); }
  const std::string& EndText() const { return endText_; }
  void SetEndText(const std::string& value) { SetText(endText_, value); }
  const std::string& Separator() const { return separator_; }
  void SetSeparator(const std::string& value) { SetText(separator_, value); }

  TcxDataSummaryItem* GetSortedSummaryItem() const;
  void ItemSortedChanging(TcxDataSummaryItem* item, bool sorted) override;
  std::string GetSummaryText(const std::vector<Variant>& values) const override;

 private:
  bool HasOwnBeginText() const { return beginText_ != "("; }
  bool HasOwnEndText() const { return endText_ != ")"; }
  bool HasOwnSeparator() const { return separator_ != ","; }
  void SetText(std::string& field, const std::string& value);

  std::string beginText_ = "(";
  std::string endText_ = ")";
  std::string separator_ = ",";
};
