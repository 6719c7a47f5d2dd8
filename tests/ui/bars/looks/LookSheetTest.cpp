#include "BarDrawing.h"
#include "BarItemRegistry.h"
#include "BarsTest.h"
#include "IdxBarItemContent.h"
#include "ReferencePicture.h"
#include "TBitmap.h"
#include "TCanvas.h"
#include "TTestSkin.h"
#include "TdxBarCombo.h"
#include "TdxBarSkinnedPainter.h"
#include "TdxFader.h"

namespace {

// An item that is drawn by a test.
class TDrawnItem : public TdxBarItem {
  CLASS(TDrawnItem, TdxBarItem)
 public:
  std::function<void(TdxBarItemControl*, const TRect&)> draw;
  int width = 70;
};

class TDrawnItemControl : public TdxBarItemControl {
  CLASS(TDrawnItemControl, TdxBarItemControl)
 public:
  int GetPartCount() override { return 5; }
  int GetBarWidth() override { return static_cast<TDrawnItem*>(Item())->width; }
  int GetBarHeight() override { return Parent()->Metrics().editTextSize; }

 protected:
  void DrawInterior(const TRect& rect, TdxBarPaintType) override {
    static_cast<TDrawnItem*>(Item())->draw(this, rect);
  }
};

class TDrawnField : public TDrawnItem {
  CLASS(TDrawnField, TDrawnItem)
};

class TDrawnFieldControl : public TDrawnItemControl, public virtual IdxBarItemContent {
  CLASS(TDrawnFieldControl, TDrawnItemControl)
 public:
  void DrawContent(TcxCanvas* canvas, const TRect& rect) override {
    GetPainter()->DrawComboListItem(canvas, rect, "Text", true);
  }
};

template <class Params>
Owned<Params> ParamsOf(TdxBarItemControl* control) {
  auto params = MakeOwned<Params>(control);
  params->Canvas = control->Canvas();
  params->Caption = control->GetCaption();
  params->ViewStructure = {vpText};
  return params;
}

struct Look {
  TdxBarManagerStyle style;
  const char* name;
  bool isSkinned = false;
};

// Each item in each state: a main menu, buttons, fields and small items; and an open menu.
class LookSheetTest : public BarsTest, public testing::WithParamInterface<Look> {
 protected:
  void SetUp() override {
    BarsTest::SetUp();
    RegisterBarItemControlClass(TDrawnItem::Class(), TDrawnItemControl::Class(), false);
    RegisterBarItemControlClass(TDrawnField::Class(), TDrawnFieldControl::Class(), false);
    manager->SetStyle(GetParam().style);
    if (GetParam().isSkinned) skin_ = MakeOwned<TTestSkin>();
  }
  void TearDown() override {
    UnregisterBarItemControlClass(TDrawnField::Class());
    UnregisterBarItemControlClass(TDrawnItem::Class());
    BarsTest::TearDown();
    skin_.reset();
  }

  void UseSkin(TdxBar* bar) {
    if (!skin_) return;
    bar->Control()->SetPainter(New<TdxBarSkinnedPainter>(static_cast<TObject*>(skin_.get())));
    bar->Control()->PainterChanged();
  }
  TdxBar* AddBar(const std::string& caption) {
    TdxBar* bar = BarsTest::AddBar(caption);
    UseSkin(bar);
    return bar;
  }

  template <class Item = TdxBarButton>
  Item* AddPictured(auto* owner, const char* caption, TdxBarPaintStyle style = psStandard) {
    Item* item = Add<Item>(owner, caption);
    const auto glyph = MakeOwned<TBitmap>();
    glyph->SetSize(16, 16);
    const auto fill = [&](const TRect& rect, TColor color) {
      glyph->Canvas()->Brush()->SetColor(color);
      glyph->Canvas()->FillRect(rect);
    };
    fill({0, 0, 16, 16}, clFuchsia);
    fill({2, 2, 14, 14}, 0xB0582F);
    fill({5, 2, 11, 6}, 0xF0E4D8);
    fill({4, 9, 12, 14}, 0xFFFFFF);
    item->SetGlyph(glyph.get());
    item->SetPaintStyle(style);
    return item;
  }

  template <class Item = TDrawnItem>
  void AddDrawn(TdxBar* bar, int width,
                std::function<void(TdxBarItemControl*, const TRect&)> draw) {
    auto* item = New<Item>(form);
    item->SetCaption("Name");
    item->width = width;
    item->draw = std::move(draw);
    bar->ItemLinks()->AddItem(item);
  }

  // As people type into them.
  void AddFields(auto* owner) {
    auto* edit = AddPictured<TdxBarEdit>(owner, "&Name");
    edit->SetText("Astra");
    edit->SetShowCaption(true);
    edit->SetWidth(70);
    edit->GetLink(0)->SetBeginGroup(true);
    auto* combo = AddPictured<TdxBarCombo>(owner, "Sat");
    combo->SetText("Hotbird");
    combo->SetWidth(80);
    auto* off = Add<TdxBarEdit>(owner, "Off");
    off->SetText("Not now");
    off->SetWidth(60);
    off->SetEnabled(false);
  }

  void AddCombo(TdxBar* bar, bool enabled, bool hot, bool droppedDown) {
    AddDrawn<TDrawnField>(bar, 64, [=](TdxBarItemControl* control, const TRect& rect) {
      const auto params = ParamsOf<TdxBarEditLikeControlDrawParams>(control);
      params->ViewStructure = {};
      params->Enabled = enabled;
      params->DrawSelected = hot;
      params->DroppedDown = droppedDown;
      params->HotPartIndex = hot ? epButton : kNoHotPart;
      TdxBarPainter* painter = control->GetPainter();
      painter->CalcComboControlLayout(*params);
      painter->DrawButtonLikeItem(*params, rect);
      const TRect frame = painter->GetFieldRect(*params);
      ExcludeFrameFromClip(params->Dc(), frame, painter->DrawEditItemFrame(*params, frame));
      painter->DrawEditContent(*params, control->Part(epField));
      painter->DrawComboButton(*params, control->Part(epButton));
    });
  }

  void AddSpinEdit(TdxBar* bar) {
    AddDrawn<TDrawnField>(bar, 60, [](TdxBarItemControl* control, const TRect& rect) {
      const auto params = ParamsOf<TdxBarSpinEditControlDrawParams>(control);
      params->ViewStructure = {};
      params->DrawSelected = true;
      params->HotPartIndex = epButton;
      TdxBarPainter* painter = control->GetPainter();
      params->ArrowSize = painter->CalcSpinArrowSize(rect.Height());
      painter->CalcSpinEditControlLayout(*params);
      painter->DrawButtonLikeItem(*params, rect);
      const TRect frame = painter->GetFieldRect(*params);
      ExcludeFrameFromClip(params->Dc(), frame, painter->DrawEditItemFrame(*params, frame));
      painter->DrawEditContent(*params, control->Part(epField));
      painter->DrawSpinButton(*params, control->Part(epButton), epButton);
      painter->DrawSpinButton(*params, control->Part(epSecondButton), epSecondButton);
    });
  }

  void AddSmallItems(TdxBar* bar) {
    for (const TdxBarStaticBorderStyle border : {sbsNone, sbsLowered, sbsEtched, sbsBump})
      AddDrawn(bar, 44, [=](TdxBarItemControl* control, const TRect& rect) {
        const auto params = ParamsOf<TdxBarStaticLikeControlDrawParams>(control);
        params->Caption = "Static";
        params->BorderStyle = border;
        control->GetPainter()->DrawStaticItem(*params, rect);
      });
    for (const bool smooth : {true, false})
      AddDrawn(bar, 70, [=](TdxBarItemControl* control, const TRect& rect) {
        const auto params = ParamsOf<TdxBarProgressControlDrawParams>(control);
        params->Position = 70;
        params->Smooth = smooth;
        TdxBarPainter* painter = control->GetPainter();
        const int height = painter->GetProgressBarHeight();
        const int top = (rect.Top + rect.Bottom - height) / 2;
        painter->FillBarBackground(*params, rect);
        painter->DrawProgressBar(*params, {rect.Left + 3, top, rect.Right - 3, top + height},
                                 painter->GetHighlightColor());
      });
  }

  PixelImage Part(const TRect& rect) {
    Application()->ProcessMessages();
    while (GlobalFader()->IsFading()) {
      display().Advance(10);
      Application()->ProcessMessages();
    }
    const PixelImage screen = display().Screen();
    PixelImage picture(rect.Width(), rect.Height(), 24);
    for (int y = 0; y < picture.height; ++y)
      std::copy_n(screen.Row(rect.Top + y) + rect.Left, picture.width, picture.Row(y));
    for (std::uint32_t& pixel : picture.pixels) pixel |= 0xFF000000;
    return picture;
  }

 private:
  Owned<TTestSkin> skin_;
};

TEST_P(LookSheetTest, DrawsEachItemInEachState) {
  TdxBar* menuBar = AddBar("Menu");
  menuBar->SetIsMainMenu(true);
  UseSkin(menuBar);  // it has a new window
  auto* file = Add<TdxBarSubItem>(menuBar, "&File");
  Add<TdxBarSubItem>(menuBar, "&Edit");

  AddPictured(file, "&New")->SetShortCut(0x4000 + 'N');
  auto* open = AddPictured(file, "&Open...");
  AddPictured(file, "Picture down")->SetButtonStyle(bsChecked);
  static_cast<TdxBarButton*>(file->ItemLinks()->Item(2)->Item())->SetDown(true);
  auto* checked = Add(file, "&Checked");
  checked->SetButtonStyle(bsChecked);
  checked->SetDown(true);
  checked->GetLink(0)->SetBeginGroup(true);
  AddPictured(file, "Not now")->SetEnabled(false);
  Add<TdxBarSubItem>(file, "&Recent")->GetLink(0)->SetBeginGroup(true);

  TdxBar* tools = AddBar("Tools");
  AddPictured(tools, "New");
  auto* hot = AddPictured(tools, "Hot");
  AddPictured(tools, "Off")->SetEnabled(false);
  auto* down = AddPictured(tools, "Down");
  down->SetButtonStyle(bsChecked);
  down->SetDown(true);
  AddPictured(tools, "Both", psCaptionGlyph)->GetLink(0)->SetBeginGroup(true);
  AddPictured(tools, "Arrow", psCaptionGlyph)->SetButtonStyle(bsDropDown);
  Add(tools, "Text")->SetEnabled(false);
  Add<TdxBarSubItem>(tools, "Sub")->GetLink(0)->SetBeginGroup(true);

  AddFields(file);
  AddFields(AddBar("Typed"));
  TdxBar* fields = AddBar("Fields");
  AddCombo(fields, true, false, false);
  AddCombo(fields, true, true, false);
  AddCombo(fields, true, true, true);
  AddCombo(fields, false, false, false);
  AddSpinEdit(fields);
  AddSmallItems(AddBar("Small"));

  const TPoint origin = form->ClientOrigin();
  const TRect all = Bounds(origin.X, origin.Y, 400, 290);
  MoveTo(hot);
  const PixelImage idle = Part(all);
  MoveTo(tools->ItemLinks()->Item(5)->Item());
  const PixelImage split = Part(all);
  Click(file);
  MoveTo(open);
  const PixelImage menu = Part(all);
  PixelImage sheet(800, all.Height() + 30, 24);
  for (int y = 0; y < all.Height(); ++y) {
    std::copy_n(idle.Row(y), 400, sheet.Row(y));
    std::copy_n(menu.Row(y), 400, sheet.Row(y) + 400);
  }
  for (int y = 0; y < 30; ++y) std::copy_n(split.Row(y + 26), 400, sheet.Row(all.Height() + y));
  FadingImages fade;
  hot->GetLink(0)->Control()->GetFadingImages(fade);
  EXPECT_EQ(static_cast<bool>(fade.hot), GetParam().isSkinned);
  if (fade.hot) EXPECT_FALSE(std::ranges::equal(fade.hot->Pixels(), fade.normal->Pixels()));
  EXPECT_TRUE(MatchesPicture(sheet, std::string("ui/bars/looks/") + GetParam().name + ".png"));
}

// What a bar has around its items: the frame of a floating one, its buttons and its mark; and a bar
// at the side of the window.
TEST_P(LookSheetTest, DrawsFramesMarksAndBarsAtTheSide) {
  TdxBar* bar = AddBar("Tools");
  AddPictured(bar, "New");
  TdxBar* side = BarsTest::AddBar("Side", dsLeft);
  UseSkin(side);
  AddPictured(side, "New");
  AddPictured(side, "Both", psCaptionGlyph)->GetLink(0)->SetBeginGroup(true);
  AddPictured(side, "Arrow")->SetButtonStyle(bsDropDown);
  Add<TdxBarSubItem>(side, "&Sub");
  auto* large = AddPictured(side, "Off", psCaptionGlyph);
  large->SetEnabled(false);
  Application()->ProcessMessages();

  const auto picture = MakeOwned<TcxBitmap32>(220, 200);
  TcxCanvas* canvas = picture->CxCanvas();
  const HDC dc = canvas->CanvasHandle();
  TdxBarControl* control = bar->Control();
  TdxBarPainter* painter = control->GetPainter();
  const HBRUSH ground = control->GetBackgroundBrush();
  FillRectInColor(dc, {0, 0, 220, 200}, clWhite);

  const TRect window{10, 10, 170, 90};
  const TRect inner = {window.Left + painter->GetFloatingBarBorderWidth(),
                       window.Top + painter->GetFloatingBarBorderHeight(),
                       window.Right - painter->GetFloatingBarBorderWidth(),
                       window.Bottom - painter->GetFloatingBarBorderHeight()};
  painter->DrawFloatingBarBorder(control, dc, window, inner, ground);
  TRect caption = inner;
  caption.Bottom = caption.Top + painter->GetFloatingBarCaptionHeight();
  painter->DrawFloatingBarCaption(control, dc, caption, caption, ground);
  const TSize button = painter->GetCaptionButtonSize();
  int x = caption.Right - 3 * button.cx;
  for (const BarButtonState state : {bbNormal, bbHot, bbPressed}) {
    control->SetCloseButtonState(state);
    painter->DrawCloseButton(control, dc, Bounds(x, caption.Top, button.cx, button.cy));
    x += button.cx;
  }
  control->SetTruncated(true);
  const int height = control->ClientHeight();
  x = 10;
  for (const TdxBarMarkState state : {msNormal, msHot, msDropped}) {
    control->SetMarkState(state);
    painter->DrawMarkWithFading(control, canvas, Bounds(x, 110, painter->GetBarMarkSize(), height),
                                ground);
    x += 30;
  }
  painter->DrawDateNavigatorButton(dc, {10, 150, 70, 172}, "Today", false);
  painter->DrawDateNavigatorButton(dc, {80, 150, 140, 172}, "Clear", true);
  control->SetTruncated(false);
  control->SetMarkState(msNormal);

  const TPoint origin = form->ClientOrigin();
  const PixelImage bars = Part(Bounds(origin.X, origin.Y, 100, 200));
  PixelImage sheet(320, 200, 24);
  for (int y = 0; y < 200; ++y) {
    std::copy_n(bars.Row(y), 100, sheet.Row(y));
    const auto row = picture->Pixels().subspan(static_cast<std::size_t>(y) * 220, 220);
    std::ranges::transform(row, sheet.Row(y) + 100, [](auto pixel) { return pixel | 0xFF000000; });
  }
  EXPECT_TRUE(
      MatchesPicture(sheet, std::string("ui/bars/looks/") + GetParam().name + "_frames.png"));
}

// Sizes and colours of one look leave nothing in the next.
TEST_P(LookSheetTest, IsTheSameAgainAfterAnotherOne) {
  TdxBar* bar = AddBar("Tools");
  AddPictured(bar, "New");
  AddPictured(bar, "Both", psCaptionGlyph)->SetButtonStyle(bsDropDown);
  MoveTo(TPoint{1, 1});
  const PixelImage before = Picture(form);
  manager->SetStyle(GetParam().style == bmsFlat ? bmsXP : bmsFlat);
  const PixelImage other = Picture(form);
  manager->SetStyle(GetParam().style);
  EXPECT_FALSE(before.pixels == other.pixels);
  EXPECT_TRUE(before.pixels == Picture(form).pixels);
}

INSTANTIATE_TEST_SUITE_P(Looks, LookSheetTest,
                         testing::Values(Look{bmsXP, "native"}, Look{bmsStandard, "standard"},
                                         Look{bmsEnhanced, "enhanced"}, Look{bmsFlat, "flat"},
                                         Look{bmsOffice11, "office11"},
                                         Look{bmsOffice11, "skinned", true}),
                         [](const auto& info) { return std::string(info.param.name); });

}  // namespace
