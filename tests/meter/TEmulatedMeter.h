#pragma once

#include <deque>
#include <limits>
#include <memory>
#include <random>
#include <string>

#include "EventLoop.h"
#include "MeterMemory.h"

struct MeterOptions {
  std::string socket;
  std::string memoryFile;
  int deviceID = 3;
  int tunerID = 1;
  int day = 15;  // of the firmware; nothing says that it must be a date
  int month = 6;
  int year = 2010;

  int delay = 0;         // milliseconds before each reply
  int jitter = 0;        // up to so many more, at random
  int resetDelay = 0;    // until somebody has reset the meter
  int pieces = 0;        // bytes at a time; 0: the reply in one piece
  int pieceDelay = 30;   // milliseconds between pieces
  int garbage = 0;       // stray bytes before each reply
  int silentAfter = -1;  // requests that are answered before it falls silent; -1: never
  int unplugAfter = -1;  // requests before the cable comes off in the middle of a reply
  int unpluggedFor = 3000;
  bool quiet = false;
};

// A meter at the other end of a Unix stream socket. It lives in the program's event loop, so tests
// can keep it beside the link, both under one clock.
class TEmulatedMeter : public TObject {
  CLASS(TEmulatedMeter, TObject)
 public:
  // Raises EInOutError when the memory file or the socket can't be used.
  virtual void Create(const MeterOptions& options);

  const MeterMemory& Memory() const { return *memory_; }
  // They may change while it runs.
  MeterOptions& Options() { return options_; }
  // When somebody has reset it last, in milliseconds of the event loop; kNever if nobody has.
  static constexpr std::int64_t kNever = std::numeric_limits<std::int64_t>::min();
  std::int64_t LastReset() const { return lastReset_; }
  // Half of a request has come: what follows is taken for the rest of it.
  bool AwaitsRest() const { return !received_.empty(); }

 protected:
  void Destroy() override;

 private:
  struct Piece {
    int delay;
    std::string bytes;
    bool isReset;
  };

  void Plug();
  void Unplug();
  void HangUp();
  void Accept();
  void Receive();
  bool TakeRequest();
  void Answer(std::string_view request);
  std::string MakeReply(std::string_view request);
  int DelayOf(char request);
  void Send(std::string reply, char request);
  void SendDue();
  void SendFirst();
  void SendWaiting();
  void Log(const std::string& line) const;
  void LogBlock(std::string_view action, std::uint32_t address);

  MeterOptions options_;
  std::unique_ptr<MeterMemory> memory_;
  int listener_ = -1;
  int line_ = -1;
  std::string received_;
  std::deque<Piece> pieces_;  // on their way out; the timer runs while there are any
  EventLoop::TimerId sendTimer_ = 0;
  EventLoop::TimerId plugTimer_ = 0;
  int requests_ = 0;
  std::int64_t lastReset_ = kNever;
  std::minstd_rand random_;
  std::uint32_t firstBlock_ = 0;  // of the blocks in a row that are being moved
  std::uint32_t nextBlock_ = 0;
  std::string_view action_;  // what is done to them
};
