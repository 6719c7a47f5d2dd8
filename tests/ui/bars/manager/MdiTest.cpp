#include "BarLayoutStorage.h"
#include "BarMdiMerging.h"
#include "BarsTest.h"
#include "MenuButtons.h"
#include "MessageLoop.h"
#include "TMemIniFile.h"
#include "TdxBarMergeData.h"
#include "WindowApi.h"
#include "WindowPainting.h"

namespace {

// Stands for the area of a form in which its child windows lie.
class TClientArea : public TCustomControl {
  CLASS(TClientArea, TCustomControl)
 public:
  HWND active;

 protected:
  void CreateParams(TCreateParams& params) override {
    Inherited::CreateParams(params);
    params.WinClassName = "MDIClient";
  }
  void Dispatch(TMessage& message) override {
    if (message.Msg != WM_MDIGETACTIVE) return Inherited::Dispatch(message);
    message.Result = static_cast<LRESULT>(active.Value());
  }
};

// A child window with a manager of its own.
class TChildWindow : public TCustomControl {
  CLASS(TChildWindow, TCustomControl)
 public:
  std::vector<WPARAM> commands;

 protected:
  void CreateParams(TCreateParams& params) override {
    Inherited::CreateParams(params);
    params.Style |= WS_SYSMENU | WS_MAXIMIZEBOX;
  }
  void Dispatch(TMessage& message) override {
    if (message.Msg != WM_SYSCOMMAND) return Inherited::Dispatch(message);
    commands.push_back(message.WParam);
  }
};

class MdiTest : public BarsTest {
 protected:
  void SetUp() override {
    BarsTest::SetUp();
    menu = manager->AddToolBar(true);
    Add<TdxBarSubItem>(menu, "&File");
    area = New<TClientArea>(form);
    area->SetParent(form);
    area->SetBounds(0, 60, 400, 240);
    child = New<TChildWindow>(form);
    child->SetParent(area);
    child->SetBounds(10, 10, 200, 100);
    childManager = New<TdxBarManager>(child);
    childMenu = childManager->AddToolBar(true);
    Add<TdxBarSubItem>(childMenu, "&Plot");
    Application()->ProcessMessages();
  }
  std::string Menu() {
    std::string text;
    for (int i = 0; i < menu->ItemLinks()->VisibleItemCount(); ++i)
      text += menu->ItemLinks()->VisibleItem(i)->Caption() + " ";
    return text;
  }
  std::string MenuAfter(HWND active, bool maximized) {
    area->active = active;
    const std::uint32_t style = GetWindowStyle(child->WindowHandle());
    SetWindowStyle(child->WindowHandle(),
                   maximized ? style | WS_MAXIMIZE : style & ~std::uint32_t{WS_MAXIMIZE});
    SendMessage(child->WindowHandle(), WM_CHILDACTIVATE);
    Application()->ProcessMessages();
    return Menu();
  }

  TdxBar* menu = nullptr;
  TdxBar* childMenu = nullptr;
  TClientArea* area = nullptr;
  TChildWindow* child = nullptr;
  TdxBarManager* childManager = nullptr;
};

TEST_F(MdiTest, AMaximizedChildJoinsTheMenu) {
  EXPECT_EQ(MenuAfter(child->WindowHandle(), false), "&File ");
  EXPECT_EQ(MenuAfter(child->WindowHandle(), true), " &File &Plot ");
  EXPECT_FALSE(childMenu->Visible());
  TdxBarItem* system = menu->ItemLinks()->Item(0)->Item();
  Click(system);
  Press("r");
  EXPECT_EQ(child->commands, std::vector<WPARAM>{SC_RESTORE});
  manager->MdiMerging().Command(mbClose);
  EXPECT_EQ(child->commands, (std::vector<WPARAM>{SC_RESTORE, SC_CLOSE}));
  // Its buttons are at the other end of the menu.
  const TRect button = menu->Control()->Buttons().RectOf(mbRestore);
  EXPECT_GT(button.Left, menu->ItemLinks()->Item(2)->ItemRect().Right);
  ClickAt(menu->Control()->ClientToScreen({button.Left + 5, button.Top + 5}));
  EXPECT_EQ(child->commands.size(), 3u);
  EXPECT_EQ(child->commands.back(), SC_RESTORE);
  EXPECT_EQ(MenuAfter(child->WindowHandle(), false), "&File ");
  EXPECT_TRUE(childMenu->Visible());
  EXPECT_EQ(MenuAfter(child->WindowHandle(), true), " &File &Plot ");
  // A layout of its own that it loads meanwhile leaves it its menu.
  const auto file = MakeOwned<TMemIniFile>();
  childManager->Storage().Save({file.get(), "Child.", skIniFile});
  childManager->Storage().Load({file.get(), "Child.", skIniFile});
  EXPECT_EQ(MenuAfter(child->WindowHandle(), false), "&File ");
  EXPECT_TRUE(childMenu->Visible());
  Free(child);
  Application()->ProcessMessages();
  EXPECT_EQ(Menu(), "&File ");
}

TEST_F(MdiTest, ADoubleClickOnItsIconClosesAChild) {
  MenuAfter(child->WindowHandle(), true);
  display().DoubleClick(Middle(menu->ItemLinks()->Item(0)->Item()));
  Application()->ProcessMessages();
  EXPECT_EQ(child->commands, std::vector<WPARAM>{SC_CLOSE});
}

TEST_F(MdiTest, BarsOfAChildStayWhenItsAreaIsSized) {
  childManager->AddToolBar()->ItemLinks()->AddItem(New<TdxBarButton>(child));
  Application()->ProcessMessages();
  area->SetBounds(60, 60, 300, 200);
  Application()->ProcessMessages();
  const PixelImage sized = display().Screen();
  RedrawWindow(form->WindowHandle(), nullptr, {}, RDW_INVALIDATE | RDW_ERASE | RDW_ALLCHILDREN);
  Application()->ProcessMessages();
  EXPECT_EQ(sized.pixels, display().Screen().pixels);
}

TEST_F(MdiTest, AlwaysMergeJoinsAnyActiveChild) {
  manager->AlwaysMerge = true;
  EXPECT_EQ(MenuAfter(child->WindowHandle(), false), "&File &Plot ");
  EXPECT_EQ(MenuAfter(child->WindowHandle(), true), " &File &Plot ");
  EXPECT_EQ(MenuAfter({}, false), "&File ");
}

TEST_F(MdiTest, AMenuIsMergedBehindTheOneBeforeIt) {
  Add<TdxBarSubItem>(menu, "&Tools")->SetMergeOrder(4);
  Add<TdxBarSubItem>(menu, "&Help")->SetMergeOrder(1);
  childMenu->ItemLinks()->Item(0)->Item()->SetMergeOrder(5);
  menu->Merge(childMenu);
  EXPECT_EQ(Menu(), "&File &Tools &Plot &Help ");
}

TEST_F(MdiTest, MergingRestsWhileItIsSuspended) {
  menu->Merge(childMenu);
  EXPECT_EQ(Menu(), "&File &Plot ");
  manager->SuspendMerging();
  EXPECT_EQ(Menu(), "&File ");
  EXPECT_TRUE(childMenu->Visible());
  manager->ResumeMerging();
  EXPECT_EQ(Menu(), "&File &Plot ");
  manager->SuspendMerging();
  Free(child);
  manager->ResumeMerging();
  EXPECT_EQ(Menu(), "&File ");
}

}  // namespace
