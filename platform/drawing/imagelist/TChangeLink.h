#pragma once

#include "Event.h"

class TCustomImageList;

// Hears of every change of the image list that it is registered with. Either side may die first.
class TChangeLink : public TObject {
  CLASS(TChangeLink, TObject)
 public:
  TNotifyEvent OnChange;  // the sender is the image list
  TNotifyEvent OnGone;    // it has been freed

  TCustomImageList* Sender() const { return sender_; }
  virtual void Change();

 protected:
  void Destroy() override;

 private:
  friend class TCustomImageList;
  TCustomImageList* sender_ = nullptr;
};
