#pragma once

#include <cstdint>
#include <limits>
#include <string>

#include "EnumNames.h"
#include "Event.h"
#include "Set.h"
#include "Variant.h"

class TObject;

// What the classes of editors tell each other.

NAMED_ENUM(TcxEditVertAlignment, taTopJustify, taBottomJustify, taVCenter)

// How the buttons take part in an editor's size.
NAMED_ENUM(TcxEditButtonsViewStyle, bvsNormal, bvsButtonsOnly, bvsButtonsAutoWidth)

// What can be typed into a text editor.
enum TcxEditEditingStyle : std::uint8_t {
  esFreeText,   // an item of the list may complete it
  esListText,   // it must end on an item of the list
  esFixedList,  // typing searches the list
  esNoTyping
};

// Hosts such as a grid choose by these. The numbers are fixed; those without a name are for hosts
// outside the library (OtherCapabilities).
enum TcxEditCapability : std::uint8_t {
  ecMultiRow = 1,  // the text may take several rows
  ecEditable = 2,  // can be edited in a cell
  ecButtons = 5,   // has buttons
  ecTyping = 6,    // takes typed text
  ecAutoHeight = 11
};
using TcxEditCapabilities = Set<TcxEditCapability>;
constexpr TcxEditCapabilities OtherCapabilities(std::uint64_t bits) {
  return TcxEditCapabilities::FromBits(bits);
}
constexpr TcxEditCapabilities kTextEditCapabilities =
    TcxEditCapabilities{ecMultiRow, ecEditable, ecTyping, ecAutoHeight} + OtherCapabilities(0x118);

// What a host asks of the parts that paint.
enum TcxEditPaintOption : std::uint8_t {
  epoEmptyIsFlat = 0,  // an empty text has no height
  epoMultiRow = 1,     // texts may take several rows
  epoContentOffsets = 2,
  epoEndEllipsis = 3,
  epoPaintedByEdit = 4
};
using TcxEditPaintOptions = Set<TcxEditPaintOption>;

// The cell that an editor, or its picture, stands for. The host tells it.
struct TcxEditCell {
  TObject* Item = nullptr;  // the column
  int RecordIndex = -1;
};

// How much room there is; -1 where there is no limit.
struct TcxEditSizeProperties {
  int Height = -1;
  int MaxLineCount = 0;
  int Width = -1;
};

enum TcxEditCloseUpReason : std::uint8_t {
  curNone,    // the focus left, or code closed it
  curTab,     // accepted by Tab
  curClose,   // accepted by the key or button that closes
  curCancel,  // Esc
  curEnter    // accepted by Enter or a click on an item
};
constexpr bool IsAccepting(TcxEditCloseUpReason reason) {
  return reason == curTab || reason == curClose || reason == curEnter;
}

using TcxEditButtonClickEvent = Event<void(TObject* sender, int buttonIndex)>;
using TcxEditValidateEvent =
    Event<void(TObject* sender, Variant& displayValue, std::string& errorText, bool& error)>;
using TcxEditEditingEvent = Event<void(TObject* sender, bool& canEdit)>;
using TcxEditClosePopupEvent = Event<void(TObject* sender, TcxEditCloseUpReason reason)>;
