#include "NativeList.h"

#include "ListWindow.h"

void RegisterListClass() {
  RegisterWindowClass("LISTBOX", {CS_DBLCLKS, {nullptr, &NativeProcedure<ListWindow>}});
}
