/*
 * Drives the running race and checks how the car, the camera, the obstacles and the saved results
 * respond. A test builds its road, places obstacles ahead of the car, advances the game by frames
 * or seconds and then reads the state of car, race and managers. Obstacles must be placed before
 * the clock moves on, because the car runs towards them by itself at a usual speed of 60 units a
 * second. The managers, the clock, physics and rendering are reached through global accessors, so
 * the tests of a race's end also check what it leaves there.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <array>

#include "attic/modes/racing/RacingObstacleInfo.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/RenderWorld.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "game/core/GameController.h"
#include "game/core/LoadingSceneManager.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/RacingEntity.h"
#include "game/data/rows/RacingObstacleEntity.h"
#include "game/modes/racing/car/RadialBlur.h"
#include "game/modes/racing/road/RacingObstacleCtrl.h"
#include "game/modes/racing/road/RacingTrackCtrl.h"
#include "game/progression/ItemManager.h"
#include "game/progression/modes/RacingMgr.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/AgentSuccessWindow.h"
#include "game/ui/panels/HomePanel.h"
#include "game/ui/panels/NewFailPanel.h"
#include "game/ui/panels/NewVictoryPanel.h"
#include "game/ui/panels/PreparePanel.h"
#include "tests/modes/racing/EmptyRoad.h"

namespace {

// Half a second of steering is played once as 15 frames of 1/30 s and once as 60 frames of 1/120
// s. The two sideways positions may differ by 0.01 at the most, so steering has to follow elapsed
// time and not the number of frames.
TEST(Race, SteersAlikeAtAnyRateOfPicturesAndSlowsToItsLeastSpeed) {
  std::vector<float> sideways;
  for (const int rate : {30, 120}) {
    EmptyRoad road;
    for (int frame = 0; frame < rate / 2; ++frame) {
      road.car.TurningLeft();
      road.game.game->Frame(1.0 / rate, Picture::Skip);
    }
    sideways.push_back(road.Place().x);
    // Nothing ends the turn, so the car goes on steering left until it is held at the edge of the
    // road, where its speed sinks to about 30, half the usual 60.
    road.game.Advance(7);
    EXPECT_EQ(road.Place().x, -RacingCarCtrl::kRoadHalfWidth);
    EXPECT_NEAR(road.car.Speed.z, 30, 0.6f);

    // A pause must also clear the steering input, or the car would resume with a turn that nobody
    // asks for any more.
    road.race.SetCurMissionState(MissionState::Paused);
    EXPECT_EQ(road.car.CurSteering().input, Steering::Dir::Forward);
  }
  EXPECT_LT(sideways[0], -3);
  EXPECT_NEAR(sideways[0], sideways[1], 0.01f);
}

TEST(Race, TheCameraKeepsItsDistanceInEveryPictureAndDrawsNearerInABurst) {
  EmptyRoad road;
  // With no bends and no slopes, the gap along z between car and camera can be compared directly
  // from frame to frame.
  road.race.journey.winding = 0;
  road.race.journey.slopes.clear();
  road.game.Frames();
  const SceneObject& camera = road.race.cameraRacing->Object();
  const auto distance = [&] { return road.Place().z - camera.Position().z; };
  const float usual = distance();
  for (int frame = 0; frame < 10; ++frame) {
    road.game.Frames();
    EXPECT_NEAR(distance(), usual, 0.001f);
  }

  // The rotation is kept from before the shake, as the later check wants the camera back within
  // 0.1 of it.
  const Quat level = camera.LocalRotation();
  road.Burst();
  road.race.cameraRacing->ShakeRotation(CameraRacing::ShakeLevel::LEVEL_3);
  // Energy is about 50 after 1.5 s and 0 at 3.15 s, so the bar empties in roughly three seconds of
  // burst.
  road.game.Advance(1.5);
  EXPECT_EQ(road.car.Speed.z, 90);
  EXPECT_NEAR(road.car.curEnergy, 50, 1);
  EXPECT_LT(distance(), usual - 0.5f);
  EXPECT_TRUE(camera.Find<RadialBlur>()->IsEnabled());

  road.game.Advance(1.65);
  // An empty bar does not end the burst at once: the state lasts while the speed comes down from
  // 90, and is over only when the car is back at 60.
  EXPECT_TRUE(road.car.IsBursting()) << "it slows down first";
  EXPECT_EQ(road.car.curEnergy, 0);
  road.race.cameraRacing->ShakeRotation(CameraRacing::ShakeLevel::LEVEL_3);
  road.game.Advance(1);
  EXPECT_FALSE(road.car.IsBursting());
  EXPECT_EQ(road.car.Speed.z, 60);
  EXPECT_NEAR(distance(), usual, 0.001f);
  EXPECT_LT(Angle(camera.LocalRotation(), level), 0.1f);
  EXPECT_FALSE(camera.Find<RadialBlur>()->IsEnabled());
}

// Runs the car into one obstacle of each harmful kind and compares the loss with its data row. The
// hit is caught in the frame in which health drops, since the speed recovers right afterwards and
// would no longer show the row's slowDown.
TEST(Race, EachObstacleCostsOnceAndFliesOffInView) {
  EmptyRoad road;
  for (const RacingObstacleType kind : EnumValues<RacingObstacleType>()) {
    const RacingObstacleEntity* const row = RacingMgr::GetObstacleEntity(kind);
    // A kind without a row or without damage would never lower the health, and the wait below
    // would fail.
    if (!row || row->damage == 0) continue;
    SCOPED_TRACE(row->id);
    road.car.curHp = 100;
    const float lane = road.Place().x;
    const Ref<RacingObstacleCtrl> obstacle = road.SetAhead(row->id);
    EXPECT_EQ(obstacle->GetObstacleType(), kind);
    ASSERT_TRUE(road.game.AdvanceUntil([&] { return road.car.curHp < 100; }, 1));
    EXPECT_EQ(road.car.curHp, 100 - row->damage);
    EXPECT_NEAR(road.car.Speed.z, 60 - row->slowDown, 1);

    road.game.Advance(0.4);
    // An obstacle that was hit must still be ahead of the car 0.4 s later, which means it was
    // flung forward and not driven through.
    EXPECT_GT(obstacle->Object().Position().z, road.Place().z);
    // While the car recovers, its speed may only rise or stay the same. A drop between two frames
    // can only come from a second collision with the same obstacle.
    for (int frame = 0; frame < 170; ++frame) {
      const float speed = road.car.Speed.z;
      road.game.Frames();
      ASSERT_GE(road.car.Speed.z, speed) << "it was hit again";
    }
    EXPECT_NEAR(road.Place().x, lane, 0.5f);
    // Puts the car back in the middle for the next kind but keeps its z, so that it does not run
    // over the same stretch again.
    road.car.Object().SetPosition({0, 0, road.Place().z});
  }
}

// On impact the child "Model" gives way to "taxi_wreck". Two frames are allowed for the exchange,
// so the old child must be gone by then, not merely hidden.
TEST(Race, ARammedCarIsAWreck) {
  EmptyRoad road;
  const Ref<RacingObstacleCtrl> taxi = road.SetAhead("Car05_Unharmed");
  ASSERT_TRUE(taxi->Object().Descendant("Model"));
  ASSERT_TRUE(road.game.AdvanceUntil([&] { return road.car.curHp < 100; }, 1));
  road.game.Frames(2);
  EXPECT_FALSE(taxi->Object().Descendant("Model"));
  EXPECT_TRUE(taxi->Object().Descendant("taxi_wreck"));
}

// The first car costs 14 of 100 health and the second, met soon after, only slows the driver, so
// 86 remains. Waiting for 60 in between makes sure that the later fall below 45 belongs to the
// second hit.
TEST(Race, ASecondObstacleCostsOnlySpeedAndABurstNothing) {
  EmptyRoad road;
  road.SetAhead("Car01");
  road.SetAhead("Car02", 90);
  road.game.AdvanceUntil([&] { return road.car.curHp < 100; });
  road.game.AdvanceUntil([&] { return road.car.Speed.z == 60; });
  EXPECT_TRUE(road.game.AdvanceUntil([&] { return road.car.Speed.z < 45; }, 2));
  road.game.Advance(3);
  EXPECT_EQ(road.car.curHp, 86);
  // The hurt flash is driven by _AddValue and has to be back at 0 once the car has recovered.
  EXPECT_EQ(road.car.meshs.front()->OwnMaterial().GetFloat("_AddValue"), 0);

  road.Burst();
  const Ref<RacingObstacleCtrl> bus = road.SetAhead("Car03");
  road.game.Advance(0.6);
  EXPECT_EQ(road.car.Speed.z, 90);
  EXPECT_GT(bus->Object().Position().z, road.Place().z);
  road.game.Advance(1.8);
  EXPECT_EQ(road.car.curHp, 86);
  // The bus may be destroyed by now, which empties the Ref, or may only have been hidden. Either
  // will do, and the test for an empty Ref must come first.
  EXPECT_TRUE(!bus || !bus->Object().FindBelow<Renderer>()->IsEnabled());
}

// With a strong slide and no steering the car is carried to the side opposite in sign to the bend:
// a negative bend pins it at positive x. Touching the rail is free at first, and health falls only
// after it has scraped for a while.
TEST(Race, ABendCarriesWhoDoesNotSteerToItsOuterRailWhichCosts) {
  EmptyRoad road;
  road.race.journey.slide = 20;
  const auto isPinned = [&] { return road.car.ScrapesRail(); };
  ASSERT_TRUE(road.game.AdvanceUntil(isPinned, 10));
  EXPECT_EQ(road.Place().x > 0, road.race.journey.BendAt(road.Place().z) < 0);
  EXPECT_EQ(road.car.curHp, 100);
  road.game.Advance(0.6);
  EXPECT_LT(road.car.curHp, 100);
}

TEST(Race, ANearMissFillsTheBarOnceAndATouchDoesNot) {
  EmptyRoad road;
  // Returns the energy gained while passing one car. In 0.8 s the road moves by about 48 units, so
  // an obstacle set 20 ahead is well behind when the bar is read again.
  const auto energyFor = [&](float aside) {
    const int before = road.car.curEnergy;
    road.SetAhead("Car01", 20, aside);
    road.game.Advance(0.8);
    return road.car.curEnergy - before;
  };
  // A gap of 2.6 counts as a near miss and gives at least 10. At 6 the car is too far away, and at
  // 0.5 it is hit, so both may gain no more than 1.
  EXPECT_GE(energyFor(2.6f), 10);
  EXPECT_LE(energyFor(6), 1);
  EXPECT_LE(energyFor(0.5f), 1);
}

// The ramp stands before an obstacle at 40 and a finish at 60, and one jump has to deal with both.
// Full health at the end shows that the obstacle was cleared, and a race still in Sniping shows
// that the finish did not count.
TEST(Race, ARampThrowsTheCarOverObstaclesAndTheEndlessRoadHasNoFinish) {
  EmptyRoad road;
  road.SetAhead("ShangPo");
  road.SetAhead("JZX", 40);
  road.SetAhead("Pass", 60);
  ASSERT_TRUE(road.game.AdvanceUntil([&] { return road.car.State == RacingCarCtrl::CarState::Jumping; }, 1));
  // Steering is pressed in mid-air on purpose: the car must still land within 0.06 of the middle,
  // so a jump ignores it.
  road.car.TurningRight();
  ASSERT_TRUE(road.game.AdvanceUntil([&] { return road.Place().y > 4.4f; }, 1));
  EXPECT_LT(Time().Scale(), 1) << "time holds its breath";
  EXPECT_EQ(road.car.Speed.z, 90);
  road.game.Advance(1.2);
  EXPECT_EQ(Time().Scale(), 1);
  EXPECT_EQ(road.car.State, RacingCarCtrl::CarState::Running);
  EXPECT_NEAR(Length(Vec2{road.Place().x, road.Place().y}), 0, 0.06f);
  EXPECT_EQ(road.car.Speed.z, 60);
  EXPECT_EQ(road.car.curHp, 100);
  EXPECT_TRUE(RacingCtrl::IsSniping());
}

// After 0.5 s the car has come 30 units nearer and the taxi, still 200 away, must not have moved.
// By 1.8 s it has covered about 18 units, which is one second at its own speed, so it set off
// somewhere in between.
TEST(Race, WhatMovesSetsOffInTimeStopsAtTheKerbAndIsThrownAside) {
  EmptyRoad road;
  const Ref<RacingObstacleCtrl> taxi = road.SetAhead("Car05_Unharmed", 230, 0);
  const Ref<RacingObstacleCtrl> bin = road.SetAhead("LJX02", 170, 7);
  taxi->travel = {0, 0, -18};
  bin->travel = {3, 0, 0};
  const float start = taxi->Object().Position().z;
  road.game.Advance(0.5);
  EXPECT_EQ(taxi->Object().Position().z, start);
  road.game.Advance(1.3);
  EXPECT_NEAR(taxi->Object().Position().z, start - 18, 2);
  // The bin starts at x = 7 and moves 3 a second, which would take it to 12.4 if it ran for the
  // whole 1.8 s. It has to stop at 8.8.
  EXPECT_NEAR(bin->Object().Position().x, 8.8f, 0.1f);
  ASSERT_TRUE(road.game.AdvanceUntil([&] { return road.car.curHp < road.car.maxHp; }, 3));
  // A hit ends the obstacle's own travel, so that it does not work against the throw.
  EXPECT_EQ(taxi->travel, Vec3::Zero);
}

// With one health left, a single hit ends the run. Best distance, best score and tokens must
// already be stored when the state turns to Fail, before any window is closed.
TEST(Race, TheWreckEndsAnEndlessRunAndLeavingItRestoresTheWorld) {
  EmptyRoad road;
  const int tokens = ItemManager::Instance().GetItem(ItemType::Token);
  road.car.curHp = 1;
  road.SetAhead("LZ01");
  ASSERT_TRUE(road.game.AdvanceUntil([] { return RacingCtrl::CurrentState() == MissionState::Fail; }, 1));
  EXPECT_GT(road.race.maxDis, 70);
  EXPECT_EQ(RacingMgr::Instance().BestDis(), road.race.maxDis);
  EXPECT_EQ(RacingMgr::Instance().BestScore(), road.race.GetCurScore());
  EXPECT_EQ(ItemManager::Instance().GetItem(ItemType::Token) - tokens, road.race.GetTokenInfinite());
  EXPECT_TRUE(road.game.AdvanceUntil([&] { return road.Place().y > 0.5f; }, 1)) << "it is thrown up";

  road.race.maxDis = 1234;
  road.race.killZombiesNormal = 3;
  road.race.killZombiesChase = road.race.killZombiesStrong = 2;
  // Half the distance is 617, three normal zombies add 30 and two chasers 60, which makes 707. The
  // strong ones add nothing to it.
  EXPECT_EQ(road.race.GetCurScore(), 707);
  EXPECT_EQ(road.race.GetTokenInfinite(), 170);
  road.race.maxDis = 200'000;
  // About 162 times the distance pays only 30 times the tokens, so the reward does not grow in
  // proportion.
  EXPECT_EQ(road.race.GetTokenInfinite(), 5100);

  LoadingSceneManager::Instance().LoadUI(PanelName::HomePanel);
  road.game.Advance(4);
  EXPECT_FALSE(FairyUIManager::Instance().GetPanelObj(PanelName::AgentSuccessWindow));
  // Gravity and fog belong to the whole game and not to the race, so a value left behind would
  // show in the next scene.
  EXPECT_EQ(Physics().gravity.y, -9.81f);
  EXPECT_FALSE(Rendering().fog.enabled);
}

// The finish is crossed first and the deadly blow follows. Once isTriggerEnd is set, the wreck may
// no longer turn the win into a failure, and five seconds later only the victory panel may be
// there.
TEST(Race, ACarWreckedBehindTheFinishKeepsItsWin) {
  EmptyRoad road;
  road.race.infinite = false;
  road.SetAhead("Pass");
  ASSERT_TRUE(road.game.AdvanceUntil([&] { return road.race.isTriggerEnd; }, 1));
  road.car.OnHurt(1000, RacingCarCtrl::HurtType::Zombie);
  road.game.Advance(5);
  EXPECT_TRUE(FairyUIManager::Instance().PanelIsShow(PanelName::NewVictoryPanel));
  EXPECT_FALSE(FairyUIManager::Instance().GetPanelObj(PanelName::NewFailPanel));
  EXPECT_EQ(Time().Scale(), 1) << "the slow motion at the line is over";
}

TEST(Race, TheRoadIsLaidAfterAnOpeningCutScene) {
  GameTest game;
  // The row is copied before cgStart is changed, so the shared configuration stays as it was
  // loaded. The controller gets a pointer to this copy.
  RacingEntity track = *ConfigManager::Instance().GetRacingEntity("Racing_01_01");
  track.cgStart = "201";
  GameController::Instance().SetCurRacingEntity(&track);
  LoadingSceneManager::Instance().LoadScene();
  ASSERT_TRUE(game.AdvanceUntil([] { return RacingCtrl::CurrentState() == MissionState::CG; }));
  // During the cut scene no piece of road exists yet. The two pieces are there by the time the
  // prepare panel shows.
  EXPECT_TRUE(RacingCtrl::Instance->trackList.empty());
  ASSERT_TRUE(game.AdvanceUntil([] { return FairyUIManager::Instance().PanelIsShow(PanelName::PreparePanel); }, 60));
  EXPECT_FALSE(LoadingSceneManager::IsLoading());
  EXPECT_EQ(RacingCtrl::Instance->trackList.size(), 2);
}

// Each band's index is the first stage number it serves. With bands starting at 1, 5 and 13, stage
// 4 is drawn from the first, 12 from the second and 99 from the third.
TEST(Race, TheEndlessRoadDrawsFromTheBandOfTheStagesNumber) {
  GameTest game;
  RacingCtrl& race = StartRace(game, kEndlessRoad);
  race.stageElements.erase(race.stageElements.begin());  // that of the very first stage
  race.stageElements.front().index = 1;
  race.stageElements.resize(3);  // the later ones take up some of their stages again
  const auto bandOf = [&](int number) {
    // stageCount holds the stages already laid, so the draw for stage 5 needs a 4 here.
    race.stageCount = number - 1;
    const RacingStageCtrl* const drawn = race.GetRacingStageObj();
    const auto holdsIt = [drawn](const RacingStageElement& band) {
      return std::ranges::any_of(band.stageList, [drawn](const auto& stage) { return stage.Get() == drawn; });
    };
    // Gives the position of the band counted from 1. A stage found in none of the three bands
    // would give 4 and fail the comparison.
    return std::ranges::find_if(race.stageElements, holdsIt) - race.stageElements.begin() + 1;
  };
  EXPECT_EQ((std::array{bandOf(1), bandOf(4), bandOf(5), bandOf(12), bandOf(13), bandOf(99)}),
            (std::array<std::ptrdiff_t, 6>{1, 1, 2, 2, 3, 3}));
  // Now no band starts at or below stage 2, and the draw falls to the last band. Stage 3 is the
  // first to use the front one.
  race.stageElements.front().index = 3;
  EXPECT_EQ((std::array{bandOf(2), bandOf(3)}), (std::array<std::ptrdiff_t, 2>{3, 1}));
}

// The explosion hides the whole drum at once and switches the object off within two seconds. The
// object is only deactivated, never destroyed, which is why Activate can bring it back.
TEST(Race, ADrumBlowsUpWhenToldAndCanBeUsedAgain) {
  EmptyRoad road;
  SceneObject& object = road.race.Object().AddChild("Drum");
  object.SetPosition(road.Place());
  const SceneObject& whole = object.AddChild("BossOilDrum");
  RacingObstacleInfo& drum = object.Add<RacingObstacleInfo>();
  drum.DoBomb();
  EXPECT_FALSE(whole.IsActive());
  road.game.Advance(2);
  EXPECT_FALSE(object.IsActive());
  drum.Activate();
  EXPECT_TRUE(object.IsActive());
}

}  // namespace
