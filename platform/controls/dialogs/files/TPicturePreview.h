#pragma once

#include "TCustomControl.h"
#include "TFileName.h"

class TBitmap;
class TTimer;

// Shows the picture in a file, a moment after it was chosen.
class TPicturePreview : public TCustomControl {
  CLASS(TPicturePreview, TCustomControl)
 public:
  void Create(TComponent* owner) override;
  void Show(const TFileName& file);  // an empty name shows nothing

 protected:
  void FreeParts() override;
  void Dispatch(TMessage& message) override;
  void Paint() override;

 private:
  void Load(TObject* sender);
  // As large as there is room for, never larger than it is.
  TRect PictureRect();

  TFileName file_;
  TBitmap* picture_ = nullptr;
  TTimer* delay_ = nullptr;
  std::string notice_;
};
