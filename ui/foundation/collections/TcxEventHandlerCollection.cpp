#include "TcxEventHandlerCollection.h"

void TcxEventHandlerCollection::InvokeAll(TObject* sender, const void* args) {
  handlers_.Tell([&](const TcxEventHandler& handler) {
    if (!IsDying()) handler(sender, args);
  });
}
