#pragma once

#include "GdiObjects.h"

enum EdgeKind : unsigned {
  BDR_RAISEDOUTER = 1,
  BDR_SUNKENOUTER = 2,
  BDR_RAISEDINNER = 4,
  BDR_SUNKENINNER = 8,
  EDGE_RAISED = BDR_RAISEDOUTER | BDR_RAISEDINNER,
  EDGE_SUNKEN = BDR_SUNKENOUTER | BDR_SUNKENINNER,
  EDGE_ETCHED = BDR_SUNKENOUTER | BDR_RAISEDINNER,
  EDGE_BUMP = BDR_RAISEDOUTER | BDR_SUNKENINNER,
};
enum EdgeFlag : unsigned {
  BF_LEFT = 1,
  BF_TOP = 2,
  BF_RIGHT = 4,
  BF_BOTTOM = 8,
  BF_RECT = 0x0F,
  BF_MIDDLE = 0x0800,  // fills the inside
  BF_SOFT = 0x1000,
  BF_ADJUST = 0x2000,  // shrinks the caller's rectangle to the inside
  BF_FLAT = 0x4000,
  BF_MONO = 0x8000,
};

// One pixel for the outer and one for the inner part of the edge.
bool DrawEdge(HDC dc, TRect& rect, unsigned edge, unsigned flags);
// A dotted frame; drawn twice it is gone. Its dots invert the context's text and background colour.
bool DrawFocusRect(HDC dc, const TRect& rect);
