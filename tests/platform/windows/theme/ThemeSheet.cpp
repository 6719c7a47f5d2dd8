#include "ThemeSheet.h"

#include "Bitmaps.h"
#include "DeviceContexts.h"
#include "Fills.h"
#include "Theme.h"
#include "Tones.h"

namespace {

constexpr int kWidth = 760;
constexpr int kHeight = 610;
constexpr int kMargin = 12;
constexpr int kGap = 8;

struct Strip {
  const char* theme;
  int part;
  TSize size;
  int states;
};

constexpr Strip kStrips[] = {
    {"Button", BP_PUSHBUTTON, {69, 65}, 5},
    {"Button", BP_PUSHBUTTON, {52, 20}, 5},
    {"ToolBar", TP_BUTTON, {52, 22}, 5},
    {"Button", BP_CHECKBOX, {15, 15}, 12},
    {"Button", BP_RADIOBUTTON, {15, 15}, 8},
    {"Edit", EP_EDITTEXT, {84, 21}, 6},
    {"ComboBox", CP_FIXEDLIST, {84, 21}, 5},
    {"ComboBox", CP_DROPDOWNBUTTON, {17, 19}, 4},
    {"ComboBox", CP_DROPDOWNBUTTONRIGHT, {16, 17}, 4},
    {"Spin", SPNP_UP, {16, 9}, 4},
    {"Spin", SPNP_DOWN, {16, 9}, 4},
    {"Spin", SPNP_UPHORZ, {17, 17}, 4},
    {"Spin", SPNP_DOWNHORZ, {17, 17}, 4},
    {"Header", HP_HEADERITEM, {80, 21}, 3},
    {"Header", HP_HEADERITEMRIGHT, {80, 21}, 1},
    {"Tab", TABP_TABITEM, {76, 22}, 4},
    {"Progress", PP_BAR, {150, 21}, 1},
    {"Progress", PP_CHUNK, {90, 17}, 1},
    {"Progress", PP_BARVERT, {21, 60}, 1},
    {"Progress", PP_CHUNKVERT, {15, 40}, 1},
    {"ScrollBar", SBP_ARROWBTN, {17, 17}, 16},
    {"ScrollBar", SBP_THUMBVERT, {17, 60}, 4},
    {"ScrollBar", SBP_THUMBHORZ, {60, 17}, 4},
    {"ScrollBar", SBP_TRACKVERTAFTER, {17, 30}, 4},
    {"ScrollBar", SBP_SIZEBOX, {17, 17}, 1},
    {"TrackBar", TKP_TRACK, {90, 5}, 1},
    {"TrackBar", TKP_THUMB, {11, 19}, 5},
    {"TrackBar", TKP_THUMBTOP, {11, 19}, 5},
    {"TrackBar", TKP_THUMBBOTTOM, {11, 19}, 5},
    {"TrackBar", TKP_THUMBLEFT, {19, 11}, 5},
    {"TrackBar", TKP_THUMBRIGHT, {19, 11}, 5},
    {"Button", BP_GROUPBOX, {90, 50}, 2},
    {"Tab", TABP_PANE, {90, 50}, 1},
    {"ListBox", LBP_BORDER, {60, 50}, 1},
    {"ListView", LVP_FRAME, {60, 50}, 1},
    {"TreeView", TVP_GLYPH, {11, 11}, 2},
    {"ExplorerBar", EBP_GROUPEXPAND, {15, 15}, 3},
    {"ExplorerBar", EBP_GROUPCOLLAPSE, {15, 15}, 3},
    {"Window", WP_SMALLCLOSEBUTTON, {15, 15}, 4},
    {"Window", WP_MDIMINBUTTON, {15, 15}, 4},
    {"Window", WP_MDIRESTOREBUTTON, {15, 15}, 4},
    {"ToolBar", TP_SPLITBUTTONDROPDOWN, {13, 22}, 5},
    {"ToolBar", TP_SEPARATOR, {6, 22}, 1},
    {"ToolBar", TP_SEPARATORVERT, {40, 6}, 1},
    {"Rebar", RP_GRIPPER, {8, 24}, 1},
    {"Rebar", RP_GRIPPERVERT, {24, 8}, 1},
    {"Status", SP_BACKGROUND, {100, 22}, 1},
    {"Status", SP_PANE, {60, 22}, 1},
    {"Menu", MP_BARITEM, {50, 20}, 3},
    {"Menu", MP_POPUP, {90, 50}, 1},
    {"Menu", MP_POPUPITEM, {90, 22}, 2},
    {"Menu", MP_SEPARATOR, {60, 7}, 1},
    {"Menu", MP_CHECK, {15, 15}, 1},
    {"Menu", MP_BULLET, {15, 15}, 1},
    {"Menu", MP_SUBMENU, {7, 7}, 1},
    {"ToolTip", TTP_STANDARD, {90, 22}, 1},
    {"Panel", PNP_LOWERED, {90, 22}, 1},
    {"Panel", PNP_RAISED, {90, 22}, 1},
};

}  // namespace

PixelImage DrawThemeSheet() {
  const HDC dc = CreateCompatibleDC(nullptr);
  const HBITMAP bitmap = CreateBitmap(kWidth, kHeight);
  const HBITMAP old = SelectObject(dc, bitmap);
  const HBRUSH ground = CreateSolidBrush(RGB(0xF3, 0xF4, 0xF6));
  FillRect(dc, {0, 0, kWidth, kHeight}, ground);

  int x = kMargin, y = kMargin, rowHeight = 0;
  for (const Strip& strip : kStrips) {
    const bool touching = std::string_view(strip.theme) == "Header";
    const int step = strip.size.cx + (touching ? 0 : kGap);
    if (x > kMargin && x + strip.states * step > kWidth - kMargin) {
      x = kMargin;
      y += rowHeight + kGap;
      rowHeight = 0;
    }
    const HTHEME theme = OpenThemeData(strip.theme);
    for (int i = 0; i < strip.states; ++i, x += step)
      DrawThemeBackground(theme, dc, strip.part, i + 1, Bounds(x, y, strip.size.cx, strip.size.cy));
    x += kGap;
    rowHeight = std::max(rowHeight, strip.size.cy);
  }

  PixelImage sheet(kWidth, kHeight, 24);
  const PixelBuffer pixels = GetBitmapPixels(bitmap);
  for (int i = 0; i < kWidth * kHeight; ++i) sheet.pixels[i] = pixels.pixels[i] & 0xFFFFFF;
  SelectObject(dc, old);
  DeleteObject(bitmap);
  DeleteObject(ground);
  DeleteDC(dc);
  return sheet;
}
