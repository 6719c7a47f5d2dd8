#include "GapText.h"

#include <algorithm>

void GapText::MoveGap(int position) const {
  const auto at = [this](int index) { return buffer_.begin() + index; };
  if (position < gap_.start)
    std::copy_backward(at(position), at(gap_.start), at(gap_.end));
  else
    std::copy(at(gap_.end), at(position + gap_.Length()), at(gap_.start));
  gap_ = {position, position + gap_.Length()};
}

std::string_view GapText::Part(TextRange range) const {
  if (!gap_.IsEmpty() && range.start < gap_.start && gap_.start < range.end)
    MoveGap(gap_.start - range.start < range.end - gap_.start ? range.start : range.end);
  const int start = range.start < gap_.start ? range.start : range.start + gap_.Length();
  return std::string_view(buffer_).substr(static_cast<std::size_t>(start),
                                          static_cast<std::size_t>(range.Length()));
}

void GapText::Replace(TextRange range, std::string_view by) {
  MoveGap(std::clamp(gap_.start, range.start, range.end));
  gap_ = {range.start, gap_.end + range.end - gap_.start};
  const int missing = static_cast<int>(by.size()) - gap_.Length();
  if (missing > 0) {
    const int room = missing + Length() / 32;
    buffer_.insert(static_cast<std::size_t>(gap_.end), static_cast<std::size_t>(room), '\0');
    gap_.end += room;
  }
  std::ranges::copy(by, buffer_.begin() + gap_.start);
  gap_.start += static_cast<int>(by.size());
}
