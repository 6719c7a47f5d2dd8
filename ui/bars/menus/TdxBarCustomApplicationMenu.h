#pragma once

#include "TdxBarApplicationMenuButtons.h"
#include "TdxBarApplicationMenuExtraPane.h"
#include "TdxBarItemLinks.h"
#include "TdxBarPopupMenu.h"

// The links of an application menu: large, unless their options say otherwise. The menus inside
// have descriptions, too.
class TdxBarApplicationMenuItemLinks : public TdxBarSubMenuControlItemLinks {
  CLASS(TdxBarApplicationMenuItemLinks, TdxBarSubMenuControlItemLinks)
 public:
  int GetDefaultOptionValue(TdxBarItemOptionValue option) const override;
  int GetOptionValue(TdxBarItemOptionValue option) const override;
};

// A large menu for the whole program: its items, beside them a pane with recent documents, and
// below them a row of buttons.
class TdxBarCustomApplicationMenu : public TdxBarCustomPopupMenu {
  CLASS(TdxBarCustomApplicationMenu, TdxBarCustomPopupMenu)
 public:
  void Create(TComponent* owner) override;
  bool HandlesShortCut(TShortCut shortCut) override;

  TdxBarApplicationMenuButtons* Buttons() const { return buttons_; }
  void SetButtons(TdxBarApplicationMenuButtons* value) { buttons_->Assign(value); }
  TdxBarApplicationMenuExtraPane* ExtraPane() const { return extraPane_; }
  void SetExtraPane(TdxBarApplicationMenuExtraPane* value) { extraPane_->Assign(value); }

 protected:
  void Destroy() override;
  ClassRef<TdxBarSubMenuControl> SubMenuControlClass() override;
  ClassRef<TdxBarItemLinks> ItemLinksClass() override;

 private:
  TdxBarApplicationMenuButtons* buttons_ = nullptr;
  TdxBarApplicationMenuExtraPane* extraPane_ = nullptr;
};
