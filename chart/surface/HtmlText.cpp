#include "HtmlText.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <numbers>
#include <vector>

#include "ChartStrings.h"
#include "Identifier.h"
#include "Numbers.h"
#include "TTeeCanvas.h"
#include "Text.h"

namespace {

// How the text looks from a tag on.
struct Look {
  TFontStyles style;
  std::string face;
  int height;
  TColor color;
  int rise = 0;  // above the line, in pixels
};

struct Run {
  std::string text;
  Look look;
  TSize size;
};
using Line = std::vector<Run>;

std::string_view Attribute(std::string_view tag, std::string_view name) {
  for (std::size_t at = 0; at + name.size() < tag.size(); ++at) {
    if (!SameIdentifier(tag.substr(at, name.size()), name)) continue;
    std::string_view value = Trim(tag.substr(at + name.size()));
    if (!value.starts_with('=')) continue;
    value = Trim(value.substr(1));
    if (value.starts_with('"') || value.starts_with('\''))
      return value.substr(1, value.find(value[0], 1) - 1);
    return value.substr(0, value.find(' '));
  }
  return {};
}

// "#RRGGBB", "red" or "clRed".
void ReadColor(std::string_view text, TColor& color) {
  if (text.starts_with('#') && text.size() == 7) {
    int rgb = 0;
    const char* end = text.data() + text.size();
    if (std::from_chars(text.data() + 1, end, rgb, 16).ptr == end)
      color = (rgb & 0xFF) << 16 | (rgb & 0xFF00) | rgb >> 16;
    return;
  }
  if (!IdentToColor(text, color)) IdentToColor("cl" + std::string(text), color);
}

class Parser {
 public:
  Parser(std::string_view text, const Look& look) : looks_{look} {
    while (!text.empty()) {
      constexpr char kSpecial[] = {'<', '&', LegendLineSeparator, 0};
      const std::size_t end = text.find_first_of(kSpecial);
      Add(text.substr(0, end));
      if (end == text.npos) break;
      text.remove_prefix(end);
      text.remove_prefix(ReadSpecial(text));
    }
  }
  std::vector<Line> lines{1};

 private:
  void Add(std::string_view text) {
    if (!text.empty()) lines.back().push_back({std::string(text), looks_.back(), {}});
  }

  std::size_t ReadSpecial(std::string_view text) {
    if (text[0] == '<') return ReadTag(text);
    if (text[0] == '&') return ReadEntity(text);
    lines.emplace_back();
    return 1;
  }

  std::size_t ReadEntity(std::string_view text) {
    constexpr struct {
      std::string_view name;
      std::string_view text;
    } kEntities[] = {
        {"&amp;", "&"}, {"&lt;", "<"}, {"&gt;", ">"}, {"&quot;", "\""}, {"&nbsp;", " "}};
    for (const auto& entity : kEntities)
      if (text.starts_with(entity.name)) {
        Add(entity.text);
        return entity.name.size();
      }
    Add("&");
    return 1;
  }

  std::size_t ReadTag(std::string_view text) {
    const std::size_t end = text.find('>');
    if (end == text.npos) {
      Add("<");
      return 1;
    }
    std::string_view tag = Trim(text.substr(1, end - 1));
    const bool closes = tag.starts_with('/');
    if (closes) tag.remove_prefix(1);
    const std::string_view name = tag.substr(0, tag.find_first_of(" /"));
    if (SameIdentifier(name, "br"))
      lines.emplace_back();
    else if (closes)
      Close(name);
    else
      Open(name, tag);
    return end + 1;
  }

  void Open(std::string_view name, std::string_view tag) {
    Look look = looks_.back();
    const auto is = [name](std::string_view other) { return SameIdentifier(name, other); };
    if (is("b")) {
      look.style.Include(fsBold);
    } else if (is("i")) {
      look.style.Include(fsItalic);
    } else if (is("u")) {
      look.style.Include(fsUnderline);
    } else if (is("s")) {
      look.style.Include(fsStrikeOut);
    } else if (is("sub") || is("sup")) {
      look.rise += (is("sup") ? 1 : -1) * std::abs(look.height) / 4;
      look.height = look.height * 3 / 4;
    } else if (is("font")) {
      ReadColor(Attribute(tag, "color"), look.color);
      if (const auto face = Attribute(tag, "face"); !face.empty()) look.face = face;
      const int points = StrToIntDef(Attribute(tag, "size"), 0);
      if (points > 0) look.height = -MulDiv(points, kPixelsPerInch, 72);
    } else {
      return;
    }
    looks_.push_back(look);
    open_.emplace_back(name);
  }

  // Ends the innermost tag of this name, with all that were left open inside it.
  void Close(std::string_view name) {
    for (std::size_t i = open_.size(); i-- > 0;) {
      if (!SameIdentifier(open_[i], name)) continue;
      open_.resize(i);
      looks_.erase(looks_.begin() + static_cast<std::ptrdiff_t>(i) + 1, looks_.end());
      return;
    }
  }

  std::vector<Look> looks_;  // the first is the surface's own
  std::vector<std::string> open_;
};

// Measures and draws with the surface's font, which comes back at the end.
class HtmlLayout {
 public:
  HtmlLayout(TTeeCanvas* canvas, std::string_view text) : canvas_(canvas) {
    const TFont* font = canvas->Font();
    font_->Assign(canvas->Font());
    lineHeight_ = canvas->FontHeight();
    lines_ = Parser(text, {font->Style(), font->Name(), font->Height(), font->Color()}).lines;
    for (Line& line : lines_) {
      TSize size{0, lineHeight_};
      for (Run& run : line) {
        Select(run.look);
        run.size = {canvas->TextWidth(run.text), canvas->FontHeight()};
        size = {size.cx + run.size.cx, std::max(size.cy, run.size.cy)};
      }
      sizes_.push_back(size);
      extent = {std::max(extent.cx, size.cx), extent.cy + size.cy};
    }
  }
  ~HtmlLayout() { canvas_->Font()->Assign(font_.get()); }

  void Draw(int x, int y, double angle) {
    const double radians = angle * std::numbers::pi / 180;
    const double cosine = std::cos(radians);
    const double sine = std::sin(radians);
    const int align = canvas_->TextAlign();
    int top = align & TA_BOTTOM ? -extent.cy : 0;
    canvas_->SetTextAlign(TA_LEFT);
    for (std::size_t i = 0; i < lines_.size(); ++i) {
      const int width = sizes_[i].cx;
      int left = 0;
      if ((align & TA_CENTER) == TA_CENTER)
        left -= width / 2;
      else if (align & TA_RIGHT)
        left -= width;
      for (const Run& run : lines_[i]) {
        Select(run.look);
        // All stand on one line.
        const int down = top + (sizes_[i].cy - run.size.cy) * 4 / 5 - run.look.rise;
        canvas_->RotateLabel(x + Round(left * cosine + down * sine),
                             y + Round(down * cosine - left * sine), angle, run.text);
        left += run.size.cx;
      }
      top += sizes_[i].cy;
    }
    canvas_->SetTextAlign(align);
  }

  TSize extent;

 private:
  void Select(const Look& look) {
    TFont* font = canvas_->Font();
    font->SetName(look.face);
    font->SetHeight(look.height);
    font->SetStyle(look.style);
    font->SetColor(look.color);
  }

  TTeeCanvas* canvas_;
  Owned<TFont> font_ = MakeOwned<TFont>();
  int lineHeight_;
  std::vector<Line> lines_;
  std::vector<TSize> sizes_;
};

}  // namespace

void HtmlTextOut(TTeeCanvas* canvas, int x, int y, std::string_view text, double angle) {
  HtmlLayout(canvas, text).Draw(x, y, angle);
}

TSize HtmlTextExtent(TTeeCanvas* canvas, std::string_view text) {
  return HtmlLayout(canvas, text).extent;
}

void DrawHtmlText(TTeeCanvas* canvas, int x, int y, bool html, std::string_view text) {
  if (html)
    HtmlTextOut(canvas, x, y, text);
  else
    canvas->TextOut(x, y, text);
}
