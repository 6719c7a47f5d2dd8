#include "BarLookups.h"
#include "FormText.h"
#include "ReferencePicture.h"
#include "RibbonTest.h"
#include "TBitmap.h"
#include "TFont.h"
#include "TPanel.h"
#include "TdxFader.h"
#include "TdxRibbonFonts.h"
#include "TdxRibbonStatusBar.h"
#include "TdxStatusBarKeyboardStatePanelStyle.h"
#include "TdxStatusBarTextPanelStyle.h"
#include "TdxStatusBarToolbarPanelStyle.h"
#include "TdxStatusBarViewInfo.h"
#include "TdxStream.h"

namespace {

class RibbonStatusBarTest : public RibbonTest {
 protected:
  void SetUp() override {
    RibbonTest::SetUp();
    home = AddGroup(AddTab("Home"), "Clipboard", {"Cut"});
    bar = New<TdxRibbonStatusBar>(form);
    bar->SetParent(form);
    bar->SetRibbon(ribbon);
    TdxStatusBarPanel* text = bar->Panels()->Add();
    text->SetText("Ready");
    text->SetFixed(false);
    panel = bar->Panels()->Add();
    panel->SetPanelStyleClass(TdxStatusBarToolbarPanelStyle::Class());
    tools = manager->Bars()->Add();
    for (const char* caption : {"Zoom", "Fit"}) Add(tools, caption);
    tools->SetVisible(true);
    Style()->SetToolbar(tools);
    form->Show();
  }
  TdxStatusBarToolbarPanelStyle* Style() {
    return static_cast<TdxStatusBarToolbarPanelStyle*>(panel->PanelStyle());
  }

  TdxRibbonStatusBar* bar = nullptr;
  TdxStatusBarPanel* panel = nullptr;
  TdxBar* tools = nullptr;
  TdxBar* home = nullptr;
};

TEST_F(RibbonStatusBarTest, HasToolbarsInItsPanels) {
  std::string clicked;
  Button(tools, 1)->OnClick = Do([&](TObject*) { clicked += "fit "; });
  Click(Button(tools, 1));
  EXPECT_EQ(clicked, "fit ");
  while (GlobalFader()->IsFading()) {
    display().Advance(10);
    Application()->ProcessMessages();
  }
  EXPECT_TRUE(MatchesPicture(Picture(form), "ui/ribbon/statusbar/ribbon.png"));
}

TEST_F(RibbonStatusBarTest, IsFlatWithoutARibbon) {
  bar->SetRibbon(nullptr);
  panel->SetFixed(false);
  EXPECT_TRUE(MatchesPicture(Picture(bar), "ui/ribbon/statusbar/flat.png"));
}

TEST_F(RibbonStatusBarTest, FollowsTheSkinUnlessItHasAColour) {
  const auto shown = [this] { return static_cast<TControl*>(bar)->Color(); };
  const TColor blue = shown();
  ribbon->SetRibbonSkinName("Black");
  EXPECT_NE(shown(), blue);
  bar->SetColor(clRed);
  ribbon->SetRibbonSkinName("Blue");
  EXPECT_EQ(shown(), clRed);
  bar->SetColor(clDefault);
  EXPECT_EQ(shown(), blue);
}

// What a program has made red is red; all else is as the skin has it.
TEST_F(RibbonStatusBarTest, ShowsTheColoursOfItsPanels) {
  const auto hasRed = [this] {
    return std::ranges::any_of(Picture(bar).pixels, [](std::uint32_t pixel) {
      return (pixel >> 16 & 0xFF) > (pixel >> 8 & 0xFF) + 120;
    });
  };
  auto* text = static_cast<TdxStatusBarTextPanelStyle*>(bar->Panels()->Panel(0)->PanelStyle());
  EXPECT_FALSE(hasRed());
  text->Font()->SetColor(clRed);
  EXPECT_TRUE(hasRed());
  text->SetParentFont(true);
  EXPECT_FALSE(hasRed());
  TdxStatusBarPanel* keys = bar->Panels()->Add();
  keys->SetPanelStyleClass(TdxStatusBarKeyboardStatePanelStyle::Class());
  EXPECT_FALSE(hasRed());
  static_cast<TdxStatusBarKeyboardStatePanelStyle*>(keys->PanelStyle())
      ->KeyAppearance<dxksCapsLock>()
      ->SetInactiveFontColor(clRed);
  EXPECT_TRUE(hasRed());
}

TEST_F(RibbonStatusBarTest, HasRoomForItsToolbarsAtTheBottomOfTheForm) {
  auto* inner = New<TPanel>(form);
  inner->SetParent(form);
  bar->SetParent(inner);
  EXPECT_EQ(bar->Parent(), form);
  EXPECT_EQ(bar->Top() + bar->Height(), form->ClientHeight());
  bar->SetHeight(5);
  EXPECT_EQ(bar->Height(), bar->GetMinHeight());
  EXPECT_GE(bar->Height(), tools->Control()->Height());

  const int width = tools->Control()->Width();
  Button(tools, 0)->SetCaption("A longer caption");
  Application()->ProcessMessages();
  EXPECT_GT(tools->Control()->Width(), width + 20) << "a fixed panel is as wide as its toolbar";
}

TEST_F(RibbonStatusBarTest, GrowsWithItsToolbar) {
  const int height = bar->Height();
  ribbon->Fonts()->Group()->SetHeight(-40);
  Application()->ProcessMessages();
  EXPECT_GT(bar->Height(), height + 10);
  EXPECT_EQ(bar->Top() + bar->Height(), form->ClientHeight());
}

TEST_F(RibbonStatusBarTest, PeopleChooseWhatAToolbarShows) {
  display().Click(Middle(Button(tools, 1)), 2);
  Application()->ProcessMessages();
  ASSERT_TRUE(GetActiveBarControl());
  const TRect menu = GetWindowRect(GetActiveBarControl()->WindowHandle());
  ClickAt({menu.Left + 40, menu.Top + 10});
  EXPECT_FALSE(tools->ItemLinks()->Item(0)->Visible());
  EXPECT_TRUE(tools->ItemLinks()->Item(1)->Visible());
}

TEST_F(RibbonStatusBarTest, TakesNoMoreThanItCanShow) {
  const auto other = MakeOwned<TdxCustomStatusBar>(static_cast<TComponent*>(form));
  TdxStatusBarPanel* plain = other->Panels()->Add();
  plain->SetPanelStyleClass(TdxStatusBarToolbarPanelStyle::Class());
  EXPECT_FALSE(Is<TdxStatusBarToolbarPanelStyle>(plain->PanelStyle()));
  EXPECT_THROW((void)New<TdxRibbonStatusBar>(form), EdxException) << "the form has one";
}

TEST_F(RibbonStatusBarTest, ComesBackFromAStoredForm) {
  form->SetName("Form");
  manager->SetName("Manager");
  ribbon->SetName("Ribbon");
  bar->SetName("Status");
  tools->SetName("Tools");
  for (int i = 0; i < manager->ItemCount(); ++i) {
    manager->Item(i)->SetName("Item" + std::to_string(i));
    manager->Item(i)->SetCategory(manager->DefaultCategory());
  }
  const std::string stored = DescribeForm(form);
  Free(form);
  form = MakeForm(640, 400);
  ReadForm(stored, form);
  Application()->ProcessMessages();
  bar = static_cast<TdxRibbonStatusBar*>(form->FindComponent("Status"));
  ASSERT_EQ(bar->Panels()->Count(), 2);
  EXPECT_EQ(bar->Ribbon(), form->FindComponent("Ribbon"));
  panel = bar->Panels()->Panel(1);
  ASSERT_TRUE(Style()->Toolbar());
  EXPECT_EQ(Style()->Toolbar()->Name(), "Tools");
  EXPECT_TRUE(Style()->Toolbar()->Control()->IsShowing());
}

// Each may go first, also by a command of the bar.
TEST_F(RibbonStatusBarTest, OutlivesItsRibbonItsToolbarsAndTheirManager) {
  Button(tools, 0)->OnClick = Do([this](TObject*) { Free(ribbon); });
  Click(Button(tools, 0));
  EXPECT_EQ(bar->Ribbon(), nullptr);
  Button(tools, 0)->OnClick = Do([this](TObject*) { Free(tools); });
  Click(Button(tools, 0));
  EXPECT_EQ(Style()->Toolbar(), nullptr);
  tools = manager->Bars()->Add();
  Add(tools, "Again")->OnClick = Do([this](TObject*) { Free(panel); });
  tools->SetVisible(true);
  Style()->SetToolbar(tools);
  Click(Button(tools, 0));
  EXPECT_EQ(bar->Panels()->Count(), 1);
  Free(manager);
  Application()->ProcessMessages();
}

TEST_F(RibbonStatusBarTest, MayGoWithItsForm) {
  Button(tools, 0)->OnClick = Do([this](TObject*) { Free(bar); });
  Click(Button(tools, 0));
  EXPECT_FALSE(tools->DockControl());
  Button(home, 0)->OnClick = Do([this](TObject*) { Free(form); });
  Click(Button(home, 0));
  EXPECT_EQ(form, nullptr);
}

TEST_F(RibbonStatusBarTest, ItsCommandsAreAsLargeAsTheProgramSays) {
  TBitmap* glyph = Button(tools, 0)->Glyph();
  glyph->SetWidth(16);
  glyph->SetHeight(16);
  Button(tools, 0)->SetPaintStyle(psCaptionGlyph);
  Application()->ProcessMessages();
  const auto width = [&] { return ControlOf(Button(tools, 0))->Bounds().Width(); };
  const int full = width();
  tools->ItemLinks()->Item(0)->SetViewLevels({ivlSmallIcon});
  Application()->ProcessMessages();
  EXPECT_LT(width(), full);
  for (int i = 0; i < 2; ++i)
    tools->ItemLinks()->Item(i)->SetButtonGroup(i == 0 ? bgpStart : bgpMember);
  Application()->ProcessMessages();
  EXPECT_EQ(ControlOf(Button(tools, 0))->ViewInfo()->GetButtonGroupPlace(), bgplFirst);
  EXPECT_EQ(ControlOf(Button(tools, 1))->ViewInfo()->GetButtonGroupPlace(), bgplLast);
}

}  // namespace
