#include "TcxEventHandlerCollection.h"

void TcxEventHandlerCollection::InvokeAll(TObject* sender, const void* args) {
  const Alive alive(this);
  handlers_.Tell([&](const TcxEventHandler& handler) {
    if (alive) handler(sender, args);
  });
}
