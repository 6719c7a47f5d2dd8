#pragma once

#include "BarDialog.h"

class TdxBarItem;

// What an item opens where it is shown as a button: something to choose from and, in a column
// beside it, the buttons. Font and texts are those of the bars.
class TdxBarItemDialog : public BarDialog {
  CLASS(TdxBarItemDialog, BarDialog)
 public:
  virtual void CreateForItem(const TdxBarItem* item, const std::string& caption);
  int Margin() const { return margin_; }
  // There the content goes, before the buttons come; the dialog gets the size that it needs.
  TRect MakeRoom(TSize content);
  // OK and Cancel, at the top of the column.
  void AddButtons();
  // At its foot; -1 is the last one.
  TButton* AddFootButton(const std::string& caption, int place);

 private:
  TButton* AddButton(const std::string& caption, int top);

  TSize button_;
  int margin_ = 0;
};
