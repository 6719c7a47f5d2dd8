#pragma once

#include "TPersistent.h"

void CopyPublished(TPersistent* to, TPersistent* from, TClass declaredBy);
void CopyEvents(TPersistent* to, TPersistent* from, TClass declaredBy);

// For an Assign: copies what the class itself declares and `to` publishes and stores, in the stored
// order; events only by CopyEvents. Each goes through its setter, whose handlers may end both
// objects, and then the rest is left out. Answers the source, or nil when it is of another kind.
template <class T>
T* CopyPublished(T* to, TPersistent* source) {
  T* const from = Cast<T>(source);
  if (from) CopyPublished(to, from, T::Class());
  return from;
}
template <class T>
void CopyEvents(T* to, T* from) {
  CopyEvents(to, from, T::Class());
}

// In the place of PUBLISHED_CLASS, where Assign does just that.
#define SETTINGS_CLASS(Name, Base)                               \
  PUBLISHED_CLASS(Name, Base)                                    \
 public:                                                         \
  void Assign(TPersistent* source) override {                    \
    if (!CopyPublished(this, source)) Inherited::Assign(source); \
  }                                                              \
                                                                 \
 private:
