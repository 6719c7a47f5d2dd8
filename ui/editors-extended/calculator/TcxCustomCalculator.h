#pragma once

#include "EditTypes.h"
#include "PainterTypes.h"
#include "PocketCalculator.h"
#include "TcxControl.h"

using TcxCalcButtonClickEvent = Event<void(TObject* sender, TcxCalcButton& button)>;

// The buttons of a pocket calculator. Who hosts it gives it a display.
class TcxCustomCalculator : public TcxControl {
  PUBLISHED_CLASS(TcxCustomCalculator, TcxControl)
 public:
  void Create(TComponent* owner) override;

  // As if the button had been pressed.
  virtual void ButtonClick(TcxCalcButton button);
  void Copy();
  void Paste();
  double Value() { return static_cast<double>(calculator_.ValueOf(GetDisplayText())); }
  void SetValue(double value);
  void ClearAll();  // the memory, too
  bool HasPending() const { return calculator_.HasPending(); }

  bool AutoFontSize() const { return autoFontSize_; }  // else the buttons follow the font
  void SetAutoFontSize(bool value);
  int Precision() const { return calculator_.Precision; }
  void SetPrecision(int value) { calculator_.Precision = value; }
  bool BeepOnError = true;
  bool ShowFocusRect = true;

  TNotifyEvent OnDisplayChange;
  TcxCalcButtonClickEvent OnButtonClick;
  TNotifyEvent OnResult;
  TcxEditClosePopupEvent OnHidePopup;

  // --- The buttons ---
  TRect GetButtonRect(TcxCalcButton button) const;
  TcxCalcButton GetButtonAt(TPoint point) const;
  bool IsButtonEnabled(TcxCalcButton button) const;

  TcxPainterClass GetPainter() override;

 protected:
  virtual std::string GetDisplayText() { return {}; }
  // False when it may not change.
  virtual bool SetDisplayText(const std::string& text) { return true; }
  virtual void HidePopup(TcxEditCloseUpReason reason) { OnHidePopup(this, reason); }
  // The size follows from the height of the buttons.
  void UpdateSize();
  void ReleaseKey();

  void Paint() override;
  void Resize() override;
  void FontChanged() override;
  void FocusChanged() override;
  void Dispatch(TMessage& message) override;

  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;
  void MouseMove(TShiftState shift, int x, int y) override;
  void MouseUp(TMouseButton button, TShiftState shift, int x, int y) override;
  void MouseLeave(TControl* control) override;
  void CancelMouseOperations() override;
  void KeyDown(std::uint16_t& key, TShiftState shift) override;
  void KeyPress(char& key) override;
  void KeyUp(std::uint16_t& key, TShiftState shift) override;

 private:
  template <class F>
  bool ChangeDisplay(F change);
  TcxButtonState GetButtonState(TcxCalcButton button);
  void PaintButton(TcxCalcButton button);
  void SetButton(TcxCalcButton& field, TcxCalcButton value);
  void PressByKey(TcxCalcButton button);
  int FitButtonHeight();

  PocketCalculator calculator_;
  int buttonHeight_ = 22;
  bool autoFontSize_ = true;
  bool sizing_ = false;
  TcxCalcButton hotButton_ = TcxCalcButton::None;
  TcxCalcButton pressedButton_ = TcxCalcButton::None;  // where the mouse went down
  TcxCalcButton downButton_ = TcxCalcButton::None;     // the same while the mouse is over it
  TcxCalcButton keyButton_ = TcxCalcButton::None;
  std::uint16_t heldKey_ = 0;
  bool keyRepeats_ = false;
};
