#pragma once

#include <cstdint>

// The colours of everything that the layer draws itself, 0xRRGGBB.
struct Tones {
  using Color = std::uint32_t;

  static constexpr Color kWindow = 0xF3F4F6;
  static constexpr Color kSurface = 0xFFFFFF;
  static constexpr Color kSurfaceLow = 0xF5F6F8;  // the lower end of a button
  static constexpr Color kPage = 0xFCFCFD;
  static constexpr Color kMenu = 0xFAFBFC;
  static constexpr Color kPanel = 0xF9FAFB;
  static constexpr Color kText = 0x1F2328;
  static constexpr Color kWeakText = 0x5A626D;
  static constexpr Color kBorder = 0xC9CED6;
  static constexpr Color kPanelBorder = 0xD9DDE3;

  // "Here you are" and "something moves", nothing else.
  static constexpr Color kAccent = 0x2F6FDE;
  static constexpr Color kAccentDeep = 0x2862CB;

  static constexpr Color kHotBorder = 0x7FA6E6;
  static constexpr Color kHotFillHigh = 0xF2F7FF;
  static constexpr Color kHotFill = 0xE4EEFC;
  static constexpr Color kPressedBorder = 0x5F8FDE;
  static constexpr Color kPressedFill = 0xD0E0FA;
  static constexpr Color kPressedFillLow = 0xDBE7FB;

  static constexpr Color kDisabledText = 0xA3AAB3;
  static constexpr Color kDisabledBorder = 0xDEE2E7;
  static constexpr Color kDisabledFill = kWindow;
  static constexpr Color kDisabledMark = 0xC3C8CF;
  static constexpr Color kDisabledMarkBorder = 0xCFD4DA;

  // Check marks, arrows, thumbs: quiet, and clearly seen.
  static constexpr Color kMark = 0x46515E;
  static constexpr Color kMarkHot = 0x35527F;
  static constexpr Color kMarkPressed = 0x27416A;
  static constexpr Color kMarkBorder = 0x8A939F;
  static constexpr Color kTrack = 0xEEF0F3;
  static constexpr Color kTrackHot = 0xE3E6EA;
  static constexpr Color kTrackPressed = 0xD9DDE3;
  static constexpr Color kThumb = 0xB6BDC7;
  static constexpr Color kThumbHot = 0x8D96A2;
  static constexpr Color kThumbPressed = 0x6C7683;
};

// As controls give colours: 0x00BBGGRR.
constexpr std::uint32_t ToneColor(Tones::Color tone) {
  return (tone & 0xFF) << 16 | (tone & 0xFF00) | tone >> 16;
}
