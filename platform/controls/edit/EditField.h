#pragma once

#include <optional>
#include <string>

#include "EditLayout.h"
#include "EditMessages.h"
#include "MessageLoop.h"
#include "WindowTypes.h"

// What one edit window holds: its text, the selection, and what of it is in view. Everything that
// changes the text tells the parent, whose handlers may end the window; callers return then.
class EditField {
 public:
  void Attach(HWND window) { window_ = window; }
  HWND Window() const { return window_; }
  bool Has(std::uint32_t styles) const;
  bool IsReadOnly() const { return Has(ES_READONLY); }

  const EditText& Text() const { return text_; }
  const EditLayout& Layout() const { return layout_; }

  // --- Selection: the caret stands at the end that moves ---
  int Anchor() const { return anchor_; }
  int Caret() const { return caret_; }
  TextRange Selection() const;
  bool IsSelected(TextRange range) const { return !range.IsEmpty() && range == Selection(); }
  std::string_view SelectedText() const { return text_.Part(Selection()); }
  void Select(int anchor, int caret);
  void MoveCaret(int position, bool extend);
  void ShowCaretPlace();
  // Where Up and Down began, in pixels of the text; -1 after any other way to a place.
  int Column() const { return column_; }
  void KeepColumn(int value) { column_ = value; }

  // --- Changes ---
  void SetText(std::string_view text, bool tell = true);
  void ReplaceSelection(std::string_view text, EditUndo undo);
  void SetTarget(TextRange range) { target_ = range; }
  void Clear();
  void Delete(TextRange range);
  void Undo();
  void EndChange() { text_.EndChange(); }
  void ForgetUndo() { text_.ForgetUndo(); }
  // What the user types or pastes: as much as fits, in the wanted case.
  void Insert(std::string text);

  // --- Look ---
  void TakeFormat();  // after a change of style
  void SetFont(HFONT font);
  void SetPassword(char value);
  char Password() const { return password_; }
  void SetMargins(int which, int left, int right);
  int LeftMargin() const { return leftMargin_; }
  int RightMargin() const { return rightMargin_; }
  void SetTextRect(const TRect* rect);  // nil: the client area
  void Resize();
  void SetFocused(bool value);
  bool IsFocused() const { return focused_; }
  bool ShowsSelection() const { return focused_ || Has(ES_NOHIDESEL); }

  void ScrollTo(int x, int line, bool tell = true);
  void SetUsesBars(std::uint32_t styles) { bars_ = styles; }
  void UpdateScrollBars();

  int limit = 0;  // 0: none
  bool modified = false;

 private:
  void Replace(TextRange range, std::string_view by, EditUndo undo);
  void ReplaceAround(TextRange range, std::string_view by, bool isHis);
  void ShowPlaces();
  void Changed();
  void TellChange();
  void Tell(int notice) { NotifyParent(window_, notice); }
  bool IsEndInView() const {
    return layout_.FirstLine() + layout_.VisibleLines() >= layout_.LineCount();
  }
  // A short text that is to be read is none that somebody follows.
  bool StandsAtEnd() const { return IsEndInView() && (growsAtEnd_ || layout_.FirstLine() > 0); }
  bool SelectsAnother() const { return !Has(ES_MULTILINE) && !Has(ES_KEEPCARET); }
  void PlaceCaret();
  void InvalidateFrom(int line);
  void InvalidateLines(int first, int last);

  HWND window_;
  EditText text_;
  EditLayout layout_{text_};
  int anchor_ = 0;
  int caret_ = 0;
  int column_ = -1;
  int leftMargin_ = 0;
  int rightMargin_ = 0;
  std::optional<TextRange> target_;
  struct Emptied {
    std::string text;
    int anchor;
    int caret;
  };
  std::optional<Emptied> emptied_;  // what a handler of a change has taken away
  TRect textRect_;  // empty: the client area
  std::uint32_t bars_ = 0;
  char password_ = '\0';
  bool focused_ = false;
  bool updatingBars_ = false;
  bool tellingChange_ = false;
  bool growsAtEnd_ = false;  // by lines of the program
  bool isAnother_ = false;   // the text that code has set: who types replaces it
};
