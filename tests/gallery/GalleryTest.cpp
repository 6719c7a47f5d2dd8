#include "BarOwnerWindow.h"
#include "ControlsTest.h"
#include "CustomizationForm.h"
#include "Dates.h"
#include "FoundationTest.h"
#include "GalleryUnits.h"
#include "Input.h"
#include "ReferencePicture.h"
#include "TBarItemsPage.h"
#include "TBarsPage.h"
#include "TButton.h"
#include "TChartGallery.h"
#include "TCheckBox.h"
#include "TComboBox.h"
#include "TCommandsPage.h"
#include "TCustomEdit.h"
#include "TCustomdxBarControl.h"
#include "TDropDownField.h"
#include "TFormPage.h"
#include "TGalleryForm.h"
#include "TLabel.h"
#include "TListBox.h"
#include "TMemo.h"
#include "TPageControl.h"
#include "TPanel.h"
#include "TProgressBar.h"
#include "TRadioButton.h"
#include "TRecordsControl.h"
#include "TRibbonGallery.h"
#include "TRowsControl.h"
#include "TScrollingPage.h"
#include "TStrings.h"
#include "TTabsPage.h"
#include "TTilesControl.h"
#include "TcxButton.h"
#include "TcxPCCustomPainter.h"
#include "TcxPageControl.h"
#include "TdxBar.h"
#include "TdxBarButton.h"
#include "TdxBarControl.h"
#include "TdxBarCustomCustomizationForm.h"
#include "TdxBarItemControl.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarSubItem.h"
#include "TdxBars.h"
#include "TdxDockControl.h"
#include "Text.h"
#include "TextMeasuring.h"
#include "cxGrid.h"

namespace {

class GalleryTest : public FoundationTest<ControlsTest> {
 protected:
  void SetUp() override {
    FoundationTest::SetUp();
    controls_.emplace(GalleryUnits());
    TGalleryForm::Register();
    Application()->CreateForm(TGalleryForm::Class(), form);
    form->Show();
    Application()->ProcessMessages();
  }

  void TearDown() override {
    // The library's controls go before their units.
    Application()->DestroyComponents();
    controls_.reset();
    FoundationTest::TearDown();
  }

  TControl* Find(const char* name) { return static_cast<TControl*>(form->FindComponent(name)); }
  void ClickTab(int page) {
    const TRect tab = form->Pages->TabRect(form->Pages->Pages(page));
    ClickAt(form->Pages, (tab.Left + tab.Right) / 2, (tab.Top + tab.Bottom) / 2);
  }

  std::optional<UnitRun> controls_;
  TGalleryForm* form = nullptr;
};

TEST_F(GalleryTest, IsPhotographed) {
  for (TTabSheet* page : form->AllPages()) {
    form->ShowPage(page);
    EXPECT_TRUE(MatchesPicture(Picture(form->ShownPage()), form->PictureOf(page)));
  }
}

TEST_F(GalleryTest, TheRibbonsPartsArePhotographed) {
  auto* parts = New<TRibbonGallery>(&TRibbonGallery::CreateNew, Application());
  parts->Show();
  Application()->ProcessMessages();
  EXPECT_TRUE(MatchesPicture(Picture(parts), "gallery/ribbon.png"));
  for (int i = 0; i < parts->Pages->PageCount(); ++i) {
    TTabSheet* page = parts->Pages->Pages(i);
    parts->Pages->SetActivePage(page);
    Application()->ProcessMessages();
    EXPECT_TRUE(MatchesPicture(Picture(page), form->PictureOf(page)));
  }
}

TEST_F(GalleryTest, ChartsArePhotographed) {
  auto* charts = New<TChartGallery>(&TChartGallery::CreateNew, Application());
  charts->Show();
  Application()->ProcessMessages();
  Press("<%a><%d><%m>");
  EXPECT_TRUE(MatchesPicture(Picture(charts), "gallery/charts.png"));
}

// The letters over a ribbon and over the commands of a tab.
TEST_F(GalleryTest, TheRibbonsKeyTipsArePhotographed) {
  auto* page = New<TFormPage>(static_cast<TComponent*>(form));
  for (const char* scheme : {"Blue", "Black"}) {
    TForm* window = page->OpenWindow(scheme);
    Application()->ProcessMessages();
    const std::string file = std::string("gallery/keytips-") + scheme;
    Press("<alt>");
    EXPECT_TRUE(MatchesPicture(Picture(window), file + "-tabs.png"));
    Press("h");
    EXPECT_TRUE(MatchesPicture(Picture(window), file + "-commands.png"));
    Press("<esc><esc>");
  }
}

// Every kind of item as a line of a menu.
TEST_F(GalleryTest, AMenuOfAllItemsIsPhotographed) {
  auto* parts = New<TRibbonGallery>(&TRibbonGallery::CreateNew, Application());
  parts->Show();
  TBarItemsPage* page = nullptr;
  for (int i = 0; !page; ++i) page = Cast<TBarItemsPage>(parts->Pages->Pages(i));
  parts->Pages->SetActivePage(page);
  Application()->ProcessMessages();
  page->Menu->GetLink(0)->Control()->ControlClick(true);
  Application()->ProcessMessages();
  EXPECT_TRUE(
      MatchesPicture(Picture(page->Menu->ItemLinks()->BarControl()), "gallery/items-menu.png"));
}

TEST_F(GalleryTest, FieldsHaveRoomForLargeText) {
  const auto expectRoom = [](auto&& self, TWinControl* parent) -> void {
    for (int i = 0; i < parent->ControlCount(); ++i) {
      if (auto* field = Cast<TCustomEdit>(parent->Controls(i)); field && !Is<TCustomMemo>(field))
        EXPECT_GE(field->ClientHeight(), TextHeightWithFont(field->Font(), "g"))
            << field->Parent()->Name() << " " << field->Name();
      if (auto* inner = Cast<TWinControl>(parent->Controls(i))) self(self, inner);
    }
  };
  form->LargeTextClick(nullptr);
  for (TTabSheet* page : form->AllPages()) {
    form->ShowPage(page);
    Application()->ProcessMessages();
    expectRoom(expectRoom, page);
  }
}

// What the mouse and the focus change.
TEST_F(GalleryTest, IsPhotographedAtWork) {
  form->Advanced->SetFocus();
  display().MoveMouse(Middle(Find("Add")));
  EXPECT_TRUE(MatchesPicture(Picture(form->ShownPage()), "gallery/buttons-hot.png"));
  display().PressButton();
  EXPECT_TRUE(MatchesPicture(Picture(form->ShownPage()), "gallery/buttons-pressed.png"));
  display().MoveMouse({5, 5});
  display().ReleaseButton();

  ClickTab(2);
  ClickAt(form->Chosen, 20, 10);
  ClickAt(form->Chosen, 20, 50, {.control = true});
  display().MoveMouse(Middle(form->Satellites));
  EXPECT_TRUE(MatchesPicture(Picture(form->ShownPage()), "gallery/lists-chosen.png"));
}

TEST_F(GalleryTest, AListThatDropsDownIsPhotographed) {
  ClickTab(4);
  Click(Find("Picker"));
  EXPECT_TRUE(MatchesPicture(Picture(form->ShownPage()), "gallery/containers-open.png"));
}

TEST_F(GalleryTest, MenusArePhotographed) {
  // The menu bar of a page that is not open has the same letter.
  form->ShowPage(form->Bars);
  Application()->ProcessMessages();
  form->ShowPage(form->AllPages()[0]);
  display().WhenIdle([&] { display().TypeText(u"m"); });
  display().WhenIdle([&] {
    const PixelImage screen = display().Screen();
    const TRect area = Bounds(form->Left(), form->Top(), 360, 220);
    PixelImage menu(area.Width(), area.Height());
    for (int y = 0; y < menu.height; ++y)
      for (int x = 0; x < menu.width; ++x)
        menu.Row(y)[x] = screen.Row(area.Top + y)[area.Left + x] | 0xFF000000;
    EXPECT_TRUE(MatchesPicture(menu, "gallery/menu.png"));
    for (int i = 0; i < 3; ++i) display().TypeKey(VK_ESCAPE);
  });
  Press("<%V>");
}

TEST_F(GalleryTest, WorksByTheKeyboardAlone) {
  Press("<tab>");  // from the tabs to the first button
  Press("<tab><space><enter>");
  EXPECT_EQ(form->Progress->Position(), 60);
  Press("<%K><%F>");
  EXPECT_TRUE(form->Fast->Checked());
  EXPECT_FALSE(form->Advanced->Checked());
  Press("<up>");
  EXPECT_FALSE(form->Fast->Checked());

  Press("<^tab>");
  Press("<%N>");
  Type(u"Astra 5E");
  Press("<tab>");
  Press("<%P>");
  Press("<f4><down><down><enter>");
  EXPECT_EQ(form->Polarity->ItemIndex(), 2);
  Press("<tab>");
  EXPECT_TRUE(form->Notes->Focused());
  Press("<^end>");
  Type(u"11");
  EXPECT_EQ(form->Notes->Lines()->Get(11), "11");

  Press("<^tab>");
  EXPECT_TRUE(form->Satellites->Focused());
  Type(u"nil");
  EXPECT_EQ(form->Satellites->ItemIndex(), 7);
  Press("<tab><down>");
  Press("<+down><+down>");
  Press("<%R>");
  EXPECT_EQ(form->Chosen->Items()->Text(), "Four\r\nFive\r\n");

  Press("<^tab>");
  Press("<^tab>");
  Press("<tab><tab>");  // into an edit in its container, and on from there
  while (form->Pages->ActivePage() != form->Pages->Pages(0)) Press("<^+tab>");
  Press("<%A>");
  EXPECT_EQ(form->Satellites->Items()->Get(12), "Astra 5E");
  display().WhenIdle([&] { display().TypeText(u"f"); });
  display().WhenIdle([&] { display().TypeText(u"a"); });
  display().WhenIdle([&] { display().TypeText(u"y"); });
  Press("<alt>");
  EXPECT_EQ(form->Status->Caption(), "  Yes");
}

TEST_F(GalleryTest, WorksByTheMouseAlone) {
  Click(Find("Step"));
  EXPECT_EQ(form->Progress->Position(), 50);
  Click(form->Advanced);
  Click(form->Fast);
  ClickTab(1);
  Click(form->Polarity);
  ClickAt(form->Polarity, 20, form->Polarity->Height() + 4 + 22 + 10);
  EXPECT_EQ(form->Status->Caption(), "  Horizontal, fast");

  // A word is cut out of one field and put into another.
  display().DoubleClick(form->Name->ClientToScreen({20, 8}));
  Application()->ProcessMessages();
  const auto choose = [&](TControl* control, int row) {
    display().WhenIdle([&, row] {
      const TPoint place = GetCursorPos();
      display().Click({place.X + 40, place.Y + 4 + 24 * row + 12 - (row > 0 ? 17 : 0)});
    });
    display().Click(control->ClientToScreen({20, 8}), 2);
    Application()->ProcessMessages();
  };
  choose(form->Name, 2);
  EXPECT_EQ(form->Name->Text(), " 42.0E");
  ClickAt(form->Notes, 4, 4);
  choose(form->Notes, 4);
  EXPECT_EQ(form->Notes->Lines()->Get(0).substr(0, 9), Tr("TürksatA "));

  ClickTab(2);
  ClickAt(form->Chosen, 20, 8);
  ClickAt(form->Chosen, 20, 40, {.shift = true});
  Click(Find("Remove"));
  EXPECT_EQ(form->Chosen->Count(), 2);
}

TEST_F(GalleryTest, CommandsWorkByMouse) {
  TCommandsPage* page = form->Commands;
  form->Pages->SetActivePage(page);
  Click(page->Pen);
  Click(page->Eraser);
  EXPECT_FALSE(page->Pen->Down());
  EXPECT_TRUE(page->Eraser->Down());

  const TPoint arrow{page->Save->Width() - 7, 13};
  display().WhenIdle([&] {
    EXPECT_TRUE(MatchesPicture(Picture(form->ShownPage()), "gallery/commands-menu.png"));
    display().Click(page->Save->ClientToScreen({20, page->Save->Height() + 40}));
  });
  ClickAt(page->Save, arrow.X, arrow.Y);
  EXPECT_EQ(page->Done->Caption(), "As &picture");
  Click(page->Save);
  EXPECT_EQ(page->Done->Caption(), "Sa&ve");

  display().Click(page->Records->ButtonPoint(nbNext));
  Application()->ProcessMessages();
  EXPECT_EQ(page->Records->current, 1);
}

TEST_F(GalleryTest, CommandsWorkByKeyboard) {
  TCommandsPage* page = form->Commands;
  form->Pages->SetActivePage(page);
  page->Save->SetFocus();
  display().WhenIdle([&] { display().TypeText(u"t"); });
  Press("<%down>");
  EXPECT_EQ(page->Done->Caption(), "As &text");
  Press("<tab>");
  display().WhenIdle([&] { display().TypeText(u"c"); });
  Press("<space>");
  EXPECT_EQ(page->Done->Caption(), "&Copy");
  Press("<tab><space><tab><space>");
  EXPECT_FALSE(page->Pen->Down());
  EXPECT_TRUE(page->Eraser->Down());
  Press("<%V>");
  EXPECT_EQ(page->Done->Caption(), "Sa&ve");
}

// The grid of an editors' page, whose second column has the editor.
class GalleryCellsTest : public GalleryTest {
 protected:
  void Open(const char* caption) {
    for (TTabSheet* each : form->AllPages())
      if (each->Caption() == caption) page = each;
    form->ShowPage(page);
    grid = static_cast<TcxGrid*>(page->FindComponent("Cells"));
    view = static_cast<TcxGridTableView*>(page->FindComponent("Satellites"));
  }
  std::string Value(int record) { return view->DataController()->GetValue(record, 1).ToText(); }
  // So far into the cell, as a part of its width.
  void ClickCell(int row, double part) {
    const TRect cell = view->ViewInfo().CellBounds(row, 1);
    ClickAt(grid->ClientToScreen(
        {cell.Left + static_cast<int>(cell.Width() * part), (cell.Top + cell.Bottom) / 2}));
  }
  TTabSheet* page = nullptr;
  TcxGrid* grid = nullptr;
  TcxGridTableView* view = nullptr;
};

TEST_F(GalleryCellsTest, Checks) {
  Open("Checks");
  ClickCell(1, 0.5);
  Press("<up>");
  EXPECT_EQ(Value(1), "True");
  Press("<space><down>");
  EXPECT_EQ(Value(0), "False");
  EXPECT_EQ(Value(1), "True");
}

TEST_F(GalleryCellsTest, Times) {
  Open("Dates");
  ClickCell(0, 0.5);
  Press("<home>1830<enter>");
  EXPECT_EQ(view->DataController()->GetValue(0, 1).ToDateTime(), 18.5 / 24);
}

TEST_F(GalleryCellsTest, Dates) {
  Open("Dates");
  const auto value = [&](int record) { return view->DataController()->GetValue(record, 2); };
  ClickCell(0, 0.5);
  Press("<esc><esc>");
  view->Controller().FocusCell(0, 2);
  Press("<f2><f4><right><enter><enter>");
  EXPECT_EQ(value(0).ToDateTime(), 36162);
  view->Controller().FocusCell(1, 2);
  Press("<f2><f4><right><esc><enter>");
  EXPECT_EQ(value(1).ToDateTime(), 40330);
  // Typing begins a new date; Tab in the calendar goes on in the grid.
  view->Controller().FocusCell(2, 2);
  Press("1/2/2003<down>");
  EXPECT_EQ(value(2).ToDateTime(), EncodeDate(2003, 1, 2));
  view->Controller().FocusCell(0, 2);
  Press("<f2><f4><tab>");
  EXPECT_NE(view->Controller().FocusedColumn(), 2);
  view->Controller().FocusCell(0, 2);
  Press("<f2><^a><del><enter>");
  EXPECT_TRUE(value(0).IsNull());
}

TEST_F(GalleryCellsTest, Numbers) {
  Open("Numbers");
  ClickCell(0, 0.5);
  Press("<home><+end>25.99<enter>");
  EXPECT_EQ(Value(0), "25.99");
  ClickCell(2, 0.5);
  Press("<tab>3<f4>*4<enter><up>");
  EXPECT_EQ(view->DataController()->GetValue(2, 2).ToText(), "12");
}

TEST_F(GalleryCellsTest, CalculatorsArePhotographed) {
  Open("Numbers");
  for (const std::string name : {"Power", "FlatPower"}) {
    static_cast<TWinControl*>(page->FindComponent(name))->SetFocus();
    Press("<f4>12+");
    EXPECT_TRUE(MatchesPicture(Picture(form->ShownPage()), "gallery/calculator-" + name + ".png"));
    Press("<esc>");
  }
}

TEST_F(GalleryCellsTest, Choices) {
  Open("Choices");
  ClickCell(0, 0.5);
  Press("<esc>v<enter><enter>");  // of the list, of the cell
  EXPECT_EQ(Value(0), "V");
  ClickCell(3, 0.5);
  Press("<f2><f4><down><down><enter><enter>");
  EXPECT_EQ(Value(3), "H");
  // What was entered in one cell is offered in the next.
  const auto file = [&](int record) {
    return view->DataController()->GetValue(record, 2).ToText();
  };
  view->Controller().FocusCell(0, 2);
  Press("<f2><^a>New.azd<enter><enter>");
  EXPECT_EQ(file(0), "New.azd");
  view->Controller().FocusCell(1, 2);
  Press("<f2><^a>n<enter><enter>");
  EXPECT_EQ(file(1), "New.azd");
}

TEST_F(GalleryCellsTest, Shown) {
  Open("Shown");
  for (int column = 0; column < 3; ++column) {
    const auto value = [&] { return view->DataController()->GetValue(0, column).ToText(); };
    const std::string before = value();
    view->Controller().FocusCell(0, column);
    Press("<f2>5<del><enter>");
    EXPECT_EQ(value(), before);
  }
}

TEST_F(GalleryCellsTest, Groups) {
  Open("Groups");
  ClickCell(0, 0.5);
  ClickCell(1, 0.1);
  EXPECT_EQ(Value(0), "H");
  Press("<right><space>");
  ClickCell(2, 0.9);
  EXPECT_EQ(Value(1), "H");
  EXPECT_EQ(Value(2), "L");
}

TEST_F(GalleryTest, BarsWorkByMouse) {
  TBarsPage* page = form->Bars;
  form->ShowPage(page);
  const auto click = [&](TdxBarItem* item) {
    TdxBarItemControl* control = item->GetLink(0)->Control();
    const TRect r = control->Bounds();
    const TPoint middle{(r.Left + r.Right) / 2, (r.Top + r.Bottom) / 2};
    display().Click(control->Parent()->ClientToScreen(middle));
    Application()->ProcessMessages();
  };
  click(page->Open);
  EXPECT_EQ(page->Done->Caption(), "Open");
  click(page->File);
  EXPECT_TRUE(MatchesPicture(Picture(form), "gallery/bars-menu.png"));
  click(page->File->ItemLinks()->Item(0)->Item());
  EXPECT_EQ(page->Done->Caption(), "&New");
}

TEST_F(GalleryTest, BarsFloatOverTheirPage) {
  TBarsPage* page = form->Bars;
  form->ShowPage(page);
  TdxBar* tools = page->Manager->BarByCaption("Tools");
  const TdxDockControl* below = page->Manager->Bars()->EdgeDock(dsBottom);
  EXPECT_EQ(below->Top() + below->Height(), page->ClientHeight());
  tools->SetDockingStyle(dsNone);
  EXPECT_TRUE(page->Manager->MainFormActive());
  EXPECT_TRUE(page->Manager->OwnerWindow().IsOwnerShowing());
  EXPECT_TRUE(tools->Control()->IsShowing());
  form->ShowPage(form->Tabs);
  EXPECT_FALSE(tools->Control()->IsShowing());
  form->ShowPage(page);
  EXPECT_TRUE(tools->Control()->IsShowing());
}

TEST_F(GalleryTest, BarsAreCustomized) {
  TBarsPage* page = form->Bars;
  form->ShowPage(page);
  page->Manager->Customizing(true);
  TdxBarCustomCustomizationForm* window = ActiveCustomizationForm();
  window->ShowCommandsPage();
  EXPECT_TRUE(MatchesPicture(Picture(window), "gallery/customize.png"));
}

TEST_F(GalleryTest, TabsWorkByMouse) {
  form->ShowPage(form->Tabs);
  TcxPageControl* book = form->Tabs->Book;
  const auto press = [&](TcxPCNavigatorButton button) {
    const TRect r = book->Painter()->GetNavigatorButtonBounds(button);
    ClickAt(book, (r.Left + r.Right) / 2, (r.Top + r.Bottom) / 2);
  };
  const TRect tab = book->VisibleTabBounds(2);
  ClickAt(book, tab.Left + 10, tab.Top + 10);
  EXPECT_EQ(book->ActivePage()->Caption(), "Earth");
  press(nbClose);
  EXPECT_EQ(book->ActivePage()->Caption(), "Mars");
  Click(form->Tabs->Move);
  EXPECT_EQ(book->ActivePage()->PageIndex(), 3);
  Click(form->Tabs->Hide);
  EXPECT_EQ(book->ActivePage()->Caption(), "Saturn");
  display().WhenIdle([&] { display().TypeText(u"mv"); });
  press(nbGoDialog);
  Click(form->Tabs->Rows);
  for (int side = 0; side < 4; ++side) {
    Click(form->Tabs->Side);
    for (int style = 0; style < 10; ++style) Click(form->Tabs->Style);
  }
  EXPECT_EQ(book->TabPosition(), tpTop);
  EXPECT_EQ(book->Style(), 0);
}

TEST_F(GalleryTest, TabsWorkByKeyboard) {
  form->ShowPage(form->Tabs);
  TcxPageControl* book = form->Tabs->Book;
  book->SetFocus();
  Press("<right><right>");
  EXPECT_EQ(book->TabIndex(), 2);
  Press("<tab>");
  Type(u"!");
  Press("<^tab>");
  EXPECT_EQ(book->TabIndex(), 3);
  EXPECT_EQ(form->MorePages->ActivePage(), form->Tabs) << "the inner pages turn first";
  Press("<%H>");
  EXPECT_EQ(book->ActivePage()->Caption(), "Jupiter");
}

TEST_F(GalleryTest, TilesAreDraggedToAnotherPlace) {
  form->Pages->SetActivePage(form->Scrolling);
  TTilesControl* tiles = form->Scrolling->Tiles;
  const auto drag = [&] {
    const TPoint tile = tiles->ClientToScreen({20, 20});
    display().MoveMouse(tile);
    display().PressButton();
    for (int distance : {10, 150}) {
      display().MoveMouse({tile.X + distance, tile.Y});
      Application()->ProcessMessages();
    }
  };
  drag();
  EXPECT_TRUE(MatchesPicture(Picture(form->ShownPage()), "gallery/scrolling-drag.png"));
  Press("<esc>");
  display().ReleaseButton();
  EXPECT_EQ(tiles->Tiles, "ABCDEFGH");
  display().Advance(1000);  // no double click
  drag();
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(tiles->Tiles, "BCADEFGH");
}

}  // namespace
