#pragma once

#include "Dates.h"
#include "TcxControl.h"

// A clock face that shows the time it is given.
class TcxClock : public TcxControl {
  PUBLISHED_CLASS(TcxClock, TcxControl)
 public:
  void Create(TComponent* owner) override;

  TTime Time() const { return time_; }
  void SetTime(TTime value);                                 // of a date-time, its time
  TColor MinuteDotColor() const { return minuteDotColor_; }  // kept for stored forms
  void SetMinuteDotColor(TColor value);

 protected:
  void Paint() override;
  bool NeedsScrollBars() override { return false; }
  bool HandlesEraseBackground() override { return true; }
  void EraseBackground(HDC) override {}  // the face covers it
  bool CanFocusOnClick() override { return false; }
  void LookAndFeelChanged(TcxLookAndFeel*, TcxLookAndFeelValues) override { Invalidate(); }

 private:
  TTime time_ = 0;
  TColor minuteDotColor_ = clWindow;
};

// What a calendar or a clock of this colour stands on: the look may have one of its own for
// windows.
TColor CalendarFaceColor(TColor color, TcxPainterClass painter);
