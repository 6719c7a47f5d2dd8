#pragma once

#include "Event.h"
#include "Listeners.h"

using TcxEventHandler = Event<void(TObject* Sender, const void* Args)>;

// One event with many handlers, called in the order in which they came.
class TcxEventHandlerCollection : public TObject {
  CLASS(TcxEventHandlerCollection, TObject)
 public:
  void AddHandler(TcxEventHandler handler) { handlers_.Add(handler); }
  void RemoveHandler(TcxEventHandler handler) { handlers_.Remove(handler); }
  void InvokeAll(TObject* sender, const void* args);
  int Count() const { return handlers_.Count(); }

 private:
  Listeners<TcxEventHandler> handlers_;
};
