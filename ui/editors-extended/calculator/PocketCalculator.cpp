#include "PocketCalculator.h"

#include <cmath>

#include "ExtendedEditorStrings.h"
#include "FormatSettings.h"
#include "NumberTyping.h"
#include "Numbers.h"
#include "Text.h"

using enum TcxCalcButton;

namespace {

// 1000000.1 - 1000000 is 0.1: digits that neither number can have are left out.
long double Sum(long double a, long double b) {
  const long double sum = a + b;
  if (sum == 0) return sum;
  const long double larger = std::max(std::abs(a), std::abs(b));
  const long double unit = std::pow(10.0L, std::floor(std::log10(larger)) - 17);
  return std::nearbyint(sum / unit) * unit;
}

}  // namespace

bool PocketCalculator::Press(TcxCalcButton button, std::string& display) {
  if (state_ == State::Error && button != CE && button != C) return Fail(display);
  if (button >= Digit0 && button < Sign)
    return AddDigit(static_cast<char>('0' + static_cast<int>(button) - static_cast<int>(Digit0)),
                    display);
  const long double value = ValueOf(display);
  switch (button) {
    case Back:
      TakeBack(display);
      return true;
    case CE:
    case C:
      state_ = State::Ready;
      operation_ = Equals;
      return Show(0, display);
    case MC:
      memory_ = 0;
      return true;
    case MR:
      state_ = State::Entering;
      return Show(memory_, display);
    case MS:
    case MPlus:
      if (!HasPending()) state_ = State::Ready;
      memory_ = button == MS ? value : memory_ + value;
      return true;
    case Sign:
      return ChangeSign(display);
    case Separator:
      BeginNumber(display);
      if (display.find(FormatSettings().DecimalSeparator) == std::string::npos)
        display += FormatSettings().DecimalSeparator;
      return true;
    case Sqrt:
    case Reciprocal:
      state_ = HasPending() ? State::Reckoned : State::Ready;
      return Show(button == Sqrt ? std::sqrt(value) : 1 / value, display);
    default:
      return Operate(button, display);
  }
}

// --- Typing ---

// Digits behind an exponent would only make it larger.
void PocketCalculator::BeginNumber(std::string& display) {
  if (state_ == State::Entering && display.find_first_of("eE") == std::string::npos) return;
  state_ = State::Entering;
  display = "0";
}

bool PocketCalculator::AddDigit(char digit, std::string& display) {
  BeginNumber(display);
  if (display == "0" || display == "-0") display.pop_back();
  const std::size_t room =
      static_cast<std::size_t>(std::max(Precision, 2)) + (display.find('-') + 1);
  if (display.size() >= room) return false;
  display += digit;
  return true;
}

void PocketCalculator::TakeBack(std::string& display) {
  BeginNumber(display);
  display.resize(std::max<std::size_t>(display.size(), 1) - 1);
  if (display.empty() || display == "-") display = "0";
}

// What is being typed stays as it is: "1.0" goes on as "-1.05".
bool PocketCalculator::ChangeSign(std::string& display) {
  if (state_ != State::Entering) {
    if (HasPending()) state_ = State::Reckoned;
    return Show(-ValueOf(display), display);
  }
  if (display.starts_with('-'))
    display.erase(0, 1);
  else if (display != "0")
    display.insert(0, 1, '-');
  return true;
}

void PocketCalculator::Paste(const std::string& text, std::string& display) {
  state_ = State::Entering;
  Show(TextToNumber(text).value_or(0), display);
}

// --- Reckoning ---

bool PocketCalculator::HasPending() const {
  return operation_ >= Divide && operation_ <= Add;
}

bool PocketCalculator::Operate(TcxCalcButton button, std::string& display) {
  if (state_ != State::Ready) {
    state_ = State::Ready;
    long double right = ValueOf(display);
    if (button == Percent && HasPending())
      right *= (operation_ == Divide || operation_ == Multiply ? 1 : left_) / 100;
    if (HasPending()) Show(Pending(right), display);
  }
  operation_ = button;
  left_ = ValueOf(display);
  return state_ != State::Error;
}

long double PocketCalculator::Pending(long double right) const {
  switch (operation_) {
    case Divide:
      return left_ / right;
    case Multiply:
      return left_ * right;
    case Subtract:
      return Sum(left_, -right);
    default:
      return Sum(left_, right);
  }
}

long double PocketCalculator::ValueOf(const std::string& display) const {
  return state_ == State::Error ? 0 : TextToNumber(display).value_or(0);
}

bool PocketCalculator::Show(long double value, std::string& display) {
  const auto shown = static_cast<double>(value);
  if (!std::isfinite(shown)) return Fail(display);
  display = shown == 0 ? "0" : FloatToStr(shown, std::max(Precision, 2));
  return true;
}

bool PocketCalculator::Fail(std::string& display) {
  state_ = State::Error;
  display = ResourceStringText(scxSCalcError);
  return false;
}
