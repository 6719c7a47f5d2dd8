#include "ClassRegistry.h"
#include "ControlsTest.h"
#include "FormText.h"
#include "HexText.h"
#include "Icons.h"
#include "Input.h"
#include "PictureFiles.h"
#include "ReferencePicture.h"
#include "TBevel.h"
#include "TButton.h"
#include "TCanvas.h"
#include "TCheckBox.h"
#include "TFont.h"
#include "TGroupBox.h"
#include "TImage.h"
#include "TLabel.h"
#include "TMenuItem.h"
#include "TPageControl.h"
#include "TPanel.h"
#include "TPicture.h"
#include "TProgressBar.h"
#include "TSplitter.h"
#include "WindowPainting.h"

namespace {

constexpr std::string_view kForm = R"(
  Window: TForm {
    Left = 100  Top = 100  ClientWidth = 420  ClientHeight = 260
    Font.Name = "Calibri"  Font.Height = -13
    Tools: TPanel {
      Left = 0  Top = 0  Width = 420  Height = 40  Align = alTop  BevelOuter = bvNone
      Go: TButton { Left = 6  Top = 6  Width = 75  Height = 27  Caption = "Go" }
      Line: TBevel { Left = 90  Top = 6  Width = 4  Height = 27  Shape = bsLeftLine }
      Name: TLabel { Left = 100  Top = 12  Caption = "&Name"  FocusControl = Go }
      Sum: TLabel { Left = 300  Top = 12  Width = 100  Caption = " "  Alignment = taRightJustify }
    }
    Status: TPanel {
      Left = 0  Top = 230  Width = 420  Height = 27  Align = alBottom  BevelOuter = bvNone
      BorderWidth = 2
      Info: TPanel {
        Left = 0  Top = 0  Width = 120  Height = 23  Align = alLeft  BevelOuter = bvLowered
        Alignment = taLeftJustify  Caption = "Ready..."
      }
      Progress: TProgressBar { Left = 121  Top = 0  Width = 149  Height = 23  Align = alLeft  Position = 60 }
    }
    Book: TPageControl {
      Left = 0  Top = 40  Width = 420  Height = 190  Align = alClient  ActivePage = First
      First: TTabSheet {
        Caption = "First"
        Side: TPanel {
          Left = 0  Top = 0  Width = 130  Height = 150  Align = alLeft  Color = clSilver
          BevelOuter = bvNone  Caption = " SIDE"  Alignment = taLeftJustify
        }
        Between: TSplitter { Left = 130  Top = 0  Width = 7  Height = 150 }
        Rest: TPanel { Left = 140  Top = 0  Width = 100  Height = 150  Align = alClient  Caption = "Rest" }
      }
      Second: TTabSheet {
        Caption = "Second"
        Picture: TImage { Left = 5  Top = 5  Width = 64  Height = 32  Stretch = True }
      }
      Hidden: TTabSheet { Caption = "Hidden"  TabVisible = False }
      Third: TTabSheet {
        Caption = "Third"
        Other: TButton { Left = 5  Top = 5  Width = 75  Height = 25 }
      }
    }
  })";

class StandardControlsTest : public ControlsTest {
 protected:
  void SetUp() override {
    ControlsTest::SetUp();
    RegisterClass(TForm::Class());
    form = static_cast<TForm*>(ReadForm(kForm, nullptr));
    form->Show();
    Application()->ProcessMessages();
  }
  void TearDown() override {
    Free(form);
    ControlsTest::TearDown();
  }
  template <class T>
  T* Find(std::string_view name) {
    return As<T>(form->FindComponent(name));
  }
  void ClickTab(const char* page) {
    auto* book = Find<TPageControl>("Book");
    const TRect tab = book->TabRect(Find<TTabSheet>(page));
    display().Click(book->ClientToScreen({(tab.Left + tab.Right) / 2, tab.Height() / 2}));
    Application()->ProcessMessages();
  }
  TForm* form = nullptr;
};

TEST_F(StandardControlsTest, LookTheSame) {
  EXPECT_TRUE(MatchesPicture(Picture(form), "platform/controls/standard.png"));
}

TEST_F(StandardControlsTest, APictureOfAFormMayBeAnyPictureFile) {
  RegisterClass(TMenuItem::Class());
  const PixelImage dot(3, 2);
  for (const std::string& file : {EncodePng(dot), EncodeBmp(dot)}) {
    const std::string data = "x\"" + BytesToHexText(file) + "\"";
    const Owned<TComponent> read(
        ReadForm("Window: TForm { Dot: TImage { Width = 9 AutoSize = True Picture.Data = " + data +
                     " } Open: TMenuItem { Bitmap.Data = " + data + " } }",
                 nullptr));
    EXPECT_EQ(As<TImage>(read->FindComponent("Dot"))->Picture()->Width(), 3);
    EXPECT_EQ(As<TImage>(read->FindComponent("Dot"))->BoundsRect(), Bounds(0, 0, 3, 2));
    EXPECT_EQ(As<TMenuItem>(read->FindComponent("Open"))->Bitmap()->Width(), 3);
  }
}

TEST_F(StandardControlsTest, PagesChangeByMouseAndKeyboard) {
  auto* book = Find<TPageControl>("Book");
  ClickTab("Second");
  EXPECT_EQ(book->ActivePage(), Find<TTabSheet>("Second"));
  EXPECT_FALSE(Find<TPanel>("Side")->Parent()->Showing());
  ClickTab("Second");
  EXPECT_TRUE(book->Focused());
  display().TypeKey(VK_RIGHT);
  Application()->ProcessMessages();
  EXPECT_EQ(book->ActivePage()->Name(), "Third") << "a page without tab is left out";
  Find<TButton>("Other")->SetFocus();
  display().HoldKeys({.control = true});
  display().TypeKey(VK_TAB);
  display().HoldKeys({});
  Application()->ProcessMessages();
  EXPECT_EQ(book->ActivePage()->Name(), "First");
  EXPECT_NE(form->ActiveControl(), Find<TButton>("Other"));
  Find<TButton>("Go")->SetFocus();
  Press("<^tab>");
  EXPECT_EQ(book->ActivePage()->Name(), "First") << "the focus is not on its pages";
}

TEST_F(StandardControlsTest, CtrlTabTurnsThePagesAroundAForm) {
  auto* book = Find<TPageControl>("Book");
  TTabSheet* const page = book->ActivePage();
  auto* module = New<TForm>(form);
  module->SetParent(page);
  auto* button = New<TButton>(module);
  button->SetParent(module);
  module->Show();
  button->SetFocus();
  Press("<^tab>");
  EXPECT_NE(book->ActivePage(), page);
}

TEST_F(StandardControlsTest, APageThatIsFilledAsItOpensHasTheKeyboard) {
  auto* book = Find<TPageControl>("Book");
  book->SetActivePage(Find<TTabSheet>("Third"));
  Find<TButton>("Other")->SetFocus();
  book->OnChange = {form, [](TObject*, TObject* sender) {
                      TTabSheet* page = static_cast<TPageControl*>(sender)->ActivePage();
                      New<TButton>(page)->SetParent(page);
                    }};
  ClickTab("Second");
  EXPECT_TRUE(Find<TTabSheet>("Second")->ContainsControl(form->ActiveControl()));
}

TEST_F(StandardControlsTest, TabsThatDontFitScroll) {
  auto* book = Find<TPageControl>("Book");
  for (int i = 0; i < 12; ++i) {
    auto* page = New<TTabSheet>(form);
    page->SetCaption("Page " + std::to_string(i));
    page->SetPageControl(book);
  }
  const auto isSeen = [&](int page) {
    const TRect tab = book->TabRect(book->Pages(page));
    return tab.Left >= 0 && tab.Right <= book->ClientWidth() - 40;
  };
  const int last = book->PageCount() - 1;
  EXPECT_TRUE(isSeen(0));
  EXPECT_FALSE(isSeen(last));
  book->SetActivePage(book->Pages(last));
  EXPECT_TRUE(isSeen(last));
  EXPECT_FALSE(isSeen(0));
  book->Font()->SetHeight(-16);
  EXPECT_TRUE(isSeen(last));
  book->Pages(last)->SetCaption("The last page");
  EXPECT_TRUE(isSeen(last));
  book->Font()->SetHeight(-13);
  for (int i = 0; i < 15; ++i) {
    ClickAt(book, book->ClientWidth() - 30, 8);
    display().Advance(1000);
  }
  for (const char* caption : {"Mail (3)", "Second"}) book->Pages(1)->SetCaption(caption);
  EXPECT_TRUE(isSeen(0)) << "who has scrolled there stays there";
  EXPECT_EQ(book->ActivePage(), book->Pages(last));
  ClickAt(book, book->ClientWidth() - 10, 8);
  EXPECT_FALSE(isSeen(0));
  EXPECT_TRUE(MatchesPicture(Picture(book), "platform/controls/tabs.png"));
}

TEST_F(StandardControlsTest, TheActiveTabIsSeenAlsoWhereItWasChosenOutOfSight) {
  auto* book = Find<TPageControl>("Book");
  auto* more = New<TTabSheet>(form);
  more->SetPageControl(book);
  auto* inner = New<TPageControl>(form);
  inner->SetAlign(alClient);
  inner->SetParent(more);
  for (int i = 0; i < 12; ++i) {
    auto* page = New<TTabSheet>(form);
    page->SetCaption("Page " + std::to_string(i));
    page->SetPageControl(inner);
  }
  inner->SetActivePage(inner->Pages(9));
  book->SetActivePage(more);
  Application()->ProcessMessages();
  const TRect tab = inner->TabRect(inner->Pages(9));
  EXPECT_GE(tab.Left, 0);
  EXPECT_LE(tab.Right, inner->ClientWidth() - 40);
}

TEST_F(StandardControlsTest, AFreedPageGivesWayToTheNext) {
  Free(form->FindComponent("First"));
  EXPECT_EQ(Find<TPageControl>("Book")->ActivePage()->Name(), "Second");
  EXPECT_TRUE(Find<TTabSheet>("Second")->Showing());
  auto* button = New<TButton>(Find<TTabSheet>("Second"));
  button->SetParent(Find<TTabSheet>("Second"));
  button->SetFocus();
  Free(form->FindComponent("Second"));
  EXPECT_TRUE(Find<TButton>("Other")->Focused());
}

TEST_F(StandardControlsTest, TheFirstPageToBeSeenIsActive) {
  auto* book = New<TPageControl>(form);
  book->SetParent(form);
  TTabSheet* pages[2];
  for (TTabSheet*& page : pages) {
    page = New<TTabSheet>(form);
    page->SetTabVisible(false);
    page->SetPageControl(book);
  }
  EXPECT_EQ(book->ActivePage(), nullptr);
  book->SetActivePage(pages[0]);
  EXPECT_EQ(pages[0]->Top(), pages[0]->Left()) << "an assistant has no strip for tabs";
  book->SetActivePage(nullptr);
  pages[1]->SetTabVisible(true);
  EXPECT_EQ(book->ActivePage(), pages[1]);
  EXPECT_EQ(pages[1]->Top(), book->TabRect(pages[1]).Bottom + 1);
  pages[0]->SetTabVisible(true);
  EXPECT_EQ(book->ActivePage(), pages[1]);
  pages[0]->SetTabVisible(false);
  pages[1]->SetTabVisible(false);
  EXPECT_FALSE(pages[1]->Showing());
  pages[0]->SetTabVisible(true);
  EXPECT_TRUE(pages[0]->Showing());
}

TEST_F(StandardControlsTest, TheSplitterSharesTheRoom) {
  auto* splitter = Find<TSplitter>("Between");
  auto* side = Find<TPanel>("Side");
  auto* rest = Find<TPanel>("Rest");
  const auto drag = [&](int distance) {
    const TPoint from = Middle(splitter);
    display().MoveMouse(from);
    display().PressButton();
    Application()->ProcessMessages();
    display().MoveMouse({from.X + distance, from.Y});
    display().ReleaseButton();
    Application()->ProcessMessages();
  };
  const int both = side->Width() + rest->Width();
  drag(40);
  EXPECT_EQ(side->Width(), 170);
  EXPECT_EQ(rest->Width(), both - 170);
  drag(-200);
  EXPECT_EQ(side->Width(), splitter->MinSize());
  drag(400);
  EXPECT_EQ(rest->Width(), splitter->MinSize());

  const int before = side->Width();
  const TPoint from = Middle(splitter);
  display().MoveMouse(from);
  display().PressButton();
  display().MoveMouse({from.X - 100, from.Y});
  Application()->ProcessMessages();
  EXPECT_EQ(side->Width(), before - 100);
  Press("<esc>");
  display().MoveMouse({from.X - 50, from.Y});
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(side->Width(), before);
}

TEST_F(StandardControlsTest, ALabelFitsItsTextAndLeadsToItsControl) {
  auto* label = Find<TLabel>("Name");
  const int width = label->Width();
  label->SetCaption("&Name and more");
  EXPECT_GT(label->Width(), width);
  Find<TPageControl>("Book")->SetFocus();
  display().HoldKeys({.alt = true});
  display().TypeKey('N');
  display().HoldKeys({});
  Application()->ProcessMessages();
  EXPECT_TRUE(Find<TButton>("Go")->Focused());
}

TEST_F(StandardControlsTest, ALabelOnTheRightStaysThereWithEachText) {
  auto* sum = Find<TLabel>("Sum");
  for (const char* text : {"0.00", "12,345.00", "", "7"}) {
    sum->SetCaption(text);
    EXPECT_EQ(sum->Left() + sum->Width(), 400) << text;
  }
  sum->Font()->SetHeight(-20);
  EXPECT_EQ(sum->Left() + sum->Width(), 400);
  const int width = sum->Width();
  sum->SetBounds(200, 12, 0, 0);
  EXPECT_EQ(sum->Width(), width);
}

TEST_F(StandardControlsTest, ALabelOnTheRightThatHasNoWidthYetBeginsWhereItIsPut) {
  auto* name = New<TLabel>(form);
  name->SetParent(form);
  name->SetAlignment(taRightJustify);
  name->SetLeft(10);
  name->SetCaption("Name:");
  EXPECT_EQ(name->Left(), 10);
}

TEST_F(StandardControlsTest, AnyNumbersAreFineForAProgressBar) {
  auto* bar = Find<TProgressBar>("Progress");
  for (const auto& [max, position] : {std::pair{0, 0}, {0, 7}, {10, 2000000000}, {-5, 3}}) {
    bar->SetMax(max);
    bar->SetPosition(position);
    Application()->ProcessMessages();
    EXPECT_EQ(bar->Position(), position);
  }
}

TEST_F(StandardControlsTest, AProgressBarMovesAlsoWhileAHandlerWorks) {
  auto* bar = Find<TProgressBar>("Progress");
  bar->SetPosition(0);
  const TPoint middle = Middle(bar);
  const std::uint32_t before = display().PixelAt(middle);
  bar->Parent()->SetColor(clSilver);  // waits to be painted
  bar->SetPosition(90);
  EXPECT_NE(display().PixelAt(middle), before);
}

// It shows what is behind it: the ground, and where it stands on the panel's edge, that.
TEST_F(StandardControlsTest, AGroupOnAPanelFollowsItsGround) {
  TForm* page = MakeForm(300, 200);
  auto* panel = New<TPanel>(page);
  panel->SetBounds(10, 10, 200, 150);
  panel->SetParent(page);
  auto* group = New<TGroupBox>(page);
  group->SetBounds(150, 20, 100, 80);
  group->SetParent(panel);
  Application()->ProcessMessages();
  const auto expectAsPaintedAnew = [&](const char* after) {
    const PixelImage shown = Picture(page);
    group->Invalidate();
    EXPECT_TRUE(shown.pixels == Picture(page).pixels) << after;
  };
  panel->SetBevelOuter(bvLowered);
  expectAsPaintedAnew("another ground");
  group->SetLeft(40);
  expectAsPaintedAnew("another place");
}

TEST_F(StandardControlsTest, WhatShowsTheGroundFollowsItsChanges) {
  TForm* page = MakeForm(300, 200);
  auto* panel = New<TPanel>(page);
  panel->SetAlign(alClient);
  panel->SetParent(page);
  auto* image = New<TImage>(page);
  image->SetBounds(10, 10, 100, 100);
  image->SetParent(panel);
  auto* group = New<TGroupBox>(page);
  group->SetBounds(20, 20, 270, 30);
  group->SetParent(panel);
  auto* check = New<TCheckBox>(page);
  check->SetBounds(20, 60, 270, 30);
  check->SetParent(panel);
  const auto expectAsPaintedAnew = [&](const char* after) {
    const PixelImage shown = Picture(page);
    RedrawWindow(page->Handle(), nullptr, {}, RDW_INVALIDATE | RDW_ERASE | RDW_ALLCHILDREN);
    EXPECT_TRUE(shown.pixels == Picture(page).pixels) << after;
  };
  for (const int width : {250, 180, 300}) {
    page->SetClientWidth(width);
    Application()->ProcessMessages();
  }
  expectAsPaintedAnew("another size");
  image->Canvas()->Brush()->SetColor(clLime);
  image->Canvas()->FillRect({0, 0, 100, 100});
  expectAsPaintedAnew("another picture");
}

TEST_F(StandardControlsTest, AChangedPixelIsSeenAtOnce) {
  ClickTab("Second");
  auto* image = Find<TImage>("Picture");
  TBitmap* bitmap = image->Picture()->Bitmap();
  bitmap->SetSize(16, 8);
  const auto seen = [&] {
    Application()->ProcessMessages();
    const TPoint at = image->ClientToScreen({4 * 3 + 2, 4 * 5 + 2});
    return display().Screen().Row(at.Y)[at.X] & 0xFFFFFF;
  };
  bitmap->Canvas()->SetPixels(3, 5, clRed);
  EXPECT_EQ(seen(), 0xFF0000u);
  bitmap->Canvas()->SetPixels(3, 5, clLime);
  EXPECT_EQ(seen(), 0x00FF00u);
  // What is drawn on the image itself stays, too.
  image->SetPicture(nullptr);
  image->Canvas()->SetPixels(0, 0, clBlack);
  EXPECT_EQ(seen(), 0xFFFFFFu);
  image->Canvas()->SetPixels(14, 22, clRed);
  EXPECT_EQ(seen(), 0xFF0000u);
}

TEST_F(StandardControlsTest, WhatIsReadIsWritten) {
  const auto describeAgain = [](std::string_view description) {
    return DescribeForm(Owned<TComponent>(ReadForm(description, nullptr)).get());
  };
  const std::string text = describeAgain(kForm);
  EXPECT_EQ(describeAgain(text), text);

  const std::string file = EncodeIcon({{PixelImage(2, 2), {}}}, false);
  const std::string icon = "Icon.Data = x\"" + BytesToHexText(file) + "\"";
  EXPECT_NE(describeAgain("Window: TForm { " + icon + " }").find(icon), std::string::npos);

  const std::string alone = DescribeForm(form);
  New<TForm>(form)->SetName("OtherWindow");
  EXPECT_EQ(DescribeForm(form), alone);
}

}  // namespace
