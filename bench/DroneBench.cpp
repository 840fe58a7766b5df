/*
 * Times the drone's gatling while twelve soldiers fall, once without drawing and once with it.
 * Both benchmarks bring the game to the same moment through `GunDownTheParade` and then measure
 * the frames that follow, so the number of iterations decides how much of the fall is covered.
 */
#include <benchmark/benchmark.h>

#include "bench/Measure.h"
#include "engine/animation/HumanBone.h"
#include "engine/input/InputState.h"
#include "engine/platform/Display.h"
#include "game/core/TestNeed.h"
#include "game/mission/MainController.h"
#include "game/npc/NpcController.h"
#include "game/player/PlayerController.h"
#include "game/player/pad/UavBase.h"
#include "tests/support/GameTest.h"

namespace {

// Mission 1-37 at its busiest: the gatling fires, and all twelve soldiers have just begun to fall. The fade to the
// rifle comes a second later.
void GunDownTheParade(GameTest& game) {
  TestNeed::Instance().noGuid = true;
  game.LoadMission("Main_01_37");
  game.Advance(1);
  MainController& mission = *MainController::Instance;
  mission.SetCurMissionState(MissionState::Sniping);
  // The key is pressed only once the drone is in its gatling mode, so the wait must come first.
  game.AdvanceUntil([] { return PlayerController::Instance->m_Uav->Mode() == UavMode::Gatling; });
  // Never released, so the gun keeps firing through the measured frames.
  Input().HoldKey(Key::Space, true);
  game.Advance(0.5);
  for (const Ref<SceneObject>& soldier : mission.gatlingPassElements.front().Targets) {
    // Called directly instead of waiting for bullets to hit, so that all begin to fall in the same
    // frame and each run is alike.
    soldier->Find<NpcController>()->Succumb(HitType::UavGatling, HumanBone::Spine);
  }
}

void GatlingWhile12Fall(benchmark::State& state) {
  GameTest game;
  GunDownTheParade(game);
  Measure(state, [&] { game.Frames(); });
}
BENCHMARK(GatlingWhile12Fall)->Unit(benchmark::kMillisecond)->Iterations(55);

void GatlingPictureWhile12Fall(benchmark::State& state) {
  const std::unique_ptr<Display> display = Display::Open({.title = "", .offscreen = true});
  if (!display) return state.SkipWithError("There is no way to draw");
  GameTest game;
  // Done before the mission loads, so the display is there from the start.
  Rendering().Attach(*display);
  GunDownTheParade(game);
  Rendering().SetQualityLevel(RenderWorld::kLowQuality);
  MeasurePictures(state, [&] { game.game->Frame(GameTest::kFrameSeconds, Picture::Draw); });
}
BENCHMARK(GatlingPictureWhile12Fall)->Unit(benchmark::kMillisecond)->Iterations(20);

}  // namespace
