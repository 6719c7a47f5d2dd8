#include "TCustomdxBarControl.h"
#include "WindowPainting.h"

#include "BarHints.h"
#include "BarItemsLayout.h"
#include "BarLookups.h"
#include "BarSelection.h"
#include "FinishTyping.h"
#include "Guards.h"
#include "Input.h"
#include "Living.h"
#include "MessageLoop.h"
#include "SavedDC.h"
#include "SharedCanvases.h"
#include "Surely.h"
#include "TcxRegion.h"
#include "TdxBarAccessibilityHelper.h"
#include "TdxBarItem.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarPainter.h"
#include "TdxBarWindowItem.h"
#include "TdxDockControl.h"
#include "WindowRoutines.h"

void TCustomdxBarControl::Create(TComponent* manager) {
  layout_ = New<BarItemsLayout>(this);
  selection_ = New<BarSelection>();
  viewInfo_ = ViewInfoClass().New(this);
  Inherited::Create(manager);
  canvas_ = New<TcxCanvas>(Canvas());
  RemoveStyle(csCaptureMouse);
  SetParentFont(false);  // it has that of its manager, also where the form has the same
  SetVisible(false);
  SetBounds(100, 100, 30, 50);
}

void TCustomdxBarControl::BeforeDestruction() {
  StopMouseTracking(this);
  Inherited::BeforeDestruction();
  if (TCustomdxBarControl* child = childBar_.Get()) Free(child);
  if (parentBar_ && parentBar_->ChildBar() == this) parentBar_->SetChildBar(nullptr);
}

void TCustomdxBarControl::Destroy() {
  Surely([this] { DoCloseUp(); });
  if (IsActive()) Surely([this] { SetIsActive(false); });
  if (BarHints* hints = GetBarHints()) hints->HideOrphan();
  // Who was typed in may go on to a toolbar; the keyboard does not.
  if (IsPopupControl()) Surely([this] { ReturnFocus(WindowHandle()); });
  Surely([this] { DestroyHandle(); });
  Surely([this] { DestroyControls(); });
  if (itemLinks_ && itemLinks_->BarControl() == this) itemLinks_->SetBarControl(nullptr);
}

void TCustomdxBarControl::FreeParts() {
  Free(helper_);
  Free(painter_);
  Free(viewInfo_);
  Free(canvas_);
  Free(screenCanvas_);
  Free(selection_);
  Free(layout_);
}

TdxBarManager* TCustomdxBarControl::BarManager() const {
  return static_cast<TdxBarManager*>(Owner());
}

TdxBarOptions TCustomdxBarControl::GetOptions() {
  if (ParentBar()) return ParentBar()->GetOptions();
  return {boDetachable, boSelectsOnEscape, boStretches};
}

ClassRef<TCustomdxBarControlViewInfo> TCustomdxBarControl::ViewInfoClass() {
  return TCustomdxBarControlViewInfo::Class();
}

// --- Links ---

void TCustomdxBarControl::SetItemLinks(TdxBarItemLinks* value) {
  itemLinks_ = value;
  if (value) value->SetBarControl(this);
}

void TCustomdxBarControl::CreateControls() {
  if (isChangingControls_ || !itemLinks_) return;
  const ScopedValue changing(isChangingControls_, true);
  itemLinks_->ExpandContainers();
  if (!IsDying() && itemLinks_) CreateItemControls();
  if (!IsDying() && itemLinks_) SelectRemade();
}

void TCustomdxBarControl::DestroyControls() {
  // A handler of their making may end the window: then none stays.
  if ((isChangingControls_ && !IsDying()) || !itemLinks_) return;
  const ScopedValue changing(isChangingControls_, true);
  if (selection_ && selection_->keepsItemInUse) RememberRemade();
  DestroyItemControls();
  if (!selection_) return;  // a handler of a field has ended the toolbar
  itemLinks_->CollapseContainers(selection_->keepsItemInUse);
}

void TCustomdxBarControl::RecreateControls() {
  const ScopedValue keeps(selection_->keepsItemInUse, true);
  const bool isByMouse = GetSelectedControl() && GetSelectedControl()->IsSelectedByMouse();
  BarHints* hints = GetBarHints();
  const bool hasHint = hints && hints->IsOf(GetSelectedControl());
  if (hasHint) hints->GoOnWith(this);
  DestroyControls();
  if (!IsDying()) CreateControls();
  if (IsDying()) return;
  TdxBarItemControl* selected = GetSelectedControl();
  // "Connect" is wrong below a button that says "Disconnect" by now.
  if (hasHint)
    hints->GoOnWith(selected && hints->IsAsShown(selected->GetHintText()) ? selected : nullptr);
  if (isByMouse && GetSelectedControl()) GetSelectedControl()->SetSelectedByMouse(true);
  FindHotItemAnew(this);
}

// The form ends while a question is open.
void TCustomdxBarControl::FinishEditing() {
  for (TdxBarItemControl* control : Living(viewInfo_->ItemControls()))
    if (auto* field = Supports<IdxBarFieldControl>(control)) field->FinishWaiting();
}

void TCustomdxBarControl::CreateItemControls() {
  for (TdxBarItemLink* link : Living(itemLinks_->CanVisibleLinks())) link->CreateControl();
}

namespace {

// Somebody types in it or has its menu open, and it would be there again. So would a control of the
// form: away from the bar it would lose its place in the order of Tab.
bool StaysInUse(TCustomdxBarControl* bar, TdxBarItemLink* link) {
  TdxBarItemControl* control = link->Control();
  if (!control || !link->CanBeVisible()) return false;
  auto* field = Supports<IdxBarFieldControl>(control);
  const bool isTypedIn = field && field->HasFieldFocus();
  return (isTypedIn || control->IsDroppedDown() || control->GetHostedControl()) &&
         link->Item()->GetItemControlClass(bar->IsVertical()).Info() == control->ClassType().Info();
}

}  // namespace

void TCustomdxBarControl::DestroyItemControls() {
  // A field that is left stores its text, and its handler may take links away.
  for (int i = itemLinks_->Count() - 1; i >= 0; --i) {
    if (i >= itemLinks_->Count()) continue;
    TdxBarItemLink* link = itemLinks_->Item(i);
    if (IsDying() || !selection_->keepsItemInUse || !StaysInUse(this, link)) {
      link->FreeControl();
      continue;
    }
    link->Control()->CalcFontDependentData();
    link->Control()->ResetViewLevelSizes();
  }
}

// --- The chain of menus ---

void TCustomdxBarControl::SetChildBar(TCustomdxBarControl* value) {
  const Alive alive(this);
  const ObjectLink next(value);
  // Keys may open a menu while that of the mark is open: nothing would close it any more.
  if (value && childBar_ && !(childBar_ == value)) childBar_->HideControl();
  if (!alive) return;
  childBar_ = next;
  if (next) next->SetParentBar(this);
}

TWinControl* TCustomdxBarControl::GetOwnerControl() {
  return ownerBounds_.IsEmpty() ? nullptr : ownerControl_.Get();
}

bool TCustomdxBarControl::IsChildBarControl(const TCustomdxBarControl* of) {
  const TCustomdxBarControl* bar = this;
  while (bar && bar != of) bar = bar->ParentBar();
  return bar;
}

void TCustomdxBarControl::CloseAll() {
  if (isClosing_) return;
  const ScopedValue closing(isClosing_, true);
  CloseUp();
}

void TCustomdxBarControl::CloseUp() {
  const ObjectLink parent(ParentBar());
  const bool goesOn = !isClosedByEscape_;
  SetActive(false);
  if (parent && goesOn) parent->CloseAll();
}

void TCustomdxBarControl::CloseByEscape() {
  isClosedByEscape_ = true;
  CloseAll();
}

bool TCustomdxBarControl::IsLeftForForm(HWND next) {
  return IsPopupControl() && !IsFocusComingBack() && IsChild(BarManager()->MainWindow(), next);
}

// --- Docking ---

void TCustomdxBarControl::SetDockingStyle(TdxBarDockingStyle value) {
  if (dockingStyle_ == value) return;
  dockingStyle_ = value;
  ResetBackgroundCache();
  Perform(CM_FONTCHANGED);
  DockingStyleChanged();
}

// --- Window ---

void TCustomdxBarControl::CreateWindowHandle(const TCreateParams& params) {
  Inherited::CreateWindowHandle(params);
  if (IsDying()) return;
  // Items are measured as they are made.
  UpdateFont();
  CalcFontMetrics();
  CreateControls();
  DockingStyleChanged();
}

void TCustomdxBarControl::CreateWnd() {
  Inherited::CreateWnd();
  // Its dock has placed it without a window, and so without a size.
  if (dockControl_) PostRecalc();
}

void TCustomdxBarControl::DestroyWindowHandle() {
  if (!IsDying()) DoMouseLeave();
  DestroyControls();
  Inherited::DestroyWindowHandle();
}

void TCustomdxBarControl::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case CM_ACTSONPRESS: {
      // Commands ask at the click. What is typed may be what enables a grey item.
      TdxBarItemControl* const item =
          IsCustomizing() ? nullptr : ItemControlAtPos(ParamToPoint(message.LParam));
      auto* const field = Supports<IdxBarFieldControl>(item);
      if (item && !item->IsEnabled())
        message.Result = 1;
      else if (field && !field->HasFieldFocus())
        message.Result = message.WParam ? kTakesKeyboard : 1;
      return;
    }
    case WM_HELP:
      message.Result = 1;
      return ShowHelp(reinterpret_cast<const THelpInfo*>(message.LParam)->MousePos);
    case WM_ERASEBKGND:
      message.Result = 1;
      return;
    case WM_GETDLGCODE:
      // Fields on it take every key.
      message.Result = DLGC_WANTALLKEYS | DLGC_WANTARROWS | DLGC_WANTTAB | DLGC_WANTCHARS;
      return;
    case WM_COMMAND:
    case WM_CTLCOLOREDIT:
    case WM_CTLCOLORSTATIC:
      // What a field's window tells its parent is for the item that has put it here.
      if (const HWND field = ParamToWindow(message.LParam); field && !FindControl(field)) {
        message.Result = SendMessage(field, message.Msg, message.WParam, message.LParam);
        return;
      }
      return Inherited::Dispatch(message);
    case WM_CAPTURECHANGED:
      // Another window took the mouse: no press goes on.
      selection_->clicked = nullptr;
      return Inherited::Dispatch(message);
    case WM_CONTEXTMENU:
      // A bar with a menu of its own does not open its parent's as well.
      message.Result = message.LParam != -1 && CanShowCustomizingPopup(true);
      return message.Result ? void() : Inherited::Dispatch(message);
    case WM_MOUSEACTIVATE:
      message.Result = MA_NOACTIVATE;
      return;
    case WM_WINDOWPOSCHANGED: {
      const auto* place = reinterpret_cast<const TWindowPos*>(message.LParam);
      const auto flags = place ? place->Flags : 0;
      Inherited::Dispatch(message);
      TdxBarItemControl* selected = IsDying() ? nullptr : GetSelectedControl();
      if (selected && flags & (SWP_SHOWWINDOW | SWP_HIDEWINDOW))
        selected->BarControlShown(flags & SWP_SHOWWINDOW);
      return;
    }
    case WM_NCPAINT: {
      Inherited::Dispatch(message);
      if (IsDying()) return;
      const HDC dc = GetWindowDC(WindowHandle());
      const ScopeExit release([&] { ReleaseDC(WindowHandle(), dc); });
      return PaintNonClientParts(dc);
    }
    case WM_PRINT: {
      const HDC dc{message.WParam};
      const SavedDC saved(dc);
      Inherited::Dispatch(message);
      if (message.LParam & PRF_NONCLIENT && !IsDying()) PaintNonClientParts(dc);
      return;
    }
    default:
      Inherited::Dispatch(message);
  }
}

// --- View info ---

void TCustomdxBarControlViewInfo::Clear() {
  items_.clear();
  separators_.clear();
}

void TCustomdxBarControlViewInfo::RemoveItemControl(TdxBarItemControl* control) {
  std::erase(items_, control);
  std::erase_if(separators_, [control](const Separator& each) { return each.control == control; });
}

bool TCustomdxBarControlViewInfo::Contains(const TdxBarItemControl* control) const {
  return std::ranges::find(items_, control) != items_.end();
}

const TCustomdxBarControlViewInfo::Separator* TCustomdxBarControlViewInfo::FindSeparator(
    const TdxBarItemControl* control) const {
  const auto found = std::ranges::find(separators_, control, &Separator::control);
  return found == separators_.end() ? nullptr : &*found;
}
