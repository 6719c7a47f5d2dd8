
#include "CustomizingTest.h"
#include "Keys.h"
#include "Seeds.h"
#include "TdxBarDesignController.h"

namespace {

// Hands that know nothing press, drag and type anywhere. Whatever waits for them gets a release and
// an Esc in the end. Every other time the form is being designed.
class RandomCustomizingTest : public CustomizingTest, public testing::WithParamInterface<unsigned> {
 protected:
  bool IsDesigned() const { return GetParam() % 2 == 1; }
  void SetUp() override {
    struct Designer : TComponent {
      static void Open(TComponent* component) { (component->*&Designer::SetDesigning)(true); }
    };
    CustomizingTest::SetUp();
    if (IsDesigned()) Designer::Open(form);
  }
  // As a rule on a command, on a bar or in the list.
  TPoint AnyPlace() {
    TdxBarItem* item =
        manager->ItemCount() > 0 ? manager->Item(random(manager->ItemCount())) : nullptr;
    TdxBarItemControl* control = item && item->LinkCount() > 0 ? ControlOf(item) : nullptr;
    if (random(3) > 0 && control && !control->Bounds().IsEmpty())
      return random(2) ? Before(item) : Behind(item);
    if (auto* list =
            ActiveCustomizationForm() ? Find<CustomizingList>(ActiveCustomizationForm()) : nullptr;
        list && random(2))
      return list->ClientToScreen({10 + random(100), 5 + random(110)});
    return {100 + random(850), 60 + random(random(2) ? 90 : 400)};
  }
  // When something waits, if it does so in this step.
  void Later(std::function<void()> action) {
    display().WhenIdle([=, this, now = step] {
      if (step == now) action();
    });
  }
  void Step() {
    ++step;
    display().Advance(700);
    if (IsDesigned() && ActiveCustomizationForm() && random(12) == 0) {
      window = ActiveCustomizationForm();
      return ClickTab(random(5));
    }
    const TPoint place = AnyPlace();
    const bool selectsSeveral = IsDesigned() && random(2);
    if (selectsSeveral) display().PressKey(VK_SHIFT);
    Act(place);
    if (selectsSeveral) display().ReleaseKey(VK_SHIFT);
  }
  void Act(TPoint place) {
    switch (random(8)) {
      case 0:
        return display().Click(place);
      case 1:
        return display().Click(place, 2);
      case 2:
        return display().DoubleClick(place);
      case 3: {
        constexpr int keys[] = {VK_DELETE, VK_RETURN, VK_DOWN, VK_TAB, VK_SPACE, VK_INSERT, 'N'};
        return display().TypeKey(keys[random(static_cast<int>(std::size(keys)))]);
      }
      default: {
        display().MoveMouse(place);
        display().PressButton();
        for (int i = random(3); i >= 0; --i) {
          const TPoint next = AnyPlace();
          Later([=, this] { display().MoveMouse(next); });
        }
        Later([this] { display().ReleaseButton(); });
      }
    }
  }
  Dice random;
  int step = 0;
};

TEST_P(RandomCustomizingTest, HarmNothing) {
  random.seed(GetParam());
  AddBar("Other");
  ObjectLink bar(tools);
  for (int i = 0; i < 150; ++i) {
    if (!ActiveCustomizationForm() && random(3) == 0) {
      manager->Customizing(true);
      ActiveCustomizationForm()->SetBounds(540, 60, 410, 400);
    }
    // Much is dropped beside the bars, and they are hidden.
    if (!bar) bar = AddBar("Tools");
    bar->SetVisible(true);
    while (manager->ItemCount() < 3) New<TdxBarButton>(form)->SetCaption("New");
    for (int item = 0; bar->ItemLinks()->Count() < 3; ++item)
      bar->ItemLinks()->AddItem(manager->Item(item));
    Step();
    Later([this] { display().ReleaseButton(); });
    // A modal window may have opened, and Esc answers no question.
    for (const int key : {VK_ESCAPE, VK_ESCAPE, VK_ESCAPE, VK_RETURN, VK_ESCAPE})
      Later([=, this] { display().TypeKey(key); });
    Application()->ProcessMessages();
    display().ReleaseButton();
    Application()->ProcessMessages();
    ASSERT_FALSE(GetBarDesignController()->IsDragging());
  }
  manager->Customizing(false);
  for (int i = 0; i < manager->Bars()->ItemCount(); ++i) {
    TdxBar* bar = manager->Bars()->Item(i);
    for (int link = 0; link < bar->ItemLinks()->Count(); ++link)
      EXPECT_TRUE(bar->ItemLinks()->Item(link)->Item());
  }
}

INSTANTIATE_TEST_SUITE_P(Hands, RandomCustomizingTest, Seeds(4));

}  // namespace
