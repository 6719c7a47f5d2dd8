#pragma once

#include "TcxComboBox.h"

class TcxCustomMRUEditProperties;

using TcxMRUEditDeleteLookupItemEvent =
    Event<void(TcxCustomMRUEditProperties* AProperties, int AItemIndex)>;

// Settings of a text editor that remembers what was entered, the newest first. The second button is
// the program's own, for instance to choose a file.
class TcxCustomMRUEditProperties : public TcxCustomComboBoxProperties {
  CLASS(TcxCustomMRUEditProperties, TcxCustomComboBoxProperties)
 public:
  void CreateOwned(TPersistent* owner) override;
  ClassRef<TcxCustomEdit> GetContainerClass() override;
  void CopyEditingChangesTo(TcxCustomEditProperties* properties) override;

  int MaxItemCount() const { return maxItemCount_; }  // 0: no limit
  void SetMaxItemCount(int value);
  bool ShowEllipsis() const { return showEllipsis_; }
  void SetShowEllipsis(bool value);

  TNotifyEvent OnButtonClick;                          // of the button with the dots
  TcxMRUEditDeleteLookupItemEvent OnDeleteLookupItem;  // one too many is about to go

  virtual void DoNewLookupDisplayText(const std::string& text) {
    OnNewLookupDisplayText(this, text);
  }
  // The text becomes the first item. One that is there already keeps its letters.
  virtual void AddRecentItem(const std::string& text, bool tellsNewText);

 protected:
  void CopyFrom(TcxCustomEditProperties* source) override;
  TcxEditButtonKind GetPlainButtonKind() override {
    return GlyphButtonIndex() == 0 ? bkDown : bkEllipsis;
  }

 private:
  void DropOldItems();

  int maxItemCount_ = 0;
  bool showEllipsis_ = true;
};

class TcxMRUEditProperties : public TcxCustomMRUEditProperties {
  PUBLISHED_CLASS(TcxMRUEditProperties, TcxCustomMRUEditProperties)
};

class TcxCustomMRUEdit : public TcxCustomComboBox {
  CLASS(TcxCustomMRUEdit, TcxCustomComboBox)
 public:
  ACTIVE_PROPERTIES(TcxCustomMRUEditProperties)
  virtual void AddToRecentList(const std::string& text);

 protected:
  void ApplyDisplayValue(const Variant& value) override;
  void AcceptCurrentLookupItem() override;
  void HandleEditKeyDown(std::uint16_t& key, TShiftState shift) override;
  void DoButtonClick(int buttonIndex) override;
};

class TcxMRUEdit : public TcxCustomMRUEdit {
  PUBLISHED_CLASS(TcxMRUEdit, TcxCustomMRUEdit)
 public:
  OWN_PROPERTIES(TcxMRUEditProperties)
};
