#pragma once

#include "MessageLoop.h"

// Messages that the library sends to its own windows.
enum : std::uint32_t {
  CXM_NCSIZECHANGED = 0x8065,
  CXM_CLOSEPOPUP = 0x807D,        // to a drop-down window
  CXM_SHOWPOPUP = 0x807E,         // with the control that had the focus before
  CXM_ADJUSTSCROLLBARS = 0x8080,  // to a container
  CXM_PASSCHAR = 0x8096,          // to a drop-down window: a character for who has the focus in it
  CXM_SYNCLOOKUP = 0x8097,        // to an editor: its list follows pasted text
  CXM_LAYOUTPOPUP = 0x809A,       // to an editor: its open window takes its new settings
  // A button posts them to itself.
  CM_SHOWDROPDOWNMENU = 0x8098,
  CM_DROPDOWNMENUCLOSED = 0x8099,
};

// Asked by the bars: a window that places bars answers 1.
inline std::uint32_t CXM_REGISTERED1() {
  static const std::uint32_t message =
      RegisterWindowMessage("{B2CE3777-44D8-4998-9701-47BBBC10B656}");
  return message;
}
// Sent when a ribbon has changed its form's frame.
inline std::uint32_t CXM_REGISTERED2() {
  static const std::uint32_t message =
      RegisterWindowMessage("{B2CE3777-44D8-1321-4656-12C54AA613BB}");
  return message;
}
