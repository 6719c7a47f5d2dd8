#pragma once

#include "BitmapField.h"
#include "TColor.h"
#include "TcxCustomEditProperties.h"

// Those with LEDs show the bar in pieces.
NAMED_ENUM(TcxProgressBarBarStyle, cxbsSolid, cxbsLEDs, cxbsGradient, cxbsGradientLEDs,
           cxbsBitmap,  // filled with the foreground image
           cxbsBitmapLEDs,
           cxbsAnimation,  // of glass, with a light that runs along
           cxbsAnimationLEDs)
NAMED_ENUM(TcxProgressBarOrientation, cxorHorizontal, cxorVertical)
NAMED_ENUM(TcxProgressBarTextStyle, cxtsPercent, cxtsPosition, cxtsText)
NAMED_ENUM(TcxProgressBarBevelOuter, cxbvNone, cxbvLowered, cxbvRaised)
NAMED_ENUM(TcxProgressBarAnimationPath, cxapCycle, cxapPingPong)

constexpr bool IsAnimationStyle(TcxProgressBarBarStyle style) {
  return style == cxbsAnimation || style == cxbsAnimationLEDs;
}
constexpr bool IsBitmapStyle(TcxProgressBarBarStyle style) {
  return style == cxbsBitmap || style == cxbsBitmapLEDs;
}
constexpr bool IsLEDStyle(TcxProgressBarBarStyle style) {
  return style % 2 != 0;
}

// Under the names that a progress bar has for its bounds.
class TcxProgressBarPropertiesValues : public TcxCustomEditPropertiesValues {
  PUBLISHED_CLASS(TcxProgressBarPropertiesValues, TcxCustomEditPropertiesValues)
 public:
  bool Max() const { return MaxValue(); }
  void SetMax(bool value) { SetMaxValue(value); }
  bool Min() const { return MinValue(); }
  void SetMin(bool value) { SetMinValue(value); }
};

// Settings of a number that is shown as a bar.
class TcxCustomProgressBarProperties : public TcxCustomEditProperties {
  PUBLISHED_CLASS(TcxCustomProgressBarProperties, TcxCustomEditProperties)
 public:
  ClassRef<TcxCustomEdit> GetContainerClass() override;
  ClassRef<TcxCustomEditViewData> GetViewDataClass() override;
  ClassRef<TcxCustomEditViewInfo> GetViewInfoClass() override;
  ASSIGNED_VALUES(TcxProgressBarPropertiesValues)

  // --- Range; the overload and the peak stay within it ---
  double Max() const { return MaxValue(); }
  void SetMax(double value);
  double Min() const { return MinValue(); }
  void SetMin(double value);
  double Range() const { return Max() == Min() ? 1 : Max() - Min(); }
  virtual double ClampPosition(double position) const;
  double OverloadValue() const { return overloadValue_; }
  void SetOverloadValue(double value);
  double PeakValue() const { return peakValue_; }
  void SetPeakValue(double value) { Put(peakValue_, value); }
  // A bar has shown a higher value: that is no change of the settings.
  void RaisePeak(double value) { peakValue_ = value; }

  // --- Bar ---
  TcxProgressBarBarStyle BarStyle() const { return barStyle_; }
  void SetBarStyle(TcxProgressBarBarStyle value);
  TcxProgressBarBevelOuter BarBevelOuter() const { return barBevelOuter_; }
  void SetBarBevelOuter(TcxProgressBarBevelOuter value) { Put(barBevelOuter_, value); }
  TColor BeginColor() const { return beginColor_; }
  void SetBeginColor(TColor value) { Put(beginColor_, value); }
  TColor EndColor() const { return endColor_; }
  void SetEndColor(TColor value) { Put(endColor_, value); }
  std::uint16_t BorderWidth() const { return borderWidth_; }  // around the bar, inside the frame
  void SetBorderWidth(std::uint16_t value) { Put(borderWidth_, value); }
  TBitmap* ForegroundImage() { return foregroundImage_.Get(); }
  void SetForegroundImage(TBitmap* value) { foregroundImage_.Set(value); }
  bool HasForegroundImage() const { return !foregroundImage_.IsEmpty(); }
  bool TransparentImage() const { return transparentImage_; }
  void SetTransparentImage(bool value) { Put(transparentImage_, value); }
  TcxProgressBarOrientation Orientation() const { return orientation_; }
  void SetOrientation(TcxProgressBarOrientation value) { Put(orientation_, value); }
  bool ShowOverload() const { return showOverload_; }
  void SetShowOverload(bool value) { Put(showOverload_, value); }
  TColor OverloadBeginColor() const { return overloadBeginColor_; }
  void SetOverloadBeginColor(TColor value) { Put(overloadBeginColor_, value); }
  TColor OverloadEndColor() const { return overloadEndColor_; }
  void SetOverloadEndColor(TColor value) { Put(overloadEndColor_, value); }
  bool ShowPeak() const { return showPeak_; }
  void SetShowPeak(bool value) { Put(showPeak_, value); }
  TColor PeakColor() const { return peakColor_; }
  void SetPeakColor(TColor value) { Put(peakColor_, value); }
  int PeakSize() const { return peakSize_; }
  void SetPeakSize(int value) { Put(peakSize_, std::max(value, 1)); }

  // --- Animation ---
  TcxProgressBarAnimationPath AnimationPath() const { return animationPath_; }
  void SetAnimationPath(TcxProgressBarAnimationPath value) { Put(animationPath_, value); }
  int AnimationRestartDelay() const { return animationRestartDelay_; }  // in milliseconds
  void SetAnimationRestartDelay(int value) { Put(animationRestartDelay_, std::max(value, 0)); }
  int AnimationSpeed() const { return animationSpeed_; }  // to 20; 0: none
  void SetAnimationSpeed(int value) { Put(animationSpeed_, std::clamp(value, 0, 20)); }
  bool Marquee() const { return marquee_; }  // a block runs along, whatever the value is
  void SetMarquee(bool value);

  // --- Text ---
  bool ShowText() const { return showText_; }
  void SetShowText(bool value) { Put(showText_, value); }
  TcxProgressBarTextStyle ShowTextStyle() const { return showTextStyle_; }
  void SetShowTextStyle(TcxProgressBarTextStyle value);
  const std::string& Text() const { return text_; }
  void SetText(const std::string& value);
  TcxProgressBarOrientation TextOrientation() const { return textOrientation_; }
  void SetTextOrientation(TcxProgressBarOrientation value) { Put(textOrientation_, value); }
  bool SolidTextColor() const { return solidTextColor_; }
  void SetSolidTextColor(bool value) { Put(solidTextColor_, value); }

  // 0 for what is no number.
  double NumberOf(const Variant& editValue);
  double PositionOf(const Variant& editValue);  // within the range
  std::string GetTextOfPosition(double position) const;

  TcxEditCapabilities GetCapabilities() override { return OtherCapabilities(0x109); }
  bool CanCompareEditValues() override { return true; }
  bool UsesContentChangeEvents() override { return true; }
  Variant EditValueToDisplayValue(const Variant& editValue, bool editFocused) override;
  std::string GetDisplayText(const Variant& editValue, bool fullText, bool forDisplay) override;

 protected:
  void CopyFrom(TcxCustomEditProperties* source) override;
  double GetMaxValue() const override;
  double GetMinValue() const override;

 private:
  void ImageChanged(TObject* sender) { Changed(); }
  bool IsOverloadValueStored() { return overloadValue_ != 80; }
  bool IsPeakValueStored() { return peakValue_ != 0; }
  // A text and an animation that are read bring a style and a colour along.
  bool IsShowTextStyleStored() {
    return (showTextStyle_ != cxtsPercent || !text_.empty()) && !marquee_;
  }
  bool IsBeginColorStored();

  std::string text_;
  BitmapField foregroundImage_{TNotifyEvent::Of<&ThisClass::ImageChanged>(this)};
  double overloadValue_ = 80;
  double peakValue_ = 0;
  TColor beginColor_ = clNavy;
  TColor endColor_ = clWhite;
  TColor overloadBeginColor_ = 0x8080FF;
  TColor overloadEndColor_ = clFuchsia;
  TColor peakColor_ = clRed;
  int peakSize_ = 2;
  int animationRestartDelay_ = 0;
  int animationSpeed_ = 10;
  std::uint16_t borderWidth_ = 0;
  TcxProgressBarBarStyle barStyle_ = cxbsSolid;
  TcxProgressBarBevelOuter barBevelOuter_ = cxbvNone;
  TcxProgressBarOrientation orientation_ = cxorHorizontal;
  TcxProgressBarOrientation textOrientation_ = cxorHorizontal;
  TcxProgressBarTextStyle showTextStyle_ = cxtsPercent;
  TcxProgressBarAnimationPath animationPath_ = cxapCycle;
  bool marquee_ = false;
  bool showOverload_ = false;
  bool showPeak_ = false;
  bool showText_ = true;
  bool solidTextColor_ = false;
  bool transparentImage_ = true;
};

class TcxProgressBarProperties : public TcxCustomProgressBarProperties {
  CLASS(TcxProgressBarProperties, TcxCustomProgressBarProperties)
};
