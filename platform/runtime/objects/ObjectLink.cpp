#include "ObjectLink.h"

#include "TObject.h"

void ObjectLinkBase::Attach(TObject* object) {
  // A dying object hands out no new links.
  if (!object || object->dying_) return;
  object_ = object;
  next_ = object->links_;
  if (next_) next_->previous_ = &next_;
  previous_ = &object->links_;
  object->links_ = this;
}

void ObjectLinkBase::Detach() {
  if (!object_) return;
  *previous_ = next_;
  if (next_) next_->previous_ = previous_;
  object_ = nullptr;
  next_ = nullptr;
  previous_ = nullptr;
}

void ObjectLinkBase::ClearAll(TObject* object) {
  while (object->links_) object->links_->Detach();
}
