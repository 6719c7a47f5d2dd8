#pragma once

#include "CheckGlyph.h"
#include "ObjectLink.h"
#include "PressedEntry.h"
#include "TcxCustomListBox.h"

class TcxCheckListBoxItem;
class TcxCustomCheckListBox;

// The native list inside a check list: draws the items with their checks and pictures, and follows
// the mouse over the checks.
class TcxInnerCheckListBox : public TcxInnerListBox {
  CLASS(TcxInnerCheckListBox, TcxInnerListBox)
 public:
  void Create(TComponent* owner) override;
  TcxCustomCheckListBox* CheckListBox() const;

  int GetCheckAreaWidth() const;  // with the picture
  TRect GetCheckRect(const TRect& itemRect) const;
  int CheckAtPos(TPoint point);  // -1: none
  void InvalidateCheck(int index);
  void UpdateItemHeight();
  void DblClick() override;

 protected:
  void DrawItem(int index, const TRect& rect, TOwnerDrawState state) override;
  bool UsesDefaultFocusRect() const override { return false; }
  bool SelectsBySpace() const override { return true; }
  void LookAndFeelChanged() override;
  void NativeKeyPress(char& key) override;
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;
  void MouseMove(TShiftState shift, int x, int y) override;
  void MouseUp(TMouseButton button, TShiftState shift, int x, int y) override;
  void MouseLeave(TControl* control) override;
  void Dispatch(TMessage& message) override;

 private:
  CheckGlyph EmptyCheck() const;
  int CheckInset() const;
  TSize CheckSize() const;  // without the inset
  CheckGlyphLook LookOf(int index) const;
  void DrawCheck(int index, const TRect& itemRect);
  void DrawImage(int index, const TRect& itemRect);
  TRect PlaceInItem(const TRect& itemRect, int left, TSize size) const;
  void SetHotCheck(int index);
  void SetPressedCheck(int index);
  PressedEntry::Entries Shown() const;

  int hotCheck_ = -1;
  int pressedCheck_ = -1;       // the mouse holds it
  bool isOverPressed_ = false;  // and is over it
  ObjectLink<TcxCheckListBoxItem> pressedItem_;
  PressedEntry pressedEntry_;
  TRect pressedRect_;
  int checkUnderPress_ = -1;  // of the last press
};
