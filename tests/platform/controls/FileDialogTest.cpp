#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "Clipboard.h"
#include "ControlsTest.h"
#include "Input.h"
#include "Places.h"
#include "ReferencePicture.h"
#include "TLabel.h"
#include "TOpenPictureDialog.h"
#include "TPicture.h"
#include "TPicturePreview.h"
#include "TScreen.h"
#include "Text.h"

namespace {

namespace fs = std::filesystem;

class FileDialogTest : public ControlsTest {
 protected:
  void SetUp() override {
    ControlsTest::SetUp();
    root = fs::temp_directory_path() / ("file-dialog-" + std::to_string(getpid()));
    fs::remove_all(root);
    fs::create_directories(root / "home/Documents");
    home = root / "home";
    setenv("HOME", home.c_str(), 1);
    setenv("TZ", "UTC", 1);
  }
  void TearDown() override {
    ControlsTest::TearDown();
    fs::remove_all(root);
  }
  void Write(const std::string& name, std::size_t size = 3) {
    std::ofstream(home / name) << std::string(size, 'x');
  }
  void WritePicture(const std::string& name) {
    PixelImage image(320, 200);
    for (int y = 0; y < image.height; ++y)
      for (int x = 0; x < image.width; ++x)
        image.Row(y)[x] = 0xFF000000u | static_cast<unsigned>(255 - y) << 16 |
                          static_cast<unsigned>(x / 2) << 8 | 0x60;
    std::ofstream(home / name) << EncodePng(image);
  }
  // The user's next step, once the program waits.
  void Then(std::function<void()> step) { display().WhenIdle(std::move(step)); }
  TPoint At(TPoint client) { return Screen()->ActiveForm()->ClientToScreen(client); }
  TPoint Row(int index) { return At({260, 76 + 24 * index + 12}); }
  std::string Name(TOpenDialog* dialog) {
    return fs::path(dialog->FileName().Bytes()).lexically_relative(home).native();
  }
  template <class T>
  T* Make(const std::string& start, const std::string& filter = "") {
    auto* dialog = New<T>(Application());
    dialog->SetFileName(TFileName::FromBytes((home / start).native()));
    dialog->SetFilter(filter);
    return dialog;
  }

  fs::path root;
  fs::path home;
};

TEST_F(FileDialogTest, TheKeyboardFindsAFile) {
  for (const char* name : {"plan 9.azd", "plan 10.azd", "other.txt", ".hidden.azd"}) Write(name);
  auto* dialog = Make<TOpenDialog>("", "Databases|*.azd");
  Then([&] { display().TypeText(u"plan"); });
  Then([&] { display().TypeKey(VK_DOWN); });
  Then([&] { display().TypeKey(VK_RETURN); });
  ASSERT_TRUE(dialog->Execute());
  EXPECT_EQ(Name(dialog), "plan 10.azd");

  // The next one starts there, and a folder's Enter goes into it.
  Write("Documents/inside.azd");
  dialog->SetFileName({});
  Then([&] { display().TypeKey(VK_HOME); });
  Then([&] { display().TypeKey(VK_RETURN); });
  Then([&] { display().TypeKey(VK_DOWN); });
  Then([&] { display().TypeKey(VK_RETURN); });
  ASSERT_TRUE(dialog->Execute());
  EXPECT_EQ(Name(dialog), "Documents/inside.azd");
}

TEST_F(FileDialogTest, TheMouseFindsAFile) {
  Write("Documents/Спутники.azd");
  Write("big.azd", 5000);
  Write("small.azd", 10);
  auto* dialog = Make<TOpenDialog>("", "");
  Then([&] { display().DoubleClick(Row(0)); });
  Then([&] { display().DoubleClick(Row(0)); });
  ASSERT_TRUE(dialog->Execute());
  // Its letters are not in the code page of the texts.
  EXPECT_EQ(Name(dialog), "Documents/Спутники.azd");

  dialog->SetFileName({});
  // The first part of the path leads home; the head of the sizes, twice, puts the largest first.
  Then([&] { display().Click(At({110, 25})); });
  Then([&] { display().Click(At({560, 62})); });
  Then([&] { display().Click(At({560, 62})); });
  Then([&] { display().Click(Row(1)); });
  Then([&] { display().Click(At({600, 454})); });
  ASSERT_TRUE(dialog->Execute());
  EXPECT_EQ(Name(dialog), "big.azd");
}

TEST_F(FileDialogTest, AnEmptyFolderLeavesTheFocusToTheName) {
  Write("plan.azd");
  auto* dialog = Make<TOpenDialog>("Documents/", "");
  Then([&] { display().TypeText(u"../plan.azd"); });
  Then([&] { display().TypeKey(VK_RETURN); });
  ASSERT_TRUE(dialog->Execute());
  EXPECT_EQ(Name(dialog), "plan.azd");

  // Also when it is entered from the list.
  dialog->SetFileName({});
  Then([&] { display().TypeKey(VK_HOME); });
  Then([&] { display().TypeKey(VK_RETURN); });
  Then([&] { display().TypeText(u"../plan.azd"); });
  Then([&] { display().TypeKey(VK_RETURN); });
  ASSERT_TRUE(dialog->Execute());
  EXPECT_EQ(Name(dialog), "plan.azd");
}

TEST_F(FileDialogTest, ANameIsTyped) {
  Write("Documents/plan.azd");
  const struct {
    const char16_t* typed;
    const char* result;  // from the home folder; nil: the dialog stays open
    const char* filter = "";
  } cases[] = {
      {u"new", "new.azd"},
      {u"new.bin", "new.bin"},
      {u"Turksat 42.0E", "Turksat 42.0E.azd", "Databases|*.azd"},
      {u"Minutes 4.3", "Minutes 4.3.azd", "Databases|*.azd|All files|*.*"},
      {u"Letter to Dr. Miller", "Letter to Dr. Miller.azd", "Databases|*.azd|All files|*"},
      {u"New.AZD", "New.AZD", "Databases|*.azd"},
      {u"old.azb", "old.azb", "Databases|*.azd;*.azb"},
      {u"a.txt", "a.txt", "Databases|*.azd|All files|*.*"},
      {u"Documents/new", "Documents/new.azd"},
      {u"~/Documents/../far.azd", "far.azd"},
      {u"no such folder/new", nullptr},
  };
  for (const auto& c : cases) {
    auto* dialog = Make<TSaveDialog>("", c.filter);
    dialog->SetDefaultExt("azd");
    Then([&] { display().TypeText(c.typed); });
    Then([&] { display().TypeKey(VK_RETURN); });
    if (!c.result) {
      Then([&] { display().TypeKey(VK_RETURN); });  // the message
      Then([&] { display().TypeKey(VK_ESCAPE); });
    }
    EXPECT_EQ(dialog->Execute(), c.result != nullptr);
    EXPECT_EQ(c.result ? Name(dialog) : "", c.result ? c.result : "");
  }
}

TEST_F(FileDialogTest, APickedNameIsMeantAsItStands) {
  for (const char* name : {"plan.azd ", "plan.azd", "~"}) Write(name);
  for (const char* name : {"plan.azd ", "plan.azd", "~"}) {
    auto* dialog = Make<TOpenDialog>(name);
    Then([&] { Screen()->ActiveForm()->SelectNext(nullptr, true, true); });
    Then([&] { Press("<enter>"); });
    ASSERT_TRUE(dialog->Execute());
    EXPECT_EQ(Name(dialog), name);
  }
}

TEST_F(FileDialogTest, APathIsTypedInTheListAndAnEnteredFolderLeavesNoName) {
  Write("Documents/plan.azd");
  Write("other.azd");
  for (const std::string& start : {home.native() + "/Documents", std::string("~/Documents")}) {
    auto* dialog = Make<TOpenDialog>("", "");
    Then([&] { display().TypeText(ToWide(start)); });
    Then([&] { display().TypeKey(VK_RETURN); });
    Then([&] { display().TypeText(u"plan.azd"); });
    Then([&] { display().TypeKey(VK_RETURN); });
    ASSERT_TRUE(dialog->Execute());
    EXPECT_EQ(Name(dialog), "Documents/plan.azd");
  }
}

// The list stands on last time's file. What is typed or pasted is another one, or none.
TEST_F(FileDialogTest, LastTimesFileIsNotOpenedForAnotherName) {
  for (const char* name : {"last.azd", "plan 2.azd", "plan.azd", "new.bin", "Documents/far.azd"})
    Write(name);
  const struct {
    const char16_t* typed;  // nil: pasted
    const char* result;     // nil: there is no such file
  } cases[] = {
      {nullptr, "Documents/far.azd"}, {u"plan", "plan.azd"},       {u"plan 2", "plan 2.azd"},
      {u"new.bin", "new.bin"},        {u"Documents/far.azd", "Documents/far.azd"},
      {u"plaster", nullptr},       {u"plan.azb", nullptr},
      {u"nothing like it", nullptr},  {u"last.azd", "last.azd"},
  };
  for (const auto& c : cases) {
    auto* dialog = Make<TOpenDialog>("last.azd", "Databases|*.azd");
    dialog->SetDefaultExt("azd");
    if (c.typed) {
      Then([&] { display().TypeText(c.typed); });
    } else {
      SetClipboardText((home / "Documents/far.azd").native());
      Then([&] { Press("<^v>"); });
    }
    Then([&] { display().TypeKey(VK_RETURN); });
    if (!c.result) {
      Then([&] { display().TypeKey(VK_RETURN); });  // the message
      // What is typed next puts it right.
      Then([&] { display().TypeText(u"last"); });
      Then([&] { display().TypeKey(VK_RETURN); });
    }
    ASSERT_TRUE(dialog->Execute());
    EXPECT_EQ(Name(dialog), c.result ? c.result : "last.azd") << ToAnsi(c.typed ? c.typed : u"");
  }
}

// As a command line names it.
TEST_F(FileDialogTest, StartsWhereAFileOfTheWorkingFolderLies) {
  Write("Documents/plan.azd");
  const fs::path before = fs::current_path();
  fs::current_path(home);
  for (const char* name :
       {"Documents/plan.azd", "./Documents/plan.azd", "../home/Documents/plan.azd"}) {
    auto* dialog = New<TOpenDialog>(Application());
    dialog->SetFileName(name);
    Then([&] { display().TypeKey(VK_RETURN); });
    EXPECT_TRUE(dialog->Execute());
    EXPECT_EQ(Name(dialog), "Documents/plan.azd") << name;
  }
  fs::current_path(before);
}

TEST_F(FileDialogTest, AnotherFolderForgetsTheFileThatWasPicked) {
  Write("last.azd");
  Write("Documents/last.azd");
  auto* dialog = Make<TOpenDialog>("last.azd");
  // Into the folder by its first letters; then Enter has nothing to open.
  Then([&] { display().TypeText(u"Doc"); });
  Then([&] { display().TypeKey(VK_RETURN); });
  Then([&] { display().TypeKey(VK_RETURN); });
  Then([&] { display().TypeKey(VK_ESCAPE); });
  EXPECT_FALSE(dialog->Execute());
}

TEST_F(FileDialogTest, ANameToSaveUnderIsOfTheChosenKind) {
  const struct {
    const char* start;
    const char16_t* typed;
    const char* result;
  } cases[] = {{"", u"plan", "plan.png"},
               {"plan.bmp", nullptr, "plan.png"},
               {"", u"plan.bmp", "plan.bmp"},
               {"", u"plan 1.5", "plan 1.5.png"},
               {"plan 1.5", nullptr, "plan 1.5.png"},
               {"St. Gallen", nullptr, "St. Gallen.png"},
               {"Спутники.bmp", nullptr, "Спутники.png"}};
  for (const auto& c : cases) {
    auto* dialog = Make<TSaveDialog>(c.start, "Bitmaps|*.bmp|Pictures|*.png;*.jpg|All files|*.*");
    dialog->SetDefaultExt(".bmp");  // as others write it
    Then([&] { Press("<tab><down>"); });  // the kinds
    if (c.typed) {
      Then([&] { Press("<+tab>"); });
      Then([&] { display().TypeText(c.typed); });
    }
    Then([&] { display().TypeKey(VK_RETURN); });
    ASSERT_TRUE(dialog->Execute());
    EXPECT_EQ(Name(dialog), c.result);
  }
}

TEST_F(FileDialogTest, AFileThatCannotBeReachedIsNotSaidToBeMissing) {
  fs::create_symlink("round", home / "round");
  auto* dialog = Make<TOpenDialog>("Documents/", "");
  std::string reason;
  Then([&] { display().TypeText(u"~/round/plan.azd"); });
  Then([&] { display().TypeKey(VK_RETURN); });
  Then([&] {
    TCustomForm* box = Screen()->ActiveForm();
    for (int i = 0; i < box->ComponentCount(); ++i)
      if (auto* label = Cast<TLabel>(box->Components(i))) reason = label->Caption();
    display().TypeKey(VK_RETURN);
  });
  Then([&] { display().TypeKey(VK_ESCAPE); });
  EXPECT_FALSE(dialog->Execute());
  EXPECT_EQ(reason, "\"plan.azd\" cannot be reached.\nToo many levels of symbolic links");
}

TEST_F(FileDialogTest, AMistypedFolderIsNoNameForANewFile) {
  Write("Documents/old.azd");
  for (const std::u16string typed :
       {u"Documentz", u"~/nowhere/deep", u"Documents/new.azd", u"Documentz/"}) {
    auto* dialog = Make<TSaveDialog>("plan.azd", "");
    // With its slash it is none in the field for the name either.
    if (!typed.ends_with(u'/')) Then([&] { Press("<^l>"); });
    Then([&] { display().TypeText(typed); });
    Then([&] { display().TypeKey(VK_RETURN); });
    Then([&] { display().TypeKey(VK_RETURN); });  // the message
    Then([&] { display().TypeKey(VK_ESCAPE); });
    EXPECT_FALSE(dialog->Execute());
  }
  // A whole path that is there is taken as ever.
  auto* dialog = Make<TOpenDialog>("", "");
  Then([&] { Press("<^l>"); });
  Then([&] { display().TypeText(u"~/Documents/old.azd"); });
  Then([&] { display().TypeKey(VK_RETURN); });
  EXPECT_TRUE(dialog->Execute());
  EXPECT_EQ(Name(dialog), "Documents/old.azd");
}

TEST_F(FileDialogTest, SavesInTheFolderThatWasClicked) {
  const TPoint save{600, 454};
  auto* dialog = Make<TSaveDialog>("plan.azd", "");
  Then([&] { display().Click(Row(0)); });
  Then([&] { display().Click(At(save)); });  // goes into it
  Then([&] { display().Click(At(save)); });
  ASSERT_TRUE(dialog->Execute());
  EXPECT_EQ(Name(dialog), "Documents/plan.azd");

  // The one that was left is only marked.
  dialog->SetFileName(TFileName::FromBytes((home / "Documents/new.azd").native()));
  Then([&] { Press("<%up>"); });
  Then([&] { display().Click(At(save)); });
  ASSERT_TRUE(dialog->Execute());
  EXPECT_EQ(Name(dialog), "new.azd");

  // A kind that is chosen meanwhile gives the name its extension, no more.
  dialog = Make<TSaveDialog>("plan.bmp", "Bitmaps|*.bmp|Pictures|*.png");
  dialog->SetDefaultExt("bmp");
  Then([&] { display().Click(Row(0)); });
  Then([&] { Press("<tab><tab><down>"); });
  Then([&] { display().Click(At(save)); });
  Then([&] { display().Click(At(save)); });
  ASSERT_TRUE(dialog->Execute());
  EXPECT_EQ(Name(dialog), "Documents/plan.png");
}

TEST_F(FileDialogTest, AFolderIsMadeByKeys) {
  auto* dialog = Make<TSaveDialog>("plan.azd", "");
  Then([&] {
    display().HoldKeys({.shift = true, .control = true});
    display().TypeKey('N');
    display().HoldKeys({});
  });
  Then([&] { display().TypeText(u"Maps"); });
  Then([&] { display().TypeKey(VK_RETURN); });
  Then([&] { display().TypeKey(VK_RETURN); });
  ASSERT_TRUE(dialog->Execute());
  EXPECT_EQ(Name(dialog), "Maps/plan.azd");
}

TEST_F(FileDialogTest, NothingIsReplacedWithoutAQuestion) {
  Write("plan.azd");
  auto* dialog = Make<TSaveDialog>("plan.azd", "");
  Then([&] { display().TypeKey(VK_RETURN); });
  Then([&] { display().TypeKey(VK_RETURN); });
  Then([&] { display().TypeKey(VK_ESCAPE); });
  EXPECT_FALSE(dialog->Execute());
  Then([&] { display().TypeKey(VK_RETURN); });
  Then([&] { display().TypeText(u"y"); });
  EXPECT_TRUE(dialog->Execute());
}

TEST_F(FileDialogTest, AMissingFileIsNotOpened) {
  auto* dialog = Make<TOpenDialog>("gone.azd", "");
  Then([&] { display().TypeKey(VK_RETURN); });
  Then([&] { display().TypeKey(VK_RETURN); });
  Then([&] { display().TypeKey(VK_ESCAPE); });
  EXPECT_FALSE(dialog->Execute());
}

TEST_F(FileDialogTest, ADesktopWithoutAFolderForDocumentsOffersNone) {
  const fs::path settings = fs::path(getenv("XDG_CONFIG_HOME")) / "user-dirs.dirs";
  std::ofstream(settings) << "XDG_DOCUMENTS_DIR=\"$HOME/\"\n";
  for (const FolderPlace& place : FindPlaces()) EXPECT_NE(place.glyph, DialogGlyph::Documents);
  fs::remove(settings);
}

TEST_F(FileDialogTest, EveryPlaceHasAName) {
  RememberFolder("/");
  for (const FolderPlace& place : FindPlaces())
    EXPECT_NE(place.caption, "") << place.folder.Bytes();
}

TEST_F(FileDialogTest, ThePreviewOfALogoLetsItsGroundShowThrough) {
  PixelImage logo(20, 20);
  std::ranges::fill(logo.pixels, 0x80FF0000);
  std::ofstream(home / "logo.png") << EncodePng(logo);
  auto* preview = New<TPicturePreview>(MakeForm(200, 200));
  preview->SetBounds(0, 0, 200, 200);
  preview->SetParent(As<TForm>(preview->Owner()));
  preview->Show(home / "logo.png");
  display().Advance(300);
  Application()->ProcessMessages();
  EXPECT_EQ(display().PixelAt(preview->ClientToScreen({100, 88})), 0xFF7F7Fu);
}

// Names of every kind that a folder can hold, and a preview.
TEST_F(FileDialogTest, LooksAsItShould) {
  for (const char* name :
       {"plan 10.azd", "plan 9.azd", "Çankaya.azd", "Спутники Азии.azd", "notes.txt"})
    Write(name, 120000);
  Write("A very long name that someone has given to the database of all his satellites.azd",
        2500000);
  WritePicture("sunset.png");
  // A spring day.
  constexpr std::time_t kDay = 1710000000;
  for (const auto& file : fs::recursive_directory_iterator(home))
    fs::last_write_time(
        file, std::chrono::file_clock::from_sys(std::chrono::system_clock::from_time_t(kDay)));
  auto* dialog = Make<TOpenPictureDialog>("sunset.png", "All files|*.*");
  Then([&] {
    Press("<f5>");
    display().Advance(300);
  });
  PixelImage picture;
  Then([&] {
    picture = Picture(Screen()->ActiveForm());
    display().TypeKey(VK_ESCAPE);
  });
  EXPECT_FALSE(dialog->Execute());
  // The places at the side are this machine's own.
  constexpr int kPlaces = 164;
  PixelImage files(picture.width - kPlaces, picture.height);
  for (int y = 0; y < files.height; ++y)
    std::copy_n(picture.Row(y) + kPlaces, files.width, files.Row(y));
  EXPECT_TRUE(MatchesPicture(files, "platform/controls/open-dialog.png"));
}

// A program that only asks, and loads or saves what it is told.
TEST_F(FileDialogTest, PicturesNeedNoFilter) {
  Write("notes.txt");
  WritePicture("sunset.png");
  const auto picture = MakeOwned<TPicture>();
  TOpenDialog* dialog = Make<TOpenPictureDialog>("");
  Then([&] { Press("<down><down><enter>"); });
  ASSERT_TRUE(dialog->Execute());
  EXPECT_EQ(Name(dialog), "sunset.png");
  picture->LoadFromFile(dialog->FileName());
  dialog = Make<TSavePictureDialog>("");
  Then([&] { Press("copy<enter>"); });
  ASSERT_TRUE(dialog->Execute());
  picture->SaveToFile(dialog->FileName());
  picture->LoadFromFile(dialog->FileName());
  EXPECT_EQ(picture->Width(), 320);
}

}  // namespace
