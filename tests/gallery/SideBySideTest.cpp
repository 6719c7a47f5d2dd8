#include "TSideBySide.h"

#include "ControlsTest.h"
#include "FoundationTest.h"
#include "GalleryUnits.h"
#include "ReferencePicture.h"
#include "TPanel.h"

namespace {

class SideBySideTest : public FoundationTest<ControlsTest> {
 protected:
  void SetUp() override {
    FoundationTest::SetUp();
    controls_.emplace(GalleryUnits());
    window = New<TSideBySide>(&TSideBySide::CreateNew, Application());
    window->Show();
  }
  void TearDown() override {
    Application()->DestroyComponents();
    controls_.reset();
    FoundationTest::TearDown();
  }

  // The sheet, with each control that waits for the focus as it looks with it.
  PixelImage PictureWithFocus() {
    const std::vector<TWinControl*> controls = window->ForFocus();
    window->SetFocusedControl(window->Sheet);
    PixelImage sheet = Picture(window->Sheet);
    for (TWinControl* control : controls) {
      control->SetFocus();
      const PixelImage focused = Picture(window->Sheet);
      for (int y = control->Top(); y < control->Top() + control->Height(); ++y)
        std::copy_n(focused.Row(y) + control->Left(), control->Width(),
                    sheet.Row(y) + control->Left());
    }
    return sheet;
  }

  std::optional<UnitRun> controls_;
  TSideBySide* window = nullptr;
};

// Look at them enlarged: UPDATE_PICTURES=1 ./test SideBySideTest draws them anew.
TEST_F(SideBySideTest, IsPhotographedInEveryLook) {
  for (const int height : {kTextHeight, kLargeTextHeight}) {
    window->SetTextHeight(height);
    for (int look = 0; const char* name : kLooks) {
      window->SetLook(static_cast<Look>(look++));
      EXPECT_TRUE(MatchesPicture(PictureWithFocus(), std::string("gallery/side-by-side/") + name +
                                                         "-" + std::to_string(height) + ".png"));
    }
  }
}

}  // namespace
