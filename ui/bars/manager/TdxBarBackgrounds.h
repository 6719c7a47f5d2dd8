#pragma once

#include "CopyPublished.h"
#include "TdxBarPersistent.h"

class TBitmap;

// The pictures behind all bars and all menus of a manager.
class TdxBarBackgrounds : public TdxBarPersistent {
  SETTINGS_CLASS(TdxBarBackgrounds, TdxBarPersistent)
 public:
  void Create(TdxBarManager* manager) override;
  TBitmap* Bar() const { return bar_; }
  void SetBar(TBitmap* value);
  TBitmap* SubMenu() const { return subMenu_; }
  void SetSubMenu(TBitmap* value);

 protected:
  void FreeParts() override;

 private:
  void BarChanged(TObject* sender);
  TBitmap* bar_ = nullptr;
  TBitmap* subMenu_ = nullptr;
};
