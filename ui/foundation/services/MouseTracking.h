#pragma once

#include "TWinControl.h"

// Tells when the mouse has left an area, also when it goes so fast or so far that its control hears
// nothing: whatever happens in the program, the mouse is looked for.

class IcxMouseTrackingCaller {
 public:
  virtual void TrackedMouseLeave() = 0;

 protected:
  virtual ~IcxMouseTrackingCaller() = default;
};

// A caller that knows itself what is inside.
class IcxMouseTrackingArea : public virtual IcxMouseTrackingCaller {
 public:
  virtual bool ContainsPoint(TPoint client) = 0;  // of the tracked control
};

// Until the mouse has left or tracking is stopped. The bounds are in the control's client area,
// without a control on the screen. A caller that is tracked already keeps its first area; one that
// is freed has to stop before.
void StartMouseTracking(TWinControl* control, const TRect& bounds, IcxMouseTrackingCaller* caller);
void StopMouseTracking(IcxMouseTrackingCaller* caller);
bool IsMouseTracked(IcxMouseTrackingCaller* caller);

void AllowMouseTracking();
void EndMouseTracking();
