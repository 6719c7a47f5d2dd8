#pragma once

#include "TcxCustomListBox.h"

class TcxListBox;

using TcxListBoxDrawItemEvent = Event<void(TcxListBox* Control, TcxCanvas* Canvas, int Index,
                                           TRect Rect, TOwnerDrawState State)>;
using TcxListBoxMeasureItemEvent = Event<void(TcxListBox* Control, int Index, int& Height)>;

// A list of texts.
class TcxListBox : public TcxCustomListBox {
  PUBLISHED_CLASS(TcxListBox, TcxCustomListBox)
 public:
  TStrings* Items() const { return InnerListBox()->Items(); }
  void SetItems(TStrings* value);
  void ClearItems() { InnerListBox()->Clear(); }

  int ItemHeight() const { return InnerListBox()->ItemHeight(); }
  bool HasOwnItemHeight() const { return InnerListBox()->HasOwnItemHeight(); }
  void SetItemHeight(int value) { InnerListBox()->SetItemHeight(value); }
  TListBoxStyle ListStyle() const { return InnerListBox()->Style(); }
  void SetListStyle(TListBoxStyle value) { InnerListBox()->SetStyle(value); }
  bool Sorted() const { return InnerListBox()->Sorted(); }
  void SetSorted(bool value) { InnerListBox()->SetSorted(value); }

  TLBGetDataEvent OnData() const { return InnerListBox()->OnData; }
  void SetOnData(TLBGetDataEvent value) { InnerListBox()->OnData = value; }
  TLBFindDataEvent OnDataFind() const { return InnerListBox()->OnDataFind; }
  void SetOnDataFind(TLBFindDataEvent value) { InnerListBox()->OnDataFind = value; }
  TLBGetDataObjectEvent OnDataObject() const { return InnerListBox()->OnDataObject; }
  void SetOnDataObject(TLBGetDataObjectEvent value) { InnerListBox()->OnDataObject = value; }
  TcxListBoxDrawItemEvent OnDrawItem;
  TcxListBoxMeasureItemEvent OnMeasureItem;

  bool DrawItemByEvent(TcxCanvas* canvas, int index, TOwnerDrawState state,
                       const TRect& rect) override;
  void MeasureItem(int index, int& height) override { OnMeasureItem(this, index, height); }
};
