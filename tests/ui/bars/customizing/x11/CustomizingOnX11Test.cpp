#include <atomic>
#include <thread>

#include "BarUnits.h"
#include "CustomizationForm.h"
#include "CustomizingList.h"
#include "Input.h"
#include "TPageControl.h"
#include "TStrings.h"
#include "TTimer.h"
#include "TdxBar.h"
#include "TdxBarButton.h"
#include "TdxBarControl.h"
#include "TdxBarCustomCustomizationForm.h"
#include "TdxBarDesignController.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TestOnX11.h"

namespace {

template <class Control>
Control* Find(TWinControl* parent) {
  for (int i = 0; i < parent->ControlCount(); ++i) {
    auto* control = Cast<TWinControl>(parent->Controls(i));
    if (!control || !control->Visible()) continue;
    if (auto* found = Cast<Control>(control)) return found;
    if (Control* found = Find<Control>(control)) return found;
  }
  return nullptr;
}

// Bars that are customized by real input, on a real X server with a window manager.
class CustomizingOnX11Test : public TestOnX11 {
 protected:
  CustomizingOnX11Test() : TestOnX11(BarUnits()) {
    form = New<TForm>(Application());
    form->SetBounds(10, 40, 350, 300);
    form->Show();
    EXPECT_TRUE(WaitFor([&] { return form->Active(); }));
    manager = New<TdxBarManager>(form);
    bar = manager->Bars()->Add();
    for (const char* caption : {"Open", "Save", "Print"}) {
      items.push_back(New<TdxBarButton>(form));
      items.back()->SetCaption(caption);
      items.back()->SetCategory(0);
    }
    bar->ItemLinks()->AddItem(items[0]);
    bar->ItemLinks()->AddItem(items[1]);
    bar->SetDockingStyle(dsTop);
    bar->SetVisible(true);
  }

  // The program goes on meanwhile.
  void DoInLoops(const std::string& steps) {
    std::atomic<bool> isDone = false;
    std::thread hand([&] {
      Hand(steps);
      isDone = true;
    });
    EXPECT_TRUE(WaitFor([&] { return isDone.load() && !GetCapture(); }));
    hand.join();
  }
  void Drag(TPoint from, TPoint to) {
    DoInLoops(To(from) + "mousedown 1 sleep 0.1 " + To({from.X - 20, from.Y}) + "sleep 0.1 " +
       To(to) + "sleep 0.2 mouseup 1");
  }
  TPoint Middle(TdxBarItem* item) {
    const TRect rect = item->GetLink(0)->ItemRect();
    return bar->Control()->ClientToScreen(
        {(rect.Left + rect.Right) / 2, (rect.Top + rect.Bottom) / 2});
  }

  TForm* form = nullptr;
  TdxBarManager* manager = nullptr;
  TdxBar* bar = nullptr;
  std::vector<TdxBarButton*> items;
};

TEST_F(CustomizingOnX11Test, CommandsAreDraggedAndDeleted) {
  manager->Customizing(true);
  TForm* window = ActiveCustomizationForm();
  window->SetBounds(375, 40, window->Width(), window->Height());
  ASSERT_TRUE(WaitFor([&] { return window->Active(); }));
  auto* pages = Find<TPageControl>(window);
  pages->SetActivePage(pages->Pages(1));
  auto* list = Find<CustomizingList>(window);
  const TRect row = list->ItemRect(list->Items()->IndexOf("Print"));
  Drag(list->ClientToScreen({row.Left + 60, row.Top + 5}), Middle(items[1]));
  ASSERT_EQ(bar->ItemLinks()->Count(), 3);
  EXPECT_EQ(items[2]->LinkCount(), 1);

  // A press on the form leaves the keyboard where it was.
  DoInLoops(To(Middle(items[0])) + "click 1 sleep 0.2");
  EXPECT_TRUE(WaitFor([&] { return window->Active(); }));
  DoInLoops("key Delete sleep 0.1");
  EXPECT_TRUE(WaitFor([&] { return items[0]->LinkCount() == 0; }));
  DoInLoops("key Escape sleep 0.1");
  EXPECT_TRUE(WaitFor([&] { return !ActiveCustomizationForm(); }));
  EXPECT_FALSE(manager->IsCustomizing());
}

// While a command hangs at the mouse, in a loop of its own.
TEST_F(CustomizingOnX11Test, AnythingMayEndDuringADrag) {
  struct TEnder : TObject {
    void End(TObject* timer) {
      static_cast<TTimer*>(timer)->SetEnabled(false);
      wasDragging = GetBarDesignController()->IsDragging();
      end();
    }
    std::function<void()> end;
    bool wasDragging = false;
  };
  const std::function<void()> ends[] = {[&] { ActiveCustomizationForm()->Close(); },
                                        [&] { ObjectLife::End(bar->ItemLinks()->Item(0)->Item()); },
                                        [&] { Free(form); }};
  for (const auto& end : ends) {
    manager->Customizing(true);
    ActiveCustomizationForm()->SetBounds(375, 40, 410, 400);
    Wait();
    const auto ender = MakeOwned<TEnder>();
    ender->end = end;
    const auto timer = MakeOwned<TTimer>(nullptr);
    timer->OnTimer = TNotifyEvent::Of<&TEnder::End>(ender.get());
    timer->SetInterval(500);
    const TPoint from = Middle(bar->ItemLinks()->Item(0)->Item());
    DoInLoops(To(from) + "mousedown 1 sleep 0.1" + To({from.X, from.Y + 100}) + "sleep 0.8" +
              To({from.X, from.Y + 110}) + "sleep 0.1 mouseup 1");
    EXPECT_TRUE(ender->wasDragging);
    EXPECT_FALSE(GetBarDesignController()->IsDragging());
  }
  EXPECT_FALSE(ActiveCustomizationForm());
}

}  // namespace
