#include <csignal>
#include <fstream>

#include "MeterMemory.h"
#include "PictureFiles.h"
#include "RealProgram.h"

namespace {

constexpr std::size_t kDatabaseSize = 4096;

class RealProgramTest : public RealProgram {
 protected:
  void Write(const std::string& name, const std::string& bytes) {
    std::ofstream(folder / name, std::ios::binary) << bytes;
  }
  // A database from before, for meters that give none.
  std::string OldDatabase() {
    std::string database(kDatabaseSize, '\0');
    for (std::size_t i = 0; i < database.size(); ++i) database[i] = static_cast<char>(i % 91);
    Write("default.azd", database);
    return database;
  }
  // By mouse and keyboard, and the same in the bytes.
  void EditThirdSatellite(std::string& database) {
    std::string record = database.substr(2 * 128, 128);
    Click(150, 216);
    Type("Astra 3");
    Key("Return");
    record.replace(4, 16, std::string("Astra 3") + std::string(9, '\0'));
    Click(150, 216);
    // The second transponder: frequency, polarity and symbol rate in one go.
    Click(480, 197);
    Type("10714");
    Key("Return");
    Type("H");
    Key("Return");
    Type("22000");
    Key("Return");
    record.replace(48 + 5, 5, {char(10714 & 0xFF), 10714 >> 8, char(22000 & 0xFF), 22000 >> 8, 1});
    // The second item of the list of LNBs, and the first transponder moved down.
    Click(335, 606);
    Key("Home");
    Key("Down");
    Key("Return");
    record[20] = 1;
    Click(480, 178);
    Click(1018, 136);
    std::swap_ranges(record.begin() + 48, record.begin() + 53, record.begin() + 53);
    database.replace(2 * 128, 128, record);
  }
};

// Where these bytes are not the expected ones; the first few places.
std::string Unlike(const std::string& bytes, const std::string& expected) {
  if (bytes.size() != expected.size()) return "another size";
  std::string text;
  for (std::size_t i = 0; i < bytes.size() && text.size() < 200; ++i)
    if (bytes[i] != expected[i]) text += std::to_string(i) + " ";
  return text;
}

// The logo file as the meter keeps it.
std::string PackedLogo(const std::string& bitmap) {
  const PixelImage logo = DecodePicture(bitmap);
  std::string bytes(1024, '\0');
  for (int y = 0; y < 64; ++y)
    for (int x = 0; x < 128; ++x)
      if ((logo.Row(y)[x] & 0xFFFFFF) == 0)
        bytes[static_cast<std::size_t>(y / 8 * 128 + x)] |= static_cast<char>(1 << y % 8);
  return bytes;
}

TEST_F(RealProgramTest, ANewcomersRound) {
  PlugMeter();
  Start();
  AwaitStatus("ready.png");

  // Read, and save to a file.
  Command(Button::ReadDB);
  AwaitStatus("ready.png");
  Click(Button::Save, 60);
  AwaitWindow("Save DB To File");
  Type("mine");
  Key("Return");
  AwaitWindow("VX72LT - Upload / Download Software");
  std::string memory = Meter();
  std::string database = AwaitFile("mine.azb");
  ASSERT_EQ(database, memory.substr(MeterMemory::kDatabase, kDatabaseSize));

  // Load another one, edit it, and write it to the meter.
  std::rotate(database.begin(), database.begin() + 128, database.end());
  Write("other.azb", database);
  Click(Button::Load, 60);
  AwaitWindow("Load DB From File");
  Type("other");
  Key("Return");
  AwaitWindow("VX72LT - Upload / Download Software");
  AwaitSplashEnd();
  EditThirdSatellite(database);
  Command(Button::WriteDB);
  memory.replace(MeterMemory::kDatabase, kDatabaseSize, database);
  AwaitMeter(memory);
  AwaitStatus("ready.png");
  EXPECT_EQ(Unlike(Meter(), memory), "");

  // Draw on the logo, and send it.
  const std::string before = PackedLogo(File("logo.bmp"));
  Click(180, 108);
  Click(382, 140);
  Drag({300, 300}, {700, 480});
  Click(250, 140);
  // The file is written before the first block is sent.
  AwaitOtherMeter(memory);
  const std::string logo = PackedLogo(File("logo.bmp"));
  EXPECT_TRUE(logo != before);
  memory.replace(MeterMemory::kLogo, logo.size(), logo);
  AwaitMeter(memory);
  AwaitStatus("ready.png");
  EXPECT_EQ(Unlike(Meter(), memory), "");

  // Upload a firmware; it covers the logo.
  std::string firmware(976 * 128, '\0');
  for (std::size_t i = 0; i < firmware.size(); ++i) firmware[i] = static_cast<char>(i * 5 + i / 99);
  Write("new.bin", firmware);
  Click(Button::Firmware, 60);
  AwaitWindow("Open");
  Type("new");
  Key("Return");
  AwaitWindow("Confirm");
  Key("y");
  AwaitWindow("VX72LT - Upload / Download Software");
  memory.replace(MeterMemory::kFirmware, firmware.size(), firmware);
  AwaitMeter(memory);
  AwaitStatus("ready.png");
  EXPECT_EQ(Unlike(Meter(), memory), "");

  EXPECT_EQ(Exit(), 0);
  EXPECT_TRUE(File("default.azd") == database);
}

TEST_F(RealProgramTest, AMeterOnItsChip) {
  PlugMeter();
  Start({"env", "-u", "METER_SOCKET", "LD_PRELOAD=" CHIP,
         "METER_CHIP=" + (folder / "socket").native()});
  AwaitStatus("ready.png");
  Command(Button::ReadDB);
  AwaitStatus("ready.png");
  EXPECT_EQ(Exit(), 0);
  EXPECT_TRUE(File("default.azd") == Meter().substr(MeterMemory::kDatabase, kDatabaseSize));
}

TEST_F(RealProgramTest, ASilentMeter) {
  const std::string old = OldDatabase();
  PlugMeter({"--silent-after=9"});
  const std::string memory = Meter();
  Start();
  AwaitStatus("ready.png");
  Command(Button::ReadDB);
  AwaitStatus("timeout.png");
  EXPECT_EQ(Exit(), 0);
  EXPECT_TRUE(File("default.azd") == old);
  EXPECT_EQ(Unlike(Meter(), memory), "");
}

TEST_F(RealProgramTest, AMeterThatIsUnpluggedHalfWay) {
  const std::string old = OldDatabase();
  PlugMeter({"--unplug-after=9", "--unplugged-for=500"});
  std::string memory = Meter();
  Start();
  AwaitStatus("ready.png");
  Command(Button::WriteDB);
  AwaitStatus("timeout.png");
  AwaitWindow("Error");  // the meter has only a part
  usleep(600'000);       // it has come by itself, and takes no key at once
  Key("Return");
  AwaitWindow(kMainTitle);
  EXPECT_FALSE(Meter() == memory);
  // Plugged in again, it answers at once.
  Command(Button::WriteDB);
  AwaitStatus("ready.png");
  memory.replace(MeterMemory::kDatabase, kDatabaseSize, old);
  EXPECT_EQ(Unlike(Meter(), memory), "");
  EXPECT_EQ(Exit(), 0);
}

TEST_F(RealProgramTest, TheSystemsEndKeepsTheDatabaseAlsoUnderABox) {
  PlugMeter();
  for (const int signal : {SIGTERM, SIGHUP}) {
    std::filesystem::remove(folder / "default.azd");
    Start();
    AwaitStatus("ready.png");
    Command(Button::ReadDB);
    AwaitStatus("ready.png");
    Click(Button::ReadDB, 60);
    AwaitWindow("VX72LT");
    EXPECT_EQ(End(signal), 1);
    EXPECT_TRUE(File("default.azd") == Meter().substr(MeterMemory::kDatabase, kDatabaseSize));
  }
}

TEST_F(RealProgramTest, AMeterOfAnotherKind) {
  OldDatabase();
  PlugMeter({"--device-id=7"});
  const std::string memory = Meter();
  Start();
  Command(Button::WriteDB);
  AwaitStatus("nothing-written.png");
  AwaitDevice("not-found.png");
  EXPECT_EQ(Exit(), 0);
  EXPECT_EQ(Unlike(Meter(), memory), "");
}

TEST_F(RealProgramTest, NoScreen) {
  EXPECT_EQ(Shell("DISPLAY=:9999 " + (folder / "vx72lt").string() + " 2>&1; echo $?"),
            "vx72lt: Cannot open the X display :9999.\n1\n");
}

}  // namespace
