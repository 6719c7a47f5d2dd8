#include <filesystem>

#include "BlobPopupContents.h"
#include "Clipboard.h"
#include "ExtendedEditorsTest.h"
#include "Files.h"
#include "FormText.h"
#include "ReferencePicture.h"
#include "TEditDiary.h"
#include "TStrings.h"
#include "TcxBlobEditView.h"
#include "TcxButton.h"
#include "TcxCustomEditPopupWindow.h"
#include "TcxEditRepositoryItems.h"
#include "TcxInplaceEditList.h"
#include "UserSettings.h"

namespace {

std::string PictureFile(int width) {
  PixelImage image(width, 20, 24);
  std::ranges::fill(image.pixels, 0x4080C0);
  return EncodeBmp(image);
}

class BlobEditTest : public ExtendedEditorsTest {
 protected:
  void SetUp() override {
    ExtendedEditorsTest::SetUp();
    Begin();
  }
  void Begin() {
    form = MakeForm(400, 300);
    edit = New<TcxBlobEdit>(form);
    edit->SetName("Remark");
    edit->SetBounds(20, 20, 120, 21);
    edit->SetParent(form);
    auto* next = New<TcxTextEdit>(form);
    next->SetName("Next");
    next->SetBounds(200, 20, 100, 21);
    next->SetParent(form);
    edit->SetFocus();
  }
  std::string Value() { return edit->EditValue().IsNull() ? "" : edit->EditValue().ToText(); }
  // The window runs a loop of its own until it closes.
  void Open(std::function<void()> whenOpen) {
    bool opened = false;
    const ObjectLink alive(edit);
    display().WhenIdle([&, whenOpen] {
      opened = edit->DroppedDown();
      if (opened) whenOpen();
    });
    edit->SetDroppedDown(true);
    Application()->ProcessMessages();
    EXPECT_TRUE(opened);
    EXPECT_FALSE(alive && edit->DroppedDown());
  }
  void Key(int key, int held = 0) {
    if (held) display().PressKey(held);
    display().TypeKey(key);
    if (held) display().ReleaseKey(held);
  }

  TForm* form = nullptr;
  TcxBlobEdit* edit = nullptr;
};

TEST_F(BlobEditTest, ATextIsEditedInItsWindow) {
  edit->SetEditValue("one\r\ntwo");
  Open([&] {
    EXPECT_FALSE(edit->OkButton()->Enabled());
    display().TypeText(u"x");
    display().WhenIdle([&] {
      EXPECT_TRUE(edit->OkButton()->Enabled());
      EXPECT_EQ(edit->GetDisplayText(), "xone\r\ntwo");
      EXPECT_EQ(edit->GetCurrentEditValue().ToText(), "xone\r\ntwo");
      Click(edit->OkButton());
    });
  });
  EXPECT_EQ(Value(), "xone\r\ntwo");
  EXPECT_TRUE(edit->Focused());
  EXPECT_TRUE(edit->EditModified());

  const struct {
    int key;
    int held;
    bool alwaysSaves;
    bool isKept;
  } ways[] = {{VK_ESCAPE, 0, true, false},
              {VK_F4, 0, true, true},
              {VK_F4, 0, false, false},
              {VK_UP, VK_MENU, true, true},
              {VK_RETURN, VK_CONTROL, false, true}};
  for (const auto& way : ways) {
    SCOPED_TRACE(way.key);
    edit->SetEditValue("old");
    edit->Properties()->AlwaysSaveData = way.alwaysSaves;
    Open([&] {
      display().TypeText(u"y");
      display().WhenIdle([&] { Key(way.key, way.held); });
    });
    EXPECT_EQ(Value(), way.isKept ? "yold" : "old");
  }
  edit->Properties()->AlwaysSaveData = true;
  Open([&] {
    display().TypeText(u"z");
    display().WhenIdle([&] { Click(edit->CancelButton()); });
  });
  EXPECT_EQ(Value(), "yold");
  // Enter is a line, and what was taken over can be taken back.
  edit->SetEditValue("old");
  Press("<tab>");
  edit->SetFocus();
  Open([&] {
    Key(VK_RETURN);
    display().WhenIdle([&] { Click(edit->OkButton()); });
  });
  EXPECT_EQ(Value(), "\r\nold");
  Press("<esc>");
  EXPECT_EQ(Value(), "old");
}

// A timer shows the next record while somebody writes in this one's note.
TEST_F(BlobEditTest, WhatCodeSetsTakesThePlaceOfAnOpenNote) {
  for (const bool isText : {false, true}) {
    edit->SetEditValue("first");
    Open([&] {
      display().TypeText(u"x");
      display().WhenIdle([&] {
        isText ? edit->SetText("second") : edit->SetEditValue("second");
        EXPECT_EQ(edit->Text(), "second");
        Key(VK_F4);
      });
    });
    EXPECT_EQ(Value(), "second");
  }
}

TEST_F(BlobEditTest, ItsFocusFrameComesBackWhenTheWindowCloses) {
  edit->Style()->LookAndFeel()->SetNativeStyle(false);
  Application()->ProcessMessages();
  const PixelImage before = Picture(form);
  Open([&] { Key(VK_ESCAPE); });
  EXPECT_TRUE(Picture(form).pixels == before.pixels);
}

TEST_F(BlobEditTest, ACharacterOpensItAndMayReplaceTheText) {
  for (const bool replaces : {false, true}) {
    edit->SetEditValue("old");
    edit->Properties()->MemoAutoReplace = replaces;
    display().WhenIdle([&] { Key(VK_F4); });
    Press("7");
    EXPECT_EQ(Value(), replaces ? "7" : "old7");
  }
}

TEST_F(BlobEditTest, OnlyATextTakesText) {
  edit->InsertTextAsUserInput("typed", false);
  EXPECT_EQ(Value(), "typed");
  EXPECT_TRUE(edit->EditModified());
  edit->SetText("set");
  EXPECT_EQ(Value(), "set");
  edit->Properties()->SetBlobEditKind(bekPict);
  edit->InsertTextAsUserInput("typed", false);
  edit->SetText("(PICTURE)");
  EXPECT_EQ(Value(), "set");
}

TEST_F(BlobEditTest, APictureKeepsItsBytesUntilItIsChanged) {
  edit->Properties()->SetBlobEditKind(bekPict);
  for (const std::string& before : {PictureFile(30), std::string("damaged"), std::string()}) {
    edit->SetEditValue(before.empty() ? Variant::Null() : Variant(before));
    SetClipboardData({});
    PixelImage other(9, 9, 24);
    SetClipboardPicture(other);
    const auto paste = [&](std::function<void()> then) {
      Open([&, then] {
        Key('V', VK_CONTROL);
        display().WhenIdle([&, then] {
          EXPECT_EQ(edit->PopupImage()->Picture()->Width(), 9);
          EXPECT_TRUE(edit->OkButton()->Enabled());
          then();
        });
      });
    };
    paste([&] { Key(VK_ESCAPE); });
    EXPECT_TRUE(Value() == before);
    EXPECT_EQ(edit->EditValue().IsNull(), before.empty());
    Press("<tab>");
    EXPECT_TRUE(Value() == before);
    edit->SetFocus();
    paste([&] { Key(VK_RETURN); });
    EXPECT_TRUE(Value() != before);
    // Validating takes nothing from the text that is shown.
    Press("<tab>");
    EXPECT_EQ(DecodeBmp(Value()).width, 9);
    edit->SetFocus();
  }
}

TEST_F(BlobEditTest, APictureIsLoadedFromTheWindow) {
  const auto folder =
      std::filesystem::path(testing::TempDir()) / ("blobs" + std::to_string(getpid()));
  std::filesystem::create_directories(folder);
  setenv("HOME", folder.c_str(), 1);
  UserSettings::Instance().EraseKey("FileDialogs");
  WriteFile((folder / "a.bmp").string(), PictureFile(40));
  edit->Properties()->SetBlobEditKind(bekPict);
  Open([&] {
    display().WhenIdle([&] { display().TypeText(u"a"); });
    display().WhenIdle([&] { Key(VK_RETURN); });
    display().WhenIdle([&] {
      ASSERT_TRUE(edit->DroppedDown());
      Click(edit->OkButton());
    });
    edit->PopupImage()->Run(pmiLoad);
  });
  EXPECT_EQ(DecodeBmp(Value()).width, 40);
  std::filesystem::remove_all(folder);
}

TEST_F(BlobEditTest, WhoMayOnlyReadCanOnlyClose) {
  edit->SetEditValue("old");
  edit->Properties()->SetReadOnly(true);
  Open([&] {
    EXPECT_EQ(edit->OkButton(), nullptr);
    EXPECT_EQ(edit->CancelButton()->Caption(), "&Close");
    display().TypeText(u"x");
    display().WhenIdle([&] { Click(edit->CancelButton()); });
  });
  EXPECT_EQ(Value(), "old");
  edit->Properties()->SetReadOnly(false);
  for (const TcxBlobEditKind kind : {bekOle, bekBlob}) {
    edit->Properties()->SetBlobEditKind(kind);
    EXPECT_EQ(edit->Properties()->Buttons()->Items(0)->Kind(), bkEllipsis);
    edit->SetDroppedDown(true);
    Press("x<f4><back>");
    EXPECT_FALSE(edit->DroppedDown());
    EXPECT_EQ(Value(), "old");
  }
}

TEST_F(BlobEditTest, ShowsAnIconOrAText) {
  const auto properties = MakeOwned<TcxBlobEditProperties>();
  const Variant null = Variant::Null();
  const struct {
    TcxBlobEditKind kind;
    TcxBlobPaintStyle style;
    Variant value;
    const char* text;
    int icon;
  } cases[] = {
      {bekMemo, TcxBlobPaintStyle::bpsText, "a\r\nb", "a", -1},
      {bekMemo, TcxBlobPaintStyle::bpsDefault, "a", "(MEMO)", -1},
      {bekMemo, TcxBlobPaintStyle::bpsDefault, null, "(memo)", -1},
      {bekMemo, TcxBlobPaintStyle::bpsIcon, "a", "", 3},
      {bekPict, TcxBlobPaintStyle::bpsIcon, null, "", 4},
      {bekPict, TcxBlobPaintStyle::bpsIcon, "a", "", 5},
      {bekPict, TcxBlobPaintStyle::bpsDefault, null, "(picture)", -1},
      {bekOle, TcxBlobPaintStyle::bpsIcon, "a", "", 7},
      {bekBlob, TcxBlobPaintStyle::bpsIcon, "", "", 0},
  };
  for (const auto& c : cases) {
    edit->Properties()->SetBlobEditKind(c.kind);
    edit->Properties()->SetBlobPaintStyle(c.style);
    edit->SetEditValue(c.value);
    const auto* info = static_cast<TcxBlobEditViewInfo*>(edit->ViewInfo());
    EXPECT_EQ(info->Text, c.text);
    EXPECT_EQ(info->ImageIndex, c.icon);
  }
}

TEST_F(BlobEditTest, ItsWindowsArePhotographed) {
  PixelImage photo(180, 120, 24);
  for (int y = 0; y < photo.height; ++y)
    for (int x = 0; x < photo.width; ++x)
      photo.Row(y)[x] = y > 80 + x / 9 ? 0x2F7D4F : 0x4F86D9 + (static_cast<unsigned>(y) << 16);
  PixelImage sheet(600, 480, 24);
  int at = 0;
  for (const bool isNative : {true, false})
    for (const TcxBlobEditKind kind : {bekMemo, bekPict}) {
      RootLookAndFeelInstance()->SetKind(lfOffice11);
      RootLookAndFeelInstance()->SetNativeStyle(isNative);
      Free(form);
      display().MoveMouse({5, 5});
      Begin();
      edit->Properties()->SetBlobEditKind(kind);
      edit->Properties()->MemoScrollBars = ssVertical;
      edit->SetEditValue(kind == bekMemo ? std::string("Several beams\r\nand a long name")
                                         : EncodeBmp(photo));
      Open([&] {
        if (kind == bekMemo) display().TypeText(u"x");
        display().WhenIdle([&] {
          const PixelImage shown = Picture(form);
          for (int y = 0; y < 240; ++y)
            std::copy_n(shown.Row(y), 300, sheet.Row(at / 2 * 240 + y) + at % 2 * 300);
          Key(VK_ESCAPE);
        });
      });
      ++at;
    }
  EXPECT_TRUE(MatchesPicture(sheet, "ui/editors-extended/pictures/blobs.png"));
}

TEST_F(BlobEditTest, EditsCells) {
  const auto list = MakeOwned<TcxInplaceEditList>(form);
  const auto column = MakeOwned<TcxBlobEditProperties>();
  column->SetBlobEditKind(bekMemo);
  const auto diary = MakeOwned<TEditDiary>();
  auto* cell = static_cast<TcxBlobEdit*>(list->GetEditFor(column.get()));
  diary->Follow(cell);
  cell->SetParent(form);
  cell->SetBounds(20, 60, 100, 21);
  cell->SetEditValue("old");
  diary->Taken();
  edit = cell;
  TcxCustomEditData* data = nullptr;
  display().WhenIdle([&] {
    ASSERT_TRUE(cell->DroppedDown());
    display().WhenIdle([&] { Key(VK_RETURN, VK_CONTROL); });
    display().TypeText(u"x");
  });
  cell->Activate(data);
  Application()->ProcessMessages();
  EXPECT_EQ(diary->Taken(), "editing change value ");
  EXPECT_TRUE(cell->Deactivate());
  EXPECT_EQ(Value(), "xold");
  Free(data);
}

TEST_F(BlobEditTest, HandlersMayDoAnything) {
  expectErrors = true;
  const auto diary = MakeOwned<TEditDiary>();
  for (const TcxBlobEditKind kind : {bekMemo, bekPict})
    for (const std::string name : {"editing", "change", "value"})
      for (const std::string act : {"free", "form", "raise", "set"}) {
        SCOPED_TRACE(name + " " + act);
        Begin();
        edit->Properties()->SetBlobEditKind(kind);
        edit->Properties()->ImmediatePost = true;
        diary->Follow(edit);
        SetClipboardPicture(PixelImage(8, 8, 24));
        const auto hands = [&] {
          display().WhenIdle([&] {
            if (kind == bekMemo)
              display().TypeText(u"x");
            else
              Key('V', VK_CONTROL);
            display().WhenIdle([&] {
              if (edit) Click(edit->OkButton());
            });
          });
          edit->SetDroppedDown(true);
          Application()->ProcessMessages();
        };
        diary->TryHandler(
            name, act, edit, [&] { edit->SetEditValue(Variant::Null()); }, hands);
      }
}

TEST_F(BlobEditTest, TheFormMayGoWhileItIsOpen) {
  const ObjectLink alive(edit);
  Open([&] { Free(form); });
  EXPECT_FALSE(alive);
  Begin();
  edit->Properties()->SetBlobEditKind(bekPict);
  const ObjectLink second(edit);
  Open([&] { Free(edit); });
  EXPECT_FALSE(second);
}

TEST_F(BlobEditTest, StoredFormsAndRepositoryItemsKeepIt) {
  form->SetName("Page");
  edit->Properties()->SetBlobPaintStyle(TcxBlobPaintStyle::bpsText);
  edit->Properties()->SetPictureGraphicClassName("");
  edit->Properties()->MemoScrollBars = ssVertical;
  edit->SetEditValue("text");
  auto* map = New<TcxBlobEdit>(form);
  map->SetName("Map");
  map->SetParent(form);
  map->Properties()->SetBlobEditKind(bekPict);
  map->SetEditValue(PictureFile(20));
  auto* copy = New<TForm>(nullptr);
  ReadForm(DescribeForm(form), copy);
  EXPECT_TRUE(static_cast<TcxBlobEdit*>(copy->FindComponent("Map"))->EditValue().IsNull());
  auto* read = static_cast<TcxBlobEdit*>(copy->FindComponent("Remark"));
  EXPECT_EQ(read->Properties()->BlobPaintStyle(), TcxBlobPaintStyle::bpsText);
  EXPECT_EQ(read->Properties()->PictureGraphicClassName(), "");
  EXPECT_EQ(read->Properties()->MemoScrollBars, ssVertical);
  EXPECT_EQ(read->EditValue().ToText(), "text");

  auto* item = New<TcxEditRepositoryBlobItem>(copy);
  item->Properties()->Assign(read->Properties());
  edit->SetRepositoryItem(item);
  edit->SetEditValue("old");
  copy->Hide();
  edit->SetFocus();
  Application()->ProcessMessages();
  EXPECT_TRUE(edit->Focused());
  Open([&] {
    display().TypeText(u"x");
    display().WhenIdle([&] { Key(VK_F4); });
  });
  EXPECT_EQ(Value(), "xold");
  Free(copy);
  edit->SetEditValue(Variant::Null());
  EXPECT_TRUE(edit->EditValue().IsNull());
}

}  // namespace
