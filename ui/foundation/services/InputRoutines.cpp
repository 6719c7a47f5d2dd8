#include "InputRoutines.h"

#include "FormatSettings.h"
#include "Input.h"
#include "Messages.h"

bool IsNumberChar(char c, TcxNumberKind kind) {
  if ((c >= '0' && c <= '9') || c == '+' || c == '-') return true;
  if (kind == nkInteger) return false;
  return c == FormatSettings().DecimalSeparator || (kind == nkExponent && (c == 'e' || c == 'E'));
}

bool IsCtrlKeyDown() {
  return GetAsyncKeyState(VK_CONTROL) < 0;
}

TShiftState GetCurrentShiftState() {
  TShiftState shift;
  constexpr struct {
    TShiftKey flag;
    int key;
  } keys[] = {{ssShift, VK_SHIFT},  {ssAlt, VK_MENU},      {ssCtrl, VK_CONTROL},
              {ssLeft, VK_LBUTTON}, {ssRight, VK_RBUTTON}, {ssMiddle, VK_MBUTTON}};
  for (const auto& [flag, key] : keys) shift.Put(flag, GetKeyState(key) < 0);
  return shift;
}

bool IsShiftStateEmpty(TShiftState shift) {
  return (shift * TShiftState{ssShift, ssAlt, ssCtrl, ssLeft, ssRight, ssMiddle, ssDouble})
      .IsEmpty();
}

bool IsLeftButtonOnly(TShiftState shift, bool allowDouble) {
  if (allowDouble) shift.Exclude(ssDouble);
  return shift.Has(ssLeft) && IsShiftStateEmpty(shift - TShiftState{ssLeft});
}

int ShiftStateToKeyFlags(TShiftState shift) {
  return (shift.Has(ssShift) ? MK_SHIFT : 0) | (shift.Has(ssCtrl) ? MK_CONTROL : 0) |
         (shift.Has(ssLeft) ? MK_LBUTTON : 0) | (shift.Has(ssRight) ? MK_RBUTTON : 0) |
         (shift.Has(ssMiddle) ? MK_MBUTTON : 0);
}
