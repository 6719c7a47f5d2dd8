#include <algorithm>
#include <vector>

#include "Desktop.h"
#include "GuiWindow.h"
#include "Input.h"
#include "Mouse.h"
#include "Surface.h"

struct CursorShape {
  DeviceCursor kind = DeviceCursor::Arrow;
  std::vector<std::uint32_t> pixels;
  TSize size{24, 24};
  TPoint hotSpot;

  DeviceCursorPicture Picture() { return {{pixels.data(), size.cx, size.cy, size.cx}, hotSpot}; }
  // Down to the last row that shows anything.
  int ShownHeight() const {
    if (pixels.empty()) return size.cy;
    const auto last = std::find_if(pixels.rbegin(), pixels.rend(),
                                   [](std::uint32_t pixel) { return pixel >> 24 != 0; });
    return (static_cast<int>(pixels.rend() - last) + size.cx - 1) / size.cx;
  }
};

namespace {

HandleTable<CursorShape>& Cursors() {
  static auto* const table = new HandleTable<CursorShape>;
  return *table;
}

HCURSOR& Current() {
  static HCURSOR cursor = LoadCursor(IDC_ARROW);
  return cursor;
}

}  // namespace

void ShowCursorOn(const Surface& surface) {
  CursorShape* const shape = Cursors().Find(Current().Value());
  const DeviceCursor kind = shape ? shape->kind : DeviceCursor::Hidden;
  const DeviceCursorPicture picture =
      kind == DeviceCursor::Picture ? shape->Picture() : DeviceCursorPicture();
  GetDisplay()->SetCursor(surface.Id(), kind, kind == DeviceCursor::Picture ? &picture : nullptr);
}

HCURSOR LoadCursor(SystemCursor cursor) {
  static HCURSOR loaded[IDC_VSPLIT + 1];
  HCURSOR& handle = loaded[cursor];
  if (!handle) {
    auto* shape = new CursorShape;
    shape->kind = static_cast<DeviceCursor>(cursor);  // the same order
    handle = HCURSOR(Cursors().Add(shape));
  }
  return handle;
}

HCURSOR CreateCursor(PixelBuffer picture, TPoint hotSpot) {
  auto* shape = new CursorShape;
  shape->kind = DeviceCursor::Picture;
  shape->size = {picture.width, picture.height};
  shape->hotSpot = hotSpot;
  for (int y = 0; y < picture.height; ++y) {
    const std::uint32_t* row = picture.pixels + std::ptrdiff_t{y} * picture.stride;
    shape->pixels.insert(shape->pixels.end(), row, row + picture.width);
  }
  return HCURSOR(Cursors().Add(shape));
}

bool DestroyCursor(HCURSOR cursor) {
  CursorShape* const shape = Cursors().Find(cursor.Value());
  if (!shape || shape->kind != DeviceCursor::Picture) return false;
  if (Current() == cursor) SetCursor(LoadCursor(IDC_ARROW));
  Cursors().Remove(cursor.Value());
  delete shape;
  return true;
}

HCURSOR SetCursor(HCURSOR cursor) {
  const HCURSOR previous = std::exchange(Current(), cursor);
  if (cursor == previous) return previous;
  for (const GuiWindow* window : DesktopWindow().children)
    if (window->surface) ShowCursorOn(*window->surface);
  return previous;
}

HCURSOR GetCursor() {
  return Current();
}

bool GetCursorInfo(HCURSOR cursor, TCursorInfo& info) {
  const CursorShape* shape = Cursors().Find(cursor.Value());
  if (shape) info = {{shape->size.cx, shape->ShownHeight()}, shape->hotSpot};
  return shape != nullptr;
}

void Beep() {
  if (DisplayDevice* display = GetDisplay()) display->Beep();
}

int GetDoubleClickTime() {
  return 500;
}
