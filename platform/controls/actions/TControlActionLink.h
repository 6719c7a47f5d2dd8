#pragma once

#include "TAction.h"
#include "TControl.h"

// Lets a control follow its action. What the control has changed for itself no longer follows.
class TControlActionLink : public TActionLink {
  CLASS(TControlActionLink, TActionLink)
 public:
  bool IsCaptionLinked() override;
  bool IsEnabledLinked() override;
  bool IsHelpContextLinked() override;
  bool IsHintLinked() override;
  bool IsVisibleLinked() override;
  bool IsOnExecuteLinked() override;
  void SetCaption(const std::string& value) override { client_->SetCaption(value); }
  void SetEnabled(bool value) override { client_->SetEnabled(value); }
  void SetHelpContext(int value) override { client_->SetHelpContext(value); }
  void SetHint(const std::string& value) override { client_->SetHint(value); }
  void SetVisible(bool value) override { client_->SetVisible(value); }
  void SetOnExecute(TNotifyEvent value) override {
    if (IsOnExecuteLinked()) client_->OnClick = value;
  }

 protected:
  void AssignClient(TObject* client) override;
  TControl* client_ = nullptr;
};

class TWinControlActionLink : public TControlActionLink {
  CLASS(TWinControlActionLink, TControlActionLink)
};
