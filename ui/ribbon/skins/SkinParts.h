#pragma once

#include <span>

#include "Rect.h"

// The parts of a ribbon skin. A part with states has one number for each, from its own on.
enum SkinPart : int {
  // Form: active, inactive.
  spCaption = 10000,
  spMaximizedCaption = 10002,
  spCaptionLeftBorder = 10004,
  spCaptionRightBorder = 10006,
  spLeftBorder = 10008,
  spRightBorder = 10010,
  spThinBottomBorder = 10012,
  spThickBottomBorder = 10014,
  spThickBottomBorderOfThinFrame = 10016,
  spToolbarLeftByButton = 10059,
  spToolbarLeft = 10061,
  spToolbarRight = 10063,
  // Caption buttons: hot, pressed, hot on an inactive form; glyphs: normal, hot, pressed, inactive.
  spCaptionButton = 10020,
  spMinimizeGlyph = 10023,
  spMaximizeGlyph = 10027,
  spRestoreGlyph = 10031,
  spCloseGlyph = 10035,
  spHelpGlyph = 10039,
  // Application button: normal, hot, pressed.
  spRibbonTopArea = 10054,
  spApplicationButton = 10067,
  // Buttons.
  spSmallButton = 10290,
  spSmallButtonMain = 10299,
  spSmallButtonDrop = 10308,
  spLargeButton = 10317,
  spLargeButtonMain = 10326,
  spLargeButtonDrop = 10335,
  spGroupCaptionButton = 10407,
  spHelpButton = 10088,
  // Menus.
  spMenuDetachBand = 10227,
  spMenuCheckBackground = 10236,
  spMenuCheckGlyph = 10245,
  spMenuGlyphColumn = 10075,
  spMenuContent = 10074,
  spMenuSeparatorHorz = 10077,
  spMenuSeparatorVert = 10078,
  spDropDownBorder = 10073,
  spMenuScrollButton = 10256,
  // Toolbars and progress.
  spToolbarDefaultGlyph = 10052,
  spProgressSolidBand = 10081,
  spProgressDiscreteBand = 10082,
  // Tabs: normal, hot, active, active and hot, chosen by keyboard.
  spTab = 10043,
  spTabSeparator = 10049,
  spContextTab = 10143,
  spContextTabSeparator = 10149,
  spContextBackground = 10150,
  // Scroll buttons: normal, hot, pressed.
  spTabScrollLeft = 10425,
  spTabScrollRight = 10434,
  spGroupsScrollLeft = 10443,
  spGroupsScrollRight = 10452,
  // Groups.
  spTabGroupsArea = 10048,
  spContextTabGroupsArea = 10148,
  spGroupBody = 10371,
  spGroupCaptionBand = 10380,
  spMarkArrow = 10389,
  spMarkArrowWithChevron = 10398,
  spCollapsedGroup = 10263,
  spCollapsedGroupImage = 10272,
  spGroupCaptionGlyph = 10416,
  // Buttons that differ by scheme.
  spDropDownArrow = 10218,
  spEditButton = 10281,
  spGroupedButton = 10344,
  spButtonGroupLeft = 10084,
  spButtonGroupRight = 10085,
  spButtonGroupSeparator = 10353,
  spButtonGroupSplitSeparator = 10362,
  // Menus that differ by scheme.
  spMenuArrowDown = 10079,
  spMenuArrowRight = 10080,
  spApplicationMenuButton = 10089,
  spApplicationMenuBorder = 10070,
  spApplicationMenuHeader = 10071,
  spApplicationMenuFooter = 10072,
  spMenuMark = 10076,
  spMenuScrollArea = 10254,
  spScrollArrow = 10086,
  spScreenTip = 10087,
  spProgressSubstrate = 10083,
  // Quick-access toolbar.
  spToolbarBelowRibbon = 10053,
  spToolbarPopup = 10058,
  spToolbarGroupButton = 10200,
  spToolbarGroupButtonBelow = 10209,
  // Status bar.
  spStatusBar = 10090,
  spStatusBarRaised = 10093,
  spStatusBarPanelSeparator = 10094,
  spStatusBarToolbarSeparator = 10096,
  spStatusBarGrip = 10095,
  // The frame beside it: active, active and raised, inactive, inactive and raised.
  spFrameLeft = 10100,
  spThinFrameLeft = 10108,
  spFrameRight = 10104,
  spThinFrameRight = 10112,
  // Galleries.
  spGalleryButtonUp = 10461,
  spGalleryButtonDown = 10470,
  spGalleryButtonMore = 10479,
  spGalleryFilterBand = 10125,
  spGalleryGroupHeader = 10126,
  spGalleryTopBand = 10120,
  spGalleryBottomBand = 10121,
  spGalleryTopGrip = 10122,
  spGalleryBottomGrip = 10123,
  spGalleryVerticalGrip = 10124,
};

enum class SkinPicture : char { Common, Ribbon, Form };

// Where a part lies in its sheet.
struct SkinPartPlace {
  SkinPart part;
  SkinPicture sheet;
  struct Cell {
    int left, top, width, height;
  } first;
  TRect margins;
  // For each state the cell that it shows; '-' has none. The cells lie below each other.
  const char* cells;
  int interpolation = 0;
  bool sideBySide = false;
};

std::span<const SkinPartPlace> SkinPartPlaces();
