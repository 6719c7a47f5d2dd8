#include "SkinParts.h"

#include "GdiPlus.h"

namespace {

using enum SkinPicture;
constexpr int kNearest = gpInterpolationNearestNeighbor;
constexpr int kSmooth = gpInterpolationHighQualityBicubic;

// assets/draw.py reads these lines, too.
// clang-format off
constexpr SkinPartPlace kPlaces[] = {
    // Form
    {spCaption, Form, {0, 37, 14, 31}, {6, 10, 6, 5}, "01", kNearest},
    {spMaximizedCaption, Form, {6, 37, 2, 31}, {0, 10, 0, 5}, "01", kNearest},
    {spCaptionLeftBorder, Form, {0, 37, 4, 31}, {0, 9, 0, 2}, "01", kNearest},
    {spCaptionRightBorder, Form, {10, 37, 4, 31}, {0, 9, 0, 2}, "01", kNearest},
    {spLeftBorder, Form, {15, 37, 4, 6}, {0, 0, 0, 5}, "01", kNearest},
    {spRightBorder, Form, {20, 37, 4, 6}, {0, 0, 0, 5}, "01", kNearest},
    {spThinBottomBorder, Form, {15, 50, 2, 2}, {}, "01", kNearest},
    {spThickBottomBorder, Form, {40, 113, 10, 4}, {4, 0, 4, 0}, "01", kNearest},
    {spThickBottomBorderOfThinFrame, Form, {40, 121, 10, 4}, {4, 0, 4, 0}, "01", kNearest},
    {spToolbarLeftByButton, Form, {0, 113, 15, 26}, {13, 5, 0, 5}, "01", kNearest},
    {spToolbarLeft, Form, {32, 113, 7, 26}, {2, 5, 0, 5}, "01", kNearest},
    {spToolbarRight, Form, {13, 113, 18, 26}, {0, 5, 13, 5}, "01", kNearest},
    // Caption buttons
    {spCaptionButton, Form, {25, 37, 25, 25}, {2, 2, 2, 2}, "012", kNearest},
    {spMinimizeGlyph, Form, {0, 0, 9, 9}, {2, 2, 2, 2}, "0123", kNearest},
    {spMaximizeGlyph, Form, {10, 0, 9, 9}, {2, 2, 2, 2}, "0123", kNearest},
    {spRestoreGlyph, Form, {20, 0, 9, 9}, {2, 2, 2, 2}, "0123", kNearest},
    {spCloseGlyph, Form, {30, 0, 9, 9}, {2, 2, 2, 2}, "0123", kNearest},
    {spHelpGlyph, Form, {40, 0, 9, 9}, {2, 2, 2, 2}, "0123", kNearest},
    // Application button
    {spRibbonTopArea, Form, {6, 38, 2, 30}, {0, 9, 0, 5}, "0"},
    {spApplicationButton, Form, {0, 166, 42, 42}, {}, "012", kSmooth},
    // Buttons
    {spSmallButton, Common, {99, 155, 22, 22}, {2, 2, 2, 2}, "--0012234"},
    {spSmallButtonMain, Common, {86, 0, 29, 22}, {2, 2, 2, 2}, "--0123456"},
    {spSmallButtonDrop, Common, {86, 155, 12, 22}, {2, 2, 2, 2}, "--0123456"},
    {spLargeButton, Common, {0, 0, 42, 66}, {2, 2, 2, 2}, "--0012234"},
    {spLargeButtonMain, Common, {43, 0, 42, 39}, {2, 2, 2, 2}, "--0121340"},
    {spLargeButtonDrop, Common, {43, 235, 42, 27}, {2, 2, 2, 2}, "--0112203"},
    {spGroupCaptionButton, Common, {101, 350, 15, 14}, {2, 2, 2, 2}, "--001"},
    {spHelpButton, Common, {42, 353, 16, 16}, {}, "0", kSmooth},
    // Menus
    {spMenuDetachBand, Common, {1, 331, 5, 5}, {2, 2, 2, 2}, "0-1"},
    {spMenuCheckBackground, Common, {99, 310, 6, 6}, {2, 2, 2, 2}, "01"},
    {spMenuCheckGlyph, Common, {99, 266, 20, 20}, {2, 2, 2, 2}, "01"},
    {spMenuGlyphColumn, Common, {14, 331, 3, 4}, {1, 1, 0, 1}, "0"},
    {spMenuContent, Common, {18, 331, 3, 4}, {0, 1, 1, 1}, "0"},
    {spMenuSeparatorHorz, Common, {17, 337, 2, 2}, {}, "0"},
    {spMenuSeparatorVert, Common, {14, 336, 2, 2}, {}, "0"},
    {spDropDownBorder, Common, {28, 331, 8, 8}, {3, 3, 3, 3}, "0"},
    {spMenuScrollButton, Common, {86, 310, 6, 12}, {2, 2, 2, 2}, "0-1"},
    // Toolbars and progress
    {spToolbarDefaultGlyph, Common, {100, 330, 16, 16}, {}, "0"},
    {spProgressSolidBand, Common, {6, 344, 86, 8}, {2, 2, 2, 2}, "0"},
    {spProgressDiscreteBand, Common, {0, 344, 5, 8}, {2, 2, 2, 2}, "0"},
    // Tabs
    {spTab, Ribbon, {0, 0, 24, 23}, {4, 4, 4, 4}, "01234"},
    {spTabSeparator, Ribbon, {42, 86, 1, 22}, {}, "0"},
    {spContextTab, Ribbon, {0, 439, 24, 23}, {5, 3, 5, 1}, "01234"},
    {spContextTabSeparator, Ribbon, {25, 465, 1, 16}, {}, "0"},
    {spContextBackground, Ribbon, {25, 439, 17, 25}, {2, 9, 2, 1}, "0"},
    // Scroll buttons
    {spTabScrollLeft, Ribbon, {46, 350, 9, 24}, {3, 4, 3, 5}, "012"},
    {spTabScrollRight, Ribbon, {56, 350, 9, 24}, {3, 4, 3, 5}, "012"},
    {spGroupsScrollLeft, Ribbon, {48, 0, 8, 92}, {4, 4, 2, 4}, "012"},
    {spGroupsScrollRight, Ribbon, {57, 0, 8, 92}, {2, 4, 4, 4}, "012"},
    // Groups
    {spTabGroupsArea, Ribbon, {13, 116, 11, 92}, {5, 17, 5, 7}, "0"},
    {spContextTabGroupsArea, Ribbon, {12, 250, 11, 92}, {5, 17, 5, 7}, "0"},
    {spGroupBody, Ribbon, {66, 350, 10, 20}, {3, 2, 3, 0}, "0-1", 0, true},
    {spGroupCaptionBand, Ribbon, {66, 370, 10, 17}, {3, 0, 3, 3}, "0-1", 0, true},
    {spMarkArrow, Ribbon, {36, 220, 7, 7}, {}, "0-0-1"},
    {spMarkArrowWithChevron, Ribbon, {37, 234, 7, 7}, {}, "0-0-1"},
    {spCollapsedGroup, Ribbon, {25, 0, 7, 85}, {3, 15, 3, 3}, "0-132"},
    {spCollapsedGroupImage, Ribbon, {66, 199, 10, 31}, {4, 9, 4, 8}, "0-132"},
    {spGroupCaptionGlyph, Ribbon, {34, 249, 12, 12}, {}, "01000", kNearest},
    // Buttons that differ by scheme
    {spDropDownArrow, Ribbon, {0, 237, 5, 4}, {}, "012222001"},
    {spEditButton, Ribbon, {0, 116, 12, 20}, {2, 2, 2, 2}, "012345--1"},
    {spGroupedButton, Ribbon, {73, 0, 3, 22}, {1, 2, 1, 2}, "012345678"},
    {spButtonGroupLeft, Ribbon, {37, 197, 2, 22}, {0, 2, 0, 2}, "0"},
    {spButtonGroupRight, Ribbon, {38, 197, 2, 22}, {0, 2, 0, 2}, "0"},
    {spButtonGroupSeparator, Ribbon, {40, 86, 1, 22}, {0, 2, 0, 2}, "012222223"},
    {spButtonGroupSplitSeparator, Ribbon, {37, 86, 2, 22}, {0, 2, 0, 2}, "012232224"},
    // Menus that differ by scheme
    {spMenuArrowDown, Ribbon, {6, 245, 7, 4}, {}, "0"},
    {spMenuArrowRight, Ribbon, {6, 237, 4, 7}, {}, "0"},
    {spApplicationMenuButton, Ribbon, {0, 250, 6, 22}, {2, 2, 2, 2}, "0"},
    {spApplicationMenuBorder, Ribbon, {48, 321, 8, 8}, {3, 3, 3, 3}, "0"},
    {spApplicationMenuHeader, Ribbon, {57, 325, 2, 14}, {}, "0"},
    {spApplicationMenuFooter, Ribbon, {62, 323, 2, 25}, {}, "0"},
    {spMenuMark, Ribbon, {48, 277, 17, 17}, {}, "0"},
    {spMenuScrollArea, Ribbon, {20, 237, 4, 12}, {1, 1, 1, 1}, "0"},
    {spScrollArrow, Ribbon, {14, 245, 5, 3}, {}, "0"},
    {spScreenTip, Ribbon, {66, 0, 6, 165}, {2, 2, 2, 2}, "0"},
    {spProgressSubstrate, Ribbon, {11, 237, 7, 7}, {2, 2, 2, 2}, "0"},
    // Quick-access toolbar
    {spToolbarBelowRibbon, Ribbon, {13, 209, 10, 26}, {3, 3, 3, 3}, "0"},
    {spToolbarPopup, Ribbon, {33, 0, 6, 28}, {2, 2, 2, 2}, "0"},
    {spToolbarGroupButton, Ribbon, {0, 350, 22, 22}, {2, 2, 2, 2}, "031122--1"},
    {spToolbarGroupButtonBelow, Ribbon, {23, 350, 22, 22}, {2, 2, 2, 2}, "031122--1"},
    // Status bar
    {spStatusBar, Ribbon, {42, 138, 2, 22}, {0, 2, 0, 3}, "0"},
    {spStatusBarRaised, Ribbon, {42, 160, 2, 22}, {0, 2, 0, 3}, "0"},
    {spStatusBarPanelSeparator, Ribbon, {42, 183, 3, 22}, {0, 2, 0, 3}, "0"},
    {spStatusBarToolbarSeparator, Ribbon, {45, 138, 2, 22}, {0, 2, 0, 3}, "0"},
    {spStatusBarGrip, Ribbon, {42, 183, 5, 22}, {3, 2, 0, 3}, "0"},
    // The frame beside it
    {spFrameLeft, Ribbon, {77, 241, 4, 22}, {0, 2, 0, 3}, "0123"},
    {spThinFrameLeft, Ribbon, {85, 241, 4, 22}, {0, 2, 0, 3}, "0123"},
    {spFrameRight, Ribbon, {81, 241, 4, 22}, {0, 2, 0, 3}, "0123"},
    {spThinFrameRight, Ribbon, {89, 241, 4, 22}, {0, 2, 0, 3}, "0123"},
    // Galleries
    {spGalleryButtonUp, Ribbon, {78, 0, 15, 20}, {2, 2, 2, 2}, "031-2"},
    {spGalleryButtonDown, Ribbon, {78, 80, 15, 20}, {2, 2, 2, 2}, "031-2"},
    {spGalleryButtonMore, Ribbon, {78, 160, 15, 20}, {2, 2, 2, 2}, "031-2"},
    {spGalleryFilterBand, Ribbon, {7, 250, 4, 13}, {1, 1, 2, 1}, "0"},
    {spGalleryGroupHeader, Ribbon, {0, 273, 4, 4}, {0, 0, 0, 2}, "0"},
    {spGalleryTopBand, Ribbon, {38, 29, 4, 11}, {1, 1, 2, 2}, "0"},
    {spGalleryBottomBand, Ribbon, {33, 29, 4, 11}, {1, 1, 2, 2}, "0"},
    {spGalleryTopGrip, Ribbon, {54, 423, 7, 7}, {}, "0", kNearest},
    {spGalleryBottomGrip, Ribbon, {46, 423, 7, 7}, {}, "0", kNearest},
    {spGalleryVerticalGrip, Ribbon, {46, 431, 18, 7}, {}, "0"},
};
// clang-format on

}  // namespace

std::span<const SkinPartPlace> SkinPartPlaces() {
  return kPlaces;
}
