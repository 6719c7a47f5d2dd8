#include "Edges.h"

#include "DrawScope.h"
#include "SystemColors.h"

namespace {

struct EdgeColors {
  int topLeft;
  int bottomRight;
};

EdgeColors OuterColors(unsigned edge, unsigned flags) {
  if (flags & BF_MONO) return {COLOR_WINDOWFRAME, COLOR_WINDOWFRAME};
  if (flags & BF_FLAT) return {COLOR_BTNSHADOW, COLOR_BTNSHADOW};
  if (edge & BDR_SUNKENOUTER)
    return {flags & BF_SOFT ? COLOR_3DDKSHADOW : COLOR_BTNSHADOW, COLOR_ACTIVEBORDER};
  return {flags & BF_SOFT ? COLOR_BTNHIGHLIGHT : COLOR_3DLIGHT, COLOR_3DDKSHADOW};
}

EdgeColors InnerColors(unsigned edge, unsigned flags) {
  if (flags & BF_MONO) return {COLOR_WINDOW, COLOR_WINDOW};
  if (flags & BF_FLAT) return {COLOR_BTNFACE, COLOR_BTNFACE};
  if (edge & BDR_SUNKENINNER)
    return {flags & BF_SOFT ? COLOR_BTNSHADOW : COLOR_3DDKSHADOW, COLOR_3DLIGHT};
  return {flags & BF_SOFT ? COLOR_3DLIGHT : COLOR_BTNHIGHLIGHT, COLOR_BTNSHADOW};
}

class EdgePainter {
 public:
  EdgePainter(DeviceContext& dc, unsigned flags) : dc_(dc), scope_(dc), flags_(flags) {}

  // Draws one pixel along the sides that are asked for and moves the rectangle in by it.
  void Ring(TRect& r, const EdgeColors& colors) {
    const TRect whole = r;
    if (flags_ & BF_LEFT) Fill({whole.Left, whole.Top, ++r.Left, whole.Bottom}, colors.topLeft);
    if (flags_ & BF_TOP) Fill({whole.Left, whole.Top, whole.Right, ++r.Top}, colors.topLeft);
    if (flags_ & BF_RIGHT)
      Fill({--r.Right, whole.Top, whole.Right, whole.Bottom}, colors.bottomRight);
    if (flags_ & BF_BOTTOM)
      Fill({whole.Left, --r.Bottom, whole.Right, whole.Bottom}, colors.bottomRight);
  }
  void Fill(const TRect& rect, int color) {
    scope_.Rect(dc_.ToTarget(rect), Ink(ToPixel(GetSysColor(color))), kCopyPen);
  }

 private:
  DeviceContext& dc_;
  DrawScope scope_;
  unsigned flags_;
};

}  // namespace

bool DrawEdge(HDC handle, TRect& rect, unsigned edge, unsigned flags) {
  DeviceContext* dc = FindDC(handle);
  if (!dc) return false;
  TRect inside = rect;
  EdgePainter painter(*dc, flags);
  if (edge & (BDR_RAISEDOUTER | BDR_SUNKENOUTER)) painter.Ring(inside, OuterColors(edge, flags));
  if (edge & (BDR_RAISEDINNER | BDR_SUNKENINNER)) painter.Ring(inside, InnerColors(edge, flags));
  if (flags & BF_MIDDLE) painter.Fill(inside, flags & BF_MONO ? COLOR_WINDOW : COLOR_BTNFACE);
  if (flags & BF_ADJUST) rect = inside;
  return true;
}

bool DrawFocusRect(HDC handle, const TRect& rect) {
  DeviceContext* dc = FindDC(handle);
  if (!dc) return false;
  const TRect r = dc->ToTarget(rect);
  if (r.IsEmpty()) return true;
  DrawScope scope(*dc);
  if (!scope) return true;
  const TruthTable invert = TruthTable::OfMode(R2_XORPEN);
  const auto dot = [&](int x, int y) {
    const bool odd = (x - dc->origin.X + y - dc->origin.Y) & 1;
    scope.Plot(x, y, odd ? dc->state.textColor : dc->state.backColor, invert);
  };
  for (int x = r.Left; x < r.Right; ++x) {
    dot(x, r.Top);
    if (r.Height() > 1) dot(x, r.Bottom - 1);
  }
  for (int y = r.Top + 1; y < r.Bottom - 1; ++y) {
    dot(r.Left, y);
    if (r.Width() > 1) dot(r.Right - 1, y);
  }
  return true;
}
