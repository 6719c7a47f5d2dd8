#pragma once

#include "TListBox.h"
#include "TcxInnerControl.h"

// The list box inside a container: lists of editors and of their drop-down windows.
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
  void BeginAutoDrag() override;
  TcxLookAndFeel* ScrollBarLookAndFeel() override { return lookAndFeel_; }
  bool UsesDefaultFocusRect() const override { return !OnDrawItem; }

  virtual void LookAndFeelChanged();

 private:
  void LookAndFeelHasChanged(TcxLookAndFeel* sender, TcxLookAndFeelValues changed) {
    LookAndFeelChanged();
  }

  TcxCanvas* canvas_ = nullptr;
  TcxLookAndFeel* lookAndFeel_ = nullptr;
};
