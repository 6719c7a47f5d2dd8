#include <vector>

#include "Compare.h"
#include "Variant.h"

// 1,000,000 comparisons of Variants, beside the same values as plain numbers and texts.

namespace {

constexpr int kCount = 1'000'000;

template <class T, class Make>
void CompareEach(benchmark::State& state, Make make) {
  std::vector<T> plain;
  std::vector<Variant> variants;
  for (int i = 0; i <= kCount; ++i) {
    plain.push_back(make(i % 1000 * 919 % 1000));
    variants.emplace_back(plain.back());
  }
  const auto count = [](const auto& values) {
    int equal = 0;
    int less = 0;
    for (std::size_t i = 0; i < kCount; i += 2) {
      equal += values[i] == values[i + 1];
      less += values[i + 1] < values[i + 2];
    }
    benchmark::DoNotOptimize(equal + less);
  };
  Compare(
      state, [&] { count(variants); }, [&] { count(plain); });
}

void WholeNumbers(benchmark::State& state) {
  CompareEach<int>(state, [](int i) { return i; });
}
BENCHMARK(WholeNumbers)->UseManualTime()->Unit(benchmark::kMicrosecond);

void RealNumbers(benchmark::State& state) {
  CompareEach<double>(state, [](int i) { return i / 8.0; });
}
BENCHMARK(RealNumbers)->UseManualTime()->Unit(benchmark::kMicrosecond);

void Texts(benchmark::State& state) {
  CompareEach<std::string>(state, [](int i) { return "satellite " + std::to_string(i); });
}
BENCHMARK(Texts)->UseManualTime()->Unit(benchmark::kMicrosecond);

// Column values of different kinds: whole numbers against real ones.
void MixedNumbers(benchmark::State& state) {
  std::vector<int> whole;
  std::vector<double> real;
  std::vector<Variant> variants;
  for (int i = 0; i < kCount; ++i) {
    whole.push_back(i % 1000 * 919 % 1000);
    real.push_back(i % 1000);
    variants.emplace_back(whole.back());
    variants.emplace_back(real.back());
  }
  Compare(
      state,
      [&] {
        int less = 0;
        for (std::size_t i = 0; i < 2 * kCount; i += 2) less += variants[i] < variants[i + 1];
        benchmark::DoNotOptimize(less);
      },
      [&] {
        int less = 0;
        for (std::size_t i = 0; i < kCount; ++i) less += whole[i] < real[i];
        benchmark::DoNotOptimize(less);
      });
}
BENCHMARK(MixedNumbers)->UseManualTime()->Unit(benchmark::kMicrosecond);

}  // namespace
