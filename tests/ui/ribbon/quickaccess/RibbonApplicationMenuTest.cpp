#include "QuickAccessTest.h"
#include "ReferencePicture.h"
#include "TBitmap.h"
#include "TCanvas.h"
#include "TdxBarApplicationMenu.h"
#include "TdxRibbonApplicationButton.h"
#include "TdxRibbonBarPainter.h"
#include "TdxRibbonPopupMenu.h"

namespace {

class RibbonApplicationMenuTest : public QuickAccessTest {
 protected:
  void SetUp() override {
    QuickAccessTest::SetUp();
    menu = New<TdxBarApplicationMenu>(form);
    open = Add(menu->ItemLinks(), "&Open");
    Add(menu->ItemLinks(), "&Save as...");
    for (const char* file : {"Plan.db", "Old plan.db"})
      menu->ExtraPaneItems()->Add()->SetText(file);
    exit = New<TdxBarButton>(form);
    exit->SetCaption("E&xit");
    menu->Buttons()->Add()->SetItem(exit);
    ribbon->ApplicationButton()->SetMenu(menu);
  }
  TPoint ButtonPlace() {
    const TRect image = ribbon->ViewInfo().ApplicationButtonImageBounds();
    return ribbon->ClientToScreen({(image.Left + image.Right) / 2, image.Top + 8});
  }
  TdxBarApplicationMenuControl* Window() {
    return static_cast<TdxBarApplicationMenuControl*>(menu->GetBarControl());
  }
  // The button waits for its menu: what happens there are steps that follow.
  void Then(std::function<void()> step) { display().WhenIdle(std::move(step)); }

  TdxBarApplicationMenu* menu = nullptr;
  TdxBarButton* open = nullptr;
  TdxBarButton* exit = nullptr;
};

TEST_F(RibbonApplicationMenuTest, TheButtonOpensCommandsDocumentsAndButtons) {
  int opened = 0;
  int exits = 0;
  open->OnClick = Do([&](TObject*) { ++opened; });
  exit->OnClick = Do([&](TObject*) { ++exits; });
  struct Documents : TObject {
    void Click(TObject*, int index) { clicked = index; }
    int clicked = -1;
  };
  const auto documents = MakeOwned<Documents>();
  menu->SetOnExtraPaneItemClick(TdxBarExtraPaneNotifyEvent::Of<&Documents::Click>(documents.get()));
  Then([&] {
    EXPECT_EQ(Window()->GetPainter(), ribbon->GroupsPainter());
    EXPECT_TRUE(MatchesPicture(Picture(Window()), "ui/ribbon/quickaccess/menu.png"));
    display().Click(Middle(open));
  });
  ClickAt(ButtonPlace());
  EXPECT_EQ(opened, 1);
  Then([&] { display().Click(MiddleOf(Window()->ButtonLinks()->VisibleItem(0))); });
  ClickAt(ButtonPlace());
  EXPECT_EQ(exits, 1);
  Then([&] {
    TdxBarItemLinks* pane = Window()->ExtraPaneLinks();
    display().Click(MiddleOf(pane->VisibleItem(pane->VisibleItemCount() - 1)));
  });
  ClickAt(ButtonPlace());
  EXPECT_EQ(documents->clicked, 1);
  EXPECT_FALSE(ribbon->IsApplicationMenuShown());
}

TEST_F(RibbonApplicationMenuTest, TheButtonClosesItAgain) {
  Then([&] {
    display().Advance(1000);  // it is no double click
    display().Click(ButtonPlace());
  });
  ClickAt(ButtonPlace());
  EXPECT_FALSE(ribbon->IsApplicationMenuShown());
  // Its lower part lies under the menu.
  const TPoint low{ButtonPlace().X, ButtonPlace().Y + 26};
  display().Advance(1000);
  Then([&] { display().Click(low); });
  ClickAt(ButtonPlace());
  EXPECT_FALSE(menu->PopupVisible());
}

// The upper half is the ribbon's, the lower one is painted on the menu.
TEST_F(RibbonApplicationMenuTest, BothHalvesOfTheButtonLookPressed) {
  MoveTo(ButtonPlace());
  Then([&] {
    display().Advance(1000);
    Application()->ProcessMessages();
    const PixelImage screen = display().Screen();
    const TRect menu = GetWindowRect(Window()->WindowHandle());
    const int x = ButtonPlace().X;
    EXPECT_EQ(screen.Row(menu.Top - 3)[x], screen.Row(menu.Top + 3)[x]);
    display().Click(ButtonPlace());
  });
  ClickAt(ButtonPlace());
}

TEST_F(RibbonApplicationMenuTest, ItsCommandsCanBeAddedToTheToolbar) {
  Then([&] { display().Click(Middle(open), 2); });
  Then([&] { display().Click(MiddleOf(Entry("&Add Open to Quick Access Toolbar"))); });
  ClickAt(ButtonPlace());
  ASSERT_EQ(quick->ItemLinks()->Count(), 2);
  EXPECT_EQ(quick->ItemLinks()->Item(1)->Item(), open);
  EXPECT_FALSE(menu->PopupVisible());
}

TEST_F(RibbonApplicationMenuTest, ACommandMayFreeMenuRibbonAndForm) {
  open->OnClick = Do([&](TObject*) { Free(menu); });
  Then([&] { display().Click(Middle(open)); });
  ClickAt(ButtonPlace());
  EXPECT_FALSE(ribbon->ApplicationButton()->Menu());
  ClickAt(ButtonPlace());
  menu = New<TdxBarApplicationMenu>(form);
  open = Add(menu->ItemLinks(), "&Open");
  ribbon->ApplicationButton()->SetMenu(menu);
  open->OnClick = Do([&](TObject*) { Free(form); });
  Then([&] { display().Click(Middle(open)); });
  ClickAt(ButtonPlace());
  EXPECT_FALSE(form);
}

TEST_F(RibbonApplicationMenuTest, SoMayWhoHearsThatItOpens) {
  menu->OnPopup = Do([&](TObject*) { Free(ribbon); });
  Then([&] { display().Click({700, 500}); });
  ClickAt(ButtonPlace());
  EXPECT_FALSE(menu->PopupVisible());
  menu->OnPopup = Do([&](TObject*) { Free(form); });
  menu->Popup(300, 300);
  EXPECT_FALSE(form);
}

TEST_F(RibbonApplicationMenuTest, AGlyphKeepsItsTransparentColour) {
  const auto glyph = MakeOwned<TBitmap>();
  glyph->SetPixelFormat(pf24bit);
  glyph->SetSize(2, 2);
  glyph->Canvas()->Brush()->SetColor(clFuchsia);
  glyph->Canvas()->FillRect({0, 0, 2, 2});
  glyph->Canvas()->SetPixels(1, 0, clBlue);
  ribbon->ApplicationButton()->SetGlyph(glyph.get());
  TBitmap* stored = ribbon->ApplicationButton()->Glyph();
  ASSERT_EQ(stored->PixelFormat(), pf32bit);
  const auto* top = static_cast<const std::uint32_t*>(stored->ScanLine(0));
  EXPECT_EQ(top[0] >> 24, 0U);
  EXPECT_EQ(top[1], 0xFF0000FFU);
}

TEST_F(RibbonApplicationMenuTest, OtherMenusCanLookLikeTheRibbon) {
  auto* popup = New<TdxRibbonPopupMenu>(form);
  Add(popup->ItemLinks(), "Rename");
  popup->SetRibbon(ribbon);
  popup->PopupEx({.point = {700, 200}, .waits = false});
  EXPECT_EQ(popup->GetBarControl()->GetPainter(), ribbon->GroupsPainter());
  Free(ribbon);
  EXPECT_NE(popup->GetBarControl()->GetPainter(), nullptr);
  Application()->ProcessMessages();
  popup->ItemLinks()->FreeBarControl();
}

}  // namespace
