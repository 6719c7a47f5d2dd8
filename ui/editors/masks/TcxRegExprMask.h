#pragma once

#include <optional>

#include "TcxRegExpr.h"

// What typing makes of a text under a regular expression. A change that the expression refuses
// answers nothing; text behind a change goes when it fits there no longer.
//
// With Completes, characters that can only stand there come and go by themselves, and the caret
// passes them with the one before them.
class TcxRegExprMask : public TObject {
  CLASS(TcxRegExprMask, TObject)
 public:
  struct Range {
    int start = 0;
    int end = 0;
    bool IsEmpty() const { return start == end; }
  };
  struct Change {
    std::string text;
    int caret = 0;
  };

  void Create() override { Create(false); }
  virtual void Create(bool completes);

  void Compile(std::string_view mask) { engine_.Compile(mask); }  // raises EcxRegExprError
  bool IsCompiled() const { return engine_.IsCompiled(); }
  void SetIgnoreCase(bool value) { engine_.IgnoreCase = value; }

  // All of these need a compiled mask.
  std::string EmptyText() { return Forced(""); }
  // What the mask takes of a text.
  std::string Format(std::string_view text);
  // With acceptsBeginnings, the text may end early.
  bool IsTextValid(std::string_view text, bool acceptsBeginnings);

  // Without a selection its range is the caret.
  std::optional<Change> Type(std::string_view text, Range selection, char c);
  // Whether this one is among the characters before the caret that came by themselves.
  bool IsForcedBefore(std::string_view text, int caret, char c);
  std::optional<Change> Backspace(std::string_view text, Range selection);
  std::optional<Change> Delete(std::string_view text, Range selection);
  int CaretLeft(std::string_view text, int caret);
  int CaretRight(std::string_view text, int caret);

 private:
  void CharForced(char c) { forced_ += c; }
  void ForcedCharRemoved() { ++removed_; }
  // Answers whether the text fits from its beginning.
  bool Read(std::string_view text);
  std::string Forced(std::string_view text);
  std::string ForcedNow();
  bool Fits(std::string_view text, std::string_view tail) {
    return Read(text) && engine_.AdvanceText(tail) == tail;
  }
  Range BehindBeginning(std::string_view text, Range range);
  Change Join(std::string text, std::string_view tail);
  std::optional<Change> Remove(std::string_view text, Range range);

  TcxRegExpr engine_;
  std::string forced_;
  int removed_ = 0;
  bool completes_ = false;
};
