#pragma once

#include <benchmark/benchmark.h>

#include <ctime>

#include "engine/render/RenderWorld.h"
#include "tests/support/AllocationCounter.h"

// Runs the benchmark's loop, and reports the allocations of one round.
void Measure(benchmark::State& state, const auto& round) {
  round();
  const AllocationCounter allocations;
  for (auto _ : state) round();
  state.counters["allocations"] = {static_cast<double>(allocations.Count()), benchmark::Counter::kAvgIterations};
}

// Runs the benchmark's loop over `draw`, which draws one picture. Beside the main thread's time it reports that of all
// threads, which other programs on the machine hardly change, and the dearest picture's calls and triangles.
void MeasurePictures(benchmark::State& state, const auto& draw) {
  const auto finish = [&] {
    draw();
    benchmark::DoNotOptimize(Rendering().ReadScreen());  // waits for the picture
  };
  finish();  // builds the shaders and draws the scenery's shadows

  RenderStats most;
  const std::clock_t start = std::clock();
  for (auto _ : state) {
    finish();
    most.drawCalls = std::max(most.drawCalls, Rendering().Stats().drawCalls);
    most.triangles = std::max(most.triangles, Rendering().Stats().triangles);
  }
  const double milliseconds = 1000.0 * static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC;
  state.counters["allThreadsMs"] = {milliseconds, benchmark::Counter::kAvgIterations};
  state.counters["calls"] = most.drawCalls;
  state.counters["triangles"] = most.triangles;
}
