#pragma once

#include "IdxBarSelectableItem.h"

class TdxCustomRibbon;

// A tab or a group, as designers select and delete it.
class RibbonDesignPart : public virtual IdxBarSelectableItem {
 public:
  bool CanDeleteObject(bool force) override { return true; }
  void DeleteObject(bool force) override;
  void DoDesignAction(TdxBarDesignAction action) override {}
  TdxBarManager* GetBarManager() override;
  void AddDesignOwners(std::vector<TObject*>& list) override { list.push_back(GetDesignParent()); }
  TdxBarDesignActions GetAllowedActions() override { return {daDelete}; }
  void RepaintSelection() override;
  bool HasSeveralParts() override { return false; }
  bool SelectDesignParent() override;

 protected:
  ~RibbonDesignPart() = default;
  virtual TdxCustomRibbon* DesignedRibbon() const = 0;
};
