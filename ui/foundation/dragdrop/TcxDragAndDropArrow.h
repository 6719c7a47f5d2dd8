#pragma once

#include <array>

#include "TcxDragImage.h"

// Where the arrow stands; it points at the anchor.
enum TcxDragArrowSide : std::uint8_t { dasLeft, dasTop, dasRight, dasBottom };

// Beside the anchor's left or top edge, which is first moved into the clip rectangle, if there is
// one.
TRect CalculateArrowRect(const TRect& anchor, const TRect& clip, TcxDragArrowSide side);
// `offset` makes it wider on the right and at the bottom, as regions need it.
std::array<TPoint, 7> GetArrowPolygon(const TRect& rect, TcxDragArrowSide side, int offset);
void DrawArrowPolygon(TcxCanvas* canvas, const TRect& rect, TcxDragArrowSide side);

// A small arrow that points at the line where what is dragged will go.
class TcxDragAndDropArrow : public TcxDragImage {
  CLASS(TcxDragAndDropArrow, TcxDragImage)
 public:
  // Without transparency the window itself has the arrow's shape.
  virtual void CreateArrow(bool useTransparency);

  // The rectangles are in the site's client area, or on the screen.
  void ShowAtRect(TWinControl* site, const TRect& anchor, TcxDragArrowSide side, const TRect& clip);
  void PlaceAt(TPoint origin, const TRect& anchor, TcxDragArrowSide side, const TRect& clip);

 protected:
  virtual TColor GetTransparentColor() { return static_cast<TColor>(0xFF00FF); }

 private:
  void PaintArrow(TcxDragArrowSide side);
};
