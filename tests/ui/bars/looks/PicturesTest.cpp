#include "BarsTest.h"
#include "TBitmap.h"
#include "TCanvas.h"
#include "TImageList.h"
#include "TdxBarBackgrounds.h"
#include "TdxBarEdit.h"

namespace {

// Pictures are prepared once; what people see follows every change all the same.
class PicturesTest : public BarsTest {
 protected:
  void SetUp() override {
    BarsTest::SetUp();
    bar = AddBar("Tools");
    button = Add(bar, "Save");
  }
  static Owned<TBitmap> Filled(TColor color) {
    auto picture = MakeOwned<TBitmap>();
    picture->SetSize(16, 16);
    picture->Canvas()->Brush()->SetColor(clFuchsia);
    picture->Canvas()->FillRect({0, 0, 16, 16});
    picture->Canvas()->Brush()->SetColor(color);
    picture->Canvas()->FillRect({2, 2, 14, 14});
    return picture;
  }
  // In the picture's middle.
  TColor Shown() {
    Application()->ProcessMessages();
    const TPoint middle = Middle(button);
    const std::uint32_t pixel = display().Screen().Row(middle.Y)[middle.X];
    return static_cast<TColor>((pixel & 0xFF) << 16 | (pixel & 0xFF00) | (pixel >> 16 & 0xFF));
  }

  TdxBar* bar = nullptr;
  TdxBarButton* button = nullptr;
};

TEST_F(PicturesTest, AreThoseOfTheItem) {
  button->SetGlyph(Filled(clRed).get());
  EXPECT_EQ(Shown(), clRed);
  button->SetGlyph(Filled(clBlue).get());
  EXPECT_EQ(Shown(), clBlue);
  button->Glyph()->Canvas()->Brush()->SetColor(clLime);
  button->Glyph()->Canvas()->FillRect({4, 4, 12, 12});
  EXPECT_EQ(Shown(), clLime);
  button->SetEnabled(false);
  EXPECT_NE(Shown(), clLime);
  button->SetEnabled(true);
  EXPECT_EQ(Shown(), clLime);
  button->GetLink(0)->SetUserGlyph(Filled(clRed).get());
  EXPECT_EQ(Shown(), clRed);
  button->GetLink(0)->SetUserDefine({});
  EXPECT_EQ(Shown(), clLime);
}

// A field is lower than a button with a large icon.
TEST_F(PicturesTest, KeepTheirShapeBeforeAField) {
  manager->SetStyle(bmsOffice11);
  manager->ImageOptions()->SetLargeIcons(true);
  auto* edit = Add<TdxBarEdit>(bar, "Name");
  edit->SetGlyph(Filled(clRed).get());
  Application()->ProcessMessages();
  const TRect item = ScreenRect(ControlOf(edit));
  const PixelImage screen = display().Screen();
  TRect red;
  for (int y = item.Top; y < item.Bottom; ++y)
    for (int x = item.Left; x < item.Right; ++x)
      if ((screen.Row(y)[x] & 0xFFFFFF) == 0xFF0000) UnionRect(red, red, {x, y, x + 1, y + 1});
  EXPECT_EQ(red.Width(), 12);
  EXPECT_EQ(red.Height(), 12);
}

TEST_F(PicturesTest, ThatLieBelowAMenuLeaveItsBorder) {
  auto* file = Add<TdxBarSubItem>(bar, "File");
  Add(file, "New");
  const auto picture = MakeOwned<TBitmap>();
  picture->SetSize(8, 8);
  picture->Canvas()->Brush()->SetColor(clRed);
  picture->Canvas()->FillRect({0, 0, 8, 8});
  manager->Backgrounds()->SetSubMenu(picture.get());
  Click(file);
  const TPoint corner = file->ItemLinks()->BarControl()->ClientToScreen({});
  const PixelImage screen = display().Screen();
  EXPECT_NE(screen.Row(corner.Y + 9)[corner.X] & 0xFFFFFF, 0xFF0000u);
  EXPECT_EQ(screen.Row(corner.Y + 9)[corner.X + 1] & 0xFFFFFF, 0xFF0000u);
}

TEST_F(PicturesTest, AreThoseOfTheList) {
  auto* images = New<TImageList>(form);
  images->AddMasked(Filled(clRed).get(), clFuchsia);
  images->AddMasked(Filled(clBlue).get(), clFuchsia);
  manager->ImageOptions()->SetImages(images);
  button->SetImageIndex(0);
  EXPECT_EQ(Shown(), clRed);
  button->SetImageIndex(1);
  EXPECT_EQ(Shown(), clBlue);
  images->Replace(1, Filled(clLime).get(), nullptr);
  EXPECT_EQ(Shown(), clLime);
  auto* others = New<TImageList>(form);
  for (int i = 0; i < 2; ++i) others->AddMasked(Filled(clRed).get(), clFuchsia);
  manager->ImageOptions()->SetImages(others);
  EXPECT_EQ(Shown(), clRed);
}

}  // namespace
