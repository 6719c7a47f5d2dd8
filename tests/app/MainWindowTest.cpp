#include "Input.h"
#include "LogoImage.h"
#include "ProgramFolder.h"
#include "ProgramTest.h"
#include "ReferencePicture.h"
#include "TBitmap.h"
#include "TCanvas.h"
#include "TF_About.h"
#include "TImage.h"
#include "TPageControl.h"
#include "TPicture.h"
#include "TScreen.h"
#include "TcxComboBox.h"
#include "WindowApi.h"
#include "uDatabase.h"

namespace {

class MainWindowTest : public ProgramTest {
 protected:
  void ShowPage(std::string_view name) {
    As<TPageControl>(Form1->FindComponent("PageControl1"))
        ->SetActivePage(As<TTabSheet>(Form1->FindComponent(name)));
    Application()->ProcessMessages();
  }
  // How people are told where it is.
  std::string KeptAs(const char* name) const {
    return "is kept as \"" + (folder / name).string() + "\".";
  }
};

TEST_F(MainWindowTest, LooksAsItShould) {
  PlugMeter();
  StartProgram();
  ASSERT_TRUE(WaitForStatus("Ready..."));
  F_About->Hide();
  EXPECT_TRUE(MatchesPicture(Picture(Form1), "app/database.png"));
  ShowPage("TabSheet2");
  EXPECT_TRUE(MatchesPicture(Picture(Form1), "app/logo.png"));
  ShowPage("TabSheet3");
  EXPECT_TRUE(MatchesPicture(Picture(Form1), "app/no-spectrum.png"));
}

TEST_F(MainWindowTest, TheSplashStandsBetweenTheWindowAndItsFirstQuestion) {
  bool isSo = false;
  display().WhenIdle([&] {
    const HWND splash = F_About->Handle();
    isSo = GetNextWindow(Screen()->ActiveForm()->Handle()) == splash &&
           GetNextWindow(splash) == Form1->Handle();
  });
  StartProgram();
  EXPECT_TRUE(isSo);
}

TEST_F(MainWindowTest, TheSplashClosesByItselfAndComesBackAsAbout) {
  StartProgram();
  EXPECT_TRUE(F_About->Visible());
  // Also while it is still the splash.
  for (int i = 0; i < 2; ++i) {
    display().WhenIdle([&] {
      EXPECT_TRUE(F_About->IsModal());
      EXPECT_FALSE(GetWindowExStyle(F_About->Handle()) & WS_EX_TOPMOST);
      display().Click(Middle(F_About));
    });
    Press("cxButton9");
    EXPECT_FALSE(F_About->Visible());
  }
}

TEST_F(MainWindowTest, TheAboutWindowClosesByKeyboardAlsoAfterAClickBesideIt) {
  StartProgram();
  for (const int key : {int{VK_ESCAPE}, int{VK_RETURN}}) {
    display().WhenIdle([&] { display().Click(Form1->ClientToScreen({5, 300})); });
    display().WhenIdle([&] { display().TypeKey(key); });
    Press("cxButton9");
    EXPECT_FALSE(F_About->Visible());
  }
}

TEST_F(MainWindowTest, FilesKeepTheDatabase) {
  StartProgram();
  DatabaseImage[3].name = {'A', 's', 't', 'r', 'a'};
  const auto before = DatabaseImage;
  Choose(Form1->SD_db, folder / "mine.azb");
  Press("cxButton7");
  DatabaseImage = {};
  Choose(Form1->OD_db, folder / "mine.azb");
  Press("cxButton1");
  EXPECT_TRUE(std::ranges::equal(BytesOf(DatabaseImage), BytesOf(before)));

  WriteAll(folder / "mine.azb", "short");
  expectErrors = true;
  Press("cxButton1");
  EXPECT_EQ(errors, std::vector<std::string>{
                        "mine.azb: Read beyond end of file. The file is damaged, or of another "
                        "kind"});
  EXPECT_TRUE(std::ranges::equal(BytesOf(DatabaseImage), BytesOf(before)));
}

TEST_F(MainWindowTest, AnErrorNamesItsFile) {
  StartProgram();
  expectErrors = true;
  Choose(Form1->SD_db, folder / "no folder/mine.azb");
  Press("cxButton7");
  SetProgramFolder("/nowhere/");
  ShowPage("TabSheet2");
  Press("cxButton11");
  ASSERT_EQ(errors.size(), 2u);
  EXPECT_TRUE(errors[0].starts_with("mine.azb: ")) << errors[0];
  EXPECT_TRUE(errors[1].starts_with("The logo is not sent: it could not be saved to logo.bmp: "))
      << errors[1];
}

TEST_F(MainWindowTest, TheSystemsEndSavesWhatWasLoaded) {
  DatabaseImage[0].lnbType = 3;
  SaveDatabaseFile(ProgramFolder() + "default.azd");
  const std::string before = ReadAll(folder / "default.azd");
  // Before the file is read there is nothing to save.
  DatabaseImage = {};
  Application()->CreateForm(TForm1::Class(), Form1);
  DefaultDatabase().Save();
  EXPECT_EQ(ReadAll(folder / "default.azd"), before);
  Form1->Show();
  DatabaseImage[0].lnbType = 9;
  Application()->EndSession();
  Application()->ProcessMessages();
  DatabaseImage = {};
  LoadDatabaseFile(ProgramFolder() + "default.azd");
  EXPECT_EQ(DatabaseImage[0].lnbType, 9);
}

TEST_F(MainWindowTest, ADatabaseFromAnotherProgramIsKept) {
  SaveDatabaseFile(ProgramFolder() + "default.azd");
  StartProgram();
  DatabaseImage[0].lnbType = 1;
  // The other one closes first, with newer data.
  std::string other(sizeof DatabaseImage, 'o');
  WriteAll(folder / "default.azd", other);
  std::string news;
  Hear(news, VK_RETURN);
  Press("cxButton10");
  EXPECT_TRUE(Application()->Terminated());
  EXPECT_TRUE(ReadAll(folder / "other.azb") == other);
  EXPECT_TRUE(news.ends_with(KeptAs("other.azb"))) << news;
  EXPECT_EQ(ReadAll(folder / "default.azd").size(), sizeof DatabaseImage);
}

TEST_F(MainWindowTest, AnEmptyDatabaseFromAnotherProgramIsNotWorthAWord) {
  StartProgram();
  DatabaseImage[0].lnbType = 1;
  WriteAll(folder / "default.azd", std::string(sizeof DatabaseImage, '\0'));
  Press("cxButton10");
  EXPECT_TRUE(Application()->Terminated());
  EXPECT_FALSE(exists(folder / "other.azb"));
  EXPECT_EQ(ReadAll(folder / "default.azd")[20], 1);
}

TEST_F(MainWindowTest, AllThatACopyOfTheProgramSavesHereIsKeptAndNamed) {
  StartProgram();
  PlugMeter();
  const std::string logo = ReadAll(folder / "logo.bmp");
  const std::string databases[] = {std::string(sizeof DatabaseImage, 'a'),
                                   std::string(sizeof DatabaseImage, 'b')};
  const char* const names[] = {"other.azb", "other 2.azb"};
  for (int i = 0; i < 2; ++i) {
    WriteAll(folder / "default.azd", databases[i]);
    DatabaseImage[0].lnbType = static_cast<std::uint8_t>(i + 1);
    std::string news;
    EXPECT_TRUE(WaitForBox(news, VK_RETURN));
    EXPECT_TRUE(news.ends_with(KeptAs(names[i]))) << news;
    EXPECT_TRUE(ReadAll(folder / names[i]) == databases[i]);
  }
  // A logo, too.
  ShowPage("TabSheet2");
  const std::string drawn = logo + " drawn by somebody else";
  WriteAll(folder / "logo.bmp", drawn);
  std::string news;
  Hear(news, VK_RETURN);
  Press("cxButton11");
  EXPECT_TRUE(news.ends_with(KeptAs("other.bmp"))) << news;
  EXPECT_TRUE(ReadAll(folder / "other.bmp") == drawn);
}

TEST_F(MainWindowTest, ACrashLosesOnlyTheLastSeconds) {
  StartProgram();
  DatabaseImage[0].lnbType = 7;
  const std::int64_t end = display().Now() + 6000;
  EXPECT_TRUE(WaitFor([&] { return display().Now() > end; }));
  const std::string stored = ReadAll(folder / "default.azd");
  EXPECT_TRUE(std::ranges::equal(
      stored,
      std::string_view(reinterpret_cast<const char*>(&DatabaseImage), sizeof DatabaseImage)));
}

TEST_F(MainWindowTest, WhatCannotBeSavedWhileOneEditsIsToldOnce) {
  StartProgram();
  F_About->Hide();
  const std::string writable = ProgramFolder().Text();
  SetProgramFolder("/nowhere/");
  DatabaseImage[0].lnbType = 7;
  std::string told;
  EXPECT_TRUE(WaitForBox(told, VK_RETURN));
  EXPECT_NE(told.find("\"Save\""), told.npos) << told;
  DatabaseImage[0].lnbType = 8;
  told.clear();
  EXPECT_FALSE(WaitForBox(told, VK_RETURN)) << told;
  // Who has followed the advice and goes on needs it again.
  Choose(Form1->SD_db, folder / "mine.azb");
  Press("cxButton7");
  EXPECT_FALSE(WaitForBox(told, VK_RETURN)) << told;
  DatabaseImage[0].lnbType = 9;
  EXPECT_TRUE(WaitForBox(told, VK_RETURN));
  // Once there is room again, it goes there by itself.
  SetProgramFolder(writable);
  const std::int64_t end = display().Now() + 6000;
  EXPECT_TRUE(WaitFor([&] { return display().Now() > end; }));
  EXPECT_EQ(ReadAll(folder / "default.azd")[20], 9);
}

TEST_F(MainWindowTest, WhoEditedNothingLeavesTheOtherProgramsDatabase) {
  SaveDatabaseFile(ProgramFolder() + "default.azd");
  StartProgram();
  const std::string other(sizeof DatabaseImage, 'o');
  WriteAll(folder / "default.azd", other);
  Press("cxButton10");
  EXPECT_TRUE(ReadAll(folder / "default.azd") == other);
}

// Wherever it is taken from, the one that was typed can be loaded again.
TEST_F(MainWindowTest, AnotherDatabaseDoesNotLoseTheOldOne) {
  WriteAll(folder / "new.azb", std::string(sizeof DatabaseImage, 'n'));
  const std::string old(sizeof DatabaseImage, 'o');
  WriteAll(folder / "default.azd", old);
  StartProgram();
  Choose(Form1->OD_db, folder / "new.azb");
  std::string news;
  Hear(news, VK_RETURN);
  Press("cxButton1");
  EXPECT_TRUE(news.ends_with(KeptAs("replaced.azb"))) << news;
  EXPECT_TRUE(ReadAll(folder / "replaced.azb") == old);
  // What can be had again is not worth a word.
  WriteAll(folder / "new.azb", std::string(sizeof DatabaseImage, 'm'));
  Press("cxButton1");
  EXPECT_FALSE(exists(folder / "replaced 2.azb"));
  DatabaseImage[0].lnbType = 7;
  Choose(Form1->SD_db, folder / "mine.azb");
  Press("cxButton7");
  Press("cxButton1");
  EXPECT_EQ(ReadAll(folder / "replaced 2.azb")[20], 7);
  DatabaseImage[0].lnbType = 8;
  Answer(VK_RETURN);
  Press("cxButton1");
  EXPECT_EQ(ReadAll(folder / "replaced 3.azb")[20], 8);
}

// Who loads another one would replace the file of the first.
TEST_F(MainWindowTest, SaveOffersTheFileThatWasLoaded) {
  const std::string home(sizeof DatabaseImage, 'h');
  WriteAll(folder / "home.azb", home);
  WriteAll(folder / "customer.azb", std::string(sizeof DatabaseImage, 'c'));
  StartProgram();
  Choose(Form1->SD_db, folder / "home.azb");
  Choose(Form1->OD_db, folder / "customer.azb");
  Press("cxButton1");
  DatabaseImage[0].lnbType = 7;
  Press("cxButton7");
  EXPECT_EQ(ReadAll(folder / "customer.azb")[20], 7);
  EXPECT_TRUE(ReadAll(folder / "home.azb") == home);
}

TEST_F(MainWindowTest, FitsOnASmallScreenWithItsWholeBottomLine) {
  display().SetMonitors({{{0, 0, 800, 600}, {0, 0, 800, 600}, true}});
  StartProgram();
  const auto detect = [] { return As<TControl>(Form1->FindComponent("cxButton2")); };
  EXPECT_EQ(Form1->BoundsRect(), (TRect{0, 0, 800, 600}));
  EXPECT_LE(detect()->ClientToScreen({0, detect()->Height()}).Y, 600);
  Form1->SetBounds(0, 0, 300, 100);
  EXPECT_GE(detect()->Width(), 60);
  const TControl* last = List("cxCB_Power");
  EXPECT_LE(last->BoundsRect().Right, last->Parent()->ClientWidth());
  EXPECT_GT(Form1->ClientHeight(), 300);
  ShowPage("TabSheet2");
  EXPECT_GE(Form1->I_Logo->Top(), 0) << "the logo is seen whole";
}

TEST_F(MainWindowTest, AllOfTheLogoIsDrawnOnAlsoOnASmallScreen) {
  display().SetMonitors({{{0, 0, 683, 384}, {0, 0, 683, 384}, true}});
  StartProgram();
  F_About->Hide();
  ShowPage("TabSheet2");
  TImage* image = Form1->I_Logo;
  TBitmap* logo = image->Picture()->Bitmap();
  MakeWhiteLogo(logo);
  Press("SB_Pen");
  EXPECT_GE(image->Top(), 0);
  EXPECT_LE(image->BoundsRect().Bottom, image->Parent()->ClientHeight());
  ClickAt(image, image->Width() - 1, image->Height() - 1);
  EXPECT_EQ(logo->Canvas()->Pixels(127, 63), clBlack);
}

TEST_F(MainWindowTest, ClosingKeepsTheDatabaseAndWhatCouldNotBeRead) {
  WriteAll(folder / "default.azd", "damaged");
  StartProgram();
  DatabaseImage[0].lnbType = 9;
  Answer(VK_RETURN);
  Press("cxButton10");
  EXPECT_TRUE(Application()->Terminated());
  EXPECT_EQ(ReadAll(folder / "other.azb"), "damaged");
  const std::string stored = ReadAll(folder / "default.azd");
  EXPECT_EQ(stored.size(), sizeof DatabaseImage);
  DatabaseImage = {};
  LoadDatabaseFile(ProgramFolder() + "default.azd");
  EXPECT_EQ(DatabaseImage[0].lnbType, 9);
}

TEST_F(MainWindowTest, ADatabaseThatCannotBeSavedAsksFirst) {
  StartProgram();
  SetProgramFolder("/nowhere/");
  DatabaseImage[0].lnbType = 7;
  Answer('N');
  Press("cxButton10");
  EXPECT_FALSE(Application()->Terminated());
  Answer('Y');
  Press("cxButton10");
  EXPECT_TRUE(Application()->Terminated());
}

TEST_F(MainWindowTest, AnEmptyDatabaseAsksNothing) {
  StartProgram();
  SetProgramFolder("/nowhere/");
  Press("cxButton10");
  EXPECT_TRUE(Application()->Terminated());
}

TEST_F(MainWindowTest, ADatabaseThatLiesElsewhereAsksNothing) {
  StartProgram();
  SetProgramFolder("/nowhere/");
  DatabaseImage[0].lnbType = 7;
  Choose(Form1->SD_db, folder / "mine.azb");
  Press("cxButton7");
  Press("cxButton10");
  EXPECT_TRUE(Application()->Terminated());
}

TEST_F(MainWindowTest, AMissingLogoIsWhiteAndTheSpectraComeAllTheSame) {
  SpectrumImage[2].mark = SpectrumRecord::kValid;
  SaveSpectrumFile(ProgramFolder() + "spect.azs");
  SpectrumImage = {};
  std::filesystem::remove(folder / "logo.bmp");
  std::string error;
  Hear(error, VK_RETURN);
  StartProgram();
  EXPECT_EQ(error, "logo.bmp: File not found.");
  EXPECT_EQ(Form1->I_Logo->Picture()->Width(), 128);
  EXPECT_EQ(Form1->I_Logo->Picture()->Height(), 64);
  EXPECT_EQ(SpectrumImage[2].mark, SpectrumRecord::kValid);
}

TEST_F(MainWindowTest, PenAndEraserDrawOnTheLogo) {
  PlugMeter();
  StartProgram();
  ASSERT_TRUE(WaitForStatus("Ready..."));
  ShowPage("TabSheet2");
  TImage* image = Form1->I_Logo;
  TBitmap* logo = image->Picture()->Bitmap();
  MakeWhiteLogo(logo);
  const auto drag = [&](TPoint from, TPoint to) {
    display().MoveMouse(image->ClientToScreen({from.X * 4 + 1, from.Y * 4 + 2}));
    display().PressButton();
    Application()->ProcessMessages();
    display().MoveMouse(image->ClientToScreen({to.X * 4 + 1, to.Y * 4 + 2}));
    display().ReleaseButton();
    display().MoveMouse(image->ClientToScreen({2, 2}));
    Application()->ProcessMessages();
  };
  const auto blackPixels = [&] {
    int count = 0;
    for (int y = 0; y < 64; ++y)
      for (int x = 0; x < 128; ++x) count += logo->Canvas()->Pixels(x, y) == clBlack;
    return count;
  };
  drag({10, 9}, {30, 9});
  EXPECT_EQ(blackPixels(), 0) << "neither pen nor eraser";
  EXPECT_EQ(image->Cursor(), crArrow);
  Press("SB_Pen");
  drag({10, 9}, {30, 9});
  EXPECT_EQ(blackPixels(), 21);
  EXPECT_EQ(image->Cursor(), crCross);
  Press("SB_Erase");
  drag({15, 9}, {20, 9});
  EXPECT_EQ(blackPixels(), 15);
  Press("SB_Erase");
  drag({10, 9}, {30, 9});
  EXPECT_EQ(blackPixels(), 15) << "a second click puts the tool away";

  // A box that opens meanwhile takes the release: the stroke has ended all the same.
  Press("SB_Pen");
  Form1->I_LogoMouseDown(image, mbLeft, {ssLeft}, 0, 0);
  Form1->I_LogoMouseMove(image, {}, 200, 200);
  EXPECT_EQ(blackPixels(), 16);
  logo->Canvas()->SetPixels(0, 0, clWhite);

  Press("cxButton11");
  ASSERT_TRUE(WaitForStatus("Ready..."));
  // Row 9 is bit 1 of the second page.
  const auto pages = MeterBytes(MeterMemory::kLogo, 1024);
  for (std::size_t i = 0; i < pages.size(); ++i) {
    const std::size_t x = i - 128;
    const bool black = (x >= 10 && x < 15) || (x > 20 && x <= 30);
    EXPECT_EQ(pages[i], black ? 2 : 0) << i;
  }
  EXPECT_GT(ReadAll(folder / "logo.bmp").size(), 1000u);
}

TEST_F(MainWindowTest, ClosingKeepsAnUnsentDrawingAndTheLogoBefore) {
  StartProgram();
  const std::string sent = ReadAll(folder / "logo.bmp");
  ShowPage("TabSheet2");
  Press("SB_Pen");
  Form1->I_LogoMouseDown(Form1->I_Logo, mbLeft, {ssLeft}, 0, 0);
  Press("cxButton10");
  EXPECT_TRUE(ReadAll(folder / "replaced.bmp") == sent);
  const auto stored = MakeOwned<TPicture>();
  stored->LoadFromFile(ProgramFolder() + "logo.bmp");
  EXPECT_EQ(stored->Bitmap()->Canvas()->Pixels(0, 0), clBlack);
}

TEST_F(MainWindowTest, ACrashLosesOnlyTheLastStrokes) {
  StartProgram();
  const std::string sent = ReadAll(folder / "logo.bmp");
  ShowPage("TabSheet2");
  Press("SB_Pen");
  for (const int x : {0, 200}) {
    Form1->I_LogoMouseDown(Form1->I_Logo, mbLeft, {ssLeft}, x, 0);
    Form1->I_LogoMouseUp(Form1->I_Logo, mbLeft, {}, x, 0);
    const std::int64_t end = display().Now() + 6000;
    EXPECT_TRUE(WaitFor([&] { return display().Now() > end; }));
    const auto stored = MakeOwned<TPicture>();
    stored->LoadFromFile(ProgramFolder() + "logo.bmp");
    EXPECT_EQ(stored->Bitmap()->Canvas()->Pixels(x / 4, 0), clBlack);
  }
  // The meter's is kept, none of those between.
  EXPECT_TRUE(ReadAll(folder / "replaced.bmp") == sent);
  EXPECT_FALSE(exists(folder / "replaced 2.bmp"));
}

TEST_F(MainWindowTest, AnUnsentDrawingAndAFileThatIsCopiedOverItAreBothKept) {
  StartProgram();
  ShowPage("TabSheet2");
  Press("SB_Pen");
  Form1->I_LogoMouseDown(Form1->I_Logo, mbLeft, {ssLeft}, 0, 0);
  Form1->I_LogoMouseUp(Form1->I_Logo, mbLeft, {}, 0, 0);
  const std::int64_t end = display().Now() + 6000;
  EXPECT_TRUE(WaitFor([&] { return display().Now() > end; }));
  const std::string drawn = ReadAll(folder / "logo.bmp");
  WriteAll(folder / "logo.bmp", "by another program");
  std::string news;
  Hear(news, VK_RETURN);
  Press("cxButton10");
  EXPECT_TRUE(ReadAll(folder / "logo.bmp") == drawn);
  EXPECT_EQ(ReadAll(folder / "other.bmp"), "by another program");
}

TEST_F(MainWindowTest, AnotherLogoDoesNotLoseTheDrawnOne) {
  StartProgram();
  ShowPage("TabSheet2");
  const std::string sent = ReadAll(folder / "logo.bmp");
  WriteAll(folder / "new.bmp", sent);
  Press("SB_Pen");
  Form1->I_LogoMouseDown(Form1->I_Logo, mbLeft, {ssLeft}, 0, 0);
  Choose(Form1->OPD_Logo, folder / "new.bmp");
  Answer(VK_RETURN);
  std::string news;
  Hear(news, VK_RETURN);
  Press("cxButton12");
  EXPECT_TRUE(news.ends_with(KeptAs("replaced.bmp"))) << news;
  const auto kept = MakeOwned<TPicture>();
  kept->LoadFromFile(ProgramFolder() + "replaced.bmp");
  EXPECT_EQ(kept->Bitmap()->Canvas()->Pixels(0, 0), clBlack);
  // One that came from a file is there still.
  Answer(VK_RETURN);
  Press("cxButton12");
  EXPECT_FALSE(exists(folder / "replaced 2.bmp"));
}

TEST_F(MainWindowTest, AFileWithoutAPictureLeavesTheLogo) {
  StartProgram();
  expectErrors = true;
  for (const char* name : {"broken.png", "broken.bmp"}) {
    WriteAll(folder / name, "\x89PNG\r\n\x1A\n...");
    Choose(Form1->OPD_Logo, folder / name);
    Answer(VK_RETURN);
    EXPECT_THROW(Form1->cxButton12Click(nullptr), Exception) << name;
    EXPECT_EQ(Form1->I_Logo->Picture()->Width(), 128);
  }
}

TEST_F(MainWindowTest, OnlyBlackCountsAndLogosOfAnySizeFit) {
  const auto logo = MakeOwned<TBitmap>();
  logo->SetPixelFormat(pf24bit);
  logo->SetSize(20, 12);
  logo->Canvas()->Brush()->SetColor(clBlack);
  logo->Canvas()->FillRect({0, 0, 20, 12});
  logo->Canvas()->SetPixels(3, 0, 0x010101);
  const LogoPage first = PackLogoPage(logo.get(), 0);
  const LogoPage second = PackLogoPage(logo.get(), 1);
  EXPECT_EQ(first[0], 0xFF);
  EXPECT_EQ(first[3], 0xFE);
  EXPECT_EQ(second[19], 0x0F);
  EXPECT_EQ(second[20], 0);
  EXPECT_EQ(PackLogoPage(logo.get(), 7), LogoPage{});
}

}  // namespace
