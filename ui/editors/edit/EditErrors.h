#pragma once

#include "TdxStream.h"

EXCEPTION(EcxEditError, EdxException);
// A value that the user entered was refused; the text is for the user.
EXCEPTION(EcxEditValidationError, EcxEditError);
