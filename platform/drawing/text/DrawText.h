#pragma once

#include <string>
#include <string_view>

#include "DeviceContexts.h"

enum DrawTextFormat : unsigned {
  DT_TOP = 0,
  DT_LEFT = 0,
  DT_CENTER = 0x1,
  DT_RIGHT = 0x2,
  DT_VCENTER = 0x4,  // this and DT_BOTTOM count only for a single line
  DT_BOTTOM = 0x8,
  DT_WORDBREAK = 0x10,
  DT_SINGLELINE = 0x20,
  DT_EXPANDTABS = 0x40,
  DT_NOCLIP = 0x100,
  DT_EXTERNALLEADING = 0x200,
  DT_CALCRECT = 0x400,      // draws nothing; right and bottom become the text's
  DT_NOPREFIX = 0x800,      // "&" is an ordinary character; else it underlines the next one
  DT_EDITCONTROL = 0x2000,  // breaks inside overlong words, leaves out a partly visible last line
  DT_PATH_ELLIPSIS = 0x4000,
  DT_END_ELLIPSIS = 0x8000,
  DT_MODIFYSTRING = 0x10000,
  DT_RTLREADING = 0x20000,
  DT_NOFULLWIDTHCHARBREAK = 0x80000,
};

struct DrawTextTabs {
  int characters = 8;  // average ones from one tab stop to the next
};

// Draws a text of one or several lines inside a rectangle and answers its height; 0 on failure.
// With DT_MODIFYSTRING, `shown` receives the text as an ellipsis has left it.
int DrawText(HDC dc, std::string_view text, TRect& rect, unsigned format,
             std::string* shown = nullptr, DrawTextTabs tabs = {});
int DrawText(HDC dc, std::u16string_view text, TRect& rect, unsigned format,
             std::u16string* shown = nullptr, DrawTextTabs tabs = {});
