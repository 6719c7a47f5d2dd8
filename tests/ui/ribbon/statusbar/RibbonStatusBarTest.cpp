#include "ReferencePicture.h"
#include "RibbonTest.h"
#include "TdxRibbonStatusBar.h"
#include "TdxStatusBarToolbarPanelStyle.h"
#include "TdxStatusBarViewInfo.h"

namespace {

class RibbonStatusBarTest : public RibbonTest {
 protected:
  void SetUp() override {
    RibbonTest::SetUp();
    AddGroup(AddTab("Home"), "Clipboard", {"Cut"});
    bar = New<TdxRibbonStatusBar>(form);
    bar->SetParent(form);
    bar->SetRibbon(ribbon);
    bar->Panels()->Add()->SetText("Ready");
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
};

TEST_F(RibbonStatusBarTest, HasToolbarsInItsPanels) {
  std::string clicked;
  Button(tools, 1)->OnClick = Do([&](TObject*) { clicked += "fit "; });
  Click(Button(tools, 1));
  EXPECT_EQ(clicked, "fit ");
  EXPECT_TRUE(MatchesPicture(Picture(form), "ui/ribbon/statusbar/ribbon.png"));
}

}  // namespace
