#include <ranges>

#include "DeviceContexts.h"
#include "DrawText.h"
#include "OffscreenDisplay.h"

// The picture that a person in front of this desktop would see.

namespace {

constexpr std::uint32_t kDesktop = 0x6B7B8C;
constexpr std::uint32_t kFrameColour = 0xB6BDC7;
constexpr std::uint32_t kCaptionColour = 0xE3E6EA;

void Fill(PixelImage& image, TRect rect, std::uint32_t colour) {
  if (!IntersectRect(rect, rect, {0, 0, image.width, image.height})) return;
  for (int y = rect.Top; y < rect.Bottom; ++y)
    std::fill_n(image.Row(y) + rect.Left, rect.Width(), colour);
}

void DrawTitle(PixelImage& image, TRect caption, const std::u16string& title) {
  struct Target final : DrawTarget {
    explicit Target(PixelBuffer pixels) : buffer(pixels) {}
    PixelBuffer Pixels() override { return buffer; }
    PixelBuffer buffer;
  } target(image.Buffer());
  const HDC dc = CreateTargetDC(&target, {}, nullptr);
  SetBkMode(dc, TRANSPARENT);
  DrawText(dc, title, caption, DT_CENTER | DT_VCENTER | DT_SINGLELINE | DT_NOPREFIX);
  DeleteDC(dc);
}

std::uint32_t Mix(std::uint32_t below, std::uint32_t above, std::uint32_t alpha,
                  bool premultiplied) {
  std::uint32_t result = 0;
  for (const int shift : {0, 8, 16}) {
    const std::uint32_t a = above >> shift & 0xFF;
    const std::uint32_t b = below >> shift & 0xFF;
    const std::uint32_t mixed =
        premultiplied ? a + b * (255 - alpha) / 255 : (a * alpha + b * (255 - alpha)) / 255;
    result |= std::min<std::uint32_t>(mixed, 255) << shift;
  }
  return result;
}

}  // namespace

TRect OffscreenDisplay::Window::Outer(const TRect& frame) const {
  return RectOutsideMargins(client, frame);
}

bool OffscreenDisplay::Window::Contains(TPoint screen) const {
  if (!PtInRect(client, screen)) return false;
  const TPoint inside{screen.X - client.Left, screen.Y - client.Top};
  return !shaped || std::ranges::any_of(shape, [&](const TRect& r) { return PtInRect(r, inside); });
}

DeviceWindow OffscreenDisplay::WindowAt(TPoint screen) const {
  for (const DeviceWindow id : order_)
    if (const Window& window = windows_.at(id); window.visible && window.Contains(screen))
      return id;
  return 0;
}

DeviceCursor OffscreenDisplay::CursorAt(TPoint screen) const {
  const DeviceWindow id = WindowAt(screen);
  return id ? windows_.at(id).cursor : DeviceCursor::Arrow;
}

void OffscreenDisplay::DrawWindow(const Window& window, PixelImage& screen, TPoint origin) const {
  const TRect frame = FrameOf(window.kind);
  if (!(frame == TRect())) {
    TRect outer = window.Outer(frame);
    OffsetRect(outer, -origin);
    Fill(screen, outer, kFrameColour);
    const TRect caption{outer.Left + 1, outer.Top + 1, outer.Right - 1, outer.Top + frame.Top - 1};
    Fill(screen, caption, kCaptionColour);
    DrawTitle(screen, caption, window.title);
  }
  for (int y = 0; y < window.client.Height(); ++y) {
    const int screenY = window.client.Top + y - origin.Y;
    if (screenY < 0 || screenY >= screen.height) continue;
    for (int x = 0; x < window.client.Width(); ++x) {
      const int screenX = window.client.Left + x - origin.X;
      if (screenX < 0 || screenX >= screen.width) continue;
      if (window.shaped && !window.Contains({window.client.Left + x, window.client.Top + y}))
        continue;
      std::uint32_t& target = screen.Row(screenY)[screenX];
      const std::uint32_t pixel =
          window
              .shown[static_cast<std::size_t>(y) * static_cast<std::size_t>(window.client.Width()) +
                     static_cast<std::size_t>(x)];
      if (window.kind.blended)
        target = Mix(target, pixel, pixel >> 24, true);
      else
        target = window.alpha == 255 ? pixel & 0xFFFFFF : Mix(target, pixel, window.alpha, false);
    }
  }
}

PixelImage OffscreenDisplay::Screen() const {
  TRect whole;
  for (const DeviceMonitor& monitor : monitors_) UnionRect(whole, whole, monitor.bounds);
  return Screen(whole);
}

PixelImage OffscreenDisplay::Screen(const TRect& area) const {
  PixelImage screen(area.Width(), area.Height(), 24);
  Fill(screen, {0, 0, screen.width, screen.height}, kDesktop);
  for (const DeviceWindow id : std::views::reverse(order_))
    if (windows_.at(id).visible) DrawWindow(windows_.at(id), screen, {area.Left, area.Top});
  return screen;
}

std::uint32_t OffscreenDisplay::PixelAt(TPoint screen) const {
  const DeviceWindow id = WindowAt(screen);
  if (!id) return kDesktop;
  const Window& window = windows_.at(id);
  const auto x = static_cast<std::size_t>(screen.X - window.client.Left);
  const auto y = static_cast<std::size_t>(screen.Y - window.client.Top);
  return window.shown[y * static_cast<std::size_t>(window.client.Width()) + x] & 0xFFFFFF;
}
