#pragma once

#include "TcxCustomDataController.h"

class TcxGridTableView;

// The records of a view, and what they ask of it.
class TcxGridDataController : public TcxDataController {
  PUBLISHED_CLASS(TcxGridDataController, TcxDataController)
 public:
  TcxGridTableView* GridView() const;
  // It stands for a group, and opens and closes it.
  bool IsGroupRow(TcxRowIndex row) { return row >= 0 && Groups().GetGroupIndexOfRow(row) >= 0; }
  bool IsGroupOpen(TcxRowIndex row);

  void BeginFullUpdate() override;
  void EndFullUpdate() override;
  TObject* GetItem(int index) override;
  int GetItemID(TObject* item) override;
  std::string GetDisplayText(int record, int item) override;
  Variant GetShownValue(int record, int item);  // or the text that the source has for it
  bool IsItemSortByDisplayText(int item, bool byDefault) const override;
  std::string GetFilterItemCaption(TObject* item) override;
  void UpdateItemValueType(TObject* item) override;
  bool FocusItem(int item) override;
  void UpdateEditorValues() override;
  void RecordsLeave(int first, int count) override;
  void RecordsMoved(const std::function<int(int)>& newIndex) override;
  void RecordFound(int record) override;
  bool HasKeyboard() override;
  bool IsNewRecordAwaited() override;
  bool IsFilledIn() override;
  bool IsEditorTelling() override;
  void PrepareFocusChange() override;
  ClassRef<TcxDataSummaryItem> GetSummaryItemClass() override;
  ClassRef<TcxDataSummaryGroupItemLink> GetSummaryLinkClass() override;

 private:
  TcxDataFilterCriteria* FilterCriteria() const { return &Filter(); }
  TcxDataSummary* SummaryPart() const { return &Summary(); }
};
