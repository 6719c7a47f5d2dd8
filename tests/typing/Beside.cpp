#include "Beside.h"

const std::vector<Beside>& Besides() {
  constexpr Between Visit = Between::Visit;
  constexpr Between Ground = Between::Ground;
  constexpr Between Errand = Between::Errand;
  constexpr Between Leave = Between::Leave;
  static const std::vector<Beside> all = {
      // --- Plain controls ---
      {R"(Other: TButton { Caption = "&Go"  OnClick = Hear })",
       {{"Other", Leave}, {"<%g>", Visit}, {"<+tab> <space>", Leave}}},
      {R"(Other: TCheckBox { Caption = "&Go"  OnClick = Hear })",
       {{"Other", Leave}, {"<%g>", Leave}}},
      {R"(Other: TRadioButton { Caption = "&Go"  OnClick = Hear })",
       {{"Other", Leave}, {"<%g>", Leave}}},
      {R"(Other: TListBox { Items.Strings = ( "a" "b" "c" "d" "e" )  OnClick = Hear })",
       {{"Other@20,20", Leave}}},
      {R"(Other: TComboBox { Items.Strings = ( "a" "b" "c" )  OnChange = Hear })",
       {{"Other <down> <enter>", Leave}, {"Other b <enter>", Leave}}},
      {R"(Other: TEdit { OnChange = Hear })", {{"Other x", Leave}}},
      {R"(Other: TMemo { OnChange = Hear })", {{"Other x", Leave}}},
      {R"(Other: TTreeView { OnChange = HearNode })", {{"Other@40,10", Leave}}},
      {R"(Other: TPageControl { Width = 200  Height = 50  OnChange = Hear
           A: TTabSheet { Caption = "First" }  B: TTabSheet { Caption = "Second" } })",
       {{"Other@60,10", Ground}}},
      {R"(Other: TLabel { Caption = "Label"  OnClick = Hear })", {{"Other", Ground}}},
      {R"(Other: TImage { OnClick = Hear })", {{"Other", Ground}}},
      {R"(Other: TPanel { OnClick = Hear })", {{"Other", Ground}}},
      {R"(Menu = Main  Main: TMainMenu { File: TMenuItem { Caption = "&File"
           New: TMenuItem { Caption = "&New"  ShortCut = 16462  OnClick = Hear } } })",
       {{"<%f>n", Visit}, {"<^n>", Visit}}},
      {R"(Menu: TPopupMenu { New: TMenuItem { Caption = "&New"  OnClick = Hear } }
          Other: TLabel { Caption = "Label"  PopupMenu = Menu })",
       {{"Other:n", Ground}}},
      {R"(List: TActionList { New: TAction { ShortCut = 16462  OnExecute = Hear } })",
       {{"<^n>", Visit}}},

      {R"(OnCloseQuery = HearQuestion)", {{"<%f4>", Leave}}},

      // --- The library's ---
      {R"(Other: TcxButton { Caption = "&Go"  OnClick = Hear })",
       {{"Other", Leave}, {"<%g>", Visit}}},
      {R"(Other: TcxButton { Caption = "Go"  SpeedButtonOptions.CanBeFocused = False
           OnClick = Hear })",
       {{"Other", Ground}}},
      {R"(Other: TcxCheckBox { Caption = "&Go"  Properties.OnChange = Hear })",
       {{"Other@10,10", Leave}, {"<%g>", Leave}}},
      {R"(Other: TcxRadioButton { Caption = "&Go"  OnClick = Hear })",
       {{"Other@10,8", Leave}, {"<%g>", Leave}}},
      {R"(Other: TcxRadioGroup { Height = 60  Properties.OnChange = Hear
           Properties.Items = < { Caption = "a" } { Caption = "b" } > })",
       {{"Other@15,25", Leave}}},
      {R"(Other: TcxListBox { Items.Strings = ( "a" "b" "c" )  OnClick = Hear })",
       {{"Other@20,20", Leave}}},
      {R"(Other: TcxCheckListBox { Items = < { Text = "a" } { Text = "b" } >
           OnEditValueChanged = Hear })",
       {{"Other@10,8", Leave}}},
      {R"(Other: TcxTabControl { Width = 200  Height = 50  Tabs.Strings = ( "First" "Second" )
           OnChange = Hear })",
       {{"Other@60,10", Ground}}},
      {R"(Other: TcxTabControl { Width = 200  Height = 50  Tabs.Strings = ( "First" "Second" )
           Options = [pcoCloseButton]  OnCanClose = HearQuestion })",
       {{"Other@190,10", Ground}}},
      {R"(Other: TcxPageControl { Width = 200  Height = 50  OnChange = Hear
           A: TcxTabSheet { Caption = "First" }  B: TcxTabSheet { Caption = "Second" } })",
       {{"Other@60,10", Ground}}},
      {R"(Other: TcxScrollBar { Width = 150  Height = 20  OnChange = Hear })",
       {{"Other@140,10", Ground}}},
      {R"(Other: TcxTextEdit { Properties.OnChange = Hear })", {{"Other x", Leave}}},
      {R"(Other: TcxMemo { Properties.OnChange = Hear })", {{"Other x", Leave}}},
      {R"(Other: TcxComboBox { Properties.OnChange = Hear  Properties.Items.Strings = ( "a" "b" ) })",
       {{"Other <%down> <down> <enter>", Leave}, {"Other b", Leave}}},
      {R"(Other: TcxSpinEdit { Width = 100  Properties.OnChange = Hear })",
       {{"Other@92,5", Leave}, {"Other 7", Leave}}},
      {R"(Other: TcxGrid { Width = 180  Height = 80
           View: TcxGridTableView { OnFocusedRecordChanged = HearRecord  A: TcxGridColumn { } }
           Level: TcxGridLevel { GridView = View } })",
       {{"Other@40,50", Leave}}},
      {R"(Other: TcxDateEdit { Properties.OnChange = Hear })", {{"Other 3", Leave}}},
      {R"(Other: TcxLabel { Caption = "Label"  OnClick = Hear })", {{"Other", Ground}}},
      {R"(Other: TcxImage { Height = 50  OnClick = Hear })", {{"Other", Leave}}},

      // --- On bars ---
      {R"(Other: TdxBarButton { Caption = "Go"  ShortCut = 16462  OnClick = Hear })",
       {{"Other", Visit}, {"<^n>", Visit}}},
      {R"(Other: TdxBarLargeButton { Caption = "Go"  OnClick = Hear })", {{"Other", Visit}}},
      {R"(Other: TdxBarStatic { Caption = "Go"  AllowClick = True  OnClick = Hear })",
       {{"Other", Visit}}},
      {R"(Other: TdxBarSubItem { Caption = "&File"  ItemLinks = < { ItemName = "New" } > }
          New: TdxBarButton { Caption = "&New"  OnClick = Hear })",
       {{"Other n", Visit}}},
      {R"(Other: TdxBarSubItem { Caption = "List"  ItemLinks = < { ItemName = "Items" } > }
          Items: TdxBarListItem { Items.Strings = ( "a" "b" )  OnClick = Hear })",
       {{"Other <down> <enter>", Visit}}},
      {R"(Other: TdxBarEdit { OnCurChange = Hear })", {{"Other x <esc>", Errand}}},
      {R"(Other: TdxBarEdit { OnChange = Hear })", {{"Other x <enter>", Errand}}},
      {R"(Other: TdxBarCombo { Items.Strings = ( "a" "b" )  OnCurChange = Hear })",
       {{"Other x <esc>", Errand}}},
      {R"(Other: TdxBarCombo { Items.Strings = ( "a" "b" )  OnChange = Hear })",
       {{"Other <f4> <down> <enter>", Errand}}},
      {R"(Other: TdxBarSpinEdit { OnCurChange = Hear })", {{"Other 7 <esc>", Errand}}},
      {R"(Other: TdxBarDateCombo { OnCurChange = Hear })", {{"Other 7 <esc>", Errand}}},
      {R"(Other: TdxBarColorCombo { OnChange = Hear })", {{"Other <f4> <down> <enter>", Errand}}},
      {R"(Other: TdxRibbonStatusBar { Panels = < { PanelStyleClassName =
           "TdxStatusBarTextPanelStyle"  Width = 100  Text = "Ready"  OnClick = Hear } > })",
       {{"Other@20,10", Ground}}},

      // --- On a ribbon ---
      {R"(Manager: TdxBarManager {
            Tools: TdxBar { Caption = "Tools"  Visible = True  ItemLinks = < { ItemName = "New" } > }
            New: TdxBarButton { Category = 0  Caption = "New"  OnClick = Hear } }
          Other: TdxCustomRibbon { BarManager = Manager  OnTabChanged = HearTab
            Home: TdxRibbonTab { Caption = "Home"  Groups = < { ToolBar = Tools } > }
            Insert: TdxRibbonTab { Caption = "Insert" } })",
       {{"New", Visit}, {"Other@108,17", Ground}}},
  };
  return all;
}
