#include "NativeList.h"

#include "ListWindow.h"
#include "Messages.h"

namespace {

void ListProcedure(TObject*, HWND window, TMessage& message) {
  if (message.Msg == WM_NCCREATE) {
    auto list = MakeOwned<ListWindow>();
    list->Attach(window);
    SetWindowObject(window, std::move(list));
  }
  if (auto* list = Cast<ListWindow>(GetWindowObject(window)))
    list->Handle(message);
  else
    DefaultWindowProc(window, message);
}

}  // namespace

void RegisterListClass() {
  RegisterWindowClass("LISTBOX", {CS_DBLCLKS, {nullptr, &ListProcedure}});
}
