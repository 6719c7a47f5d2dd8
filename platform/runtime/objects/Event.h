#pragma once

#include "TObject.h"

// An event: an object and the function to call on it. A plain value: compared on both, copied,
// saved and put back, and bound by name when a form is read. Calling an unassigned one does
// nothing.
template <class Signature>
class Event;

namespace object_detail {

template <class T>
struct MethodTraits;
template <class C, class R, class... A>
struct MethodTraits<R (C::*)(A...)> {
  using Class = C;
};

// One address per event signature.
template <class Signature>
inline constexpr char kSignature = 0;

}  // namespace object_detail

// An event of any signature, as stored forms bind it.
struct MethodValue {
  TObject* object = nullptr;
  void (*function)() = nullptr;
  const char* signature = nullptr;
  bool operator==(const MethodValue&) const = default;
};

template <class... Args>
class Event<void(Args...)> {
 public:
  using Function = void (*)(TObject*, Args...);

  constexpr Event() = default;
  constexpr Event(std::nullptr_t) {}
  Event(TObject* object, Function function) : object_(object), function_(function) {}

  // TNotifyEvent::Of<&TForm1::Button1Click>(form)
  template <auto Method, class T>
  static Event Of(T* object) {
    using C = typename object_detail::MethodTraits<decltype(Method)>::Class;
    return Event(static_cast<C*>(object), &Call<C, Method>);
  }
  template <class C, auto Method>
  static void Call(TObject* object, Args... args) {
    (static_cast<C*>(object)->*Method)(static_cast<Args>(args)...);
  }

  explicit operator bool() const { return function_ != nullptr; }
  bool operator==(const Event&) const = default;
  bool SameFunction(const Event& other) const { return function_ == other.function_; }
  TObject* Object() const { return object_; }

  void operator()(Args... args) const {
    // The handler may change or free the owner of this event.
    const Event event = *this;
    if (!event.function_) return;
    const MessageScope memory;
    event.function_(event.object_, static_cast<Args>(args)...);
  }

  static constexpr const char* Signature() { return &object_detail::kSignature<void(Args...)>; }
  MethodValue ToMethodValue() const {
    return {object_, reinterpret_cast<void (*)()>(function_), Signature()};
  }
  static Event FromMethodValue(const MethodValue& value) {
    return Event(value.object, reinterpret_cast<Function>(value.function));
  }

 private:
  TObject* object_ = nullptr;
  Function function_ = nullptr;
};

using TNotifyEvent = Event<void(TObject* Sender)>;
