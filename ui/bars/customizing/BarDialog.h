#pragma once

#include "MessageBox.h"

class TButton;

// A question of the bars, with OK and Cancel at its foot.
class BarDialog : public TForm {
  CLASS(BarDialog, TForm)
 public:
  virtual void CreateDialog(const std::string& caption, TSize client, TFont* font);

 protected:
  TButton* OkButton() const { return ok_; }
  // Behind all others in the tab order.
  void AddButtons();
  template <class Control>
  Control* Add(const std::string& caption, const TRect& bounds) {
    auto* control = New<Control>(this);
    control->SetParent(this);
    control->SetCaption(caption);
    control->SetBoundsRect(bounds);
    return control;
  }

 private:
  TButton* ok_ = nullptr;
};

// False also when who asks has gone meanwhile.
bool IsConfirmed(TObject* asking, const std::string& question, int buttons = MB_YESNO);
// Says why something cannot be done.
void Refuse(const std::string& reason);
