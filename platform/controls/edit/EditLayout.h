#pragma once

#include <span>
#include <vector>

#include "ControlTypes.h"
#include "EditText.h"
#include "GdiObjects.h"

// How wide the characters of a font are.
struct CharWidths {
  explicit CharWidths(HFONT font);
  int operator[](char c) const { return width[static_cast<unsigned char>(c)]; }

  std::span<const std::uint16_t> width;
  int height;
  int average;
};

// Where the characters of an edit's text stand: its lines, wrapped or not, and the way between
// positions and points. A change lays out only the paragraphs that it touches.
class EditLayout {
 public:
  explicit EditLayout(const EditText& text) : text_(text) {}

  struct Format {
    bool multiLine = false;
    bool wrap = false;
    TAlignment alignment = taLeftJustify;
    char password = '\0';  // stands for every character
    bool operator==(const Format&) const = default;
  };
  const Format& GetFormat() const { return format_; }
  void SetFormat(const Format& format);
  void SetFont(HFONT font);
  // Where text may stand in the client area.
  const TRect& Area() const { return area_; }
  void SetArea(const TRect& area);
  void Replaced(TextRange range, int inserted);

  // --- Lines ---
  int LineCount() const { return static_cast<int>(lines_.size()); }
  int LineOf(int position) const;
  int LineStart(int line) const { return At(line).start + (line < shiftedFrom_ ? 0 : shift_); }
  TextRange LineText(int line) const;   // without its break
  int LastPlace(int line) const;        // the rightmost place of the caret
  TextRange WholeLine(int line) const;  // with its break
  // The neighbouring places of the caret, which never stands inside a break.
  int Before(int position) const;
  int After(int position) const;
  int LineHeight() const { return widths_.height; }
  int AverageWidth() const { return widths_.average; }
  int TextWidth() const;  // of the widest line

  // --- Points, in the client area ---
  TPoint PointAt(int position) const;
  int XInLine(int line, int position) const;  // also behind the end of a wrapped line
  int CharAt(TPoint point) const;             // the character there, or the nearest of its line
  int PlaceAt(TPoint point) const;            // the nearest place for the caret
  int LineAt(int y) const;

  // --- What is in view ---
  int ScrolledX() const { return scrolledX_; }
  int FirstLine() const { return firstLine_; }
  int VisibleLines() const;
  // As far as there is text; False when nothing moves.
  bool ScrollTo(int x, int line);
  bool ShowPosition(int position);

 private:
  struct Line {
    int start;  // ask LineStart
    int width;
    bool afterBreak;  // not wrapped
  };
  const Line& At(int line) const { return lines_[static_cast<std::size_t>(line)]; }
  void Rebuild();
  void ShiftFrom(int line, int growth);
  bool IsBreak(int position) const;
  int BreakLength(int position) const;
  int Advance(char c, int x) const;
  int LayOutParagraph(int start, std::vector<Line>& lines) const;
  int LeftOf(int line) const;
  int FindInLine(int line, int x, bool nearest) const;

  const EditText& text_;
  Format format_;
  CharWidths widths_{nullptr};
  TRect area_;
  std::vector<Line> lines_{{0, 0, true}};
  // Typing moves the starts of all lines below, which are told so only once.
  int shiftedFrom_ = 0;
  int shift_ = 0;
  mutable int widest_ = -1;  // of the lines; -1: to be looked for
  int scrolledX_ = 0;
  int firstLine_ = 0;
};
