#include "TcxEventHandlerCollection.h"

#include <algorithm>

#include "ObjectLink.h"
#include "TellListeners.h"

void TcxEventHandlerCollection::AddHandler(TcxEventHandler handler) {
  if (std::find(handlers_.begin(), handlers_.end(), handler) == handlers_.end())
    handlers_.push_back(handler);
}

void TcxEventHandlerCollection::RemoveHandler(TcxEventHandler handler) {
  std::erase(handlers_, handler);
}

void TcxEventHandlerCollection::InvokeAll(TObject* sender, const void* args) {
  const Alive alive(this);
  TellListeners(handlers_, [&](const TcxEventHandler& handler) {
    if (alive) handler(sender, args);
  });
}
