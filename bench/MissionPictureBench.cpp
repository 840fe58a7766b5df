#include <benchmark/benchmark.h>

#include <chrono>

#include "bench/Measure.h"
#include "engine/input/InputState.h"
#include "engine/platform/Display.h"
#include "engine/render/RenderWorld.h"
#include "engine/ui/Ui.h"
#include "engine/ui/stage/Probe.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/progression/campaign/MissionId.h"
#include "tests/support/GameTest.h"

namespace {

constexpr float kNotchesToFullZoom = 30;
constexpr int kFramesOfAShot = 30;

// All that the player sees at low quality: the district, its people, his gun or scope, and the HUD.
struct MissionOnScreen {
  std::unique_ptr<Display> display = Display::Open({.title = "", .offscreen = true});
  GameTest game;

  // The benchmark's first argument is the mission of the first chapter, its second whether the scope is up.
  bool Start(benchmark::State& state, PictureQualityType quality = PictureQualityType::Low) {
    if (!display) {
      state.SkipWithError("There is no way to draw");
      return false;
    }
    Rendering().Attach(*display);
    GameManager::Instance().SetPictureQuality(quality);
    game.LoadMission(MissionId::Main(1, static_cast<int>(state.range(0))).Text());
    GameController::Instance().UpdatePicQuality();
    game.Advance(2);
    if (ui::Object* start = ui::FindShown("PreparePanel/btn_execute")) start->Click({});
    game.Advance(6);
    if (state.range(1) != 0) Input().MouseWheel(kNotchesToFullZoom);
    game.Advance(2);
    return true;
  }

  void Draw() { game.game->Frame(GameTest::kFrameSeconds, Picture::Draw); }
};

void MissionPicture(benchmark::State& state) {
  MissionOnScreen mission;
  if (mission.Start(state)) MeasurePictures(state, [&] { mission.Draw(); });
}
BENCHMARK(MissionPicture)
    ->ArgNames({"mission", "scope"})
    ->ArgsProduct({{1, 4, 8}, {0, 1}})
    ->Iterations(20)
    ->Unit(benchmark::kMillisecond);

// For its calls and triangles: nothing is sifted, and the districts keep all their life.
void MissionPictureAtHighQuality(benchmark::State& state) {
  MissionOnScreen mission;
  if (mission.Start(state, PictureQualityType::High)) MeasurePictures(state, [&] { mission.Draw(); });
}
BENCHMARK(MissionPictureAtHighQuality)
    ->ArgNames({"mission", "scope"})
    ->ArgsProduct({{1, 2, 5, 7, 8, 10}, {0}})
    ->Iterations(2)
    ->Unit(benchmark::kMillisecond);

// The time is that of the slowest picture. MESA_SHADER_CACHE_DISABLE=true shows it as on the first day.
void MissionFirstShot(benchmark::State& state) {
  MissionOnScreen mission;
  if (!mission.Start(state)) return;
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
