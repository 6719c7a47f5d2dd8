#include "SystemColors.h"

#include <algorithm>

#include "Ink.h"
#include "Tones.h"

namespace {

// In the order of SystemColor.
constexpr Tones::Color kTones[kSystemColorCount] = {
    Tones::kTrack,         // scroll bar
    0x55606E,              // desktop
    Tones::kAccent,        // active caption
    Tones::kPanelBorder,   // inactive caption
    Tones::kSurface,       // menu
    Tones::kSurface,       // window
    Tones::kMarkBorder,    // window frame
    Tones::kText,          // menu text
    Tones::kText,          // window text
    Tones::kSurface,       // caption text
    Tones::kBorder,        // active border
    0xE4E7EB,              // inactive border
    Tones::kPanelBorder,   // application workspace
    Tones::kAccent,        // highlight
    Tones::kSurface,       // highlight text
    Tones::kWindow,        // button face
    Tones::kDisabledText,  // button shadow
    Tones::kDisabledText,  // grey text
    Tones::kText,          // button text
    Tones::kWeakText,      // inactive caption text
    Tones::kSurface,       // button highlight
    Tones::kMarkBorder,    // 3D dark shadow
    0xE4E7EB,              // 3D light
    Tones::kText,          // hint text
    Tones::kSurface,       // hint
    Tones::kWindow,        // not in use
    Tones::kAccent,        // hot light
    Tones::kHotBorder,     // gradient of the active caption
    Tones::kWindow,        // gradient of the inactive caption
    Tones::kHotFill,       // menu highlight
    Tones::kWindow,        // menu bar
};

struct SystemPalette {
  SystemPalette() { std::transform(std::begin(kTones), std::end(kTones), colors, FromPixel); }

  COLORREF colors[kSystemColorCount];
  ObjectRef<GdiBrush> brushes[kSystemColorCount];
};

SystemPalette& Palette() {
  static auto* const palette = new SystemPalette;
  return *palette;
}

bool IsSystemColor(int index) {
  return index >= 0 && index < kSystemColorCount;
}

}  // namespace

COLORREF GetSysColor(int index) {
  return IsSystemColor(index) ? Palette().colors[index] : 0;
}

void SetSysColor(int index, COLORREF color) {
  if (!IsSystemColor(index)) return;
  Palette().colors[index] = color & 0xFFFFFF;
  if (GdiBrush* brush = Palette().brushes[index].Get()) brush->SetColor(color);
}

HBRUSH GetSysColorBrush(int index) {
  if (!IsSystemColor(index)) return nullptr;
  ObjectRef<GdiBrush>& brush = Palette().brushes[index];
  if (!brush) brush = SystemObject(CreateSolidBrush(GetSysColor(index)));
  return brush.ToHandle();
}
