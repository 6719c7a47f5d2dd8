#pragma once

#include "TcxCustomDropDownEdit.h"
#include "TcxCustomEditPopupWindow.h"

class TcxFreeNotificator;

// Settings of an editor whose window shows a control of the program's: a panel, a form, any other.
class TcxCustomPopupEditProperties : public TcxCustomDropDownEditProperties {
  CLASS(TcxCustomPopupEditProperties, TcxCustomDropDownEditProperties)
 public:
  void CreateOwned(TPersistent* owner) override;
  ClassRef<TcxCustomEdit> GetContainerClass() override;
  ClassRef<TcxCustomEditPopupWindow> GetPopupWindowClass() override;
  bool HasPopupLookupList() override { return false; }
  bool PopupTakesFocus() override { return true; }

  TControl* PopupControl() const { return popupControl_; }
  void SetPopupControl(TControl* value);

 protected:
  void CopyFrom(TcxCustomEditProperties* source) override;
  void Destroy() override;

 private:
  void ComponentRemoved(TComponent* component);

  TcxFreeNotificator* notificator_ = nullptr;
  TControl* popupControl_ = nullptr;
};

class TcxPopupEditProperties : public TcxCustomPopupEditProperties {
  PUBLISHED_CLASS(TcxPopupEditProperties, TcxCustomPopupEditProperties)
 public:
  void CreateOwned(TPersistent* owner) override;
};

// It borrows the control while its window is open, and gives it back as it was.
class TcxCustomPopupEdit : public TcxCustomDropDownEdit {
  CLASS(TcxCustomPopupEdit, TcxCustomDropDownEdit)
 public:
  ACTIVE_PROPERTIES(TcxCustomPopupEditProperties)
  TSize AdjustPopupWidth() override;
  void SetPopupContentBounds(const TRect& bounds) override;
  void DoFinalizePopup() override;
  // For the control: when its present message has been handled. Nothing is taken over.
  virtual void PostClosePopup(TcxEditCloseUpReason reason);

 protected:
  // What it borrows; a descendant may have a control of its own.
  virtual TControl* GetPopupControl() { return ActiveProperties()->PopupControl(); }
  bool CanDropDown() override { return GetPopupControl(); }
  void DoInitPopup() override;
  void LayoutPopupWindow() override;
  TWinControl* GetPopupFocusedControl() override;
  virtual void SavePopupControlState();
  virtual void RestorePopupControl();

 private:
  struct {
    ObjectLink<TControl> control;
    ObjectLink<TWinControl> parent;
    TRect bounds;
    TAlign align = alNone;
    TBorderStyle borderStyle = bsNone;
    bool visible = false;
  } borrowed_;
};

class TcxPopupEdit : public TcxCustomPopupEdit {
  PUBLISHED_CLASS(TcxPopupEdit, TcxCustomPopupEdit)
 public:
  OWN_PROPERTIES(TcxPopupEditProperties)
};

class TcxPopupEditPopupWindowViewInfo : public TcxCustomEditPopupWindowViewInfo {
  CLASS(TcxPopupEditPopupWindowViewInfo, TcxCustomEditPopupWindowViewInfo)
 protected:
  void DrawPopupBorder(TcxCanvas* canvas, TRect& rect) override;
};

class TcxPopupEditPopupWindow : public TcxCustomEditPopupWindow {
  CLASS(TcxPopupEditPopupWindow, TcxCustomEditPopupWindow)
 protected:
  ClassRef<TcxContainerViewInfo> GetViewInfoClass() override {
    return TcxPopupEditPopupWindowViewInfo::Class();
  }
};
