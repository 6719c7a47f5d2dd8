#pragma once

#include "TBrush.h"
#include "TTeeGradient.h"
#include "TTeePicture.h"

// A brush of a chart's element: a colour, a hatch, a gradient or a picture. Where its colour is
// clDefault, the element has one to draw with.
class TChartBrush : public TBrush {
  PUBLISHED_CLASS(TChartBrush, TBrush)
 public:
  void Create() override { Create(TNotifyEvent()); }
  virtual void Create(TNotifyEvent onChange);
  void Assign(TPersistent* source) override;

  // Between the lines of a hatch.
  TColor BackColor() const { return backColor_; }
  void SetBackColor(TColor value);
  TTeeGradient* Gradient();
  void SetGradient(TTeeGradient* value);
  bool HasGradient() const { return gradient_ && gradient_.Existing()->Visible(); }
  bool IsGradientStored() const { return static_cast<bool>(gradient_); }
  // Drawn instead of all others.
  TTeePicture* Image();
  void SetImage(TTeePicture* value);
  bool HasImage() const { return image_ && image_.Existing()->HasGraphic(); }

  // A new one, before anybody sees it.
  virtual void InitGradient(TTeeGradient* gradient) {}

  // The value, and what it is stored against.
  void InitColor(TColor value);
  void InitStyle(TBrushStyle value);

 protected:
  void Destroy() override;

 private:
  void PartChanged(TObject*) { Changed(); }
  TNotifyEvent OnPartChange() { return TNotifyEvent::Of<&TChartBrush::PartChanged>(this); }
  bool IsColorStored() const { return Color() != defaultColor_; }
  bool IsStyleStored() const { return Style() != defaultStyle_; }

  OnDemand<TTeeGradient> gradient_;
  OnDemand<TTeePicture> image_;
  TColor backColor_ = clDefault;
  TColor defaultColor_ = clDefault;
  TBrushStyle defaultStyle_ = bsSolid;
};
