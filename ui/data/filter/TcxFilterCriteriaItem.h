#pragma once

#include <memory>
#include <span>
#include <string>
#include <vector>

#include "AbstractOperation.h"
#include "FilterTypes.h"
#include "TcxFilterOperator.h"
#include "TdxStream.h"
#include "Variant.h"

class TcxFilterCriteria;
class TcxFilterCriteriaItemList;

// A node of a filter's tree: a condition or a group of nodes. It leaves the tree when it is freed.
class TcxCustomFilterCriteriaItem : public TObject {
  CLASS(TcxCustomFilterCriteriaItem, TObject)
 public:
  TcxFilterCriteriaItemList* Parent() const { return parent_; }
  virtual TcxFilterCriteria* OwnerCriteria();
  virtual bool IsGroup() { AbstractOperation(); }
  // A group without children, a condition about nothing.
  virtual bool IsVoid() { AbstractOperation(); }

  // Brings what depends on settings and on today's date up to date.
  virtual void RefreshCondition() {}
  // One byte each, 0 or 1: does the record match? Everything is tested, nothing cut short.
  virtual void MatchRecords(std::span<const int> records, std::span<std::uint8_t> matches) {
    AbstractOperation();
  }

  virtual void ReadFromStream(TStream* stream, int nesting) {}
  virtual void WriteToStream(TStream* stream) {}

 protected:
  void Destroy() override;
  void NotifyChanged();

 private:
  friend class TcxFilterCriteriaItemList;
  TcxFilterCriteriaItemList* parent_ = nullptr;
};

// A group: its nodes joined by "and" or "or", or the contrary of that. An empty one accepts all.
class TcxFilterCriteriaItemList : public TcxCustomFilterCriteriaItem {
  CLASS(TcxFilterCriteriaItemList, TcxCustomFilterCriteriaItem)
 public:
  void Create() override {}
  virtual void Create(TcxFilterCriteriaItemList* parent, TcxFilterJoinKind joinKind);
  void CreateRoot(TcxFilterCriteria* criteria) { criteria_ = criteria; }
  TcxFilterCriteria* OwnerCriteria() override;
  bool IsGroup() override { return true; }
  bool IsVoid() override { return items_.empty(); }

  TcxFilterJoinKind BoolOperator() const { return joinKind_; }
  void SetBoolOperator(TcxFilterJoinKind value);
  bool IsNegated() const { return joinKind_ == jkNotAnd || joinKind_ == jkNotOr; }

  int Count() const { return static_cast<int>(items_.size()); }
  TcxCustomFilterCriteriaItem* GetItem(int index) const;  // nil outside
  TcxFilterCriteriaItem* AddCondition(TObject* itemLink, TcxFilterConditionKind kind,
                                      const std::string& displayValue, const Variant& value);
  TcxFilterCriteriaItemList* AddSubList(TcxFilterJoinKind joinKind);
  void DeleteChildren();
  // The first condition on this item, at any depth.
  TcxFilterCriteriaItem* FindItemForItemLink(const TObject* itemLink) const;
  // Takes over all nodes of another list and how they are joined.
  void TakeChildren(TcxFilterCriteriaItemList& source);
  // Removes this group from its parent; its only child takes the last place there.
  void ReplaceByChild();

  void RefreshCondition() override;
  void MatchRecords(std::span<const int> records, std::span<std::uint8_t> matches) override;
  void ReadFromStream(TStream* stream, int nesting) override;
  void WriteToStream(TStream* stream) override;
  void ReadChildren(TStream* stream, int count, int nesting);

 protected:
  void Destroy() override;

 private:
  friend class TcxCustomFilterCriteriaItem;
  friend class TcxFilterCriteriaItem;
  void Append(TcxCustomFilterCriteriaItem* item);

  TcxFilterCriteria* criteria_ = nullptr;  // of the root
  std::vector<TcxCustomFilterCriteriaItem*> items_;
  TcxFilterJoinKind joinKind_ = jkAnd;
};

// One condition: an item (a grid's column), what is asked of its value, and the value to compare
// with. Descendants know how to get at an item's values.
class TcxFilterCriteriaItem : public TcxCustomFilterCriteriaItem {
  CLASS(TcxFilterCriteriaItem, TcxCustomFilterCriteriaItem)
 public:
  void Create() override {}
  virtual void Create(TcxFilterCriteriaItemList* parent, const std::string& displayValue,
                      const Variant& value, TcxFilterConditionKind kind, TObject* itemLink);
  bool IsGroup() override { return false; }
  bool IsVoid() override { return GetItemLinkObject() == nullptr; }

  virtual TObject* GetItemLinkObject() { return itemLink_; }
  virtual void SetItemLinkObject(TObject* value) { itemLink_ = value; }
  TObject* ItemLink() const { return itemLink_; }
  TcxFilterConditionKind OperatorKind() const { return kind_; }
  void SetOperatorKind(TcxFilterConditionKind value);
  const Variant& Value() const { return value_; }
  void SetValue(const Variant& value);
  const std::string& DisplayValue() const { return displayValue_; }
  void SetDisplayValue(const std::string& value);

  // To compare with Null is to ask whether there is a value.
  TcxFilterConditionKind EffectiveKind();
  const TcxFilterOperator& Operator() const { return *operator_; }
  bool IsValueNull(const Variant& value);
  void RefreshCondition() override;

  virtual Variant GetDataValue(int record) { AbstractOperation(); }
  virtual std::string GetFieldCaption() { AbstractOperation(); }
  virtual std::string GetFieldName() { AbstractOperation(); }
  virtual std::string GetDisplayValueText();
  std::string GetValueText(bool asCaption);

  bool MatchesRecord(int record);
  void MatchRecords(std::span<const int> records, std::span<std::uint8_t> matches) override;
  void ReadFromStream(TStream* stream, int nesting) override;
  void WriteToStream(TStream* stream) override;

 protected:
  const Variant& PreparedValue() const { return preparedValue_; }

 private:
  void PrepareConditionValue();
  void RebuildOperator();
  void DefaultBlankDisplayValue();

  std::string displayValue_;
  TObject* itemLink_ = nullptr;
  std::unique_ptr<TcxFilterOperator> operator_;
  TcxFilterConditionKind kind_ = ckEqual;
  Variant preparedValue_;
  Variant value_;
};
