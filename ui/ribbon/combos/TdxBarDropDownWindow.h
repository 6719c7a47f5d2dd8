#pragma once

#include "DropDownFrame.h"
#include "TCustomControl.h"

class TCustomdxBarCombo;

// The window that drops down from a combo, around the control in which people choose. With a grip
// they can make it larger.
class TdxBarDropDownWindow : public TCustomControl {
  CLASS(TdxBarDropDownWindow, TCustomControl)
 public:
  using TCustomControl::Create;
  virtual void Create(TCustomdxBarCombo* combo);
  void SetContent(TWinControl* value);
  void SetContentSize(TSize value);
  // Before it opens, for the control that it belongs to now.
  void Prepare(bool isResizable);
  TNotifyEvent OnUserResize;

 protected:
  void FreeParts() override;
  void CreateParams(TCreateParams& params) override;
  void Dispatch(TMessage& message) override;
  void Resize() override;

 private:
  void CloseClicked(TObject* sender);

  TCustomdxBarCombo* combo_ = nullptr;
  DropDownFrame* frame_ = nullptr;
  TWinControl* content_ = nullptr;
  bool isPassing_ = false;
};
