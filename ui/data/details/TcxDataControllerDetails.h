#pragma once

#include <vector>

#include "ObjectLink.h"

class TObject;
class TcxCustomDataController;
class TcxCustomDataRelation;
class TcxCustomDataRelationList;
class TcxDetailObject;

// A controller's part in master and detail: as a master it has relations, and each of its records a
// detail that can be expanded; as a detail it belongs to a relation, as its pattern or as the clone
// for one master record.
//
// What a detail is comes from the owner, through CreateDetailLinkObject and
// GetDetailDataControllerByLinkObject of the controller. Without them there never is one.
class TcxDataControllerDetails {
 public:
  explicit TcxDataControllerDetails(TcxCustomDataController& controller)
      : controller_(controller) {}
  ~TcxDataControllerDetails();

  // --- As a master
  TcxCustomDataRelationList& Relations();  // made at the first call
  bool HasRelations() const;
  bool GetExpanded(int record) const;
  bool ChangeExpanding(int record, bool expanded);  // false: refused, or nothing to expand
  int GetActiveRelationIndex(int record) const;     // -1 when there are no details
  void CollapseAll();
  // Makes the detail of a record, unless `existingOnly`. Nil when the owner makes none.
  TObject* GetLinkObject(int record, int relation, bool existingOnly = false);
  TcxCustomDataController* GetDetailDataController(int record, int relation,
                                                   bool existingOnly = false);
  bool HasChildren(int record, int relation);
  void ClearLinkObjects();

  // --- As a detail
  TcxCustomDataRelation* MasterRelation() const;
  int MasterRecordIndex() const { return masterRecord_; }
  TcxCustomDataController* MasterDataController() const;
  bool IsDetail() const { return static_cast<bool>(masterRelation_); }
  // It serves as a model for others: it shows nothing itself and fires no events about data.
  bool IsPattern() const { return IsDetail() ? masterRecord_ == -1 : isPattern_; }
  void SetIsPattern(bool value) { isPattern_ = value; }
  // Record -1 makes it the relation's pattern.
  void SetMasterRelation(TcxCustomDataRelation* relation, int masterRecord);
  TcxCustomDataController* GetRootDataController();
  TcxCustomDataController* GetPatternDataController();

  // --- For the controller
  template <class NewIndex>
  void RecordsMoved(const NewIndex& newIndex);
  void PrepareFocusChange();
  void RelationsChanged();
  void DetachClones(int relation);
  void Release();

 private:
  // Calls function(controller, record) for every detail that exists.
  template <class F>
  void ForEachClone(F function);
  TcxDetailObject* DetailObject(int record) const;
  TcxDetailObject* NeedDetailObject(int record);
  bool ArePossible();
  static TcxCustomDataController* FindDetail(TcxCustomDataController& controller,
                                             const TObject* item);
  void RebuildClonesOf(const TObject* item);

  void MoveClones();

  TcxCustomDataController& controller_;
  TcxCustomDataRelationList* relations_ = nullptr;
  ObjectLink<TcxCustomDataRelation> masterRelation_;
  int masterRecord_ = -1;
  bool isPattern_ = false;
  bool creatingLink_ = false;
  std::vector<int> records_;  // that have a detail object
};

template <class NewIndex>
void TcxDataControllerDetails::RecordsMoved(const NewIndex& newIndex) {
  if (records_.empty()) return;
  for (int& record : records_) record = newIndex(record);
  std::erase_if(records_, [](int record) { return record < 0; });
  MoveClones();
}
