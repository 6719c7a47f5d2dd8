#pragma once

#include "TComponent.h"

// Stores the components that it owns.
class TStoredForm : public TComponent {
  CLASS(TStoredForm, TComponent)
 public:
  void GetChildren(ChildWriter& write, TComponent* root) override {
    for (int i = 0; i < ComponentCount(); ++i)
      if (!Components(i)->HasParent()) write.Child(Components(i));
  }
};
