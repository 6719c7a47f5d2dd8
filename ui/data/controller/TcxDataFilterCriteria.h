#pragma once

#include "TStream.h"
#include "TcxFilterCriteria.h"

class TcxCustomDataController;
class TcxCustomDataField;
class TcxDataFilterValueList;

// A condition on one of a controller's fields.
class TcxDataFilterCriteriaItem : public TcxFilterCriteriaItem {
  CLASS(TcxDataFilterCriteriaItem, TcxFilterCriteriaItem)
 public:
  // Callers see the field's item (a grid's column).
  TObject* GetItemLinkObject() override;
  void SetItemLinkObject(TObject* value) override;
  Variant GetDataValue(int record) override;
  std::string GetFieldCaption() override;
  std::string GetFieldName() override;
  void MatchRecords(std::span<const int> records, std::span<std::uint8_t> matches) override;

 private:
  TcxCustomDataField* Field() const;
  TcxCustomDataController* DataController();
};

using TcxDataFilterGetValueListEvent =
    Event<void(TcxFilterCriteria* Sender, int AItemIndex, TcxDataFilterValueList* AValueList)>;

// A filter over a controller's items. The controller's own one filters its records while it is
// active; extra ones only keep conditions.
class TcxDataFilterCriteria : public TcxFilterCriteria {
  PUBLISHED_CLASS(TcxDataFilterCriteria, TcxFilterCriteria)
 public:
  TcxDataFilterGetValueListEvent OnGetValueList;

  void CreateForController(TcxCustomDataController* controller);
  TcxCustomDataController* DataController() const { return controller_; }
  void DefineProperties(TFiler* filer) override;
  void OwnerLoaded();

  bool Active() const { return active_; }
  void SetActive(bool value);
  bool IsFiltering();

  void AssignCriteria(TcxFilterCriteria* source, bool upToVersion2) override;
  TcxFilterCriteriaItem* FindItemForItemLink(TObject* itemLink) override;
  ClassRef<TcxFilterCriteriaItem> GetItemClass() override {
    return TcxDataFilterCriteriaItem::Class();
  }
  int GetIDByItemLink(TObject* itemLink) override;
  std::string GetNameByItemLink(TObject* itemLink) override;
  TObject* GetItemLinkByID(int id) override;
  TObject* GetItemLinkByName(const std::string& name) override;
  // An item object as its field; a field as itself. Nil when it has none.
  TcxCustomDataField* FieldOf(TObject* itemLink) const;

 protected:
  void Destroy() override;
  void DoChanged() override;
  void ReadWithSettings(TStream* stream) override;
  void CopyEventsFrom(TcxFilterCriteria* source) override;

 private:
  void ReadCriteria(TStream& stream);

  TcxCustomDataController* controller_ = nullptr;
  Owned<TMemoryStream> waiting_;  // for the owner to be read
  bool active_ = false;
};
