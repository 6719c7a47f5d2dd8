#include "LineEnd.h"

#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>

#include <algorithm>
#include <utility>

#include "Exception.h"

LineEnd::LineEnd(const std::string& socket)
    : server_(::socket(AF_UNIX, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0)) {
  sockaddr_un address{};
  address.sun_family = AF_UNIX;
  socket.copy(address.sun_path, sizeof address.sun_path - 1);
  if (bind(server_, reinterpret_cast<const sockaddr*>(&address), sizeof address) != 0 ||
      listen(server_, 8) != 0)
    throw EInOutError(socket + ": cannot listen there", errno);
}

LineEnd::~LineEnd() {
  Unplug();
  close(server_);
}

std::string LineEnd::Received() {
  for (int next; (next = accept4(server_, nullptr, nullptr, SOCK_CLOEXEC)) >= 0; line_ = next)
    Unplug();
  char bytes[1000];
  const ssize_t count = recv(line_, bytes, sizeof bytes, MSG_DONTWAIT);
  return {bytes, static_cast<std::size_t>(std::max<ssize_t>(count, 0))};
}

void LineEnd::Send(std::string_view bytes) {
  if (send(line_, bytes.data(), bytes.size(), MSG_NOSIGNAL) != std::ssize(bytes))
    throw EInOutError("Nobody listens", errno);
}

void LineEnd::Unplug() {
  if (line_ >= 0) close(std::exchange(line_, -1));
}
