#pragma once

#include <array>
#include <cstdint>
#include <memory>

#include "TFileName.h"

// Firmware as it goes to the meter, in 976 blocks.
using Firmware = std::array<std::uint8_t, 976 * 128>;
// What was sent last, or is on its way.
extern Firmware FirmwareImage;

// The file is the firmware; bytes behind it are ignored. A shorter one raises EInOutError.
std::unique_ptr<Firmware> ReadFirmwareFile(const TFileName& name);
// Times 100.
std::uint8_t FirmwareVersion(const Firmware& firmware);
