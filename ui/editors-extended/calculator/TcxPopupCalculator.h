#pragma once

#include "TcxCustomCalculator.h"

class TcxCustomCalcEdit;

// The calculator in an editor's window: the editor's text is its display.
class TcxPopupCalculator : public TcxCustomCalculator {
  CLASS(TcxPopupCalculator, TcxCustomCalculator)
 public:
  void Create(TComponent* owner) override;  // a TcxCustomCalcEdit
  void Prepare(TFont* font);
  void Begin();

  TcxPainterClass GetPainter() override;

 protected:
  std::string GetDisplayText() override;
  bool SetDisplayText(const std::string& text) override;
  void HidePopup(TcxEditCloseUpReason reason) override;
  void Dispatch(TMessage& message) override;
  void KeyDown(std::uint16_t& key, TShiftState shift) override;
  void KeyPress(char& key) override;

 private:
  TcxCustomCalcEdit* edit_ = nullptr;
};
