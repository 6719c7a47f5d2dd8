#pragma once

#include "ControlTypes.h"
#include "Listeners.h"

class TCustomTeePanel;

// What a panel tells its listeners.
struct TTeeEvent {
  virtual ~TTeeEvent() = default;
  TCustomTeePanel* Sender = nullptr;
};

enum class TeeMouseKind : std::uint8_t { Down, Up, Move };

// A listener that uses it up sets the panel's MouseHandled; nobody else hears of it then.
struct TTeeMouseEvent : TTeeEvent {
  TTeeMouseEvent(TeeMouseKind kind, TMouseButton button, TShiftState shift, int x, int y)
      : Kind(kind), Button(button), Shift(shift), X(x), Y(y) {}
  TeeMouseKind Kind;
  TMouseButton Button;
  TShiftState Shift;
  int X;
  int Y;
};
struct TMouseLeaveEvent : TTeeEvent {};
// View3D has another value.
struct TTeeView3DEvent : TTeeEvent {};

class ITeeEventListener {
 public:
  virtual void TeeEvent(TTeeEvent& event) = 0;

 protected:
  ~ITeeEventListener() = default;
};

using TTeeEventListeners = Listeners<ITeeEventListener*>;
