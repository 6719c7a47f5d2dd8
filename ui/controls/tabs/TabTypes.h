#pragma once

#include "EnumNames.h"
#include "Rect.h"
#include "Set.h"

// The side of the page on which the tabs lie.
NAMED_ENUM(TcxTabPosition, tpTop, tpBottom, tpLeft, tpRight)
NAMED_ENUM(TcxPCNavigatorPosition, npLeftTop, npLeftBottom, npRightTop, npRightBottom)
NAMED_ENUM(TcxPCOption, pcoAlwaysShowGoDialogButton, pcoCloseButton, pcoFixedTabWidthWhenRotated,
           pcoGoDialog, pcoGradient, pcoGradientClientArea, pcoNoArrows, pcoRedrawOnResize, pcoSort,
           pcoTopToBottomText, pcoUsePageColorForTab)
using TcxPCOptions = Set<TcxPCOption>;

// Numbers, which forms store. A program's own styles take others.
using TcxPCStyleID = int;
enum : TcxPCStyleID {
  pcsLookAndFeel = 0,  // the one that goes with it
  pcsTabs = 1,
  pcsButtons = 2,
  pcsFlatButtons = 3,
  pcsExtraFlat = 5,
  pcsUltraFlat = 6,
  pcsFlat = 7,
  pcsOffice11 = 8,
  pcsSlanted = 9,
  pcsNotebook = 10
};

// The buttons beside the tabs: two that scroll, a menu of all tabs, and one that closes a tab.
enum TcxPCNavigatorButton : std::uint8_t { nbTopLeft, nbBottomRight, nbGoDialog, nbClose };
using TcxPCNavigatorButtons = Set<TcxPCNavigatorButton>;
enum TcxPCNavigatorButtonState : std::uint8_t { nbsNormal, nbsPressed, nbsHot, nbsDisabled };

// The next of `count` tabs or pages that fits, from one on; -1: none.
template <class Fits>
int NextPlace(int count, int from, bool forward, bool wrap, Fits fits) {
  for (int steps = 0; steps < count; ++steps) {
    from += forward ? 1 : -1;
    if (wrap) from = (from + count) % count;
    if (from < 0 || from >= count) return -1;
    if (fits(from)) return from;
  }
  return -1;
}

// Rows of tabs are laid out level: x runs along a row, and the first row is at the top. Where the
// tabs are on the left or on the right, x and y are exchanged at the end.

// The room for the rows, as a painter sees it.
struct TcxPCTabsAreaInfo {
  TRect Bounds;     // where tabs may paint
  TRect RowBounds;  // where the rows lie
  // What the outermost rows show beyond their edge towards the page.
  int FirstRowShift = 0;
  int LastRowShift = 0;
  int RowSpacing = 0;  // between rows on both sides of the page

  int RowLength() const { return RowBounds.Width(); }
};

// Where image and caption of a tab lie, in the control's coordinates.
struct TcxPCTabContentLayout {
  TRect ImageRect;
  TRect TextRect;
  int VisibleIndex = -1;
};
