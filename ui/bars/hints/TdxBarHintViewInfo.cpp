#include "TdxBarHintViewInfo.h"

#include "DrawText.h"
#include "TFont.h"
#include "TdxBarHintWindow.h"
#include "TdxBarPainter.h"
#include "WindowRoutines.h"

void TdxBarHintViewInfo::InitializeWindow(TdxBarHintWindow* window) {
  window_ = window;
}

void TdxBarHintViewInfo::Calculate(TcxCanvas*) {
  const int most = GetDesktopWorkArea(GetMouseCursorPosition()).Width();
  if (!text_.empty()) PutBounds(window_->CalcHintRect(most, text_, nullptr));
}

void TdxBarHintViewInfo::Paint(TcxCanvas*) {
  window_->PaintPlainHint();
}

// --- In the colours of screen tips ---

namespace {
constexpr int kPaddingX = 5;
constexpr int kPaddingY = 6;
}  // namespace

void TdxBarLikeHintScreenTipViewInfo::Calculate(TcxCanvas* canvas) {
  if (Text().empty()) return;
  TRect text{0, 0, GetDesktopWorkArea(GetMouseCursorPosition()).Width(), 0};
  DrawText(canvas->CanvasHandle(), Text(), text, DT_CALCRECT | DT_WORDBREAK | DT_NOPREFIX);
  PutBounds({0, 0, text.Width() + 2 * kPaddingX, text.Height() + 2 * kPaddingY});
}

void TdxBarLikeHintScreenTipViewInfo::Paint(TcxCanvas* canvas) {
  if (!painter_) return;
  painter_->DrawScreenTipBackground(canvas, Bounds());
  if (const TColor color = painter_->GetScreenTipTitleTextColor(); color != clDefault)
    canvas->CanvasFont()->SetColor(color);
  TRect text = Bounds();
  InflateRect(text, -kPaddingX, -kPaddingY);
  canvas->Canvas()->Brush()->SetStyle(bsClear);
  DrawText(canvas->CanvasHandle(), Text(), text, DT_WORDBREAK | DT_NOPREFIX | DT_NOCLIP);
}
