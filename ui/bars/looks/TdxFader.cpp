#include "TdxFader.h"

#include <algorithm>
#include <cmath>

#include "Blits.h"
#include "Living.h"
#include "ObjectLink.h"
#include "SystemMetrics.h"
#include "TcxTimer.h"

// One running fade.
class TdxFadingElement : public TObject, public virtual IdxFadingElementData {
  CLASS(TdxFadingElement, TObject)
 public:
  void Create() override {}
  void Create(TObject* object, IdxFadingObject* element, FadingImages images, bool in) {
    object_ = object;
    element_ = element;
    const FadingImages usual;
    images_ = std::move(images);
    Limit(images_.fadeInFrames, images_.fadeInDelay, usual.fadeInFrames, usual.fadeInDelay);
    Limit(images_.fadeOutFrames, images_.fadeOutDelay, usual.fadeOutFrames, usual.fadeOutDelay);
    in_ = in;
    frame_ = MakeOwned<TcxBitmap32>(images_.normal->Width(), images_.normal->Height());
    Blend(in ? 0 : 255);
  }

  bool IsOf(const TObject* object) const { return object_ == object; }
  // Nil when it has gone without a word.
  IdxFadingObject* Element() const { return object_ ? element_ : nullptr; }

  void Turn(bool in) {
    if (in == in_) return;
    const double done = static_cast<double>(stage_) / (Frames() + 1);
    in_ = in;
    stage_ = static_cast<int>(std::nearbyint((1 - done) * Frames()));
    ticks_ = 0;
  }

  enum class Step : std::uint8_t { Waits, Shows, Ends };
  Step Tick() {
    const int delay = in_ ? images_.fadeInDelay : images_.fadeOutDelay;
    ticks_ = (ticks_ + 1) % std::max(delay / kTick, 1);
    if (ticks_ != 0) return Step::Waits;
    if (stage_ >= Frames()) return Step::Ends;
    ++stage_;
    const int share = 256 / Frames() * stage_;
    Blend(in_ ? std::min(share, 255) : std::max(255 - share, 0));
    return Step::Shows;
  }

  bool DrawFadingFrame(HDC dc, const TRect& rect) override {
    if (!frame_) return false;
    const auto pixels = frame_->Pixels();
    const auto width = static_cast<std::size_t>(frame_->Width());
    return BlendRows(dc, Bounds(rect.Left, rect.Top, frame_->Width(), frame_->Height()), 255,
                     [&](int y) { return pixels.data() + static_cast<std::size_t>(y) * width; });
  }

  static constexpr int kTick = 10;

 private:
  static void Limit(int& frames, int& delay, int usualFrames, int usualDelay) {
    constexpr int kMostFrames = 32;
    constexpr int kLongest = 300;
    frames = frames <= 0 ? usualFrames : std::min(frames, kMostFrames);
    delay = delay < kTick ? usualDelay : std::min(delay, kLongest);
  }
  int Frames() const { return in_ ? images_.fadeInFrames : images_.fadeOutFrames; }

  // The hot picture over the normal one; both have their colours multiplied by alpha.
  void Blend(int share) {
    const auto frame = frame_->Pixels();
    const auto normal = images_.normal->Pixels();
    const auto hot = images_.hot->Pixels();
    const std::size_t count = std::min({frame.size(), normal.size(), hot.size()});
    for (std::size_t i = 0; i < count; ++i) {
      const std::uint32_t rest = 255 - (hot[i] >> 24) * static_cast<std::uint32_t>(share) / 255;
      std::uint32_t pixel = 0;
      for (int shift = 0; shift < 32; shift += 8) {
        const std::uint32_t above = (hot[i] >> shift & 255) * static_cast<std::uint32_t>(share);
        const std::uint32_t below = (normal[i] >> shift & 255) * rest;
        pixel |= std::min((above + below + 127) / 255, 255u) << shift;
      }
      frame[i] = pixel;
    }
  }

  ObjectLink<TObject> object_;
  IdxFadingObject* element_ = nullptr;
  FadingImages images_;
  Owned<TcxBitmap32> frame_;
  int stage_ = 0;
  int ticks_ = 0;
  bool in_ = true;
};

void TdxFader::Create() {
  timer_ = NewWaitingTimer(TNotifyEvent::Of<&TdxFader::Tick>(this), TdxFadingElement::kTick);
}

void TdxFader::Destroy() {
  Clear();
  Free(timer_);
}

bool TdxFader::CanFadeNow() const {
  return SystemParametersInfo(SPI_GETMENUANIMATION);
}

void TdxFader::Fade(TObject* object, bool in) {
  auto* element = Supports<IdxFadingObject>(object);
  if (!element || !CanFadeNow() || !element->CanFade()) return;
  for (TdxFadingElement* running : elements_)
    if (running->IsOf(object)) return running->Turn(in);
  FadingImages images;
  element->GetFadingImages(images);
  if (!images.normal || !images.hot || images.normal->Width() == 0 || images.hot->Width() == 0)
    return;
  auto* fade = New<TdxFadingElement>(object, element, std::move(images), in);
  elements_.push_back(fade);
  element->SetFadingElementData(fade);
  constexpr std::size_t kMost = 10;
  if (elements_.size() > kMost) Remove(elements_.front(), true);
  timer_->SetEnabled(true);
  element->FadingInvalidate();
}

void TdxFader::Remove(TdxFadingElement* element, bool repaint) {
  std::erase(elements_, element);
  IdxFadingObject* owner = element->Element();
  if (owner) owner->ClearFadingElementData();
  Free(element);
  if (elements_.empty()) timer_->SetEnabled(false);
  if (repaint && owner) owner->FadingInvalidate();
}

void TdxFader::RemoveObject(TObject* object) {
  for (TdxFadingElement* element : elements_)
    if (element->IsOf(object)) return Remove(element, false);
}

void TdxFader::Clear() {
  while (!elements_.empty()) Remove(elements_.back(), false);
}

void TdxFader::Tick(TObject*) {
  for (TdxFadingElement* element : Living(elements_)) {
    if (!element->Element()) {
      Remove(element, false);
      continue;
    }
    switch (element->Tick()) {
      case TdxFadingElement::Step::Waits:
        break;
      case TdxFadingElement::Step::Shows:
        element->Element()->FadingInvalidate();
        break;
      case TdxFadingElement::Step::Ends:
        Remove(element, true);
    }
  }
}

namespace {
TdxFader* fader;
}

TdxFader* GlobalFader() {
  return fader;
}
void StartFading() {
  fader = New<TdxFader>();
}
void StopFading() {
  Free(fader);
}
