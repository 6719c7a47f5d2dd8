#pragma once

#include <cstdint>
#include <string>

enum class TcxCalcButton : std::uint8_t {
  Back,
  CE,
  C,
  MC,
  MR,
  MS,
  MPlus,
  Digit0,  // the other digits follow
  Sign = Digit0 + 10,
  Separator,
  Divide,
  Multiply,
  Subtract,
  Add,
  Sqrt,
  Percent,
  Reciprocal,
  Equals,
  None
};
inline constexpr int kCalcButtonCount = static_cast<int>(TcxCalcButton::None);

// What a calculator does with its buttons. It reckons from left to right, and reads its numbers
// from the display, which is the caller's.
class PocketCalculator {
 public:
  int Precision = 15;  // digits that can be typed and are shown

  // False for an error and for a digit that has no room.
  bool Press(TcxCalcButton button, std::string& display);
  // As if it had been typed; 0 for what is no number.
  void Paste(const std::string& text, std::string& display);
  long double ValueOf(const std::string& display) const;
  bool Show(long double value, std::string& display);

  bool HasMemory() const { return memory_ != 0; }
  bool HasPending() const;  // an operation, which waits for its right number

 private:
  enum class State : std::uint8_t {
    Ready,     // for a new number
    Entering,  // digits go behind what is there
    Reckoned,  // a number for the pending operation; digits begin another one
    Error
  };

  void BeginNumber(std::string& display);
  bool AddDigit(char digit, std::string& display);
  void TakeBack(std::string& display);
  bool ChangeSign(std::string& display);
  bool Operate(TcxCalcButton button, std::string& display);
  long double Pending(long double right) const;
  bool Fail(std::string& display);

  long double memory_ = 0;
  long double left_ = 0;  // of the operation that waits for its right number
  TcxCalcButton operation_ = TcxCalcButton::Equals;
  State state_ = State::Ready;
};
