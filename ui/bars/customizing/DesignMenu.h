#pragma once

#include <functional>

#include "TPopupMenu.h"

// What designers can do with a list of the "Customize" window.
class DesignMenu : public TPopupMenu {
  CLASS(DesignMenu, TPopupMenu)
 public:
  struct Entry {
    std::string caption;
    std::function<void()> action = {};
    std::function<bool()> canRun = {};     // always, without
    std::function<bool()> isChecked = {};  // a plain entry, without
    TShortCut shortCut = 0;
  };
  TMenuItem* AddEntry(const Entry& entry, TMenuItem* parent = nullptr);
  void AddLine();
  void Popup(int x, int y) override;
};
