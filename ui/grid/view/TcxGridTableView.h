#pragma once

#include "TcxControlChildComponent.h"
#include "TcxCustomGridRecord.h"
#include "TcxGridController.h"
#include "TcxGridDataController.h"
#include "TcxGridNavigator.h"
#include "TcxGridOptions.h"
#include "TcxGridStyles.h"
#include "TcxGridTableViewInfo.h"

class TcxGrid;
class TcxGridColumn;

using TcxGridFocusedRecordChangedEvent =
    Event<void(TObject* Sender, TcxCustomGridRecord* APrevFocusedRecord,
               TcxCustomGridRecord* AFocusedRecord, bool ANewItemRecordFocusingChanged)>;

// What a grid shows: records in rows, values in columns. Its parts share the work: DataController
// has the records, ViewInfo says where everything is and paints it, Controller follows keys and
// mouse and edits.
class TcxGridTableView : public TcxControlChildComponent, public virtual IcxNavigator {
  PUBLISHED_CLASS(TcxGridTableView, TcxControlChildComponent)
 public:
  void Create(TComponent* owner) override;
  void Loaded() override;
  void SetName(const std::string& value) override;
  void SetControl(TcxControl* value) override;
  void GetChildren(ChildWriter& write, TComponent* root) override;

  TcxGrid* Grid() const;

  TcxGridDataController* DataController() const { return dataController_; }
  void SetDataController(TcxGridDataController* value) { dataController_->Assign(value); }
  TcxGridOptionsBehavior* OptionsBehavior() const { return optionsBehavior_; }
  void SetOptionsBehavior(TcxGridOptionsBehavior* value) { optionsBehavior_->Assign(value); }
  TcxGridOptionsData* OptionsData() const { return optionsData_; }
  void SetOptionsData(TcxGridOptionsData* value) { optionsData_->Assign(value); }
  TcxGridOptionsView* OptionsView() const { return optionsView_; }
  void SetOptionsView(TcxGridOptionsView* value) { optionsView_->Assign(value); }
  TcxGridTableViewStyles* Styles() const { return styles_; }
  void SetStyles(TcxGridTableViewStyles* value) { styles_->Assign(value); }
  // Shown by OptionsView.Navigator.
  TcxNavigatorControlButtons* NavigatorButtons() const { return navigator_.Buttons(); }
  void SetNavigatorButtons(TcxNavigatorControlButtons* value) { NavigatorButtons()->Assign(value); }
  TcxGridFocusedRecordChangedEvent OnFocusedRecordChanged;

  // --- Columns, in the order in which they are shown ---
  int ColumnCount() const { return static_cast<int>(columns_.size()); }
  TcxGridColumn* Columns(int index) const { return columns_.at(index); }
  TcxGridColumn* CreateColumn();
  int IndexOfColumn(const TcxGridColumn* column) const;
  bool HasEditableColumn() const;  // to be seen

  // --- Editing, for code ---
  // Takes over what is being edited and posts the record; raises when that is refused.
  void FinishEditing();
  // Drops both.
  void CancelEditing();

  // --- Parts ---
  TcxGridTableViewInfo& ViewInfo() { return viewInfo_; }
  TcxGridController& Controller() { return controller_; }
  TcxGridNavigator& Navigator() { return navigator_; }
  TcxCustomGridRecord* FocusedRecord() const;

  // Something is measured or placed differently: laid out once, after the outermost lock.
  // An open cell stays in sight, unless people are left where they read.
  void LayoutChanged(bool leavesView = false);
  void BeginUpdate() { ++updateCount_; }
  void EndUpdate();
  bool IsLocked() const { return updateCount_ > 0 || IsLoading(); }

  // --- For navigators ---
  bool CanAppendRecord() override { return CanInsertRecord(); }
  bool CanDeleteRecord() override;
  bool CanEditRecord() override;
  bool CanInsertRecord() override;
  bool IsDataActive() override { return ColumnCount() > 0; }
  bool IsAtFirstRecord() override { return dataController_->IsBOF(); }
  bool IsAtLastRecord() override { return dataController_->IsEOF(); }
  bool HasSavedBookmark() override { return dataController_->IsBookmarkAvailable(); }
  bool IsRecordEditing() override { return dataController_->IsEditing(); }
  void ClearSavedBookmark() override { dataController_->ResetBookmark(); }
  bool ConfirmDelete() override { return controller_.ConfirmDelete(); }
  void RunNavigatorAction(TcxNavigatorButtonIndex button) override {
    controller_.RunNavigatorAction(button);
  }
  TcxNavigatorControlNotifier* GetNavigatorNotifier() override { return navigator_.Notifier(); }
  void GetNavigatorTarget(IcxNavigator*& target) { target = this; }

 protected:
  void Destroy() override;
  void FreeParts() override;

 private:
  // A column comes and goes by its SetGridView.
  friend class TcxGridColumn;
  void AddColumn(TcxGridColumn* column);
  void RemoveColumn(TcxGridColumn* column);

  void DataControllerNotifies(TcxCustomDataController* controller,
                              const TcxUpdateControlInfo& info);
  void Follow(const TcxUpdateControlInfo& info);
  void DataChanged(const TcxDataChangedInfo& info);
  void FocusedRowChanged(const TcxFocusedRowChangedInfo& info);
  void TellFocusedRecord(const TcxFocusedRecordChangedInfo& info);
  void FollowGroups();

  TcxGridDataController* dataController_ = nullptr;
  TcxGridOptionsBehavior* optionsBehavior_ = nullptr;
  TcxGridOptionsData* optionsData_ = nullptr;
  TcxGridOptionsView* optionsView_ = nullptr;
  TcxGridTableViewStyles* styles_ = nullptr;
  std::vector<TcxGridColumn*> columns_;
  TcxGridTableViewInfo viewInfo_{*this};
  TcxGridController controller_{*this};
  TcxGridNavigator navigator_{*this};
  TcxCustomGridRecord* formerRecord_ = nullptr;
  TcxCustomGridRecord* focusedRecord_ = nullptr;
  TcxFocusedRecordChangedInfo toldFocus_;
  bool isOnGroup_ = false;       // when that was told
  TcxRowIndex focusedRow_ = -1;  // where people have seen it last
  int updateCount_ = 0;
  bool layoutPending_ = false;
};
