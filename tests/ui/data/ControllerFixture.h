#pragma once

#include <gtest/gtest.h>

#include "TcxCustomDataController.h"
#include "TcxDataFilterCriteria.h"
#include "ValueTypes.h"

// A view's column.
class TTestItem : public TComponent {
  CLASS(TTestItem, TComponent)
};

// A view with a controller: it writes down everything that it is told.
class TTestView : public TComponent {
  CLASS(TTestView, TComponent)
 public:
  void Notified(TcxCustomDataController*, const TcxUpdateControlInfo& info);
  void BeforeInsert(TcxCustomDataController*) { Log("BeforeInsert"); }
  void NewRecord(TcxCustomDataController*, int record) { Log("New" + std::to_string(record)); }
  void AfterInsert(TcxCustomDataController*) { Log("AfterInsert"); }
  void BeforePost(TcxCustomDataController*) { Log("BeforePost"); }
  void AfterPost(TcxCustomDataController*) { Log("AfterPost"); }
  void BeforeCancel(TcxCustomDataController*) { Log("BeforeCancel"); }
  void AfterCancel(TcxCustomDataController*) { Log("AfterCancel"); }
  void BeforeDelete(TcxCustomDataController*, int record) {
    Log("BeforeDelete" + std::to_string(record));
  }
  void AfterDelete(TcxCustomDataController*) { Log("AfterDelete"); }
  void RecordChanged(TcxCustomDataController*, int record, int item) {
    Log("OnRecord" + std::to_string(record) + "/" + std::to_string(item));
  }
  void DataChanged(TObject*) { Log("OnData"); }
  void SortingChanged(TObject*) { Log("OnSorting"); }
  void GroupingChanged(TObject*) { Log("OnGrouping"); }
  void AfterSummary(TcxDataSummary*) { Log("OnAfterSummary"); }

  void Log(const std::string& what) {
    log += what + " ";
    if (what == trap) react();
  }
  std::string Take() { return std::exchange(log, {}); }
  // Does something when this is written down.
  void On(const std::string& what, std::function<void()> action) {
    trap = what;
    react = std::move(action);
  }
  std::string log;
  std::string trap;
  std::function<void()> react;
};

class TTestController : public TcxCustomDataController {
  CLASS(TTestController, TcxCustomDataController)
 public:
  TObject* GetItem(int index) override {
    return index < GetItemCount() ? Fields().Field(index)->Item() : nullptr;
  }
  int GetItemID(TObject* item) override { return Fields().FieldByItem(item)->Index(); }
  std::string GetFilterItemCaption(TObject* item) override { return GetItemName(item); }
  bool HasKeyboard() override { return isWorkedIn; }
  bool isWorkedIn = false;
};

class ControllerTest : public testing::Test {
 protected:
  void SetUp() override { Make(); }
  void TearDown() override { Free(data); }

  void Make() {
    data = New<TTestController>(view.get());
    data->ControlNotifyHandler = TcxControlNotifyEvent::Of<&TTestView::Notified>(view.get());
    AddItem("Name", TcxStringValueType::Class());
    AddItem("Count", TcxIntegerValueType::Class());
    view->Take();
  }
  void AddItem(const std::string& name, TcxValueTypeClass type) {
    auto* item = New<TTestItem>(view.get());
    item->SetName(name);
    data->AddItem(item);
    data->ChangeValueTypeClass(data->GetItemCount() - 1, type);
  }
  void ListenToEvents();
  // One record for each word: "b2" is the name "b" and the count 2.
  void Fill(const std::string& words);
  // What the rows show: records by their names, groups in brackets with their value.
  std::string Rows();

  Owned<TTestView> view = MakeOwned<TTestView>();
  TTestController* data = nullptr;
};
