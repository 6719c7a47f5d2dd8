#pragma once

#include "WindowTypes.h"

// The scroll bars in a window's frame (WS_HSCROLL, WS_VSCROLL).

enum ScrollBarId : int { SB_HORZ = 0, SB_VERT = 1 };
enum : std::uint32_t {
  SIF_RANGE = 0x01,
  SIF_PAGE = 0x02,
  SIF_POS = 0x04,
  SIF_DISABLENOSCROLL = 0x08,
  SIF_TRACKPOS = 0x10,
  SIF_ALL = 0x17
};
struct TScrollInfo {
  std::uint32_t Mask = SIF_ALL;
  int Min = 0;
  int Max = 0;
  int Page = 0;
  int Pos = 0;
  int TrackPos = 0;
};
bool GetScrollInfo(HWND window, ScrollBarId bar, TScrollInfo& info);
// A bar whose page covers the range goes away, or is disabled with SIF_DISABLENOSCROLL. Answers the
// new position.
int SetScrollInfo(HWND window, ScrollBarId bar, const TScrollInfo& info, bool redraw);
int GetScrollPos(HWND window, ScrollBarId bar);
int SetScrollPos(HWND window, ScrollBarId bar, int position, bool redraw);
bool ShowScrollBar(HWND window, ScrollBarId bar, bool show);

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

enum : int { OBJID_WINDOW = 0, OBJID_VSCROLL = -5, OBJID_HSCROLL = -6 };
enum : std::uint32_t { STATE_SYSTEM_UNAVAILABLE = 0x00000001, STATE_SYSTEM_INVISIBLE = 0x00008000 };
struct TScrollBarInfo {
  TRect ScrollBar;  // on the screen
  std::uint32_t State = 0;
};
bool GetScrollBarInfo(HWND window, int objectId, TScrollBarInfo& info);
