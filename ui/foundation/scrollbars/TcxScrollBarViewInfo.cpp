#include "TcxScrollBarViewInfo.h"

#include "SystemMetrics.h"
#include "TcxScrollBar.h"

namespace {
// Ranges of positions can be wider than an int.
std::int64_t ScaleRounded(std::int64_t value, std::int64_t share, std::int64_t whole) {
  return (value * share + whole / 2) / whole;
}
}  // namespace

bool TcxScrollBarViewInfo::IsVertical() const {
  return bar_->Kind() == sbVertical;
}

int TcxScrollBarViewInfo::Start(TcxScrollBarPart part) const {
  return IsVertical() ? parts_[part].Top : parts_[part].Left;
}

int TcxScrollBarViewInfo::End(TcxScrollBarPart part) const {
  return IsVertical() ? parts_[part].Bottom : parts_[part].Right;
}

TRect TcxScrollBarViewInfo::AcrossBar(int start, int end) const {
  if (IsVertical()) return {0, start, bar_->Width(), end};
  return {start, 0, end, bar_->Height()};
}

void TcxScrollBarViewInfo::Recalculate() {
  const int length = IsVertical() ? bar_->Height() : bar_->Width();
  const int thickness = GetSystemMetrics(IsVertical() ? SM_CXVSCROLL : SM_CYHSCROLL);
  const int arrow = std::min(thickness, length / 2);
  parts_[spArrowBefore] = AcrossBar(0, arrow);
  parts_[spArrowAfter] = AcrossBar(length - arrow, length);
  LayOutThumb();
}

void TcxScrollBarViewInfo::LayOutThumb() {
  parts_[spThumb] = parts_[spPageBefore] = parts_[spPageAfter] = {};
  const std::int64_t range = std::int64_t{bar_->Max()} - bar_->Min();
  if (!bar_->Enabled() || range == 0) return;
  const int track = Track();
  const std::int64_t offset = std::int64_t{bar_->Position()} - bar_->Min();
  if (bar_->PageSize() == 0) {
    const int length = GetSystemMetrics(IsVertical() ? SM_CYVTHUMB : SM_CXHTHUMB);
    if (track >= length)
      PlaceThumb(static_cast<int>(ScaleRounded(track - length, offset, range)), length);
    return;
  }
  const int shortest = bar_->GetMinThumbnailSize();
  if (track < shortest) return;
  const auto share = static_cast<int>(ScaleRounded(track, bar_->PageSize(), range + 1));
  const int length = std::clamp(share, shortest, track);
  const std::int64_t last = range - bar_->PageSize() + 1;
  PlaceThumb(static_cast<int>(ScaleRounded(track - length, std::min(offset, last), last)), length);
}

void TcxScrollBarViewInfo::PlaceThumb(int offset, int length) {
  const int start = End(spArrowBefore) + offset;
  parts_[spThumb] = AcrossBar(start, start + length);
  parts_[spPageBefore] = AcrossBar(End(spArrowBefore), start);
  parts_[spPageAfter] = AcrossBar(start + length, Start(spArrowAfter));
}

void TcxScrollBarViewInfo::MoveThumbTo(int start) {
  if (!HasThumb()) return;
  const int length = End(spThumb) - Start(spThumb);
  PlaceThumb(std::clamp(start - End(spArrowBefore), 0, Track() - length), length);
}

TcxScrollBarPart TcxScrollBarViewInfo::PartAt(TPoint point) const {
  for (TcxScrollBarPart part : {spArrowBefore, spArrowAfter, spThumb, spPageBefore, spPageAfter})
    if (PtInRect(parts_[part], point)) return part;
  return spNone;
}

int TcxScrollBarViewInfo::PositionOfThumb(int position) const {
  const int room = Track() - (End(spThumb) - Start(spThumb));
  if (!HasThumb() || room <= 0) return position;
  const int page = std::max(bar_->PageSize() - 1, 0);
  const std::int64_t last = std::int64_t{bar_->Max()} - bar_->Min() - page;
  return static_cast<int>(bar_->Min() +
                          ScaleRounded(Start(spThumb) - End(spArrowBefore), last, room));
}
