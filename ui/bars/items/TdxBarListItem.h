#pragma once

#include <optional>
#include <vector>

#include "TCollection.h"
#include "TStrings.h"
#include "TdxBarContainerItem.h"

class TdxBarButton;

// A list of texts as entries of a menu. An entry "-" parts the others.
class TdxBarListItem : public TCustomdxBarContainerItem {
  PUBLISHED_CLASS(TdxBarListItem, TCustomdxBarContainerItem)
 public:
  void Create(TComponent* owner) override;

  TStrings* Items() const { return items_; }
  void SetItems(TStrings* value) { items_->Assign(value); }
  // The entry that was clicked last.
  int ItemIndex() const;
  void SetItemIndex(int value);
  // The same without counting the parting ones.
  int DataIndex() const;
  void SetDataIndex(int value);
  bool ShowCheck() const { return showCheck_; }
  void SetShowCheck(bool value);
  bool ShowNumbers() const { return showNumbers_; }
  void SetShowNumbers(bool value);

  void Click() override;
  void EnabledChanged() override;
  bool HasVisibleData() override;

 protected:
  void Destroy() override;
  void FreeParts() override;
  virtual std::string GetEntryHint(const std::string& text) { return {}; }
  virtual std::string FormatItemText(const std::string& text) { return text; }
  virtual std::string GetEntryCaption(int index) { return FormatItemText(items_->Get(index)); }
  virtual bool IsSeparator(int index) const { return items_->Get(index) == "-"; }
  void PopulateTargetLinks(TdxBarItemLinks* target, TdxBarContainerLinkData& data,
                           int index) override;
  bool ClearItemList() override;
  // The items of its entries; they belong to no list that people see.
  void AddToList(TdxBarItem* item);
  const std::vector<ObjectLink<TdxBarItem>>& ItemList() const { return list_; }

 private:
  class Entries;
  bool IsChosenThere() const;
  void ItemsChanged(TObject* sender);
  void EntryClicked(TObject* sender);
  void MakeButton(int entry, int number);
  void UpdateCheck(TdxBarButton* button);

  TStringList* items_ = nullptr;
  std::vector<ObjectLink<TdxBarItem>> list_;
  std::string entries_;  // as they were last
  int itemIndex_ = -1;
  std::optional<std::string> chosen_;  // its text, once the entry is there
  const TObject* gone_ = nullptr;      // its object, while the list is filled anew
  bool showCheck_ = false;
  bool showNumbers_ = true;
};

// A document that was open before.
class TdxBarExtraPaneItem : public TCollectionItem {
  PUBLISHED_CLASS(TdxBarExtraPaneItem, TCollectionItem)
 public:
  void Assign(TPersistent* source) override;
  // Shows in place of the text, which as a rule is a file's name.
  const std::string& DisplayText() const { return displayText_; }
  void SetDisplayText(const std::string& value);
  const std::string& Text() const { return text_; }
  void SetText(const std::string& value);
  int ImageIndex = -1;
  std::intptr_t Data = 0;

 private:
  std::string displayText_;
  std::string text_;
};

// The pane of an application menu with the documents of last time: the objects of its items.
class TdxBarExtraPaneListItem : public TdxBarListItem {
  CLASS(TdxBarExtraPaneListItem, TdxBarListItem)
 public:
  bool HasVisibleData() override { return Inherited::HasVisibleData() || !Caption().empty(); }
  Event<void(TObject* Sender, int AIndex, std::string& ADisplayText)> OnGetItemDisplayText;

 protected:
  void Destroy() override;
  std::string GetEntryHint(const std::string& text) override { return text; }
  std::string GetEntryCaption(int index) override;
  bool IsSeparator(int index) const override { return false; }
  void PopulateTargetLinks(TdxBarItemLinks* target, TdxBarContainerLinkData& data,
                           int index) override;

 private:
  TdxBarExtraPaneItem* PaneItem(std::intptr_t index) const;
  ObjectLink<TdxBarItem> header_;
};
