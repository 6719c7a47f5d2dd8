#include "TcxProgressBarView.h"

#include <algorithm>
#include <cmath>

#include "TBitmap.h"
#include "TcxProgressBar.h"
#include "TextMeasuring.h"
#include "ThemedPart.h"

// Lengths run from the beginning of the bar: its left end, or its bottom.

namespace {

int LengthOf(const TRect& rect, TcxProgressBarOrientation orientation) {
  return orientation == cxorHorizontal ? rect.Width() : rect.Height();
}

// The part of a track between two lengths.
TRect PartOf(const TRect& track, int from, int to, TcxProgressBarOrientation orientation) {
  if (orientation == cxorHorizontal)
    return {track.Left + from, track.Top, track.Left + to, track.Bottom};
  return {track.Left, track.Bottom - to, track.Right, track.Bottom - from};
}

}  // namespace

int GetLEDSize(const TcxCustomProgressBarProperties& properties, const TRect& track) {
  const bool isHorizontal = properties.Orientation() == cxorHorizontal;
  const int thickness = isHorizontal ? track.Height() : track.Width();
  const int size = std::max(thickness, 0) * 2 / 3 + 2;
  if (properties.BarStyle() != cxbsBitmapLEDs || !properties.HasForegroundImage()) return size;
  TBitmap* image = const_cast<TcxCustomProgressBarProperties&>(properties).ForegroundImage();
  return std::max(std::min(isHorizontal ? image->Width() : image->Height(), size), 3);
}

void TcxCustomProgressBarViewData::CalculateContent(TcxCanvas* canvas,
                                                    TcxCustomEditViewInfo* viewInfo) {
  auto& info = *static_cast<TcxCustomProgressBarViewInfo*>(viewInfo);
  info.IsNativeBar =
      IsNativeThemeAvailable(Style()->LookAndFeel()->NativeStyle(), tcProgress) && !PreviewMode;
  info.Painter = Style()->LookAndFeel()->GetPainter();
  PlaceParts(info);
}

void TcxCustomProgressBarViewData::EditValueToDrawValue(TcxCanvas*, const Variant& value,
                                                        TcxCustomEditViewInfo* viewInfo) {
  auto& info = *static_cast<TcxCustomProgressBarViewInfo*>(viewInfo);
  constexpr double kSample = 30;
  info.Position = PreviewMode ? kSample : Properties()->PositionOf(value);
  PlaceParts(info);
}

std::string TcxCustomProgressBarViewData::EditValueToDisplayText(const Variant& value) {
  return Properties()->GetDisplayText(value, false, true);
}

TRect TcxCustomProgressBarViewData::GetTrack(const TcxCustomProgressBarViewInfo& info) const {
  const int border = Properties()->BorderWidth();
  TRect track = info.IsNativeBar || IsInplace() ? info.Bounds : info.BorderRect;
  // Inside the theme's frame, which cells do not have.
  const int inset = IsInplace() ? border + 2 : info.IsNativeBar ? border + 1 : border;
  InflateRect(track, -inset, -inset);
  track.Right = std::max(track.Right, track.Left);
  track.Bottom = std::max(track.Bottom, track.Top);
  return track;
}

// Many cells share their settings: what they show is nobody's peak.
double TcxCustomProgressBarViewData::TrackPeak(double position) const {
  TcxCustomProgressBarProperties* properties = Properties();
  const double peak = std::max(position, properties->ClampPosition(properties->PeakValue()));
  const bool isOwn = Edit && !IsInplace() && Edit->OwnProperties() == properties;
  if (isOwn && peak > properties->PeakValue()) properties->RaisePeak(peak);
  return peak;
}

void TcxCustomProgressBarViewData::PlaceParts(TcxCustomProgressBarViewInfo& info) const {
  const TcxCustomProgressBarProperties& properties = *Properties();
  const TcxProgressBarOrientation orientation = properties.Orientation();
  const TRect track = GetTrack(info);
  const int length = LengthOf(track, orientation);
  const auto lengthOf = [&](double value) {
    const double part = (value - properties.Min()) / properties.Range();
    return static_cast<int>(std::clamp(part, 0.0, 1.0) * length);
  };
  info.Text = properties.ShowText() ? properties.GetTextOfPosition(info.Position) : std::string();
  info.Places = {track, track, {}, {}};
  const double peakValue = TrackPeak(info.Position);
  if (properties.Marquee()) return;

  const int done = lengthOf(info.Position);
  int normal = done;
  if (properties.ShowOverload() && !info.IsNativeBar &&
      info.Position >= properties.OverloadValue()) {
    normal = std::min(lengthOf(properties.OverloadValue()), done);
    // The border falls between two pieces.
    if (IsLEDStyle(properties.BarStyle())) normal -= normal % GetLEDSize(properties, track);
    info.Places.overload = PartOf(track, normal, done, orientation);
  }
  info.Places.done = PartOf(track, 0, normal, orientation);
  if (!properties.ShowPeak()) return;
  const int size = std::min(properties.PeakSize(), length);
  const int peak = std::min(lengthOf(peakValue), length - size);
  info.Places.peak = PartOf(track, peak, peak + size, orientation);
}

TSize TcxCustomProgressBarViewData::MeasureContentSize(TcxCanvas*, const Variant& value,
                                                       const TcxEditSizeProperties&) {
  TFont* font = PaintFont();
  const TRect margins = GetContentMargins();
  const TSize text = TextSizeWithFont(font, DisplayTextOfValue(value));
  return {text.cx + 3 + margins.Left + margins.Right,
          TextHeightWithFont(font, "Wg") + margins.Top + margins.Bottom};
}

// --- The view info ---

TRect TcxCustomProgressBarViewInfo::GetBlockRect() const {
  const auto* properties = static_cast<TcxCustomProgressBarProperties*>(EditProperties);
  return PartOf(Places.track, BlockCenter - kBlockSize / 2, BlockCenter + kBlockSize / 2,
                properties->Orientation());
}

void TcxCustomProgressBarViewInfo::AssignFrom(const TcxContainerViewInfo* source) {
  Inherited::AssignFrom(source);
  const auto* other = static_cast<const TcxCustomProgressBarViewInfo*>(source);
  Places = other->Places;
  Text = other->Text;
}

void TcxCustomProgressBarViewInfo::ShiftBy(int dx, int dy) {
  Inherited::ShiftBy(dx, dy);
  for (TRect* rect : {&Places.track, &Places.done, &Places.overload, &Places.peak})
    OffsetRect(*rect, dx, dy);
}

// A step that moves no pixel paints nothing.
TcxRegion TcxCustomProgressBarViewInfo::UpdateRegionFor(const TcxContainerViewInfo* source) {
  const auto* other = static_cast<const TcxCustomProgressBarViewInfo*>(source);
  if (Places != other->Places || Text != other->Text) return TcxRegion(Bounds);
  return Inherited::UpdateRegionFor(source);
}
