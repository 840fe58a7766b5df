#include <benchmark/benchmark.h>

#include <array>
#include <chrono>

#include "bench/Measure.h"
#include "engine/base/Random.h"
#include "engine/platform/Display.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "tests/support/RaceDriver.h"

namespace {

// The endless road's hardest stages, at night, in a burst that never ends.
RacingCtrl& BurstThroughTheNight(GameTest& game) {
  RacingCtrl& race = StartRace(game, "Racing_01_03");
  race.stageElements = {race.stageElements.back()};
  race.carCtrl->BurstDuration = 1000;
  race.carCtrl->ChangeRunningMode(RunningMode::Burst);
  game.AdvanceUntil([&] { return race.passTrack == 2; }, 20);
  return race;
}

void RaceFrame(benchmark::State& state) {
  GameTest game;
  BurstThroughTheNight(game);
  Measure(state, [&] { game.Frames(); });
}
BENCHMARK(RaceFrame)->Unit(benchmark::kMillisecond)->Iterations(1600);

// The time is that of a frame which lays a stage. The counters are of all frames: the slowest, and the share of those
// that allocate nothing.
void RaceStage(benchmark::State& state) {
  GameTest game;
  const RacingCtrl& race = BurstThroughTheNight(game);
  double frames = 0;
  double quietFrames = 0;
  double slowest = 0;
  for (auto _ : state) {
    double seconds = 0;
    for (const int stages = race.stageCount; race.stageCount == stages; ++frames) {
      const AllocationCounter allocations;
      const auto start = std::chrono::steady_clock::now();
      game.Frames();
      seconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
      slowest = std::max(slowest, seconds);
      if (allocations.Count() == 0) ++quietFrames;
    }
    state.SetIterationTime(seconds);
  }
  state.counters["quietShare"] = quietFrames / frames;
  state.counters["slowestMs"] = slowest * 1000;
}
BENCHMARK(RaceStage)->Unit(benchmark::kMillisecond)->Iterations(12)->UseManualTime();

// Every picture is a tenth of a second further on, so that they cover four stages.
void RacePicture(benchmark::State& state) {
  const std::unique_ptr<Display> display = Display::Open({.title = "", .offscreen = true});
  if (!display) return state.SkipWithError("There is no way to draw");
  GameTest game;
  Rendering().Attach(*display);
  GameManager::Instance().SetPictureQuality(static_cast<PictureQualityType>(state.range(0)));
  GameController::Instance().UpdatePicQuality();
  BurstThroughTheNight(game);
  MeasurePictures(state, [&] { game.game->Frame(Clock::kLongestFrame, Picture::Draw); });
}
BENCHMARK(RacePicture)->ArgName("quality")->Arg(1)->Arg(3)->Unit(benchmark::kMillisecond)->Iterations(130);

// How hard the tracks are: what share of races is won by one who looks away for a while in every three seconds, and
// bursts whenever he can. Arguments: the track's row, the car's, and that while in eighths of a second.
void RaceWins(benchmark::State& state) {
  constexpr int kDecisionsOfThreeSeconds = 24;
  static constexpr std::array kTracks{"Racing_01_01", "Racing_02_01", "Racing_03_01", "Racing_04_01", "Racing_04_02"};
  double races = 0;
  double wins = 0;
  for (auto _ : state) {
    GameTest game;
    Random().Seed(static_cast<unsigned>(races));
    RacingCarCtrl& car = *StartRace(game, kTracks[state.range(0)], std::to_string(state.range(1))).carCtrl;
    RaceDriver driver;
    for (int decision = static_cast<int>(races) * 2; RacingCtrl::IsSniping(); ++decision) {
      if (car.CheckBurstReady()) car.ChangeRunningMode(RunningMode::Burst);
      decision % kDecisionsOfThreeSeconds < state.range(2) ? RaceDriver::LookAway(game) : driver.Drive(game);
    }
    ++races;
    if (RacingCtrl::CurrentState() == MissionState::Pass) ++wins;
  }
  state.counters["wins"] = wins / races;
}
BENCHMARK(RaceWins)
    ->ArgNames({"track", "car", "missed"})
    ->ArgsProduct({{0, 1, 2, 3, 4}, {101, 104}, {2, 5, 8}})
    ->Unit(benchmark::kMillisecond)
    ->Iterations(12);

}  // namespace
