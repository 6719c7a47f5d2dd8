#pragma once

#include "GdiObjects.h"
#include "Rect.h"
#include "RibbonTypes.h"
#include "TColor.h"
#include "TObject.h"

class TBitmap;
class TIcon;
class TcxCanvas;
class TdxCustomRibbon;
class TdxCustomRibbonSkin;
struct TdxRibbonFormCaptionData;

// Draws what of a ribbon is neither a tab nor a bar.
class TdxRibbonPainter : public TObject {
  CLASS(TdxRibbonPainter, TObject)
 public:
  void Create() override {}
  virtual void Create(TdxCustomRibbon* ribbon) { ribbon_ = ribbon; }

  // --- Grounds; places are the ribbon's ---
  virtual void DrawBackground(HDC dc, const TRect& rect);
  virtual void DrawEdgeBelowTabs(TcxCanvas* canvas, int bottom);
  // Also in the colour of the active tab's context.
  virtual void DrawGroupsArea(HDC dc, const TRect& rect, bool allowsContext = true);
  virtual void DrawQuickAccessToolbar(HDC dc, const TRect& rect, bool active);
  void DrawEmptyRibbon(TcxCanvas* canvas);

  // The caption of the form, with all that the ribbon has in it.
  virtual void DrawFormCaption(TcxCanvas* canvas, const TRect& bounds,
                               const TdxRibbonFormCaptionData& form);

  // --- Buttons ---
  // As it looks now, also in the middle of a fade; what is drawn later does not cover it.
  void DrawButton(TcxCanvas* canvas, const TRect& rect, RibbonPart part);
  // Without what is on it.
  virtual void DrawButtonFace(TcxCanvas* canvas, const TRect& rect, RibbonPart part,
                              RibbonButtonState state);
  // Without a glyph the icon of the form.
  virtual void DrawApplicationButtonGlyph(TcxCanvas* canvas, const TRect& rect, bool stretches,
                                          TBitmap* glyph);
  void DrawFormIcon(TcxCanvas* canvas, const TRect& rect, bool stretches);

 private:
  void DrawFormCaptionText(TcxCanvas* canvas, bool active);
  void DrawButtonGlyph(TcxCanvas* canvas, const TRect& rect, RibbonPart part,
                       RibbonButtonState state);
  TIcon* GetFormIcon() const;
  TdxCustomRibbonSkin& Skin() const;

  TdxCustomRibbon* ribbon_ = nullptr;
};
