#include <algorithm>
#include <random>

#include "ControllerFixture.h"
#include "MemorySource.h"
#include "Seeds.h"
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

TEST_F(DetailTest, TheyHaveTheSourceOfTheirPattern) {
  const auto source = MakeOwned<TMemorySource>();
  source->Add(0, "x");
  pattern->SetCustomDataSource(source.get());
  EXPECT_EQ(master->Details().GetDetailDataController(2, 0)->GetRecordCount(), 1);
  EXPECT_TRUE(master->Details().HasChildren(2, 0));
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

class DetailsInAnyHandsTest : public DetailTest, public testing::WithParamInterface<unsigned> {};

// Whatever happens to the masters, a detail stays below the one that it was made for.
TEST_P(DetailsInAnyHandsTest, TheyStayWithTheirRecordsInAnyHands) {
  std::mt19937 random(GetParam());
  const auto any = [&](int count) {
    return static_cast<int>(random() % static_cast<unsigned>(std::max(count, 1)));
  };
  const auto source = MakeOwned<TMemorySource>();
  source->reports = true;
  int lastId = 0;
  const auto id = [&](int record) { return master->GetValue(record, 1).ToInteger(); };
  master->SetCustomDataSource(GetParam() % 2 ? source.get() : nullptr);
  while (master->GetRecordCount() > 0) master->DeleteRecord(0);
  std::vector<int> expanded;
  const auto change = [&] {
    const int count = master->GetRecordCount();
    const int record = any(count);
    const int action = count == 0 ? 0 : any(12);
    if (action < 2) {
      master->Updating([&] {
        master->InsertRecord(record);
        master->SetValue(record, 1, ++lastId);
      });
    } else if (action == 2) {
      std::erase(expanded, id(record));
      master->DeleteRecord(record);
    } else if (action == 3) {
      master->SetValue(record, 0, std::string(1, static_cast<char>('a' + any(5))));
    } else if (action == 4) {
      master->ChangeSorting(any(2), static_cast<TcxDataSortOrder>(any(3)));
    } else if (action == 5) {
      master->Groups().ChangeItemGroupIndex(0, any(2) - 1);
    } else if (action == 6) {
      const int to = any(count);
      if (!master->IsProviderMode()) return;
      std::swap(source->records[static_cast<std::size_t>(record)],
                source->records[static_cast<std::size_t>(to)]);
      source->DataChanged();
    } else if (action == 7 && master->UpdateCount() == 0) {
      master->SetFocusedRecordIndex(record);
      master->SetEditValue(0, "e", TcxEditValueSource::Text);
      any(2) ? master->Post() : master->Cancel();
    } else if (action > 7) {
      std::erase(expanded, id(record));
      const bool expand = any(3) > 0;
      master->Details().ChangeExpanding(record, expand);
      if (!expand) return;
      expanded.push_back(id(record));
      TcxCustomDataController* detail = master->Details().GetDetailDataController(record, 0);
      if (detail->GetItemCount() == 0) {
        detail->AddItem(level.get());
        detail->ChangeValueTypeClass(0, TcxIntegerValueType::Class());
      }
      if (detail->GetRecordCount() == 0) detail->AppendRecord();
      detail->SetValue(0, 0, id(record));
    }
  };
  for (int step = 0; step < 150; ++step) {
    if (any(4) > 0)
      change();
    else
      master->Updating([&] {
        for (int i = any(5); i >= 0; --i) change();
      });
    for (int record = 0; record < master->GetRecordCount(); ++record) {
      ASSERT_EQ(master->Details().GetExpanded(record), std::ranges::count(expanded, id(record)) > 0)
          << step;
      TcxCustomDataController* detail = master->Details().GetDetailDataController(record, 0, true);
      if (!detail) continue;
      ASSERT_EQ(detail->Details().MasterRecordIndex(), record) << step;
      ASSERT_EQ(detail->GetValue(0, 0).ToInteger(), id(record)) << step;
    }
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, DetailsInAnyHandsTest, Seeds(30));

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
