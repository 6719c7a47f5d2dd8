#include "Fonts.h"

#include "CodePages.h"
#include "FontObject.h"
#include "Ink.h"

HFONT CreateFontIndirect(const LOGFONT& record) {
  auto* font = new GdiFont;
  font->record = record;
  return AddObject(font);
}

bool GetObject(HGDIOBJ handle, LOGFONT& result) {
  const GdiFont* font = FindObject(HFONT(handle.Value()));
  if (font) result = font->record;
  return font != nullptr;
}

HFONT SystemFont() {
  static const HFONT font = [] {
    LOGFONT record;
    record.lfHeight = -11;
    record.lfFaceName = "Tahoma";
    return SystemObject(CreateFontIndirect(record)).ToHandle();
  }();
  return font;
}

bool GetTextMetrics(HDC handle, TEXTMETRIC& metrics) {
  const DeviceContext* dc = FindDC(handle);
  if (!dc) return false;
  const LOGFONT& font = dc->state.font->record;
  const FontFace& face = dc->state.font->Face();
  metrics = {};
  metrics.tmHeight = face.Height();
  metrics.tmAscent = face.Ascent();
  metrics.tmDescent = face.Descent();
  metrics.tmInternalLeading = std::max(0, face.Height() - face.EmSize());
  metrics.tmExternalLeading = face.ExternalLeading();
  metrics.tmAveCharWidth = face.AverageWidth();
  metrics.tmMaxCharWidth = face.MaxWidth();
  metrics.tmWeight = font.lfWeight ? font.lfWeight : FW_NORMAL;
  metrics.tmItalic = font.lfItalic;
  metrics.tmUnderlined = font.lfUnderline;
  metrics.tmStruckOut = font.lfStrikeOut;
  metrics.tmPitchAndFamily =
      static_cast<std::uint8_t>(TMPF_TRUETYPE | (face.IsFixedPitch() ? 0 : TMPF_FIXED_PITCH));
  metrics.tmCharSet = font.lfCharSet == DEFAULT_CHARSET
                          ? static_cast<std::uint8_t>(GetDefFontCharSet())
                          : font.lfCharSet;
  return true;
}
