#pragma once

#include <cstdint>

#include "EnumNames.h"
#include "Event.h"
#include "Rect.h"
#include "Set.h"

NAMED_ENUM(TAlign, alNone, alTop, alBottom, alLeft, alRight, alClient, alCustom)

NAMED_ENUM(TAnchorKind, akLeft, akTop, akRight, akBottom)
using TAnchors = Set<TAnchorKind>;

NAMED_ENUM(TAlignment, taLeftJustify, taRightJustify, taCenter)
using TLeftRight = TAlignment;  // without the centre

NAMED_ENUM(TMouseButton, mbLeft, mbRight, mbMiddle)

NAMED_ENUM(TShiftKey, ssShift, ssAlt, ssCtrl, ssLeft, ssRight, ssMiddle, ssDouble)
using TShiftState = Set<TShiftKey>;

NAMED_ENUM(TScrollBarKind, sbHorizontal, sbVertical)
enum TScrollCode : std::uint8_t {
  scLineUp,
  scLineDown,
  scPageUp,
  scPageDown,
  scPosition,
  scTrack,
  scTop,
  scBottom,
  scEndScroll
};
NAMED_ENUM(TScrollStyle, ssNone, ssHorizontal, ssVertical, ssBoth)

NAMED_ENUM(TBiDiMode, bdLeftToRight, bdRightToLeft, bdRightToLeftNoAlign, bdRightToLeftReadingOnly)

// Of input methods; kept, for whoever reads it.
NAMED_ENUM(TImeMode, imDisable, imClose, imOpen, imDontCare, imSAlpha, imAlpha, imHira, imSKata,
           imKata, imChinese, imSHanguel, imHanguel)

NAMED_ENUM(TDragMode, dmManual, dmAutomatic)
NAMED_ENUM(TDragKind, dkDrag, dkDock)
enum TDragState : std::uint8_t { dsDragEnter, dsDragLeave, dsDragMove };

NAMED_ENUM(TBevelCut, bvNone, bvLowered, bvRaised, bvSpace)
NAMED_ENUM(TBorderStyle, bsNone, bsSingle, bsSizeable, bsDialog, bsToolWindow, bsSizeToolWin)

enum TControlStyleFlag : std::uint8_t {
  csAcceptsControls,
  csCaptureMouse,
  csClickEvents,
  csDoubleClicks,
  csSetCaption,
  csOpaque,
  csParentBackground,
  csFramed,
  csReplicatable,
  csNoDesignVisible,
  csDisplayDragImage,
  csReflector,
  csActionClient,
  csMenuEvents,
  csNoStdEvents,
  csFixedWidth,
  csFixedHeight,
};
using TControlStyle = Set<TControlStyleFlag>;

enum TControlStateFlag : std::uint8_t {
  csLButtonDown,
  csClicked,
  csFocusing,
  csPaintCopy,
  csDestroyingHandle,
  csCreating,
  csPalette,
  csCustomPaint,
};
using TControlState = Set<TControlStateFlag>;

using TCursor = std::int16_t;
inline constexpr TCursor crDefault = 0, crNone = -1, crArrow = -2, crCross = -3, crIBeam = -4,
                         crSizeNESW = -6, crSizeNS = -7, crSizeNWSE = -8, crSizeWE = -9,
                         crUpArrow = -10, crHourGlass = -11, crDrag = -12, crNoDrop = -13,
                         crHSplit = -14, crVSplit = -15, crMultiDrag = -16, crNo = -18,
                         crAppStart = -19, crHelp = -20, crHandPoint = -21, crSizeAll = -22;

using TShortCut = std::uint16_t;  // the key, + 0x2000 Shift, 0x4000 Ctrl, 0x8000 Alt; 0: none
using TImageIndex = int;          // -1: none

using TMouseEvent =
    Event<void(TObject* Sender, TMouseButton Button, TShiftState Shift, int X, int Y)>;
using TMouseMoveEvent = Event<void(TObject* Sender, TShiftState Shift, int X, int Y)>;
using TMouseWheelEvent =
    Event<void(TObject* Sender, TShiftState Shift, int WheelDelta, TPoint MousePos, bool& Handled)>;
using TMouseWheelUpDownEvent =
    Event<void(TObject* Sender, TShiftState Shift, TPoint MousePos, bool& Handled)>;
using TKeyEvent = Event<void(TObject* Sender, std::uint16_t& Key, TShiftState Shift)>;
using TKeyPressEvent = Event<void(TObject* Sender, char& Key)>;
using TContextPopupEvent = Event<void(TObject* Sender, TPoint MousePos, bool& Handled)>;
using TDragOverEvent =
    Event<void(TObject* Sender, TObject* Source, int X, int Y, TDragState State, bool& Accept)>;
using TDragDropEvent = Event<void(TObject* Sender, TObject* Source, int X, int Y)>;
using TEndDragEvent = Event<void(TObject* Sender, TObject* Target, int X, int Y)>;
