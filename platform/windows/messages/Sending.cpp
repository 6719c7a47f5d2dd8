#include <ranges>
#include <string>
#include <unordered_map>

#include "Delivery.h"
#include "Messages.h"

LRESULT SendMessage(HWND handle, std::uint32_t message, WPARAM wParam, LPARAM lParam) {
  GuiWindow* window = WindowOf(handle);
  if (!window) return 0;
  const MessageScope scope;
  if (HasHooks(WH_CALLWNDPROC)) {
    HookCall call{.Kind = WH_CALLWNDPROC,
                  .Window = handle,
                  .Message = message,
                  .WParam = wParam,
                  .LParam = lParam};
    if (AskHooks(call)) return call.Result;
    if (window->IsDying()) return 0;
  }
  TMessage record{message, wParam, lParam, 0};
  const WindowProcedure procedure = window->procedure;
  Guarded([&] {
    if (procedure)
      procedure(handle, record);
    else
      DefaultWindowProc(handle, record);
  });
  return record.Result;
}

bool SendNotifyMessage(HWND window, std::uint32_t message, WPARAM wParam, LPARAM lParam) {
  if (!WindowOf(window)) return false;
  SendMessage(window, message, wParam, lParam);
  return true;
}

void BroadcastMessage(std::uint32_t message, WPARAM wParam, LPARAM lParam) {
  std::vector<HWND> windows;
  for (const GuiWindow* window : std::views::reverse(DesktopWindow().children))
    windows.push_back(window->handle);
  for (HWND window : windows) SendMessage(window, message, wParam, lParam);
}

std::uint32_t RegisterWindowMessage(std::string_view name) {
  static std::unordered_map<std::string, std::uint32_t> numbers;
  const auto next = static_cast<std::uint32_t>(0xC000 + numbers.size());
  return numbers.try_emplace(std::string(name), next).first->second;
}

LRESULT CallWindowProc(WindowProcedure procedure, HWND window, std::uint32_t message, WPARAM wParam,
                       LPARAM lParam) {
  TMessage record{message, wParam, lParam, 0};
  if (procedure)
    procedure(window, record);
  else
    DefaultWindowProc(window, record);
  return record.Result;
}

LRESULT DefWindowProc(HWND window, std::uint32_t message, WPARAM wParam, LPARAM lParam) {
  TMessage record{message, wParam, lParam, 0};
  DefaultWindowProc(window, record);
  return record.Result;
}
