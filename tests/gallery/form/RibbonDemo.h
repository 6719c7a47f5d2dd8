#pragma once

#include "ControlTypes.h"

class TForm;
class TdxBarManager;
class TdxCustomRibbon;

// A ribbon with tabs, groups and a context, for a form that has none.
struct RibbonDemo {
  TdxBarManager* manager = nullptr;
  TdxCustomRibbon* ribbon = nullptr;
};
RibbonDemo AddRibbonDemo(TForm* form);
