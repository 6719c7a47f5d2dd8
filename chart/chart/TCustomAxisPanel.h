#pragma once

#include <algorithm>
#include <vector>

#include "TChartAxis.h"
#include "TChartPage.h"
#include "TChartSeries.h"
#include "TCustomTeePanelExtended.h"
#include "TSeriesGroup.h"

enum class SeriesEvent {
  Added = 0,
  Removing = 1,
  TitleChanged = 2,
  ColorChanged = 3,
  ActiveChanged = 5,
  ValuesChanged = 6,
  Removed = 7,
};

// Tells a panel's listeners of a series.
class TTeeSeriesEvent : public TTeeEvent {
 public:
  SeriesEvent Event = SeriesEvent::Added;
  TCustomChartSeries* Series = nullptr;
};
class TChartChangePage : public TTeeEvent {};

// A pass has come so far; a listener may draw something of its own onto the panel's surface.
enum class ChartStep { BeforeChart, BeforeAxes, BeforeSeries, AfterSeries, AfterChart };
class TChartStepEvent : public TTeeEvent {
 public:
  explicit TChartStepEvent(ChartStep step) : Step(step) {}
  ChartStep Step;
};

using TSeriesNotifyEvent = Event<void(TChartSeries* Sender)>;
using TValidDataSourceEvent =
    Event<void(TCustomAxisPanel* Sender, TChartSeries* Series, TComponent* Source, bool& Valid)>;

// A panel with series and axes. It answers what the axes ask of the series and draws both;
// AxisPanelPass.cpp has the drawing pass, AxisExtremes.cpp the ranges of the axes. What else a
// chart has (titles, walls, legend) comes with TCustomChart.
class TCustomAxisPanel : public TCustomTeePanelExtended {
  PUBLISHED_CLASS(TCustomAxisPanel, TCustomTeePanelExtended)
 public:
  void Create(TComponent* owner) override;
  void Assign(TPersistent* source) override;
  void DefineProperties(TFiler* filer) override;
  void Loaded() override;
  void Invalidate() override {
    CountSeriesChange();
    Inherited::Invalidate();
  }
  void GetChildren(ChildWriter& write, TComponent* root) override;

  // --- Series ---
  const std::vector<TChartSeries*>& SeriesList() const { return series_; }
  int SeriesCount() const { return static_cast<int>(series_.size()); }
  TChartSeries* GetSeries(int index) const { return series_[static_cast<std::size_t>(index)]; }
  int IndexOfSeries(const TCustomChartSeries* series) const;
  void InsertSeries(TChartSeries* series);
  void FreeAllSeries(ClassRef<TChartSeries> seriesClass = nullptr);
  // Changes the order in which they are drawn and listed.
  void ExchangeSeries(int a, int b);
  int ActiveSeriesCount() const;
  TChartSeries* FirstActiveSeries() const;
  // Counted among those that show in the legend; nil when there are not so many.
  TChartSeries* SeriesOfLegend(int index, bool onlyActive) const;
  std::string SeriesTitleOfLegend(int index, bool onlyActive) const;
  int LargestPointCount() const;
  // What is found out about all series holds until this is another number.
  std::uint64_t SeriesChanges() const { return seriesChanges_; }
  void CountSeriesChange() { ++seriesChanges_; }
  // Whether the series says what an axis shows.
  bool CountsForAxis(const TChartSeries* series, const TChartAxis* axis) const;
  TSeriesGroups* SeriesGroups() const { return groups_; }
  void SetSeriesGroups(TSeriesGroups* value) { groups_->Assign(value); }
  void BroadcastSeriesEvent(SeriesEvent event, TCustomChartSeries* series);
  // Takes its points anew from where they come from.
  virtual void RecheckSeriesData(TChartSeries* series) { series->RefillFromSource(); }
  bool IsValidDataSource(TChartSeries* series, TComponent* source);

  // --- Colours ---
  const std::vector<TColor>& ColorPalette() const { return palette_; }  // empty: the library's
  void SetColorPalette(std::vector<TColor> colors);
  TColor ChartPaletteColor(int index) const;
  TColor FreeSeriesColor(bool checkBackground, const TChartSeries* ignored) const;
  virtual bool IsFreeSeriesColor(TColor color, bool checkBackground,
                                 const TChartSeries* ignored) const {
    return true;
  }
  void ReassignAutomaticColors();

  // --- Axes ---
  // The six standard ones, then the custom ones.
  const std::vector<TChartAxis*>& Axes() const { return axes_; }
  TChartAxis* BottomAxis() const { return axes_[0]; }
  void SetBottomAxis(TChartAxis* value) { BottomAxis()->Assign(value); }
  TChartAxis* TopAxis() const { return axes_[1]; }
  void SetTopAxis(TChartAxis* value) { TopAxis()->Assign(value); }
  TChartAxis* LeftAxis() const { return axes_[2]; }
  void SetLeftAxis(TChartAxis* value) { LeftAxis()->Assign(value); }
  TChartAxis* RightAxis() const { return axes_[3]; }
  void SetRightAxis(TChartAxis* value) { RightAxis()->Assign(value); }
  TChartDepthAxis* DepthAxis() const { return static_cast<TChartDepthAxis*>(axes_[4]); }
  void SetDepthAxis(TChartDepthAxis* value) { DepthAxis()->Assign(value); }
  TChartDepthAxis* DepthTopAxis() const { return static_cast<TChartDepthAxis*>(axes_[5]); }
  void SetDepthTopAxis(TChartDepthAxis* value) { DepthTopAxis()->Assign(value); }
  TChartCustomAxes* CustomAxes() const { return customAxes_; }
  void SetCustomAxes(TChartCustomAxes* value) { customAxes_->Assign(value); }
  bool IsAxisVisible(const TChartAxis* axis) const;
  // The smallest and largest value that its series have on an axis; 0 without any.
  double LowestValueOf(TChartAxis* axis);
  double HighestValueOf(TChartAxis* axis);
  // Infinite without any.
  double LowestPositiveValueOf(const TChartAxis* axis) const;
  // Whether a wall in front of it hides the axis, which is then drawn on top of the wall.
  virtual bool IsBehindWall(const TChartAxis* axis) const { return false; }
  // The pixels of a wall that lie between an axis and the plot area.
  virtual int WallSizeForAxis(const TChartAxis* axis) const { return 0; }

  // --- Look ---
  int Chart3DPercent() const { return chart3DPercent_; }
  void SetChart3DPercent(int value);
  bool AxisBehind() const { return axisBehind_; }
  void SetAxisBehind(bool value) { StoreValue(axisBehind_, value); }
  bool AxisVisible() const { return axisVisible_; }
  void SetAxisVisible(bool value) { StoreValue(axisVisible_, value); }
  // Nothing of the series is drawn outside the axes.
  bool ClipPoints() const { return clipPoints_; }
  void SetClipPoints(bool value) { StoreValue(clipPoints_, value); }
  bool View3DWalls() const { return view3DWalls_; }
  void SetView3DWalls(bool value) { StoreValue(view3DWalls_, value); }
  TChartPage* Pages() const { return pages_; }
  void SetPages(TChartPage* value) { pages_->Assign(value); }

  // --- For those that take part in a pass ---
  // The chart is looked at from its back, so that the right end lies further away.
  bool SeenFromBehind() const { return seenFromBehind_; }
  // Turned so far that the back of the depth is nearer than the front.
  bool IsTurnedAround() const;
  int SeriesDepth() const { return seriesDepth_; }
  int TakeZOrder() { return ++highestZOrder_; }
  void ReserveZOrder(int value) { highestZOrder_ = std::max(highestZOrder_, value); }
  // What the legend draws its symbols with.
  TColor LegendSymbolBackground() const { return legendSymbolBackground_; }
  void SetLegendSymbolBackground(TColor value) { legendSymbolBackground_ = value; }
  TChartPen* LegendSymbolPen() const { return legendSymbolPen_; }
  void SetLegendSymbolPen(TChartPen* value) { legendSymbolPen_ = value; }
  virtual void DrawLegendSymbolShape(const TRect& rect) {}
  virtual std::string SeriesLegendText(TChartSeries* series, int index) { return ""; }
  // Of all its lines, in the surface's font.
  TSize TextExtent(const std::string& text, bool html = false);

  TSeriesNotifyEvent OnAddSeries;
  TSeriesNotifyEvent OnRemoveSeries;
  TNotifyEvent OnAfterDraw;
  TNotifyEvent OnBeforeDrawChart;
  TNotifyEvent OnBeforeDrawAxes;
  TNotifyEvent OnBeforeDrawSeries;
  TAxisOnGetLabel OnGetAxisLabel;
  TAxisOnGetNextLabel OnGetNextAxisLabel;
  TNotifyEvent OnPageChange;
  TValidDataSourceEvent OnValidDataSource;

 protected:
  void Destroy() override;
  void DrawChartPass(const TRect& bounds) override;

  // Steps of a pass that a chart fills in.
  virtual void DrawTitlesAndLegend(bool beforeSeries) {}
  virtual void DrawWalls() {}
  // Makes room for the depth.
  virtual void AdjustPlotRect3D() { SizeDepth(); }
  // Whether the plot area at a depth shows its back.
  virtual bool PlaneTest(int z) const { return false; }

  bool TracksSeries(int x, int y);
  void SeriesLoseMouse();
  void SizeDepth();

 private:
  // Nothing is drawn outside the axes until it ends.
  class [[nodiscard]] SeriesClip {
   public:
    SeriesClip(TCustomAxisPanel& panel, bool isNeeded);
    ~SeriesClip();
    SeriesClip(const SeriesClip&) = delete;
    SeriesClip& operator=(const SeriesClip&) = delete;

   private:
    TTeeCanvas3D* surface_;
  };

  friend class TChartAxis;
  friend class TChartSeries;
  void DropSeries(TChartSeries* series);
  void AxisCreated(TChartAxis* axis) { axes_.push_back(axis); }
  void AxisDying(TChartAxis* axis);
  TChartAxis* NewAxis(bool horizontal, bool otherSide);
  TChartDepthAxis* NewDepthAxis(bool otherSide);

  void DrawPass(const TRect& bounds);
  void TellStep(ChartStep step);
  void OrderSeriesInDepth();
  template <class Body>
  void ForEachAxis(Body body);
  void PlaceAxes();
  void ReserveAxisMargins();
  void DrawAxes();
  void DrawSeriesAndAxes();
  void DrawAllSeries();
  bool StartSeries(TChartSeries* series);
  void DrawOneSeries(TChartSeries* series);
  void DrawSharedSlot(TChartSeries* first);
  void FinishSeries(TChartSeries* series);
  void DrawMarks(TChartSeries* series);

  double ExtremeOf(TChartAxis* axis, bool highest);
  double ExtremeOfPage(const TChartSeries* series, bool isX, bool highest) const;

  std::vector<TChartSeries*> series_;
  std::vector<TChartAxis*> axes_;
  std::vector<TColor> palette_;
  TChartCustomAxes* customAxes_ = nullptr;
  TSeriesGroups* groups_ = nullptr;
  TChartPage* pages_ = nullptr;
  TChartPen* legendSymbolPen_ = nullptr;
  TColor legendSymbolBackground_ = clDefault;
  std::uint64_t seriesChanges_ = 1;
  int chart3DPercent_ = 15;  // thousandths of the width for each series
  int highestZOrder_ = 0;
  int seriesDepth_ = 0;
  int seriesHeight_ = 0;
  bool axisBehind_ = true;
  bool axisVisible_ = true;
  bool clipPoints_ = true;
  bool view3DWalls_ = true;
  bool seenFromBehind_ = false;
};
