#pragma once

#include <string>

#include "TcxCustomEditProperties.h"
#include "TcxRegisteredClasses.h"

// All kinds of editors, each with "ShortName|what it is". Forms and columns name their properties
// classes; FindByClassName finds them here. Nil once the units have stopped.
TcxRegisteredClasses* EditPropertiesClassRegistry();
