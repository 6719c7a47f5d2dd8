
#include "ChartTest.h"
#include "Seeds.h"
#include "SpectrumForm.h"

namespace {

// Random hands on the spectrum, while the program goes on.
class HandsTest : public ChartTest, public testing::WithParamInterface<unsigned> {
 protected:
  Dice random{GetParam()};

  void Press(int button, bool down) {
    if (std::exchange(isDown[button], down) == down) return;
    down ? display().PressButton(button) : display().ReleaseButton(button);
  }
  bool isDown[3] = {};

  void Act(TSpectrumForm* form) {
    TChart* chart = form->C_Spect;
    switch (random(16)) {
      case 0:
      case 1:
      case 2:
        return Press(1 + random(2), true);
      case 3:
      case 4:
        return Press(1 + random(2), false);
      case 5:
        return display().Wheel(random(2) ? 120 : -120);
      case 6:
        return form->SetBounds(0, 0, 200 + random(600), 150 + random(400));
      case 7:
        return chart->UndoZoom();
      case 8:
        return form->Plot();
      case 9:
        return form->Series1->Clear();
      case 10:
        return chart->SetVisible(!chart->Visible());
      case 11:
        return chart->Zoom()->SetHistory(random(2));
      case 12:
        chart->Zoom()->Direction = static_cast<TTeeZoomDirection>(random(3));
        return;
      default:
        return display().MoveMouse({random(900) - 50, random(700) - 50});
    }
  }
};

}  // namespace

TEST_P(HandsTest, LeaveNothingThatCannotBeTakenBack) {
  auto* form = New<TSpectrumForm>(Application());
  form->Plot();
  form->Show();
  Application()->ProcessMessages();
  TChart* chart = form->C_Spect;
  for (int i = 0; i < 150; ++i) {
    Act(form);
    if (random(3)) Application()->ProcessMessages();
  }
  Press(1, false);
  Press(2, false);
  Application()->ProcessMessages();
  chart->Show();
  form->SetBounds(0, 0, 760, 420);
  display().MoveMouse(chart->ClientToScreen({50, 50}));  // a release elsewhere is noticed then
  Application()->ProcessMessages();
  EXPECT_FALSE(chart->Zoom()->Dragging);
  EXPECT_FALSE(chart->Panning()->Dragging);
  chart->Zoom()->SetHistory(false);
  chart->UndoZoom();
  form->Plot();
  Application()->ProcessMessages();
  EXPECT_EQ(chart->BottomAxis()->Minimum(), 950);
  EXPECT_EQ(chart->BottomAxis()->Maximum(), 2137.5);
  EXPECT_TRUE(chart->LeftAxis()->Automatic());
}
INSTANTIATE_TEST_SUITE_P(Seeds, HandsTest, Seeds(15));
