#include "TdxBarPopupMenuLinks.h"

#include "BarLookups.h"
#include "Guards.h"
#include "Living.h"
#include "Published.h"
#include "TWinControl.h"
#include "TcxContainer.h"
#include "TcxWindowProcController.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarPopupMenu.h"

std::span<const Published> TdxBarPopupMenuLink::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(Control), PROPERTY(PopupMenu),
                                        MEMBER(ProcessChildren).Default(true), MEMBER(OnAction)};
  return items;
}

TdxBarManager* TdxBarPopupMenuLink::BarManager() const {
  return static_cast<TdxBarPopupMenuLinks*>(Collection())->BarManager();
}

void TdxBarPopupMenuLink::Destroy() {
  if (Collection()) SetControl(nullptr);
}

void TdxBarPopupMenuLink::Assign(TPersistent* source) {
  auto* link = Cast<TdxBarPopupMenuLink>(source);
  if (!link) return Inherited::Assign(source);
  const TComponent* owner = BarManager()->Owner();
  const auto sameHere = [owner](const TComponent* component) {
    return component ? owner->FindComponent(component->Name()) : nullptr;
  };
  SetControl(Cast<TControl>(sameHere(link->Control())));
  SetPopupMenu(Cast<TdxBarPopupMenu>(sameHere(link->PopupMenu())));
  ProcessChildren = link->ProcessChildren;
}

void TdxBarPopupMenuLink::SetControl(TControl* value) {
  const bool isPlaced = value && GetParentForm(value);  // else code will do so
  if (isPlaced && !ControlContains(BarManager()->OwnerControl(), value)) value = nullptr;
  if (value == control_) return;
  if (TcxWindowProcController* hooks = GetWindowProcController()) {
    hooks->RemoveWindowProc(hook_);
    hooks->RemoveWindowProc(innerHook_);
  }
  control_ = value;
  if (!value) return;
  value->FreeNotification(BarManager());
  hook_ = GetWindowProcController()->AddWindowProcForControl(
      value, TWndMethod::Of<&TdxBarPopupMenuLink::ControlWindowProc>(this));
  if (auto* container = Cast<TcxContainer>(value))
    innerHook_ = GetWindowProcController()->AddWindowProcForControl(
        container->InnerControl(), TWndMethod::Of<&TdxBarPopupMenuLink::InnerWindowProc>(this));
}

void TdxBarPopupMenuLink::SetPopupMenu(TdxBarPopupMenu* value) {
  popupMenu_ = value;
  if (value) value->FreeNotification(BarManager());
}

void TdxBarPopupMenuLink::ComponentRemoved(const TComponent* component) {
  if (component == control_) SetControl(nullptr);
  if (component == popupMenu_) popupMenu_ = nullptr;
}

// --- The menu ---

void TdxBarPopupMenuLink::SeeMessage(TcxWindowProcLinkedObject* hook, TMessage& message) {
  const auto own = TContextPopupEvent::Of<&TdxBarPopupMenuLink::ContextPopup>(this);
  if (message.Msg != WM_CONTEXTMENU || control_->IsIn(csDesigning) ||
      control_->OnContextPopup == own)
    return CallPreviousWindowProc(hook, message);
  // The control decides when it wants one; its own handler comes first.
  const ObjectLink control(control_);
  formerHandler_ = std::exchange(control_->OnContextPopup, own);
  const ScopeExit restored([control, former = formerHandler_] {
    if (control) control->OnContextPopup = former;
  });
  CallPreviousWindowProc(hook, message);
}

void TdxBarPopupMenuLink::ContextPopup(TObject* sender, TPoint point, bool& handled) {
  formerHandler_(sender, point, handled);
  if (IsDying() || handled || !control_) return;
  auto* parent = Cast<TWinControl>(control_);
  if (ProcessChildren || !parent || !parent->ControlAtPos(point, true, true))
    handled = DoPopup(point);
}

bool TdxBarPopupMenuLink::AsksForPopup(TPoint& point) {
  bool allow = popupMenu_;
  OnAction(this, point.X, point.Y, point != TPoint{-1, -1}, allow);
  return allow;
}

bool TdxBarPopupMenuLink::DoPopup(TPoint point) {
  const Alive alive(this);
  const bool allow = AsksForPopup(point);
  if (!alive || !allow || !popupMenu_ || !control_) return allow;
  const TPoint place =
      point == TPoint{-1, -1} ? KeyMenuPlace(control_) : control_->ClientToScreen(point);
  popupMenu_->Popup(place.X, place.Y);
  return true;
}

bool TdxBarPopupMenuLink::HandleShortCut(TShortCut shortCut) {
  const Alive alive(this);
  TPoint none{-1, -1};
  return AsksForPopup(none) && alive && popupMenu_ &&
         popupMenu_->ItemLinks()->HandleShortCut(shortCut);
}

// --- All of a manager ---

TPersistent* TdxBarPopupMenuLinks::GetOwner() {
  return manager_;
}

void TdxBarPopupMenuLinks::ComponentRemoved(const TComponent* component) {
  for (int i = 0; i < Count(); ++i) Item(i)->ComponentRemoved(component);
}

bool TdxBarPopupMenuLinks::HandleShortCut(TControl* focused, TShortCut shortCut) {
  const Alive alive(this);
  const auto asks = [&](auto test) {
    for (TdxBarPopupMenuLink* link : Living(this))
      if (test(link) && link->HandleShortCut(shortCut)) return true;
    return false;
  };
  if (!focused) return false;
  if (asks([&](const auto* link) { return link->Control() == focused; })) return true;
  if (!alive) return true;
  if (asks([&](const auto* link) {
        auto* outer = Cast<TWinControl>(link->Control());
        return link->ProcessChildren && outer && outer != focused &&
               ControlContains(outer, focused);
      }))
    return true;
  if (!alive) return true;
  TWinControl* above = manager_->OwnerControl()->Parent();
  TdxBarManager* parent = above ? FindBarManagerForComponent(above) : nullptr;
  return parent && parent != manager_ &&
         parent->PopupMenuLinks()->HandleShortCut(focused, shortCut);
}
