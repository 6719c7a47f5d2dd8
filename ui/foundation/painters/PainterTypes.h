#pragma once

#include <string_view>
#include <vector>

#include "ControlTypes.h"
#include "EnumNames.h"
#include "Event.h"
#include "TcxCanvas.h"
#include "TcxComponent.h"

class TBitmap;
class TCustomImageList;

// What painters are told. Colours: clDefault leaves the choice to the painter. Sets of neighbours
// are TcxBorders, too: the sides at which another element touches this one.

NAMED_ENUM(TcxButtonState, cxbsDefault, cxbsNormal, cxbsHot, cxbsPressed, cxbsDisabled)

NAMED_ENUM(TcxCheckBoxState, cbsUnchecked, cbsChecked, cbsGrayed)

NAMED_ENUM(TcxContainerBorderStyle, cbsNone, cbsSingle, cbsThick, cbsFlat, cbs3D, cbsUltraFlat,
           cbsOffice11)

NAMED_ENUM(TcxEditPopupBorderStyle, epbsDefault, epbsSingle, epbsFrame3D, epbsFlat)

enum TcxEditState : std::uint8_t { esFocused, esDisabled, esNormal, esReadOnly };
enum TcxArrowDirection : std::uint8_t { adUp, adDown, adLeft, adRight };
enum TcxCorner : std::uint8_t { coTopLeft, coTopRight, coBottomLeft, coBottomRight };
enum TcxScrollBarPart : std::uint8_t {
  spNone,
  spArrowBefore,
  spArrowAfter,
  spThumb,
  spPageBefore,
  spPageAfter
};
// What the row indicator says about a row.
enum TcxIndicatorKind : std::uint8_t {
  ikNone,
  ikArrow,
  ikEdit,
  ikInsert,
  ikMultiDot,
  ikMultiArrow,
  ikFilter
};
// The side of a track bar's thumb that is pointed.
enum TcxTrackBarThumbShape : std::uint8_t { tsTopLeft, tsBottomRight, tsBoth };

// Draws an element's background in the painter's place if it sets `done`.
using TcxDrawBackgroundEvent = Event<void(TcxCanvas* canvas, const TRect& bounds, bool& done)>;

// A cell, a header or a footer: a background with a text on it.
struct CellArgs {
  TRect bounds{};
  TRect textBounds{};
  std::string_view text{};
  TFont* font = nullptr;
  TColor textColor = clWindowText;
  TColor color = clBtnFace;
  TAlignment alignHorz = taLeftJustify;
  TcxAlignmentVert alignVert = vaCenter;
  bool multiLine = false;
  bool endEllipsis = false;
  TcxButtonState state = cxbsNormal;
  TcxDrawBackgroundEvent drawBackground{};
  // Headers only.
  TcxBorders neighbors{};
  TcxBorders sides = cxBordersAll;
  bool isRightmost = false;
};

struct ButtonArgs {
  std::string_view text{};
  TcxButtonState state = cxbsNormal;
  bool hasFrame = true;
  TColor color = clDefault;
  TColor textColor = clDefault;
  bool wordWrap = false;
  bool isToolButton = false;
};

struct TabArgs {
  TRect bounds{};
  std::string_view text{};
  TFont* font = nullptr;
  TColor textColor = clDefault;
  TColor color = clDefault;
  TcxButtonState state = cxbsNormal;  // pressed: the selected tab
  bool showPrefix = false;
  bool isVertical = false;
  TcxBorders sides = cxBordersAll;
};

// Which of the two month arrows a calendar's header has, and how far from its ends.
struct CalendarArrows {
  bool previous = false;
  bool next = false;
  int offset = 0;
};

// The outline and the ring inside of it, towards the light and away from it, and what they hold.
struct RadioButtonColors {
  TColor outlineLight;
  TColor outlineDark;
  TColor ringLight;
  TColor ringDark;
  TColor body;
  TColor dot;
};

struct ProgressTextArgs {
  std::string_view text{};
  TRect textBounds{};
  TRect bar{};
  TColor color = clDefault;
  bool isVertical = false;
  bool isSolid = false;  // in one colour, also over the bar
};

// A button that leads to the previous or next page, with room for a turned text.
struct NavigationSizes {
  TRect borders{};
  bool hasText = false;
  TSize arrow{};
};
struct NavigationLayout {
  TRect button{};
  TRect arrow{};
  TRect text{};
};

// The lines around a pointed thumb.
struct ThumbEdges {
  std::vector<TPoint> outerLight{};
  std::vector<TPoint> outerDark{};
  std::vector<TPoint> innerDark{};
};
