#pragma once

#include "TcxCustomMaskEdit.h"

class TcxMaskEditProperties : public TcxCustomMaskEditProperties {
  CLASS(TcxMaskEditProperties, TcxCustomMaskEditProperties)
};

// A text editor with a mask, for forms and cells.
class TcxMaskEdit : public TcxCustomMaskEdit {
  PUBLISHED_CLASS(TcxMaskEdit, TcxCustomMaskEdit)
 public:
  ClassRef<TcxCustomEditProperties> GetPropertiesClass() override {
    return TcxMaskEditProperties::Class();
  }
  TcxMaskEditProperties* Properties() const {
    return static_cast<TcxMaskEditProperties*>(OwnProperties());
  }
  void SetProperties(TcxMaskEditProperties* value) { OwnProperties()->Assign(value); }
};
