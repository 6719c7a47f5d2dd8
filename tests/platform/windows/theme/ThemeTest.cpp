#include "Theme.h"

#include <gtest/gtest.h>

#include <cmath>

#include "Bitmaps.h"
#include "DeviceContexts.h"
#include "Fills.h"
#include "ReferencePicture.h"
#include "SystemInfo.h"
#include "ThemeSheet.h"
#include "Tones.h"

namespace {

constexpr std::uint32_t kGround = 0xF3F4F6;

// A small bitmap on the window's colour.
class ThemeTest : public testing::Test {
 protected:
  static constexpr int kWidth = 80;
  static constexpr int kHeight = 40;

  ThemeTest() {
    old_ = SelectObject(dc, bitmap_);
    Clear();
  }
  ~ThemeTest() override {
    SelectObject(dc, old_);
    DeleteObject(bitmap_);
    DeleteDC(dc);
  }

  void Clear() { std::fill_n(GetBitmapPixels(bitmap_).pixels, kWidth * kHeight, kGround); }
  std::uint32_t At(int x, int y) const {
    return GetBitmapPixels(bitmap_).pixels[y * kWidth + x] & 0xFFFFFF;
  }

  const HDC dc = CreateCompatibleDC(nullptr);

 private:
  const HBITMAP bitmap_ = CreateBitmap(kWidth, kHeight);
  HBITMAP old_;
};

double Luminance(std::uint32_t color) {
  double sum = 0;
  const double weights[] = {0.0722, 0.7152, 0.2126};
  for (int i = 0; i < 3; ++i) {
    const double c = (color >> 8 * i & 255) / 255.0;
    sum += weights[i] * (c <= 0.04045 ? c / 12.92 : std::pow((c + 0.055) / 1.055, 2.4));
  }
  return sum;
}

double Contrast(std::uint32_t a, std::uint32_t b) {
  const auto [dark, light] = std::minmax({Luminance(a), Luminance(b)});
  return (light + 0.05) / (dark + 0.05);
}

TEST_F(ThemeTest, LooksAsItDid) {
  EXPECT_TRUE(MatchesPicture(DrawThemeSheet(), "platform/windows/theme/theme.png"));
}

TEST_F(ThemeTest, TextIsReadableOnEveryPart) {
  const struct {
    const char* theme;
    int part;
    std::vector<int> states;
    std::uint32_t text;
  } cases[] = {
      {"Button", BP_PUSHBUTTON, {1, 2, 3, 5}, Tones::kText},
      {"ToolBar", TP_BUTTON, {1, 2, 3, 5}, Tones::kText},
      {"Edit", EP_EDITTEXT, {1, 2, 5, 6}, Tones::kText},
      {"ComboBox", CP_FIXEDLIST, {1, 2, 3, 5}, Tones::kText},
      {"Header", HP_HEADERITEM, {1, 2, 3}, Tones::kText},
      {"Tab", TABP_TABITEM, {1, 2, 3}, Tones::kWeakText},
      {"Tab", TABP_PANE, {1}, Tones::kWeakText},
      {"Status", SP_BACKGROUND, {1}, Tones::kWeakText},
      {"Menu", MP_BARITEM, {1, 2, 3}, Tones::kText},
      {"Menu", MP_POPUPITEM, {1, 2}, Tones::kText},
      {"ToolTip", TTP_STANDARD, {1}, Tones::kText},
      {"Progress", PP_CHUNK, {1}, Tones::kSurface},
  };
  for (const auto& c : cases)
    for (int state : c.states) {
      Clear();
      ASSERT_TRUE(
          DrawThemeBackground(OpenThemeData(c.theme), dc, c.part, state, {0, 0, kWidth, kHeight}));
      for (int y = 8; y < kHeight - 8; ++y)
        ASSERT_GE(Contrast(At(kWidth / 2, y), c.text), 4.5)
            << c.theme << " part " << c.part << " state " << state;
    }
}

TEST_F(ThemeTest, RoundPartsLeaveTheGroundAndTheClipAlone) {
  const HTHEME theme = OpenThemeData("button");
  const TRect clip{10, 0, 40, 20};
  DrawThemeBackground(theme, dc, BP_PUSHBUTTON, TS_PRESSED, {0, 0, 60, 30}, &clip);
  EXPECT_EQ(At(9, 5), kGround);
  EXPECT_NE(At(10, 5), kGround);
  EXPECT_NE(At(39, 19), kGround);
  EXPECT_EQ(At(40, 5), kGround);
  EXPECT_EQ(At(20, 20), kGround);
  DrawThemeBackground(theme, dc, BP_PUSHBUTTON, TS_PRESSED, {0, 0, 60, 30});
  EXPECT_EQ(At(0, 0), kGround);
  EXPECT_TRUE(IsThemeBackgroundPartiallyTransparent(theme, BP_PUSHBUTTON, TS_NORMAL));
  // A border is one pixel, whole and straight.
  EXPECT_EQ(At(30, 0), Tones::kPressedBorder);
  EXPECT_NE(At(30, 1), Tones::kPressedBorder);
}

// The library's controls measure these parts and lay themselves out by the answers.
TEST_F(ThemeTest, MeasuresWhatCallersRelyOn) {
  const TRect hundred{0, 0, 100, 100};
  TRect content;
  for (int state = 1; state <= 6; ++state) {
    ASSERT_TRUE(
        GetThemeBackgroundContentRect(OpenThemeData("Edit"), EP_EDITTEXT, state, hundred, content));
    EXPECT_LE(content.Left, 2) << "editors reserve two pixels";
  }
  TSize button, thumb;
  ASSERT_TRUE(GetThemePartSize(OpenThemeData("ScrollBar"), SBP_SIZEBOX, 1, button));
  EXPECT_EQ(button.cx, button.cy);
  ASSERT_TRUE(GetThemePartSize(OpenThemeData("ScrollBar"), SBP_GRIPPERVERT, 1, thumb));
  EXPECT_GE(thumb.cy, 16);
  EXPECT_FALSE(GetThemePartSize(OpenThemeData("Button"), BP_PUSHBUTTON, 1, thumb));

  COLORREF color;
  ASSERT_TRUE(GetThemeColor(OpenThemeData("Tab"), TABP_TABITEM, TS_DISABLED, TMT_TEXTCOLOR, color));
  EXPECT_EQ(color, RGB(0xA3, 0xAA, 0xB3));
  EXPECT_FALSE(GetThemeColor(OpenThemeData("Tab"), TABP_TABITEM, 1, TMT_BORDERCOLOR, color));
}

// The progress edit draws one strip, four pixels outside it, and stretches that.
TEST_F(ThemeTest, ChunksLookTheSameAllAlong) {
  const HTHEME theme = OpenThemeData("Progress");
  DrawThemeBackground(theme, dc, PP_CHUNK, 0, {-4, 0, 1, 20});
  DrawThemeBackground(theme, dc, PP_CHUNK, 0, {20, 0, 70, 20});
  for (int y = 0; y < 20; ++y)
    for (int x : {20, 21, 45, 69}) ASSERT_EQ(At(x, y), At(0, y));
}

TEST_F(ThemeTest, TextLeavesTheGroundAndTheContextAlone) {
  const TRect rect{0, 0, kWidth, kHeight};
  SetTextColor(dc, RGB(0, 0, 0));
  SetBkColor(dc, RGB(255, 0, 0));
  SetBkMode(dc, OPAQUE);
  ASSERT_TRUE(DrawThemeText(OpenThemeData("Button"), dc, BP_PUSHBUTTON, 1, u"Ağ", 0x25, rect));
  EXPECT_EQ(GetBkMode(dc), OPAQUE);
  int dark = 0;
  for (int y = 0; y < kHeight; ++y)
    for (int x = 0; x < kWidth; ++x) {
      ASSERT_NE(At(x, y), 0xFF0000u);
      dark += At(x, y) < 0x808080;
    }
  EXPECT_GT(dark, 10);
}

TEST_F(ThemeTest, AnyStateAndSizeCanBeDrawn) {
  const TRect rects[] = {{0, 0, 1, 1}, {5, 5, 5, 9}, {-9, -9, 3, 4}, {70, 30, 200, 200}};
  for (const char* name : {"Button", "ComboBox", "Edit", "ExplorerBar", "Header", "ListBox",
                           "ListView", "Menu", "Progress", "Rebar", "ScrollBar", "Spin", "Status",
                           "Tab", "ToolBar", "ToolTip", "TrackBar", "TreeView", "Window"}) {
    const HTHEME theme = OpenThemeData(name);
    ASSERT_TRUE(theme) << name;
    for (int part = 0; part < 25; ++part)
      for (int state = -1; state < 20; ++state)
        for (const TRect& rect : rects) DrawThemeBackground(theme, dc, part, state, rect);
  }
}

TEST_F(ThemeTest, FailsHarmlesslyWithoutStyles) {
  SystemInfo plain = System();
  plain.hasThemes = false;
  const ScopedSystem scope(plain);
  EXPECT_FALSE(IsThemeActive());
  const HTHEME theme = OpenThemeData("Button");
  EXPECT_FALSE(theme);
  TRect content;
  TSize size;
  COLORREF color;
  ThemeName name;
  EXPECT_FALSE(DrawThemeBackground(theme, dc, BP_PUSHBUTTON, 1, {0, 0, 20, 20}));
  EXPECT_EQ(At(10, 10), kGround);
  EXPECT_FALSE(GetThemeBackgroundContentRect(theme, BP_PUSHBUTTON, 1, {0, 0, 20, 20}, content));
  EXPECT_FALSE(GetThemePartSize(theme, BP_CHECKBOX, 1, size));
  EXPECT_FALSE(GetThemeColor(theme, BP_PUSHBUTTON, 1, TMT_TEXTCOLOR, color));
  EXPECT_FALSE(GetThemeBackgroundRegion(theme, BP_PUSHBUTTON, 1, {0, 0, 20, 20}));
  EXPECT_FALSE(IsThemeBackgroundPartiallyTransparent(theme, BP_PUSHBUTTON, 1));
  EXPECT_FALSE(GetCurrentThemeName(name));
}

}  // namespace
