#include <benchmark/benchmark.h>

#include <chrono>

#include "bench/Measure.h"
#include "bench/MissionOnScreen.h"
#include "game/progression/campaign/MissionId.h"

namespace {

constexpr int kFramesOfAShot = 30;

// At low quality. The benchmark's first argument is the mission of the first chapter, its second whether the scope is
// up.
bool StartEarlyMission(MissionOnScreen& mission, benchmark::State& state) {
  const std::string id = MissionId::Main(1, static_cast<int>(state.range(0))).Text();
  if (!mission.Start(state, id, PictureQualityType::Low)) return false;
  if (state.range(1) != 0) mission.ZoomIn();
  return true;
}

void MissionPicture(benchmark::State& state) {
  MissionOnScreen mission;
  if (StartEarlyMission(mission, state)) MeasurePictures(state, [&] { mission.Draw(); });
}
BENCHMARK(MissionPicture)
    ->ArgNames({"mission", "scope"})
    ->ArgsProduct({{1, 4, 8}, {0, 1}})
    ->Iterations(20)
    ->Unit(benchmark::kMillisecond);

// The time is that of the slowest picture. MESA_SHADER_CACHE_DISABLE=true shows it as on the first day.
void MissionFirstShot(benchmark::State& state) {
  MissionOnScreen mission;
  if (!StartEarlyMission(mission, state)) return;
  const auto timePicture = [&] {
    const auto start = std::chrono::steady_clock::now();
    mission.Draw();
    Rendering().ReadScreen();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
  };
  timePicture();

  for (auto _ : state) {
    Input().KeyDown(Key::Space);
    double slowest = 0;
    for (int frame = 0; frame < kFramesOfAShot; ++frame) slowest = std::max(slowest, timePicture());
    state.SetIterationTime(slowest);
  }
}
BENCHMARK(MissionFirstShot)->Args({4, 1})->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace
