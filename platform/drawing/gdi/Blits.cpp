#include "Blits.h"

#include <cstring>

#include "CairoOnDC.h"
#include "Ink.h"
#include "PixelArea.h"
#include "Premultiply.h"

namespace {

constexpr std::int64_t kMostBlended = std::int64_t{1} << 26;

int DepthOf(const DeviceContext& dc) {
  return dc.state.bitmap ? dc.state.bitmap->depth : 32;
}

// The source as it looks on the destination, when they differ in what they can hold.
class Conversion {
 public:
  Conversion(const DeviceContext& from, const DeviceContext& to, const TruthTable& operation)
      : alpha_(operation.CopiesSource() ? to.InkAlpha() : 0) {
    const bool twoColored = DepthOf(from) == 1;
    if (twoColored == (DepthOf(to) == 1)) {
      // Alpha counts only where it is kept, and on a picture only that of another one.
      if (to.Target()->KeepsAlpha() && (!from.Target()->KeepsAlpha() || from.InkAlpha() < alpha_))
        kind_ = DropAlpha;
    } else if (!twoColored) {
      kind_ = MatchWhite;
      white_ = from.state.backColor;
    } else if (alpha_ || to.state.textColor != 0 || to.state.backColor != 0xFFFFFF) {
      kind_ = Colorize;
      black_ = to.state.textColor;
      white_ = to.state.backColor;
    }
  }
  bool IsPlain() const { return kind_ == Plain; }
  std::uint32_t operator()(std::uint32_t pixel) const {
    pixel &= 0xFFFFFF;
    if (kind_ == MatchWhite) return pixel == white_ ? 0xFFFFFF : 0;
    if (kind_ == Colorize) pixel = pixel ? white_ : black_;
    return pixel | alpha_;
  }

 private:
  enum { Plain, DropAlpha, MatchWhite, Colorize } kind_ = Plain;
  std::uint32_t black_ = 0;
  std::uint32_t white_ = 0xFFFFFF;
  std::uint32_t alpha_;
};

// An operation that lays source pixels, whose first belongs to `at`, on a context.
void LayPixels(DeviceContext& dc, const PixelArea& source, TPoint at, const TruthTable& operation,
               bool upwards) {
  const TruthTable combine = operation.On(dc.InkAlpha());
  const Ink brush(dc, operation.UsesBrush() ? dc.state.brush.Get() : nullptr);
  std::vector<std::uint32_t> inks(operation.UsesBrush() ? static_cast<std::size_t>(source.Width())
                                                        : 0);
  PaintArea(dc, Bounds(at.X, at.Y, source.Width(), source.Height()),
            [&](const PixelBuffer& to, const TRect& part) {
              const int width = part.Width();
              for (int i = 0; i < part.Height(); ++i) {
                const int y = upwards ? part.Bottom - 1 - i : part.Top + i;
                std::uint32_t* row = to.pixels + std::ptrdiff_t{y} * to.stride + part.Left;
                const std::uint32_t* from = source.Row(y - at.Y) + (part.Left - at.X);
                if (operation.CopiesSource()) {
                  std::memmove(row, from, static_cast<std::size_t>(width) * 4);
                } else if (operation.UsesBrush()) {
                  brush.Write(inks.data(), part.Left, part.Right, y);
                  for (int x = 0; x < width; ++x)
                    row[x] = combine(inks[static_cast<std::size_t>(x)], from[x], row[x]);
                } else {
                  for (int x = 0; x < width; ++x) row[x] = combine(0, from[x], row[x]);
                }
              }
            });
}

template <class Convert>
PixelArea CopyOf(const PixelArea& area, Convert convert) {
  PixelArea copy(area.Width(), area.Height());
  for (int y = 0; y < area.Height(); ++y) {
    const std::uint32_t* from = area.Row(y);
    std::uint32_t* to = copy.Row(y);
    for (int x = 0; x < area.Width(); ++x) to[x] = convert(from[x]);
  }
  return copy;
}

// A rectangle of a picture; what lies outside of the picture is 0.
PixelArea ReadArea(const PixelBuffer& buffer, const TRect& rect) {
  TRect inside;
  IntersectRect(inside, rect, {0, 0, buffer.width, buffer.height});
  if (inside == rect) return PixelArea(buffer, rect);
  PixelArea padded(rect.Width(), rect.Height());
  for (int y = inside.Top; y < inside.Bottom; ++y)
    std::memcpy(padded.Row(y - rect.Top) + (inside.Left - rect.Left),
                buffer.pixels + std::ptrdiff_t{y} * buffer.stride + inside.Left,
                static_cast<std::size_t>(inside.Width()) * 4);
  return padded;
}

bool IsReasonable(const TRect& r) {
  return std::int64_t{r.Width()} * r.Height() <= kMostBlended;
}

// The part of `to` that can be seen, in coordinates of `to`.
TRect VisiblePart(DeviceContext& dc, const TRect& to) {
  TRect part;
  IntersectRect(part, to, dc.Limits(dc.Target()->Pixels()));
  if (!part.IsEmpty()) OffsetRect(part, -to.Left, -to.Top);
  return part;
}

void BlendRow(std::uint32_t* to, const std::uint32_t* from, int width, std::uint32_t alpha) {
  std::uint32_t common = alpha << 24;
  for (int x = 0; x < width; ++x) common &= from[x];
  if (common >> 24 == 255) {
    std::memcpy(to, from, static_cast<std::size_t>(width) * 4);
    return;
  }
  for (int x = 0; x < width; ++x) {
    const std::uint32_t pixel = alpha == 255 ? from[x] : Faded(from[x], alpha);
    to[x] = pixel + Faded(to[x], 255 - (pixel >> 24));
  }
}

}  // namespace

bool PatBlt(HDC handle, int x, int y, int width, int height, std::uint32_t operation) {
  DeviceContext* dc = FindDC(handle);
  if (!dc || !dc->Target()) return false;
  const TruthTable combine = TruthTable::OfBlit(operation);
  const Ink brush(*dc, combine.UsesBrush() ? dc->state.brush.Get() : nullptr);
  if (combine.UsesBrush() && brush.IsClear()) return true;
  PaintArea(*dc, dc->ToTarget(Bounds(x, y, width, height)),
            [&](const PixelBuffer& to, const TRect& part) {
              brush.Lay(to, part, combine, dc->InkAlpha());
            });
  return true;
}

bool BitBlt(HDC destination, int x, int y, int width, int height, HDC sourceHandle, int sourceX,
            int sourceY, std::uint32_t operation) {
  const TruthTable combine = TruthTable::OfBlit(operation);
  if (!combine.UsesSource()) return PatBlt(destination, x, y, width, height, operation);
  DeviceContext* dc = FindDC(destination);
  DeviceContext* from = FindDC(sourceHandle);
  if (!dc || !from || !dc->Target() || !from->Target()) return false;

  TRect area = dc->ToTarget(Bounds(x, y, width, height));
  const PixelBuffer buffer = from->Target()->Pixels();
  const TPoint shift = from->Shift();
  // From a target's pixel to the one that it is read from.
  const TPoint by{sourceX + shift.X - area.Left, sourceY + shift.Y - area.Top};
  const PixelBuffer target = dc->Target()->Pixels();
  if (!IntersectRect(area, area, dc->Limits(target)) ||
      !IntersectRect(area, area, Bounds(-by.X, -by.Y, buffer.width, buffer.height)))
    return true;
  TRect read = area;
  OffsetRect(read, by);

  const PixelArea source(buffer, read);
  const Conversion convert(*from, *dc, combine);
  const TPoint at{area.Left, area.Top};
  const bool shared = target.pixels == buffer.pixels;
  const bool movesInPlace = shared && combine.CopiesSource() && dc->Visible(target).Count() == 1;
  if (!convert.IsPlain())
    LayPixels(*dc, CopyOf(source, convert), at, combine, false);
  else if (shared && !movesInPlace)
    LayPixels(*dc, CopyOf(source, [](std::uint32_t pixel) { return pixel; }), at, combine, false);
  else
    LayPixels(*dc, source, at, combine, shared && by.Y < 0);
  return true;
}

bool StretchBlt(HDC destination, int x, int y, int width, int height, HDC sourceHandle, int sourceX,
                int sourceY, int sourceWidth, int sourceHeight, std::uint32_t operation) {
  if (width == sourceWidth && height == sourceHeight && width > 0 && height > 0)
    return BitBlt(destination, x, y, width, height, sourceHandle, sourceX, sourceY, operation);
  const TruthTable combine = TruthTable::OfBlit(operation);
  DeviceContext* dc = FindDC(destination);
  DeviceContext* from = FindDC(sourceHandle);
  if (!dc || !from || !dc->Target() || !from->Target()) return false;
  const auto span = [](int start, int size) {
    return size < 0 ? std::pair(start + size, -size) : std::pair(start, size);
  };
  const auto [left, columns] = span(x, width);
  const auto [top, rows] = span(y, height);
  const auto [fromLeft, fromColumns] = span(sourceX, sourceWidth);
  const auto [fromTop, fromRows] = span(sourceY, sourceHeight);
  const TRect to = dc->ToTarget(Bounds(left, top, columns, rows));
  const TRect read = from->ToTarget(Bounds(fromLeft, fromTop, fromColumns, fromRows));
  if (to.IsEmpty() || read.IsEmpty()) return true;
  if (!IsReasonable(read)) return false;
  const TRect part = VisiblePart(*dc, to);
  if (part.IsEmpty()) return true;

  const bool smooth = dc->state.stretchMode == HALFTONE;
  const PixelArea scaled =
      Stretch(ReadArea(from->Target()->Pixels(), read), to.Width(), to.Height(),
              (width < 0) != (sourceWidth < 0), (height < 0) != (sourceHeight < 0), smooth, part);
  const TPoint at{to.Left + part.Left, to.Top + part.Top};
  const Conversion convert(*from, *dc, combine);
  if (convert.IsPlain())
    LayPixels(*dc, scaled, at, combine, false);
  else
    LayPixels(*dc, CopyOf(scaled, convert), at, combine, false);
  return true;
}

bool AlphaBlend(HDC destination, const TRect& to, HDC sourceHandle, const TRect& from,
                std::uint8_t constantAlpha) {
  DeviceContext* dc = FindDC(destination);
  DeviceContext* source = FindDC(sourceHandle);
  if (!dc || !source || !dc->Target() || !source->Target()) return false;
  if (to.IsEmpty() || from.IsEmpty()) return true;
  const TRect area = dc->ToTarget(to);
  const TRect read = source->ToTarget(from);
  const TRect part = VisiblePart(*dc, area);
  if (!IsReasonable(read)) return false;
  if (part.IsEmpty()) return true;

  const PixelBuffer buffer = source->Target()->Pixels();
  PixelArea pixels = ReadArea(buffer, read);
  TPoint at{to.Left, to.Top};
  if (area.Width() != read.Width() || area.Height() != read.Height()) {
    pixels = Stretch(pixels, area.Width(), area.Height(), false, false,
                     dc->state.stretchMode == HALFTONE, part);
    at = {to.Left + part.Left, to.Top + part.Top};
  } else if (buffer.pixels == dc->Target()->Pixels().pixels) {
    pixels = CopyOf(pixels, [](std::uint32_t pixel) { return pixel; });
  }
  const bool opaque = !source->Target()->KeepsAlpha();
  cairo_surface_t* surface =
      cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(pixels.Row(0)),
                                          opaque ? CAIRO_FORMAT_RGB24 : CAIRO_FORMAT_ARGB32,
                                          pixels.Width(), pixels.Height(), pixels.Stride() * 4);
  {
    const CairoOnDC cairo(destination, to);
    cairo_set_source_surface(cairo, surface, at.X, at.Y);
    cairo_pattern_set_filter(cairo_get_source(cairo), CAIRO_FILTER_NEAREST);
    cairo_paint_with_alpha(cairo, constantAlpha / 255.0);
  }
  cairo_surface_destroy(surface);
  return true;
}

bool BlendRows(HDC handle, const TRect& rect, std::uint8_t constantAlpha,
               const std::function<const std::uint32_t*(int y)>& row) {
  DeviceContext* dc = FindDC(handle);
  if (!dc || !dc->Target()) return false;
  const TRect area = dc->ToTarget(rect);
  PaintArea(*dc, area, [&](const PixelBuffer& to, const TRect& part) {
    for (int y = part.Top; y < part.Bottom; ++y)
      BlendRow(to.pixels + std::ptrdiff_t{y} * to.stride + part.Left,
               row(y - area.Top) + (part.Left - area.Left), part.Width(), constantAlpha);
  });
  return true;
}
