#include <algorithm>
#include <memory>
#include <vector>

#include "Delivery.h"

struct MessageHook {
  HHOOK handle;
  HookKind kind;
  HookProcedure procedure;
  int number;  // the newest has the highest
};

namespace {

struct HookList {
  std::vector<std::unique_ptr<MessageHook>> hooks[8];  // by kind, the oldest first
  HandleTable<MessageHook> table;
  int made = 0;
};

HookList& List() {
  static HookList list;
  return list;
}

}  // namespace

HHOOK SetWindowsHookEx(HookKind kind, HookProcedure procedure) {
  auto hook = std::make_unique<MessageHook>(HHOOK(), kind, procedure, List().made++);
  hook->handle = HHOOK(List().table.Add(hook.get()));
  List().hooks[kind].push_back(std::move(hook));
  return List().hooks[kind].back()->handle;
}

bool UnhookWindowsHookEx(HHOOK handle) {
  const MessageHook* hook = List().table.Find(handle.Value());
  if (!hook) return false;
  List().table.Remove(handle.Value());
  std::erase_if(List().hooks[hook->kind], [&](const auto& one) { return one.get() == hook; });
  return true;
}

bool HasHooks(HookKind kind) {
  return !List().hooks[kind].empty();
}

// Every message that is sent comes here.
bool AskHooks(HookCall& call) {
  const auto& hooks = List().hooks[call.Kind];
  for (std::size_t next = hooks.size(); next > 0;) {
    const int number = hooks[next - 1]->number;
    const HookProcedure procedure = hooks[next - 1]->procedure;
    Guarded([&] { procedure(call); });
    if (call.Result != 0) return true;
    // Hooks come and go while others run.
    next = std::min(next, hooks.size());
    while (next > 0 && hooks[next - 1]->number >= number) --next;
  }
  return false;
}
