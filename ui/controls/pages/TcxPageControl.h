#pragma once

#include "TcxCustomTabControl.h"
#include "TcxTabSheet.h"

using TcxPageChangingEvent = Event<void(TObject* Sender, TcxTabSheet* NewPage, bool& AllowChange)>;

// Pages behind tabs. The pages bring their tabs along; other controls can be docked, each on a page
// of its own (PageDocking.cpp).
class TcxPageControl : public TcxCustomTabControl {
  PUBLISHED_CLASS(TcxPageControl, TcxCustomTabControl)
 public:
  void Loaded() override;

  int PageCount() const { return static_cast<int>(pages_.size()); }
  TcxTabSheet* Pages(int index) const;
  TcxTabSheet* ActivePage() const { return activePage_; }
  void SetActivePage(TcxTabSheet* page);
  void SetTabIndex(int value) override;
  // From a page on, or from the first or last one; nil when there is none.
  TcxTabSheet* FindNextPage(TcxTabSheet* from, bool forward, bool wrap, bool visibleOnly) const;
  void SelectNextPage(bool forward, bool visibleOnly = true);

  TWinControl* GetActivePage() override { return activePage_; }
  TWinControl* GetPageByTabIndex(int index) override;
  void GetChildren(ChildWriter& write, TComponent* root) override;
  void SetChildOrder(TComponent* child, int order) override;

  void DockOver(TDragDockObject* source, int x, int y, TDragState state, bool& accept) override;
  void DockDrop(TDragDockObject* source, int x, int y) override;

  TcxPageChangingEvent OnPageChanging;

 protected:
  void Destroy() override;
  void ShowControl(TControl* control) override;
  bool DoCanClose() override;
  void CloseActiveTab() override;
  void OpenTabHidden(int formerPlace) override;

  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;
  void MouseMove(TShiftState shift, int x, int y) override;
  void MouseUp(TMouseButton button, TShiftState shift, int x, int y) override;
  void CancelMouseOperations() override;
  void GetSiteInfo(TControl* client, TRect& influence, TPoint mousePos, bool& canDock) override;
  bool DoUnDock(TWinControl* newTarget, TControl* client) override;
  void DoAddDockClient(TControl* client, const TRect& screen) override;
  void DoRemoveDockClient(TControl* client) override;
  void DockClientChanged(TControl* client, std::uint32_t message) override;

 private:
  friend class TcxTabSheet;
  bool HasPages() { return !pages_.empty(); }
  void InsertPage(TcxTabSheet* page);
  void RemovePage(TcxTabSheet* page);
  void MovePage(TcxTabSheet* page, int index);
  void UpdateTab(TcxTabSheet* page);
  void OpenPage(TcxTabSheet* page, TcxTabSheet* old, bool hadFocus);
  bool HasFocus(TcxTabSheet* page);
  bool TakeFocusFrom(TcxTabSheet* page);
  int OpenTabIndex() const;
  TcxTabSheet* PageOfGuest(const TControl* client) const;

  std::vector<TcxTabSheet*> pages_;
  TcxTabSheet* activePage_ = nullptr;
  bool IsBesideTabs(TPoint point) const;
  ObjectLink<TControl> pressedGuest_;  // whose tab is held; moving the mouse takes it away
  TPoint pressedAt_;
  bool isDoublePress_ = false;
  bool hasStoredActivePage_ = false;  // also that there is none
};
