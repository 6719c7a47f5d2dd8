// Every event and hook of a controller does everything that a program may do there, while a long
// day's work goes on.

#include "ControllerFixture.h"
#include "MemorySource.h"
#include "TcxCustomDataRelation.h"
#include "TcxDataFilterValueList.h"
#include "TcxDataSummary.h"
#include "cxVariants.h"

namespace {

// Does its deed at an event, after the first few and some times.
class TMeddler : public TObject {
  CLASS(TMeddler, TObject)
 public:
  std::string when;
  int skipped = 0;
  int times = 0;
  std::function<void()> deed;

  void Hears(const std::string& event) {
    if (event != when || times == 0 || isBusy_) return;
    if (skipped > 0) return void(--skipped);
    const ScopedValue busy(isBusy_, true);
    --times;
    deed();
  }
  void Notified(TcxCustomDataController*, const TcxUpdateControlInfo&) { Hears("notice"); }
  void FilterRecord(TcxCustomDataController*, int record, bool& accept) {
    Hears("OnFilterRecord");
    accept = record != 2;
  }
  void Compare(TcxCustomDataController*, int, int, int, const Variant& a, const Variant& b,
               int& result) {
    Hears("OnCompare");
    result = CompareVariants(a, b);
  }
  void Summary(TcxDataSummaryItems*, const TcxSummaryEventArguments&,
               TcxSummaryEventOutArguments&) {
    Hears("OnSummary");
  }
  void AfterSummary(TcxDataSummary*) { Hears("OnAfterSummary"); }
  void GetText(TcxDataSummaryItem*, const Variant&, bool, std::string&) { Hears("OnGetText"); }
  void DetailExpanding(TcxCustomDataController*, int, bool&) { Hears("OnDetailExpanding"); }
  void DetailExpanded(TcxCustomDataController*, int) { Hears("OnDetailExpanded"); }
  void FilterChanged(TObject*) { Hears("Filter.OnChanged"); }
  void GetValueList(TcxFilterCriteria*, int, TcxDataFilterValueList*) { Hears("OnGetValueList"); }

 private:
  bool isBusy_ = false;
};

class TMeddledController : public TTestController {
  CLASS(TMeddledController, TTestController)
 public:
  TMeddler* meddler = nullptr;
  void Hears(const char* event) {
    if (meddler) meddler->Hears(event);
  }
  // A detail is its own link.
  TObject* CreateDetailLinkObject(TcxCustomDataRelation* relation, int record) override {
    Hears("CreateDetailLinkObject");
    auto* detail = New<TTestController>(nullptr);
    detail->Details().SetMasterRelation(relation, record);
    return detail;
  }
  TcxCustomDataController* GetDetailDataControllerByLinkObject(TObject* link) override {
    return static_cast<TTestController*>(link);
  }
  void PrepareFocusChange() override { Hears("PrepareFocusChange"); }
  void FocusedRowIndexChanging(int) override { Hears("FocusedRowIndexChanging"); }
  void FocusedRecordChanged() override { Hears("FocusedRecordChanged"); }
  void UpdateEditorValues() override { Hears("UpdateEditorValues"); }
  bool CanSelectRow(int) override {
    Hears("CanSelectRow");
    return true;
  }
};

// With records of its own, or with those of a source that reports every change.
class DataMeddlingTest : public ControllerTest, public testing::WithParamInterface<bool> {
 protected:
  void SetUp() override {}

  void Prepare() {
    view = MakeOwned<TTestView>();
    data = controller = New<TMeddledController>(view.get());
    AddItem("Name", TcxStringValueType::Class());
    AddItem("Count", TcxIntegerValueType::Class());
    AddItem("Kind", TcxStringValueType::Class());
    source = MakeOwned<TMemorySource>();
    source->reports = source->canInsert = true;
    if (GetParam()) data->SetCustomDataSource(source.get());
    Fill("a1 b2 a3 c4 b5 d6 a7 c8");
    data->SetMultiSelect(true);
    TcxDataSummary& summary = data->Summary();
    for (TcxDataSummaryItems* items : std::initializer_list<TcxDataSummaryItems*>{
             summary.FooterSummaryItems(), summary.DefaultGroupSummaryItems()}) {
      for (const TcxSummaryKind kind : {skSum, skCount, skMax})
        items->AddSummaryItem(data->GetItem(1), spGroup, "", kind)->OnGetText =
            TcxDataSummaryItemGetTextEvent::Of<&TMeddler::GetText>(meddler.get());
      items->OnSummary = TcxSummaryEvent::Of<&TMeddler::Summary>(meddler.get());
    }
    summary.DefaultGroupSummaryItems()->SummaryItem(0)->SetSorted(true);
    TMeddler* m = meddler.get();
    summary.OnAfterSummary = Event<void(TcxDataSummary*)>::Of<&TMeddler::AfterSummary>(m);
    data->Filter().OnChanged = TNotifyEvent::Of<&TMeddler::FilterChanged>(m);
    data->Filter().OnGetValueList = TcxDataFilterGetValueListEvent::Of<&TMeddler::GetValueList>(m);
    data->SetOnFilterRecord(TcxDataFilterRecordEvent::Of<&TMeddler::FilterRecord>(m));
    data->OnCompare = TcxDataControllerCompareEvent::Of<&TMeddler::Compare>(m);
    data->ControlNotifyHandler = TcxControlNotifyEvent::Of<&TMeddler::Notified>(m);
    ListenToEvents();
    pattern.reset(New<TTestController>(nullptr));
    pattern->Details().SetMasterRelation(data->Details().Relations().AddRelation(level.get()), -1);
    data->OnDetailExpanding = TcxDataDetailExpandingEvent::Of<&TMeddler::DetailExpanding>(m);
    data->OnDetailExpanded = TcxDataRecordEvent::Of<&TMeddler::DetailExpanded>(m);
    controller->meddler = m;
  }

  // Any step may have been the last one, and may meet what is no longer there.
  void Work() {
    const auto row = [&](int wanted) { return std::min(wanted, data->GetRowCount() - 1); };
    const std::function<void()> steps[] = {
        [&] { data->ChangeSorting(1, soDescending); },
        [&] { data->Groups().ChangeItemGroupIndex(0, 0); },
        [&] { data->Groups().ChangeItemGroupIndex(2, 1); },
        [&] { data->Groups().ExpandAllGroups(); },
        [&] { data->SetFocusedRowIndex(row(3)); },
        [&] { data->SelectAll(); },
        [&] { data->Details().ChangeExpanding(1, true); },
        [&] { data->Details().GetDetailDataController(1, 0); },
        [&] { data->Details().GetDetailDataController(4, 0); },
        [&] { data->SetEditValue(1, 9, TcxEditValueSource::Value); },
        [&] { data->Groups().ChangeExpanding(0, false, true); },
        [&] { data->SetFocusedRecordIndex(1); },
        [&] { data->SetEditValue(0, "e", TcxEditValueSource::Text); },
        [&] { data->Groups().CollapseAllGroups(); },
        [&] { data->Post(); },
        [&] { data->Summary().GetFooterSummaryText(0); },
        [&] { data->Summary().GetGroupSummaryText(0); },
        [&] { data->Filter().AddItem(nullptr, data->GetItem(1), ckLess, "8", 8); },
        [&] { data->Filter().SetActive(true); },
        [&] { TcxDataFilterValueList(data->Filter()).Load(0, true, true); },
        [&] { data->Groups().ClearGrouping(); },
        [&] { data->Search().Locate(0, "b"); },
        [&] { data->Search().LocateNext(true); },
        [&] { data->Insert(); },
        [&] { data->SetEditValue(0, "f", TcxEditValueSource::Text); },
        [&] { data->Append(); },
        [&] { data->Cancel(); },
        [&] { data->DeleteFocused(); },
        [&] { data->SelectRows(0, row(1)); },
        [&] { data->DeleteSelection(); },
        [&] { data->SetIncrementalFilter(0, "a"); },
        [&] { data->ResetIncrementalFilter(); },
        [&] { data->SetUseNewItemRowForEditing(true); },
        [&] { data->SetNewItemRowFocused(true); },
        [&] { data->SetEditValue(0, "g", TcxEditValueSource::Text); },
        [&] { data->Post(); },
        [&] { data->SetEditValue(1, 3, TcxEditValueSource::Value); },
        [&] { data->SetFocusedRowIndex(row(0)); },
        [&] { data->SetUseNewItemRowForEditing(false); },
        [&] { data->Details().CollapseAll(); },
        [&] { data->Edit(); },
        [&] { data->RemoveItem(data->GetItem(0)); },
    };
    for (const auto& step : steps) {
      if (!data) return;
      SCOPED_TRACE("step " + std::to_string(&step - steps));
      try {
        step();
      } catch (const Exception&) {
      }
      if (data) ASSERT_EQ(data->UpdateCount(), 0);
    }
  }

  void CheckRows() {
    for (int row = 0; row < data->GetRowCount(); ++row) {
      const TcxRowInfo info = data->GetRowInfo(row);
      ASSERT_GE(info.RecordIndex, 0);
      ASSERT_LT(info.RecordIndex, data->GetRecordCount());
    }
    ASSERT_LT(data->GetFocusedRowIndex(), data->GetRowCount());
    for (int i = 0; i < data->GetSelectedCount(); ++i)
      ASSERT_LT(data->GetSelectedRowIndex(i), data->GetRowCount());
  }

  const Owned<TMeddler> meddler = MakeOwned<TMeddler>();
  TMeddledController* controller = nullptr;
  Owned<TMemorySource> source;
  const Owned<TObject> level = MakeOwned<TObject>();
  Owned<TTestController> pattern;
};
INSTANTIATE_TEST_SUITE_P(, DataMeddlingTest, testing::Bool(),
                         [](const auto& info) { return info.param ? "External" : "Stored"; });

TEST_P(DataMeddlingTest, MayDoAnything) {
  const char* const hooks[] = {"notice",
                               "OnFilterRecord",
                               "OnCompare",
                               "OnSummary",
                               "OnAfterSummary",
                               "OnGetText",
                               "Filter.OnChanged",
                               "OnGetValueList",
                               "PrepareFocusChange",
                               "OnDetailExpanding",
                               "OnDetailExpanded",
                               "CreateDetailLinkObject",
                               "FocusedRowIndexChanging",
                               "FocusedRecordChanged",
                               "UpdateEditorValues",
                               "CanSelectRow",
                               "BeforeInsert",
                               "AfterInsert",
                               "BeforePost",
                               "AfterPost",
                               "BeforeCancel",
                               "AfterCancel",
                               "AfterDelete",
                               "OnData",
                               "OnSorting",
                               "OnGrouping"};
  const auto groupItems = [&] { return data->Summary().DefaultGroupSummaryItems(); };
  const auto footerItems = [&] { return data->Summary().FooterSummaryItems(); };
  const struct {
    const char* name;
    std::function<void()> deed;
  } deeds[] = {
      {"frees the controller", [&] { Free(data); }},
      {"takes the source away", [&] { data->SetCustomDataSource(nullptr); }},
      {"frees the source", [&] { source.reset(); }},
      {"raises", [] { throw EConvertError("no"); }},
      {"removes all records", [&] { data->SetRecordCount(0); }},
      {"deletes the first", [&] { data->DeleteRecord(0); }},
      {"inserts one", [&] { data->InsertRecord(0); }},
      {"deletes the focused", [&] { data->DeleteFocused(); }},
      {"deletes the selected", [&] { data->DeleteSelection(); }},
      {"removes an item", [&] { data->RemoveItem(data->GetItem(0)); }},
      {"removes the last item", [&] { data->RemoveItemAt(data->GetItemCount() - 1); }},
      {"adds an item", [&] { AddItem("", TcxFloatValueType::Class()); }},
      {"changes a type", [&] { data->ChangeValueTypeClass(1, TcxStringValueType::Class()); }},
      {"sorts", [&] { data->ChangeSorting(0, soDescending); }},
      {"sorts no more", [&] { data->ClearSorting(false); }},
      {"groups", [&] { data->Groups().ChangeItemGroupIndex(1, 0); }},
      {"groups no more", [&] { data->Groups().ClearGrouping(); }},
      {"collapses", [&] { data->Groups().CollapseAllGroups(); }},
      {"expands", [&] { data->Groups().ExpandAllGroups(); }},
      {"filters no more", [&] { data->Filter().RemoveAllItems(); }},
      {"filters", [&] { data->Filter().AddItem(nullptr, data->GetItem(1), ckGreater, "", 5); }},
      {"adds a sum", [&] { groupItems()->AddSummaryItem(data->GetItem(1), spGroup, "", skSum); }},
      {"adds to the footer",
       [&] { footerItems()->AddSummaryItem(data->GetItem(1), spFooter, "", skSum); }},
      {"removes the sums", [&] { groupItems()->Clear(); }},
      {"removes the footer", [&] { footerItems()->Clear(); }},
      {"sums the selection", [&] { data->Summary().SetOptions({soSelectedRecords}); }},
      {"selects one", [&] { data->SetMultiSelect(false); }},
      {"selects", [&] { data->SelectAll(); }},
      {"moves the focus", [&] { data->GotoLast(); }},
      {"edits", [&] { data->SetEditValue(0, "z", TcxEditValueSource::Text); }},
      {"posts", [&] { data->Post(true); }},
      {"cancels", [&] { data->Cancel(); }},
      {"inserts to edit", [&] { data->Insert(); }},
      {"has no more details", [&] { data->Details().Relations().Clear(); }},
      {"frees the pattern", [&] { pattern.reset(); }},
      {"begins anew", [&] { data->Refresh(); }},
      {"searches", [&] { data->Search().Locate(0, "c"); }},
  };
  for (const char* hook : hooks)
    for (const auto& deed : deeds)
      for (const auto& [skipped, times] : {std::pair{0, 20}, {6, 1}}) {
        SCOPED_TRACE(std::string(hook) + " " + std::to_string(skipped) + " " + deed.name);
        Prepare();
        meddler->when = hook;
        meddler->skipped = skipped;
        meddler->times = times;
        meddler->deed = deed.deed;
        view->On(hook, [&] { meddler->Hears(hook); });
        Work();
        if (skipped == 0) EXPECT_LT(meddler->times, times) << "it never came to that";
        meddler->times = 0;
        if (data) {
          data->Refresh();
          CheckRows();
        }
        Free(data);
        if (HasFatalFailure()) return;
      }
}

}  // namespace
