#pragma once

#include "TAction.h"

class TdxBarItem;

// Lets an item follow its action. What the item has changed for itself no longer follows.
class TdxBarItemActionLink : public TActionLink {
  CLASS(TdxBarItemActionLink, TActionLink)
 public:
  bool IsCaptionLinked() override;
  bool IsCheckedLinked() override;
  bool IsEnabledLinked() override;
  bool IsHelpContextLinked() override;
  bool IsHintLinked() override;
  bool IsImageIndexLinked() override;
  bool IsShortCutLinked() override;
  bool IsVisibleLinked() override;
  bool IsOnExecuteLinked() override;
  void SetCaption(const std::string& value) override;
  void SetChecked(bool value) override;
  void SetEnabled(bool value) override;
  void SetHelpContext(int value) override;
  void SetHint(const std::string& value) override;
  void SetImageIndex(int value) override;
  void SetShortCut(TShortCut value) override;
  void SetVisible(bool value) override;
  void SetOnExecute(TNotifyEvent value) override;

 protected:
  void AssignClient(TObject* client) override;

 private:
  TCustomAction* Custom() const { return static_cast<TCustomAction*>(Action()); }
  TdxBarItem* client_ = nullptr;
};
