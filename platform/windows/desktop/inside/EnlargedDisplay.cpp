#include "EnlargedDisplay.h"

#include <algorithm>

namespace {

int DivideDown(int value, int by) {
  return value >= 0 ? value / by : -((-value + by - 1) / by);
}

int DivideUp(int value, int by) {
  return -DivideDown(-value, by);
}

// What the program leaves as it is stays where the user has put it, to the pixel.
int Place(int next, int old, int shown, int factor) {
  return next == old ? shown : next * factor;
}

TSize SizeOf(const TRect& rect) {
  return {rect.Width(), rect.Height()};
}

}  // namespace

EnlargedDisplay::EnlargedDisplay(std::unique_ptr<DisplayDevice> device, int factor)
    : device_(std::move(device)), factor_(factor) {}

TPoint EnlargedDisplay::Reduced(TPoint point) const {
  return {DivideDown(point.X, factor_), DivideDown(point.Y, factor_)};
}

// The whole pixels inside it.
TRect EnlargedDisplay::Reduced(const TRect& rect) const {
  return {DivideUp(rect.Left, factor_), DivideUp(rect.Top, factor_),
          DivideDown(rect.Right, factor_), DivideDown(rect.Bottom, factor_)};
}

TRect EnlargedDisplay::Enlarged(const TRect& rect) const {
  return {rect.Left * factor_, rect.Top * factor_, rect.Right * factor_, rect.Bottom * factor_};
}

TRect EnlargedDisplay::ReducedFrame(const TRect& frame) const {
  return {DivideUp(frame.Left, factor_), DivideUp(frame.Top, factor_),
          DivideUp(frame.Right, factor_), DivideUp(frame.Bottom, factor_)};
}

void EnlargedDisplay::Window::Resize(const TRect& next) {
  const int width = std::max(next.Width(), 0);
  const int height = std::max(next.Height(), 0);
  const int oldWidth = client.Width();
  const int oldHeight = client.Height();
  client = Bounds(next.Left, next.Top, width, height);
  if (width == oldWidth && height == oldHeight) return;
  std::vector<std::uint32_t> resized(static_cast<std::size_t>(width) *
                                     static_cast<std::size_t>(height));
  for (int y = 0; y < std::min(height, oldHeight); ++y)
    std::copy_n(pixels.begin() + std::ptrdiff_t{y} * oldWidth, std::min(width, oldWidth),
                resized.begin() + std::ptrdiff_t{y} * width);
  pixels = std::move(resized);
}

DeviceWindow EnlargedDisplay::MakeWindow(const DeviceWindowKind& kind, const TRect& client) {
  const TRect shown = Enlarged(client);
  const DeviceWindow id = device_->MakeWindow(kind, shown);
  Window& window = windows_[id];
  window.shown = shown;
  window.Resize(client);
  return id;
}

void EnlargedDisplay::EndWindow(DeviceWindow window) {
  device_->EndWindow(window);
  windows_.erase(window);
}

void EnlargedDisplay::SetBounds(DeviceWindow id, const TRect& client) {
  const auto found = windows_.find(id);
  if (found == windows_.end()) return;
  Window& window = found->second;
  const TRect& old = window.client;
  const TRect& shown = window.shown;
  const TRect next = Bounds(Place(client.Left, old.Left, shown.Left, factor_),
                            Place(client.Top, old.Top, shown.Top, factor_),
                            Place(client.Width(), old.Width(), shown.Width(), factor_),
                            Place(client.Height(), old.Height(), shown.Height(), factor_));
  window.Resize(client);
  window.shown = next;
  device_->SetBounds(id, next);
}

void EnlargedDisplay::SetSizeLimits(DeviceWindow window, TSize least, TSize greatest) {
  device_->SetSizeLimits(window, {least.cx * factor_, least.cy * factor_},
                         {greatest.cx * factor_, greatest.cy * factor_});
}

void EnlargedDisplay::SetShape(DeviceWindow window, std::span<const TRect> rects, bool whole) {
  std::vector<TRect> enlarged;
  for (const TRect& rect : rects) enlarged.push_back(Enlarged(rect));
  device_->SetShape(window, enlarged, whole);
}

PixelBuffer EnlargedDisplay::Pixels(DeviceWindow id) {
  const auto found = windows_.find(id);
  if (found == windows_.end()) return {};
  Window& window = found->second;
  const int width = window.client.Width();
  return {window.pixels.data(), width, window.client.Height(), width};
}

void EnlargedDisplay::Enlarge(const Window& window, const TRect& area,
                              const PixelBuffer& target) const {
  const int width = window.client.Width();
  for (int y = area.Top; y < area.Bottom; ++y) {
    std::uint32_t* const row = target.pixels + std::ptrdiff_t{y} * target.stride;
    // What is left over at the edges repeats the last pixels.
    const int sourceY = std::min(y / factor_, window.client.Height() - 1);
    const std::uint32_t* const source = window.pixels.data() + std::ptrdiff_t{sourceY} * width;
    if (y > area.Top && sourceY == std::min((y - 1) / factor_, window.client.Height() - 1)) {
      std::copy(row - target.stride + area.Left, row - target.stride + area.Right, row + area.Left);
      continue;
    }
    for (int x = area.Left; x < area.Right; ++x) row[x] = source[std::min(x / factor_, width - 1)];
  }
}

void EnlargedDisplay::Present(DeviceWindow id, std::span<const TRect> areas) {
  const auto found = windows_.find(id);
  if (found == windows_.end() || found->second.pixels.empty()) return;
  const Window& window = found->second;
  const PixelBuffer target = device_->Pixels(id);
  std::vector<TRect> enlarged;
  for (const TRect& area : areas) {
    TRect part = Enlarged(area);
    if (area.Right == window.client.Width()) part.Right = target.width;
    if (area.Bottom == window.client.Height()) part.Bottom = target.height;
    if (!IntersectRect(part, part, {0, 0, target.width, target.height})) continue;
    Enlarge(window, part, target);
    enlarged.push_back(part);
  }
  device_->Present(id, enlarged);
}

// The program hears nothing of a size that only has another rest, and paints nothing.
void EnlargedDisplay::PresentEdges(DeviceWindow window, TSize size) {
  const TRect edges[] = {{size.cx - 1, 0, size.cx, size.cy}, {0, size.cy - 1, size.cx, size.cy}};
  Present(window, edges);
}

TRect EnlargedDisplay::FrameWidths(DeviceWindow window) {
  return ReducedFrame(device_->FrameWidths(window));
}

TRect EnlargedDisplay::UsualFrame(DeviceWindowKind::Frame frame) {
  return ReducedFrame(device_->UsualFrame(frame));
}

void EnlargedDisplay::SetCursor(DeviceWindow window, DeviceCursor cursor,
                                const DeviceCursorPicture* picture) {
  if (!picture) return device_->SetCursor(window, cursor, nullptr);
  const PixelBuffer& source = picture->pixels;
  const int width = source.width * factor_;
  const int height = source.height * factor_;
  std::vector<std::uint32_t> pixels;
  pixels.reserve(static_cast<std::size_t>(width) * static_cast<std::size_t>(height));
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x)
      pixels.push_back(source.pixels[std::ptrdiff_t{y / factor_} * source.stride + x / factor_]);
  const DeviceCursorPicture enlarged{{pixels.data(), width, height, width},
                                     {picture->hotSpot.X * factor_, picture->hotSpot.Y * factor_}};
  device_->SetCursor(window, cursor, &enlarged);
}

std::vector<DeviceMonitor> EnlargedDisplay::Monitors() {
  std::vector<DeviceMonitor> monitors = device_->Monitors();
  for (DeviceMonitor& monitor : monitors) {
    monitor.bounds = Reduced(monitor.bounds);
    monitor.workArea = Reduced(monitor.workArea);
  }
  return monitors;
}

void EnlargedDisplay::SetCaret(DeviceWindow window, TPoint position) {
  device_->SetCaret(window, {position.X * factor_, position.Y * factor_});
}

void EnlargedDisplay::MouseEvent(const DeviceMouse& event) {
  DeviceMouse reduced = event;
  reduced.screen = Reduced(event.screen);
  events_->MouseEvent(reduced);
}

void EnlargedDisplay::BoundsChanged(DeviceWindow id, const TRect& client) {
  const auto found = windows_.find(id);
  if (found == windows_.end()) return;
  Window& window = found->second;
  const TPoint corner = Reduced(TPoint{client.Left, client.Top});
  const TRect next =
      Bounds(corner.X, corner.Y, client.Width() / factor_, client.Height() / factor_);
  const bool isSame = SizeOf(next) == SizeOf(window.client);
  const bool hasOtherRest = isSame && SizeOf(client) != SizeOf(window.shown);
  window.shown = client;
  window.Resize(next);
  if (hasOtherRest) PresentEdges(id, SizeOf(next));
  events_->BoundsChanged(id, window.client);
}
