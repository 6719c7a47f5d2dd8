#include <algorithm>

#include "DrawText.h"
#include "Guards.h"
#include "PaintUnderControl.h"
#include "SharedCanvases.h"
#include "TcxButton.h"
#include "TcxButtonGlyph.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "cxGeometry.h"

// How a button draws itself. Its own event and the parent's painting may free it on the way.

namespace {

constexpr int kArrowWidth = 15;
constexpr int kArrowOverlap = 2;  // the two parts share an edge

bool IsNative(TcxPainterClass painter) {
  return painter->StyleIndex() == 3;
}

TRect InsideOf(const TRect& rect, TcxPainterClass painter, TcxButtonState state) {
  const int width = painter->ButtonBorderWidth(state);
  return RectInflatedBy(rect, -width, -width);
}

void DrawCaption(HDC dc, const std::string& caption, TRect rect, unsigned format, bool engraved) {
  TRect light = RectOffsetBy(rect, 1, 1);
  if (engraved) DrawTextColored(dc, caption, light, format, clBtnHighlight);
  DrawTextColored(dc, caption, rect, format);
}

}  // namespace

TRect TcxCustomButton::DropDownPart() {
  TRect part = ClientRect();
  if (kind_ == cxbkDropDownButton) part.Left = part.Right - kArrowWidth;
  return part;
}

void TcxCustomButton::PaintButton(HDC dc, const TRect& rect, TOwnerDrawState state) {
  DrawOn(dc, [&](TcxCanvas* canvas) { Paint(canvas, rect, state); });
}

TcxButtonState TcxCustomButton::StateToPaint(TOwnerDrawState state) {
  if (state.Has(odDisabled)) return cxbsDisabled;
  const bool isPressed =
      (state.Has(odSelected) && pressedPart_ != Part::Arrow) ||
      (menuShowing_ && kind_ == cxbkDropDown) ||
      (speedButtonOptions_->IsSpeedButton() && (Down() || (hot_ && pressedPart_ == Part::Main)));
  if (isPressed) return cxbsPressed;
  if (hot_ && GetPainter()->IsButtonHotTracked()) return cxbsHot;
  return CanBeFocused() && (state.Has(odFocused) || Active()) ? cxbsDefault : cxbsNormal;
}

void TcxCustomButton::Paint(TcxCanvas* canvas, const TRect& rect, TOwnerDrawState drawState) {
  const TcxPainterClass painter = GetPainter();
  const TcxButtonState state = StateToPaint(drawState);
  // The corners may show what lies below.
  if (IsNative(painter))
    cxDrawThemeParentBackground(this, canvas, rect);
  else if (lookAndFeel_->SkinPainter())
    PaintParentUnderControl(this, canvas, rect);

  canvas->SetCanvasFont(Font());
  TFont* font = canvas->CanvasFont();
  const TColor text = colors_->TextColor(state);
  font->SetColor(text != clDefault ? text : painter->ButtonGlyphColor(state, font->Color()));
  TColor color = colors_->FaceColor(state);
  OnGetDrawParams(this, state, color, font);
  if (IsDying()) return;

  TRect main = rect;
  const bool isSplit = kind_ == cxbkDropDownButton;
  if (isSplit) main.Right -= kArrowWidth - kArrowOverlap;
  PaintFace(canvas, main, state, color);
  PaintContent(canvas, main, state);
  if (isSplit) {
    const TRect arrow = DropDownPart();
    const TcxButtonState arrowState = menuShowing_           ? cxbsPressed
                                      : state != cxbsPressed ? state
                                      : Active()             ? cxbsHot
                                                             : cxbsNormal;
    PaintFace(canvas, arrow, arrowState, color);
    painter->PaintStateArrowGlyph(canvas, arrow, adDown, arrowState);
  }
  if (drawState.Has(odFocused) && CanFocus() && !menuShowing_)
    painter->PaintButtonFocus(canvas, IsNative(painter) ? rect : main, state);
}

void TcxCustomButton::PaintFace(TcxCanvas* canvas, TRect rect, TcxButtonState state, TColor color) {
  const TcxPainterClass painter = GetPainter();
  const ButtonArgs face{.state = state, .color = color, .textColor = canvas->CanvasFont()->Color()};
  const ScopedClip clip(canvas);
  canvas->IntersectClipWithRect(rect);
  if (!CanBeFocused() && (speedButtonOptions_->Flat() || speedButtonOptions_->Transparent()))
    return PaintToolFace(canvas, rect, face);
  if (kind_ != cxbkDropDownButton || !IsNative(painter))
    return painter->PaintButton(canvas, rect, face);
  // In the theme's look both parts lie on one button with round ends.
  painter->PaintButton(canvas, ClientRect(), face);
  if (rect.Left > 0)
    canvas->FillBorderStrips(RectInflatedBy(rect, 0, -1), painter->DefaultPanelBorderColor(), 1,
                             {bLeft});
}

// A flat one has no frame until the mouse comes; a transparent one no face.
void TcxCustomButton::PaintToolFace(TcxCanvas* canvas, TRect rect, ButtonArgs face) {
  const TcxPainterClass painter = GetPainter();
  const TcxButtonState state = face.state;
  const bool isIdle = state == cxbsDisabled || (state == cxbsNormal && !hot_);
  const bool isModern = lookAndFeel_->SkinPainter() || lookAndFeel_->NativeStyle() ||
                        lookAndFeel_->Kind() == lfOffice11;
  if (!isModern && !(speedButtonOptions_->Flat() && isIdle)) {
    painter->PaintButtonFrame(canvas, rect, state);
    rect = InsideOf(rect, painter, state);
    canvas->IntersectClipWithRect(rect);
  }
  const bool isAtRest = state == cxbsDisabled || state == cxbsNormal;
  if (speedButtonOptions_->Transparent() && (hot_ ? !painter->IsButtonHotTracked() : isAtRest))
    return PaintParentUnderControl(this, canvas, ClientRect());
  face.hasFrame = false;
  face.isToolButton = true;
  painter->PaintButton(canvas, rect, face);
}

void TcxCustomButton::PaintContent(TcxCanvas* canvas, const TRect& rect, TcxButtonState state) {
  const TcxPainterClass painter = GetPainter();
  const ScopedClip clip(canvas);
  canvas->IntersectClipWithRect(InsideOf(rect, painter, state));
  const TRect room = InsideOf(rect, painter, cxbsDefault);
  const std::string caption = paintStyle_ == bpsGlyph ? std::string() : Caption();

  ButtonContent content{.Layout = layout_, .Margin = margin_, .Spacing = spacing_};
  if (paintStyle_ != bpsCaption) content.Glyph = glyph_->Size();
  if (UseRightToLeftAlignment() && layout_ <= blGlyphRight)
    content.Layout = layout_ == blGlyphLeft ? blGlyphRight : blGlyphLeft;

  const unsigned format = static_cast<unsigned>(DrawTextBiDiModeFlags(DT_CENTER | DT_VCENTER)) |
                          (WordWrap() ? unsigned{DT_WORDBREAK} : unsigned{DT_END_ELLIPSIS});
  // A caption alone gets a little air.
  const bool hasGlyph = content.Glyph.cx > 0;
  TRect text{hasGlyph ? 0 : 1, 0, room.Width() - (hasGlyph ? 0 : 2), 0};
  if (layout_ <= blGlyphRight) text.Right -= content.Glyph.cx + spacing_;
  if (!caption.empty()) {
    const int widest = text.Right;
    DrawText(canvas->CanvasHandle(), caption, text, format | DT_CALCRECT);
    if (!WordWrap()) text.Right = std::min(text.Right, widest);
    content.Text = {text.Width() + (hasGlyph ? 0 : 3), text.Height()};
  }

  const ButtonPlaces places = PlaceOnButton({room.Width(), room.Height()}, content);
  const int shift = state == cxbsPressed ? painter->ButtonPressedTextShift() : 0;
  const TPoint origin{room.Left + shift, room.Top + shift};
  if (hasGlyph) glyph_->Draw(canvas->CanvasHandle(), origin + places.Glyph, state);
  if (caption.empty()) return;
  OffsetRect(text, origin.X + places.Text.X, origin.Y + places.Text.Y);
  // The theme has a colour for disabled captions; the other looks engrave them.
  const bool isEngraved =
      state == cxbsDisabled && !IsNative(painter) && !lookAndFeel_->SkinPainter();
  DrawCaption(canvas->CanvasHandle(), caption, text, format, isEngraved);
}
