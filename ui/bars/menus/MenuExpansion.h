#pragma once

#include "BarTypes.h"
#include "TObject.h"

class TcxTimer;
class TdxBarSubMenuControl;

// Hides what is seldom used until the user wants to see all of a menu: by its mark, by keys, or by
// waiting.
class MenuExpansion : public TObject {
  CLASS(MenuExpansion, TObject)
 public:
  void Create() override {}
  virtual void Create(TdxBarSubMenuControl* menu);

  // Before the menu is measured first.
  void Begin();
  bool HidesEntries() const;
  void Expand();
  // In an expanded menu, what was hidden before looks different.
  void MarkSeldomUsed();

  void MenuActivated();
  void SelectionChanged();
  void MarkStateChanged();

 protected:
  void Destroy() override;

 private:
  void Wait(int milliseconds, TdxBarMarkState next);
  void Tick(TObject* sender);

  TdxBarSubMenuControl* menu_ = nullptr;
  TcxTimer* timer_ = nullptr;
  TdxBarMarkState next_ = msNormal;
};
