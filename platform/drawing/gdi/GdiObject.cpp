#include "GdiObject.h"

HandleTable<GdiObject>& GdiObjectTable() {
  // Never destroyed: objects may be deleted while the program ends.
  static auto* const table = new HandleTable<GdiObject>;
  return *table;
}

bool DeleteObject(HGDIOBJ handle) {
  GdiObject* object = GdiObjectTable().Find(handle.Value());
  if (!object) return false;
  if (object->system) return true;
  GdiObjectTable().Remove(handle.Value());
  if (--object->references == 0) delete object;
  return true;
}
