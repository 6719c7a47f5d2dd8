#pragma once

#include "TdxBarComponent.h"

// Items and groups that are enabled and shown together.
class TdxBarGroup : public TdxBarComponent {
  CLASS(TdxBarGroup, TdxBarComponent)
};
