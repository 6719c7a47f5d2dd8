#include <algorithm>
#include <cmath>

#include "ColorArithmetic.h"
#include "Gradients.h"
#include "PaintUnderControl.h"
#include "TcxBitmap.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "TcxProgressBar.h"
#include "ThemedPart.h"
#include "cxGeometry.h"

namespace {

class BarPainter {
 public:
  BarPainter(TcxCanvas* canvas, const TcxCustomProgressBarViewInfo& info)
      : canvas_(canvas),
        info_(info),
        properties_(*static_cast<TcxCustomProgressBarProperties*>(info.EditProperties)),
        isHorizontal_(properties_.Orientation() == cxorHorizontal),
        done_(info.Places.done),
        overload_(info.Places.overload) {
    // In a cell nothing moves: all of the bar is the block.
    if (properties_.Marquee() && !info.IsInplace)
      IntersectRect(done_, info.Places.track, info.GetBlockRect());
  }

  void Paint() {
    const bool isAnimated = !info_.SkinPainter && IsAnimationStyle(properties_.BarStyle());
    if (isAnimated && !info_.Transparent && !info_.IsInplace && !info_.IsNativeBar)
      PaintGlass(info_.Places.track, info_.BackgroundColor, 1, 8);
    {
      const ScopedClip clip(canvas_);
      if (IsLEDStyle(properties_.BarStyle())) ExcludeGaps();
      PaintBar();
    }
    PaintBevels();
    if (!isAnimated) canvas_->FillRectWithColor(info_.Places.peak, properties_.PeakColor());
  }

 private:
  TRect All() const {
    TRect all;
    UnionRect(all, done_, overload_);
    return all;
  }

  template <class F>
  void ForEachLED(F use) const {
    const TRect& track = info_.Places.track;
    const int size = GetLEDSize(properties_, track);
    const int length = isHorizontal_ ? track.Width() : track.Height();
    for (int from = 0; from < length; from += size)
      use(isHorizontal_
              ? TRect{track.Left + from, track.Top, track.Left + from + size - 2, track.Bottom}
              : TRect{track.Left, track.Bottom - from - size + 2, track.Right,
                      track.Bottom - from});
  }

  void ExcludeGaps() const {
    ForEachLED([this](TRect led) {
      const TRect gap = isHorizontal_ ? TRect{led.Right, led.Top, led.Right + 2, led.Bottom}
                                      : TRect{led.Left, led.Top - 2, led.Right, led.Top};
      canvas_->ExcludeRectFromClip(gap);
    });
  }

  void PaintBar() {
    if (info_.SkinPainter && !IsBitmapStyle(properties_.BarStyle())) return PaintBySkin();
    switch (properties_.BarStyle()) {
      case cxbsSolid:
      case cxbsLEDs:
        if (info_.IsNativeBar) return PaintNative();
        canvas_->FillRectWithColor(done_, properties_.BeginColor());
        return canvas_->FillRectWithColor(overload_, properties_.OverloadBeginColor());
      case cxbsGradient:
      case cxbsGradientLEDs:
        if (info_.IsNativeBar) return PaintNative();
        PaintGradient(done_, properties_.BeginColor(), properties_.EndColor());
        return PaintGradient(overload_, properties_.OverloadBeginColor(),
                             properties_.OverloadEndColor());
      case cxbsBitmap:
      case cxbsBitmapLEDs:
        return PaintImages();
      case cxbsAnimation:
      case cxbsAnimationLEDs:
        PaintGlass(All(), properties_.BeginColor(), 4, 20);
        if (!properties_.Marquee() && !info_.IsInplace && !info_.IsDesigning) PaintLight();
    }
  }

  void PaintBySkin() const {
    for (const TRect& part : {done_, overload_})
      if (!part.IsEmpty()) info_.SkinPainter->PaintProgressBarChunk(canvas_, part, !isHorizontal_);
  }

  void PaintNative() const {
    if (done_.IsEmpty()) return;
    const bool isWhole = isHorizontal_ && !IsLEDStyle(properties_.BarStyle());
    const int part = isWhole ? PP_FILL : isHorizontal_ ? PP_CHUNK : PP_CHUNKVERT;
    ThemedPart(tcProgress, part).Draw(canvas_, done_);
  }

  void PaintGradient(const TRect& rect, TColor begin, TColor end) const {
    if (rect.IsEmpty()) return;
    FillRectWithGradient(canvas_->CanvasHandle(), rect, isHorizontal_ ? begin : end,
                         isHorizontal_ ? end : begin, isHorizontal_);
  }

  void PaintImages() const {
    const TRect area = All();
    if (!properties_.HasForegroundImage() || area.IsEmpty()) return;
    const auto image = MakeOwned<TBitmap>();
    image->Assign(properties_.ForegroundImage());
    image->SetTransparent(properties_.TransparentImage());
    const ScopedClip clip(canvas_);
    canvas_->IntersectClipWithRect(area);
    // Each LED begins with the image's beginning.
    const TRect& track = info_.Places.track;
    const int led = IsLEDStyle(properties_.BarStyle()) ? GetLEDSize(properties_, track) : 0;
    const int width = led && isHorizontal_ ? led : image->Width();
    const int height = led && !isHorizontal_ ? led : image->Height();
    if (isHorizontal_) {
      for (int y = track.Top; y < track.Bottom; y += height)
        for (int x = track.Left; x < area.Right; x += width)
          canvas_->DrawGraphic(x, y, image.get());
    } else {
      for (int y = track.Bottom - height; y > area.Top - height; y -= height)
        for (int x = track.Left; x < track.Right; x += width)
          canvas_->DrawGraphic(x, y, image.get());
    }
  }

  // Dark at both ends, and a bright stripe along one edge.
  void PaintGlass(const TRect& bar, TColor color, int band, int ramp) const {
    if (bar.IsEmpty()) return;
    const int length = isHorizontal_ ? bar.Width() : bar.Height();
    const int least = 3 * (band + ramp);
    if (length < least) {
      band = band * length / least;
      ramp = ramp * length / least;
    }
    const TColor edge = DarkenColorByPercent(color, 90);
    const TColor dark = DarkenColorByPercent(color, 80);
    canvas_->FillRectWithColor(bar, color);
    const auto fill = [&](int from, int to, TColor first, TColor last) {
      if (from >= to) return;
      const TRect part = isHorizontal_ ? TRect{bar.Left + from, bar.Top, bar.Left + to, bar.Bottom}
                                       : TRect{bar.Left, bar.Top + from, bar.Right, bar.Top + to};
      FillRectWithGradient(canvas_->CanvasHandle(), part, first, last, isHorizontal_);
    };
    fill(0, band, edge, dark);
    fill(band, band + ramp, dark, color);
    fill(length - band - ramp, length - band, color, dark);
    fill(length - band, length, dark, edge);
    constexpr int kStripe = 6;
    TRect stripe = bar;
    (isHorizontal_ ? stripe.Bottom : stripe.Right) = isHorizontal_
                                                         ? std::min(bar.Top + kStripe, bar.Bottom)
                                                         : std::min(bar.Left + kStripe, bar.Right);
    FillRectWithGradient(canvas_->CanvasHandle(), stripe, LightenColorByPercent(color, 40),
                         LightenColorByPercent(color, 80), !isHorizontal_);
  }

  // Pixels become brighter towards its middle. It is wider in the bright stripe.
  void PaintLight() const {
    constexpr int kHalf = TcxCustomProgressBarViewInfo::kBlockSize / 2;
    constexpr int kCore = 5;
    TRect reach = info_.GetBlockRect();
    InflateRect(reach, isHorizontal_ ? kHalf : 0, isHorizontal_ ? 0 : kHalf);
    TRect area;
    if (!IntersectRect(area, reach, All())) return;
    const int middle = isHorizontal_ ? (reach.Left + reach.Right) / 2 - area.Left
                                     : (reach.Top + reach.Bottom) / 2 - area.Top;
    const auto pixels = MakeOwned<TcxBitmap>(area.Width(), area.Height());
    pixels->CxCanvas()->CopyRectFrom(pixels->FullRect(), canvas_->Canvas(), area);
    for (int y = 0; y < area.Height(); ++y) {
      std::uint32_t* const row = pixels->ScanLine(y);
      for (int x = 0; x < area.Width(); ++x) {
        const int distance = std::abs((isHorizontal_ ? x : y) - middle);
        const int half = (isHorizontal_ ? y : x) < 6 ? 2 * kHalf : kHalf;
        if (distance >= half) continue;
        // 60 % of the way from white in its core, all of it at its ends.
        const int kept = 60 + std::max(distance - kCore, 0) * 40 / (half - kCore);
        std::uint32_t bright = 0;
        for (const int shift : {0, 8, 16})
          bright |= (255 - (255 - (row[x] >> shift & 255)) * kept / 100) << shift;
        row[x] = bright;
      }
    }
    canvas_->CopyRectFrom(area, pixels->Canvas(), pixels->FullRect());
  }

  void PaintBevels() const {
    if (properties_.BarBevelOuter() == cxbvNone || info_.IsNativeBar || info_.SkinPainter) return;
    const auto paint = [this](const TRect& rect) {
      if (!rect.IsEmpty())
        canvas_->Draw3DEdge(rect, properties_.BarBevelOuter() == cxbvLowered, true);
    };
    if (!IsLEDStyle(properties_.BarStyle())) return paint(All());
    ForEachLED([&](const TRect& led) {
      TRect visible;
      if (IntersectRect(visible, led, All())) paint(visible);
    });
  }

  TcxCanvas* canvas_;
  const TcxCustomProgressBarViewInfo& info_;
  TcxCustomProgressBarProperties& properties_;
  const bool isHorizontal_;
  TRect done_;
  TRect overload_;
};

int BrightnessOf(COLORREF color) {
  return (GetRValue(color) * 3 + GetGValue(color) * 6 + GetBValue(color)) / 10;
}

// The colour itself where it stands out from what is there, else white or black.
TColor ReadableOn(TcxCanvas* canvas, const TRect& ground, TColor color) {
  const auto pixels = MakeOwned<TcxBitmap>(ground.Width(), ground.Height());
  pixels->CxCanvas()->CopyRectFrom(pixels->FullRect(), canvas->Canvas(), ground);
  std::int64_t sum = 0;
  for (int y = 0; y < ground.Height(); ++y) {
    const std::uint32_t* const row = pixels->ScanLine(y);
    for (int x = 0; x < ground.Width(); ++x)
      sum += (row[x] >> 16 & 255) * 3 + (row[x] >> 8 & 255) * 6 + (row[x] & 255);
  }
  const auto brightness =
      static_cast<int>(sum / 10 / (std::int64_t{ground.Width()} * ground.Height()));
  if (std::abs(brightness - BrightnessOf(ColorToRGB(color))) >= 100) return color;
  return brightness < 150 ? clWhite : clBlack;
}

}  // namespace

void TcxCustomProgressBarViewInfo::PaintBackground(TcxCanvas* canvas) {
  const auto* properties = static_cast<TcxCustomProgressBarProperties*>(EditProperties);
  if (!IsInplace && Transparent) {
    PaintParentUnderControl(Edit, canvas, Bounds);
  } else if (!IsInplace && IsNativeBar) {
    cxDrawThemeParentBackground(Edit, canvas, Bounds);
    const bool isUpright = properties->Orientation() == cxorVertical;
    ThemedPart(tcProgress, isUpright ? PP_BARVERT : PP_BAR).Draw(canvas, Bounds);
  } else {
    DrawEditBackground(canvas, Bounds, BackgroundColor);
    if (IsDying()) return;
    if (SkinPainter)
      SkinPainter->PaintProgressBarBackground(canvas, Places.track,
                                              properties->Orientation() == cxorVertical);
    // Selected cells may have the colour of the bar.
    if (IsSelected) canvas->FillRectWithColor(RectInflatedBy(Places.track, 1, 1), clWindow);
  }
  DrawProgressBar(canvas);
  DrawText(canvas);
}

void TcxCustomProgressBarViewInfo::DrawProgressBar(TcxCanvas* canvas) {
  if (Places.track.IsEmpty()) return;
  const ScopedState state(canvas);
  const ScopedClip clip(canvas);
  canvas->IntersectClipWithRect(Places.track);
  BarPainter(canvas, *this).Paint();
}

void TcxCustomProgressBarViewInfo::DrawText(TcxCanvas* canvas) {
  if (Text.empty()) return;
  const auto* properties = static_cast<TcxCustomProgressBarProperties*>(EditProperties);
  const ScopedState state(canvas);
  const ScopedClip clip(canvas);
  canvas->IntersectClipWithRect(Bounds);
  canvas->SetCanvasFont(Font);
  TSize size = canvas->MeasureTextSize(Text);
  const bool isVertical = properties->TextOrientation() == cxorVertical;
  if (isVertical) std::swap(size.cx, size.cy);
  const int left = Bounds.Left + (Bounds.Width() - size.cx) / 2;
  const int top = Bounds.Top + (Bounds.Height() - size.cy) / 2;
  const TRect textBounds{left, top, left + size.cx, top + size.cy};
  const auto paint = [&](TColor color) {
    Painter->PaintProgressBarText(canvas, {.text = Text,
                                           .textBounds = textBounds,
                                           .bar = Places.done,
                                           .color = color,
                                           .isVertical = isVertical,
                                           .isSolid = true});
  };
  if (properties->SolidTextColor()) return paint(TextColor);
  // Over the bar in a colour that can be read there.
  TRect done = Places.done;
  if (properties->Marquee() && !IsInplace) IntersectRect(done, Places.track, GetBlockRect());
  for (const TRect& part : {done, Places.overload}) {
    TRect ground;
    if (!IntersectRect(ground, part, textBounds)) continue;
    const TColor color = ReadableOn(canvas, ground, TextColor);
    const ScopedClip over(canvas);
    canvas->IntersectClipWithRect(ground);
    paint(color);
  }
  for (const TRect& part : {done, Places.overload}) canvas->ExcludeRectFromClip(part);
  paint(IsSelected ? TColor{clWindowText} : TextColor);
}
