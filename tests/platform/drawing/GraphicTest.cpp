#include <gtest/gtest.h>

#include <filesystem>

#include "ClassRegistry.h"
#include "Files.h"
#include "FormText.h"
#include "GraphicClasses.h"
#include "PictureFiles.h"
#include "Published.h"
#include "Resources.h"
#include "TCanvas.h"
#include "TChangeLink.h"
#include "TIcon.h"
#include "TImageList.h"
#include "TJPEGImage.h"
#include "TMetafile.h"
#include "TPicture.h"
#include "TStream.h"
#include "TestFolder.h"

namespace {

class TNewsCounter : public TObject {
  CLASS(TNewsCounter, TObject)
 public:
  int count = 0;
  TObject* dying = nullptr;
  void Count(TObject*) { ++count; }
  void FreeOther(TObject*) { Free(dying); }
  int Take() { return std::exchange(count, 0); }
};

Owned<TBitmap> MakeBitmap(int width, int height, TColor color, TPixelFormat format = pf24bit) {
  auto bitmap = MakeOwned<TBitmap>();
  bitmap->SetPixelFormat(format);
  bitmap->SetSize(width, height);
  bitmap->Canvas()->Brush()->SetColor(color);
  bitmap->Canvas()->FillRect(Bounds(0, 0, width, height));
  return bitmap;
}

TColor At(TBitmap* bitmap, int x, int y) {
  return bitmap->Canvas()->Pixels(x, y);
}

TEST(Bitmap, SharesItsPixelsUntilOneSideChanges) {
  for (const bool hasContext : {true, false}) {
    const auto original = MakeBitmap(4, 4, clRed);
    if (!hasContext) original->Dormant();
    const auto copy = MakeOwned<TBitmap>();
    copy->Assign(original.get());
    copy->Canvas()->SetPixels(0, 0, clBlue);
    original->Canvas()->SetPixels(1, 0, clLime);
    EXPECT_EQ(At(copy.get(), 0, 0), clBlue);
    EXPECT_EQ(At(copy.get(), 1, 0), clRed);
    EXPECT_EQ(At(original.get(), 0, 0), clRed);
    EXPECT_EQ(At(original.get(), 1, 0), clLime);
    EXPECT_NE(copy->Handle(), original->Handle());
  }
}

TEST(Bitmap, ReportsEachChangeOnce) {
  const auto counter = MakeOwned<TNewsCounter>();
  const auto bitmap = MakeOwned<TBitmap>();
  bitmap->OnChange = TNotifyEvent::Of<&TNewsCounter::Count>(counter.get());
  const auto reported = [&](auto change) {
    change();
    return counter->Take();
  };
  EXPECT_EQ(reported([&] { bitmap->SetWidth(4); }), 1);
  EXPECT_EQ(reported([&] { bitmap->SetWidth(4); }), 0);
  EXPECT_EQ(reported([&] { bitmap->SetHeight(4); }), 1);
  EXPECT_EQ(reported([&] { bitmap->SetPixelFormat(pf24bit); }), 1);
  EXPECT_EQ(reported([&] { bitmap->Canvas()->SetPixels(0, 0, clRed); }), 1);
  EXPECT_EQ(reported([&] { bitmap->Assign(MakeBitmap(2, 2, clRed).get()); }), 1);
  EXPECT_EQ(reported([&] { bitmap->Assign(nullptr); }), 1);
  EXPECT_TRUE(bitmap->IsEmpty());
}

TEST(Bitmap, KeepsWhatOldAndNewSizeShare) {
  const auto bitmap = MakeBitmap(3, 3, clRed, pf32bit);
  bitmap->SetSize(5, 2);
  EXPECT_EQ(At(bitmap.get(), 2, 1), clRed);
  EXPECT_EQ(bitmap->ScanLine(1)[3], 0u);
  // The logo editor counts on both.
  EXPECT_EQ(At(bitmap.get(), 3, 1), 0);
  EXPECT_NE(At(bitmap.get(), 5, 0), 0);
  bitmap->Canvas()->SetPixels(-1, 0, clRed);
}

TEST(Bitmap, DrawsTransparentOnAnyGround) {
  const auto picture = MakeBitmap(2, 2, clFuchsia);
  picture->Canvas()->SetPixels(1, 0, clBlue);
  EXPECT_EQ(picture->TransparentColor(), clFuchsia);
  picture->SetTransparent(true);
  const auto ground = MakeBitmap(4, 4, clYellow);
  ground->Canvas()->StretchDraw({0, 0, 4, 4}, picture.get());
  EXPECT_EQ(At(ground.get(), 0, 0), clYellow);
  EXPECT_EQ(At(ground.get(), 3, 1), clBlue);
  EXPECT_EQ(At(ground.get(), 3, 2), clYellow);
}

TEST(Bitmap, KeepsItsThinLinesWhenItIsMadeSmaller) {
  const auto picture = MakeBitmap(100, 100, clWhite);
  for (int x = 3; x < 100; x += 10) {
    picture->Canvas()->MoveTo(x, 0);
    picture->Canvas()->LineTo(x, 100);
  }
  const auto ground = MakeBitmap(20, 20, clYellow);
  ground->Canvas()->StretchDraw({0, 0, 20, 20}, picture.get());
  for (int x = 0; x < 20; x += 2) EXPECT_LT(At(ground.get(), x, 9), 0xE8E8E8) << x;
}

// Two colours are black and white, whatever the canvas draws with.
TEST(Bitmap, AMaskIsBlackAndWhite) {
  const auto mask = MakeBitmap(2, 1, clWhite, pf1bit);
  mask->Canvas()->SetPixels(0, 0, clBlack);
  const auto ground = MakeBitmap(2, 1, clYellow);
  ground->Canvas()->Font()->SetColor(clRed);
  ground->Canvas()->Draw(0, 0, mask.get());
  EXPECT_EQ(At(ground.get(), 0, 0), clBlack);
  EXPECT_EQ(At(ground.get(), 1, 0), clWhite);
}

TEST(Bitmap, ABadFileLeavesThePictureAsItWas) {
  const auto bitmap = MakeBitmap(2, 2, clRed);
  bitmap->SetDotsPerInch(300);
  const auto stream = MakeOwned<TMemoryStream>();
  bitmap->SaveToStream(stream.get());
  const std::string file = stream->Bytes();
  stream->WriteBuffer("more", 4);
  stream->SetPosition(0);
  const auto again = MakeOwned<TBitmap>();
  again->LoadFromStream(stream.get());
  EXPECT_EQ(again->DotsPerInch(), 300);
  EXPECT_EQ(stream->BytesLeft(), 4);
  for (const std::string_view bad : {std::string_view(file).substr(0, 60), std::string_view("GIF")})
    EXPECT_THROW(again->LoadFromStream(MakeOwned<TStringStream>(bad).get()), EInvalidGraphic);
  EXPECT_EQ(At(again.get(), 1, 1), clRed);
  EXPECT_THROW(again->LoadFromResourceName("NOSUCHBITMAP"), EResNotFound);
}

// Other programs name the alpha of a BMP file, and don't scale its colours.
TEST(Bitmap, ReadsTheAlphaOfOtherPrograms) {
  using namespace std::string_literals;
  PixelImage image(2, 1);
  image.pixels = {0x80FF0000, 0};
  std::string file = EncodeBmp(image);
  file[10] += 16;
  file[30] = 6;
  file.insert(54, "\0\0\xFF\0\0\xFF\0\0\xFF\0\0\0\0\0\0\xFF"s);
  const auto bitmap = MakeOwned<TBitmap>();
  bitmap->LoadFromStream(MakeOwned<TStringStream>(file).get());
  EXPECT_EQ(bitmap->ScanLine(0)[0], 0x80800000u);
}

TEST(Bitmap, APhotoKeepsItsShadesIn256Colors) {
  const auto photo = MakeBitmap(128, 128, clBlack);
  for (int y = 0; y < 128; ++y)
    for (int x = 0; x < 128; ++x)
      photo->ScanLine(y)[x] = static_cast<std::uint32_t>(x << 17 | y * 2);
  photo->SetPixelFormat(pf8bit);
  for (const TPoint place : {TPoint{5, 120}, TPoint{120, 5}, TPoint{120, 120}}) {
    const std::uint32_t pixel = photo->ScanLine(place.Y)[place.X];
    EXPECT_NEAR(pixel >> 16, place.X * 2, 16);
    EXPECT_NEAR(pixel & 255, place.Y * 2, 16);
  }
}

// White and a light grey are one shade among so few.
TEST(Bitmap, ADrawingKeepsItsMainColorsIn16) {
  const auto drawing = MakeBitmap(64, 64, clWhite);
  for (int x = 0; x < 64; ++x) {
    drawing->ScanLine(0)[x] = static_cast<std::uint32_t>(x * 0x040404);  // soft edges
    for (int y = 40; y < 64; ++y) drawing->ScanLine(y)[x] = 0xF0F0F0;
  }
  drawing->SetPixelFormat(pf4bit);
  EXPECT_EQ(drawing->ScanLine(20)[5] & 0xFFFFFF, 0xFFFFFFu);
  EXPECT_EQ(drawing->ScanLine(50)[5] & 0xFFFFFF, 0xF0F0F0u);
}

// What device contexts draw has no alpha; other programs must still see it.
TEST(Bitmap, GoesToTheClipboardOpaqueUnlessItHasAlpha) {
  std::string type, bytes;
  const auto drawn = MakeBitmap(2, 2, clRed, pf32bit);
  drawn->SaveToClipboardFormat(type, bytes);
  EXPECT_EQ(DecodePicture(bytes).pixels[0], 0xFFFF0000u);
  drawn->ScanLine(0)[0] = 0x80800000;
  drawn->SaveToClipboardFormat(type, bytes);
  EXPECT_EQ(DecodePicture(bytes).pixels[0], 0x80FF0000u);
  const auto pasted = MakeOwned<TBitmap>();
  pasted->LoadFromClipboardFormat(type, bytes);
  EXPECT_EQ(pasted->ScanLine(0)[0], 0x80800000u);
  pasted->LoadFromClipboardFormat("image/bmp", EncodeBmp(MakeBitmap(2, 2, clRed)->Image()));
  EXPECT_EQ(At(pasted.get(), 1, 1), clRed);
}

// A picture with alpha that is drawn into it doesn't make the rest transparent.
TEST(Bitmap, ADrawingIsOpaqueWhateverIsDrawnIntoIt) {
  const auto stamp = MakeBitmap(1, 1, clRed, pf32bit);
  stamp->ScanLine(0)[0] |= 0xFF000000;
  const auto drawing = MakeBitmap(2, 1, clBlue, pfDevice);
  drawing->Canvas()->Draw(0, 0, stamp.get());
  std::string type, bytes;
  drawing->SaveToClipboardFormat(type, bytes);
  EXPECT_EQ(DecodePicture(bytes).pixels, (std::vector{0xFFFF0000u, 0xFF0000FFu}));
  drawing->SetPixelFormat(pf32bit);
  EXPECT_FALSE(drawing->Image().HasAlpha());
  drawing->Canvas()->Draw(0, 0, stamp.get());
  drawing->SaveToClipboardFormat(type, bytes);
  EXPECT_EQ(DecodePicture(bytes).pixels, (std::vector{0xFFFF0000u, 0xFF0000FFu}));
  // On nothing it is a picture of its own.
  const auto icon = MakeOwned<TBitmap>();
  icon->SetPixelFormat(pf32bit);
  icon->SetSize(2, 1);
  icon->Canvas()->Draw(0, 0, stamp.get());
  icon->SaveToClipboardFormat(type, bytes);
  EXPECT_EQ(DecodePicture(bytes).pixels, (std::vector{0xFFFF0000u, 0u}));
}

// Turned or painted by the program, it is seen as it is saved.
TEST(Bitmap, RowsThatAreWrittenWithAlphaAreDrawnWithIt) {
  const auto glass = MakeOwned<TBitmap>();
  glass->SetPixelFormat(pf32bit);
  glass->SetSize(2, 1);
  const auto screen = MakeBitmap(2, 1, clWhite);
  screen->Canvas()->Draw(0, 0, glass.get());
  EXPECT_EQ(At(screen.get(), 0, 0), clBlack);
  glass->ScanLine(0)[0] = 0xFF0000FF;
  const auto copy = MakeOwned<TPicture>();
  copy->SetGraphic(glass.get());
  const auto back = MakeOwned<TBitmap>();
  back->Assign(copy.get());
  for (TGraphic* picture : {static_cast<TGraphic*>(glass.get()), copy->Graphic(),
                            static_cast<TGraphic*>(back.get())}) {
    screen->Canvas()->FillRect({0, 0, 2, 1});
    screen->Canvas()->Draw(0, 0, picture);
    EXPECT_EQ(At(screen.get(), 0, 0), clBlue);
    EXPECT_EQ(At(screen.get(), 1, 0), clWhite);
  }
  // A curve that is plotted on a ground of the canvas.
  const auto plot = MakeBitmap(2, 1, clBlack, pf32bit);
  plot->ScanLine(0)[0] = 0xFF0000FF;
  screen->Canvas()->Draw(0, 0, plot.get());
  EXPECT_EQ(At(screen.get(), 1, 0), clBlack);
}

// In a picture that was opened, and in a photo on which a logo was drawn.
TEST(Bitmap, ColorsThatAreWrittenWithoutAlphaAreSeen) {
  const auto opened = MakeOwned<TBitmap>();
  PixelImage image(3, 1);
  image.pixels = {0xFF00FF00, 0xFF00FF00, 0};
  opened->SetImage(image);
  opened->ScanLine(0)[0] = 0xFF0000;
  const auto screen = MakeBitmap(3, 1, clWhite);
  screen->Canvas()->Draw(0, 0, opened.get());
  EXPECT_EQ(At(screen.get(), 0, 0), clRed);
  EXPECT_EQ(At(screen.get(), 2, 0), clWhite);
  EXPECT_EQ(opened->ScanLine(0)[0], 0xFF0000u);
  // An opened photo in shades of grey has no holes where it is black.
  image.pixels[2] = 0xFF0000FF;
  opened->SetImage(image);
  for (int x = 0; x < 3; ++x) opened->ScanLine(0)[x] = static_cast<std::uint32_t>(x * 0x404040);
  screen->Canvas()->Draw(0, 0, opened.get());
  EXPECT_EQ(At(screen.get(), 0, 0), clBlack);

  const auto photo = MakeBitmap(3, 1, clBlue, pf32bit);
  photo->ScanLine(0)[1] = 0;
  const auto logo = MakeBitmap(1, 1, clRed, pf32bit);
  logo->ScanLine(0)[0] |= 0xFF000000;
  photo->Canvas()->Draw(0, 0, logo.get());
  std::string type, bytes;
  photo->SaveToClipboardFormat(type, bytes);
  EXPECT_EQ(DecodePicture(bytes).pixels, (std::vector{0xFFFF0000u, 0xFF000000u, 0xFF0000FFu}));
}

class TOwnGif : public TBitmap {
  CLASS(TOwnGif, TBitmap)
 public:
  void SaveToStream(TStream* stream) override { stream->WriteBuffer("GIF89a", 6); }
};

TEST(Picture, TheExtensionTellsTheKind) {
  const std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / "pictures";
  std::filesystem::create_directories(folder);
  const auto file = [&](const char* name) { return TFileName::FromBytes(folder / name); };
  const auto picture = MakeOwned<TPicture>();
  picture->SetGraphic(MakeBitmap(16, 8, clNavy).get());
  for (const char* name : {"a.bmp", "a.JPG", "a.png", "a.ico"}) {
    picture->SaveToFile(file(name));
    const auto bitmap = MakeOwned<TBitmap>();
    bitmap->LoadFromFile(file(name));
    EXPECT_NEAR(At(bitmap.get(), 3, 3) >> 16, 128, 4);
    EXPECT_THROW(MakeOwned<TBitmap>()->SaveToFile(file(name)), EInvalidGraphic);
    EXPECT_THROW(MakeOwned<TPicture>()->SaveToFile(file(name)), EInvalidGraphic);
    EXPECT_EQ(ReadFile(file(name)).starts_with("BM"), name[2] == 'b');
    const auto again = MakeOwned<TPicture>();
    again->LoadFromFile(file(name));
    EXPECT_EQ(again->Graphic()->ClassType() == TJPEGImage::Class(), name[2] == 'J');
    EXPECT_EQ(again->Width(), 16);
    EXPECT_NEAR(At(again->Bitmap(), 3, 3) >> 16, 128, 4);
  }
  EXPECT_THROW(picture->SaveToFile(file("a.xyz")), EInvalidGraphic);
  EXPECT_THROW(picture->SaveToFile(file("a.gif")), EInvalidGraphic);
  EXPECT_THROW(picture->Bitmap()->SaveToFile(file("a.gif")), EInvalidGraphic);
  const auto own = MakeOwned<TOwnGif>();
  own->SetSize(1, 1);
  own->SaveToFile(file("a.gif"));
  EXPECT_EQ(ReadFile(file("a.gif")), "GIF89a");
  WriteFile(file("a.gif"),
            {"GIF89a\1\0\1\0\x80\0\0\xFF\0\0\0\0\xFF,\0\0\0\0\1\0\1\0\0\2\2\x44\1\0;", 35});
  const auto gif = MakeOwned<TPicture>();
  gif->LoadFromFile(file("a.gif"));
  EXPECT_EQ(gif->Width(), 1);
  EXPECT_THROW(picture->LoadFromFile(file("none.bmp")), EInOutError);
  EXPECT_EQ(picture->Width(), 16);
  std::filesystem::remove_all(folder);
}

class TSketch : public TMetafile {
  CLASS(TSketch, TMetafile)
};

TEST(Picture, FileDialogsKnowTheKinds) {
  EXPECT_EQ(GraphicFilter(TBitmap::Class()), "Bitmaps (*.bmp)|*.bmp");
  EXPECT_EQ(GraphicFilter(TGraphic::Class()).substr(0, 43),
            "All (*.bmp;*.ico;*.jpg;*.jpeg;*.png;*.gif)|");
  EXPECT_EQ(GraphicExtension(TJPEGImage::Class()), "jpg");
  RegisterFileFormat("PNG", "PNG graphics", TSketch::Class());
  EXPECT_EQ(GraphicFilter(TSketch::Class()), "PNG graphics (*.png)|*.png");
  EXPECT_TRUE(FindGraphicClassOfFile("a.png") == TSketch::Class());
  UnregisterGraphicClass(TSketch::Class());
  EXPECT_FALSE(FindGraphicClassOfFile("a.png"));
  EXPECT_TRUE(FindGraphicClass("tbitmap") == TBitmap::Class());
}

class TPictureForm : public TComponent {
  PUBLISHED_CLASS(TPictureForm, TComponent)
 public:
  void Create(TComponent* owner) override {
    Inherited::Create(owner);
    glyph = New<TBitmap>();
    picture = New<TPicture>();
  }
  void GetChildren(ChildWriter& write, TComponent*) override {
    for (int i = 0; i < ComponentCount(); ++i) write.Child(Components(i));
  }
  TBitmap* glyph = nullptr;
  TPicture* picture = nullptr;
  TImageList* Images = nullptr;

 protected:
  void Destroy() override {
    Free(glyph);
    Free(picture);
  }
};
std::span<const Published> TPictureForm::PublishedItems() {
  static constexpr Published items[] = {
      Property<&TPictureForm::glyph>("Glyph"),
      Property<&TPictureForm::picture>("Picture"),
      FIELD(Images),
  };
  return items;
}

TEST(Picture, FormsStorePicturesAndImageLists) {
  RegisterClasses({TPictureForm::Class(), TImageList::Class()});
  const auto form = MakeOwned<TPictureForm>(nullptr);
  form->SetName("Form1");
  form->glyph->Assign(MakeBitmap(3, 2, clLime).get());
  const auto photo = MakeOwned<TJPEGImage>();
  photo->Assign(MakeBitmap(16, 16, clGray).get());
  form->picture->Assign(photo.get());
  auto* images = New<TImageList>(form.get());
  images->SetName("Images");
  images->SetWidth(3);
  images->SetHeight(2);
  images->AddMasked(MakeBitmap(6, 2, clLime).get(), clNone);
  const std::string text = DescribeForm(form.get());

  const Owned<TPictureForm> again(As<TPictureForm>(ReadForm(text, nullptr)));
  EXPECT_EQ(DescribeForm(again.get()), text);
  EXPECT_EQ(At(again->glyph, 2, 1), clLime);
  EXPECT_TRUE(Is<TJPEGImage>(again->picture->Graphic()));
  ASSERT_TRUE(again->Images);
  EXPECT_EQ(again->Images->Count(), 2);
}

TEST(Icon, DrawsTheSizeThatFits) {
  PixelImage small(16, 16), large(32, 32);
  std::fill(small.pixels.begin(), small.pixels.end(), 0xFFFF0000);
  std::fill(large.pixels.begin(), large.pixels.end(), 0xFF0000FF);
  const auto icon = MakeOwned<TIcon>();
  icon->SetHandle(CreateIcon({{large, {}}, {small, {}}}));
  EXPECT_EQ(icon->Width(), 32);
  const auto ground = MakeBitmap(40, 40, clWhite);
  for (const auto& [size, color] : {std::pair{16, clRed}, {20, clBlue}, {40, clBlue}}) {
    ground->Canvas()->StretchDraw(Bounds(0, 0, size, size), icon.get());
    EXPECT_EQ(At(ground.get(), 8, 8), color) << size;
  }
  const auto copy = MakeOwned<TBitmap>();
  copy->Assign(icon.get());
  EXPECT_EQ(At(copy.get(), 31, 31), clBlue);
}

TEST(Icon, IsReadFromAnyPictureFile) {
  const TestFolder folder;
  MakeBitmap(32, 32, clBlue)->SaveToFile(folder.File("notes.png"));
  const auto icon = MakeOwned<TIcon>();
  icon->LoadFromFile(folder.File("notes.png"));
  const auto ground = MakeBitmap(32, 32, clWhite);
  ground->Canvas()->Draw(0, 0, icon.get());
  EXPECT_EQ(At(ground.get(), 31, 31), clBlue);
}

TEST(ImageList, TellsItsLinksUntilEitherDies) {
  const auto counter = MakeOwned<TNewsCounter>();
  auto list = MakeOwned<TImageList>(nullptr);
  EXPECT_EQ(list->Width(), 16);
  auto first = MakeOwned<TChangeLink>();
  auto* second = New<TChangeLink>();
  for (TChangeLink* link : {first.get(), second}) {
    link->OnChange = TNotifyEvent::Of<&TNewsCounter::Count>(counter.get());
    list->RegisterChanges(link);
  }
  list->Add(MakeBitmap(48, 16, clRed).get(), nullptr);
  EXPECT_EQ(counter->Take(), 2);
  const auto other = MakeOwned<TImageList>(nullptr);
  other->SetWidth(8);
  list->Assign(other.get());
  EXPECT_EQ(counter->Take(), 2);
  EXPECT_EQ(list->Width(), 8);
  // One frees the other while it is told.
  counter->dying = second;
  first->OnChange = TNotifyEvent::Of<&TNewsCounter::FreeOther>(counter.get());
  list->SetWidth(16);
  EXPECT_EQ(counter->Take(), 0);
  list.reset();
  EXPECT_EQ(first->Sender(), nullptr);
}

}  // namespace
