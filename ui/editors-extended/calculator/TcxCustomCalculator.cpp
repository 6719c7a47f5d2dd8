#include "TcxCustomCalculator.h"

#include "Clipboard.h"
#include "FormatSettings.h"
#include "Guards.h"
#include "Input.h"
#include "MessageLoop.h"
#include "Numbers.h"
#include "Published.h"
#include "Store.h"
#include "TcxStandardLookAndFeelPainter.h"

std::span<const Published> TcxCustomCalculator::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(TabStop).Default(true)};
  return items;
}

void TcxCustomCalculator::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetControlStyle(ControlStyle() + TControlStyle{csCaptureMouse, csOpaque} -
                  TControlStyle{csDoubleClicks});
  SetColor(clBtnFace);
  SetTabStop(true);
  SetKeys({wkAllKeys, wkArrows, wkChars, wkTab});
  SetBounds(0, 0, 198, 131);
}

TcxPainterClass TcxCustomCalculator::GetPainter() {
  return TcxStandardLookAndFeelPainter::Class();
}

// --- Reckoning ---

// What the display may not take over has not been.
template <class F>
bool TcxCustomCalculator::ChangeDisplay(F change) {
  const Alive alive(this);
  const PocketCalculator before = calculator_;
  const std::string shown = GetDisplayText();
  std::string text = shown;
  const bool accepted = change(text);
  InvalidateControlRect(GetButtonRect(TcxCalcButton::MC));
  InvalidateControlRect(GetButtonRect(TcxCalcButton::MR));
  if (text != shown) {
    if (!SetDisplayText(text)) {
      if (alive) calculator_ = before;
      return false;
    }
    if (alive) OnDisplayChange(this);
  }
  if (alive && !accepted && BeepOnError) Beep();
  return static_cast<bool>(alive);
}

void TcxCustomCalculator::ButtonClick(TcxCalcButton button) {
  const Alive alive(this);
  OnButtonClick(this, button);
  if (!alive || button == TcxCalcButton::None) return;
  const bool isResult = button == TcxCalcButton::Equals || button == TcxCalcButton::Percent;
  if (ChangeDisplay([&](std::string& text) { return calculator_.Press(button, text); }) && isResult)
    OnResult(this);
}

void TcxCustomCalculator::SetValue(double value) {
  const MessageScope scope;
  ChangeDisplay([&](std::string& text) { return calculator_.Show(value, text); });
}

void TcxCustomCalculator::ClearAll() {
  const int precision = calculator_.Precision;
  calculator_ = {};
  calculator_.Precision = precision;
  Invalidate();
}

void TcxCustomCalculator::Copy() {
  SetClipboardText(GetDisplayText());
}

void TcxCustomCalculator::Paste() {
  if (!ClipboardHasText()) return;
  const MessageScope scope;
  ChangeDisplay([&](std::string& text) {
    calculator_.Paste(GetClipboardLine(), text);
    return true;
  });
}

// --- Layout ---

namespace {

int ScaleTo(int buttonHeight, int size) {
  return MulDiv(buttonHeight, size, 22);
}

struct Place {
  int row;     // 0 is the top row
  int column;  // of the keypad; -1 for the memory
};

constexpr Place kPlaces[kCalcButtonCount] = {
    {0, 0},  {0, 1},  {0, 2},            // Back, CE, C
    {1, -1}, {2, -1}, {3, -1}, {4, -1},  // memory
    {4, 0},                              // 0
    {3, 0},  {3, 1},  {3, 2},            // 1 to 3
    {2, 0},  {2, 1},  {2, 2},            // 4 to 6
    {1, 0},  {1, 1},  {1, 2},            // 7 to 9
    {4, 1},  {4, 2},                     // sign and separator
    {1, 3},  {2, 3},  {3, 3},  {4, 3},   // operations
    {1, 4},  {2, 4},  {3, 4},  {4, 4}};  // sqrt, percent, reciprocal, equals

}  // namespace

TRect TcxCustomCalculator::GetButtonRect(TcxCalcButton button) const {
  const int height = buttonHeight_;
  const int width = ScaleTo(height, 28);
  const int space = ScaleTo(height, 3);
  const auto [row, column] = kPlaces[static_cast<int>(button)];
  const int top = row * (height + space) + space;
  const int keypad = 3 * space + width + 4;
  if (row > 0) {
    const int left = column < 0 ? space : keypad + column * (width + space);
    return {left, top, left + width, top + height};
  }
  const int large = MulDiv(width, 17, 10);
  const int right = keypad + 5 * width + 4 * space - (2 - column) * (large + space);
  return {right - large, top, right, top + height};
}

TcxCalcButton TcxCustomCalculator::GetButtonAt(TPoint point) const {
  int i = 0;
  while (i < kCalcButtonCount && !PtInRect(GetButtonRect(static_cast<TcxCalcButton>(i)), point))
    ++i;
  return static_cast<TcxCalcButton>(i);
}

bool TcxCustomCalculator::IsButtonEnabled(TcxCalcButton button) const {
  const bool needsMemory = button == TcxCalcButton::MC || button == TcxCalcButton::MR;
  return !needsMemory || calculator_.HasMemory();
}

// The one whose calculator comes nearest to the room that there is.
int TcxCustomCalculator::FitButtonHeight() {
  if (!autoFontSize_) return 2 * GetActiveCanvas()->FontLineHeight(Font());
  const int room = std::min(ClientHeight(), MulDiv(ClientWidth(), 131, 198));
  const auto miss = [room](int height) {
    return std::abs(5 * height + 6 * ScaleTo(height, 3) - room);
  };
  int height = 22;
  while (miss(height + 1) < miss(height)) ++height;
  return height;
}

void TcxCustomCalculator::UpdateSize() {
  if (sizing_) return;
  const ScopedValue sizing(sizing_, true);
  buttonHeight_ = FitButtonHeight();
  const int space = ScaleTo(buttonHeight_, 3);
  SetClientSize(6 * ScaleTo(buttonHeight_, 28) + 8 * space + 4, 5 * buttonHeight_ + 6 * space);
  Invalidate();
}

void TcxCustomCalculator::SetAutoFontSize(bool value) {
  if (Store(autoFontSize_, value)) UpdateSize();
}

void TcxCustomCalculator::Resize() {
  Inherited::Resize();
  if (!IsDying()) UpdateSize();
}

void TcxCustomCalculator::FontChanged() {
  Inherited::FontChanged();
  UpdateSize();
}

// --- Painting ---

TcxButtonState TcxCustomCalculator::GetButtonState(TcxCalcButton button) {
  if (!Enabled() || !IsButtonEnabled(button)) return cxbsDisabled;
  if (button == downButton_ || button == keyButton_) return cxbsPressed;
  if (button == hotButton_ && button != pressedButton_) return cxbsHot;
  return button == TcxCalcButton::Equals && IsFocused() ? cxbsDefault : cxbsNormal;
}

void TcxCustomCalculator::PaintButton(TcxCalcButton button) {
  static constexpr const char* captions[kCalcButtonCount] = {
      "Back", "CE", "C", "MC",  "MR", "MS", "M+", "0", "1", "2",    "3", "4",   "5", "6",
      "7",    "8",  "9", "+/-", "",   "/",  "*",  "-", "+", "sqrt", "%", "1/x", "="};
  const TRect rect = GetButtonRect(button);
  if (!Canvas()->IsRectVisible(rect)) return;
  const int index = static_cast<int>(button);
  const char separator = FormatSettings().DecimalSeparator;
  const TcxPainterClass painter = GetPainter();
  const TcxButtonState state = GetButtonState(button);
  painter->PaintButton(
      Canvas(), rect,
      {.text =
           button == TcxCalcButton::Separator ? std::string_view(&separator, 1) : captions[index],
       .state = state,
       .textColor = state == cxbsDisabled ? clDefault : painter->PageColorByIndex(index)});
  if (button == TcxCalcButton::Equals && ShowFocusRect && IsFocused())
    painter->PaintButtonFocus(Canvas(), rect, state);
}

void TcxCustomCalculator::Paint() {
  Inherited::Paint();
  GetPainter()->FillWindowFace(Canvas(), ClientRect());
  Canvas()->SetCanvasFont(Font());
  if (autoFontSize_) {
    const int size = ScaleTo(buttonHeight_, 8);
    Canvas()->CanvasFont()->SetSize(size);
    Canvas()->CanvasFont()->SetStyle(size > 9 ? TFontStyles{fsBold} : TFontStyles());
  }
  for (int i = 0; i < kCalcButtonCount; ++i) PaintButton(static_cast<TcxCalcButton>(i));
}

void TcxCustomCalculator::SetButton(TcxCalcButton& field, TcxCalcButton value) {
  const TcxCalcButton former = std::exchange(field, value);
  if (former == value) return;
  for (const TcxCalcButton changed : {former, value})
    if (changed != TcxCalcButton::None) InvalidateControlRect(GetButtonRect(changed));
}

void TcxCustomCalculator::ReleaseKey() {
  heldKey_ = 0;
  keyRepeats_ = false;
  SetButton(keyButton_, TcxCalcButton::None);
}

void TcxCustomCalculator::FocusChanged() {
  ReleaseKey();
  InvalidateControlRect(GetButtonRect(TcxCalcButton::Equals));
  Inherited::FocusChanged();
}

void TcxCustomCalculator::Dispatch(TMessage& message) {
  Inherited::Dispatch(message);
  if (message.Msg == CM_ENABLEDCHANGED) Invalidate();
}

// --- Mouse ---

void TcxCustomCalculator::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  Inherited::MouseDown(button, shift, x, y);
  if (IsDying() || button != mbLeft) return;
  const TcxCalcButton pressed = GetButtonAt({x, y});
  if (pressed == TcxCalcButton::None || !IsButtonEnabled(pressed)) return;
  SetButton(pressedButton_, pressed);
  SetButton(downButton_, pressed);
}

void TcxCustomCalculator::MouseMove(TShiftState shift, int x, int y) {
  Inherited::MouseMove(shift, x, y);
  const TcxCalcButton under = GetButtonAt({x, y});
  if (pressedButton_ != TcxCalcButton::None)
    SetButton(downButton_, under == pressedButton_ ? under : TcxCalcButton::None);
  else if (GetPainter()->IsButtonHotTracked())
    SetButton(hotButton_, under);
}

void TcxCustomCalculator::MouseUp(TMouseButton button, TShiftState shift, int x, int y) {
  const TcxCalcButton clicked = button == mbLeft ? downButton_ : TcxCalcButton::None;
  Inherited::MouseUp(button, shift, x, y);
  if (IsDying() || button != mbLeft) return;
  CancelMouseOperations();
  if (clicked != TcxCalcButton::None) ButtonClick(clicked);
}

void TcxCustomCalculator::CancelMouseOperations() {
  SetButton(pressedButton_, TcxCalcButton::None);
  SetButton(downButton_, TcxCalcButton::None);
  Inherited::CancelMouseOperations();
}

void TcxCustomCalculator::MouseLeave(TControl* control) {
  SetButton(hotButton_, TcxCalcButton::None);
  Inherited::MouseLeave(control);
}

// --- Keyboard ---

namespace {

TcxCalcButton ButtonOfChar(char key) {
  using enum TcxCalcButton;
  if (key >= '0' && key <= '9')
    return static_cast<TcxCalcButton>(static_cast<int>(Digit0) + key - '0');
  switch (key) {
    case '\b':
      return Back;
    case '.':
    case ',':
      return Separator;
    case '/':
      return Divide;
    case '*':
      return Multiply;
    case '-':
      return Subtract;
    case '+':
      return Add;
    case '@':
      return Sqrt;
    case '%':
      return Percent;
    case '=':
      return Equals;
    default:
      return None;
  }
}

TcxCalcButton ButtonOfKey(std::uint16_t key, bool hasCtrl) {
  using enum TcxCalcButton;
  switch (key) {
    case VK_RETURN:
      return Equals;
    case VK_ESCAPE:
      return C;
    case VK_DELETE:
      return CE;
    case VK_F9:
      return Sign;
    case 'C':
      return hasCtrl ? None : C;
    case 'R':
      return hasCtrl ? MR : Reciprocal;
    case 'L':
      return hasCtrl ? MC : None;
    case 'M':
      return hasCtrl ? MS : None;
    case 'P':
      return hasCtrl ? MPlus : None;
    default:
      return None;
  }
}

}  // namespace

// Only "Back" repeats while its key is held. A text from an input method comes without a key.
void TcxCustomCalculator::PressByKey(TcxCalcButton button) {
  if (button == TcxCalcButton::None || !IsButtonEnabled(button)) return;
  SetButton(keyButton_, heldKey_ ? button : TcxCalcButton::None);
  if (!keyRepeats_ || button == TcxCalcButton::Back) ButtonClick(button);
}

void TcxCustomCalculator::KeyDown(std::uint16_t& key, TShiftState shift) {
  keyRepeats_ = key && std::exchange(heldKey_, key) == key;
  Inherited::KeyDown(key, shift);
  if (!IsDying() && !shift.Has(ssAlt)) PressByKey(ButtonOfKey(key, shift.Has(ssCtrl)));
}

void TcxCustomCalculator::KeyPress(char& key) {
  constexpr char kCopy = 3, kPaste = 22;
  Inherited::KeyPress(key);
  if (IsDying()) return;
  if (key == kCopy) return Copy();
  if (key == kPaste) return Paste();
  PressByKey(ButtonOfChar(key));
}

void TcxCustomCalculator::KeyUp(std::uint16_t& key, TShiftState shift) {
  ReleaseKey();
  Inherited::KeyUp(key, shift);
}
