#pragma once

#include "TcxContainerStyle.h"
#include "TcxContainerViewInfo.h"

// What follows from a container's state and styles. Editor cells of a grid, which have no
// container, ask here too.

struct TcxContainerSituation {
  bool enabled = true;
  bool designing = false;
  bool focused = false;
  bool hot = false;  // the mouse is where it counts
};
TcxContainerState ContainerStateOf(const TcxContainerSituation& situation);
TcxHotTrackState HotTrackStateOf(const TcxContainerStyle* active, TcxContainerState state);

// The native look keeps the normal style's border in every state.
TcxContainerBorderStyle GetShownBorderStyle(const TcxContainerStyle* normal,
                                            const TcxContainerStyle* active, bool isNative);
// A width for each side.
TRect GetContainerBorderExtent(const TcxContainerStyle* normal, const TcxContainerStyle* active,
                               TcxContainerBorderStyle shownStyle, bool isNative, bool hasShadow);

// Skin: nil for none.
TColor GetContainerBorderColor(const TcxContainerStyle* active, TcxPainterClass skin,
                               TcxContainerState state, bool isDesigning);
// By the view info's state and theme part.
TColor GetContainerBackgroundColor(const TcxContainerStyle* active,
                                   const TcxContainerViewInfo& info);
