#pragma once

#include <vector>

#include "TPersistent.h"

class TCollection;

// One item of a collection. It joins when it is created and leaves when it is freed.
class TCollectionItem : public TPersistent {
  CLASS(TCollectionItem, TPersistent)
 public:
  void Create() override { Create(nullptr); }
  virtual void Create(TCollection* collection);
  TPersistent* GetOwner() override;
  std::string GetNamePath() override;

  TCollection* Collection() const { return collection_; }
  virtual void SetCollection(TCollection* value);
  int Index() const;
  virtual void SetIndex(int value);
  int ID() const { return id_; }
  virtual std::string GetDisplayName() { return std::string(ClassName()); }

 protected:
  void Destroy() override;
  // Tells the collection; with allItems also that order or count changed.
  void Changed(bool allItems);

 private:
  friend class TCollection;
  TCollection* collection_ = nullptr;
  int id_ = 0;
};

enum class CollectionNotification : std::uint8_t { Added, Extracting, Deleting };

class TCollection : public TPersistent {
  CLASS(TCollection, TPersistent)
 public:
  void Create() override { Create(TCollectionItem::Class()); }
  virtual void Create(ClassRef<TCollectionItem> itemClass) { itemClass_ = itemClass; }
  void Assign(TPersistent* source) override;
  std::string GetNamePath() override;

  ClassRef<TCollectionItem> ItemClass() const { return itemClass_; }
  int Count() const { return static_cast<int>(items_.size()); }
  TCollectionItem* Item(int index) const;
  void SetItem(int index, TCollectionItem* value) { Item(index)->Assign(value); }

  TCollectionItem* Add();
  TCollectionItem* Insert(int index);
  void Delete(int index);
  void Clear();

  virtual void BeginUpdate() { ++updateCount_; }
  virtual void EndUpdate();
  int UpdateCount() const { return updateCount_; }

 protected:
  void Destroy() override;
  // One item changed, or with nil the whole collection. Silent between BeginUpdate and EndUpdate.
  virtual void Update(TCollectionItem* item) {}
  virtual void Notify(TCollectionItem* item, CollectionNotification action) {}
  void Changed();

 private:
  friend class TCollectionItem;
  void InsertItem(TCollectionItem* item);
  void RemoveItem(TCollectionItem* item);

  ClassRef<TCollectionItem> itemClass_;
  std::vector<TCollectionItem*> items_;
  int updateCount_ = 0;
  int nextId_ = 0;
};

class TOwnedCollection : public TCollection {
  CLASS(TOwnedCollection, TCollection)
 public:
  void Create(ClassRef<TCollectionItem> itemClass) override { Inherited::Create(itemClass); }
  virtual void Create(TPersistent* owner, ClassRef<TCollectionItem> itemClass) {
    owner_ = owner;
    Inherited::Create(itemClass);
  }
  TPersistent* GetOwner() override { return owner_; }

 private:
  TPersistent* owner_ = nullptr;
};
