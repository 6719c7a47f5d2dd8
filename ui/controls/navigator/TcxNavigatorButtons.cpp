#include "TcxNavigatorButtons.h"

#include "Guards.h"
#include "MessageBox.h"
#include "NavigatorStrings.h"
#include "Published.h"
#include "Store.h"
#include "TChangeLink.h"
#include "TWinControl.h"

void TcxCustomNavigatorButtons::Create(IcxNavigatorOwner* owner) {
  owner_ = owner;
  imagesLink_ = New<TChangeLink>();
  imagesLink_->OnChange = imagesLink_->OnGone =
      TNotifyEvent::Of<&TcxCustomNavigatorButtons::ImagesChanged>(this);
  for (std::size_t i = 0; i < buttons_.size(); ++i)
    buttons_[i] = New<TcxNavigatorButton>(this, static_cast<TcxNavigatorButtonIndex>(i));
}

void TcxCustomNavigatorButtons::Destroy() {
  Free(imagesLink_);
  for (TcxNavigatorButton*& button : buttons_) Free(button);
}

void TcxCustomNavigatorButtons::Assign(TPersistent* source) {
  const auto* other = Cast<TcxCustomNavigatorButtons>(source);
  if (!other) return Inherited::Assign(source);
  for (std::size_t i = 0; i < buttons_.size(); ++i) buttons_[i]->Assign(other->buttons_[i]);
  SetConfirmDelete(other->confirmDelete_);
  SetImages(other->Images());
  SetOnButtonClick(other->onButtonClick_);
}

void TcxCustomNavigatorButtons::Changed(TcxNavigatorChangeKind kind, bool refresh) {
  const Alive alive(this);
  if (refresh) owner_->RefreshNavigator();
  if (alive) owner_->NotifyNavigatorChanged(kind);
}

void TcxCustomNavigatorButtons::SetImages(TCustomImageList* value) {
  if (images_ == value) return;
  if (images_) images_->UnRegisterChanges(imagesLink_);
  images_ = value;
  if (value) value->RegisterChanges(imagesLink_);
  Changed(nckLayout, true);
}

void TcxCustomNavigatorButtons::SetConfirmDelete(bool value) {
  if (Store(confirmDelete_, value)) Changed(nckProperties, false);
}

void TcxCustomNavigatorButtons::SetOnButtonClick(TcxNavigatorButtonClickEvent value) {
  onButtonClick_ = value;
  Changed(nckProperties, false);
}

bool TcxCustomNavigatorButtons::IsButtonActionEnabled(TcxNavigatorButtonIndex) {
  const TWinControl* control = owner_->GetNavigatorControl();
  return control && control->Enabled();
}

std::string TcxCustomNavigatorButtons::DefaultButtonHint(TcxNavigatorButtonIndex index) {
  static constexpr const ResString* hints[] = {NAVIGATOR_HINTS(LISTED_STRING)};
  return ResourceStringText(*hints[index]);
}

// --- Acting on a control ---

bool IcxNavigator::ConfirmDelete() {
  return MessageDlg(ResourceStringText(cxNavigator_DeleteRecordQuestion), mtConfirmation,
                    mbOKCancel, 0) == mrOk;
}

std::span<const Published> TcxNavigatorControlButtons::PublishedItems() {
#define BUTTON(Name) Property<&ThisClass::Read<nb##Name>, &ThisClass::Write<nb##Name>>(#Name)
  static constexpr Published items[] = {
      BUTTON(First),
      BUTTON(PriorPage),
      BUTTON(Prior),
      BUTTON(Next),
      BUTTON(NextPage),
      BUTTON(Last),
      BUTTON(Insert),
      BUTTON(Append),
      BUTTON(Delete),
      BUTTON(Edit),
      BUTTON(Post),
      BUTTON(Cancel),
      BUTTON(Refresh),
      BUTTON(SaveBookmark),
      BUTTON(GotoBookmark),
      BUTTON(Filter),
      PROPERTY(ConfirmDelete)
          .NoDefault()
          .Stored<&TcxNavigatorControlButtons::IsConfirmDeleteStored>(),
      PROPERTY(Images),
      PROPERTY(OnButtonClick),
  };
#undef BUTTON
  return items;
}

IcxNavigator* TcxNavigatorControlButtons::Target() const {
  IcxNavigator* target = nullptr;
  OnGetNavigatorTarget(target);
  return target;
}

void TcxNavigatorControlButtons::PerformButtonAction(TcxNavigatorButtonIndex index) {
  const Alive alive(this);
  Finally([&] { Act(index); },
          [&] {
            if (alive) owner_->NavigatorButtonsStateChanged();
          });
}

void TcxNavigatorControlButtons::Act(TcxNavigatorButtonIndex index) {
  if (!Target()) return;
  if (index == nbDelete && ConfirmDelete() && !Target()->ConfirmDelete()) return;
  // The data may have changed or gone while the question was open, or in a handler before.
  if (!IsDying() && IsButtonActionEnabled(index)) Target()->RunNavigatorAction(index);
}

bool TcxNavigatorControlButtons::IsButtonActionEnabled(TcxNavigatorButtonIndex index) {
  IcxNavigator* target = Target();
  if (!target || !Inherited::IsButtonActionEnabled(index)) return false;
  if (index == nbFilter) return true;
  if (!target->IsDataActive()) return false;
  switch (index) {
    case nbFirst:
    case nbPriorPage:
    case nbPrior:
      return !target->IsAtFirstRecord();
    case nbNext:
    case nbNextPage:
    case nbLast:
      return !target->IsAtLastRecord();
    case nbInsert:
      return target->CanInsertRecord();
    case nbAppend:
      return target->CanAppendRecord();
    case nbDelete:
      return target->CanDeleteRecord();
    case nbEdit:
      return target->CanEditRecord() && !target->IsRecordEditing();
    case nbPost:
    case nbCancel:
      return target->IsRecordEditing();
    case nbGotoBookmark:
      return target->HasSavedBookmark();
    default:
      return true;
  }
}

void TcxNavigatorControlButtons::ClearBookmarkIfSaved() {
  IcxNavigator* target = Target();
  if (target && target->HasSavedBookmark()) target->ClearSavedBookmark();
}
