#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "FoundationUnits.h"
#include "HexText.h"
#include "ObjectLink.h"
#include "SystemVersion.h"
#include "TcxRect.h"
#include "TdxStream.h"
#include "Text.h"
#include "cxClasses.h"
#include "cxGeometry.h"

namespace {

using testing::ElementsAre;

class TA : public TPersistent {
  CLASS(TA, TPersistent)
};
class TB : public TA {
  CLASS(TB, TA)
};
class TC : public TB {
  CLASS(TC, TB)
};
class TD : public TC {
  CLASS(TD, TC)
};
class TX : public TPersistent {
  CLASS(TX, TPersistent)
};
class TY : public TX {
  CLASS(TY, TX)
};

TEST(RegisteredClassList, FindsTheNearestAncestorWhateverTheOrder) {
  const auto list = MakeOwned<TcxRegisteredClassList>();
  list->AddPair(TA::Class(), TX::Class());
  list->AddPair(TC::Class(), TC::Class());
  list->AddPair(TB::Class(), TY::Class());
  EXPECT_EQ(list->PairAt(1).itemClass, TB::Class());
  EXPECT_EQ(list->ClassFor(TA::Class()), TX::Class());
  EXPECT_EQ(list->ClassFor(TB::Class()), TY::Class());
  EXPECT_EQ(list->ClassFor(TD::Class()), TC::Class());
  EXPECT_FALSE(list->ClassFor(TX::Class()));
  list->AddPair(TB::Class(), TB::Class());
  EXPECT_EQ(list->ClassFor(TB::Class()), TB::Class());
  list->RemovePair(TB::Class(), TB::Class());
  EXPECT_EQ(list->ClassFor(TB::Class()), TY::Class());
}

TEST(RegisteredClasses, KeepTheFirstDescriptionAndShowItToTheBar) {
  const auto classes = MakeOwned<TcxRegisteredClasses>();
  classes->RegisterWithDescription(TB::Class(), "beta|more");
  classes->RegisterWithDescription(TB::Class(), "other");
  EXPECT_EQ(classes->ClassCount(), 1);
  EXPECT_EQ(classes->DescriptionAt(0), "beta");
  EXPECT_EQ(classes->FindByClassName("TB"), TB::Class());
  EXPECT_FALSE(classes->FindByClassName("tb"));
}

struct THandler : TObject {
  std::string* log = nullptr;
  TcxEventHandlerCollection* handlers = nullptr;
  THandler* remove = nullptr;
  char name = 0;
  void Handle(TObject*, const void*) {
    *log += name;
    if (remove) handlers->RemoveHandler(remove->Event());
  }
  TcxEventHandler Event() { return TcxEventHandler::Of<&THandler::Handle>(this); }
};

TEST(EventHandlers, MayLeaveWhileTheyAreCalled) {
  std::string log;
  auto handlers = MakeOwned<TcxEventHandlerCollection>();
  std::vector<Owned<THandler>> objects;
  for (const char name : {'a', 'b', 'c', 'd'}) {
    objects.push_back(MakeOwned<THandler>());
    objects.back()->log = &log;
    objects.back()->name = name;
    objects.back()->handlers = handlers.get();
    handlers->AddHandler(objects.back()->Event());
    handlers->AddHandler(objects.back()->Event());
  }
  objects[1]->remove = objects[1].get();  // itself
  objects[2]->remove = objects[0].get();  // an earlier one
  handlers->InvokeAll(nullptr, nullptr);
  EXPECT_EQ(log, "abcd");
  EXPECT_EQ(handlers->Count(), 2);
}

class TNumberItem : public TcxInterfacedCollectionItem {
  CLASS(TNumberItem, TcxInterfacedCollectionItem)
 public:
  int number = 0;
  void SetNumber(int value) {
    number = value;
    Changed(false);
  }
};

struct TSorter : TObject {
  void Compare(TObject*, TCollectionItem* a, TCollectionItem* b, int& result) {
    result = static_cast<TNumberItem*>(a)->number - static_cast<TNumberItem*>(b)->number;
  }
  int changes = 0;
  void Changed(TObject*, TCollectionItem*) { ++changes; }
};

TEST(OwnedInterfacedCollection, SortsWhenTheWholeChanges) {
  const auto collection = MakeOwned<TcxOwnedInterfacedCollection>(nullptr, TNumberItem::Class());
  const auto sorter = MakeOwned<TSorter>();
  const auto numbers = [&] {
    std::vector<int> result;
    for (int i = 0; i < collection->Count(); ++i)
      result.push_back(static_cast<TNumberItem*>(collection->Item(i))->number);
    return result;
  };
  collection->SetSorted(true);
  for (const int n : {3, 1, 2}) static_cast<TNumberItem*>(collection->Add())->number = n;
  EXPECT_THAT(numbers(), ElementsAre(3, 1, 2));
  collection->OnCompare = TcxCollectionCompareEvent::Of<&TSorter::Compare>(sorter.get());
  collection->OnChange = TcxCollectionChangeEvent::Of<&TSorter::Changed>(sorter.get());
  static_cast<TNumberItem*>(collection->Item(0))->SetNumber(9);
  EXPECT_THAT(numbers(), ElementsAre(9, 1, 2));
  collection->BeginUpdate();
  collection->EndUpdate();
  EXPECT_THAT(numbers(), ElementsAre(1, 2, 9));
  EXPECT_EQ(sorter->changes, 2);
}

constexpr ResString kFirst{"cxFirst", "Dönün"};
constexpr ResString kSecond{"cxSecond", "Second"};

TEST(ResourceStrings, AreReplacedByRecordOrText) {
  EXPECT_EQ(ResourceStringText(kFirst), Tr("Dönün"));
  ResourceStringOverrides& overrides = CurrentResourceStringOverrides();
  overrides = {ResourceStringOverrides::Key::Record, {}, {&kSecond, &kFirst}, {"2", "1"}};
  EXPECT_EQ(ResourceStringText(kFirst), "1");
  overrides = {ResourceStringOverrides::Key::Text, {"Second"}, {}, {"2"}};
  EXPECT_EQ(ResourceStringText(kSecond), "2");
  EXPECT_EQ(ResourceStringText(kFirst), Tr("Dönün"));
  FreeResourceStringOverrides();
  EXPECT_EQ(ResourceStringText(kSecond), "Second");
}

TEST(ResourceStrings, AreListedPerProductUntilTheUnitStops) {
  {
    const UnitRun units(FoundationUnits());
    TdxResourceStringsRepository* repository = ResourceStringsRepositoryInstance();
    repository->RegisterProduct("Test", [](TdxProductResourceStrings& product) {
      for (const ResString* s : {&kSecond, &kFirst, &kFirst}) product.AddResString(*s);
    });
    EXPECT_THAT(repository->ProductAt(0).Strings(), ElementsAre(&kFirst, &kSecond));
    repository->UnregisterProduct("Nobody");
    EXPECT_EQ(repository->ProductCount(), 1);
    repository->UnregisterProduct("Test");
    EXPECT_EQ(repository->ProductCount(), 0);
  }
  EXPECT_EQ(ResourceStringsRepositoryInstance(), nullptr);
  StartResourceStrings();
  EXPECT_NE(ResourceStringsRepositoryInstance(), nullptr);
}

TEST(FormatMarker, IsReadOnlyWhereItStands) {
  const struct {
    const char* bytes;
    bool wide;
    int position;
  } cases[] = {
      {"DXUFMTx", true, 6}, {"DXAFMTx", false, 6}, {"ABCDEFGH", false, 0}, {"DXUFM", false, 0}};
  for (const auto& c : cases) {
    const auto stream = MakeOwned<TStringStream>(std::string_view(c.bytes));
    const Owned<TdxStream> tagged(New<TdxStream>(&TdxStream::CreateOnStream, stream.get()));
    EXPECT_EQ(tagged->WideFormat(), c.wide) << c.bytes;
    EXPECT_EQ(tagged->Position(), c.position) << c.bytes;
  }
}

TEST(AutoWidth, SharesEveryPixelAndKeepsMinimums) {
  struct Item {
    int min, width;
    bool fixed = false;
  };
  const struct {
    int available;
    std::vector<Item> items;
    std::vector<int> widths;
  } cases[] = {
      {300, {{20, 100}, {20, 100}, {20, 100}}, {100, 100, 100}},
      {100, {{20, 100}, {20, 100}, {50, 100}}, {25, 25, 50}},
      {100, {{0, 1}, {0, 1}, {0, 1}}, {33, 34, 33}},
      {100, {{0, 150, true}, {10, 50}, {20, 50}}, {150, 10, 20}},
      {100, {{7, 0}, {8, 0}}, {7, 8}},
  };
  for (const auto& c : cases) {
    TcxAutoWidthObject widths;
    widths.AvailableWidth = c.available;
    for (const Item& item : c.items) widths.NewItem() = {item.min, item.width, item.fixed, -1};
    widths.DistributeWidths();
    std::vector<int> result;
    for (int i = 0; i < widths.ItemCount(); ++i) result.push_back(widths.ItemAt(i).ComputedWidth);
    EXPECT_EQ(result, c.widths);
  }
}

class TDesignedForm : public TComponent {
  CLASS(TDesignedForm, TComponent)
 public:
  void Create(TComponent* owner) override {
    Inherited::Create(owner);
    SetDesigning(true);
  }
};

class TReferrer : public TcxComponent {
  CLASS(TReferrer, TcxComponent)
 public:
  std::vector<TComponent*> referred;

 protected:
  void CollectFakeLinks(std::vector<TComponent*>& links) override { links = referred; }
};

TEST(FakeLinks, LeadToTheFirstThreeAsLongAsTheyLive) {
  const auto form = MakeOwned<TDesignedForm>(nullptr);
  std::vector<Owned<TComponent>> others;
  for (int i = 0; i < 5; ++i) others.push_back(MakeOwned<TComponent>());
  auto* referrer = New<TReferrer>(form.get());
  for (const auto& other : others) referrer->referred.push_back(other.get());
  referrer->RefreshFakeLinks();
  EXPECT_EQ(referrer->FakeComponentLink<3>(), others[2].get());
  others[2].reset();
  EXPECT_EQ(referrer->FakeComponentLink<3>(), nullptr);
  referrer->referred.resize(1);
  referrer->RefreshFakeLinks();
  EXPECT_EQ(referrer->FakeComponentLink<1>(), others[0].get());
  EXPECT_EQ(referrer->FakeComponentLink<2>(), nullptr);
}

class TRecentItem : public TcxMRUItem {
  CLASS(TRecentItem, TcxMRUItem)
 public:
  void CreateNamed(char value) { name = value; }
  bool SameItem(TcxMRUItem* item) override { return static_cast<TRecentItem*>(item)->name == name; }
  char name = 0;
};

TEST(MRUItems, PutTheLastUsedFirstAndForgetTheOldest) {
  const auto items = MakeOwned<TcxMRUItems>();
  items->SetMaxCount(3);
  const auto use = [&](std::string_view names) {
    for (const char c : names) items->AddToFront(New<TRecentItem>(&TRecentItem::CreateNamed, c));
    std::string result;
    for (int i = 0; i < items->ItemCount(); ++i)
      result += static_cast<TRecentItem*>(items->ItemAt(i))->name;
    return result;
  };
  EXPECT_EQ(use("CBA"), "ABC");
  EXPECT_EQ(use("D"), "DAB");
  EXPECT_EQ(use("B"), "BDA");
  items->SetMaxCount(-5);
  EXPECT_EQ(items->MaxCount(), 0);
  EXPECT_EQ(use("EF"), "FEBDA");
}

TEST(ComponentNames, PathsNameTheOutermostFirst) {
  const TcxNamedItem grid{nullptr, "Grid"}, view{&grid, "View"}, column{&view, "Column"};
  EXPECT_EQ(GetComponentPath(&column), "Grid.View.Column");
  EXPECT_EQ(GetComponentPath(nullptr), "");
}

class TdxBarScreenTip : public TcxComponentCollectionItem {
  CLASS(TdxBarScreenTip, TcxComponentCollectionItem)
 public:
  static TcxComponentCollection* collection;
  TcxComponentCollection* CollectionOfParent(TComponent*) override { return collection; }
};
TcxComponentCollection* TdxBarScreenTip::collection = nullptr;

struct TChangeLog : TObject {
  std::string log;
  void Changed(TcxComponentCollection*, TcxComponentCollectionItem* item,
               TcxComponentCollectionNotification action) {
    log += std::to_string(static_cast<int>(action)) + (item ? "i " : "* ");
  }
};

TEST(ComponentCollection, ReportsAndNamesItsItems) {
  const auto form = MakeOwned<TComponent>();
  auto* repository = New<TComponent>(form.get());
  repository->SetName("Repository1");
  const Owned<TcxComponentCollection> collection(New<TcxComponentCollection>(
      &TcxComponentCollection::CreateForParent, repository, TdxBarScreenTip::Class()));
  TdxBarScreenTip::collection = collection.get();
  const auto log = MakeOwned<TChangeLog>();
  collection->OnChange = {log.get(), [](TObject* object, auto... args) {
                            static_cast<TChangeLog*>(object)->Changed(args...);
                          }};

  TcxComponentCollectionItem* first = collection->AddItem();
  first->SetName(GenerateUniqueComponentName(form.get(), repository, first, "TdxBar", ""));
  EXPECT_EQ(first->Name(), "Repository1ScreenTip1");
  EXPECT_EQ(first->GetParentComponent(), repository);
  TcxComponentCollectionItem* second = collection->AddItem();
  EXPECT_EQ(GenerateUniqueComponentName(form.get(), repository, second, "TdxBar", ""),
            "Repository1ScreenTip2");
  second->MoveToIndex(0);
  EXPECT_EQ(first->PositionInCollection(), 1);
  RenameSubComponents(
      repository, form.get(), "Tips", [&](int i) { return collection->ItemAt(i); }, 2,
      "Repository1");
  EXPECT_EQ(first->Name(), "TipsScreenTip1");
  Free(second);
  EXPECT_EQ(log->log, "0i 0i 1* 3i ");

  log->log.clear();
  collection->BeginUpdate();
  collection->AddItem();
  collection->EndUpdate(false);
  collection->ClearItems();
  EXPECT_EQ(log->log, "1* ");
}

class TTips : public TcxComponentList {
  CLASS(TTips, TcxComponentList)
 protected:
  ClassRef<TComponent> ItemClassOf() override { return TdxBarScreenTip::Class(); }
};

TEST(ComponentList, DropsTheDeadAndRefusesStrangers) {
  const auto list = MakeOwned<TTips>();
  auto* tip = New<TdxBarScreenTip>();
  const auto stranger = MakeOwned<TComponent>();
  list->Add(tip);
  list->Add(stranger.get());
  EXPECT_EQ(list->Count(), 1);
  Free(tip);
  EXPECT_EQ(list->Count(), 0);
}

TEST(CoreRoutines, RoundAndCut) {
  static_assert(DivRoundUp(7, 2) == 4 && DivRoundUp(6, 2) == 3 && DivRoundUp(-3, 2) == 0);
  static_assert(RangeCenter(-3, 0) == -2 && RangeCenter(3, 0) == 1);
  EXPECT_EQ(BytesToHexText(std::string_view("\x00\xAF", 2)), "00AF");
  EXPECT_EQ(HexTextToBytes("00afx1"), std::string("\x00\xAF", 2));
}

TEST(SystemVersion, FollowsTheReportedSystem) {
  SystemInfo info = System();
  EXPECT_TRUE(IsWinVistaOrLater() && IsWinXPOrLater() && !IsWin7());
  info.majorVersion = 5;
  info.minorVersion = 1;
  const ScopedSystem xp(info);
  EXPECT_TRUE(IsWinXP() && IsWin2KOrLater() && !IsWin2K() && !IsWinVistaOrLater());
}

TEST(SystemVersion, KnowsTheFirstDayOfTheWeek) {
  const ScopedSystem turkish("tr_TR");
  EXPECT_EQ(EffectiveStartOfWeek(), 1);
  const ScopedSystem american("en_US");
  EXPECT_EQ(EffectiveStartOfWeek(), 0);
}

TEST(Geometry, KeepsItsEdges) {
  constexpr TRect ten{0, 0, 10, 10};
  TRect result;
  EXPECT_FALSE(IntersectRect(result, ten, {10, 0, 20, 10}));
  EXPECT_EQ(result, TRect());
  EXPECT_TRUE(IntersectRect(result, ten, {5, 5, 20, 20}));
  EXPECT_EQ(result, (TRect{5, 5, 10, 10}));
  EXPECT_EQ(RectUnionOf(ten, {20, 20, 20, 30}), ten);
  EXPECT_EQ(RectUnionOf({-5, -5, -5, -5}, ten), (TRect{-5, -5, 10, 10}));
  EXPECT_FALSE(PtInRect(ten, {10, 5}));
  EXPECT_TRUE(PtInRect(ten, {0, 0}));
  EXPECT_EQ(RectCenteredBox({0, 0, 11, 11}, 4, 4), (TRect{3, 3, 7, 7}));
  EXPECT_EQ(RectCenteredBox({-11, 0, 0, 10}, 4, 4).Left, -7);
  constexpr TRect hundred{0, 0, 100, 100};
  EXPECT_EQ(RectFittedToProportion(hundred, 2, 1), (TRect{0, 0, 100, 50}));
  EXPECT_EQ(RectFittedToProportion(hundred, 1, 2), (TRect{0, 0, 50, 100}));
  EXPECT_EQ(RectFittedToProportion(hundred, 1, 0), hundred);
}

TEST(Rect, ReportsOnlyChanges) {
  const auto rect = MakeOwned<TcxRect>();
  struct TCounter : TObject {
    int count = 0;
    void Changed(TObject*) { ++count; }
  };
  const auto counter = MakeOwned<TCounter>();
  rect->OnChange = TNotifyEvent::Of<&TCounter::Changed>(counter.get());
  rect->SetLeft(0);
  EXPECT_EQ(counter->count, 0);
  rect->SetRight(5);
  const auto copy = MakeOwned<TcxRect>();
  copy->Assign(rect.get());
  rect->Assign(copy.get());
  EXPECT_EQ(counter->count, 1);
  EXPECT_EQ(copy->Bounds(), (TRect{0, 0, 5, 0}));
}

}  // namespace
