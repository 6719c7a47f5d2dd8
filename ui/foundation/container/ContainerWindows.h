#pragma once

#include "TWinControl.h"
#include "ThemeManager.h"

class TcxContainer;
class TCustomForm;

// To which control, container and form a window belongs. Nil is taken everywhere.

// A control that a container holds inside itself; see TcxInnerControl.
class IcxContainerInnerControl {
 public:
  virtual TWinControl* GetControl() = 0;
  virtual TcxContainer* GetControlContainer() = 0;
  virtual void SetContainer(TcxContainer* value) {}
  virtual void SyncScrollBars() {}

 protected:
  ~IcxContainerInnerControl() = default;
};

// The control itself, or the container that it is inside of.
TcxContainer* GetContainerOfControl(TWinControl* control);

// The control's own window or, with children, also one that IsWindowInControlTree finds.
bool IsWindowOfControl(const TWinControl* control, HWND window, bool withChildren = false);
// A window below the control's, or of a drop-down window that was opened from there.
bool IsWindowInControlTree(const TWinControl* control, HWND window);

// Its window, or the one that it is inside of, is the active one.
bool IsFormActive(const TCustomForm* form);
// False while another program, or another form, is active; a drop-down window of the control's
// form may be.
bool IsControlUnderMouseInActiveApp(const TWinControl* control);

inline bool IsNativeThemeAvailable(bool nativeStyle, TdxThemeClass themeClass) {
  return nativeStyle && CachedThemeHandle(themeClass);
}
