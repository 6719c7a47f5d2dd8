#include "SystemColors.h"

#include "Ink.h"

namespace {

struct Palette {
  COLORREF colors[kSystemColorCount];
  ObjectRef<GdiBrush> brushes[kSystemColorCount];
};

constexpr COLORREF Web(std::uint32_t rgb) {
  return FromPixel(rgb);
}

Palette& SystemPalette() {
  static auto* const palette = new Palette{{
                                               Web(0xE9EBEE),  // scroll bar
                                               Web(0x55606E),  // desktop
                                               Web(0x2F6FDE),  // active caption
                                               Web(0xD9DDE3),  // inactive caption
                                               Web(0xFFFFFF),  // menu
                                               Web(0xFFFFFF),  // window
                                               Web(0x8A929C),  // window frame
                                               Web(0x1F2328),  // menu text
                                               Web(0x1F2328),  // window text
                                               Web(0xFFFFFF),  // caption text
                                               Web(0xC9CED6),  // active border
                                               Web(0xE4E7EB),  // inactive border
                                               Web(0xD9DDE3),  // application workspace
                                               Web(0x2F6FDE),  // highlight
                                               Web(0xFFFFFF),  // highlight text
                                               Web(0xF3F4F6),  // button face
                                               Web(0xB4BAC4),  // button shadow
                                               Web(0xA3AAB3),  // grey text
                                               Web(0x1F2328),  // button text
                                               Web(0x5A626D),  // inactive caption text
                                               Web(0xFFFFFF),  // button highlight
                                               Web(0x858D98),  // 3D dark shadow
                                               Web(0xE4E7EB),  // 3D light
                                               Web(0x1F2328),  // hint text
                                               Web(0xFFFFFF),  // hint
                                               Web(0xF3F4F6),  // not in use
                                               Web(0x2F6FDE),  // hot light
                                               Web(0x7FA6E6),  // gradient of the active caption
                                               Web(0xF3F4F6),  // gradient of the inactive caption
                                               Web(0xE4EEFC),  // menu highlight
                                               Web(0xF3F4F6),  // menu bar
                                           },
                                           {}};
  return *palette;
}

bool IsSystemColor(int index) {
  return index >= 0 && index < kSystemColorCount;
}

}  // namespace

COLORREF GetSysColor(int index) {
  return IsSystemColor(index) ? SystemPalette().colors[index] : 0;
}

void SetSysColor(int index, COLORREF color) {
  if (!IsSystemColor(index)) return;
  SystemPalette().colors[index] = color & 0xFFFFFF;
  if (GdiBrush* brush = SystemPalette().brushes[index].Get()) brush->SetColor(color);
}

HBRUSH GetSysColorBrush(int index) {
  if (!IsSystemColor(index)) return nullptr;
  ObjectRef<GdiBrush>& brush = SystemPalette().brushes[index];
  if (!brush) brush = SystemObject(CreateSolidBrush(GetSysColor(index)));
  return brush.ToHandle();
}
