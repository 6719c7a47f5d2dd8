#pragma once

#include "TMenuItem.h"

class TCustomForm;

// The menu bar of a form, between its caption and its client area.
class TMainMenu : public TMenu {
  CLASS(TMainMenu, TMenu)
 public:
  void SetForm(TCustomForm* form);
  // Of one row; a window that is too narrow for it has more.
  int BarHeight() const;
  // Lays out and draws the bar in the form's frame, and follows mouse and keyboard there. True when
  // the message is done.
  bool HandleFormMessage(TMessage& message);

 protected:
  void Destroy() override;
  void MenuChanged() override;

 private:
  class Bar;
  Bar* bar_ = nullptr;
};
