#include "EditorPages.h"
#include "TPageControl.h"
#include "cxGrid.h"

namespace {

constexpr std::string_view kRecords = R"(
RecordsPage: TTabSheet {
  Caption = "Records"
  Grouped: TcxGrid {
    Left = 12  Top = 12  Width = 380  Height = 228
    Satellites: TcxGridTableView {
      OptionsView.ColumnAutoWidth = True  OptionsView.Indicator = True  OptionsView.Navigator = True
      NavigatorButtons.Append.Visible = True
      Name: TcxGridColumn { Caption = "Satellite"  Width = 120 }
      Frequency: TcxGridColumn { Caption = "Frequency"  Width = 80  DataBinding.ValueType = "Integer" }
      Band: TcxGridColumn { Caption = "Band"  Width = 60  PropertiesClassName = "TcxComboBoxProperties"  Properties.Items.Strings = ( "C" "Ku" "Ka" ) }
    }
    Level: TcxGridLevel { GridView = Satellites }
  }
  Grey: TcxGrid {
    Left = 404  Top = 12  Width = 210  Height = 228  Enabled = False
    GreyView: TcxGridTableView {
      OptionsView.ColumnAutoWidth = True  OptionsView.Navigator = True
      GreyName: TcxGridColumn { Caption = "Disabled"  Width = 60 }
      GreyNumber: TcxGridColumn { Caption = "Too"  Width = 30  DataBinding.ValueType = "Integer" }
    }
    GreyLevel: TcxGridLevel { GridView = GreyView }
  }
})";

}  // namespace

void AddRecordsPage(TPageControl* pages) {
  TTabSheet* page = AddPage(pages, kRecords);
  FillGrid(page, {{"Astra", 10729, "Ku"},
                  {"Badr", 3850, "C"},
                  {"Eutelsat", 19700, "Ka"},
                  {"Hotbird", 11034, "Ku"},
                  {"Intelsat", 4055, "C"},
                  {"Thor", 12418, "Ku"}});
  auto* view = static_cast<TcxGridTableView*>(page->FindComponent("Satellites"));
  view->DataController()->Groups().ChangeItemGroupIndex(2, 0);
  view->DataController()->Groups().ChangeExpanding(0, true, false);
  auto* grey = static_cast<TcxGridTableView*>(page->FindComponent("GreyView"));
  grey->DataController()->Updating([&] {
    for (const char* name : {"Amos", "Hispasat", "Nilesat"}) {
      const int record = grey->DataController()->AppendRecord();
      grey->DataController()->SetValue(record, 0, name);
      grey->DataController()->SetValue(record, 1, 1234567 * (record + 1));
    }
  });
}
