#pragma once

#include <functional>
#include <string>
#include <vector>

#include "BarTypes.h"
#include "ControlTypes.h"
#include "Event.h"
#include "IdxBarSelectableItem.h"
#include "ObjectLink.h"
#include "Rect.h"
#include "WindowTypes.h"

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
  // --- Selection: of one object, while a form is designed also of several ---
  std::vector<TObject*> Selection() const;  // in the order in which they were selected
  void SetSelection(const std::vector<TObject*>& objects);
  bool IsSelected(const TObject* object) const;
  TObject* LastSelectedObject() const;
  // The link of this manager that was selected last.
  TdxBarItemLink* SelectedItemLink(TdxBarManager* manager) const;
  virtual void SelectObject(TObject* object, TdxBarSelectionOperation operation = soExclusive);
  void SelectByMouse(TObject* object, TMouseButton button, TShiftState shift);
  virtual void ClearDesignSelection() { SetSelection({}); }
  virtual bool DeleteSelectedObjects(bool force, bool checkFocus);
  virtual bool SelectParentOnEscape();
  // What its menu is open for.
  TdxBarItemLink* CustomizingLink() const;
  // What was done to that link happens to all others that are selected.
  void RepeatForSelection(TdxBarDesignAction action);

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

  // --- A modal loop of the bars has the mouse: a drag. Keys are its own. ---
  bool IsDragging() const;
  HWND& DragHolder() { return dragHolder_; }

 protected:
  void Destroy() override;

 private:
  std::vector<ObjectLink<TObject>> selection_;
  ObjectLink<TdxBarItemLink> customizingLink_;
  ObjectLink<TCustomdxBarControl> quickControl_;
  std::vector<ObjectLink<TdxBarItem>> internalItems_;
  HWND dragHolder_{};
};

// Nil once the unit has stopped.
TdxBarDesignController* GetBarDesignController();
void StartBarDesignController();
void StopBarDesignController();
