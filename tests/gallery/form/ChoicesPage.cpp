#include "EditorPages.h"
#include "PolarityImages.h"
#include "TPageControl.h"
#include "TcxImageComboBox.h"
#include "cxGrid.h"

namespace {

constexpr std::string_view kLists = R"(
ListsPage: TTabSheet {
  Caption = "Choices"
  Polarity: TcxImageComboBox {
    Left = 12  Top = 12  Width = 130  EditValue = "V"
    Properties.Items = < { Description = "Vertical"  ImageIndex = 0  Value = "V" } { Description = "Horizontal"  ImageIndex = 1  Value = "H" } { Description = "Left, as a few older beams have it"  ImageIndex = 2  Value = "L" } { Description = "Right"  ImageIndex = 3  Value = "R" } >
    Properties.MultiLineText = True
  }
  Sign: TcxImageComboBox { Left = 150  Top = 12  Width = 60  EditValue = "H"  Properties.ShowDescriptions = False }
  Grey: TcxImageComboBox { Left = 218  Top = 12  Width = 74  EditValue = "L"  Enabled = False  Properties.ShowDescriptions = False }
  FlatPolarity: TcxImageComboBox {
    Left = 12  Top = 42  Width = 130  EditValue = "R"  Properties.ImageAlign = iaRight
    Style.LookAndFeel.NativeStyle = False  Style.LookAndFeel.Kind = lfOffice11
  }
  Recent: TcxMRUEdit { Left = 12  Top = 82  Width = 280  Text = "Hotbird.azd"  Properties.LookupItems.Strings = ( "Hotbird.azd" "Astra.azd" "Mine.azd" ) }
  FlatRecent: TcxMRUEdit {
    Left = 12  Top = 112  Width = 280  Text = "Office11"  Properties.ShowEllipsis = False
    Style.LookAndFeel.NativeStyle = False  Style.LookAndFeel.Kind = lfOffice11
  }
  Cells: TcxGrid {
    Left = 306  Top = 12  Width = 320  Height = 228
    Satellites: TcxGridTableView {
      OptionsView.ColumnAutoWidth = True
      Name: TcxGridColumn { Caption = "Satellite"  Width = 90 }
      Beam: TcxGridColumn { Caption = "Polarity"  Width = 110  PropertiesClassName = "TcxImageComboBoxProperties" }
      File: TcxGridColumn { Caption = "File"  Width = 110  PropertiesClassName = "TcxMRUEditProperties" }
    }
    Level: TcxGridLevel { GridView = Satellites }
  }
})";

// All of them choose from the first one's items.
void ShareItems(TTabSheet* page) {
  auto* images = MakePolarityImages(page, 16);
  const auto first = static_cast<TcxImageComboBox*>(page->FindComponent("Polarity"))->Properties();
  first->SetImages(images);
  const auto take = [&](TcxImageComboBoxProperties* properties) {
    properties->SetImages(images);
    properties->SetItems(first->Items());
  };
  for (const char* name : {"Sign", "Grey", "FlatPolarity"})
    take(static_cast<TcxImageComboBox*>(page->FindComponent(name))->Properties());
  take(static_cast<TcxImageComboBoxProperties*>(
      static_cast<TcxGridColumn*>(page->FindComponent("Beam"))->GetProperties()));
}

}  // namespace

void AddChoicesPage(TPageControl* pages) {
  TTabSheet* page = AddPage(pages, kLists);
  ShareItems(page);
  FillGrid(page, {{"Astra", "H", "Astra.azd"},
                  {"Badr", "V", "Mine.azd"},
                  {"Hotbird", "L", "Hotbird.azd"},
                  {"Thor", Variant::Null(), Variant::Null()}});
}
