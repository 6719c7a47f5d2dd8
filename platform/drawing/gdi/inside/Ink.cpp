#include "Ink.h"

#include <algorithm>

#include "Bitmaps.h"

namespace {

int Wrap(int value, int size) {
  const int rest = value % size;
  return rest < 0 ? rest + size : rest;
}

constexpr int kHatchSize = 8;

bool IsHatchLine(HatchStyle hatch, int x, int y) {
  const bool falling = x == y;
  const bool rising = x + y == kHatchSize - 1;
  switch (hatch) {
    case HS_HORIZONTAL:
      return y == 3;
    case HS_VERTICAL:
      return x == 3;
    case HS_FDIAGONAL:
      return falling;
    case HS_BDIAGONAL:
      return rising;
    case HS_CROSS:
      return x == 3 || y == 3;
    case HS_DIAGCROSS:
      return falling || rising;
  }
  return false;
}

void MakeHatch(GdiBrush& brush) {
  brush.tileSize = {kHatchSize, kHatchSize};
  brush.tile.clear();
  for (int y = 0; y < kHatchSize; ++y)
    for (int x = 0; x < kHatchSize; ++x)
      brush.tile.push_back(IsHatchLine(brush.record.lbHatch, x, y));
}

HBRUSH StockBrush(const LOGBRUSH& record) {
  return SystemObject(CreateBrushIndirect(record)).ToHandle();
}

}  // namespace

HBRUSH CreateBrushIndirect(const LOGBRUSH& record) {
  auto* brush = new GdiBrush;
  brush->record = record;
  brush->SetColor(record.lbColor);
  if (record.lbStyle == BS_HATCHED) MakeHatch(*brush);
  return AddObject(brush);
}

HBRUSH CreateSolidBrush(COLORREF color) {
  return CreateBrushIndirect({BS_SOLID, color, {}});
}

HBRUSH CreateHatchBrush(HatchStyle hatch, COLORREF color) {
  return CreateBrushIndirect({BS_HATCHED, color, hatch});
}

HBRUSH CreatePatternBrush(HBITMAP handle) {
  const GdiBitmap* bitmap = FindObject(handle);
  if (!bitmap || bitmap->memory.empty()) return nullptr;
  auto* brush = new GdiBrush;
  brush->record.lbStyle = BS_PATTERN;
  brush->tileSize = {bitmap->width, bitmap->height};
  brush->twoColored = bitmap->depth == 1;
  for (std::uint32_t pixel : bitmap->memory)
    brush->tile.push_back(brush->twoColored ? pixel != 0 : pixel & 0xFFFFFF);
  return AddObject(brush);
}

bool GetObject(HGDIOBJ handle, LOGBRUSH& result) {
  const GdiBrush* brush = FindObject(HBRUSH(handle.Value()));
  if (brush) result = brush->record;
  return brush != nullptr;
}

HBRUSH WhiteBrush() {
  static const HBRUSH brush = StockBrush({BS_SOLID, 0xFFFFFF, {}});
  return brush;
}

HBRUSH BlackBrush() {
  static const HBRUSH brush = StockBrush({BS_SOLID, 0, {}});
  return brush;
}

HBRUSH HollowBrush() {
  static const HBRUSH brush = StockBrush({BS_HOLLOW, 0, {}});
  return brush;
}

Ink::Ink(const DeviceContext& dc, const GdiBrush* brush) {
  clear_ = !brush || brush->record.lbStyle == BS_HOLLOW;
  if (clear_) return;
  pixel_ = brush->pixel;
  background_ = dc.state.backColor;
  if (brush->tile.empty()) return;

  tile_ = brush->tile;
  tileSize_ = brush->tileSize;
  origin_ = dc.origin;
  if (brush->record.lbStyle == BS_HATCHED) {
    const std::uint32_t gap = dc.state.backMode == TRANSPARENT ? kGap : background_;
    for (std::uint32_t& pixel : tile_) pixel = pixel ? pixel_ : gap;
  } else if (brush->twoColored) {
    for (std::uint32_t& pixel : tile_) pixel = pixel ? background_ : dc.state.textColor;
  }
}

const std::uint32_t* Ink::TileRow(int y) const {
  return tile_.data() + std::ptrdiff_t{Wrap(y - origin_.Y, tileSize_.cy)} * tileSize_.cx;
}

// Pixels [from, to) of a row, through the operation.
void Ink::LayRow(std::uint32_t* row, int from, int to, int y, const TruthTable& operation,
                 std::uint32_t alpha) const {
  if (tile_.empty() && operation.CopiesBrush())
    return FillRun(row + from, row + to, pixel_ | alpha);
  const TruthTable combine = operation.On(alpha);
  if (tile_.empty()) {
    for (int x = from; x < to; ++x) row[x] = combine(pixel_, 0, row[x]);
    return;
  }
  const std::uint32_t* tile = TileRow(y);
  for (int x = from, i = Wrap(from - origin_.X, tileSize_.cx); x < to; ++x) {
    if (tile[i] != kGap) row[x] = combine(tile[i], 0, row[x]);
    if (++i == tileSize_.cx) i = 0;
  }
}

void Ink::Lay(const PixelBuffer& to, const TRect& area, const TruthTable& operation,
              std::uint32_t alpha) const {
  for (int y = area.Top; y < area.Bottom; ++y)
    LayRow(to.pixels + std::ptrdiff_t{y} * to.stride, area.Left, area.Right, y, operation, alpha);
}

void Ink::Write(std::uint32_t* out, int from, int to, int y) const {
  if (tile_.empty()) {
    FillRun(out, out + (to - from), pixel_);
    return;
  }
  const std::uint32_t* tile = TileRow(y);
  for (int x = from, i = Wrap(from - origin_.X, tileSize_.cx); x < to; ++x) {
    *out++ = tile[i] == kGap ? background_ : tile[i];
    if (++i == tileSize_.cx) i = 0;
  }
}
