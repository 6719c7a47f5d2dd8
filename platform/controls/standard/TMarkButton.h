#pragma once

#include "TButton.h"

// A mark with a caption beside it: what check boxes and radio buttons have in common.
class TMarkButton : public TButtonControl {
  CLASS(TMarkButton, TButtonControl)
 public:
  // The caption's side: taRightJustify puts it behind the mark.
  TLeftRight Alignment() const { return alignment_; }
  void SetAlignment(TLeftRight value);
  bool WordWrap() const { return wordWrap_; }
  void SetWordWrap(bool value);

 protected:
  // Of the theme's "Button" class.
  virtual int MarkPart() { return 0; }
  virtual int MarkState(int look) { return look; }
  void PaintButton(HDC dc, const TRect& rect, TOwnerDrawState state) override;
  bool CanAutoSize(int& width, int& height) override;
  bool CanResize(int& width, int& height) override;
  void Loaded() override;
  void Dispatch(TMessage& message) override;

 private:
  TLeftRight alignment_ = taRightJustify;
  bool wordWrap_ = false;
};
