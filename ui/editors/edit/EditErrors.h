#pragma once

#include "FinishTyping.h"
#include "TdxStream.h"

EXCEPTION(EcxEditError, EdxException);
// A value that the user entered was refused; the text is for the user.
class EcxEditValidationError : public EcxEditError, public RefusedEntry {
 public:
  using EcxEditError::EcxEditError;
};
