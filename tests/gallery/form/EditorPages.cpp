#include "EditorPages.h"

#include <cmath>
#include <string_view>

#include "FormText.h"
#include "PictureFiles.h"
#include "TPageControl.h"
#include "TcxCustomEdit.h"
#include "TcxRadioGroup.h"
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
      Seen: TcxGridColumn { Caption = "Seen"  DataBinding.ValueType = "Boolean" }
    }
    Level: TcxGridLevel { GridView = Satellites }
  }
})";

constexpr std::string_view kGroups = R"(
GroupsPage: TTabSheet {
  Caption = "Groups"
  Polarity: TcxRadioGroup {
    Left = 12  Top = 12  Width = 130  Height = 110  Caption = "&Polarity"  ItemIndex = 1
    Properties.Items = < { Caption = "Vertical" } { Caption = "Horizontal" } { Caption = "Left"  Enabled = False } >
  }
  Columns: TcxRadioGroup {
    Left = 150  Top = 12  Width = 140  Height = 110  Caption = "Office11"  Alignment = alTopCenter  ItemIndex = 0
    Style.LookAndFeel.NativeStyle = False  Style.LookAndFeel.Kind = lfOffice11
    Properties.Columns = 2  Properties.Items = < { Caption = "One" } { Caption = "Two" } { Caption = "Three" } { Caption = "Four" } >
  }
  Side: TcxRadioGroup {
    Left = 12  Top = 130  Width = 130  Height = 110  Caption = "Side"  Alignment = alLeftCenter
    Properties.Items = < { Caption = "Vertical" } { Caption = "Horizontal" } >
  }
  Panel: TcxRadioGroup {
    Left = 150  Top = 130  Width = 140  Height = 110  Caption = "Panel"  Alignment = alBottomRight  ItemIndex = 0
    Style.LookAndFeel.NativeStyle = False  Style.LookAndFeel.Kind = lfOffice11
    Properties.Items = < { Caption = "Vertical" } { Caption = "Horizontal" } >
  }
  Fast: TcxRadioButton { Left = 12  Top = 256  Width = 100  Caption = "&Fast"  Checked = True }
  Slow: TcxRadioButton { Left = 120  Top = 256  Width = 100  Caption = "S&low" }
  Cells: TcxGrid {
    Left = 306  Top = 12  Width = 320  Height = 228
    Satellites: TcxGridTableView {
      OptionsView.ColumnAutoWidth = True
      Name: TcxGridColumn { Caption = "Satellite"  Width = 110 }
      Beam: TcxGridColumn {
        Caption = "Polarity"  Width = 200  PropertiesClassName = "TcxRadioGroupProperties"
        Properties.Columns = 3  Properties.Items = < { Caption = "V" } { Caption = "H" } { Caption = "L" } >
      }
    }
    Level: TcxGridLevel { GridView = Satellites }
  }
})";

constexpr std::string_view kDates = R"(
DatesPage: TTabSheet {
  Caption = "Dates"
  StartLabel: TLabel { Left = 12  Top = 16  Caption = "S&tart"  FocusControl = Start }
  Start: TcxTimeEdit { Left = 70  Top = 12  Width = 100  EditValue = 0.75 }
  ShortLabel: TLabel { Left = 12  Top = 46  Caption = "Short"  FocusControl = Short }
  Short: TcxTimeEdit { Left = 70  Top = 42  Width = 100  EditValue = 0.75  Properties.TimeFormat = tfHourMin  Properties.Use24HourFormat = False }
  Flat: TcxTimeEdit {
    Left = 180  Top = 12  Width = 100  EditValue = 0.5  Style.LookAndFeel.NativeStyle = False  Style.LookAndFeel.Kind = lfOffice11
  }
  LaunchLabel: TLabel { Left = 12  Top = 86  Caption = "&Launch"  FocusControl = Launch }
  Launch: TcxDateEdit { Left = 70  Top = 82  Width = 100  EditValue = 45356 }
  FlatLaunch: TcxDateEdit {
    Left = 180  Top = 82  Width = 100  EditValue = 45356  Properties.WeekNumbers = True
    Style.LookAndFeel.NativeStyle = False  Style.LookAndFeel.Kind = lfOffice11
  }
  PassLabel: TLabel { Left = 12  Top = 116  Caption = "Pass"  FocusControl = Pass }
  Pass: TcxDateEdit { Left = 70  Top = 112  Width = 210  EditValue = 45356.75  Properties.Kind = ckDateTime }
  Cells: TcxGrid {
    Left = 306  Top = 12  Width = 320  Height = 228
    Satellites: TcxGridTableView {
      OptionsView.ColumnAutoWidth = True
      Name: TcxGridColumn { Caption = "Satellite"  Width = 100 }
      From: TcxGridColumn { Caption = "From"  DataBinding.ValueType = "DateTime"  PropertiesClassName = "TcxTimeEditProperties" }
      Launched: TcxGridColumn { Caption = "Launched"  DataBinding.ValueType = "DateTime" }
    }
    Level: TcxGridLevel { GridView = Satellites }
  }
})";

constexpr std::string_view kMemos = R"(
MemosPage: TTabSheet {
  Caption = "Memos"
  Notes: TcxMemo {
    Left = 12  Top = 12  Width = 270  Height = 100  Properties.ScrollBars = ssVertical
    Lines.Strings = ( "Hotbird 13E carries most of the European channels." "" "Astra is seen with a small dish," "Thor with a larger one." "The last line." "One more." "And another." )
  }
  Link: TcxHyperLinkEdit { Left = 12  Top = 210  Width = 270  Text = "http://www.example.com" }
  Flat: TcxMemo {
    Left = 12  Top = 124  Width = 270  Height = 76  Style.LookAndFeel.NativeStyle = False  Style.LookAndFeel.Kind = lfOffice11
    Lines.Strings = ( "Office11" "Two lines" )
  }
  Cells: TcxGrid {
    Left = 306  Top = 12  Width = 320  Height = 228
    Satellites: TcxGridTableView {
      OptionsView.ColumnAutoWidth = True
      Name: TcxGridColumn { Caption = "Satellite"  Width = 100 }
      Remark: TcxGridColumn { Caption = "Remark"  Width = 200  PropertiesClassName = "TcxMemoProperties" }
    }
    Level: TcxGridLevel { GridView = Satellites }
  }
})";

constexpr std::string_view kNumbers = R"(
NumbersPage: TTabSheet {
  Caption = "Numbers"
  PriceLabel: TLabel { Left = 12  Top = 16  Caption = "P&rice"  FocusControl = Price }
  Price: TcxCurrencyEdit { Left = 70  Top = 12  Width = 100  EditValue = 1249.5 }
  FlatPrice: TcxCurrencyEdit {
    Left = 180  Top = 12  Width = 100  EditValue = -20.0  Style.LookAndFeel.NativeStyle = False  Style.LookAndFeel.Kind = lfOffice11
  }
  FreeLabel: TLabel { Left = 12  Top = 46  Caption = "Free"  FocusControl = Free }
  Free: TcxCurrencyEdit { Left = 70  Top = 42  Width = 100  Properties.Nullstring = "free" }
  PowerLabel: TLabel { Left = 12  Top = 76  Caption = "P&ower"  FocusControl = Power }
  Power: TcxCalcEdit { Left = 70  Top = 72  Width = 100  EditValue = 12.5 }
  FlatPower: TcxCalcEdit {
    Left = 180  Top = 72  Width = 100  EditValue = 50000.0  Properties.UseThousandSeparator = True
    Style.LookAndFeel.NativeStyle = False  Style.LookAndFeel.Kind = lfOffice11
  }
  Cells: TcxGrid {
    Left = 306  Top = 12  Width = 320  Height = 228
    Satellites: TcxGridTableView {
      OptionsView.ColumnAutoWidth = True
      Name: TcxGridColumn { Caption = "Satellite"  Width = 110 }
      Cost: TcxGridColumn { Caption = "Price"  DataBinding.ValueType = "Currency" }
      Strength: TcxGridColumn { Caption = "Power"  DataBinding.ValueType = "Float"  PropertiesClassName = "TcxCalcEditProperties" }
    }
    Level: TcxGridLevel { GridView = Satellites }
  }
})";

constexpr std::string_view kPictures = R"(
PicturesPage: TTabSheet {
  Caption = "Pictures"
  Photo: TcxImage { Left = 12  Top = 12  Width = 130  Height = 100 }
  Flat: TcxImage {
    Left = 150  Top = 12  Width = 130  Height = 100
    Style.LookAndFeel.NativeStyle = False  Style.LookAndFeel.Kind = lfOffice11
  }
  Empty: TcxImage { Left = 12  Top = 120  Width = 130  Height = 70  Properties.Caption = "No picture" }
  Part: TcxImage {
    Left = 150  Top = 120  Width = 130  Height = 70  Properties.Center = False  Properties.Proportional = False
  }
  Blob: TcxBlobEdit { Left = 12  Top = 200  Width = 130  Properties.BlobEditKind = bekPict }
  FlatBlob: TcxBlobEdit {
    Left = 150  Top = 200  Width = 130  Properties.BlobEditKind = bekPict
    Style.LookAndFeel.NativeStyle = False  Style.LookAndFeel.Kind = lfOffice11
  }
  Remark: TcxBlobEdit { Left = 12  Top = 230  Width = 130  Properties.BlobPaintStyle = bpsText }
  FlatRemark: TcxBlobEdit {
    Left = 150  Top = 230  Width = 130  Properties.BlobPaintStyle = bpsText
    Style.LookAndFeel.NativeStyle = False  Style.LookAndFeel.Kind = lfOffice11
  }
  Cells: TcxGrid {
    Left = 306  Top = 12  Width = 320  Height = 239
    Satellites: TcxGridTableView {
      OptionsView.ColumnAutoWidth = True
      Name: TcxGridColumn { Caption = "Satellite"  Width = 80 }
      Photos: TcxGridColumn { Caption = "Photo"  Width = 60  PropertiesClassName = "TcxImageProperties" }
      Files: TcxGridColumn { Caption = "Map"  Width = 60  PropertiesClassName = "TcxBlobEditProperties"  Properties.BlobEditKind = bekPict }
      Remarks: TcxGridColumn {
        Caption = "Remark"  Width = 110  PropertiesClassName = "TcxBlobEditProperties"
        Properties.BlobEditKind = bekMemo  Properties.BlobPaintStyle = bpsText
      }
    }
    Level: TcxGridLevel { GridView = Satellites }
  }
})";

// Hills in the evening sun, as the bytes of a file.
std::string Landscape(int width, int height) {
  PixelImage image(width, height, 24);
  const auto mix = [](std::uint32_t a, std::uint32_t b, double part) {
    std::uint32_t mixed = 0;
    for (int shift : {16, 8, 0})
      mixed |=
          static_cast<std::uint32_t>((a >> shift & 255) * (1 - part) + (b >> shift & 255) * part)
          << shift;
    return mixed;
  };
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) {
      const double across = static_cast<double>(x) / width;
      const double down = static_cast<double>(y) / height;
      const double far = 0.62 + 0.08 * std::sin(across * 7);
      const double near = 0.8 - 0.12 * std::sin(across * 4 + 1);
      const double sun = std::hypot((across - 0.7) * width / height, down - 0.4);
      image.Row(y)[x] = down > near  ? mix(0x2F7D4F, 0x1B4D33, (down - near) * 3)
                        : down > far ? mix(0x6FA58A, 0x4F8A6B, (down - far) * 4)
                        : sun < 0.09 ? 0xFFF3C4
                                     : mix(0x4F86D9, 0xF8D9B0, down / far);
    }
  return EncodeBmp(image);
}

void AddPicturePage(TPageControl* pages) {
  TTabSheet* page = AddPage(pages, kPictures);
  const Variant photo(Landscape(300, 200));
  const auto put = [&](const char* name, const Variant& value) {
    static_cast<TcxCustomEdit*>(page->FindComponent(name))->SetEditValue(value);
  };
  for (const char* name : {"Photo", "Flat", "Part", "Blob"}) put(name, photo);
  for (const char* name : {"Remark", "FlatRemark"}) put(name, "Several beams\r\nand a long name");
  FillGrid(page, {{"Astra", photo, photo, "Several beams\r\nand a long name"},
                  {"Badr", Variant::Null(), Variant::Null(), "One line"},
                  {"Thor", photo, photo, Variant::Null()}});
}

}  // namespace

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

TPageControl* AddEditorPages(TPageControl* outer) {
  auto* more = New<TTabSheet>(outer->Owner());
  more->SetCaption("More");
  more->SetPageControl(outer);
  auto* pages = New<TPageControl>(outer->Owner());
  pages->SetAlign(alClient);
  pages->SetParent(more);
  FillGrid(AddPage(pages, kChecks),
           {{"Astra", true}, {"Badr", false}, {"Hotbird", true}, {"Thor", Variant::Null()}});
  FillGrid(AddPage(pages, kDates), {{"Astra", Variant::Date(0.25), Variant::Date(36161)},
                                    {"Badr", Variant::Date(0.5), Variant::Date(40330)},
                                    {"Thor", Variant::Null(), Variant::Null()}});
  TTabSheet* groups = AddPage(pages, kGroups);
  static_cast<TcxRadioGroup*>(groups->FindComponent("Panel"))->PanelStyle()->SetActive(true);
  static_cast<TcxRadioGroup*>(groups->FindComponent("Panel"))->PanelStyle()->SetCaptionIndent(6);
  FillGrid(groups, {{"Astra", "V"}, {"Badr", "H"}, {"Hotbird", "L"}, {"Thor", Variant::Null()}});
  FillGrid(AddPage(pages, kMemos),
           {{"Astra", "Several beams\r\nand a long name"}, {"Badr", "One line"}, {"Thor", ""}});
  AddPicturePage(pages);
  AddChoicesPage(pages);
  FillGrid(AddPage(pages, kNumbers), {{"Astra", Variant::Currency(199900), 12.5},
                                      {"Badr", Variant::Currency(12345000), 50.0},
                                      {"Thor", Variant::Null(), Variant::Null()}});
  AddShownPage(pages);
  AddRecordsPage(pages);
  return pages;
}
