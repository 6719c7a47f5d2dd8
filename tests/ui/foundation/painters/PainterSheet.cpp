#include "PainterSheet.h"

#include "TcxBitmap.h"

void DrawCaption(TcxCanvas* canvas, int x, int y, std::string_view text) {
  canvas->CanvasFont()->SetColor(clGrayText);
  canvas->CanvasBrush()->SetStyle(bsClear);
  canvas->Canvas()->TextOut(x, y, text);
  canvas->CanvasFont()->SetColor(clWindowText);
}

PixelImage DrawPainterSheet(PainterClass painter) {
  const auto sheet = MakeOwned<TcxBitmap>(1000, 672);
  TcxCanvas* canvas = sheet->CxCanvas();
  canvas->FillRectWithColor(sheet->FullRect(), clBtnFace);
  DrawStates(canvas, painter, {12, 10});
  DrawScenes(canvas, painter, {590, 10});
  return sheet->Image();
}
