#include "BarHints.h"
#include "BarsTest.h"
#include "IdxSkin.h"
#include "ReferencePicture.h"
#include "TBitmap.h"
#include "TCanvas.h"
#include "TMenuItem.h"
#include "TdxBarCustomApplicationMenu.h"
#include "TdxBarPainter.h"
#include "TdxBarScreenTipRepository.h"
#include "TdxBarScreenTipViewInfo.h"

namespace {

class TTipPainter : public TdxBarPainter {
  CLASS(TTipPainter, TdxBarPainter)
 public:
  void DrawScreenTipBackground(TcxCanvas* canvas, const TRect& rect) override {
    canvas->FillRectWithColor(rect, 0xFFF8F0);
  }
  void DrawScreenTipFooterSeparator(TcxCanvas* canvas, const TRect& rect) override {
    canvas->FillRectWithColor({rect.Left, rect.Top, rect.Right, rect.Top + 1}, 0xC0A080);
  }
};

class HintsTest : public BarsTest {
 protected:
  void SetUp() override {
    BarsTest::SetUp();
    TdxBar* bar = AddBar("Tools");
    first = Add(bar, "First");
    first->SetShortCut(ShortCut('F', {ssCtrl}));
    second = Add(bar, "Second");
    second->SetHint("What it does|and at length");
    MoveTo(TPoint{10, 10});
  }
  void Rest(int milliseconds) {
    display().Advance(milliseconds);
    Application()->ProcessMessages();
  }
  bool IsShown() { return GetBarHints()->IsShown(); }

  TdxBarButton* first = nullptr;
  TdxBarButton* second = nullptr;
};

// Its caption stands there anyway.
TEST_F(HintsTest, AnEntryOfAnApplicationMenuHasOneThatSaysMore) {
  auto* menu = New<TdxBarCustomApplicationMenu>(form);
  for (TdxBarButton* button : {first, second}) menu->ItemLinks()->AddItem(button);
  menu->PopupEx({.point = {520, 150}, .waits = false});
  Application()->ProcessMessages();
  for (TdxBarButton* button : {first, second}) {
    MoveTo(Middle(button, 1));
    Rest(1100);
    EXPECT_EQ(IsShown(), button == second);
  }
}

TEST_F(HintsTest, APictureWithoutOneSaysItsCaption) {
  auto picture = MakeOwned<TBitmap>();
  picture->SetSize(16, 16);
  first->SetGlyph(picture.get());
  first->SetHint("");
  second->SetHint("");
  for (TdxBarButton* button : {first, second}) {
    MoveTo(button);
    Rest(1100);
    EXPECT_EQ(IsShown(), button == first);
  }
}

TEST_F(HintsTest, ComeAfterAPauseAndTheNextOneAtOnce) {
  MoveTo(first);
  Rest(900);
  EXPECT_FALSE(IsShown());
  Rest(200);
  EXPECT_TRUE(IsShown());
  MoveTo(second);
  EXPECT_TRUE(IsShown());
  Rest(9900);
  EXPECT_TRUE(IsShown());
  Rest(200);
  EXPECT_FALSE(IsShown());
  Rest(1000);
  MoveTo(first);
  EXPECT_FALSE(IsShown());
  Rest(1100);
  EXPECT_TRUE(IsShown());
  MoveTo(TPoint{200, 300});
  Rest(200);
  EXPECT_FALSE(IsShown());
}

TEST_F(HintsTest, GoOnFromOneToolbarToTheNext) {
  TdxBarButton* third = Add(AddBar("More"), "Third");
  third->SetHint("Third|more");
  for (TdxBarButton* button : {first, third, second, third}) {
    MoveTo(button);
    Rest(1100);
    EXPECT_TRUE(IsShown()) << button->Caption();
    EXPECT_EQ(Application()->Hint() == "more", button == third) << Application()->Hint();
  }
}

TEST_F(HintsTest, TheLongPartIsForAStatusBar) {
  MoveTo(second);
  EXPECT_EQ(Application()->Hint(), "and at length") << "the first one that the mouse comes to";
  MoveTo(first);
  EXPECT_EQ(Application()->Hint(), "First");
  MoveTo(second);
  EXPECT_EQ(Application()->Hint(), "and at length");
  MoveTo(TPoint{10, 10});
  Rest(100);
  EXPECT_EQ(Application()->Hint(), "");
}

TEST_F(HintsTest, OfWhatTheKeysSelectComeBelowIt) {
  TdxBarItemControl* control = ControlOf(second);
  control->Parent()->SelectItemControl(control);
  const TPoint place = control->GetHintPosition({700, 500}, 20);
  EXPECT_EQ(place.X, ScreenRect(control).Left);
  EXPECT_GE(place.Y, ScreenRect(control).Bottom);
  EXPECT_LT(place.Y, ScreenRect(control).Bottom + 10);
}

TEST_F(HintsTest, ShowTheShortCutIfWanted) {
  manager->SetShowShortCutInHint(true);
  MoveTo(first);
  Rest(1100);
  ASSERT_TRUE(IsShown());
  const TPoint mouse = Middle(first);
  const PixelImage screen = display().Screen();
  PixelImage picture(160, 60, 24);
  for (int y = 0; y < 60; ++y)
    std::copy_n(screen.Row(mouse.Y + y) + mouse.X - 10, 160, picture.Row(y));
  EXPECT_TRUE(MatchesPicture(picture, "ui/bars/hints/hint.png"));
}

TEST_F(HintsTest, GoWithTheirItemAndTheirForm) {
  MoveTo(first);
  Rest(500);
  Free(first);
  Rest(1000);
  EXPECT_FALSE(IsShown());
  MoveTo(second);
  Rest(1100);
  ASSERT_TRUE(IsShown());
  Free(second);
  EXPECT_FALSE(IsShown());
  second = Add(manager->Bars()->Item(0), "Third");
  MoveTo(second);
  Rest(1100);
  ASSERT_TRUE(IsShown());
  Free(form);
  EXPECT_FALSE(IsShown());
  Rest(10'000);
}

// A reading in a caption changes all the time, and the controls are made anew.
TEST_F(HintsTest, ComeAndStayWhileCaptionsChange) {
  MoveTo(second);
  const auto measure = [&](int times) {
    for (int i = 0; i < times; ++i) {
      first->SetCaption(i % 2 ? "First" : "Furst");
      Rest(50);
    }
  };
  measure(24);
  EXPECT_TRUE(IsShown());
  measure(24);
  EXPECT_TRUE(IsShown());
  second->SetVisible(ivNever);
  EXPECT_FALSE(IsShown());
}

TEST_F(HintsTest, SayNothingThatTheirButtonNoLongerSays) {
  MoveTo(first);
  Rest(1100);
  ASSERT_TRUE(IsShown());
  first->SetCaption("Furst");
  Application()->ProcessMessages();
  EXPECT_FALSE(IsShown());
}

// A look may change while a hint of the former one is there.
TEST_F(HintsTest, StayAwayFromOtherPrograms) {
  MoveTo(first);
  display().LeaveProgram();
  Application()->ProcessMessages();
  Rest(1100);
  EXPECT_FALSE(IsShown());
}

TEST_F(HintsTest, OutliveTheirPainter) {
  auto* repository = New<TdxBarScreenTipRepository>(form);
  auto* painter = New<TTipPainter>();
  const auto tip = MakeOwned<TdxBarScreenTipViewInfo>(static_cast<TdxBarPainter*>(painter), manager,
                                                      repository->Items()->Add(), "Hint", "");
  const auto plain = MakeOwned<TdxBarLikeHintScreenTipViewInfo>(
      static_cast<TdxBarPainter*>(painter), manager, "Hint");
  const auto picture = MakeOwned<TcxBitmap32>(320, 160);
  for (TdxBarCustomHintViewInfo* view :
       std::initializer_list<TdxBarCustomHintViewInfo*>{tip.get(), plain.get()})
    view->Calculate(picture->CxCanvas());
  Free(painter);
  tip->Paint(picture->CxCanvas());
  plain->Paint(picture->CxCanvas());
}

// --- Screen tips ---

TEST_F(HintsTest, ScreenTipsHaveThreePartsWithPictures) {
  auto* repository = New<TdxBarScreenTipRepository>(form);
  repository->SetName("Tips");
  TdxBarScreenTip* tip = repository->Items()->Add();
  EXPECT_EQ(tip->Name(), "TipsScreenTip1");
  EXPECT_EQ(tip->Header()->Text(), tip->Name());
  tip->Header()->SetText("Read all");
  tip->Description()->SetText("Reads the whole memory of the meter, which takes about a minute.");
  tip->SetUseStandardFooter(true);
  repository->StandardFooter()->SetText("F1 tells more.");
  EXPECT_EQ(tip->GetTipWidth(), 318);
  const auto glyph = MakeOwned<TBitmap>();
  glyph->SetSize(32, 32);
  glyph->Canvas()->Brush()->SetColor(0x3080E0);
  glyph->Canvas()->FillRect({0, 0, 32, 32});
  tip->Description()->SetGlyph(glyph.get());
  repository->StandardFooter()->SetGlyph(glyph.get());
  EXPECT_EQ(tip->GetTipWidth(), 210);
  tip->SetWidth(300);

  const auto painter = MakeOwned<TTipPainter>();
  const auto view = MakeOwned<TdxBarScreenTipViewInfo>(static_cast<TdxBarPainter*>(painter.get()),
                                                       manager, tip, "Hint", " (Ctrl+R)");
  const auto picture = MakeOwned<TcxBitmap32>(320, 160);
  view->Calculate(picture->CxCanvas());
  picture->SetSize(view->Bounds().Width(), view->Bounds().Height());
  view->Paint(picture->CxCanvas());
  PixelImage sheet(picture->Width(), picture->Height(), 24);
  for (int y = 0; y < sheet.height; ++y)
    std::ranges::transform(
        picture->Pixels().subspan(static_cast<std::size_t>(y) * sheet.width, sheet.width),
        sheet.Row(y), [](auto pixel) { return pixel | 0xFF000000; });
  EXPECT_TRUE(MatchesPicture(sheet, "ui/bars/hints/screentip.png"));
}

TEST_F(HintsTest, FontsOfTipsFollowTheDesktopUntilTheyAreSet) {
  auto* repository = New<TdxBarScreenTipRepository>(form);
  EXPECT_EQ(repository->GetFont(stbHeader)->Style(), TFontStyles{fsBold});
  EXPECT_TRUE(repository->AssignedFonts().IsEmpty());
  repository->HeaderFont()->SetSize(14);
  EXPECT_EQ(repository->AssignedFonts(), TdxScreenTipRepositoryFonts{stbHeader});
  EXPECT_EQ(repository->GetFont(stbHeader)->Size(), 14);
}

}  // namespace
