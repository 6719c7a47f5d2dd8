#pragma once

#include <vector>

#include "EditErrors.h"
#include "Guards.h"
#include "IcxInnerEdit.h"
#include "TcxCustomEditContainer.h"
#include "TcxCustomEditData.h"
#include "TcxCustomEditProperties.h"
#include "TcxCustomEditViewData.h"
#include "TcxEditDataBinding.h"
#include "TcxEditRepositoryItem.h"
#include "TcxEditStyle.h"
#include "TcxTimer.h"

class TcxWindowProcLinkedObject;

// Of one type, too.
bool VarEqualsSameType(const Variant& a, const Variant& b);

// The settings of a kind of editor, in the class that acts on them and in the one that publishes
// them.
#define ACTIVE_PROPERTIES(PropertiesClass)                               \
  ClassRef<TcxCustomEditProperties> GetPropertiesClass() override {      \
    return PropertiesClass::Class();                                     \
  }                                                                      \
  PropertiesClass* ActiveProperties() const {                            \
    return static_cast<PropertiesClass*>(Inherited::ActiveProperties()); \
  }
#define OWN_PROPERTIES(PropertiesClass)                             \
  ClassRef<TcxCustomEditProperties> GetPropertiesClass() override { \
    return PropertiesClass::Class();                                \
  }                                                                 \
  PropertiesClass* Properties() const {                             \
    return static_cast<PropertiesClass*>(OwnProperties());          \
  }                                                                 \
  void SetProperties(PropertiesClass* value) {                      \
    OwnProperties()->Assign(value);                                 \
  }

// The control of every editor. It holds a value, shows it through an inner control or by painting
// it, asks before the first change, checks what was entered and hands it on. It stands on a form,
// or a host such as a grid lays it over a cell (see TcxInplaceEditList).
//
// Its settings are the active properties: its own, or those of a repository item that it follows.
// What the user enters becomes the value in steps: the content changes (OnChange), it is validated
// when the editor is left (OnValidate), becomes the value (OnEditValueChanged) and is posted.
//
// Code is in files by topic: TcxCustomEdit.cpp, EditValue.cpp, EditValidation.cpp, EditKeys.cpp,
// EditFocus.cpp, EditSizing.cpp and InplaceEditing.cpp.
class TcxCustomEdit : public TcxCustomEditContainer, public virtual IcxRepositoryItemObserver {
  PUBLISHED_CLASS(TcxCustomEdit, TcxCustomEditContainer)
 public:
  void Create(TComponent* owner) override;
  // For hosts that edit cells.
  virtual void CreateWithInplace(TComponent* owner, bool isInplace);
  void Loaded() override;
  void SetName(const std::string& value) override;
  void SetParent(TWinControl* value) override;
  void DefineProperties(TFiler* filer) override;
  bool ExecuteAction(TBasicAction* action) override;
  bool UpdateAction(TBasicAction* action) override;

  // --- Settings ---
  virtual ClassRef<TcxCustomEditProperties> GetPropertiesClass() {
    return TcxCustomEditProperties::Class();
  }
  TcxCustomEditProperties* OwnProperties() const { return properties_; }
  TcxCustomEditProperties* ActiveProperties() const;
  TcxEditRepositoryItem* RepositoryItem() const { return repositoryItem_; }
  void SetRepositoryItem(TcxEditRepositoryItem* value);
  void ApplyProperties();
  virtual bool IsRepositoryItemAcceptable(TcxEditRepositoryItem* item);
  void ItemRemoved(TcxEditRepositoryItem* sender) override;
  void PropertiesChanged(TcxEditRepositoryItem* sender) override;
  // The editor's own settings hear of it first, then those that it follows.
  template <class Handler, class Properties, class... Args>
  void FireOfAll(Handler Properties::*event, Args&&... args) {
    const auto telling = Telling();
    (static_cast<Properties&>(*properties_).*event)(args...);
    if (!repositoryItem_) return;
    (static_cast<Properties&>(*ActiveProperties()).*event)(args...);
  }
  // What its handlers set meanwhile belongs to what is entered here.
  bool IsTelling() const { return telling_ > 0; }
  ScopedCount<int> Telling() { return ScopedCount(telling_); }
  // Of a change, perhaps of a letter. What a button of the field sets takes the place of the text.
  bool IsTellingChange() const { return tellingChange_; }
  template <class Handler, class Properties>
  bool HasHandler(Handler Properties::*event) const {
    return static_cast<Properties&>(*properties_).*event ||
           static_cast<Properties&>(*ActiveProperties()).*event;
  }

  TcxEditStyle* Style() const { return StyleOf(Inherited::Style()); }
  void SetStyle(TcxEditStyle* value) { Inherited::SetStyle(value); }
  TcxEditStyle* StyleFocused() const { return StyleOf(Inherited::StyleFocused()); }
  void SetStyleFocused(TcxEditStyle* value) { Inherited::SetStyleFocused(value); }
  TcxEditStyle* StyleDisabled() const { return StyleOf(Inherited::StyleDisabled()); }
  void SetStyleDisabled(TcxEditStyle* value) { Inherited::SetStyleDisabled(value); }
  TcxEditStyle* StyleHot() const { return StyleOf(Inherited::StyleHot()); }
  void SetStyleHot(TcxEditStyle* value) { Inherited::SetStyleHot(value); }

  bool AutoSize() const { return autoSize_; }
  void SetAutoSize(bool value) override;
  bool Transparent() const { return transparent_; }
  void SetTransparent(bool value);

  TNotifyEvent OnFocusChanged;
  TNotifyEvent PropertiesEvents;  // groups the events of the properties; nobody calls it
  TcxEditEditingEvent OnEditing;  // before the first change of a value
  TKeyEvent OnAfterKeyDown;       // keys that the editor has no use for
  TNotifyEvent OnPostEditValue;   // in a cell: take the value now

  // --- Value ---
  virtual Variant EditValue() { return hearsEnter_ ? GetCurrentEditValue() : GetEditValue(); }
  virtual Variant GetEditValue() { return editValue_; }
  virtual void SetEditValue(const Variant& value);
  virtual bool IsEditValueStored() { return !editValue_.IsNull(); }
  // With what has been typed since the last validation.
  virtual Variant GetCurrentEditValue();
  virtual std::string GetDisplayText() { return {}; }
  // Handlers of Enter read what is typed as the value, before anybody checks it.
  [[nodiscard]] ScopedValue<bool> HearKey(bool isEnter) { return {hearsEnter_, isEnter}; }
  // Somebody edits it; he may only have gone to another window.
  bool ShowsEditingForm() { return IsActiveControl(); }
  // What is entered or shown, without a change of the value; and the value shown anew.
  virtual void ShowDisplayValue(const Variant& value) {}
  virtual void RefreshDisplayValue() {}
  virtual Variant DisplayValueToEditValue(const Variant& displayValue, bool editFocused) {
    return displayValue;
  }
  // Past OnValidate, for code that enters values for the user.
  virtual void SetEditValueWithoutValidation(const Variant& value);
  virtual void InsertTextAsUserInput(const std::string& text, bool post) {}
  virtual void Clear() {
    EndEditing();  // also what is typed
    SetEditValue(GetEmptyValue());
  }

  // Between LockChangeEvents(true) and (false) each change event waits, and then comes once.
  void LockChangeEvents(bool lock, bool invokeChanged = true);
  template <class F>
  void LockingChangeEvents(F change, bool invokeChanged = true) {
    const MessageScope memory;
    LockChangeEvents(true);
    Finally(change, [this, invokeChanged] { LockChangeEvents(false, invokeChanged); });
  }

  // --- What the user has done to it ---
  bool EditModified() const { return state_.edit; }
  void SetEditModified(bool value);
  bool ModifiedAfterEnter() const { return state_.entry != Entry::Shown; }
  void SetModifiedAfterValidation(bool value);
  // The value changed by a click or a choice.
  void ModifiedByUser();
  // May the user change the value now? Asks OnEditing once, before the first change.
  bool DoEditing();
  bool IsEditing() const { return state_.allowed; }
  void BeginEditing() { state_.allowed = true; }
  bool IsCheckingEditing() const { return checkingEditing_; }

  // --- Validating and posting ---
  // Takes over what was entered. A refused value raises, or answers False without raiseOnError.
  bool ValidateEdit(bool raiseOnError);
  // The same of who goes on typing. A refused value raises, and he puts it right where he is.
  bool HearEntry() { return ValidateEntry(true, true); }
  bool IsValidating() const { return validating_; }  // also while the new value is told
  void PostEditValue(bool validateFirst);
  bool CanPostEditValue();
  void FinishTyping() override;
  // Esc takes a refused entry back before it means anything else, such as the form's Cancel.
  bool HasRefusedEntry() const;
  void RevertValue() { dataBinding_->ResetEdit(); }
  virtual void ResetValue();

  // --- Clipboard ---
  virtual void CopyToClipboard() {}
  virtual void CutToClipboard() {}
  virtual void PasteFromClipboard() {}
  virtual void SelectAllText() {}

  // --- In a cell ---
  bool IsInplace() const override { return inplace_; }
  TcxEditCell Cell;
  virtual void Activate(TcxCustomEditData*& editData);
  // The character is its first input.
  virtual void ActivateByKey(char key, TcxCustomEditData*& editData);
  // The press is handed on to it; the point is in its parent.
  virtual void ActivateByMouse(TShiftState shift, int x, int y, TcxCustomEditData*& editData);
  virtual bool Deactivate();
  // What the cell has. All else that is set is entered there, whoever sets it.
  void ShowCellValue(const Variant& value);
  TcxCustomEditData* EditData() const { return editData_.Get(); }
  virtual void InitializeEditData() {}

  // --- Look ---
  TcxCustomEditViewInfo* ViewInfo() const;
  virtual TcxCustomEditViewData* CreateViewData();
  void RecalculateForCursor();
  TRect HotTrackArea() { return GetHotTrackBounds(); }
  using Inherited::GetPainterColors;
  using Inherited::PainterColors;
  // Paints the value in the inner control's place where that does not show it.
  virtual void UpdateDrawValue() {}
  virtual bool IsValueShownByInnerEdit() { return false; }
  bool IsTransparent() const override { return UsesParentBackground() || IsOwnTransparent(); }
  virtual bool IsOwnTransparent() const { return !inplace_ && transparent_; }
  virtual bool UsesParentBackground() const { return false; }
  int PressedButton() const { return pressedButton_; }
  virtual void ClickDefaultButton();

  virtual bool IsChildWindow(HWND window);
  // Lost once its control has gone: it ends before the editor.
  IcxCustomInnerEdit* InnerEdit() const { return innerEdit_; }
  bool InnerEditLost() const;
  TcxEditDataBinding* DataBinding() const { return dataBinding_; }
  bool IsDataBound() const { return dataBinding_->GetProviderInterface()->IsDataAware(); }

  // --- Keys, as inner controls hand them over ---
  void KeyDown(std::uint16_t& key, TShiftState shift) override;
  void KeyPress(char& key) override;
  void KeyUp(std::uint16_t& key, TShiftState shift) override;
  void DoAfterKeyDown(std::uint16_t& key, TShiftState shift) { OnAfterKeyDown(this, key, shift); }
  virtual bool WantsTab() { return inplace_; }

 protected:
  void Destroy() override;
  void FreeParts() override;
  // What was typed and given up in a dialog is no value.
  bool HasText(const std::string& value) override {
    return (Focused() || !EditModified()) && Inherited::HasText(value);
  }
  // Enter has ended the entry: what is typed next replaces it.
  virtual bool IsEntered() const { return false; }
  // What the constructor does; descendants add theirs behind.
  virtual void Initialize();
  virtual ClassRef<TWinControl> GetInnerEditClass() { return {}; }
  virtual void CreateInnerEdit();
  virtual void InitializeInnerEdit();
  virtual ClassRef<TcxEditDataBinding> GetDataBindingClass() { return TcxEditDataBinding::Class(); }
  virtual ClassRef<TcxCustomEditData> GetEditDataClass() { return {}; }

  // --- Settings ---
  // They may be others than before.
  virtual void ActivePropertiesChanged(TObject* sender);
  virtual void BeforeRepositoryItemChange() {}
  virtual void AfterRepositoryItemChange() {}
  virtual bool GetEffectiveReadOnly();
  virtual void UpdateInnerEditReadOnly();

  // --- Value ---
  virtual Variant GetEmptyValue() { return Variant::Null(); }
  virtual void SetEditValueUnlocked(const Variant& value);
  virtual void InternalSetEditValue(const Variant& value);
  virtual Variant GetValueFromDisplayText() { return GetEditValue(); }
  virtual Variant EditValueToDisplayValue(const Variant& value);
  virtual void ApplyDisplayValue(const Variant& value);
  // What was entered, as it was found good.
  virtual void TakeEntry(const Variant& displayValue) { ApplyDisplayValue(displayValue); }
  virtual void SetInternalDisplayValue(const Variant& value) {}
  virtual bool TrySetDisplayText(const std::string& text) { return false; }
  virtual void RefreshEditValue() {}
  // The value has just become another one, by the user or by code: every way to set it ends here.
  void ValueReplaced();
  virtual bool CanModify() { return true; }
  virtual bool CanEditData();

  // --- Events ---
  virtual void ContentChanged();
  virtual void NotifyChange();
  virtual void NotifyEditValueChanged();
  virtual void DoOnChange();
  virtual void DoOnEditValueChanged();

  // --- Validating and posting ---
  virtual void ValidateDisplayValue(Variant& displayValue, std::string& errorText, bool& error);
  virtual void HandleValidationError(const std::string& errorText, bool canAbortExecution);
  // What was just chosen, if the settings want it at once.
  void PostChoice();
  virtual void BeforePosting() { posting_ = true; }
  virtual void AfterPosting() { posting_ = false; }

  // --- Keys ---
  virtual void HandleEditKeyDown(std::uint16_t& key, TShiftState shift);
  virtual void HandleEditKeyPress(char& key) { AllowKeyPress(key); }
  virtual void HandleEditKeyUp(std::uint16_t& key, TShiftState shift) {}
  virtual void HandleTabKey(TShiftState shift) {}
  virtual bool AllowKeyDown(std::uint16_t& key, TShiftState shift);
  virtual bool AllowKeyPress(char& key);
  virtual bool IsEditModifyingKey(std::uint16_t key, TShiftState shift) { return false; }
  virtual bool IsEditModifyingChar(char key) { return false; }
  virtual bool IsValidChar(char key);
  virtual bool IsButtonClickKey(std::uint16_t key, TShiftState shift);
  // Whether OnKeyDown hears of it.
  virtual bool IsKeyForHandlers(std::uint16_t key, TShiftState shift) {
    return !IsButtonClickKey(key, shift);
  }
  virtual bool IsKeyForAfterKeyDown(std::uint16_t key, TShiftState shift) { return false; }
  virtual bool HandlesNavigationKeys() { return false; }

  // --- Focus ---
  void DoEnter() override;
  void DoExit() override;
  // Validates what was entered, and hands it on. A refused entry raises or answers False.
  bool AcceptEntry(bool goesOnTyping);
  void FinishEntry(bool goesOnTyping);
  void EndLastEntry();
  void FocusChanged() override;
  virtual void HandleEnter();
  void ShowForFocus();
  void ShowAsLeft();
  void WindowClosed();
  // Esc returns to the value as it is now: that at entry, or what code has set since.
  void KeepForEsc();
  virtual void EditFocusChanged();
  virtual bool IsActiveControl();

  // --- In a cell ---
  virtual void BeginKeyActivation();
  virtual void EndKeyActivation();
  virtual void ActivationKeyWndProc(TMessage& message);
  bool IsActivatingByKey() const { return keyActivationHook_; }
  virtual bool CanForwardActivationKey(char key) { return true; }

  // --- Buttons ---
  virtual void DoButtonClick(int buttonIndex);
  virtual void DoButtonDown(int buttonIndex) {}
  virtual void DoButtonUp(int buttonIndex) {}

  // --- Size ---
  virtual bool CanAutoSizeEdit() { return !inplace_ && autoSize_; }
  virtual bool CanAutoWidth();
  virtual bool IsWidthFixedOnAutoSize() { return false; }
  virtual void AutoSizeChanged() {}
  virtual void CalculateAutoSize(int& width, int& height);
  virtual TcxEditSizeProperties GetSizeMeasureParams();
  virtual void CalculateAnchors();
  virtual bool UseAnchors() { return UseAnchorX() || UseAnchorY(); }
  virtual bool UseAnchorX() { return false; }
  virtual bool UseAnchorY() { return false; }
  virtual void AdjustInnerEditPosition();

  // --- Painting ---
  virtual void InitializeViewData(TcxCustomEditViewData* viewData);
  virtual bool NeedsPaintCopy();
  virtual void PaintCopy();
  virtual bool CanClickInDesigner() { return false; }
  // For editors of several windows that paint into each other; here none does.
  virtual bool IsChildControlDC(HDC dc) { return false; }

  ClassRef<TcxContainerStyle> GetStyleClass() override;
  ClassRef<TcxContainerViewInfo> GetViewInfoClass() override;
  TcxContainerStyleValues GetUnpublishedStyleValues() const override;
  bool HandleInnerControlMessage(TMessage& message) override;
  bool RefreshContainer(TPoint point, TcxMouseButton button, TShiftState shift,
                        bool isMouseEvent) override;
  void AfterMouseRefresh() override;
  void PlaceInnerControl() override;
  void FocusInnerControl() override;
  bool MovesFocusOnTab() const override { return false; }
  TRect GetBorderExtent() override;
  TcxEditState GetPainterEditState() const override;
  void CreateHandle() override;
  void ReadState(TReader* reader) override;
  void Paint() override;
  void Click() override;
  void DblClick() override;
  void Dispatch(TMessage& message) override;
  void DefaultHandler(TMessage& message) override;
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;
  void GetTabOrderList(std::vector<TWinControl*>& list) override;
  bool CanResize(int& width, int& height) override;
  void ChangeScale(int m, int d) override;

  // What has become of the text that somebody enters.
  enum class Entry {
    Shown,    // none: the text shows the value
    Typed,    // nobody was asked about it yet
    Refused,  // it stands there still, perhaps changed since
    Taken,    // its value is the editor's, and can be posted
  };
  struct EditState {
    Entry entry = Entry::Shown;
    bool edit = false;     // modified since it was posted or loaded
    bool allowed = false;  // OnEditing has said yes, whether or not anything changed since
  };
  void EndEditing() { state_ = {.edit = state_.edit}; }
  // The value doesn't know of it.
  bool IsEntryOpen() const {
    return state_.entry == Entry::Typed || state_.entry == Entry::Refused;
  }
  void PutEntry(Entry value) {
    if (ModifiedAfterEnter()) state_.entry = value;
  }
  // A handler that sets what it has just read leaves such an entry alone, to be checked at its end.
  bool IsTellingEntry() const { return IsTellingChange() && IsEntryOpen(); }
  // Puts it back when the scope ends.
  [[nodiscard]] ScopedValue<EditState> KeepState() {
    return ScopedValue<EditState>(state_, EditState(state_));
  }

  Variant editValue_ = Variant::Null();
  Variant valueAtEntry_ = Variant::Null();
  EditState state_;
  // The change now under way is the user's: it needs DoEditing.
  bool userInput_ = false;
  bool validating_ = false;
  bool tellingChange_ = false;
  bool posting_ = false;
  bool escHandled_ = false;
  bool hearsEnter_ = false;
  int validationLock_ = 0;  // ValidateEdit is content with everything
  int valueAssigning_ = 0;  // by code: no Click

 private:
  static TcxEditStyle* StyleOf(TcxContainerStyle* style) {
    return static_cast<TcxEditStyle*>(style);
  }
  void FollowOwnProperties(bool follow);
  void OwnPropertiesChanged(TObject* sender) { ApplyProperties(); }
  void InnerEditChanged(TObject* sender) { ContentChanged(); }
  void DoubleClickTimePassed(TObject* sender);
  void EnterInCell();
  bool ValidateEntry(bool raiseOnError, bool goesOnTyping);
  void RefuseTyping(const std::string& errorText);
  void ReturnFocus();
  void TellRefusal(const std::string& errorText, bool canAbortExecution);
  void ShowCorrectedValue(const Variant& displayValue);
  void PostIfImmediate();
  void ClearByUser();
  void MoveFocusByTab(std::uint16_t& key, TShiftState shift);
  bool CanChangeWidth();
  void FitSize();
  TAlignment HorzAlignment() const;
  TcxEditVertAlignment VertAlignment() const;
  bool ClickButtonByLetter(char letter);
  void HintMessage(TMessage& message);

  TcxCustomEditProperties* properties_ = nullptr;
  TcxEditRepositoryItem* repositoryItem_ = nullptr;
  TcxEditDataBinding* dataBinding_ = nullptr;
  IcxCustomInnerEdit* innerEdit_ = nullptr;
  ObjectLink<TcxCustomEditData> editData_;
  TcxWindowProcLinkedObject* keyActivationHook_ = nullptr;
  TcxTimer* doubleClickTimer_ = nullptr;
  int changeEventsLock_ = 0;
  int telling_ = 0;  // handlers
  bool changePending_ = false;
  bool editValueChangePending_ = false;
  int editingEventLock_ = 0;  // OnEditing runs: assignments are ignored
  int pressedButton_ = -1;
  int anchorX_ = std::numeric_limits<int>::max();
  int anchorY_ = std::numeric_limits<int>::max();
  bool inplace_ = false;
  bool isShowingCell_ = false;
  bool autoSize_ = false;
  bool transparent_ = false;
  bool wasFocused_ = false;
  bool ignoreFocusEvents_ = false;
  bool checkingEditing_ = false;
  bool leftButtonDown_ = false;
  bool parentPending_ = false;
  bool loaded_ = false;
};
