#pragma once

#include <span>
#include <vector>

#include "CanvasText.h"
#include "EnumNames.h"
#include "ObjectLink.h"
#include "Set.h"
#include "TCanvas.h"
#include "TcxRegion.h"
#include "TcxViewParameters.h"
#include "TurnPixels.h"

NAMED_ENUM(TcxBorder, bLeft, bTop, bRight, bBottom)
using TcxBorders = Set<TcxBorder>;
constexpr TcxBorders cxBordersAll{bLeft, bTop, bRight, bBottom};

// What the whole library draws with: a platform canvas with stacks for its state, clipping that
// stays in place when the origin moves, and the library's own text layout and fills.
class TcxCanvas : public TObject {
  CLASS(TcxCanvas, TObject)
 public:
  using TObject::Create;
  virtual void Create(TCanvas* canvas) { canvas_ = canvas; }

  TCanvas* Canvas() const { return canvas_; }
  HDC CanvasHandle() const { return canvas_->Handle(); }
  TBrush* CanvasBrush() const { return canvas_->Brush(); }
  void SetCanvasBrush(TBrush* value) { canvas_->SetBrush(value); }
  TFont* CanvasFont() const { return canvas_->Font(); }
  void SetCanvasFont(TFont* value) { canvas_->SetFont(value); }
  TPen* CanvasPen() const { return canvas_->Pen(); }
  std::uint32_t CopyMode() const { return canvas_->CopyMode(); }
  void SetCopyMode(std::uint32_t value) { canvas_->SetCopyMode(value); }
  void SetBrushColor(TColor value) { CanvasBrush()->SetColor(value); }

  // The bitmap does not take part in either.
  void ReadViewParams(TcxViewParameters& params) const;
  void ApplyViewParams(const TcxViewParameters& params);

  // Where the logical point (0, 0) lies on the device.
  TPoint DCOrigin() const;
  TPoint DCWindowOrigin() const { return GetWindowOrgEx(CanvasHandle()); }
  void SetDCWindowOrigin(TPoint value) { SetWindowOrgEx(CanvasHandle(), value); }
  TPoint DCViewportOrigin() const { return GetViewportOrgEx(CanvasHandle()); }
  void SetDCViewportOrigin(TPoint value) { SetViewportOrgEx(CanvasHandle(), value); }

  // Stacks; a pop too many does nothing. Code that pushes and pops in one place uses the guards
  // below. While a state is saved the platform canvas keeps its device context.
  void PushSavedDC();
  void PopSavedDC();
  void PushState();  // also font, brush and pen
  void PopState();
  void PushClipRegion();
  void PopClipRegion();

  // Regions are in logical coordinates, or, without `considerOrigin`, in those of the device.
  // Without a clip region that is a rectangle larger than any screen.
  TcxRegion CurrentClipRegion(bool considerOrigin = true) const;
  void SetClipRegion(const TcxRegion& region, TcxRegionOperation operation,
                     bool considerOrigin = true);
  void ExcludeRectFromClip(const TRect& rect);
  void IntersectClipWithRect(const TRect& rect);
  bool IsRectVisible(const TRect& rect) const;
  void BeginPath();
  void EndPath();
  TcxRegion PathToRegion(bool considerOrigin = true);

  TSize MeasureTextSize(std::string_view text) const { return canvas_->TextExtent(text); }
  int WidthOfText(std::string_view text) const { return MeasureTextSize(text).cx; }
  int HeightOfText(std::string_view text) const { return MeasureTextSize(text).cy; }
  int FontLineHeight(TFont* font);  // selects the font
  void SetFontAngle(int degrees);

  // `flags` are those of CanvasText.h. A disabled text is drawn engraved.
  void DrawTextInRect(std::string_view text, const TRect& rect, unsigned flags,
                      bool enabled = true);
  void DrawTextRotated(std::string_view text, TRect rect, unsigned flags, bool enabled,
                       TcxRotation rotation);
  // Makes the rectangle as large as the text and aligns it inside the former one.
  void CalculateTextRect(std::string_view text, TRect& rect, unsigned flags) const;
  // Moves the top so that a text of several lines stands at the bottom (ctBottom) or in the middle.
  void PlaceTextBlockVertically(TRect& rect, std::string_view text, unsigned flags,
                                bool enabled) const;

  // clNone draws nothing and clDefault takes the brush as it is. With `exclude`, what was filled
  // leaves the clip region.
  void FillRectWithColor(const TRect& rect, TColor color);
  // Tiles lie side by side from the canvas's origin on, so that neighbouring fills fit together.
  void FillOrTileRect(const TRect& rect, TBitmap* bitmap = nullptr, bool exclude = false);
  void FillBorderStrips(const TRect& rect, TColor color, int width = 1,
                        TcxBorders borders = cxBordersAll, bool exclude = false);
  void FillRectWithBorders(const TRect& rect, const TcxViewParameters& params, TcxBorders borders,
                           TColor borderColor, int borderWidth = 1, bool exclude = false);
  void DrawTwoColorBorders(const TRect& rect, TColor leftTop, TColor rightBottom,
                           TcxBorders borders = cxBordersAll, int width = 1);
  void Draw3DEdge(const TRect& rect, bool sunken, bool outer, TcxBorders borders = cxBordersAll);
  void DrawFocusFrame(const TRect& rect);
  void DrawNestedFocusFrames(TRect rect, int count);
  void InvertArea(const TRect& rect);
  void FillRegion(HRGN region, TColor color);
  void FrameRegion(HRGN region, TColor color, int width = 1, int height = 1);
  void FillAndFrameRegion(HRGN region, TColor fillColor, TColor frameColor, int frameWidth = 1,
                          int frameHeight = 1);

  void CopyRectFrom(const TRect& to, TCanvas* canvas, const TRect& from) {
    canvas_->CopyRect(to, canvas, from);
  }
  void DrawGraphic(int x, int y, TGraphic* graphic) { canvas_->Draw(x, y, graphic); }
  void MovePenTo(int x, int y) { canvas_->MoveTo(x, y); }
  void DrawLineTo(int x, int y) { canvas_->LineTo(x, y); }
  void DrawPolygon(std::span<const TPoint> points) { canvas_->Polygon(points); }
  void DrawPolyline(std::span<const TPoint> points) { canvas_->Polyline(points); }
  void SetPixelColor(int x, int y, TColor color) { canvas_->SetPixels(x, y, color); }

 protected:
  void SetCanvas(TCanvas* value) { canvas_ = value; }

 private:
  struct SavedDC {
    HDC dc;
    int index;
  };
  struct SavedObjects {
    Owned<TFont> font;
    Owned<TBrush> brush;
    Owned<TPen> pen;
  };
  struct SavedClip {
    bool isSet;
    TcxRegion region;
  };
  bool ReadClip(TcxRegion& region) const;
  void DrawLine(std::string_view text, TRect rect, TSize size, unsigned flags, bool enabled);

  TCanvas* canvas_ = nullptr;
  std::vector<SavedDC> savedDCs_;
  std::vector<SavedObjects> savedObjects_;
  std::vector<SavedClip> savedClips_;
};

// A text of one or more lines in DrawText's format, turned into the rectangle.
int DrawRotatedText(TcxCanvas* canvas, std::string_view text, const TRect& rect, unsigned format,
                    TColor color, TcxRotation rotation);

// Gives a canvas the font, brush and pen that are selected into a device context.
void CopyDCObjectsToCanvas(TCanvas* canvas, HDC dc);

// Pushes a canvas's state and pops it when the scope ends. A handler may free the control in
// between, and with it either canvas.
template <void (TcxCanvas::*Push)(), void (TcxCanvas::*Pop)()>
class [[nodiscard]] ScopedOnCanvas {
 public:
  explicit ScopedOnCanvas(TcxCanvas* canvas) : canvas_(canvas), platform_(canvas->Canvas()) {
    (canvas->*Push)();
  }
  ~ScopedOnCanvas() {
    if (canvas_ && platform_) (canvas_.Get()->*Pop)();
  }
  ScopedOnCanvas(const ScopedOnCanvas&) = delete;
  ScopedOnCanvas& operator=(const ScopedOnCanvas&) = delete;

 private:
  const ObjectLink<TcxCanvas> canvas_;
  const ObjectLink<TCanvas> platform_;
};
using ScopedDC = ScopedOnCanvas<&TcxCanvas::PushSavedDC, &TcxCanvas::PopSavedDC>;
using ScopedState = ScopedOnCanvas<&TcxCanvas::PushState, &TcxCanvas::PopState>;
using ScopedClip = ScopedOnCanvas<&TcxCanvas::PushClipRegion, &TcxCanvas::PopClipRegion>;
