#pragma once

#include <vector>

#include "IdxBarSelectableItem.h"
#include "TComponent.h"

class TdxBarComponentList;

// What a bar manager works with besides its bars: items, groups and popup menus. It tells the lists
// that it is in of its changes.
class TdxBarComponent : public TComponent, public virtual IdxBarSelectableItem {
  CLASS(TdxBarComponent, TComponent)
 public:
  TdxBarManager* BarManager() const { return manager_; }

  bool Enabled() { return GetEnabled(); }
  virtual bool GetEnabled() { return enabled_; }
  virtual void SetEnabled(bool value) { enabled_ = value; }
  TdxBarItemVisible Visible() const { return GetVisible(); }
  virtual TdxBarItemVisible GetVisible() const { return visible_; }
  virtual void SetVisible(TdxBarItemVisible value) { visible_ = value; }

  // With allChanged the lists refresh as a whole.
  virtual void NotifyListsChanged(bool allChanged);
  void AddChangeNotify(TdxBarComponentList* list) { lists_.push_back(list); }
  void RemoveChangeNotify(TdxBarComponentList* list) { std::erase(lists_, list); }

  // --- IdxBarSelectableItem ---
  bool CanDeleteObject(bool force) override { return true; }
  void DeleteObject(bool force) override;
  void DoDesignAction(TdxBarDesignAction action) override {}
  TdxBarManager* GetBarManager() override { return manager_; }
  TObject* GetObject() override { return this; }
  void AddDesignOwners(std::vector<TObject*>& list) override;
  IdxBarSelectableItem* GetNextSelectable() override { return nullptr; }
  TObject* GetDesignParent() override { return Owner(); }
  TdxBarDesignActions GetAllowedActions() override { return {daDelete}; }
  void RepaintSelection() override {}
  bool HasSeveralParts() override { return false; }
  bool SelectDesignParent() override { return false; }

 protected:
  // A manager that dies lets go of the components that are not its own.
  friend class TdxBarManager;
  void PutBarManager(TdxBarManager* value) { manager_ = value; }
  bool StoredEnabled() const { return enabled_; }

 private:
  TdxBarManager* manager_ = nullptr;
  std::vector<TdxBarComponentList*> lists_;
  bool enabled_ = true;
  TdxBarItemVisible visible_ = ivAlways;
};
