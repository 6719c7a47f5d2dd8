#pragma once

#include <string>

#include "CopyPublished.h"
#include "Exception.h"
#include "IdxFadingObject.h"
#include "ObjectLink.h"
#include "RibbonDesignPart.h"
#include "TCollection.h"
#include "TColor.h"
#include "TcxComponentCollection.h"

class TdxBar;
class TdxBarAccessibilityHelper;
class TdxCustomRibbon;
class TdxRibbonGroupsDockControl;
class TdxRibbonTab;
class TdxRibbonTabGroups;

EXCEPTION(EdxRibbonException, Exception);

// A group of a tab: the toolbar that it shows. Without one it goes.
class TdxRibbonTabGroup : public TCollectionItem, public RibbonDesignPart {
  PUBLISHED_CLASS(TdxRibbonTabGroup, TCollectionItem)
 public:
  void Assign(TPersistent* source) override;
  void DefineProperties(TFiler* filer) override;
  TdxRibbonTab* Tab() const;

  bool CanCollapse() const { return canCollapse_; }
  void SetCanCollapse(bool value);
  TdxBar* ToolBar() const { return toolBar_; }
  // One of another manager is ignored. Raises when the ribbon has this toolbar elsewhere; groups
  // of several tabs may share one. Nil frees the group.
  void SetToolBar(TdxBar* value);
  // Into the tab's dock, unless the active tab shows the toolbar.
  virtual void DockToolbar(TdxBar* bar);
  // The toolbar goes to another tab that shows it, or out of the ribbon.
  void LeaveDock() const { LeaveDock(toolBar_); }
  // The toolbar that the stored form names.
  void ResolveLoadedToolBar();

  // --- IdxBarSelectableItem ---
  TObject* GetObject() override { return this; }
  IdxBarSelectableItem* GetNextSelectable() override;
  TObject* GetDesignParent() override;
  void RepaintSelection() override;

 protected:
  void Destroy() override;
  TdxCustomRibbon* DesignedRibbon() const override;

 private:
  void CheckToolBar(const TdxBar* bar) const;
  void ReleaseToolBar();
  void LeaveDock(TdxBar* bar) const;

  TdxBar* toolBar_ = nullptr;
  std::string loadedToolBarName_;
  bool canCollapse_ = true;
};

class TdxRibbonTabGroups : public TCollection {
  CLASS(TdxRibbonTabGroups, TCollection)
 public:
  using TCollection::Create;
  virtual void Create(TdxRibbonTab* tab);
  TPersistent* GetOwner() override;
  TdxRibbonTab* Tab() const { return tab_; }
  TdxRibbonTabGroup* Item(int index) const {
    return static_cast<TdxRibbonTabGroup*>(TCollection::Item(index));
  }
  TdxRibbonTabGroup* AddGroup() { return static_cast<TdxRibbonTabGroup*>(Add()); }
  TdxRibbonTabGroup* FindByToolBar(const TdxBar* bar) const;

 protected:
  void Update(TCollectionItem* item) override;

 private:
  TdxRibbonTab* tab_ = nullptr;
};

// Several tabs that belong together and come and go with what the user works on.
class TdxRibbonContext : public TCollectionItem {
  SETTINGS_CLASS(TdxRibbonContext, TCollectionItem)
 public:
  std::string GetDisplayName() override;
  TdxCustomRibbon* Ribbon() const;

  const std::string& Caption() const { return caption_; }
  void SetCaption(const std::string& value);
  TColor Color() const { return color_; }
  void SetColor(TColor value);
  bool Visible() const { return visible_; }
  void SetVisible(bool value);

  int TabCount() const;
  TdxRibbonTab* Tab(int index) const;  // nil outside
  // Shows it with its first tab; one that is shown already goes there only if asked to.
  void Activate(bool selectsFirstTab);

 private:
  std::string caption_;
  TColor color_ = clWhite;
  bool visible_ = false;
};

class TdxRibbonContexts : public TCollection {
  CLASS(TdxRibbonContexts, TCollection)
 public:
  using TCollection::Create;
  virtual void Create(TdxCustomRibbon* ribbon);
  TPersistent* GetOwner() override;
  TdxCustomRibbon* Ribbon() const { return ribbon_; }
  TdxRibbonContext* Item(int index) const;  // nil outside
  TdxRibbonContext* AddContext() { return static_cast<TdxRibbonContext*>(Add()); }

 protected:
  void Update(TCollectionItem* item) override;
  void Notify(TCollectionItem* item, CollectionNotification action) override;

 private:
  TdxCustomRibbon* ribbon_ = nullptr;
};

// A tab of the ribbon. Its groups are toolbars, which stand in a dock of the tab's own.
class TdxRibbonTab : public TcxComponentCollectionItem,
                     public virtual IdxFadingObject,
                     public RibbonDesignPart {
  PUBLISHED_CLASS(TdxRibbonTab, TcxComponentCollectionItem)
 public:
  void Create(TComponent* owner) override;
  void BeforeDestruction() override;
  void Assign(TPersistent* source) override;
  void DefineProperties(TFiler* filer) override;
  void Loaded() override;
  void Notification(TComponent* component, TOperation operation) override;
  void SetName(const std::string& value) override;
  TcxComponentCollection* CollectionOfParent(TComponent* parent) override;
  std::string DisplayText() override;

  TdxCustomRibbon* Ribbon() const { return ribbon_; }
  void SetRibbon(TdxCustomRibbon* value);
  TdxRibbonGroupsDockControl* DockControl() const { return dockControl_; }

  bool Active() const;
  void SetActive(bool value);
  // Also where the ribbon is minimized: its groups are seen then.
  void Open();
  const std::string& Caption() const { return caption_; }
  void SetCaption(const std::string& value);
  TdxRibbonContext* Context() const { return context_.Get(); }
  void SetContext(TdxRibbonContext* value);
  TdxRibbonTabGroups* Groups() const { return groups_; }
  void SetGroups(TdxRibbonTabGroups* value);
  const std::string& KeyTip() const { return keyTip_; }
  void SetKeyTip(const std::string& value) { keyTip_ = value; }
  bool Visible() const { return visible_; }
  void SetVisible(bool value);
  // Among the visible ones; -1 when it is not.
  int VisibleIndex() const;
  // Has a header: visible, and so is its context.
  bool IsShown() const { return visible_ && (!context_ || context_->Visible()); }
  // Under the mouse, or chosen by keyboard.
  bool IsHot() const;
  bool IsSelectedByKey();

  // For the ribbon, as another tab becomes active.
  virtual void Activate();
  virtual void Deactivate();
  // Places and shows the groups, if this tab is the one that shows them.
  virtual void UpdateDockControlLayout();
  // Asks the groups for their sizes anew.
  virtual void RealignDockControl();
  virtual TRect GetDockControlBounds();
  virtual ClassRef<TdxRibbonTabGroup> GetGroupClass() { return TdxRibbonTabGroup::Class(); }
  void DockToolBars();
  // After the form has been read.
  int LoadedIndex() const { return loadedIndex_; }
  void ResolveLoadedContext();
  void ResolveLoadedToolBars();

  // --- IdxFadingObject ---
  bool CanFade() override;
  void FadingInvalidate() override;
  void SetFadingElementData(IdxFadingElementData* data) override { fading_ = data; }
  void ClearFadingElementData() override { fading_ = nullptr; }
  void GetFadingImages(FadingImages& images) override;
  IdxFadingElementData* FadingElementData() const { return fading_; }

  // --- IdxBarSelectableItem ---
  TObject* GetObject() override { return this; }
  IdxBarSelectableItem* GetNextSelectable() override;
  TObject* GetDesignParent() override;

  TdxBarAccessibilityHelper* AccessibilityHelper();
  virtual ClassRef<TdxBarAccessibilityHelper> AccessibilityHelperClass();

 protected:
  void Destroy() override;
  TdxCustomRibbon* DesignedRibbon() const override { return ribbon_; }

 private:
  void ComeOrGo(bool hasGone);

  TdxCustomRibbon* ribbon_ = nullptr;
  TdxRibbonGroupsDockControl* dockControl_ = nullptr;
  TdxRibbonTabGroups* groups_ = nullptr;
  TdxBarAccessibilityHelper* helper_ = nullptr;
  IdxFadingElementData* fading_ = nullptr;
  ObjectLink<TdxRibbonContext> context_;
  std::string caption_;
  std::string keyTip_;
  int loadedIndex_ = -1;
  int loadedContextIndex_ = -1;
  bool visible_ = true;
};

class TdxRibbonTabCollection : public TcxComponentCollection {
  CLASS(TdxRibbonTabCollection, TcxComponentCollection)
 public:
  using TcxComponentCollection::Create;
  virtual void Create(TdxCustomRibbon* ribbon);
  TdxRibbonTab* Item(int index) const { return static_cast<TdxRibbonTab*>(ItemAt(index)); }
  TdxRibbonTab* Add() { return static_cast<TdxRibbonTab*>(AddItem()); }
  TdxCustomRibbon* Ribbon() const { return ribbon_; }

  TdxBarAccessibilityHelper* AccessibilityHelper();
  virtual ClassRef<TdxBarAccessibilityHelper> AccessibilityHelperClass();

 protected:
  void FreeParts() override;
  void NotifyItem(TcxComponentCollectionItem* item,
                  TcxComponentCollectionNotification action) override;
  void AssignItemName(TcxComponentCollectionItem* item) override;
  void FireChange(TcxComponentCollectionItem* item,
                  TcxComponentCollectionNotification action) override;

 private:
  TdxCustomRibbon* ribbon_ = nullptr;
  TdxBarAccessibilityHelper* helper_ = nullptr;
  int removedIndex_ = -1;
};
