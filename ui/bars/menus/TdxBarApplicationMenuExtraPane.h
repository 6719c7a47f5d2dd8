#pragma once

#include "TdxBarListItem.h"

class TdxBarCustomApplicationMenu;

using TdxBarExtraPaneNotifyEvent = Event<void(TObject* Sender, int AIndex)>;
using TdxBarExtraPaneGetDisplayTextEvent =
    Event<void(TObject* Sender, int AIndex, std::string& ADisplayText)>;

class TdxBarExtraPaneItems : public TCollection {
  CLASS(TdxBarExtraPaneItems, TCollection)
 public:
  using TCollection::Create;
  virtual void Create(TPersistent* owner) {
    owner_ = owner;
    Create(TdxBarExtraPaneItem::Class());
  }
  TPersistent* GetOwner() override { return owner_; }
  TdxBarExtraPaneItem* Item(int index) const {
    return static_cast<TdxBarExtraPaneItem*>(TCollection::Item(index));
  }
  TdxBarExtraPaneItem* Add() { return static_cast<TdxBarExtraPaneItem*>(TCollection::Add()); }

 private:
  TPersistent* owner_ = nullptr;
};

// What an application menu has beside its items: a list, as a rule of recent documents.
class TdxBarApplicationMenuExtraPane : public TPersistent {
  PUBLISHED_CLASS(TdxBarApplicationMenuExtraPane, TPersistent)
 public:
  void Create() override {}
  virtual void Create(TdxBarCustomApplicationMenu* menu);
  void Assign(TPersistent* source) override;
  TPersistent* GetOwner() override;

  // To the items.
  double WidthRatio() const { return widthRatio_; }
  void SetWidthRatio(double value) { widthRatio_ = value < 0 ? widthRatio_ : value; }
  // In its place; 0 for none.
  int Size() const { return size_; }
  void SetSize(int value) { size_ = value < 0 ? size_ : value; }
  TdxBarExtraPaneItems* Items() const { return items_; }
  void SetItems(TdxBarExtraPaneItems* value) { items_->Assign(value); }
  std::string Header() const;
  void SetHeader(const std::string& value);
  TdxBarExtraPaneNotifyEvent OnItemClick;
  TdxBarExtraPaneGetDisplayTextEvent OnGetItemDisplayText;

  // Filled with the items as they are now.
  TdxBarItem* PrepareListItem();

 protected:
  void Destroy() override;

 private:
  bool IsWidthRatioStored() { return widthRatio_ != kUsualRatio; }
  bool IsHeaderStored();
  void ListItemClick(TObject* sender);
  void GetDisplayText(TObject* sender, int index, std::string& text);

  static constexpr double kUsualRatio = 2.5;
  TdxBarCustomApplicationMenu* menu_ = nullptr;
  TdxBarExtraPaneItems* items_ = nullptr;
  ObjectLink<TdxBarExtraPaneListItem> listItem_;
  double widthRatio_ = kUsualRatio;
  int size_ = 0;
};
