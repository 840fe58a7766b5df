/*
 * Fires guns down a row of targets and checks who is hit, how hard and when, along with what a
 * shot sets off around it: blasts, blood, echoes, panic. Targets are put along z in the line of
 * fire, DoShoot starts the shot, and advancing the time lets tracers, effects and sounds run. The
 * blows are then read from the Dummy objects or from the hit points of people. One test hands
 * FollowBullet a list of hits instead, without gun or physics.
 */
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioMixer.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/Camera.h"
#include "game/combat/HitInfo.h"
#include "game/core/GameManager.h"
#include "game/core/notifications/KillShow.h"
#include "game/effects/EffectController.h"
#include "game/npc/NpcCollider.h"
#include "game/npc/NpcController.h"
#include "game/npc/props/PropBase.h"
#include "game/player/weapons/BulletPath.h"
#include "tests/player/GunFixture.h"
#include "tests/support/AllocationCounter.h"

namespace {

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::Field;
using testing::FloatNear;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;

class ShotTest : public GunFixture {
 protected:
  static constexpr float kChestHeight = 1.2f;

  template <class T>
  T& Place(std::string_view path, const std::string& name, Vec3 position) {
    SceneObject& placed = Clone(*LoadTemplate(path), &mission.Object(), position);
    // Hits are counted per name, so targets meant to be separate need different names.
    placed.name = name;
    return *placed.Find<T>();
  }
  // At x 0 his chest is in the line of fire. He survives a few shots.
  NpcController& Person(const std::string& name, float x, float z) {
    auto& npc = Place<NpcController>("Npc/Bystander", name, {x, -kChestHeight, z});
    npc.maxHp = 10000;
    return npc;
  }
};

TEST_F(ShotTest, AShotgunsPelletsShareItsDamageAndComeToEachTargetAsOneBlow) {
  constexpr char kShotgun[] = "209";
  WeaponController& gun = Take(kShotgun);
  const float damage = gun.weaponProperty.damage;
  Dummy& near = Put("Near", Tag_NpcBody, 20);
  const Dummy& far = Put("Far", Tag_NpcBody, 100);

  gun.DoShoot();
  ASSERT_THAT(near.blows, SizeIs(1));
  EXPECT_FLOAT_EQ(near.blows[0].damage, damage);
  EXPECT_THAT(far.blows, IsEmpty());

  // So small a target stops only the pellet in the middle.
  near.Object().SetActive(false);
  Dummy& small = Put("Small", Tag_NpcBody, 80);
  small.Object().SetLocalScale({0.1f, 0.1f, 1});
  Advance(3);
  gun.DoShoot();
  ASSERT_THAT(small.blows, SizeIs(1));
  ASSERT_THAT(far.blows, SizeIs(1));
  // Eight pellets fly: the one in the middle meets the small target with 1/8 of the damage, and
  // the other seven pass it and reach the far one as a single blow of 7/8.
  EXPECT_FLOAT_EQ(small.blows[0].damage, damage / 8);
  EXPECT_FLOAT_EQ(far.blows[0].damage, damage * 7 / 8);
}

TEST_F(ShotTest, ABulletGoesThroughGlassIntoTwoTargetsOnceItsTracerHasArrived) {
  WeaponController& gun = Take(kBoltRifle);
  Put("Pane", Tag_Glass, 100);
  const Dummy& first = Put("First", Tag_NpcBody, 102);
  const Dummy& second = Put("Second", Tag_NpcHead, 104);
  Put("Wall", Tag_Building, 106);
  const Dummy& sheltered = Put("Sheltered", Tag_NpcBody, 108);

  // Glass in the way makes the blow wait for the tracer, so nothing has landed yet in this frame.
  // Without a pane a person is struck within DoShoot itself.
  gun.DoShoot();
  EXPECT_THAT(first.blows, IsEmpty());
  Advance(0.3);
  ASSERT_THAT(first.blows, SizeIs(1));
  EXPECT_FLOAT_EQ(first.blows[0].damage, gun.weaponProperty.damage);
  EXPECT_NEAR(first.blows[0].point.z, 102, 0.02f);
  EXPECT_EQ(first.blows[0].hitType, HitType::Bullet);
  EXPECT_THAT(second.blows, SizeIs(1));
  EXPECT_THAT(sheltered.blows, IsEmpty());
}

TEST_F(ShotTest, AnArmBeforeHisFaceDoesNotSaveHim) {
  struct Case {
    std::string what;
    HumanBone first;
    std::string_view between;
    HitPos struck;
  };
  // The bullet meets the parts in the order of the list. After an arm it may still find the head
  // of the same person, which then counts instead, but a building between them ends the search,
  // and a chest struck first stays the answer.
  for (const Case& each : {Case{"through the arm", HumanBone::RightLowerArm, Tag_Glass, HitPos::Head},
                           Case{"a wall is between", HumanBone::RightLowerArm, Tag_Building, HitPos::RightArm},
                           Case{"through his chest", HumanBone::Chest, Tag_Glass, HitPos::Body}}) {
    SceneObject& root = mission.Object().AddChild("Root");
    const auto put = [&root](std::string_view tag) -> SceneObject& {
      // The shared name makes the parts one person, so one impact is expected from three hits.
      SceneObject& part = root.AddChild("Rival");
      part.tag = tag;
      return part;
    };
    SceneObject& first = put(Tag_NpcBody);
    first.Add<NpcCollider>().bone = each.first;
    SceneObject& head = put(Tag_NpcHead);
    head.Add<NpcCollider>().bone = HumanBone::Head;
    const RayHit hits[] = {{.object = &first}, {.object = &put(each.between)}, {.object = &head}};
    const std::vector<BulletImpact> impacts = FollowBullet(hits, Penetration::No);
    ASSERT_THAT(impacts, SizeIs(1)) << each.what;
    EXPECT_EQ(dynamic_cast<const NpcCollider&>(*impacts[0].target).GetHitPos(), each.struck) << each.what;
    Destroy(root);
  }
}

TEST_F(ShotTest, TagsAndPenetrationDecideWhoIsHit) {
  struct Slab {
    std::string name;
    std::string_view tag;
    std::size_t blows;
  };
  struct Case {
    std::string what;
    bool penetrates;
    std::vector<Slab> slabs;
  };
  const std::vector<Case> cases = {
      {"one name is one target", true, {{"A", Tag_NpcHead, 1}, {"A", Tag_NpcBody, 0}, {"B", Tag_NpcBody, 1}}},
      {"a soft bullet stays in the first", false, {{"A", Tag_NpcBody, 1}, {"B", Tag_NpcBody, 0}}},
      {"and in glass", false, {{"A", Tag_Glass, 0}, {"B", Tag_NpcBody, 0}}},
      {"a prop stops any bullet", true, {{"A", Tag_Prop, 1}, {"B", Tag_NpcBody, 0}}},
      {"so does a missile", true, {{"A", Tag_Missile, 1}, {"B", Tag_NpcBody, 0}}},
      {"a tank, then the hull", true, {{"A", Tag_VitalPart, 1}, {"B", Tag_Vehicle, 0}, {"C", Tag_NpcBody, 0}}},
      {"what has no tag is passed", true, {{"A", "", 0}, {"B", Tag_NpcBody, 1}}},
  };
  for (const Case& each : cases) {
    WeaponController& gun = Take(kSelfLoader);
    gun.bulletPenetrate = each.penetrates;
    std::vector<Dummy*> dummies;
    // The size is read before the push, so the slabs stand at 2, 3 and 4, in the order of the
    // case.
    for (const Slab& slab : each.slabs) dummies.push_back(&Put(slab.name, slab.tag, 2.0f + dummies.size()));
    gun.DoShoot();
    for (std::size_t i = 0; i < dummies.size(); ++i) {
      EXPECT_THAT(dummies[i]->blows, SizeIs(each.slabs[i].blows)) << each.what << ", slab " << i;
      Destroy(dummies[i]->Object());
    }
  }
}

TEST_F(ShotTest, APersonInPlainViewIsHitInTheFrameOfThePress) {
  const Dummy& far = Put("Far", Tag_NpcBody, 450);
  Take(kBoltRifle).DoShoot();
  EXPECT_THAT(far.blows, SizeIs(1));
}

TEST_F(ShotTest, BloodStaysOnAWallRightBehindAPersonUnlessThePlayerHasSwitchedItOff) {
  Put("Person", Tag_NpcBody, 20);
  Put("Wall", Tag_Building, 20.8f);
  const auto stainsAfterAShot = [this](bool blood) {
    // The round without blood has to run first, since the stain of the other stays on the wall and
    // would be counted.
    GameManager::Instance().SetBloodEffect(blood);
    WeaponController& gun = Take(kBoltRifle);
    gun.DoShoot();
    Advance(5);
    // Five seconds leave time for passing effects to end. The limit of 20.5 lies between the
    // person at 20 and the wall at 20.8, so effects on the person do not count.
    return std::ranges::count_if(Objects().FindAll<EffectController>(),
                                 [](const EffectController* effect) { return effect->Object().Position().z > 20.5f; });
  };
  EXPECT_EQ(stainsAfterAShot(false), 0);
  EXPECT_EQ(stainsAfterAShot(true), 1);
}

TEST_F(ShotTest, ATracerOutlivesItsTargetAndItsGun) {
  Put("Pane", Tag_Glass, 300);
  Dummy& gone = Put("Gone", Tag_NpcBody, 301);
  const Dummy& stays = Put("Stays", Tag_NpcBody, 302);
  Take(kBoltRifle).DoShoot();
  Destroy(gone.Object());
  Advance(1);
  EXPECT_THAT(stays.blows, SizeIs(1));

  Take(kBoltRifle).DoShoot();
  Take(kSelfLoader);
  // No time passes after the second shot, so its blow is still pending: changing guns must not
  // deliver it early.
  EXPECT_THAT(stays.blows, SizeIs(1));
}

TEST_F(ShotTest, AShootablePropNeedsAClearShot) {
  Dummy& pane = Put("Pane", Tag_Glass, 20);
  const auto& drum = Place<PropBase>("Props/OilDrum", "Drum", {0, -0.4f, 30});
  const Dummy& behind = Put("Behind", Tag_NpcBody, 60);
  WeaponController& gun = Take(kSelfLoader);
  gun.DoShoot();
  Advance(1);
  // Behind glass the drum neither goes off nor stops the bullet, which flies on to the person at
  // 60. In plain view it goes off and takes the bullet, so that person's count stays at one.
  EXPECT_FALSE(drum.IsTrigger());
  EXPECT_THAT(behind.blows, SizeIs(1));

  Destroy(pane.Object());
  gun.DoShoot();
  Advance(0.1);
  EXPECT_TRUE(drum.IsTrigger());
  EXPECT_THAT(behind.blows, SizeIs(1));
}

TEST_F(ShotTest, AnExplodingBulletHurtsThoseNearbyAndItsOwnVictimOnlyOnce) {
  const NpcController& victim = Person("Victim", 0, 30);
  const NpcController& neighbour = Person("Neighbour", 0.7f, 30);
  const NpcController& stranger = Person("Stranger", 3, 30);
  const auto& hydrant = Place<PropBase>("Props/Hydrant", "Hydrant", {-0.8f, -0.5f, 30});
  WeaponController& gun = Take("206");
  gun.DoShoot();
  Frames(2);
  const float damage = gun.weaponProperty.damage;
  // The victim is struck by the bullet and also stands in its blast; counting both would make this
  // twice the damage. The blast reaches 0.7 and 0.8 to the sides but not 3.
  EXPECT_FLOAT_EQ(victim.maxHp - victim.curHp, damage);
  EXPECT_FLOAT_EQ(neighbour.maxHp - neighbour.curHp, damage);
  EXPECT_EQ(stranger.curHp, stranger.maxHp);
  EXPECT_TRUE(hydrant.IsTrigger());
}

TEST_F(ShotTest, AFarWallReturnsTheShotFromItsSideAfterTheTimeThatSoundNeeds) {
  Put("Wall", Tag_Building, 100);
  Take(kBoltRifle).DoShoot();
  const auto echo = Resources().Load<AudioClip>("Audios/Gun/echo");
  // Sound goes 100 there and 100 back at 343 per second, 0.583 s in all. The echo must be absent
  // at 0.533 s and playing at 0.633 s, from straight ahead.
  Advance(2 * 100 / 343.0 - 0.05);
  EXPECT_THAT(Audio().Voices(), Not(Contains(Field(&Voice::clip, echo))));
  Advance(0.1);
  EXPECT_THAT(Audio().Voices(), Contains(AllOf(Field(&Voice::clip, echo),
                                               Field(&Voice::direction, Field(&Vec3::z, FloatNear(1, 0.01f))))));
}

TEST_F(ShotTest, WithAMufflerOnlyTheImpactFrightens) {
  Put("Wall", Tag_Building, 50);
  const NpcController& nearImpact = Person("NearImpact", 3, 49);
  const NpcController& nearGun = Person("NearGun", 10, 10);
  WeaponController& gun = Take(kSelfLoader);
  player.bulletPanicAble = true;
  // The muffled shot comes first, while nobody near the gun has been frightened; afterwards the
  // same check could not tell the two shots apart.
  gun.upgradeData->mufflerLevel = 1;
  gun.DoShoot();
  Advance(1);
  EXPECT_TRUE(nearImpact.EffectedPanic());
  EXPECT_FALSE(nearGun.EffectedPanic());

  gun.upgradeData->mufflerLevel = 0;
  gun.DoShoot();
  EXPECT_TRUE(nearGun.EffectedPanic());
}

TEST_F(ShotTest, InPvpTheKillCameraIsGivenAnybodyWhoWasHit) {
  Person("Opponent", 0, 30);
  WeaponController& gun = Take(kSelfLoader);
  gun.DoShoot();
  EXPECT_EQ(gun.GetLastNpcHitInfo(), nullptr);
  // The hit was recorded by the earlier shot. The mission type is looked at when the hit is asked
  // for, so no second shot is needed.
  GameController::Instance().missionType = MissionType::Pvp;
  ASSERT_NE(gun.GetLastNpcHitInfo(), nullptr);
  EXPECT_EQ(gun.GetLastNpcHitInfo()->hitAble->GetName(), "Opponent");
}

TEST_F(ShotTest, AimingAllocatesNothing) {
  mission.UseBallistics = true;
  Put("Wall", Tag_Building, 200);
  Take(kBoltRifle).SetCross(1);
  Advance(2);
  const AllocationCounter allocations;
  Advance(1);
  EXPECT_EQ(allocations.Count(), 0);
}

TEST_F(ShotTest, TheGunWaitsForTheKillCameraBeforeItKicks) {
  WeaponController& gun = Take(kSelfLoader);
  // With a listener on KillShow the gun holds its kick back until RaiseKill. The second press
  // falls into that wait and fires nothing, so one bullet is counted.
  EngineNotifications::KillShow.Add(&mission, [] {});
  gun.DoShoot();
  gun.DoShoot();
  Advance(1);
  EXPECT_FALSE(gun.IsFire());
  EXPECT_EQ(mission.ShootBulletNum, 1);
  EngineNotifications::RaiseKill(false);
  EXPECT_TRUE(gun.IsFire());
}

TEST_F(ShotTest, ABudgetOfThreeAllowsTwoShots) {
  WeaponController& gun = Take(kSelfLoader);
  gun.BulletAmount = 3;
  // Two presses fire; the third fires nothing and reports the end instead. Checking before each
  // press shows that the report does not come early.
  for (int press = 0; press < 3; ++press) {
    EXPECT_THAT(mission.heard, IsEmpty());
    gun.DoShoot();
    Advance(1);
  }
  EXPECT_EQ(mission.ShootBulletNum, 2);
  EXPECT_THAT(mission.heard, ElementsAre("exhausted"));
}

TEST_F(ShotTest, TheCardForUnlimitedBulletsNeverCountsInTheMainCampaign) {
  const WeaponController& gun = Take(kSelfLoader);
  mission.CardEquiped = std::make_shared<FightAddition>(FightAdditionType::子弹无限, 1);
  EXPECT_FALSE(gun.CheckBulletInfinity());
  GameController::Instance().missionType = MissionType::Special;
  EXPECT_TRUE(gun.CheckBulletInfinity());
}

}  // namespace
