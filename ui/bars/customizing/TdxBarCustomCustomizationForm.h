#pragma once

#include "TCustomForm.h"

class TdxBarItem;
class TdxBarManager;

// The window that is open while the bars of a form are customized. It goes with the customizing,
// and that with it. What it shows is its descendant's.
class TdxBarCustomCustomizationForm : public TForm {
  CLASS(TdxBarCustomCustomizationForm, TForm)
 public:
  virtual void CreateForManager(TdxBarManager* manager);
  TdxBarManager* BarManager() const { return manager_; }

  // Once for many changes.
  void RefreshListsLater();
  virtual void RefreshLists() {}
  void TakeKeyboardLater();
  // Another object on the bars is selected.
  virtual void SelectionChanged() {}
  virtual void ApplyManagerStyle();
  virtual void ShowCommandsPage() {}
  // A designer drags a command: marks the category below the mouse, else its own. -1: none is
  // there.
  virtual int MarkCategoryFor(const TdxBarItem* item, TPoint mouse) { return -1; }

 protected:
  void BeforeDestruction() override;
  void CreateParams(TCreateParams& params) override;
  void DoClose(TCloseAction& action) override;

 private:
  void TakeKeyboard();

  TdxBarManager* manager_ = nullptr;
};
