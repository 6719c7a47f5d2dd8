#include "CopyPublished.h"

#include "Published.h"

namespace {

void Copy(TPersistent* to, TPersistent* from, TClass declaredBy, bool events) {
  if (to == from) return;
  const MessageScope memory;
  for (const Published* item : PublishedProperties(to->ClassType())) {
    if (to->IsDying() || from->IsDying()) return;
    if (item->set && item->isStored && (item->kind == PropertyKind::Event) == events &&
        item->declaredBy() == declaredBy)
      item->set(*to, item->get(*from));
  }
}

}  // namespace

void CopyPublished(TPersistent* to, TPersistent* from, TClass declaredBy) {
  Copy(to, from, declaredBy, false);
}

void CopyEvents(TPersistent* to, TPersistent* from, TClass declaredBy) {
  Copy(to, from, declaredBy, true);
}
