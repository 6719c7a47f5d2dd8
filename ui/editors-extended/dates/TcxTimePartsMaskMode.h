#pragma once

#include "TcxMaskEditStandardMode.h"
#include "TimeTyping.h"

// A mask of fixed width for dates and times. A separator, whichever it is, ends a part ("1:30" is
// 01:30). In a time a deleted digit is a 0, and the half of the day can't be deleted.
class TcxTimePartsMaskMode : public TcxMaskEditStandardMode {
  CLASS(TcxTimePartsMaskMode, TcxMaskEditStandardMode)
 public:
  char GetBlankChar(int position) override;
  std::optional<TcxMaskText> Type(const TcxMaskText& before, char key) override;

 protected:
  // The part of a time at a position, counted from 1.
  virtual std::optional<TimePlace> TimePartAt(int position) { return std::nullopt; }

  std::optional<TcxMaskText> Put(TcxMaskText text, int index, char c) override;
  bool IsLiteralTyped(char literal, char c) const override;
  void FinishField(std::string& text, int start, int typed, int end) override;
  std::string WithoutSelection(const TcxMaskText& shown) override;

 private:
  bool ShowsWholeTime();
  std::optional<TcxMaskText> TypeHalfDay(const TcxMaskText& before, char key);
};
