#include <gtest/gtest.h>

#include "LineEnd.h"
#include "ModelledChip.h"
#include "TestFolder.h"
#include "uUSBHeader.h"

// The real libftdi above modelled chips.

namespace {

class ChipTest : public testing::Test {
 protected:
  void SetUp() override {
    Bus().clock = [] { return now; };
    ASSERT_EQ(Open(), FT_OK);
    EXPECT_EQ(FT_SetBaudRate(handle, 125000), FT_OK);
    FT_SetTimeouts(handle, 200, 200);
    EXPECT_EQ(Write("request"), 7u);
    EXPECT_EQ(meter.Received(), "request");
  }
  void TearDown() override {
    FT_Close(handle);
    EXPECT_EQ(Bus().openTransfers, 0);
    Bus().clock = nullptr;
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
  // As a program does that polls.
  std::string ReadFor(int milliseconds) {
    std::string text;
    for (; milliseconds > 0; milliseconds -= 25) {
      now += 25;
      text += Read(Waiting());
    }
    return text;
  }
  static std::string Text(std::size_t size) {
    std::string text;
    while (text.size() < size) text += static_cast<char>('a' + text.size() % 23);
    return text;
  }

  static inline std::int64_t now = 1000;
  TestFolder folder;
  LineEnd meter{folder.File("meter")};
  std::optional<ModelledChip> chip{folder.File("meter")};
  FT_HANDLE handle = 0;
};

TEST_F(ChipTest, TheFirstOneOfThisNameThatMayBeUsedIsOpened) {
  FT_Close(handle);
  chip.reset();
  EXPECT_EQ(Open(), FT_DEVICE_NOT_FOUND);
  EXPECT_EQ(handle, 0u);
  ModelledChip other(folder.File("meter"), "VX72LT programmer");
  EXPECT_EQ(Open(), FT_DEVICE_NOT_FOUND);
  ModelledChip forbidden(folder.File("meter"));
  forbidden.isForbidden = true;
  EXPECT_EQ(Open(), FT_DEVICE_FORBIDDEN);
  const LineEnd second(folder.File("second"));
  ModelledChip seenByAnotherProgram(folder.File("second"));
  std::erase(Bus().chips, &seenByAnotherProgram);
  EXPECT_EQ(seenByAnotherProgram.Claim(), 0);
  ModelledChip taken(folder.File("second"));
  EXPECT_EQ(Open(), FT_DEVICE_NOT_OPENED);
  chip.emplace(folder.File("meter"));
  EXPECT_EQ(Open(), FT_OK);
}

TEST_F(ChipTest, StatusBytesAreTakenOutOfEveryPacket) {
  for (const std::size_t size : {1, 61, 62, 63, 131, 1000}) {
    meter.Send(Text(size));
    EXPECT_EQ(ReadFor(25), Text(size)) << size;
  }
  meter.Send("abcdef");
  now += 25;
  EXPECT_EQ(Waiting(), 6u);
  EXPECT_EQ(Read(4), "abcd");
  EXPECT_EQ(Waiting(), 2u);
  meter.Send("stale");
  EXPECT_EQ(FT_Purge(handle, FT_PURGE_RX | FT_PURGE_TX), FT_OK);
  EXPECT_EQ(ReadFor(100), "");
}

TEST_F(ChipTest, WhatCameWhileNobodyListenedIsThereAtOnce) {
  for (const int failures : {0, 1, 100})
    for (const std::size_t size : {0, 1, 62, 131, 256}) {
      now += 10'000;
      meter.Send(Text(size));
      chip->badReads = failures;
      EXPECT_EQ(Waiting(), size) << failures;
      EXPECT_EQ(Read(1000), Text(size)) << failures;
    }
}

TEST_F(ChipTest, ASparkLosesNothing) {
  for (const int failures : {1, 2, 31, 100}) {
    chip->badReads = failures;
    meter.Send(Text(131));
    EXPECT_EQ(ReadFor(500), Text(131)) << failures;
  }
  // A chip that always fails is as good as gone.
  chip->badReads = 1'000'000;
  std::uint32_t waiting = 0;
  for (int i = 0; i < 100; ++i, now += 25) FT_GetQueueStatus(handle, &waiting);
  EXPECT_EQ(Waiting(FT_IO_ERROR), 0u);
}

TEST_F(ChipTest, MayBePulledOutAndPluggedInAtAnyMoment) {
  meter.Send("half");
  now += 25;
  EXPECT_EQ(Waiting(), 4u);
  meter.Unplug();
  EXPECT_EQ(Read(10), "half");
  EXPECT_EQ(Waiting(FT_IO_ERROR), 0u);
  EXPECT_EQ(Write("request"), 0u);
  EXPECT_EQ(Read(10), "");
  const FT_HANDLE old = handle;
  EXPECT_EQ(FT_Close(handle), FT_OK);
  EXPECT_EQ(Open(), FT_OK);
  EXPECT_EQ(FT_Close(old), FT_INVALID_HANDLE);
  EXPECT_EQ(Write("again"), 5u);
}

TEST_F(ChipTest, OneThatDoesNotAnswerHoldsNobodyUp) {
  now += 10'000;
  chip->isDeaf = true;
  const std::int64_t before = Bus().waited;
  EXPECT_EQ(Write("request"), 0u);
  FT_Close(handle);
  EXPECT_NE(Open(), FT_OK);
  EXPECT_LE(Bus().waited - before, 500);
}

}  // namespace
