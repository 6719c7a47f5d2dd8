#include "ControlsTest.h"
#include "FoundationTest.h"
#include "Input.h"
#include "MessageLoop.h"
#include "ReferencePicture.h"
#include "RibbonUnits.h"
#include "TCaptionRibbon.h"

namespace {

class RibbonFormTest : public FoundationTest<ControlsTest> {
 protected:
  void SetUp() override {
    FoundationTest::SetUp();
    units_.emplace(RibbonUnits());
    form = New<TdxRibbonHostForm>(&TdxRibbonHostForm::CreateNew, Application());
    form->Font()->SetName("Calibri");
    form->Font()->SetHeight(-13);
    form->SetCaption("Satellites.azd - VX72LT");
    form->SetBounds(100, 100, 500, 300);
    ribbon = New<TCaptionRibbon>(form);
  }
  void TearDown() override {
    Application()->DestroyComponents();
    units_.reset();
    FoundationTest::TearDown();
  }

  void Show() {
    form->Show();
    Application()->ProcessMessages();
  }
  TRect Place() { return GetWindowRect(form->WindowHandle()); }
  TPoint MiddleOf(TdxCaptionButtonKind kind) {
    const TRect& button = ribbon->Helper->ButtonBounds(kind);
    return ribbon->ClientToScreen(
        {(button.Left + button.Right) / 2, (button.Top + button.Bottom) / 2});
  }
  int PartAt(int x, int y) {
    return static_cast<int>(SendMessage(form->WindowHandle(), WM_NCHITTEST, 0,
                                        PointToParam({Place().Left + x, Place().Top + y})));
  }

  std::optional<UnitRun> units_;
  TdxRibbonHostForm* form = nullptr;
  TCaptionRibbon* ribbon = nullptr;
};

TEST_F(RibbonFormTest, IsPhotographed) {
  Show();
  PixelImage pictures(500, 3 * 310);
  int top = 0;
  for (const char* scheme : {"Blue", "Black", "Silver"}) {
    ribbon->SetSkin(scheme);
    display().MoveMouse(MiddleOf(top == 0 ? cbkClose : cbkMaximize));
    if (top > 0) display().PressButton();
    if (top > 310) display().LeaveProgram();
    Application()->ProcessMessages();
    PixelImage screen = display().Screen();
    for (int y = 0; y < 300; ++y)
      std::transform(screen.Row(y + 100) + 100, screen.Row(y + 100) + 600, pictures.Row(top + y),
                     [](std::uint32_t pixel) { return pixel | 0xFF000000; });
    display().MoveMouse({900, 900});
    display().ReleaseButton();
    Application()->ProcessMessages();
    if (top == 0) (void)New<TCaptionStatusBar>(ribbon);
    top += 310;
  }
  EXPECT_TRUE(MatchesPicture(pictures, "ui/ribbon/form/form.png"));
}

TEST_F(RibbonFormTest, ItsFrameIsItsOwnOnlyWhileTheRibbonPaints) {
  Show();
  const auto clientCorner = [this] {
    const TPoint corner = form->ClientOrigin();
    return TPoint{corner.X - Place().Left, corner.Y - Place().Top};
  };
  const TPoint painted{4, 0}, plain{1, 28};
  EXPECT_EQ(clientCorner(), painted);
  const TRect place = Place();
  ribbon->SetVisible(false);
  EXPECT_EQ(clientCorner(), plain);
  ribbon->SetVisible(true);
  EXPECT_EQ(clientCorner(), painted);
  ribbon->SetSupportNonClientDrawing(false);
  EXPECT_EQ(clientCorner(), plain);
  ribbon->SetSupportNonClientDrawing(true);
  EXPECT_EQ(clientCorner(), painted);
  form->SetBorderStyle(bsSingle);  // which makes another window
  EXPECT_EQ(clientCorner(), painted);
  form->SetBorderStyle(bsSizeable);
  EXPECT_EQ(Place(), place);
  Free(ribbon);
  EXPECT_EQ(clientCorner(), plain);
}

TEST_F(RibbonFormTest, EachPartDoesWhatItLooksLike) {
  ribbon->Context = {300, 0, 360, 29};
  Show();
  struct Case {
    int x, y, part;
  };
  const Case cases[] = {{1, 1, HTTOPLEFT},     {2, 100, HTLEFT},       {250, 2, HTTOP},
                        {498, 10, HTTOPRIGHT}, {498, 150, HTRIGHT},    {499, 299, HTBOTTOMRIGHT},
                        {250, 298, HTBOTTOM},  {3, 290, HTBOTTOMLEFT}, {100, 15, HTCAPTION},
                        {10, 15, HTSYSMENU},   {480, 15, HTNOWHERE},   {334, 15, HTCLIENT},
                        {250, 60, HTCLIENT}};
  for (const Case& c : cases) EXPECT_EQ(PartAt(c.x, c.y), c.part) << c.x << ", " << c.y;
  form->SetBorderStyle(bsSingle);
  EXPECT_EQ(PartAt(250, 2), HTCAPTION);
  EXPECT_EQ(PartAt(498, 150), HTCLIENT);
}

TEST_F(RibbonFormTest, ItsButtonsWorkWhenTheyAreReleasedWhereTheyWerePressed) {
  Show();
  const TRect place = Place();
  display().Click(MiddleOf(cbkMaximize));
  Application()->ProcessMessages();
  EXPECT_EQ(form->WindowState(), wsMaximized);
  EXPECT_EQ(form->ClientWidth(), Place().Width()) << "no edges";
  // The corner of the screen belongs to the last button.
  EXPECT_EQ(PartAt(Place().Width() - 1, 0), HTNOWHERE);
  display().Click(MiddleOf(cbkMaximize));
  Application()->ProcessMessages();
  EXPECT_EQ(form->WindowState(), wsNormal);
  EXPECT_EQ(Place(), place);

  display().MoveMouse(MiddleOf(cbkMinimize));
  display().PressButton();
  display().MoveMouse(MiddleOf(cbkClose));
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_TRUE(form->Visible());
  EXPECT_EQ(form->WindowState(), wsNormal);
  EXPECT_FALSE(GetCapture());
  display().Click(MiddleOf(cbkMinimize));
  Application()->ProcessMessages();
  EXPECT_EQ(form->WindowState(), wsMinimized);
  form->SetWindowState(wsNormal);
  Application()->ProcessMessages();
  display().Click(MiddleOf(cbkClose));
  Application()->ProcessMessages();
  EXPECT_FALSE(form->Visible());
}

TEST_F(RibbonFormTest, ItsMenuOpensOnTheIconAndTheCaption) {
  Show();
  const TPoint caption{Place().Left + 150, Place().Top + 15};
  display().Click(caption, 2);
  display().WhenIdle([&] { display().TypeText(u"x"); });
  Application()->ProcessMessages();
  EXPECT_EQ(form->WindowState(), wsMaximized);
  display().Click({10, 15});
  display().WhenIdle([&] { display().TypeText(u"r"); });
  Application()->ProcessMessages();
  EXPECT_EQ(form->WindowState(), wsNormal);
  // A second press closes the menu again.
  const TPoint icon{Place().Left + 12, Place().Top + 15};
  display().Advance(1000);
  display().Click(icon);
  display().WhenIdle([&] {
    display().Advance(1000);
    display().Click(icon);
  });
  Application()->ProcessMessages();
  EXPECT_TRUE(form->Visible());
  display().Advance(1000);
  display().DoubleClick(icon);
  Application()->ProcessMessages();
  EXPECT_FALSE(form->Visible());
}

class TEnder : public TObject {
  CLASS(TEnder, TObject)
 public:
  void Resized(TObject*) {
    Free(ribbon);
    Free(form);
  }
  TCaptionRibbon* ribbon = nullptr;
  TdxRibbonHostForm* form = nullptr;
};

// Whoever hears of a change of the form may end it, or the ribbon.
TEST_F(RibbonFormTest, ItMayGoWhileItIsUsed) {
  for (const bool alsoForm : {false, true}) {
    const auto killer = MakeOwned<TEnder>();
    Show();
    killer->ribbon = ribbon;
    if (alsoForm) killer->form = form;
    form->OnResize = TNotifyEvent::Of<&TEnder::Resized>(killer.get());
    display().Click(MiddleOf(cbkMaximize));
    Application()->ProcessMessages();
    EXPECT_EQ(killer->ribbon, nullptr);
    if (!alsoForm) {
      form->OnResize = {};
      form->SetWindowState(wsNormal);
      Application()->ProcessMessages();
      ribbon = New<TCaptionRibbon>(form);
    }
  }
}

}  // namespace
