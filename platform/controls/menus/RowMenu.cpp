#include "RowMenu.h"

#include "TCustomForm.h"
#include "TPopupMenu.h"

bool OpenRowMenu(TWinControl* control, TPopupMenu* menu, const TRect& row) {
  TRect seen;
  if (!menu || !menu->AutoPopup() || !IntersectRect(seen, row, control->ClientRect())) return false;
  if (TCustomForm* form = GetParentForm(control)) form->Perform(CM_CANCELMODE);
  const TPoint place = control->ClientToScreen({seen.Left, seen.Bottom});
  menu->SetPopupComponent(control);
  menu->Popup(place.X, place.Y);
  return true;
}
