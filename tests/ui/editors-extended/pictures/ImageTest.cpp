#include <filesystem>
#include <random>

#include "Clipboard.h"
#include "ExtendedEditorsTest.h"
#include "Files.h"
#include "FormText.h"
#include "PictureValues.h"
#include "ReferencePicture.h"
#include "Seeds.h"
#include "TEditDiary.h"
#include "TIcon.h"
#include "TJPEGImage.h"
#include "TcxControlScrollBar.h"
#include "TcxEditRepositoryItems.h"
#include "TcxImage.h"
#include "TcxImageView.h"
#include "TcxInplaceEditList.h"
#include "UserSettings.h"

namespace {

// A sky over a meadow.
PixelImage Landscape(int width, int height) {
  PixelImage image(width, height, 24);
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) {
      const auto light = static_cast<std::uint32_t>(255 * y / height);
      const bool isHill = y > height * 3 / 5 + height / 8 * ((x * 4 / width) % 2);
      image.Row(y)[x] = isHill ? 0x3F8F3F + light / 4 : 0x5090F0 + (light / 2 << 16);
    }
  return image;
}

class ImageTest : public ExtendedEditorsTest {
 protected:
  void SetUp() override {
    ExtendedEditorsTest::SetUp();
    folder = std::filesystem::path(testing::TempDir()) / ("pictures" + std::to_string(getpid()));
    std::filesystem::create_directories(folder);
    // Where the file dialogs begin.
    setenv("HOME", folder.c_str(), 1);
    UserSettings::Instance().EraseKey("FileDialogs");
    form = MakeForm(400, 260);
    form->SetName("Page");
    image = Add(20);
    image->SetFocus();
  }
  void TearDown() override {
    ExtendedEditorsTest::TearDown();
    std::filesystem::remove_all(folder);
  }
  TcxImage* Add(int left) {
    auto* result = New<TcxImage>(form);
    result->SetBounds(left, 20, 140, 100);
    result->SetParent(form);
    return result;
  }
  std::string Value() { return image->EditValue().IsNull() ? "" : image->EditValue().ToText(); }
  void Dialog(const std::string& name) {
    display().WhenIdle([this, name] {
      display().TypeText(std::u16string(name.begin(), name.end()));
      display().WhenIdle([this] { display().TypeKey(VK_RETURN); });
    });
  }

  std::filesystem::path folder;
  TForm* form = nullptr;
  TcxImage* image = nullptr;
};

TEST_F(ImageTest, AValueStaysAsItWasSet) {
  const std::string file = EncodeBmp(Landscape(30, 20));
  std::string withHeader("\x01\0\0\x01", 4);
  const auto size = static_cast<std::uint32_t>(file.size());
  withHeader.append(reinterpret_cast<const char*>(&size), 4) += file;
  const struct {
    std::string value;
    const char* kind;
    int width;
  } cases[] = {{file, "TBitmap", 30},
               {withHeader, "tbitmap", 30},
               {EncodeJpeg(Landscape(31, 20), 80), "TJPEGImage", 31},
               {EncodePng(Landscape(32, 20)), "TdxPNGImage", 32},
               {EncodeJpeg(Landscape(33, 20), 80), "", 33},
               {EncodePng(Landscape(34, 20)), "", 34},
               {EncodeJpeg(Landscape(31, 20), 80), "TBitmap", 31},
               {"no picture", "TBitmap", 0},
               {"", "", 0}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.kind);
    image->Properties()->SetGraphicClassName(c.kind);
    image->SetEditValue(c.value);
    EXPECT_EQ(image->Picture()->Width(), c.width);
    EXPECT_TRUE(Value() == c.value);
    EXPECT_FALSE(image->EditModified());
    // What the user does and takes back leaves the bytes.
    SetClipboardPicture(Landscape(8, 8));
    Press("<^v>");
    EXPECT_EQ(image->Picture()->Width(), 8);
    EXPECT_TRUE(Value() != c.value);
    Press("<esc>");
    EXPECT_EQ(image->Picture()->Width(), c.width);
    EXPECT_TRUE(Value() == c.value);
  }
  image->SetEditValue(Variant::Null());
  EXPECT_EQ(image->Picture()->Graphic(), nullptr);
  EXPECT_TRUE(image->EditValue().IsNull());
}

TEST_F(ImageTest, ItsValueIsToldWhoeverReadsItBefore) {
  Add(200)->SetFocus();
  const auto diary = MakeOwned<TEditDiary>();
  diary->Follow(image);
  diary->then = [&](const std::string&) { Value(); };
  image->Picture()->SetGraphic(GraphicFromValue(EncodeBmp(Landscape(9, 9)), nullptr).get());
  EXPECT_EQ(diary->events, "change value ");
}

// A button that loads a photo, and one that takes it away: the program stores what it hears.
TEST_F(ImageTest, WhatCodeSetsIsToldOnce) {
  const auto diary = MakeOwned<TEditDiary>();
  diary->Follow(image);
  const std::string photo = EncodePng(Landscape(9, 9));
  image->SetEditValue(photo);
  image->SetEditValue(photo);
  EXPECT_EQ(diary->events, "value ");
  image->Clear();
  image->Clear();
  EXPECT_EQ(diary->events, "value value ");
}

TEST_F(ImageTest, GoesThroughTheClipboard) {
  image->SetEditValue(EncodeBmp(Landscape(30, 20)));
  Press("<^x>");
  EXPECT_TRUE(image->EditValue().IsNull());
  EXPECT_EQ(GetClipboardPicture().width, 30);
  // What is pasted can be read again as the kind that the values have.
  for (const char* kind : {"TBitmap", "TJPEGImage", "TdxPNGImage", ""}) {
    image->Properties()->SetGraphicClassName(kind);
    Press("<+ins>");
    const std::string pasted = Value();
    image->SetEditValue(pasted);
    EXPECT_EQ(image->Picture()->Width(), 30) << kind;
  }
  image->Properties()->SetGraphicClassName("TIcon");
  EXPECT_FALSE(image->CanRun(pmiPaste));
  image->Properties()->SetGraphicClassName("TBitmap");
  image->Properties()->SetReadOnly(true);
  SetClipboardPicture(Landscape(8, 8));
  Press("<^v><^x><+del>");
  EXPECT_EQ(image->Picture()->Width(), 30);
  // Clear parts of a picture from elsewhere do not turn black.
  image->Properties()->SetReadOnly(false);
  SetClipboardPicture(PixelImage(8, 8));
  PixelImage clear(8, 8);
  clear.Row(0)[0] = 0xFF0000FF;
  SetClipboardPicture(clear);
  Press("<^v>");
  EXPECT_EQ(image->Picture()->Bitmap()->ScanLine(4)[4] & 0xFFFFFF, 0xFFFFFFu);
}

TEST_F(ImageTest, LoadsAndSavesFiles) {
  WriteFile((folder / "a.bmp").string(), EncodeBmp(Landscape(40, 30)));
  WriteFile((folder / "b.jpg").string(), EncodeJpeg(Landscape(50, 30), 80));
  Dialog("a");
  image->Run(pmiLoad);
  EXPECT_EQ(image->Picture()->Width(), 40);
  EXPECT_TRUE(image->EditModified());
  Dialog("c");
  image->Run(pmiSave);
  EXPECT_EQ(DecodeBmp(ReadFile((folder / "c.bmp").string())).width, 40);
  // A photograph among bitmaps becomes one.
  image->Properties()->CustomFilter = "All|*.*";
  Dialog("b");
  image->Run(pmiLoad);
  EXPECT_TRUE(Is<TBitmap>(image->Picture()->Graphic()));
  // A damaged file leaves what was there.
  expectErrors = true;
  WriteFile((folder / "d.bmp").string(), "BM");
  Dialog("d");
  EXPECT_THROW(image->Run(pmiLoad), Exception);
  EXPECT_EQ(image->Picture()->Width(), 50);
  // The editor goes while it asks.
  const ObjectLink alive(image);
  display().WhenIdle([&] {
    Free(image);
    display().TypeKey(VK_ESCAPE);
  });
  image->Run(pmiLoad);
  EXPECT_FALSE(alive);
}

class DamagedPicturesTest : public ImageTest, public testing::WithParamInterface<unsigned> {};

TEST_P(DamagedPicturesTest, DamagedPicturesDoNoHarm) {
  const auto icon = MakeOwned<TIcon>();
  std::mt19937 random(GetParam());
  const std::string files[] = {EncodeBmp(Landscape(20, 10)), EncodePng(Landscape(20, 10)),
                               EncodeJpeg(Landscape(20, 10), 70),
                               EncodeIcon({{Landscape(16, 16), {}}}, false)};
  for (const std::string& file : files)
    for (int i = 0; i < 150; ++i) {
      std::string damaged = file;
      if (i % 3 == 0) damaged.resize(random() % file.size());
      for (unsigned hits = random() % 4 + 1; hits > 0 && !damaged.empty(); --hits)
        damaged[random() % std::min<std::size_t>(damaged.size(), i % 2 ? 60 : 1000)] =
            static_cast<char>(random());
      image->SetEditValue(damaged);
      Application()->ProcessMessages();
      ASSERT_TRUE(Value() == damaged);
    }
}

INSTANTIATE_TEST_SUITE_P(Seeds, DamagedPicturesTest, Seeds(1));

TEST_F(ImageTest, FitsItsRoom) {
  image->SetEditValue(EncodeBmp(Landscape(400, 200)));
  image->SetAutoSize(false);
  auto* info = static_cast<TcxImageViewInfo*>(image->ViewInfo());
  const int width = info->ClientRect.Width();
  EXPECT_EQ(info->PictureRect().Width(), width);
  EXPECT_EQ(info->PictureRect().Height(), (width + 1) / 2);
  image->Properties()->SetProportional(false);
  EXPECT_EQ(info->PictureRect().Width(), 400);
  image->Properties()->SetCenter(false);
  ASSERT_TRUE(image->IsHScrollBarVisible() && image->IsVScrollBarVisible());
  display().MoveMouse(Middle(image));
  display().Wheel(-360);
  Application()->ProcessMessages();
  EXPECT_LT(info->PictureRect().Top, 0);
  image->Properties()->SetStretch(true);
  EXPECT_FALSE(image->IsVScrollBarVisible());
  EXPECT_EQ(info->PictureRect(), info->ClientRect);
  image->SetAutoSize(true);
  EXPECT_GT(image->Width(), 399);
}

TEST_F(ImageTest, EditsCells) {
  const std::string before = EncodeBmp(Landscape(30, 20));
  const auto list = MakeOwned<TcxInplaceEditList>(form);
  const auto column = MakeOwned<TcxImageProperties>();
  const auto diary = MakeOwned<TEditDiary>();
  auto* cell = static_cast<TcxImage*>(list->GetEditFor(column.get()));
  diary->Follow(cell);
  cell->SetParent(form);
  cell->SetBounds(200, 20, 100, 60);
  cell->ShowCellValue(before);
  TcxCustomEditData* data = nullptr;
  cell->Activate(data);
  SetClipboardPicture(Landscape(9, 9));
  Press("<^v>");
  EXPECT_EQ(diary->Taken(), "editing change value ");
  EXPECT_TRUE(cell->Deactivate());
  EXPECT_TRUE(cell->EditModified());
  EXPECT_TRUE(cell->EditValue().ToText() != before);
}

TEST_F(ImageTest, TheMenuRunsCommands) {
  image->SetEditValue(EncodeBmp(Landscape(30, 20)));
  const auto choose = [&](TPoint at, std::u16string letter) {
    display().WhenIdle([this, letter] { display().TypeText(letter); });
    display().MoveMouse(at);
    display().Click(at, 2);
    Application()->ProcessMessages();
  };
  choose(Middle(image), u"c");
  EXPECT_EQ(GetClipboardPicture().width, 30);
  choose(Middle(image), u"d");
  EXPECT_TRUE(image->EditValue().IsNull());
  const ObjectLink alive(image);
  display().WhenIdle([&] {
    Free(image);
    display().TypeKey(VK_ESCAPE);
  });
  display().Click(Middle(image), 2);
  Application()->ProcessMessages();
  EXPECT_FALSE(alive);
}

TEST_F(ImageTest, HandlersMayDoAnything) {
  expectErrors = true;
  const auto diary = MakeOwned<TEditDiary>();
  for (const std::string name : {"editing", "change", "value"})
    for (const std::string act : {"free", "form", "raise", "set"}) {
      SCOPED_TRACE(name + " " + act);
      form = MakeForm(300, 200);
      image = Add(20);
      image->Properties()->ImmediatePost = true;
      image->SetFocus();
      diary->Follow(image);
      SetClipboardPicture(Landscape(8, 8));
      diary->TryHandler(
          name, act, image, [&] { image->SetEditValue(Variant::Null()); },
          [&] { Press("<^v><tab>"); });
    }
}

class TCloser : public TObject {
  CLASS(TCloser, TObject)
 public:
  void Close(TObject*, int, bool, ClassRef<TGraphic>&) { Free(*image); }
  void Hide(TObject*, int, bool, ClassRef<TGraphic>&) { (*image)->Hide(); }
  TcxImage** image = nullptr;
};

// Who is asked for the kind of a picture may close the editor.
TEST_F(ImageTest, MayGoWhileItsKindIsAsked) {
  const auto closer = MakeOwned<TCloser>();
  closer->image = &image;
  SetClipboardPicture(Landscape(8, 8));
  for (const char* keys : {"<^v>", "<+f10>"}) {
    image = Add(20);
    image->SetFocus();
    image->Properties()->SetGraphicClassName("");
    image->Properties()->OnGetGraphicClass =
        TcxImageGraphicClassEvent::Of<&TCloser::Close>(closer.get());
    Press(keys);
    EXPECT_FALSE(image);
  }
  image = Add(20);
  image->Properties()->SetGraphicClassName("");
  image->Properties()->OnGetGraphicClass =
      TcxImageGraphicClassEvent::Of<&TCloser::Hide>(closer.get());
  display().Click(Middle(image), 2);
  Application()->ProcessMessages();  // no menu that nobody could close
}

TEST_F(ImageTest, StoredFormsAndRepositoryItemsKeepIt) {
  image->SetName("Logo");
  image->Properties()->SetGraphicClassName("");
  image->Properties()->SetCaption("None");
  image->SetEditValue(EncodeBmp(Landscape(30, 20)));
  auto* copy = New<TForm>(nullptr);
  ReadForm(DescribeForm(form), copy);
  auto* read = static_cast<TcxImage*>(copy->FindComponent("Logo"));
  EXPECT_EQ(read->Picture()->Width(), 30);
  EXPECT_EQ(read->Properties()->GraphicClassName(), "");
  const std::string value = read->EditValue().ToText();

  auto* item = New<TcxEditRepositoryImageItem>(copy);
  item->Properties()->Assign(read->Properties());
  image->SetRepositoryItem(item);
  EXPECT_EQ(image->ActiveProperties()->Caption(), "None");
  image->SetEditValue(value);
  EXPECT_EQ(image->Picture()->Width(), 30);
  Free(copy);
  EXPECT_EQ(image->RepositoryItem(), nullptr);
  EXPECT_TRUE(Value() == value);
}

}  // namespace
