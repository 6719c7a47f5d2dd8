#include <poll.h>
#include <sys/ioctl.h>
#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>

#include <cerrno>
#include <chrono>
#include <cstring>

#include "UsbPort.h"

namespace {

using Clock = std::chrono::steady_clock;

bool WaitForRoom(int socket, Clock::time_point end) {
  const auto left =
      std::chrono::duration_cast<std::chrono::milliseconds>(end - Clock::now()).count();
  pollfd request{socket, POLLOUT, 0};
  return left > 0 && poll(&request, 1, static_cast<int>(left)) > 0;
}

class SocketPort : public UsbPort {
 public:
  explicit SocketPort(int socket) : socket_(socket) {}
  ~SocketPort() override { close(socket_); }

  bool PurgeReceived() override {
    std::uint8_t dropped[256];
    while (Read(dropped) > 0) {
    }
    return Waiting().has_value();
  }

  std::size_t Write(std::span<const std::uint8_t> data, int timeout) override {
    const auto end = Clock::now() + std::chrono::milliseconds(timeout);
    std::size_t written = 0;
    while (written < data.size()) {
      const ssize_t count =
          send(socket_, data.data() + written, data.size() - written, MSG_NOSIGNAL);
      if (count > 0)
        written += static_cast<std::size_t>(count);
      else if (errno != EAGAIN || !WaitForRoom(socket_, end))
        break;
    }
    return written;
  }

  std::optional<std::size_t> Waiting() override {
    int count = 0;
    if (ioctl(socket_, FIONREAD, &count) != 0) return std::nullopt;
    if (count > 0) return static_cast<std::size_t>(count);
    std::uint8_t byte;
    const ssize_t peeked = recv(socket_, &byte, 1, MSG_PEEK);
    if (peeked == 0 || (peeked < 0 && errno != EAGAIN)) return std::nullopt;
    return static_cast<std::size_t>(peeked > 0);
  }

  std::size_t Read(std::span<std::uint8_t> data) override {
    const ssize_t count = recv(socket_, data.data(), data.size(), 0);
    return count > 0 ? static_cast<std::size_t>(count) : 0;
  }

 private:
  int socket_;  // never blocks
};

}  // namespace

FT_STATUS OpenSocketPort(const char* path, std::unique_ptr<UsbPort>& port) {
  sockaddr_un address{};
  address.sun_family = AF_UNIX;
  if (std::strlen(path) >= sizeof address.sun_path) return FT_DEVICE_NOT_FOUND;
  std::strcpy(address.sun_path, path);
  const int handle = socket(AF_UNIX, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
  if (handle < 0) return FT_DEVICE_NOT_FOUND;
  auto opened = std::make_unique<SocketPort>(handle);
  if (connect(handle, reinterpret_cast<sockaddr*>(&address), sizeof address) != 0)
    return FT_DEVICE_NOT_FOUND;
  port = std::move(opened);
  return FT_OK;
}
