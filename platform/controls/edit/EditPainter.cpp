#include "EditPainter.h"

#include <algorithm>

#include "Clipping.h"
#include "Fills.h"
#include "SavedDC.h"
#include "SystemColors.h"
#include "TextOutput.h"

namespace {

// How far the selection reaches over a line's end, to show that its break is selected.
constexpr int kBreakWidth = 4;

// The characters of a line that lie between two places of the client area.
TextRange VisiblePart(const EditLayout& layout, int line, int y, const TRect& update) {
  TextRange part = layout.LineText(line);
  const int end = part.end;
  part.start = layout.CharAt({update.Left, y});
  // Letters may lean over their neighbours.
  part.start = std::max(part.start - 1, layout.LineStart(line));
  part.end = std::min(layout.CharAt({update.Right, y}) + 2, end);
  return part;
}

void DrawPart(HDC dc, const EditField& field, int line, TextRange part, int y) {
  const EditLayout& layout = field.Layout();
  const std::string_view text = field.Text().Part(part);
  const int x = layout.XInLine(line, part.start);
  if (const char password = layout.GetFormat().password)
    TextOut(dc, x, y, std::string(text.size(), password));
  else if (layout.GetFormat().multiLine)
    TabbedTextOut(dc, x, y, text, layout.XInLine(line, layout.LineStart(line)));
  else
    TextOut(dc, x, y, text);
}

}  // namespace

void PaintEditText(HDC dc, const EditField& field, const TRect& update) {
  const EditLayout& layout = field.Layout();
  const SavedDC saved(dc);
  SetBkMode(dc, TRANSPARENT);
  const TextRange selection = field.ShowsSelection() ? field.Selection() : TextRange();
  const int height = layout.LineHeight();
  // No line is cut: what has no room is scrolled to.
  const int last =
      std::min(layout.LineAt(update.Bottom - 1), layout.FirstLine() + layout.VisibleLines() - 1);
  for (int line = std::max(layout.LineAt(update.Top), layout.FirstLine()); line <= last; ++line) {
    const int y = layout.Area().Top + (line - layout.FirstLine()) * height;
    const TextRange whole = layout.LineText(line);
    const TextRange part = VisiblePart(layout, line, y, update);
    DrawPart(dc, field, line, part, y);

    if (selection.IsEmpty() || selection.end <= whole.start ||
        selection.start >= layout.WholeLine(line).end)
      continue;
    TRect marked{layout.XInLine(line, std::max(selection.start, whole.start)), y,
                 layout.XInLine(line, std::min(selection.end, whole.end)), y + height};
    if (selection.end > whole.end && line + 1 < layout.LineCount()) marked.Right += kBreakWidth;
    const SavedDC outside(dc);
    IntersectClipRect(dc, marked);
    FillRect(dc, marked, GetSysColorBrush(COLOR_HIGHLIGHT));
    SetTextColor(dc, GetSysColor(COLOR_HIGHLIGHTTEXT));
    DrawPart(dc, field, line, part, y);
  }
}
