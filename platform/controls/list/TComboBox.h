#pragma once

#include "TCustomControl.h"
#include "TypeAhead.h"

class TDropDownList;
class TStringList;
class TStrings;

// A choice from a list that drops down.
class TComboBox : public TCustomControl {
  PUBLISHED_CLASS(TComboBox, TCustomControl)
 public:
  void Create(TComponent* owner) override;
  void Loaded() override;

  TStrings* Items() const;
  void SetItems(TStrings* value);
  // -1: none. The item stays chosen where others come and go.
  int ItemIndex() const { return itemIndex_; }
  void SetItemIndex(int value);
  int DropDownCount() const { return dropDownCount_; }
  void SetDropDownCount(int value) { dropDownCount_ = value; }
  bool DroppedDown() const { return list_ != nullptr; }
  void SetDroppedDown(bool value);
  void TakeLit();  // the lit entry of an open list, which closes
  void FinishTyping() override;
  void EndWord() override { typed_.End(); }

  // The user has chosen another item, or typed a name that no item has where none was chosen;
  // OnClick comes before.
  TNotifyEvent OnChange;
  TNotifyEvent OnDropDown;
  TNotifyEvent OnCloseUp;  // after the choice

 protected:
  void Destroy() override;
  void FreeParts() override;
  bool CanAutoSize(int& width, int& height) override;
  bool CanResize(int& width, int& height) override;
  void Dispatch(TMessage& message) override;
  void Paint() override;
  void KeyDown(std::uint16_t& key, TShiftState shift) override;
  void KeyPress(char& key) override;
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;
  bool DoMouseWheel(TShiftState shift, int wheelDelta, TPoint mousePos) override;

 private:
  class Strings;
  void ItemsChanged(TObject* sender);
  void Show(int index);
  void Choose(int index);
  void CloseWith(int index);  // -1: as it was
  void ChooseNear(int index);
  bool TextMessage(TMessage& message);
  void ListChosen(TObject* sender);
  void ListCancelled(TObject* sender);

  TStringList* items_ = nullptr;
  TypeAhead typed_;
  int typedIndex_ = -1;  // found in the open list
  TDropDownList* list_ = nullptr;
  std::string openedFor_;
  int itemIndex_ = -1;
  int dropDownCount_ = 8;
  bool hot_ = false;
};
