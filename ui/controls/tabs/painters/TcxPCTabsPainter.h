#pragma once

#include "TcxPCStandardPainter.h"

// Tabs as the system has them: in the theme or, without one, in the classic look.
class TcxPCTabsPainter : public TcxPCStandardPainter {
  CLASS(TcxPCTabsPainter, TcxPCStandardPainter)
 public:
  TcxPCStyleID GetStyleID() override { return pcsTabs; }
  std::string GetStyleName() override { return "Tabs"; }
  bool IsLookAndFeelStyle(const TcxLookAndFeel* lookAndFeel) override;
  bool IsDefaultForLookAndFeel(const TcxLookAndFeel* lookAndFeel) override;
  bool IsNativePainting() override;

  TcxPCTabsAreaInfo CalculateTabsArea(TcxPCNavigatorButtons buttons) override;
  TRect GetTabAdjustment(int i) override;

 protected:
  TabPadding GetTabPadding(int i) override;
  int GetTabContentHeight() override;
  TRect GetTabsAreaInsets() override;
  TRect GetEmbeddedInsets() override;
  bool HasFrame() override { return true; }

  // How much of the page's frame the open tab covers.
  int GetPageOverlap() { return IsNativePainting() ? 1 : GetFrameWidth(); }

  void DrawTab(int i) override;
  // Without the theme.
  virtual void DrawClassicTab(int i);
  void DrawTabFocus(int i) override;
  void PaintFrame(TcxCanvas* canvas) override;
  void FillClientArea(TcxCanvas* canvas) override;

  int GetNavigatorButtonThickness() override { return IsNativePainting() ? 17 : 20; }
  int GetNavigatorButtonLength(TcxPCNavigatorButton button) override;
  int GetNavigatorEdgeOffset() override;
  int GetNavigatorEndOffset() override { return Info().IsEmbedded() ? 2 : 0; }
  void PaintNavigatorButton(TcxPCNavigatorButton button, const TRect& rect) override;
};
