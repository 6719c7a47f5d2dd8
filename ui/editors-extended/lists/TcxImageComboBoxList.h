#pragma once

#include "TcxComboBoxList.h"
#include "TcxImageComboBoxProperties.h"

// Descriptions with their pictures. Those that wrap have rows as high as they need.
class TcxImageComboBoxListBox : public TcxComboBoxListBox {
  CLASS(TcxImageComboBoxListBox, TcxComboBoxListBox)
 public:
  void Create(TComponent* owner) override;
  int GetItemWidth(int index) override;
  // The width of the whole list, for texts that wrap.
  void WrapTo(int width);

 protected:
  int GetPlainItemHeight(int index) override;
  bool HasOwnItemHeights() override;
  void DrawItemContent(int index, const TRect& rect) override;

 private:
  TcxCustomImageComboBoxProperties* Settings() const;
  int GetImageRoom() const;
  int MeasureWrapped(const std::string& text);

  int wrapWidth_ = 0;
};

// The current item is the one whose value the editor has.
class TcxImageComboBoxLookupData : public TcxComboBoxLookupData {
  CLASS(TcxImageComboBoxLookupData, TcxComboBoxLookupData)
 public:
  int GetItemCount() override;
  std::string GetItemText(int index) override;
  TSize GetPreferredListSize(int maxWidth, int maxHeight) override;
  Variant FindCurrentKey() override;
  void SyncWithEditText() override;
  void SyncWithEditValue();

 protected:
  ClassRef<TcxCustomEditListBox> GetListBoxClass() override {
    return TcxImageComboBoxListBox::Class();
  }
  bool LocateText(std::string& text, std::string& tail, bool next, bool exact) override;

 private:
  TcxCustomImageComboBoxProperties* Settings() const;
  int IndexOfEditValue();

  // The item that letters have found: it may be called otherwise before it is taken.
  std::string foundText_;
  Variant foundValue_;
};
