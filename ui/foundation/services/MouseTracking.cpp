#include "MouseTracking.h"

#include <algorithm>

#include "Guards.h"
#include "MessageLoop.h"
#include "Messages.h"
#include "ObjectLink.h"
#include "SharedObject.h"
#include "TcxTimer.h"
#include "WindowRoutines.h"

namespace {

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

// While no message comes, neither the mouse nor what lies below it has moved: nobody looks, and an
// idle program sleeps.
class TMouseTracker : public TObject {
  CLASS(TMouseTracker, TObject)
 public:
  void Create() override {
    constexpr int kDelay = 10;  // milliseconds
    timer_ = NewWaitingTimer(TNotifyEvent::Of<&TMouseTracker::Look>(this), kDelay);
  }

  bool Has(IcxMouseTrackingCaller* caller) const { return Find(caller) != tracked_.end(); }
  void Add(const Tracked& tracked) {
    tracked_.push_back(tracked);
    if (!messages_)
      messages_ =
          SetWindowsHookEx(WH_CALLWNDPROC, HookProcedure::Of<&TMouseTracker::LookSoon>(this));
    timer_->SetEnabled(true);
  }
  void Remove(IcxMouseTrackingCaller* caller) {
    if (const auto found = Find(caller); found != tracked_.end()) tracked_.erase(found);
    if (tracked_.empty()) Rest();
  }

 protected:
  void Destroy() override {
    Rest();
    Free(timer_);
  }

 private:
  std::vector<Tracked>::const_iterator Find(IcxMouseTrackingCaller* caller) const {
    return std::ranges::find_if(tracked_,
                                [&](const Tracked& tracked) { return tracked.caller == caller; });
  }

  void LookSoon(HookCall& call) {
    // A question changes nothing, and the application asks it after each look.
    if (call.Message != WM_NCHITTEST) timer_->SetEnabled(true);
  }
  void Rest() {
    timer_->SetEnabled(false);
    UnhookWindowsHookEx(std::exchange(messages_, {}));
  }

  void Look(TObject*) {
    timer_->SetEnabled(false);
    const TPoint mouse = GetMouseCursorPosition();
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
  HHOOK messages_;
  std::vector<Tracked> tracked_;
};

SharedObject<TMouseTracker> tracker;

}  // namespace

void StartMouseTracking(TWinControl* control, const TRect& bounds, IcxMouseTrackingCaller* caller) {
  if (IsMouseTracked(caller) || !tracker.Get()) return;
  TRect screen = bounds;
  if (control) {
    const TPoint origin = control->ClientOrigin();
    OffsetRect(screen, origin);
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
