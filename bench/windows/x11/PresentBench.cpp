#include "Compare.h"
#include "DisplayDevice.h"
#include "X11Connection.h"

namespace {

// What has changed of a window goes to the screen, beside the same pixels sent to the server the
// plain way. Needs an X server (DISPLAY); Xvfb -noreset will do.
void Presenting(benchmark::State& state) {
  std::string error;
  const auto device = MakeX11Display(error);
  const auto plain = X11Connection::Open(error);
  if (!device || !plain) return state.SkipWithError(error.c_str());
  const TRect area =
      Bounds(0, 0, static_cast<int>(state.range(0)), static_cast<int>(state.range(1)));
  const DeviceWindow window = device->MakeWindow({.popup = true}, area);
  device->Show(window, false);
  const PixelBuffer pixels = device->Pixels(window);

  ::Display* const display = plain->Get();
  XImage* const image = XCreateImage(display, DefaultVisual(display, 0), 24, ZPixmap, 0,
                                     reinterpret_cast<char*>(pixels.pixels), pixels.width,
                                     pixels.height, 32, pixels.stride * 4);
  ::GC const context = XCreateGC(display, window, 0, nullptr);
  Compare(
      state,
      [&] {
        device->Present(window, {&area, 1});
      },
      [&] {
        XPutImage(display, window, context, image, 0, 0, 0, 0, area.Width(), area.Height());
        XSync(display, 0);
      });
  image->data = nullptr;
  XDestroyImage(image);
  XFreeGC(display, context);
}
BENCHMARK(Presenting)
    ->Args({100, 25})
    ->Args({1000, 700})
    ->Args({1900, 1000})
    ->UseManualTime()
    ->Unit(benchmark::kMicrosecond);

}  // namespace
