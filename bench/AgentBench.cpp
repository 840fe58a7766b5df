#include <benchmark/benchmark.h>

#include <chrono>

#include "bench/Measure.h"
#include "engine/platform/Display.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "tests/support/AgentStage.h"

namespace {

constexpr char kBusiestRoom[] = "Agent_avenue_4";

// Until the enemy's first rocket is in the air; then the player fires one of his own.
void StartRocketDuel(AgentStage& stage) {
  stage.Enter(kBusiestRoom);
  stage.BeginFight();
  stage.Agent().ChangeWeapon(WeaponManager::Instance().InitWeaponData("202", WeaponData::kMaxLevel));
  stage.Advance(10.5);
  stage.FireAt(stage.ChestOf(*stage.Foes().back()));
}

// Before anybody fires.
void AgentQuietFrame(benchmark::State& state) {
  AgentStage stage;
  stage.Enter(kBusiestRoom);
  stage.BeginFight();
  stage.Advance(1.5);
  Measure(state, [&] { stage.Frames(); });
}
BENCHMARK(AgentQuietFrame)->Iterations(80)->Unit(benchmark::kMillisecond);

// Two seconds with rockets, a blast and flying loot.
void AgentFightFrame(benchmark::State& state) {
  AgentStage stage;
  StartRocketDuel(stage);
  Measure(state, [&] { stage.Frames(); });
  state.counters["drops"] = static_cast<double>(stage.Mgr().AgentRewardList.size());
}
BENCHMARK(AgentFightFrame)->Iterations(120)->Unit(benchmark::kMillisecond);

// The same two seconds, at low quality.
void AgentFightPicture(benchmark::State& state) {
  const std::unique_ptr<Display> display = Display::Open({.title = "", .offscreen = true});
  if (!display) return state.SkipWithError("There is no way to draw");
  AgentStage stage;
  Rendering().Attach(*display);
  GameManager::Instance().SetPictureQuality(PictureQualityType::Low);
  StartRocketDuel(stage);
  GameController::UpdatePicQuality();
  MeasurePictures(state, [&] { stage.game->Frame(4 * GameTest::kFrameSeconds, Picture::Draw); });
}
BENCHMARK(AgentFightPicture)->Iterations(30)->Unit(benchmark::kMillisecond);

// The time is that of the slowest frame from one room's pass to the next one's cards.
void AgentChangeOfRoom(benchmark::State& state) {
  AgentStage stage;
  stage.Enter("Agent_avenue_3");
  stage.BeginFight();
  stage.WinFight();
  for (auto _ : state) {
    std::chrono::duration<double> slowest{};
    while (stage.State() != MissionState::Briefing) {
      const auto start = std::chrono::steady_clock::now();
      stage.Frames();
      slowest = std::max<decltype(slowest)>(slowest, std::chrono::steady_clock::now() - start);
    }
    state.SetIterationTime(slowest.count());
  }
}
BENCHMARK(AgentChangeOfRoom)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace
