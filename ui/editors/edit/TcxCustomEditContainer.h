#pragma once

#include "TcxContainer.h"

// What all editors publish as containers.
class TcxCustomEditContainer : public TcxContainer {
  PUBLISHED_CLASS(TcxCustomEditContainer, TcxContainer)
};
