#include "ChartUnits.h"
#include "SpectrumForm.h"
#include "TestOnX11.h"

namespace {

// The spectrum chart on a real X server with a window manager, worked by a real mouse.
class SpectrumOnX11Test : public TestOnX11 {
 protected:
  SpectrumOnX11Test() : TestOnX11(ChartUnits()) {
    form = New<TSpectrumForm>(Application());
    form->SetBounds(10, 40, 770, 500);
    form->Plot();
    form->Show();
    chart = form->C_Spect;
    EXPECT_TRUE(WaitFor([&] { return form->Active() && chart->PlotWidth() > 0; }));
  }

  std::string MoveTo(double x, double y) {
    const TRect& plot = chart->PlotRect();
    const TPoint point = chart->ClientToScreen({plot.Left + static_cast<int>(x * plot.Width()),
                                                plot.Top + static_cast<int>(y * plot.Height())});
    return " mousemove " + std::to_string(point.X) + " " + std::to_string(point.Y);
  }
  // In several steps, as a hand does it.
  void Drag(int button, double fromX, double fromY, double toX, double toY) {
    const std::string key = std::to_string(button);
    std::string command = "xdotool" + MoveTo(fromX, fromY) + " mousedown " + key;
    for (int step = 1; step <= 5; ++step)
      command += MoveTo(fromX + (toX - fromX) * step / 5, fromY + (toY - fromY) * step / 5);
    Shell(command + " mouseup " + key);
  }
  double Low() { return chart->BottomAxis()->Minimum(); }
  std::vector<std::uint32_t> Screen() {
    Wait();
    const TPoint origin = chart->ClientToScreen({0, 0});
    return desktop.Screenshot(Bounds(origin.X, origin.Y, chart->Width(), chart->Height()));
  }

  TSpectrumForm* form = nullptr;
  TChart* chart = nullptr;
};

TEST_F(SpectrumOnX11Test, IsZoomedPannedScrolledAndTakenBack) {
  Shell("xdotool" + MoveTo(0.1, 0.9));
  const auto whole = Screen();

  Drag(1, 0.25, 0.2, 0.5, 0.8);
  ASSERT_TRUE(WaitFor([&] { return chart->Zoomed; }));
  const double zoomed = Low();
  EXPECT_NEAR(zoomed, 950 + 1187.5 / 4, 5);
  EXPECT_TRUE(Screen() != whole);

  Drag(3, 0.5, 0.5, 0.8, 0.5);
  ASSERT_TRUE(WaitFor([&] { return !chart->Panning()->Dragging && Low() < zoomed; }));
  EXPECT_NEAR(Low(), zoomed - 0.3 * 1187.5 / 4, 5);

  const double level = chart->LeftAxis()->Minimum();
  Hand("click 4");
  EXPECT_TRUE(WaitFor([&] { return chart->LeftAxis()->Minimum() > level; }));

  Drag(1, 0.6, 0.3, 0.4, 0.7);
  ASSERT_TRUE(WaitFor([&] { return !chart->Zoomed; }));
  Shell("xdotool" + MoveTo(0.1, 0.9));
  EXPECT_TRUE(Screen() == whole);
}

TEST_F(SpectrumOnX11Test, AReleaseOutsideTheWindowEndsAPan) {
  // The left button's release lets the mouse go, so that nobody tells of the right one's.
  Shell("xdotool" + MoveTo(0.5, 0.5) + " mousedown 3 mousedown 1 mouseup 1 mousemove 1000 700");
  ASSERT_TRUE(WaitFor([&] { return chart->Panning()->Dragging; }));
  Hand("mouseup 3");
  const double low = Low();
  Shell("xdotool" + MoveTo(0.4, 0.5) + MoveTo(0.2, 0.4));
  EXPECT_TRUE(WaitFor([&] { return !chart->Panning()->Dragging; }));
  EXPECT_EQ(Low(), low);
}

}  // namespace
