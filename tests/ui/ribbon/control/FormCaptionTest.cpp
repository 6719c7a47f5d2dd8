#include "FormText.h"
#include "ReferencePicture.h"
#include "RibbonTest.h"
#include "TFont.h"
#include "TListBox.h"
#include "TdxBarControlContainerItem.h"
#include "TdxRibbonContextsViewInfo.h"
#include "TdxRibbonHostForm.h"
#include "TdxRibbonViewInfo.h"

namespace {

// A form whose caption the ribbon paints.
class FormCaptionTest : public RibbonTest {
 protected:
  void SetUp() override {
    RibbonTest::SetUp();
    UseCaptionForm();
    form->SetCaption("Satellites");
    form->SetBounds(20, 20, 500, 300);
    AddGroup(AddTab("Home"), "Clipboard", {"Cut", "Copy", "Paste"});
    TdxRibbonTab* line = AddTab("Line");
    AddGroup(line, "Colours", {"Peak", "Average"});
    context = ribbon->Contexts()->AddContext();
    context->SetCaption("Chart");
    context->SetColor(RGB(0xF6, 0xAD, 0x55));
    context->SetVisible(true);
    line->SetContext(context);
    form->Show();
    Application()->ProcessMessages();
  }
  TRect ContextPlace() { return ribbon->ViewInfo().Contexts().Bounds(); }

  TdxRibbonContext* context = nullptr;
};

TEST_F(FormCaptionTest, IsPartOfTheRibbon) {
  PixelImage sheet(500, 3 * 170, 24);
  int row = 0;
  for (const char* skin : {"Blue", "Black", "Silver"}) {
    ribbon->SetRibbonSkinName(skin);
    ribbon->SetMDIChildCaption(row == 1 ? "default.azd" : "");
    Application()->ProcessMessages();
    const PixelImage screen = display().Screen();
    for (int y = 0; y < 170; ++y)
      std::copy_n(screen.Row(20 + y) + 20, sheet.width, sheet.Row(170 * row + y));
    ++row;
  }
  for (std::uint32_t& pixel : sheet.pixels) pixel |= 0xFF000000;
  EXPECT_TRUE(MatchesPicture(sheet, "ui/ribbon/control/caption.png"));
}

TEST_F(FormCaptionTest, ARibbonIsRefusedOnAToolbarThatFloats) {
  UseCaptionForm();  // nobody has seen it yet
  expectErrors = true;
  Add<TdxBarControlContainerItem>(AddBar("Floating", dsNone), "Place")->SetControl(ribbon);
  Application()->ProcessMessages();
  EXPECT_EQ(errors,
            std::vector<std::string>{"TdxCustomRibbon should have TCustomForm as its Parent"});
}

// Hidden in a form that is too small, it is laid out for the next width when it comes back.
TEST_F(FormCaptionTest, ComesBackAsWideAsItsForm) {
  const auto end = [this] { return ribbon->ViewInfo().FormCaptionBounds(); };
  const TRect before = end();
  form->SetWidth(250);
  ASSERT_TRUE(ribbon->IsHidden());
  form->SetWidth(500);
  EXPECT_FALSE(ribbon->IsHidden());
  EXPECT_EQ(ribbon->ViewInfo().Bounds().Width(), ribbon->Width());
  EXPECT_EQ(end(), before);
}

TEST_F(FormCaptionTest, AContextInTheCaptionLeadsToItsTab) {
  const TRect place = ContextPlace();
  ASSERT_FALSE(place.IsEmpty());
  ClickAt(ribbon->ClientToScreen({place.Left + 10, place.Top + 10}));
  EXPECT_TRUE(context->Tab(0)->Active());
  context->SetVisible(false);
  EXPECT_TRUE(ContextPlace().IsEmpty());
}

TEST_F(FormCaptionTest, ContextsStayAboveTheirTabs) {
  context->SetCaption("Everything about the chart");
  EXPECT_FALSE(ribbon->ViewInfo().Contexts().IsContextCaptionCut(context)) << "its tab is as wide";
  for (int i = 0; i < 15; ++i) AddTab("Transponders")->SetContext(context);
  const int left = ContextPlace().Left;
  context->Tab(15)->SetActive(true);
  EXPECT_LT(ContextPlace().Left, left);
}

TEST_F(FormCaptionTest, ADoubleClickOnTheApplicationButtonClosesTheForm) {
  const TRect button = ribbon->ViewInfo().ApplicationButtonImageBounds();
  ASSERT_FALSE(button.IsEmpty());
  display().DoubleClick(ribbon->ClientToScreen({button.Left + 20, button.Top + 20}));
  Application()->ProcessMessages();
  EXPECT_FALSE(form->Visible());
}

TEST_F(FormCaptionTest, StaysBehindWhenTheRibbonMovesToAPlainForm) {
  auto* plain = New<TForm>(&TForm::CreateNew, Application());
  plain->Font()->SetHeight(-20);
  ribbon->SetParent(plain);
  EXPECT_EQ(ribbon->FormCaptionHelper(), nullptr);
  ribbon->SetParent(form);
  EXPECT_NE(ribbon->FormCaptionHelper(), nullptr);
  Free(plain);
}

// A form gets another window, and OnResize, when its icons change.
TEST_F(FormCaptionTest, TheRibbonMayLeaveWhileTheWindowIsMadeAnew) {
  auto* other = New<TdxRibbonHostForm>(&TdxRibbonHostForm::CreateNew, Application());
  for (int at = 1; at <= 6; ++at) {
    int calls = 0;
    form->OnResize = Do([&](TObject*) {
      if (++calls == at) ribbon->SetParent(other);
    });
    form->SetBorderIcons(at % 2 ? TBorderIcons{biSystemMenu} : TBorderIcons{biSystemMenu, biHelp});
    form->OnResize = {};
    Application()->ProcessMessages();
    ribbon->SetParent(other);
    EXPECT_GT(form->ClientOrigin().Y, GetWindowRect(form->WindowHandle()).Top) << at;
    ribbon->SetParent(form);
    EXPECT_EQ(form->ClientOrigin().Y, GetWindowRect(form->WindowHandle()).Top) << at;
  }
}

TEST_F(FormCaptionTest, NothingStandsAboveIt) {
  Add(AddBar("Tools"), "Pen");
  form->SetName("Form");
  manager->SetName("Manager");
  ribbon->SetName("Ribbon");
  for (int start = 0; start < 3; ++start) {
    EXPECT_EQ(ribbon->Top(), 0) << start;
    EXPECT_GE(manager->BarByCaption("Tools")->Control()->ClientOrigin().Y,
              ribbon->ClientToScreen({0, ribbon->Height()}).Y)
        << start;
    const std::string text = DescribeForm(form);
    Free(form);
    form = New<TdxRibbonHostForm>(&TdxRibbonHostForm::CreateNew, Application());
    ReadForm(text, form);
    form->Show();
    Application()->ProcessMessages();
    manager = static_cast<TdxBarManager*>(form->FindComponent("Manager"));
    ribbon = static_cast<TdxCustomRibbon*>(form->FindComponent("Ribbon"));
  }
}

TEST_F(FormCaptionTest, IsSeenInAWindowThatIsTooLowForAll) {
  const auto top = [this] {
    Application()->ProcessMessages();
    const PixelImage screen = display().Screen();
    return std::vector(screen.Row(20 + 60) + 20, screen.Row(20 + 60) + 520);
  };
  const auto before = top();
  auto* list = New<TListBox>(form);
  list->SetAlign(alBottom);
  list->SetHeight(200);
  list->SetParent(form);
  form->SetHeight(260);
  EXPECT_LT(list->Top(), ribbon->Height());
  EXPECT_EQ(top(), before);
}

TEST_F(FormCaptionTest, GoesBackToTheDesktop) {
  const int height = ribbon->Height();
  ribbon->SetSupportNonClientDrawing(false);
  EXPECT_LT(ribbon->Height(), height);
  EXPECT_EQ(ribbon->FormCaptionHelper(), nullptr);
  EXPECT_TRUE(ContextPlace().IsEmpty());
}

}  // namespace
