/*
 * Checks bullets, tracers and the mask of the shared PoolManager by counting how often the
 * callbacks handed to it run. The fixture loads a scene, the tests fire into it, and Advance moves
 * game time on so that pending callbacks can run.
 */
#include "game/npc/PoolManager.h"

#include <gmock/gmock.h>

#include "game/effects/FireLine.h"
#include "tests/support/GameTest.h"

namespace {

using testing::Test;
using Target = PoolManager::NpcBulletTarget;
using Bullet = PoolManager::NpcBulletType;

class PoolManagerTest : public Test, public GameTest {
 protected:
  PoolManagerTest() { Load("empty"); }

  static PoolManager& Pools() { return PoolManager::Instance(); }
  PoolManager::Callback Count() {
    return [this] { ++calls; };
  }
  void Fire(Target target, Bullet type) { Pools().CreateBullet(target, type, {0, 0, 40}, Vec3::Zero, Count()); }

  int calls = 0;
};

TEST_F(PoolManagerTest, OnlyRifleBulletsAtThePlayerAreCapped) {
  for (int shot = 0; shot < 7; ++shot) {
    Fire(Target::Player, Bullet::Rifle);
    Fire(Target::Player, Bullet::Pistol);
    Fire(Target::Npc, Bullet::Rifle);
  }
  Advance(0.5);
  // Seven shots of each kind were fired, but only five rifle shots at the player called back, so
  // the sum is 19. The single shot after the reload must still count, which makes 20.
  EXPECT_EQ(calls, 5 + 7 + 7);
  EXPECT_EQ(Pools().GetBulletVisableCount(Target::Player, Bullet::Rifle), 0);

  // The pooled bullets go with their scene.
  Load("empty");
  Fire(Target::Player, Bullet::Rifle);
  Advance(0.5);
  EXPECT_EQ(calls, 20);
}

TEST_F(PoolManagerTest, ThePlayerSeesTheLastThreeMetresOfABullet) {
  EXPECT_EQ(PoolManager::GetBulletBornPos(Target::Player, {0, 0, 10}, Vec3::Zero), (Vec3{0, 0, 3}));
  EXPECT_EQ(PoolManager::GetBulletBornPos(Target::Npc, {0, 0, 10}, Vec3::Zero), (Vec3{0, 0, 10}));
}

TEST_F(PoolManagerTest, EveryTracerArrivesOnceAndAShortOneAtOnce) {
  const auto type = PoolManager::FireLineType::PlayerSniper;
  const FireLine* const first = Pools().GetFireLine(type);
  Pools().PlayFireLine(type, Vec3::Zero, {0, 0, 4.99f}, Count());
  EXPECT_EQ(calls, 1);

  // None of the eight long ones may call back inside PlayFireLine, so the count stays at 1 and
  // reaches 1 + 8 = 9 with time.
  for (int shot = 0; shot < 8; ++shot) Pools().PlayFireLine(type, Vec3::Zero, {0, 0, 200}, Count());
  EXPECT_EQ(calls, 1);
  Advance(1);
  EXPECT_EQ(calls, 9);
  EXPECT_EQ(Pools().GetFireLine(type), first);
}

TEST_F(PoolManagerTest, TheMaskWorksInEveryScene) {
  for (int scene = 1; scene <= 2; ++scene) {
    Pools().ShowMask([this] { Pools().HideMask(Count()); });
    Advance(1.5);
    EXPECT_EQ(calls, scene);
    Load("empty");
  }
}

}  // namespace
