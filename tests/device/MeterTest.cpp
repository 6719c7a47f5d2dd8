#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>

#include <fstream>
#include <random>
#include <thread>

#include "LinkFixture.h"
#include "TEmulatedMeter.h"

namespace {

// A link and an emulated meter in one event loop, under one clock.
class MeterTest : public LinkFixture, public testing::WithParamInterface<LineKind> {
 protected:
  MeterTest() : LinkFixture(GetParam()) {
    options.socket = socket;
    options.quiet = true;
  }
  ~MeterTest() override { Free(meter); }
  void Start() {
    Free(meter);
    meter = New<TEmulatedMeter>(options);
  }
  std::string NextEvent() {
    listener->event.clear();
    while (listener->event.empty()) loop.RunOnce();
    return listener->event;
  }

  MeterOptions options;
  TEmulatedMeter* meter = nullptr;
};

struct Area {
  std::uint32_t start;
  std::uint32_t blocks;
};
constexpr Area kAreas[] = {{0x800, 976}, {0x1D000, 8}, {0x1F000, 32}, {0x20000, 8}};

TEST_P(MeterTest, TheWholeMemoryIsWrittenAndReadBack) {
  options.memoryFile = folder / "memory";
  Start();
  const auto before = meter->Memory().Bytes();
  std::vector<std::uint8_t> expected(before.begin(), before.end());
  std::minstd_rand random(2);

  for (const Area& area : kAreas) {
    std::uint32_t sent = 0;
    const auto writeNext = [&] {
      if (sent == area.blocks) return;
      const std::uint32_t address = area.start + 128 * sent++;
      for (std::uint8_t& byte : link->DataBlock) byte = static_cast<std::uint8_t>(random() >> 8);
      std::ranges::copy(link->DataBlock, expected.begin() + address);
      link->WriteBlock(address);
    };
    listener->then = writeNext;  // the next one from inside the event, as the main window does
    writeNext();
    for (std::uint32_t i = 0; i < area.blocks; ++i) ASSERT_EQ(NextEvent(), "written");
  }
  listener->then = nullptr;
  for (const Area& area : kAreas)
    for (std::uint32_t i = 0; i < area.blocks; ++i) {
      const std::uint32_t address = area.start + 128 * i;
      link->ReadBlock(address);
      ASSERT_EQ(NextEvent(), "read");
      ASSERT_TRUE(std::ranges::equal(link->DataBlock, std::span(expected).subspan(address, 128)))
          << address;
    }
  std::ifstream file(options.memoryFile, std::ios::binary);
  const std::string stored(std::istreambuf_iterator<char>(file), {});
  EXPECT_EQ(stored, std::string(expected.begin(), expected.end()));

  link->RequestVersion();
  EXPECT_EQ(NextEvent(), "version");
  EXPECT_EQ(link->VersionNo(), expected[0x800 + 0x1D002] ^ 2);
}

INSTANTIATE_TEST_SUITE_P(Over, MeterTest, kBothLines, LineName);

TEST_P(MeterTest, AMisbehavingMeterIsReportedForWhatItIs) {
  const struct {
    const char* what;
    void (*change)(MeterOptions&);
    const char* events;  // of a version request and two reads
    int deviceID;
  } cases[] = {
      {"none", [](MeterOptions&) {}, "version read read ", 3},
      {"split replies", [](MeterOptions& o) { o.pieces = 7; }, "version read read ", 3},
      {"garbage", [](MeterOptions& o) { o.garbage = 50; }, "version read read ", 3},
      {"late", [](MeterOptions& o) { o.delay = 900; }, "version read read ", 3},
      // The second read's reply comes in time for the third, which asks for the same block.
      {"too late", [](MeterOptions& o) { o.delay = 1100; }, "timeout timeout read ", 0},
      {"silence", [](MeterOptions& o) { o.silentAfter = 1; }, "version timeout timeout ", 3},
      {"unplugged half way", [](MeterOptions& o) { o.unplugAfter = 1; }, "version timeout timeout ",
       3},
      {"another device", [](MeterOptions& o) { o.deviceID = 7; }, "version read read ", 7},
  };
  const MeterOptions good = options;
  for (const auto& c : cases) {
    options = good;
    c.change(options);
    Start();
    NewLink();
    link->RequestVersion();
    std::string events = NextEvent() + " ";
    for (int i = 0; i < 2; ++i) {
      link->ReadBlock(0x1F000);
      events += NextEvent() + " ";
    }
    EXPECT_EQ(events, c.events) << c.what;
    EXPECT_EQ(link->DeviceID(), c.deviceID) << c.what;
  }
}

TEST_P(MeterTest, AMeterMayComeAndGo) {
  link->RequestVersion();
  EXPECT_EQ(NextEvent(), "timeout");  // nobody there yet
  options.unplugAfter = 0;
  options.unpluggedFor = 500;
  Start();
  link->ReadBlock(0x1F000);
  EXPECT_EQ(NextEvent(), "timeout");
  link->RequestVersion();  // finds the line dead and opens it anew
  EXPECT_EQ(NextEvent(), "version");
  link->ReadBlock(0x1F000);
  EXPECT_EQ(NextEvent(), "read");
  EXPECT_EQ(std::string(link->DataBlock.begin() + 4, link->DataBlock.begin() + 15), "TURKSAT 42E");
}

// What happens in the chip of a meter that is well itself.
class MeterChipTest : public MeterTest {
 protected:
  void SetUp() override {
    Start();
    link->RequestVersion();
    ASSERT_EQ(NextEvent(), "version");
  }
  ModelledChip& chip = *line->Chip();
};
INSTANTIATE_TEST_SUITE_P(Over, MeterChipTest, testing::Values(LineKind::Chip), LineName);

TEST_P(MeterChipTest, HasForgottenItsSettingsAfterStandby) {
  chip.ForgetSettings();
  link->RequestVersion();
  EXPECT_EQ(NextEvent(), "timeout");
  link->RequestVersion();
  EXPECT_EQ(NextEvent(), "version");
}

TEST_P(MeterChipTest, AnotherProgramMayHaveIt) {
  NewLink();
  {
    ModelledChip seenByIt(socket);
    std::erase(Bus().chips, &seenByIt);
    EXPECT_EQ(seenByIt.Claim(), 0);
    link->RequestVersion();
    EXPECT_EQ(NextEvent(), "timeout");
    EXPECT_EQ(link->LinkStatus(), FT_DEVICE_NOT_OPENED);
  }
  link->RequestVersion();
  EXPECT_EQ(NextEvent(), "version");
  EXPECT_EQ(link->LinkStatus(), FT_OK);
}

// Two are plugged in, and one comes off between two blocks.
TEST_P(MeterTest, AnotherMeterDoesNotGetTheRest) {
  Start();
  link->RequestVersion();
  EXPECT_EQ(NextEvent(), "version");
  link->DataBlock.fill(7);
  link->WriteBlock(0x1F000);
  EXPECT_EQ(NextEvent(), "written");
  Start();
  const auto bytes = meter->Memory().Bytes();
  const std::vector<std::uint8_t> before(bytes.begin(), bytes.end());
  link->WriteBlock(0x1F080);
  EXPECT_EQ(NextEvent(), "timeout");
  EXPECT_TRUE(std::ranges::equal(meter->Memory().Bytes(), before));
  link->RequestVersion();
  EXPECT_EQ(NextEvent(), "version");
}

TEST_P(MeterTest, EachAreaThatIsMovedWholeIsLogged) {
  options.quiet = false;
  testing::internal::CaptureStdout();
  Start();
  for (const bool writes : {true, false})
    for (std::uint32_t i = 0; i < 8; ++i) {
      const std::uint32_t address = 0x20000 + 128 * i;
      writes ? link->WriteBlock(address) : link->ReadBlock(address);
      NextEvent();
    }
  const std::string log = testing::internal::GetCapturedStdout();
  EXPECT_NE(log.find("spectra written"), log.npos);
  EXPECT_NE(log.find("spectra read"), log.npos);
}

TEST_P(MeterTest, AnswersAsAProgramOfItsOwn) {
  loop.SetClock(nullptr);
  const std::string place = "--socket=" + socket.string();
  const std::string memory = "--memory=" + (folder / "memory").string();
  const char* const arguments[] = {METER_PROGRAM,   place.c_str(),      memory.c_str(), "--quiet",
                                   "--device-id=9", "--date=2024-2-29", nullptr};
  pid_t program = 0;
  ASSERT_EQ(posix_spawn(&program, METER_PROGRAM, nullptr, nullptr,
                        const_cast<char* const*>(arguments), environ),
            0);
  while (!exists(socket) && waitpid(program, nullptr, WNOHANG) == 0)
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
  do link->RequestVersion();
  while (NextEvent() == "timeout");  // only a very busy machine needs a second request
  EXPECT_EQ(link->DeviceID(), 9);
  EXPECT_EQ(link->FirmDate(), EncodeDate(2024, 2, 29));
  kill(program, SIGTERM);
  int status = -1;
  waitpid(program, &status, 0);
  EXPECT_EQ(status, 0);
  EXPECT_FALSE(exists(socket));
  EXPECT_EQ(file_size(folder / "memory"), 0x20400u);
}

}  // namespace
