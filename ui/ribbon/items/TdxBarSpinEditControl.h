#pragma once

#include "TdxBarEditControl.h"

class TcxTimer;
class TdxBarSpinEdit;

// A button that is held goes on stepping.
class TdxBarSpinEditControl : public TdxBarEditControl {
  CLASS(TdxBarSpinEditControl, TdxBarEditControl)
 public:
  void CalcDrawParams(bool full = true) override;
  void CalcParts() override;
  int GetPartCount() override { return Inherited::GetPartCount() + 2; }
  void SetWindowText(const std::string& value) override;
  void KeyDown(std::uint16_t& key, TShiftState shift) override;
  void KeyUp(std::uint16_t& key, TShiftState shift) override;

 protected:
  void Destroy() override;
  ClassRef<TdxBarItemControlDrawParams> DrawParamsClass() override {
    return TdxBarSpinEditControlDrawParams::Class();
  }
  void CalcDrawingParts(TRect& frame) override;
  void DrawEdit() override;
  void FocusLost(HWND next) override { Release(); }
  void InPlaceWindowProc(TMessage& message) override;

 private:
  TdxBarSpinEdit* SpinEdit() const;
  TdxBarSpinEditControlDrawParams& SpinParams() const {
    return static_cast<TdxBarSpinEditControlDrawParams&>(DrawParams());
  }
  // The part of a button, or kNoHotPart.
  void SetActiveButton(int part);
  void Step(int part);
  void Press();
  void Release();
  void Repeat(TObject* sender);

  TcxTimer* timer_ = nullptr;
  int activeButton_ = kNoHotPart;
  int pressedButton_ = kNoHotPart;
  bool isStepping_ = false;
};
