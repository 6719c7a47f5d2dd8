#pragma once

#include "TcxCustomDropDownEditProperties.h"
#include "TcxCustomEditData.h"
#include "TcxCustomInnerTextEdit.h"
#include "TcxCustomMaskEdit.h"

class TcxCustomEditPopupWindow;
class TcxEditPopupControlLookAndFeel;

// F4, Alt+Up or Alt+Down: opens the window, and closes it.
bool IsDropDownKey(std::uint16_t key, TShiftState shift);

// A text editor with a drop-down window: a list, a calendar, any control.
//
// A window that does not take the focus leaves the keyboard to the editor, which hands over what
// moves in it. It closes with a reason; accepting ones take over what was chosen there.
//
// Code is in files by topic: TcxCustomDropDownEdit.cpp, DropDownOpening.cpp, DropDownClosing.cpp
// and DropDownInput.cpp.
class TcxCustomDropDownEdit : public TcxCustomMaskEdit {
  CLASS(TcxCustomDropDownEdit, TcxCustomMaskEdit)
 public:
  ACTIVE_PROPERTIES(TcxCustomDropDownEditProperties)

  bool DroppedDown() const { return HasPopupWindow(); }
  // It opens when the present message has been handled.
  void SetDroppedDown(bool value);
  bool HasPopupWindow() const override;
  virtual void CloseUp(TcxEditCloseUpReason reason);
  // The editor or its window.
  bool Focused() override;
  // Made when first needed.
  TcxCustomEditPopupWindow* PopupWindow();
  TcxEditPopupControlLookAndFeel* PopupLookAndFeel() const { return popupLookAndFeel_; }

  // --- For the window ---
  TRect GetPopupOwnerBounds();
  // The room that its content wants; the window says how much there is.
  virtual TSize AdjustPopupWidth() { return {}; }
  virtual void SetPopupContentBounds(const TRect& bounds);
  virtual void DoFinalizePopup();
  bool UsesPopupList() const;
  bool HasUserPopupSize() const { return popupSizeChangedByUser_; }
  void PopupResizedByUser();

  void ShowDisplayValue(const Variant& value) override;
  void KeyDown(std::uint16_t& key, TShiftState shift) override;
  void PasteFromClipboard() override;
  void DoStartDock(TDragDockObject*& dragObject) override;

  // --- In a cell ---
  void Activate(TcxCustomEditData*& editData) override;
  void ActivateByKey(char key, TcxCustomEditData*& editData) override;
  void ActivateByMouse(TShiftState shift, int x, int y, TcxCustomEditData*& editData) override;
  bool Deactivate() override;
  void InitializeEditData() override;

 protected:
  void Destroy() override;
  void FreeParts() override;
  void Initialize() override;
  void DestroyWnd() override;
  ClassRef<TWinControl> GetInnerEditClass() override;
  ClassRef<TcxCustomEditData> GetEditDataClass() override;
  TcxContainerStyleValues GetUnpublishedStyleValues() const override;

  // --- Opening ---
  virtual bool CanDropDown() { return false; }
  virtual bool OpensByTyping() { return ActiveProperties()->ImmediateDropDown; }
  virtual void DropDown();
  virtual void DoInitPopup();
  virtual void DoPopup();
  virtual void LayoutPopupWindow();
  virtual void SetupPopupWindow();
  virtual TWinControl* GetPopupFocusedControl();
  virtual void PopupShown(TObject* sender);
  bool IsPopupWaiting() const;  // to be shown

  // --- Closing ---
  // The window belongs to the value that it was opened for: who chooses there would choose for
  // another record. But a handler may put right what is being chosen.
  template <class F>
  void ClosingForAnother(F show) {
    const bool isByProgram =
        HasPopupWindow() && !userInput_ && !IsTelling() && closeUpReason_ == curNone;
    const std::string before = isByProgram ? GetDisplayText() : std::string();
    show();
    if (isByProgram && !IsDying() && GetDisplayText() != before) CloseForAnother();
  }
  virtual void CloseForAnother() { CloseUp(curNone); }
  virtual void PopupClosed(TObject* sender);
  virtual void DoCloseUp();
  TcxEditCloseUpReason CloseUpReason() const { return closeUpReason_; }  // of the present closing
  void RecordCloseUpReason(TcxEditCloseUpReason value) { closeUpReason_ = value; }

  // --- Look ---
  void InitializeViewData(TcxCustomEditViewData* viewData) override;
  bool RefreshContainer(TPoint point, TcxMouseButton button, TShiftState shift,
                        bool isMouseEvent) override;
  void ContainerStyleChanged(TObject* sender) override;
  void ActivePropertiesChanged(TObject* sender) override;

  // --- Input ---
  void FocusChanged() override;
  void DoExit() override;
  void HandleEditKeyDown(std::uint16_t& key, TShiftState shift) override;
  void HandleEditKeyPress(char& key) override;
  void HandleTabKey(TShiftState shift) override;
  bool IsKeyForHandlers(std::uint16_t key, TShiftState shift) override;
  bool CanStepItemByKeyOrWheel(bool isWheel) override;
  bool CanForwardActivationKey(char key) override;
  void DoButtonDown(int buttonIndex) override;
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;
  bool DoMouseWheel(TShiftState shift, int wheelDelta, TPoint mousePos) override;
  void Dispatch(TMessage& message) override;

 private:
  void AskCloseQuery(TObject* sender, bool& canClose);
  void TakePopupValue();
  void CancelWaitingPopup();
  void CloseByKey(std::uint16_t& key);
  bool PassCharToPopup(char key);
  void SyncLookupAfterPaste();

  TcxCustomEditPopupWindow* popupWindow_ = nullptr;
  TcxEditPopupControlLookAndFeel* popupLookAndFeel_ = nullptr;
  TcxEditCloseUpReason closeUpReason_ = curNone;
  bool popupInitialized_ = false;
  // The window is, or was when it closed by a press, open under the mouse: that press does not open
  // it again.
  bool hotAndOpen_ = false;
  bool popupSizeChangedByUser_ = false;
  bool mouseActivating_ = false;
  bool layoutWaits_ = false;
};

// The size of a column's window, from one cell to the next.
class TcxCustomDropDownEditData : public TcxCustomEditData {
  CLASS(TcxCustomDropDownEditData, TcxCustomEditData)
 public:
  bool HasPopupSize = false;
  int PopupWidth = 0;
  int PopupHeight = 0;
};

// Its hints would cover the window.
class TcxCustomDropDownInnerEdit : public TcxCustomInnerTextEdit {
  CLASS(TcxCustomDropDownInnerEdit, TcxCustomInnerTextEdit)
 protected:
  void Dispatch(TMessage& message) override;
};
