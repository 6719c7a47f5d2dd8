#pragma once

#include <vector>

#include "TObject.h"

class TdxBarItem;
class TdxBarItemControl;

// Which control shows an item. Whoever has a pair registers it, so that items name no control.
struct TRegItemRecord {
  ClassRef<TdxBarItem> itemClass;
  ClassRef<TdxBarItemControl> controlClass;
  bool isOffered = false;  // to who adds an item in a form designer
};

// Also lets stored forms name the item's class. Of two records of a class the first one counts.
void RegisterBarItemControlClass(ClassRef<TdxBarItem> itemClass,
                                 ClassRef<TdxBarItemControl> controlClass, bool isOffered);
void UnregisterBarItemControlClass(ClassRef<TdxBarItem> itemClass);
// Of exactly this class, not of its ancestors; nil when there is none.
ClassRef<TdxBarItemControl> BarItemControlClassOf(ClassRef<TdxBarItem> itemClass);
const std::vector<TRegItemRecord>& BarItemRegistry();
// In the order of registration.
std::vector<ClassRef<TdxBarItem>> OfferedBarItemClasses();
