#pragma once

#include <string>

#include "ControlTypes.h"
#include "TcxViewParameters.h"

class TCanvas;
class TComponent;
class TWinControl;
class TcxCustomNavigatorButtons;
class TcxLookAndFeel;
class TcxNavigatorControlNotifier;

// Who takes part in a navigator: the data that its buttons move in, and the control that shows it.

// The buttons in their order.
enum TcxNavigatorButtonIndex : std::uint8_t {
  nbFirst,
  nbPriorPage,
  nbPrior,
  nbNext,
  nbNextPage,
  nbLast,
  nbInsert,
  nbAppend,
  nbDelete,
  nbEdit,
  nbPost,
  nbCancel,
  nbRefresh,
  nbSaveBookmark,
  nbGotoBookmark,
  nbFilter,
};
constexpr int kNavigatorButtonCount = 16;

// The data side: says what is possible now, and does it.
class IcxNavigator {
 public:
  virtual bool CanAppendRecord() = 0;
  virtual bool CanDeleteRecord() = 0;
  virtual bool CanEditRecord() = 0;
  virtual bool CanInsertRecord() = 0;
  virtual bool IsDataActive() = 0;
  virtual bool IsAtFirstRecord() = 0;
  virtual bool HasSavedBookmark() = 0;
  virtual bool IsRecordEditing() = 0;
  virtual bool IsAtLastRecord() = 0;
  virtual void ClearSavedBookmark() = 0;
  virtual bool ConfirmDelete();  // asks for one record
  virtual void RunNavigatorAction(TcxNavigatorButtonIndex button) = 0;
  virtual TcxNavigatorControlNotifier* GetNavigatorNotifier() = 0;

 protected:
  ~IcxNavigator() = default;
};

enum TcxNavigatorChangeKind : std::uint8_t { nckProperties, nckSize, nckLayout };

// The control that has a navigator on it. It forwards its mouse and its painting to a
// TcxNavigatorViewInfo.
class IcxNavigatorOwner {
 public:
  virtual void NotifyNavigatorChanged(TcxNavigatorChangeKind kind) = 0;
  virtual TRect GetNavigatorBounds() = 0;  // in the control's client area
  virtual TcxCustomNavigatorButtons* GetNavigatorButtonSet() = 0;
  virtual TCanvas* GetNavigatorCanvas() = 0;
  virtual TWinControl* GetNavigatorControl() = 0;
  virtual bool IsNavigatorFocused() = 0;
  virtual TcxLookAndFeel* GetNavigatorLookAndFeel() = 0;
  virtual TComponent* GetNavigatorOwnerComponent() = 0;
  virtual bool NavigatorShowsHints() = 0;
  virtual bool IsNavigatorTabStop() = 0;
  // A button has done something.
  virtual void NavigatorButtonsStateChanged() = 0;
  // The navigator needs another size or look.
  virtual void RefreshNavigator() = 0;

 protected:
  ~IcxNavigatorOwner() = default;
};

// A text between the buttons, "5 of 20" for instance, that can be clicked.
class IcxNavigatorInfoPanel {
 public:
  virtual bool IsInfoPanelVisible() = 0;
  virtual std::string InfoPanelText() = 0;
  virtual TcxViewParameters InfoPanelParams() = 0;
  virtual void InfoPanelClick() = 0;

 protected:
  ~IcxNavigatorInfoPanel() = default;
};

class IcxNavigatorOwner2 : public virtual IcxNavigatorOwner {
 public:
  virtual IcxNavigatorInfoPanel* GetNavigatorInfoPanel() = 0;  // or nil

 protected:
  ~IcxNavigatorOwner2() = default;
};
