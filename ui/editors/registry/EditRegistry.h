#pragma once

#include "TcxEditRepository.h"
#include "TcxRegisteredClasses.h"

// All kinds of editors, each with "ShortName|what it is". Forms and columns name their properties
// classes; FindByClassName finds them here. Nil while the editors' units are stopped.
TcxRegisteredClasses* EditPropertiesClassRegistry();

// For definitions that belong to no form, made when first asked for.
TcxEditRepository* DefaultEditRepository();

void StartEditRegistry();
void StopEditRegistry();
