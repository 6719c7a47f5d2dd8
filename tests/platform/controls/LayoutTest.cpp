#include "ClassRegistry.h"
#include "ControlsTest.h"
#include "FormText.h"
#include "TButton.h"
#include "TCustomEdit.h"
#include "TImage.h"
#include "TLabel.h"
#include "TPageControl.h"
#include "TPanel.h"
#include "TScrollBox.h"
#include "TSplitter.h"

// Where controls lie: at the sides of their parent, and by their anchors.

namespace {

class LayoutTest : public ControlsTest {
 protected:
  TForm* Read(const std::string& text, bool shows = true) {
    auto* form = New<TForm>(&TForm::CreateNew, Application());
    ReadForm("Form1: TForm { Left = 50  Top = 50  Width = 420  Height = 330\n" + text + "}", form);
    if (shows) form->Show();
    Application()->ProcessMessages();
    return form;
  }
  template <class T>
  static T* Find(TForm* form, const char* name) {
    return As<T>(form->FindComponent(name));
  }
  void DragBy(TControl* control, int dx, int dy) {
    const TPoint from = Middle(control);
    Drag(from, {from.X + dx, from.Y + dy});
  }
  // To the right and lower edges of its parent.
  static TPoint Distance(TControl* control) {
    return {control->Parent()->ClientWidth() - control->BoundsRect().Right,
            control->Parent()->ClientHeight() - control->BoundsRect().Bottom};
  }
};

TEST_F(LayoutTest, APaneKeepsItsPlaceWhenItGetsAnotherSize) {
  TForm* form = Read(R"(
    Status: TPanel { Top = 300  Height = 20  Align = alBottom }
    Lower: TPanel { Top = 200  Height = 100  Align = alBottom }
    Between: TSplitter { Top = 195  Height = 5  Align = alBottom  Cursor = crVSplit }
    Edge: TPanel { Left = 400  Width = 20  Align = alRight }
    Right: TPanel { Left = 300  Width = 100  Align = alRight }
  )");
  const auto expectOrder = [&] {
    const TRect status = Find<TPanel>(form, "Status")->BoundsRect();
    const TRect lower = Find<TPanel>(form, "Lower")->BoundsRect();
    EXPECT_EQ(status.Bottom, form->ClientHeight());
    EXPECT_EQ(lower.Bottom, status.Top);
    EXPECT_EQ(Find<TSplitter>(form, "Between")->BoundsRect().Bottom, lower.Top);
    const TRect edge = Find<TPanel>(form, "Edge")->BoundsRect();
    EXPECT_EQ(edge.Right, form->ClientWidth());
    EXPECT_EQ(Find<TPanel>(form, "Right")->BoundsRect().Right, edge.Left);
  };
  expectOrder();
  DragBy(Find<TSplitter>(form, "Between"), 0, -40);
  EXPECT_EQ(Find<TPanel>(form, "Lower")->Height(), 140);
  expectOrder();
  Find<TPanel>(form, "Lower")->SetHeight(170);
  Find<TPanel>(form, "Right")->SetWidth(150);
  expectOrder();
  // Where it is put counts all the same.
  Find<TPanel>(form, "Status")->SetTop(0);
  EXPECT_EQ(Find<TPanel>(form, "Lower")->BoundsRect().Bottom, form->ClientHeight());
}

TEST_F(LayoutTest, PanesKeepTheirOrderInALowWindowAndWhenTheyAreHidden) {
  TForm* form = Read(R"(
    A: TPanel { Top = 0  Height = 20  Align = alTop }
    B: TPanel { Top = 20  Height = 20  Align = alTop  Visible = False }
    C: TPanel { Top = 40  Height = 20  Align = alTop  Visible = False }
    D: TPanel { Top = 60  Height = 20  Align = alTop }
    Status: TPanel { Top = 310  Height = 20  Align = alBottom }
    Lower: TPanel { Top = 280  Height = 30  Align = alBottom }
  )");
  const auto show = [&](const char* names, bool shows) {
    for (const char* name = names; *name; ++name)
      Find<TPanel>(form, std::string(1, *name).c_str())->SetVisible(shows);
  };
  const auto expectOrder = [&](const char* names) {
    int top = 0;
    for (const char* name = names; *name; ++name) {
      const auto* panel = Find<TPanel>(form, std::string(1, *name).c_str());
      EXPECT_EQ(panel->Top(), top) << *name << " of " << names;
      top += panel->Height();
    }
  };
  show("C", true);
  expectOrder("ACD");
  show("B", true);
  expectOrder("ABCD");
  show("AB", false);
  Find<TPanel>(form, "B")->SetHeight(25);
  show("A", true);
  expectOrder("ACD");
  show("B", true);
  expectOrder("ABCD");
  // Who is put elsewhere meanwhile comes there.
  show("A", false);
  Find<TPanel>(form, "A")->SetTop(500);
  show("A", true);
  expectOrder("BCDA");

  for (const int height : {20, 0, 10, 300}) form->SetClientHeight(height);
  EXPECT_EQ(Find<TPanel>(form, "Status")->BoundsRect().Bottom, 300);
  EXPECT_EQ(Find<TPanel>(form, "Lower")->BoundsRect().Bottom, 280);
}

TEST_F(LayoutTest, WithoutPlacesTheOrderOfTheTextHolds) {
  TForm* form = Read(R"(
    List: TPanel { Width = 100  Align = alLeft }
    Between: TSplitter { }
    Next: TPanel { Width = 50  Align = alLeft }
  )");
  EXPECT_EQ(Find<TSplitter>(form, "Between")->Left(), 100);
  EXPECT_EQ(Find<TPanel>(form, "Next")->Left(), 105);
}

TEST_F(LayoutTest, AnchorsCountFromTheFirstRealSize) {
  constexpr char kButton[] = "TButton { Left = 200  Top = 90  Width = 75  Height = 25  "
                             "Anchors = [akRight, akBottom] }";
  const std::string button = kButton;
  TForm* form = Read("Book: TPageControl { Width = 300  Height = 200\n"
                     "  First: TTabSheet { }\n  Later: TTabSheet { OnLater: " + button + " } }\n" +
                     "All: TPanel { Align = alClient  OnAll: " + button + " }");
  EXPECT_EQ(Find<TButton>(form, "OnAll")->BoundsRect(), Bounds(200, 90, 75, 25));
  Find<TPageControl>(form, "Book")->SetActivePage(Find<TTabSheet>(form, "Later"));
  auto* later = Find<TButton>(form, "OnLater");
  EXPECT_EQ(later->BoundsRect(), Bounds(200, 90, 75, 25));
  Find<TPageControl>(form, "Book")->SetWidth(350);
  EXPECT_EQ(later->Left(), 250);
}

TEST_F(LayoutTest, AScrollBoxShowsAFieldWithItsFrame) {
  TForm* form = Read(R"(
    Box: TScrollBox { Width = 200  Height = 100
      First: TEdit { Top = 50 }
      Last: TEdit { Top = 300 }
    }
  )");
  Find<TEdit>(form, "Last")->SetFocus();
  Find<TEdit>(form, "First")->SetFocus();
  EXPECT_EQ(Find<TEdit>(form, "First")->Top(), 0);
}

TEST_F(LayoutTest, RowsScrollInABox) {
  TForm* form = Read("Box: TScrollBox { Width = 200  Height = 100 }");
  auto* box = Find<TScrollBox>(form, "Box");
  auto* footer = New<TPanel>(form);
  footer->SetBounds(0, 0, 50, 15);
  footer->SetAlign(alBottom);
  footer->SetParent(box);
  std::vector<TEdit*> rows;
  for (int i = 0; i < 10; ++i) {
    rows.push_back(New<TEdit>(form));
    rows[i]->SetBounds(0, i * 25, 50, 25);
    rows[i]->SetAlign(alTop);
    rows[i]->SetParent(box);
  }
  rows[9]->SetFocus();
  EXPECT_EQ(rows[9]->BoundsRect(), Bounds(0, box->ClientHeight() - 25, box->ClientWidth(), 25));
  EXPECT_EQ(rows[8]->BoundsRect().Bottom, rows[9]->Top());
  EXPECT_EQ(rows[9]->BoundsRect().Bottom, footer->Top()) << "covers none";
  rows[0]->SetFocus();
  EXPECT_EQ(rows[0]->Top(), 0);
  // All that remains has room.
  for (int i = 3; i < 10; ++i) Free(rows[i]);
  EXPECT_EQ(rows[2]->BoundsRect(), Bounds(0, 50, box->ClientWidth(), 25));
  EXPECT_EQ(footer->BoundsRect().Bottom, box->ClientHeight());
  EXPECT_EQ(box->Scrolled(), TPoint());
}

// A picture that is shown as large as the window, and in its own size again.
TEST_F(LayoutTest, WhatHasFilledTheWindowGetsItsOwnSizeBack) {
  TForm* form = Read("Name: TLabel { Caption = \"Ulm\" }");
  auto* name = Find<TLabel>(form, "Name");
  const TRect own = name->BoundsRect();
  name->SetAlign(alClient);
  EXPECT_GT(name->Width(), own.Width());
  name->SetAlign(alNone);
  EXPECT_EQ(name->BoundsRect(), own);
}

TEST_F(LayoutTest, AFieldOfItsOwnHeightKeepsItAtTheOtherSide) {
  TForm* form = Read("Find: TEdit { Height = 40  Align = alTop }");
  Find<TEdit>(form, "Find")->SetAlign(alBottom);
  EXPECT_EQ(Find<TEdit>(form, "Find")->Height(), 40);
}

TEST_F(LayoutTest, ABevelWiderThanThePanelLeavesNoRoom) {
  TForm* form = MakeForm(300, 200);
  auto* panel = New<TPanel>(form);
  panel->SetParent(form);
  auto* inside = New<TPanel>(panel);
  inside->SetAlign(alClient);
  inside->SetParent(panel);
  panel->SetBevelInner(bvRaised);
  panel->SetBevelWidth(std::numeric_limits<int>::max());
  Application()->ProcessMessages();
  EXPECT_EQ(inside->Width(), 0);
}

TEST_F(LayoutTest, CodeMayFillAPageThatWasNeverOpen) {
  TForm* form = Read("Book: TPageControl { Width = 300  Height = 200  First: TTabSheet { } }");
  auto* page = New<TTabSheet>(form);
  page->SetPageControl(Find<TPageControl>(form, "Book"));
  auto* button = New<TButton>(form);
  button->SetBounds(200, 90, 75, 25);
  button->SetAnchors({akRight, akBottom});
  button->SetParent(page);
  page->PageControl()->SetActivePage(page);
  EXPECT_EQ(button->BoundsRect(), Bounds(200, 90, 75, 25));
}

TEST_F(LayoutTest, CodeMayFillPagesBeforeTheyComeIntoTheForm) {
  for (const bool shows : {false, true}) {
    TForm* form = Read("Font.Height = -20", shows);
    auto* book = New<TPageControl>(form);
    book->SetAlign(alClient);
    TTabSheet* page = nullptr;
    for (int i = 0; i < 2; ++i) {
      page = New<TTabSheet>(form);
      page->SetPageControl(book);
    }
    auto* button = New<TButton>(form);
    button->SetBounds(300, 250, 75, 25);
    button->SetAnchors({akRight, akBottom});
    button->SetParent(page);
    book->SetParent(form);
    form->Show();
    book->SetActivePage(page);
    EXPECT_EQ(button->BoundsRect(), Bounds(300, 250, 75, 25)) << shows;
  }
}

TEST_F(LayoutTest, CodeMayHideAPaneOnAClosedPage) {
  TForm* form = Read("");
  auto* book = New<TPageControl>(form);
  book->SetAlign(alClient);
  book->SetParent(form);
  for (int i = 0; i < 2; ++i) New<TTabSheet>(form)->SetPageControl(book);
  auto* pane = New<TPanel>(form);
  pane->SetAlign(alClient);
  pane->Hide();
  pane->SetParent(book->Pages(1));
  auto* button = New<TButton>(form);
  button->SetBounds(300, 250, 75, 25);
  button->SetAnchors({akRight, akBottom});
  button->SetParent(pane);
  form->SetWidth(form->Width() + 100);
  book->SetActivePage(book->Pages(1));
  pane->Show();
  EXPECT_EQ(button->BoundsRect(), Bounds(400, 250, 75, 25));
}

TEST_F(LayoutTest, PagesHaveTheirPlaceBeforeAnybodySeesThem) {
  TForm* form = Read(R"(
    First: TPanel { Align = alClient }
    Second: TPanel { Align = alClient  Visible = False  BevelOuter = bvNone
      Book: TPageControl { Align = alClient
        Open: TTabSheet { }
        Later: TTabSheet {
          Picture: TImage { Align = alClient }
          Next: TButton { Left = 320  Top = 250  Width = 75  Height = 25  Anchors = [akRight, akBottom] }
        }
      }
    })",
                     false);
  const auto* picture = Find<TImage>(form, "Picture");
  EXPECT_EQ(picture->BoundsRect(), Find<TTabSheet>(form, "Open")->ClientRect());
  EXPECT_GT(picture->Width(), 400) << "an OnCreate may draw there";
  form->SetClientWidth(form->ClientWidth() + 100);
  form->Show();
  EXPECT_EQ(picture->BoundsRect(), Find<TTabSheet>(form, "Open")->ClientRect());
  EXPECT_GT(picture->Width(), 500);
  Find<TPanel>(form, "Second")->Show();
  Find<TPageControl>(form, "Book")->SelectNextPage(true);
  EXPECT_EQ(Find<TButton>(form, "Next")->BoundsRect(), Bounds(420, 250, 75, 25));
}

TEST_F(LayoutTest, APartThatIsReadAloneIsAnchoredWhereItComes) {
  for (const bool shows : {true, false}) {
    TForm* form = Read("Font.Height = -20", shows);
    auto* part = New<TPanel>(form);
    ReadForm(R"(Part: TPanel { Align = alClient
        Note: TEdit { }
        Next: TButton { Left = 300  Top = 250  Width = 75  Height = 25
          Anchors = [akRight, akBottom] }
        Bar: TPanel { Height = 40  Align = alBottom
          Help: TEdit { Left = 300  Anchors = [akRight] }
        }
      })",
             part);
    part->SetParent(form);
    form->Show();
    const auto* next = As<TButton>(part->FindComponent("Next"));
    const auto* help = As<TEdit>(part->FindComponent("Help"));
    EXPECT_EQ(next->BoundsRect(), Bounds(300, 250, 75, 25)) << shows;
    EXPECT_EQ(help->Left(), 300) << shows;
    form->SetClientWidth(form->ClientWidth() + 50);
    EXPECT_EQ(next->Left(), 350) << shows;
    EXPECT_EQ(help->Left(), 350) << shows;
  }
}

// Also when the form is still to be shown, as in its OnCreate.
TEST_F(LayoutTest, WhatIsAnchoredInAPartWithASizeFollowsIt) {
  for (const bool shows : {false, true}) {
    TForm* form = Read("Font.Height = -20", shows);
    auto* part = New<TPanel>(form);
    ReadForm(R"(Part: TPanel { Width = 300  Height = 200  Align = alClient
        Note: TEdit { Left = 10  Width = 200  Anchors = [akLeft, akTop, akRight] }
        Bar: TPanel { Height = 40  Align = alBottom
          Help: TButton { Left = 200  Width = 75  Anchors = [akRight] }
        }
      })",
             part);
    part->SetParent(form);
    form->Show();
    EXPECT_EQ(Distance(As<TEdit>(part->FindComponent("Note"))).X, 300 - 210) << shows;
    EXPECT_EQ(Distance(As<TButton>(part->FindComponent("Help"))).X, 298 - 275) << shows;
  }
}

// It may be docked at other times.
TEST_F(LayoutTest, AnchorsFollowAWindowThatHasASide) {
  TForm* form = Read("Align = alClient  Next: TButton { Left = 300  Anchors = [akRight] }");
  form->SetClientWidth(form->ClientWidth() + 50);
  EXPECT_EQ(Find<TButton>(form, "Next")->Left(), 350);
}

// What their handlers use may be made further down in OnCreate.
TEST_F(LayoutTest, SizesThatOnCreateSetsAreToldWhenTheFormOpens) {
  TForm* form = Read(R"(
    Side: TPanel { Width = 100  Align = alLeft }
    Main: TPanel { Align = alClient
      Page: TPanel { Align = alClient }
    })",
                     false);
  static int told;
  told = 0;
  Find<TPanel>(form, "Page")->OnResize = TNotifyEvent(form, [](TObject*, TObject*) { ++told; });
  form->SetClientWidth(600);
  Find<TPanel>(form, "Side")->SetWidth(150);
  EXPECT_EQ(told, 0);
  form->Show();
  EXPECT_GT(told, 0);
}

TEST_F(LayoutTest, AHiddenPanelWhoseHandlerFailsHoldsUpNoOther) {
  TForm* form = Read("Later: TPanel { Align = alClient  Visible = False }"
                     "Open: TPanel { Align = alClient }");
  Find<TPanel>(form, "Later")->OnResize =
      TNotifyEvent(form, [](TObject*, TObject*) { throw Exception("Failed"); });
  expectErrors = true;
  form->SetClientWidth(form->ClientWidth() + 100);
  EXPECT_EQ(Find<TPanel>(form, "Open")->Width(), form->ClientWidth());
}

TEST_F(LayoutTest, FramesAndBarsMoveNothingWhenAFormIsReadAgain) {
  std::string text = R"(
    Box: TScrollBox { Width = 200  Height = 100
      Wide: TPanel { Left = 10  Width = 150  Height = 25  Anchors = [akLeft, akTop, akRight] }
      High: TPanel { Left = 10  Top = 30  Width = 20  Height = 200 }
    }
    Framed: TPanel { Left = 210  Width = 150  Height = 100  BorderWidth = 3  BorderStyle = bsSingle
      Corner: TButton { Left = 60  Top = 60  Width = 75  Height = 25  Anchors = [akRight, akBottom] }
    })";
  TForm* form = Read(text);
  const TRect wide = Find<TPanel>(form, "Wide")->BoundsRect();
  const TRect corner = Find<TButton>(form, "Corner")->BoundsRect();
  EXPECT_EQ(wide, Bounds(10, 0, 150, 25));
  EXPECT_EQ(corner, Bounds(60, 60, 75, 25));
  for (int i = 0; i < 3; ++i) {
    text = DescribeForm(form);
    Free(form);
    form = New<TForm>(&TForm::CreateNew, Application());
    ReadForm(text, form);
    form->Show();
  }
  EXPECT_EQ(Find<TPanel>(form, "Wide")->BoundsRect(), wide);
  EXPECT_EQ(Find<TButton>(form, "Corner")->BoundsRect(), corner);
  Find<TScrollBox>(form, "Box")->SetWidth(230);
  EXPECT_EQ(Find<TPanel>(form, "Wide")->Width(), 180);
}

}  // namespace
