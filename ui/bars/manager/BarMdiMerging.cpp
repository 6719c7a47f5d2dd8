#include "BarMdiMerging.h"

#include "BarLookups.h"
#include "EventLoop.h"
#include "Identifier.h"
#include "InOneUpdate.h"
#include "MessageLoop.h"
#include "Messages.h"
#include "TCustomForm.h"
#include "TSystemMenuSubItem.h"
#include "TcxEventHandlerCollection.h"
#include "TdxBarControl.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarMergeData.h"
#include "WindowApi.h"

bool BarMdiMerging::IsChild(HWND window) {
  return SameIdentifier(GetClassName(GetParent(window)), "MDICLIENT");
}

void BarMdiMerging::ChildrenChanged() {
  EventLoop::Instance().PostOnce(EventLoop::Callback::Of<&BarMdiMerging::Update>(this));
}

HWND BarMdiMerging::FindActiveChild() const {
  const HWND window = manager_->MainWindow();
  HWND client = window ? GetTopWindow(window) : HWND();
  while (client && !SameIdentifier(GetClassName(client), "MDICLIENT"))
    client = GetNextWindow(client);
  const HWND child(static_cast<std::uintptr_t>(SendMessage(client, WM_MDIGETACTIVE)));
  return IsWindow(child) ? child : HWND();
}

void BarMdiMerging::Command(BarMdiButton button) const {
  constexpr WPARAM commands[] = {SC_MINIMIZE, SC_RESTORE, SC_CLOSE};
  SendMessage(FindActiveChild(), WM_SYSCOMMAND, commands[button]);
}

void BarMdiMerging::Update() {
  const Alive alive(this);
  const HWND child = FindActiveChild();
  const bool wasMaximized = manager_->IsMDIMaximized();
  const HWND former = std::exchange(activeChild_, child);
  manager_->SetMDIMaximized(child && IsZoomed(child));
  InOneUpdate(manager_, [&] {
    if (child != former) {
      if (former) Tell(BarMdiChange::Deactivated, former);
      if (alive && child) Tell(BarMdiChange::Activated, child);
    } else if (child && wasMaximized != manager_->IsMDIMaximized()) {
      Tell(BarMdiChange::Resized, child);
    }
  });
  if (alive && manager_->MainMenuControl()) manager_->MainMenuControl()->PostRecalc();
}

void BarMdiMerging::Tell(BarMdiChange change, HWND child) {
  TdxBar* menu = manager_->MainMenuBar();
  if (!menu) return;
  const Alive alive(this);
  const bool isMaximized = manager_->IsMDIMaximized();
  const bool leaves = change == BarMdiChange::Deactivated;
  if (leaves || (change == BarMdiChange::Resized && !isMaximized))
    ShowSystemMenu({});
  else if (isMaximized)
    ShowSystemMenu(child);

  const bool isResized = change == BarMdiChange::Resized;
  const bool merges = !leaves && (isMaximized || manager_->AlwaysMerge);
  const bool unmerges = leaves || (isResized && !isMaximized);
  TdxBarManager* other = GetBarManagerByWindow(child);
  if ((merges || unmerges) && !(isResized && manager_->AlwaysMerge) && other &&
      other->MainMenuBar())
    MergeMenus(menu, other, merges);
  if (!alive) return;
  const BarMdiEvent event{change, child};
  manager_->MDIStateHandlers()->InvokeAll(manager_, &event);
}

void BarMdiMerging::ShowSystemMenu(HWND child) {
  if (TSystemMenuSubItem* former = systemMenu_.Get()) ObjectLife::End(former);
  if (!child || !(GetWindowStyle(child) & WS_SYSMENU)) return;
  systemMenu_ = New<TSystemMenuSubItem>(static_cast<TComponent*>(manager_), child);
  manager_->UnregisterItem(systemMenu_.Get());  // it is in no list that people see
  TdxBarItemLink* link = manager_->MainMenuBar()->ItemLinks()->AddItem(systemMenu_.Get());
  link->SetIndex(0);
}

void BarMdiMerging::MergeMenus(TdxBar* menu, TdxBarManager* child, bool merges) {
  const Alive alive(this);
  const ObjectLink own(menu);
  const ObjectLink other(child);
  const ObjectLink joining(child->MainMenuBar());
  const bool isMerged = joining->MergeData().MergedWith;
  if (!merges && isMerged) menu->Unmerge();
  if (merges && !isMerged && !manager_->OnMenuMerge) menu->Merge(joining.Get());
  if (alive && other) manager_->OnMenuMerge(manager_, other.Get(), merges);
  // Who merges by a handler has it hidden, too.
  if (merges && own && joining && !joining->MergeData().MergedWith) own->TakeMerged(joining.Get());
  if (alive && other) manager_->OnMerge(manager_, other.Get(), merges);
}
