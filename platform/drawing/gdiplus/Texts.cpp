#include <algorithm>
#include <cmath>

#include "Drawing.h"
#include "Fonts.h"
#include "GpBrush.h"
#include "GpPen.h"
#include "Text.h"
#include "TextLine.h"
#include "TextOutput.h"

struct GpFontFamily {
  std::string name;  // empty: the system's own
};

struct GpFont {
  GpFontFamily family;
  float size = 0;  // points
  int style = 0;
};

namespace {

constexpr int kNameRoom = 32;

// A context that measures and shapes in one font.
class FontDC {
 public:
  FontDC(const GpFontFamily& family, double pixels, int style) : dc_(CreateCompatibleDC(nullptr)) {
    LOGFONT record;
    record.lfHeight = -std::max(int(std::lround(std::clamp(pixels, 1.0, 2000.0))), 1);
    record.lfWeight = style & gpFontBold ? FW_BOLD : FW_NORMAL;
    record.lfItalic = style & gpFontItalic;
    record.lfUnderline = style & gpFontUnderline;
    record.lfStrikeOut = style & gpFontStrikeOut;
    record.lfFaceName = family.name;
    font_ = CreateFontIndirect(record);
    SelectObject(dc_, font_);
  }
  ~FontDC() {
    DeleteDC(dc_);
    DeleteObject(font_);
  }
  FontDC(const FontDC&) = delete;
  FontDC& operator=(const FontDC&) = delete;

  operator HDC() const { return dc_; }
  operator DeviceContext&() const { return *FindDC(dc_); }

 private:
  HDC dc_;
  HFONT font_;
};

void AddText(Figure& figure, const FontDC& dc, double x, double y, std::u16string_view text) {
  cairo_t* path = figure.Path();
  cairo_save(path);
  cairo_translate(path, x, y);
  AddOutlines(path, dc, text);
  cairo_restore(path);
}

// Letters on whole pixels, as the device contexts draw them, but in the brush's colours.
void DrawLevel(GpGraphics& graphics, GpBrush& brush, const FontDC& dc, double x, double y,
               std::u16string_view text) {
  const GlyphMask mask = LineMask(dc, text);
  const double left = std::round(x) + mask.left, top = std::round(y) + mask.top;
  const Extent bounds{left, top, left + mask.width, top + mask.height};
  const Drawing drawing(graphics, bounds);
  if (!drawing.IsVisible()) return;
  cairo_surface_t* surface = cairo_image_surface_create(CAIRO_FORMAT_A8, mask.width, mask.height);
  unsigned char* row = cairo_image_surface_get_data(surface);
  for (int i = 0; row && i < mask.height; ++i, row += cairo_image_surface_get_stride(surface))
    std::copy_n(mask.coverage.data() + std::ptrdiff_t{i} * mask.width, mask.width, row);
  cairo_surface_mark_dirty(surface);
  cairo_set_source(drawing, brush.Pattern(bounds));
  cairo_mask_surface(drawing, surface, left, top);
  cairo_surface_destroy(surface);
}

}  // namespace

GpStatus GdipCreateFontFamilyFromName(const char16_t* name, GpFontFamily** family) {
  if (!name || !family) return gpInvalidParameter;
  const std::string ansi = ToAnsi(name);
  if (!IsFontFamily(ansi)) return gpFontFamilyNotFound;
  *family = new GpFontFamily{ansi};
  return gpOk;
}

GpStatus GdipGetGenericFontFamilySansSerif(GpFontFamily** family) {
  if (!family) return gpInvalidParameter;
  *family = new GpFontFamily;
  return gpOk;
}

GpStatus GdipDeleteFontFamily(GpFontFamily* family) {
  return Delete(family);
}

GpStatus GdipGetFamilyName(const GpFontFamily* family, char16_t* name, int) {
  if (!family || !name) return gpInvalidParameter;
  const std::u16string wide = ToWide(family->name).substr(0, kNameRoom - 1);
  *std::copy(wide.begin(), wide.end(), name) = 0;
  return gpOk;
}

GpStatus GdipCreateFont(const GpFontFamily* family, float size, int style, int unit,
                        GpFont** font) {
  if (!family || !font || !(size > 0) || unit != gpUnitPoint) return gpInvalidParameter;
  *font = new GpFont{*family, size, style};
  return gpOk;
}

GpStatus GdipDeleteFont(GpFont* font) {
  return Delete(font);
}

GpStatus GdipGetFontStyle(const GpFont* font, int* style) {
  if (!font || !style) return gpInvalidParameter;
  *style = font->style;
  return gpOk;
}

GpStatus GdipGetFontSize(const GpFont* font, float* size) {
  if (!font || !size) return gpInvalidParameter;
  *size = font->size;
  return gpOk;
}

GpStatus GdipGetFamily(const GpFont* font, GpFontFamily** family) {
  if (!font || !family) return gpInvalidParameter;
  *family = new GpFontFamily(font->family);
  return gpOk;
}

GpStatus GdipDrawString(GpGraphics* graphics, const char16_t* text, int length, const GpFont* font,
                        const GpRectF* layout, GpBrush* brush) {
  if (!graphics || !text || length < 0 || !font || !layout || !brush) return gpInvalidParameter;
  const std::u16string_view line(text, std::size_t(length));
  const FontDC dc(font->family, font->size * kPixelsPerInch / 72, font->style);
  const cairo_matrix_t& world = graphics->world;
  if (world.xx == 1 && world.yy == 1 && world.xy == 0 && world.yx == 0) {
    DrawLevel(*graphics, *brush, dc, layout->X, layout->Y, line);
    return gpOk;
  }
  Figure figure;
  AddText(figure, dc, layout->X, layout->Y, line);
  return FillFigure(*graphics, *brush, figure, gpFillWinding);
}

GpStatus GdipAddPathString(GpPath* path, const char16_t* text, int length,
                           const GpFontFamily* family, int style, float size,
                           const GpRectF* layout) {
  if (!path || !text || length < 0 || !family || !layout) return gpInvalidParameter;
  AddText(path->figure, FontDC(*family, size, style), layout->X, layout->Y,
          {text, std::size_t(length)});
  path->hasLetters = true;
  return gpOk;
}
