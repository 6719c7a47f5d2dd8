#pragma once

#include "TStrings.h"
#include "TWinControl.h"
#include "TypeAhead.h"

class TCanvas;
class TControlCanvas;
class TListBoxStrings;

NAMED_ENUM(TListBoxStyle, lbStandard, lbOwnerDrawFixed, lbOwnerDrawVariable,
           lbVirtual,  // only the number of items is kept; the rest is asked for
           lbVirtualOwnerDraw)

using TDrawItemEvent =
    Event<void(TWinControl* Control, int Index, TRect Rect, TOwnerDrawState State)>;
using TMeasureItemEvent = Event<void(TWinControl* Control, int Index, int& Height)>;
using TLBGetDataEvent = Event<void(TWinControl* Control, int Index, std::string& Data)>;
using TLBGetDataObjectEvent = Event<void(TWinControl* Control, int Index, TObject*& DataObject)>;
using TLBFindDataEvent =
    Event<void(TWinControl* Control, const std::string& FindString, int& Index)>;

// A control around the native list box.
class TCustomListBox : public TWinControl {
  CLASS(TCustomListBox, TWinControl)
 public:
  void Create(TComponent* owner) override;

  TStrings* Items() const;
  void SetItems(TStrings* value);
  int Count();
  void SetCount(int value);  // of the virtual styles
  void Clear();
  // The selected one; with MultiSelect the one that the keys move from. -1: none.
  int ItemIndex();
  void SetItemIndex(int value);
  bool Selected(int index);
  void SetSelected(int index, bool value);
  int SelCount();
  void SelectAll();
  void ClearSelection();
  int TopIndex();
  void SetTopIndex(int value);
  TRect ItemRect(int index);
  // Below the last item -1 when only existing ones count, else the number of items.
  int ItemAtPos(TPoint pos, bool existing);
  TCanvas* Canvas();

  bool AutoComplete() const { return autoComplete_; }  // typed letters find an item
  void SetAutoComplete(bool value) { autoComplete_ = value; }
  int AutoCompleteDelay() const { return autoCompleteDelay_; }
  void SetAutoCompleteDelay(int value) { autoCompleteDelay_ = value; }
  TBorderStyle BorderStyle() const { return borderStyle_; }
  void SetBorderStyle(TBorderStyle value);
  int Columns() const { return columns_; }
  void SetColumns(int value);
  bool ExtendedSelect() const { return extendedSelect_; }
  void SetExtendedSelect(bool value);
  int ItemHeight();
  // Others are as high as their text.
  bool HasOwnItemHeight() const { return style_ != lbStandard; }
  void SetItemHeight(int value);
  bool MultiSelect() const { return multiSelect_; }
  void SetMultiSelect(bool value);
  int ScrollWidth() const { return scrollWidth_; }
  void SetScrollWidth(int value);
  bool Sorted() const { return sorted_; }
  void SetSorted(bool value);
  TListBoxStyle Style() const { return style_; }
  void SetStyle(TListBoxStyle value);
  int TabWidth() const { return tabWidth_; }  // in quarters of a character
  void SetTabWidth(int value);

  TLBGetDataEvent OnData;
  TLBFindDataEvent OnDataFind;
  TLBGetDataObjectEvent OnDataObject;
  TDrawItemEvent OnDrawItem;
  TMeasureItemEvent OnMeasureItem;
  void DefaultHandler(TMessage& message) override;

  TRect ActiveArea() override;
  void EndWord() override { typed_.End(); }

 protected:
  friend class TListBoxStrings;
  void FreeParts() override;
  void CreateParams(TCreateParams& params) override;
  void CreateWnd() override;
  void DestroyWnd() override;
  void Dispatch(TMessage& message) override;
  void BeginAutoDrag() override;
  void DoStartDrag(TDragObject*& object) override;
  void KeyDown(std::uint16_t& key, TShiftState shift) override;
  void KeyPress(char& key) override;
  virtual void DrawItem(int index, const TRect& rect, TOwnerDrawState state);
  // Whether an item that is drawn by its owner gets a frame when it has the focus.
  virtual bool UsesDefaultFocusRect() const { return multiSelect_; }
  virtual void MeasureItem(int index, int& height) { OnMeasureItem(this, index, height); }
  virtual std::string DoGetData(int index);
  virtual TObject* DoGetDataObject(int index);
  virtual int DoFindData(const std::string& text);
  // What Space does to an item, beside being a letter of its name.
  virtual bool SelectsBySpace() const { return multiSelect_; }
  bool IsBlankOfName();
  bool HasTyped() const { return !typed_.IsOver(autoCompleteDelay_); }
  void GoTo(int index);  // as the user does it

 private:
  bool IsVirtual() const { return style_ == lbVirtual || style_ == lbVirtualOwnerDraw; }
  void DrawItemMessage(TMessage& message);
  void UpdateExtents();
  void UpdateColumns();
  void ShowKeptPlace();
  void PutItemIndex(int value);
  std::uint32_t ContentStyle() const;
  void ContentStyleChanged();
  int FindItem(const std::string& beginning, int first = 0);
  LRESULT Ask(std::uint32_t message, WPARAM wParam = 0, LPARAM lParam = 0);

  TListBoxStrings* items_ = nullptr;
  TControlCanvas* canvas_ = nullptr;  // by CanvasIn
  TypeAhead typed_;
  int autoCompleteDelay_ = 500;
  int columns_ = 0;
  int itemHeight_ = 16;
  int scrollWidth_ = 0;
  int tabWidth_ = 0;
  int keptTop_ = 0;           // while there is no window
  LPARAM waitingPress_ = -1;  // on one of several selected items, which may be dragged together
  TBorderStyle borderStyle_ = bsSingle;
  TListBoxStyle style_ = lbStandard;
  bool autoComplete_ = true;
  bool extendedSelect_ = true;
  bool multiSelect_ = false;
  bool sorted_ = false;
};

class TListBox : public TCustomListBox {
  PUBLISHED_CLASS(TListBox, TCustomListBox)
};
