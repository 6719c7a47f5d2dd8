#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "EditMessages.h"
#include "TextRange.h"

// The text of an edit, with the latest change that can be taken back.
class EditText {
 public:
  const std::string& Text() const { return text_; }
  int Length() const { return static_cast<int>(text_.size()); }
  char operator[](int index) const { return text_[static_cast<std::size_t>(index)]; }
  std::string_view Part(TextRange range) const;

  // Another text, without a way back.
  void Assign(std::string text);
  void Replace(TextRange range, std::string_view by, EditUndo undo);

  // What is typed or deleted in one go is one change; this ends it.
  void EndChange() { open_ = false; }
  bool CanUndo() const { return undo_.has_value(); }
  void ForgetUndo() { undo_.reset(); }
  struct Change {
    TextRange replaced;
    int inserted;
  };
  // The change that Undo would make now; afterwards Undo takes that back.
  Change UndoChange() const;
  void Undo();

  // Steps of Ctrl with the arrow keys, and what a double click selects.
  int NextWord(int position) const;
  int PreviousWord(int position) const;
  TextRange WordAt(int position) const;

 private:
  struct Step {
    int position;
    int inserted;         // bytes that stand there now
    std::string removed;  // and what stood there before
  };
  bool Extends(TextRange range, std::string_view by);
  void Join(TextRange range, std::string_view by);

  std::string text_;
  std::optional<Step> undo_;
  bool open_ = false;  // the next change may belong to the same step
};
