#include <gtest/gtest.h>

#include "DrawnPicture.h"
#include "cxGraphics.h"
#include "PictureFiles.h"
#include "ReferencePicture.h"

namespace {

// Every fill, frame and pattern of the canvas, side by side.
PixelImage DrawFills() {
  DrawnPicture picture(420, 120);
  TcxCanvas* canvas = picture.canvas.get();
  canvas->FillRectWithColor({0, 0, 420, 120}, clBtnFace);
  int x = 10;
  const auto next = [&] { return Bounds(std::exchange(x, x + 50), 10, 40, 40); };

  for (bool sunken : {false, true})
    for (bool outer : {false, true}) canvas->Draw3DEdge(next(), sunken, outer);
  canvas->FillBorderStrips(next(), clHighlight, 2, {bLeft, bBottom});
  canvas->DrawNestedFocusFrames(next(), 3);

  DrawnPicture tile(8, 8);
  tile.canvas->FillRectWithColor({0, 0, 4, 4}, clSkyBlue);
  TcxViewParameters params;
  params.Bitmap = tile.bitmap.get();
  canvas->FillRectWithBorders(next(), params, cxBordersAll, clGray);
  const TRect inverted = next();
  canvas->FillRectWithColor(inverted, clSkyBlue);
  canvas->InvertArea({inverted.Left + 10, 20, inverted.Right - 10, 40});

  x = 10;
  const auto below = [&] { return Bounds(std::exchange(x, x + 50), 65, 40, 40); };
  canvas->FillAndFrameRegion(TcxRegion::RoundRect(below(), 12, 12).Handle(), clWhite, clHighlight);
  DrawStripedBox(canvas, below(), sbGreen);
  DrawStripedBox(canvas, below(), sbRed);
  HatchDCArea(canvas->CanvasHandle(), below(), {clBtnFace, 170, clBlack, 20, 2});
  HatchDCArea(canvas->CanvasHandle(), below(), {clSkyBlue, 255, clHighlight, 128, 8});
  canvas->CanvasPen()->SetColor(clRed);
  canvas->SetBrushColor(clYellow);
  const TRect r = below();
  const TPoint arrow[] = {{r.Left, r.Top}, {r.Right, r.Top}, {r.Left + 20, r.Top + 20}};
  canvas->DrawPolygon(arrow);
  return picture.bitmap->Image();
}

TEST(FillSheetTest, LooksAsItDid) {
  EXPECT_TRUE(MatchesPicture(DrawFills(), "ui/foundation/fills.png"));
}

}  // namespace
