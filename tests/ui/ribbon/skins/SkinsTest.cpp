#include <gtest/gtest.h>

#include "BitmapPixels.h"
#include "RibbonSchemes.h"
#include "TCanvas.h"
#include "TdxBarSkinManager.h"

namespace {

class SkinsTest : public testing::Test {
 protected:
  SkinsTest() { StartBarSkins(); }
  ~SkinsTest() override { StopBarSkins(); }
};

// One letter a pixel, a new row at each space.
Owned<TBitmap> Picture(std::string_view rows) {
  const int width = static_cast<int>(std::min(rows.find(' '), rows.size()));
  auto bitmap = MakeOwned<TBitmap>();
  bitmap->SetPixelFormat(pf32bit);
  bitmap->SetSize(width, static_cast<int>(rows.size() + 1) / (width + 1));
  std::uint32_t* pixel = PixelsOf(bitmap.get()).pixels;
  for (char c : rows)
    if (c != ' ') *pixel++ = 0xFF000000 | static_cast<std::uint32_t>(c) * 0x010101;
  return bitmap;
}

std::string Letters(TBitmap* bitmap) {
  std::string text;
  const PixelBuffer pixels = PixelsOf(bitmap);
  for (int y = 0; y < pixels.height; ++y) {
    if (y > 0) text += ' ';
    for (int x = 0; x < pixels.width; ++x)
      text += static_cast<char>(pixels.pixels[y * pixels.width + x] & 0xFF);
  }
  return text;
}

std::string Stretched(std::string_view picture, const TRect& margins, int width, int height) {
  const Owned<TBitmap> source = Picture(picture);
  const auto sheet = std::make_shared<SkinSheet>(TdxGPImage::CreateFromBitmap(source.get()));
  const auto part = MakeOwned<TdxSkinnedRect>();
  part->LoadFromBitmap(sheet, Bounds(0, 0, source->Width(), source->Height()), margins);
  auto target = MakeOwned<TBitmap>();
  target->SetPixelFormat(pf32bit);
  target->SetSize(width, height);
  part->Draw(target->Canvas()->Handle(), Bounds(0, 0, width, height));
  return Letters(target.get());
}

TEST_F(SkinsTest, BordersKeepTheirSizeAndTheMiddleIsStretched) {
  const struct {
    std::string_view picture;
    TRect margins;
    int width, height;
    std::string_view expected;
  } cases[] = {
      {"abc def ghi", {1, 1, 1, 1}, 5, 4, "abbbc deeef deeef ghhhi"},
      {"abc def ghi", {1, 1, 1, 1}, 3, 3, "abc def ghi"},
      // No room for both borders: they share it, the left one gets the smaller half.
      {"aabcc", {2, 0, 2, 0}, 3, 1, "acc"},
      // An enlarged cell leaves its last pixel out.
      {"abbxc", {1, 0, 1, 0}, 8, 1, "abbbbbbc"},
      {"b", {}, 4, 2, "bbbb bbbb"},
      // Borders alone: the last one before the middle goes on.
      {"abcd", {2, 0, 2, 0}, 6, 1, "abbbcd"},
      {"ab", {2, 0, 0, 0}, 4, 1, "abbb"},
  };
  for (const auto& c : cases)
    EXPECT_EQ(Stretched(c.picture, c.margins, c.width, c.height), c.expected) << c.picture;
}

TEST_F(SkinsTest, APartIsThereOnce) {
  const auto skin = MakeOwned<TdxCustomBarSkin>("Test");
  const auto sheet = std::make_shared<SkinSheet>("");
  const auto add = [&](int id, const std::string& name) {
    return skin->AddPartFromBitmap(sheet, {0, 0, 1, 1}, id, name);
  };
  EXPECT_EQ(add(-1, ""), 0);
  EXPECT_EQ(add(-1, ""), 1);
  EXPECT_EQ(add(7, "Caption"), 2);
  EXPECT_THROW(add(7, ""), EdxException);
  EXPECT_THROW(add(8, "caption"), EdxException);
  EXPECT_EQ(skin->Count(), 3);
  EXPECT_EQ(skin->AddPart(nullptr), -1);
}

TEST_F(SkinsTest, ASkinThatSomebodyPaintsWithStays) {
  TdxBarSkinManager* skins = BarSkinManager();
  auto* blue = New<TdxCustomBarSkin>("Blue");
  EXPECT_EQ(skins->AddSkin(blue), 0);
  const auto other = MakeOwned<TdxCustomBarSkin>("BLUE");
  EXPECT_EQ(skins->AddSkin(other.get()), -1);
  EXPECT_EQ(skins->FindSkin("bLuE"), blue);
  EXPECT_EQ(skins->FindSkin("Green"), nullptr);

  SkinUse use;
  use.Set(blue);
  EXPECT_FALSE(skins->RemoveSkin(blue));
  EXPECT_EQ(skins->FindSkin("Blue"), blue);
  use.Set(nullptr);
  EXPECT_TRUE(skins->RemoveSkin(blue));
  EXPECT_EQ(skins->SkinCount(), 0);
}

TEST_F(SkinsTest, WhoUsesASkinMayOutliveIt) {
  auto* blue = New<TdxCustomBarSkin>("Blue");
  BarSkinManager()->AddSkin(blue);
  SkinUse use;
  use.Set(blue);
  StopBarSkins();
  EXPECT_EQ(use.Get(), nullptr);
  StartBarSkins();
}

TEST_F(SkinsTest, SchemesKnowTheirColours) {
  StartRibbonSkins();
  TdxBarSkinManager* skins = BarSkinManager();
  ASSERT_EQ(skins->SkinCount(), 3);
  const struct {
    int key, state;
    TColor expected[3];
  } cases[] = {
      {scEditHotFrame,
       ssDisabledHighlighted,
       {TColor(0xC6BBB1), TColor(0xCCCCCC), TColor(0xCCCCCC)}},
      {scStatusBarText, ssHot, {TColor(0x8B4215), TColor(0x000000), TColor(0x595453)}},
      {scEditFace, ssChecked, {clDefault, clDefault, clDefault}},
      {scEditText, ssDisabled, {clGrayText, clGrayText, clGrayText}},
      {scItemText, ssNormal, {TColor(0x8B4215), TColor(0x464646), TColor(0x5C534C)}},
      {scItemText, ssDisabled, {TColor(0x8D8D8D), TColor(0x8D8D8D), TColor(0x8D8D8D)}},
      // Only normal and hot have a colour.
      {scGalleryFilterText, ssHot, {TColor(0xFF6600), TColor(0x32D2FF), TColor(0x32D2FF)}},
      {scGalleryFilterText, ssPressed, {clDefault, clDefault, clDefault}},
  };
  for (int i = 0; i < 3; ++i) {
    const auto* skin = Cast<TdxCustomRibbonSkin>(skins->Skin(i));
    EXPECT_EQ(skin->Name(), std::vector<std::string>({"Blue", "Black", "Silver"})[std::size_t(i)]);
    for (const auto& c : cases)
      EXPECT_EQ(skin->GetPartColor(c.key, c.state), c.expected[i]) << skin->Name() << c.key;
  }
  StopRibbonSkins();
  EXPECT_EQ(skins->SkinCount(), 0);
}

}  // namespace
