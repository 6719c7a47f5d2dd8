#include "ControllerFixture.h"

#include <sstream>

void TTestView::Notified(TcxCustomDataController*, const TcxUpdateControlInfo& info) {
  const auto text = [](int n) { return std::to_string(n); };
  if (auto* data = dynamic_cast<const TcxDataChangedInfo*>(&info))
    Log("data" + text(static_cast<int>(data->Kind)) + "," + text(data->ItemIndex) + "," +
        text(data->RecordIndex));
  else if (auto* row = dynamic_cast<const TcxFocusedRowChangedInfo*>(&info))
    Log("row" + text(row->PrevFocusedRowIndex) + ">" + text(row->FocusedRowIndex));
  else if (auto* record = dynamic_cast<const TcxFocusedRecordChangedInfo*>(&info))
    Log("record" + text(record->PrevFocusedRecordIndex) + ">" + text(record->FocusedRecordIndex));
  else if (auto* selection = dynamic_cast<const TcxSelectionChangedInfo*>(&info)) {
    std::string rows = "selection";
    for (const int r : selection->RowIndexes) rows += ":" + text(r);
    Log(rows);
  } else if (dynamic_cast<const TcxLayoutChangedInfo*>(&info))
    Log("layout");
  else if (dynamic_cast<const TcxGroupingChangingInfo*>(&info))
    Log("grouping");
  else if (auto* update = dynamic_cast<const TcxUpdateRecordInfo*>(&info))
    Log("update" + text(update->RecordIndex));
  else if (dynamic_cast<const TcxBookmarkChangedInfo*>(&info))
    Log("bookmark");
  else if (dynamic_cast<const TcxSearchChangedInfo*>(&info))
    Log("search");
}

void ControllerTest::ListenToEvents() {
  TTestView* v = view.get();
  data->OnBeforeInsert = TcxDataControllerNotifyEvent::Of<&TTestView::BeforeInsert>(v);
  data->OnNewRecord = TcxDataRecordEvent::Of<&TTestView::NewRecord>(v);
  data->OnAfterInsert = TcxDataControllerNotifyEvent::Of<&TTestView::AfterInsert>(v);
  data->OnBeforePost = TcxDataControllerNotifyEvent::Of<&TTestView::BeforePost>(v);
  data->OnAfterPost = TcxDataControllerNotifyEvent::Of<&TTestView::AfterPost>(v);
  data->OnBeforeCancel = TcxDataControllerNotifyEvent::Of<&TTestView::BeforeCancel>(v);
  data->OnAfterCancel = TcxDataControllerNotifyEvent::Of<&TTestView::AfterCancel>(v);
  data->OnBeforeDelete = TcxDataRecordEvent::Of<&TTestView::BeforeDelete>(v);
  data->OnAfterDelete = TcxDataControllerNotifyEvent::Of<&TTestView::AfterDelete>(v);
  data->OnRecordChanged = TcxDataRecordChangedEvent::Of<&TTestView::RecordChanged>(v);
  data->OnDataChanged = TNotifyEvent::Of<&TTestView::DataChanged>(v);
  data->OnSortingChanged = TNotifyEvent::Of<&TTestView::SortingChanged>(v);
  data->OnGroupingChanged = TNotifyEvent::Of<&TTestView::GroupingChanged>(v);
}

void ControllerTest::Fill(const std::string& words) {
  std::istringstream stream(words);
  data->Updating([&] {
    data->SetRecordCount(0);
    for (std::string word; stream >> word;) {
      const int record = data->AppendRecord();
      data->SetValue(record, 0, word.substr(0, 1));
      if (word.size() > 1) data->SetValue(record, 1, word.substr(1));
    }
  });
  view->Take();
}

std::string ControllerTest::Rows() {
  std::string rows;
  const int levels = data->Groups().GetLevelCount();
  data->ForEachRow(false, [&](int, const TcxRowInfo& info) {
    const std::string text = data->GetRowValue(info, 0).ToText();
    rows += info.Level < levels ? "[" + text + "]" : text;
    return true;
  });
  return rows;
}
