
#include "Input.h"
#include "Seeds.h"
#include "TCustomEdit.h"
#include "TabsFixture.h"

namespace {

// Random steps, while every handler does random things itself: it changes, frees or fails.
class PagesHandlersTest : public TabsFixture, public testing::WithParamInterface<unsigned> {
 protected:
  void SetUp() override {
    TabsFixture::SetUp();
    expectErrors = true;
    random.seed(GetParam());
    watcher->Act = [this] { Meddle(); };
  }

  void MakeControl(int n) {
    auto* made = New<TcxPageControl>(form);
    controls[n] = made;
    made->SetBounds(10 + n * 240, 10, 230, 250);
    made->LookAndFeel()->SetNativeStyle(true);
    made->SetStyle(random(10));
    made->SetOptions(made->Options() + TcxPCOptions{pcoCloseButton});
    made->SetParent(form);
    made->OnChange = TNotifyEvent::Of<&TWatcher::Changed>(watcher);
    made->OnPageChanging = TcxPageChangingEvent::Of<&TWatcher::ChangingPage>(watcher);
    made->OnResize = TNotifyEvent::Of<&TWatcher::Changed>(watcher);
  }
  void AddPage(TcxPageControl* to) {
    auto* page = New<TcxTabSheet>(form);
    page->SetCaption("Page " + std::to_string(++number));
    page->OnShow = page->OnHide = page->OnResize = TNotifyEvent::Of<&TWatcher::Changed>(watcher);
    auto* edit = New<TEdit>(page);
    edit->SetParent(page);
    edit->OnEnter = edit->OnExit = TNotifyEvent::Of<&TWatcher::Changed>(watcher);
    page->SetPageControl(to);
  }
  TcxTabSheet* AnyPage(TcxPageControl* control) {
    return control->PageCount() == 0 ? nullptr : control->Pages(random(control->PageCount()));
  }

  void Act(int deed) {
    const int n = random(2);
    TcxPageControl* control = controls[n].Get();
    if (!control || control->IsDying()) return;
    TcxTabSheet* page = AnyPage(control);
    if (!page) return deed < 8 ? AddPage(control) : void();
    switch (deed) {
      case 0:
        return AddPage(control);
      case 1:
        return ObjectLife::End(page);
      case 2:
        return page->SetPageIndex(random(control->PageCount()));
      case 3:
        if (controls[1 - n]) page->SetPageControl(controls[1 - n].Get());
        return;
      case 4:
        return page->SetTabVisible(!page->TabVisible());
      case 5:
        return page->SetEnabled(!page->Enabled());
      case 6:
        return control->SetActivePage(page);
      case 7:
        return control->SetTabPosition(static_cast<TcxTabPosition>(random(4)));
      case 8:
        return control->SetMultiLine(!control->MultiLine());
      case 9:
        return control->SetScrollOpposite(!control->ScrollOpposite());
      case 10:
        if (page->Showing() && page->ControlCount() > 0)
          static_cast<TWinControl*>(page->Controls(0))->SetFocus();
        return;
      case 11:
        return control->SetActivePage(nullptr);
      default:
        if (random(4) == 0) ObjectLife::End(control);
    }
  }
  // Mouse and keys, mostly around the tabs.
  void Use() {
    const TcxPageControl* control = controls[random(2)].Get();
    if (!control) return;
    log += " use";
    const TPoint origin = form->ClientOrigin();
    const TPoint place{origin.X + control->Left() + random(control->Width()),
                       origin.Y + control->Top() + random(random(2) == 0 ? 20 : control->Height())};
    constexpr int keys[] = {VK_LEFT, VK_RIGHT, VK_HOME, VK_END, VK_RETURN, VK_SPACE, VK_TAB};
    switch (random(7)) {
      case 0:
        display().MoveMouse(place);
        return display().PressButton();
      case 1:
        return display().ReleaseButton();
      case 2:
        return display().MoveMouse(place);
      case 3:
        display().MoveMouse(place);
        return display().Wheel(random(2) == 0 ? 120 : -120);
      case 4:
        display().HoldKeys({.control = true});
        display().TypeKey(VK_TAB);
        return display().HoldKeys({});
      case 5:
        return display().Click(place);
      default:
        return display().TypeKey(keys[random(7)]);
    }
  }
  void Meddle() {
    if (!meddles || depth > 2 || random(4) != 0) return;
    ++depth;
    const int deed = random(16);
    log += " [" + std::to_string(deed);
    try {
      if (deed > 12) throw Exception("Failed");
      Act(deed);
    } catch (...) {
      --depth;
      log += "!]";
      throw;
    }
    log += "]";
    --depth;
  }

  void Check(TcxPageControl* control) {
    ASSERT_EQ(control->PageCount(), control->Tabs()->Count());
    const TcxTabSheet* active = control->ActivePage();
    EXPECT_EQ(control->TabIndex(), active && active->TabVisible() ? active->PageIndex() : -1);
    for (int i = 0; i < control->PageCount(); ++i) {
      TcxTabSheet* page = control->Pages(i);
      const TcxTab* tab = control->Tabs()->Tabs(i);
      ASSERT_EQ(page->Tab(), tab);
      EXPECT_EQ(page->PageControl(), control);
      EXPECT_EQ(page->Parent(), control);
      EXPECT_EQ(page->Visible(), page == active) << page->Caption();
      EXPECT_EQ(page->Caption(), tab->Caption());
      EXPECT_EQ(page->Enabled(), tab->Enabled()) << page->Caption();
      EXPECT_EQ(page->TabVisible(), tab->Visible()) << page->Caption();
      if (page == active) {
        EXPECT_EQ(page->BoundsRect(), control->GetDisplayRect());
      }
    }
  }

  Dice random;
  ObjectLink<TcxPageControl> controls[2];
  std::string log;
  int number = 0;
  int depth = 0;
  bool meddles = true;
};

TEST_P(PagesHandlersTest, LeavePagesAndTabsTogether) {
  for (int step = 0; step < 300; ++step) {
    for (int n = 0; n < 2; ++n)
      if (!controls[n]) MakeControl(n);
    const int deed = random(14);
    log = std::to_string(deed);
    try {
      random(2) == 0 ? Act(deed) : Use();
    } catch (const Exception& e) {
      log += std::string(" failed ") + e.what();
    }
    Application()->ProcessMessages();
    for (const auto& control : controls)
      if (control) Check(control.Get());
    if (HasFailure()) FAIL() << step << ": " << log;
  }
  meddles = false;
}
INSTANTIATE_TEST_SUITE_P(Steps, PagesHandlersTest, Seeds(10));

}  // namespace
