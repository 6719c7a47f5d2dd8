#include "LargeCaption.h"

#include <algorithm>

#include "AccelChars.h"
#include "TcxCanvas.h"

namespace {
constexpr int kArrowGap = 4;
}

LargeCaption::LargeCaption(TcxCanvas* canvas, const std::string& text, TSize arrow,
                           bool hasAccelerators)
    : lines_{text, ""}, arrow_(arrow), height_(canvas->HeightOfText("Wg")) {
  const auto widthOf = [&](const std::string& line) {
    return canvas->WidthOfText(hasAccelerators ? RemoveAccelChars(line) : line);
  };
  widths_[0] = widthOf(text);
  for (std::size_t at = text.find(' '); at != std::string::npos; at = text.find(' ', at + 1)) {
    const std::array<std::string, 2> lines{text.substr(0, at), text.substr(at + 1)};
    const std::array<int, 2> widths{widthOf(lines[0]), widthOf(lines[1])};
    if (std::ranges::max(widths) >= std::ranges::max(widths_)) continue;
    lines_ = lines;
    widths_ = widths;
  }
}

int LargeCaption::ArrowRoom() const {
  return arrow_.cx > 0 ? arrow_.cx + kArrowGap : 0;
}

TSize LargeCaption::Size() const {
  return {std::max(widths_[0], widths_[1] + ArrowRoom()), 2 * height_};
}

TRect LargeCaption::LineRect(const TRect& rect, int line) const {
  const int width = widths_[static_cast<std::size_t>(line)];
  const int left = (rect.Left + rect.Right - width - (line == 1 ? ArrowRoom() : 0)) / 2;
  return Bounds(left, rect.Top + line * height_, width, height_);
}

TRect LargeCaption::ArrowRect(const TRect& rect) const {
  const TRect line = LineRect(rect, 1);
  return Bounds(line.Right + (line.IsEmpty() ? 0 : kArrowGap),
                (line.Top + line.Bottom - arrow_.cy) / 2, arrow_.cx, arrow_.cy);
}
