#include "TcxPopupEdit.h"

#include "EditorStrings.h"
#include "MessageLoop.h"
#include "Published.h"
#include "TBitmap.h"
#include "TcxFreeNotificator.h"
#include "TcxTextEditView.h"

std::span<const Published> TcxPopupEdit::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(Properties)};
  return items;
}

std::span<const Published> TcxPopupEditProperties::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(ButtonGlyph).Stored<&ThisClass::HasButtonGlyph>(),
      MEMBER(ImmediateDropDown).Default(true),
      MEMBER(ImmediatePopup).Default(true),
      PROPERTY(PopupAlignment).Default(taLeftJustify),
      MEMBER(PopupAutoSize).Default(true),
      PROPERTY(PopupClientEdge).Default(false),
      PROPERTY(PopupControl),
      PROPERTY(PopupMinHeight).Default(100),  // before the size, which they limit
      PROPERTY(PopupMinWidth).Default(100),
      PROPERTY(PopupHeight).Default(200),
      PROPERTY(PopupSizeable).Default(true),
      PROPERTY(PopupSysPanelStyle).Default(false),
      PROPERTY(PopupWidth).Default(250),
      MEMBER(OnCloseQuery),
      MEMBER(OnCloseUp),
      MEMBER(OnInitPopup),
      MEMBER(OnPopup),
  };
  return items;
}

// --- Settings ---

void TcxCustomPopupEditProperties::CreateOwned(TPersistent* owner) {
  notificator_ = New<TcxFreeNotificator>(nullptr);
  notificator_->OnComponentRemoved =
      Event<void(TComponent*)>::Of<&TcxCustomPopupEditProperties::ComponentRemoved>(this);
  Inherited::CreateOwned(owner);
  SetPopupMinHeight(100);
  SetPopupMinWidth(100);
  SetPopupHeight(200);
  SetPopupWidth(250);
  SetPopupSizeable(true);
}

void TcxPopupEditProperties::CreateOwned(TPersistent* owner) {
  Inherited::CreateOwned(owner);
  ImmediatePopup = true;
}

void TcxCustomPopupEditProperties::Destroy() {
  Free(notificator_);
}

void TcxCustomPopupEditProperties::CopyFrom(TcxCustomEditProperties* source) {
  Inherited::CopyFrom(source);
  auto* other = Cast<TcxCustomPopupEditProperties>(source);
  if (!other) return;
  SetPopupControl(other->popupControl_);
}

USES_CLASS(TcxCustomPopupEditProperties, GetContainerClass, TcxPopupEdit)
USES_CLASS(TcxCustomPopupEditProperties, GetPopupWindowClass, TcxPopupEditPopupWindow)

void TcxCustomPopupEditProperties::SetPopupControl(TControl* value) {
  if (popupControl_ == value) return;
  notificator_->UnwatchComponent(popupControl_);
  popupControl_ = value;
  notificator_->WatchComponent(value);
  Changed();
}

void TcxCustomPopupEditProperties::ComponentRemoved(TComponent* component) {
  if (component == popupControl_) SetPopupControl(nullptr);
}

// --- Borrowing the control ---

void TcxCustomPopupEdit::DoInitPopup() {
  const TControl* control = GetPopupControl();
  const TControl* above = this;
  while (above && above != control) above = above->Parent();
  if (control && (above || control == PopupWindow()))
    throw EcxEditError(ResourceStringText(cxSEditPopupCircularReferencingError));
  Inherited::DoInitPopup();
}

void TcxCustomPopupEdit::LayoutPopupWindow() {
  TControl* control = GetPopupControl();
  if (!control) return CloseUp(curNone);
  if (borrowed_.control != control) {
    RestorePopupControl();
    SavePopupControlState();
  }
  control->SetAlign(alNone);
  control->SetParent(PopupWindow());
  control->SetVisible(true);
  if (IsDying()) return;
  Inherited::LayoutPopupWindow();
  if (!IsDying() && borrowed_.control) borrowed_.control->SetAlign(alClient);
}

void TcxCustomPopupEdit::SavePopupControlState() {
  TControl* control = GetPopupControl();
  borrowed_ = {.control = control,
               .parent = control->Parent(),
               .bounds = control->BoundsRect(),
               .align = control->Align(),
               .visible = control->Visible()};
  if (auto* form = Cast<TCustomForm>(control)) {
    borrowed_.borderStyle = form->BorderStyle();
    form->SetBorderStyle(bsNone);
  }
}

// To its former parent, unless that has gone.
void TcxCustomPopupEdit::RestorePopupControl() {
  const auto lent = std::exchange(borrowed_, {});
  const ObjectLink control(lent.control);
  if (!control) return;
  control->SetVisible(false);
  if (control) control->SetParent(lent.parent.Get());
  if (!control) return;
  control->SetAlign(lent.align);
  if (auto* form = Cast<TCustomForm>(control.Get())) form->SetBorderStyle(lent.borderStyle);
  control->SetBoundsRect(lent.bounds);
  control->SetVisible(lent.visible);
}

void TcxCustomPopupEdit::DoFinalizePopup() {
  RestorePopupControl();
  Inherited::DoFinalizePopup();
}

TSize TcxCustomPopupEdit::AdjustPopupWidth() {
  const TControl* control = borrowed_.control.Get();
  return control ? TSize{control->Width(), control->Height()} : TSize();
}

void TcxCustomPopupEdit::SetPopupContentBounds(const TRect& bounds) {
  if (borrowed_.control) borrowed_.control->SetBoundsRect(bounds);
}

TWinControl* TcxCustomPopupEdit::GetPopupFocusedControl() {
  return Cast<TWinControl>(GetPopupControl());
}

void TcxCustomPopupEdit::PostClosePopup(TcxEditCloseUpReason reason) {
  if (!HasPopupWindow()) return;
  RecordCloseUpReason(reason);
  PostPopupCloseMessage(PopupWindow());
}

// --- Border ---

void TcxPopupEditPopupWindowViewInfo::DrawPopupBorder(TcxCanvas* canvas, TRect& rect) {
  // As if it had a client edge.
  const ScopedValue edge(HasClientEdge, HasClientEdge || PopupBorderStyle == epbsFrame3D);
  Inherited::DrawPopupBorder(canvas, rect);
}
