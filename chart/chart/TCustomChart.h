#pragma once

#include "TChartLegend.h"
#include "TChartTitle.h"
#include "TChartWall.h"
#include "TCustomAxisPanel.h"

// What of a chart lies under the mouse.
enum class ChartPart {
  None,
  Legend,
  Axis,
  Series,
  Title,
  Foot,
  PlotRect,
  SeriesMark,
  SeriesPointer,
  SubTitle,
  SubFoot,
  AxisTitle,
};
struct ClickedPart {
  ChartPart part = ChartPart::None;
  int index = -1;  // of the point or row
  TChartSeries* series = nullptr;
  TChartAxis* axis = nullptr;
  TChartTitle* title = nullptr;
};

using TChartAllowScrollEvent =
    Event<void(TChartAxis* Sender, double& AMin, double& AMax, bool& AllowScroll)>;
using TChartClick =
    Event<void(TCustomChart* Sender, TMouseButton Button, TShiftState Shift, int X, int Y)>;
using TChartClickAxis = Event<void(TCustomChart* Sender, TChartAxis* Axis, TMouseButton Button,
                                   TShiftState Shift, int X, int Y)>;
using TChartClickSeries = Event<void(TCustomChart* Sender, TChartSeries* Series, int ValueIndex,
                                     TMouseButton Button, TShiftState Shift, int X, int Y)>;
using TChartClickTitle = Event<void(TCustomChart* Sender, TChartTitle* Title, TMouseButton Button,
                                    TShiftState Shift, int X, int Y)>;

// A whole chart: series and axes, titles, legend and walls. ChartMouse.cpp has clicks,
// ChartZoom.cpp zooming, panning and the wheel.
class TCustomChart : public TCustomAxisPanel {
  PUBLISHED_CLASS(TCustomChart, TCustomAxisPanel)
 public:
  void Create(TComponent* owner) override;
  void Assign(TPersistent* source) override;
  void DefineProperties(TFiler* filer) override;

  TChartTitle* Title() const { return title_; }
  void SetTitle(TChartTitle* value) { title_->Assign(value); }
  TChartTitle* SubTitle() const { return subTitle_; }
  void SetSubTitle(TChartTitle* value) { subTitle_->Assign(value); }
  TChartFootTitle* Foot() const { return foot_; }
  void SetFoot(TChartFootTitle* value) { foot_->Assign(value); }
  TChartFootTitle* SubFoot() const { return subFoot_; }
  void SetSubFoot(TChartFootTitle* value) { subFoot_->Assign(value); }
  TChartLegend* Legend() const { return legend_; }
  void SetLegend(TChartLegend* value) { legend_->Assign(value); }
  TChartBackWall* BackWall() const { return backWall_; }
  void SetBackWall(TChartBackWall* value) { backWall_->Assign(value); }
  TChartLeftWall* LeftWall() const { return leftWall_; }
  void SetLeftWall(TChartLeftWall* value) { leftWall_->Assign(value); }
  TChartRightWall* RightWall() const { return rightWall_; }
  void SetRightWall(TChartRightWall* value) { rightWall_->Assign(value); }
  TChartBottomWall* BottomWall() const { return bottomWall_; }
  void SetBottomWall(TChartBottomWall* value) { bottomWall_->Assign(value); }
  TChartPen* Frame() const { return backWall_->Pen(); }  // around the plot area
  void SetFrame(TChartPen* value) { backWall_->SetPen(value); }

  // -1: none, -2: the chart's own colours, else one of the registry.
  int ColorPaletteIndex() const { return paletteIndex_; }
  void SetColorPaletteIndex(int value);
  bool IsFreeSeriesColor(TColor color, bool checkBackground,
                         const TChartSeries* ignored) const override;
  int WallSizeForAxis(const TChartAxis* axis) const override;
  bool IsBehindWall(const TChartAxis* axis) const override;
  void DrawLegendSymbolShape(const TRect& rect) override;
  std::string SeriesLegendText(TChartSeries* series, int index) override;

  // --- Mouse ---
  // With onlyClickable, series that nobody wants to hear of are passed over.
  ClickedPart PartAt(TPoint point, bool onlyClickable = false);
  // Takes the axes back to what they showed before the last zoom, or before all.
  void UndoZoom() override;
  // Shows this part of the plot area.
  void ZoomToRect(const TRect& rect);

  TChartAllowScrollEvent OnAllowScroll;
  TChartClickAxis OnClickAxis;
  TChartClick OnClickBackground;
  TChartClick OnClickLegend;
  TChartClickSeries OnClickSeries;
  TChartClickTitle OnClickTitle;
  TOnGetLegendPos OnGetLegendPos;
  TOnGetLegendRect OnGetLegendRect;
  TOnGetLegendText OnGetLegendText;

 protected:
  void Destroy() override;
  TColor GetPanelBackColor() override;
  void DrawTitlesAndLegend(bool beforeSeries) override;
  void DrawWalls() override;
  void AdjustPlotRect3D() override;
  bool PlaneTest(int z) const override;

  void Dispatch(TMessage& message) override;
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;
  void MouseMove(TShiftState shift, int x, int y) override;
  void MouseUp(TMouseButton button, TShiftState shift, int x, int y) override;
  void MouseLeave(TControl* control) override;
  bool DoMouseWheelDown(TShiftState shift, TPoint mousePos) override;
  bool DoMouseWheelUp(TShiftState shift, TPoint mousePos) override;
  void DoContextPopup(TPoint mousePos, bool& handled) override;

 private:
  std::array<TChartTitle*, 4> Titles() const { return {title_, subTitle_, foot_, subFoot_}; }
  void DrawTitles(bool withPlace);
  void DrawWallsInFront();
  bool AreAxesUsed() const;
  // Whether the wall at this end of the plot area lies between the eye and the series.
  bool IsInFront(bool rightWall) const;
  bool ClickPart(const ClickedPart& part, TMouseButton button, TShiftState shift, int x, int y);
  template <class E, class... Args>
  bool FireClickEvent(const E& event, Args... args);
  void StartDrag(TMouseButton button, TShiftState shift, int x, int y);
  void TrackZoom(int x, int y);
  void TrackPanning(int x, int y);
  bool IsZoomLongEnough();
  void EndZoom(int x, int y);
  void CancelDrag();
  void EndPanning();
  bool PanAxis(TChartAxis* axis, int from, int to);
  bool ScrollByWheel(bool up);
  struct ZoomTarget {
    TChartAxis* axis;
    double minimum;
    double maximum;
  };
  void ApplyZoom();
  std::vector<ZoomTarget> ZoomTargets();  // of the zoom's rectangle
  void AnimateZoom(const std::vector<ZoomTarget>& targets);
  TZoomSnapshot TakeSnapshot() const;

  TChartTitle* title_ = nullptr;
  TChartTitle* subTitle_ = nullptr;
  TChartFootTitle* foot_ = nullptr;
  TChartFootTitle* subFoot_ = nullptr;
  TChartLegend* legend_ = nullptr;
  TChartBackWall* backWall_ = nullptr;
  TChartLeftWall* leftWall_ = nullptr;
  TChartRightWall* rightWall_ = nullptr;
  TChartBottomWall* bottomWall_ = nullptr;
  int paletteIndex_ = -1;
  bool hasDragged_ = false;  // with the right button, which then opens no menu
  bool isUndoingZoom_ = false;
};
