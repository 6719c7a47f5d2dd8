#include <algorithm>
#include <memory>
#include <vector>

#include "Delivery.h"
#include "HookOrder.h"

struct MessageHook {
  HHOOK handle;
  HookKind kind;
  HookProcedure procedure;
  bool (*condition)();
  std::int64_t place;  // the highest is asked first: by rank, then the newest

  bool IsNeeded() const { return !condition || condition(); }
};

namespace {

struct HookList {
  std::vector<std::unique_ptr<MessageHook>> hooks[8];  // by kind, the last asked first
  HandleTable<MessageHook> table;
  int made = 0;
};

constinit HookList list;

HHOOK Install(HookKind kind, int rank, HookProcedure procedure, bool (*isNeeded)()) {
  const std::int64_t place = -(std::int64_t{rank} << 32) + list.made++;
  auto hook = std::make_unique<MessageHook>(HHOOK(), kind, procedure, isNeeded, place);
  const HHOOK handle = hook->handle = HHOOK(list.table.Add(hook.get()));
  auto& hooks = list.hooks[kind];
  const auto placeOf = [](const auto& one) { return one->place; };
  hooks.insert(std::ranges::upper_bound(hooks, place, {}, placeOf), std::move(hook));
  return handle;
}

}  // namespace

HHOOK SetWindowsHookEx(HookKind kind, HookProcedure procedure, bool (*isNeeded)()) {
  return Install(kind, 0, procedure, isNeeded);
}
HHOOK SetWindowsHookEx(HookKind kind, HookRank rank, HookProcedure procedure, bool (*isNeeded)()) {
  return Install(kind, static_cast<int>(rank), procedure, isNeeded);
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
    const std::int64_t place = hooks[next - 1]->place;
    if (hooks[next - 1]->IsNeeded()) {
      const HookProcedure procedure = hooks[next - 1]->procedure;
      Guarded([&] { procedure(call); });
      if (call.Result != 0) return true;
    }
    // Hooks come and go while others run.
    next = hooks.size();
    while (next > 0 && hooks[next - 1]->place >= place) --next;
  }
  return false;
}
