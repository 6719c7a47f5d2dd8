#pragma once

#include <memory>
#include <optional>
#include <span>

#include "uUSBHeader.h"

// An open line to the meter. Every operation answers whether the line still stands.
class UsbPort {
 public:
  virtual ~UsbPort() = default;

  // How the chip drives its serial side; nothing to a line that has none.
  virtual bool Reset() { return true; }
  virtual bool SetBaudRate(int rate) { return true; }
  virtual bool SetDataCharacteristics(int wordLength, int stopBits, int parity) { return true; }
  virtual bool SetFlowControl(int flow, std::uint8_t xon, std::uint8_t xoff) { return true; }
  virtual bool PurgeSent() { return true; }

  virtual bool PurgeReceived() = 0;
  // Waits at most `timeout` milliseconds; answers how many bytes have left.
  virtual std::size_t Write(std::span<const std::uint8_t> data, int timeout) = 0;
  // How many bytes have been received; nothing when the line is gone and all was read.
  virtual std::optional<std::size_t> Waiting() = 0;
  // Takes what has been received, as far as it fits.
  virtual std::size_t Read(std::span<std::uint8_t> data) = 0;
};

// What FT_OpenEx answers, and the port when that is FT_OK.
FT_STATUS OpenChipPort(const char* description, std::unique_ptr<UsbPort>& port);
FT_STATUS OpenSocketPort(const char* path, std::unique_ptr<UsbPort>& port);
