#pragma once

#include "TCollection.h"
#include "TControl.h"

class TcxWindowProcLinkedObject;
class TdxBarManager;
class TdxBarPopupMenu;
class TdxBarPopupMenuLink;

// May move the menu, or keep it away. A menu key gives the point -1, -1.
using TdxBarPopupMenuLinkActionEvent =
    Event<void(TdxBarPopupMenuLink* Sender, int& X, int& Y, bool ClickedByMouse, bool& AllowPopup)>;

// Opens a bar menu as the context menu of a control, and lets the control use its shortcuts.
class TdxBarPopupMenuLink : public TCollectionItem {
  PUBLISHED_CLASS(TdxBarPopupMenuLink, TCollectionItem)
 public:
  void Assign(TPersistent* source) override;

  TControl* Control() const { return control_; }
  // One outside of the manager's form counts as none.
  void SetControl(TControl* value);
  TdxBarPopupMenu* PopupMenu() const { return popupMenu_; }
  void SetPopupMenu(TdxBarPopupMenu* value);
  // Also for the controls inside.
  bool ProcessChildren = true;
  TdxBarPopupMenuLinkActionEvent OnAction;

  bool HandleShortCut(TShortCut shortCut);
  void ComponentRemoved(const TComponent* component);

 protected:
  void Destroy() override;

 private:
  TdxBarManager* BarManager() const;
  void ControlWindowProc(TMessage& message) { SeeMessage(hook_, message); }
  void InnerWindowProc(TMessage& message) { SeeMessage(innerHook_, message); }
  void SeeMessage(TcxWindowProcLinkedObject* hook, TMessage& message);
  void ContextPopup(TObject* sender, TPoint point, bool& handled);
  bool DoPopup(TPoint point);
  bool AsksForPopup(TPoint& point);

  TControl* control_ = nullptr;
  TdxBarPopupMenu* popupMenu_ = nullptr;
  TcxWindowProcLinkedObject* hook_ = nullptr;
  TcxWindowProcLinkedObject* innerHook_ = nullptr;  // an editor's text has the mouse
  TContextPopupEvent formerHandler_;
};

class TdxBarPopupMenuLinks : public TCollection {
  CLASS(TdxBarPopupMenuLinks, TCollection)
 public:
  using TCollection::Create;
  virtual void Create(TdxBarManager* manager) {
    manager_ = manager;
    Create(TdxBarPopupMenuLink::Class());
  }
  TPersistent* GetOwner() override;
  TdxBarManager* BarManager() const { return manager_; }
  TdxBarPopupMenuLink* Item(int index) const {
    return static_cast<TdxBarPopupMenuLink*>(TCollection::Item(index));
  }
  // The menus of the control itself come before those of what it lies in.
  bool HandleShortCut(TControl* focused, TShortCut shortCut);
  void ComponentRemoved(const TComponent* component);

 private:
  TdxBarManager* manager_ = nullptr;
};
