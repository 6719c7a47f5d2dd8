#pragma once

#include <memory>

#include "InReach.h"
#include "SeriesCurve.h"
#include "TChartSeries.h"
#include "TSeriesPointer.h"

NAMED_ENUM(TTreatNullsStyle, tnDontPaint, tnSkip, tnIgnore)

// A series whose points are joined by a line.
class TCustomLineSeries : public TChartSeries {
  PUBLISHED_CLASS(TCustomLineSeries, TChartSeries)
 public:
  void Assign(TPersistent* source) override;

  TChartPen* LinePen() const { return Pen(); }
  void SetLinePen(TChartPen* value) { SetPen(value); }
  // Null points interrupt the line, are passed over, or are drawn like others.
  TTreatNullsStyle TreatNulls() const { return treatNulls_; }
  void SetTreatNulls(TTreatNullsStyle value) { Change(treatNulls_, value); }
  // Whether the point itself is drawn.
  bool IsDrawn(int index) const {
    return treatNulls_ == tnIgnore ? IsFinite(index) : !IsNull(index);
  }

 private:
  TTreatNullsStyle treatNulls_ = tnDontPaint;
};

// How series of one chart add up.
enum class StackMode : std::uint8_t {
  None,
  SameDepth,   // one behind the other
  Stacked,     // one on top of the other
  Stacked100,  // the same, as shares of 100 %
};

using TSeriesClickPointerEvent = Event<void(TChartSeries* Sender, int ValueIndex, int X, int Y)>;
using TOnGetPointerStyle =
    Event<void(TChartSeries* Sender, int ValueIndex, TSeriesPointerStyle& Style)>;

// Points joined by lines, stairs or a smooth curve, with an area below them and symbols on them as
// wanted; series of a chart can be stacked. SeriesStacking.cpp has the stacks and the ranges that
// they need, SeriesHits.cpp what a click finds; FlatLinePainter.h draws the flat view and
// DepthLinePainter.cpp the one with depth.
class TCustomSeries : public TCustomLineSeries {
  PUBLISHED_CLASS(TCustomSeries, TCustomLineSeries)
 public:
  void Create(TComponent* owner) override;
  void Assign(TPersistent* source) override;
  std::string EditorDescription() override { return "TCustomSeriesEditor"; }
  void CopyLook(TChartSeries* source) override;

  // --- Look ---
  TChartBrush* AreaChartBrush() const { return areaBrush_; }
  void SetAreaChartBrush(TChartBrush* value) { areaBrush_->Assign(value); }
  TBrushStyle AreaBrush() const { return areaBrush_->Style(); }
  void SetAreaBrush(TBrushStyle value) { areaBrush_->SetStyle(value); }
  TColor AreaColor() const { return areaColor_; }
  void SetAreaColor(TColor value) { Change(areaColor_, value); }
  // Around the area of each point.
  TChartPen* AreaLinesPen() const { return areaLinesPen_; }
  void SetAreaLinesPen(TChartPen* value) { areaLinesPen_->Assign(value); }
  bool ClickableLine() const { return clickableLine_; }
  void SetClickableLine(bool value) { clickableLine_ = value; }
  int ClickTolerance() const { return clickTolerance_; }
  void SetClickTolerance(int value) { clickTolerance_ = InReach(value); }
  bool ColorEachLine() const { return colorEachLine_; }
  void SetColorEachLine(bool value) { Change(colorEachLine_, value); }
  bool Dark3D() const { return dark3D_; }
  void SetDark3D(bool value) { Change(dark3D_, value); }
  bool DrawArea() const { return drawArea_; }
  void SetDrawArea(bool value) { Change(drawArea_, value); }
  bool ConnectPoints() const { return connectPoints_; }
  void SetConnectPoints(bool value) { Change(connectPoints_, value); }
  bool Stairs() const { return stairs_; }
  void SetStairs(bool value) { Change(stairs_, value); }
  // The step comes at the start of a piece, not at its end.
  bool InvertedStairs() const { return invertedStairs_; }
  void SetInvertedStairs(bool value) { Change(invertedStairs_, value); }
  int RibbonHeight() const { return ribbonHeight_; }  // of the line in 3D
  void SetRibbonHeight(int value) { Change(ribbonHeight_, InReach(value)); }
  // Drawn under the line, wider on both sides.
  TChartHiddenPen* OutlinePen() const { return outlinePen_; }
  void SetOutlinePen(TChartHiddenPen* value) { outlinePen_->Assign(value); }
  TSeriesPointer* Pointer() const { return pointer_; }
  void SetPointer(TSeriesPointer* value) { pointer_->Assign(value); }
  TTeeShadow* SeriesShadow() const { return shadow_; }
  void SetSeriesShadow(TTeeShadow* value) { shadow_->Assign(value); }
  TTeeEmboss* SeriesEmboss() const { return emboss_; }
  void SetSeriesEmboss(TTeeEmboss* value) { emboss_->Assign(value); }
  TTeeTransparency Transparency() const { return transparency_; }
  void SetTransparency(TTeeTransparency value) {
    Change(transparency_, std::min<TTeeTransparency>(value, 100));
  }
  virtual TTeeGradient* Gradient();
  void SetGradient(TTeeGradient* value) { Gradient()->Assign(value); }
  // A curve through the points joins them.
  bool SmoothCurve() const { return smoothCurve_; }
  virtual void SetSmoothCurve(bool value) { Change(smoothCurve_, value); }
  // Brushes as they are in a new series.
  virtual void ResetFills();

  // Of a line whose points have no colours of their own.
  TColor LineColor() const {
    return LinePen()->Color() == clBlack ? SeriesColor() : LinePen()->Color();
  }
  TColor AreaColorOf(TColor color) const {
    return ColorEachPoint() || areaColor_ == clDefault ? color : areaColor_;
  }
  TSeriesPointerStyle PointerStyleOf(int index);

  // --- Stacks and ranges ---
  StackMode Stacking() const { return stackMode_; }
  void SetStacking(StackMode value) { Change(stackMode_, value); }
  bool IsStacked() const {
    return stackMode_ == StackMode::Stacked || stackMode_ == StackMode::Stacked100;
  }
  virtual bool SharesStack(const TChartSeries* other) const { return IsSameKind(other); }
  // What the value counts with the series below it, on the value axis.
  double StackedValue(int index, double value) const;
  // Where the area of a point ends, on the value axis.
  virtual double BasePosition(int index) const;
  double ValuePosition(int index) const;
  // The foot of the area under a point, on the screen.
  TPoint FootOf(int index, TPoint point) const;
  // The curve as it was last drawn, and where the area below one of its steps ends.
  const SeriesCurve& Curve() const { return curve_; }
  double BasePositionOf(const SeriesCurve::Step& step, int index) const;
  double HighestX() override { return MainIsY() ? Inherited::HighestX() : HighestMandatory(); }
  double HighestY() override { return MainIsY() ? HighestMandatory() : Inherited::HighestY(); }
  double LowestX() override { return MainIsY() ? Inherited::LowestX() : LowestMandatory(); }
  double LowestY() override { return MainIsY() ? LowestMandatory() : Inherited::LowestY(); }
  SeriesMargins HorizontalMargins() override;
  SeriesMargins VerticalMargins() override;
  int ScreenXOfPoint(int index) override;
  int ScreenYOfPoint(int index) override;
  void FindVisibleRange() override;
  void AssignZOrder() override;
  bool IsPointInPlotRect(int index) override;

  // --- Drawing ---
  void DrawPoints() override;
  void DrawPoint(int index) override;
  void DrawSegmentTo(int index, int size, const TChartAxis* axis, double low,
                     double value) override;
  void DrawSingleMark(int index, const std::string& text, TSeriesMarkPosition& position) override;
  void DrawLegendSymbol(int row, const TRect& rect) override;
  void DrawPointer(int index);

  // --- Mouse ---
  int PointAt(int x, int y) override;
  bool HitsPointSymbol(int index, int x, int y) override;
  bool HasClickEvents() const override {
    return Inherited::HasClickEvents() || (pointer_->Visible() && OnClickPointer);
  }
  void FireClick(int index, TMouseButton button, TShiftState shift, int x, int y) override;

  TSeriesClickPointerEvent OnClickPointer;
  TOnGetPointerStyle OnGetPointerStyle;

 protected:
  void Destroy() override;
  void AttachToChart(TCustomAxisPanel* chart) override;
  void BrushChanged(TObject* sender) override;
  bool DrawsBetweenPoints() const override { return connectPoints_ || drawArea_; }
  void PartChanged(TObject* sender) { RequestRepaint(); }
  virtual double HighestMandatory() const { return ExtremeOfStack(true); }
  virtual double LowestMandatory() const { return ExtremeOfStack(false); }

 private:
  // What the series of a stack add up to at one point: those below this one, and all, by size.
  struct StackSum {
    double below = 0;
    double total = 0;
  };
  // Of all points of a stack, found in one go.
  struct StackSums {
    std::vector<double> below;
    std::shared_ptr<const std::vector<double>> totals;
    std::uint64_t changes = 0;  // of the chart's series, when they were found
  };
  bool CountsInStack(const TChartSeries* other) const {
    return other->Active() && SharesStack(other);
  }
  StackSum StackSumOf(int index) const;
  // For those that go over all points.
  void AddUpStack() const;
  double ExtremeOfStack(bool highest) const;
  SeriesMargins WidenMargins(SeriesMargins margins, bool isHorizontal) const;
  void ThinOutDepth();
  bool IsThinnedOut(int index) const {
    return index < static_cast<int>(thinnedOut_.size()) &&
           thinnedOut_[static_cast<std::size_t>(index)];
  }
  void DrawFlatPoint(int index);
  void DrawDepthPiece(int from, int to);
  void DrawDepthStair(int from, int to);
  void DrawDepthFaces(TPoint a, TPoint b, TPoint footA, TPoint footB, int index,
                      bool isOfCurve = false);
  void DrawDepthSide(int from, int to);
  TColor DepthColor(int index) const;
  struct PointRange {
    int first;
    int last;
  };
  PointRange PointsNear(TPoint front, TPoint back) const;
  bool HitsLine(TPoint a, TPoint b, TPoint mouse);
  bool HitsPiece(int from, int to, TPoint mouse);
  bool HitsStair(int from, int to, TPoint mouse);
  // A place on the line, and the foot of the area below it.
  struct LinePlace {
    TPoint point;
    TPoint foot;
  };
  LinePlace PlaceOf(int index);
  LinePlace PlaceOf(const SeriesCurve::Step& step, int index) const;
  std::vector<std::vector<LinePlace>> PlacesOfRuns();
  void DrawBehindDepth();
  double OnAxis(double position) const;

  TChartBrush* areaBrush_ = nullptr;
  TChartPen* areaLinesPen_ = nullptr;
  TChartHiddenPen* outlinePen_ = nullptr;
  TSeriesPointer* pointer_ = nullptr;
  TTeeShadow* shadow_ = nullptr;
  TTeeEmboss* emboss_ = nullptr;
  SeriesCurve curve_;
  // Where the segments on the way to a point have come to.
  struct {
    int index = -1;
    TPoint end;
  } segment_;
  std::vector<bool> thinnedOut_;  // points that can be left out: others hide them
  mutable StackSums stackSums_;
  TColor areaColor_ = clDefault;
  int clickTolerance_ = 0;
  int ribbonHeight_ = 0;
  TTeeTransparency transparency_ = 0;
  StackMode stackMode_ = StackMode::None;
  bool clickableLine_ = true;
  bool colorEachLine_ = true;
  bool dark3D_ = true;
  bool drawArea_ = false;
  bool connectPoints_ = false;
  bool stairs_ = false;
  bool invertedStairs_ = false;
  bool smoothCurve_ = false;
  bool isLineDrawn_ = false;  // in the present pass
};
