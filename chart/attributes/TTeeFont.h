#pragma once

#include "TChartPen.h"
#include "TFont.h"
#include "TTeeGradient.h"
#include "TTeeShadow.h"

NAMED_ENUM(TFontQuality, fqBest, fqNormal, fqDefault, fqClearType)

// A font of a chart's element, with effects.
class TTeeFont : public TFont {
  PUBLISHED_CLASS(TTeeFont, TFont)
 public:
  void Create() override { Create(TNotifyEvent()); }
  virtual void Create(TNotifyEvent onChange) { OnChange = onChange; }
  void Assign(TPersistent* source) override;

  TTeeShadow* Shadow() { return shadow_.Get(OnPartChange()); }
  void SetShadow(TTeeShadow* value) { SetPart(shadow_, value); }
  TTeeEmboss* Emboss() { return emboss_.Get(OnPartChange()); }
  void SetEmboss(TTeeEmboss* value) { SetPart(emboss_, value); }
  TTeeGradient* Gradient() { return gradient_.Get(OnPartChange()); }
  void SetGradient(TTeeGradient* value) { SetPart(gradient_, value); }
  TChartHiddenPen* OutLine() { return outLine_.Get(OnPartChange()); }
  void SetOutLine(TChartHiddenPen* value) { SetPart(outLine_, value); }
  TFontQuality Quality() const { return quality_; }
  void SetQuality(TFontQuality value);

  // Nil unless they are to be drawn.
  TTeeShadow* VisibleShadow() const { return IfSeen(shadow_); }
  TTeeShadow* VisibleEmboss() const { return IfSeen(emboss_); }
  TTeeGradient* VisibleGradient() const;
  TChartPen* VisibleOutLine() const;
  bool HasEffects() const;

  // The value, and what it is stored against.
  void InitColor(TColor value);
  void InitStyle(TFontStyles value);

 protected:
  void Destroy() override;

 private:
  template <class Part, class T>
  void SetPart(Part& part, T* value) {
    if (part.Assign(value, OnPartChange())) Changed();
  }
  void PartChanged(TObject*) { Changed(); }
  TNotifyEvent OnPartChange() { return TNotifyEvent::Of<&TTeeFont::PartChanged>(this); }
  bool IsColorStored() const { return Color() != defaultColor_; }
  bool IsStyleStored() const { return Style() != defaultStyle_; }
  bool IsNameStored() const;
  bool HasShadow() const { return static_cast<bool>(shadow_); }
  bool HasEmboss() const { return static_cast<bool>(emboss_); }
  bool HasGradient() const { return static_cast<bool>(gradient_); }
  bool HasOutLine() const { return static_cast<bool>(outLine_); }

  OnDemand<TTeeShadow> shadow_;
  OnDemand<TTeeEmboss> emboss_;
  OnDemand<TTeeGradient> gradient_;
  OnDemand<TChartHiddenPen> outLine_;
  TFontQuality quality_ = fqDefault;
  TColor defaultColor_ = clWindowText;
  TFontStyles defaultStyle_;
};
