#pragma once

#include "TBitmap.h"

// A kind of picture that is kept as a bitmap inside.
class TBitmapGraphic : public TGraphic {
  CLASS(TBitmapGraphic, TGraphic)
 public:
  void Create() override;
  void Assign(TPersistent* source) override;  // also bitmaps; nil empties

  int GetWidth() override { return bitmap_->Width(); }
  int GetHeight() override { return bitmap_->Height(); }
  void SetWidth(int value) override { bitmap_->SetWidth(value); }
  void SetHeight(int value) override { bitmap_->SetHeight(value); }
  void Draw(TCanvas* canvas, const TRect& rect) override;

 protected:
  void Destroy() override;
  void AssignTo(TPersistent* target) override;
  TBitmap* Bitmap() const { return bitmap_; }

 private:
  void BitmapChanged(TObject*) { Changed(this); }
  TBitmap* bitmap_ = nullptr;
};
