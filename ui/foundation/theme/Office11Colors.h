#pragma once

#include <array>

#include "GdiObjects.h"
#include "TColor.h"

class TBitmap;

// The colours of the Office11 look. They follow the theme's colour scheme (blue, olive, silver) or,
// without one that is known, the system colours. Entries without a name here only feed others.
enum Office11Color : std::uint8_t {
  ocDock1 = 0,  // the two ends of a gradient
  ocDock2 = 1,
  ocToolbar1 = 2,
  ocToolbar2 = 3,
  ocMark1 = 4,  // the mark at a toolbar's end: normal, hot, pressed
  ocMark2 = 7,
  ocBarShadow = 10,
  ocBarCorner = 11,
  ocMarkBorder = 12,  // the same three states
  ocMarkShadow = 15,
  ocGripDot = 18,
  ocGripDotShadow = 19,
  ocSeparatorDark = 20,
  ocSeparatorLight = 21,
  ocMarkArrow = 22,
  ocMarkArrowShadow = 23,
  ocFloatingBorder1 = 24,
  ocFloatingBorder2 = 25,
  ocCaptionText = 28,
  ocCaptionGlyphHot = 29,
  ocCaptionGlyphDown = 30,
  ocMenu = 31,
  ocMenuBand1 = 34,
  ocMenuBand2 = 35,
  ocMenuBandDark1 = 36,
  ocMenuBandDark2 = 37,
  ocMenuBorder = 38,
  ocSelected = 40,
  ocSelectedFrame = 41,
  ocHot1 = 42,
  ocHot2 = 43,
  ocDown1 = 44,
  ocDown2 = 45,
  ocChecked = 46,
  ocText = 51,
  ocDisabledText = 52,
  ocGroupByBox = 55,
  ocControlBorder = 57,
  ocGroup = 58,
  ocSelectedDay = 59,
  ocPanelBorder = 60,
  ocPanel = 61,
  ocGroupRow = 62,
  ocGroupRowText = 63,
};
constexpr int kOffice11ColorCount = 79;

// Resolved colours, by Office11Color.
const std::array<TColor, kOffice11ColorCount>& Office11Colors();
// Of an expand button's corners and edge.
constexpr TColor Office11ExpandButtonColors[] = {0xBFAE9E, 0x5F462E};

// 0 none, 1 blue, 2 olive, 3 silver.
int CurrentOffice11Scheme();
bool Office11SchemeActive();
// How far a toolbar's gradient has come in its middle; 100 is halfway.
int Office11BandPercent();

// The colours, brushes and bitmaps are there while somebody holds the scheme.
void AcquireOffice11Scheme();
void ReleaseOffice11Scheme();
// After a change of the theme or the system's colours.
void ReloadOffice11Scheme();

// A brush in one of the colours, to be used at once; nil while nobody holds the scheme.
HBRUSH Office11Brush(int entry);
// Nil while nobody holds the scheme.
TBitmap* Office11SubMenuExpandBitmap();
TBitmap* Office11ExpandMinusBitmap();
TBitmap* Office11ExpandPlusBitmap();
