#pragma once

#include <benchmark/benchmark.h>

#include <chrono>

// Measures one way of doing something beside a plain one, by turns, and reports how many times as
// long it takes. What cleans up after a turn is not measured. Register with UseManualTime().
template <class Measured, class Plain, class CleanUp = void (*)()>
void Compare(
    benchmark::State& state, Measured measured, Plain plain, CleanUp cleanUp = [] {}) {
  using Clock = std::chrono::steady_clock;
  using Seconds = std::chrono::duration<double>;
  Seconds measuredTime{};
  Seconds plainTime{};
  for (auto _ : state) {
    const auto start = Clock::now();
    measured();
    const auto middle = Clock::now();
    plain();
    const auto end = Clock::now();
    state.SetIterationTime(Seconds(middle - start).count());
    measuredTime += middle - start;
    plainTime += end - middle;
    cleanUp();
  }
  state.counters["plain_us"] = plainTime.count() * 1e6 / static_cast<double>(state.iterations());
  state.counters["ratio"] = measuredTime / plainTime;
}
