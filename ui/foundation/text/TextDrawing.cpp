#include "TextDrawing.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "AccelChars.h"
#include "Bitmaps.h"
#include "CodePages.h"
#include "CoreRoutines.h"
#include "Fills.h"
#include "SavedClip.h"
#include "SolidBrush.h"
#include "TFont.h"
#include "TextMeasuring.h"
#include "TextOutput.h"

namespace {

constexpr std::u16string_view kEllipsis = u"...";
constexpr int kReadableHeight = 6;

bool IsColor(TColor color) {
  return color != clNone && color != clDefault;
}

class RowPainter {
 public:
  RowPainter(HDC dc, const TRect& rect, const TcxTextLayoutSettings& settings,
             const TcxTextRows& rows, const TcxTextHighlight& highlight)
      : dc_(dc), rect_(rect), settings_(settings), rows_(rows), highlight_(highlight) {}

  void Draw(TcxTextRowInfo row, bool hasEllipsis) {
    const TRect area{rect_.Left, row.Top, rect_.Right, row.Top + settings_.LineHeight};
    if (row.Length == 0 && !hasEllipsis) return;
    if (rows_.Rows.size() > 1 && !RectVisible(dc_, area)) return;
    if (settings_.Has(txPattern) && settings_.FontHeight < kReadableHeight)
      return DrawAsPattern(row, area);
    if (hasEllipsis) Shorten(row);
    const int extra = rect_.Width() - row.Width;
    const bool justifies = settings_.IsJustified() && !hasEllipsis && extra > 0 && row.BlankCount;
    if (justifies) {
      SetTextJustification(dc_, extra, row.BlankCount);
      row.Width = rect_.Width();
    }
    const int width = row.Width + (hasEllipsis ? settings_.EllipsisWidth : 0);
    const bool sticksOut =
        width > rect_.Width() || area.Top < rect_.Top || area.Bottom > rect_.Bottom;
    std::optional<SavedClip> saved;
    if (sticksOut && !settings_.Has(txNoClip)) {
      saved.emplace(dc_);
      IntersectClipRect(dc_, {area.Left, std::max(area.Top, rect_.Top), area.Right,
                              std::min(area.Bottom, rect_.Bottom)});
    }
    DrawHighlighted(row, area, hasEllipsis);
    if (justifies) SetTextJustification(dc_, 0, 0);
  }

 private:
  void DrawAsPattern(const TcxTextRowInfo& row, TRect area) {
    static constexpr std::uint8_t kChecks[] = {0x55, 0, 0xAA, 0, 0x55, 0, 0xAA, 0,
                                               0x55, 0, 0xAA, 0, 0x55, 0, 0xAA, 0};
    static constexpr std::uint8_t kSolid[16] = {};
    area.Left = row.Left;
    area.Right = std::min(row.Left + row.Width, rect_.Right);
    area.Top += 1;
    area.Bottom = std::max(area.Bottom - 1, area.Top + 1);
    const HBITMAP bits = CreateBitmapFromBits(8, 8, settings_.Bold ? kSolid : kChecks);
    const HBRUSH brush = CreatePatternBrush(bits);
    const COLORREF old = SetBkColor(dc_, ColorToRGB(clWindow));
    FillRect(dc_, area, brush);
    SetBkColor(dc_, old);
    DeleteObject(brush);
    DeleteObject(bits);
  }

  // Makes room for the ellipsis and places the two together.
  void Shorten(TcxTextRowInfo& row) {
    const int room = std::max(rect_.Width() - settings_.EllipsisWidth, 0);
    const std::u16string_view text = rows_.TextOf(row);
    if (row.Width > room) {
      int fit = 0;
      GetTextExtentExPoint(dc_, text, room, fit);
      if (fit == 0 && settings_.HorzAlign() == txLeft) fit = std::min(row.Length, 1);
      row.Length = fit;
      row.Width = WidthOf(text.substr(0, static_cast<std::size_t>(fit)));
    }
    const int rest = rect_.Width() - row.Width - settings_.EllipsisWidth;
    row.Left = rect_.Left;
    if (settings_.HorzAlign() == txCenter) row.Left += std::max(rest / 2, 0);
    if (settings_.HorzAlign() == txRight) row.Left += std::max(rest, 0);
  }

  void DrawHighlighted(const TcxTextRowInfo& row, const TRect& area, bool hasEllipsis) {
    const int first = std::max(highlight_.Start - row.StartIndex, 0);
    const int last = std::min(highlight_.Start + highlight_.Length - row.StartIndex, row.Length);
    if (first >= last) return DrawRow(row, hasEllipsis);

    TRect marked = PlaceOf(row, first, last);
    marked.Top = area.Top;
    marked.Bottom = area.Bottom;
    // The dots stand for text that is marked, too.
    if (hasEllipsis && last == row.Length) marked.Right += settings_.EllipsisWidth;
    const SavedClip saved(dc_);
    {
      const SavedClip inside(dc_);
      IntersectClipRect(dc_, marked);
      if (IsColor(highlight_.BackgroundColor)) {
        FillRect(dc_, marked, SolidBrush(ColorToRGB(highlight_.BackgroundColor)));
      }
      const COLORREF old = GetTextColor(dc_);
      if (IsColor(highlight_.TextColor)) SetTextColor(dc_, ColorToRGB(highlight_.TextColor));
      DrawRow(row, hasEllipsis);
      SetTextColor(dc_, old);
    }
    ExcludeClipRect(dc_, marked);
    DrawRow(row, hasEllipsis);
  }

  // From left to right, of a part of the row's characters.
  TRect PlaceOf(const TcxTextRowInfo& row, int first, int last) const {
    const std::u16string_view text = rows_.TextOf(row);
    const int left = WidthOf(text.substr(0, static_cast<std::size_t>(first)));
    const int right = WidthOf(text.substr(0, static_cast<std::size_t>(last)));
    if (IsSpecialCharsetText(settings_.FontCharset, text))
      return {row.Left + row.Width - right, 0, row.Left + row.Width - left, 0};
    return {row.Left + left, 0, row.Left + right, 0};
  }

  void DrawRow(const TcxTextRowInfo& row, bool hasEllipsis) {
    const std::u16string_view text = rows_.TextOf(row);
    if (settings_.Has(txExpandTabs))
      TabbedTextOut(dc_, row.Left, row.Top, text, row.Left);
    else
      TextOut(dc_, row.Left, row.Top, text);
    if (hasEllipsis) TextOut(dc_, row.Left + row.Width, row.Top, kEllipsis);
  }

  int WidthOf(std::u16string_view text) const {
    return MeasureTextExtents(dc_, text, settings_.Has(txExpandTabs)).cx;
  }

  HDC dc_;
  const TRect& rect_;
  const TcxTextLayoutSettings& settings_;
  const TcxTextRows& rows_;
  const TcxTextHighlight& highlight_;
};

// A font and a text colour on a context until the scope ends.
class [[nodiscard]] TextFont {
 public:
  TextFont(HDC dc, const TcxTextOptions& options)
      : dc_(dc), font_(CurrentFont(dc)), color_(GetTextColor(dc)) {
    if (options.Font) SelectObject(dc, options.Font->Handle());
    if (options.TextColor != clDefault)
      SetTextColor(dc, ColorToRGB(options.TextColor));
    else if (options.Font)
      SetTextColor(dc, ColorToRGB(options.Font->Color()));
  }
  ~TextFont() {
    SelectObject(dc_, font_);
    SetTextColor(dc_, color_);
  }
  TextFont(const TextFont&) = delete;
  TextFont& operator=(const TextFont&) = delete;

 private:
  HDC dc_;
  HFONT font_;
  COLORREF color_;
};

int ResultOf(const TcxTextLayoutSettings& settings, const TcxTextRows& rows, const TRect& rect) {
  const int count = static_cast<int>(rows.Rows.size());
  if (count == 0 || settings.Has(txCalcRowCount)) return count;
  return rows.Rows.back().Top + settings.LineHeight - rect.Top;
}

}  // namespace

TcxTextHighlight TcxTextHighlight::Within(int textLength) const {
  TcxTextHighlight part = *this;
  const bool isInside = Start >= 0 && Start < textLength;
  part.Length = isInside ? std::clamp(Length, 0, textLength - Start) : 0;
  return part;
}

void DrawTextRows(HDC dc, const TRect& rect, const TcxTextLayoutSettings& settings,
                  const TcxTextRows& rows, bool isTruncated, const TcxTextHighlight& highlight) {
  const BackgroundMode mode = SetBkMode(dc, TRANSPARENT);
  RowPainter painter(dc, rect, settings, rows, highlight);
  for (const TcxTextRowInfo& row : rows.Rows) {
    const bool hasEllipsis = settings.Has(txEndEllipsis) && &row == &rows.Rows.back() &&
                             (isTruncated || row.Width > rect.Width());
    painter.Draw(row, hasEllipsis);
  }
  SetBkMode(dc, mode);
}

int DrawTextWithLayout(HDC dc, std::u16string text, TRect& rect, unsigned flags,
                       const TcxTextOptions& options) {
  if (text.empty()) return 0;
  const TextFont font(dc, options);
  TcxTextLayoutSettings settings = MakeTextLayoutSettings(dc, flags, options.LineSpacing);
  TRect inner = InsetTextRect(rect, settings, options.LeftIndent, options.RightIndent);
  if (inner.Width() <= 0 || (inner.Height() <= 0 && !settings.Has(txCalcRect))) return 0;
  if (settings.Has(txRemovePrefix)) text = RemoveAccelChars(std::u16string_view(text));

  TcxTextRows rows;
  const bool isWhole = LayoutTextRows(dc, std::move(text), options.RowLimit, rows, settings, inner);
  if (rows.Rows.empty()) return 0;
  if (settings.Has(txCalcRect)) inner.Right = inner.Left + WidestTextRow(rows);
  PositionTextRows(inner, settings, rows);
  if (settings.Has(txCalcRect)) {
    inner.Bottom = rows.Rows.back().Top + settings.LineHeight;
    rect = OutsetTextRect(inner, settings, options.LeftIndent, options.RightIndent);
  } else {
    const int length = static_cast<int>(rows.Text.size());
    DrawTextRows(dc, inner, settings, rows, !isWhole, options.Highlight.Within(length));
  }
  return ResultOf(settings, rows, inner);
}

int DrawTextWithLayout(HDC dc, std::string_view text, TRect& rect, unsigned flags,
                       const TcxTextOptions& options) {
  int charset = DEFAULT_CHARSET;
  if (options.Font) {
    charset = options.Font->Charset();
  } else {
    TEXTMETRIC metrics;
    if (GetTextMetrics(dc, metrics)) charset = metrics.tmCharSet;
  }
  return DrawTextWithLayout(dc, MultiByteToWideChar(CharsetToCodePage(charset), text), rect, flags,
                            options);
}
