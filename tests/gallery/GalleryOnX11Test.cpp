#include "ControlUnits.h"
#include "Desktop.h"
#include "FoundationUnits.h"
#include "Input.h"
#include "MessageLoop.h"
#include "ReferencePicture.h"
#include "TApplication.h"
#include "TCheckBox.h"
#include "TCustomEdit.h"
#include "TGalleryForm.h"
#include "TPageControl.h"
#include "TRowsControl.h"
#include "TScrollingPage.h"
#include "TestDesktop.h"

namespace {

// The same form on a real desktop: it looks the same there, and real events work it.
class GalleryOnX11Test : public testing::Test {
 protected:
  void SetUp() override {
    std::string error;
    OpenDisplay(MakeX11Display(error));
    units_ = std::make_unique<UnitRun>(
        std::initializer_list<std::span<const Unit>>{ControlUnits(), FoundationUnits()});
    TGalleryForm::Register();
    Application()->CreateForm(TGalleryForm::Class(), form);
    Shell("xdotool mousemove 790 590");
    form->Show();
    Wait();
  }
  void TearDown() override {
    Application()->DestroyComponents();
    units_.reset();
    CloseDisplay();
  }

  // Until nothing more comes.
  void Wait() {
    const std::int64_t end = SystemClock().Now() + 200;
    while (SystemClock().Now() < end) {
      Application()->ProcessMessages();
      GetDisplay()->Wait(end, {});
    }
  }
  void Do(const std::string& steps) {
    Shell("xdotool " + steps);
    Wait();
  }
  std::string Place(TControl* control) {
    const TPoint middle = control->ClientToScreen({control->Width() / 2, control->Height() / 2});
    return std::to_string(middle.X) + " " + std::to_string(middle.Y);
  }
  PixelImage Photograph() {
    const TPoint origin = form->ClientOrigin();
    PixelImage picture(form->ClientWidth(), form->ClientHeight());
    const auto pixels =
        desktop_.Screenshot(Bounds(origin.X, origin.Y, picture.width, picture.height));
    std::transform(pixels.begin(), pixels.end(), picture.pixels.begin(),
                   [](std::uint32_t pixel) { return pixel | 0xFF000000; });
    return picture;
  }

  TGalleryForm* form = nullptr;

 private:
  TestDesktop desktop_;
  std::unique_ptr<UnitRun> units_;
};

TEST_F(GalleryOnX11Test, LooksAndWorksTheSame) {
  int page = 0;
  for (const char* file : {"buttons", "texts", "lists", "panels", "containers", "scrolling"}) {
    form->Pages->SetActivePage(form->Pages->Pages(page++));
    Wait();
    EXPECT_TRUE(MatchesPicture(Photograph(), std::string("gallery/") + file + ".png"));
  }
  Do("key ctrl+Tab mousemove " + Place(form->Advanced) + " click 1");
  EXPECT_FALSE(form->Advanced->Checked());
  Do("key ctrl+Tab alt+n key ctrl+a type 'Amos 4W'");
  EXPECT_EQ(form->Name->Text(), "Amos 4W");
}

TEST_F(GalleryOnX11Test, ALongListFollowsTheHand) {
  form->Pages->SetActivePage(form->Scrolling);
  Wait();
  TRowsControl* rows = form->Scrolling->Rows;
  Do("mousemove " + Place(rows) + " click 1 click 5 click 5");
  EXPECT_EQ(rows->topRow, 6);

  // The middle button's loop ends with the release, so the events have to come while it runs.
  Shell(
      "(sleep 0.05; xdotool mousedown 2 mousemove_relative 0 120 sleep 0.3 mouseup 2) >/dev/null "
      "2>&1 &");
  for (int i = 0; i < 25 && rows->topRow == 6; ++i) Wait();
  EXPECT_GT(rows->topRow, 8);
  EXPECT_EQ(GetCapture(), HWND());

  const TRect thumb = rows->VScrollBar()->ViewInfo()->PartBounds(spThumb);
  const TPoint at = rows->VScrollBar()->ClientToScreen({8, (thumb.Top + thumb.Bottom) / 2});
  Do("mousemove " + std::to_string(at.X) + " " + std::to_string(at.Y) +
     " mousedown 1 mousemove_relative 0 90 mouseup 1");
  EXPECT_NEAR(rows->topRow, 50'000, 10'000);
}

}  // namespace
