#include "EditorPages.h"
#include "cxGrid.h"

namespace {

constexpr std::string_view kShown = R"(
ShownPage: TTabSheet {
  Caption = "Shown"
  Title: TcxLabel {
    Left = 12  Top = 8  Caption = "Satellites"  ParentFont = False  Style.Font.Height = -29
    Properties.LabelEffect = cxleFun  Properties.Depth = 5  Properties.ShadowedColor = clSilver
  }
  Outline: TcxLabel {
    Left = 170  Top = 8  Caption = "Signal"  ParentFont = False  Style.Font.Height = -29  Properties.LabelStyle = cxlsOutLine
  }
  Turned: TcxLabel { Left = 268  Top = 12  Caption = "Turned"  Properties.Angle = 90 }
  Part: TcxLabel {
    Left = 12  Top = 64  Width = 278  Height = 21  AutoSize = False  Caption = "&Level"  FocusControl = Cells
    Properties.LineOptions.Visible = True
  }
  Level: TcxProgressBar { Left = 12  Top = 92  Width = 278  Position = 64 }
  LEDs: TcxProgressBar { Left = 12  Top = 120  Width = 278  Position = 40  Properties.BarStyle = cxbsLEDs }
  Busy: TcxProgressBar { Left = 12  Top = 148  Width = 278  Properties.Marquee = True  Properties.Text = "Reading..." }
  Overload: TcxProgressBar {
    Left = 12  Top = 184  Width = 278  Position = 92  Style.LookAndFeel.NativeStyle = False  Style.LookAndFeel.Kind = lfOffice11
    Properties.BarStyle = cxbsGradient  Properties.BeginColor = 12611632  Properties.EndColor = 15782064  Properties.ShowOverload = True
  }
  Glass: TcxProgressBar {
    Left = 12  Top = 212  Width = 278  Position = 70  Style.LookAndFeel.NativeStyle = False  Style.LookAndFeel.Kind = lfOffice11
    Properties.BarStyle = cxbsAnimation  Properties.BeginColor = 54056
  }
  Cells: TcxGrid {
    Left = 306  Top = 12  Width = 320  Height = 228
    Satellites: TcxGridTableView {
      OptionsView.ColumnAutoWidth = True
      Name: TcxGridColumn { Caption = "Satellite"  Width = 90  PropertiesClassName = "TcxLabelProperties" }
      Quality: TcxGridColumn { Caption = "Quality"  Width = 110  DataBinding.ValueType = "Float"  PropertiesClassName = "TcxProgressBarProperties" }
      Strength: TcxGridColumn {
        Caption = "Strength"  Width = 110  DataBinding.ValueType = "Float"  PropertiesClassName = "TcxProgressBarProperties"
        Properties.BarStyle = cxbsLEDs  Properties.ShowText = False
      }
    }
    Level1: TcxGridLevel { GridView = Satellites }
  }
})";

}  // namespace

void AddShownPage(TPageControl* pages) {
  FillGrid(AddPage(pages, kShown), {{"Astra", 82.0, 90.0},
                                    {"Badr", 35.0, 60.0},
                                    {"Hotbird", 100.0, 75.0},
                                    {"Thor", Variant::Null(), Variant::Null()}});
}
