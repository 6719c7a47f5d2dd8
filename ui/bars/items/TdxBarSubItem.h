#pragma once

#include "IdxBarLinksOwner.h"
#include "TdxBarItem.h"
#include "TdxBarItemOptions.h"

using TdxBarPaintSubMenuBarEvent = Event<void(TObject* Sender, TCanvas* Canvas, const TRect& R)>;

// An item that opens a menu of its own.
class TCustomdxBarSubItem : public TdxBarItem,
                            public virtual IdxBarLinksOwner,
                            public virtual IdxBarSubMenuOwner {
  PUBLISHED_CLASS(TCustomdxBarSubItem, TdxBarItem)
 public:
  void Create(TComponent* owner) override;
  void Loaded() override;

  TdxBarItemLinks* ItemLinks() const { return itemLinks_; }
  void SetItemLinks(TdxBarItemLinks* value);
  TdxBarItemOptions* ItemOptions() const;
  void SetItemOptions(TdxBarItemOptions* value);
  // Room at the menu's left, painted by OnPaintBar.
  int BarSize() const { return barSize_; }
  void SetBarSize(int value) { barSize_ = value < 0 ? 0 : value; }
  // By its caption band the menu becomes this toolbar; -1 for none.
  bool Detachable() const { return detachable_; }
  void SetDetachable(bool value) { detachable_ = value; }
  int DetachingBar() const;
  void SetDetachingBar(int value);

  // As if somebody had opened its menu where it is seen.
  void DropDown(bool byKey = false);
  virtual TCustomdxBarControl* CreateSubMenuControl();
  virtual void DoPopup() { OnPopup(this); }
  virtual void DoCloseUp() { OnCloseUp(this); }
  // Its menu goes, whoever closes it.
  void MenuCloseUp(TObject*) {
    if (!IsDying()) DoCloseUp();
  }

  void WriteLayout(const BarIniPlace& base) override;
  void ReadLayout(const BarIniPlace& base) override;
  void ReadUsage(const BarIniPlace& base) override;
  void ResetLayout(const BarIniPlace& base) override;

  bool CanClick() override { return false; }
  TdxBarItemLinks* GetItemLinks() override { return itemLinks_; }
  TdxBarDesignActions GetAllowedActions() override;
  void BarManagerChanged() override;

  TObject* GetLinksOwnerObject() override { return this; }
  TCustomdxBarControl* CreateBarControl() override { return CreateSubMenuControl(); }
  bool CanContainItem(TdxBarItem* item, std::string& errorText) override;
  int GetBarSize() override { return barSize_; }
  void DoPaintBar(TCanvas* canvas, const TRect& rect) override { OnPaintBar(this, canvas, rect); }

  TNotifyEvent OnDetaching;
  TNotifyEvent OnPopup;
  TNotifyEvent OnCloseUp;
  TdxBarPaintSubMenuBarEvent OnPaintBar;

 protected:
  void Destroy() override;

 private:
  TdxBarItemLinks* itemLinks_ = nullptr;
  int barSize_ = 0;
  ObjectLink<TObject> detachingBar_;
  bool detachable_ = false;
};

class TdxBarSubItem : public TCustomdxBarSubItem {
  PUBLISHED_CLASS(TdxBarSubItem, TCustomdxBarSubItem)
 public:
  bool AllowCustomizing = true;
  bool IsSameKind(TdxBarItem* other) override { return Is<TdxBarSubItem>(other); }
  std::string GetNewItemCaption() override;
};

// Whether an item may go into the menu of `owner`: one that opens that menu may not.
bool CanMenuContainItem(TObject* owner, TdxBarItem* item, std::string& errorText);
