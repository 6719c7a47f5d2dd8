#pragma once

#include "InReach.h"
#include "TChartSeries.h"
#include "TLegendParts.h"
#include "TTeeCustomShapePosition.h"

class TCustomChart;
class TSeriesGroup;

NAMED_ENUM(TLegendAlignment, laLeft, laRight, laTop, laBottom)
NAMED_ENUM(TLegendStyle, lsAuto, lsSeries, lsValues, lsLastValues, lsSeriesGroups)
NAMED_ENUM(TCheckBoxesStyle, cbsCheck, cbsRadio)

// Members of the chart.
using TOnGetLegendPos = Event<void(TCustomChart* Sender, int Index, int& X, int& Y, int& XColor)>;
using TOnGetLegendRect = Event<void(TCustomChart* Sender, TRect& Rect)>;
using TOnGetLegendText =
    Event<void(TCustomChart* Sender, TLegendStyle LegendStyle, int Index, std::string& LegendText)>;

// The list of a chart's series, or of one series' points. LegendPass lays it out and draws it.
class TCustomChartLegend : public TTeeCustomShapePosition {
  CLASS(TCustomChartLegend, TTeeCustomShapePosition)
 public:
  void Create(TCustomTeePanel* panel) override;
  void Assign(TPersistent* source) override;

  // --- Settings ---
  TLegendAlignment Alignment() const { return values_.alignment; }
  void SetAlignment(TLegendAlignment value) { StoreValue(values_.alignment, value); }
  bool CheckBoxes() const { return values_.checkBoxes; }  // switch series on and off
  void SetCheckBoxes(bool value) { StoreValue(values_.checkBoxes, value); }
  TCheckBoxesStyle CheckBoxesStyle() const { return values_.checkBoxesStyle; }
  void SetCheckBoxesStyle(TCheckBoxesStyle value);
  int ColorWidth() const { return symbol_->Width(); }
  void SetColorWidth(int value) { symbol_->SetWidth(value); }
  bool CurrentPage() const { return values_.currentPage; }  // only its points
  void SetCurrentPage(bool value) { StoreValue(values_.currentPage, value); }
  TChartHiddenPen* DividingLines() const { return dividingLines_; }
  void SetDividingLines(TChartHiddenPen* value) { dividingLines_->Assign(value); }
  int FirstValue() const { return values_.firstValue; }
  void SetFirstValue(int value);
  bool FontSeriesColor() const { return values_.fontSeriesColor; }
  void SetFontSeriesColor(bool value) { StoreValue(values_.fontSeriesColor, value); }
  // Between legend and plot area; 0: a part of the plot area.
  int HorizMargin() const { return values_.horizMargin; }
  void SetHorizMargin(int value) { StoreValue(values_.horizMargin, InReach(value)); }
  int VertMargin() const { return values_.vertMargin; }
  void SetVertMargin(int value) { StoreValue(values_.vertMargin, InReach(value)); }
  bool Inverted() const { return values_.inverted; }
  void SetInverted(bool value) { StoreValue(values_.inverted, value); }
  // Of a custom position, with PositionUnits muPercent.
  int LeftPercent() const { return values_.leftPercent; }
  void SetLeftPercent(int value) { StoreValue(values_.leftPercent, InReach(value)); }
  int TopPercent() const { return values_.topPercent; }
  void SetTopPercent(int value) { StoreValue(values_.topPercent, InReach(value)); }
  TTeeUnits PositionUnits() const { return values_.positionUnits; }
  void SetPositionUnits(TTeeUnits value) { StoreValue(values_.positionUnits, value); }
  TLegendStyle LegendStyle() const { return values_.legendStyle; }
  void SetLegendStyle(TLegendStyle value) { StoreValue(values_.legendStyle, value); }
  int MaxNumRows() const { return values_.maxNumRows; }  // 0: as many as there is room for
  void SetMaxNumRows(int value) { StoreValue(values_.maxNumRows, InReach(value)); }
  bool ResizeChart() const { return values_.resizeChart; }  // the plot area gives up the room
  void SetResizeChart(bool value) { StoreValue(values_.resizeChart, value); }
  TLegendSymbol* Symbol() const { return symbol_; }
  void SetSymbol(TLegendSymbol* value) { symbol_->Assign(value); }
  TLegendTextStyle TextStyle() const { return values_.textStyle; }
  void SetTextStyle(TLegendTextStyle value) { StoreValue(values_.textStyle, value); }
  int TextSymbolGap() const { return values_.textSymbolGap; }
  void SetTextSymbolGap(int value) { StoreValue(values_.textSymbolGap, InReach(value)); }
  TLegendTitle* Title() { return title_.Get(ParentPanel()); }
  void SetTitle(TLegendTitle* value);
  int TopPos() const { return values_.topPos; }  // along its side, in percent
  void SetTopPos(int value) { StoreValue(values_.topPos, InReach(value)); }
  int VertSpacing() const { return values_.vertSpacing; }
  void SetVertSpacing(int value) { StoreValue(values_.vertSpacing, InReach(value)); }
  // Whose points are listed, while it is in the chart; nil: the first that shows in the legend.
  TChartSeries* Series() const;
  void SetSeries(TChartSeries* value);
  TLegendItems& Items() { return items_; }
  // May change the size before the legend is placed.
  Event<void(TObject* Sender, int& Size)> OnCalcSize;

  // --- What it shows ---
  TLegendStyle ResolveLegendStyle() const;
  bool IsVertical() const { return Alignment() == laLeft || Alignment() == laRight; }
  bool HasCheckBoxes() const { return CheckBoxes() && ResolveLegendStyle() != lsValues; }
  bool ShouldDraw() const;
  TChartSeries* LegendSeries() const;
  std::string GetLegendText(int row);
  std::string PointText(TChartSeries* series, int row);
  int TotalItems(int first) const;
  // In the legend's font.
  int ItemHeight() const;
  // Of the frame or bevel.
  int FrameWidth() const;

  // --- For the chart ---
  void Draw();
  // The row there, or -1.
  int Clicked(int x, int y) const;
  // Switches what a row's check box stands for; False when there is none.
  bool CheckBoxClick(int row);

 protected:
  void FreeParts() override;
  bool HasTitle() const { return static_cast<bool>(title_); }

 private:
  friend class LegendPass;
  TCustomChart* Chart() const;
  // By its place among the rows, as the legend counts them.
  TChartSeries* SeriesOfRow(int row) const;
  TSeriesGroup* GroupOfRow(int row) const;

  // How the rows were last laid out, for clicks.
  struct Layout {
    int first = 0;
    int last = -1;
    int total = 0;
    int columns = 1;
    int itemsTop = 0;
    int itemHeight = 0;
  };
  Layout layout_;

  struct Values {
    TLegendAlignment alignment = laRight;
    TCheckBoxesStyle checkBoxesStyle = cbsCheck;
    TLegendStyle legendStyle = lsAuto;
    TLegendTextStyle textStyle = ltsLeftValue;
    TTeeUnits positionUnits = muPixels;
    int firstValue = 0;
    int horizMargin = 0;
    int vertMargin = 0;
    int leftPercent = 0;
    int topPercent = 0;
    int maxNumRows = 0;
    int textSymbolGap = 2;
    int topPos = 10;
    int vertSpacing = 0;
    bool checkBoxes = false;
    bool currentPage = true;
    bool fontSeriesColor = false;
    bool inverted = false;
    bool resizeChart = true;
  };
  Values values_;

  TLegendSymbol* symbol_ = nullptr;
  TChartHiddenPen* dividingLines_ = nullptr;
  OnDemand<TLegendTitle> title_;
  ObjectLink<TChartSeries> series_;
  TLegendItems items_{this};
};

class TChartLegend : public TCustomChartLegend {
  PUBLISHED_CLASS(TChartLegend, TCustomChartLegend)
};
