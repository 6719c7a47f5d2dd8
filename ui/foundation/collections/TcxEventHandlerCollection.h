#pragma once

#include <vector>

#include "Event.h"

using TcxEventHandler = Event<void(TObject* Sender, const void* Args)>;

// One event with many handlers, called in the order in which they came.
class TcxEventHandlerCollection : public TObject {
  CLASS(TcxEventHandlerCollection, TObject)
 public:
  void AddHandler(TcxEventHandler handler);
  void RemoveHandler(TcxEventHandler handler);
  void InvokeAll(TObject* sender, const void* args);
  int Count() const { return static_cast<int>(handlers_.size()); }

 private:
  std::vector<TcxEventHandler> handlers_;
};
