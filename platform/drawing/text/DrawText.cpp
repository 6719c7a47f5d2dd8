#include "DrawText.h"

#include <algorithm>
#include <vector>

#include "Fills.h"
#include "SolidBrush.h"
#include "TextLine.h"

namespace {

// Lays a text out in lines; one object serves one call.
template <class Char>
class TextBlock {
 public:
  using Text = std::basic_string<Char>;
  using View = std::basic_string_view<Char>;
  struct Line {
    std::size_t start = 0;  // in the text without prefixes
    View text;
    int width = 0;
  };

  TextBlock(const DeviceContext& dc, View source, unsigned format, DrawTextTabs tabs)
      : dc_(dc), format_(format), tabs_(tabs), source_(source), text_(source) {
    lineHeight_ = dc.state.font->Face().Height();
    if (Has(DT_EXTERNALLEADING)) lineHeight_ += dc.state.font->Face().ExternalLeading();
    if (!Has(DT_NOPREFIX)) RemovePrefixes();
  }

  // `height` is the room for drawing; 0 while only measuring.
  void Break(int width, int height) {
    if (Has(DT_SINGLELINE)) {
      lines_.push_back(Measured({0, text_, 0}));
      if (Has(DT_END_ELLIPSIS | DT_PATH_ELLIPSIS)) Shorten(lines_.back(), width);
      return;
    }
    std::size_t start = 0;
    while (start < text_.size()) {
      const bool last =
          Has(DT_END_ELLIPSIS) && height > 0 && (std::ssize(lines_) + 2) * lineHeight_ > height;
      const auto [end, next] = last ? Paragraph(start) : NextLine(start, width);
      lines_.push_back(Measured({start, text_.substr(start, end - start), 0}));
      const bool ends = last || next >= text_.size();
      if (ends && Has(DT_END_ELLIPSIS | DT_PATH_ELLIPSIS)) Shorten(lines_.back(), width);
      if (last) break;
      start = next;
    }
  }

  const std::vector<Line>& Lines() const { return lines_; }
  int LineHeight() const { return lineHeight_; }
  int Height() const { return static_cast<int>(lines_.size()) * lineHeight_; }
  int Width() const {
    int width = 0;
    for (const Line& line : lines_) width = std::max(width, line.width);
    return width;
  }
  const std::vector<std::size_t>& Underlined() const { return underlined_; }
  int WidthOf(View text) const {
    return Has(DT_EXPANDTABS) ? TabbedWidth(dc_, text, tabs_.characters) : LineWidth(dc_, text);
  }
  Text Shown() const {
    if (shortened_.empty()) return Text(source_);
    // The prefixes that stand before the cut stay.
    Text shown(source_.substr(0, cutInSource_));
    return shown + shortened_.substr(cut_);
  }

 private:
  struct Extent {
    std::size_t end;
    std::size_t next;
  };

  bool Has(unsigned flags) const { return format_ & flags; }
  static bool IsBlank(Char c) { return c == ' ' || c == '\t'; }
  static bool IsBreak(Char c) { return c == '\r' || c == '\n'; }

  void RemovePrefixes() {
    if (source_.find(Char('&')) == View::npos) return;
    for (std::size_t i = 0; i < source_.size(); ++i) {
      if (source_[i] == '&') {
        if (++i == source_.size()) break;
        if (source_[i] != '&') underlined_.push_back(plain_.size());
      }
      plain_.push_back(source_[i]);
      places_.push_back(i);
    }
    text_ = plain_;
  }

  Line Measured(Line line) const {
    line.width = WidthOf(line.text);
    return line;
  }

  // Up to the next line break, which is the same for many lines.
  Extent Paragraph(std::size_t start) {
    if (start < paragraph_.next) return paragraph_;
    std::size_t end = start;
    while (end < text_.size() && !IsBreak(text_[end])) ++end;
    return paragraph_ = {end, AfterBreak(end)};
  }

  std::size_t AfterBreak(std::size_t at) const {
    if (at >= text_.size()) return at;
    const bool pair = at + 1 < text_.size() && IsBreak(text_[at + 1]) && text_[at + 1] != text_[at];
    return at + (pair ? 2 : 1);
  }

  Extent NextLine(std::size_t start, int width) {
    const Extent paragraph = Paragraph(start);
    if (!Has(DT_WORDBREAK)) return paragraph;
    TextPen pen(dc_);
    int x = 0;
    Extent word{0, 0};  // where the line can end
    for (std::size_t i = start; i < paragraph.end; ++i) {
      const Char c = text_[i];
      if (c == '\t' && Has(DT_EXPANDTABS))
        x = WidthOf(text_.substr(start, i + 1 - start));
      else
        x += pen.Advance(c);
      if (IsBlank(c)) {
        // Blanks may stand out: they do not show.
        const bool first = i == start || !IsBlank(text_[i - 1]);
        if (first && i > start) word.end = i;
        if (word.end) word.next = i + 1;
      } else if (x > width) {
        if (word.end) return word;
        if (Has(DT_EDITCONTROL)) return {std::max(i, start + 1), std::max(i, start + 1)};
        return EndOfWord(i, paragraph);
      }
    }
    // Blanks at the end stand out, too.
    return x > width && word.end ? Extent{word.end, paragraph.next} : paragraph;
  }

  Extent EndOfWord(std::size_t at, const Extent& paragraph) const {
    std::size_t end = at;
    while (end < paragraph.end && !IsBlank(text_[end])) ++end;
    std::size_t next = end;
    while (next < paragraph.end && IsBlank(text_[next])) ++next;
    return next < paragraph.end ? Extent{end, next} : Extent{end, paragraph.next};
  }

  // Leaves out what does not fit and puts dots in its place.
  void Shorten(Line& line, int width) {
    if (line.width <= width) return;
    static constexpr Char kDots[] = {'.', '.', '.'};
    const View dots(kDots, 3);
    View tail;
    if (Has(DT_PATH_ELLIPSIS)) {
      static constexpr Char kSeparators[] = {'/', '\\'};
      const std::size_t name = line.text.find_last_of(View(kSeparators, 2));
      if (name != View::npos) tail = line.text.substr(name);
    }
    if (tail.empty() && !Has(DT_END_ELLIPSIS)) return;
    const int room = width - WidthOf(dots) - WidthOf(tail);
    const std::size_t head = FitsInto(line.text.substr(0, line.text.size() - tail.size()), room);
    cut_ = line.start + head;
    cutInSource_ = places_.empty() ? cut_ : cut_ < places_.size() ? places_[cut_] : source_.size();
    shortened_ = text_.substr(0, cut_);
    shortened_ += dots;
    shortened_ += tail;
    std::erase_if(underlined_, [this](std::size_t at) { return at >= cut_; });
    line.text = View(shortened_).substr(line.start);
    line.width = WidthOf(line.text);
  }

  std::size_t FitsInto(View text, int width) const {
    TextPen pen(dc_);
    std::size_t count = 0;
    for (int x = 0; count < text.size(); ++count)
      if ((x += pen.Advance(text[count])) > width) break;
    return count;
  }

  const DeviceContext& dc_;
  unsigned format_;
  DrawTextTabs tabs_;
  View source_;
  View text_;  // without prefixes: the source itself or `plain_`
  Text plain_;
  std::vector<std::size_t> places_;  // of the plain text's characters in the source
  std::vector<std::size_t> underlined_;
  std::vector<Line> lines_;
  Extent paragraph_{0, 0};
  Text shortened_;
  std::size_t cut_ = 0;
  std::size_t cutInSource_ = 0;
  int lineHeight_ = 0;
};

template <class Char>
class BlockPainter {
 public:
  using View = std::basic_string_view<Char>;
  BlockPainter(HDC handle, DeviceContext& dc, const TextBlock<Char>& block, const TRect& rect,
               unsigned format, DrawTextTabs tabs)
      : handle_(handle), dc_(dc), block_(block), rect_(rect), format_(format), tabs_(tabs) {}

  void Draw() {
    int y = rect_.Top;
    if (format_ & DT_SINGLELINE) {
      if (format_ & DT_VCENTER)
        y = (rect_.Top + rect_.Bottom - block_.Height()) / 2;
      else if (format_ & DT_BOTTOM)
        y = rect_.Bottom - block_.Height();
    }
    for (const auto& line : block_.Lines()) {
      const bool cut = y + block_.LineHeight() > rect_.Bottom;
      if (cut && format_ & DT_EDITCONTROL && y > rect_.Top) break;
      DrawRow(line, LeftOf(line.width), y);
      y += block_.LineHeight();
    }
  }

 private:
  int LeftOf(int width) const {
    if (format_ & DT_CENTER) return (rect_.Left + rect_.Right - width) / 2;
    return format_ & DT_RIGHT ? rect_.Right - width : rect_.Left;
  }

  void DrawRow(const typename TextBlock<Char>::Line& line, int x, int y) {
    const TRect* clip = format_ & DT_NOCLIP ? nullptr : &rect_;
    if (format_ & DT_EXPANDTABS)
      ForTabbedPieces(dc_, line.text, 0, tabs_.characters, [&](int at, View part) {
        DrawLine(dc_, {x + at, y}, {}, clip, part);
      });
    else
      DrawLine(dc_, {x, y}, {}, clip, line.text);
    for (std::size_t at : block_.Underlined())
      if (at >= line.start && at < line.start + line.text.size())
        Underline(line.text, at - line.start, x, y, clip);
  }

  void Underline(View text, std::size_t at, int x, int y, const TRect* clip) {
    const FontFace& face = dc_.state.font->Face();
    const int left = x + block_.WidthOf(text.substr(0, at));
    TRect rule = Bounds(left, y + face.UnderlineTop(), block_.WidthOf(text.substr(at, 1)), 1);
    if (clip && !IntersectRect(rule, rule, *clip)) return;
    FillRect(handle_, rule, SolidBrush(GetTextColor(handle_)));
  }

  HDC handle_;
  DeviceContext& dc_;
  const TextBlock<Char>& block_;
  const TRect& rect_;
  unsigned format_;
  DrawTextTabs tabs_;
};

template <class Char>
int DrawBlock(HDC handle, std::basic_string_view<Char> text, TRect& rect, unsigned format,
              std::basic_string<Char>* shown, DrawTextTabs tabs) {
  DeviceContext* dc = FindDC(handle);
  if (!dc) return 0;
  const bool measures = format & DT_CALCRECT;
  TextBlock<Char> block(*dc, text, format, tabs);
  block.Break(rect.Width(), measures ? 0 : rect.Height());
  if (shown && format & DT_MODIFYSTRING) *shown = block.Shown();
  if (measures) {
    rect.Right = rect.Left + block.Width();
    rect.Bottom = rect.Top + block.Height();
  } else {
    BlockPainter<Char>(handle, *dc, block, rect, format, tabs).Draw();
  }
  return block.Height();
}

}  // namespace

int DrawText(HDC dc, std::string_view text, TRect& rect, unsigned format, std::string* shown,
             DrawTextTabs tabs) {
  return DrawBlock(dc, text, rect, format, shown, tabs);
}

int DrawText(HDC dc, std::u16string_view text, TRect& rect, unsigned format, std::u16string* shown,
             DrawTextTabs tabs) {
  return DrawBlock(dc, text, rect, format, shown, tabs);
}
