#pragma once

#include "TAction.h"

class TWinControl;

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
  void SetCaption(const std::string& value) override;
  void SetEnabled(bool value) override;
  void SetHelpContext(int value) override;
  void SetHint(const std::string& value) override;
  void SetVisible(bool value) override;
  void SetOnExecute(TNotifyEvent value) override;

 protected:
  void AssignClient(TObject* client) override;
  TControl* client_ = nullptr;
};

class TWinControlActionLink : public TControlActionLink {
  CLASS(TWinControlActionLink, TControlActionLink)
};
