#include "TdxBarSpinEdit.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "Decimal.h"
#include "EditorStrings.h"
#include "NumberText.h"
#include "Numbers.h"
#include "Published.h"
#include "Store.h"
#include "Text.h"

std::span<const Published> TdxBarSpinEdit::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(ValueType).Default(svtInteger),
      PROPERTY(Increment).Default(1),
      PROPERTY(MaxValue).Default(0),
      PROPERTY(MinValue).Default(0),
      PROPERTY(Prefix),
      PROPERTY(PrefixPlace).Default(ppEnd),
      PROPERTY(Text),
      PROPERTY(Value).Default(0),
      MEMBER(OnButtonClick),
  };
  return items;
}

void TdxBarSpinEdit::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetText("0");
  if (auto* formats = GetFormatController()) formats->AddListener(this);
}

void TdxBarSpinEdit::Destroy() {
  if (auto* formats = GetFormatController()) formats->RemoveListener(this);
}

// --- The number and its text ---

bool TdxBarSpinEdit::Read(const std::string& text, double& value) const {
  std::string number = text;
  const std::string_view word = Trim(prefix_);
  if (const auto at = number.find(word); at != std::string::npos) number.erase(at, word.size());
  const std::optional<std::string> plain = PlainNumber(number);
  double read = 0;
  if (!plain || !TryStrToFloat(*plain, read)) return false;
  if (valueType_ == svtInteger && OfType(read) != read) return false;
  value = read;
  return true;
}

double TdxBarSpinEdit::ValueOf(const std::string& text) const {
  double value = 0;
  return Read(text, value) ? value : minValue_;
}

std::string TdxBarSpinEdit::TextOf(double value) const {
  const std::string number =
      valueType_ == svtFloat ? FloatToStr(value) : IntToStr(static_cast<int>(OfType(value)));
  return prefixPlace_ == ppStart ? prefix_ + number : number + prefix_;
}

double TdxBarSpinEdit::OfType(double value) const {
  using Limits = std::numeric_limits<int>;
  if (valueType_ == svtFloat) return WithoutNoise(value);
  return std::clamp(std::nearbyint(value), double{Limits::min()}, double{Limits::max()});
}

double TdxBarSpinEdit::Bounded(double value) const {
  value = OfType(value);
  // A 0 on the wrong side of the other bound is none.
  if (maxValue_ != 0 || minValue_ < 0) value = std::min(value, maxValue_);
  return minValue_ != 0 || maxValue_ > 0 ? std::max(value, minValue_) : value;
}

// While the item is read, a bound may still be missing.
double TdxBarSpinEdit::InRange(double value) const {
  return IsIn(csLoading) ? OfType(value) : Bounded(value);
}

void TdxBarSpinEdit::SetText(const std::string& value) {
  NoteSet();
  // What says how it is to be read may still come.
  if (IsIn(csLoading)) return Inherited::SetText(value);
  double number = 0;
  if (Read(value, number)) Put(Bounded(number));
}

void TdxBarSpinEdit::Put(double value) {
  value_ = value;
  Inherited::SetText(TextOf(value));
}

// Read in the new way, the former text may be another number.
void TdxBarSpinEdit::FormatChanging() {
  typedValue_ = CurValue();
}
// Half of a number that is being typed stays.
void TdxBarSpinEdit::FormatChanged() {
  RewriteText(TextOf(value_), CurValue() == typedValue_ ? CurText() : TextOf(typedValue_));
}

void TdxBarSpinEdit::SetValue(double value) {
  NoteSet();
  value = InRange(value);
  if (value != Value()) Put(value);
}

void TdxBarSpinEdit::SetCurValue(double value) {
  NoteSet();
  // Who types may be on his way to a number inside the bounds, and another field that works out
  // this one answers with the fewer digits of its text.
  const auto isCurrent = [current = CurValue()](double number) {
    return std::abs(number - current) <= 1e-13 * std::abs(current);
  };
  if (!isCurrent(value) && !isCurrent(InRange(value))) SetCurText(TextOf(InRange(value)));
}

// What a form begins with is no change: nobody hears of it.
void TdxBarSpinEdit::Loaded() {
  Put(Bounded(Value()));
  Inherited::Loaded();
}

// --- Settings ---

void TdxBarSpinEdit::SetIncrement(double value) {
  value = OfType(value);
  increment_ = value > 0 ? value : 1;
}

// Half of a number that is being typed stays; it is bounded when it counts.
void TdxBarSpinEdit::SetMaxValue(double value) {
  if (Store(maxValue_, OfType(value))) SetValue(Value());
}
void TdxBarSpinEdit::SetMinValue(double value) {
  if (Store(minValue_, OfType(value))) SetValue(Value());
}

// The values stay, with another text.
template <class F>
void TdxBarSpinEdit::Rewrite(F change) {
  if (IsIn(csLoading)) return change();
  const double value = Value();
  const double current = CurValue();
  const bool isEdited = GetFocusedLink();
  change();
  const Alive alive(this);
  Put(InRange(value));
  if (alive && isEdited) SetCurText(TextOf(InRange(current)));
}

void TdxBarSpinEdit::SetPrefix(const std::string& value) {
  if (value != prefix_) Rewrite([&] { prefix_ = value; });
}
void TdxBarSpinEdit::SetPrefixPlace(TdxBarSpinEditPrefixPlace value) {
  if (value != prefixPlace_) Rewrite([&] { prefixPlace_ = value; });
}

void TdxBarSpinEdit::SetValueType(TdxBarSpinEditValueType value) {
  if (value == valueType_) return;
  Rewrite([&] {
    valueType_ = value;
    SetIncrement(increment_);
    minValue_ = OfType(minValue_);
    maxValue_ = OfType(maxValue_);
  });
}

// --- What people do ---

bool TdxBarSpinEdit::Accepts(const std::string& text) {
  double value = 0;
  return Trim(text).empty() || Read(text, value);
}

std::string TdxBarSpinEdit::RefusalText() {
  return ResourceStringText(cxSSpinEditInvalidNumericValue);
}

void TdxBarSpinEdit::ButtonClick(TdxBarSpinEditButton button) {
  const Alive alive(this);
  SetCurValue(CurValue() + (button == sbUp ? increment_ : -increment_));
  if (alive) OnButtonClick(this, button);
}
