#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include "Compare.h"
#include "X11Connection.h"

// From the start of the program to its main window on the screen, beside a bare X11 program that
// draws a text into a window. Needs an X server (DISPLAY) without a window manager.

namespace {

class Screen {
 public:
  explicit Screen(::Display* display) : display_(display), root_(DefaultRootWindow(display)) {
    XSelectInput(display_, root_, SubstructureNotifyMask);
  }
  // Until a window as large as the main one shows a text.
  void AwaitWindow() {
    for (XEvent event;;) {
      XNextEvent(display_, &event);
      if (event.type != MapNotify) continue;
      XWindowAttributes attributes;
      const ::Window window = event.xmap.window;
      if (!XGetWindowAttributes(display_, window, &attributes) || attributes.width < 1000) continue;
      while (!ShowsText(window)) usleep(200);
      return;
    }
  }

 private:
  bool ShowsText(::Window window) {
    XImage* const image = XGetImage(display_, window, 10, 5, 60, 20, AllPlanes, ZPixmap);
    if (!image) return false;
    bool shows = false;
    const unsigned long ground = XGetPixel(image, 0, 0);
    for (int y = 0; y < image->height; ++y)
      for (int x = 0; x < image->width; ++x) shows = shows || XGetPixel(image, x, y) != ground;
    XDestroyImage(image);
    return shows;
  }

  ::Display* display_;
  ::Window root_;
};

void Start(Screen& screen, const char* program) {
  char* arguments[] = {const_cast<char*>(program), nullptr};
  pid_t child = 0;
  if (posix_spawn(&child, program, nullptr, nullptr, arguments, environ) != 0) std::abort();
  screen.AwaitWindow();
  kill(child, SIGKILL);
  waitpid(child, nullptr, 0);
}

void Startup(benchmark::State& state) {
  std::string error;
  const auto connection = X11Connection::Open(error);
  if (!connection) return state.SkipWithError(error.c_str());
  Screen screen(connection->Get());
  Compare(
      state, [&] { Start(screen, PROGRAM); }, [&] { Start(screen, PLAIN_PROGRAM); });
}
BENCHMARK(Startup)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(20);

}  // namespace
