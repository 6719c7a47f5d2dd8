#pragma once

#include "PainterDrawing.h"
#include "TcxPCCustomPainter.h"

enum TTabStyle : std::uint8_t { tsTabs, tsButtons, tsFlatButtons };

// What all styles share: the sizes of tabs, the buttons beside them, and the order of painting.
// The navigator's code is in TabNavigator.cpp.
class TcxPCStandardPainter : public TcxPCCustomPainter {
  CLASS(TcxPCStandardPainter, TcxPCCustomPainter)
 public:
  virtual TTabStyle GetStandardStyle() { return tsTabs; }
  bool MovesSelectedRowToPage() override { return GetStandardStyle() == tsTabs; }
  bool AllowMultiSelection() override { return GetStandardStyle() != tsTabs; }
  bool IsButtonStyle() override { return GetStandardStyle() != tsTabs; }

  int CalculateTabLength(TcxTab* tab, int textWidth) override;
  int GetTabMinWidth(const TcxTab* tab) override;
  Spacing GetTabsSpacing() override;
  TcxPCTabsAreaInfo CalculateTabsArea(TcxPCNavigatorButtons buttons) override;
  TRect GetNavigatorButtonBounds(TcxPCNavigatorButton button) override;
  void Paint() override;

 protected:
  // --- Sizes ---
  TabPadding GetTabPadding(int i) override;
  int GetTabMinHeight() override { return GetStandardStyle() == tsTabs ? 18 : 20; }
  int GetTabContentHeight() override;
  int GetFrameWidth() override { return 2; }
  virtual int GetTabMinLength() { return 42; }
  virtual int GetTabImageAreaWidth(const TcxTab* tab);
  bool ShowsImage(const TcxTab* tab);  // or keeps its place
  // Around the tabs of a control that frames another's content; stated for tabs on top.
  virtual TRect GetEmbeddedInsets() { return {}; }

  // --- Tabs ---
  virtual TColor GetBackgroundColor() { return Info().Color(); }
  virtual void PaintBackground();
  // From what is below to what is above.
  virtual void PaintTabs();
  // False when a handler has ended the painting.
  bool PaintTab(int i);
  virtual void DrawTab(int i) {}
  // Over image and caption.
  virtual void DrawTabFocus(int i);
  void PaintFrame(TcxCanvas* canvas) override;
  virtual void DrawClientFrame(TcxCanvas* canvas, const TRect& rect);

  // --- Navigator ---
  struct Glyph {
    TColor fill;
    TColor line;
    bool isEngraved = false;
    bool isSmallCross = false;
  };
  virtual int GetNavigatorButtonThickness() { return 20; }
  virtual int GetNavigatorButtonLength(TcxPCNavigatorButton button);
  virtual int GetNavigatorButtonsDistance(TcxPCNavigatorButton button, TcxPCNavigatorButton next) {
    return 0;
  }
  virtual int GetNavigatorToTabsGap() { return 0; }
  virtual int GetNavigatorEdgeOffset() { return 0; }  // from the edge beside the tabs
  virtual int GetNavigatorEndOffset() { return 0; }   // from the row's end
  int GetNavigatorAreaLength(TcxPCNavigatorButtons buttons);
  // A level rectangle without the navigator and without the insets around it.
  TRect WithoutNavigator(TRect rect, TcxPCNavigatorButtons buttons);
  bool IsNavigatorButtonEnabled(TcxPCNavigatorButton button) const {
    return Info().IsEnabled() && Info().NavigatorButtonState(button) != nbsDisabled;
  }
  virtual void PaintNavigatorButton(TcxPCNavigatorButton button, const TRect& rect);
  virtual TColor GetNavigatorButtonColor(TcxPCNavigatorButton button) { return clBtnFace; }
  virtual Glyph GetNavigatorGlyph(TcxPCNavigatorButton button);
  // Answers what is inside of it.
  virtual TRect DrawNavigatorButtonFrame(TcxPCNavigatorButton button, const TRect& rect);
  void DrawNavigatorGlyph(TcxPCNavigatorButton button, const TRect& rect);

 private:
  std::vector<TcxPCNavigatorButton> OrderOf(TcxPCNavigatorButtons buttons) const;
  int LengthOf(const std::vector<TcxPCNavigatorButton>& buttons);
};

// A bevel of two pixels, as buttons have it.
inline void DrawBevel(TcxCanvas* canvas, const TRect& rect, bool sunken) {
  if (sunken)
    DrawRings(canvas, rect, {kSunkenOuter, kSunkenInner});
  else
    DrawRings(canvas, rect, {{clBtnHighlight, cl3DDkShadow}, {cl3DLight, clBtnShadow}});
}
// A line through pixels, with the last one.
void DrawOutline(TcxCanvas* canvas, const SideView& view, std::initializer_list<TPoint> points,
                 TColor color);
