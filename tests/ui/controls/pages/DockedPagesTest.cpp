
#include "Guards.h"
#include "Seeds.h"
#include "TCustomForm.h"
#include "TPanel.h"
#include "TabsFixture.h"

namespace {

// Random docking between two page controls, while handlers dock, free and fail themselves.
class DockedPagesTest : public TabsFixture, public testing::WithParamInterface<unsigned> {
 protected:
  void SetUp() override {
    TabsFixture::SetUp();
    expectErrors = true;
    random.seed(GetParam());
    watcher->Act = [this] { Meddle(); };
  }
  void TearDown() override {
    watcher->Act = [] {};
    TabsFixture::TearDown();
  }

  void MakeSite(int n) {
    auto* made = New<TcxPageControl>(form);
    made->SetBounds(10 + n * 240, 10, 230, 250);
    made->LookAndFeel()->SetNativeStyle(true);
    made->SetParent(form);
    made->SetDockSite(true);
    made->OnChange = TNotifyEvent::Of<&TWatcher::Changed>(watcher);
    sites[n] = made;
  }
  // Panels, and a form.
  void MakeGuest(int n) {
    TWinControl* made = n > 0 ? static_cast<TWinControl*>(New<TPanel>(form)) : New<TForm>(form);
    made->SetBounds(600, n * 60, 100, 50);
    made->SetDragKind(dkDock);
    made->SetDragMode(dmAutomatic);
    if (n > 0) made->SetParent(form);
    made->Show();
    guests[n] = made;
  }

  void Act(int deed) {
    const int n = random(2);
    TcxPageControl* site = sites[n].Get();
    TControl* guest = guests[random(4)].Get();
    if (!site || !guest || site->IsDying() || guest->IsDying()) return;
    TcxTabSheet* page = site->PageCount() == 0 ? nullptr : site->Pages(random(site->PageCount()));
    switch (deed) {
      default:
        guest->ManualDock(site);
        return;
      case 1:
        guest->ManualFloat(Bounds(600, 400, 80, 60));
        return;
      case 2:
        return guest->SetParent(Is<TForm>(guest) ? nullptr : form);
      case 3:
        return ObjectLife::End(guest);
      case 4:
        return ObjectLife::End(page);
      case 5:
        if (page && depth == 0 && sites[1 - n]) page->SetPageControl(sites[1 - n].Get());
        return;
      case 6:
        return guest->SetVisible(!guest->Visible());
      case 7:
        return site->SetActivePage(page);
      case 8:
        if (depth == 0) ObjectLife::End(site);
    }
  }
  void Meddle() {
    if (depth > 1 || random(4) != 0) return;
    const ScopedCount deeper(depth);
    if (random(6) == 0) throw Exception("Failed");
    Act(random(12));
  }
  // By the tabs.
  void DragSomething() {
    const TPoint corner = sites[random(2)]->ClientOrigin();
    Drag({corner.X + random(200), corner.Y + random(18)}, {random(800), random(600)});
  }

  Dice random;
  ObjectLink<TcxPageControl> sites[2];
  ObjectLink<TControl> guests[4];
  int depth = 0;
};

TEST_P(DockedPagesTest, ComeAndGoWithTheirGuests) {
  for (int step = 0; step < 150; ++step) {
    for (int n = 0; n < 2; ++n)
      if (!sites[n]) MakeSite(n);
    for (int n = 0; n < 4; ++n)
      if (!guests[n]) MakeGuest(n);
    const int deed = random(16);
    try {
      deed < 13 ? Act(deed) : DragSomething();
    } catch (const Exception&) {
    }
    Application()->ProcessMessages();
    for (const auto& site : sites) {
      if (!site) continue;
      for (int i = 0; i < site->PageCount(); ++i)
        ASSERT_EQ(site->Pages(i)->ControlCount(), 1) << "step " << step << ", deed " << deed;
      ASSERT_EQ(site->DockClientCount(), site->PageCount()) << "step " << step << ", deed " << deed;
    }
  }
}
INSTANTIATE_TEST_SUITE_P(Steps, DockedPagesTest, Seeds(10));

}  // namespace
