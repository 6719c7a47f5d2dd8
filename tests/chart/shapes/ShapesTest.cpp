#include <functional>

#include "ChartStrings.h"
#include "ChartUnits.h"
#include "ControlsTest.h"
#include "FormText.h"
#include "ReferencePicture.h"
#include "TAreaSeries.h"
#include "TChart.h"

namespace {

class ShapesTest : public ControlsTest {
 protected:
  void SetUp() override {
    ControlsTest::SetUp();
    units_.emplace(ChartUnits());
    form = MakeForm(400, 300);
  }
  void TearDown() override {
    units_.reset();
    ControlsTest::TearDown();
  }

  // With a number of series of some points each.
  TChart* MakeChart(const TRect& place, int seriesCount, int points = 6) {
    auto* chart = New<TChart>(form);
    chart->SetBoundsRect(place);
    chart->SetParent(form);
    chart->SetView3D(false);
    chart->SetBevelOuter(bvNone);
    chart->SetColor(clWhite);
    for (int i = 0; i < seriesCount; ++i) {
      auto* series = New<TAreaSeries>(chart);
      series->SetTitle("Signal " + std::to_string(i + 1));
      series->SetParentChart(chart);
      for (int x = 0; x < points; ++x) series->AddXY(x, (x * 7 + i * 5) % 11);
    }
    return chart;
  }

  std::optional<UnitRun> units_;
  TForm* form = nullptr;
};

TEST_F(ShapesTest, TitlesTakeTheirRoom) {
  TChart* chart = MakeChart({0, 0, 400, 300}, 0);
  chart->SetAxisVisible(false);
  chart->SetMarginUnits(muPixels);
  const auto plot = [&] {
    Application()->ProcessMessages();
    return chart->PlotRect();
  };
  const TRect whole = plot();
  chart->Title()->Hide();
  chart->Title()->Text()->SetText("hidden");
  EXPECT_EQ(plot(), whole);
  chart->Title()->Frame()->Hide();
  chart->Title()->Show();
  const int line = plot().Top - whole.Top - 5;
  EXPECT_GT(line, 8);
  chart->Foot()->Frame()->Hide();
  chart->Foot()->Text()->SetText("a\nb\nc");
  EXPECT_EQ(plot().Bottom, whole.Bottom - 3 * line - 5);
  chart->Foot()->SetLeft(10);
  EXPECT_EQ(plot().Bottom, whole.Bottom) << "one with its own place takes no room";
  EXPECT_TRUE(chart->Title()->Clicked(200, whole.Top + 5));
  EXPECT_FALSE(chart->Title()->Clicked(20, whole.Top + 5)) << "as wide as its text";
}

TEST_F(ShapesTest, AnHtmlTitleTakesTheRoomOfAllItsLines) {
  TChart* chart = MakeChart({0, 0, 400, 300}, 1);
  const auto topWith = [&](const char* text) {
    chart->Title()->Text()->SetText(text);
    Application()->ProcessMessages();
    return chart->PlotRect().Top;
  };
  const int two = topWith("one\ntwo");
  chart->Title()->SetTextFormat(ttfHtml);
  EXPECT_EQ(topWith("one<br>two"), two);
}

TEST_F(ShapesTest, ALongTitleInTheLegendLeavesRoomForTheSeries) {
  TChart* chart = MakeChart({0, 0, 400, 300}, 2);
  chart->GetSeries(0)->SetTitle(std::string(300, 'x'));
  Application()->ProcessMessages();
  EXPECT_GT(chart->PlotWidth(), 100);
  chart->Legend()->SetAlignment(laBottom);
  Application()->ProcessMessages();
  EXPECT_FALSE(chart->Legend()->ShapeBounds.IsEmpty());
  EXPECT_EQ(chart->Legend()->Clicked(200, chart->Legend()->ShapeBounds.Bottom - 8), 1);
}

TEST_F(ShapesTest, ALegendWritesDatesAsTheAxisDoes) {
  TChart* chart = MakeChart({0, 0, 400, 300}, 1, 4);
  chart->GetSeries(0)->XValues()->SetDateTime(true);
  chart->Legend()->SetTextStyle(ltsXValue);
  const auto width = [&] {
    chart->Invalidate();
    Application()->ProcessMessages();
    return chart->Legend()->ShapeBounds.Width();
  };
  width();
  chart->GetSeries(0)->Clear();
  for (const double time : {0.25, 0.5}) chart->GetSeries(0)->AddXY(time, 1);
  const int times = width();
  EXPECT_EQ(times, width());
}

TEST_F(ShapesTest, ALegendListsSeriesOrPoints) {
  TChart* chart = MakeChart({0, 0, 400, 300}, 1, 4);
  TChartLegend* legend = chart->Legend();
  const auto text = [&](int row) { return legend->GetLegendText(row); };
  EXPECT_EQ(legend->ResolveLegendStyle(), lsValues);
  EXPECT_EQ(text(1), "7");
  chart->GetSeries(0)->SetPointLabel(1, "peak");
  EXPECT_EQ(text(1), "7\x06peak") << "in two columns";
  auto* second = New<TAreaSeries>(chart);
  second->SetTitle("Second");
  second->SetParentChart(chart);
  EXPECT_EQ(legend->ResolveLegendStyle(), lsSeries);
  EXPECT_EQ(text(1), "Second");
  chart->GetSeries(0)->SetShowInLegend(false);
  EXPECT_EQ(text(0), "Second");
  second->SetActive(false);
  EXPECT_EQ(legend->TotalItems(0), 0);
  legend->SetCheckBoxes(true);
  EXPECT_EQ(legend->TotalItems(0), 1) << "to be switched on again";

  EXPECT_THROW(legend->SetFirstValue(-1), LegendException);
  EXPECT_EQ(legend->FirstValue(), 0);
  legend->SetSeries(second);
  Free(second);
  EXPECT_EQ(legend->Series(), nullptr);
  Application()->ProcessMessages();
}

TEST_F(ShapesTest, ClicksInALegendFindTheirRow) {
  TChart* chart = MakeChart({0, 0, 400, 300}, 4);
  TChartLegend* legend = chart->Legend();
  const auto rowsDown = [&] {
    Application()->ProcessMessages();
    std::string rows;
    const TRect& box = legend->ShapeBounds;
    for (int y = box.Top; y < box.Bottom; y += 2) {
      const int row = legend->Clicked((box.Left * 3 + box.Right) / 4, y);
      const char digit = row < 0 ? '-' : static_cast<char>('0' + row);
      if (rows.empty() || rows.back() != digit) rows += digit;
    }
    return rows;
  };
  EXPECT_EQ(rowsDown(), "-0123-");
  legend->SetInverted(true);
  EXPECT_EQ(rowsDown(), "-3210-");
  legend->SetMaxNumRows(2);
  legend->SetInverted(false);
  EXPECT_EQ(rowsDown(), "-01-");
  legend->SetMaxNumRows(0);
  legend->SetAlignment(laBottom);
  chart->SetWidth(200);
  EXPECT_EQ(rowsDown(), "-02-") << "two columns";
  EXPECT_EQ(legend->Clicked(0, 0), -1);
}

TEST_F(ShapesTest, CheckBoxesSwitchSeries) {
  TChart* chart = MakeChart({0, 0, 400, 300}, 3);
  TChartLegend* legend = chart->Legend();
  const auto active = [&] {
    std::string marks;
    for (const TChartSeries* series : chart->SeriesList()) marks += series->Active() ? 'x' : '-';
    return marks;
  };
  EXPECT_FALSE(legend->CheckBoxClick(0)) << "there are none";
  legend->SetCheckBoxes(true);
  EXPECT_TRUE(legend->CheckBoxClick(1));
  EXPECT_EQ(active(), "x-x");
  EXPECT_TRUE(legend->CheckBoxClick(1));
  legend->SetCheckBoxesStyle(cbsRadio);
  EXPECT_EQ(active(), "x--");
  legend->CheckBoxClick(2);
  EXPECT_EQ(active(), "--x");
  EXPECT_FALSE(legend->CheckBoxClick(7));
}

TEST_F(ShapesTest, OneOfSeveralGroupsKeepsTheSeriesThatItShares) {
  TChart* chart = MakeChart({0, 0, 400, 300}, 3);
  TSeriesGroups* groups = chart->SeriesGroups();
  for (int i = 0; i < 2; ++i) {
    auto* group = New<TSeriesGroup>(groups);
    group->Add(chart->GetSeries(i));
    group->Add(chart->GetSeries(2));
  }
  TChartLegend* legend = chart->Legend();
  legend->SetLegendStyle(lsSeriesGroups);
  legend->SetCheckBoxes(true);
  legend->SetCheckBoxesStyle(cbsRadio);
  legend->CheckBoxClick(0);
  EXPECT_TRUE(chart->GetSeries(0)->Active());
  EXPECT_FALSE(chart->GetSeries(1)->Active());
  EXPECT_TRUE(chart->GetSeries(2)->Active());
  Application()->ProcessMessages();
  groups->Item(0)->SetName("Both");
  Application()->ProcessMessages();
  EXPECT_EQ(legend->Items()[0]->Text(), "Both") << "at once";
  legend->Items()[1]->SetText("mine");
  Free(groups->Item(1));
  Application()->ProcessMessages();  // and nothing is raised
  EXPECT_FALSE(legend->CheckBoxClick(1));
}

TEST_F(ShapesTest, RowsKeepTextsThatAreSetOnThem) {
  TChart* chart = MakeChart({0, 0, 400, 300}, 2);
  Application()->ProcessMessages();
  EXPECT_EQ(chart->Legend()->Items()[1]->Text(), "Signal 2");
  chart->Legend()->Items()[1]->SetText("mine");
  Application()->ProcessMessages();
  EXPECT_EQ(chart->Legend()->Items()[1]->Text(), "mine");
  EXPECT_EQ(chart->Legend()->Items()[0]->Text(), "Signal 1");
  chart->Legend()->Items().Clear();
  Application()->ProcessMessages();
  EXPECT_EQ(chart->Legend()->Items()[1]->Text(), "Signal 2");
}

// Frees the chart in the handler of one of its events.
class TKiller : public TObject {
  CLASS(TKiller, TObject)
 public:
  TChart* chart = nullptr;
  void Notify(TObject*) { Free(chart); }
  void LegendRect(TCustomChart*, TRect&) { Free(chart); }
  void LegendPos(TCustomChart*, int, int&, int&, int&) { Free(chart); }
  void LegendText(TCustomChart*, TLegendStyle, int, std::string&) { Free(chart); }
  void Symbol(TObject*, TChartSeries*, int, const TRect&) { Free(chart); }
};

TEST_F(ShapesTest, HandlersMayFreeTheChartWhileItIsDrawn) {
  const auto killer = MakeOwned<TKiller>();
  TKiller* k = killer.get();
  const std::function<void(TChart*)> cases[] = {
      [k](TChart* c) { c->OnBeforeDrawChart = TNotifyEvent::Of<&TKiller::Notify>(k); },
      [k](TChart* c) { c->OnBeforeDrawAxes = TNotifyEvent::Of<&TKiller::Notify>(k); },
      [k](TChart* c) { c->OnBeforeDrawSeries = TNotifyEvent::Of<&TKiller::Notify>(k); },
      [k](TChart* c) { c->OnAfterDraw = TNotifyEvent::Of<&TKiller::Notify>(k); },
      [k](TChart* c) { c->OnGetLegendRect = TOnGetLegendRect::Of<&TKiller::LegendRect>(k); },
      [k](TChart* c) { c->OnGetLegendPos = TOnGetLegendPos::Of<&TKiller::LegendPos>(k); },
      [k](TChart* c) { c->OnGetLegendText = TOnGetLegendText::Of<&TKiller::LegendText>(k); },
      [k](TChart* c) { c->Legend()->Symbol()->OnDraw = TSymbolDrawEvent::Of<&TKiller::Symbol>(k); },
  };
  for (const auto& bind : cases) {
    k->chart = MakeChart({0, 0, 300, 200}, 2);
    bind(k->chart);
    Application()->ProcessMessages();
    EXPECT_EQ(k->chart, nullptr);
    // Also outside of a paint message.
    k->chart = MakeChart({0, 0, 300, 200}, 2);
    bind(k->chart);
    EXPECT_THROW(k->chart->CreateBitmap(), EAbort);
  }
}

constexpr char kAllChanged[] = R"(Chart: TChart {
  BackWall.Color = clRed
  BackWall.EndPosition = 50
  BackWall.Size = 3
  BackWall.Transparent = False
  LeftWall.AutoHide = True
  LeftWall.Dark3D = False
  LeftWall.StartPosition = 5
  RightWall.Visible = True
  Foot.Alignment = taLeftJustify
  Foot.Font.Color = clBlue
  Foot.Text.Strings = ( "one" "two" )
  Title.AdjustFrame = False
  Title.Bevel = bvRaised
  Title.Frame.Visible = False
  Title.RoundSize = 5
  Title.Transparent = False
  Title.VertMargin = 1
  Title.Visible = False
  Legend.Alignment = laLeft
  Legend.CheckBoxes = True
  Legend.CheckBoxesStyle = cbsRadio
  Legend.CustomPosition = True
  Legend.DividingLines.Visible = True
  Legend.FirstValue = 2
  Legend.Inverted = True
  Legend.Left = 20
  Legend.LegendStyle = lsLastValues
  Legend.Shadow.Visible = True
  Legend.Symbol.Continuous = True
  Legend.Symbol.Position = spRight
  Legend.Symbol.Width = 5
  Legend.TextStyle = ltsXAndText
  Legend.Title.Text.Strings = ( "Series" )
  Legend.Top = 30
  Legend.Visible = False
})";

TEST_F(ShapesTest, AreStoredWithTheirChart) {
  const auto fresh = MakeOwned<TChart>(nullptr);
  const std::string plain = DescribeForm(fresh.get());
  for (const char* word : {"Wall", "Title", "Foot", "Legend"})
    EXPECT_EQ(plain.find(word), std::string::npos) << plain;
  const Owned<TComponent> chart(ReadForm(kAllChanged, nullptr));
  const std::string description = DescribeForm(chart.get());
  const std::string_view all = kAllChanged;
  for (std::size_t at = all.find("\n  "); at != all.npos; at = all.find("\n  ", at + 1)) {
    const std::string_view line = all.substr(at + 3, all.find_first_of("(\n", at + 1) - at - 3);
    EXPECT_NE(description.find(line), std::string::npos) << line << " is lost:\n" << description;
  }
  const Owned<TComponent> again(ReadForm(description, nullptr));
  EXPECT_EQ(DescribeForm(again.get()), description);
  fresh->Assign(chart.get());
  fresh->SetName("Chart");
  fresh->SetBoundsRect({0, 0, 400, 250});
  const std::string copied = DescribeForm(fresh.get());
  for (const char* line : {"Legend.Top = 30", "Title.RoundSize = 5", "BackWall.Size = 3"})
    EXPECT_NE(copied.find(line), std::string::npos) << copied;
}

TEST_F(ShapesTest, LegendsLookAsTheyDid) {
  form->SetClientWidth(980);
  form->SetClientHeight(750);
  int count = 0;
  const auto add = [&](int series, const std::function<void(TChart*)>& change) {
    TChart* chart = MakeChart(Bounds(10 + count % 4 * 242, 10 + count / 4 * 185, 235, 178), series);
    ++count;
    change(chart);
  };
  add(3, [](TChart* c) {
    c->Title()->Text()->SetText("Spectrum");
    c->Foot()->Text()->SetText("IF in MHz\nmeasured today");
  });
  add(3, [](TChart* c) { c->Legend()->SetAlignment(laLeft); });
  add(3, [](TChart* c) {
    c->Legend()->SetAlignment(laTop);
    c->Title()->Text()->SetText("Below the title");
  });
  add(5, [](TChart* c) {
    c->Legend()->SetAlignment(laBottom);
    c->Foot()->Text()->SetText("Above the foot");
  });

  add(1, [](TChart*) {});
  add(1, [](TChart* c) {
    c->Legend()->SetTextStyle(ltsXValue);
    c->Legend()->SetInverted(true);
    c->Legend()->SetMaxNumRows(4);
    c->Legend()->DividingLines()->SetColor(clSilver);
    c->Legend()->DividingLines()->Show();
  });
  add(3, [](TChart* c) {
    c->Legend()->SetCheckBoxes(true);
    c->GetSeries(1)->SetActive(false);
  });
  add(3, [](TChart* c) {
    c->Legend()->SetAlignment(laBottom);
    c->Legend()->SetCheckBoxes(true);
    c->Legend()->SetCheckBoxesStyle(cbsRadio);
  });

  add(2, [](TChart* c) {
    c->Legend()->Title()->Text()->SetText("Series");
    c->Legend()->Shadow()->Show();
    c->Legend()->SetRoundSize(12);
    c->Legend()->Symbol()->SetPosition(TLegendSymbolPosition::spRight);
  });
  add(2, [](TChart* c) {
    c->Legend()->SetLeft(60);
    c->Legend()->SetTop(30);
    c->Legend()->SetTransparency(30);
    c->Legend()->SetFontSeriesColor(true);
  });
  add(1, [](TChart* c) {
    c->Legend()->Hide();
    c->Title()->SetTransparent(false);
    c->Title()->SetAlignment(taLeftJustify);
    c->Title()->Shadow()->Show();
    c->Title()->Text()->SetText("On the left");
    c->SubTitle()->SetAlignment(taRightJustify);
    c->SubTitle()->Text()->SetText("and on the right");
  });
  add(1, [](TChart* c) {
    c->Legend()->Hide();
    c->Title()->SetTextFormat(ttfHtml);
    c->Title()->Text()->SetText("<b>Level</b> in <font color=\"#E07B39\">dBuV</font>");
    c->SubFoot()->Text()->SetText("above the lowest");
    c->Foot()->Text()->SetText("the lowest");
  });

  add(2, [](TChart* c) {
    c->SetView3D(true);
    c->Legend()->Hide();
  });
  add(2, [](TChart* c) {
    c->SetView3D(true);
    c->Legend()->Hide();
    for (TChartWall* wall :
         {static_cast<TChartWall*>(c->BackWall()), static_cast<TChartWall*>(c->LeftWall()),
          static_cast<TChartWall*>(c->BottomWall())})
      wall->SetSize(6);
    c->BackWall()->SetTransparent(false);
  });
  add(2, [](TChart* c) {
    c->SetView3D(true);
    c->View3DOptions()->SetOrthogonal(false);
    c->Legend()->Hide();
    c->BackWall()->SetTransparent(false);
    c->BackWall()->Gradient()->SetEndColor(clSkyBlue);
    c->BackWall()->Gradient()->Show();
  });
  add(1, [](TChart* c) {
    c->Legend()->Hide();
    c->BackWall()->SetTransparent(false);
    c->BackWall()->SetColor(clCream);
  });
  EXPECT_TRUE(MatchesPicture(Picture(form), "chart/shapes/charts.png"));
}

}  // namespace
