#include "ThemeClass.h"
#include "ThemeLook.h"

// Scroll bars are quiet: a slim thumb on a plain track. It grows under the mouse.

namespace {

constexpr TSize kButtonSize{17, 17};

void DrawTrack(ThemePainter& painter, const TRect& rect, int state) {
  painter.Fill(rect, state == TS_PRESSED ? Tones::kTrackHot : Tones::kTrack);
}

void DrawArrowButton(ThemePainter& painter, const TRect& rect, int state) {
  constexpr Tones::Color kGrounds[] = {Tones::kTrack, Tones::kTrackHot, Tones::kTrackPressed,
                                       Tones::kTrack};
  constexpr Tones::Color kArrows[] = {Tones::kThumbHot, Tones::kMark, Tones::kText,
                                      Tones::kDisabledMarkBorder};
  const int index = state >= 1 && state <= 16 ? state - 1 : 0;
  painter.Fill(rect, kGrounds[index % 4]);
  painter.ShapeCentred(ArrowShape(static_cast<Direction>(index / 4)), rect, kArrows[index % 4]);
}

template <bool upright>
void DrawThumb(ThemePainter& painter, const TRect& rect, int state) {
  constexpr Tones::Color kThumbs[] = {Tones::kThumb, Tones::kThumbHot, Tones::kThumbPressed,
                                      Tones::kDisabledBorder};
  painter.Fill(rect, Tones::kTrack);
  const bool grown = state == TS_HOT || state == TS_PRESSED;
  const int thickness = upright ? rect.Width() : rect.Height();
  const int margin = std::max(0, (thickness - (grown ? 10 : 6)) / 2);
  TRect thumb = rect;
  InflateRect(thumb, upright ? -margin : -1, upright ? -1 : -margin);
  painter.Fill(thumb, OfState(kThumbs, state), grown ? 5 : 3);
}

void DrawSizeBox(ThemePainter& painter, const TRect& rect, int state) {
  for (int row = 0; row < 3; ++row)
    for (int column = 0; column <= row; ++column)
      painter.Fill(Bounds(rect.Right - 4 - 4 * column, rect.Bottom - 12 + 4 * row, 2, 2),
                   Tones::kThumb);
}

// A gripper shows nothing; its size keeps a thumb long enough to be caught.
void DrawNothing(ThemePainter& painter, const TRect& rect, int state) {}

constexpr ThemePart kScrollBarParts[] = {
    {SBP_ARROWBTN, DrawArrowButton, 0, kButtonSize},
    {SBP_THUMBHORZ, DrawThumb<false>},
    {SBP_THUMBVERT, DrawThumb<true>},
    {SBP_TRACKHORZBEFORE, DrawTrack},
    {SBP_TRACKHORZAFTER, DrawTrack},
    {SBP_TRACKVERTBEFORE, DrawTrack},
    {SBP_TRACKVERTAFTER, DrawTrack},
    {SBP_GRIPPERHORZ, DrawNothing, 0, {20, 8}, true},
    {SBP_GRIPPERVERT, DrawNothing, 0, {8, 20}, true},
    {SBP_SIZEBOX, DrawSizeBox, 0, kButtonSize, true},
};

}  // namespace

const ThemeClass kScrollBarTheme = {"ScrollBar", kScrollBarParts, {}};
