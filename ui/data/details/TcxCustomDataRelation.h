#pragma once

#include <memory>
#include <vector>

#include "At.h"
#include "ObjectLink.h"
#include "TcxDataStorage.h"

class TcxCustomDataController;
class TcxCustomDataField;
class TcxCustomDataRelationList;

// One kind of detail below each record of a master: a grid's level. The detail controller it knows
// is the pattern; each expanded record has a clone of it.
class TcxCustomDataRelation : public TObject {
  CLASS(TcxCustomDataRelation, TObject)
 public:
  void CreateRelation(TcxCustomDataRelationList* list, TObject* item);

  TObject* Item() const { return item_; }
  int Index() const;
  TcxCustomDataController* MasterDataController() const;
  TcxCustomDataController* DetailDataController() const;
  void SetDetailDataController(TcxCustomDataController* value);

 protected:
  void Destroy() override;

 private:
  friend class TcxCustomDataRelationList;
  TcxCustomDataRelationList* list_ = nullptr;
  TObject* item_ = nullptr;
  ObjectLink<TcxCustomDataController> detail_;
};

// What one master record has below it. The storage keeps it with the record.
class TcxDetailObject : public TObject {
  CLASS(TcxDetailObject, TObject)
 public:
  bool Expanded = false;
  int ActiveRelationIndex = -1;
  std::vector<Owned<TObject>> LinkObjects;  // for each relation its detail, once it is made

  TObject* LinkObject(int relation) const {
    return relation >= 0 && relation < std::ssize(LinkObjects) ? LinkObjects[relation].get()
                                                               : nullptr;
  }
};

// A master's relations, and the internal field in which its records keep their details.
class TcxCustomDataRelationList : public TObject {
  CLASS(TcxCustomDataRelationList, TObject)
 public:
  void CreateForController(TcxCustomDataController* controller) { controller_ = controller; }
  TcxCustomDataController* DataController() const { return controller_; }

  TcxCustomDataRelation* AddRelation(TObject* item);
  void AssignRelations(const TcxCustomDataRelationList& other);
  void MoveRelation(int from, int to);
  void Clear();
  int Count() const { return static_cast<int>(relations_.size()); }
  TcxCustomDataRelation* Relation(int index) const { return At(relations_, index); }
  TcxCustomDataRelation* FindByItem(const TObject* item) const;

  // Nil when the record has none yet.
  TcxDetailObject* FindDetailObject(int record) const;
  TcxDetailObject* NeedDetailObject(int record);

 protected:
  void Destroy() override;

 private:
  friend class TcxCustomDataRelation;
  void Replace(const std::vector<TcxCustomDataRelation*>& others);
  void RelationsChanged();

  TcxCustomDataController* controller_ = nullptr;
  TcxCustomDataField* field_ = nullptr;  // while there are relations
  std::vector<TcxCustomDataRelation*> relations_;
  int updateCount_ = 0;
};
