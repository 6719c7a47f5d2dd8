#pragma once

#include "TcxButtonGroupItems.h"
#include "TcxGroupBox.h"

// Settings of a group of buttons, one for each item. They stand in columns, the items run down the
// first one, then the next.
class TcxCustomButtonGroupProperties : public TcxCustomGroupBoxProperties {
  CLASS(TcxCustomButtonGroupProperties, TcxCustomGroupBoxProperties)
 public:
  void CreateOwned(TPersistent* owner) override;
  ClassRef<TcxCustomEdit> GetContainerClass() override;
  ClassRef<TcxCustomEditViewData> GetViewDataClass() override;
  ClassRef<TcxCustomEditViewInfo> GetViewInfoClass() override;
  TcxCustomEditProperties* CreatePreviewProperties() override;
  TcxEditCapabilities GetCapabilities() override;

  int Columns() const { return columns_; }
  void SetColumns(int value) { Put(columns_, std::max(value, 1)); }
  TcxButtonGroupItems* Items() const { return items_; }
  bool WordWrap() const { return wordWrap_; }
  void SetWordWrap(bool value) { Put(wordWrap_, value); }

  // As many as have a button.
  virtual int GetColumnCount() const;
  int GetRowCount() const;

 protected:
  void CopyFrom(TcxCustomEditProperties* source) override;
  void Destroy() override;
  virtual TcxButtonGroupItems* CreateItems();

 private:
  void ItemsChanged(TObject* sender, TCollectionItem* item) { Changed(); }

  TcxButtonGroupItems* items_ = nullptr;
  int columns_ = 1;
  bool wordWrap_ = false;
};
