#include "TPen.h"

#include <algorithm>

#include "Published.h"

namespace {

constexpr RasterMode kModes[] = {R2_BLACK,       R2_WHITE,      R2_NOP,         R2_NOT,
                                 R2_COPYPEN,     R2_NOTCOPYPEN, R2_MERGEPENNOT, R2_MASKPENNOT,
                                 R2_MERGENOTPEN, R2_MASKNOTPEN, R2_MERGEPEN,    R2_NOTMERGEPEN,
                                 R2_MASKPEN,     R2_NOTMASKPEN, R2_XORPEN,      R2_NOTXORPEN};

}  // namespace

RasterMode RasterModeOf(TPenMode mode) {
  return kModes[mode];
}

TPenMode PenModeOf(RasterMode mode) {
  const auto found = std::ranges::find(kModes, mode);
  // A device context that has ended has none.
  return found == std::end(kModes) ? pmCopy : static_cast<TPenMode>(found - kModes);
}

std::span<const Published> TPen::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Color).Names(kColorNames).Default(clBlack),
      PROPERTY(Mode).Default(pmCopy),
      PROPERTY(Style).Default(psSolid),
      PROPERTY(Width).Default(1),
  };
  return items;
}

void TPen::Assign(TPersistent* source) {
  const auto* pen = Cast<TPen>(source);
  if (!pen) return Inherited::Assign(source);
  if (color_ == pen->color_ && width_ == pen->width_ && mode_ == pen->mode_ &&
      style_ == pen->style_)
    return;
  DropHandle();
  color_ = pen->color_;
  width_ = pen->width_;
  mode_ = pen->mode_;
  style_ = pen->style_;
  Changed();
}

void TPen::SetWidth(int value) {
  constexpr int kWidest = 30000;  // as far as coordinates reach
  if (value >= 0) Change(width_, std::min(value, kWidest));
}

HPEN TPen::Handle() {
  // A system colour may have changed since.
  const COLORREF color = ColorToRGB(color_);
  if (handle_ && handleColor_ != color) DropHandle();
  if (!handle_) {
    handle_ = CreatePenIndirect({static_cast<PenStyle>(style_), width_, color});
    handleColor_ = color;
  }
  return HPEN(handle_.Value());
}

void TPen::SetHandle(HPEN value) {
  LOGPEN record;
  if (HGDIOBJ(value) == handle_ || !GetObject(value, record)) return;
  DropHandle();
  handle_ = value;
  handleColor_ = record.lopnColor;
  color_ = static_cast<TColor>(record.lopnColor);
  width_ = record.lopnWidth;
  style_ = static_cast<TPenStyle>(record.lopnStyle);
  Changed();
}
