#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "EditMessages.h"
#include "GapText.h"

// The text of an edit, with the latest change that can be taken back.
class EditText {
 public:
  int Length() const { return text_.Length(); }
  char operator[](int index) const { return text_[index]; }
  // These hold until the next call.
  std::string_view Text() const { return Part({0, Length()}); }
  std::string_view Part(TextRange range) const { return text_.Part(range); }

  void Replace(TextRange range, std::string_view by, EditUndo undo, bool isSelected = false);

  // What is typed or deleted letter by letter is one change; this ends it.
  void EndChange() { open_ = false; }
  bool CanUndo() const { return undo_.has_value(); }
  void ForgetUndo() { undo_.reset(); }
  struct Change {
    TextRange replaced;
    int inserted;
    bool selects;  // what comes back was selected when it went
  };
  // The change that Undo would make now; afterwards Undo takes that back.
  Change UndoChange() const;
  void Undo(bool isSelected);

  // Steps of Ctrl with the arrow keys, and what a double click selects.
  int NextWord(int position) const;
  int PreviousWord(int position) const;
  TextRange WordAt(int position) const;

 private:
  struct Step {
    int position;
    int inserted;         // bytes that stand there now
    std::string removed;  // and what stood there before
    bool wasSelected = false;
  };
  TextRange NumberAt(int position) const;
  bool Extends(TextRange range, std::string_view by);
  void Join(TextRange range, std::string_view by);

  GapText text_;
  std::optional<Step> undo_;
  bool open_ = false;  // the next change may belong to the same step
};
