#include "BarSkinParts.h"
#include "MenusTest.h"
#include "ReferencePicture.h"
#include "TBitmap.h"
#include "TCanvas.h"
#include "TMenuItem.h"
#include "TdxBarApplicationMenuControl.h"
#include "TdxBarCustomApplicationMenu.h"

namespace {

class ApplicationMenuTest : public MenusTest {
 protected:
  void SetUp() override {
    MenusTest::SetUp();
    menu = New<TdxBarCustomApplicationMenu>(form);
    open = AddCommand(menu->ItemLinks(), "&Open");
    save = Add<TdxBarSubItem>(menu->ItemLinks(), "Save &as");
    copy = AddCommand(save->ItemLinks(), "&Copy");
    copy->SetDescription("Writes the same again under another name");
    AddCommand(menu->ItemLinks(), "&Print");
    for (const char* file : {"/home/me/Plan.db", "/home/me/Old &plan.db"})
      menu->ExtraPane()->Items()->Add()->SetText(file);
    menu->ExtraPane()->OnItemClick = TdxBarExtraPaneNotifyEvent::Of<&Clicks::Document>(&clicks);
    clicks.test = this;
    for (const char* caption : {"O&ptions", "E&xit"}) {
      auto* button = New<TdxBarButton>(form);
      button->SetCaption(caption);
      button->OnClick = Do([this, caption](TObject*) { clicked += caption; });
      menu->Buttons()->Add()->SetItem(button);
    }
  }
  TdxBarApplicationMenuControl* Show() {
    menu->PopupEx({.point = {520, 150}, .waits = false});
    Application()->ProcessMessages();
    return static_cast<TdxBarApplicationMenuControl*>(menu->GetBarControl());
  }
  void ClickControl(TdxBarItemLink* link) {
    const TRect rect = ScreenRect(link->Control());
    ClickAt({(rect.Left + rect.Right) / 2, (rect.Top + rect.Bottom) / 2});
  }

  struct Clicks : TObject {
    void Document(TObject*, int index) { test->clicked += "document " + std::to_string(index); }
    ApplicationMenuTest* test = nullptr;
  };
  Clicks clicks;
  TdxBarCustomApplicationMenu* menu = nullptr;
  TdxBarButton* open = nullptr;
  TdxBarSubItem* save = nullptr;
  TdxBarButton* copy = nullptr;
};

TEST_F(ApplicationMenuTest, HasItemsDocumentsAndButtons) {
  TdxBarApplicationMenuControl* window = Show();
  ASSERT_TRUE(window);
  EXPECT_TRUE(MatchesPicture(Picture(window), "ui/bars/menus/application.png"));
  ASSERT_EQ(window->ExtraPaneLinks()->VisibleItemCount(), 3) << "a header and two documents";
  ClickControl(window->ExtraPaneLinks()->VisibleItem(2));
  EXPECT_EQ(clicked, "document 1");
  EXPECT_FALSE(menu->GetBarControl());
  window = Show();
  ClickControl(window->ButtonLinks()->VisibleItem(1));
  EXPECT_EQ(clicked, "document 1E&xit");
  Show();
  Click(open);
  EXPECT_EQ(clicked, "document 1E&xit&Open");
}

TEST_F(ApplicationMenuTest, OpensItsMenusOverThePane) {
  TdxBarApplicationMenuControl* window = Show();
  Click(save);
  ASSERT_TRUE(IsOpen(save));
  TRect pane;
  ASSERT_TRUE(window->GetChildMenuArea(pane));
  EXPECT_EQ(save->ItemLinks()->BarControl()->BoundsRect(), pane);
  EXPECT_TRUE(save->ItemLinks()->ShowDescriptions());
  EXPECT_FALSE(menu->ItemLinks()->ShowDescriptions());
  EXPECT_TRUE(
      MatchesPicture(Picture(save->ItemLinks()->BarControl()), "ui/bars/menus/described.png"));
  Click(copy);
  EXPECT_EQ(clicked, "&Copy");
}

TEST_F(ApplicationMenuTest, KeepsItsButtonsWithoutAPane) {
  menu->ExtraPane()->SetWidthRatio(0);
  TdxBarApplicationMenuControl* window = Show();
  EXPECT_TRUE(window->ExtraPaneRect().IsEmpty());
  ClickControl(window->ButtonLinks()->VisibleItem(1));
  EXPECT_EQ(clicked, "E&xit");
}

TEST_F(ApplicationMenuTest, ShowsMoreDocumentsThanCommands) {
  for (int i = 0; i < 7; ++i) menu->ExtraPane()->Items()->Add()->SetText("Later");
  TdxBarApplicationMenuControl* window = Show();
  ClickControl(window->ExtraPaneLinks()->VisibleItem(9));
  EXPECT_EQ(clicked, "document 8");
}

TEST_F(ApplicationMenuTest, KeysReachOnlyWhatIsShown) {
  for (int i = 0; i < 100; ++i) menu->ExtraPane()->Items()->Add()->SetText("Later");
  TdxBarApplicationMenuControl* window = Show();
  Press("<home><up><up><up>");
  EXPECT_FALSE(window->GetSelectedControl()->Bounds().IsEmpty());
}

TEST_F(ApplicationMenuTest, ItsCommandsHaveKeys) {
  menu->Buttons()->Item(1)->Item()->SetShortCut(ShortCut('Q', {ssCtrl}));
  copy->SetShortCut(ShortCut('C', {ssCtrl, ssShift}));
  Press("<^q><^+c>");
  EXPECT_EQ(clicked, "E&xit&Copy");
}

TEST_F(ApplicationMenuTest, KeysWalkAllOfIt) {
  TdxBarApplicationMenuControl* window = Show();
  const auto selected = [&] { return window->SelectedLink()->Item()->Caption(); };
  Press("<down>");
  EXPECT_EQ(selected(), "&Open");
  Press("<up>");
  EXPECT_EQ(selected(), "E&xit");
  Press("<home><down><down><down>");
  EXPECT_EQ(selected(), "&1 Plan");
  Press("<left>");
  EXPECT_EQ(selected(), "&Open");
  // An item and a button have this letter: it only selects, in turn.
  Press("p");
  EXPECT_EQ(selected(), "&Print");
  Press("p");
  EXPECT_EQ(selected(), "O&ptions");
  EXPECT_EQ(clicked, "");
  Press("2");
  EXPECT_EQ(clicked, "document 1");
}

}  // namespace
