#include "CaptionButtonAccessibility.h"

#include "BarControlAccessibility.h"
#include "Input.h"
#include "TdxBar.h"
#include "TdxBarCaptionButtons.h"
#include "TdxBarControl.h"
#include "TdxBarKeyTipData.h"
#include "TdxBarNavigationController.h"
#include "WindowRoutines.h"
#include "cxGeometry.h"

TdxBarAccessibilityHelper* TdxBarCaptionButtons::AccessibilityHelper() {
  if (!helper_) helper_ = New<TdxBarCaptionButtonsAccessibilityHelper>(static_cast<TObject*>(this));
  return helper_;
}
TdxBarAccessibilityHelper* TdxBarCaptionButton::AccessibilityHelper() {
  if (!helper_) helper_ = New<TdxBarCaptionButtonAccessibilityHelper>(static_cast<TObject*>(this));
  return helper_;
}

// --- All of a bar ---

TdxBarCaptionButtons* TdxBarCaptionButtonsAccessibilityHelper::Buttons() const {
  return static_cast<TdxBarCaptionButtons*>(OwnerObject());
}
TdxBarControlAccessibilityHelper* TdxBarCaptionButtonsAccessibilityHelper::BarHelper() const {
  TdxBarControl* control = Buttons()->Bar()->Control();
  return control ? static_cast<TdxBarControlAccessibilityHelper*>(control->AccessibilityHelper())
                 : nullptr;
}
TdxBarManager* TdxBarCaptionButtonsAccessibilityHelper::OwnerBarManager() {
  return Buttons()->Bar()->BarManager();
}
int TdxBarCaptionButtonsAccessibilityHelper::CountChildren() {
  return Buttons()->Count();
}
TcxAccessibilityHelper* TdxBarCaptionButtonsAccessibilityHelper::GetChildHelper(int index) {
  return Buttons()->Item(Buttons()->Count() - 1 - index)->AccessibilityHelper();
}
TcxAccessibilityHelper* TdxBarCaptionButtonsAccessibilityHelper::GetParentHelper() {
  return BarHelper();
}
TRect TdxBarCaptionButtonsAccessibilityHelper::GetScreenRect() {
  return OnScreen(Buttons()->CaptionButtonsBounds());
}
bool TdxBarCaptionButtonsAccessibilityHelper::IsVisible() {
  return BarHelper() && BarHelper()->IsVisible() && !BarHelper()->IsKeyTipsOwner() &&
         !Buttons()->CaptionButtonsBounds().IsEmpty();
}

TRect TdxBarCaptionButtonsAccessibilityHelper::OnScreen(TRect rect) const {
  const TRect window = GetControlWindowRect(Buttons()->Bar()->Control());
  if (!rect.IsEmpty()) OffsetRect(rect, window.Left, window.Top);
  return rect;
}

void TdxBarCaptionButtonsAccessibilityHelper::UpdateStates() const {
  const TRect window = GetControlWindowRect(Buttons()->Bar()->Control());
  const TPoint mouse = GetMouseCursorPosition();
  Buttons()->UpdateStates({mouse.X - window.Left, mouse.Y - window.Top}, false);
}

// --- One ---

TdxBarCaptionButton* TdxBarCaptionButtonAccessibilityHelper::Button() const {
  return static_cast<TdxBarCaptionButton*>(OwnerObject());
}
TdxBarCaptionButtonsAccessibilityHelper* TdxBarCaptionButtonAccessibilityHelper::AllHelper() const {
  return static_cast<TdxBarCaptionButtonsAccessibilityHelper*>(
      Button()->Bar()->CaptionButtons()->AccessibilityHelper());
}
TcxAccessibilityHelper* TdxBarCaptionButtonAccessibilityHelper::GetParentHelper() {
  return AllHelper();
}
TRect TdxBarCaptionButtonAccessibilityHelper::GetScreenRect() {
  return AllHelper()->OnScreen(Button()->Rect);
}
bool TdxBarCaptionButtonAccessibilityHelper::IsVisible() {
  return AllHelper()->IsVisible() && !Button()->Rect.IsEmpty();
}

bool TdxBarCaptionButtonAccessibilityHelper::ProcessNavigationKey(int key) {
  if (!IsKeyForNavigation(key)) return false;
  TdxBarControl* bar = Button()->Bar()->Control();
  if (key != VK_ESCAPE) {
    ExecuteKeyTip();
    return true;
  }
  const ObjectLink closed(bar);
  UnselectObject(nullptr);
  if (closed) closed->CloseByEscape();
  return true;
}

void TdxBarCaptionButtonAccessibilityHelper::SelectionChanged() {
  AllHelper()->UpdateStates();
}

std::string TdxBarCaptionButtonAccessibilityHelper::GetUserKeyTip() {
  return Button()->KeyTip;
}

void TdxBarCaptionButtonAccessibilityHelper::GetKeyTipInfo(TdxBarKeyTipInfo& info) {
  Inherited::GetKeyTipInfo(info);
  info.isEnabled = Button()->Enabled();
  if (!info.isShown) return;
  info.anchor = RectCenterPoint(GetScreenRect());
  info.horizontalAlignment = info.verticalAlignment = ktaCenter;
  AllHelper()->BarHelper()->PlaceCaptionKeyTip(info);
}

void TdxBarCaptionButtonAccessibilityHelper::ExecuteKeyTip() {
  const ObjectLink button(Button());
  GetBarNavigationController()->StopNavigation();
  if (button && button->Enabled()) button->ClickByUser();
}
