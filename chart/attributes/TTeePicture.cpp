#include "TTeePicture.h"

#include <algorithm>

#include "CopyPublished.h"
#include "Published.h"
#include "Store.h"
#include "TCanvas.h"

std::span<const Published> TTeeFilter::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(Enabled).Default(true)};
  return items;
}

void TTeeFilter::SetEnabled(bool value) {
  if (Store(enabled_, value)) Changed(false);
}

void TTeeFilter::Assign(TPersistent* source) {
  if (!CopyPublished(this, source)) Inherited::Assign(source);
}

std::span<const Published> TBlurFilter::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(Steps).Default(1)};
  return items;
}

void TBlurFilter::SetSteps(int value) {
  if (Store(steps_, std::max(value, 0))) Changed(false);
}

void TBlurFilter::Assign(TPersistent* source) {
  CopyPublished(this, source);
  Inherited::Assign(source);
}

namespace {

// The mean of each pixel and its two neighbours, all four channels at once.
void BlurLine(std::uint32_t* pixels, std::ptrdiff_t step, int count) {
  std::uint32_t before = pixels[0];
  for (int i = 0; i < count; ++i) {
    std::uint32_t& here = pixels[i * step];
    const std::uint32_t after = i + 1 < count ? pixels[(i + 1) * step] : here;
    std::uint32_t mean = 0;
    for (int shift = 0; shift < 32; shift += 8) {
      const auto channel = [shift](std::uint32_t pixel) { return pixel >> shift & 0xFF; };
      mean |= (channel(before) + channel(here) + channel(after) + 1) / 3 << shift;
    }
    before = here;
    here = mean;
  }
}

}  // namespace

void TBlurFilter::Blur(TBitmap* bitmap, const TRect& rect, int steps) {
  constexpr int kMostSteps = 100;  // nothing can be recognised long before
  steps = std::min(steps, kMostSteps);
  TRect area;
  if (!IntersectRect(area, rect, {0, 0, bitmap->Width(), bitmap->Height()})) return;
  const std::ptrdiff_t stride =
      area.Height() > 1 ? bitmap->ScanLine(area.Top + 1) - bitmap->ScanLine(area.Top) : 0;
  std::uint32_t* first = bitmap->ScanLine(area.Top) + area.Left;
  for (int step = 0; step < steps; ++step) {
    for (int y = 0; y < area.Height(); ++y) BlurLine(first + y * stride, 1, area.Width());
    for (int x = 0; x < area.Width(); ++x) BlurLine(first + x, stride, area.Height());
  }
}

void TFilterItems::Create(TPersistent* owner, TNotifyEvent onChange) {
  Inherited::Create(owner, TBlurFilter::Class());
  onChange_ = onChange;
}

void TFilterItems::ApplyTo(TBitmap* bitmap) {
  for (int i = 0; i < Count(); ++i) {
    auto* filter = static_cast<TTeeFilter*>(Item(i));
    if (filter->Enabled()) filter->Apply(bitmap);
  }
}

std::span<const Published> TTeePicture::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(Filters).Stored<&TTeePicture::HasFilters>()};
  return items;
}

void TTeePicture::Destroy() {
  filtered_.reset();
  filters_.Free();
}

void TTeePicture::Assign(TPersistent* source) {
  if (const auto* picture = Cast<TTeePicture>(source)) SetFilters(picture->filters_.Existing());
  Inherited::Assign(source);
}

TFilterItems* TTeePicture::Filters() {
  return filters_.Get(this, TNotifyEvent::Of<&TTeePicture::Changed>(this));
}

void TTeePicture::SetFilters(TFilterItems* value) {
  if (value)
    Filters()->Assign(value);
  else if (filters_.Free())
    Changed(this);
}

void TTeePicture::Changed(TObject* sender) {
  filtered_.reset();
  Inherited::Changed(sender);
}

TGraphic* TTeePicture::FilteredGraphic() {
  if (!HasFilters() || !HasGraphic()) return Graphic();
  if (!filtered_) {
    filtered_ = MakeOwned<TBitmap>();
    filtered_->Assign(Graphic());
    filters_.Existing()->ApplyTo(filtered_.get());
  }
  return filtered_.get();
}
