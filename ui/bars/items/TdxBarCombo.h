#pragma once

#include "TStrings.h"
#include "TdxBarEdit.h"

class TCustomdxBarCombo;
class TdxBarCustomCombo;

using TdxBarCheckKeyForDropDownWindowEvent =
    Event<void(TCustomdxBarCombo* Sender, std::uint16_t Key, TShiftState Shift, bool& AcceptKey)>;
using TdxBarGetDropDownWindowEvent = Event<void(TCustomdxBarCombo* Sender, HWND& Window)>;
using TdxBarMeasureItemEvent = Event<void(TdxBarCustomCombo* Sender, int AIndex, int& AHeight)>;

// A field with a window below it to choose from.
class TCustomdxBarCombo : public TdxBarEdit {
  PUBLISHED_CLASS(TCustomdxBarCombo, TdxBarEdit)
 public:
  bool ShowEditor() const { return showEditor_; }
  void SetShowEditor(bool value);
  // Keys that the open window gets in place of the field.
  virtual bool CheckKeyForDropDownWindow(std::uint16_t key, TShiftState shift);
  virtual HWND GetDropDownWindow();
  virtual void InitDropDownWindow() {}
  virtual void DropDown(TPoint point) { OnDropDown(this); }
  virtual void CloseUp() { OnCloseUp(this); }

  TdxBarCheckKeyForDropDownWindowEvent OnCheckKeyForDropDownWindow;
  TdxBarGetDropDownWindowEvent OnGetDropDownWindow;
  TNotifyEvent OnCloseUp;
  TNotifyEvent OnDropDown;

 private:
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
  int ItemIndex() const { return itemIndex_; }
  void SetItemIndex(int value);
  // The whole text as it is, or the entry that shares the longest beginning with it; else -1.
  int FindItem(const std::string& text) const;
  int FindItemByPrefix(const std::string& text) const;
  int ItemHeight() const { return itemHeight_; }
  void SetItemHeight(int value) { itemHeight_ = value < 0 ? 0 : value; }
  bool CheckKeyForDropDownWindow(std::uint16_t key, TShiftState shift) override;

  int DropDownCount = 8;
  int DropDownWidth = 0;
  TdxBarMeasureItemEvent OnMeasureItem;

 protected:
  void Destroy() override;

 private:
  void ItemsChanged(TObject* sender);

  TStringList* items_ = nullptr;
  int itemIndex_ = -1;
  int itemHeight_ = 0;
};

class TdxBarCombo : public TdxBarCustomCombo {
  PUBLISHED_CLASS(TdxBarCombo, TdxBarCustomCombo)
};
