#pragma once

#include "Office11Colors.h"
#include "TcxPCExtraFlatPainter.h"

// The flat strip in the colours of the Office11 look.
class TcxPCOffice11Painter : public TcxPCUltraFlatPainter {
  CLASS(TcxPCOffice11Painter, TcxPCUltraFlatPainter)
 public:
  TcxPCStyleID GetStyleID() override { return pcsOffice11; }
  std::string GetStyleName() override { return "Office11"; }
  bool IsLookAndFeelStyle(const TcxLookAndFeel* lookAndFeel) override;
  bool NeedsRedrawOnResize() override;

 protected:
  int GetRowExtent() override { return 1; }
  TColor GetBackgroundColor() override { return Office11Colors()[ocSelectedFrame]; }
  TColor GetBandColor() override;

  void FillStrip(const SideView& view) override;
  void DrawStripLine(const SideView& view, bool isBesidePage) override;
  void FillTab(const SideView& view, int i) override;
  void DrawMainTabOutline(const SideView& view) override;
  void DrawSeparator(const SideView& view, int x) override;
  void DrawClientFrame(TcxCanvas* canvas, const TRect& rect) override;
  void FillClientArea(TcxCanvas* canvas) override;

  void PaintNavigatorButton(TcxPCNavigatorButton button, const TRect& rect) override;
  Glyph GetNavigatorGlyph(TcxPCNavigatorButton button) override;

 private:
  bool HasOwnColor(int i) {
    return Info().VisibleTab(i)->Highlighted() || Info().TabColor(i, false) != clDefault;
  }
  // From the outer edge to the page, or as one colour without gradients.
  void Fill(TcxCanvas* canvas, const TRect& rect, TColor color1, TColor color2, bool gradient);
  void FillTowardsPage(const SideView& view, const TRect& rect, Office11Color color1,
                       Office11Color color2);
  TColor FrameColor() const { return Office11Colors()[ocSelectedFrame]; }
  bool HasGradient() const { return Info().Options().Has(pcoGradient); }
};
