#include "EditLayout.h"

#include <algorithm>
#include <ranges>

#include "Fonts.h"
#include "SavedDC.h"
#include "Store.h"
#include "TextOutput.h"

namespace {

constexpr int kTabCharacters = 8;

bool IsBlank(char c) {
  return c == ' ' || c == '\t';
}

}  // namespace

CharWidths::CharWidths(HFONT font) {
  const HDC dc = MeasuringDC();
  const SavedDC saved(dc);
  SelectObject(dc, font ? font : SystemFont());
  width = GetCharWidths(dc);
  TEXTMETRIC metrics;
  GetTextMetrics(dc, metrics);
  height = std::max(metrics.tmHeight, 1);
  average = std::max(metrics.tmAveCharWidth, 1);
}

void EditLayout::SetFormat(const Format& format) {
  if (Store(format_, format)) Rebuild();
}

void EditLayout::SetFont(HFONT font) {
  widths_ = CharWidths(font);
  Rebuild();
}

void EditLayout::SetArea(const TRect& area) {
  const bool rewrap = format_.wrap && area.Width() != area_.Width();
  area_ = area;
  if (rewrap) Rebuild();
}

// --- Lines ---

bool EditLayout::IsBreak(int position) const {
  const char c = text_[position];
  return format_.multiLine && (c == '\n' || c == '\r');
}

int EditLayout::BreakLength(int position) const {
  const bool pair =
      text_[position] == '\r' && position + 1 < text_.Length() && text_[position + 1] == '\n';
  return pair ? 2 : 1;
}

int EditLayout::Advance(char c, int x) const {
  if (format_.password) return widths_[format_.password];
  if (c != '\t' || !format_.multiLine) return widths_[c];
  const int stop = kTabCharacters * widths_.average;
  return (x / stop + 1) * stop - x;
}

// Adds the lines up to the next break and answers where the text goes on, or -1 at its end.
int EditLayout::LayOutParagraph(int start, std::vector<Line>& lines) const {
  const int room = area_.Width();
  const int length = text_.Length();
  Line line{start, 0, true};
  int wrapAt = start;  // behind the latest blanks
  int widthAtWrap = 0;
  int x = 0;
  for (int i = start;; ++i) {
    if (i == length || IsBreak(i)) {
      line.width = x;
      lines.push_back(line);
      return i == length ? -1 : i + BreakLength(i);
    }
    const char c = text_[i];
    const int width = Advance(c, x);
    if (IsBlank(c)) {
      // Blanks may hang over the edge.
      if (wrapAt != i || i == line.start) widthAtWrap = x;
      wrapAt = i + 1;
    } else if (format_.wrap && x + width > room && i > line.start) {
      const bool atBlank = wrapAt > line.start;
      line.width = atBlank ? widthAtWrap : x;
      lines.push_back(line);
      line = {atBlank ? wrapAt : i, 0, false};
      wrapAt = line.start;
      x = 0;
      i = line.start - 1;
      continue;
    }
    x += width;
  }
}

void EditLayout::Rebuild() {
  lines_.clear();
  widest_ = -1;
  shiftedFrom_ = shift_ = 0;
  for (int start = 0; start >= 0;) start = LayOutParagraph(start, lines_);
  ScrollTo(scrolledX_, firstLine_);
}

void EditLayout::Replaced(TextRange range, int inserted) {
  const int growth = inserted - range.Length();
  // A break may have lost or found its other half.
  int first = LineOf(std::max(range.start - 1, 0));
  while (!At(first).afterBreak) --first;
  int last = first + 1;
  while (last < LineCount() && (!At(last).afterBreak || LineStart(last) <= range.end)) ++last;
  ShiftFrom(last, growth);
  const int end = last < LineCount() ? LineStart(last) : -1;

  std::vector<Line> lines;
  for (int start = LineStart(first); start >= 0 && start != end;)
    start = LayOutParagraph(start, lines);
  shiftedFrom_ = first + static_cast<int>(lines.size());
  // One line for one is the usual case and moves nothing.
  const auto old = lines_.begin() + first;
  const int width = std::ranges::max(lines, {}, &Line::width).width;
  const auto isWidest = [this](const Line& line) { return line.width == widest_; };
  if (widest_ >= 0 && width >= widest_)
    widest_ = width;
  else if (std::any_of(old, lines_.begin() + last, isWidest))
    widest_ = -1;
  const auto common = std::min<std::ptrdiff_t>(last - first, std::ssize(lines));
  std::copy_n(lines.begin(), common, old);
  if (common < last - first)
    lines_.erase(old + common, old + (last - first));
  else
    lines_.insert(old + common, lines.begin() + common, lines.end());
  ScrollTo(scrolledX_, firstLine_);
}

// The lines from one on start later by so much.
void EditLayout::ShiftFrom(int line, int growth) {
  for (; shiftedFrom_ < line; ++shiftedFrom_)
    lines_[static_cast<std::size_t>(shiftedFrom_)].start += shift_;
  for (; shiftedFrom_ > line; --shiftedFrom_)
    lines_[static_cast<std::size_t>(shiftedFrom_ - 1)].start -= shift_;
  shift_ += growth;
}

int EditLayout::LineOf(int position) const {
  const auto lines = std::views::iota(0, LineCount());
  const auto next =
      std::ranges::upper_bound(lines, position, {}, [this](int line) { return LineStart(line); });
  return static_cast<int>(next - lines.begin()) - 1;
}

TextRange EditLayout::LineText(int line) const {
  const int start = LineStart(line);
  if (line + 1 == LineCount()) return {start, text_.Length()};
  int end = LineStart(line + 1);
  if (At(line + 1).afterBreak) {
    --end;
    if (text_[end] == '\n' && end > start && text_[end - 1] == '\r') --end;
  }
  return {start, end};
}

int EditLayout::LastPlace(int line) const {
  const TextRange text = LineText(line);
  // Behind a wrapped line the caret would stand in the next one.
  const bool wrapped = line + 1 < LineCount() && !At(line + 1).afterBreak;
  return wrapped ? text.end - 1 : text.end;
}

TextRange EditLayout::WholeLine(int line) const {
  return {LineStart(line), line + 1 < LineCount() ? LineStart(line + 1) : text_.Length()};
}

int EditLayout::Before(int position) const {
  if (position == 0) return 0;
  const bool pair = position > 1 && IsBreak(position - 1) && BreakLength(position - 2) == 2;
  return position - (pair ? 2 : 1);
}

int EditLayout::After(int position) const {
  if (position == text_.Length()) return position;
  return position + (IsBreak(position) ? BreakLength(position) : 1);
}

int EditLayout::TextWidth() const {
  if (widest_ < 0)
    for (const Line& line : lines_) widest_ = std::max(widest_, line.width);
  return widest_;
}

// --- Points ---

int EditLayout::LeftOf(int line) const {
  const int free = std::max(area_.Width() - At(line).width, 0);
  const int shift = format_.alignment == taRightJustify ? free
                    : format_.alignment == taCenter     ? free / 2
                                                        : 0;
  return area_.Left + shift - scrolledX_;
}

TPoint EditLayout::PointAt(int position) const {
  const int line = LineOf(position);
  return {XInLine(line, position), area_.Top + (line - firstLine_) * widths_.height};
}

int EditLayout::XInLine(int line, int position) const {
  int x = 0;
  for (int i = LineStart(line); i < position; ++i) x += Advance(text_[i], x);
  return LeftOf(line) + x;
}

int EditLayout::LineAt(int y) const {
  const int distance = y - area_.Top;
  const int down = distance < 0 ? (distance + 1) / widths_.height - 1 : distance / widths_.height;
  return std::clamp(firstLine_ + down, 0, LineCount() - 1);
}

int EditLayout::FindInLine(int line, int x, bool nearest) const {
  const TextRange text = LineText(line);
  const int wanted = x - LeftOf(line);
  int at = 0;
  for (int i = text.start; i < text.end; ++i) {
    const int width = Advance(text_[i], at);
    if (wanted < at + (nearest ? (width + 1) / 2 : width)) return i;
    at += width;
  }
  return text.end;
}

int EditLayout::CharAt(TPoint point) const {
  return FindInLine(LineAt(point.Y), point.X, false);
}

int EditLayout::PlaceAt(TPoint point) const {
  const int line = LineAt(point.Y);
  return std::min(FindInLine(line, point.X, true), LastPlace(line));
}

// --- What is in view ---

int EditLayout::VisibleLines() const {
  return std::max(area_.Height() / widths_.height, 1);
}

bool EditLayout::ScrollTo(int x, int line) {
  // Behind the text there is still room for the caret.
  const int hidden = format_.wrap ? 0 : TextWidth() + 1 - area_.Width();
  x = std::clamp(x, 0, std::max(hidden, 0));
  line = std::clamp(line, 0, std::max(LineCount() - VisibleLines(), 0));
  if (x == scrolledX_ && line == firstLine_) return false;
  scrolledX_ = x;
  firstLine_ = line;
  return true;
}

bool EditLayout::ShowPosition(int position) {
  const TPoint point = PointAt(position);
  int x = scrolledX_;
  if (point.X < area_.Left)
    x -= area_.Left - point.X;
  else if (point.X >= area_.Right && area_.Width() > 0)  // it may have no room yet
    x += point.X - area_.Right + 1;
  const int line = LineOf(position);
  int first = firstLine_;
  if (line < first)
    first = line;
  else if (line >= first + VisibleLines())
    first = line - VisibleLines() + 1;
  return ScrollTo(x, first);
}
