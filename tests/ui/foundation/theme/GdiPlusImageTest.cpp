#include <filesystem>

#include "ClassRegistry.h"
#include "DesktopTest.h"
#include "Files.h"
#include "FoundationUnits.h"
#include "Gradients.h"
#include "GraphicClasses.h"
#include "ReferencePicture.h"
#include "SystemInfo.h"
#include "TCanvas.h"
#include "TPicture.h"
#include "TStream.h"
#include "TdxGPGraphics.h"
#include "TdxPNGImage.h"

namespace {

// One colour in every pixel, alpha included.
Owned<TBitmap> Filled(int width, int height, std::uint32_t pixel, TPixelFormat format = pf32bit) {
  auto bitmap = MakeOwned<TBitmap>();
  bitmap->SetPixelFormat(format);
  bitmap->SetSize(width, height);
  for (int y = 0; y < height; ++y) std::fill_n(bitmap->ScanLine(y), width, pixel);
  return bitmap;
}

Owned<TdxPNGImage> PngOf(TBitmap* bitmap) {
  auto png = MakeOwned<TdxPNGImage>();
  png->Assign(bitmap);
  return png;
}

std::string Saved(TGraphic* graphic) {
  const auto stream = MakeOwned<TStringStream>();
  graphic->SaveToStream(stream.get());
  return stream->Bytes();
}

std::uint32_t PixelOf(TBitmap* bitmap, int x = 0, int y = 0) {
  return bitmap->ScanLine(y)[x];
}

TEST(GdiPlusAccess, TellsErrorsAndColors) {
  try {
    CheckGdipStatus(gpInvalidParameter);
    FAIL();
  } catch (const EdxGdipException& error) {
    EXPECT_EQ(error.Message(), "Invalid operation in GDI+ (Code: 2)");
    EXPECT_EQ(error.Status(), gpInvalidParameter);
  }
  EXPECT_EQ(ColorToGdipColor(clNone, 200), 0u);
  EXPECT_EQ(ColorToGdipColor(clRed, 128), 0x80FF0000);
  GpClassId png, none;
  EXPECT_TRUE(FindImageEncoder("IMAGE/PNG", png));
  EXPECT_FALSE(FindImageEncoder("image/webp", none));
}

TEST(PNGImage, KeepsAlphaThroughItsFile) {
  const auto bitmap = Filled(3, 2, 0x80402010);  // scaled by its alpha
  const auto png = PngOf(bitmap.get());
  const std::string file = Saved(png.get());
  EXPECT_TRUE(file.starts_with("\x89PNG"));

  const auto read = MakeOwned<TdxPNGImage>();
  const auto stream = MakeOwned<TStringStream>(std::string_view(file));
  read->LoadFromStream(stream.get());
  EXPECT_EQ(read->Width(), 3);
  EXPECT_TRUE(read->SameImageAs(png.get()));
  const auto back = MakeOwned<TBitmap>();
  back->Assign(read.get());
  EXPECT_EQ(PixelOf(back.get(), 2, 1), 0x80402010);

  EXPECT_FALSE(read->SameImageAs(PngOf(Filled(3, 2, 0x80402011).get()).get()));
  EXPECT_FALSE(read->SameImageAs(PngOf(Filled(2, 2, 0x80402010).get()).get()));
}

TEST(PNGImage, BitmapsWithoutAlphaAreOpaque) {
  for (const TPixelFormat format : {pf24bit, pfDevice}) {
    const auto png = PngOf(Filled(2, 2, 0x123456, format).get());
    EXPECT_EQ(PixelOf(png->ToBitmap().get()), 0xFF123456) << format;
  }
}

TEST(PNGImage, ReadsWhatItIsGiven) {
  const auto bitmap = Filled(4, 4, 0x80402010);
  const struct {
    std::string bytes;
    int width;
  } cases[] = {{Saved(bitmap.get()), 4}, {"", 0}, {std::string(13, 'B'), 0}};
  for (const auto& c : cases) {
    const auto stream = MakeOwned<TStringStream>(std::string_view(c.bytes));
    const auto png = PngOf(bitmap.get());
    png->LoadFromStream(stream.get());
    EXPECT_EQ(png->Width(), c.width);
    EXPECT_EQ(png->IsEmpty(), c.width == 0);
    if (c.width == 0) {
      EXPECT_EQ(Saved(png.get()), "");
    }
  }
  const auto damaged = MakeOwned<TStringStream>(std::string_view("This is no picture at all"));
  const auto png = PngOf(bitmap.get());
  EXPECT_THROW(png->LoadFromStream(damaged.get()), EdxGdipException);
  EXPECT_EQ(png->Width(), 4) << "a failure leaves it as it was";
}

TEST(PNGImage, WhatIsDrawnOnItIsOpaqueAndTheRestAsItWas) {
  const auto picture = MakeOwned<TPicture>();
  picture->SetGraphic(PngOf(Filled(40, 40, 0x80402010).get()).get());
  TBitmap* bitmap = picture->Bitmap();
  TCanvas* canvas = bitmap->Canvas();
  canvas->Brush()->SetColor(clRed);
  canvas->FillRect({0, 0, 10, 10});
  canvas->SetPixels(12, 0, clBlack);
  canvas->MoveTo(14, 0);
  canvas->LineTo(14, 10);
  canvas->Draw(20, 0, Filled(4, 4, 0x0000FF, pf24bit).get());
  canvas->Draw(25, 0, Filled(4, 4, 0x0000FF, pfDevice).get());
  canvas->Draw(30, 0, Filled(4, 4, 0x0000FF, pf32bit).get());
  canvas->Brush()->SetStyle(bsClear);
  canvas->Font()->SetColor(clBlack);
  canvas->Font()->SetHeight(-20);
  canvas->Font()->SetStyle({fsBold});
  canvas->TextOut(0, 18, "H");
  const auto saved = PngOf(bitmap)->ToBitmap();
  EXPECT_EQ(PixelOf(saved.get(), 5, 5), 0xFFFF0000);
  EXPECT_EQ(PixelOf(saved.get(), 12, 0), 0xFF000000);
  EXPECT_EQ(PixelOf(saved.get(), 14, 5), 0xFF000000);
  EXPECT_EQ(PixelOf(saved.get(), 22, 2), 0xFF0000FF);
  EXPECT_EQ(PixelOf(saved.get(), 27, 2), 0xFF0000FF);
  EXPECT_EQ(PixelOf(saved.get(), 32, 2), 0xFF0000FF);
  EXPECT_EQ(PixelOf(saved.get(), 35, 35), 0x80402010);
  int black = 0;
  for (int y = 20; y < 40; ++y)
    for (int x = 0; x < 20; ++x) {
      EXPECT_GE(PixelOf(saved.get(), x, y) >> 24, 0x80u);
      black += PixelOf(saved.get(), x, y) == 0xFF000000;
    }
  EXPECT_GT(black, 5);

  // On a white ground, and where there is no transparency.
  const auto ground = Filled(40, 40, 0xFFFFFF, pf24bit);
  ground->Canvas()->Draw(0, 0, bitmap);
  const auto flat = MakeOwned<TBitmap>();
  flat->Assign(bitmap);
  flat->SetPixelFormat(pf24bit);
  for (TBitmap* seen : {ground.get(), flat.get()}) {
    EXPECT_EQ(PixelOf(seen, 5, 5) & 0xFFFFFF, 0xFF0000u);
    EXPECT_EQ(PixelOf(seen, 35, 35) & 0xFFFFFF, 0xBF9F8Fu);
  }
}

// A rubber band, and a figure that is laid on by its mask.
TEST(PNGImage, WhatOnlyChangesColoursLeavesItsTransparency) {
  const auto picture = MakeOwned<TBitmap>();
  picture->Assign(PngOf(Filled(4, 4, 0xFF0000FF).get()).get());
  TCanvas* canvas = picture->Canvas();
  for (const TPenMode mode : {pmXor, pmNotXor, pmNot}) {
    canvas->Pen()->SetMode(mode);
    canvas->Pen()->SetColor(mode == pmNotXor ? clBlack : clWhite);
    for (const std::uint32_t expected : {0xFFFFFF00, 0xFF0000FF}) {
      canvas->MoveTo(0, 0);
      canvas->LineTo(4, 0);
      EXPECT_EQ(PixelOf(picture.get(), 2, 0), expected) << mode;
    }
  }
  canvas->SetCopyMode(SRCAND);
  canvas->Draw(0, 0, Filled(4, 4, 0, pf24bit).get());
  canvas->SetCopyMode(SRCPAINT);
  canvas->Draw(0, 0, Filled(4, 4, 0x00FF00, pf24bit).get());
  EXPECT_EQ(PixelOf(picture.get(), 2, 0), 0xFF00FF00);
}

TEST(PNGImage, ADrawingWithoutAlphaIsOpaque) {
  const auto drawing = Filled(4, 4, 0);
  EXPECT_EQ(PixelOf(PngOf(drawing.get())->ToBitmap().get()), 0u);
  drawing->Canvas()->SetPixels(1, 1, clRed);
  const auto png = PngOf(drawing.get())->ToBitmap();
  EXPECT_EQ(PixelOf(png.get(), 1, 1), 0xFFFF0000);
  EXPECT_EQ(PixelOf(png.get(), 0, 0), 0xFF000000);
}

using PNGUnitTest = DesktopTest;

TEST_F(PNGUnitTest, PicturesAreSavedAsAnyKind) {
  const UnitRun units(FoundationUnits());
  const std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / "kinds";
  std::filesystem::create_directories(folder);
  const auto file = [&](std::string_view name) { return TFileName::FromBytes(folder / name); };
  const auto first = MakeOwned<TPicture>();
  first->SetGraphic(Filled(16, 16, 0x804020, pf24bit).get());
  for (const char* from : {"a.bmp", "a.png", "a.jpg"}) {
    first->SaveToFile(file(from));
    for (const char* to : {"b.bmp", "b.png", "b.jpg"}) {
      const auto picture = MakeOwned<TPicture>();
      picture->LoadFromFile(file(from));
      picture->SaveToFile(file(to));
      picture->LoadFromFile(file(to));
      const std::uint32_t pixel = PixelOf(picture->Bitmap(), 8, 8);
      EXPECT_NEAR(pixel >> 16 & 255, 0x80, 3) << from << to;
      EXPECT_NEAR(pixel & 255, 0x20, 3) << from << to;
    }
  }
  // So is a bitmap by itself, and it reads them all.
  for (const char* name : {"c.bmp", "c.png", "c.jpg"}) {
    Filled(16, 16, 0x804020, pf24bit)->SaveToFile(file(name));
    first->LoadFromFile(file(name));
    const auto bitmap = MakeOwned<TBitmap>();
    bitmap->LoadFromFile(file(name));
    for (TBitmap* read : {first->Bitmap(), bitmap.get()})
      EXPECT_NEAR(PixelOf(read, 8, 8) >> 16 & 255, 0x80, 3) << name;
  }
  // What shines through lies on white.
  first->SetGraphic(PngOf(Filled(16, 16, 0x80000000).get()).get());
  first->SaveToFile(file("a.jpg"));
  first->LoadFromFile(file("a.jpg"));
  EXPECT_NEAR(PixelOf(first->Bitmap(), 8, 8) & 255, 127, 3);
  // A download that was broken off.
  for (const char* rest : {"", "\x89PNG"}) {
    WriteFile(file("rest.png"), rest);
    EXPECT_THROW(first->LoadFromFile(file("rest.png")), EInvalidGraphic);
    EXPECT_EQ(first->Width(), 16);
  }
  std::filesystem::remove_all(folder);
}

TEST_F(PNGUnitTest, APhotoWithALogoIsSavedWhole) {
  const UnitRun units(FoundationUnits());
  const TFileName name = TFileName::FromBytes(std::filesystem::path(testing::TempDir()) / "l.png");
  const Owned<TBitmap> photo = Filled(2, 1, 0x0000FF);
  photo->Canvas()->Draw(0, 0, Filled(1, 1, 0xFFFF0000).get());
  photo->SaveToFile(name);
  EXPECT_EQ(DecodePicture(ReadFile(name)).pixels, (std::vector{0xFFFF0000u, 0xFF0000FFu}));
  EXPECT_EQ(PixelOf(PngOf(photo.get())->ToBitmap().get(), 1), 0xFF0000FF);
}

TEST_F(PNGUnitTest, IsKnownWhileGdiPlusIsThere) {
  {
    const UnitRun units(FoundationUnits());
    EXPECT_EQ(FindGraphicClass("TdxPNGImage"), TdxPNGImage::Class());
    EXPECT_EQ(GetClass("TdxPNGImage"), TdxPNGImage::Class());
  }
  EXPECT_EQ(FindGraphicClass("TdxPNGImage"), nullptr);

  SystemInfo system = System();
  system.hasGdiPlus = false;
  const ScopedSystem without(system);
  const UnitRun units(FoundationUnits());
  EXPECT_FALSE(GdiPlusAvailable());
  EXPECT_EQ(FindGraphicClass("TdxPNGImage"), nullptr);
  EXPECT_TRUE(PngOf(Filled(2, 2, 0xFFFFFFFF).get())->IsEmpty());
}

TEST(GPImage, BlendsAnotherOverItself) {
  const auto red = TdxGPImage::CreateFromBitmap(Filled(4, 4, 0xFFFF0000).get());
  const auto blue = TdxGPImage::CreateFromBitmap(Filled(2, 2, 0xFF0000FF).get());
  const auto mixed = red.BlendWith(blue, 128).MakeBitmap();
  EXPECT_EQ(mixed->Width(), 4);
  EXPECT_NEAR(PixelOf(mixed.get(), 3, 3) >> 16 & 255, 127, 1);
  EXPECT_NEAR(PixelOf(mixed.get(), 3, 3) & 255, 128, 1);
  EXPECT_EQ(PixelOf(mixed.get(), 3, 3) >> 24, 255);
}

// A disc that fades out, on stripes: as it is, fainter, enlarged and made smaller; gradients with
// transparency.
TEST(GPImage, PictureSheet) {
  const auto disc = MakeOwned<TBitmap>();
  disc->SetPixelFormat(pf32bit);
  disc->SetSize(48, 48);
  for (int y = 0; y < 48; ++y)
    for (int x = 0; x < 48; ++x) {
      const int distance = (2 * x - 47) * (2 * x - 47) + (2 * y - 47) * (2 * y - 47);
      const auto alpha = std::uint32_t(distance > 47 * 47 ? 0 : 255 - 150 * y / 48);
      disc->ScanLine(y)[x] =
          alpha << 24 | 47 * alpha / 255 << 16 | 111 * alpha / 255 << 8 | 222 * alpha / 255;
    }
  const auto png = PngOf(disc.get());

  const auto sheet = MakeOwned<TBitmap>();
  sheet->SetPixelFormat(pf24bit);
  sheet->SetSize(420, 130);
  const HDC dc = sheet->Canvas()->Handle();
  for (int x = 0; x < sheet->Width(); x += 10)
    FillRectWithSolidColor(dc, Bounds(x, 0, 10, 130), x % 20 ? 0xF6F4F3 : 0xE3DDD9);
  sheet->Canvas()->Draw(10, 10, png.get());
  {
    TdxGPGraphics graphics(dc);
    graphics.DrawBitmap(disc.get(), Bounds(68, 10, 48, 48), 128);
    graphics.DrawBitmap(disc.get(), Bounds(126, 10, 48, 48), 64);
  }
  sheet->Canvas()->StretchDraw(Bounds(184, 10, 110, 110), png.get());
  sheet->Canvas()->StretchDraw(Bounds(10, 70, 16, 16), png.get());
  FillGradientRectGdip(dc, Bounds(304, 10, 106, 50), clRed, clBlue, gpGradientHorizontal, 255, 40);
  FillGradientRectGdip(dc, Bounds(304, 70, 106, 50), clGreen, clNone, gpGradientVertical);
  EXPECT_TRUE(MatchesPicture(sheet->Image(), "ui/foundation/theme/png.png"));
}

}  // namespace
