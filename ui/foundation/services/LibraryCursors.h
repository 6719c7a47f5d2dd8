#pragma once

#include "ControlTypes.h"

// The library's own cursors, in the screen's table.
enum TcxCursor : TCursor {
  crcxHandPoint = -2099,
  crcxDragCopy = 2100,
  crcxFullScroll,
  crcxHorScroll,
  crcxVerScroll,
  crcxUpScroll,
  crcxRightScroll,
  crcxDownScroll,
  crcxLeftScroll,
  crcxRemove,
  crcxVertSize,
  crcxHorzSize,
  crcxMultiDrag,
  crcxNoDrop,
  crcxDrag,
  crcxColorPicker,
  crcxMultiDragCopy,
};

// They need a screen.
void LoadLibraryCursors();
void FreeLibraryCursors();

// Shows the hourglass until the scope ends; the outermost one brings back the former cursor.
class [[nodiscard]] HourglassCursor {
 public:
  HourglassCursor();
  ~HourglassCursor();
  HourglassCursor(const HourglassCursor&) = delete;
  HourglassCursor& operator=(const HourglassCursor&) = delete;
};
