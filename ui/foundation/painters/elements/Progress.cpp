#include "PainterDrawing.h"
#include "TcxBitmap.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "cxGeometry.h"

namespace {

void OutputText(TcxCanvas* canvas, const ProgressTextArgs& args, const TRect& bounds,
                TColor color) {
  canvas->CanvasFont()->SetColor(color);
  const ClearBrush clear(canvas);
  canvas->Canvas()->TextOut(args.isVertical ? bounds.Right : bounds.Left, bounds.Top, args.text);
}

// The pixels under the letters.
void InvertUnderText(TcxCanvas* canvas, const ProgressTextArgs& args) {
  const TRect& to = args.textBounds;
  const auto letters = MakeOwned<TcxBitmap>(to.Width(), to.Height());
  const TRect all = letters->FullRect();
  letters->CxCanvas()->FillRectWithColor(all, clBlack);
  letters->CxCanvas()->SetCanvasFont(canvas->CanvasFont());
  OutputText(letters->CxCanvas(), args, all, clWhite);
  BitBlt(canvas->CanvasHandle(), to.Left, to.Top, to.Width(), to.Height(),
         letters->Canvas()->Handle(), 0, 0, SRCINVERT);
}

}  // namespace

void TcxCustomLookAndFeelPainter::PaintProgressIndicator(TcxCanvas* canvas, const TRect& bounds,
                                                         bool transparent,
                                                         const TcxViewParameters& params,
                                                         const TRect& done) {
  canvas->FillBorderStrips(bounds, clGray);
  if (!transparent) FillWithParams(canvas, RectInflatedBy(bounds, -1, -1), params);
  canvas->FillRectWithColor(done, clNavy);
}

void TcxCustomLookAndFeelPainter::PaintProgressBarChunk(TcxCanvas* canvas, const TRect& bounds,
                                                        bool) {
  canvas->FillRectWithColor(bounds, clHighlight);
}

void TcxCustomLookAndFeelPainter::PaintProgressBarText(TcxCanvas* canvas,
                                                       const ProgressTextArgs& args) {
  if (args.text.empty() || args.textBounds.IsEmpty()) return;
  const ScopedState state(canvas);
  if (args.isVertical) canvas->SetFontAngle(270);
  if (args.isSolid)
    return OutputText(canvas, args, args.textBounds,
                      args.color == clDefault ? ProgressBarTextColor() : args.color);
  if (ProgressBarTextColorByPart(true) == clDefault) return InvertUnderText(canvas, args);

  for (const bool overBar : {false, true}) {
    const ScopedClip clip(canvas);
    overBar ? canvas->IntersectClipWithRect(args.bar) : canvas->ExcludeRectFromClip(args.bar);
    OutputText(canvas, args, args.textBounds, ProgressBarTextColorByPart(overBar));
  }
}
