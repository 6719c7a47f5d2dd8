#include "RibbonAccessibility.h"

#include <algorithm>

#include "EventLoop.h"
#include "Fonts.h"
#include "Guards.h"
#include "Input.h"
#include "RibbonServices.h"
#include "TFont.h"
#include "TcxCanvas.h"
#include "TdxBar.h"
#include "TdxBarApplicationMenu.h"
#include "TdxBarKeyTipData.h"
#include "TdxBarNavigationController.h"
#include "TdxCustomRibbon.h"
#include "TdxRibbonApplicationButton.h"
#include "TdxRibbonController.h"
#include "TdxRibbonFonts.h"
#include "TdxRibbonGroupsDockControl.h"
#include "TdxRibbonKeyTipWindows.h"
#include "TdxRibbonQuickAccessBarControl.h"
#include "TdxRibbonQuickAccessToolbar.h"
#include "TdxRibbonTab.h"
#include "TdxRibbonTabsViewInfo.h"
#include "TdxRibbonViewInfo.h"
#include "WindowRoutines.h"

namespace {

// In the order of the tree.
constexpr std::array kButtons{RibbonPart::HelpButton, RibbonPart::MDIMinimize,
                              RibbonPart::MDIRestore, RibbonPart::MDIClose,
                              RibbonPart::ApplicationButton};

TRect OnScreen(const TdxCustomRibbon* ribbon, TRect rect) {
  if (rect.IsEmpty() || !ribbon->HandleAllocated()) return {};
  MapWindowPoints(ribbon->WindowHandle(), {}, rect);
  return rect;
}

}  // namespace

TdxBarAccessibilityHelper* TdxCustomRibbon::AccessibilityHelper() {
  if (!helper_) helper_ = New<TdxRibbonAccessibilityHelper>(static_cast<TObject*>(this));
  return helper_;
}
TdxBarAccessibilityHelper* TdxCustomRibbon::MenuOpenerHelper() {
  return static_cast<TdxRibbonAccessibilityHelper*>(AccessibilityHelper())
      ->Button(RibbonPart::ApplicationButton);
}
ClassRef<TdxBarAccessibilityHelper> TdxRibbonTabCollection::AccessibilityHelperClass() {
  return TdxRibbonTabCollectionAccessibilityHelper::Class();
}
ClassRef<TdxBarAccessibilityHelper> TdxRibbonTab::AccessibilityHelperClass() {
  return TdxRibbonTabAccessibilityHelper::Class();
}

TdxBarAccessibilityHelper* FindRibbonRootHelper(HWND window) {
  TdxCustomRibbon* ribbon = FindRibbonForWindow(window, true);
  return ribbon && ribbon->HasUsableBarManager() && ribbon->AccessibilityHelper()->IsVisible()
             ? ribbon->AccessibilityHelper()
             : nullptr;
}

bool IsRibbonButtonSelected(const TdxCustomRibbon* ribbon, RibbonPart part) {
  auto* selected =
      Cast<TdxRibbonButtonAccessibilityHelper>(GetBarNavigationController()->SelectedObject());
  return selected && selected->Ribbon() == ribbon && selected->Part() == part;
}

// --- The ribbon ---

void TdxRibbonAccessibilityHelper::Create(TObject* owner) {
  Inherited::Create(owner);
  std::ranges::transform(kButtons, buttons_.begin(), [this](RibbonPart part) {
    using Button = TdxRibbonButtonAccessibilityHelper;
    return part == RibbonPart::ApplicationButton
               ? New<TdxRibbonApplicationButtonAccessibilityHelper>(&Button::CreateForPart,
                                                                    Ribbon(), part)
               : New<Button>(&Button::CreateForPart, Ribbon(), part);
  });
}

void TdxRibbonAccessibilityHelper::FreeParts() {
  for (TdxRibbonButtonAccessibilityHelper*& button : buttons_) Free(button);
  Free(keyTips_);
}

TdxCustomRibbon* TdxRibbonAccessibilityHelper::Ribbon() const {
  return static_cast<TdxCustomRibbon*>(OwnerObject());
}
TdxRibbonButtonAccessibilityHelper* TdxRibbonAccessibilityHelper::Button(RibbonPart part) const {
  return buttons_.at(
      static_cast<std::size_t>(std::ranges::find(kButtons, part) - kButtons.begin()));
}
TdxBarManager* TdxRibbonAccessibilityHelper::OwnerBarManager() {
  return Ribbon()->BarManager();
}

int TdxRibbonAccessibilityHelper::CountChildren() {
  const TdxRibbonQuickAccessToolbar* toolbar = Ribbon()->QuickAccessToolbar();
  return 1 + static_cast<int>(buttons_.size()) + (toolbar && toolbar->BarControl());
}
TcxAccessibilityHelper* TdxRibbonAccessibilityHelper::GetChildHelper(int index) {
  if (index == 0) return Ribbon()->Tabs()->AccessibilityHelper();
  if (index <= std::ssize(buttons_)) return buttons_[static_cast<std::size_t>(index - 1)];
  return Ribbon()->QuickAccessToolbar()->BarControl()->AccessibilityHelper();
}

HWND TdxRibbonAccessibilityHelper::GetOwnerWindowHandle() {
  return Ribbon()->HandleAllocated() ? Ribbon()->WindowHandle() : HWND();
}
TRect TdxRibbonAccessibilityHelper::GetScreenRect() {
  return IsVisible() ? GetControlWindowRect(Ribbon()) : TRect();
}
bool TdxRibbonAccessibilityHelper::IsVisible() {
  return IsControlWindowVisible(Ribbon());
}

TdxBarAccessibilityHelper* TdxRibbonAccessibilityHelper::DefaultNavigationObject() {
  TdxBarAccessibilityHelper* button = Button(RibbonPart::ApplicationButton);
  return Ribbon()->AreTabGroupsShown() || !button->IsVisible()
             ? Ribbon()->Tabs()->AccessibilityHelper()->DefaultNavigationObject()
             : button;
}

std::vector<TdxBarAccessibilityHelper*> TdxRibbonAccessibilityHelper::TopLevel() {
  std::vector<TdxBarAccessibilityHelper*> elements;
  const TdxRibbonTabsViewInfo& tabs = Ribbon()->ViewInfo().Tabs();
  for (int i = 0; i < tabs.Count(); ++i)
    if (TdxRibbonTab* tab = tabs.Item(i)->Tab()) elements.push_back(tab->AccessibilityHelper());
  elements.insert(elements.end(), buttons_.begin(), buttons_.end());
  std::erase_if(elements, [](auto* element) { return !element->IsSelectableNow(); });
  return elements;
}

TdxBarAccessibilityHelper* TdxRibbonAccessibilityHelper::FindInTopLevel(
    TdxBarAccessibilityHelper* from, bool forward) {
  const std::vector<TdxBarAccessibilityHelper*> elements = TopLevel();
  const auto place = std::ranges::find(elements, from);
  if (place == elements.end()) return elements.empty() ? nullptr : elements.front();
  const auto count = elements.size();
  const auto index = static_cast<std::size_t>(place - elements.begin());
  return elements[(index + (forward ? 1 : count - 1)) % count];
}

void TdxRibbonAccessibilityHelper::LayoutChanged() {
  if (!GetBarNavigationController()->AreKeyTipsShown()) return;
  EventLoop::Instance().PostOnce(
      EventLoop::Callback::Of<&TdxRibbonAccessibilityHelper::RefreshKeyTips>(this));
}
void TdxRibbonAccessibilityHelper::RefreshKeyTips() {
  GetBarNavigationController()->RefreshKeyTips();
}

IdxBarKeyTipWindowsManager* TdxRibbonAccessibilityHelper::QueryKeyTipWindowsManager() {
  if (!keyTips_) keyTips_ = New<TdxRibbonKeyTipWindows>(Ribbon());
  return keyTips_;
}

// --- The row of tabs ---

TdxRibbonTabCollection* TdxRibbonTabCollectionAccessibilityHelper::Tabs() const {
  return static_cast<TdxRibbonTabCollection*>(OwnerObject());
}
int TdxRibbonTabCollectionAccessibilityHelper::CountChildren() {
  return Tabs()->ItemCount();
}
TcxAccessibilityHelper* TdxRibbonTabCollectionAccessibilityHelper::GetChildHelper(int index) {
  return Tabs()->Item(index)->AccessibilityHelper();
}
TcxAccessibilityHelper* TdxRibbonTabCollectionAccessibilityHelper::GetParentHelper() {
  return Tabs()->Ribbon()->AccessibilityHelper();
}

int TdxRibbonTabCollectionAccessibilityHelper::NavigationChildCount() {
  return DefaultNavigationObject() != nullptr;
}
TdxBarAccessibilityHelper* TdxRibbonTabCollectionAccessibilityHelper::NavigationChild(int) {
  return DefaultNavigationObject();
}
TdxBarAccessibilityHelper* TdxRibbonTabCollectionAccessibilityHelper::DefaultNavigationObject() {
  TdxRibbonTab* tab = Tabs()->Ribbon()->ActiveTab();
  return tab ? tab->AccessibilityHelper() : nullptr;
}

TRect TdxRibbonTabCollectionAccessibilityHelper::GetScreenRect() {
  const TdxCustomRibbon* ribbon = Tabs()->Ribbon();
  return IsVisible() ? OnScreen(ribbon, ribbon->ViewInfo().Tabs().Bounds()) : TRect();
}
bool TdxRibbonTabCollectionAccessibilityHelper::IsVisible() {
  return Parent()->IsVisible() && Tabs()->Ribbon()->ViewInfo().AreTabsVisible();
}

// --- A tab ---

TdxRibbonTab* TdxRibbonTabAccessibilityHelper::Tab() const {
  return static_cast<TdxRibbonTab*>(OwnerObject());
}
TdxCustomRibbon* TdxRibbonTabAccessibilityHelper::Ribbon() const {
  return Tab()->Ribbon();
}
TcxAccessibilityHelper* TdxRibbonTabAccessibilityHelper::GetChildHelper(int) {
  return Tab()->DockControl()->AccessibilityHelper();
}
TcxAccessibilityHelper* TdxRibbonTabAccessibilityHelper::GetParentHelper() {
  return Ribbon() ? Ribbon()->Tabs()->AccessibilityHelper() : nullptr;
}
TRect TdxRibbonTabAccessibilityHelper::GetScreenRect() {
  const TdxRibbonTabViewInfo* info =
      IsVisible() ? Ribbon()->ViewInfo().Tabs().Find(Tab()) : nullptr;
  return info ? OnScreen(Ribbon(), info->Bounds()) : TRect();
}
bool TdxRibbonTabAccessibilityHelper::IsVisible() {
  return Parent() && Parent()->IsVisible() && Tab()->IsShown();
}

TdxBarAccessibilityHelper* TdxRibbonTabAccessibilityHelper::FindNeighbourObject(
    TdxBarDirection direction) {
  auto* root = static_cast<TdxRibbonAccessibilityHelper*>(Ribbon()->AccessibilityHelper());
  if (direction == bdLeft || direction == bdRight)
    return root->FindInTopLevel(this, direction == bdRight);
  if (direction == bdDown)
    return Tab()->DockControl()->AccessibilityHelper()->FindFirstSelectable();
  return Inherited::FindNeighbourObject(direction);
}

TdxBarAccessibilityHelper* TdxRibbonTabAccessibilityHelper::FindSiblingInDirection(
    TShiftState shift) {
  TdxBarAccessibilityHelper* first =
      shift.Has(ssShift) ? nullptr
                         : Tab()->DockControl()->AccessibilityHelper()->FindFirstSelectable();
  return first ? first : Inherited::FindSiblingInDirection(shift);
}

bool TdxRibbonTabAccessibilityHelper::IsKeyForNavigation(int key) {
  return key == VK_RETURN || key == VK_SPACE || key == VK_ESCAPE;
}

bool TdxRibbonTabAccessibilityHelper::ProcessNavigationKey(int key) {
  if ((key != VK_RETURN && key != VK_SPACE) || Ribbon()->ShowTabGroups()) return false;
  if (Open())
    GetBarNavigationController()->ChangeSelectedObject(
        false, Tab()->DockControl()->AccessibilityHelper()->FindFirstSelectable());
  return true;
}

void TdxRibbonTabAccessibilityHelper::SelectObject(bool byTab) {
  const Alive alive(this);
  Inherited::SelectObject(byTab);
  if (Ribbon()->AreTabGroupsShown()) Ribbon()->Controller().ChangeTab(Tab());
  if (alive) Tab()->FadingInvalidate();
}
void TdxRibbonTabAccessibilityHelper::UnselectObject(TdxBarAccessibilityHelper* next) {
  Inherited::UnselectObject(next);
  Tab()->FadingInvalidate();
}

bool TdxRibbonTabAccessibilityHelper::Open() {
  const Alive alive(this);
  Ribbon()->Controller().ChangeTab(Tab());
  if (alive && Tab()->Active()) Tab()->Open();
  return alive && Tab()->Active();
}

std::string TdxRibbonTabAccessibilityHelper::GetUserKeyTip() {
  const std::string& own = Tab()->KeyTip();
  // Digits are the quick-access toolbar's.
  return !own.empty() && own[0] >= '0' && own[0] <= '9' ? std::string() : own;
}

void TdxRibbonTabAccessibilityHelper::GetKeyTipInfo(TdxBarKeyTipInfo& info) {
  Inherited::GetKeyTipInfo(info);
  const TdxRibbonTabsViewInfo& tabs = Ribbon()->ViewInfo().Tabs();
  const TdxRibbonTabViewInfo* tab = tabs.Find(Tab());
  if (!info.isShown || !tab) return;
  const TRect text = tab->GetTextBounds();
  const TRect row = tabs.GetClientBounds();
  const int middle = (text.Left + text.Right) / 2;
  info.isShown = middle >= row.Left && middle < row.Right;
  TcxCanvas* canvas = Ribbon()->GetActiveCanvas();
  const ScopedState state(canvas);
  canvas->SetCanvasFont(Ribbon()->Fonts()->TabHeader());
  TEXTMETRIC metrics;
  GetTextMetrics(canvas->CanvasHandle(), metrics);
  info.anchor = Ribbon()->ClientToScreen({middle, text.Bottom - metrics.tmDescent});
  info.horizontalAlignment = ktaCenter;
  info.verticalAlignment = ktaBehind;
}

void TdxRibbonTabAccessibilityHelper::ExecuteKeyTip() {
  const Alive alive(this);
  TdxBarNavigationController* navigation = GetBarNavigationController();
  navigation->ChangeSelectedObject(true, this);
  if (!alive) return;
  const bool isOpen = Open();
  if (alive) navigation->SetKeyTipsContainer(isOpen ? this : FindKeyTipContainerAbove());
}

void TdxRibbonTabAccessibilityHelper::EscapeToParentKeyTips() {
  const Alive alive(this);
  Ribbon()->CloseTabGroupsPopup();
  if (alive) Inherited::EscapeToParentKeyTips();
}

// --- Buttons ---

void TdxRibbonButtonAccessibilityHelper::CreateForPart(TdxCustomRibbon* ribbon, RibbonPart part) {
  part_ = part;
  Create(ribbon);
}
TdxCustomRibbon* TdxRibbonButtonAccessibilityHelper::Ribbon() const {
  return static_cast<TdxCustomRibbon*>(OwnerObject());
}
TcxAccessibilityHelper* TdxRibbonButtonAccessibilityHelper::GetParentHelper() {
  return Ribbon()->AccessibilityHelper();
}
TRect TdxRibbonButtonAccessibilityHelper::GetScreenRect() {
  return IsVisible() ? OnScreen(Ribbon(), Ribbon()->ViewInfo().GetButtonBounds(part_)) : TRect();
}
bool TdxRibbonButtonAccessibilityHelper::IsVisible() {
  return Parent()->IsVisible() && !Ribbon()->ViewInfo().GetButtonBounds(part_).IsEmpty();
}

TdxBarAccessibilityHelper* TdxRibbonButtonAccessibilityHelper::FindNeighbourObject(
    TdxBarDirection direction) {
  if (direction == bdUp) return nullptr;
  if (direction == bdDown) return Inherited::FindNeighbourObject(direction);
  return static_cast<TdxRibbonAccessibilityHelper*>(Parent())->FindInTopLevel(this,
                                                                              direction == bdRight);
}

bool TdxRibbonButtonAccessibilityHelper::IsKeyForNavigation(int key) {
  return key == VK_RETURN || key == VK_SPACE || key == VK_ESCAPE;
}

bool TdxRibbonButtonAccessibilityHelper::ProcessNavigationKey(int key) {
  if (key != VK_RETURN && key != VK_SPACE) return false;
  const ObjectLink ribbon(Ribbon());
  GetBarNavigationController()->StopNavigation();
  if (ribbon) ribbon->Controller().Click(part_);
  return true;
}

void TdxRibbonButtonAccessibilityHelper::SelectObject(bool byTab) {
  Inherited::SelectObject(byTab);
  Ribbon()->ViewInfo().InvalidateButton(part_);
}
void TdxRibbonButtonAccessibilityHelper::UnselectObject(TdxBarAccessibilityHelper* next) {
  Inherited::UnselectObject(next);
  Ribbon()->ViewInfo().InvalidateButton(part_);
}

// --- The application button ---

bool TdxRibbonApplicationButtonAccessibilityHelper::ProcessNavigationKey(int key) {
  if (key != VK_RETURN && key != VK_SPACE && key != VK_DOWN) return false;
  OpenMenu(false);
  return true;
}

std::string TdxRibbonApplicationButtonAccessibilityHelper::GetUserKeyTip() {
  return Ribbon()->ApplicationButton()->KeyTip();
}

void TdxRibbonApplicationButtonAccessibilityHelper::GetKeyTipInfo(TdxBarKeyTipInfo& info) {
  Inherited::GetKeyTipInfo(info);
  // Where it does nothing, its letter is left to the form.
  if (!Ribbon()->ApplicationButton()->Menu() && !Ribbon()->OnApplicationButtonClick)
    info.text.clear();
  const TRect rect = GetScreenRect();
  info.anchor = {(rect.Left + rect.Right) / 2, (rect.Top + rect.Bottom) / 2};
  info.horizontalAlignment = info.verticalAlignment = ktaCenter;
}

void TdxRibbonApplicationButtonAccessibilityHelper::Destroy() {
  if (menu_) menu_->OnCloseUp = onMenuCloseUp_;
}

void TdxRibbonApplicationButtonAccessibilityHelper::OpenMenu(bool withKeyTips) {
  const Alive alive(this);
  TdxBarNavigationController* navigation = GetBarNavigationController();
  const bool wasNavigating = navigation->IsNavigating();
  navigation->StopNavigation();
  if (!alive) return;
  showsKeyTips_ = withKeyTips;
  isClosedByEscape_ = false;
  const auto opened =
      EventLoop::Callback::Of<&TdxRibbonApplicationButtonAccessibilityHelper::MenuOpened>(this);
  EventLoop::Instance().Post(opened);
  Ribbon()->ClickApplicationButton();
  if (!alive) return;
  EventLoop::Instance().CancelPosted(opened);
  if (isClosedByEscape_ && wasNavigating && IsVisible())
    navigation->ChangeSelectedObject(false, this);
}

// Its loop runs now.
void TdxRibbonApplicationButtonAccessibilityHelper::MenuOpened() {
  const TdxBarCustomPopupMenu* menu = Ribbon()->ApplicationButton()->Menu();
  menu_ = menu ? menu->GetBarControl() : nullptr;
  if (!menu_) return;
  onMenuCloseUp_ = menu_->OnCloseUp;
  menu_->OnCloseUp =
      TNotifyEvent::Of<&TdxRibbonApplicationButtonAccessibilityHelper::MenuCloses>(this);
  TdxBarAccessibilityHelper* helper = menu_->AccessibilityHelper();
  if (showsKeyTips_) return GetBarNavigationController()->SetKeyTipsContainer(helper);
  GetBarNavigationController()->ChangeSelectedObject(false, helper->FindFirstSelectable());
}

void TdxRibbonApplicationButtonAccessibilityHelper::MenuCloses(TObject* menu) {
  isClosedByEscape_ = static_cast<TCustomdxBarControl*>(menu)->IsClosedByEscape();
  onMenuCloseUp_(menu);
}
