#pragma once

#include "MaskTypes.h"

class TcxMaskEditCustomMode;

// What is typed or pasted into a masked field from its start on, as it came. The mask shows it as
// long as it can take each character; then the field has the text itself.
class TypedText {
 public:
  // Typing begins in this text, at its caret. Over all that stood there, it is the empty one.
  void Begin(const TcxMaskText& from, bool replacesAll);
  // Nobody has moved the caret or changed the text since.
  bool GoesOn(const TcxMaskText& shown) const { return !keys_.empty() && shown == shown_; }
  bool ReplacesAll(const std::string& shown) const {
    return replacesAll_ && !keys_.empty() && shown == shown_.text;
  }
  // All that was typed has been taken back by Backspace: typing begins anew.
  bool IsErased(const TcxMaskText& shown) const {
    return replacesAll_ && keys_.empty() && shown.text == from_.text && shown.start == from_.start;
  }

  // What the field shows then.
  TcxMaskText Type(std::string_view text, TcxMaskEditCustomMode& mode);
  TcxMaskText Backspace(TcxMaskEditCustomMode& mode);

  // The field shows it in another form: typing goes on behind the number at the caret.
  TcxMaskText ShowAs(const std::string& text);

  // The shown text in the words of who typed it, with what still stands behind them.
  std::string Of(const std::string& shown) const;

 private:
  TcxMaskText Show(TcxMaskEditCustomMode& mode);

  TcxMaskText from_;
  std::string keys_;
  TcxMaskText shown_;
  bool replacesAll_ = false;
};
