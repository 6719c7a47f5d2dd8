#include <gtest/gtest.h>

#include "ControlUnits.h"
#include "Desktop.h"
#include "FoundationUnits.h"
#include "Input.h"
#include "Seeds.h"
#include "TPanel.h"
#include "TcxPageControl.h"
#include "TestOnX11.h"
#include "UiControlUnits.h"

namespace {

// Panels and a form are dragged between two page controls and out of them, on a real desktop.
class PagesOnX11Test : public TestOnX11 {
 protected:
  PagesOnX11Test() : TestOnX11(UiControlUnits()) {
    form = New<TForm>(Application());
    form->SetBounds(10, 40, 500, 250);
    for (int n = 0; n < 2; ++n) {
      sites[n] = New<TcxPageControl>(form);
      sites[n]->SetBounds(10 + n * 240, 10, 230, 200);
      sites[n]->LookAndFeel()->SetNativeStyle(true);
      sites[n]->SetParent(form);
      sites[n]->SetDockSite(true);
    }
    sites[1]->SetMultiLine(true);
    form->Show();
    Wait();
    for (int n = 0; n < 4; ++n) {
      TWinControl* guest = n > 0 ? static_cast<TWinControl*>(New<TPanel>(form)) : New<TForm>(form);
      guest->SetBounds(550, 40 + n * 60, 100, 50);
      guest->SetDragKind(dkDock);
      guest->SetDragMode(dmAutomatic);
      guest->Show();
      guest->ManualDock(sites[n % 2]);
      guest->SetCaption("Guest " + std::to_string(n));
      guests[n] = guest;
    }
    Wait();
  }

  void Drag(TPoint from, TPoint to) {
    Do(To(from) + "mousedown 1");
    Do(To({(from.X + to.X) / 2, (from.Y + to.Y) / 2}));
    Do(To(to));
    Do("mouseup 1");
  }
  TPoint Tab(TcxPageControl* site, int i) {
    const TRect tab = site->VisibleTabBounds(i);
    return site->ClientToScreen({(tab.Left + tab.Right) / 2, (tab.Top + tab.Bottom) / 2});
  }
  TPoint Middle(TControl* control) {
    return control->ClientToScreen({control->Width() / 2, control->Height() / 2});
  }
  // A window's title ends with the cross that closes it.
  bool IsOnCross(TPoint place, TWinControl* window) {
    const TPoint corner = window->ClientToScreen({window->ClientWidth(), 0});
    return !window->HostDockSite() && PtInRect(Bounds(corner.X - 20, corner.Y - 20, 20, 20), place);
  }
  // Whose guest each one is.
  std::string Sites() {
    std::string state;
    for (TWinControl* guest : guests)
      state += guest->HostDockSite() == sites[0]   ? "0"
               : guest->HostDockSite() == sites[1] ? "1"
                                                   : "-";
    return state;
  }

  TForm* form = nullptr;
  TcxPageControl* sites[2] = {};
  TWinControl* guests[4] = {};
};

TEST_F(PagesOnX11Test, TabsAreDraggedOutAndBack) {
  EXPECT_EQ(Sites(), "0101");
  Drag(Tab(sites[0], 0), {600, 400});
  EXPECT_EQ(Sites(), "-101");
  EXPECT_TRUE(IsWindowVisible(guests[0]->Handle()));
  Drag(Tab(sites[1], 1), {300, 450});
  EXPECT_EQ(Sites(), "-10-");
  Drag(Middle(guests[3]), Middle(sites[0]));
  EXPECT_EQ(Sites(), "-100");
  Drag(Tab(sites[0], 0), Middle(sites[1]));
  EXPECT_EQ(Sites(), "-110");
}

class PageHandsTest : public PagesOnX11Test, public testing::WithParamInterface<unsigned> {};

TEST_P(PageHandsTest, LeaveEveryGuestInSight) {
  Dice random(GetParam());
  const auto place = [&]() -> TPoint {
    TcxPageControl* site = sites[random(2)];
    switch (random(4)) {
      case 0:
        return {random(800), random(600)};
      case 1:
        return Middle(site);
      case 2:
        if (site->VisibleCount() > 0) return Tab(site, random(site->VisibleCount()));
        return Middle(site);
      default:
        return guests[random(4)]->Showing() ? Middle(guests[random(4)]) : TPoint{400, 500};
    }
  };
  for (int step = 0; step < 60; ++step) {
    if (GetParam() % 3 == 0 && random(8) == 0) sites[random(2)]->SetStyle(random(4));
    const TPoint from = place(), to = place();
    const int deed = random(8);
    std::vector<TWinControl*> closing = {form, guests[0], guests[1], guests[2], guests[3]};
    std::erase_if(closing, [&](TWinControl* window) { return !IsOnCross(from, window); });
    if (deed < 5)
      Drag(from, to);
    else if (deed == 5)
      Do(To(from) + "click --repeat 2 --delay 30 1");
    else if (deed == 6)
      Do(To(from) + "click 1");
    else
      Do(To(from) + "mousedown 1 " + To(to) + "key Escape mouseup 1");
    // Who has closed one opens it again.
    for (TWinControl* window : closing) window->Show();
    if (!closing.empty()) Wait();
    std::string log = "step " + std::to_string(step) + " deed " + std::to_string(deed) + " " +
                      std::to_string(from.X) + "," + std::to_string(from.Y) + " to " +
                      std::to_string(to.X) + "," + std::to_string(to.Y) + " " + Sites();
    ASSERT_FALSE(GetCapture()) << log;
    int docked = 0;
    for (TWinControl* guest : guests) {
      ASSERT_TRUE(guest->Visible()) << log;
      docked += guest->HostDockSite() != nullptr;
      auto* page = Cast<TcxTabSheet>(guest->Parent());
      ASSERT_EQ(page != nullptr, guest->HostDockSite() != nullptr) << log;
      ASSERT_TRUE(page || IsWindowVisible(guest->Handle())) << log;
      if (page && page->PageControl()->ActivePage() == page) {
        ASSERT_TRUE(IsWindowVisible(guest->Handle())) << log;
        ASSERT_EQ(guest->BoundsRect(), page->ClientRect()) << log;
      }
    }
    ASSERT_EQ(sites[0]->PageCount() + sites[1]->PageCount(), docked) << log;
    for (TcxPageControl* site : sites)
      ASSERT_TRUE(site->PageCount() == 0 || site->ActivePage()) << log;
  }
}
INSTANTIATE_TEST_SUITE_P(Steps, PageHandsTest, Seeds(2));

TEST_F(PagesOnX11Test, AFormKeepsItsPlaceThroughNewWindows) {
  const auto is = [&](const TRect& place, TWindowState state) {
    return [=, this] { return form->BoundsRect() == place && form->WindowState() == state; };
  };
  const TRect normal = form->BoundsRect();
  form->SetBorderIcons({biSystemMenu});
  EXPECT_TRUE(WaitFor(is(normal, wsNormal)));
  form->SetWindowState(wsMaximized);
  EXPECT_TRUE(WaitFor([&] { return form->Width() > 700; }));
  Wait();
  const TRect all = form->BoundsRect();
  form->SetBorderIcons({biSystemMenu, biMinimize, biMaximize});
  Wait();
  EXPECT_TRUE(WaitFor(is(all, wsMaximized))) << form->Width() << " " << form->WindowState();
  form->Hide();  // as into the panel beside the clock
  Wait();
  form->Show();
  Wait();
  form->SetWindowState(wsNormal);
  EXPECT_TRUE(WaitFor(is(normal, wsNormal)))
      << form->Left() << " " << form->Top() << " " << form->Width() << " " << form->Height();
  form->SetWindowState(wsMinimized);
  Wait();
  EXPECT_EQ(form->WindowState(), wsMinimized);
  form->SetFormStyle(fsStayOnTop);
  Wait();
  EXPECT_EQ(form->WindowState(), wsMinimized);
  const TRect other = Bounds(100, 80, 520, 260);
  form->SetBoundsRect(other);
  Wait();
  form->SetWindowState(wsNormal);
  EXPECT_TRUE(WaitFor(is(other, wsNormal)))
      << form->Left() << " " << form->Top() << " " << form->Width() << " " << form->Height();
  auto* next = New<TForm>(Application());
  next->SetBounds(50, 60, 300, 200);
  next->SetWindowState(wsMaximized);
  next->Show();
  EXPECT_TRUE(WaitFor([&] { return next->Width() > 700 && next->WindowState() == wsMaximized; }));
  next->SetWindowState(wsNormal);
  EXPECT_TRUE(WaitFor([&] { return next->Width() < 310; })) << next->Width();
}

}  // namespace
