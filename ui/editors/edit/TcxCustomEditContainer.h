#pragma once

#include "TcxContainer.h"

// The container that all editors are.
class TcxCustomEditContainer : public TcxContainer {
  CLASS(TcxCustomEditContainer, TcxContainer)
};
