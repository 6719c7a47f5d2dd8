#pragma once

#include <span>

#include "Set.h"
#include "TcxDataSummaryItems.h"

struct SummaryAccumulator;
struct TcxDataGroupInfo;

NAMED_ENUM(TcxSummaryOption,
           soNullIgnore,              // Null is not counted
           soSelectedRecords,         // only selected records
           soMultipleSelectedRecords  // the same, as soon as there are several
)
using TcxSummaryOptions = Set<TcxSummaryOption>;

// Ties an item of the controller to a summary group; it belongs to one at most.
class TcxDataSummaryGroupItemLink : public TcxCustomDataSummaryItem {
  CLASS(TcxDataSummaryGroupItemLink, TcxCustomDataSummaryItem)
 public:
  void SetField(TcxCustomDataField* field) override;
};

// Summary items of their own for the levels at which these items are grouped.
class TcxDataSummaryGroup : public TCollectionItem {
  PUBLISHED_CLASS(TcxDataSummaryGroup, TCollectionItem)
 public:
  void Create(TCollection* collection) override;
  void Assign(TPersistent* source) override;
  TcxSummaryCollection* Links() const { return links_; }
  TcxDataGroupSummaryItems* SummaryItems() const { return items_; }
  TcxDataSummaryGroupItemLink* FindLink(const TcxCustomDataField* field) const;

 protected:
  void Destroy() override;

 private:
  TcxSummaryCollection* links_ = nullptr;
  TcxDataGroupSummaryItems* items_ = nullptr;
};

// The values in a controller's footer and in its group rows. The engine has them computed whenever
// the records, their groups or the settings here have changed.
class TcxDataSummary : public TPersistent {
  PUBLISHED_CLASS(TcxDataSummary, TPersistent)
 public:
  Event<void(TcxDataSummary* ASender)> OnAfterSummary;

  void CreateForController(TcxCustomDataController* controller);
  void Assign(TPersistent* source) override;
  TcxCustomDataController* DataController() const { return controller_; }

  TcxDataFooterSummaryItems* FooterSummaryItems() const { return footerItems_; }
  TcxDataGroupSummaryItems* DefaultGroupSummaryItems() const { return groupItems_; }
  TcxSummaryCollection* SummaryGroups() const { return summaryGroups_; }
  TcxDataSummaryGroup* FindGroup(const TcxCustomDataField* field) const;
  TcxDataGroupSummaryItems* GetGroupSummaryItemsForLevel(int level) const;
  TcxSummaryOptions Options() const { return options_; }
  void SetOptions(TcxSummaryOptions value);

  void BeginUpdate();
  void EndUpdate();

  // --- Results
  Variant GetFooterSummaryValue(int index) const;
  std::string GetFooterSummaryText(int index) const;
  // The items and values of a group's row; false for other rows.
  bool GetGroupSummaryInfo(int row, TcxDataGroupSummaryItems*& items,
                           std::vector<Variant>& values) const;
  std::string GetGroupSummaryText(int row) const;
  std::string GetGroupFooterSummaryText(int row, int level, int index) const;

  // --- For the controller and its engine
  void NotifyChanged(bool redrawOnly);
  void UnlinkField(const TcxCustomDataField* field);
  void OwnerLoaded();
  bool FollowsSelection() const {
    return options_.Has(soSelectedRecords) || options_.Has(soMultipleSelectedRecords);
  }
  bool SortsGroups() const;
  int CompareGroups(const TcxDataGroupInfo& a, const TcxDataGroupInfo& b) const;
  void CalculateAll();

 protected:
  void Destroy() override;

 private:
  bool GroupSummaryOf(int group, TcxDataGroupSummaryItems*& items,
                      std::vector<Variant>& values) const;
  void MarkSelectedRecords();
  std::vector<int> SelectedRecords(std::span<const int> records) const;
  void CalculateGroups();
  std::vector<Variant> Calculate(TcxDataSummaryItems& items, std::span<const int> records);
  void AddRecord(TcxDataSummaryItems& items, TcxDataSummaryItem& item, int record,
                 SummaryAccumulator& value);
  void DoAfterSummary();

  TcxCustomDataController* controller_ = nullptr;
  TcxDataFooterSummaryItems* footerItems_ = nullptr;
  TcxDataGroupSummaryItems* groupItems_ = nullptr;
  TcxSummaryCollection* summaryGroups_ = nullptr;
  std::vector<Variant> footerValues_;
  std::vector<bool> selected_;  // by record, while it follows the selection
  TcxSummaryOptions options_;
  int updateCount_ = 0;
  int changes_ = 0;  // of what is to be summed, ever
  bool inAfterSummary_ = false;
  bool afterSummaryPending_ = false;
};
