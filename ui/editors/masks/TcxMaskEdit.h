#pragma once

#include "TcxCustomMaskEdit.h"

class TcxMaskEditProperties : public TcxCustomMaskEditProperties {
  CLASS(TcxMaskEditProperties, TcxCustomMaskEditProperties)
};

// A text editor with a mask, for forms and cells.
class TcxMaskEdit : public TcxCustomMaskEdit {
  PUBLISHED_CLASS(TcxMaskEdit, TcxCustomMaskEdit)
 public:
  OWN_PROPERTIES(TcxMaskEditProperties)
};
