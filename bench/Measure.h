#pragma once

#include <benchmark/benchmark.h>

#include "tests/support/AllocationCounter.h"

// Runs the benchmark's loop, and reports the allocations of one round.
void Measure(benchmark::State& state, const auto& round) {
  round();
  const AllocationCounter allocations;
  for (auto _ : state) round();
  state.counters["allocations"] = {static_cast<double>(allocations.Count()), benchmark::Counter::kAvgIterations};
}
