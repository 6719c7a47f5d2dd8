#pragma once

#include "Brushes.h"
#include "DeviceContext.h"
#include "Pens.h"
#include "RasterOperations.h"

// Inside of the drawing layer: brushes and pens, and how they colour pixels.

struct GdiBrush final : GdiObject {
  LOGBRUSH record;
  std::uint32_t pixel = 0;
  // A picture that repeats, when there is one: the hatch's lines or the pattern's pixels.
  std::vector<std::uint32_t> tile;
  TSize tileSize;
  bool twoColored = false;  // the tile holds 0 and 1, coloured when it is used

  void SetColor(COLORREF color) {
    record.lbColor = color & 0xFFFFFF;
    pixel = ToPixel(color);
  }
};

struct GdiPen final : GdiObject {
  LOGPEN record;
  PenCap cap = PS_ENDCAP_ROUND;
  PenJoin join = PS_JOIN_ROUND;
  bool geometric = false;

  bool IsThin() const { return record.lopnWidth <= 1 && !geometric; }
};

// Marks an object as the system's own: nobody deletes it.
template <class T>
ObjectRef<T> SystemObject(Handle<T> handle) {
  T* object = FindObject(handle);
  object->system = true;
  return ObjectRef<T>(object);
}

// What a brush gives on a certain context, ready to be laid on rows of its target.
class Ink {
 public:
  explicit Ink(std::uint32_t pixel) : pixel_(pixel) {}
  Ink(const DeviceContext& dc, const GdiBrush* brush);

  bool IsClear() const { return clear_; }
  // With the target's InkAlpha().
  void Lay(const PixelBuffer& to, const TRect& area, const TruthTable& operation,
           std::uint32_t alpha) const;
  // The brush's own pixels for a blit; gaps come out in the background colour.
  void Write(std::uint32_t* out, int from, int to, int y) const;

 private:
  static constexpr std::uint32_t kGap = 0xFF000000;
  void LayRow(std::uint32_t* row, int from, int to, int y, const TruthTable& operation,
              std::uint32_t alpha) const;
  const std::uint32_t* TileRow(int y) const;

  std::uint32_t pixel_ = 0;
  std::vector<std::uint32_t> tile_;
  TSize tileSize_;
  TPoint origin_;
  std::uint32_t background_ = 0;
  bool clear_ = false;
};
