#include <gtest/gtest.h>

#include <numeric>

#include "ChartColors.h"
#include "ChartGeometry.h"
#include "ChartSettings.h"
#include "ClassRegistry.h"
#include "FormText.h"
#include "Published.h"
#include "TChartBrush.h"
#include "TComponent.h"
#include "TTeeFont.h"
#include "TView3DOptions.h"

namespace {

// Has one of each, as charts do.
class TLooks : public TComponent {
  PUBLISHED_CLASS(TLooks, TComponent)
 public:
  void Create(TComponent* owner) override {
    Inherited::Create(owner);
    const auto changed = TNotifyEvent::Of<&TLooks::Changed>(this);
    brush_ = New<TChartBrush>(changed);
    font_ = New<TTeeFont>(changed);
    grid_ = New<TDottedGrayPen>(changed);
    pen_ = New<TChartPen>(changed);
    view_ = New<TView3DOptions>(changed);
  }
  TChartBrush* Brush() const { return brush_; }
  void SetBrush(TChartBrush* value) { brush_->Assign(value); }
  TTeeFont* Font() const { return font_; }
  void SetFont(TTeeFont* value) { font_->Assign(value); }
  TDottedGrayPen* Grid() const { return grid_; }
  void SetGrid(TDottedGrayPen* value) { grid_->Assign(value); }
  TChartPen* Pen() const { return pen_; }
  void SetPen(TChartPen* value) { pen_->Assign(value); }
  TView3DOptions* View() const { return view_; }
  void SetView(TView3DOptions* value) { view_->Assign(value); }
  int changes = 0;

 protected:
  void FreeParts() override {
    Free(brush_);
    Free(font_);
    Free(grid_);
    Free(pen_);
    Free(view_);
  }

 private:
  void Changed(TObject*) { ++changes; }
  TChartBrush* brush_ = nullptr;
  TTeeFont* font_ = nullptr;
  TDottedGrayPen* grid_ = nullptr;
  TChartPen* pen_ = nullptr;
  TView3DOptions* view_ = nullptr;
};

std::span<const Published> TLooks::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(Brush), PROPERTY(Font), PROPERTY(Grid),
                                        PROPERTY(Pen), PROPERTY(View)};
  return items;
}

// Every property of each, other than it starts with.
constexpr char kAllChanged[] = R"(Looks: TLooks {
  Brush.BackColor = clYellow
  Brush.Color = clRed
  Brush.Gradient.Angle = 30
  Brush.Gradient.Balance = 20
  Brush.Gradient.Colors = < { Color = clRed Offset = 0.25 Transparency = 40 } { } >
  Brush.Gradient.Direction = gdRadial
  Brush.Gradient.EndColor = clBlue
  Brush.Gradient.MidColor = clLime
  Brush.Gradient.RadialX = 3
  Brush.Gradient.RadialY = 4
  Brush.Gradient.StartColor = clNavy
  Brush.Gradient.Visible = True
  Brush.Style = bsCross
  Font.Color = clRed
  Font.Emboss.Visible = True
  Font.Emboss.HorizSize = 2
  Font.Gradient.Visible = True
  Font.OutLine.Visible = True
  Font.Quality = fqBest
  Font.Shadow.Clip = True
  Font.Shadow.Color = clBlack
  Font.Shadow.HorizSize = 1
  Font.Shadow.Smooth = True
  Font.Shadow.SmoothBlur = 2
  Font.Shadow.Transparency = 50
  Font.Shadow.VertSize = -1
  Font.Shadow.Visible = True
  Font.Style = [fsBold]
  Grid.Color = clSilver
  Grid.Style = psSolid
  Grid.Visible = False
  Pen.Color = clWhite
  Pen.EndStyle = esFlat
  Pen.JoinStyle = jsMitter
  Pen.SmallDots = True
  Pen.Style = psDash
  Pen.Visible = False
  Pen.Width = 3
  View.Elevation = 1
  View.FontZoom = 2
  View.OrthoAngle = 3
  View.Orthogonal = False
  View.Rotation = 4
  View.Zoom = 5
  View.ZoomText = ztAuto
})";

TEST(AttributesTest, AreStoredWhereTheyDifferAndReadBack) {
  RegisterClass(TLooks::Class());
  const auto fresh = MakeOwned<TLooks>(nullptr);
  const std::string plain = DescribeForm(fresh.get());
  for (const char* word : {"Brush", "Grid", "Pen", "View", "Color", "Shadow"})
    EXPECT_EQ(plain.find(word), std::string::npos) << plain;

  const Owned<TComponent> changed(ReadForm(kAllChanged, nullptr));
  const std::string description = DescribeForm(changed.get());
  std::size_t at = 0;
  const std::string_view all = kAllChanged;
  while ((at = all.find("\n  ", at)) != all.npos) {
    const std::string_view line = all.substr(at + 3, all.find_first_of("=<", at) - at - 4);
    EXPECT_NE(description.find(line), std::string::npos) << line << " is lost:\n" << description;
    ++at;
  }
  const Owned<TComponent> again(ReadForm(description, nullptr));
  EXPECT_EQ(DescribeForm(again.get()), description);

  // Assigning copies all of it, and says so once for each object; the second time nothing changes.
  auto* source = static_cast<TLooks*>(changed.get());
  for (const int changes : {5, 0}) {
    fresh->changes = 0;
    fresh->SetBrush(source->Brush());
    fresh->SetFont(source->Font());
    fresh->SetGrid(source->Grid());
    fresh->SetPen(source->Pen());
    fresh->SetView(source->View());
    EXPECT_EQ(fresh->changes, changes);
    fresh->SetName("Looks");
    EXPECT_EQ(DescribeForm(fresh.get()), description);
  }
  UnRegisterClass(TLooks::Class());
}

TEST(AttributesTest, GradientsRunFromStartToEndOverTheirMiddle) {
  const auto gradient = MakeOwned<TTeeGradient>();
  gradient->SetStartColor(clWhite);
  gradient->SetEndColor(clBlack);
  EXPECT_EQ(gradient->Stops(), (std::vector<ColorStop>{{0, clWhite, 0}, {1, clBlack, 0}}));
  gradient->SetBalance(25);
  EXPECT_EQ(gradient->Stops()[1], (ColorStop{0.25, 0x7F7F7F, 0}));
  gradient->SetMidColor(clRed);
  EXPECT_EQ(gradient->Stops()[1], (ColorStop{0.25, clRed, 0}));
  EXPECT_EQ(gradient->StopsAsSeen()[0].color, clBlack) << "the end colour lies at the top";
  gradient->SetDirection(gdBottomTop);
  EXPECT_EQ(gradient->StopsAsSeen()[0].color, clWhite);
  gradient->Colors()->Add(clBlue, 50, 0.8);
  gradient->Colors()->Add(clGreen, 0, 0.2);
  EXPECT_EQ(gradient->Stops(),
            (std::vector<ColorStop>{
                {0, clGreen, 0}, {0.2, clGreen, 0}, {0.8, clBlue, 50}, {1, clBlue, 50}}));
}

TEST(AttributesTest, ColoursRepeatAndDarken) {
  EXPECT_EQ(PaletteColor(0), clRed);
  EXPECT_EQ(PaletteColor(20), clRed);
  const TColor own[] = {clNavy, clLime};
  SetLibraryDefaultColors(own);
  EXPECT_EQ(PaletteColor(3), clLime);
  SetLibraryDefaultColors({});
  EXPECT_EQ(PaletteColor(19), clMedGray);
  EXPECT_EQ(DarkenColor(0x1040FF), 0x0000BF);
}

TEST(AttributesTest, PointsAreFoundInPolygonsAndNearLines) {
  const TPoint diamond[] = {{10, 0}, {20, 10}, {10, 20}, {0, 10}};
  const struct {
    TPoint point;
    bool inside;
  } cases[] = {{{10, 10}, true}, {{0, 10}, true},   {{20, 10}, false},
               {{1, 1}, false},  {{-5, 10}, false}, {{10, 20}, false}};
  for (const auto& [point, inside] : cases)
    EXPECT_EQ(PointInPolygon(point, diamond), inside) << point.X << ", " << point.Y;
  EXPECT_FALSE(PointInPolygon({0, 0}, {}));

  EXPECT_TRUE(PointNearLine({5, 1}, {0, 0}, {10, 0}));
  EXPECT_FALSE(PointNearLine({5, 2}, {0, 0}, {10, 0}));
  EXPECT_TRUE(PointNearLine({5, 2}, {0, 0}, {10, 0}, 1));
  EXPECT_FALSE(PointNearLine({13, 0}, {0, 0}, {10, 0}));
  EXPECT_DOUBLE_EQ(DistanceToSegment({3, 4}, {0, 0}, {0, 0}), 5);

  EXPECT_EQ(RectToRotatedPolygon({0, 0, 20, 10}, 90),
            (std::array<TPoint, 4>{TPoint{5, 15}, {5, -5}, {15, -5}, {15, 15}}));
}

TEST(AttributesTest, SortingByCallbacksBringsEachToItsPlace) {
  std::vector<int> values(200);
  for (int i = 0; i < 200; ++i) values[std::size_t(i)] = i * 77 % 50;
  auto sorted = values;
  std::sort(sorted.begin() + 10, sorted.begin() + 190);
  const auto at = [&](int i) -> int& { return values[std::size_t(i)]; };
  int swaps = 0;
  const auto swap = [&](int a, int b) {
    std::swap(at(a), at(b));
    ++swaps;
  };
  SortByCallbacks(
      10, 189, [&](int a, int b) { return at(a) - at(b); }, swap);
  EXPECT_EQ(values, sorted);
  EXPECT_LT(swaps, 180) << "each is moved once";
  // One that contradicts itself does no harm.
  int calls = 0;
  SortByCallbacks(
      0, 199, [&](int, int) { return ++calls % 3 - 1; }, swap);
  std::sort(values.begin(), values.end());
  std::sort(sorted.begin(), sorted.end());
  EXPECT_EQ(values, sorted);
}

}  // namespace
