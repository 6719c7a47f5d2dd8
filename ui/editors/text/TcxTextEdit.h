#pragma once

#include <tuple>

#include "EditMessages.h"
#include "NumberText.h"
#include "TcxCustomEdit.h"
#include "TcxCustomTextEditLookupData.h"
#include "TcxTextEditProperties.h"
#include "TypeAhead.h"

class TcxCustomTextEditViewInfo;

// An editor in whose field text is typed. A list of texts (LookupItems) may complete what is typed,
// or be all that can be chosen; the rest of what was found shows selected, so that the next letter
// replaces it.
//
// Code is in files by topic: TcxTextEdit.cpp, TextEditValue.cpp and TextEditLookup.cpp.
class TcxCustomTextEdit : public TcxCustomEdit, public virtual IcxFormatControllerListener {
  PUBLISHED_CLASS(TcxCustomTextEdit, TcxCustomEdit)
 public:
  ACTIVE_PROPERTIES(TcxCustomTextEditProperties)
  TcxCustomTextEditViewInfo* ViewInfo() const;
  IcxInnerTextEdit* InnerTextEdit() const { return innerTextEdit_; }
  TcxCustomTextEditLookupData* LookupData() const { return lookupData_; }
  void FormatChanging() override;
  void FormatChanged() override;

  // Of its own properties, which store them.
  TImeMode ImeMode() const { return Own()->ImeMode(); }
  void SetImeMode(TImeMode value) { Own()->SetImeMode(value); }
  std::string ImeName() const { return Own()->ImeName(); }
  void SetImeName(const std::string& value) { Own()->SetImeName(value); }
  bool BeepOnEnter() const { return beepOnEnter_; }
  void SetBeepOnEnter(bool value) { beepOnEnter_ = value; }

  void SetFocus() override;

  // --- Text ---
  void SetEditValue(const Variant& value) override;
  std::string GetDisplayText() override;
  void ShowDisplayValue(const Variant& value) override;
  void RefreshDisplayValue() override;
  Variant DisplayValueToEditValue(const Variant& displayValue, bool editFocused) override;
  void ResetValue() override;
  void InsertTextAsUserInput(const std::string& text, bool post) override;
  int SelStart();
  void SetSelStart(int value);
  int SelLength();
  void SetSelLength(int value);
  void SetSelection(int start, int length);
  std::string SelText();
  void SelectAllText() override;
  void ClearSelection() { DeleteSelectedText(); }
  void CopyToClipboard() override;
  void CutToClipboard() override;
  void PasteFromClipboard() override;
  void Undo();

  // --- The list behind it ---
  virtual int ItemIndex();
  virtual void SetItemIndex(int value);
  virtual TObject* GetSelectedLookupItem();  // what the program keeps with the current item
  bool FindSelection() const { return findSelection_; }
  // While it lives, the editor takes over an item: its text is not looked for again.
  [[nodiscard]] ScopedValue<bool> TakingLookupItem() { return {takingLookupItem_, true}; }
  bool IsTakingLookupItem() const { return takingLookupItem_; }

  // --- For the inner control ---
  void KeyDown(std::uint16_t& key, TShiftState shift) override;
  // Enter and Esc that the field has nothing to do with.
  virtual bool KeepsFromField(bool isEnter);
  // A key that the settings leave to the open list. True: it has it.
  bool PassKeyToList(const TMessage& message);
  void CharHandled(bool changedText);
  void ClearByUserCommand();
  virtual void AfterUndo();
  void EndWord() override;

  bool IsValueShownByInnerEdit() override;
  void UpdateDrawValue() override;
  void Activate(TcxCustomEditData*& editData) override;

 protected:
  void Destroy() override;
  void FreeParts() override;
  void Initialize() override;
  void Loaded() override;
  ClassRef<TWinControl> GetInnerEditClass() override;
  void InitializeInnerEdit() override;
  void ActivePropertiesChanged(TObject* sender) override;
  void AdjustInnerControl() override;
  void AdjustInnerEditPosition() override;
  void EditFocusChanged() override;
  void DoExit() override;
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;
  void Dispatch(TMessage& message) override;

  // --- Value ---
  virtual void CorrectEditValueToBounds() {}
  void CheckEditValueBounds();
  Variant GetValueFromDisplayText() override {
    return DisplayValueToEditValue(GetDisplayText(), true);
  }
  bool HasText(const std::string& value) override;
  void InternalSetEditValue(const Variant& value) override;
  void SetInternalDisplayValue(const Variant& value) override;
  void ApplyDisplayValue(const Variant& value) override;
  void TakeEntry(const Variant& displayValue) override;
  void RefreshEditValue() override { TakeValueOf(Variant(GetDisplayText())); }
  virtual void TakeValueOf(const Variant& displayValue);
  bool TrySetDisplayText(const std::string& text) override;
  void ValidateDisplayValue(Variant& displayValue, std::string& errorText, bool& error) override;
  void ContentChanged() override;
  void DoOnChange() override;
  void DoOnEditValueChanged() override;
  bool CanModify() override { return ActiveProperties()->GetEditingStyle() != esNoTyping; }
  // The text that a replaced selection would give. False when it is refused.
  virtual bool CalculateTextAfterReplace(const std::string& text, std::string& newText,
                                         int& newSelStart);
  virtual void ReplaceSelectedText(const std::string& text);
  // The control's text, as others ask for it and set it.
  virtual std::string HandleGetText() { return GetDisplayText(); }
  virtual bool HandleSetText(const std::string& text) { return TrySetDisplayText(text); }
  virtual void DeleteSelectedText();

  // --- Keys ---
  bool IsValidChar(char key) override;
  bool IsEditModifyingKey(std::uint16_t key, TShiftState shift) override;
  bool IsEditModifyingChar(char key) override;
  bool HandlesNavigationKeys() override { return true; }
  void HandleEditKeyDown(std::uint16_t& key, TShiftState shift) override;
  void HandleEditKeyPress(char& key) override;
  bool DoMouseWheel(TShiftState shift, int wheelDelta, TPoint mousePos) override;
  void ActivationKeyWndProc(TMessage& message) override;

  // --- The list behind it ---
  virtual bool CanStepItemByKeyOrWheel(bool isWheel) { return false; }
  virtual Variant ItemIndexToLookupKey(int index) { return Variant(index); }
  virtual int LookupKeyToItemIndex(const Variant& key) { return static_cast<int>(key.ToInt64()); }
  virtual Variant LookupKeyToEditValue(const Variant& key);
  virtual void AcceptCurrentLookupItem();
  virtual void SynchronizeLookupData() { SetFindSelection(false); }
  // The items are others now: one that has gone is nobody's value.
  virtual void SynchronizeLookupText(bool hadItem);
  virtual void DoOnNewLookupDisplayText(const std::string& text);
  bool IsLookupUsed() const { return lookupData_ && ActiveProperties()->IsLookupDataUsed(); }
  bool HasLookupItems() const { return IsLookupUsed() && !lookupData_->IsEmpty(); }
  void SetFindSelection(bool value);
  // By letters in a fixed list; the next one may go on with them.
  bool IsTypingWord() const { return findSelection_ || !typeAhead_.IsOver(); }
  // As the user does it: told, and with ImmediatePost posted.
  void StepItem(TcxLookupStep step, bool cycle = false);
  bool IsSteppingItem() const { return steppingItem_; }

  // What a letter shows is taken back by Undo, with the letters that it goes on with.
  template <class F>
  void ShowingByLetter(F show) {
    const bool goesOn = byLetter_ == Place();
    const std::string before = GetDisplayText();
    const ScopedValue undo(undo_, goesOn ? EditUndo::Joined : EditUndo::Change);
    show();
    if (!IsDying() && (goesOn || GetDisplayText() != before)) byLetter_ = Place();
  }

  virtual Variant ValueAsShown();

  EditUndo undo_ = EditUndo::None;  // of what is shown now
  bool popupClosedByKey_ = false;   // its character is not for the field

 private:
  TcxCustomTextEditProperties* Own() const {
    return static_cast<TcxCustomTextEditProperties*>(OwnProperties());
  }
  void TextMessage(TMessage& message);
  bool IsEntered() const override;
  void SelectEntered();
  bool HasSelection();
  void PutSelection(int start, int length);
  std::tuple<std::string, int, int> Place() {
    return {GetDisplayText(), SelStart(), SelLength()};
  }
  void PartThousands();
  void StepOverThousandSeparator();
  bool Locate(std::string text, bool next = false);
  bool SearchWith(char& key);
  void SearchInFixedList(char key);
  void NoteChosen();
  void SearchBack(char& key);
  void UseUpKey(std::uint16_t& key, TShiftState shift);

  IcxInnerTextEdit* innerTextEdit_ = nullptr;
  TcxCustomTextEditLookupData* lookupData_ = nullptr;
  std::string savedText_;  // for who asks once its field has gone
  TypeAhead typeAhead_;    // in a fixed list
  std::string textBeforeWord_;
  bool beepOnEnter_ = true;
  bool findSelection_ = false;
  bool takingLookupItem_ = false;
  const Variant* toldItem_ = nullptr;  // the value that OnEditValueChanged hears of now
  bool steppingItem_ = false;
  bool displayRefreshing_ = false;
  std::tuple<std::string, int, int> byLetter_;  // as the last one has left it
  PartedThousands thousands_;             // of the number that is being typed
  Variant typedValue_ = Variant::Null();  // while the formats change
  bool insertingAsUser_ = false;
  bool placing_ = false;
};

class TcxTextEdit : public TcxCustomTextEdit {
  PUBLISHED_CLASS(TcxTextEdit, TcxCustomTextEdit)
 public:
  OWN_PROPERTIES(TcxTextEditProperties)
};
