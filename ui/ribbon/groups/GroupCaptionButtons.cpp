#include <cmath>

#include "BarSkinParts.h"
#include "DrawImageOrGlyph.h"
#include "Store.h"
#include "TBitmap.h"
#include "TdxBar.h"
#include "TdxBarCaptionButtons.h"
#include "TdxCustomRibbon.h"
#include "TdxCustomRibbonSkin.h"
#include "TdxRibbonGroupBarControl.h"
#include "cxGeometry.h"

// The small buttons in the caption of a group, which open its dialogs.

namespace {

TRect GlyphRect(const TRect& button) {
  const int room = std::min(button.Width(), button.Height()) - 4;
  const int size = std::max(static_cast<int>(std::lrint(room / 12.0)), 0);
  const int side = size < 2 ? size * 12 : size * 11;
  return RectCenteredBox(button, side, side);
}

}  // namespace

bool TdxRibbonGroupBarControl::HasCaptionButtons() {
  return !IsCollapsed() && Bar()->CaptionButtons()->Count() > 0;
}

void TdxRibbonGroupBarControl::PlaceCaptionButtons() {
  TdxBarCaptionButtons* buttons = Bar()->CaptionButtons();
  if (buttons->Count() == 0) return;
  const TRect caption = ribbon_->GetCaptionRect({0, 0, Width(), Height()}, bspBar);
  const int width = caption.Height() + 1;
  int right = caption.Right;
  for (int i = 0; i < buttons->Count(); ++i, right -= width)
    buttons->Item(i)->Rect =
        IsCollapsed() ? TRect() : TRect{right - width, caption.Top, right, caption.Bottom};
}

void TdxRibbonGroupBarControl::CalcCaptionButtons() {
  // The group has room for all of them beside its caption.
  if (Store(captionButtonCount_, Bar()->CaptionButtons()->Count())) RecalcAll();
  PlaceCaptionButtons();
  RepaintNonClient();
}

void TdxRibbonGroupBarControl::DrawCaptionButtons(HDC dc) {
  if (!HasCaptionButtons()) return;
  for (int i = 0; i < Bar()->CaptionButtons()->Count(); ++i) {
    const TdxBarCaptionButton* button = Bar()->CaptionButtons()->Item(i);
    ribbon_->DrawBackground(dc, button->Rect, rspGroupCaptionButton, button->State());
    TRect glyph = GlyphRect(button->Rect);
    if (HasNonEmptyGlyph(button->Glyph())) {
      DrawImageOrGlyph(dc, glyph, glyph, {.glyph = button->Glyph()},
                       button->Enabled() ? imsNormal : imsDisabled, {.smooth = true});
    } else {
      OffsetRect(glyph, 1, 1);
      ribbon_->DrawBackground(dc, glyph, rspGroupCaptionGlyph, button->State());
    }
  }
}

// --- Mouse ---

TPoint TdxRibbonGroupBarControl::InWindow(int x, int y) {
  const TRect frame = NonClientOffsets(DockingStyle());
  return {x + frame.Left, y + frame.Top};
}

TdxBarCaptionButton* TdxRibbonGroupBarControl::CaptionButtonAt(TPoint point) {
  const int index = HasCaptionButtons() ? Bar()->CaptionButtons()->HitTest(point) : -1;
  return index < 0 ? nullptr : Bar()->CaptionButtons()->Item(index);
}

void TdxRibbonGroupBarControl::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  if (PressDesignSelector(button, shift, InWindow(x, y))) return;
  pressedCaptionButton_ = button == mbLeft ? CaptionButtonAt(InWindow(x, y)) : nullptr;
  if (!pressedCaptionButton_) return Inherited::MouseDown(button, shift, x, y);
  Bar()->CaptionButtons()->UpdateStates(InWindow(x, y), true);
}

void TdxRibbonGroupBarControl::MouseMove(TShiftState shift, int x, int y) {
  Inherited::MouseMove(shift, x, y);
  if (!IsDying() && HasCaptionButtons())
    Bar()->CaptionButtons()->UpdateStates(InWindow(x, y), static_cast<bool>(pressedCaptionButton_));
}

void TdxRibbonGroupBarControl::MouseUp(TMouseButton button, TShiftState shift, int x, int y) {
  TdxBarCaptionButton* pressed = pressedCaptionButton_.Get();
  pressedCaptionButton_ = nullptr;
  if (!pressed) return Inherited::MouseUp(button, shift, x, y);
  Bar()->CaptionButtons()->UpdateStates(InWindow(x, y), false);
  if (CaptionButtonAt(InWindow(x, y)) == pressed) CaptionButtonClick(pressed->Index());
}

void TdxRibbonGroupBarControl::CaptionButtonClick(int index) {
  const ObjectLink button(Bar()->CaptionButtons()->Item(index));
  CloseAll();
  if (button) button->ClickByUser();
}
