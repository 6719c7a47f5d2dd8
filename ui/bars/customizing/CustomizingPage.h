#pragma once

#include <string>

#include "TPageControl.h"

class DesignMenu;
class DesignMenuButton;
class TBevel;
class TLabel;
class TdxBarManager;

// A page of the "Customize" window.
class CustomizingPage : public TTabSheet {
  CLASS(CustomizingPage, TTabSheet)
 public:
  virtual void CreatePage(TPageControl* pages, TdxBarManager* manager);
  // Shows what has become of the manager.
  virtual void Refresh() = 0;
  // Something else is selected, here or on a bar.
  virtual void SelectionChanged() {}

 protected:
  static constexpr int kMargin = 10;
  static constexpr int kLineHeight = 20;

  TdxBarManager* BarManager() const { return manager_; }
  virtual void AddControls() = 0;
  virtual void PlaceControls() = 0;
  template <class Control>
  Control* Add(const std::string& caption = {}) {
    auto* control = New<Control>(this);
    control->SetCaption(caption);
    control->SetParent(this);
    return control;
  }

  // A text with a line behind it.
  struct Heading {
    TLabel* label = nullptr;
    TBevel* line = nullptr;
  };
  Heading AddHeading(const std::string& caption);
  void PlaceHeading(const Heading& heading, int top);

  // Behind a list's label, for designers.
  DesignMenuButton* AddMenuButton(DesignMenu* menu);
  // A label, a list below it, and perhaps such a button.
  void PlaceList(const TRect& rect, TLabel* label, TWinControl* list, DesignMenuButton* button);

  void Resize() override;

 private:
  TdxBarManager* manager_ = nullptr;
};
