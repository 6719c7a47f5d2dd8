#pragma once

#include <unordered_set>
#include <vector>

class TObject;

// A loop of messages inside a handler, as a modal dialog runs one. Whoever waits up the stack knows
// nothing of what was made since, so that memory comes back between two messages; all other waits
// for the handler's end.
class [[nodiscard]] LoopMemory {
 public:
  LoopMemory();
  ~LoopMemory();
  LoopMemory(const LoopMemory&) = delete;
  LoopMemory& operator=(const LoopMemory&) = delete;

  // Before the next message.
  void GiveBack();

 private:
  friend class TObject;
  friend class ObjectLife;
  static LoopMemory* MakerOf(const void* memory);

  static LoopMemory* innermost_;
  LoopMemory* const outer_;
  std::unordered_set<const void*> made_;  // and perhaps freed since
  std::vector<TObject*> buried_;
};
