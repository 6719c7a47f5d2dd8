#pragma once

#include <libusb.h>

#include <cstdint>
#include <deque>
#include <span>
#include <string>
#include <vector>

// A USB serial chip as meters have it, below the real libftdi: it sends packets of 64 bytes, two of
// them its status; a latency timer ends each read that waits in vain; and what nobody reads has
// little room. Its other side is the socket of an emulated meter, and it is on the bus while that
// answers.
class ModelledChip {
 public:
  explicit ModelledChip(const std::string& socket, const std::string& description = "VX72LT");
  ~ModelledChip();
  ModelledChip(const ModelledChip&) = delete;
  ModelledChip& operator=(const ModelledChip&) = delete;

  // --- What may happen to it ---
  int badReads = 0;          // that fail from now on; what they miss comes with the next one
  int badWrites = 0;         // that reach the meter in part
  bool isForbidden = false;  // to this user
  bool isDeaf = false;       // answers nothing: every call runs out of its time
  bool isTakenBack = false;  // by the kernel's serial driver, when a program lets it go
  // As after the computer has slept: it has forgotten its settings.
  void ForgetSettings();
  bool IsTuned() const { return isTuned_; }  // to the meter's speed

  // --- What libusb's calls mean to it; they answer as those do ---
  bool IsPlugged();
  int Open();
  // One program at a time, also if others are processes of their own.
  int Claim();
  void Release();
  void Close() { isOpen_ = false; }
  int Control(std::uint8_t request, std::uint16_t value, unsigned timeout);
  int Write(std::span<const unsigned char> bytes, int& written, unsigned timeout);
  int Submit(libusb_transfer* read);
  void Cancel(libusb_transfer* read);
  // Ends the reads that have ended by now.
  void Run();

  int Port() const { return port_; }

 private:
  void Receive();
  void PullOut();
  void Answer();
  void End(libusb_transfer* read, libusb_transfer_status status, std::ptrdiff_t size = 0);

  std::string socket_;
  std::string folder_;  // what the system says of it
  int port_;
  int line_ = -1;
  int claim_ = -1;
  bool isOpen_ = false;
  bool isTuned_ = false;
  int latency_ = 16;
  std::int64_t time_ = 0;  // up to which it has run
  std::string held_;       // received and not yet read
  std::deque<libusb_transfer*> reads_;
  std::vector<libusb_transfer*> cancelled_;
};

// The bus with all chips that there are. It takes the place of libusb in a program that links it,
// or is started with it in LD_PRELOAD; METER_CHIP then names the meter's socket.
struct ModelledBus {
  std::vector<ModelledChip*> chips;
  std::int64_t (*clock)() = nullptr;  // a test's; without one, time is real
  std::int64_t waited = 0;            // how long calls have held up the program, in milliseconds
  int openTransfers = 0;              // made and not freed

  std::int64_t Now() const;
  void Wait(std::int64_t milliseconds);
};
ModelledBus& Bus();
