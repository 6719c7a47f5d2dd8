#include "TcxButton.h"

#include <algorithm>

#include "DrawImageOrGlyph.h"
#include "DrawText.h"
#include "Guards.h"
#include "Published.h"
#include "SavedDC.h"
#include "TAction.h"
#include "TBitmap.h"
#include "TFont.h"
#include "TPopupMenu.h"

std::span<const Published> TcxButton::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Align).Default(alNone),
      PROPERTY(Glyph),
      PROPERTY(Layout).Default(blGlyphLeft),
      PROPERTY(NumGlyphs).Default(1),
      PROPERTY(Spacing).Default(4),
      PROPERTY(SpeedButtonOptions),
      MEMBER(OnMouseEnter),
      MEMBER(OnMouseLeave),
  };
  return items;
}

void TcxCustomButton::Create(TComponent* owner) {
  glyph_ = New<TBitmap>();
  glyph_->OnChange = TNotifyEvent::Of<&TcxCustomButton::GlyphChanged>(this);
  speedButtonOptions_ = New<TcxSpeedButtonOptions>(this);
  Inherited::Create(owner);
}

void TcxCustomButton::Destroy() {
  Inherited::Destroy();
  Free(speedButtonOptions_);
  Free(glyph_);
}

void TcxCustomButton::SetGlyph(TBitmap* value) {
  glyph_->Assign(value);
  // A strip of squares holds one picture for each of them.
  const int height = glyph_->Height();
  const bool isStrip = height > 0 && glyph_->Width() % height == 0;
  const int count = isStrip ? glyph_->Width() / height : 1;
  SetNumGlyphs(count <= 4 ? count : 1);
}

void TcxCustomButton::SetNumGlyphs(int value) {
  value = std::clamp(value, 1, 4);
  if (numGlyphs_ == value) return;
  numGlyphs_ = value;
  Invalidate();
}

void TcxCustomButton::SetLayout(TButtonLayout value) {
  if (layout_ == value) return;
  layout_ = value;
  Invalidate();
}

void TcxCustomButton::SetSpacing(int value) {
  if (spacing_ == value) return;
  spacing_ = value;
  Invalidate();
}

void TcxCustomButton::SetSpeedButtonOptions(TcxSpeedButtonOptions* value) {
  speedButtonOptions_->Assign(value);
}

void TcxCustomButton::Click() {
  if (!acceleratorClick_) speedButtonOptions_->SetDown(!Down());
  Inherited::Click();
}

void TcxCustomButton::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case CM_DIALOGCHAR: {
      const ScopedValue byAccelerator(acceleratorClick_, true);
      return Inherited::Dispatch(message);
    }
    case CM_GROUPBUTTONS:
      if (const auto* sender = Cast<TcxCustomButton>(reinterpret_cast<TObject*>(message.LParam)))
        speedButtonOptions_->FollowGroup(*sender->speedButtonOptions_);
      return;
    default:
      Inherited::Dispatch(message);
  }
}

// --- Painting ---

void TcxCustomButton::PaintButton(HDC dc, const TRect& rect, TOwnerDrawState state) {
  if (Down()) state.Include(odSelected);
  Inherited::PaintButton(dc, rect, state);
}

void TcxCustomButton::PaintGlyph(HDC dc, const TRect& rect) {
  const bool down = Down() || IsPressed();
  const int wanted = !Enabled() ? 1 : down ? 2 : 0;
  const int index = wanted < numGlyphs_ ? wanted : 0;
  TRect strip = rect;
  strip.Right = rect.Left + glyph_->Width();
  OffsetRect(strip, -index * rect.Width(), 0);
  const bool needsGrey = !Enabled() && index == 0;
  DrawImageOrGlyph(dc, strip, rect, {.glyph = glyph_}, needsGrey ? imsDisabled : imsNormal);
}

void TcxCustomButton::PaintContent(HDC dc, const TRect& rect) {
  if (glyph_->IsEmpty()) return Inherited::PaintContent(dc, rect);
  const SavedDC saved(dc);
  SelectObject(dc, Font()->Handle());
  SetBkMode(dc, TRANSPARENT);
  SetTextColor(dc, ColorToRGB(Enabled() ? Font()->Color() : clGrayText));

  const std::string caption = Caption();
  const bool upright = layout_ == blGlyphTop || layout_ == blGlyphBottom;
  const TSize glyph{glyph_->Width() / numGlyphs_, glyph_->Height()};
  const int gap = caption.empty() ? 0 : spacing_;
  TRect text{0, 0, rect.Width() - 8 - (upright ? 0 : glyph.cx + gap), 0};
  const unsigned format = WordWrap() ? DT_WORDBREAK | DT_CENTER : DT_CENTER;
  if (!caption.empty()) DrawText(dc, caption, text, format | DT_CALCRECT);
  const TSize size = caption.empty() ? TSize{} : TSize{text.Width(), text.Height()};

  // Both together in the middle, one after the other.
  const bool glyphFirst = layout_ == blGlyphLeft || layout_ == blGlyphTop;
  TPoint glyphAt{rect.Left + (rect.Width() - glyph.cx) / 2,
                 rect.Top + (rect.Height() - glyph.cy) / 2};
  TPoint textAt{rect.Left + (rect.Width() - size.cx) / 2, rect.Top + (rect.Height() - size.cy) / 2};
  if (upright) {
    const int top = rect.Top + (rect.Height() - glyph.cy - gap - size.cy) / 2;
    glyphAt.Y = glyphFirst ? top : top + size.cy + gap;
    textAt.Y = glyphFirst ? top + glyph.cy + gap : top;
  } else {
    const int left = rect.Left + (rect.Width() - glyph.cx - gap - size.cx) / 2;
    glyphAt.X = glyphFirst ? left : left + size.cx + gap;
    textAt.X = glyphFirst ? left + glyph.cx + gap : left;
  }
  PaintGlyph(dc, Bounds(glyphAt.X, glyphAt.Y, glyph.cx, glyph.cy));
  text = Bounds(textAt.X, textAt.Y, size.cx, size.cy);
  DrawText(dc, caption, text, format);
}
