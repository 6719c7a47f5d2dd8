#include "TControl.h"

#include "Surely.h"
#include "TControlActionLink.h"
#include "TDragManager.h"
#include "TFont.h"
#include "TPopupMenu.h"
#include "TScreen.h"
#include "TWinControl.h"

std::span<const Published> TControl::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Left).NoDefault(),
      PROPERTY(Top).NoDefault(),
      PROPERTY(Width).NoDefault(),
      PROPERTY(Height).NoDefault(),
      PROPERTY(Cursor).Default(crDefault).Names(kCursorNames),
      PROPERTY(Hint),
      PROPERTY(HelpContext).Default(0),
  };
  return items;
}

void TControl::Create(TComponent* owner) {
  windowProc_ = TWndMethod::Of<&TControl::WndProc>(this);
  controlStyle_ = {csCaptureMouse, csClickEvents, csSetCaption, csDoubleClicks};
  font_ = New<TFont>();
  font_->OnChange = TNotifyEvent::Of<&TControl::FontChanged>(this);
  Inherited::Create(owner);
}

void TControl::Destroy() {
  // What handlers of others raise meanwhile is shown: the control goes all the same.
  Surely([this] { EndDrag(false); });
  if (GetCaptureControl() == this) SetCaptureControl(nullptr);
  Surely([this] { SetParent(nullptr); });
  if (parent_) Surely([this] { TControl::SetParent(nullptr); });
  if (hostDockSite_) Surely([this] { LeaveDockSite(); });
  Free(actionLink_);
  Free(constraints_);
  Free(font_);
}

void TControl::ReadState(TReader* reader) {
  Inherited::ReadState(reader);
  TakeParentValues();
}

void TControl::TakeParentValues() {
  Perform(CM_PARENTCOLORCHANGED);
  Perform(CM_PARENTFONTCHANGED);
  Perform(CM_PARENTSHOWHINTCHANGED);
  Perform(CM_PARENTBIDIMODECHANGED);
}

void TControl::Loaded() {
  Inherited::Loaded();
  if (actionLink_) ActionChange(actionLink_->Action(), true);
  // Nobody was asked yet which size it takes.
  if (parent_) SetBounds(left_, top_, width_, height_);
}

void TControl::SetName(const std::string& value) {
  const bool follows = controlStyle_.Has(csSetCaption) && !IsIn(csLoading) && Text() == Name();
  Inherited::SetName(value);
  if (follows) SetText(value);
}

void TControl::AssignTo(TPersistent* target) {
  auto* action = Cast<TCustomAction>(target);
  if (!action) return Inherited::AssignTo(target);
  action->SetEnabled(Enabled());
  action->SetHint(Hint());
  action->SetCaption(Caption());
  action->SetVisible(Visible());
  action->OnExecute = OnClick;
}

// --- Parent ---

void TControl::SetParent(TWinControl* value) {
  if (parent_ == value || (value && IsDying())) return;
  RefuseRing(value);
  // Who loses the focus by it may free or move it, or free the new parent.
  const MessageScope scope;
  while (parent_) parent_->RemoveControl(this);
  if (hostDockSite_ && !hostDockSite_->ContainsControl(value)) LeaveDockSite();
  // A form that was shown alone has a window of the desktop.
  if (auto* window = Cast<TWinControl>(this); window && value) window->DestroyHandle();
  if (value && !value->IsDying() && !IsDying() && !parent_) {
    RefuseRing(value);
    value->InsertControl(this);
  }
}

void TControl::RefuseRing(const TControl* parent) const {
  for (; parent; parent = parent->parent_)
    if (parent == this) throw EInvalidOperation("A control cannot have itself as its parent");
}

TComponent* TControl::GetParentComponent() {
  return parent_;
}

void TControl::SetParentComponent(TComponent* value) {
  if (auto* parent = Cast<TWinControl>(value)) SetParent(parent);
}

// --- Mouse, menu, action ---

bool TControl::MouseCapture() const {
  return GetCaptureControl() == this;
}

void TControl::SetMouseCapture(bool value) {
  if (MouseCapture() != value) SetCaptureControl(value ? this : nullptr);
}

TPopupMenu* TControl::PopupMenu() const {
  return popupMenu_.Get().Get();
}

void TControl::SetPopupMenu(TPopupMenu* value) {
  if (value != PopupMenu()) popupMenu_.Make() = value;
}

TBasicAction* TControl::Action() const {
  return actionLink_ ? actionLink_->Action() : nullptr;
}

void TControl::SetAction(TBasicAction* value) {
  if (value == Action()) return;
  if (!value) {
    Free(actionLink_);
    return;
  }
  if (!actionLink_) actionLink_ = GetActionLinkClass().New(this);
  actionLink_->SetAction(value);
  actionLink_->OnChange = TNotifyEvent::Of<&TControl::ActionChanged>(this);
  ActionChange(value, value->IsIn(csLoading));
}

ClassRef<TControlActionLink> TControl::GetActionLinkClass() {
  return TControlActionLink::Class();
}

void TControl::InitiateAction() {
  if (actionLink_) actionLink_->Update();
}

void TControl::ActionChanged(TObject* sender) {
  if (sender == Action()) ActionChange(sender, false);
}

void TControl::ActionChange(TObject* sender, bool checkDefaults) {
  auto* action = Cast<TCustomAction>(sender);
  if (!action) return;
  const MessageScope memory;  // one of these changes may end both
  if (!checkDefaults || !OnClick) OnClick = actionLink_->TakeOnExecute();
  if (!checkDefaults || Caption().empty() || Caption() == Name()) SetCaption(action->Caption());
  if (!checkDefaults || Enabled()) SetEnabled(action->Enabled());
  if (!checkDefaults || Hint().empty()) SetHint(action->Hint());
  if (!checkDefaults || HelpContext() == 0) SetHelpContext(action->HelpContext());
  if (!checkDefaults || Visible()) SetVisible(action->Visible());
}

void TControl::Click() {
  // The action goes first, unless somebody has put another handler in its place.
  if (actionLink_ && actionLink_->RunsAction(OnClick))
    actionLink_->Execute(this);
  else
    OnClick(this);
}

void TControl::DblClick() {
  OnDblClick(this);
}

// --- Dragging ---

bool TControl::Dragging() const {
  return TDragManager::Drags(this);
}
void TControl::BeginDrag(bool immediate, int threshold) {
  TDragManager::Begin(this, immediate, threshold);
}
void TControl::EndDrag(bool drop) {
  if (Dragging()) TDragManager::End(drop);
}
void TControl::BeginAutoDrag() {
  BeginDrag(false, -1);
}

void TControl::DragOver(TObject* source, int x, int y, TDragState state, bool& accept) {
  accept = static_cast<bool>(OnDragOver);
  if (accept) OnDragOver(this, source, x, y, state, accept);
}
