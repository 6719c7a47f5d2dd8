#include "TextLine.h"

#include <cairo.h>

#include <cmath>
#include <cstring>
#include <numbers>

#include "DrawScope.h"
#include "PathRecorder.h"

namespace {

// Does with four pixels what MixPixel does with one, for colours without alpha.
void MixFour(std::uint32_t* pixels, const std::uint32_t* shares, std::uint32_t color) {
  using Bytes = std::uint8_t __attribute__((vector_size(16)));
  using Shorts = std::uint16_t __attribute__((vector_size(16)));
  using Pixels = std::uint32_t __attribute__((vector_size(16)));
  const auto firstTwo = [](Bytes b) {
    return Shorts(__builtin_shufflevector(b, Bytes{}, 0, 16, 1, 17, 2, 18, 3, 19, 4, 20, 5, 21, 6,
                                          22, 7, 23));
  };
  const auto lastTwo = [](Bytes b) {
    return Shorts(__builtin_shufflevector(b, Bytes{}, 8, 24, 9, 25, 10, 26, 11, 27, 12, 28, 13, 29,
                                          14, 30, 15, 31));
  };
  const auto mix = [](Shorts old, Shorts ink, Shorts share) {
    share += share >> 7;  // 0 to 256
    return Bytes(((old << 8) + (ink - old) * share) >> 8);
  };
  Bytes old;
  Bytes share;
  std::memcpy(&old, pixels, sizeof old);
  std::memcpy(&share, shares, sizeof share);
  const auto ink = Bytes(Pixels{color, color, color, color});
  const Bytes first = mix(firstTwo(old), firstTwo(ink), firstTwo(share));
  const Bytes last = mix(lastTwo(old), lastTwo(ink), lastTwo(share));
  old = __builtin_shufflevector(first, last, 0, 2, 4, 6, 8, 10, 12, 14, 16, 18, 20, 22, 24, 26, 28,
                                30);
  std::memcpy(pixels, &old, sizeof old);
}

void DrawMask(const PixelBuffer& to, const TRect& clip, const GlyphMask& mask, int x, int y,
              std::uint32_t color) {
  x += mask.left;
  y += mask.top;
  const int left = std::max(clip.Left - x, 0);
  const int right = std::min(clip.Right - x, mask.width);
  const int top = std::max(clip.Top - y, 0);
  const int bottom = std::min(clip.Bottom - y, mask.height);
  for (int row = top; row < bottom; ++row) {
    const std::uint32_t* shares = mask.shares.data() + std::ptrdiff_t{row} * mask.width;
    std::uint32_t* pixels = to.pixels + std::ptrdiff_t{y + row} * to.stride + x;
    int i = left;
    if (color >> 24 == 0)
      for (; i + 4 <= right; i += 4) MixFour(pixels + i, shares + i, color);
    for (; i < right; ++i) {
      if (shares[i]) pixels[i] = MixPixel(pixels[i], color, shares[i] & 0xFF);
    }
  }
}

TRect UnderlineOf(const FontFace& face, int x, int y, int width) {
  return Bounds(x, y + face.UnderlineTop(), width, face.LineThickness());
}

TRect StrikeOutOf(const FontFace& face, int x, int y, int width) {
  return Bounds(x, y + face.StrikeOutTop(), width, face.LineThickness());
}

void FillArea(const PixelBuffer& to, const TRect& clip, const TRect& rect, std::uint32_t pixel) {
  TRect area;
  if (!IntersectRect(area, rect, clip)) return;
  for (int y = area.Top; y < area.Bottom; ++y) {
    std::uint32_t* row = to.pixels + std::ptrdiff_t{y} * to.stride;
    FillRun(row + area.Left, row + area.Right, pixel);
  }
}

// The usual case: the text lies level.
template <class Char>
void DrawLevel(DeviceContext& dc, TPoint at, const TRect* clip, std::basic_string_view<Char> text) {
  const DeviceContext::State& state = dc.state;
  FontFace& face = state.font->Face();
  const std::uint32_t ink = dc.TextInk();
  const int width = LineWidth(dc, text);
  // Letters may reach out of their box.
  TRect area{at.X - face.EmSize(), at.Y, at.X + width + face.EmSize(), at.Y + face.Height()};
  if (clip && !IntersectRect(area, area, dc.ToTarget(*clip))) return;
  PaintArea(dc, area, [&](const PixelBuffer& to, const TRect& part) {
    if (state.backMode == OPAQUE)
      FillArea(to, part, Bounds(at.X, at.Y, width, face.Height()), dc.BackInk());
    TextPen pen(dc);
    int x = at.X;
    for (Char c : text) {
      DrawMask(to, part, face.Glyph(c), x, at.Y, ink);
      x += pen.Advance(c);
    }
    const LOGFONT& font = state.font->record;
    if (font.lfUnderline) FillArea(to, part, UnderlineOf(face, at.X, at.Y, width), ink);
    if (font.lfStrikeOut) FillArea(to, part, StrikeOutOf(face, at.X, at.Y, width), ink);
  });
}

// Turned counter-clockwise by quarters around its origin.
GlyphMask Turned(const GlyphMask& mask, int quarters) {
  if (quarters == 0) return mask;
  GlyphMask turned;
  turned.width = mask.height;
  turned.height = mask.width;
  turned.left = mask.top;
  turned.top = -mask.left - mask.width;
  turned.coverage.resize(mask.coverage.size());
  for (int y = 0; y < mask.height; ++y)
    for (int x = 0; x < mask.width; ++x)
      turned.coverage[static_cast<std::size_t>((mask.width - 1 - x) * turned.width + y)] =
          mask.coverage[static_cast<std::size_t>(y * mask.width + x)];
  return Turned(turned, quarters - 1);
}

TRect TurnedRect(const TRect& r, int quarters) {
  return quarters == 0 ? r : TurnedRect({r.Top, -r.Right, r.Bottom, -r.Left}, quarters - 1);
}

template <class Char>
void DrawQuarters(DeviceContext& dc, TPoint reference, TPoint offset, int quarters,
                  const TRect* clip, std::basic_string_view<Char> text) {
  // As crisp as level text.
  GlyphMask mask = LineMask(dc, text);
  mask.left += offset.X;
  mask.top += offset.Y;
  const TRect cell = TurnedRect(
      Bounds(offset.X, offset.Y, mask.width - 2 * dc.state.font->Face().EmSize(), mask.height),
      quarters);
  mask = Turned(mask, quarters);
  mask.FindShares();
  TRect area = Bounds(reference.X + mask.left, reference.Y + mask.top, mask.width, mask.height);
  if (clip && !IntersectRect(area, area, dc.ToTarget(*clip))) return;
  PaintArea(dc, area, [&](const PixelBuffer& to, const TRect& part) {
    if (dc.state.backMode == OPAQUE)
      FillArea(to, part,
               Bounds(reference.X + cell.Left, reference.Y + cell.Top, cell.Width(), cell.Height()),
               dc.BackInk());
    DrawMask(to, part, mask, reference.X, reference.Y, dc.TextInk());
  });
}

void SetTurn(cairo_t* cairo, TPoint reference, TPoint offset, int tenths) {
  cairo_translate(cairo, reference.X, reference.Y);
  cairo_rotate(cairo, -tenths * std::numbers::pi / 1800);
  cairo_translate(cairo, offset.X, offset.Y);
}

template <class Char>
void DrawSlanting(DeviceContext& dc, TPoint reference, TPoint offset, int tenths, const TRect* clip,
                  std::basic_string_view<Char> text) {
  const int width = LineWidth(dc, text);
  const int height = dc.state.font->Face().Height();
  const int reach = width + std::abs(offset.X) + std::abs(offset.Y) + 2 * height;
  TRect area{reference.X - reach, reference.Y - reach, reference.X + reach, reference.Y + reach};
  if (clip && !IntersectRect(area, area, dc.ToTarget(*clip))) return;
  DrawScope scope(dc);
  if (dc.state.backMode == OPAQUE)
    scope.Shade(area, dc.state.backColor, [&](cairo_t* cairo) {
      SetTurn(cairo, reference, offset, tenths);
      cairo_rectangle(cairo, 0, 0, width, height);
      cairo_fill(cairo);
    });
  scope.Shade(area, dc.state.textColor, [&](cairo_t* cairo) {
    SetTurn(cairo, reference, offset, tenths);
    AddOutlines(cairo, dc, text);
    cairo_fill(cairo);
  });
}

}  // namespace

template <class Char>
GlyphMask LineMask(DeviceContext& dc, std::basic_string_view<Char> text) {
  FontFace& face = dc.state.font->Face();
  const int overhang = face.EmSize();
  GlyphMask line;
  line.left = -overhang;
  const int width = LineWidth(dc, text);
  line.width = width + 2 * overhang;
  line.height = face.Height();
  line.coverage.resize(static_cast<std::size_t>(line.width) *
                       static_cast<std::size_t>(line.height));
  const auto put = [&](int x, int y, std::uint8_t value) {
    if (x < 0 || x >= line.width || y < 0 || y >= line.height) return;
    std::uint8_t& old = line.coverage[static_cast<std::size_t>(y * line.width + x)];
    old = std::max(old, value);
  };
  TextPen pen(dc);
  int at = overhang;
  for (Char c : text) {
    const GlyphMask& glyph = face.Glyph(c);
    for (int y = 0; y < glyph.height; ++y)
      for (int x = 0; x < glyph.width; ++x)
        put(at + glyph.left + x, glyph.top + y,
            glyph.coverage[static_cast<std::size_t>(y * glyph.width + x)]);
    at += pen.Advance(c);
  }
  const auto rule = [&](const TRect& r) {
    for (int y = r.Top; y < r.Bottom; ++y)
      for (int x = r.Left; x < r.Right; ++x) put(x, y, 255);
  };
  if (dc.state.font->record.lfUnderline) rule(UnderlineOf(face, overhang, 0, width));
  if (dc.state.font->record.lfStrikeOut) rule(StrikeOutOf(face, overhang, 0, width));
  return line;
}

template <class Char>
void AddOutlines(cairo_t* cairo, const DeviceContext& dc, std::basic_string_view<Char> text) {
  FontFace& face = dc.state.font->Face();
  if (!face.CairoFace()) return;
  cairo_set_font_face(cairo, face.CairoFace());
  cairo_matrix_t size;
  cairo_matrix_init(&size, face.EmSize(), 0, face.IsSlanted() ? -0.21 * face.EmSize() : 0,
                    face.EmSize(), 0, 0);
  cairo_set_font_matrix(cairo, &size);
  cairo_font_options_t* options = cairo_font_options_create();
  cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_NONE);
  cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
  cairo_set_font_options(cairo, options);
  cairo_font_options_destroy(options);
  TextPen pen(dc);
  double x = 0;
  for (Char c : text) {
    const cairo_glyph_t glyph{face.GlyphIndex(FontFace::ToWideChar(c)), x,
                              static_cast<double>(face.Ascent())};
    if (glyph.index) cairo_glyph_path(cairo, &glyph, 1);
    x += pen.Advance(c);
  }
  const auto line = [cairo](const TRect& r) {
    cairo_rectangle(cairo, r.Left, r.Top, r.Width(), r.Height());
  };
  const auto width = static_cast<int>(x);
  if (dc.state.font->record.lfUnderline) line(UnderlineOf(face, 0, 0, width));
  if (dc.state.font->record.lfStrikeOut) line(StrikeOutOf(face, 0, 0, width));
}

template <class Char>
void DrawLine(DeviceContext& dc, TPoint reference, TPoint offset, const TRect* clip,
              std::basic_string_view<Char> text) {
  reference = Moved(reference, dc.Shift());
  const int tenths = (dc.state.font->record.lfEscapement % 3600 + 3600) % 3600;
  if (dc.path) {
    dc.path->Add([&](cairo_t* cairo) {
      cairo_save(cairo);
      cairo_translate(cairo, -0.5, -0.5);
      SetTurn(cairo, reference, offset, tenths);
      AddOutlines(cairo, dc, text);
      cairo_restore(cairo);
    });
    return;
  }
  if (tenths == 0) return DrawLevel(dc, reference + offset, clip, text);
  if (tenths % 900 == 0) return DrawQuarters(dc, reference, offset, tenths / 900, clip, text);

  DrawSlanting(dc, reference, offset, tenths, clip, text);
}

template void DrawLine(DeviceContext&, TPoint, TPoint, const TRect*, std::string_view);
template void DrawLine(DeviceContext&, TPoint, TPoint, const TRect*, std::u16string_view);
template GlyphMask LineMask(DeviceContext&, std::u16string_view);
template void AddOutlines(cairo_t*, const DeviceContext&, std::u16string_view);
