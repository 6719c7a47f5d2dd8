#pragma once

#include "CustomizingList.h"
#include "DesignMenu.h"
#include "TButton.h"

// A list of texts that only designers see and change.
class DesignList : public CustomizingList {
  CLASS(DesignList, CustomizingList)
 public:
  void Create(TComponent* owner) override;

 protected:
  void DrawRow(TcxCanvas* canvas, TObject* object, const TRect& rect, bool selected) override;
};

// What can be done with the rows of a list.
struct ListEdits {
  std::function<void()> add;
  std::function<void()> remove;
  std::function<void(bool up)> move;
  std::function<bool()> canAdd = {};
};
// Also as its context menu, with keys.
DesignMenu* AddListMenu(CustomizingList* list, const ListEdits& edits);

// Opens a menu below itself.
class DesignMenuButton : public TButton {
  CLASS(DesignMenuButton, TButton)
 public:
  DesignMenu* Menu = nullptr;
  void Click() override;
};
