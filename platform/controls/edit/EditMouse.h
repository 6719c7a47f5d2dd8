#pragma once

#include "EditField.h"

// Pressing, clicking several times, and dragging in an edit.
class EditMouse {
 public:
  explicit EditMouse(EditField& field) : field_(field) {}
  void Press(TPoint point, bool extend);
  void PressAgain(TPoint point);  // the second press of a double click
  void Move(TPoint point);
  void Release();
  // While the mouse is held outside, the text goes on moving below it.
  static constexpr std::uintptr_t kTimer = 0xED17;
  void Tick();

 private:
  enum class By { Character, Word, Line };
  TextRange UnitAt(TPoint point) const;
  void Begin(By unit, TPoint point);
  void ShowPressed();

  EditField& field_;
  bool dragging_ = false;
  bool scrolling_ = false;
  By by_ = By::Character;
  TextRange first_;  // what the press has selected stays selected
  TPoint last_;
  bool isDoubleClick_ = false;  // the next press may be the third
};
