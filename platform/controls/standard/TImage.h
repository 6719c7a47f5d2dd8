#pragma once

#include "TCustomControl.h"

class TPicture;

// Shows a picture, and every change of it at once.
class TImage : public TGraphicControl {
  PUBLISHED_CLASS(TImage, TGraphicControl)
 public:
  void Create(TComponent* owner) override;

  // Of the picture, which becomes a bitmap; an empty one gets the control's size, in white. Another
  // picture has a pen, a brush and a font of its own.
  TCanvas* Canvas();
  TPicture* Picture() const { return picture_; }
  void SetPicture(TPicture* value);
  bool Stretch() const { return stretch_; }
  void SetStretch(bool value);
  bool Center() const { return center_; }
  void SetCenter(bool value);

 protected:
  void FreeParts() override;
  void Loaded() override;
  bool CanAutoSize(int& width, int& height) override;
  void Paint() override;

 private:
  TRect PictureRect();
  void PictureChanged(TObject*);

  TPicture* picture_ = nullptr;
  bool stretch_ = false;
  bool center_ = false;
};
