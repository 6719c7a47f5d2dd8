#include "ReferencePicture.h"
#include "TBitmap.h"
#include "TImageList.h"
#include "TabColors.h"
#include "TabsFixture.h"
#include "TcxPCPaintersFactory.h"
#include "TcxPCTabsPainter.h"
#include "TdxStream.h"

namespace {

class TabStylesTest : public TabsFixture {};

// Each style on all four sides; the tabs: plain, open, disabled.
TEST_F(TabStylesTest, OnAllSides) {
  constexpr int kWidth = 214, kHeight = 160;
  form->SetClientWidth(8 + 4 * kWidth);
  form->SetClientHeight(8 + 5 * kHeight);
  form->Font()->SetName("Calibri");
  form->Font()->SetHeight(-13);
  // The first one in the theme's look, too.
  const int count = PCPaintersFactory()->Count() + 1;
  for (int first = 0; first < count; first += 5) {
    std::vector<TcxTabControl*> made;
    for (int style = first; style < std::min(first + 5, count); ++style)
      for (const TcxTabPosition side : {tpTop, tpBottom, tpLeft, tpRight}) {
        TcxTabControl* tabs = Make({"&One", "Two", "Off"});
        tabs->SetBounds(8 + side * kWidth, 8 + (style - first) * kHeight, kWidth - 8, kHeight - 8);
        tabs->LookAndFeel()->SetNativeStyle(style == 0);
        tabs->SetStyle(style == 0 ? 1 : PCPaintersFactory()->PainterClass(style - 1)->GetStyleID());
        tabs->SetTabPosition(side);
        tabs->SetShowFrame(side != tpBottom);
        tabs->SetTabIndex(1);
        tabs->Tabs()->Tabs(2)->SetEnabled(false);
        made.push_back(tabs);
      }
    EXPECT_TRUE(MatchesPicture(
        Picture(form), "ui/controls/tabs/styles-" + std::to_string(first / 5 + 1) + ".png"));
    for (TcxTabControl* tabs : made) Free(tabs);
  }
}

// Rows, images, turned tabs, buttons beside them.
TEST_F(TabStylesTest, Arrangements) {
  constexpr int kWidth = 214, kHeight = 160;
  form->SetClientWidth(8 + 4 * kWidth);
  form->SetClientHeight(8 + 5 * kHeight);
  form->Font()->SetName("Calibri");
  form->Font()->SetHeight(-13);
  auto* images = New<TImageList>(form);
  const auto square = MakeOwned<TBitmap>();
  square->SetSize(16, 16);
  for (const TColor color : {clTeal, clMaroon}) {
    square->Canvas()->Brush()->SetColor(color);
    square->Canvas()->FillRect({0, 0, 16, 16});
    images->Add(square.get(), nullptr);
  }
  using Setting = void (*)(TcxTabControl * tabs);
  constexpr Setting settings[] = {
      [](TcxTabControl* tabs) {
        tabs->SetOptions(tabs->Options() + TcxPCOptions{pcoCloseButton, pcoGoDialog});
      },
      [](TcxTabControl* tabs) { tabs->SetMultiLine(true); },
      [](TcxTabControl* tabs) {
        tabs->SetMultiLine(true);
        tabs->SetScrollOpposite(true);
      },
      [](TcxTabControl* tabs) { tabs->SetRotate(true); },
      [](TcxTabControl* tabs) {
        tabs->SetOptions(tabs->Options() + TcxPCOptions{pcoTopToBottomText});
      },
  };
  int row = 0;
  for (const Setting set : settings) {
    for (const TcxTabPosition side : {tpTop, tpBottom, tpLeft, tpRight}) {
      TcxTabControl* tabs = Make({"&First", "Second", "Third", "The fourth", "Fifth"});
      tabs->SetImages(images);
      tabs->SetBounds(8 + side * kWidth, 8 + row * kHeight, kWidth - 8, kHeight - 8);
      tabs->SetTabPosition(side);
      set(tabs);
      tabs->SetTabIndex(1);
    }
    ++row;
  }
  EXPECT_TRUE(MatchesPicture(Picture(form), "ui/controls/tabs/arrangements.png"));
}

TEST_F(TabStylesTest, ALookHasItsStyle) {
  TcxTabControl* tabs = Make({"A"});
  const auto style = [&] { return tabs->Painter()->GetStyleName(); };
  EXPECT_EQ(style(), "Tabs");
  tabs->LookAndFeel()->SetNativeStyle(false);
  constexpr std::pair<TcxLookAndFeelKind, const char*> looks[] = {
      {lfFlat, "Flat"}, {lfStandard, "Tabs"}, {lfUltraFlat, "UltraFlat"}, {lfOffice11, "Office11"}};
  for (const auto& [kind, name] : looks) {
    tabs->LookAndFeel()->SetKind(kind);
    EXPECT_EQ(style(), name);
  }
  tabs->SetStyle(pcsSlanted);
  tabs->LookAndFeel()->SetKind(lfFlat);
  EXPECT_EQ(style(), "Slanted") << "a style of its own stays";
}

class TTakenStyle : public TcxPCTabsPainter {
  CLASS(TTakenStyle, TcxPCTabsPainter)
 public:
  TcxPCStyleID GetStyleID() override { return pcsSlanted; }
};

TEST_F(TabStylesTest, AStyleNeedsANumberOfItsOwn) {
  EXPECT_THROW(RegisterPainterClass(TTakenStyle::Class()), EdxException);
  EXPECT_NO_THROW(RegisterPainterClass(TcxPCTabsPainter::Class())) << "it is there already";
}

TEST_F(TabStylesTest, SomeStylesCannotBeTurned) {
  TcxTabControl* tabs = Make({"A", "B"});
  tabs->SetRotate(true);
  tabs->SetStyle(pcsNotebook);
  EXPECT_FALSE(tabs->Rotate());
  try {
    tabs->SetRotate(true);
    ADD_FAILURE();
  } catch (const EdxException& e) {
    EXPECT_EQ(e.Message(), "Notebook style does not support rotation of tabs");
  }
  EXPECT_FALSE(tabs->Rotate());
}

TEST_F(TabStylesTest, TheOpenTabLiesOverItsNeighbours) {
  TcxTabControl* tabs = Make({"One", "Two", "Three"});
  tabs->SetStyle(pcsSlanted);
  const TRect first = tabs->TabBounds(0), second = tabs->TabBounds(1);
  ASSERT_GT(first.Right, second.Left);
  // At the bottom both have it.
  const TPoint both{first.Right - 2, first.Bottom - 2};
  EXPECT_EQ(tabs->TabAt(both), 0);
  tabs->SetTabIndex(1);
  EXPECT_EQ(tabs->TabAt(both), 1);
  EXPECT_EQ(tabs->TabAt({second.Left + 1, second.Top + 1}), 0) << "beside the slant";
}

TEST(TabColorsTest, LighterColoursKeepTheirHue) {
  EXPECT_EQ(LightenTabColor(clBlack, 85), clBlack);
  EXPECT_EQ(LightenTabColor(0x404040, 50), 0x606060);
  EXPECT_EQ(LightenTabColor(0x102080, 300), 0x1F3FFF) << "no lighter than there is";
}

}  // namespace
