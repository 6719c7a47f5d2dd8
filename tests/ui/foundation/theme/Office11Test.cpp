#include "ColorArithmetic.h"
#include "DesktopTest.h"
#include "FoundationTest.h"
#include "Gradients.h"
#include "Office11Colors.h"
#include "Office11Drawing.h"
#include "Office11Sheet.h"
#include "ReferencePicture.h"
#include "SystemColors.h"
#include "SystemInfo.h"
#include "TBitmap.h"
#include "TCanvas.h"

namespace {

SystemInfo WithScheme(const char* name) {
  SystemInfo system = System();
  system.themeColor = name;
  return system;
}

using Office11Test = FoundationTest<DesktopTest>;

TEST_F(Office11Test, TheThemesColorsTellTheScheme) {
  struct {
    const char* color;
    const char* file;
    int version;
    int scheme;
  } cases[] = {{"NormalColor", "any", 6, 1},
               {"HOMESTEAD", "any", 6, 2},
               {"metallic", "C:\\Themes\\Luna.msstyles", 5, 3},
               {"NormalColor", "any", 5, 0},
               {"Calm", "any", 6, 0}};
  for (const auto& c : cases) {
    SystemInfo system = WithScheme(c.color);
    system.themeFile = c.file;
    system.majorVersion = c.version;
    const ScopedSystem scope(system);
    ReloadOffice11Scheme();
    EXPECT_EQ(CurrentOffice11Scheme(), c.scheme) << c.color << " " << c.file;
  }
}

TEST_F(Office11Test, ColorsFollowTheSchemeOrTheSystem) {
  ReloadOffice11Scheme();
  EXPECT_EQ(Office11Colors()[ocDock1], static_cast<TColor>(GetSysColor(COLOR_BTNFACE)));
  const ScopedSystem blue(WithScheme("NormalColor"));
  ReloadOffice11Scheme();
  EXPECT_EQ(Office11Colors()[ocToolbar1], static_cast<TColor>(RGB(221, 236, 254)));
  EXPECT_EQ(Office11Colors()[ocMenuBand1], Office11Colors()[ocToolbar1]);
}

TEST_F(Office11Test, DrawingsLiveWhileTheSchemeIsHeld) {
  const HBRUSH brush = Office11Brush(ocMenu);
  AcquireOffice11Scheme();
  EXPECT_EQ(Office11Brush(ocMenu), brush);
  ReleaseOffice11Scheme();
  EXPECT_NE(Office11ExpandPlusBitmap(), nullptr) << "the looks hold it";
  units_.reset();
  EXPECT_EQ(Office11ExpandPlusBitmap(), nullptr);
  EXPECT_EQ(Office11Brush(ocMenu), HBRUSH());
  EXPECT_FALSE(DeleteObject(brush));
}

TEST(ColorArithmetic, MixesChannelsInPercent) {
  EXPECT_EQ(BlendColors(clWhite, clBlack, 50), 0x808080);
  EXPECT_EQ(BlendColors(clRed, clBlue, 25), static_cast<TColor>(RGB(64, 0, 191)));
  EXPECT_EQ(DarkenColorByPercent(0x0A0B0C, 50), 0x050506);
  EXPECT_EQ(LightenColorByPercent(0x0000FF, 50), 0x7F7FFF);
  EXPECT_EQ(ColorToRGBQuad(0x336699, 255), 0xFF996633);
}

TEST(ColorArithmetic, HighContrastTakesTheHighlight) {
  const COLORREF face = GetSysColor(COLOR_BTNFACE);
  SetSysColor(COLOR_BTNFACE, 0xFFFFFF);
  EXPECT_EQ(SystemLightColor(-2, 30, 72), static_cast<TColor>(GetSysColor(COLOR_HIGHLIGHT)));
  SetSysColor(COLOR_BTNFACE, face);
}

// The colours that lie along a gradient of 1 to 600 pixels.
class GradientTest : public testing::TestWithParam<bool> {
 protected:
  static std::vector<TColor> Draw(int extent, bool horizontal, auto fill) {
    const auto bitmap = MakeOwned<TBitmap>();
    bitmap->SetSize(horizontal ? extent : 3, horizontal ? 3 : extent);
    fill(bitmap->Canvas()->Handle(), Bounds(0, 0, bitmap->Width(), bitmap->Height()));
    std::vector<TColor> colors;
    for (int i = 0; i < extent; ++i)
      colors.push_back(horizontal ? bitmap->Canvas()->Pixels(i, 1)
                                  : bitmap->Canvas()->Pixels(1, i));
    return colors;
  }
};

TEST_P(GradientTest, BandsReplaceTheSystemsGradient) {
  SystemInfo system = System();
  system.hasImageBlending = false;
  const bool horizontal = GetParam();
  for (const int extent : {1, 2, 10, 256, 300, 600}) {
    const auto fill = [&](HDC dc, const TRect& rect) {
      FillRectWithGradient(dc, rect, 0x102030, 0xF0E0D0, horizontal);
    };
    const auto smooth = Draw(extent, horizontal, fill);
    const ScopedSystem without(system);
    const auto bands = Draw(extent, horizontal, fill);
    EXPECT_EQ(bands.front(), 0x102030);
    EXPECT_EQ(bands.back(), extent > 1 ? 0xF0E0D0 : 0x102030);
    const TRect rect = horizontal ? Bounds(0, 0, extent, 3) : Bounds(0, 0, 3, extent);
    for (int i = 0; i < extent; ++i) {
      const TColor told = GradientColorAt(rect, i, 0x102030, 0xF0E0D0, horizontal);
      EXPECT_NEAR(bands[i] & 255, told & 255, 1) << i << " of " << extent;
      if (extent > 255) {
        EXPECT_NEAR(bands[i] & 255, smooth[i] & 255, 2);
      }
    }
  }
}
INSTANTIATE_TEST_SUITE_P(Directions, GradientTest, testing::Bool());

TEST_F(Office11Test, PictureSheet) {
  constexpr const char* kSchemes[] = {"Calm", "NormalColor", "HomeStead", "Metallic"};
  const auto sheet = MakeOwned<TBitmap>();
  sheet->SetPixelFormat(pf24bit);
  sheet->SetSize(std::size(kSchemes) * kOffice11ColumnWidth, kOffice11ColumnHeight);
  FillRectWithSolidColor(sheet->Canvas()->Handle(), Bounds(0, 0, sheet->Width(), sheet->Height()),
                         clWhite);
  AcquireOffice11Scheme();
  int left = 0;
  for (const char* scheme : kSchemes) {
    const ScopedSystem system(WithScheme(scheme));
    ReloadOffice11Scheme();
    DrawOffice11Column(sheet->Canvas(), left, scheme);
    left += kOffice11ColumnWidth;
  }
  ReleaseOffice11Scheme();
  EXPECT_TRUE(MatchesPicture(sheet->Image(), "ui/foundation/theme/office11.png"));
}

}  // namespace
