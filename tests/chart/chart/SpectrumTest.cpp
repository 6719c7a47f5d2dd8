#include "ChartTest.h"
#include "Input.h"
#include "ReferencePicture.h"
#include "SpectrumForm.h"
#include "TMenuItem.h"
#include "TPopupMenu.h"

namespace {

class TMenuCounter : public TObject {
  CLASS(TMenuCounter, TObject)
 public:
  int asked = 0;
  TPopupMenu* menu = nullptr;
  void Ask(TObject*, TPoint, bool& handled) { ++asked; }
  void Open(TObject*, TMouseButton, TShiftState, int, int) { menu->Popup(0, 0); }
};

class TFloor : public TObject {
  CLASS(TFloor, TObject)
 public:
  double level = 0;
  void Keep(TChartAxis*, double& minimum, double& maximum, bool&) {
    if (minimum >= level) return;
    maximum += level - minimum;
    minimum = level;
  }
};

// The spectrum page under the user's hands.
class SpectrumTest : public ChartTest {
 protected:
  void SetUp() override {
    ChartTest::SetUp();
    form = New<TSpectrumForm>(Application());
    form->Plot();
    form->Show();
    Application()->ProcessMessages();
    chart = form->C_Spect;
    plot = chart->PlotRect();
  }
  TPoint At(double x, double y) {
    return chart->ClientToScreen({plot.Left + static_cast<int>(x * plot.Width()),
                                  plot.Top + static_cast<int>(y * plot.Height())});
  }
  void DragButton(int button, TPoint from, TPoint to) {
    display().Advance(1000);
    display().MoveMouse(from);
    display().PressButton(button);
    Application()->ProcessMessages();
    display().MoveMouse({(from.X + to.X) / 2, (from.Y + to.Y) / 2});
    display().MoveMouse(to);
    Application()->ProcessMessages();
    display().ReleaseButton(button);
    Application()->ProcessMessages();
  }
  double Low() { return chart->BottomAxis()->Minimum(); }
  double High() { return chart->BottomAxis()->Maximum(); }

  TSpectrumForm* form = nullptr;
  TChart* chart = nullptr;
  TRect plot;
};

}  // namespace

TEST_F(SpectrumTest, ShowsEachPeakWithItsFrequency) {
  EXPECT_TRUE(MatchesPicture(Picture(form), "chart/chart/spectrum.png"));
}

TEST_F(SpectrumTest, ADragToTheRightZoomsAndOneToTheLeftTakesItBack) {
  DragButton(1, At(0.25, 0.2), At(0.5, 0.8));
  const double quarter = (2137.5 - 950) / 4;
  EXPECT_NEAR(Low(), 950 + quarter, 3);
  EXPECT_NEAR(High(), 950 + 2 * quarter, 3);
  EXPECT_TRUE(chart->Zoomed);
  EXPECT_TRUE(MatchesPicture(Picture(form), "chart/chart/zoomed.png"));

  DragButton(1, At(0.25, 0.2), At(0.75, 0.8));
  DragButton(1, At(0.75, 0.5), At(0.5, 0.8));
  EXPECT_TRUE(chart->BottomAxis()->Automatic());
  EXPECT_EQ(Low(), 950);
  EXPECT_EQ(High(), 2137.5);
  EXPECT_FALSE(chart->Zoomed);
}

TEST_F(SpectrumTest, AnAnimatedZoomEndsAtTheSamePlace) {
  chart->ZoomToRect({200, 100, 400, 300});
  const double low = Low();
  const double high = High();
  chart->UndoZoom();
  Application()->ProcessMessages();
  chart->Zoom()->Animated = true;
  chart->ZoomToRect({200, 100, 400, 300});
  EXPECT_EQ(Low(), low);
  EXPECT_EQ(High(), high);
}

TEST_F(SpectrumTest, AShortDragDoesNothing) {
  DragButton(1, At(0.5, 0.5), {At(0.5, 0.5).X + 16, At(0.5, 0.9).Y});
  EXPECT_TRUE(chart->BottomAxis()->Automatic());
}

TEST_F(SpectrumTest, TheZoomRectangleIsSeenAndLeavesNoTrace) {
  const PixelImage before = Picture(form);
  display().MoveMouse(At(0.3, 0.3));
  display().PressButton();
  Application()->ProcessMessages();
  display().MoveMouse(At(0.6, 0.7));
  Application()->ProcessMessages();
  EXPECT_TRUE(MatchesPicture(Picture(form), "chart/chart/zooming.png"));
  // What comes meanwhile is drawn under it.
  form->Plot();
  Application()->ProcessMessages();
  EXPECT_TRUE(MatchesPicture(Picture(form), "chart/chart/zooming.png"));

  display().MoveMouse({At(0.3, 0.3).X + 3, At(0.3, 0.3).Y + 3});
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(before.pixels, Picture(form).pixels);
}

TEST_F(SpectrumTest, AnInterruptedDragChangesNothing) {
  DragButton(1, At(0.25, 0.2), At(0.5, 0.8));
  const double low = Low();
  display().MoveMouse(At(0.5, 0.5));
  display().PressButton();
  Application()->ProcessMessages();
  display().MoveMouse(At(0.2, 0.9));
  Application()->ProcessMessages();
  chart->Perform(WM_CANCELMODE);
  EXPECT_FALSE(chart->Zoom()->Dragging);
  EXPECT_EQ(Low(), low);
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(Low(), low);
}

TEST_F(SpectrumTest, ADragEndsAlsoWhenItsButtonIsReleasedElsewhere) {
  chart->SetAlign(alLeft);
  chart->SetWidth(500);
  Application()->ProcessMessages();
  display().MoveMouse(At(0.2, 0.3));
  display().PressButton(2);
  display().PressButton(1);
  display().ReleaseButton(1);  // which lets go of the mouse
  display().MoveMouse(chart->ClientToScreen({600, 200}));
  display().ReleaseButton(2);
  Application()->ProcessMessages();
  const double low = Low();
  display().MoveMouse(At(0.4, 0.6));
  Application()->ProcessMessages();
  EXPECT_FALSE(chart->Panning()->Dragging);
  EXPECT_EQ(Low(), low);
}

TEST_F(SpectrumTest, TheRightButtonTakesTheContentAlong) {
  const double under = chart->BottomAxis()->PixelToValue(plot.Left + 300);
  DragButton(2, At(0.3, 0.5), {At(0.3, 0.5).X + 100, At(0.3, 0.5).Y + 20});
  EXPECT_NEAR(chart->BottomAxis()->PixelToValue(plot.Left + 400), under, 1e-6);
  EXPECT_LT(Low(), 950);
  chart->UndoZoom();
  EXPECT_TRUE(chart->BottomAxis()->Automatic());
  EXPECT_TRUE(chart->LeftAxis()->Automatic());
}

TEST_F(SpectrumTest, OnlyAClickOfTheRightButtonAsksForAMenu) {
  const auto counter = MakeOwned<TMenuCounter>();
  chart->OnContextPopup = TContextPopupEvent::Of<&TMenuCounter::Ask>(counter.get());
  DragButton(2, At(0.3, 0.5), At(0.5, 0.5));
  EXPECT_EQ(counter->asked, 0);
  display().Click(At(0.5, 0.5), 2);
  Application()->ProcessMessages();
  EXPECT_EQ(counter->asked, 1);
  chart->Zoom()->MouseButton = mbRight;
  DragButton(2, At(0.3, 0.3), At(0.6, 0.6));
  EXPECT_GT(Low(), 950);
  EXPECT_EQ(counter->asked, 1);
}

TEST_F(SpectrumTest, AMenuThatAPressOpensLeavesTheMouseToOthers) {
  const auto opener = MakeOwned<TMenuCounter>();
  opener->menu = New<TPopupMenu>(form);
  opener->menu->Items()->Add(New<TMenuItem>(opener->menu));
  chart->OnMouseDown = TMouseEvent::Of<&TMenuCounter::Open>(opener.get());
  display().WhenIdle([&] {
    display().ReleaseButton(2);
    display().TypeKey(VK_ESCAPE);
  });
  display().MoveMouse(At(0.5, 0.5));
  display().PressButton(2);
  Application()->ProcessMessages();
  EXPECT_FALSE(chart->Panning()->Dragging);
  EXPECT_FALSE(GetCapture());
}

TEST_F(SpectrumTest, TheWheelScrollsTheLevels) {
  const double low = chart->LeftAxis()->Minimum();
  const double range = chart->LeftAxis()->Maximum() - low;
  display().MoveMouse(At(0.5, 0.5));
  display().Wheel(120);
  Application()->ProcessMessages();
  EXPECT_NEAR(chart->LeftAxis()->Minimum(), low + 0.03 * range, 1e-9);
  EXPECT_EQ(Low(), 950);
  display().Wheel(-120);
  Application()->ProcessMessages();
  EXPECT_NEAR(chart->LeftAxis()->Minimum(), low, 1e-9);

  const auto floor = MakeOwned<TFloor>();
  floor->level = low - 0.01 * range;
  chart->OnAllowScroll = TChartAllowScrollEvent::Of<&TFloor::Keep>(floor.get());
  display().Wheel(-120);
  Application()->ProcessMessages();
  EXPECT_EQ(chart->LeftAxis()->Minimum(), floor->level);
  EXPECT_NEAR(chart->LeftAxis()->Maximum(), floor->level + range, 1e-9);
}

TEST_F(SpectrumTest, AnEmptyChartKeepsItsAxesFreeForTheNextSpectrum) {
  form->Series1->Clear();
  Application()->ProcessMessages();
  DragButton(1, At(0.25, 0.2), At(0.5, 0.8));
  DragButton(2, At(0.25, 0.2), At(0.5, 0.8));
  display().Wheel(120);
  Application()->ProcessMessages();
  form->Plot();
  Application()->ProcessMessages();
  EXPECT_EQ(Low(), 950);
  EXPECT_EQ(High(), 2137.5);
}

TEST_F(SpectrumTest, EarlierZoomsComeBackOneByOne) {
  chart->Zoom()->SetHistory(true);
  DragButton(1, At(0.25, 0.2), At(0.75, 0.8));
  const double first = Low();
  DragButton(1, At(0.25, 0.2), At(0.75, 0.8));
  EXPECT_GT(Low(), first);
  chart->UndoZoom();
  EXPECT_EQ(Low(), first);
  chart->UndoZoom();
  EXPECT_EQ(Low(), 950);
}

TEST_F(SpectrumTest, UndoingAZoomGivesEachAxisItsOwnRange) {
  auto* first = static_cast<TChartAxis*>(chart->CustomAxes()->Add());
  auto* second = static_cast<TChartAxis*>(chart->CustomAxes()->Add());
  first->SetMinMax(0, 1);
  second->SetMinMax(10, 20);
  chart->ZoomToRect({200, 100, 400, 300});
  Free(first);
  chart->UndoZoom();
  EXPECT_EQ(second->Minimum(), 10);
  EXPECT_EQ(second->Maximum(), 20);
}

TEST_F(SpectrumTest, ARangeThatTheProgramSetsMeanwhileOutlastsTheZoom) {
  TChartAxis* axis = chart->LeftAxis();
  const double low = axis->Minimum();
  for (const bool hasHistory : {false, true}) {
    chart->Zoom()->SetHistory(hasHistory);
    chart->ZoomToRect({200, 100, 400, 300});
    chart->ZoomToRect({200, 100, 400, 300});
    axis->SetMinMax(-7, 77);
    chart->UndoZoom();
    chart->UndoZoom();
    EXPECT_EQ(axis->Minimum(), -7);
    EXPECT_EQ(axis->Maximum(), 77);
    EXPECT_TRUE(chart->BottomAxis()->Automatic());
    axis->SetAutomatic(true);
  }
  // So does one end alone, after a turn of the wheel.
  Application()->ProcessMessages();
  display().MoveMouse(At(0.5, 0.5));
  display().Wheel(120);
  Application()->ProcessMessages();
  EXPECT_FALSE(axis->Automatic());
  axis->SetMaximum(77);
  chart->UndoZoom();
  Application()->ProcessMessages();
  EXPECT_EQ(axis->Minimum(), low);
  EXPECT_EQ(axis->Maximum(), 77);
}

TEST_F(SpectrumTest, AnAxisWithoutValuesStaysFreeWhenOneOfTwoZoomsIsUndone) {
  chart->Zoom()->SetHistory(true);
  chart->ZoomToRect({200, 100, 400, 300});
  chart->ZoomToRect({200, 100, 400, 300});
  chart->UndoZoom();
  EXPECT_TRUE(chart->RightAxis()->Automatic());
}

TEST_F(SpectrumTest, AZoomEndsAtTheEdgeOfThePlotArea) {
  const double high = High();
  DragButton(1, At(0.5, 0.2), At(1.2, 0.8));
  EXPECT_EQ(High(), high);
  // Also where its height follows from its width.
  chart->UndoZoom();
  chart->Zoom()->Direction = tzdBoth;
  chart->Zoom()->KeepAspectRatio = true;
  const double low = chart->LeftAxis()->Minimum();
  DragButton(1, At(0.2, 0.8), At(0.9, 0.9));
  EXPECT_NEAR(chart->LeftAxis()->Minimum(), low, 1e-6);
  EXPECT_NEAR(High() - Low(), (high - 950) / 5, 10);
}

TEST_F(SpectrumTest, APictureOfAnotherSizeMovesNothingInTheWindow) {
  const int place = chart->BottomAxis()->ValueToPixel(2000);
  chart->CreateBitmap(clWhite, {0, 0, 300, 200});
  EXPECT_EQ(chart->BottomAxis()->ValueToPixel(2000), place);
  EXPECT_EQ(chart->PlotRect(), plot);
}
