#include "TdxBarItemActionLink.h"

#include "TdxBarButton.h"

void TdxBarItemActionLink::AssignClient(TObject* client) {
  client_ = As<TdxBarItem>(client);
}

bool TdxBarItemActionLink::IsCaptionLinked() {
  return Inherited::IsCaptionLinked() && client_->Caption() == Custom()->Caption();
}
bool TdxBarItemActionLink::IsCheckedLinked() {
  const auto* button = Cast<TdxBarButton>(client_);
  return button && Inherited::IsCheckedLinked() && button->Down() == Custom()->Checked();
}
bool TdxBarItemActionLink::IsEnabledLinked() {
  return Inherited::IsEnabledLinked() && client_->Enabled() == Custom()->Enabled();
}
bool TdxBarItemActionLink::IsHelpContextLinked() {
  return Inherited::IsHelpContextLinked() && client_->HelpContext() == Custom()->HelpContext();
}
bool TdxBarItemActionLink::IsHintLinked() {
  return Inherited::IsHintLinked() &&
         (client_->Hint() == Custom()->Hint() || client_->IsHintFromCaption());
}
bool TdxBarItemActionLink::IsImageIndexLinked() {
  return Inherited::IsImageIndexLinked() &&
         client_->GetDisplayImageIndex() == Custom()->ImageIndex();
}
bool TdxBarItemActionLink::IsShortCutLinked() {
  return Inherited::IsShortCutLinked() && client_->ShortCut() == Custom()->ShortCut();
}
bool TdxBarItemActionLink::IsVisibleLinked() {
  return Inherited::IsVisibleLinked() &&
         client_->Visible() == VisibleToBarVisible(Custom()->Visible());
}
bool TdxBarItemActionLink::IsOnExecuteLinked() {
  return Inherited::IsOnExecuteLinked() && client_->OnClick.SameFunction(Custom()->OnExecute);
}

void TdxBarItemActionLink::SetCaption(const std::string& value) {
  if (IsCaptionLinked()) client_->SetCaption(value);
}
void TdxBarItemActionLink::SetChecked(bool value) {
  if (IsCheckedLinked()) static_cast<TdxBarButton*>(client_)->SetDown(value);
}
void TdxBarItemActionLink::SetEnabled(bool value) {
  if (IsEnabledLinked()) client_->SetEnabled(value);
}
void TdxBarItemActionLink::SetHelpContext(int value) {
  if (IsHelpContextLinked()) client_->SetHelpContext(value);
}
void TdxBarItemActionLink::SetHint(const std::string& value) {
  if (IsHintLinked()) client_->SetHint(value);
}
void TdxBarItemActionLink::SetImageIndex(int value) {
  if (IsImageIndexLinked()) client_->SetDisplayImageIndex(value);
}
void TdxBarItemActionLink::SetShortCut(TShortCut value) {
  if (IsShortCutLinked()) client_->SetShortCut(value);
}
void TdxBarItemActionLink::SetVisible(bool value) {
  if (IsVisibleLinked()) client_->SetVisible(VisibleToBarVisible(value));
}
void TdxBarItemActionLink::SetOnExecute(TNotifyEvent value) {
  // The same function of another form is the item's own.
  if (RunsAction(client_->OnClick)) client_->OnClick = value;
}
