#pragma once

#include "TcxEditRegisteredRepositoryItems.h"

// The editors of columns that name none, by the type of their values. Nil while the unit is
// stopped.
TcxEditDataRegisteredRepositoryItems* EditDataRegisteredRepositoryItemsInstance();

void StartDefaultEditors();
void StopDefaultEditors();
