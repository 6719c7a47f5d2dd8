#include "TcxCustomEdit.h"

#include "EditorStrings.h"
#include "Input.h"
#include "Published.h"
#include "Store.h"
#include "TApplication.h"
#include "TReader.h"
#include "TcxEditButtons.h"

// Life of an editor, and the settings that it follows.

std::span<const Published> TcxCustomEdit::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(RepositoryItem),
      MEMBER(OnFocusChanged),
      MEMBER(PropertiesEvents),
  };
  return items;
}

void TcxCustomEdit::CreateWithInplace(TComponent* owner, bool isInplace) {
  inplace_ = isInplace;
  Create(owner);
}

void TcxCustomEdit::Create(TComponent* owner) {
  Inherited::Create(owner);
  Initialize();
}

void TcxCustomEdit::Initialize() {
  properties_ = GetPropertiesClass().New(&TcxCustomEditProperties::CreateOwned, this);
  SetControlStyle(ControlStyle() + TControlStyle{csCaptureMouse, csSetCaption});
  CreateInnerEdit();
  dataBinding_ = GetDataBindingClass().New(this);
  autoSize_ = !inplace_;
  FollowOwnProperties(true);
  if (inplace_)
    SetKeys(GetInnerEditClass() ? TcxWantedKeys{wkAllKeys, wkArrows}
                                : TcxWantedKeys{wkAllKeys, wkArrows, wkTab});
  else
    properties_->SetDefaultValuesProvider(dataBinding_->GetProviderInterface());
  doubleClickTimer_ = NewWaitingTimer(TNotifyEvent::Of<&TcxCustomEdit::DoubleClickTimePassed>(this),
                                      GetDoubleClickTime());
  ViewInfo()->Edit = this;
  parentPending_ = true;
}

void TcxCustomEdit::Destroy() {
  Free(doubleClickTimer_);
  if (repositoryItem_) repositoryItem_->RemoveListener(this);
  repositoryItem_ = nullptr;
  innerEdit_ = nullptr;
  if (properties_) {
    FollowOwnProperties(false);
    if (!inplace_) properties_->SetDefaultValuesProvider(nullptr);
  }
}

void TcxCustomEdit::FreeParts() {
  // Messages that came while the window went still found the settings.
  Free(dataBinding_);
  Free(properties_);
}

void TcxCustomEdit::CreateInnerEdit() {
  const ClassRef<TWinControl> innerClass = GetInnerEditClass();
  if (!innerClass) return;
  TWinControl* inner = innerClass.New(this);
  innerEdit_ = Supports<IcxCustomInnerEdit>(inner);
  InitializeInnerEdit();
  inner->SetParent(this);
  SetInnerControl(inner);
}

void TcxCustomEdit::InitializeInnerEdit() {
  if (ActiveProperties()->UsesContentChangeEvents())
    innerEdit_->SetOnChange(TNotifyEvent::Of<&TcxCustomEdit::InnerEditChanged>(this));
  innerEdit_->GetControl()->SetParentShowHint(false);
}

bool TcxCustomEdit::InnerEditLost() const {
  return !innerEdit_ || !InnerControl();
}

void TcxCustomEdit::SetParent(TWinControl* value) {
  const Alive alive(this);
  Inherited::SetParent(value);
  if (!alive || !value || !std::exchange(parentPending_, false)) return;
  LockingChangeEvents(
      [&] {
        dataBinding_->RefreshUnboundDisplay();
        ApplyProperties();
        if (alive) dataBinding_->RefreshDisplay();
      },
      false);
}

void TcxCustomEdit::SetName(const std::string& value) {
  Inherited::SetName(value);
  if (!IsDying()) dataBinding_->RefreshUnboundDisplay();
}

void TcxCustomEdit::ReadState(TReader* reader) {
  FollowOwnProperties(false);
  Inherited::ReadState(reader);
}

void TcxCustomEdit::Loaded() {
  const Alive alive(this);
  loaded_ = true;
  Inherited::Loaded();
  if (!alive) return;
  const ScopedCount assigning(valueAssigning_);
  LockingChangeEvents(
      [&] {
        dataBinding_->RefreshUnboundDisplay();
        RefreshAtCursor();
        FollowOwnProperties(!repositoryItem_);
        ApplyProperties();
        if (alive) ContainerStyleChanged(Style());
      },
      false);
}

bool TcxCustomEdit::ExecuteAction(TBasicAction* action) {
  return Inherited::ExecuteAction(action) || dataBinding_->HandleExecuteAction(action);
}

bool TcxCustomEdit::UpdateAction(TBasicAction* action) {
  return Inherited::UpdateAction(action) || dataBinding_->HandleUpdateAction(action);
}

// --- Settings ---

TcxCustomEditProperties* TcxCustomEdit::ActiveProperties() const {
  if (!repositoryItem_) return properties_;
  TcxCustomEditProperties* shared = repositoryItem_->Properties();
  if (dataBinding_) shared->SetDefaultValuesProvider(dataBinding_->GetProviderInterface());
  return shared;
}

void TcxCustomEdit::FollowOwnProperties(bool follow) {
  properties_->OnPropertiesChanged =
      follow ? TNotifyEvent::Of<&TcxCustomEdit::OwnPropertiesChanged>(this) : TNotifyEvent();
}

void TcxCustomEdit::ApplyProperties() {
  const MessageScope memory;
  // What is typed still means what it did.
  if (ModifiedAfterEnter() && ActiveProperties()->ReadOnly()) EndLastEntry();
  if (!IsDying()) ActivePropertiesChanged(ActiveProperties());
}

void TcxCustomEdit::ActivePropertiesChanged(TObject*) {
  // It may be refused now.
  if (state_.entry == Entry::Taken) state_.entry = Entry::Typed;
  UpdateInnerEditReadOnly();
  TcxCustomEditProperties* properties = ActiveProperties();
  if (properties->Transparent()) SetTransparent(true);
  CalculateAnchors();
  RefreshAtCursor();
  // A picture of a button may have changed in its place.
  if (!IsDying() && properties->Buttons()->Count() > 0) Invalidate();
}

// Nobody can go on with it, nor put it right. Who made it read-only goes on, as when he disables it.
void TcxCustomEdit::EndLastEntry() {
  const Alive alive(this);
  try {
    Finally([this] { inplace_ ? PostEditValue(true) : FinishEntry(false); },
            [&] {
              if (!alive || !ModifiedAfterEnter()) return;
              EndEditing();
              RefreshDisplayValue();
            });
  } catch (...) {
    Application()->HandleException(alive ? this : nullptr);
  }
}

bool TcxCustomEdit::GetEffectiveReadOnly() {
  return ActiveProperties()->ReadOnly() || dataBinding_->IsDataReadOnly();
}

void TcxCustomEdit::UpdateInnerEditReadOnly() {
  if (!InnerEditLost()) innerEdit_->SetReadOnly(GetEffectiveReadOnly());
}

bool TcxCustomEdit::IsRepositoryItemAcceptable(TcxEditRepositoryItem* item) {
  return !item || item->Properties()->ClassType().InheritsFrom(GetPropertiesClass());
}

void TcxCustomEdit::SetRepositoryItem(TcxEditRepositoryItem* value) {
  if (repositoryItem_ == value) return;
  if (!IsRepositoryItemAcceptable(value))
    throw EcxEditError(ResourceStringText(cxSEditInvalidRepositoryItem));
  const Alive alive(this);
  BeforeRepositoryItemChange();
  if (!alive) return;
  if (repositoryItem_) repositoryItem_->RemoveListener(this);
  repositoryItem_ = value;
  if (value) {
    value->AddListener(this);
    properties_->SetDefaultValuesProvider(nullptr);
    if (!alive) return;
  }
  const bool isLive = !IsIn(csLoading) && !IsDestroying();
  if (value || isLive) FollowOwnProperties(!value);
  if (!value) properties_->SetDefaultValuesProvider(dataBinding_->GetProviderInterface());
  if (alive && isLive) ApplyProperties();
  if (alive) AfterRepositoryItemChange();
}

void TcxCustomEdit::ItemRemoved(TcxEditRepositoryItem*) {
  SetRepositoryItem(nullptr);
}

void TcxCustomEdit::PropertiesChanged(TcxEditRepositoryItem*) {
  if (!IsIn(csLoading) && !IsDestroying()) ApplyProperties();
}

void TcxCustomEdit::SetTransparent(bool value) {
  if (!Store(transparent_, value)) return;
  RefreshAtCursor();
  Invalidate();
}
