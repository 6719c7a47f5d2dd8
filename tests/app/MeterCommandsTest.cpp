#include "FirmwareImage.h"
#include "Input.h"
#include "LogoImage.h"
#include "ProgramFolder.h"
#include "ProgramTest.h"
#include "TBitmap.h"
#include "TImage.h"
#include "TPicture.h"
#include "TProgressBar.h"
#include "TScreen.h"
#include "TcxComboBox.h"
#include "Text.h"
#include "uDatabase.h"

namespace {

class MeterCommandsTest : public ProgramTest, public testing::WithParamInterface<LineKind> {
 protected:
  MeterCommandsTest() : ProgramTest(GetParam()) {}
  bool MeterHas(std::uint32_t address, std::span<const std::uint8_t> bytes) {
    return std::ranges::equal(MeterBytes(address, bytes.size()), bytes);
  }
  // Reads the database from a meter that stops half way.
  void ReadInVain() {
    StartProgram();
    ASSERT_TRUE(WaitForStatus("Timeout..."));
    PlugMeter();
    for (SatelliteRecord& satellite : DatabaseImage) satellite.name = {'o', 'l', 'd'};
    const auto before = DatabaseImage;
    Answer(VK_RETURN);
    Press("cxButton3");
    EXPECT_TRUE(WaitFor([&] { return Form1->PB->Position() >= 7; }));
    EXPECT_TRUE(WaitForStatus("Timeout..."));
    EXPECT_TRUE(std::ranges::equal(BytesOf(DatabaseImage), BytesOf(before)));
  }
  void BeginWritingDatabase() {
    PlugMeter();
    StartProgram();
    ASSERT_TRUE(WaitForStatus("Ready..."));
    DatabaseImage[0].name = {'n', 'e', 'w'};
    Answer(VK_RETURN);
    Press("cxButton4");
  }
  // Closing asks first.
  void StayUntilTheDatabaseIsWritten() {
    std::string question;
    Hear(question, VK_RETURN);
    Press("cxButton10");
    EXPECT_TRUE(question.starts_with("The database is being written.")) << question;
    ASSERT_FALSE(Application()->Terminated());
    ASSERT_TRUE(WaitForStatus("Ready..."));
    EXPECT_TRUE(MeterHas(MeterMemory::kDatabase, BytesOf(DatabaseImage)));
  }
  // The firmware command up to its question.
  std::string ChooseFirmware() {
    std::string bytes(sizeof FirmwareImage + 99, '\0');
    for (std::size_t i = 0; i < bytes.size(); ++i) bytes[i] = static_cast<char>(i * 7 + i / 128);
    bytes[0x1D002] = 0x6B;
    WriteAll(folder / "new.bin", bytes);
    Choose(Form1->OD_bin, folder / "new.bin");
    return bytes.substr(0, sizeof FirmwareImage);
  }
};

INSTANTIATE_TEST_SUITE_P(Over, MeterCommandsTest, kBothLines, LineName);

TEST_P(MeterCommandsTest, TheStartAsksForTheMeterAndNamesIt) {
  PlugMeter();
  StartProgram();
  EXPECT_EQ(Status(), "Detecting Device...");
  EXPECT_TRUE(WaitForStatus("Ready..."));
  EXPECT_EQ(DeviceLine(), "VX72LT V1.40-E 6/15/2010");
}

TEST_P(MeterCommandsTest, TheDatabaseGoesToTheProgramAndBack) {
  PlugMeter();
  StartProgram();
  ASSERT_TRUE(WaitForStatus("Ready..."));
  Form1->SD_db->SetFileName("customer.azb");
  std::string question;
  Hear(question, VK_RETURN);
  Press("cxButton3");
  EXPECT_EQ(question, Tr("Please check your device is on main menu. (Ana Menüye Dön)"));
  Hear(question, VK_RETURN);
  Press("cxButton7");
  EXPECT_EQ(question, "The database is being read. Please wait until it is complete.");
  ASSERT_TRUE(WaitForStatus("Ready..."));
  EXPECT_TRUE(MeterHas(MeterMemory::kDatabase, BytesOf(DatabaseImage)));
  EXPECT_TRUE(Form1->SD_db->FileName().IsEmpty()) << "it is another database";

  for (SatelliteRecord& satellite : DatabaseImage) satellite.diseqc ^= 5;
  Answer(VK_RETURN);
  Press("cxButton4");
  ASSERT_TRUE(WaitForStatus("Ready..."));
  EXPECT_TRUE(MeterHas(MeterMemory::kDatabase, BytesOf(DatabaseImage)));
  EXPECT_EQ(Form1->PB->Position(), 0);
}

TEST_P(MeterCommandsTest, AMeterThatFallsSilentLeavesTheOldDatabase) {
  options.silentAfter = 9;
  ReadInVain();
}

TEST_P(MeterCommandsTest, AMeterThatIsUnpluggedLeavesTheOldDatabase) {
  options.unplugAfter = 9;
  ReadInVain();
}

TEST_P(MeterCommandsTest, AnotherDeviceIsLeftAlone) {
  options.deviceID = 7;
  PlugMeter();
  const std::vector before(meter->Memory().Bytes().begin(), meter->Memory().Bytes().end());
  StartProgram();
  DatabaseImage[0].name = {'o', 'l', 'd'};
  Answer(VK_RETURN);
  Press("cxButton4");
  EXPECT_TRUE(WaitForStatus("Nothing was written."));
  EXPECT_EQ(DeviceLine(), "Not Found");
  EXPECT_TRUE(MeterHas(0, before));
  Answer(VK_RETURN);
  Press("cxButton3");
  EXPECT_TRUE(WaitForStatus("Ready."));
}

TEST_P(MeterCommandsTest, WritingTheDatabaseCanBeTakenBack) {
  PlugMeter();
  const std::vector before(meter->Memory().Bytes().begin(), meter->Memory().Bytes().end());
  StartProgram();
  ASSERT_TRUE(WaitForStatus("Ready..."));
  DatabaseImage[0].name = {'n', 'e', 'w'};
  Answer(VK_ESCAPE);
  Press("cxButton4");
  EXPECT_EQ(Status(), "Nothing was written.");
  // The others ask as ever: Esc only closes the box.
  Answer(VK_ESCAPE);
  Press("cxButton2");
  ASSERT_TRUE(WaitForStatus("Ready..."));
  EXPECT_TRUE(MeterHas(0, before));
}

TEST_P(MeterCommandsTest, FirmwareDoesNotGoToAnotherDeviceByMistake) {
  options.deviceID = 7;
  PlugMeter();
  StartProgram();
  ASSERT_TRUE(WaitFor([&] { return DeviceLine() == "Not Found"; }));
  ChooseFirmware();
  std::string warning;
  Answer('Y');
  Hear(warning, VK_RETURN);
  Press("cxButton8");
  EXPECT_TRUE(warning.starts_with("The connected device says that it is no VX72LT.")) << warning;
  EXPECT_EQ(Status(), "Ready.");
  // Who knows better may.
  Answer('Y');
  Answer('Y');
  Press("cxButton8");
  EXPECT_TRUE(WaitForStatus("Uploading Firmware..."));
}

TEST_P(MeterCommandsTest, AMeterWithoutFirmwareIsUploadedToWithoutAQuestion) {
  options.deviceID = 7;
  PlugMeter();
  StartProgram();
  ASSERT_TRUE(WaitFor([&] { return DeviceLine() == "Not Found"; }));
  meter->Options().silentAfter = 0;
  Answer(VK_RETURN);
  Press("cxButton2");
  ASSERT_TRUE(WaitForStatus("Timeout..."));
  ChooseFirmware();
  Answer('Y');
  Press("cxButton8");
  EXPECT_EQ(Status(), "RESET YOUR DEVICE !");
}

// While the meter answers; the desktop may be gone.
TEST_P(MeterCommandsTest, TheSystemsEndWaitsForAnUpload) {
  PlugMeter();
  StartProgram();
  ASSERT_TRUE(WaitForStatus("Ready..."));
  ChooseFirmware();
  Answer('Y');
  Press("cxButton8");
  ASSERT_TRUE(WaitFor([&] { return Form1->PB->Position() >= 100; }));
  Application()->EndSession();
  EXPECT_TRUE(MeterHas(MeterMemory::kFirmware, BytesOf(FirmwareImage)));
  EXPECT_EQ(Status(), "Ready...");
}

TEST_P(MeterCommandsTest, TheSystemsEndDoesNotWaitForAMeterThatIsGone) {
  options.unplugAfter = 20;
  PlugMeter();
  StartProgram();
  ASSERT_TRUE(WaitForStatus("Ready..."));
  ChooseFirmware();
  Answer('Y');
  Press("cxButton8");
  ASSERT_TRUE(WaitForStatus("Uploading Firmware..."));
  const std::int64_t start = display().Now();
  Application()->EndSession();
  EXPECT_LT(display().Now(), start + 3000);
}

TEST_P(MeterCommandsTest, NothingIsWrittenWhileThereIsNoDatabase) {
  PlugMeter();
  StartProgram();
  ASSERT_TRUE(WaitForStatus("Ready..."));
  std::string refusal;
  Hear(refusal, VK_RETURN);
  Press("cxButton4");
  EXPECT_EQ(refusal, "There is no database yet. Please read or load one first.");
  EXPECT_EQ(Status(), "Ready...");
}

TEST_P(MeterCommandsTest, OnlyYesStartsAnUpload) {
  PlugMeter();
  StartProgram();
  ASSERT_TRUE(WaitForStatus("Ready..."));
  const std::string firmware = ChooseFirmware();
  for (int key : {int{VK_ESCAPE}, int{'N'}}) {
    std::string question;
    Hear(question, key);
    Press("cxButton8");
    EXPECT_EQ(question.substr(question.find("Do you want")),
              Tr("Do you want to upgrade to V1.05 ? \r\n(V1.05 Yükseltmek istiyor musnuz?) "));
    EXPECT_EQ(Status(), "Ready.") << key;
  }
  Answer('Y');
  Press("cxButton8");
  EXPECT_TRUE(WaitForStatus("Uploading Firmware..."));
  EXPECT_TRUE(WaitForStatus("Ready..."));
  EXPECT_TRUE(MeterHas(MeterMemory::kFirmware,
                       {reinterpret_cast<const std::uint8_t*>(firmware.data()), firmware.size()}));
}

// The byte that answers a reset may stand in a block that was asked for before.
TEST_P(MeterCommandsTest, AnUploadWaitsForTheResetAlsoInTheMiddleOfATransfer) {
  options.resetDelay = 3000;
  options.delay = 100;
  PlugMeter();
  StartProgram();
  ASSERT_TRUE(WaitForStatus("Ready..."));
  WriteAll(folder / "filled.azb", std::string(sizeof DatabaseImage, char(0xBB)));
  LoadDatabaseFile(TFileName::FromBytes(folder / "filled.azb"));
  Answer(VK_RETURN);
  Press("cxButton4");
  ASSERT_TRUE(WaitForStatus("Ready..."));
  Answer(VK_RETURN);
  Press("cxButton3");
  ASSERT_TRUE(WaitFor([&] { return Form1->PB->Position() >= 3; }));
  ChooseFirmware();
  Answer('Y');
  Press("cxButton8");
  const std::int64_t start = display().Now();
  ASSERT_TRUE(WaitForStatus("Uploading Firmware..."));
  EXPECT_GE(display().Now(), start + 3000);
}

TEST_P(MeterCommandsTest, ANoDoesNotHideTheUploadThatWaits) {
  options.resetDelay = 3000;
  PlugMeter();
  StartProgram();
  ASSERT_TRUE(WaitForStatus("Ready..."));
  ChooseFirmware();
  for (const int key : {'Y', 'N'}) {
    Answer(key);
    Press("cxButton8");
    EXPECT_EQ(Status(), "RESET YOUR DEVICE !");
  }
  EXPECT_TRUE(WaitForStatus("Uploading Firmware..."));
}

TEST_P(MeterCommandsTest, AnUploadIsNotDisturbed) {
  PlugMeter();
  StartProgram();
  ASSERT_TRUE(WaitForStatus("Ready..."));
  ChooseFirmware();
  Answer('Y');
  Press("cxButton8");
  ASSERT_TRUE(WaitForStatus("Uploading Firmware..."));
  for (const char* button : {"cxButton2", "cxButton3", "cxButton8", "cxButton13"}) {
    std::string refusal;
    Hear(refusal, VK_RETURN);
    Press(button);
    EXPECT_EQ(refusal, "The firmware is being written. Please wait until it is complete.")
        << button;
  }
  std::string warning;
  Hear(warning, 'N');
  Press("cxButton10");
  EXPECT_TRUE(warning.starts_with("The firmware is being written. If you close now")) << warning;
  EXPECT_FALSE(Application()->Terminated());
  ASSERT_TRUE(WaitForStatus("Ready..."));
  EXPECT_TRUE(MeterHas(MeterMemory::kFirmware, BytesOf(FirmwareImage)));
}

TEST_P(MeterCommandsTest, AnUploadThatBreaksOffIsToldAndHoldsTheProgram) {
  options.unplugAfter = 20;
  PlugMeter();
  StartProgram();
  ASSERT_TRUE(WaitForStatus("Ready..."));
  ChooseFirmware();
  Answer('Y');
  Press("cxButton8");
  ASSERT_TRUE(WaitForStatus("Uploading Firmware..."));
  std::string warning;
  EXPECT_TRUE(WaitForBox(warning, VK_RETURN));
  EXPECT_TRUE(warning.starts_with("The firmware was not written completely.")) << warning;
  EXPECT_EQ(Status(), "Timeout...");
  std::string question;
  Hear(question, VK_RETURN);
  Press("cxButton10");
  EXPECT_TRUE(question.ends_with("Do you want to close?")) << question;
  EXPECT_FALSE(Application()->Terminated());

  // Another upload makes it good.
  options.unplugAfter = -1;
  PlugMeter();
  Answer('Y');
  Press("cxButton8");
  ASSERT_TRUE(WaitForStatus("Ready..."));
  Press("cxButton10");
  EXPECT_TRUE(Application()->Terminated());
}

TEST_P(MeterCommandsTest, ADatabaseThatIsWrittenInPartIsTold) {
  options.unplugAfter = 9;
  ASSERT_NO_FATAL_FAILURE(BeginWritingDatabase());
  std::string warning;
  EXPECT_TRUE(WaitForBox(warning, VK_RETURN));
  EXPECT_TRUE(warning.starts_with("The database was not written completely.")) << warning;
  EXPECT_EQ(Status(), "Timeout...");
}

TEST_P(MeterCommandsTest, NothingInterruptsTheWritingOfTheDatabase) {
  ASSERT_NO_FATAL_FAILURE(BeginWritingDatabase());
  ASSERT_TRUE(WaitFor([&] { return Form1->PB->Position() >= 3; }));
  // A read would mix the old and the new one.
  std::string refusal;
  Hear(refusal, VK_RETURN);
  Press("cxButton3");
  EXPECT_EQ(refusal, "The database is being written. Please wait until it is complete.");
  const std::string database(reinterpret_cast<const char*>(&DatabaseImage), sizeof DatabaseImage);
  WriteAll(folder / "other.azb", std::string(sizeof DatabaseImage, 'o'));
  Choose(Form1->OD_db, folder / "other.azb");
  Hear(refusal, VK_RETURN);
  Press("cxButton1");
  EXPECT_TRUE(std::ranges::equal(database, BytesOf(DatabaseImage), {}, {},
                                 [](std::uint8_t byte) { return static_cast<char>(byte); }));
  StayUntilTheDatabaseIsWritten();
}

// Impatient hands, and a meter that takes its time to say who it is.
TEST_P(MeterCommandsTest, NothingTakesThePlaceOfAWriteThatWaitsForTheMeter) {
  ASSERT_NO_FATAL_FAILURE(BeginWritingDatabase());
  ASSERT_EQ(Form1->PB->Position(), 0);
  std::string refusal;
  Hear(refusal, VK_RETURN);
  Form1->cxButton11Click(nullptr);
  EXPECT_EQ(refusal, "The database is being written. Please wait until it is complete.");
  StayUntilTheDatabaseIsWritten();
}

TEST_P(MeterCommandsTest, WhatChangesWhileItIsWrittenArrives) {
  for (std::size_t i = 0; i < DatabaseImage.size(); ++i)
    DatabaseImage[i].name = {'S', static_cast<char>('A' + i)};
  SaveDatabaseFile(ProgramFolder() + "default.azd");
  PlugMeter();
  StartProgram();
  ASSERT_TRUE(WaitForStatus("Ready..."));
  Answer(VK_RETURN);
  Press("cxButton4");
  ASSERT_TRUE(WaitFor([&] { return Form1->PB->Position() == 3; }));
  for (int i = 0; i < 6; ++i) Press("cxB_SatDown");
  List("cxCB_LNB")->SetItemIndex(2);
  ASSERT_EQ(Status(), "Writing DB...");
  ASSERT_TRUE(WaitForStatus("Ready..."));
  EXPECT_TRUE(MeterHas(MeterMemory::kDatabase, BytesOf(DatabaseImage)));

  Form1->cxButton11Click(nullptr);
  ASSERT_TRUE(WaitFor([&] { return Form1->PB->Position() == 3; }));
  TBitmap* logo = Form1->I_Logo->Picture()->Bitmap();
  DrawLogoLine(logo, {5, 0}, {5, 63}, clBlack);
  ASSERT_EQ(Status(), "Writing Logo...");
  ASSERT_TRUE(WaitForStatus("Ready..."));
  for (int page = 0; page < 8; ++page)
    EXPECT_TRUE(MeterHas(MeterMemory::kLogo + 128 * page, PackLogoPage(logo, page))) << page;
}

TEST_P(MeterCommandsTest, WhatIsUnderWayKeepsItsStatus) {
  options.resetDelay = 300;
  PlugMeter();
  StartProgram();
  ASSERT_TRUE(WaitForStatus("Ready..."));
  ChooseFirmware();
  Answer('Y');
  Press("cxButton8");
  // The first block goes while the question is open.
  const auto answerLate = [this](int key) {
    display().WhenIdle([this, key] {
      display().Advance(600);
      display().WhenIdle([this, key] {
        display().Advance(600);
        Answer(key);
      });
    });
  };
  answerLate(VK_RETURN);
  Answer(VK_RETURN);  // the refusal
  Press("cxButton2");
  EXPECT_EQ(Status(), "Uploading Firmware...");
  ASSERT_TRUE(WaitForStatus("Ready..."));
}

TEST_P(MeterCommandsTest, AShortFirmwareFileIsRefused) {
  StartProgram();
  WriteAll(folder / "short.bin", "not enough");
  Choose(Form1->OD_bin, folder / "short.bin");
  expectErrors = true;
  Press("cxButton8");
  EXPECT_EQ(errors, std::vector<std::string>{
                        "short.bin: Read beyond end of file. The file is damaged, or of another "
                        "kind"});
  EXPECT_EQ(Status(), "Detecting Device...");
}

// Own work that a read replaces, by mistake or not.
TEST_P(MeterCommandsTest, WhatReadingReplacesIsKeptAndNamed) {
  PlugMeter();
  StartProgram();
  ASSERT_TRUE(WaitForStatus("Ready..."));
  const auto read = [&](std::string* news) {
    Answer(VK_RETURN);
    Press("cxButton3");
    std::string text;
    if (news) EXPECT_TRUE(WaitForBox(*news, VK_RETURN));
    EXPECT_TRUE(WaitForStatus("Ready..."));
  };
  read(nullptr);
  for (const char* name : {"replaced.azb", "replaced 2.azb"}) {
    DatabaseImage[0].name[0] ^= name[8];
    const auto edited = DatabaseImage;
    std::string news;
    read(&news);
    EXPECT_NE(news.find(std::string("/") + name + "\""), news.npos) << news;
    EXPECT_TRUE(std::ranges::equal(ReadAll(folder / name), BytesOf(edited), {},
                                   [](char c) { return static_cast<std::uint8_t>(c); }));
  }
  // What cannot be kept stays, unless somebody says that it may go.
  SetProgramFolder("/nowhere/");
  DatabaseImage[0].lnbType = 77;
  std::string question;
  Answer(VK_RETURN);
  Press("cxButton3");
  EXPECT_TRUE(WaitForBox(question, VK_RETURN));
  EXPECT_TRUE(question.ends_with("Do you want to replace it?")) << question;
  EXPECT_EQ(DatabaseImage[0].lnbType, 77);
  std::string told;
  EXPECT_TRUE(WaitForBox(told, VK_RETURN));
  EXPECT_TRUE(told.starts_with("What you edit cannot be saved")) << told;
  Answer(VK_RETURN);
  Press("cxButton3");
  EXPECT_TRUE(WaitForBox(question, 'Y'));
  EXPECT_TRUE(MeterHas(MeterMemory::kDatabase, BytesOf(DatabaseImage)));
}

// The name would lose its end to the box, and the box be closed unread.
TEST_P(MeterCommandsTest, WhatReadingReplacesIsToldOnceAFileHasItsName) {
  PlugMeter();
  StartProgram();
  ASSERT_TRUE(WaitForStatus("Ready..."));
  DatabaseImage[0].name = {'o', 'w', 'n'};
  Answer(VK_RETURN);
  Press("cxButton3");
  const TCustomForm* dialog = nullptr;
  const std::function<void()> look = [&] {
    if (!dialog) dialog = Screen()->ActiveForm();
    display().Advance(25);
    if (Status() != "Ready...") return display().WhenIdle(look);
    EXPECT_EQ(Screen()->ActiveForm(), dialog);
    display().Advance(500);  // a box that comes by itself takes no key at once
    if (Screen()->ActiveForm() != dialog) Answer(VK_ESCAPE);
    display().TypeKey(VK_ESCAPE);
  };
  display().WhenIdle(look);
  Press("cxButton7");
  std::string news;
  EXPECT_TRUE(WaitForBox(news, VK_RETURN));
  EXPECT_TRUE(news.ends_with("/replaced.azb\".")) << news;
}

// A meter that is there and not for this program.
class BarredMeterTest : public ProgramTest {
 protected:
  BarredMeterTest() : ProgramTest(LineKind::Chip) {}
};

TEST_F(BarredMeterTest, IsToldWithWhatToDo) {
  PlugMeter();
  line->Chip()->isForbidden = true;
  StartProgram();
  std::string advice;
  EXPECT_TRUE(WaitForBox(advice, VK_RETURN));
  EXPECT_NE(advice.find("sudo cp \"" + folder.native() + "/60-vx72lt.rules\" /etc/udev/rules.d/"),
            advice.npos)
      << advice;
  line->Chip()->isForbidden = false;
  ModelledChip seenByAnotherProgram(options.socket);
  std::erase(Bus().chips, &seenByAnotherProgram);
  ASSERT_EQ(seenByAnotherProgram.Claim(), 0);
  Answer(VK_RETURN);
  Press("cxButton2");
  EXPECT_TRUE(WaitForBox(advice, VK_RETURN));
  EXPECT_TRUE(advice.starts_with("The meter is in use by another program")) << advice;
  EXPECT_EQ(Status(), "Timeout...");
  // An upload doesn't ask for a reset that the meter would not hear of.
  WriteAll(folder / "new.bin", std::string(sizeof FirmwareImage, 'f'));
  Choose(Form1->OD_bin, folder / "new.bin");
  Answer('Y');
  Press("cxButton8");
  const std::int64_t start = display().Now();
  EXPECT_TRUE(WaitForBox(advice, VK_RETURN));
  EXPECT_LT(display().Now(), start + 2000);
}

TEST_P(MeterCommandsTest, TheSpectraAreReadAndKept) {
  PlugMeter();
  StartProgram();
  ASSERT_TRUE(WaitForStatus("Ready..."));
  Answer(VK_RETURN);
  Press("cxButton13");
  ASSERT_TRUE(WaitForStatus("Ready..."));
  EXPECT_TRUE(MeterHas(MeterMemory::kSpectra, BytesOf(SpectrumImage)));
  const std::string stored = ReadAll(folder / "spect.azs");
  EXPECT_TRUE(MeterHas(MeterMemory::kSpectra,
                       {reinterpret_cast<const std::uint8_t*>(stored.data()), stored.size()}));
}

}  // namespace
