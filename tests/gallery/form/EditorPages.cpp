#include "EditorPages.h"

#include <string_view>

#include "FormText.h"
#include "TPageControl.h"
#include "cxGrid.h"

namespace {

constexpr std::string_view kChecks = R"(
ChecksPage: TTabSheet {
  Caption = "Checks"
  Sound: TcxCheckBox { Left = 12  Top = 12  Width = 150  Caption = "Soun&d"  State = cbsChecked }
  Light: TcxCheckBox { Left = 12  Top = 36  Width = 150  Caption = "L&ight"  Properties.AllowGrayed = True  State = cbsGrayed }
  Grey: TcxCheckBox { Left = 12  Top = 60  Width = 150  Caption = "Disabled"  Enabled = False }
  Long: TcxCheckBox {
    Left = 12  Top = 84  Width = 150
    Caption = "A caption that goes on in a second line"  Properties.MultiLine = True
  }
  Flat: TcxCheckBox {
    Left = 170  Top = 12  Width = 110  Caption = "Office11"  State = cbsChecked  Transparent = True
    Style.LookAndFeel.NativeStyle = False  Style.LookAndFeel.Kind = lfOffice11
  }
  Behind: TcxCheckBox { Left = 170  Top = 36  Width = 110  Caption = "Behind"  Properties.Alignment = taRightJustify }
  Beams: TcxCheckListBox {
    Left = 12  Top = 130  Width = 130  Height = 110  EditValueFormat = cvfIndices  AllowGrayed = True
    Items = < { Text = "Europe"  State = cbsChecked } { Text = "Africa" } { Text = "Asia"  State = cbsGrayed } { Text = "America"  Enabled = False } >
  }
  FlatBeams: TcxCheckListBox {
    Left = 150  Top = 130  Width = 130  Height = 110  EditValueFormat = cvfIndices
    Style.LookAndFeel.NativeStyle = False  Style.LookAndFeel.Kind = lfOffice11
    Items = < { Text = "Europe"  State = cbsChecked } { Text = "Africa" } { Text = "Asia" } >
  }
  Cells: TcxGrid {
    Left = 300  Top = 12  Width = 320  Height = 228
    Satellites: TcxGridTableView {
      OptionsView.ColumnAutoWidth = True
      Name: TcxGridColumn { Caption = "Satellite"  Width = 180 }
      Seen: TcxGridColumn {
        Caption = "Seen"  DataBinding.ValueType = "Boolean"  PropertiesClassName = "TcxCheckBoxProperties"
      }
    }
    Level: TcxGridLevel { GridView = Satellites }
  }
})";

void FillGrid(TTabSheet* page, std::initializer_list<std::initializer_list<Variant>> records) {
  auto* view = static_cast<TcxGridTableView*>(page->FindComponent("Satellites"));
  TcxGridDataController* data = view->DataController();
  data->Updating([&] {
    data->SetRecordCount(static_cast<int>(records.size()));
    int record = 0;
    for (const auto& values : records) {
      int item = 0;
      for (const Variant& value : values) data->SetValue(record, item++, value);
      ++record;
    }
  });
}

TTabSheet* AddPage(TPageControl* pages, std::string_view form) {
  auto* page = New<TTabSheet>(pages->Owner());
  page->SetPageControl(pages);
  ReadForm(form, page);
  return page;
}

}  // namespace

void AddEditorPages(TPageControl* pages) {
  FillGrid(AddPage(pages, kChecks),
           {{"Astra", true}, {"Badr", false}, {"Hotbird", true}, {"Thor", Variant::Null()}});
}
