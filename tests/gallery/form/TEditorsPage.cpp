#include "TEditorsPage.h"

#include "FormText.h"

namespace {

constexpr std::string_view kEditorsForm = R"(
EditorsPage: TEditorsPage {
  Caption = "Editors"

  TextLabel: TLabel { Left = 12  Top = 16  Caption = "Te&xt"  FocusControl = Text1 }
  Text1: TcxTextEdit {
    Left = 90  Top = 12  Width = 180  Text = "Hotbird"
    Properties.LookupItems.Strings = ( "Astra" "Eutelsat" "Hispasat" "Hotbird" )
  }
  GreyText: TcxTextEdit { Left = 90  Top = 42  Width = 180  Text = "Disabled"  Enabled = False }
  Secret: TcxTextEdit { Left = 90  Top = 72  Width = 180  Text = "secret"  Properties.EchoMode = eemPassword }
  TimeLabel: TLabel { Left = 12  Top = 106  Caption = "T&ime"  FocusControl = Time }
  Time: TcxMaskEdit { Left = 90  Top = 102  Width = 84  Properties.EditMask = "00:00"  Properties.AlwaysShowBlanksAndLiterals = True }
  PhoneLabel: TLabel { Left = 12  Top = 136  Caption = "P&hone"  FocusControl = Phone }
  Phone: TcxMaskEdit { Left = 90  Top = 132  Width = 180  Properties.MaskKind = emkRegExprEx  Properties.EditMask = "'+90 ('\\d{3}') '\\d{3}' '\\d{4}" }
  PlaceLabel: TLabel { Left = 12  Top = 166  Caption = "P&lace"  FocusControl = Place }
  Place: TcxButtonEdit { Left = 90  Top = 162  Width = 180  Text = "/home/sat"  Properties.Buttons = < { Default = True  Kind = bkEllipsis } > }
  Several: TcxButtonEdit {
    Left = 90  Top = 192  Width = 180  Text = "Three buttons"
    Properties.Buttons = < { Default = True  Kind = bkEllipsis } { Kind = bkDown } { Caption = "&Go"  Kind = bkText } >
  }
  NumberLabel: TLabel { Left = 12  Top = 226  Caption = "N&umber"  FocusControl = Number }
  Number: TcxSpinEdit { Left = 90  Top = 222  Width = 84  Properties.MaxValue = 59.0  Value = 42 }
  Fast: TcxSpinEdit { Left = 182  Top = 222  Width = 88  Properties.SpinButtons.Position = sbpHorzLeftRight }

  Flat: TcxButtonEdit {
    Left = 300  Top = 12  Width = 150  Text = "Flat"  Style.LookAndFeel.NativeStyle = False  Style.LookAndFeel.Kind = lfFlat
    Properties.Buttons = < { Default = True  Kind = bkEllipsis } { Kind = bkDown } >
  }
  Standard: TcxButtonEdit {
    Left = 300  Top = 42  Width = 150  Text = "Standard"  Style.LookAndFeel.NativeStyle = False  Style.LookAndFeel.Kind = lfStandard
    Properties.Buttons = < { Default = True  Kind = bkEllipsis } { Kind = bkDown } >
  }
  UltraFlat: TcxButtonEdit {
    Left = 300  Top = 72  Width = 150  Text = "Ultra-flat"  Style.LookAndFeel.NativeStyle = False  Style.LookAndFeel.Kind = lfUltraFlat
    Properties.Buttons = < { Default = True  Kind = bkEllipsis } { Kind = bkDown } >
  }
  Office11: TcxButtonEdit {
    Left = 300  Top = 102  Width = 150  Text = "Office11"  Style.LookAndFeel.NativeStyle = False  Style.LookAndFeel.Kind = lfOffice11
    Properties.Buttons = < { Default = True  Kind = bkEllipsis } { Kind = bkDown } >
  }
  Polarity: TcxComboBox {
    Left = 470  Top = 12  Width = 150
    Properties.DropDownListStyle = lsFixedList  Properties.Items.Strings = ( "Vertical" "Horizontal" "Left" "Right" )  ItemIndex = 0
  }
  Satellite: TcxComboBox {
    Left = 470  Top = 42  Width = 150
    Properties.Items.Strings = ( "Amos 4W" "Astra 19.2E" "Badr 26E" "Eutelsat 7E" "Eutelsat 16E" "Hispasat 30W" "Hotbird 13E" "Nilesat 7W" "Thor 0.8W" "Turksat 42E" )
  }
  Other: TcxComboBox {
    Left = 470  Top = 72  Width = 150  Style.LookAndFeel.NativeStyle = False  Style.LookAndFeel.Kind = lfOffice11
    Properties.DropDownListStyle = lsFixedList  Properties.Items.Strings = ( "Office11" "Another" "Third" )  ItemIndex = 0
  }
  Remark: TcxPopupEdit { Left = 470  Top = 102  Width = 150  Text = "A remark"  Properties.PopupControl = RemarkPanel }
  RemarkPanel: TPanel {
    Left = 470  Top = 132  Width = 150  Height = 98  Visible = False  BevelOuter = bvNone
    RemarkText: TMemo { Left = 4  Top = 4  Width = 142  Height = 90 }
  }
  List: TcxListBox {
    Left = 300  Top = 132  Width = 150  Height = 110
    Items.Strings = ( "Amos" "Astra" "Badr" "Eutelsat" "Hispasat" "Hotbird" "Nilesat" "Thor" "Yamal" )
  }
})";

}  // namespace

void TEditorsPage::Create(TComponent* owner) {
  Inherited::Create(owner);
  ReadForm(kEditorsForm, this);
}
