#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

// The meter's memory in a file: byte 0 of the file is address 0. Every write reaches the file at
// once. Without a file name it lives in this program alone.
class MeterMemory {
 public:
  static constexpr std::uint32_t kFirmware = 0x00800;
  static constexpr std::uint32_t kLogo = 0x1D000;  // lies within the firmware's blocks
  static constexpr std::uint32_t kDatabase = 0x1F000;
  static constexpr std::uint32_t kSpectra = 0x20000;
  static constexpr std::uint32_t kSize = 0x20400;
  static constexpr std::uint32_t kBlock = 128;
  // The firmware hides its version, times 100, in one of its bytes.
  static constexpr std::uint32_t kVersionByte = kFirmware + 0x1D002;
  static constexpr std::uint8_t kVersionMask = 2;

  // A missing or empty file is made, with satellites, spectra and a logo to start from. Raises
  // EInOutError when the file can't be used.
  explicit MeterMemory(const std::string& file);
  ~MeterMemory();
  MeterMemory(const MeterMemory&) = delete;
  MeterMemory& operator=(const MeterMemory&) = delete;

  std::span<const std::uint8_t> Bytes() const { return bytes_; }
  // Outside the memory a block reads as 0xFF and takes no writes.
  std::vector<std::uint8_t> Read(std::uint32_t address) const;
  void Write(std::uint32_t address, std::span<const std::uint8_t> block);

  std::uint8_t FirmwareVersion() const { return bytes_[kVersionByte] ^ kVersionMask; }

 private:
  void Save(std::size_t offset, std::size_t size);

  std::vector<std::uint8_t> bytes_;
  int file_ = -1;
};

// What a meter holds that has been used for a while.
std::vector<std::uint8_t> SampleMemory();
