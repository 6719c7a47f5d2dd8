#include "ControllerFixture.h"
#include "MemorySource.h"
#include "TcxCustomDataRelation.h"

namespace {

// A master whose records have detail controllers, as a grid's have views.
class TMasterController : public TTestController {
  CLASS(TMasterController, TTestController)
 public:
  class TLink : public TObject {
    CLASS(TLink, TObject)
   public:
    TTestController* detail = nullptr;

   protected:
    void Destroy() override { Free(detail); }
  };
  TObject* CreateDetailLinkObject(TcxCustomDataRelation* relation, int record) override {
    if (whenCreating) whenCreating();
    auto* link = New<TLink>();
    link->detail = New<TTestController>(nullptr);
    link->detail->Details().SetMasterRelation(relation, record);
    return link;
  }
  TcxCustomDataController* GetDetailDataControllerByLinkObject(TObject* link) override {
    return static_cast<TLink*>(link)->detail;
  }
  std::function<void()> whenCreating;
};

class DetailTest : public ControllerTest {
 protected:
  void SetUp() override {
    data = master = New<TMasterController>(view.get());
    AddItem("Name", TcxStringValueType::Class());
    AddItem("Count", TcxIntegerValueType::Class());
    Fill("a b c d e");
    relation = master->Details().Relations().AddRelation(level.get());
    pattern->Details().SetMasterRelation(relation, -1);
  }
  int MasterRecordOf(int record) {
    return master->Details().GetDetailDataController(record, 0)->Details().MasterRecordIndex();
  }

  TMasterController* master = nullptr;
  Owned<TObject> level = MakeOwned<TObject>();
  Owned<TTestController> pattern{New<TTestController>(nullptr)};
  TcxCustomDataRelation* relation = nullptr;
};

TEST_F(ControllerTest, WithoutRelationsThereAreNoDetails) {
  Fill("a");
  EXPECT_FALSE(data->Details().ChangeExpanding(0, true));
  EXPECT_FALSE(data->Details().GetExpanded(0));
  EXPECT_EQ(data->Details().GetActiveRelationIndex(0), -1);
  EXPECT_EQ(data->Details().GetLinkObject(0, 0), nullptr);
}

TEST_F(DetailTest, DetailsBelongToTheirRecords) {
  EXPECT_TRUE(pattern->Details().IsPattern());
  EXPECT_TRUE(master->Details().ChangeExpanding(3, true));
  EXPECT_TRUE(master->Details().ChangeExpanding(3, true));
  TcxCustomDataController* detail = master->Details().GetDetailDataController(3, 0);
  EXPECT_EQ(detail->Details().GetPatternDataController(), pattern.get());
  EXPECT_FALSE(master->Details().HasChildren(3, 0));
  detail->AppendRecord();
  EXPECT_TRUE(master->Details().HasChildren(3, 0));

  master->DeleteRecord(1);
  EXPECT_EQ(master->Details().GetDetailDataController(2, 0), detail);
  EXPECT_EQ(detail->Details().MasterRecordIndex(), 2);
  master->InsertRecord(0);
  EXPECT_EQ(MasterRecordOf(3), 3);
  EXPECT_TRUE(master->Details().GetExpanded(3));
  master->SetFocusedRecordIndex(3);
  master->SetEditValue(0, "x", TcxEditValueSource::Text);
  master->Cancel();
  EXPECT_EQ(master->Details().GetDetailDataController(3, 0), detail);
  master->Details().CollapseAll();
  EXPECT_FALSE(master->Details().GetExpanded(3));
}

TEST_F(DetailTest, TheyFollowTheRecordsOfASource) {
  const auto source = MakeOwned<TMemorySource>();
  source->withDetails = 2;
  for (const char* word : {"a", "b", "c"}) source->Add(source->records.size(), word);
  master->SetCustomDataSource(source.get());
  EXPECT_TRUE(master->Details().HasChildren(1, 0));  // before there is a detail
  EXPECT_FALSE(master->Details().HasChildren(2, 0));
  master->Details().ChangeExpanding(1, true);
  TcxCustomDataController* detail = master->Details().GetDetailDataController(1, 0);
  std::swap(source->records[0], source->records[1]);
  source->DataChanged();
  EXPECT_TRUE(master->Details().GetExpanded(0));
  EXPECT_FALSE(master->Details().GetExpanded(1));
  EXPECT_EQ(master->Details().GetDetailDataController(0, 0), detail);
  EXPECT_EQ(detail->Details().MasterRecordIndex(), 0);
  // The master shows which records have details; that depends on the detail's source now.
  const auto inner = MakeOwned<TMemorySource>();
  detail->SetCustomDataSource(inner.get());
  master->ControlNotifyHandler = TcxControlNotifyEvent::Of<&TTestView::Notified>(view.get());
  view->Take();
  inner->Add(0);
  inner->DataChanged();
  EXPECT_EQ(view->Take(), "layout ");
  EXPECT_TRUE(master->Details().HasChildren(0, 0));
}

TEST_F(DetailTest, ADetailThatLosesItsRecordWhileItIsMadeIsDropped) {
  master->whenCreating = [&] { master->SetRecordCount(0); };
  EXPECT_EQ(master->Details().GetLinkObject(4, 0), nullptr);
}

TEST_F(DetailTest, TheyEndWithTheirRelation) {
  const ObjectLink detail(master->Details().GetDetailDataController(0, 0));
  EXPECT_TRUE(detail);
  Free(relation);
  EXPECT_FALSE(detail);
  EXPECT_FALSE(pattern->Details().IsDetail());
  EXPECT_FALSE(master->Details().ChangeExpanding(0, true));
}

TEST_F(DetailTest, AHandlerMayRefuse) {
  struct THandler : TObject {
    void Expanding(TcxCustomDataController*, int, bool& allow) { allow = false; }
  };
  const auto handler = MakeOwned<THandler>();
  master->OnDetailExpanding = TcxDataDetailExpandingEvent::Of<&THandler::Expanding>(handler.get());
  EXPECT_FALSE(master->Details().ChangeExpanding(0, true));
  EXPECT_FALSE(master->Details().GetExpanded(0));
}

}  // namespace
