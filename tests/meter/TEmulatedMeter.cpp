#include "TEmulatedMeter.h"

#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <cstring>

namespace {

constexpr char kStart = '\xFA';
constexpr char kEnd = '\xFE';
constexpr char kWrite = '\xB1';
constexpr char kRead = '\xB2';
constexpr char kVersion = '\xB3';
constexpr char kReset = '\xB4';
constexpr std::size_t kHeader = 5;  // start, code, address

std::uint32_t AddressOf(std::string_view request) {
  const auto byte = [&](std::size_t i) { return static_cast<std::uint32_t>(request[i]); };
  return byte(2) << 16 | byte(3) << 8 | byte(4);
}

sockaddr_un SocketAddress(const std::string& path) {
  sockaddr_un address{};
  address.sun_family = AF_UNIX;
  if (path.size() >= sizeof address.sun_path)
    throw EInOutError(path + ": too long for a socket", ENAMETOOLONG);
  std::strcpy(address.sun_path, path.c_str());
  return address;
}

// A socket file may be left over from a program that was killed.
bool SomebodyListens(const sockaddr_un& address) {
  const int probe = socket(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0);
  const bool answered =
      connect(probe, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0;
  close(probe);
  return answered;
}

int Listen(const std::string& path) {
  const sockaddr_un address = SocketAddress(path);
  if (SomebodyListens(address))
    throw EInOutError(path + ": another meter answers there", EADDRINUSE);
  unlink(path.c_str());
  const int listener = socket(AF_UNIX, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
  if (bind(listener, reinterpret_cast<const sockaddr*>(&address), sizeof address) != 0 ||
      listen(listener, 1) != 0) {
    const int error = errno;
    close(listener);
    throw EInOutError(path + ": " + std::strerror(error), error);
  }
  return listener;
}

struct Area {
  const char* name;
  std::uint32_t start;
  std::uint32_t blocks;
};
constexpr Area kAreas[] = {{"firmware", MeterMemory::kFirmware, 976},
                           {"logo", MeterMemory::kLogo, 8},
                           {"satellites", MeterMemory::kDatabase, 32},
                           {"spectra", MeterMemory::kSpectra, 8}};

// The logo in Braille letters, each of two by four pixels.
std::string DrawLogo(std::span<const std::uint8_t> logo) {
  std::string text;
  for (std::size_t row = 0; row < 64; row += 4) {
    for (std::size_t column = 0; column < 128; column += 2) {
      const std::size_t byte = row / 8 * 128 + column;
      const unsigned left = logo[byte] >> row % 8 & 15;
      const unsigned right = logo[byte + 1] >> row % 8 & 15;
      const unsigned dots = (left & 7) | (right & 7) << 3 | (left >> 3) << 6 | (right >> 3) << 7;
      text += {'\xE2', static_cast<char>(0xA0 | dots >> 6), static_cast<char>(0x80 | (dots & 63))};
    }
    text += '\n';
  }
  return text;
}

}  // namespace

void TEmulatedMeter::Create(const MeterOptions& options) {
  options_ = options;
  memory_ = std::make_unique<MeterMemory>(options_.memoryFile);
  Plug();
}

void TEmulatedMeter::Destroy() {
  Unplug();
  EventLoop::Instance().StopTimer(sendTimer_);
  EventLoop::Instance().StopTimer(plugTimer_);
}

void TEmulatedMeter::Plug() {
  EventLoop& loop = EventLoop::Instance();
  loop.StopTimer(std::exchange(plugTimer_, 0));
  listener_ = Listen(options_.socket);
  loop.WatchFile(listener_, EventLoop::Callback::Of<&TEmulatedMeter::Accept>(this));
}

void TEmulatedMeter::Unplug() {
  HangUp();
  if (listener_ < 0) return;
  EventLoop::Instance().UnwatchFile(listener_);
  close(std::exchange(listener_, -1));
  unlink(options_.socket.c_str());
}

// What is on its way goes on: the meter does not know who listens.
void TEmulatedMeter::HangUp() {
  received_.clear();
  if (line_ < 0) return;
  EventLoop::Instance().UnwatchFile(line_);
  close(std::exchange(line_, -1));
}

void TEmulatedMeter::Accept() {
  const int line = accept4(listener_, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
  if (line < 0) return;
  HangUp();
  line_ = line;
  EventLoop::Instance().WatchFile(line_, EventLoop::Callback::Of<&TEmulatedMeter::Receive>(this));
  Log("connected");
}

void TEmulatedMeter::Receive() {
  char bytes[4096];
  const ssize_t count = recv(line_, bytes, sizeof bytes, 0);
  if (count <= 0) {
    Log("disconnected");
    return HangUp();
  }
  received_.append(bytes, static_cast<std::size_t>(count));
  while (TakeRequest()) {
  }
}

// Answers a request at the head of what was received, or drops a byte that begins none.
bool TEmulatedMeter::TakeRequest() {
  if (received_.size() < 2) return false;
  const bool known = received_[0] == kStart && received_[1] >= kWrite && received_[1] <= kReset;
  const std::size_t size = kHeader + (received_[1] == kWrite ? MeterMemory::kBlock : 0) + 1;
  if (known && received_.size() < size) return false;
  if (!known || received_[size - 1] != kEnd) {
    received_.erase(0, 1);
    return true;
  }
  const std::string request = received_.substr(0, size);
  received_.erase(0, size);
  Answer(request);
  return true;
}

void TEmulatedMeter::Answer(std::string_view request) {
  const int number = requests_++;
  const std::string reply = MakeReply(request);
  if (number == options_.unplugAfter) {
    Log("the cable comes off");
    send(line_, reply.data(), reply.size() / 2, MSG_NOSIGNAL);
    Unplug();
    plugTimer_ = EventLoop::Instance().StartTimer(
        options_.unpluggedFor, EventLoop::Callback::Of<&TEmulatedMeter::Plug>(this));
    return;
  }
  if (options_.silentAfter >= 0 && number >= options_.silentAfter) return Log("no answer");
  Send(reply, request[1]);
}

std::string TEmulatedMeter::MakeReply(std::string_view request) {
  const std::uint32_t address = AddressOf(request);
  switch (request[1]) {
    case kVersion: {
      Log("version");
      std::string reply{kStart, kVersion};
      for (int byte : {options_.deviceID, options_.tunerID, int{memory_->FirmwareVersion()},
                       options_.day, options_.month, options_.year - 2000})
        reply += static_cast<char>(byte);
      return reply + kEnd;
    }
    case kRead: {
      LogBlock("read", address);
      const auto block = memory_->Read(address);
      return std::string{kStart, kRead} + std::string(block.begin(), block.end()) + kEnd;
    }
    case kWrite: {
      const std::string_view block = request.substr(kHeader, MeterMemory::kBlock);
      memory_->Write(address, {reinterpret_cast<const std::uint8_t*>(block.data()), block.size()});
      LogBlock("written", address);
      return {kStart, kWrite, kEnd};
    }
    default:
      Log("reset");
      return "\xBB";
  }
}

int TEmulatedMeter::DelayOf(char request) {
  const int extra = static_cast<int>(random_() % (static_cast<unsigned>(options_.jitter) + 1));
  return options_.delay + extra + (request == kReset ? options_.resetDelay : 0);
}

void TEmulatedMeter::Send(std::string reply, char request) {
  const int delay = DelayOf(request);
  for (int i = 0; i < options_.garbage; ++i) reply.insert(0, 1, "\xFA\x7F\0"[i % 3]);
  const std::size_t size =
      options_.pieces > 0 ? static_cast<std::size_t>(options_.pieces) : reply.size();
  for (std::size_t i = 0; i < reply.size(); i += size)
    pieces_.push_back({i == 0 ? delay : options_.pieceDelay, reply.substr(i, size),
                       request == kReset && i + size >= reply.size()});
  if (sendTimer_ == 0) SendDue();
}

// Sends what is due now, and sets the timer for what follows.
void TEmulatedMeter::SendDue() {
  while (!pieces_.empty() && pieces_.front().delay == 0) SendFirst();
  if (pieces_.empty()) return;
  sendTimer_ = EventLoop::Instance().StartTimer(
      pieces_.front().delay, EventLoop::Callback::Of<&TEmulatedMeter::SendWaiting>(this));
}

void TEmulatedMeter::SendWaiting() {
  EventLoop::Instance().StopTimer(std::exchange(sendTimer_, 0));
  SendFirst();
  SendDue();
}

void TEmulatedMeter::SendFirst() {
  const std::string& bytes = pieces_.front().bytes;
  send(line_, bytes.data(), bytes.size(), MSG_NOSIGNAL);
  if (pieces_.front().isReset) lastReset_ = EventLoop::Instance().Now();
  pieces_.pop_front();
}

void TEmulatedMeter::Log(const std::string& line) const {
  if (!options_.quiet) std::puts(line.c_str());
}

// One line for an area that was moved whole.
void TEmulatedMeter::LogBlock(std::string_view action, std::uint32_t address) {
  const bool goesOn = std::exchange(action_, action) == action && address == nextBlock_;
  if (!goesOn) firstBlock_ = address;
  nextBlock_ = address + MeterMemory::kBlock;
  for (const Area& area : kAreas)
    if (area.start == firstBlock_ && area.start + area.blocks * MeterMemory::kBlock == nextBlock_)
      Log(std::string(area.name) + " " + std::string(action));
  if (firstBlock_ == MeterMemory::kLogo && nextBlock_ == firstBlock_ + 1024)
    Log(DrawLogo(memory_->Bytes().subspan(MeterMemory::kLogo, 1024)));
}
