#include "EndSignals.h"

#include <signal.h>
#include <sys/eventfd.h>
#include <unistd.h>

#include <cerrno>

namespace {

constexpr int kSignals[] = {SIGTERM, SIGINT, SIGHUP};

int arrivals = -1;  // an event file: all that a signal's handler may touch

void Note(int) {
  const int error = errno;
  eventfd_write(arrivals, 1);
  errno = error;
}

// Who writes learns it from the error.
void Ignore(int) {}

void SetHandler(int signal, void (*handler)(int)) {
  struct sigaction action = {};
  sigaction(signal, nullptr, &action);
  if (action.sa_handler == SIG_IGN) return;  // nohup
  action.sa_handler = handler;
  action.sa_flags = SA_RESTART;
  sigaction(signal, &action, nullptr);
}

}  // namespace

void EndSignals::Create(EventLoop::Callback end) {
  end_ = end;
  arrivals = eventfd(0, EFD_CLOEXEC | EFD_NONBLOCK);
  EventLoop::Instance().WatchFile(arrivals, EventLoop::Callback::Of<&EndSignals::Arrive>(this));
  for (const int signal : kSignals) SetHandler(signal, Note);
  SetHandler(SIGPIPE, Ignore);
}

void EndSignals::Destroy() {
  for (const int signal : kSignals) SetHandler(signal, SIG_DFL);
  SetHandler(SIGPIPE, SIG_DFL);
  EventLoop::Instance().UnwatchFile(arrivals);
  close(std::exchange(arrivals, -1));
}

void EndSignals::Arrive() {
  eventfd_t count = 0;
  eventfd_read(arrivals, &count);
  const EventLoop::Callback end = end_;
  end();
}
