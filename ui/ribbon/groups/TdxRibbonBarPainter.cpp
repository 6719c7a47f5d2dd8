#include "TdxRibbonBarPainter.h"

#include "CoordinatesOf.h"
#include "SharedCanvases.h"
#include "TFont.h"
#include "TdxCustomRibbon.h"
#include "TdxCustomRibbonSkin.h"
#include "TdxRibbonFonts.h"
#include "TdxRibbonGroupBarControl.h"

void TdxRibbonBarPainter::Create(TObject* ribbon) {
  ribbon_ = static_cast<TdxCustomRibbon*>(ribbon);
  Inherited::Create(ribbon);
}

void TdxRibbonBarPainter::DrawBarNonClientArea(TdxBarControl* control, HDC dc) {
  {
    // The corner of the client area is the frame's width away from that of the window.
    const TRect frame = control->NonClientOffsets(control->DockingStyle());
    const MovedOrigin inClient(dc, {-frame.Left, -frame.Top});
    static_cast<TdxRibbonCustomBarControl*>(control)->DrawBarParentBackground(dc);
  }
  Inherited::DrawBarNonClientArea(control, dc);
}

void TdxRibbonBarPainter::DrawBarControlBackground(TdxBarControl* control, HDC dc) {
  static_cast<TdxRibbonCustomBarControl*>(control)->DrawBarParentBackground(dc);
  Inherited::DrawBarControlBackground(control, dc);
}

int TdxRibbonBarPainter::GetToolbarSeparatorSize() {
  return ribbon_->RibbonSkin()->GetMenuSeparatorSize();
}

// --- Measures of a group ---

int TdxRibbonBarPainter::GetGroupRowHeight(TFont* font) {
  constexpr int kGlyphSize = 16;
  TcxCanvas* canvas = ScreenCanvasInstance();
  const ScopedState state(canvas);
  canvas->SetCanvasFont(font);
  return GetItemHeightForImage(std::max(kGlyphSize, GetTextItemHeight(canvas)));
}

int TdxRibbonBarPainter::GetGroupCaptionHeight(TFont* font) {
  constexpr int kSmallestSize = 8;
  TcxCanvas* canvas = ScreenCanvasInstance();
  const ScopedState state(canvas);
  canvas->SetCanvasFont(font);
  if (font->Size() < kSmallestSize) canvas->CanvasFont()->SetSize(kSmallestSize);
  return canvas->HeightOfText("Qq") + 1;
}

int TdxRibbonBarPainter::GetGroupCaptionMinWidth(TdxRibbonGroupBarControl* control) {
  TcxCanvas* canvas = ScreenCanvasInstance();
  const ScopedState state(canvas);
  canvas->SetCanvasFont(ribbon_->Fonts()->GroupHeader());
  return canvas->WidthOfText(control->GetCaption()) + 4;
}

int TdxRibbonBarPainter::GetCollapsedGroupWidth(TdxRibbonGroupBarControl* control) {
  return GetGroupCaptionMinWidth(control) + 16;
}
