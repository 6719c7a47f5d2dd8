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
// With toolbars in two of its panels.
void AddStatusBarDemo(TForm* form, const RibbonDemo& demo);
