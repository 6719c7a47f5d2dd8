#pragma once

#include <vector>

#include "ObjectLink.h"
#include "TcxDataStorage.h"

class TcxCustomDataController;
class TcxCustomDataFieldList;

// What a pass over all records compares of a field; decided once before it.
enum class TcxConversionMode : std::uint8_t { Undecided, Stored, Value, DisplayText };

// Ties an item of the controller's owner (a grid's column) to its column in the storage. An
// internal field belongs to no item. A field may use another one's column: its reference field.
class TcxCustomDataField : public TObject {
  CLASS(TcxCustomDataField, TObject)
 public:
  void CreateField(TcxCustomDataFieldList* list, bool isInternal);

  TObject* Item() const { return item_.Get(); }  // nil once it is freed
  void SetItem(TObject* value) { item_ = value; }
  bool IsInternal() const { return isInternal_; }
  int Index() const;
  void SetIndex(int value);

  // Nil while the field has no value type.
  TcxValueDef* ValueDef() const { return Last()->valueDef_; }
  TcxValueTypeClass ValueTypeClass() const { return Last()->valueTypeClass_; }
  void SetValueTypeClass(TcxValueTypeClass value);
  bool TextStored() const { return Last()->textStored_; }
  void SetTextStored(bool value);
  TcxCustomDataField* ReferenceField() const { return referenceField_; }
  void SetReferenceField(TcxCustomDataField* value);

  // Sorting asks the controller for the value instead of looking into the storage.
  bool NeedsConversion() const { return needsConversion_; }
  void SetNeedsConversion(bool value) { needsConversion_ = value; }
  TcxConversionMode ConversionMode() const { return conversionMode_; }
  void SetConversionMode(TcxConversionMode value);
  // A pass that compares each record many times reads its value once, where that takes long.
  void KeepComparedValues(int recordCount);
  Variant* KeptValue(int record);  // Empty until it is read; nil where none is kept

 protected:
  void Destroy() override;

 private:
  friend class TcxCustomDataFieldList;
  TcxCustomDataField* Last() const;  // the end of the references
  TcxDataStorage& Storage() const;
  void TakeOverDefinition(TcxCustomDataField& field);

  TcxCustomDataFieldList* list_ = nullptr;
  ObjectLink<TObject> item_;
  TcxCustomDataField* referenceField_ = nullptr;
  TcxValueDef* valueDef_ = nullptr;
  TcxValueTypeClass valueTypeClass_;
  TcxConversionMode conversionMode_ = TcxConversionMode::Undecided;
  std::vector<Variant> keptValues_;  // by record
  bool isInternal_ = false;
  bool textStored_ = false;
  bool needsConversion_ = false;
};

// A controller's fields: those of items first, so that their places are the item indexes.
class TcxCustomDataFieldList : public TObject {
  CLASS(TcxCustomDataFieldList, TObject)
 public:
  void CreateForController(TcxCustomDataController* controller) { controller_ = controller; }
  TcxCustomDataController* DataController() const { return controller_; }

  int Count() const { return static_cast<int>(fields_.size()); }
  int ItemCount() const { return itemCount_; }
  TcxCustomDataField* Field(int index) const { return fields_[index]; }
  TcxCustomDataField* FieldByItem(const TObject* item) const;  // nil when there is none
  int IndexOf(const TcxCustomDataField* field) const;

 protected:
  void Destroy() override;

 private:
  friend class TcxCustomDataField;
  void Add(TcxCustomDataField* field);
  void Remove(TcxCustomDataField* field);
  void Move(int from, int to);

  TcxCustomDataController* controller_ = nullptr;
  std::vector<TcxCustomDataField*> fields_;
  int itemCount_ = 0;
};
