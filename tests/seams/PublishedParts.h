#pragma once

#include "Published.h"
#include "TCollection.h"

// Visits all that can be set in a component, in its parts and in the items of their collections.
template <class F>
void ForPublished(TObject* object, const F& visit, int depth = 0) {
  const MessageScope scope;  // a setter can call handlers, and they can free it
  for (const Published* item : PublishedProperties(object->ClassType())) {
    if (object->IsDying()) return;
    if (item->set) visit(object, *item);
    if (object->IsDying() || item->kind != PropertyKind::Object || depth == 2) continue;
    auto* part = std::get<TObject*>(item->get(*object));
    if (part) ForPublished(part, visit, depth + 1);
    if (auto* list = Cast<TCollection>(part))
      for (int i = 0; !list->IsDying() && i < list->Count(); ++i)
        ForPublished(list->Item(i), visit, depth + 1);
  }
}
