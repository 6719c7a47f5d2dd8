#pragma once

#include <array>
#include <string>
#include <vector>

#include "TChartLegend.h"

// One drawing of a legend: finds its rows, their texts and sizes, then its place, draws all of it
// and takes its room from the plot area.
class LegendPass {
 public:
  explicit LegendPass(TCustomChartLegend& legend);
  void Draw();

 private:
  using Row = std::array<std::string, 2>;  // the texts of its columns

  void FindRows();
  void ReadTexts();
  void MeasureTexts();
  void PlaceUpright();
  void PlaceLevel();
  void SetHeight();
  void SetWidth(int width);
  void DrawBox();
  void DrawRow(int index);
  void DrawTexts(int index, int x, int y);
  void DrawSymbol(int index, int x, int y);
  void DrawCheckBox(int row, int x, int y);
  void DrawDividingLine(int index, int columnOffset, int y);
  void ShrinkPlotRect();

  int RowOf(int index) const;  // of what is listed, by its place in the legend
  int ItemsTop() const;
  std::string Shortened(const std::string& text) const;
  int ColumnPitch() const;
  int CheckBoxRoom() const { return hasCheckBoxes_ ? 15 : 0; }
  bool IsRightAligned(int column) const;

  TCustomChartLegend& legend_;
  TCustomChart& chart_;
  TTeeCanvas3D& surface_;
  TCustomChartLegend::Layout& layout_;
  TLegendStyle style_;
  bool hasCheckBoxes_;
  TRect box_;
  int frame_;
  int shown_ = 0;
  int rows_ = 0;
  std::vector<Row> texts_;
  std::array<int, 2> columnWidths_{};
  int textWidth_ = 0;
  int spaceWidth_ = 0;
  int symbolWidth_ = 0;
  int textLeft_ = 0;
  int symbolLeft_ = 0;
  int checkBoxLeft_ = 0;
  bool hasTitle_ = false;
  TSize titleSize_;
};
