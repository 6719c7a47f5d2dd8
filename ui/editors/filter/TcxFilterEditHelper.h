#pragma once

#include "EditErrors.h"
#include "FilterOperators.h"
#include "TcxCustomEdit.h"
#include "TcxRegisteredClassList.h"
#include "TcxValueType.h"

class TcxInplaceEditList;

// How a filter builder deals with the values of one kind of editor: which operators it offers, and
// with which editor a value is entered. The library has no such builder; a program's own asks. The
// class itself is used, there are no objects.
class TcxCustomFilterEditHelper : public TObject {
  CLASS(TcxCustomFilterEditHelper, TObject)
 public:
  virtual ClassRef<TcxCustomEdit> GetValueEditClass() { return {}; }
  virtual TcxFilterOperatorKinds GetOperatorSet(TcxCustomEditProperties* properties,
                                                TcxValueTypeClass valueType, bool extended);

  // The value's editor gets the settings of the column's.
  virtual void SetupEdit(TcxCustomEdit* edit, TcxCustomEditProperties* source);
  virtual void SetupProperties(TcxCustomEditProperties* properties, TcxCustomEditProperties* source,
                               bool keepButtons);
  virtual void ClearPropertiesEvents(TcxCustomEditProperties* properties);
  virtual bool KeepsButtons() { return false; }
  virtual bool KeepsDefaultValuesProvider(TcxCustomEditProperties* source) { return true; }

  virtual void ApplyFilterValue(TcxCustomEdit* edit, TcxCustomEditProperties* properties,
                                const Variant& value) {}
  struct ValueAndText {
    Variant value;
    std::string text;
  };
  virtual ValueAndText GetValueAndText(TcxCustomEdit* edit, TcxCustomEditProperties* properties);
  // The value takes the column's type.
  virtual bool CheckValue(TcxValueTypeClass valueType, Variant& value) {
    return valueType->ConvertVariant(value);
  }
  virtual bool UsesDisplayText() { return false; }
};

using TcxFilterEditHelperClass = ClassRef<TcxCustomFilterEditHelper>;

// Which helper goes with which properties. Helpers are kept for the parents of the classes given:
// TcxXProperties only publishes what TcxCustomXProperties is.
class TcxFilterEditsController : public TcxRegisteredClassList {
  CLASS(TcxFilterEditsController, TcxRegisteredClassList)
 public:
  void Register(ClassRef<TcxCustomEditProperties> properties, TcxFilterEditHelperClass helper);
  void Unregister(ClassRef<TcxCustomEditProperties> properties, TcxFilterEditHelperClass helper);
  // That of the nearest ancestor which has one; nil for none.
  TcxFilterEditHelperClass GetHelperClass(ClassRef<TcxCustomEditProperties> properties);
};

// Nil while the editors' units are stopped.
TcxFilterEditsController* FilterEditsController();
void StartFilterEdits();
void StopFilterEdits();

EXCEPTION(EcxFilterControlError, EdxException);

// Gives an entered value the column's type; one that has none raises EcxFilterControlError.
void CheckFilterValue(Variant& value, TcxFilterOperatorKind kind, TcxFilterEditHelperClass helper,
                      TcxValueTypeClass valueType);
// From the list, or without one a new editor that the caller owns.
TcxCustomEdit* CreateFilterValueEdit(TcxFilterEditHelperClass helper,
                                     TcxCustomEditProperties* properties,
                                     TcxInplaceEditList* editList);
