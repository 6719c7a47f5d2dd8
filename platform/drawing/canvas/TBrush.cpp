#include "TBrush.h"

#include <map>

#include "Published.h"
#include "TBitmap.h"
#include "TCanvas.h"

namespace {

LOGBRUSH RecordOf(TBrushStyle style, COLORREF color) {
  if (style == bsSolid) return {BS_SOLID, color, {}};
  if (style == bsClear) return {BS_HOLLOW, color, {}};
  return {BS_HATCHED, color, static_cast<HatchStyle>(style - int{bsHorizontal})};
}

TBrushStyle StyleOf(const LOGBRUSH& record) {
  if (record.lbStyle == BS_HOLLOW) return bsClear;
  if (record.lbStyle == BS_HATCHED)
    return static_cast<TBrushStyle>(bsHorizontal + int{record.lbHatch});
  return bsSolid;
}

}  // namespace

std::span<const Published> TBrush::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Color).Names(kColorNames).Default(clWhite),
      PROPERTY(Style).Default(bsSolid),
  };
  return items;
}

void TBrush::Assign(TPersistent* source) {
  const auto* brush = Cast<TBrush>(source);
  if (!brush) return Inherited::Assign(source);
  if (color_ == brush->color_ && style_ == brush->style_ && bitmap_ == brush->bitmap_.Get()) return;
  DropHandle();
  bitmap_ = brush->bitmap_;
  color_ = brush->color_;
  style_ = brush->style_;
  Changed();
}

TBitmap* TBrush::Bitmap() const {
  return bitmap_.Get();
}

void TBrush::SetBitmap(TBitmap* value) {
  if (bitmap_ == value) return;
  DropHandle();
  bitmap_ = value;
  Changed();
}

void TBrush::SetColor(TColor value) {
  if (color_ == value && style_ != bsClear) return;
  DropHandle();
  color_ = value;
  if (style_ == bsClear) style_ = bsSolid;
  Changed();
}

HBRUSH TBrush::MakeHandle(COLORREF color) {
  if (bitmap_ && !bitmap_->IsEmpty()) return CreatePatternBrush(bitmap_->Handle());
  return CreateBrushIndirect(RecordOf(style_, color));
}

HBRUSH TBrush::Handle() {
  // A system colour may have changed since.
  const COLORREF color = ColorToRGB(color_);
  if (handle_ && handleColor_ != color) DropHandle();
  if (!handle_) {
    handle_ = MakeHandle(color);
    handleColor_ = color;
  }
  return HBRUSH(handle_.Value());
}

void TBrush::SetHandle(HBRUSH value) {
  LOGBRUSH record;
  if (HGDIOBJ(value) == handle_ || !GetObject(value, record)) return;
  DropHandle();
  handle_ = value;
  bitmap_ = nullptr;
  handleColor_ = record.lbColor;
  color_ = static_cast<TColor>(record.lbColor);
  style_ = StyleOf(record);
  Changed();
}

TBitmap* AllocPatternBitmap(TColor background, TColor foreground) {
  static auto* const patterns = new std::map<std::pair<COLORREF, COLORREF>, Owned<TBitmap>>;
  Owned<TBitmap>& pattern = (*patterns)[{ColorToRGB(background), ColorToRGB(foreground)}];
  if (pattern) return pattern.get();
  constexpr int kSize = 8;
  pattern = MakeOwned<TBitmap>();
  pattern->SetSize(kSize, kSize);
  for (int y = 0; y < kSize; ++y)
    for (int x = 0; x < kSize; ++x)
      pattern->Canvas()->SetPixels(x, y, (x + y) % 2 ? foreground : background);
  return pattern.get();
}
