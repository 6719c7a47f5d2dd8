#include <ranges>
#include <string>
#include <unordered_map>

#include "Delivery.h"
#include "Messages.h"

namespace {

void Run(WindowProcedure procedure, HWND window, TMessage& message) {
  if (procedure)
    procedure(window, message);
  else
    DefaultWindowProc(window, message);
}

}  // namespace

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
  Guarded([&] { Run(window->procedure, handle, record); });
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
  Run(procedure, window, record);
  return record.Result;
}

void AnswerText(TMessage& message, std::string_view text) {
  message.Result = std::ssize(text);
  if (message.Msg == WM_GETTEXTLENGTH) return;
  message.Result = 0;
  if (message.WParam == 0) return;
  auto* const buffer = reinterpret_cast<char*>(message.LParam);
  message.Result = static_cast<LRESULT>(text.copy(buffer, message.WParam - 1));
  buffer[message.Result] = '\0';
}

void NotifyParent(HWND window, int notice) {
  SendMessage(GetParent(window), WM_COMMAND, MakeLong(0, notice),
              static_cast<LPARAM>(HandleToParam(window)));
}

LRESULT DefWindowProc(HWND window, std::uint32_t message, WPARAM wParam, LPARAM lParam) {
  return CallWindowProc({}, window, message, wParam, lParam);
}
