#pragma once

#include "TabTypes.h"

// A rectangle beside the page, seen as if it lay above it: x runs along the row, y from the outer
// edge to the page. So each shape is drawn once for all four sides.
class SideView {
 public:
  // Backwards, x begins at the other end.
  SideView(const TRect& bounds, TcxTabPosition side, bool isBackwards = false)
      : bounds_(bounds), side_(side), isBackwards_(isBackwards) {}

  bool IsVertical() const { return side_ == tpLeft || side_ == tpRight; }
  int Length() const { return IsVertical() ? bounds_.Height() : bounds_.Width(); }
  int Thickness() const { return IsVertical() ? bounds_.Width() : bounds_.Height(); }

  TRect Rect(TRect r) const {
    if (isBackwards_) r = {Length() - r.Right, r.Top, Length() - r.Left, r.Bottom};
    switch (side_) {
      case tpTop:
        return {bounds_.Left + r.Left, bounds_.Top + r.Top, bounds_.Left + r.Right,
                bounds_.Top + r.Bottom};
      case tpBottom:
        return {bounds_.Left + r.Left, bounds_.Bottom - r.Bottom, bounds_.Left + r.Right,
                bounds_.Bottom - r.Top};
      case tpLeft:
        return {bounds_.Left + r.Top, bounds_.Top + r.Left, bounds_.Left + r.Bottom,
                bounds_.Top + r.Right};
      default:
        return {bounds_.Right - r.Bottom, bounds_.Top + r.Left, bounds_.Right - r.Top,
                bounds_.Top + r.Right};
    }
  }
  // Of a pixel.
  TPoint Point(TPoint p) const {
    const TRect pixel = Rect({p.X, p.Y, p.X + 1, p.Y + 1});
    return {pixel.Left, pixel.Top};
  }
  // Whether light from the top left falls on an edge.
  bool IsOuterEdgeLit() const { return side_ == tpTop || side_ == tpLeft; }

 private:
  TRect bounds_;
  TcxTabPosition side_;
  bool isBackwards_;
};

// Margins that are stated for tabs on top.
constexpr TRect TurnedMargins(const TRect& m, TcxTabPosition side) {
  switch (side) {
    case tpTop:
      return m;
    case tpBottom:
      return {m.Left, m.Bottom, m.Right, m.Top};
    case tpLeft:
      return {m.Top, m.Left, m.Bottom, m.Right};
    default:
      return {m.Bottom, m.Left, m.Top, m.Right};
  }
}
