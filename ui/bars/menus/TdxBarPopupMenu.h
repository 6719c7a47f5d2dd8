#pragma once

#include "IdxBarLinksOwner.h"
#include "PopupMenus.h"
#include "TdxBarComponent.h"
#include "TdxBarSubItem.h"

class TWinControl;
class TdxBarSubMenuControl;

// How a menu opens once. What opened it may be an item of a bar, which stays down meanwhile, or any
// control; with an extent the menu leaves room for it: a width beside it, a height below.
struct BarPopupPlace {
  TPoint point{};  // on the screen
  TSize ownerExtent{};
  TRect ownerBounds{};
  TWinControl* ownerControl = nullptr;
  TdxBarItemControl* ownerItemControl = nullptr;
  bool showAnimation = true;
  bool waits = true;  // until the menu has closed
};

// A menu that opens where it is asked to, for context menus and buttons.
class TdxBarCustomPopupMenu : public TdxBarComponent,
                              public virtual IdxBarLinksOwner,
                              public virtual IdxBarSubMenuOwner,
                              public IcxPopupMenuComponent {
  CLASS(TdxBarCustomPopupMenu, TdxBarComponent)
 public:
  void Create(TComponent* owner) override;
  void Loaded() override;

  void SetBarManager(TdxBarManager* value);
  TdxBarItemLinks* ItemLinks() const { return itemLinks_; }
  void SetItemLinks(TdxBarItemLinks* value);
  TdxBarItemOptions* ItemOptions() const;
  void SetItemOptions(TdxBarItemOptions* value);
  int BarSize() const { return barSize_; }
  void SetBarSize(int value) { barSize_ = value < 0 ? 0 : value; }
  TFont* Font() const { return font_; }
  void SetFont(TFont* value);
  TFont* EditFont() const { return editFont_; }
  bool UseOwnFont() const { return useOwnFont_; }
  void SetUseOwnFont(bool value);
  void TakeManagerFont();
  TBitmap* BackgroundBitmap() const { return backgroundBitmap_; }
  void SetBackgroundBitmap(TBitmap* value);
  bool UseRecentItems() const;
  void SetUseRecentItems(bool value);

  // At a screen point; returns when the menu has closed.
  void Popup(int x, int y) { PopupEx({.point = {x, y}}); }
  virtual void PopupEx(const BarPopupPlace& place);
  void PopupFromCursorPos();
  // Beside an item of a bar; returns at once.
  void PopupFor(TdxBarItemControl* control, TPoint point);
  // No longer while OnCloseUp is told.
  bool PopupVisible() const { return GetBarControl() && !isClosingUp_; }
  TCustomdxBarControl* GetBarControl() const;
  virtual bool HandlesShortCut(TShortCut shortCut) { return false; }

  // --- Interfaces ---
  bool IsShortCutKey(TMessage& message) override;
  void PopupAt(int x, int y) override { Popup(x, y); }
  TObject* GetLinksOwnerObject() override { return this; }
  TCustomdxBarControl* CreateBarControl() override { return CreateSubMenuControl(); }
  bool CanContainItem(TdxBarItem* item, std::string& errorText) override;
  int GetBarSize() override { return barSize_; }
  void DoPaintBar(TCanvas* canvas, const TRect& rect) override { OnPaintBar(this, canvas, rect); }

  TNotifyEvent OnPopup;
  TNotifyEvent OnCloseUp;
  TdxBarPaintSubMenuBarEvent OnPaintBar;

 protected:
  void Destroy() override;
  void FreeParts() override;
  virtual ClassRef<TdxBarSubMenuControl> SubMenuControlClass();
  virtual ClassRef<TdxBarItemLinks> ItemLinksClass();
  virtual TCustomdxBarControl* CreateSubMenuControl();

 private:
  TdxBarSubMenuControl* Open(const BarPopupPlace& place);
  void MenuPopup(TObject* sender) { OnPopup(this); }
  void MenuCloseUp(TObject* sender);
  void FontChanged(TObject* sender);

  TdxBarItemLinks* itemLinks_ = nullptr;
  TFont* font_ = nullptr;
  TFont* editFont_ = nullptr;
  TBitmap* backgroundBitmap_ = nullptr;
  int barSize_ = 0;
  bool useOwnFont_ = false;
  bool takingFont_ = false;
  bool isClosingUp_ = false;
};

class TdxBarPopupMenu : public TdxBarCustomPopupMenu {
  PUBLISHED_CLASS(TdxBarPopupMenu, TdxBarCustomPopupMenu)
};
