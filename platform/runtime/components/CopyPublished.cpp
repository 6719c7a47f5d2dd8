#include "CopyListed.h"

#include "Published.h"

namespace {

void Copy(TPersistent* to, TPersistent* from, TClass declaredBy, bool events, TClass listedBy) {
  if (to == from) return;
  const MessageScope memory;
  for (const Published* item : PublishedProperties(listedBy)) {
    if (to->IsDying() || from->IsDying()) return;
    if (item->set && item->isStored && (item->kind == PropertyKind::Event) == events &&
        item->declaredBy() == declaredBy)
      item->set(*to, item->get(*from));
  }
}

}  // namespace

void CopyPublished(TPersistent* to, TPersistent* from, TClass declaredBy) {
  Copy(to, from, declaredBy, false, to->ClassType());
}

void CopyEvents(TPersistent* to, TPersistent* from, TClass declaredBy) {
  Copy(to, from, declaredBy, true, to->ClassType());
}

void CopyListed(TPersistent* to, TPersistent* from, TClass declaredBy, TClass listedBy) {
  const Alive alive(to);
  Copy(to, from, declaredBy, false, listedBy);
  if (alive) Copy(to, from, declaredBy, true, listedBy);
}
