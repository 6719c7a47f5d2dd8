#include <memory>
#include <vector>

#include "Delivery.h"

struct MessageHook {
  HHOOK handle;
  HookKind kind;
  HookProcedure procedure;
};

namespace {

struct HookList {
  std::vector<std::unique_ptr<MessageHook>> hooks;  // the oldest first
  HandleTable<MessageHook> table;
  int kinds[8] = {};
};

HookList& List() {
  static HookList list;
  return list;
}

}  // namespace

HHOOK SetWindowsHookEx(HookKind kind, HookProcedure procedure) {
  auto hook = std::make_unique<MessageHook>(HHOOK(), kind, procedure);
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
  std::vector<HHOOK> asked;
  for (const auto& hook : List().hooks)
    if (hook->kind == call.Kind) asked.push_back(hook->handle);
  for (auto handle = asked.rbegin(); handle != asked.rend(); ++handle) {
    const MessageHook* hook = List().table.Find(handle->Value());
    if (!hook) continue;
    const HookProcedure procedure = hook->procedure;
    procedure(call);
    if (call.Result != 0) return true;
  }
  return false;
}
