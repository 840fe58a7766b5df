/*
 * Sets zombies on an empty road and follows them through their states until they die, cling to the
 * car or are thrown off, and then checks the people in the car. ZombieRoad adds to the plain road
 * a way to place a zombie, a wait for a state and a record of announced scores. Zombies are held
 * by Ref, which turns empty when their object is destroyed, and the tests use that to see that a
 * body is gone.
 */
#include <gmock/gmock.h>

#include "engine/render/Renderer.h"
#include "game/core/notifications/RacingZombieDead.h"
#include "game/modes/racing/crew/RacingPlayerCtrl.h"
#include "game/modes/racing/crew/RacingTeammateCtrl.h"
#include "game/modes/racing/zombies/RacingZombieBomb.h"
#include "game/modes/racing/zombies/RacingZombieChase.h"
#include "game/npc/NpcModelController.h"
#include "tests/modes/racing/EmptyRoad.h"

namespace {

// An empty road that also collects the scores in the order of the deaths. The handler keeps a
// pointer to this fixture, so it can only be used while the fixture lives.
struct ZombieRoad : EmptyRoad {
  std::vector<int> tips;  // the scores that dying zombies have announced

  ZombieRoad() {
    EngineNotifications::RacingZombieDead.Add(&race, [this](int, const Vec3&, int score) { tips.push_back(score); });
  }

  // One who begins to walk at once, if he ever does.
  Ref<RacingZombieCtrl> SetZombie(const std::string& kind, float aside, float ahead = 30) {
    // The kind is the end of a template's name, so "Bomb" loads Zombie_Bomb. The result is
    // dereferenced at once, so the template must exist.
    const SceneObject& original = *LoadTemplate("Prefabs/Racing/Zombie/Zombie_" + kind);
    auto& zombie = *Clone(original, &race.Object(), Flat(Place()) + Vec3{aside, 0, ahead}).Find<RacingZombieCtrl>();
    zombie.Object().SetLocalScale(Vec3::One * 1.3f);
    zombie.idleDurationMin = zombie.idleDurationMax = 0;
    return &zombie;
  }

  // Returns false if the state is not reached in time. The zombie is read after each step, so it
  // must not be destroyed before the awaited state appears.
  bool Awaits(const Ref<RacingZombieCtrl>& zombie, StateID state, double seconds = 3) {
    return game.AdvanceUntil([&] { return zombie->CurStateID() == state; }, seconds);
  }
};

// Each zombie stands nearly in the car's path, 30 units ahead, and is reached in about half a
// second. He loses his skeleton on dying, flies up and is removed within a few seconds.
TEST(Zombies, EachKindIsRunOverOnceAndLeavesNothingInTheMission) {
  ZombieRoad road;
  for (const char* const kind : {"Normal", "Chase", "Bomb", "Strong"}) {
    const Ref<RacingZombieCtrl> zombie = road.SetZombie(kind, 0.3f);
    ASSERT_TRUE(road.Awaits(zombie, StateID::Die)) << kind;
    EXPECT_FALSE(zombie->humanSkeleton);
    road.game.Advance(0.3);
    ASSERT_TRUE(zombie);
    EXPECT_GT(zombie->BoneNode(HumanBone::Hips)->Position().y, 1.5f) << "he is thrown into the air";
    road.game.Advance(3);
    EXPECT_FALSE(zombie);
  }
  // All four announce a score, 60 together, but only the 10 of the normal one and the 30 of the
  // chaser enter the race's score.
  EXPECT_THAT(road.tips, testing::ElementsAre(10, 30, 10, 10));
  EXPECT_EQ(road.race.GetCurScore(), road.race.maxDis / 2 + 40);
  EXPECT_EQ(road.car.curHp, road.car.maxHp);
  EXPECT_THAT(road.race.AllNpcList, testing::IsEmpty());
  EXPECT_THAT(road.race.DieBehaviorAbleList, testing::IsEmpty());
}

TEST(Zombies, AWandererKeepsToTheRoadAStrongOneStandsAndAStoutOneBurstsAheadOfTheCar) {
  ZombieRoad road;
  // He starts at x = 12, outside the limit, and must have come inside 9.9 by the time the stout
  // one attacks.
  const Ref<RacingZombieCtrl> wanderer = road.SetZombie("Normal", 12, 200);
  wanderer->seekType = RacingZombieCtrl::SeekType::Random;
  const Ref<RacingZombieCtrl> strong = road.SetZombie("Strong", 5, 200);
  const Ref<RacingZombieCtrl> stout = road.SetZombie("Bomb", -5, 200);
  auto& bomb = dynamic_cast<RacingZombieBomb&>(*stout);
  // With both ends of the range at 120 there is only one distance at which he can burst. From 200
  // units the car needs little more than a second to get there.
  bomb.bombDisMin = bomb.bombDisMax = 120;

  ASSERT_TRUE(road.Awaits(stout, StateID::Attack));
  EXPECT_NEAR(stout->Object().Position().z - road.Place().z, 120, 3);
  EXPECT_LT(wanderer->Object().Position().x, 9.9f);
  EXPECT_EQ(strong->CurStateID(), StateID::Idle);
  road.game.Advance(0.55);
  EXPECT_FALSE(stout);
  EXPECT_THAT(road.tips, testing::ElementsAre(10));
}

// The chaser holds on about one unit beside the car and claws 6 health away in 5.1 s. The obstacle
// is set 2.1 aside, where it catches him but misses the car, so no more health is lost.
TEST(Zombies, AChaserClingsAndClawsUntilAnObstacleScrapesHimOff) {
  ZombieRoad road;
  const Ref<RacingZombieCtrl> chaser = road.SetZombie("Chase", 6);
  ASSERT_TRUE(road.Awaits(chaser, StateID::Attack));
  EXPECT_NEAR(chaser->Object().Position().x, road.Place().x + 1, 0.3f);
  road.game.Advance(5.1);
  EXPECT_EQ(road.car.curHp, road.car.maxHp - 6);
  EXPECT_EQ(road.car.Speed.z, 60) << "he neither holds the car back nor is run over by it";

  road.SetAhead("Car01", 20, 2.1f);
  ASSERT_TRUE(road.Awaits(chaser, StateID::Die, 1));
  road.game.Advance(3);
  EXPECT_THAT(road.tips, testing::ElementsAre(30));
  EXPECT_EQ(road.car.curHp, road.car.maxHp - 6);
  EXPECT_FALSE(chaser);
}

// The burst begins while the first chaser is in the air. He stays in Jump but is carried forward,
// is gone later and never costs any health. The second one must stay in Seek for as long as the
// burst is checked.
TEST(Zombies, AChaserWhoIsThrownOffInHisLeapNeverClawsAndNoneFollowsABurst) {
  ZombieRoad road;
  const Ref<RacingZombieCtrl> leaper = road.SetZombie("Chase", -6);
  ASSERT_TRUE(road.Awaits(leaper, StateID::Jump));
  road.Burst();
  const float thrownAt = leaper->Object().Position().z;
  const Ref<RacingZombieCtrl> late = road.SetZombie("Chase", 6);
  road.game.Advance(0.8);
  EXPECT_EQ(leaper->CurStateID(), StateID::Jump);
  EXPECT_GT(leaper->Object().Position().z, thrownAt);
  EXPECT_EQ(late->CurStateID(), StateID::Seek);
  road.game.Advance(4);
  EXPECT_FALSE(leaper);
  EXPECT_EQ(road.car.curHp, road.car.maxHp);
}

// Five chasers come from the left, 30 to 70 units ahead. The pool has eight places and only the
// first four get filled, so a fifth on the same side may not take one of the other four.
TEST(Zombies, TheFifthOnOneSideFindsNoPlace) {
  ZombieRoad road;
  for (int count = 0; count < 5; ++count) road.SetZombie("Chase", -4, 30.0f + 10 * count);
  road.game.Advance(2.2);
  std::vector<bool> taken;
  for (const Ref<RacingZombieCtrl>& place : road.car.attachZombiesPool) taken.push_back(static_cast<bool>(place));
  EXPECT_THAT(taken, testing::ElementsAre(true, true, true, true, false, false, false, false));
}

TEST(Zombies, WearTheirSimplerMeshOnlyFarAhead) {
  ZombieRoad road;
  const Ref<RacingZombieCtrl> zombie = road.SetZombie("Strong", 6, 100);
  road.game.Frames(2);
  const SkinnedMeshRenderer& body = *zombie->npcModelCtrl->smr_Default;
  // Holds the far mesh itself, because the renderer changes to the finer one when the car has come
  // about 78 units nearer.
  const std::shared_ptr<Mesh> far = body.mesh;
  road.game.Advance(1.3);
  EXPECT_LT(3 * far->positions.size(), body.mesh->positions.size());
  // The simpler mesh is worn on the same skeleton, so it needs one bind pose for each bone.
  EXPECT_EQ(far->bindPoses.size(), body.bones.size());
}

// Turning takes precedence over the burst in the driver's pose, and DriveBurst returns when the
// turn ends. On the endless road he rides alone, while on a track a hit makes one flash for him
// and one for his teammate.
TEST(RaceCrew, TheDriverFollowsTheCarAndTheTeammateRidesOnTracksOnly) {
  using enum RacingPlayerCtrl::State;
  {
    EmptyRoad road;
    const RacingPlayerCtrl& driver = *road.car.Object().FindBelow<RacingPlayerCtrl>();
    EXPECT_FALSE(road.car.Object().FindBelow<RacingTeammateCtrl>());
    road.Burst();
    road.car.TurningLeft();
    road.game.Frames();
    EXPECT_EQ(driver.CurState(), TrunLeft);
    road.car.StopTurning();
    road.game.Frames();
    EXPECT_EQ(driver.CurState(), DriveBurst);
  }
  GameTest game;
  RacingCarCtrl& car = *StartRace(game, "Racing_01_01").carCtrl;
  // Counts the visible parts below a seat that are lit up at the moment; hidden ones are left out.
  const auto flashOn = [](const SceneObject& seat) {
    return std::ranges::count_if(seat.FindAllBelow<Renderer>(), [](Renderer* part) {
      return part->IsEnabled() && part->OwnMaterial().GetFloat("_AddValue") > 0;
    });
  };
  const auto flashing = [&] { return flashOn(*car.playerContainer) + flashOn(*car.teammateContainer); };
  EXPECT_EQ(flashing(), 0);
  car.OnHurt(1, RacingCarCtrl::HurtType::Obstacle);
  EXPECT_TRUE(game.AdvanceUntil([&] { return flashing() == 2; }, 1));
  EXPECT_TRUE(game.AdvanceUntil([&] { return flashing() == 0; }, 1));
}

}  // namespace
