#pragma once

#include <vector>

#include "TcxCustomEdit.h"

// The editors that a host lays over its cells: a hidden one for each properties object, made when
// first needed. Those of properties that have gone wait for others of their kind.
//
// To edit a cell: GetEditFor the column's properties, SetRepositoryItem if the column has one,
// parent, bounds and value, handlers, then Activate, ActivateByKey or ActivateByMouse. To leave it:
// Deactivate, which raises when the value is refused.
class TcxInplaceEditList : public TObject {
  CLASS(TcxInplaceEditList, TObject)
 public:
  void Create() override { Create(nullptr); }
  virtual void Create(TComponent* editorOwner);

  // Nil when there is none for them and none waits.
  TcxCustomEdit* FindEditFor(TcxCustomEditProperties* properties);
  // With a fresh copy of the properties each time.
  TcxCustomEdit* GetEditFor(TcxCustomEditProperties* properties);
  TcxCustomEdit* GetEditForClass(ClassRef<TcxCustomEditProperties> propertiesClass);
  void RemoveEditFor(TcxCustomEditProperties* properties);
  void DetachProperties(TcxCustomEditProperties* properties);

  // The properties are going: all lists.
  static void DetachFromAll(TcxCustomEditProperties* properties);

 protected:
  void Destroy() override;

 private:
  struct Item {
    ObjectLink<TcxCustomEdit> edit;  // its owner may free it
    TcxCustomEditProperties* properties;
  };
  TcxCustomEdit* FindWaiting(ClassRef<TcxCustomEdit> editClass, TcxCustomEditProperties* takenBy);
  TcxCustomEdit* Make(ClassRef<TcxCustomEdit> editClass, TcxCustomEditProperties* properties);

  TComponent* editorOwner_ = nullptr;
  std::vector<Item> items_;
};

// Whether an editor for the column's own properties can follow its repository item.
bool CanFollowRepositoryItem(TcxCustomEditProperties* properties, TcxEditRepositoryItem* item);
