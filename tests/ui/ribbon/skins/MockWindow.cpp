#include "Clipping.h"
#include "Gradients.h"
#include "RibbonPictures.h"
#include "TcxBitmap.h"

namespace {

constexpr int kWidth = 820, kHeight = 300, kFrame = 4;
constexpr int kCaption = 31, kTabs = 24, kGroups = 100, kStatus = 23;
constexpr int kGroupCaption = 17;

class Mock {
 public:
  explicit Mock(TdxCustomRibbonSkin* skin)
      : skin_(skin), bitmap_(MakeOwned<TcxBitmap>(kWidth, kHeight)) {
    bitmap_->Canvas()->Font()->SetName("Calibri");
    bitmap_->Canvas()->Font()->SetHeight(-13);
    form_.active = true;
    form_.bounds = {0, 0, kWidth, kHeight};
    form_.borderStyle = bsSizeable;
  }

  PixelImage Draw() {
    const TRect client{kFrame, 0, kWidth - kFrame, kHeight - kFrame};
    FillRectWithSolidColor(Dc(), {0, 0, kWidth, kHeight}, clWindow);
    skin_->DrawRibbonBackground(Dc(), {client.Left, kCaption, client.Right, kCaption + kTabs});
    DrawStatusBar({client.Left, kHeight - 1 - kStatus, client.Right, kHeight - 1});
    skin_->DrawFormBorders(Dc(), {kFrame, 0, kFrame, 1}, form_, kCaption);
    DrawCaption();
    {
      const int saved = SaveDC(Dc());
      DrawTabs(kCaption);
      DrawGroups({client.Left, kCaption + kTabs - 1, client.Right, kCaption + kTabs + kGroups});
      RestoreDC(Dc(), saved);
    }
    skin_->DrawApplicationButton(Dc(), Bounds(kFrame + 4, 5, 42, 42), 0);
    Icon(kFrame + 16, 17, 16);
    return bitmap_->Image();
  }

 private:
  HDC Dc() const { return bitmap_->Canvas()->Handle(); }

  void Text(const TRect& rect, const std::string& text, TColor color, bool centered = true) {
    TCanvas* canvas = bitmap_->Canvas();
    canvas->Font()->SetColor(color);
    canvas->Brush()->SetStyle(bsClear);
    const TSize size = canvas->TextExtent(text);
    canvas->TextOut(centered ? rect.Left + (rect.Width() - size.cx) / 2 : rect.Left,
                    rect.Top + (rect.Height() - size.cy) / 2, text);
  }

  // Some glyph.
  void Icon(int x, int y, int size) {
    FillRectWithSolidColor(Dc(), Bounds(x, y, size, size), TColor(0xDE6F2F));
    FillRectWithSolidColor(Dc(), Bounds(x + size / 4, y + size / 4, size / 2, size / 4), clWhite);
  }

  void DrawCaption() {
    const int saved = SaveDC(Dc());
    skin_->DrawFormCaption(Dc(), {0, 0, kWidth, kCaption}, form_);
    skin_->DrawQuickAccessToolbar(Dc(), {kFrame + 36, 1, 174, kCaption},
                                  {.hasApplicationButton = true, .inCaption = true});
    for (int i = 0; i < 4; ++i) {
      const TRect button = Bounds(62 + 23 * i, 4, 22, 22);
      if (i == 1) skin_->DrawSmallButton(Dc(), button, ssHot);
      Icon(button.Left + 4, 8, 14);
    }
    skin_->DrawMarkArrow(Dc(), Bounds(162, 4, 13, 22), ssNormal);
    Text({180, 0, 446, kCaption}, "Satellites.azd - VX72LT", skin_->GetPartColor(scCaptionText));
    // A context over its tabs.
    const TRect context{446, 1, 564, kCaption};
    skin_->DrawContextBackground(Dc(), context, TColor(0x4BA0F2));
    Text({446, 6, 564, kCaption}, "Spectrum tools", skin_->GetPartColor(scContextText));
    const CaptionGlyph glyphs[] = {CaptionGlyph::Help, CaptionGlyph::Minimize,
                                   CaptionGlyph::Maximize, CaptionGlyph::Close};
    for (int i = 0; i < 4; ++i)
      skin_->DrawFormCaptionButton(Dc(), Bounds(kWidth - kFrame - 104 + 26 * i, 3, 25, 25),
                                   i == 2 ? CaptionButtonState::Hot : CaptionButtonState::Normal,
                                   glyphs[i]);
    RestoreDC(Dc(), saved);
  }

  void DrawTabs(int top) {
    const struct {
      const char* text;
      SkinTabState state;
      int width;
      bool inContext;
    } tabs[] = {{"Home", tsActive, 70, false},        {"View", tsHot, 64, false},
                {"Database", tsNormal, 84, false},    {"Firmware", tsNormal, 84, false},
                {"Device", tsKeySelected, 76, false}, {"Scan", tsNormal, 60, true},
                {"Markers", tsActive, 58, true}};
    int x = 58;
    for (const auto& tab : tabs) {
      if (tab.inContext && x < 446) x = 446;
      const TRect rect = Bounds(x, top, tab.width, kTabs);
      if (tab.inContext)
        skin_->DrawContextTab(Dc(), rect, TColor(0x4BA0F2), tab.state);
      else
        skin_->DrawTab(Dc(), rect, tab.state);
      const bool active = tab.state == tsActive;
      Text(rect, tab.text,
           skin_->GetPartColor(tab.inContext ? scContextTabText : scTabText, active ? ssHighlighted
                                                                             : tab.state == tsNormal
                                                                                 ? ssNormal
                                                                                 : ssHot));
      ExcludeClipRect(Dc(), rect);
      x += tab.width;
    }
    skin_->DrawButtonOrBackground(Dc(), Bounds(kWidth - 30, top + 1, 22, 22), 0);
    skin_->DrawHelpButton(Dc(), Bounds(kWidth - 30, top + 1, 22, 22));
    ExcludeClipRect(Dc(), Bounds(kWidth - 30, top + 1, 22, 22));
  }

  TRect Group(int& x, const TRect& area, int width, const std::string& caption, int state) {
    const TRect group{x, area.Top + 3, x + width, area.Bottom - 4};
    const int band = group.Bottom - kGroupCaption;
    skin_->DrawGroupBody(Dc(), {group.Left, group.Top, group.Right, band}, state);
    const TRect captionRect{group.Left, band, group.Right, group.Bottom};
    skin_->DrawGroupCaptionBand(Dc(), captionRect, state);
    Text(captionRect, caption, skin_->GetPartColor(scGroupCaptionText));
    x += width + 2;
    return {group.Left + 2, group.Top + 2, group.Right - 2, band};
  }

  void LargeButton(int x, int top, const std::string& text, int state) {
    const TRect rect = Bounds(x, top, 48, 72);
    skin_->DrawLargeButton(Dc(), rect, state);
    Icon(x + 8, top + 5, 32);
    Text({x, top + 40, x + 48, top + 58}, text, skin_->GetPartColor(scItemText, state));
    skin_->DrawDropDownArrow(Dc(), Bounds(x + 22, top + 62, 5, 4), state);
  }

  void DrawGroups(const TRect& area) {
    skin_->DrawTabGroupsArea(Dc(), area);
    int x = area.Left + 3;
    TRect inside = Group(x, area, 160, "Database", ssNormal);
    LargeButton(inside.Left + 2, inside.Top, "Read", ssNormal);
    LargeButton(inside.Left + 52, inside.Top, "Write", ssHot);
    LargeButton(inside.Left + 102, inside.Top, "Save", ssPressed);

    inside = Group(x, area, 190, "Satellite", ssHot);
    skin_->DrawGroupCaptionButton(Dc(), Bounds(x - 20, area.Bottom - 20, 15, 14), ssHot);
    skin_->DrawGroupCaptionButtonGlyph(Dc(), Bounds(x - 18, area.Bottom - 19, 12, 12), ssHot);
    const int states[] = {ssNormal, ssHot, ssChecked, ssPressed, ssCheckedHot, ssDisabled};
    const char* texts[] = {"Add", "Rename", "Locked", "Up", "Down", "Delete"};
    for (int i = 0; i < 6; ++i) {
      const TRect button = Bounds(inside.Left + 2 + i / 3 * 90, inside.Top + 24 * (i % 3), 88, 24);
      skin_->DrawSmallButton(Dc(), button, states[i]);
      Icon(button.Left + 4, button.Top + 4, 16);
      Text({button.Left + 25, button.Top, button.Right, button.Bottom}, texts[i],
           skin_->GetPartColor(scItemText, states[i]), false);
    }

    inside = Group(x, area, 172, "Signal", ssNormal);
    DrawButtonGroup(inside.Left + 4, inside.Top + 1);
    DrawSplitButton(inside.Left + 4, inside.Top + 25);
    DrawEdit(inside.Left + 4, inside.Top + 49, ssNormal);
    DrawEdit(inside.Left + 86, inside.Top + 49, ssHot);

    const TRect collapsed = Bounds(x, area.Top + 3, 60, area.Height() - 7);
    skin_->DrawCollapsedGroupButton(Dc(), collapsed, ssNormal);
    skin_->DrawCollapsedGroupImageFrame(Dc(), Bounds(x + 14, area.Top + 8, 32, 32), ssNormal);
    Icon(x + 22, area.Top + 13, 16);
    Text(Bounds(x, area.Top + 46, 60, 18), "Plot", skin_->GetPartColor(scGroupText));
    skin_->DrawDropDownArrow(Dc(), Bounds(x + 27, area.Top + 68, 5, 4), ssNormal);
    skin_->DrawInRibbonGalleryScrollBar(
        Dc(), Bounds(area.Right - 16, area.Top + 3, 13, area.Height() - 7), ssNormal, 0);
    skin_->DrawMenuArrowRight(Dc(), Bounds(area.Right - 11, area.Top + 48, 4, 7));
  }

  void DrawButtonGroup(int x, int y) {
    const int states[] = {ssNormal, ssHot, ssChecked, ssNormal};
    for (int i = 0; i < 4; ++i) {
      const TRect button = Bounds(x + 24 * i, y, 24, 22);
      skin_->DrawButtonGroupButton(
          Dc(), {button.Left + (i == 0), button.Top, button.Right - (i == 3), button.Bottom},
          states[i]);
      if (i == 0) skin_->DrawButtonGroupBorderLeft(Dc(), Bounds(x, y, 2, 22));
      if (i == 3) skin_->DrawButtonGroupBorderRight(Dc(), Bounds(button.Right - 2, y, 2, 22));
      if (i < 3)
        skin_->DrawButtonGroupSeparator(Dc(), Bounds(button.Right - 1, y, 1, 22), states[i]);
      Icon(button.Left + 5, y + 4, 14);
    }
  }

  void DrawSplitButton(int x, int y) {
    skin_->DrawSmallButtonGlyphPart(Dc(), Bounds(x, y, 60, 22), ssHot);
    skin_->DrawSmallButtonDropButton(Dc(), Bounds(x + 60, y, 13, 22), ssHighlighted);
    skin_->DrawDropDownArrow(Dc(), Bounds(x + 64, y + 9, 5, 4), ssHot);
    Text(Bounds(x, y, 60, 22), "Scan", skin_->GetPartColor(scItemText, ssHot));
    skin_->DrawSmallButtonGlyphPart(Dc(), Bounds(x + 82, y, 60, 22), ssHighlighted);
    skin_->DrawSmallButtonDropButton(Dc(), Bounds(x + 142, y, 13, 22), ssDroppedDown);
    skin_->DrawDropDownArrow(Dc(), Bounds(x + 146, y + 9, 5, 4), ssHot);
    Text(Bounds(x + 82, y, 60, 22), "Stop", skin_->GetPartColor(scItemText, ssHot));
  }

  void DrawEdit(int x, int y, int state) {
    const TRect edit = Bounds(x, y, 76, 22);
    FillRectWithSolidColor(Dc(), edit, skin_->GetPartColor(scEditFace, state));
    const TRect button{edit.Right - 14, edit.Top, edit.Right, edit.Bottom};
    skin_->DrawEditButtonBackground(Dc(), button, state);
    if (state != ssNormal)
      FrameRectWithSolidColor(Dc(), button, skin_->GetPartColor(scEditHotFrame, state));
    FrameRectWithSolidColor(Dc(), edit, skin_->GetPartColor(scEditFrame, state));
    skin_->DrawDropDownArrow(Dc(), Bounds(button.Left + 5, y + 9, 5, 4), state);
    Text({x + 4, y, x + 60, y + 22}, "10958", skin_->GetPartColor(scEditText), false);
  }

  void DrawStatusBar(const TRect& bar) {
    skin_->DrawStatusBar(Dc(), bar);
    Text({bar.Left + 6, bar.Top, 200, bar.Bottom}, "Reading DB...",
         skin_->GetPartColor(scStatusBarText), false);
    skin_->DrawStatusBarPanelSeparator(Dc(), Bounds(150, bar.Top, 3, kStatus));
    skin_->DrawProgressSubstrate(Dc(), Bounds(160, bar.Top + 6, 150, 12));
    skin_->DrawProgressSolidBand(Dc(), Bounds(162, bar.Top + 8, 90, 8));
    const TRect raised{560, bar.Top, bar.Right - 19, bar.Bottom};
    skin_->DrawStatusBarPanel(Dc(), raised, false);
    Text(raised, "VX72LT V1.40-E", skin_->GetPartColor(scStatusBarText));
    const TRect grip{bar.Right - 19, bar.Top, bar.Right, bar.Bottom};
    skin_->DrawStatusBarGripBackground(Dc(), grip);
    skin_->DrawStatusBarSizeGrip(Dc(), {grip.Left, grip.Top, grip.Right - 3, grip.Bottom});
    skin_->DrawFormStatusBarBorder(Dc(), {0, bar.Top, kFrame, kHeight}, form_, false, true);
    skin_->DrawFormStatusBarBorder(Dc(), {kWidth - kFrame, bar.Top, kWidth, kHeight}, form_, false,
                                   false);
  }

  TdxCustomRibbonSkin* skin_;
  Owned<TcxBitmap> bitmap_;
  TdxRibbonFormCaptionData form_;
};

}  // namespace

PixelImage DrawMockWindow(TdxCustomRibbonSkin* skin) {
  return Mock(skin).Draw();
}
