#include "TextMeasuring.h"

#include "CodePages.h"
#include "DrawText.h"
#include "Fonts.h"
#include "SharedCanvases.h"
#include "TextOutput.h"

namespace {

constexpr int kNoHeightLimit = 32000;

template <class Char>
bool IsSpecial(int charset, std::basic_string_view<Char> text) {
  constexpr int kGb2312 = 134, kChineseBig5 = 136, kArabic = 178;
  if (charset == DEFAULT_CHARSET) charset = GetDefFontCharSet();
  if (text.empty() || text.front() < 128) return false;
  return charset == kGb2312 || charset == kChineseBig5 || charset == kArabic;
}

TRect MeasureWith(HDC dc, std::string_view text, int width, unsigned format) {
  TRect rect{0, 0, width, 1};
  DrawText(dc, text, rect, DT_CALCRECT | format);
  return rect;
}

}  // namespace

TSize TextSizeWithFont(TFont* font, std::string_view text, int fontSize) {
  TcxCanvas* canvas = ScreenCanvasInstance();
  if (!canvas) return {};
  canvas->SetCanvasFont(font);
  if (fontSize != 0) canvas->CanvasFont()->SetSize(fontSize);
  return canvas->MeasureTextSize(text);
}

TRect TextRectForRowCount(HDC dc, std::string_view text, int rowCount, bool fitHeight) {
  const TRect line = MeasureWith(dc, text, 0, DT_SINGLELINE);
  if (rowCount == 1) return line;
  const int row = MeasureWith(dc, "Wg", 0, DT_SINGLELINE).Bottom;
  const int limit = rowCount > 0 ? rowCount * row : kNoHeightLimit;
  const auto wrapped = [&](int width) {
    return MeasureWith(dc, text, width, DT_WORDBREAK | DT_NOFULLWIDTHCHARBREAK);
  };
  int low = wrapped(1).Right, high = line.Right;
  while (high - low > 1) {
    const int middle = (low + high) / 2;
    (wrapped(middle).Bottom > limit ? low : high) = middle;
  }
  TRect rect = wrapped(low);
  if (rect.Bottom > limit) rect = wrapped(high);
  if (fitHeight) rect.Bottom = limit;
  return rect;
}

std::string ShortenTextWithEllipsis(std::string_view text, int width, EllipsisPlace place,
                                    HFONT font) {
  if (text.empty() || width < 1) return {};
  const HDC dc = MeasuringDC();
  const HFONT old = SelectObject(dc, font ? font : SystemFont());
  TRect rect{0, 0, width, 32};
  std::string shown;
  DrawText(dc, text, rect,
           (place == EllipsisPlace::Path ? DT_PATH_ELLIPSIS : DT_END_ELLIPSIS) | DT_MODIFYSTRING |
               DT_CALCRECT | DT_SINGLELINE,
           &shown);
  SelectObject(dc, old);
  return shown;
}

std::vector<std::string> SplitTextToLines(HDC dc, std::string_view text, int width) {
  constexpr std::string_view kBreaks = "\r\n", kSpaces = " \t\r\n";
  std::vector<std::string> lines;
  std::size_t start = 0, end = 0;  // of the line so far
  int lineWidth = 0;
  std::size_t lineBreak = text.find_first_of(kBreaks);
  const auto finishLine = [&](std::size_t next) {
    if (end > start) lines.emplace_back(text.substr(start, end - start));
    start = end = std::min(next, text.size());
    lineWidth = 0;
  };
  const auto widthOf = [&](std::size_t from, std::size_t to) {
    return GetTextExtentPoint32(dc, text.substr(from, to - from)).cx;
  };
  while (end < text.size()) {
    const std::size_t word = std::min(text.find_first_not_of(kSpaces, end), text.size());
    if (lineBreak < end) lineBreak = text.find_first_of(kBreaks, end);
    if (lineBreak < word) {
      end = lineBreak;
      finishLine(text.find_first_not_of(kBreaks, lineBreak));
      continue;
    }
    const std::size_t wordEnd = std::min(text.find_first_of(kSpaces, word), text.size());
    lineWidth += widthOf(end, wordEnd);
    if (lineWidth > width && end > start && word < text.size()) {
      finishLine(word);
      lineWidth = widthOf(word, wordEnd);
    }
    end = wordEnd;
  }
  finishLine(text.size());
  return lines;
}

bool IsSpecialCharsetText(int charset, std::string_view text) {
  return IsSpecial(charset, text);
}

bool IsSpecialCharsetText(int charset, std::u16string_view text) {
  return IsSpecial(charset, text);
}
