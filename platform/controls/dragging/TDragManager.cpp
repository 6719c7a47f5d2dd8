#include "TDragManager.h"

#include <cstdlib>

#include "DragPicture.h"
#include "Guards.h"
#include "HookOrder.h"
#include "Input.h"
#include "MessageLoop.h"
#include "MousePress.h"
#include "ScreenPlace.h"
#include "ScrollBars.h"
#include "TDragDockObject.h"
#include "TScreen.h"
#include "TWinControl.h"
#include "WindowApi.h"

TControl* TDragObject::FindTarget(TPoint screen) {
  return FindDragTarget(screen, false);
}

bool TDragObject::Over(TControl* target, TPoint screen, TDragState state) {
  bool accept = false;
  const TPoint point = target->ScreenToClient(screen);
  target->DragOver(Source(), point.X, point.Y, state, accept);
  return accept;
}

void TDragObject::Drop(TControl* target, TPoint screen) {
  const TPoint point = target->ScreenToClient(screen);
  target->DragDrop(Source(), point.X, point.Y);
}

void TDragControlObject::Finished(TObject* target, int x, int y, bool accepted) {
  Finally(
      [&] {
        if (Control() && !accepted) Control()->DragCanceled();
        if (Control()) Control()->DoEndDrag(accepted ? target : nullptr, x, y);
      },
      [&] { ObjectLife::End(this); });
}

TCursor TDragControlObject::GetDragCursor(bool accepted, int, int) {
  return accepted && Control() ? Control()->DragCursor() : crNoDrop;
}

TDragImageList* TDragControlObject::GetDragImages() {
  return Control() ? Control()->GetDragImages() : nullptr;
}

namespace {

constexpr std::uintptr_t kScrollTimer = 1;
constexpr int kScrollInterval = 80;
constexpr int kScrollEdge = 14;

// Answers where in the window the lower edge of what scrolls is; 0: nothing does.
int ScrollLine(TWinControl* window, ScrollCode way) {
  const HWND handle = window->WindowHandle();
  if (!(GetWindowStyle(handle) & WS_VSCROLL))
    return static_cast<int>(window->Perform(CM_SCROLLLINE, way));
  const int edge = window->ClientHeight();
  if (way != SB_ENDSCROLL) SendMessage(handle, WM_VSCROLL, ScrollParam(way));
  return edge;
}

// Where the mouse rests near the upper or lower edge of something that scrolls.
struct ScrollPlace {
  TWinControl* window = nullptr;
  ScrollCode way = SB_ENDSCROLL;
};
ScrollPlace FindScrollPlace(TControl* control, TPoint screen) {
  for (; control; control = control->Parent()) {
    auto* const window = Cast<TWinControl>(control);
    const int edge = window ? ScrollLine(window, SB_ENDSCROLL) : 0;
    if (edge <= 0) continue;
    const int y = window->ScreenToClient(screen).Y;
    if (y < kScrollEdge) return {window, SB_LINEUP};
    if (y >= edge - kScrollEdge) return {window, SB_LINEDOWN};
  }
  return {};
}

// The running drag, from the press that may become one to the drop.
class Drag : public TObject {
  CLASS(Drag, TObject)
 public:
  ObjectLink<TControl> control;
  const TControl* dragged = nullptr;  // the same, also while it dies
  ObjectLink<TControl> target;
  ObjectLink<TDragObject> object;
  TPoint start;
  int threshold = 0;
  bool moving = false;
  bool accepted = false;
  bool hasLentMouse = false;  // to the control, for as long as it may be a click
  HWND window;
  HHOOK keys;
  HHOOK mouse;  // until it moves, the press is the control's
  DragPicture* picture = nullptr;

  void Message(TMessage& message) {
    switch (message.Msg) {
      case WM_MOUSEMOVE:
        return MoveTo(GetMessagePos());
      case WM_LBUTTONUP:
      case WM_RBUTTONUP:
        return TDragManager::End(true);
      case WM_CAPTURECHANGED:
      case WM_CANCELMODE:
        return TDragManager::End(false);
      case WM_TIMER:
        return ScrollOn();
      default:
        DefaultWindowProc(window, message);
    }
  }

  // The focused control would get them.
  void Key(HookCall& call) {
    if (!moving) return;
    if (call.WParam == VK_ESCAPE) {
      call.Result = 1;
      if (call.Removing) TDragManager::End(false);
    } else if (call.WParam == VK_CONTROL && call.Removing) {
      ShowCursor(GetMessagePos());  // copying looks different
    }
  }

  void ScrollOn() {
    const TPoint screen = GetMessagePos();
    const ScrollPlace place = FindScrollPlace(target.Get(), screen);
    if (!place.window) return void(KillTimer(window, kScrollTimer));
    ScrollLine(place.window, place.way);
    if (!IsDying()) MoveTo(screen);  // something else lies there now
  }

  // Before it moves: a click goes on as if nobody waited.
  void AwaitMove(HookCall& call) {
    if (call.Message == WM_LBUTTONUP || call.Message == WM_NCLBUTTONUP)
      return TDragManager::End(false);
    if (call.Message != WM_MOUSEMOVE && call.Message != WM_NCMOUSEMOVE) return;
    call.Result = 1;
    MoveTo(call.Point);
  }

  void TakeMouse() {
    UnhookWindowsHookEx(std::exchange(mouse, {}));
    // The control's press ends without a click.
    if (const HWND holder = GetCapture(); holder && holder != window)
      SendMessage(holder, WM_CANCELMODE);
    SetCapture(window);
  }

  void StartMoving() {
    TakeMouse();
    if (IsDying() || !control) return;
    TDragObject* made = control->DragKind() == dkDock ? StartDock() : StartDrag();
    if (IsDying() || !control) return Free(made);  // it was refused
    object = made;
    moving = true;
    if (TDragImageList* images = made->GetDragImages()) picture = New<DragPicture>(images);
  }

  TDragObject* StartDrag() {
    TDragObject* made = nullptr;
    control->DoStartDrag(made);
    return made || !control ? made : New<TDragControlObject>(control.Get());
  }

  TDragObject* StartDock() {
    TDragDockObject* made = nullptr;
    control->DoStartDock(made);
    return made || !control ? made : New<TDragDockObject>(control.Get());
  }

  void ShowCursor(TPoint screen) {
    if (object) ::SetCursor(Screen()->Cursors(object->GetDragCursor(accepted, screen.X, screen.Y)));
  }

  bool Tell(TDragState state, TPoint screen) {
    return HasScreenPlace(target.Get()) && object && object->Over(target.Get(), screen, state);
  }

  void MoveTo(TPoint screen) {
    if (!control) return TDragManager::End(false);
    if (!moving) {
      if (std::abs(screen.X - start.X) < threshold && std::abs(screen.Y - start.Y) < threshold)
        return;
      StartMoving();
    }
    if (IsDying()) return;
    if (!object || !control) return TDragManager::End(false);
    if (picture) picture->MoveTo(screen);
    TControl* now = object->FindTarget(screen);
    if (target != now) {
      Tell(dsDragLeave, screen);
      target = now;
      accepted = Tell(dsDragEnter, screen);
    } else {
      accepted = Tell(dsDragMove, screen);
    }
    if (object) object->Follow(screen);
    ShowCursor(screen);
    if (FindScrollPlace(target.Get(), screen).window)
      SetTimer(window, kScrollTimer, kScrollInterval);
  }

 protected:
  void Destroy() override {
    Free(picture);
    UnhookWindowsHookEx(mouse);
    UnhookWindowsHookEx(keys);
    if (GetCapture() == window) ReleaseCapture();
    if (hasLentMouse && control) control->SetMouseCapture(false);
    DeallocateHWnd(window);
  }
};

Drag* running = nullptr;

}  // namespace

TControl* TDragManager::Control() {
  return running ? running->control.Get() : nullptr;
}
bool TDragManager::Drags(const TControl* control) {
  return running && running->dragged == control;
}
TDragObject* TDragManager::Object() {
  return running ? running->object.Get() : nullptr;
}

TPoint TDragManager::Start() {
  return running ? running->start : GetMessagePos();
}

void TDragManager::Begin(TControl* control, bool immediate, int threshold,
                         std::optional<TPoint> start) {
  if (running || !control) return;
  Drag* drag = running = New<Drag>();
  drag->control = control;
  drag->dragged = control;
  drag->start = start.value_or(GetMessagePos());
  drag->threshold = threshold < 0 ? Mouse.DragThreshold() : threshold;
  drag->window = AllocateHWnd(TWndMethod::Of<&Drag::Message>(drag));
  drag->keys =
      SetWindowsHookEx(WH_KEYBOARD, HookRank::MouseDeed, HookProcedure::Of<&Drag::Key>(drag));
  if (!immediate) {
    drag->mouse =
        SetWindowsHookEx(WH_MOUSE, HookRank::MouseDeed, HookProcedure::Of<&Drag::AwaitMove>(drag));
    // Outside of the program's windows the mouse is heard only by who holds it.
    drag->hasLentMouse = !GetCapture();
    if (drag->hasLentMouse) control->SetMouseCapture(true);
    return;
  }
  drag->StartMoving();
  drag->MoveTo(GetMessagePos());
}

void TDragManager::End(bool drop) {
  if (!running) return;
  // From here on there is no drag: the handlers may begin a new one.
  Drag* drag = std::exchange(running, nullptr);
  const MessageScope scope;
  ObjectLife::End(drag);
  Screen()->RefreshCursor();
  if (!drag->moving || !drag->object) return;
  drop = drop && drag->control;
  const TPoint screen = GetMessagePos();
  const bool accepted = drop && drag->accepted && drag->target;
  Finally(
      [&] {
        // The last target hears that it is left before the end.
        drag->Tell(dsDragLeave, screen);
        if (!drag->object) return;
        if (accepted && HasScreenPlace(drag->target.Get()))
          drag->object->Drop(drag->target.Get(), screen);
        else if (drop && !accepted)
          drag->object->DropOutside(screen);
      },
      [&] {
        if (!drag->object) return;
        TControl* target = drag->target.Get();
        const TPoint point = HasScreenPlace(target) ? target->ScreenToClient(screen) : screen;
        drag->object->Finished(target, point.X, point.Y, accepted);
      });
}
