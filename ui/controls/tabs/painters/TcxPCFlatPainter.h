#pragma once

#include "TcxPCTabsPainter.h"

// The classic tabs with lines of one pixel.
class TcxPCFlatPainter : public TcxPCTabsPainter {
  CLASS(TcxPCFlatPainter, TcxPCTabsPainter)
 public:
  TcxPCStyleID GetStyleID() override { return pcsFlat; }
  std::string GetStyleName() override { return "Flat"; }
  bool IsLookAndFeelStyle(const TcxLookAndFeel* lookAndFeel) override;
  bool IsDefaultForLookAndFeel(const TcxLookAndFeel*) override { return false; }
  bool IsNativePainting() override { return false; }

 protected:
  int GetFrameWidth() override { return 1; }
  void DrawClassicTab(int i) override;
  void DrawClientFrame(TcxCanvas* canvas, const TRect& rect) override;
  int GetNavigatorButtonThickness() override { return 18; }
  TRect DrawNavigatorButtonFrame(TcxPCNavigatorButton button, const TRect& rect) override;
};
