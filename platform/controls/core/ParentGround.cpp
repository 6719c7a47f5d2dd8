#include "ParentGround.h"

#include "Exception.h"
#include "TWinControl.h"
#include "Theme.h"

void PaintParentGround(TWinControl* control, HDC dc, const TRect& rect) {
  DrawThemeParentBackground(control->Handle(), dc, rect);
  if (control->IsDying()) Abort();
}
