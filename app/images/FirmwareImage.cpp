#include "FirmwareImage.h"

#include "Files.h"

Firmware FirmwareImage;

std::unique_ptr<Firmware> ReadFirmwareFile(const TFileName& name) {
  auto firmware = std::make_unique<Firmware>();
  FileReader(name).Read(firmware->data(), std::ssize(*firmware));
  return firmware;
}

std::uint8_t FirmwareVersion(const Firmware& firmware) {
  constexpr std::size_t kPlace = 0x1D002;
  constexpr std::uint8_t kMask = 2;
  return firmware[kPlace] ^ kMask;
}
