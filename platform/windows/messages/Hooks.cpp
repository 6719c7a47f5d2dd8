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
  std::vector<std::unique_ptr<MessageHook>> hooks;  // the oldest first
  HandleTable<MessageHook> table;
  int kinds[8] = {};
  int made = 0;
};

HookList& List() {
  static HookList list;
  return list;
}

const MessageHook* FindOlderThan(int number, HookKind kind) {
  const auto& hooks = List().hooks;
  const auto found = std::find_if(hooks.rbegin(), hooks.rend(), [&](const auto& hook) {
    return hook->kind == kind && hook->number < number;
  });
  return found == hooks.rend() ? nullptr : found->get();
}

}  // namespace

HHOOK SetWindowsHookEx(HookKind kind, HookProcedure procedure) {
  auto hook = std::make_unique<MessageHook>(HHOOK(), kind, procedure, List().made++);
  hook->handle = HHOOK(List().table.Add(hook.get()));
  ++List().kinds[kind];
  List().hooks.push_back(std::move(hook));
  return List().hooks.back()->handle;
}

bool UnhookWindowsHookEx(HHOOK handle) {
  const MessageHook* hook = List().table.Find(handle.Value());
  if (!hook) return false;
  --List().kinds[hook->kind];
  List().table.Remove(handle.Value());
  std::erase_if(List().hooks, [&](const auto& one) { return one.get() == hook; });
  return true;
}

bool HasHooks(HookKind kind) {
  return List().kinds[kind] > 0;
}

bool AskHooks(HookCall& call) {
  if (!HasHooks(call.Kind)) return false;
  // Hooks come and go while others run.
  for (int number = List().made; const MessageHook* hook = FindOlderThan(number, call.Kind);) {
    number = hook->number;
    const HookProcedure procedure = hook->procedure;
    Guarded([&] { procedure(call); });
    if (call.Result != 0) return true;
  }
  return false;
}
