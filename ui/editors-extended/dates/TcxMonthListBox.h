#pragma once

#include "Dates.h"
#include "TcxCustomPopupWindow.h"

class TcxCustomCalendar;
class TcxTimer;

// The months near the one that a calendar shows. Held open by the mouse button it is a strip that
// moves under the mouse; without years it lists the months of one year, to be clicked.
class TcxMonthListBox : public TcxCustomPopupWindow {
  CLASS(TcxMonthListBox, TcxCustomPopupWindow)
 public:
  void CreateForOwner(TControl* owner) override;
  bool IsClicked() const;  // not held open
  void CalculateSize() override;
  TPoint CalculatePosition() override;
  void CloseUp() override;

 protected:
  void DoShowed() override;
  void CreateParams(TCreateParams& params) override;
  bool ProcessMouseHookMessage(HWND window, std::uint32_t message, TPoint point,
                               TShiftState shift) override;
  void Paint() override;
  void MouseMove(TShiftState shift, int x, int y) override;
  void MouseUp(TMouseButton button, TShiftState shift, int x, int y) override;

 private:
  TcxCustomCalendar* Calendar() const;
  int RowHeight() const;
  // NullDate where the calendar ends.
  TDateTime MonthOfRow(int row) const;
  int RowAt(int y) const;
  void SetHotRow(int value);
  void Scroll(TObject* sender);

  TcxTimer* timer_ = nullptr;
  int rowCount_ = 7;
  int topMonth_ = 0;  // counted from the one that the calendar shows
  int hotRow_ = -1;
  int direction_ = 0;  // of scrolling
};
