#include "CanvasText.h"

#include "DrawText.h"
#include "TcxCanvas.h"
#include "TextOutput.h"
#include "TurnedArea.h"
#include "cxGeometry.h"

namespace {

// A text colour and background mode until the scope ends.
class [[nodiscard]] TextLook {
 public:
  TextLook(HDC dc, TColor color, BackgroundMode mode)
      : dc_(dc),
        color_(color == clDefault ? GetTextColor(dc) : SetTextColor(dc, ColorToRGB(color))),
        mode_(SetBkMode(dc, mode)) {}
  ~TextLook() {
    SetBkMode(dc_, mode_);
    SetTextColor(dc_, color_);
  }
  TextLook(const TextLook&) = delete;
  TextLook& operator=(const TextLook&) = delete;

 private:
  HDC dc_;
  COLORREF color_;
  BackgroundMode mode_;
};

// Calls output(rect, colour) as often as the look of the text needs: an engraved text has a light
// copy below.
template <class Output>
void ForLook(const TRect& rect, bool enabled, Output output) {
  if (enabled) return output(rect, clDefault);
  const TRect lower = RectOffsetBy(rect, 1, 1);
  output(lower, clBtnHighlight);
  output(rect, clBtnShadow);
}

// Rows of text are placed like one line when DrawText does it itself.
bool IsPlacedByUs(unsigned flags) {
  return !(flags & ctSingleLine) && flags & (ctBottom | ctVCenter);
}

}  // namespace

unsigned ToDrawTextFormat(unsigned flags) {
  static constexpr struct {
    unsigned flag;
    unsigned format;
  } formats[] = {
      {ctRight, DT_RIGHT},           {ctCenter, DT_CENTER},
      {ctBottom, DT_BOTTOM},         {ctVCenter, DT_VCENTER},
      {ctSingleLine, DT_SINGLELINE}, {ctNoClip, DT_NOCLIP},
      {ctExpandTabs, DT_EXPANDTABS}, {ctEndEllipsis, DT_END_ELLIPSIS},
      {ctCalcRect, DT_CALCRECT},     {ctPathEllipsis, DT_PATH_ELLIPSIS},
  };
  unsigned format = flags & ctShowPrefix ? 0u : unsigned{DT_NOPREFIX};
  for (const auto& entry : formats)
    if (flags & entry.flag) format |= entry.format;
  if (!(flags & ctWordBreak)) return format;
  format |= DT_WORDBREAK;
  if (!(flags & ctNoEditBreak)) return format | DT_EDITCONTROL;
  return flags & ctNoFullWidthCharBreak ? format | DT_NOFULLWIDTHCHARBREAK : format;
}

int DrawTextColored(HDC dc, std::string_view text, TRect& rect, unsigned format, TColor color,
                    BackgroundMode mode) {
  const TextLook look(dc, color, mode);
  return DrawText(dc, text, rect, format);
}

int DrawRotatedText(TcxCanvas* canvas, std::string_view text, const TRect& rect, unsigned format,
                    TColor color, TcxRotation rotation) {
  const HDC dc = canvas->CanvasHandle();
  TRect layout = rect;
  if (rotation == raNone) return DrawTextColored(dc, text, layout, format, color);
  if (rect.IsEmpty()) return 0;
  const TurnedArea area(dc, rect, rotation);
  SelectObject(area.DC(), CurrentFont(dc));
  SetTextColor(area.DC(), GetTextColor(dc));
  layout = area.Rect();
  return DrawTextColored(area.DC(), text, layout, format, color);
}

int TcxCanvas::FontLineHeight(TFont* font) {
  SetCanvasFont(font);
  return HeightOfText("Qq");
}

void TcxCanvas::SetFontAngle(int degrees) {
  LOGFONT record;
  GetObject(CanvasFont()->Handle(), record);
  record.lfEscapement = degrees * 10;
  if (degrees != 0) record.lfOutPrecision = OUT_TT_ONLY_PRECIS;
  CanvasFont()->SetHandle(CreateFontIndirect(record));
}

void TcxCanvas::DrawTextInRect(std::string_view text, const TRect& rect, unsigned flags,
                               bool enabled) {
  DrawTextRotated(text, rect, flags, enabled, raNone);
}

void TcxCanvas::DrawTextRotated(std::string_view text, TRect rect, unsigned flags, bool enabled,
                                TcxRotation rotation) {
  if (text.empty()) return;
  TRect layout = rotation == raNone ? rect : TurnedArea::RectOf(rect, rotation);
  const TSize size = MeasureTextSize(text);
  if (layout.Width() >= size.cx && layout.Height() >= size.cy) flags |= ctNoClip;
  if (rotation == raNone && flags & ctSingleLine &&
      !(flags & (ctShowPrefix | ctEndEllipsis | ctPathEllipsis)))
    return DrawLine(text, rect, size, flags, enabled);

  if (IsPlacedByUs(flags)) {
    const int top = layout.Top;
    PlaceTextBlockVertically(layout, text, flags, enabled);
    // Where the text's top is, once it is turned.
    const int moved = layout.Top - top;
    if (rotation == raNone) rect.Top += moved;
    if (rotation == raCounterclockwise) rect.Left += moved;
    if (rotation == raClockwise) rect.Right -= moved;
    if (rotation == raHalfTurn) rect.Bottom -= moved;
  }
  const unsigned format = ToDrawTextFormat(flags);
  ForLook(rect, enabled, [&](const TRect& r, TColor color) {
    DrawRotatedText(this, text, r, format, color, rotation);
  });
}

void TcxCanvas::DrawLine(std::string_view text, TRect rect, TSize size, unsigned flags,
                         bool enabled) {
  const int shadow = enabled ? 0 : 1;
  if (rect.Width() > size.cx) {
    if (flags & ctRight) rect.Left = rect.Right - size.cx - shadow;
    if (flags & ctCenter) rect.Left = (rect.Left + rect.Right - size.cx) / 2;
  }
  if (rect.Height() > size.cy) {
    if (flags & ctBottom) rect.Top = rect.Bottom - size.cy - shadow;
    if (flags & ctVCenter) rect.Top = (rect.Top + rect.Bottom - size.cy) / 2;
  }
  const HDC dc = CanvasHandle();
  const unsigned options = flags & ctNoClip ? 0u : unsigned{ETO_CLIPPED};
  ForLook(rect, enabled, [&](const TRect& r, TColor color) {
    const TextLook look(dc, color, enabled ? GetBkMode(dc) : TRANSPARENT);
    ExtTextOut(dc, r.Left, r.Top, options, r, text);
  });
}

void TcxCanvas::CalculateTextRect(std::string_view text, TRect& rect, unsigned flags) const {
  const unsigned format = ToDrawTextFormat(flags);
  const int oldWidth = rect.Width(), oldHeight = rect.Height();
  if (oldWidth <= 0 && !text.empty()) rect.Right = rect.Left + 1;
  if (!DrawTextColored(CanvasHandle(), text, rect, (format & ~DT_VCENTER) | DT_CALCRECT))
    rect = {rect.Left, rect.Top, rect.Left, rect.Top};
  const int restWidth = oldWidth - rect.Width(), restHeight = oldHeight - rect.Height();
  const int dx = format & DT_CENTER ? restWidth / 2 : format & DT_RIGHT ? restWidth : 0;
  const int dy = format & DT_VCENTER ? restHeight / 2 : format & DT_BOTTOM ? restHeight : 0;
  OffsetRect(rect, dx, dy);
}

void TcxCanvas::PlaceTextBlockVertically(TRect& rect, std::string_view text, unsigned flags,
                                         bool enabled) const {
  const int shadow = enabled ? 0 : 1;
  int height;
  if (flags & ctEndEllipsis && flags & ctWordBreak) {
    // As many whole rows as fit, at least one.
    const int row = std::max(HeightOfText("Wg"), 1);
    height = std::max(row, (rect.Height() - shadow) / row * row);
  } else {
    TRect block{0, 0, rect.Width() - shadow, 0};
    CalculateTextRect(text, block,
                      ctLeft | ctTop | (flags & (ctWordBreak | ctShowPrefix | ctNoEditBreak)));
    height = block.Height();
  }
  if (flags & ctBottom)
    rect.Top = rect.Bottom - shadow - height;
  else if (flags & ctVCenter)
    rect.Top = (rect.Top + rect.Bottom - height) / 2;
}
