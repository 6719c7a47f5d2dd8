#include "TcxEventHandlerCollection.h"

#include <algorithm>

#include "ObjectLink.h"

void TcxEventHandlerCollection::AddHandler(TcxEventHandler handler) {
  if (std::find(handlers_.begin(), handlers_.end(), handler) == handlers_.end())
    handlers_.push_back(handler);
}

void TcxEventHandlerCollection::RemoveHandler(TcxEventHandler handler) {
  std::erase(handlers_, handler);
}

void TcxEventHandlerCollection::InvokeAll(TObject* sender, const void* args) {
  // Handlers may come and go meanwhile, and may free the collection.
  const ObjectLink<TcxEventHandlerCollection> self(this);
  std::vector<TcxEventHandler> called;
  for (int i = 0; self && i < Count();) {
    const TcxEventHandler handler = handlers_[i];
    if (std::find(called.begin(), called.end(), handler) != called.end()) {
      ++i;
      continue;
    }
    called.push_back(handler);
    handler(sender, args);
    if (self && i < Count() && handlers_[i] == handler) ++i;
  }
}
