#include <gtest/gtest.h>

#include <memory>
#include <optional>
#include <random>

#include "Event.h"
#include "EventLoop.h"
#include "ExpectedExceptions.h"
#include "Guards.h"
#include "Living.h"
#include "LoopMemory.h"
#include "ObjectLink.h"
#include "Rare.h"
#include "Seeds.h"
#include "TCollection.h"
#include "TComponentList.h"
#include "TStrings.h"

namespace {

std::string steps;

class TPart : public TObject {
  CLASS(TPart, TObject)
 public:
  int number;
  std::string text;
  void Create() override {
    steps += "part ";
    number = Kind();
  }
  virtual int Kind() { return 1; }  // a class operation as well

 protected:
  void Destroy() override { steps += "~part" + std::to_string(Kind()) + " "; }
};

class TOtherPart : public TPart {
  CLASS(TOtherPart, TPart)
 public:
  virtual void CreateFailing(int) {
    TPart::Create();
    throw EConvertError("no");
  }
  int Kind() override { return 2; }
};

TEST(Object, FieldsStartAtZeroAndVirtualCallsReachTheFinalClass) {
  steps.clear();
  const TPart* blank = ClassRef<TPart>(TOtherPart::Class()).operator->();
  EXPECT_EQ(blank->number, 0);
  ClassRef<TPart> partClass = TOtherPart::Class();
  EXPECT_EQ(partClass->Kind(), 2);
  TPart* part = partClass.New();
  EXPECT_EQ(part->number, 2);
  EXPECT_EQ(part->ClassName(), "TOtherPart");
  EXPECT_TRUE(part->text.empty());
  EXPECT_TRUE(Is<TPart>(part));
  EXPECT_THROW(As<TComponent>(part), EInvalidCast);
  Free(part);
  EXPECT_EQ(part, nullptr);
  EXPECT_EQ(steps, "part ~part2 ");
}

TEST(Object, AFailedCreateDestroysWhatWasBuilt) {
  steps.clear();
  EXPECT_THROW((void)New<TOtherPart>(&TOtherPart::CreateFailing, 1), EConvertError);
  EXPECT_EQ(steps, "part ~part2 ");
}

class TClicker : public TObject {
  CLASS(TClicker, TObject)
 public:
  TNotifyEvent OnClick;
  int clicking = 0;
  bool survived = false;
  void Click() {
    {
      const ScopedCount guard(clicking);  // resets a field of an object that its handler frees
      OnClick(this);
    }
    if (!IsDying()) survived = true;
  }
};

class THandler : public TObject {
  CLASS(THandler, TObject)
 public:
  TClicker* clicker = nullptr;
  void FreeIt(TObject*) { Free(clicker); }
  void Nothing(TObject*) {}
};

class TRaisingBase : public TObject {
  CLASS(TRaisingBase, TObject)
 protected:
  void Destroy() override {
    steps += "~base ";
    throw EConvertError("base");
  }
  void FreeParts() override { steps += "-base "; }
};
class TRaisingMiddle : public TRaisingBase {
  CLASS(TRaisingMiddle, TRaisingBase)
};
class TRaisingLast : public TRaisingMiddle {
  CLASS(TRaisingLast, TRaisingMiddle)
 protected:
  void Destroy() override {
    steps += "~last ";
    throw EConvertError("last");
  }
  void FreeParts() override { steps += "-last "; }
};

TEST(Object, EndsWithTheStepsOfEachClassWhateverOneRaises) {
  const ExpectedExceptions shown;
  steps.clear();
  ObjectLife::End(New<TRaisingLast>());
  EXPECT_EQ(steps, "~last ~base -base -last ");
  EXPECT_EQ(shown.messages, std::vector<std::string>{"last"});
}

// Ends the owner as soon as one of its components leaves.
class TOwnersEnd : public TComponent {
  CLASS(TOwnersEnd, TComponent)
 public:
  void Notification(TComponent* component, TOperation operation) override {
    Inherited::Notification(component, operation);
    if (operation == opRemove && Owner() && !Owner()->IsDying()) ObjectLife::End(Owner());
  }
};

TEST(Object, OneThatLeavesMayEndItsOwner) {
  auto* owner = New<TComponent>(nullptr);
  (void)New<TOwnersEnd>(owner);
  auto* component = New<TComponent>(owner);
  const ObjectLink left(component);
  owner->RemoveComponent(component);
  EXPECT_FALSE(left);
}

TEST(Living, PassesOverTheDeadAndOutlivesTheirOwner) {
  auto* owner = New<TComponent>(nullptr);
  std::vector<TComponent*> all;
  for (int i = 0; i < 4; ++i) all.push_back(New<TComponent>(owner));
  int seen = 0;
  for (TComponent* component : Living(all)) {
    ++seen;
    if (component == all[0]) ObjectLife::End(all[1]);
    if (component == all[2]) ObjectLife::End(owner);
  }
  EXPECT_EQ(seen, 2);
}

class TReluctant : public TComponent {
  CLASS(TReluctant, TComponent)
 public:
  void BeforeDestruction() override {
    Inherited::BeforeDestruction();
    throw EConvertError("no");
  }
};

TEST(Object, OneThatRaisesAsItGoesLeavesItsOwnerAllTheSame) {
  const auto owner = MakeOwned<TComponent>(nullptr);
  auto* component = New<TReluctant>(owner.get());
  const ExpectedExceptions shown;
  ObjectLife::End(component);
  EXPECT_EQ(shown.messages, std::vector<std::string>{"no"});
  EXPECT_EQ(owner->ComponentCount(), 0);
}

class TAnnounced : public TObject {
  CLASS(TAnnounced, TObject)
 public:
  virtual void CreateFor(TNotifyEvent told) { told(this); }

 protected:
  void Destroy() override { steps += "~announced "; }
};

TEST(Object, WhoHearsOfItsMakingMayFreeItAndRaise) {
  struct Listener : TObject {
    void Refuse(TObject* sender) {
      Free(sender);
      throw EConvertError("no");
    }
  };
  const auto listener = MakeOwned<Listener>();
  steps.clear();
  EXPECT_THROW((void)New<TAnnounced>(&TAnnounced::CreateFor,
                                     TNotifyEvent::Of<&Listener::Refuse>(listener.get())),
               EConvertError);
  EXPECT_EQ(steps, "~announced ");
}

TEST(Object, MayDieInsideItsOwnHandler) {
  const auto handler = MakeOwned<THandler>();
  TClicker* clicker = handler->clicker = New<TClicker>();
  clicker->OnClick = TNotifyEvent::Of<&THandler::FreeIt>(handler.get());
  ObjectLink<TClicker> link(clicker);
  clicker->Click();
  EXPECT_FALSE(link);
  EXPECT_TRUE(clicker->IsDying());  // its memory stays until the next message
  EXPECT_FALSE(clicker->survived);
}

TEST(Object, EventsCompareOnObjectAndFunction) {
  const auto a = MakeOwned<THandler>();
  const auto b = MakeOwned<THandler>();
  const auto nothing = TNotifyEvent::Of<&THandler::Nothing>(a.get());
  EXPECT_EQ(nothing, TNotifyEvent::Of<&THandler::Nothing>(a.get()));
  EXPECT_NE(nothing, TNotifyEvent::Of<&THandler::FreeIt>(a.get()));
  const auto other = TNotifyEvent::Of<&THandler::Nothing>(b.get());
  EXPECT_NE(nothing, other);
  EXPECT_TRUE(nothing.SameFunction(other));
}

TEST(Object, ARareEventMayTakeItselfAwayWhileItRuns) {
  struct Leaver : TObject {
    Rare<TNotifyEvent> OnLeave;
    int calls = 0;
    void Leave(TObject* sender) {
      OnLeave = nullptr;
      ++calls;
      EXPECT_EQ(sender, this);
    }
  };
  const auto leaver = MakeOwned<Leaver>();
  leaver->OnLeave(leaver.get());
  leaver->OnLeave = TNotifyEvent::Of<&Leaver::Leave>(leaver.get());
  const Rare<TNotifyEvent> copy = leaver->OnLeave;
  leaver->OnLeave(leaver.get());
  leaver->OnLeave(leaver.get());
  EXPECT_EQ(leaver->calls, 1);
  EXPECT_FALSE(leaver->OnLeave);
  EXPECT_EQ(copy, TNotifyEvent::Of<&Leaver::Leave>(leaver.get()));
}

class TListener : public TComponent {
  CLASS(TListener, TComponent)
 public:
  int removed = 0;
  TComponent* friendOfMine = nullptr;
  void Notification(TComponent* component, TOperation operation) override {
    Inherited::Notification(component, operation);
    if (operation != opRemove || component != friendOfMine) return;
    ++removed;
    friendOfMine = nullptr;
  }
};

TEST(Component, DeleteIsFree) {
  const auto owner = MakeOwned<TComponent>(nullptr);
  delete New<TComponent>(owner.get());
  EXPECT_EQ(owner->ComponentCount(), 0);
}

class THolder : public TComponent {
  CLASS(THolder, TComponent)
 public:
  std::unique_ptr<TComponent> part;
};

TEST(Component, ASmartPointerMayHoldWhatItsOwnerFrees) {
  for (const bool inLoop : {false, true}) {
    std::optional<LoopMemory> loop;
    if (inLoop) loop.emplace();
    const MessageScope handler;
    auto* holder = New<THolder>(nullptr);
    holder->part.reset(New<TComponent>(holder));
    auto* older = New<TComponent>(holder);
    New<THolder>(holder)->part.reset(older);
    Free(holder);
  }
  const MessageScope memory;
}

// A handler has freed an item, and goes on setting it.
TEST(Component, OneThatHasGoneWatchesNobody) {
  const auto action = MakeOwned<TComponent>(nullptr);
  {
    const MessageScope handler;
    auto* const item = New<TComponent>(nullptr);
    delete item;
    action->FreeNotification(item);
  }
  MessageScope::GiveBack();
}

TEST(Component, EveryWatcherHearsOfADeathOnce) {
  for (const bool siblings : {true, false}) {
    const auto owner = MakeOwned<TComponent>();
    const auto other = MakeOwned<TComponent>();
    auto* listener = New<TListener>(owner.get());
    TComponent* dying = listener->friendOfMine =
        New<TComponent>(siblings ? owner.get() : other.get());
    listener->FreeNotification(dying);
    Free(dying);
    EXPECT_EQ(listener->removed, 1);
  }
}

class TDeaf : public TComponent {
  CLASS(TDeaf, TComponent)
 public:
  void Notification(TComponent*, TOperation operation) override {
    if (operation == opRemove) throw EConvertError("no");
  }
};

TEST(Component, AllHearOfADeathThoughOneOfThemRaises) {
  const ScopedValue showing(EventLoop::Instance().OnException,
                            Event<void()>(nullptr, [](TObject*) {}));
  const auto owner = MakeOwned<TComponent>();
  auto* first = New<TListener>(owner.get());
  (void)New<TDeaf>(owner.get());
  auto* last = New<TListener>(owner.get());
  TComponent* dying = first->friendOfMine = last->friendOfMine = New<TComponent>(owner.get());
  Free(dying);
  EXPECT_EQ(first->removed, 1);
  EXPECT_EQ(last->removed, 1);
}

TEST(Component, NotificationsReachEveryDepthInAnyOrder) {
  const auto owner = MakeOwned<TComponent>();
  auto* panel = New<TComponent>();
  auto* early = New<TListener>(panel);  // before the panel has an owner
  owner->InsertComponent(panel);
  auto* deep = New<TComponent>(New<TComponent>(owner.get()));
  auto* late = New<TListener>(deep);  // after
  std::vector<TComponent*> others;
  for (int i = 0; i < 9; ++i) others.push_back(New<TComponent>(owner.get()));
  for (int i : {4, 0, 8, 5, 3, 1, 7, 2, 6}) {
    early->friendOfMine = late->friendOfMine = others[static_cast<std::size_t>(i)];
    Free(others[static_cast<std::size_t>(i)]);
    EXPECT_EQ(early->friendOfMine, nullptr);
    EXPECT_EQ(late->friendOfMine, nullptr);
  }
  owner->RemoveComponent(panel);
  early->friendOfMine = New<TComponent>(owner.get());
  Free(owner->Components(1));
  EXPECT_NE(early->friendOfMine, nullptr) << "it has gone with its panel";
  Free(panel);
  EXPECT_EQ(owner->ComponentCount(), 1);
}

class RandomComponents : public testing::TestWithParam<unsigned> {};

TEST_P(RandomComponents, IndexesFollowTheOrderOfComingWhoeverLeaves) {
  const auto owner = MakeOwned<TComponent>();
  std::vector<TComponent*> present;
  std::mt19937 random(GetParam());
  for (int step = 0; step < 2000; ++step) {
    const auto any = random() % (present.size() + 1);
    if (present.size() < 5 || random() % 2) {
      present.push_back(New<TListener>(owner.get()));
    } else if (any < present.size()) {
      Free(std::exchange(present[any], nullptr));
      std::erase(present, nullptr);
    }
    ASSERT_EQ(owner->ComponentCount(), std::ssize(present));
    if (random() % 8 || any >= present.size()) continue;  // mostly many leave before one is asked
    ASSERT_EQ(owner->Components(static_cast<int>(any)), present[any]);
    ASSERT_EQ(present[any]->ComponentIndex(), static_cast<int>(any));
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomComponents, Seeds(1));

TEST(Component, NamesAreUniqueWithinTheOwner) {
  const auto owner = MakeOwned<TComponent>();
  auto* first = New<TComponent>(owner.get());
  auto* second = New<TComponent>(owner.get());
  first->SetName("Edit1");
  EXPECT_EQ(owner->FindComponent("EDIT1"), first);
  EXPECT_THROW(second->SetName("edit1"), EComponentError);
  EXPECT_THROW(second->SetName("1edit"), EComponentError);
  EXPECT_EQ(second->Name(), "");
}

TEST(Component, IsFoundAmongManyByItsPresentName) {
  const auto owner = MakeOwned<TComponent>();
  const auto nameOf = [](int i) { return "Item" + std::to_string(i); };
  for (int i = 0; i < 300; ++i) New<TComponent>(owner.get())->SetName(nameOf(i));
  EXPECT_THROW(New<TComponent>(owner.get())->SetName("ITEM7"), EComponentError);
  TComponent* const seventh = owner->FindComponent("item7");
  EXPECT_EQ(seventh, owner->Components(7));
  seventh->SetName("Other");
  EXPECT_EQ(owner->FindComponent("Item7"), nullptr);
  EXPECT_EQ(owner->FindComponent("Other"), seventh);
  // Another owner in between, and one that changes hands.
  const auto second = MakeOwned<TComponent>();
  for (int i = 0; i < 300; ++i) New<TComponent>(second.get())->SetName(nameOf(i));
  const Owned<TComponent> ninth(second->FindComponent("Item9"));
  second->RemoveComponent(ninth.get());
  owner->RemoveComponent(seventh);
  second->InsertComponent(seventh);
  EXPECT_EQ(owner->FindComponent("Other"), nullptr);
  EXPECT_EQ(second->FindComponent("Other"), seventh);
  EXPECT_EQ(second->FindComponent("Item9"), nullptr);
}

TEST(Component, AListForgetsWhatIsFreedElsewhere) {
  const auto list = MakeOwned<TComponentList>();
  auto* component = New<TComponent>();
  auto* stays = New<TComponent>();
  list->Add(component);
  list->Add(stays);
  Free(component);
  ASSERT_EQ(list->Count(), 1);
  EXPECT_EQ(list->Item(0), stays);
}

class TLoudCollection : public TCollection {
  CLASS(TLoudCollection, TCollection)
 public:
  std::string log;
  bool refuses = false;

 protected:
  void Update(TCollectionItem* item) override {
    log += item ? "item " : "all ";
    if (refuses) throw EConvertError("no");
  }
};

TEST(Collection, TellsEachChangeOnceWhenItIsWhole) {
  auto collection = Owned<TLoudCollection>(New<TLoudCollection>());
  collection->Add();
  collection->BeginUpdate();
  collection->Add();
  collection->Insert(0);
  collection->EndUpdate();
  EXPECT_EQ(std::exchange(collection->log, {}), "all all ");
  collection->refuses = true;
  EXPECT_THROW(collection->Add(), EConvertError);
  EXPECT_EQ(collection->Count(), 4);
  collection->refuses = false;
  EXPECT_EQ(collection->Add()->ID(), 4);
  EXPECT_THROW(collection->Insert(9), EListError);
  EXPECT_EQ(collection->Count(), 5);
}

// A handler that empties the list while it is about to change.
struct Emptier : TObject {
  void Changing(TObject* sender) {
    auto* list = static_cast<TStringList*>(sender);
    list->OnChanging = {};
    list->Clear();
  }
};

TEST(Strings, ChangesInsideOnChangingAreSeen) {
  Emptier emptier;
  const auto list = MakeOwned<TStringList>();
  const auto fill = [&] {
    list->SetText("a\nb\nc");
    list->OnChanging = TNotifyEvent::Of<&Emptier::Changing>(&emptier);
  };
  fill();
  EXPECT_THROW(list->Delete(2), EStringListError);
  EXPECT_EQ(list->Count(), 0);
  fill();
  list->Insert(2, "d");
  EXPECT_EQ(list->Text(), "d\r\n");
}

class TStringsLog : public TObject {
  CLASS(TStringsLog, TObject)
 public:
  std::string text;
  void Changing(TObject*) { text += '<'; }
  void Changed(TObject*) { text += '>'; }
};

TEST(Strings, AnUpdateIsOneChange) {
  const auto log = MakeOwned<TStringsLog>();
  const auto list = MakeOwned<TStringList>();
  list->OnChanging = TNotifyEvent::Of<&TStringsLog::Changing>(log.get());
  list->OnChange = TNotifyEvent::Of<&TStringsLog::Changed>(log.get());
  list->Add("b");
  list->SetText("c\r\na\nb\rb");
  list->SetSorted(true);
  EXPECT_EQ(log->text, "<><><>");
  EXPECT_EQ(list->Add("B"), 1);  // there already
  EXPECT_EQ(list->Text(), "a\r\nb\r\nb\r\nc\r\n");
}

TEST(Strings, AListCanBeAddedToItself) {
  const auto list = MakeOwned<TStringList>();
  list->SetText("a\nb");
  list->AddStrings(list.get());
  EXPECT_EQ(list->Text(), "a\r\nb\r\na\r\nb\r\n");
}

// Such as by "Up" on the first line and "Down" on the last one.
TEST(Strings, WhatCantBeMovedStays) {
  const auto list = MakeOwned<TStringList>();
  list->SetText("a\nb\nc");
  EXPECT_THROW(list->Move(0, -1), EStringListError);
  EXPECT_THROW(list->Move(2, 3), EStringListError);
  list->SetSorted(true);
  EXPECT_THROW(list->Move(2, 0), EStringListError);
  EXPECT_EQ(list->Text(), "a\r\nb\r\nc\r\n");
  list->SetSorted(false);
  list->Move(0, 2);
  list->Move(1, 0);
  EXPECT_EQ(list->Text(), "c\r\nb\r\na\r\n");
}

TEST(List, SortStaysInsideWhenTheComparisonContradictsItself) {
  int values[50];
  for (int i = 0; i < 50; ++i) values[i] = (i * 7919) % 50;
  unsigned seed = 1;
  SafeSort(values, 0, 50, [&](int, int) {
    return static_cast<int>((seed = seed * 1103515245 + 12345) >> 16) % 3 - 1;
  });
  SafeSort(values, 0, 50, [](int a, int b) { return a - b; });
  for (int i = 0; i < 50; ++i) EXPECT_EQ(values[i], i);
}

}  // namespace
