#pragma once

#include <cstdint>

#include "Event.h"
#include "Handle.h"
#include "Rect.h"

struct GuiWindow;
using HWND = Handle<GuiWindow>;

// What a message carries; wide enough for a pointer.
using WPARAM = std::uintptr_t;
using LPARAM = std::intptr_t;
using LRESULT = std::intptr_t;

// A message on its way. Handlers may change every field.
struct TMessage {
  std::uint32_t Msg = 0;
  WPARAM WParam = 0;
  LPARAM LParam = 0;
  LRESULT Result = 0;
};

// What a window's messages go to: a method of an object, or a plain function with nil. Compared,
// kept and put back like any event.
using WindowProcedure = Event<void(HWND Window, TMessage& Message)>;
using TWndMethod = Event<void(TMessage& Message)>;

constexpr std::uint16_t LoWord(std::uintptr_t value) {
  return static_cast<std::uint16_t>(value);
}
constexpr std::uint16_t HiWord(std::uintptr_t value) {
  return static_cast<std::uint16_t>(value >> 16);
}
constexpr std::uint32_t MakeLong(int low, int high) {
  return static_cast<std::uint16_t>(low) |
         static_cast<std::uint32_t>(static_cast<std::uint16_t>(high)) << 16;
}

// A point in an LParam: two signed 32-bit values, since a control can be higher than 16 bits tell.
constexpr LPARAM PointToParam(TPoint point) {
  return static_cast<LPARAM>(static_cast<std::uint64_t>(static_cast<std::uint32_t>(point.Y)) << 32 |
                             static_cast<std::uint32_t>(point.X));
}
constexpr TPoint ParamToPoint(LPARAM param) {
  return {static_cast<std::int32_t>(param), static_cast<std::int32_t>(param >> 32)};
}

// A window or device context in a parameter.
template <class T>
constexpr WPARAM HandleToParam(Handle<T> handle) {
  return handle.Value();
}
constexpr HWND ParamToWindow(std::intptr_t param) {
  return HWND(static_cast<std::uintptr_t>(param));
}
