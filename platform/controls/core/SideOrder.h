#pragma once

#include "ControlTypes.h"

// Who lies at a side of his parent follows no anchors. His anchor room holds instead {kAtSide, how
// many lie between him and the edge}: so he finds his place again when he was hidden, and in a
// window that is too low for all.
inline constexpr int kAtSide = -1;

// Of an anchor room: the parent has no real size yet.
inline bool WaitsForRoom(TSize room) {
  return room.cx == 0 || (room.cy == 0 && room.cx != kAtSide);
}

// What tells his place there: another size alone is no other one.
inline int SideEdge(TAlign side, const TRect& bounds) {
  switch (side) {
    case alTop:
      return bounds.Top;
    case alBottom:
      return bounds.Bottom;
    case alLeft:
      return bounds.Left;
    case alRight:
      return bounds.Right;
    default:
      return 0;
  }
}
