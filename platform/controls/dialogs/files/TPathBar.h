#pragma once

#include <vector>

#include "TCustomControl.h"
#include "TFileName.h"

class TEdit;

// The way to a folder: each part of it is a button, and the rest of the bar lets one type.
class TPathBar : public TCustomControl {
  CLASS(TPathBar, TCustomControl)
 public:
  void Create(TComponent* owner) override;

  const TFileName& Folder() const { return folder_; }
  void SetFolder(const TFileName& value);
  void StartTyping();
  bool IsTyping();
  TEdit* Edit() const { return edit_; }
  // What has been typed or clicked; the one who hears of it shows the folder.
  const TFileName& Wanted() const { return wanted_; }
  TNotifyEvent OnGo;

 protected:
  void Dispatch(TMessage& message) override;
  void Paint() override;
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;
  void MouseMove(TShiftState shift, int x, int y) override;

 private:
  struct Part {
    std::u16string caption;
    TFileName folder;
    TRect rect;
  };
  void LayOut();
  int PartAt(TPoint point) const;
  void SetHot(int value);
  void KeyInEdit(TObject* sender, std::uint16_t& key, TShiftState shift);
  void EditLeft(TObject* sender);
  void Go(const TFileName& folder);

  TFileName folder_;
  TFileName wanted_;
  std::vector<Part> parts_;
  TEdit* edit_ = nullptr;
  int hot_ = -1;
};
