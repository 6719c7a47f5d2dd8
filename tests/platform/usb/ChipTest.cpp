#include <gtest/gtest.h>

#include "FakeUsb.h"
#include "uUSBHeader.h"

namespace {

class ChipTest : public testing::Test {
 protected:
  void SetUp() override {
    bus.chips = {&broken, &other, &busy, &meter};
    ASSERT_EQ(Open(), FT_OK);
  }
  void TearDown() override {
    FT_Close(handle);
    EXPECT_EQ(bus.openTransfers, 0);
    EXPECT_EQ(bus.kernelDriverAway, 0);
  }
  FT_STATUS Open() { return FT_OpenEx("VX72LT", FT_OPEN_BY_DESCRIPTION, &handle); }
  std::uint32_t Write(const std::string& text) {
    std::uint32_t written = 77;
    FT_Write(handle, text.data(), static_cast<std::uint32_t>(text.size()), &written);
    return written;
  }
  std::uint32_t Waiting(FT_STATUS expected = FT_OK) {
    std::uint32_t waiting = 77;
    EXPECT_EQ(FT_GetQueueStatus(handle, &waiting), expected);
    return waiting;
  }
  std::string Read(std::uint32_t count) {
    std::string text(count, '?');
    std::uint32_t read = 77;
    FT_Read(handle, text.data(), count, &read);
    return text.substr(0, read);
  }

  FakeChip broken{.description = "VX72LT", .readable = false};
  FakeChip other{.description = "VX72LT programmer"};
  FakeChip busy{.description = "VX72LT", .inUse = true};
  FakeChip meter{.description = "VX72LT"};
  FT_HANDLE handle = 0;
};

TEST_F(ChipTest, IsFoundByItsDescriptionAmongOthers) {
  EXPECT_EQ(other.opened + broken.opened + busy.opened, 0);
  EXPECT_EQ(meter.opened, 1);
  EXPECT_EQ(bus.kernelDriverAway, 1);
  EXPECT_LE(meter.latency, 4);
  EXPECT_EQ(FT_SetBaudRate(handle, 125000), FT_OK);
  EXPECT_EQ(meter.baudRate, 125000);
}

TEST_F(ChipTest, StatusBytesAreTakenOutOfEveryPacket) {
  const std::string status = "\x01\x60";
  const std::string first(62, 'a');
  const std::string second(62, 'b');
  EXPECT_EQ(Write("request"), 7u);
  EXPECT_EQ(meter.written, "request");
  for (int i = 0; i < 100; ++i) meter.packets.push_back(status);
  meter.packets.push_back(status + first + status + second + status + "end");
  while (!meter.packets.empty()) Waiting();
  EXPECT_EQ(Waiting(), 127u);
  EXPECT_EQ(Read(70), first + "bbbbbbbb");
  EXPECT_EQ(Read(1000), second.substr(8) + "end");
  meter.packets.push_back(status + "stale");
  EXPECT_EQ(Waiting(), 5u);
  EXPECT_EQ(FT_Purge(handle, FT_PURGE_RX | FT_PURGE_TX), FT_OK);
  EXPECT_EQ(Waiting(), 0u);
}

TEST_F(ChipTest, MayBePulledOutAndPluggedInAtAnyMoment) {
  EXPECT_EQ(Write("request"), 7u);
  meter.packets.push_back("\x01\x60half");
  EXPECT_EQ(Waiting(), 4u);
  bus.chips.pop_back();
  EXPECT_EQ(Read(10), "half");
  EXPECT_EQ(Waiting(FT_IO_ERROR), 0u);
  EXPECT_EQ(Write("request"), 0u);
  EXPECT_EQ(Read(10), "");
  const FT_HANDLE old = handle;
  EXPECT_EQ(FT_Close(handle), FT_OK);
  EXPECT_EQ(Open(), FT_DEVICE_NOT_FOUND);
  EXPECT_EQ(handle, 0u);
  bus.chips.push_back(&meter);
  EXPECT_EQ(Open(), FT_OK);
  EXPECT_EQ(FT_Close(old), FT_INVALID_HANDLE);
  EXPECT_EQ(Write("again"), 5u);
}

}  // namespace
