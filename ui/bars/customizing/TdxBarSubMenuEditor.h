#pragma once

#include "TCustomForm.h"

class TdxBarItemLinks;
class TdxBarSubMenuControl;

// A caption with a menu below it, which stays open while bars are customized: commands are dragged
// into it. It goes with the "Customize" window.
class TdxBarSubMenuEditor : public TForm {
  CLASS(TdxBarSubMenuEditor, TForm)
 public:
  void CreateNew(TComponent* owner) override;
  void Edit(TdxBarItemLinks* links);
  void Notification(TComponent* component, TOperation operation) override;

 protected:
  void CreateParams(TCreateParams& params) override;
  void DoClose(TCloseAction& action) override;

 private:
  void FitMenu(TObject* sender);

  TComponent* menuOwner_ = nullptr;
  ObjectLink<TdxBarSubMenuControl> menu_;
};

// Begins to customize, if need be. Nothing happens while the bars of another form are customized.
void ShowSubMenuEditor(TdxBarItemLinks* links);
// Nil while no menu is edited.
TdxBarSubMenuEditor* SubMenuEditorInstance();
