#pragma once

#include <functional>
#include <vector>

#include "CustomizingPage.h"

class TButton;
class TCheckBox;
class TComboBox;

// How menus and hints behave. Each option counts at once.
class CustomizingOptionsPage : public CustomizingPage {
  CLASS(CustomizingOptionsPage, CustomizingPage)
 public:
  void Refresh() override;

 protected:
  void AddControls() override;
  void PlaceControls() override;

 private:
  struct Option {
    TCheckBox* box;
    std::function<bool()> get;
    std::function<void(bool)> set;
    TCheckBox* needed;  // counts only together with that
  };
  TCheckBox* AddOption(const std::string& caption, std::function<bool()> get,
                       std::function<void(bool)> set, TCheckBox* needed = nullptr);
  void OptionClick(TObject* sender);
  void AnimationChange(TObject* sender);
  void ResetUsageClick(TObject* sender);

  int PlaceOptions(std::size_t from, std::size_t to, int top);

  std::vector<Option> options_;  // the first ones are about menus
  Heading menusHeading_;
  Heading otherHeading_;
  TButton* resetUsage_ = nullptr;
  TLabel* animationsLabel_ = nullptr;
  TComboBox* animations_ = nullptr;
};
