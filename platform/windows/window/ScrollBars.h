#pragma once

#include "WindowTypes.h"

// The scroll bars in a window's frame (WS_HSCROLL, WS_VSCROLL).

enum ScrollBarId : int { SB_HORZ = 0, SB_VERT = 1 };
struct TScrollInfo {
  int Max = 0;  // the first is 0
  int Page = 0;
  int Pos = 0;
};
TScrollInfo GetScrollInfo(HWND window, ScrollBarId bar);
// A bar whose page covers the range goes away.
void SetScrollInfo(HWND window, ScrollBarId bar, const TScrollInfo& info);
void RepaintScrollBars(HWND window);
int GetScrollPos(HWND window, ScrollBarId bar);
void SetScrollPos(HWND window, ScrollBarId bar, int position);
// On the screen; empty without the bar.
TRect GetScrollBarRect(HWND window, ScrollBarId bar);

// Low word of the WParam of WM_HSCROLL and WM_VSCROLL.
enum ScrollCode : int {
  SB_LINEUP = 0,
  SB_LINEDOWN = 1,
  SB_PAGEUP = 2,
  SB_PAGEDOWN = 3,
  SB_THUMBPOSITION = 4,
  SB_THUMBTRACK = 5,
  SB_TOP = 6,
  SB_BOTTOM = 7,
  SB_ENDSCROLL = 8
};
// The position stands above the code in its full width, not in 16 bits.
constexpr WPARAM ScrollParam(ScrollCode code, int position = 0) {
  return static_cast<WPARAM>(code) | static_cast<WPARAM>(static_cast<std::uint32_t>(position))
                                         << 16;
}
constexpr ScrollCode ScrollParamCode(WPARAM param) {
  return static_cast<ScrollCode>(LoWord(param));
}
constexpr int ScrollParamPos(WPARAM param) {
  return static_cast<std::int32_t>(param >> 16);
}
