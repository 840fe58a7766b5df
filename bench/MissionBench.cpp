#include <benchmark/benchmark.h>

#include <optional>

#include "bench/Measure.h"
#include "bench/MissionOnScreen.h"
#include "engine/platform/Display.h"
#include "engine/render/RenderWorld.h"
#include "game/core/GameController.h"
#include "game/data/ConfigManager.h"
#include "game/flow/LevelLoadMgr.h"
#include "game/progression/campaign/MissionId.h"
#include "tests/support/GameTest.h"

namespace {

// The argument is a level of the first chapter.
std::string MissionOf(const benchmark::State& state) {
  return MissionId::Main(1, static_cast<int>(state.range(0))).Text();
}

// In a game that has just booted: the district with what is drawn of it, the people and their first half second.
void LoadMissionFilesAndObjects(benchmark::State& state) {
  const std::unique_ptr<Display> display = Display::Open({.title = "", .offscreen = true});
  if (!display) return state.SkipWithError("There is no way to draw");
  std::optional<GameTest> game;
  for (auto _ : state) {
    state.PauseTiming();
    game.emplace([&] { Rendering().Attach(*display); });
    GameController::Instance().SetCurMissionEntity(ConfigManager::Instance().GetMissionEntity(MissionOf(state)));
    state.ResumeTiming();

    const LoadRequest request = LevelLoadMgr::Instance().LoadAsync();
    game->AdvanceUntil([&] { return request->IsDone; });
    if (request->HasFailed) return state.SkipWithError("The mission doesn't load");
  }
}
BENCHMARK(LoadMissionFilesAndObjects)->DenseRange(1, 8)->Arg(10)->Unit(benchmark::kMillisecond)->Iterations(3);

// All but drawing, with the HUD up and the level's people about their business.
void FrameOfMission(benchmark::State& state) {
  GameTest game;
  game.PlayMission(MissionOf(state));
  game.Advance(kSecondsToSettle);
  Measure(state, [&] { game.Frames(); });
}
BENCHMARK(FrameOfMission)->Arg(2)->Arg(5)->Arg(8)->Unit(benchmark::kMillisecond)->Iterations(300);

}  // namespace
