#pragma once

#include <benchmark/benchmark.h>

#include <chrono>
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
// threads, which other programs on the machine hardly change, the slowest picture, and the dearest one's calls and
// triangles.
void MeasurePictures(benchmark::State& state, const auto& draw) {
  const auto finish = [&] {
    draw();
    benchmark::DoNotOptimize(Rendering().ReadScreen());  // waits for the picture
  };
  // These build the shaders, and draw the scenery's shadows and all that is kept of it.
  constexpr int kPicturesToSettle = 16;
  for (int picture = 0; picture < kPicturesToSettle; ++picture) finish();

  double slowest = 0;
  RenderStats most;
  const std::clock_t start = std::clock();
  for (auto _ : state) {
    const auto begin = std::chrono::steady_clock::now();
    finish();
    slowest = std::max(slowest, std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count());
    most.drawCalls = std::max(most.drawCalls, Rendering().Stats().drawCalls);
    most.triangles = std::max(most.triangles, Rendering().Stats().triangles);
  }
  const double milliseconds = 1000.0 * static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC;
  state.counters["allThreadsMs"] = {milliseconds, benchmark::Counter::kAvgIterations};
  state.counters["slowestMs"] = slowest * 1000;
  state.counters["calls"] = most.drawCalls;
  state.counters["triangles"] = most.triangles;
}
