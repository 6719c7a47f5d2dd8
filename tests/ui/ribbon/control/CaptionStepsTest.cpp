
#include "Input.h"
#include "RibbonTest.h"
#include "Seeds.h"
#include "TdxRibbonHostForm.h"
#include "TdxRibbonQuickAccessToolbar.h"
#include "TdxRibbonViewInfo.h"

namespace {

// Whatever happens to forms and the ribbon that moves between them: exactly the form that the
// ribbon paints has a frame of its own, and the mouse finds there what it sees.
class CaptionStepsTest : public RibbonTest, public testing::WithParamInterface<unsigned> {
 protected:
  void SetUp() override {
    RibbonTest::SetUp();
    Free(form);
    owner = New<TForm>(&TForm::CreateNew, Application());
    owner->SetBounds(0, 0, 300, 300);
    manager = New<TdxBarManager>(owner);
    for (int i = 0; i < 3; ++i) MakeForm(i);
    MakeRibbon();
  }
  void TearDown() override {
    depth = 100;
    RibbonTest::TearDown();
  }
  void MakeForm(int i) {
    forms[i] = i < 2 ? New<TdxRibbonHostForm>(&TdxRibbonHostForm::CreateNew, Application())
                     : New<TForm>(&TForm::CreateNew, Application());
    forms[i]->SetCaption("Form " + std::to_string(i));
    forms[i]->SetBounds(20 + 30 * i, 20 + 40 * i, 500 + 40 * i, 320);
    if (random(3) > 0) forms[i]->Show();
  }
  void MakeRibbon() {
    ribbon = New<TdxCustomRibbon>(owner);
    ribbon->SetBarManager(manager);
    AddGroup(AddTab("Home"), "Clipboard " + std::to_string(++count), {"Cut", "Copy"});
    AddTab("Line");
    ribbon->SetSupportNonClientDrawing(true);
    ribbon->SetParent(forms[0]);
  }
  bool Chance(int one) { return random(one) == 0; }
  TForm* AnyForm() { return forms[random(3)]; }
  TForm* Host() { return static_cast<TForm*>(static_cast<TWinControl*>(ribbon->Parent())); }

  void DoSomething(int what);
  void Happen(TObject*) {
    if (++depth < 3 && ribbon && !ribbon->IsDying() && Chance(3)) DoSomething(random(17));
    --depth;
  }
  void Check();

  Dice random{GetParam()};
  int count = 0;
  int depth = 0;
  TForm* owner = nullptr;
  TForm* forms[3] = {};
};

void CaptionStepsTest::DoSomething(int what) {
  constexpr TBorderStyle kStyles[] = {bsNone,   bsSingle,     bsSizeable,
                                      bsDialog, bsToolWindow, bsSizeToolWin};
  TForm* any = AnyForm();
  switch (what) {
    case 0:
      return ribbon->SetSupportNonClientDrawing(random(3) > 0);
    case 1:
      return ribbon->SetVisible(random(3) > 0);
    case 2:
      return ribbon->SetParent(Chance(6) ? nullptr : any);
    case 3:
      return any->SetBorderStyle(kStyles[random(6)]);
    case 4:
      return any->SetWindowState(static_cast<TWindowState>(random(3)));
    case 5:
      return any->SetVisible(random(4) > 0);
    case 6:
      return any->SetBounds(random(300), random(300), 100 + random(800), 60 + random(500));
    case 7: {
      TBorderIcons icons;
      for (const TBorderIcon icon : {biSystemMenu, biMinimize, biMaximize, biHelp})
        if (random(3) > 0) icons.Include(icon);
      return any->SetBorderIcons(icons);
    }
    case 8:
      any->Constraints()->SetMinWidth(random(2) * 400);
      any->Constraints()->SetMaxHeight(random(2) * 350);
      return;
    case 9:
      any->SetCaption("Caption " + std::to_string(++count));
      return ribbon->SetMDIChildCaption(Chance(2) ? "" : "default.azd");
    case 10:
      any->SetFormStyle(Chance(2) ? fsNormal : fsStayOnTop);
      return;
    case 11:
      if (depth == 0 && any != ribbon->Parent()) {
        for (TForm*& form : forms)
          if (form == any) {
            const int index = static_cast<int>(&form - forms);
            depth = 100;  // nothing else happens meanwhile
            Free(form);
            depth = 0;
            MakeForm(index);
            forms[index]->OnResize = Do([this](TObject* sender) { Happen(sender); });
            return;
          }
      }
      return;
    case 12:
      if (depth == 0) {
        Free(ribbon);
        MakeRibbon();
      }
      return;
    case 13:
      ribbon->QuickAccessToolbar()->SetToolbar(
          Chance(2) ? nullptr : manager->Bars()->Item(random(manager->Bars()->ItemCount())));
      return;
    default: {
      if (!ribbon->Parent() || depth > 0) return;
      const TRect place = GetWindowRect(Host()->WindowHandle());
      const TPoint at{place.Left + random(place.Width() + 1), place.Top + random(40)};
      const TPoint to{random(1000), random(700)};
      const auto pull = [this, to] {
        display().MoveMouse(to);
        display().ReleaseButton();
      };
      if (what == 16) display().WhenIdle(pull);
      for (int i = 0; i < 3; ++i) display().WhenIdle([this] { display().TypeKey(VK_ESCAPE); });
      if (what == 14) return ClickAt(at);
      if (what == 15) {
        display().Click(at, 2);
      } else {
        display().MoveMouse(at);
        display().PressButton();
        Application()->ProcessMessages();
        pull();
      }
      Application()->ProcessMessages();
      display().Advance(1000);
    }
  }
}

void CaptionStepsTest::Check() {
  for (TForm* form : forms) {
    if (!form->HandleAllocated()) continue;
    const bool paints = ribbon->Parent() == form && Is<TdxRibbonHostForm>(form) &&
                        ribbon->SupportNonClientDrawing() && ribbon->Visible() &&
                        form->BorderStyle() != bsNone;
    const HWND window = form->WindowHandle();
    EXPECT_EQ((GetWindowExStyle(window) & WS_EX_OWNFRAME) != 0, paints) << form->Caption();
    if (ribbon->Parent() == form && form->Showing() && ribbon->Visible())
      EXPECT_EQ(ribbon->ViewInfo().PaintsCaption(), paints);
    if (IsIconic(window) || !form->Showing()) continue;
    const TRect place = GetWindowRect(window);
    const TPoint origin = form->ClientOrigin();
    if (paints) EXPECT_EQ(origin.X - place.Left, IsZoomed(window) ? 0 : 4) << form->Caption();
    if (paints) EXPECT_EQ(origin.Y, place.Top);
    if (paints) EXPECT_EQ(form->ClientWidth(), place.Width() - (IsZoomed(window) ? 0 : 8));
    if (!paints && form->BorderStyle() != bsNone) EXPECT_GT(origin.Y, place.Top) << form->Caption();
    if (!paints || ribbon->IsHidden()) continue;
    const TRect& close = ribbon->FormCaptionHelper()->ButtonBounds(cbkClose);
    EXPECT_EQ(close.IsEmpty(), !form->BorderIcons().Has(biSystemMenu));
    if (close.IsEmpty()) continue;
    EXPECT_EQ(close.Right, form->ClientWidth());
    const TPoint middle =
        ribbon->ClientToScreen({(close.Left + close.Right) / 2, (close.Top + close.Bottom) / 2});
    EXPECT_EQ(SendMessage(window, WM_NCHITTEST, 0, PointToParam(middle)), HTNOWHERE);
  }
}

TEST_P(CaptionStepsTest, TheFrameBelongsToWhoPaintsIt) {
  for (TForm* form : forms) {
    form->OnResize = Do([this](TObject* sender) { Happen(sender); });
    form->OnActivate = Do([this](TObject* sender) { Happen(sender); });
    form->OnShow = Do([this](TObject* sender) { Happen(sender); });
  }
  for (int i = 0; i < 250 && !HasFailure(); ++i) {
    const int what = random(17);
    SCOPED_TRACE("step " + std::to_string(i) + ": " + std::to_string(what));
    DoSomething(what);
    Application()->ProcessMessages();
    Check();
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, CaptionStepsTest, Seeds(8));

}  // namespace
