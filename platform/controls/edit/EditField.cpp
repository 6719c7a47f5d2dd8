#include "EditField.h"

#include <algorithm>

#include "Guards.h"
#include "Input.h"
#include "MessageLoop.h"
#include "Messages.h"
#include "ScrollBars.h"
#include "Store.h"
#include "Text.h"
#include "TextChange.h"
#include "WindowApi.h"
#include "WindowPainting.h"

bool EditField::Has(std::uint32_t styles) const {
  return (GetWindowStyle(window_) & styles) == styles;
}

// --- Selection ---

TextRange EditField::Selection() const {
  return {std::min(anchor_, caret_), std::max(anchor_, caret_)};
}

void EditField::Select(int anchor, int caret) {
  isAnother_ = false;
  text_.EndChange();
  column_ = -1;
  anchor = std::clamp(anchor, 0, text_.Length());
  caret = std::clamp(caret, 0, text_.Length());
  if (anchor == anchor_ && caret == caret_) return;
  const TextRange old = Selection();
  const bool sameAnchor = anchor == anchor_;
  const int oldCaret = std::exchange(caret_, caret);
  anchor_ = anchor;
  if (ShowsSelection()) {
    const TextRange now = Selection();
    if (sameAnchor) {
      InvalidateLines(layout_.LineOf(std::min(oldCaret, caret)),
                      layout_.LineOf(std::max(oldCaret, caret)));
    } else {
      if (!old.IsEmpty()) InvalidateLines(layout_.LineOf(old.start), layout_.LineOf(old.end));
      if (!now.IsEmpty()) InvalidateLines(layout_.LineOf(now.start), layout_.LineOf(now.end));
    }
  }
  PlaceCaret();
}

void EditField::MoveCaret(int position, bool extend) {
  Select(extend ? anchor_ : position, position);
  ShowCaretPlace();
}

void EditField::ShowCaretPlace() {
  const int x = layout_.ScrolledX();
  const int line = layout_.FirstLine();
  if (!layout_.ShowPosition(caret_)) return;
  const int newX = layout_.ScrolledX();
  const int newLine = layout_.FirstLine();
  InvalidateRect(window_, nullptr, false);
  PlaceCaret();
  UpdateScrollBars();
  if (newX != x) Tell(EN_HSCROLL);
  if (newLine != line) Tell(EN_VSCROLL);
}

// --- Changes ---

// Who is in the text goes on behind what is his; a handler of his own change answers him, whatever
// it looks like. Another text waits to be replaced. He may empty it on the way, as a program does
// that shows its record again.
void EditField::SetText(std::string_view text, bool tell) {
  text_.ForgetUndo();
  if (text == text_.Text()) return;
  const auto emptied = tellingChange_ ? std::exchange(emptied_, {}) : std::nullopt;
  if (emptied) {
    Replace({}, emptied->text, EditUndo::None);
    anchor_ = emptied->anchor;
    caret_ = emptied->caret;
  }
  const std::string_view before = text_.Text();
  std::optional<Emptied> emptying;
  if (text.empty() && tellingChange_) emptying = {std::string(before), anchor_, caret_};
  const bool isSelected = Selection().Length() == text_.Length();
  const bool isHis =
      (tellingChange_ && !isSelected && !emptied) || HasWhatIsTyped(before, isSelected, text);
  isAnother_ = !isHis || (isAnother_ && !focused_);
  if (isSelected) anchor_ = caret_ = text_.Length();
  const TextChange change = ChangeBetween(before, text);
  ReplaceAround(change.replaced, change.by, true);
  emptied_ = std::move(emptying);
  if (!isHis) {
    anchor_ = 0;
    caret_ = focused_ && SelectsAnother() ? text_.Length() : 0;
    growsAtEnd_ = false;
    ScrollTo(0, 0, false);
    PlaceCaret();
  }
  InvalidateRect(window_, nullptr, false);
  const HWND window = window_;
  if (isHis && focused_ && (emptied || !Has(ES_MULTILINE))) ShowCaretPlace();
  if (tell && IsWindow(window)) TellChange();
}

void EditField::TellChange() {
  const ScopedValue telling(tellingChange_, true);
  Tell(EN_CHANGE);
}

void EditField::Replace(TextRange range, std::string_view by, EditUndo undo) {
  // Wrapping may change the line above, before or after.
  const auto firstChanged = [&] {
    return layout_.LineOf(layout_.GetFormat().wrap ? std::max(range.start - 1, 0) : range.start);
  };
  const int lines = layout_.LineCount();
  const int line = firstChanged();
  const TPoint scrolled{layout_.ScrolledX(), layout_.FirstLine()};
  emptied_.reset();
  text_.Replace(range, by, undo, IsSelected(range));
  layout_.Replaced(range, static_cast<int>(by.size()));
  anchor_ = caret_ = range.start + static_cast<int>(by.size());
  // With less text there may be less to scroll.
  if (scrolled != TPoint{layout_.ScrolledX(), layout_.FirstLine()})
    InvalidateRect(window_, nullptr, false);
  else if (layout_.LineCount() == lines && layout_.LineOf(caret_) == line &&
           !layout_.GetFormat().wrap)
    InvalidateLines(line, line);
  else
    InvalidateFrom(std::min(line, firstChanged()));
}

void EditField::ShowPlaces() {
  column_ = -1;
  PlaceCaret();
  UpdateScrollBars();
}

void EditField::Changed() {
  isAnother_ = false;
  modified = true;
  ShowPlaces();
  const HWND window = window_;
  ShowCaretPlace();
  if (IsWindow(window)) TellChange();
}

// Who reads, marks or types in the rest stays there, as where a program writes its log. What comes
// at his caret goes before it if it belongs to his text.
void EditField::ReplaceAround(TextRange range, std::string_view by, bool isHis) {
  const int growth = static_cast<int>(by.size()) - range.Length();
  // A new line goes above him who stands at the beginning of the next one.
  const bool goesBefore =
      isHis || (range.IsEmpty() && (range.start == 0 || text_[range.start - 1] == '\n'));
  const auto follow = [&](int place) {
    if (place < range.start || (place == range.start && !goesBefore)) return place;
    if (place >= range.end) return place + growth;
    return isHis ? range.start + PlaceBehind(text_.Part({range.start, place}), by)
                 : std::min(place, range.end + growth);
  };
  const int anchor = follow(anchor_);
  const int caret = follow(caret_);
  const bool isAtEnd = range.end == text_.Length();
  if (range.IsEmpty()) growsAtEnd_ = isAtEnd;
  const bool followsEnd = StandsAtEnd() || (isAtEnd && IsEndInView());
  const int first = layout_.FirstLine();
  const bool isAbove = range.start < layout_.LineStart(first);
  const int before = layout_.LineCount();
  Replace(range, by, EditUndo::None);
  anchor_ = anchor;
  caret_ = caret;
  ShowPlaces();  // a bar that comes now may scroll to the caret
  const int lines = layout_.LineCount();
  ScrollTo(layout_.ScrolledX(),
           followsEnd ? lines
           : isAbove  ? first + lines - before
                      : first,
           false);
}

void EditField::ReplaceSelection(std::string_view text, EditUndo undo) {
  if (const auto target = std::exchange(target_, {})) {
    ReplaceAround(*target, text, false);
    return TellChange();
  }
  const bool isByProgram = undo == EditUndo::None;
  // It was selected for who types, not for the program.
  if (isByProgram && isAnother_) Select(0, 0);
  const TextRange range = Selection();
  if (range.IsEmpty() && text.empty()) return;
  // What a command changes is a step of its own, and who takes it back types on behind it.
  if (isByProgram) Select(range.end, range.end);
  Replace(range, text, isByProgram ? EditUndo::Change : undo);
  if (isByProgram) text_.EndChange();
  Changed();
}

void EditField::Delete(TextRange range) {
  if (range.IsEmpty() || IsReadOnly()) return;
  Replace(range, {}, EditUndo::Change);
  Changed();
}

// By a command, not by a key.
void EditField::Clear() {
  if (IsReadOnly()) return;
  const TextRange range = Selection();
  Select(range.end, range.end);
  Delete(range);
}

void EditField::Undo() {
  if (!text_.CanUndo() || IsReadOnly()) return;
  const EditText::Change change = text_.UndoChange();
  text_.Undo(IsSelected(change.replaced));
  layout_.Replaced(change.replaced, change.inserted);
  // Who types on must not replace what has just come back.
  caret_ = change.replaced.start + change.inserted;
  anchor_ = change.selects ? change.replaced.start : caret_;
  InvalidateRect(window_, nullptr, false);
  Changed();
}

void EditField::Insert(std::string text) {
  if (IsReadOnly()) return;
  if (Has(ES_UPPERCASE)) text = AnsiUpperCase(text);
  if (Has(ES_LOWERCASE)) text = AnsiLowerCase(text);
  if (limit > 0) {
    const int room = std::max(limit - text_.Length() + Selection().Length(), 0);
    if (std::ssize(text) > room) {
      Beep();
      if (room == 0) return;
      text.resize(static_cast<std::size_t>(room));
    }
  }
  SendMessage(window_, EM_REPLACESEL, true, reinterpret_cast<LPARAM>(text.c_str()));
}

// --- Look ---

void EditField::TakeFormat() {
  const std::uint32_t style = GetWindowStyle(window_);
  const bool multiLine = style & ES_MULTILINE;
  const TAlignment alignment = style & ES_CENTER  ? taCenter
                               : style & ES_RIGHT ? taRightJustify
                                                  : taLeftJustify;
  const bool wrap = multiLine && !(style & ES_AUTOHSCROLL) && !(bars_ & WS_HSCROLL);
  layout_.SetFormat({multiLine, wrap, alignment, multiLine ? '\0' : password_});
  Resize();
}

void EditField::SetFont(HFONT font) {
  layout_.SetFont(font);
  Resize();
}

void EditField::SetPassword(char value) {
  if (Store(password_, value)) TakeFormat();
}

void EditField::SetMargins(int which, int left, int right) {
  if (which & EC_LEFTMARGIN) leftMargin_ = left;
  if (which & EC_RIGHTMARGIN) rightMargin_ = right;
  Resize();
}

void EditField::SetTextRect(const TRect* rect) {
  textRect_ = rect ? *rect : TRect();
  Resize();
}

void EditField::Resize() {
  TRect area = GetClientRect(window_);
  if (!textRect_.IsEmpty()) area = textRect_;
  area.Left += leftMargin_;
  area.Right = std::max(area.Right - rightMargin_, area.Left);
  // A single line stands in the middle.
  if (!Has(ES_MULTILINE)) area.Top += std::max(area.Height() - layout_.LineHeight(), 0) / 2;
  // Who writes goes on seeing his line.
  const bool isWriting = focused_ && Has(ES_MULTILINE) && !IsReadOnly();
  const bool seesCaret = isWriting && PtInRect(layout_.Area(), layout_.PointAt(caret_));
  const int top = StandsAtEnd() ? text_.Length() : layout_.LineStart(layout_.FirstLine());
  layout_.SetArea(area);
  layout_.ScrollTo(layout_.ScrolledX(), layout_.LineOf(top));
  if (seesCaret) layout_.ShowPosition(caret_);
  InvalidateRect(window_, nullptr, false);
  PlaceCaret();
  UpdateScrollBars();
}

void EditField::SetFocused(bool value) {
  focused_ = value;
  if (value && isAnother_ && SelectsAnother()) Select(0, text_.Length());
  if (value) {
    CreateCaret(window_, 1, layout_.LineHeight());
    PlaceCaret();
    ShowCaret(window_);
  } else {
    DestroyCaret();
  }
  if (!Selection().IsEmpty()) InvalidateRect(window_, nullptr, false);
}

void EditField::PlaceCaret() {
  if (focused_) SetCaretPos(layout_.PointAt(caret_));
}

void EditField::InvalidateLines(int first, int last) {
  const TRect client = GetClientRect(window_);
  const int top = layout_.Area().Top;
  const int height = layout_.LineHeight();
  const TRect rect{client.Left, top + (first - layout_.FirstLine()) * height, client.Right,
                   top + (last + 1 - layout_.FirstLine()) * height};
  InvalidateRect(window_, &rect, false);
}

void EditField::InvalidateFrom(int line) {
  const int last = layout_.FirstLine() + layout_.VisibleLines() + 1;
  InvalidateLines(std::min(line, last), last);
}

// --- Scrolling ---

void EditField::ScrollTo(int x, int line, bool tell) {
  const int oldX = layout_.ScrolledX();
  const int oldLine = layout_.FirstLine();
  if (!layout_.ScrollTo(x, line)) return;
  const bool across = layout_.ScrolledX() != oldX;
  const bool down = layout_.FirstLine() != oldLine;
  InvalidateRect(window_, nullptr, false);
  PlaceCaret();
  UpdateScrollBars();
  if (tell && across) Tell(EN_HSCROLL);
  if (tell && down) Tell(EN_VSCROLL);
}

// A bar that comes or goes changes the room and so perhaps the lines: the second look settles it.
void EditField::UpdateScrollBars() {
  if (updatingBars_ || bars_ == 0) return;
  const ScopedValue updating(updatingBars_, true);
  for (int look = 0; look < 2; ++look) {
    if (bars_ & WS_VSCROLL)
      SetScrollInfo(window_, SB_VERT,
                    {layout_.LineCount() - 1, layout_.VisibleLines(), layout_.FirstLine()});
    if (bars_ & WS_HSCROLL)
      SetScrollInfo(window_, SB_HORZ,
                    {layout_.TextWidth(), layout_.Area().Width(), layout_.ScrolledX()});
  }
}
