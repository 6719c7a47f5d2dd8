#pragma once

#include "Rect.h"
#include "TdxCustomRibbonSkin.h"

class TcxCanvas;
class TdxCustomRibbon;

// Draws the headers of tabs by the ribbon's skin.
class TdxRibbonTabPainter : public TObject {
  CLASS(TdxRibbonTabPainter, TObject)
 public:
  void Create() override {}
  virtual void Create(TdxCustomRibbon* ribbon) { ribbon_ = ribbon; }

  virtual void DrawBackground(TcxCanvas* canvas, const TRect& rect, SkinTabState state);
  virtual void DrawContextBackground(TcxCanvas* canvas, const TRect& rect, SkinTabState state,
                                     TColor color);
  virtual void DrawContextBorder(TcxCanvas* canvas, const TRect& rect);
  virtual void DrawSeparator(TcxCanvas* canvas, const TRect& rect, int alpha);
  // In the canvas's font; cut captions begin at the left.
  virtual void DrawText(TcxCanvas* canvas, const TRect& rect, bool isCut, const std::string& text);

 private:
  TdxCustomRibbon* ribbon_ = nullptr;
};
