#pragma once

#include "TcxInnerTextField.h"

class TcxCustomInnerTextEdit : public TcxInnerTextField<TCustomEdit> {
  CLASS(TcxCustomInnerTextEdit, TcxInnerTextField<TCustomEdit>)
};
