#include "SpectrumForm.h"

#include <cstring>

#include "FormText.h"
#include "MeterMemory.h"
#include "Published.h"
#include "uDatabase.h"

namespace {

constexpr char kForm[] = R"(
TSpectrumForm: TSpectrumForm {
  ClientWidth = 760
  ClientHeight = 420
  Font.Name = "Calibri"
  Font.Height = -13
  C_Spect: TChart {
    Align = alClient
    BackWall.Brush.Color = clWhite
    BackWall.Brush.Style = bsClear
    BackWall.Pen.Visible = False
    Border.Visible = True
    BevelOuter = bvNone
    BottomAxis.Axis.Visible = False
    BottomAxis.Grid.Color = clSilver
    BottomAxis.Grid.Style = psSolid
    BottomAxis.LabelsFont.Name = "Calibri"
    BottomAxis.LabelsFont.Height = -13
    BottomAxis.Title.Caption = "IF MHz"
    BottomAxis.Title.Font.Name = "Calibri"
    BottomAxis.Title.Font.Height = -13
    BottomAxis.Title.Font.Style = [fsBold]
    Chart3DPercent = 5
    ColorPaletteIndex = 13
    DefaultCanvas = "TGDIPlusCanvas"
    Gradient.EndColor = 16770790
    Gradient.Visible = True
    LeftAxis.Axis.Visible = False
    LeftAxis.AxisValuesFormat = "#,##0.0"
    LeftAxis.Grid.Color = clSilver
    LeftAxis.Grid.Style = psSolid
    LeftAxis.LabelsFont.Name = "Calibri"
    LeftAxis.LabelsFont.Height = -13
    LeftAxis.Title.Caption = "dBuV"
    LeftAxis.Title.Font.Name = "Calibri"
    LeftAxis.Title.Font.Height = -13
    LeftAxis.Title.Font.Style = [fsBold]
    Legend.Visible = False
    ShowHint = True
    Title.Text.Strings = ( "TChart" )
    Title.Visible = False
    View3D = False
    View3DWalls = False
    Series1: TAreaSeries {
      AreaChartBrush.BackColor = clDefault
      AreaChartBrush.Color = clGray
      AreaLinesPen.Color = 16737380
      AreaLinesPen.SmallDots = True
      AreaLinesPen.Style = psDot
      LinePen.Visible = False
      Marks.Clip = True
      Marks.Style = smsValue
      Marks.Visible = False
      Pointer.HorizSize = 1
      Pointer.InflateMargins = False
      Pointer.Pen.Color = clNavy
      Pointer.Style = psCircle
      Pointer.VertSize = 1
      Pointer.Visible = False
      SeriesColor = 16744576
      ShowInLegend = False
      XValues.Name = "X"
      XValues.Order = loAscending
      YValues.Name = "Y"
      YValues.Order = loNone
    }
  }
}
)";

}  // namespace

std::span<const Published> TSpectrumForm::PublishedItems() {
  static constexpr Published items[] = {FIELD(C_Spect), FIELD(Series1)};
  return items;
}

void TSpectrumForm::Create(TComponent* owner) {
  Inherited::Create(owner);
  ReadForm(kForm, this);
}

void TSpectrumForm::Plot(int position) {
  const std::vector<std::uint8_t> memory = SampleMemory();
  SpectrumRecord record;
  std::memcpy(&record, &memory[MeterMemory::kSpectra + sizeof record * position], sizeof record);
  const int start = record.startFrequency;
  const int span = record.stopFrequency - start;
  Series1->Clear();
  for (int i = 0; i < 96; ++i) Series1->AddXY(start + span * i / 96.0, record.levels[i] * 5 / 10.0);
}
