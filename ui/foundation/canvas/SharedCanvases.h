#pragma once

#include "Guards.h"
#include "TcxCanvas.h"

// A canvas for measuring texts without a window.
class TcxScreenCanvas : public TcxCanvas {
  CLASS(TcxScreenCanvas, TcxCanvas)
 public:
  void Create() override;

 protected:
  void Destroy() override;
};

// A canvas that draws wherever it is told to.
class TcxPaintCanvas : public TcxCanvas {
  CLASS(TcxPaintCanvas, TcxCanvas)
 public:
  // They nest. The context gets back its state, the canvas its font, brush and pen.
  void PushDC(HDC dc);
  void PushCanvas(TCanvas* canvas);
  void PopCanvas();

 private:
  struct Former {
    TCanvas* canvas;
    Owned<TCanvas> made;  // for a context
    int savedDC;
  };
  std::vector<Former> former_;
};

// One of each for everybody, made at the first call; nil once the unit has stopped.
TcxScreenCanvas* ScreenCanvasInstance();
TcxPaintCanvas* PaintCanvasInstance();
void StartSharedCanvases();
void StopSharedCanvases();

// Lets `draw(canvas)` draw on a context.
template <class Draw>
void DrawOn(HDC dc, Draw draw) {
  TcxPaintCanvas* canvas = PaintCanvasInstance();
  canvas->PushDC(dc);
  const ScopeExit drawn([canvas] { canvas->PopCanvas(); });
  draw(canvas);
}
