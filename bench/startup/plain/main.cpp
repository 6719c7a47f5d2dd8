#include <X11/Xlib.h>

// The least that an X11 program can do: one window with a text.
int main() {
  Display* const display = XOpenDisplay(nullptr);
  if (!display) return 1;
  const int screen = DefaultScreen(display);
  const Window window = XCreateSimpleWindow(display, RootWindow(display, screen), 0, 0, 1050, 660,
                                            0, 0, WhitePixel(display, screen));
  XSelectInput(display, window, ExposureMask);
  XMapWindow(display, window);
  for (XEvent event;;) {
    XNextEvent(display, &event);
    if (event.type == Expose)
      XDrawString(display, window, DefaultGC(display, screen), 10, 20, "VX72LT", 6);
  }
}
