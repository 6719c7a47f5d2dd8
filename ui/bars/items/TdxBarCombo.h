#pragma once

#include <optional>

#include "TStrings.h"
#include "TWinControl.h"
#include "TdxBarEdit.h"

class TCustomdxBarCombo;
class TdxBarComboControl;
class TdxBarCustomCombo;
class TdxBarDropDownListBox;

using TdxBarCheckKeyForDropDownWindowEvent =
    Event<void(TCustomdxBarCombo* Sender, std::uint16_t Key, TShiftState Shift, bool& AcceptKey)>;
using TdxBarGetDropDownWindowEvent = Event<void(TCustomdxBarCombo* Sender, HWND& Window)>;
// What is drawn with is the sender's GetListCanvas. Entry -1 is a text that is not in the list.
using TdxBarDrawItemEvent =
    Event<void(TdxBarCustomCombo* Sender, int AIndex, const TRect& ARect, TOwnerDrawState AState)>;
using TdxBarMeasureItemEvent = Event<void(TdxBarCustomCombo* Sender, int AIndex, int& AHeight)>;

// A field with a window below it to choose from. Opening and closing is in ComboDropDown.cpp.
class TCustomdxBarCombo : public TdxBarEdit {
  PUBLISHED_CLASS(TCustomdxBarCombo, TdxBarEdit)
 public:
  bool ShowEditor() const { return showEditor_; }
  void SetShowEditor(bool value);
  // Keys that the open window gets in place of the field.
  virtual bool CheckKeyForDropDownWindow(std::uint16_t key, TShiftState shift);
  HWND GetDropDownWindow();
  // That one, while it is open.
  HWND OpenWindow() const { return openWindow_; }
  // Gives it what it shows, and its size.
  virtual void InitDropDownWindow() {}
  // At a place on the screen, or where there is room.
  virtual void DropDown(TPoint point);
  virtual void CloseUp();
  // Closes it and takes the choice: OnCloseUp finds that.
  void Choosing(const std::function<void()>& choose);
  // Of the bar on which it is open.
  TdxBarPainter* GetPainter() const;
  // Font and colours of the field that is being edited.
  void ApplyEditStyle(TWinControl* control);

  TdxBarCheckKeyForDropDownWindowEvent OnCheckKeyForDropDownWindow;
  TdxBarGetDropDownWindowEvent OnGetDropDownWindow;
  TNotifyEvent OnCloseUp;
  TNotifyEvent OnDropDown;

 protected:
  // Where the program gives none.
  virtual TWinControl* GetOwnDropDown() { return nullptr; }

 private:
  TRect FitDropDownWindow(TPoint point, TSize size);
  void TellClosed();

  HWND openWindow_;
  int choosing_ = 0;
  bool isClosedUntold_ = false;
  bool showEditor_ = true;
};

// Chooses from a list of texts.
class TdxBarCustomCombo : public TCustomdxBarCombo {
  PUBLISHED_CLASS(TdxBarCustomCombo, TCustomdxBarCombo)
 public:
  void Create(TComponent* owner) override;
  void SetText(const std::string& value) override;

  TStrings* Items() const { return items_; }
  void SetItems(TStrings* value) { items_->Assign(value); }
  bool Sorted() const { return items_->Sorted(); }
  void SetSorted(bool value);
  int ItemIndex();
  void SetItemIndex(int value);
  // The whole text as it is, or the entry that shares the longest beginning with it; else -1.
  int FindItem(const std::string& text) const;
  int FindItemByPrefix(const std::string& text) const;
  int ItemHeight() const { return itemHeight_; }
  void SetItemHeight(int value) { itemHeight_ = value < 0 ? 0 : value; }

  bool CheckKeyForDropDownWindow(std::uint16_t key, TShiftState shift) override;
  void InitDropDownWindow() override;
  void DropDown(TPoint point) override;
  void CurChange() override;
  void DrawCustomizingEdit(TdxBarItemControl* control, TcxCanvas* canvas,
                           const TRect& rect) override;
  // An entry, in the list or in the field. The canvas has its font and colours.
  virtual void DrawItem(TcxCanvas* canvas, int index, const TRect& rect, TOwnerDrawState state);
  virtual int MeasureItemHeight(int index);
  virtual int MeasureItemWidth(int index);
  virtual int GetDropDownListWidth();
  TdxBarComboControl* OpenControl() const;  // in which somebody chooses now
  // A press beside the open list is not meant for it, though it may end there.
  void FieldPressed();
  // What an entry is drawn or measured with now.
  TcxCanvas* GetListCanvas() const { return listCanvas_; }
  // Also that of a dialog which shows the entries.
  void SetListCanvas(TcxCanvas* value) { listCanvas_ = value; }
  bool IsDrawingInField() const { return isDrawingInField_; }

  int DropDownCount = 8;  // entries in view
  int DropDownWidth = 0;  // 0: the field's, or the widest entry's
  TdxBarDrawItemEvent OnDrawItem;
  TdxBarMeasureItemEvent OnMeasureItem;

 protected:
  void FreeParts() override;
  TWinControl* GetOwnDropDown() override;

 private:
  class Strings;
  bool IsEntry(int index, const std::string& text) const;
  void ItemsChanged(TObject* sender);
  void SelectInList();

  TStringList* items_ = nullptr;
  TdxBarDropDownListBox* list_ = nullptr;
  TcxCanvas* listCanvas_ = nullptr;
  std::optional<int> itemIndex_ = -1;
  const TObject* gone_ = nullptr;  // the chosen entry's, while its list is filled anew
  int itemHeight_ = 0;
  bool isDrawingInField_ = false;
};

class TdxBarCombo : public TdxBarCustomCombo {
  PUBLISHED_CLASS(TdxBarCombo, TdxBarCustomCombo)
};
