#include "TMenuItem.h"
#include "TPopupMenu.h"
#include "TcxImageProperties.h"
#include "WrittenFormTest.h"
#include "cxGrid.h"

namespace {

// As code does it that gives all controls of a window the same one.
TEST_F(WrittenFormTest, AMenuOpensAlsoWhereItIsSetThroughTheBaseClass) {
  MakeWindow(R"(
Form: TForm {
  ClientWidth = 400  ClientHeight = 300
  Menu1: TPopupMenu { Command1: TMenuItem { Caption = "&Delete"  ShortCut = 16452 } }
  Menu2: TPopupMenu { Command2: TMenuItem { Caption = "&Delete"  ShortCut = 16452 } }
  Grid: TcxGrid { Left = 10  Top = 10  Width = 100  Height = 100  PopupMenu = Menu1 }
  Edit: TcxTextEdit { Left = 150  Top = 10  Width = 100 }
  Button: TcxButton { Left = 150  Top = 50  Width = 100 }
  Radio: TcxRadioButton { Left = 150  Top = 100  Width = 100 }
}
)");
  window->Show();
  std::string chosen;
  Part<TMenuItem>("Command1")->OnClick = Do([&](TObject*) { chosen += '1'; });
  Part<TMenuItem>("Command2")->OnClick = Do([&](TObject*) { chosen += '2'; });
  for (const char* name : {"Grid", "Edit", "Button", "Radio"}) {
    SCOPED_TRACE(name);
    auto* control = Part<TControl>(name);
    chosen.clear();
    for (const char* menu : {"Menu2", "Menu1"}) {
      control->SetPopupMenu(Part<TPopupMenu>(menu));
      display().WhenIdle([&] { Press("d"); });
      Click(control, 2);
    }
    EXPECT_EQ(chosen, "21");
    control->SetPopupMenu(Part<TPopupMenu>("Menu2"));
    Part<TWinControl>(name)->SetFocus();
    Press("<^d>");
    EXPECT_EQ(chosen, "212") << "by its key";
  }
  auto* grid = Part<TcxGrid>("Grid");
  EXPECT_EQ(grid->PopupMenu(), Part<TPopupMenu>("Menu2"));
  grid->SetPopupMenu(Part<TPopupMenu>("Menu1"));
  EXPECT_EQ(static_cast<TControl*>(grid)->PopupMenu(), grid->PopupMenu());
}

// "Delete row" is for the row that was just clicked, too.
TEST_F(WrittenFormTest, AnOpenCellHasTheMenuOfItsTable) {
  MakeWindow(R"(
Form: TForm {
  ClientWidth = 400  ClientHeight = 300  PopupMenu = Forms
  Forms: TPopupMenu { About: TMenuItem { Caption = "&About" } }
  Rows: TPopupMenu { Remove: TMenuItem { Caption = "&Delete row" } }
  Grid: TcxGrid {
    Width = 300  Height = 200
    View: TcxGridTableView {
      Name: TcxGridColumn { Width = 100 }
      IsPaid: TcxGridColumn { Width = 100  DataBinding.ValueType = "Boolean" }
    }
    Level: TcxGridLevel { GridView = View }
  }
}
)");
  std::string chosen;
  Part<TMenuItem>("About")->OnClick = Do([&](TObject*) { chosen = "about"; });
  Part<TMenuItem>("Remove")->OnClick = Do([&](TObject*) { chosen = "delete"; });
  auto* view = Part<TcxGridTableView>("View");
  view->DataController()->SetRecordCount(3);
  window->Show();
  for (const bool hasMenu : {true, false})
    for (const int column : {0, 1}) {
      Part<TcxGrid>("Grid")->SetPopupMenu(hasMenu ? Part<TPopupMenu>("Rows") : nullptr);
      const TRect cell = view->ViewInfo().CellBounds(1, column);
      const TPoint place = view->Grid()->ClientToScreen({cell.Left + 30, cell.Top + 9});
      ClickAt(place);
      display().Advance(1000);
      chosen.clear();
      // A text has a menu of its own, which comes before the form's.
      display().WhenIdle([&] { Press(hasMenu ? "d" : "a<esc>"); });
      display().MoveMouse(place);
      display().PressButton(2);
      display().ReleaseButton(2);
      Application()->ProcessMessages();
      EXPECT_EQ(chosen, hasMenu ? "delete" : column == 0 ? "" : "about") << column;
      Press("<esc><esc>");
    }
}

// Nothing else there loads one from a file.
TEST_F(WrittenFormTest, APictureInACellHasItsOwnMenu) {
  MakeWindow(R"(
Form: TForm {
  ClientWidth = 400  ClientHeight = 300  PopupMenu = Menu
  Menu: TPopupMenu { Remove: TMenuItem { Caption = "&Delete row" } }
  Grid: TcxGrid {
    Width = 300  Height = 200
    View: TcxGridTableView {
      Photo: TcxGridColumn {
        PropertiesClassName = "TcxImageProperties"
        Properties.PopupMenuLayout.MenuItems = [pmiCustom]
        Properties.PopupMenuLayout.CustomMenuItemCaption = "&Scan"
      }
    }
    Level: TcxGridLevel { GridView = View }
  }
}
)");
  int scanned = 0;
  onCommand = [&] { ++scanned; };
  auto* view = Part<TcxGridTableView>("View");
  As<TcxImageProperties>(view->Columns(0)->Properties())->OnCustomClick = Command();
  view->DataController()->SetRecordCount(1);
  window->Show();
  for (auto* menu : {static_cast<TPopupMenu*>(nullptr), Part<TPopupMenu>("Menu")}) {
    Part<TcxGrid>("Grid")->SetPopupMenu(menu);
    Click(Part<TcxGrid>("Grid"));
    const TRect cell = view->ViewInfo().CellBounds(0, 0);
    ClickAt(Part<TcxGrid>("Grid"), cell.Left + 9, cell.Top + 9);
    display().WhenIdle([&] { Press("s<esc>"); });
    Press("<+f10>");
  }
  EXPECT_EQ(scanned, 2);
}

}  // namespace
