#pragma once

#include <functional>
#include <string>
#include <vector>

#include "BarTypes.h"
#include "Event.h"
#include "IdxBarSelectableItem.h"
#include "ObjectLink.h"
#include "Rect.h"

class TCustomdxBarControl;
class TdxBarControl;
class TdxBarItem;
class TdxBarItemLink;
class TdxBarItemLinks;
class TdxBarPainter;

// What is selected while bars are customized, and the menus that the bars open for themselves: for
// a link, for the toolbars, and behind a toolbar's mark. One for the program.
class TdxBarDesignController : public TObject {
  CLASS(TdxBarDesignController, TObject)
 public:
  // --- Selection ---
  IdxBarSelectableItem* LastSelectedItem() const;
  TObject* LastSelectedObject() const { return lastSelected_.Get(); }
  // The link of this manager that is selected.
  TdxBarItemLink* SelectedItemLink(TdxBarManager* manager) const;
  virtual void SelectObject(TObject* object, TdxBarSelectionOperation operation = soExclusive);
  virtual void ClearDesignSelection();
  // No longer selected after the program was left.
  virtual void RefreshLastSelection() {}
  virtual bool DeleteSelectedObjects(bool force, bool checkFocus);
  virtual bool SelectParentOnEscape();
  // What its menu is open for.
  TdxBarItemLink* CustomizingLink() const;

  // --- Menus ---
  virtual void ShowLinkPopup(TCustomdxBarControl* control, TdxBarItemLink* link);
  virtual void ShowToolbarsPopup(TdxBarManager* manager, TdxBarPainter* painter);
  virtual void ShowQuickControl(TdxBarControl* toolbar, const TRect& mark);
  TdxBarControl* QuickControl() const;
  // An entry of such a menu, with an item of its own that goes with the next menu.
  TdxBarItemLink* AddItemLink(TdxBarItemLinks* links, ClassRef<TdxBarItem> itemClass,
                              const std::string& caption, TNotifyEvent onClick,
                              bool beginGroup = false, int tag = 0);
  void AddInternalItem(TdxBarItem* item);
  void ClearInternalItems();

  // --- A modal loop of the bars runs: a drag. Keys are its own. ---
  bool IsDragging() const { return dragCount_ > 0; }
  int& DragCount() { return dragCount_; }

 protected:
  void Destroy() override;

 private:
  ObjectLink<TObject> lastSelected_;
  ObjectLink<TdxBarItemLink> customizingLink_;
  ObjectLink<TCustomdxBarControl> quickControl_;
  std::vector<ObjectLink<TdxBarItem>> internalItems_;
  int dragCount_ = 0;
};

// Nil once the unit has stopped.
TdxBarDesignController* GetBarDesignController();
void StartBarDesignController();
void StopBarDesignController();
