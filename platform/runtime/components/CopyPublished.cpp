#include "CopyPublished.h"

#include "Published.h"

namespace {

void Copy(TPersistent* to, TPersistent* from, TClass declaredBy, TClass listedBy, bool events) {
  if (to == from) return;
  const MessageScope memory;
  for (const Published* item : PublishedProperties(listedBy ? listedBy : to->ClassType())) {
    if (to->IsDying() || from->IsDying()) return;
    if (item->set && item->isStored && (item->kind == PropertyKind::Event) == events &&
        item->declaredBy() == declaredBy)
      item->set(*to, item->get(*from));
  }
}

}  // namespace

void CopyPublished(TPersistent* to, TPersistent* from, TClass declaredBy, TClass listedBy) {
  Copy(to, from, declaredBy, listedBy, false);
}

void CopyEvents(TPersistent* to, TPersistent* from, TClass declaredBy, TClass listedBy) {
  Copy(to, from, declaredBy, listedBy, true);
}
