#pragma once

#include "TListBox.h"
#include "TcxInnerControl.h"

// The list box inside a container: lists of editors and of their drop-down windows. It finds items
// by the letters that are typed.
class TcxCustomInnerListBox : public TcxInnerControl<TListBox> {
  CLASS(TcxCustomInnerListBox, TcxInnerControl<TListBox>)
 public:
  void Create(TComponent* owner) override;

  // For drawing items.
  TcxCanvas* Canvas() const { return canvas_; }
  // Of the scroll bars; a container gives it its own for a master.
  TcxLookAndFeel* LookAndFeel() const { return lookAndFeel_; }

 protected:
  void FreeParts() override;
  void NativeKeyPress(char& key) override;
  void PressForDrag(TMessage& message) override;
  TcxLookAndFeel* ScrollBarLookAndFeel() override { return lookAndFeel_; }
  bool UsesDefaultFocusRect() const override { return !OnDrawItem; }

  // A key that found an item is used up.
  virtual void DoAutoComplete(char& key);
  virtual void LookAndFeelChanged();

 private:
  void LookAndFeelHasChanged(TcxLookAndFeel* sender, TcxLookAndFeelValues changed) {
    LookAndFeelChanged();
  }
  int FindItem(const std::string& beginning);

  TcxCanvas* canvas_ = nullptr;
  TcxLookAndFeel* lookAndFeel_ = nullptr;
  std::string searchText_;
  std::uint32_t lastKeyTime_ = 0;
};
