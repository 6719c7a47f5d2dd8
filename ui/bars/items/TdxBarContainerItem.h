#pragma once

#include "TdxBarSubItem.h"

struct TdxBarContainerLinkData;

// An item that, in place of a menu of its own, has links in the bar or menu that shows it. They are
// made when that is built.
class TCustomdxBarContainerItem : public TCustomdxBarSubItem {
  PUBLISHED_CLASS(TCustomdxBarContainerItem, TCustomdxBarSubItem)
 public:
  // False: it stands for its links itself.
  virtual bool CanPopulate() { return true; }
  void Populate(TdxBarItemLinks* target, TdxBarContainerLinkData& data, int index);
  virtual void EndPopulation(TdxBarContainerLinkData& data);
  // What follows its links stands apart from them.
  virtual bool NextLinkBeginsGroup() { return false; }
  bool HasVisibleData() override { return static_cast<bool>(OnGetData); }
  // Makes its links anew wherever they are seen.
  void ContentChanged();

  // Fill it here.
  TNotifyEvent OnGetData;

 protected:
  virtual void PopulateTargetLinks(TdxBarItemLinks* target, TdxBarContainerLinkData& data,
                                   int index);
  // Nil when the target refuses the item.
  virtual TdxBarItemLink* AddGeneratedLink(TdxBarItemLinks* target, TdxBarContainerLinkData& data,
                                           TdxBarItem* item, int index);
  // Items that it has made for its links; false while they are in use.
  virtual bool ClearItemList() { return true; }
  virtual bool FirstLinkBeginsGroup() { return true; }

 private:
  int populationCount_ = 0;
  bool isPopulating_ = false;
  bool isListOutdated_ = false;
};

// Shows its own links.
class TdxBarContainerItem : public TCustomdxBarContainerItem {
  PUBLISHED_CLASS(TdxBarContainerItem, TCustomdxBarContainerItem)
 public:
  void Create(TComponent* owner) override;
  bool HasVisibleData() override { return Inherited::HasVisibleData() || HasVisibleLinks(); }
  virtual bool HasVisibleLinks();
  bool IsSameKind(TdxBarItem* other) override { return Is<TdxBarContainerItem>(other); }

 protected:
  void PopulateTargetLinks(TdxBarItemLinks* target, TdxBarContainerLinkData& data,
                           int index) override;

 private:
  void LinksChanged(TObject* sender) { ContentChanged(); }
};
