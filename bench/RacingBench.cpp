#include <benchmark/benchmark.h>

#include <array>
#include <chrono>
#include <utility>
#include <vector>

#include "bench/Measure.h"
#include "engine/base/Random.h"
#include "engine/platform/Display.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/progression/modes/RacingCarMgr.h"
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
// bursts whenever he can. Arguments: the track, the car's row, and that while in eighths of a second: 24 never steers.
void RaceWins(benchmark::State& state) {
  static constexpr std::array kTracks{"Racing_01_01", "Racing_01_02", "Racing_02_01", "Racing_03_01", "Racing_04_02"};
  double races = 0;
  double wins = 0;
  double way = 0;     // share of the track
  double health = 0;  // share that was left
  for (auto _ : state) {
    GameTest game;
    Random().Seed(static_cast<unsigned>(races));
    const RacingCtrl& race = StartRace(game, kTracks[state.range(0)], std::to_string(state.range(1)));
    RaceDriver driver;
    driver.decisions = static_cast<int>(races) * 2;
    while (RacingCtrl::IsSniping()) driver.Race(game, static_cast<int>(state.range(2)));
    ++races;
    if (RacingCtrl::CurrentState() == MissionState::Pass) ++wins;
    way += static_cast<double>(race.maxDis / race.TrackLength());
    health += static_cast<double>(std::max(race.carCtrl->curHp, 0.0f) / race.carCtrl->maxHp);
  }
  state.counters["wins"] = wins / races;
  state.counters["way"] = way / races;
  state.counters["health"] = health / races;
}
BENCHMARK(RaceWins)
    ->ArgNames({"track", "car", "missed"})
    ->ArgsProduct({{0, 1, 2, 3, 4}, {101, 104}, {2, 5, 8, 24}})
    ->Unit(benchmark::kMillisecond)
    ->Iterations(12);

// How far the endless road lets one get who drives as above, by the car and its level: the middle run, and the longest.
void EndlessRun(benchmark::State& state) {
  constexpr double kAtMost = 1200;
  std::vector<std::pair<int, double>> runs;
  for (auto _ : state) {
    GameTest game;
    Random().Seed(static_cast<unsigned>(runs.size()));
    const std::string car = std::to_string(state.range(0));
    for (int level = 0; level < state.range(1); ++level) RacingCarMgr::Instance().UpgradeCar(car);
    RacingCtrl& race = StartRace(game, "Racing_01_03", car);
    RaceDriver driver;
    const double start = Time().GameTime();
    driver.decisions = static_cast<int>(runs.size()) * 2;
    while (RacingCtrl::IsSniping() && Time().GameTime() - start < kAtMost) {
      driver.Race(game, static_cast<int>(state.range(2)));
    }
    runs.emplace_back(race.maxDis, Time().GameTime() - start);
  }
  std::ranges::sort(runs);
  state.counters["metres"] = runs[runs.size() / 2].first;
  state.counters["seconds"] = runs[runs.size() / 2].second;
  state.counters["longest"] = runs.back().second;
}
BENCHMARK(EndlessRun)
    ->ArgNames({"car", "level", "missed"})
    ->ArgsProduct({{101}, {0, 5}, {0, 2, 5, 8}})
    ->Args({104, 5, 0})
    ->Args({105, 5, 0})
    ->Unit(benchmark::kMillisecond)
    ->Iterations(7);

}  // namespace
