#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "GdiObjects.h"

struct Identifiers;

// 0x00BBGGRR, or 0xFF000000 + the index of a system colour, which is looked up when it is used.
using TColor = std::int32_t;

constexpr TColor SystemTColor(int index) {
  return static_cast<TColor>(0xFF000000u | static_cast<unsigned>(index));
}

constexpr TColor clBlack = 0x000000;
constexpr TColor clMaroon = 0x000080;
constexpr TColor clGreen = 0x008000;
constexpr TColor clOlive = 0x008080;
constexpr TColor clNavy = 0x800000;
constexpr TColor clPurple = 0x800080;
constexpr TColor clTeal = 0x808000;
constexpr TColor clGray = 0x808080;
constexpr TColor clSilver = 0xC0C0C0;
constexpr TColor clRed = 0x0000FF;
constexpr TColor clLime = 0x00FF00;
constexpr TColor clYellow = 0x00FFFF;
constexpr TColor clBlue = 0xFF0000;
constexpr TColor clFuchsia = 0xFF00FF;
constexpr TColor clAqua = 0xFFFF00;
constexpr TColor clWhite = 0xFFFFFF;
constexpr TColor clMoneyGreen = 0xC0DCC0;
constexpr TColor clSkyBlue = 0xF0CAA6;
constexpr TColor clCream = 0xF0FBFF;
constexpr TColor clMedGray = 0xA4A0A0;

constexpr TColor clNone = 0x1FFFFFFF;     // no colour, no fill
constexpr TColor clDefault = 0x20000000;  // unset

constexpr TColor clScrollBar = SystemTColor(0);
constexpr TColor clBackground = SystemTColor(1);
constexpr TColor clActiveCaption = SystemTColor(2);
constexpr TColor clInactiveCaption = SystemTColor(3);
constexpr TColor clMenu = SystemTColor(4);
constexpr TColor clWindow = SystemTColor(5);
constexpr TColor clWindowFrame = SystemTColor(6);
constexpr TColor clMenuText = SystemTColor(7);
constexpr TColor clWindowText = SystemTColor(8);
constexpr TColor clCaptionText = SystemTColor(9);
constexpr TColor clActiveBorder = SystemTColor(10);
constexpr TColor clInactiveBorder = SystemTColor(11);
constexpr TColor clAppWorkSpace = SystemTColor(12);
constexpr TColor clHighlight = SystemTColor(13);
constexpr TColor clHighlightText = SystemTColor(14);
constexpr TColor clBtnFace = SystemTColor(15);
constexpr TColor clBtnShadow = SystemTColor(16);
constexpr TColor clGrayText = SystemTColor(17);
constexpr TColor clBtnText = SystemTColor(18);
constexpr TColor clInactiveCaptionText = SystemTColor(19);
constexpr TColor clBtnHighlight = SystemTColor(20);
constexpr TColor cl3DDkShadow = SystemTColor(21);
constexpr TColor cl3DLight = SystemTColor(22);
constexpr TColor clInfoText = SystemTColor(23);
constexpr TColor clInfoBk = SystemTColor(24);
constexpr TColor clHotLight = SystemTColor(26);
constexpr TColor clGradientActiveCaption = SystemTColor(27);
constexpr TColor clGradientInactiveCaption = SystemTColor(28);
constexpr TColor clMenuHighlight = SystemTColor(29);
constexpr TColor clMenuBar = SystemTColor(30);

COLORREF ColorToRGB(TColor color);

// Of "clBtnFace" and the like, without regard to case; False for a text that is none.
bool IdentToColor(std::string_view name, TColor& color);

// For published colours: Property<…>("Color").Names(kColorNames).
extern const Identifiers kColorNames;
