#include <algorithm>
#include <memory>
#include <vector>

#include "Delivery.h"

struct MessageHook {
  HHOOK handle;
  HookKind kind;
  HookProcedure procedure;
  bool (*condition)();
  int number;  // the newest has the highest

  bool IsNeeded() const { return !condition || condition(); }
};

namespace {

struct HookList {
  std::vector<std::unique_ptr<MessageHook>> hooks[8];  // by kind, the oldest first
  HandleTable<MessageHook> table;
  int made = 0;
};

constinit HookList list;

}  // namespace

HHOOK SetWindowsHookEx(HookKind kind, HookProcedure procedure, bool (*isNeeded)()) {
  auto hook = std::make_unique<MessageHook>(HHOOK(), kind, procedure, isNeeded, list.made++);
  hook->handle = HHOOK(list.table.Add(hook.get()));
  list.hooks[kind].push_back(std::move(hook));
  return list.hooks[kind].back()->handle;
}

bool UnhookWindowsHookEx(HHOOK handle) {
  const MessageHook* hook = list.table.Find(handle.Value());
  if (!hook) return false;
  list.table.Remove(handle.Value());
  std::erase_if(list.hooks[hook->kind], [&](const auto& one) { return one.get() == hook; });
  return true;
}

bool HasHooks(HookKind kind) {
  return std::ranges::any_of(list.hooks[kind], [](const auto& hook) { return hook->IsNeeded(); });
}

// Every message that is sent comes here.
bool AskHooks(HookCall& call) {
  const auto& hooks = list.hooks[call.Kind];
  for (std::size_t next = hooks.size(); next > 0;) {
    const int number = hooks[next - 1]->number;
    if (hooks[next - 1]->IsNeeded()) {
      const HookProcedure procedure = hooks[next - 1]->procedure;
      Guarded([&] { procedure(call); });
      if (call.Result != 0) return true;
    }
    // Hooks come and go while others run.
    next = std::min(next, hooks.size());
    while (next > 0 && hooks[next - 1]->number >= number) --next;
  }
  return false;
}
