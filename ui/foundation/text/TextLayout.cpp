#include "TextLayout.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "CodePages.h"
#include "CoreRoutines.h"
#include "Fonts.h"
#include "LineBreaks.h"
#include "Numbers.h"
#include "SystemInfo.h"
#include "TextOutput.h"

namespace {

bool IsFarEasternLocale() {
  const std::string_view locale = System().locale;
  return locale.starts_with("ja") || locale.starts_with("ko") || locale.starts_with("zh");
}

// How wide each part of a text is. Characters have fixed widths, so one measurement of the whole
// text is enough for rows that wrap, unless there are tabs.
class TextWidths {
 public:
  TextWidths(HDC dc, std::u16string_view text, bool wraps, bool expandTabs)
      : dc_(dc), text_(text), hasTabs_(expandTabs && text.find(u'\t') != text.npos) {
    int fit = 0;
    if (wraps && !hasTabs_)
      GetTextExtentExPoint(dc, text, std::numeric_limits<int>::max(), fit, &ends_);
  }
  int operator()(std::size_t start, std::size_t end) const {
    if (start >= end) return 0;
    if (ends_.size() != text_.size())
      return MeasureTextExtents(dc_, text_.substr(start, end - start), hasTabs_).cx;
    return ends_[end - 1] - (start > 0 ? ends_[start - 1] : 0);
  }
  // As many characters from `from` on as fit a row that starts at `start`, at least one.
  std::size_t Fit(std::size_t start, std::size_t from, std::size_t end, int width) const {
    std::size_t low = from + 1;
    while (low < end) {
      const std::size_t middle = low + (end - low + 1) / 2;
      if ((*this)(start, middle) > width)
        end = middle - 1;
      else
        low = middle;
    }
    return low;
  }

 private:
  HDC dc_;
  std::u16string_view text_;
  bool hasTabs_;
  std::vector<int> ends_;
};

class RowBreaker {
 public:
  RowBreaker(HDC dc, std::u16string_view text, const TcxTextLayoutSettings& settings, int width)
      : text_(text),
        settings_(settings),
        width_(width),
        wraps_(!settings.Has(txSingleLine) &&
               (settings.Has(txWordBreak) || settings.IsJustified())),
        widths_(dc, text, wraps_, settings.Has(txExpandTabs)),
        breaksWords_(wraps_ && settings.Has(txCharBreak | txBreakWords)) {}

  // Makes the row that starts here and answers where the next one does.
  std::size_t Break(std::size_t start, bool isLastWithEllipsis, TcxTextRowInfo& row) {
    next_ = end_ = start;
    bool isWrapped = FindEnd(start, isLastWithEllipsis);
    if (isWrapped) {
      LeaveOutBlanks(start);
      // Nothing may be left of the paragraph.
      const std::size_t wrappedAt = std::exchange(next_, SkipLineBreak(text_, next_));
      isWrapped = next_ == wrappedAt && next_ < text_.size();
    }
    row.StartIndex = static_cast<int>(start);
    if (settings_.HorzAlign() == txJustifyAll || (isWrapped && settings_.HorzAlign() == txJustify))
      PrepareToJustify(start, row);
    row.Length = static_cast<int>(end_ - start);
    row.Width = widths_(start, end_);
    return next_;
  }

 private:
  // Finds the end of the row and the start of the next one. False when the row ends with a line
  // break or inside a word.
  bool FindEnd(std::size_t start, bool isLastWithEllipsis) {
    while (next_ < text_.size()) {
      const std::size_t piece = next_;
      next_ = end_ = wraps_ ? SegmentEnd(piece) : FindLineBreak(text_, piece);
      if (wraps_ && widths_(start, end_) > width_) {
        if (piece != start && !isLastWithEllipsis) {
          next_ = end_ = piece;
          return true;
        }
        if (!breaksWords_) return true;
        end_ = widths_.Fit(start, piece, end_, width_);
        next_ = SkipLineBreak(text_, end_);
        return false;
      }
      next_ = SkipLineBreak(text_, end_);
      if (next_ != end_) return false;
    }
    return false;
  }

  // A long word goes on through many rows.
  std::size_t SegmentEnd(std::size_t start) {
    const bool isInWord = start > wordStart_ && start < wordEnd_ && wordEnd_ - wordStart_ > 2;
    if (isInWord) return wordEnd_;
    wordStart_ = start;
    return wordEnd_ = FindSegmentEnd(text_, start);
  }

  // The blank at which the row was wrapped belongs to neither side.
  void LeaveOutBlanks(std::size_t start) {
    const unsigned align = settings_.HorzAlign();
    if ((align == txCenter || align == txRight) && end_ > start && IsBlankChar(text_[end_ - 1]))
      --end_;
    if (next_ < text_.size() && IsBlankChar(text_[next_])) ++next_;
    if (settings_.Has(txSkipSpaces))
      while (next_ < text_.size() && text_[next_] == u' ') ++next_;
  }

  void PrepareToJustify(std::size_t start, TcxTextRowInfo& row) {
    while (end_ > start && IsBlankChar(text_[end_ - 1])) --end_;
    const auto part = text_.substr(start, end_ - start);
    row.BlankCount = static_cast<int>(std::ranges::count_if(part, IsBlankChar));
  }

  std::u16string_view text_;
  const TcxTextLayoutSettings& settings_;
  int width_;
  bool wraps_;
  TextWidths widths_;
  bool breaksWords_;
  std::size_t end_ = 0;
  std::size_t next_ = 0;
  std::size_t wordStart_ = 0;
  std::size_t wordEnd_ = 0;
};

// Whether there is no room for another row below these.
bool IsLastTextRow(const TcxTextLayoutSettings& settings, int height, int rowsHeight, int rowCount,
                   int rowLimit) {
  if (settings.Has(txSingleLine)) return true;
  if (settings.VertAlign() != txTop || settings.Has(txCalcRect | txCalcRowCount))
    return rowLimit >= 1 && rowCount >= rowLimit;
  // Either the next row would not fit whole, or this one is already cut.
  const bool showsWholeRows = settings.Has(txBreakWords) && !settings.Has(txNoClip);
  return height < rowsHeight + (showsWholeRows ? settings.LineHeight : 0);
}

}  // namespace

TcxTextLayoutSettings MakeTextLayoutSettings(HDC dc, unsigned flags, double lineSpacing) {
  TEXTMETRIC metrics;
  GetTextMetrics(dc, metrics);
  TcxTextLayoutSettings settings;
  settings.Flags = flags;
  if (IsFarEasternLocale()) settings.Flags |= txCharBreak;
  settings.FontHeight = metrics.tmHeight;
  settings.FontCharset = metrics.tmCharSet;
  settings.Bold = metrics.tmWeight >= FW_BOLD;
  if (settings.Has(txExternalLeading)) settings.ExternalLeading = metrics.tmExternalLeading;
  settings.LineHeight = Round((settings.FontHeight + settings.ExternalLeading) * lineSpacing);
  if (settings.Has(txEndEllipsis))
    settings.EllipsisWidth = MeasureTextExtents(dc, u"...", false).cx;
  return settings;
}

bool LayoutTextRows(HDC dc, std::u16string text, int rowLimit, TcxTextRows& rows,
                    const TcxTextLayoutSettings& settings, const TRect& rect) {
  rows.Text = std::move(text);
  rows.Rows.clear();
  if (rows.Text.empty()) return true;
  const auto isPlain = [&] {
    return !settings.IsJustified() && FindLineBreak(rows.Text, 0) == rows.Text.size();
  };
  if (settings.Has(txSingleLine) && (settings.Has(txCalcRect) || isPlain())) {
    TcxTextRowInfo row;
    row.Length = static_cast<int>(rows.Text.size());
    row.Width = MeasureTextExtents(dc, rows.Text, settings.Has(txExpandTabs)).cx;
    rows.Rows.push_back(row);
    return settings.Has(txCalcRect | txCalcRowCount) || rect.Width() >= row.Width;
  }

  const bool endsWithEllipsis = settings.Has(txEndEllipsis) && !settings.IsJustified() &&
                                !settings.Has(txNoClip | txCalcRect | txCalcRowCount);
  RowBreaker breaker(dc, rows.Text, settings, rect.Width());
  std::size_t position = 0;
  bool isLast = false;
  while (!isLast && position < rows.Text.size()) {
    const int count = static_cast<int>(rows.Rows.size()) + 1;
    if (rowLimit > 0 && count > rowLimit) break;
    isLast = IsLastTextRow(settings, rect.Height(), count * settings.LineHeight, count, rowLimit);
    position = breaker.Break(position, isLast && endsWithEllipsis, rows.Rows.emplace_back());
  }
  if (settings.Has(txCalcRect | txCalcRowCount)) return true;
  if (settings.Has(txSingleLine)) return rect.Width() >= rows.Rows[0].Width;
  return position >= rows.Text.size();
}

bool LayoutTextRows(HDC dc, std::string_view text, int rowLimit, TcxTextRows& rows,
                    const TcxTextLayoutSettings& settings, const TRect& rect) {
  return LayoutTextRows(dc, MultiByteToWideChar(CharsetToCodePage(settings.FontCharset), text),
                        rowLimit, rows, settings, rect);
}

void PositionTextRows(const TRect& rect, TcxTextLayoutSettings& settings, TcxTextRows& rows) {
  const int count = static_cast<int>(rows.Rows.size());
  int wider = 0;  // the first rows stand one pixel further apart
  if (settings.VertAlign() == txDistribute && count > 1) {
    const int room = rect.Height() - settings.FontHeight;
    if (settings.FontHeight * (count - 1) < room) {
      settings.LineHeight = room / (count - 1);
      wider = room % (count - 1);
    }
  }
  const int height = count * settings.LineHeight;
  int top = rect.Top;
  if (settings.VertAlign() == txVCenter) top += (rect.Height() - height) / 2;
  if (settings.VertAlign() == txBottom) top = rect.Bottom - height + settings.ExternalLeading;
  if (settings.Has(txKeepTop)) top = std::max(top, rect.Top);

  for (TcxTextRowInfo& row : rows.Rows) {
    row.Left = rect.Left;
    if (settings.HorzAlign() == txCenter) row.Left += (rect.Width() - row.Width) / 2;
    if (settings.HorzAlign() == txRight) row.Left = rect.Right - row.Width;
    if (settings.Has(txKeepLeft)) row.Left = std::max(row.Left, rect.Left);
    row.Top = top;
    top += settings.LineHeight + (wider-- > 0 ? 1 : 0);
  }
}

TSize MeasureTextExtents(HDC dc, std::u16string_view text, bool expandTabs) {
  if (expandTabs) return GetTabbedTextExtent(dc, text);
  return GetTextExtentPoint32(dc, text);
}

int WidestTextRow(const TcxTextRows& rows) {
  int widest = 0;
  for (const TcxTextRowInfo& row : rows.Rows) widest = std::max(widest, row.Width);
  return widest;
}

TRect InsetTextRect(const TRect& rect, const TcxTextLayoutSettings& settings, int leftIndent,
                    int rightIndent) {
  TRect inner = rect;
  if (settings.Has(txInset)) InflateRect(inner, -2, -2);
  inner.Left += leftIndent;
  inner.Right -= rightIndent;
  return inner;
}

TRect OutsetTextRect(const TRect& rect, const TcxTextLayoutSettings& settings, int leftIndent,
                     int rightIndent) {
  TRect outer{rect.Left - leftIndent, rect.Top, rect.Right + rightIndent, rect.Bottom};
  if (settings.Has(txInset)) InflateRect(outer, 2, 2);
  return outer;
}
