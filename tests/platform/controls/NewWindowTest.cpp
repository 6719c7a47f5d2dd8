// A form that gets another window stands as it stood.

#include "ClassRegistry.h"
#include "ControlsTest.h"
#include "FormText.h"
#include "Guards.h"
#include "MessageBox.h"
#include "ObjectLink.h"
#include "TCanvas.h"
#include "TCustomEdit.h"
#include "TLabel.h"
#include "TPanel.h"
#include "TScreen.h"

namespace {

class NewWindowTest : public ControlsTest {
 protected:
  void SetUp() override {
    ControlsTest::SetUp();
    form = MakeForm(400, 300);
  }
  TPoint Corner() const { return {form->Left(), form->Top()}; }
  static TSize SizeOf(const TRect& rect) { return {rect.Width(), rect.Height()}; }
  TSize ClientSize() const { return SizeOf(form->ClientRect()); }
  void Handle() { Application()->ProcessMessages(); }
  TForm* form = nullptr;
};

TEST_F(NewWindowTest, ItsSizeStaysWhateverTheFrame) {
  const TPoint corner = Corner();
  void (*const changes[])(TForm*) = {
      [](TForm* form) { form->SetBorderIcons({biSystemMenu}); },
      [](TForm* form) { form->SetBorderStyle(bsDialog); },
      [](TForm* form) { form->SetBorderStyle(bsNone); },
      [](TForm* form) { form->SetBorderStyle(bsSizeable); },
      [](TForm* form) { form->SetFormStyle(fsStayOnTop); },
  };
  for (const auto change : changes) {
    change(form);
    Handle();
    EXPECT_EQ(ClientSize(), (TSize{400, 300}));
    EXPECT_EQ(Corner(), corner);
  }
}

TEST_F(NewWindowTest, ItsStateAndNormalPlaceStay) {
  const TRect normal = form->BoundsRect();
  form->SetWindowState(wsMaximized);
  Handle();
  const TRect maximized = form->BoundsRect();
  EXPECT_NE(maximized, normal);
  form->SetBorderIcons({biSystemMenu});
  Handle();
  EXPECT_EQ(form->WindowState(), wsMaximized);
  EXPECT_EQ(form->BoundsRect(), maximized);
  form->SetWindowState(wsNormal);
  Handle();
  EXPECT_EQ(form->BoundsRect(), normal);

  form->SetWindowState(wsMinimized);
  Handle();
  form->SetFormStyle(fsStayOnTop);
  Handle();
  EXPECT_EQ(form->WindowState(), wsMinimized);
  form->SetBounds(30, 40, 500, 350);
  form->SetWindowState(wsNormal);
  Handle();
  EXPECT_EQ(GetWindowRect(form->Handle()), Bounds(30, 40, 500, 350));
}

TEST_F(NewWindowTest, HasTheClientSizeOfItsDescriptionInAnyOrder) {
  RegisterClass(TForm::Class());
  const ScopeExit done([] { UnRegisterClass(TForm::Class()); });
  for (const char* settings : {"ClientWidth = 500  ClientHeight = 350",
                               "ClientHeight = 350  BorderStyle = bsDialog  ClientWidth = 500",
                               "Left = 10  ClientWidth = 500  ClientHeight = 350  Top = 20",
                               "ClientWidth = 500  ClientHeight = 350  BorderStyle = bsNone"}) {
    std::string text = std::string("F: TForm { ") + settings + " }";
    for (const bool isShown : {false, true}) {
      const Owned<TForm> read(As<TForm>(ReadForm(text, nullptr)));
      EXPECT_EQ(SizeOf(read->ClientRect()), (TSize{500, 350})) << text;
      read->HandleNeeded();
      if (isShown) read->Show();
      Handle();
      EXPECT_EQ(SizeOf(read->ClientRect()), (TSize{500, 350})) << text;
      text = DescribeForm(read.get());
    }
  }
}

// Texts without a ground of their own are not painted over themselves.
TEST_F(NewWindowTest, ComesBackAsItLooked) {
  auto* label = New<TLabel>(form);
  label->SetCaption("Frequency");
  label->SetBounds(10, 10, 100, 20);
  label->SetParent(form);
  Handle();
  const PixelImage before = display().Screen();
  for (const TWindowState state : {wsMinimized, wsNormal}) {
    form->SetWindowState(state);
    Handle();
  }
  EXPECT_EQ(display().Screen().pixels, before.pixels);
}

TEST_F(NewWindowTest, AStateThatIsChosenBeforeItShowsHolds) {
  auto* other = New<TForm>(Application());
  other->SetBounds(50, 60, 300, 200);
  other->HandleNeeded();
  const TRect normal = other->BoundsRect();
  other->SetWindowState(wsMaximized);
  other->Show();
  Handle();
  EXPECT_EQ(other->WindowState(), wsMaximized);
  EXPECT_EQ(other->BoundsRect(), MonitorFromPoint({0, 0}).WorkArea);
  other->SetWindowState(wsNormal);
  Handle();
  EXPECT_EQ(other->BoundsRect(), normal);
}

TEST_F(NewWindowTest, ADialogOverItStaysOpenAndKeepsItOut) {
  const auto asked = CausedBy(Cause::Press);
  auto* edit = New<TEdit>(form);
  edit->SetParent(form);
  edit->SetFocus();
  display().WhenIdle([&] {
    form->SetBorderIcons({biSystemMenu});
    Handle();
    EXPECT_FALSE(IsWindowEnabled(form->WindowHandle()));
    display().TypeKey(VK_RETURN);
  });
  EXPECT_EQ(MessageDlg("Sure?", mtConfirmation, mbOKCancel, 0), mrOk);
  EXPECT_TRUE(IsWindowEnabled(form->WindowHandle()));
  EXPECT_TRUE(edit->Focused());
}

TEST_F(NewWindowTest, TextsAreMeasuredAsBefore) {
  auto* sheet = New<TCustomControl>(form);
  sheet->SetParent(form);
  sheet->Font()->SetHeight(-20);
  const int width = sheet->Canvas()->TextWidth("Channel");
  EXPECT_GT(width, 60) << "in the control's font, which is large";
  sheet->Font()->SetHeight(-40);
  EXPECT_GT(sheet->Canvas()->TextWidth("Channel"), 120) << "at once";
  sheet->Font()->SetHeight(-20);
  form->SetBorderStyle(bsDialog);
  EXPECT_EQ(sheet->Canvas()->TextWidth("Channel"), width);
  form->Hide();
  form->RecreateWnd();
  EXPECT_EQ(sheet->Canvas()->TextWidth("Channel"), width);
}

TEST_F(NewWindowTest, AFormOfAnySizeOpens) {
  auto* other = New<TForm>(Application());
  other->SetBounds(0, 0, 2'000'000, 2'000'000);
  other->Show();
  Handle();
  EXPECT_TRUE(IsWindowVisible(other->Handle()));
  EXPECT_LT(other->Width(), 70'000);
}

}  // namespace
