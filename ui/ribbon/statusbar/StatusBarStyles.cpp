#include "StatusBarStyles.h"

#include "ClassRegistry.h"
#include "StatusBarStrings.h"
#include "TcxRegisteredClasses.h"
#include "TdxRibbonStatusBar.h"
#include "TdxStatusBarContainerPanelStyle.h"
#include "TdxStatusBarKeyboardStatePanelStyle.h"
#include "TdxStatusBarStateIndicatorPanelStyle.h"
#include "TdxStatusBarTextPanelStyle.h"
#include "TdxStatusBarToolbarPanelStyle.h"

namespace {
TcxRegisteredClasses* styles = nullptr;
}

TcxRegisteredClasses* RegisteredStatusBarPanelStyles() {
  if (!styles) styles = New<TcxRegisteredClasses>();
  return styles;
}

ClassRef<TdxStatusBarPanelStyle> FindStatusBarPanelStyle(std::string_view className) {
  return ClassRef<TdxStatusBarPanelStyle>(
      RegisteredStatusBarPanelStyles()->FindByClassName(className).Info());
}

void StartStatusBars() {
  TcxRegisteredClasses* all = RegisteredStatusBarPanelStyles();
  const auto add = [all](ClassRef<TPersistent> style, const ResString& description) {
    all->RegisterWithDescription(style, ResourceStringText(description));
  };
  add(TdxStatusBarTextPanelStyle::Class(), cxSTextPanelStyle);
  add(TdxStatusBarContainerPanelStyle::Class(), cxSContainerPanelStyle);
  add(TdxStatusBarKeyboardStatePanelStyle::Class(), cxSKeyboardStatePanelStyle);
  add(TdxStatusBarStateIndicatorPanelStyle::Class(), cxSStateIndicatorPanelStyle);
  add(TdxStatusBarToolbarPanelStyle::Class(), cxSToolbarPanelStyle);
  RegisterClass(TdxRibbonStatusBar::Class());
  RegisterClass(TdxStatusBarContainerControl::Class());
}

void StopStatusBars() {
  UnRegisterClass(TdxStatusBarContainerControl::Class());
  UnRegisterClass(TdxRibbonStatusBar::Class());
  Free(styles);
}
