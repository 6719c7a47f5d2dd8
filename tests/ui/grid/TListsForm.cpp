#include "TListsForm.h"

namespace {

constexpr std::string_view kListsForm = R"(
Form: TListsForm {
  Left = 50
  Top = 50
  ClientWidth = 720
  ClientHeight = 360
  Font.Name = "Calibri"
  Font.Height = -13
  Numbers: TcxStyle {
    AssignedValues = [svColor, svFont]
    Color = 15263976
    Font.Name = "Calibri"
    Font.Height = -13
    Font.Style = [fsBold]
  }
  Header: TcxStyle {
    AssignedValues = [svFont]
    Font.Name = "Calibri"
    Font.Height = -13
    Font.Style = [fsBold]
  }
  Even: TcxStyle {
    AssignedValues = [svColor]
    Color = 15925247
  }
  Odd: TcxStyle {
    AssignedValues = [svColor]
    Color = 15925234
  }
  Chosen: TcxStyle {
    AssignedValues = [svColor]
    Color = 4227327
  }
  Grid: TcxGrid {
    Left = 8
    Top = 8
    Width = 277
    Height = 344
    LookAndFeel.NativeStyle = True
    Satellites: TcxGridTableView {
      DataController.Options = [dcoAssignGroupingValues, dcoAssignMasterDetailKeys, dcoSaveExpanding, dcoImmediatePost]
      DataController.OnBeforePost = BeforePost
      OptionsBehavior.GoToNextCellOnEnter = True
      OptionsBehavior.ImmediateEditor = False
      OptionsView.ColumnAutoWidth = True
      OptionsView.GridLineColor = 14342874
      OptionsView.Indicator = True
      Styles.ContentEven = Even
      Styles.ContentOdd = Odd
      Styles.Header = Header
      Styles.Inactive = Chosen
      Styles.Selection = Chosen
      OnFocusedRecordChanged = FocusedRecordChanged
      Number: TcxGridColumn {
        Caption = "No"
        DataBinding.ValueType = "Integer"
        Options.Editing = False
        Styles.Content = Numbers
        Width = 55
      }
      SatelliteName: TcxGridColumn {
        Caption = "Satellite"
        PropertiesClassName = "TcxTextEditProperties"
        Width = 316
      }
    }
    Level: TcxGridLevel {
      GridView = Satellites
    }
  }
  OtherGrid: TcxGrid {
    Left = 296
    Top = 8
    Width = 416
    Height = 200
    LookAndFeel.NativeStyle = True
    Transponders: TcxGridTableView {
      DataController.Options = [dcoAssignGroupingValues, dcoAssignMasterDetailKeys, dcoSaveExpanding, dcoImmediatePost]
      OptionsBehavior.GoToNextCellOnEnter = True
      OptionsBehavior.ImmediateEditor = False
      OptionsView.ColumnAutoWidth = True
      OptionsView.Indicator = True
      Styles.Selection = Chosen
      EntryNumber: TcxGridColumn {
        Caption = "No"
        DataBinding.ValueType = "Integer"
        Options.Editing = False
        Styles.Content = Numbers
        Width = 31
      }
      Frequency: TcxGridColumn {
        Caption = "Frequency"
        DataBinding.ValueType = "Integer"
        Width = 74
      }
      Polarity: TcxGridColumn {
        Caption = "Polarity"
        PropertiesClassName = "TcxComboBoxProperties"
        Properties.DropDownListStyle = lsFixedList
        Properties.ImmediatePost = True
        Properties.Items.Strings = ( "V" "H" "L" "R" )
        Width = 66
      }
      SymbolRate: TcxGridColumn {
        Caption = "Symbol Rate"
        DataBinding.ValueType = "Integer"
        Width = 112
      }
    }
    OtherLevel: TcxGridLevel {
      GridView = Transponders
    }
  }
}
)";

}  // namespace

std::span<const Published> TListsForm::PublishedItems() {
  static constexpr Published items[] = {
      FIELD(Grid),
      FIELD(Satellites),
      FIELD(OtherGrid),
      FIELD(Transponders),
      METHOD(FocusedRecordChanged),
      METHOD(BeforePost),
  };
  return items;
}

void TListsForm::Create(TComponent* owner) {
  Inherited::Create(owner);
  ReadForm(kListsForm, this);
}

void TListsForm::FocusedRecordChanged(TObject*, TcxCustomGridRecord*, TcxCustomGridRecord* focused,
                                      bool) {
  events += "focus " + (focused ? std::to_string(focused->RowPosition) : "none") + " ";
}

void TListsForm::BeforePost(TcxCustomDataController*) {
  events += "post ";
  if (whilePosting) whilePosting();
  if (refuses) throw Exception("Not that");
}

void FillLists(TListsForm* form) {
  TcxGridDataController* data = form->Satellites->DataController();
  data->Updating([&] {
    data->SetRecordCount(32);
    for (int i = 0; i < 32; ++i) {
      data->SetValue(i, 0, Variant(i + 1));
      data->SetValue(i, 1, Variant("Satellite " + std::to_string(i + 1)));
    }
  });
  TcxGridDataController* other = form->Transponders->DataController();
  other->Updating([&] {
    other->SetRecordCount(16);
    for (int i = 0; i < 16; ++i) {
      other->SetValue(i, 0, Variant(i + 1));
      other->SetValue(i, 1, Variant(10700 + i * 100));
      other->SetValue(i, 2, Variant(i % 2 ? "H" : "V"));
      other->SetValue(i, 3, Variant(27500));
    }
  });
}

std::string StateOf(TcxGridTableView* view) {
  std::string state = std::to_string(view->DataController()->GetFocusedRowIndex() + 1) + "." +
                      std::to_string(view->Controller().FocusedColumn());
  if (auto* edit = static_cast<TcxTextEdit*>(view->Controller().Editing().Edit())) {
    std::string text = edit->Text();
    text.insert(edit->SelStart() + edit->SelLength(), "]");
    text.insert(edit->SelStart(), "[");
    state += " " + text;
  }
  return state;
}
