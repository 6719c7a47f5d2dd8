#pragma once

#include "RestingMouse.h"
#include "TcxCustomInnerListBox.h"

class TcxCustomTextEditLookupData;

// The list in an editor's drop-down window. It has no texts of its own: it asks the lookup data.
class TcxCustomEditListBox : public TcxCustomInnerListBox {
  CLASS(TcxCustomEditListBox, TcxCustomInnerListBox)
 public:
  void Create(TComponent* owner) override;
  TcxCustomTextEditLookupData* LookupData = nullptr;
  bool HotTrack = true;
  TNotifyEvent OnSelectItem;

  void SetItemCount(int value);
  virtual std::string GetItemText(int index);
  virtual void AdjustItemSettings() {}
  virtual int GetItemHeight(int index);
  virtual int GetItemWidth(int index);
  virtual int GetHeightForRows(int rowCount) { return rowCount * GetItemHeight(-1); }

  // As it opens: an item that comes to lie below the mouse does not become the hot one.
  void NoteRestingMouse();
  void Click() override;

 protected:
  // On the row's background, in its font.
  virtual void DrawItemContent(int index, const TRect& rect);
  int GetTextIndent() const;
  // The native look has the rows and the highlight of menus.
  bool IsNative() const;
  virtual bool DrawItemByOwner(int index, const TRect& rect, TOwnerDrawState state) {
    return false;
  }
  void DrawItem(int index, const TRect& rect, TOwnerDrawState state) override;
  // The highlight says enough.
  bool UsesDefaultFocusRect() const override { return false; }
  void MeasureItem(int index, int& height) override { height = GetItemHeight(index); }
  void MouseMove(TShiftState shift, int x, int y) override;
  bool DoMouseWheel(TShiftState shift, int wheelDelta, TPoint mousePos) override;
  void Dispatch(TMessage& message) override;
  // An item became the selected one.
  virtual void DoSelectItem();

 private:
  void DrawRowBackground(const TRect& rect, TOwnerDrawState state);

  RestingMouse mouse_;
};
