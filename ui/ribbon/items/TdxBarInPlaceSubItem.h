#pragma once

#include "TdxBarContainerItem.h"
#include "TdxBarContainerItemControl.h"

class TdxBarInPlaceSubItem;

using TdxBarInPlaceSubItemEvent = Event<void(TdxBarInPlaceSubItem* Sender, TdxBarItemLink* Link)>;

// In a menu, a line that shows and hides its links below itself. On a toolbar they are a menu.
class TdxBarInPlaceSubItem : public TdxBarContainerItem {
  PUBLISHED_CLASS(TdxBarInPlaceSubItem, TdxBarContainerItem)
 public:
  bool Expanded() const { return expanded_; }
  void SetExpanded(bool value);
  // What follows its links stands apart from them.
  bool KeepBeginGroupWhileExpanded = false;

  bool CanPopulate() override { return false; }
  void EndPopulation(TdxBarContainerLinkData& data) override;
  bool HasVisibleData() override { return true; }
  bool IsSameKind(TdxBarItem* other) override { return Is<TdxBarInPlaceSubItem>(other); }
  bool NextLinkBeginsGroup() override { return KeepBeginGroupWhileExpanded; }

  TdxBarInPlaceSubItemEvent OnAfterExpand;
  TdxBarInPlaceSubItemEvent OnBeforeCollapse;

 protected:
  void PopulateTargetLinks(TdxBarItemLinks* target, TdxBarContainerLinkData& data,
                           int index) override;
  bool FirstLinkBeginsGroup() override { return false; }

 private:
  void TellLinks(const TdxBarInPlaceSubItemEvent& event);
  void RecalcMenus();

  bool expanded_ = false;
};

class TdxBarInPlaceSubItemControl : public TdxBarContainerItemControl {
  CLASS(TdxBarInPlaceSubItemControl, TdxBarContainerItemControl)
 public:
  void CalcDrawParams(bool full = true) override;
  bool IsInMenu() override;
  bool CanOpenSubMenu() override { return !IsInMenu() && Inherited::CanOpenSubMenu(); }
  bool IsDropDown() override { return !IsInMenu(); }
  bool IsOpenKey(int key) override;
  void ControlClick(bool byMouse) override;
  void DblClick() override;
  void KeyDown(std::uint16_t& key, TShiftState shift) override;
  int GetWidth() override;
  int GetHeight() override { return Inherited::GetHeight() + IsInMenu(); }

 protected:
  ClassRef<TdxBarItemControlDrawParams> DrawParamsClass() override {
    return TdxBarInPlaceSubItemControlDrawParams::Class();
  }
  void DrawInterior(const TRect& rect, TdxBarPaintType type) override;

 private:
  TdxBarInPlaceSubItem* InPlaceItem() const { return static_cast<TdxBarInPlaceSubItem*>(Item()); }
  TdxBarInPlaceSubItemControlDrawParams& InPlaceParams() const {
    return static_cast<TdxBarInPlaceSubItemControlDrawParams&>(DrawParams());
  }
};
