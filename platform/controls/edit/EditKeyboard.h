#pragma once

#include "EditField.h"

// Keys and characters of an edit. True when the key was the edit's.
class EditKeyboard {
 public:
  static constexpr char CtrlA = 1;  // what comes when people select all
  explicit EditKeyboard(EditField& field) : field_(field) {}
  bool KeyDown(int key);
  void Char(char c);

 private:
  void MoveLines(int count, bool extend);
  int WordBefore(int position) const;
  int WordAfter(int position) const;

  EditField& field_;
};
