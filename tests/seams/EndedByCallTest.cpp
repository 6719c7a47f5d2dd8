#include "ClassRegistry.h"
#include "SeamsTest.h"
#include "TAction.h"
#include "TdxBarControlContainerItem.h"
#include "TdxBarLargeButton.h"

namespace {

class EndedByCallTest : public SeamsTest {
 protected:
  void SetUp() override {
    SeamsTest::SetUp();
    expectErrors = true;
    window = New<TSeamsForm>(&TSeamsForm::CreateNew, Application());
    window->SetBounds(40, 40, 560, 420);
    action = New<TAction>(window.Get());
    action->SetCaption("Do");
    action->SetEnabled(false);
    action->SetVisible(false);
    TSeamsForm::hearsAll = true;
  }
  void TearDown() override {
    TSeamsForm::onEvent = nullptr;
    if (window) Free(window.Get());
    SeamsTest::TearDown();
  }
  // Whoever hears of anything ends the part.
  void Call(ClassRef<TControl> kind, void (*call)(TControl*, TAction*)) {
    TControl* const part = kind.New(window.Get());
    part->SetParent(window.Get());
    window->Follow(part);
    part->OnResize = TNotifyEvent::Of<&TSeamsForm::Hear>(window.Get());
    const ObjectLink link(part);
    TSeamsForm::onEvent = [&](TObject*) {
      if (link) Free(link.Get());
    };
    call(part, action);
    TSeamsForm::onEvent = nullptr;
    if (link) Free(link.Get());
  }

  ObjectLink<TSeamsForm> window;
  ObjectLink<TControl> control;
  TAction* action = nullptr;
};

// Outside of all messages nobody else keeps the memory.
TEST_F(EndedByCallTest, Controls) {
  constexpr void (*calls[])(TControl*, TAction*) = {
      [](TControl* part, TAction*) { part->SetName("Other"); },
      [](TControl* part, TAction*) { part->SetBounds(5, 5, 70, 50); },
      [](TControl* part, TAction*) { part->DblClick(); },
      [](TControl* part, TAction*) { part->Perform(WM_MOUSEWHEEL, MakeLong(0, -120)); },
      [](TControl* part, TAction* action) { part->SetAction(action); }};
  for (const bool isShown : {false, true}) {
    if (isShown) window->Show();
    for (const ClassRef<TPersistent> kind : std::vector(RegisteredClasses())) {
      if (!kind.InheritsFrom(TControl::Class()) || kind.InheritsFrom(TCustomForm::Class()))
        continue;
      SCOPED_TRACE(kind.Name());
      for (const auto call : calls) try {
          Call(kind.As<TControl>(), call);
        } catch (const Exception&) {  // one that has a place of its own
        }
    }
  }
}

TEST_F(EndedByCallTest, Actions) {
  auto* other = New<TAction>(window.Get());
  TSeamsForm::onEvent = [&](TObject*) { Free(other); };
  other->OnChange = TNotifyEvent::Of<&TSeamsForm::Hear>(window.Get());
  other->Assign(action);
  EXPECT_EQ(other, nullptr);
}

TEST_F(EndedByCallTest, ManagersOfBars) {
  window->Fill(TSeamsForm::WithMenu, TSeamsForm::Little);
  window->Show();
  Application()->ProcessMessages();
  for (int i = 0; i < window->ComponentCount(); ++i)
    if (auto* control = Cast<TControl>(window->Components(i)))
      control->OnResize = TNotifyEvent::Of<&TSeamsForm::Hear>(window.Get());
  TSeamsForm::onEvent = [&](TObject*) {
    if (window) Free(window.Get());
  };
  const auto font = MakeOwned<TFont>();
  font->SetName("DejaVu Serif");
  font->SetHeight(-30);
  window->Manager()->SetFont(font.get());
  EXPECT_FALSE(window);
}

TEST_F(EndedByCallTest, ItemsOfBars) {
  window->Fill(TSeamsForm::WithMenu, TSeamsForm::Little);
  window->Show();
  Application()->ProcessMessages();
  auto* item = window->Find<TdxBarLargeButton>();
  auto* other = New<TdxBarLargeButton>(window.Get());
  other->SetCaption("Other");
  other->SetEnabled(false);
  other->SetVisible(ivNever);
  window->Manager()->OnItemLinkChange = {
      nullptr, [](TObject*, auto... args) { TSeamsForm::onEvent(nullptr); }};
  TSeamsForm::onEvent = [&](TObject*) {
    if (window) Free(window.Get());
  };
  item->Assign(other);
  EXPECT_FALSE(window);
}

TEST_F(EndedByCallTest, Bars) {
  window->Fill(TSeamsForm::WithMenu, TSeamsForm::Little);
  window->Show();
  Application()->ProcessMessages();
  TdxBars* bars = window->Manager()->Bars();
  window->Manager()->OnBarDockingStyleChange = {
      nullptr, [](TObject*, auto...) { TSeamsForm::onEvent(nullptr); }};
  TSeamsForm::onEvent = [&](TObject*) {
    if (window) Free(window.Get());
  };
  bars->Item(1)->Assign(bars->Item(3));
  EXPECT_FALSE(window);
}

// Whoever hears of the first new link takes the others away.
TEST_F(EndedByCallTest, ListsThatAreCopied) {
  TSeamsForm::hearsAll = false;
  window->Fill(TSeamsForm::WithMenu, TSeamsForm::Little);
  TdxBars* bars = window->Manager()->Bars();
  window->Manager()->OnItemLinkAdd = {nullptr,
                                      [](TObject*, auto...) { TSeamsForm::onEvent(nullptr); }};
  TSeamsForm::onEvent = [&](TObject*) { bars->Item(2)->ItemLinks()->Clear(); };
  EXPECT_NO_THROW(bars->Item(1)->ItemLinks()->Assign(bars->Item(2)->ItemLinks()));
  EXPECT_EQ(bars->Item(1)->ItemLinks()->Count(), 1);
}

TEST_F(EndedByCallTest, ControlsOnBars) {
  window->Fill(TSeamsForm::WithMenu, TSeamsForm::Little);
  auto* item = window->Find<TdxBarControlContainerItem>();
  control = item->Control();
  control->OnResize = TNotifyEvent::Of<&TSeamsForm::Hear>(window.Get());
  TSeamsForm::onEvent = [this](TObject* sender) {
    if (sender == control.Get()) Free(control.Get());
  };
  window->Show();
  Application()->ProcessMessages();
  EXPECT_FALSE(control);
}

}  // namespace
