#include "EditorUnits.h"

std::span<const Unit> EditorUnits() { return {}; }
