#pragma once

#include "TcxCustomCalendar.h"

class TcxCustomDateEdit;

// The calendar in a date edit's window. Its keys close the window, too.
class TcxPopupCalendar : public TcxCustomCalendar {
  CLASS(TcxPopupCalendar, TcxCustomCalendar)
 public:
  TcxCustomDateEdit* Edit = nullptr;
  TcxCalendarHidePopupEvent OnHidePopup;
  void HidePopup(TObject* sender, TcxEditCloseUpReason reason) override;
  void KeyDown(std::uint16_t& key, TShiftState shift) override;
  // A date is typed into the field.
  void KeyPress(char& key) override;

 protected:
  void Dispatch(TMessage& message) override;
  void MouseMove(TShiftState shift, int x, int y) override;
  bool CanTrackHeader() override;

 private:
  void PressEnter(std::uint16_t& key, TShiftState shift);
  void PressTab(std::uint16_t& key, TShiftState shift);
};
