#include "MouseTracking.h"

#include <algorithm>

#include "Guards.h"
#include "ObjectLink.h"
#include "SharedObject.h"
#include "TcxTimer.h"
#include "WindowRoutines.h"

namespace {

constexpr int kLook = 10;  // milliseconds
// A mouse that rests is looked for less often.
constexpr int kLookAtRest = 100;
constexpr int kLooksUntilRest = 50;

struct Tracked {
  IcxMouseTrackingCaller* caller;
  IcxMouseTrackingArea* area;  // or its own bounds
  ObjectLink<TWinControl> control;
  TRect screenBounds;

  bool IsInside(TPoint mouse) const {
    if (!area) return PtInRect(screenBounds, mouse);
    return control && control->HandleAllocated() &&
           area->ContainsPoint(control->ScreenToClient(mouse));
  }
  bool IsUsable() const {
    return control && control->HandleAllocated() && IsWindowChainEnabled(control->WindowHandle());
  }
};

class TMouseTracker : public TObject {
  CLASS(TMouseTracker, TObject)
 public:
  void Create() override {
    timer_ = New<TcxTimer>();
    timer_->SetEnabled(false);
    timer_->SetOnTimer(TNotifyEvent::Of<&TMouseTracker::Look>(this));
  }

  bool Has(IcxMouseTrackingCaller* caller) const { return Find(caller) != tracked_.end(); }
  void Add(const Tracked& tracked) {
    tracked_.push_back(tracked);
    restingLooks_ = 0;
    timer_->SetInterval(kLook);
    timer_->SetEnabled(true);
  }
  void Remove(IcxMouseTrackingCaller* caller) {
    if (const auto found = Find(caller); found != tracked_.end()) tracked_.erase(found);
    if (tracked_.empty()) timer_->SetEnabled(false);
  }

 protected:
  void Destroy() override { Free(timer_); }

 private:
  std::vector<Tracked>::const_iterator Find(IcxMouseTrackingCaller* caller) const {
    return std::find_if(tracked_.begin(), tracked_.end(),
                        [&](const Tracked& tracked) { return tracked.caller == caller; });
  }

  void Look(TObject*) {
    const TPoint mouse = GetMouseCursorPosition();
    restingLooks_ = mouse == mouse_ ? restingLooks_ + 1 : 0;
    mouse_ = mouse;
    timer_->SetInterval(restingLooks_ < kLooksUntilRest ? kLook : kLookAtRest);
    for (const Tracked& tracked : std::vector(tracked_))
      if (Has(tracked.caller) && !(tracked.IsInside(mouse) && tracked.IsUsable()))
        TellLeave(tracked, mouse);
  }

  void TellLeave(const Tracked& tracked, TPoint mouse) {
    const ObjectLink control = tracked.control;
    Finally(
        [&] {
          if (control && control->HandleAllocated() &&
              !(tracked.IsUsable() &&
                PtInRect(control->ClientRect(), control->ScreenToClient(mouse))))
            control->Perform(CM_MOUSELEAVE, 0, reinterpret_cast<LPARAM>(control.Get()));
        },
        [&] {
          // The control's handlers may have stopped or freed the caller.
          if (!Has(tracked.caller)) return;
          // It may begin anew while it is told.
          Remove(tracked.caller);
          tracked.caller->TrackedMouseLeave();
        });
  }

  TcxTimer* timer_ = nullptr;
  std::vector<Tracked> tracked_;
  TPoint mouse_;
  int restingLooks_ = 0;
};

SharedObject<TMouseTracker> tracker;

}  // namespace

void StartMouseTracking(TWinControl* control, const TRect& bounds, IcxMouseTrackingCaller* caller) {
  if (IsMouseTracked(caller) || !tracker.Get()) return;
  TRect screen = bounds;
  if (control) {
    const TPoint origin = control->ClientOrigin();
    OffsetRect(screen, origin.X, origin.Y);
  }
  tracker.Get()->Add({caller, dynamic_cast<IcxMouseTrackingArea*>(caller), control, screen});
}

void StopMouseTracking(IcxMouseTrackingCaller* caller) {
  if (IsMouseTracked(caller)) tracker.Get()->Remove(caller);
}

bool IsMouseTracked(IcxMouseTrackingCaller* caller) {
  return tracker.Get() && tracker.Get()->Has(caller);
}

void AllowMouseTracking() {
  tracker.Start();
}

void EndMouseTracking() {
  tracker.Stop();
}
