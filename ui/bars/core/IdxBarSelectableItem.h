#pragma once

#include <vector>

#include "BarTypes.h"
#include "TObject.h"

class TdxBarManager;

// What can be selected while bars are customized: items, links, bars. The design controller knows
// what is.
class IdxBarSelectableItem {
 public:
  // Forced: with everything that stands for it elsewhere.
  virtual bool CanDeleteObject(bool force) = 0;
  virtual void DeleteObject(bool force) = 0;
  // Takes over what was done to the customized link.
  virtual void DoDesignAction(TdxBarDesignAction action) = 0;
  virtual TdxBarManager* GetBarManager() = 0;
  virtual TObject* GetObject() = 0;
  // Deleting one of these deletes the object, too.
  virtual void AddDesignOwners(std::vector<TObject*>& list) = 0;
  virtual IdxBarSelectableItem* GetNextSelectable() = 0;
  virtual TObject* GetDesignParent() = 0;
  virtual TdxBarDesignActions GetAllowedActions() = 0;
  virtual void RepaintSelection() = 0;
  virtual bool HasSeveralParts() = 0;
  virtual bool SelectDesignParent() = 0;

 protected:
  ~IdxBarSelectableItem() = default;
};
