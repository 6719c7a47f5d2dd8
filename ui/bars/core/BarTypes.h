#pragma once

#include "EnumNames.h"
#include "Set.h"

// Enumerations that several parts of the bars share. Their order is that of stored layouts.

NAMED_ENUM(TdxBarDockingStyle, dsNone, dsLeft, dsTop, dsRight, dsBottom)
using TdxBarDockingStyles = Set<TdxBarDockingStyle>;
constexpr TdxBarDockingStyles kAllDockingStyles{dsNone, dsLeft, dsTop, dsRight, dsBottom};
constexpr bool IsVerticalDocking(TdxBarDockingStyle style) {
  return style == dsLeft || style == dsRight;
}

NAMED_ENUM(TdxBarBorderStyle, bbsNone, bbsSingle)
NAMED_ENUM(TdxBarMenuAnimations, maNone, maRandom, maUnfold, maSlide, maFade)

// --- Items ---

NAMED_ENUM(TdxBarItemVisible, ivNever, ivInCustomizing, ivAlways)
constexpr TdxBarItemVisible VisibleToBarVisible(bool value) {
  return value ? ivAlways : ivNever;
}

// Scoped: the pictures of a combo box have an iaLeft, too.
enum class TdxBarItemAlign : std::uint8_t { iaLeft, iaCenter, iaRight, iaClient };
std::span<const std::string_view> EnumNames(TdxBarItemAlign);

NAMED_ENUM(TdxBarItemMergeKind, mkAdd, mkMergeByCaption, mkNone)
NAMED_ENUM(TdxBarPaintStyle, psStandard, psCaption, psCaptionInMenu, psCaptionGlyph)
NAMED_ENUM(TdxBarGlyphLayout, glLeft, glRight, glTop, glBottom)
NAMED_ENUM(TdxBarButtonStyle, bsDefault, bsChecked, bsDropDown, bsCheckedDropDown)
NAMED_ENUM(TdxBarStaticBorderStyle, sbsNone, sbsLowered, sbsRaised, sbsEtched, sbsBump)

// --- Links ---

// What a link has changed for itself.
NAMED_ENUM(TdxBarUserDefine, udCaption, udGlyph, udPaintStyle, udWidth)
using TdxBarUserDefines = Set<TdxBarUserDefine>;
NAMED_ENUM(TdxBarButtonGroupPosition, bgpNone, bgpStart, bgpMember)
// Where a button stands among those that share a frame.
enum TdxButtonGroupPlace : std::uint8_t { bgplNone, bgplFirst, bgplMiddle, bgplLast, bgplSingle };
constexpr bool BeginsButtonGroup(TdxButtonGroupPlace place) {
  return place == bgplFirst || place == bgplSingle;
}
constexpr bool EndsButtonGroup(TdxButtonGroupPlace place) {
  return place == bgplLast || place == bgplSingle;
}
NAMED_ENUM(TdxBarItemPosition, ipBeginsNewRow, ipBeginsNewColumn, ipContinuesRow)
NAMED_ENUM(TdxBarMenuItemSize, misNormal, misLarge)
NAMED_ENUM(TdxBarItemOptionValue, ioShowDescriptions, ioShowShortCuts, ioSize)
using TdxBarItemOptionValues = Set<TdxBarItemOptionValue>;

// A higher level is a smaller appearance. ivlDefault is what toolbars and menus use.
NAMED_ENUM(TdxBarItemViewLevel, ivlLargeIconWithText, ivlSmallIconWithText, ivlSmallIcon,
           ivlControlOnly, ivlDefault)
using TdxBarItemViewLevels = Set<TdxBarItemViewLevel>;
constexpr TdxBarItemViewLevels kRealViewLevels{ivlLargeIconWithText, ivlSmallIconWithText,
                                               ivlSmallIcon, ivlControlOnly};

// --- Bar windows ---

enum TdxBarKind : std::uint8_t { bkToolbar, bkQuickCustomizing, bkSubMenu };
using TdxBarKinds = Set<TdxBarKind>;
constexpr TdxBarKinds kAllBarKinds{bkToolbar, bkQuickCustomizing, bkSubMenu};

// A bar's own buttons: the close button, those of its caption and of a maximized child.
enum BarButtonState : std::uint8_t { bbNormal, bbDisabled, bbHot, bbPressed = 4 };
enum BarMdiButton : std::uint8_t { mbMinimize, mbRestore, mbClose };

// How an item lies: along a bar, as a line of a menu, turned in a bar at the side.
enum TdxBarPaintType : std::uint8_t { ptHorizontal, ptMenu, ptVertical };

// Which pictures an item takes: small ones, those of the manager's LargeIcons, large ones.
enum TdxBarViewSize : std::uint8_t { vsSmall, vsLargeIcons, vsLarge };

enum TdxBarViewPart : std::uint8_t { vpIcon, vpText };
using TdxBarViewStructure = Set<TdxBarViewPart>;

enum TdxBarMarkState : std::uint8_t { msNormal, msHot, msDropped };

// What differs between kinds of bar windows (GetOptions).
enum TdxBarOption : std::uint8_t {
  boDetachable = 0,
  boSelectsOnEscape = 1,  // SelectOrClose selects
  boMenuHints = 2,
  boStretches = 4,          // items aligned iaClient fill what is left
  boClicksWhenFocused = 5,  // an active bar passes clicks on only while it has the focus
  boSelectionReleases = 6,  // selecting a link ends the pressed state; keys stay out of the bar
  boPlainWindow = 7,        // the usual hit test, sized as a floating bar
  boPopupOnAnyClick = 8,    // the customizing menu comes outside of customizing
  boDeselectsFirst = 9,
};
using TdxBarOptions = Set<TdxBarOption>;

// The parts of an item under the mouse; others count from 0.
constexpr int kNoHotPart = -1;
constexpr int kBesideParts = 100;  // inside the control, but in no part

// Parts of edits, combos and spin edits.
enum TdxBarEditPart : int {
  epField = 0,
  epGlyph = 1,
  epCaption = 2,
  epButton = 3,  // the drop-down or the upper spin button
  epSecondButton = 4,
};

// --- Customizing ---

// What can be done with a selected object; the order of the entries in its menu.
enum TdxBarDesignAction : std::uint8_t {
  daReset,
  daDelete,
  daDeleteItem,
  daDeleteLink,
  daCaption,
  daPaintStyle,
  daPosition,
  daViewLevels,
  daButtonGroup,
  daDistributed,
  daBeginGroup,
  daVisible,
  daMostRecentlyUsed,
};
using TdxBarDesignActions = Set<TdxBarDesignAction>;

enum TdxBarSelectionOperation : std::uint8_t { soAdd, soRemove, soExclusive };

// --- Keyboard ---

enum TdxBarDirection : std::uint8_t { bdLeft, bdUp, bdRight, bdDown, bdPrevious, bdNext };

// --- Stored layouts ---

enum TdxBarStoringKind : std::uint8_t { skRegistry, skIniFile, skIniStream };
// Between the names of a section's path.
constexpr char StorageSeparator(TdxBarStoringKind kind) {
  return kind == skRegistry ? '\\' : '.';
}
