#pragma once

#include <array>
#include <vector>

#include "EnumNames.h"
#include "ObjectLink.h"
#include "TComponent.h"

NAMED_ENUM(TcxAlignmentVert, vaTop, vaBottom, vaCenter)

NAMED_ENUM(TcxDirection, dirNone, dirLeft, dirRight, dirUp, dirDown)

// Base of the library's components. Its fake links make a form designer load the forms that the
// component refers to in ways that it does not store by name.
class TcxComponent : public TComponent {
  PUBLISHED_CLASS(TcxComponent, TComponent)
 public:
  void Loaded() override;
  bool InDesignMode() const { return IsIn(csDesigning); }

  template <int N>
  TComponent* FakeComponentLink() const {
    return fakeLinks_[N - 1].Get();
  }
  template <int N>
  void SetFakeComponentLink(TComponent* value) {
    fakeLinks_[N - 1] = value;
  }
  void RefreshFakeLinks();

 protected:
  virtual void CollectFakeLinks(std::vector<TComponent*>& links) {}

 private:
  std::array<ObjectLink<TComponent>, 3> fakeLinks_;
};
