#include "TcxRadioButton.h"

#include <algorithm>

#include "CaptionFocus.h"
#include "Guards.h"
#include "LooksEnabled.h"
#include "PaintUnderControl.h"
#include "PopupMenus.h"
#include "Published.h"
#include "SharedCanvases.h"
#include "Store.h"
#include "TPopupMenu.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "ThemeMeasures.h"
#include "cxGeometry.h"

std::span<const Published> TcxRadioButton::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(LookAndFeel),
      PROPERTY(ParentBackground).Default(true),
      PROPERTY(PopupMenu),
      PROPERTY(Transparent).Default(false),
  };
  return items;
}

void TcxRadioButton::Create(TComponent* owner) {
  lookAndFeel_ = New<TcxLookAndFeel>(&TcxLookAndFeel::CreateOwned, this);
  lookAndFeel_->OnChanged = TcxLookAndFeelEvent::Of<&TcxRadioButton::LookChanged>(this);
  Inherited::Create(owner);
  SetControlStyle(ControlStyle() + TControlStyle{csDoubleClicks});
  SetParentBackground(true);
}

void TcxRadioButton::FreeParts() {
  Free(lookAndFeel_);
}

void TcxRadioButton::SetTransparent(bool value) {
  if (Store(transparent_, value)) Invalidate();
}

// --- Menu ---

void TcxRadioButton::DoContextPopup(TPoint mousePos, bool& handled) {
  Inherited::DoContextPopup(mousePos, handled);
  if (handled || IsDying()) return;
  const TPoint place = PopupMenuPlace(this, mousePos);
  handled = ShowPopupMenu(this, PopupMenu(), place.X, place.Y);
}

void TcxRadioButton::Dispatch(TMessage& message) {
  const bool isKey = message.Msg == CN_KEYDOWN || message.Msg == CN_SYSKEYDOWN;
  if (isKey && CheckPopupMenuShortCut(this, PopupMenu(), message)) {
    message.Result = 1;
    return;
  }
  Inherited::Dispatch(message);
  if (IsDying()) return;
  // One that is held looks lit, also when the mouse has left it.
  if (message.Msg == WM_CAPTURECHANGED) Invalidate();
  if (message.Msg == WM_WINDOWPOSCHANGED && ParentShowsThrough()) Invalidate();
}

// --- Look ---

bool TcxRadioButton::UsesNativeStyle() const {
  return lookAndFeel_->NativeStyle() && ThemeAvailable(tcButton);
}

bool TcxRadioButton::UsesThemedParentBackground() const {
  return UsesNativeStyle() && ParentBackground() && !IsInplace() && !transparent_;
}

TRect TcxRadioButton::GetGlyphRect() const {
  const TSize size = lookAndFeel_->GetPainterForThemedObject(tcButton)->RadioButtonGlyphSize();
  // The theme's mark stands at the very edge, as other controls do.
  const int air = UsesNativeStyle() && !IsInplace() ? ThemeMeasures::kMarkInset : 0;
  const int indent = UsesNativeStyle() || IsInplace() ? -air : 1;
  const int left = Alignment() == taRightJustify ? indent : Width() + air - size.cx;
  return MakeRectFromBounds(left, (Height() - size.cy) / 2, size.cx, size.cy);
}

TRect TcxRadioButton::GetCaptionRect() const {
  const bool isNative = UsesNativeStyle();
  const bool isBehind = Alignment() == taRightJustify;
  const TRect glyph = GetGlyphRect();
  const TRect rect{isBehind ? glyph.Right : 0, 0, isBehind ? Width() : glyph.Left, Height()};
  if (isNative) {
    constexpr int gap = ThemeMeasures::kMarkGap, focus = ThemeMeasures::kCaptionFocus;
    const int end = IsInplace() ? 0 : focus;
    return RectInsideMargins(rect, isBehind ? TRect{gap, 0, end, 0} : TRect{end, 0, gap, 0});
  }
  if (IsInplace()) return RectInsideMargins(rect, {5, 0, 1, 0});
  if (isBehind) return RectInsideMargins(rect, {5, -1, WordWrap() ? 2 : 0, 0});
  return RectInsideMargins(rect, {2, -1, WordWrap() ? 6 : 1, 0});
}

void TcxRadioButton::PaintButton(HDC dc, const TRect&, TOwnerDrawState state) {
  DrawOn(dc, [&](TcxCanvas* canvas) {
    FillBackground(canvas);
    if (IsDying()) return;
    DrawGlyph(canvas, state);
    DrawCaption(canvas, state.Has(odFocused));
  });
}

void TcxRadioButton::FillBackground(TcxCanvas* canvas) {
  const TRect bounds{0, 0, Width(), Height()};
  if (ShowsParentImage())
    PaintParentUnderControl(this, canvas, bounds);
  else if (UsesThemedParentBackground())
    cxDrawThemeParentBackground(this, canvas, bounds);
  else
    canvas->FillRectWithColor(bounds, Color());
}

void TcxRadioButton::DrawGlyph(TcxCanvas* canvas, TOwnerDrawState state) {
  const TcxButtonState look = state.Has(odDisabled)       ? cxbsDisabled
                              : IsIn(csDesigning)         ? cxbsNormal
                              : state.Has(odSelected)     ? cxbsPressed
                              : IsHot() || MouseCapture() ? cxbsHot
                                                          : cxbsNormal;
  const TRect glyph = GetGlyphRect();
  lookAndFeel_->GetPainterForThemedObject(tcButton)->PaintRadioButton(
      canvas, glyph.Left, glyph.Top, look, Checked(), state.Has(odFocused), IsIn(csDesigning),
      ParentShowsThrough() ? TColor{clDefault} : Color());
}

void TcxRadioButton::DrawCaption(TcxCanvas* canvas, bool focused) {
  if (Caption().empty()) return;
  const ScopedState state(canvas);
  canvas->SetCanvasFont(GetCaptionFont());
  const bool isEnabled = LooksEnabled(this);
  const TColor own = canvas->CanvasFont()->Color() != clWindowText
                         ? TColor{clDefault}
                         : lookAndFeel_->GetPainter()->DefaultEditorTextColorByState(
                               isEnabled ? esNormal : esDisabled);
  if (own != clDefault)
    canvas->CanvasFont()->SetColor(own);
  else if (!isEnabled)
    canvas->CanvasFont()->SetColor(clBtnShadow);
  const unsigned flags = ctLeft | ctVCenter | ctShowPrefix |
                         (WordWrap() ? ctWordBreak | ctNoClip : ctSingleLine | ctEndEllipsis);
  const TRect rect = GetCaptionRect();
  canvas->CanvasBrush()->SetStyle(bsClear);
  canvas->DrawTextInRect(Caption(), rect, flags,
                         isEnabled || own != clDefault || UsesNativeStyle());
  if (!focused) return;
  TRect text = rect;
  canvas->CalculateTextRect(Caption(), text, flags);
  const TRect bounds{0, 0, Width(), Height()};
  IntersectRect(text, RectInflatedBySides(text, 1, 1, 1, 2), bounds);
  PaintCaptionFocus(canvas, text, bounds, UsesNativeStyle());
}
