#include "ModelledChip.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <utility>

namespace {

constexpr std::size_t kPacket = 64;
constexpr std::size_t kStatus = 2;
constexpr std::size_t kRoom = 256;  // for what nobody reads

// Requests of the chip's protocol.
enum : std::uint8_t { rqReset = 0, rqBaudRate = 3, rqLatency = 9 };
constexpr std::uint16_t kPurgeReceived = 2;
constexpr std::uint16_t kMeterSpeed = 24;  // 3,000,000 / 125,000

// Where the system describes its devices.
std::filesystem::path SystemFolder() {
  static const struct Folder {
    Folder() {
      std::string name = (std::filesystem::temp_directory_path() / "usb-XXXXXX").native();
      path = mkdtemp(name.data());
      setenv("SYSFS_PATH", path.c_str(), 1);
    }
    ~Folder() { std::filesystem::remove_all(path); }
    std::filesystem::path path;
  } folder;
  return folder.path;
}

int Connect(const std::string& path) {
  sockaddr_un address{};
  address.sun_family = AF_UNIX;
  std::strncpy(address.sun_path, path.c_str(), sizeof address.sun_path - 1);
  const int line = socket(AF_UNIX, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
  if (connect(line, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0) return line;
  close(line);
  return -1;
}

}  // namespace

ModelledChip::ModelledChip(const std::string& socket, const std::string& description)
    : socket_(socket) {
  static int lastPort = 0;
  port_ = ++lastPort;
  folder_ = SystemFolder() / "bus/usb/devices" / ("1-" + std::to_string(port_));
  std::filesystem::create_directories(folder_);
  std::ofstream(folder_ + "/product") << description << '\n';
  Bus().chips.push_back(this);
}

ModelledChip::~ModelledChip() {
  std::erase(Bus().chips, this);
  PullOut();
  Release();
  std::filesystem::remove_all(folder_);
}

void ModelledChip::ForgetSettings() {
  isTuned_ = false;
  latency_ = 16;
}

bool ModelledChip::IsPlugged() {
  char byte;
  if (line_ >= 0 && recv(line_, &byte, 1, MSG_PEEK) == 0) PullOut();
  return line_ >= 0 || std::filesystem::exists(socket_);
}

void ModelledChip::PullOut() {
  isOpen_ = false;
  ForgetSettings();
  held_.clear();
  if (line_ >= 0) close(std::exchange(line_, -1));
}

int ModelledChip::Open() {
  if (!IsPlugged()) return LIBUSB_ERROR_NO_DEVICE;
  if (isForbidden) return LIBUSB_ERROR_ACCESS;
  isOpen_ = true;
  return 0;
}

int ModelledChip::Claim() {
  if (claim_ >= 0) return 0;
  const int file = open((socket_ + ".claimed").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
  if (flock(file, LOCK_EX | LOCK_NB) != 0) {
    close(file);
    return LIBUSB_ERROR_BUSY;
  }
  claim_ = file;
  // It stays connected from now on: the meter does not know who listens.
  if (line_ < 0) line_ = Connect(socket_);
  return line_ < 0 ? LIBUSB_ERROR_NO_DEVICE : 0;
}

void ModelledChip::Release() {
  if (claim_ >= 0) close(std::exchange(claim_, -1));
}

int ModelledChip::Control(std::uint8_t request, std::uint16_t value, unsigned timeout) {
  if (!IsPlugged() || !isOpen_) return LIBUSB_ERROR_NO_DEVICE;
  if (isDeaf) {
    Bus().Wait(timeout);
    return LIBUSB_ERROR_TIMEOUT;
  }
  if (request == rqLatency) latency_ = value;
  if (request == rqBaudRate) isTuned_ = value == kMeterSpeed;
  if (request == rqReset && value == kPurgeReceived) {
    Receive();
    held_.clear();
  }
  return 0;
}

int ModelledChip::Write(std::span<const unsigned char> bytes, int& written, unsigned timeout) {
  written = 0;
  if (!IsPlugged() || !isOpen_) return LIBUSB_ERROR_NO_DEVICE;
  if (isDeaf) {
    Bus().Wait(timeout);
    return LIBUSB_ERROR_TIMEOUT;
  }
  const bool fails = badWrites > 0;
  badWrites -= fails;
  if (fails) bytes = bytes.first(std::min(bytes.size() / 2, kPacket));
  if (isTuned_) send(line_, bytes.data(), bytes.size(), MSG_NOSIGNAL);
  written = static_cast<int>(bytes.size());
  return fails ? LIBUSB_ERROR_IO : 0;
}

int ModelledChip::Submit(libusb_transfer* read) {
  if (!IsPlugged() || !isOpen_) return LIBUSB_ERROR_NO_DEVICE;
  reads_.push_back(read);
  return 0;
}

void ModelledChip::Cancel(libusb_transfer* read) {
  if (std::erase(reads_, read) > 0) cancelled_.push_back(read);
}

void ModelledChip::Run() {
  for (libusb_transfer* const read : std::exchange(cancelled_, {}))
    End(read, LIBUSB_TRANSFER_CANCELLED);
  if (!IsPlugged() || !isOpen_)
    while (!reads_.empty()) End(reads_.front(), LIBUSB_TRANSFER_NO_DEVICE);
  if (isDeaf || line_ < 0) return;

  // How often the latency timer has gone off since. Each time it ended a read.
  std::int64_t rounds = (Bus().Now() - time_) / latency_;
  if (rounds <= 0) return;
  time_ += rounds * latency_;
  for (; !held_.empty() && !reads_.empty(); --rounds) Answer();
  if (rounds <= 0) return;
  for (; rounds > 1 && !reads_.empty(); --rounds) Answer();
  // Whatever has come since may have come at the last moment.
  Receive();
  do {
    if (!reads_.empty()) Answer();
  } while (!held_.empty() && !reads_.empty());
  if (held_.size() > kRoom) held_.resize(kRoom);
}

void ModelledChip::Receive() {
  char bytes[4096];
  for (ssize_t count; (count = recv(line_, bytes, sizeof bytes, 0)) > 0;)
    if (isTuned_) held_.append(bytes, static_cast<std::size_t>(count));
}

// Ends the oldest read with what there is; a packet that is not full is the last one.
void ModelledChip::Answer() {
  libusb_transfer* const read = reads_.front();
  const bool fails = badReads > 0;
  badReads -= fails;
  if (fails && held_.size() < kPacket) return End(read, LIBUSB_TRANSFER_ERROR);
  unsigned char* to = read->buffer;
  std::size_t count;
  do {
    count = std::min(held_.size(), kPacket - kStatus);
    *to++ = 0x01;
    *to++ = 0x60;
    to = std::copy_n(held_.begin(), count, to);
    held_.erase(0, count);
  } while (!fails && count == kPacket - kStatus && to + kPacket <= read->buffer + read->length);
  End(read, fails ? LIBUSB_TRANSFER_ERROR : LIBUSB_TRANSFER_COMPLETED, to - read->buffer);
}

void ModelledChip::End(libusb_transfer* read, libusb_transfer_status status, std::ptrdiff_t size) {
  std::erase(reads_, read);
  read->status = status;
  read->actual_length = static_cast<int>(size);
  read->callback(read);
}
