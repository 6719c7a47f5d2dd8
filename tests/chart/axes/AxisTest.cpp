#include "AxisLabels.h"
#include "ChartStrings.h"
#include "ChartTest.h"
#include "FormText.h"
#include "TCustomSeries.h"
#include "TSeriesMarks.h"
#include "TTeePicture.h"

namespace {

class AxisTest : public ChartTest {
 protected:
  void SetUp() override {
    ChartTest::SetUp();
    chart = MakeChart();
    series = AddSeries(chart, {0, 50, 100});
    Show(chart);
  }
  std::string LabelsOfAxis(TChartAxis* axis) {
    std::string texts;
    for (const AxisLabel& label : LabelsOf(*axis).labels) texts += label.text + " ";
    return texts;
  }

  TChart* chart = nullptr;
  TAreaSeries* series = nullptr;
};

}  // namespace

TEST_F(AxisTest, LabelsComeInEvenStepsThatHaveRoom) {
  EXPECT_EQ(LabelsOfAxis(chart->BottomAxis()), "2 1 0 ");
  chart->LeftAxis()->SetIncrement(25);
  Show(chart);
  EXPECT_EQ(LabelsOfAxis(chart->LeftAxis()), "100 75 50 25 0 ");
  chart->LeftAxis()->SetLabelsOnAxis(false);
  Show(chart);
  EXPECT_EQ(LabelsOfAxis(chart->LeftAxis()), "75 50 25 ");
}

TEST_F(AxisTest, NoLabelTouchesTheNext) {
  TChartAxis* axis = chart->BottomAxis();
  for (double range : {0.001, 1.0, 7.0, 96.0, 12345.0, 9e9}) {
    axis->SetMinMax(1000, 1000 + range);
    Show(chart);
    int previousLeft = 100000;
    const auto labels = LabelsOf(*axis).labels;
    EXPECT_GE(labels.size(), 2u) << range;
    for (const AxisLabel& label : labels) {
      const int half = chart->DrawSurface()->TextWidth(label.text) / 2;
      EXPECT_LT(label.pixel + half, previousLeft) << range;
      previousLeft = label.pixel - half;
    }
  }
}

TEST_F(AxisTest, DatesHaveRoomAndNeverReadTheSame) {
  series->Clear();
  series->XValues()->SetDateTime(true);
  TChartAxis* axis = chart->BottomAxis();
  for (int day = 0; day < 3; ++day) series->AddXY(EncodeDate(2023, 12, 9) + day, day);
  for (double range : {0.0001, 0.01, 0.7, 2.0, 2.5, 9.0, 40.0, 300.0, 4000.0}) {
    axis->SetMinMax(EncodeDate(2023, 9, 28), EncodeDate(2023, 9, 28) + range);
    Show(chart);
    const auto labels = LabelsOf(*axis).labels;
    EXPECT_FALSE(labels.empty()) << range;
    for (std::size_t i = 1; i < labels.size(); ++i) {
      EXPECT_NE(labels[i].text, labels[i - 1].text) << range;
      const int width = chart->DrawSurface()->TextWidth(labels[i].text);
      EXPECT_GE(labels[i - 1].pixel - labels[i].pixel, width * 1.05) << range;
    }
  }
}

TEST_F(AxisTest, DatesStandWhereTheirDaysBegin) {
  series->Clear();
  series->XValues()->SetDateTime(true);
  series->AddXY(EncodeDate(2024, 6, 25), 1);
  TChartAxis* axis = chart->BottomAxis();
  for (const char* format : {"", "dd.mm."}) {
    axis->SetDateTimeFormat(format);
    for (double range : {1.1, 1.3, 1.5, 2.5}) {
      const double start = EncodeDate(2024, 6, 25) + 0.1;
      axis->SetMinMax(start, start + range);
      Show(chart);
      const auto labels = LabelsOf(*axis).labels;
      EXPECT_FALSE(labels.empty()) << range;
      for (const AxisLabel& label : labels)
        EXPECT_EQ(label.value, std::trunc(label.value)) << label.text << " " << range;
    }
  }
}

TEST_F(AxisTest, RoundedLabelsStandAtTheirNumbers) {
  TChartAxis* axis = chart->LeftAxis();
  axis->SetAxisValuesFormat("0 V");
  for (const double start : {0.0, 20.9}) {
    axis->SetMinMax(start, start + 0.9);
    Show(chart);
    EXPECT_EQ(LabelsOfAxis(axis), start == 0 ? "0 V " : "21 V ");
  }
}

TEST_F(AxisTest, ADayShowsItsHours) {
  auto* symbols = AddSeries<TCustomSeries>(chart);
  Free(series);
  symbols->XValues()->SetDateTime(true);
  for (const int days : {1, 2}) {
    symbols->Clear();
    for (int hour = 0; hour <= 24 * days; ++hour)
      symbols->AddXY(EncodeDate(2024, 1, 31) + hour / 24.0, hour);
    Show(chart);
    EXPECT_EQ(LabelsOfAxis(chart->BottomAxis()).find(':') != std::string::npos, days == 1);
  }
}

TEST_F(AxisTest, TheFirstEntriesOfADiaryShowTheirDays) {
  series->Clear();
  series->XValues()->SetDateTime(true);
  series->AddXY(EncodeDate(2024, 1, 31), 80);
  Show(chart);
  EXPECT_EQ(LabelsOfAxis(chart->BottomAxis()), "1/31/2024 ");
  series->AddXY(EncodeDate(2024, 2, 1), 79);
  Show(chart);
  EXPECT_EQ(LabelsOfAxis(chart->BottomAxis()), "2/1/2024 1/31/2024 ");
}

TEST_F(AxisTest, ALimitThroughADayLeavesItsHours) {
  series->XValues()->SetDateTime(true);
  for (const double day : {0.0, EncodeDate(2024, 1, 31)}) {
    series->Clear();
    for (const double end : {day, day + 1}) series->AddXY(end, 50);
    if (day > 0) chart->BottomAxis()->SetMinMax(day, day + 1);
    Show(chart);
    EXPECT_NE(LabelsOfAxis(chart->BottomAxis()).find("12:00 PM"), std::string::npos) << day;
  }
}

TEST_F(AxisTest, DeepZoomsRepeatNoLabel) {
  for (double range : {0.1, 0.004, 0.001, 0.00002, 1e-9})
    for (TChartAxis* axis : {chart->BottomAxis(), chart->LeftAxis()}) {
      axis->SetMinMax(1.23456, 1.23456 + range);
      Show(chart);
      const auto labels = LabelsOf(*axis).labels;
      EXPECT_FALSE(labels.empty()) << range;
      for (std::size_t i = 1; i < labels.size(); ++i)
        EXPECT_NE(labels[i].text, labels[i - 1].text) << range;
    }
}

TEST_F(AxisTest, TheBorderCutsNoLabel) {
  TChartAxis* axis = chart->BottomAxis();
  axis->SetMinMax(0, 1000000000);
  Show(chart);
  const int half = chart->DrawSurface()->TextWidth("1,000,000,000") / 2;
  const int end = axis->Scale().EndPixel;
  EXPECT_GT(end + half, chart->PanelBounds().Right);
  EXPECT_LE(axis->LabelPlace(end, 2 * half) + half, chart->PanelBounds().Right);
  EXPECT_EQ(axis->LabelPlace(end / 2, 2 * half), end / 2);
}

TEST_F(AxisTest, LogarithmicLabelsArePowers) {
  series->Clear();
  for (double value : {1.0, 10.0, 1000.0}) series->AddPoint(value);
  chart->LeftAxis()->SetLogarithmic(true);
  Show(chart);
  EXPECT_EQ(LabelsOfAxis(chart->LeftAxis()), "1 10 100 1,000 ");
}

TEST_F(AxisTest, LabelsOfPointsTakeThePlaceOfValues) {
  series->SetPointLabel(1, "Hot Bird");
  Show(chart);
  EXPECT_EQ(LabelsOfAxis(chart->BottomAxis()), "Hot Bird ");
  series->DeletePoint(1);
  Show(chart);
  EXPECT_EQ(LabelsOfAxis(chart->BottomAxis()), "2 1 0 ");
  series->SetActive(false);
  Show(chart);
  EXPECT_EQ(LabelsOfAxis(chart->BottomAxis()), "");
}

// Also the last ones, which the border holds back.
TEST_F(AxisTest, SlantedLabelsOfPointsKeepApart) {
  auto* series = AddSeries(chart);
  for (int i = 0; i < 12; ++i) series->AddPoint(i, "September");
  TChartAxis* axis = chart->BottomAxis();
  axis->SetLabelsAngle(315);
  Show(chart);
  const std::vector<AxisLabel> labels = LabelsOf(*axis).labels;
  ASSERT_GT(labels.size(), 6u);
  const TurnedLabel turned(*axis, 315, 1);
  const TSize size = axis->LabelExtent("September");
  for (std::size_t i = 1; i < labels.size(); ++i)
    EXPECT_GE(turned.PlaceInside(*axis, labels[i].pixel, size) -
                  turned.PlaceInside(*axis, labels[i - 1].pixel, size),
              size.cy);
}

TEST_F(AxisTest, LabelsThatAreOffTakeTheTicksAlongButNotTheGrid) {
  TChartAxis* axis = chart->LeftAxis();
  axis->SetLabels(false);
  axis->SetTickLength(9);
  axis->Grid()->SetColor(clRed);
  axis->Ticks()->SetColor(clBlue);
  const auto marked = [&](TColor color) {
    Show(chart);
    const auto picture = chart->CreateBitmap();
    const PixelImage image = picture->Image();
    const std::uint32_t pixel = color == clRed ? 0xFF0000 : 0x0000FF;
    return std::ranges::count(image.pixels, pixel) > 0;
  };
  EXPECT_TRUE(marked(clRed));
  EXPECT_FALSE(marked(clBlue));
  axis->SetTickOnLabelsOnly(false);
  EXPECT_TRUE(marked(clBlue));
}

TEST_F(AxisTest, TwoRowsHaveRoomForMoreLabelsOfPoints) {
  for (int i = 0; i < 3; ++i) series->SetPointLabel(i, "A satellite with a long name");
  Show(chart);
  const std::size_t inOne = LabelsOf(*chart->BottomAxis()).labels.size();
  chart->BottomAxis()->SetLabelsAlternate(true);
  Show(chart);
  EXPECT_EQ(inOne, 2u);
  EXPECT_EQ(LabelsOf(*chart->BottomAxis()).labels.size(), 3u);
}

// Each label stands where what it names begins, and goes on evenly when the axis moves on.
TEST_F(AxisTest, DatesAreLabelledByTheCalendar) {
  struct Case {
    const char* format;
    int years;
    double increment;
    int months;  // from one label to the next
  };
  const Case cases[] = {
      {"mmm", 1, 0, 1},   {"mmm", 1, 31, 1},    {"m/yy", 3, 0, 3},   {"m/yy", 3, 182, 6},
      {"yyyy", 6, 0, 12}, {"yyyy", 6, 366, 12}, {"yyyy", 40, 0, 48}, {"yyyy", 40, 1461, 48},
  };
  TChartAxis* axis = chart->BottomAxis();
  axis->SetMinimumRound(true);
  axis->SetMaximumRound(true);
  series->XValues()->SetDateTime(true);
  for (const Case& c : cases)
    for (int start : {1987, 2015, 2023}) {
      series->Clear();
      for (int year = 0; year < c.years; ++year)
        for (int month = 1; month <= 12; ++month)
          series->AddXY(EncodeDate(start + year, month, 10), month);
      axis->SetDateTimeFormat(c.format);
      axis->SetIncrement(c.increment);
      Show(chart);
      const auto labels = LabelsOf(*axis).labels;
      EXPECT_GE(labels.size(), 3u) << c.format;
      // Its rounded ends, too.
      std::vector<double> values = {axis->Scale().Minimum, axis->Scale().Maximum};
      for (const AxisLabel& label : labels) values.push_back(label.value);
      for (const double value : values) {
        const DateParts date = DecodeDate(value);
        EXPECT_EQ(date.day, 1) << c.format;
        EXPECT_EQ((date.year * 12 + date.month - 1) % c.months, 0) << c.format;
      }
    }
  EXPECT_THROW(axis->SetLogarithmic(true), AxisException);
}

TEST_F(AxisTest, LabelsStandAtTheSecondsThatTheyName) {
  const double second = DateTimeStep(kSecondStep);
  const double start = EncodeDate(2023, 12, 9) + 0.5;
  series->Clear();
  series->XValues()->SetDateTime(true);
  for (int i = 0; i < 3; ++i) series->AddXY(start + i * second, i);
  for (double range : {3.0, 8.0, 20.0, 100.0}) {
    chart->BottomAxis()->SetMinMax(start + 0.3 * second, start + (0.3 + range) * second);
    Show(chart);
    const auto labels = LabelsOf(*chart->BottomAxis()).labels;
    EXPECT_GE(labels.size(), 2u) << range;
    for (const AxisLabel& label : labels) {
      const double seconds = (label.value - start) / second;
      EXPECT_NEAR(seconds, std::nearbyint(seconds), 1e-3) << range << " " << label.text;
    }
  }
}

TEST_F(AxisTest, SmallValuesHaveAllTheirDigits) {
  TChartAxis* axis = chart->LeftAxis();
  axis->SetMinMax(0, 0.0005);
  Show(chart);
  EXPECT_EQ(LabelsOfAxis(axis),
            "0.0005 0.00045 0.0004 0.00035 0.0003 0.00025 0.0002 0.00015 0.0001 0.00005 0 ");
  axis->SetMinMax(0, 0.002);
  axis->SetIncrement(0.001);
  axis->SetAxisValuesFormat("0.0000");
  Show(chart);
  EXPECT_EQ(LabelsOfAxis(axis), "0.0020 0.0010 0.0000 ");
  axis->SetIncrement(0);
  axis->SetAxisValuesFormat(kDefaultValueFormat);
  axis->SetMinMax(1e-7, 1e-4);
  axis->SetLogarithmic(true);
  Show(chart);
  EXPECT_EQ(LabelsOfAxis(axis), "0.0000001 0.000001 0.00001 0.0001 ");
  series->AddPoint(0.0005);
  series->Marks()->SetStyle(smsValue);
  EXPECT_EQ(series->MarkText(3), "0.0005");
}

TEST_F(AxisTest, TheProgramIsAskedForLabelsAndTitle) {
  struct TListener : TObject {
    void Draw(TChartAxis*, int&, int&, int&, std::string& text, bool& draws) {
      texts += text + " ";
      draws = text != "50";
    }
    std::string texts;
  };
  const auto listener = MakeOwned<TListener>();
  TChartAxis* axis = chart->LeftAxis();
  axis->SetIncrement(50);
  axis->Title()->SetCaption("dB");
  axis->OnDrawLabel = TAxisDrawLabelEvent::Of<&TListener::Draw>(listener.get());
  Show(chart);
  EXPECT_EQ(listener->texts.substr(0, 12), "dB 100 50 0 ");
  axis->OnDrawLabel = {};
}

TEST_F(AxisTest, WrongSettingsAreRefused) {
  TChartAxis* axis = chart->LeftAxis();
  axis->SetMinMax(0, 100);
  EXPECT_THROW(axis->SetMinimum(1000), AxisException);
  EXPECT_THROW(axis->SetMaximum(-1), AxisException);
  axis->SetAutomatic(true);
  EXPECT_THROW(axis->SetIncrement(-1), AxisException);
  EXPECT_THROW(axis->SetLogarithmicBase(1), AxisException);
  EXPECT_THROW(axis->SetLabelsSeparation(-1), AxisException);
  series->AddPoint(-5);
  EXPECT_THROW(axis->SetLogarithmic(true), AxisException);
  EXPECT_FALSE(axis->Logarithmic());
  EXPECT_TRUE(axis->Automatic());
}

// Neither what is shown now nor a zoom stands in the way.
TEST_F(AxisTest, BothEndsAreSetOneAfterTheOther) {
  TChartAxis* axis = chart->LeftAxis();
  for (const bool isZoomed : {false, true})
    for (const bool isMinimumFirst : {false, true})
      for (const double minimum : {20.0, 200.0, -200.0}) {
        axis->SetAutomatic(true);
        if (isZoomed) axis->Zoom(40, 50);
        if (isMinimumFirst) axis->SetMinimum(minimum);
        axis->SetMaximum(minimum + 60);
        axis->SetMinimum(minimum);
        chart->UndoZoom();
        Show(chart);
        EXPECT_EQ(axis->Scale().Minimum, minimum);
        EXPECT_EQ(axis->Scale().Maximum, minimum + 60);
      }
}

TEST_F(AxisTest, AnAxisThatIsFixedKeepsBothEnds) {
  TChartAxis* axis = chart->LeftAxis();
  axis->SetMinimum(-50);
  Show(chart);
  series->AddPoint(200);
  const double maximum = axis->Maximum();
  series->AddPoint(maximum + 50);
  axis->SetAutomatic(false);  // where it is by now
  series->AddPoint(maximum + 100);
  Show(chart);
  EXPECT_EQ(axis->Minimum(), -50);
  EXPECT_EQ(axis->Maximum(), maximum + 50);
}

TEST_F(AxisTest, AnAxisThatIsFixedStaysForTheNextMeasurement) {
  TChartAxis* axis = chart->LeftAxis();
  series->AddPoint(-10);
  Show(chart);
  series->Clear();
  axis->SetAutomatic(false);
  EXPECT_EQ(axis->Minimum(), -10);
  EXPECT_EQ(axis->Maximum(), 100);
}

TEST_F(AxisTest, AFixedEndStaysWhileTheOtherFollows) {
  TChartAxis* axis = chart->LeftAxis();
  axis->SetMinimum(-20);
  series->AddPoint(300);
  EXPECT_EQ(axis->Maximum(), 300);  // also before it is shown
  Show(chart);
  EXPECT_EQ(axis->Scale().Minimum, -20);
  EXPECT_EQ(axis->Scale().Maximum, 300);
  axis->SetAutomaticMinimum(true);
  EXPECT_TRUE(axis->Automatic());
}

TEST_F(AxisTest, ScrollingEndsWithTheValues) {
  TChartAxis* axis = chart->LeftAxis();
  axis->Scroll(2, true);
  EXPECT_TRUE(axis->Automatic());
  axis->SetMinMax(0, 50);
  axis->Scroll(2, true);
  EXPECT_EQ(axis->Maximum(), 52);
  // Who looks at a part of it comes back to where the axis is by then.
  axis->Zoom(10, 20);
  axis->Scroll(3);
  EXPECT_EQ(axis->Minimum(), 13);
  axis->UndoZoom();
  EXPECT_EQ(axis->Minimum(), 5);
  EXPECT_EQ(axis->Maximum(), 55);
  axis->SetMinMax(5, 5);
  EXPECT_GT(axis->Maximum(), axis->Minimum());
  // What the program shows after it has reset a zoom is no part of that.
  axis->Zoom(10, 20);
  axis->SetAutomatic(true);
  axis->Scroll(10);
  const double minimum = axis->Minimum();
  axis->UndoZoom();
  EXPECT_EQ(axis->Minimum(), minimum);
}

TEST_F(AxisTest, RoundedEndsAreMultiplesOfTheStep) {
  series->Clear();
  for (double value : {3.0, 97.0}) series->AddPoint(value);
  chart->LeftAxis()->SetMaximumRound(true);
  chart->LeftAxis()->SetMinimumRound(true);
  Show(chart);
  EXPECT_EQ(chart->LeftAxis()->Scale().Minimum, 0);
  EXPECT_EQ(chart->LeftAxis()->Scale().Maximum, 100);
}

TEST_F(AxisTest, OffsetsKeepPixelsFreeAtTheEnds) {
  chart->BottomAxis()->SetMinimumOffset(20);
  chart->BottomAxis()->SetMaximumOffset(30);
  Show(chart);
  EXPECT_NEAR(chart->BottomAxis()->ValueToPixel(0), chart->PlotRect().Left + 20, 1);
  EXPECT_NEAR(chart->BottomAxis()->ValueToPixel(2), chart->PlotRect().Right - 30, 1);
}

TEST_F(AxisTest, TheProgramCanSetLabels) {
  TAxisItems* items = chart->LeftAxis()->Items();
  items->Add(10, "low");
  items->Add(90);
  items->Add(1000, "out of sight");
  Show(chart);
  EXPECT_EQ(LabelsOfAxis(chart->LeftAxis()), "low 90 ");
  items->Clear();
  Show(chart);
  EXPECT_NE(LabelsOfAxis(chart->LeftAxis()), "");
}

TEST_F(AxisTest, LabelsStayInsideTheBorderAtAnyAngle) {
  chart->SetColor(clWhite);
  chart->SetBevelOuter(bvNone);
  series->SetHorizAxis(aBothHorizAxis);
  series->SetVertAxis(aBothVertAxis);
  for (int angle = -180; angle <= 180; angle += 15) {
    for (TChartAxis* axis : chart->Axes()) {
      axis->SetLabelsAngle(angle);
      axis->SetAxisValuesFormat("0.000 MHz");
    }
    Show(chart);
    const PixelImage picture = Picture(static_cast<TForm*>(chart->Parent()));
    int marked = 0;
    for (int y = 0; y < picture.height; ++y)
      for (int x = 0; x < picture.width; ++x) {
        const bool isEdge = x == 0 || y == 0 || x == picture.width - 1 || y == picture.height - 1;
        marked += isEdge && (picture.Row(y)[x] & 0xFFFFFF) != 0xFFFFFF;
      }
    EXPECT_EQ(marked, 0) << angle;
  }
}

TEST_F(AxisTest, AlternatingLabelsKeepApartInTheirRows) {
  TChartAxis* axis = chart->BottomAxis();
  axis->SetAxisValuesFormat("0.0000000 MHz");
  axis->SetLabelsAlternate(true);
  Show(chart);
  const auto labels = LabelsOf(*axis).labels;
  ASSERT_GE(labels.size(), 2u);
  for (std::size_t i = 2; i < labels.size(); ++i) {
    const int width = chart->DrawSurface()->TextWidth(labels[i].text);
    EXPECT_GT(std::abs(labels[i].pixel - labels[i - 2].pixel), width);
  }
}

TEST_F(AxisTest, ALogarithmicAxisBeginsAtTheSmallestValueThatItCanShow) {
  series->Clear();
  for (double value : {0.0, 0.001, 0.02, 0.5}) series->AddPoint(value);
  TChartAxis* axis = chart->LeftAxis();
  axis->SetLogarithmic(true);
  Show(chart);
  EXPECT_EQ(axis->ValueToPixel(0.001), chart->PlotRect().Bottom);
  EXPECT_EQ(axis->ValueToPixel(0), chart->PlotRect().Bottom);
  EXPECT_EQ(axis->ValueToPixel(0.5), chart->PlotRect().Top);
  axis->SetAxisValuesFormat("0.0E+0");
  Show(chart);
  EXPECT_EQ(LabelsOfAxis(axis), "1.0E-3 1.0E-2 1.0E-1 ");

  // The wheel keeps the proportions.
  const double ratio = axis->Scale().Maximum / axis->Scale().Minimum;
  display().MoveMouse(chart->ClientToScreen({200, 100}));
  display().Wheel(120);
  Application()->ProcessMessages();
  EXPECT_GT(axis->Minimum(), 0.001);
  EXPECT_NEAR(axis->Maximum() / axis->Minimum(), ratio, 1e-6);
}

TEST_F(AxisTest, SettingsThatNoChartCanFollowEndSomewhere) {
  chart->LeftAxis()->SetLogarithmicBase(1.000000001);
  chart->LeftAxis()->SetLogarithmic(true);
  chart->Legend()->Show();
  chart->Pages()->SetMaxPointsPerPage(2);
  chart->Owner()->SetName("Form");
  const std::string text = DescribeForm(chart->Owner());
  const std::size_t place = text.find("Pages.MaxPointsPerPage");
  auto* form = New<TForm>(Application());
  chart->Owner()->SetName("Original");
  ReadForm(text.substr(0, place) + "Pages.Current = 3000000\n" + text.substr(place), form);
  Application()->ProcessMessages();
  TBlurFilter::Blur(chart->CreateBitmap().get(), {0, 0, 10, 10}, 2000000000);
}

TEST_F(AxisTest, DatesBeyondAnyCalendarEndSomewhere) {
  series->XValues()->SetDateTime(true);
  chart->BottomAxis()->SetIncrement(0.5);
  chart->BottomAxis()->SetMinMax(-8e307, 1);
  Show(chart);
  EXPECT_LE(LabelsOf(*chart->BottomAxis()).labels.size(), 1u);
}

TEST_F(AxisTest, TitlesHaveTheRoomOfAllThatIsSeen) {
  TChartAxisTitle* title = chart->LeftAxis()->Title();
  const auto leftWith = [&](const char* caption, TTextFormat format) {
    title->SetCaption(caption);
    title->SetTextFormat(format);
    Show(chart);
    return chart->PlotRect().Left;
  };
  const int none = leftWith("", ttfNormal);
  const int one = leftWith("Level", ttfNormal);
  const int two = leftWith("Level\rdBuV", ttfNormal);
  EXPECT_GT(one, none);
  EXPECT_EQ(two - one, one - none);
  // Tags are no part of the text, turned as it is.
  EXPECT_EQ(leftWith("<u>Level</u>", ttfHtml), one);
  EXPECT_EQ(leftWith("<u>Level</u><br>dBuV", ttfHtml), two);
}
