#include "TcxProgressBarProperties.h"

#include <algorithm>
#include <cmath>

#include "CopyListed.h"
#include "Numbers.h"
#include "Published.h"
#include "TBitmap.h"
#include "TcxProgressBar.h"
#include "TcxProgressBarView.h"
#include "cxVariants.h"

namespace {
constexpr TColor kGreenGlass = 54056;  // of animations
}

std::span<const Published> TcxProgressBarPropertiesValues::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Max).Default(false).Stored<&ThisClass::IsMaxSetToZero>(),
      PROPERTY(Min).Default(false).Stored<&ThisClass::IsMinSetToZero>(),
  };
  return items;
}

std::span<const Published> TcxCustomProgressBarProperties::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(AnimationPath).Default(cxapCycle),
      PROPERTY(AnimationRestartDelay).Default(0),
      PROPERTY(AnimationSpeed).Default(10),
      PROPERTY(AssignedValues),
      PROPERTY(BarBevelOuter).Default(cxbvNone),
      PROPERTY(BarStyle).Default(cxbsSolid),
      PROPERTY(BeginColor).Names(kColorNames).Stored<&ThisClass::IsBeginColorStored>(),
      PROPERTY(BorderWidth).Default(0),
      PROPERTY(EndColor).Names(kColorNames).Default(clWhite),
      PROPERTY(ForegroundImage).Stored<&ThisClass::HasForegroundImage>(),
      PROPERTY(Marquee).Default(false),
      PROPERTY(Max).NoDefault().Stored<&ThisClass::IsMaxValueStored>(),
      PROPERTY(Min).NoDefault().Stored<&ThisClass::IsMinValueStored>(),
      PROPERTY(Orientation).Default(cxorHorizontal),
      PROPERTY(OverloadBeginColor).Names(kColorNames).Default(TColor{0x8080FF}),
      PROPERTY(OverloadEndColor).Names(kColorNames).Default(clFuchsia),
      PROPERTY(OverloadValue).NoDefault().Stored<&ThisClass::IsOverloadValueStored>(),
      PROPERTY(PeakColor).Names(kColorNames).Default(clRed),
      PROPERTY(PeakSize).Default(2),
      PROPERTY(PeakValue).NoDefault().Stored<&ThisClass::IsPeakValueStored>(),
      PROPERTY(ShowOverload).Default(false),
      PROPERTY(ShowPeak).Default(false),
      PROPERTY(ShowText).Default(true),
      PROPERTY(SolidTextColor).Default(false),
      PROPERTY(Text),
      PROPERTY(ShowTextStyle).NoDefault().Stored<&ThisClass::IsShowTextStyleStored>(),
      PROPERTY(TextOrientation).Default(cxorHorizontal),
      PROPERTY(Transparent).Default(false),
      PROPERTY(TransparentImage).Default(true),
  };
  return items;
}

void TcxCustomProgressBarProperties::CopyFrom(TcxCustomEditProperties* source) {
  auto* other = Cast<TcxCustomProgressBarProperties>(source);
  if (!other) return Inherited::CopyFrom(source);
  CopyListed<TcxProgressBarProperties>(this, other);
  // Their setters change each other.
  Put(overloadValue_, other->overloadValue_);
  Put(barStyle_, other->barStyle_);
  Put(beginColor_, other->beginColor_);
  Put(marquee_, other->marquee_);
  Put(text_, other->text_);
  Put(showTextStyle_, other->showTextStyle_);
  Inherited::CopyFrom(source);  // last: it knows which bounds are assigned
}

USES_CLASS(TcxCustomProgressBarProperties, GetContainerClass, TcxProgressBar)
USES_CLASS(TcxCustomProgressBarProperties, GetViewDataClass, TcxCustomProgressBarViewData)
USES_CLASS(TcxCustomProgressBarProperties, GetViewInfoClass, TcxCustomProgressBarViewInfo)

// --- Range ---

double TcxCustomProgressBarProperties::GetMaxValue() const {
  return AssignedValues()->MaxValue() ? Inherited::GetMaxValue() : 100;
}
double TcxCustomProgressBarProperties::GetMinValue() const {
  return AssignedValues()->MinValue() ? Inherited::GetMinValue() : 0;
}

void TcxCustomProgressBarProperties::SetMax(double value) {
  Updating([&] {
    SetMaxValue(value);
    if (Max() < Min()) SetMinValue(value);
    Put(overloadValue_, std::min(overloadValue_, value));
    Put(peakValue_, std::min(peakValue_, value));
  });
}

void TcxCustomProgressBarProperties::SetMin(double value) {
  Updating([&] {
    SetMinValue(value);
    if (Max() < Min()) SetMaxValue(value);
    Put(overloadValue_, std::max(overloadValue_, value));
    Put(peakValue_, std::max(peakValue_, value));
  });
}

void TcxCustomProgressBarProperties::SetOverloadValue(double value) {
  Put(overloadValue_, std::min(std::max(value, Min()), Max()));
}

double TcxCustomProgressBarProperties::ClampPosition(double position) const {
  return Max() > Min() ? std::clamp(position, Min(), Max()) : position;
}

// --- Bar ---

void TcxCustomProgressBarProperties::SetBarStyle(TcxProgressBarBarStyle value) {
  if (!Store(barStyle_, value)) return;
  if (IsAnimationStyle(value)) beginColor_ = kGreenGlass;
  Changed();
}

bool TcxCustomProgressBarProperties::IsBeginColorStored() {
  return beginColor_ != (IsAnimationStyle(barStyle_) ? kGreenGlass : clNavy);
}

// --- Text ---

void TcxCustomProgressBarProperties::SetMarquee(bool value) {
  if (!Store(marquee_, value)) return;
  if (value) showTextStyle_ = cxtsText;
  Changed();
}

void TcxCustomProgressBarProperties::SetShowTextStyle(TcxProgressBarTextStyle value) {
  if (!marquee_ || value == cxtsText) Put(showTextStyle_, value);
}

void TcxCustomProgressBarProperties::SetText(const std::string& value) {
  if (!Store(text_, value)) return;
  if (!value.empty()) showTextStyle_ = cxtsText;
  Changed();
}

std::string TcxCustomProgressBarProperties::GetTextOfPosition(double position) const {
  if (marquee_ || showTextStyle_ == cxtsText) return text_;
  if (showTextStyle_ == cxtsPosition) return FloatToStr(position);
  const double percent = std::min((position - Min()) * 100 / Range(), 100.0);
  return FloatToStr(std::nearbyint(percent)) + " %";
}

// --- Values ---

Variant TcxCustomProgressBarProperties::EditValueToDisplayValue(const Variant& editValue, bool) {
  if (editValue.IsText()) {
    double number = 0;
    return TryStrToFloat(editValue.ToText(), number) ? number : 0.0;
  }
  return VarIsNumericOrBcd(editValue) || VarIsDateOrTimeStamp(editValue) ? editValue : Variant(0.0);
}

double TcxCustomProgressBarProperties::NumberOf(const Variant& editValue) {
  const Variant shown = EditValueToDisplayValue(editValue, false);
  return VarIsDateOrTimeStamp(shown) ? shown.ToDateTime() : shown.ToDouble();
}

double TcxCustomProgressBarProperties::PositionOf(const Variant& editValue) {
  const double number = NumberOf(editValue);
  return std::isfinite(number) ? ClampPosition(number) : Min();
}

std::string TcxCustomProgressBarProperties::GetDisplayText(const Variant& editValue, bool, bool) {
  return GetTextOfPosition(PositionOf(editValue));
}
