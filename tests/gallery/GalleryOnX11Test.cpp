#include "ControlUnits.h"
#include "Desktop.h"
#include "FoundationUnits.h"
#include "MessageLoop.h"
#include "ReferencePicture.h"
#include "TApplication.h"
#include "TCheckBox.h"
#include "TCustomEdit.h"
#include "TGalleryForm.h"
#include "TPageControl.h"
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
  for (const char* file : {"buttons", "texts", "lists", "panels", "containers"}) {
    form->Pages->SetActivePage(form->Pages->Pages(page++));
    Wait();
    EXPECT_TRUE(MatchesPicture(Photograph(), std::string("gallery/") + file + ".png"));
  }
  Do("key ctrl+Tab mousemove " + Place(form->Advanced) + " click 1");
  EXPECT_FALSE(form->Advanced->Checked());
  Do("key ctrl+Tab alt+n key ctrl+a type 'Amos 4W'");
  EXPECT_EQ(form->Name->Text(), "Amos 4W");
}

}  // namespace
