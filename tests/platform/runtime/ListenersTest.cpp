#include <gmock/gmock.h>

#include <functional>

#include "Exception.h"
#include "Listeners.h"
#include "TObject.h"
#include "Units.h"

namespace {

using testing::ElementsAre;

struct Listener {
  std::string name;
  std::function<void()> hears = [] {};
};

class ListenersTest : public testing::Test {
 protected:
  void SetUp() override {
    for (Listener* each : {&a, &b, &c}) list.Add(each);
  }
  auto Hear() {
    return [this](Listener* listener) {
      heard.push_back(listener->name);
      listener->hears();
    };
  }

  Listener a{"a"}, b{"b"}, c{"c"}, d{"d"};
  Listeners<Listener*> list;
  std::vector<std::string> heard;
};

TEST_F(ListenersTest, MayComeAndGoWhileTheyAreTold) {
  list.Add(&a);  // once is enough
  a.hears = [&] {
    list.Remove(&b);
    list.Add(&d);
  };
  list.Tell(Hear());
  EXPECT_THAT(heard, ElementsAre("a", "c"));
  a.hears = [] {};
  heard.clear();
  list.TellLastFirst(Hear());
  EXPECT_THAT(heard, ElementsAre("d", "c", "a"));
  EXPECT_EQ(list.Count(), 3);
}

TEST_F(ListenersTest, TellEachOtherWithoutLosingTheirPlace) {
  b.hears = [&] {
    b.hears = [] {};
    list.Remove(&a);
    list.Tell(Hear());
  };
  list.Tell(Hear());
  EXPECT_THAT(heard, ElementsAre("a", "b", "b", "c", "c"));
}

TEST_F(ListenersTest, AreAllToldWhateverOneRaises) {
  a.hears = [] { throw Exception("no"); };
  EXPECT_THROW(list.Tell(Hear()), Exception);
  EXPECT_THAT(heard, ElementsAre("a", "b", "c"));
}

TEST_F(ListenersTest, AreAllDismissedWhateverOneRaises) {
  c.hears = [] { throw Exception("no"); };
  b.hears = [&] { list.Remove(&b); };
  EXPECT_THROW(list.Dismiss(Hear()), Exception);
  EXPECT_THAT(heard, ElementsAre("c", "b", "a"));
  EXPECT_TRUE(list.IsEmpty());
}

class TOwner : public TObject {
  CLASS(TOwner, TObject)
 public:
  Listeners<Listener*> listeners;
};

TEST(Listeners, OutliveTheirOwnerWhileTheyAreTold) {
  TOwner* owner = New<TOwner>();
  Listener last{"last", [&] { Free(owner); }};
  owner->listeners.Add(&last);
  owner->listeners.Tell([](Listener* listener) { listener->hears(); });
  EXPECT_EQ(owner, nullptr);
}

std::string log;

const UnitList& LowerUnits() {
  static constexpr Unit units[] = {{"1", [] { log += "1"; }, [] { log += "-1"; }},
                                   {"2", [] { log += "2"; }, [] { log += "-2"; }}};
  static const UnitList list(units);
  return list;
}
const UnitList& UpperUnits() {
  static constexpr Unit units[] = {{"3", [] { log += "3"; }, [] { log += "-3"; }}};
  static const UnitList list(units, {&LowerUnits()});
  return list;
}

TEST(Units, RunOnceForAllWhoNeedThem) {
  {
    const UnitRun lower(LowerUnits());
    const UnitRun upper(UpperUnits());
    EXPECT_EQ(log, "123");
  }
  EXPECT_EQ(log, "123-3-2-1");
  { const UnitRun again(UpperUnits()); }
  EXPECT_EQ(log, "123-3-2-1123-3-2-1");
}

}  // namespace
