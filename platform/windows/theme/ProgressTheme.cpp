#include "ThemeClass.h"
#include "ThemeLook.h"

// Progress bars and track bars.

namespace {

void DrawProgressBar(ThemePainter& painter, const TRect& rect, int state) {
  painter.Box(rect, Tones::kBorder, {Tones::kTrack, Tones::kDisabledFill}, 4);
}

// The same all along: callers stretch a strip of it.
template <bool upright>
void DrawChunk(ThemePainter& painter, const TRect& rect, int state) {
  painter.Fill(rect, {Tones::kAccent, Tones::kAccentDeep, upright});
}

// All of what is done, in one piece.
void DrawFill(ThemePainter& painter, const TRect& rect, int state) {
  painter.Fill(rect, {Tones::kAccent, Tones::kAccentDeep}, 2);
}

constexpr ThemePart kProgressParts[] = {
    {PP_BAR, DrawProgressBar, 1, {}, true},   {PP_BARVERT, DrawProgressBar, 1, {}, true},
    {PP_CHUNK, DrawChunk<false>, 0, {8, 12}}, {PP_CHUNKVERT, DrawChunk<true>, 0, {12, 8}},
    {PP_FILL, DrawFill, 0, {}, true},
};
constexpr ThemeColor kProgressColors[] = {
    {PP_CHUNK, 0, TMT_FILLCOLOR, Tones::kAccent},
    {PP_CHUNKVERT, 0, TMT_FILLCOLOR, Tones::kAccent},
};

void DrawProgressTrack(ThemePainter& painter, const TRect& rect, int state) {
  painter.Box(rect, Tones::kPanelBorder, Tones::kTrack, 2);
}

constexpr ThemeLook kThumbs[] = {
    kButtonLooks[0], kButtonLooks[1], kButtonLooks[2], kButtonLooks[3], kButtonLooks[3],
};

// A thumb points with its narrow end, if it has one.
template <int topLeft, int topRight, int bottomRight, int bottomLeft>
void DrawTrackThumb(ThemePainter& painter, const TRect& rect, int state) {
  const ThemeLook& look = OfState(kThumbs, state);
  const Tones::Color border = look.border == Tones::kBorder ? Tones::kMarkBorder : look.border;
  painter.Box(rect, border, look.inside, {topLeft, topRight, bottomRight, bottomLeft});
}

constexpr TSize kUpright{11, 19};
constexpr TSize kLying{19, 11};
constexpr ThemePart kTrackBarParts[] = {
    {TKP_TRACK, DrawProgressTrack, 1},
    {TKP_TRACKVERT, DrawProgressTrack, 1},
    {TKP_THUMB, DrawTrackThumb<3, 3, 3, 3>, 0, kUpright, true},
    {TKP_THUMBBOTTOM, DrawTrackThumb<2, 2, 5, 5>, 0, kUpright, true},
    {TKP_THUMBTOP, DrawTrackThumb<5, 5, 2, 2>, 0, kUpright, true},
    {TKP_THUMBVERT, DrawTrackThumb<3, 3, 3, 3>, 0, kLying, true},
    {TKP_THUMBLEFT, DrawTrackThumb<5, 2, 2, 5>, 0, kLying, true},
    {TKP_THUMBRIGHT, DrawTrackThumb<2, 5, 5, 2>, 0, kLying, true},
};

}  // namespace

const ThemeClass kProgressTheme = {"Progress", kProgressParts, kProgressColors};
const ThemeClass kTrackBarTheme = {"TrackBar", kTrackBarParts, {}};
