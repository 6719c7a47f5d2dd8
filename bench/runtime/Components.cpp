#include <list>
#include <memory>

#include "Compare.h"
#include "TComponent.h"

// Making and freeing 100,000 components, beside a plain class that also has a name, a tag and
// children that it owns.

namespace {

constexpr int kCount = 100'000;

class PlainNode {
 public:
  explicit PlainNode(PlainNode* owner) : owner_(owner) {}
  virtual ~PlainNode() = default;
  std::list<std::unique_ptr<PlainNode>>& Children() { return children_; }

 private:
  PlainNode* owner_;
  std::string name_;
  long tag_ = 0;
  std::list<std::unique_ptr<PlainNode>> children_;
};

void FillPlain(PlainNode& owner) {
  for (int i = 0; i < kCount; ++i) owner.Children().push_back(std::make_unique<PlainNode>(&owner));
}

void Fill(TComponent* owner) {
  for (int i = 0; i < kCount; ++i) benchmark::DoNotOptimize(New<TComponent>(owner));
}

void FreedByTheirOwner(benchmark::State& state) {
  Compare(
      state,
      [] {
        const auto owner = MakeOwned<TComponent>();
        Fill(owner.get());
      },
      [] {
        PlainNode owner(nullptr);
        FillPlain(owner);
      });
}
BENCHMARK(FreedByTheirOwner)->UseManualTime()->Unit(benchmark::kMicrosecond);

void FreedFirstToLast(benchmark::State& state) {
  Compare(
      state,
      [] {
        const auto owner = MakeOwned<TComponent>();
        Fill(owner.get());
        while (owner->ComponentCount() > 0) Free(owner->Components(0));
      },
      [] {
        PlainNode owner(nullptr);
        FillPlain(owner);
        while (!owner.Children().empty()) owner.Children().pop_front();
      });
}
BENCHMARK(FreedFirstToLast)->UseManualTime()->Unit(benchmark::kMicrosecond);

void WithoutAnOwner(benchmark::State& state) {
  Compare(
      state,
      [] {
        for (int i = 0; i < kCount; ++i) Free(New<TComponent>(nullptr));
      },
      [] {
        for (int i = 0; i < kCount; ++i)
          benchmark::DoNotOptimize(std::make_unique<PlainNode>(nullptr).get());
      });
}
BENCHMARK(WithoutAnOwner)->UseManualTime()->Unit(benchmark::kMicrosecond);

}  // namespace
