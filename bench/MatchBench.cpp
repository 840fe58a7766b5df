#include <benchmark/benchmark.h>

#include <ctime>

#include "bench/Measure.h"
#include "engine/platform/Display.h"
#include "engine/ui/objects/Object.h"
#include "engine/ui/stage/Probe.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/modes/pvp/match/PvpMultiCtrl.h"
#include "game/modes/pvp/match/PvpMultiVirtualPlayerCtrl.h"
#include "tests/support/MatchStage.h"

namespace {

// A team match at night with the table open, at the time when all have found somebody to fire at.
void OpenFire(MatchStage& stage) {
  stage.LoadMatch(MatchStage::kTeamAtNight);
  stage.BeginPlay();
  stage.Advance(9);
  ui::FindShown("PvpScoreInfoPanel/btn_tab")->Click();
  stage.Advance(1);
}

double MillisecondsOfThread() {
  timespec now;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
  return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) / 1e6;
}

// Over a minute of it, with its deaths and revivals. A quiet frame is one that allocates nothing.
void TeamMatchFrame(benchmark::State& state) {
  MatchStage stage;
  OpenFire(stage);
  double slowest = 0;
  double quiet = 0;
  for (auto _ : state) {
    const AllocationCounter allocations;
    const double start = MillisecondsOfThread();
    stage.Frames();
    slowest = std::max(slowest, MillisecondsOfThread() - start);
    quiet += allocations.Count() == 0;
  }
  state.counters["slowestMs"] = slowest;
  state.counters["quietShare"] = {quiet, benchmark::Counter::kAvgIterations};
  state.counters["kills"] = PvpMultiCtrl::Instance->alliedKillNum + PvpMultiCtrl::Instance->enemyKillNum;
}
BENCHMARK(TeamMatchFrame)->Iterations(3600)->Unit(benchmark::kMillisecond);

// The argument is a `PictureQualityType`.
void TeamMatchPicture(benchmark::State& state) {
  const std::unique_ptr<Display> display = Display::Open({.title = "", .offscreen = true});
  if (!display) return state.SkipWithError("There is no way to draw");
  MatchStage stage;
  Rendering().Attach(*display);
  GameManager::Instance().SetPictureQuality(static_cast<PictureQualityType>(state.range(0)));
  OpenFire(stage);
  GameController::Instance().UpdatePicQuality();
  MeasurePictures(state, [&] { stage.game->Frame(GameTest::kFrameSeconds, Picture::Draw); });
}
BENCHMARK(TeamMatchPicture)
    ->Arg(static_cast<int>(PictureQualityType::Low))
    ->Arg(static_cast<int>(PictureQualityType::High))
    ->Iterations(20)
    ->Unit(benchmark::kMillisecond);

}  // namespace
