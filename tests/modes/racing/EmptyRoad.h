/*
 * Gives a test a race with a single bare stage, without zombies or obstacles, in which it can
 * place obstacles ahead of the car and start a burst.
 */
#pragma once

#include <gtest/gtest.h>

#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "game/modes/racing/road/RacingObstacleCtrl.h"
#include "game/modes/racing/road/RacingStageCtrl.h"
#include "tests/support/RaceDriver.h"

inline constexpr const char* kEndlessRoad = "Racing_01_03";

// The first car at its cruising speed, on a road without bends on which nothing stands but what the test sets there.
struct EmptyRoad {
  // The order of these members matters: the race is started in the game, and the car is taken from
  // the race.
  GameTest game;
  RacingCtrl& race = StartRace(game, kEndlessRoad);
  RacingCarCtrl& car = *race.carCtrl;

  EmptyRoad() {
    SceneObject& bare = Objects().Create("Bare");
    race.stageElements = {{.stageList = {&bare.Add<RacingStageCtrl>()}}};
    race.trackSpeedElements = {};
    race.journey.slide = 0;
    RemoveZombies(race);
    while (!race.obstacleList.empty()) race.obstacleList.back()->Recycle();
    game.Advance(2.1);
  }

  Vec3 Place() const { return car.Object().Position(); }

  Ref<RacingObstacleCtrl> SetAhead(const std::string& kind, float metres = 20, float aside = 0.3f) {
    const SceneObject& original = *LoadTemplate("Prefabs/Racing/Obstacle/Obstacle_" + kind);
    SceneObject& object = Clone(original, &race.Object(), Flat(Place()) + Vec3{aside, 0, metres});
    return object.Find<RacingObstacleCtrl>();
  }

  // A failed ASSERT leaves only this function, so the test itself runs on without the burst.
  void Burst() {
    car.AddEnergy(car.maxEnergy);
    ASSERT_TRUE(car.CheckBurstReady());
    car.ChangeRunningMode(RunningMode::Burst);
  }
};
