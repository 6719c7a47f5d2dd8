#pragma once

#include <utility>

#include "EditTypes.h"
#include "IcxEditDefaultValuesProvider.h"
#include "InOneUpdate.h"
#include "ObjectLink.h"
#include "Store.h"
#include "TcxCustomEditPropertiesValues.h"
#include "TcxEditAlignment.h"

// The body of a function that names the class of a part.
#define USES_CLASS(Owner, Function, Part)                         \
  decltype(std::declval<Owner&>().Function()) Owner::Function() { \
    return Part::Class();                                         \
  }
// Of a kind of editor that has more settings to be set.
#define ASSIGNED_VALUES(ValuesClass)                                          \
  ClassRef<TcxCustomEditPropertiesValues> GetAssignedValuesClass() override { \
    return ValuesClass::Class();                                              \
  }                                                                           \
  ValuesClass* AssignedValues() const {                                       \
    return static_cast<ValuesClass*>(Inherited::AssignedValues());            \
  }                                                                           \
  void SetAssignedValues(ValuesClass* value) {                                \
    AssignedValues()->Assign(value);                                          \
  }

class TcxCanvas;
class TcxCustomEdit;
class TcxCustomEditStyle;
class TcxCustomEditViewData;
class TcxCustomEditViewInfo;
class TcxEditButtons;
class TcxLookAndFeel;

// The settings of an editor: what it shows, what it takes, whom it tells. They belong to an editor,
// to a column of a grid, or to a repository item that many editors follow. From them a host gets
// all that goes with the editor: its control, and what measures and paints it without one.
//
// A descendant names its classes and publishes its settings; each setter ends in Changed, most by
// Put.
class TcxCustomEditProperties : public TcxInterfacedPersistent {
  CLASS(TcxCustomEditProperties, TcxInterfacedPersistent)
 public:
  void CreateOwned(TPersistent* owner) override;
  void AfterConstruction() override { EndUpdate(false); }
  void Assign(TPersistent* source) override;

  // --- Classes that go together; called on the class ---
  virtual ClassRef<TcxCustomEdit> GetContainerClass();
  virtual ClassRef<TcxCustomEditStyle> GetStyleClass();
  virtual ClassRef<TcxCustomEditViewData> GetViewDataClass();
  virtual ClassRef<TcxCustomEditViewInfo> GetViewInfoClass();
  virtual ClassRef<TcxEditButtons> GetButtonsClass();
  virtual ClassRef<TcxCustomEditPropertiesValues> GetAssignedValuesClass();

  // The caller frees what these make.
  virtual TcxCustomEditProperties* CreatePreviewProperties();  // for designers
  virtual TcxCustomEditViewData* CreateViewData(TcxCustomEditStyle* style, bool isInplace,
                                                bool previewMode = false);

  // --- Settings ---
  TcxEditAlignment* Alignment();
  virtual void SetAlignment(TcxEditAlignment* value);
  bool IsAlignmentStored() const;
  TcxCustomEditPropertiesValues* AssignedValues() const { return assignedValues_; }
  void SetAssignedValues(TcxCustomEditPropertiesValues* value) { assignedValues_->Assign(value); }
  bool AutoSelect() const { return autoSelect_; }
  void SetAutoSelect(bool value) { Put(autoSelect_, value); }
  TcxEditButtons* Buttons() const { return buttons_; }
  void SetButtons(TcxEditButtons* value);
  TcxEditButtonsViewStyle ButtonsViewStyle() const { return buttonsViewStyle_; }
  void SetButtonsViewStyle(TcxEditButtonsViewStyle value) { Put(buttonsViewStyle_, value); }
  bool ReadOnly() const { return GetReadOnly(); }
  bool GetReadOnly() const;
  void SetReadOnly(bool value) { PutAssigned(readOnly_, value, eavReadOnly); }
  bool IsReadOnlyStored() const { return assignedValues_->ReadOnly(); }
  double MaxValue() const { return GetMaxValue(); }
  void SetMaxValue(double value) { PutAssigned(maxValue_, value, eavMaxValue); }
  bool IsMaxValueStored() const { return assignedValues_->MaxValue(); }
  double MinValue() const { return GetMinValue(); }
  void SetMinValue(double value) { PutAssigned(minValue_, value, eavMinValue); }
  bool IsMinValueStored() const { return assignedValues_->MinValue(); }
  bool Transparent() const { return transparent_; }
  void SetTransparent(bool value) { Put(transparent_, value); }
  bool UseLeftAlignmentOnEditing() const { return useLeftAlignmentOnEditing_; }
  void SetUseLeftAlignmentOnEditing(bool value) { Put(useLeftAlignmentOnEditing_, value); }
  bool IsUseLeftAlignmentOnEditingStored();

  bool BeepOnError = false;
  TShortCut ClearKey = 0;       // empties the editor
  TShortCut ClickKey = 0x400D;  // Ctrl+Enter: clicks the default button
  bool ImmediatePost = false;   // a cleared, reverted or chosen value is posted at once
  bool UseMouseWheel = false;   // also in a cell, where it scrolls the list otherwise
  bool ValidateOnEnter = false;

  TcxEditButtonClickEvent OnButtonClick;
  TNotifyEvent OnChange;
  TNotifyEvent OnEditValueChanged;
  TcxEditValidateEvent OnValidate;
  TcxEditClosePopupEvent OnClosePopup;
  TNotifyEvent OnPropertiesChanged;  // for who owns them

  // --- Changes ---
  void BeginUpdate();
  void EndUpdate(bool invokeChanged = true);
  template <class F>
  void Updating(F change, bool invokeChanged = true) {
    InOneUpdate(this, change, invokeChanged);
  }
  void Changed();
  bool IsChangeLocked() const { return changeLock_; }
  void SetChangeLock(bool value) { changeLock_ = value; }
  bool IsChanging() const { return changingDepth_ > 0; }
  virtual void RestoreDefaults();

  // --- The data behind the editor ---
  // Nil once it has gone.
  IcxEditDefaultValuesProvider* DefaultValuesProvider() const {
    return providerObject_ ? provider_ : nullptr;
  }
  void SetDefaultValuesProvider(IcxEditDefaultValuesProvider* value);
  // Whether an editor in a cell may change the value.
  bool CanEditInplace() const;

  // --- What kind of editor it is ---
  virtual TcxEditCapabilities GetCapabilities();
  virtual bool CanValidate() { return false; }
  virtual bool CanRestorePreviousValue() { return false; }
  virtual bool CanCompareEditValues() { return false; }
  // Changes are told as the content changes, not only with the value that it becomes.
  virtual bool UsesContentChangeEvents() { return false; }
  virtual bool WantsTabs() { return false; }
  virtual bool HasDistinctEditingForm() { return true; }
  virtual bool IsActivationKey(char key) { return false; }  // starts editing in a cell
  virtual bool GetDefaultUseLeftAlignmentOnEditing() { return true; }

  // --- Values and their texts ---
  // For cells. With forDisplay the text that stands there while nobody edits it.
  virtual std::string GetDisplayText(const Variant& editValue, bool fullText = false,
                                     bool forDisplay = true) {
    return {};
  }
  virtual Variant EditValueToDisplayValue(const Variant& editValue, bool editFocused) {
    return editValue;
  }
  virtual bool IsEditValueValid(Variant& editValue, bool editFocused) { return true; }
  // For grids that merge equal cells; ours does not.
  virtual bool CompareDisplayValues(const Variant& a, const Variant& b);
  // The editor's own checks come first, then Inherited, which asks OnValidate.
  virtual void ValidateDisplayValue(Variant& displayValue, std::string& errorText, bool& error,
                                    TcxCustomEdit* edit);
  virtual std::string GetValidationErrorMessage(int errorKind = 0);
  // The data's own text is shown.
  virtual bool UsesDataDisplayText(bool editFocused) { return false; }
  virtual bool HasDataDisplayFormat(bool editing);
  virtual void CopyEditingChangesTo(TcxCustomEditProperties* properties) {}

  TSize GetEditSize(TcxCanvas* canvas, TcxCustomEditStyle* style, bool isInplace,
                    const Variant& editValue, const TcxEditSizeProperties& sizeProperties);

 protected:
  void Destroy() override;
  // For an Assign: settings that both kinds have.
  virtual void CopyFrom(TcxCustomEditProperties* source);
  virtual void AlignmentChanged(TObject* sender);
  virtual void ButtonsChanged(TObject* sender) { Changed(); }
  virtual void DoChanged();
  // What most setters do.
  template <class T, class V>
  void Put(T& field, const V& value) {
    if (Store(field, value)) Changed();
  }
  void Put(Variant& field, const Variant& value) {
    if (Variant::Same(field, value)) return;
    field = value;
    Changed();
  }
  // Those of a setting that the data say until it is set; and in Assign, where it may stay open.
  template <class T, class V>
  void PutAssigned(T& field, const V& value, TcxAssignedEditValue setting) {
    assignedValues_->Put(setting, true, Store(field, value));
  }
  template <class T>
  void TakeAssigned(T& field, const T& value, TcxAssignedEditValue setting,
                    const TcxCustomEditProperties* other) {
    if (other->assignedValues_->Has(setting))
      PutAssigned(field, value, setting);
    else
      assignedValues_->Put(setting, false);
  }
  // Stored settings come one by one, and each means itself alone.
  bool IsLoading();

  struct DisplayFormatOptions {
    bool fromData = false;    // the data's display format may be used
    bool noCurrency = false;  // but not one for money
  };
  virtual DisplayFormatOptions GetDisplayFormatOptions() { return {}; }
  virtual TAlignment GetDefaultHorzAlignment();
  virtual double GetMaxValue() const;
  virtual double GetMinValue() const;

 private:
  bool IsOwnerDying();
  void TakeProvider(IcxEditDefaultValuesProvider* value);

  TcxEditAlignment* alignment_ = nullptr;  // handed out, with what the data says filled in
  TcxEditAlignment* innerAlignment_ = nullptr;
  TcxCustomEditPropertiesValues* assignedValues_ = nullptr;
  TcxEditButtons* buttons_ = nullptr;
  IcxEditDefaultValuesProvider* provider_ = nullptr;
  ObjectLink<TObject> providerObject_;
  double maxValue_ = 0;
  double minValue_ = 0;
  int updateCount_ = 0;
  int changingDepth_ = 0;
  TcxEditButtonsViewStyle buttonsViewStyle_ = bvsNormal;
  bool autoSelect_ = true;
  bool readOnly_ = false;
  bool transparent_ = false;
  bool useLeftAlignmentOnEditing_ = true;
  bool changeLock_ = false;
  bool changePending_ = false;
};
