/*
 * Measures a tower mission at its fullest, first as frames without a picture, then as pictures at
 * low and at high quality. Both benchmarks bring their stage to the same moment with AwaitTwoWaves
 * before they measure.
 */
#include <benchmark/benchmark.h>

#include "bench/Measure.h"
#include "engine/platform/Display.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/modes/tower/TowerDefenseCtrl.h"
#include "tests/support/EventStage.h"

namespace {

// Two full waves in the snow: one runs with its parcels, the next has come out from behind the vans.
void AwaitTwoWaves(EventStage& stage) {
  // The mission has to be started before its control is fetched from Instance.
  stage.Play(MissionType::Tower, "Tower_01_01");
  TowerDefenseCtrl& tower = *TowerDefenseCtrl::Instance;
  // With the least count raised to the greatest, chance can't make a wave smaller, and the load
  // stays comparable between runs.
  tower.minNpcCount = tower.maxNpcCount;
  tower.spawnInterval = 0;
  stage.AdvanceUntil([&] { return tower.curWave == 3; }, 90);
  stage.Advance(2.5);
}

void TowerWithTwoWaves(benchmark::State& state) {
  EventStage stage;
  AwaitTwoWaves(stage);
  Measure(state, [&] { stage.Frames(); });
}
BENCHMARK(TowerWithTwoWaves)->Unit(benchmark::kMillisecond)->Iterations(120);

void TowerPicture(benchmark::State& state) {
  // Declared before the stage, so that it outlives it.
  const std::unique_ptr<Display> display = Display::Open({.title = "", .offscreen = true});
  if (!display) return state.SkipWithError("There is no way to draw");
  EventStage stage;
  Rendering().Attach(*display);
  GameManager::Instance().SetPictureQuality(state.range(0) ? PictureQualityType::High : PictureQualityType::Low);
  AwaitTwoWaves(stage);
  GameController::Instance().UpdatePicQuality();
  MeasurePictures(state, [&] { stage.game->Frame(GameTest::kFrameSeconds, Picture::Draw); });
}
BENCHMARK(TowerPicture)->ArgName("high")->DenseRange(0, 1)->Unit(benchmark::kMillisecond)->Iterations(20);

}  // namespace
