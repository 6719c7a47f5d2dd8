#pragma once

#include "CopyPublished.h"

void CopyListed(TPersistent* to, TPersistent* from, TClass declaredBy, TClass listedBy);

// CopyPublished, events too, for a class whose settings only its descendant `Listed` publishes: a
// program's own settings may descend from it as well.
template <class Listed, class T>
T* CopyListed(T* to, TPersistent* source) {
  T* const from = Cast<T>(source);
  if (from) CopyListed(to, from, T::Class(), Listed::Class());
  return from;
}
