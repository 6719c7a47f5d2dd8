#include "LoopMemory.h"

#include <utility>

#include "TObject.h"

LoopMemory* LoopMemory::innermost_ = nullptr;

LoopMemory::LoopMemory() : outer_(std::exchange(innermost_, this)) {}

LoopMemory::~LoopMemory() {
  GiveBack();
  innermost_ = outer_;
  if (outer_) outer_->made_.merge(made_);
}

void LoopMemory::GiveBack() {
  // What they own ends meanwhile and joins them.
  const MessageScope memory;
  for (std::size_t i = 0; i < buried_.size(); ++i) ObjectLife::GiveMemoryBack(buried_[i]);
  buried_.clear();
}

LoopMemory* LoopMemory::MakerOf(const void* memory) {
  LoopMemory* loop = innermost_;
  while (loop && !loop->made_.contains(memory)) loop = loop->outer_;
  return loop;
}
