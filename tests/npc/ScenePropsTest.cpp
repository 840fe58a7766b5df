/*
 * Tests the street props, each of which is set off by hits on its ScenePropCollider and then
 * falls, bursts, leaks or moves according to its kind. People and other props are tied to them
 * through events sent by Link, which decide who is harmed or told when a prop goes off. Most tests
 * place their props and people, run two frames, hit a prop and advance the stage, then read
 * deaths, events, outlines and positions.
 */
#include <gmock/gmock.h>

#include "engine/physics/Collider.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "game/core/EventsManager.h"
#include "game/core/notifications/Gps.h"
#include "game/effects/EffectController.h"
#include "game/effects/HighlightingCtrl.h"
#include "game/npc/sceneprops/ScenePropCollider.h"
#include "tests/support/PeopleStage.h"

namespace {

class Street : public PeopleStage {
 public:
  static ScenePropController& Put(const std::string& kind, Vec3 position = {}) {
    return *Clone(*LoadTemplate("SceneProps/" + kind), nullptr, position).Find<ScenePropController>();
  }
  static void ShootAt(const ScenePropController& prop, float damage = 1, HitType type = HitType::Bullet) {
    prop.Object().FindBelow<ScenePropCollider>()->OnHit({.damage = damage, .hitType = type});
  }
  // The event runs from other to prop, the reverse of the parameter order. For the two linking
  // types, a wish of 1 makes the link and 0 undoes it; for the gate, 1 opens and 2 closes.
  static void Link(MissionEventType type, const Component& prop, const Component& other, const char* wish) {
    EventsManager::Instance().ThrowEvent(type, &other.Object(), &prop.Object(), {wish});
  }
  // Counts active effects in the whole scene, not just those of one prop, so it suits only a stage
  // where nothing else shows an effect.
  static int EffectsShown() {
    return std::ranges::count_if(Objects().FindAll<EffectController>(),
                                 [](const EffectController* effect) { return effect->Object().IsActive(); });
  }
};

TEST(SceneProps, WhatEachRowDoesToAManBesideIt) {
  using enum HitType;
  const struct {
    const char* kind;
    // Kinds with a height hang above the man and have to fall before they can do harm; the rest
    // stand on the ground.
    float height;
    HitType death;
    bool frightens;
    bool outlined;
  } cases[] = {
      {"Flowerpot", 8, Collide, true, true},
      {"Billboard", 8, Collide, true, true},
      {"AirConditioner", 8, Collide, true, true},
      {"OilDrum", 0, Bomb, true, true},
      {"ElectricBox", 0, Electric, true, true},
      {"FluidDrum", 0, Gas, true, true},
      {"Ladder", 0, Drop, false, true},
      {"ManholeCover", 0, Drop, false, false},
      {"Railing", 0, Drop, false, false},
      {"Plank", 0, Drop, false, true},
      {"Bottle", 0, None, true, true},
      {"Bin", 0, None, false, false},
      {"Roadblock", 0, None, false, true},
      {"Hydrant", 0, None, true, true},
      {"Lamp", 0, None, false, false},
      {"WireMesh", 0, None, false, false},
      {"Radio", 0, None, true, true},
  };
  for (const auto& expected : cases) {
    SCOPED_TRACE(expected.kind);
    Street street;
    const ScenePropController& prop = street.Put(expected.kind, {0, expected.height, 0});
    const NpcController& beside = street.Place({1, 0, 1});
    NpcController& witness = street.Place({0, 0, -5.5f});
    witness.affectedPanicLevel = PanicLevel::Level_1;
    street.Frames(2);
    const Ref part = prop.Object().FindBelow<ScenePropCollider>();
    // Sent for all kinds alike, so those that harm the people tied to them have a victim. The rows
    // with None show that the link by itself kills nobody.
    street.Link(MissionEventType::陷阱类道具关联, prop, beside, "1");
    EngineNotifications::RaiseGps(true);
    EXPECT_EQ(prop.Object().Find<HighlightingCtrl>()->IsShown(), expected.outlined);

    part->OnHit({.damage = 1, .hitType = Bullet});
    part->OnHit({.damage = 1, .hitType = Bullet});
    street.Advance(0.3);
    // The strict check, which also demands calm where no fright is expected, is limited to props
    // that kill nobody and have no way to fall. Elsewhere a corpse could frighten the witness on
    // its own account, or the prop is still in the air after 0.3 seconds.
    if (expected.height == 0 && expected.death == None) {
      EXPECT_EQ(witness.EffectedPanic(), expected.frightens);
    }
    street.Advance(4);
    EXPECT_EQ(street.Heard(MissionEventType::目标死亡, prop).size(), 1u);
    EXPECT_EQ(beside.IsAlive(), expected.death == None);
    EXPECT_EQ(beside.CurHitType(), expected.death);
    EXPECT_TRUE(witness.IsAlive());
    // Deliberately one-sided: an expected fright must have come by now, but an unexpected one is
    // let pass, since a death nearby can cause it.
    EXPECT_TRUE(witness.EffectedPanic() || !expected.frightens);
    EXPECT_FALSE(prop.Object().Find<HighlightingCtrl>()->IsShown());
    // Allows heights from -0.2 to 1.6. That leaves room for parts of different shapes, yet
    // excludes one still hanging at 8.
    EXPECT_NEAR(part->Object().Position().y, 0.7, 0.9) << "it lies on the ground";
  }
}

TEST(SceneProps, HitPointsAndShieldDecideWhenOneGoesOff) {
  Street street;
  ScenePropController& prop = street.Put("OilDrum");
  prop.maxHp = 10;
  prop.invincible2Player = true;
  street.Frames(2);
  EngineNotifications::RaiseGps(true);
  EngineNotifications::RaiseGps(false);
  EXPECT_EQ(street.EffectsShown(), 1);

  // The shield refuses the bullet despite its damage of 100. The hits of type Npc do count: the
  // first takes 10 down to 4, and the second uses up the rest and sets the drum off.
  street.ShootAt(prop, 100);
  street.ShootAt(prop, 6, HitType::Npc);
  EXPECT_EQ(prop.curHp, 4);
  // isActive means that the prop has gone off, not that it is ready to, so it must still be false
  // with 4 points left.
  EXPECT_FALSE(prop.isActive);
  street.ShootAt(prop, 6, HitType::Npc);
  street.Advance(30);
  EXPECT_TRUE(prop.isActive);
  EXPECT_EQ(street.EffectsShown(), 0);
}

TEST(SceneProps, GasKillsLatecomersButABurntOutDrumOrAPotAtRestDoesNot) {
  Street street;
  const ScenePropController& gas = street.Put("FluidDrum");
  const ScenePropController& oil = street.Put("OilDrum", {20, 0, 0});
  street.Put("Flowerpot", {20, 1, 1});
  street.Frames(2);
  street.ShootAt(gas);
  street.ShootAt(oil);
  street.Advance(20);
  const NpcController& choked = street.Place({0, 0, 1});
  // Stands beside the spent drum and on the spot of the pot at once, so his survival covers both.
  // Like the other man, he arrives twenty seconds after the shots.
  const NpcController& spared = street.Place({20, 0, 1});
  street.Advance(0.5);
  EXPECT_FALSE(choked.IsAlive());
  EXPECT_TRUE(spared.IsAlive());
}

TEST(SceneProps, ALadderSparesWhoHasLeftItAndTellsThoseWhoWait) {
  using enum MissionEventType;
  Street street;
  const ScenePropController& ladder = street.Put("Ladder");
  const NpcController& above = street.Place({3, 0, 0});
  const NpcController& waiting = street.Place({6, 0, 0});
  street.Frames(2);
  // Linking twice and undoing it once must leave him free, so repeated links do not pile up.
  for (const char* const wish : {"1", "1", "0"}) street.Link(陷阱类道具关联, ladder, above, wish);
  // The repeat must not bring a second message, and the unknown wish must not undo the link;
  // exactly one event is expected when the ladder goes.
  for (const char* const wish : {"1", "1", "?"}) street.Link(触发类道具关联, ladder, waiting, wish);
  // The target here is a person and not a prop, so this must tie nobody to anything.
  street.Link(陷阱类道具关联, above, waiting, "1");

  street.ShootAt(ladder);
  EXPECT_TRUE(above.IsAlive());
  EXPECT_TRUE(waiting.IsAlive());
  EXPECT_EQ(street.Heard(道具触发, ladder).size(), 1u);
  // Whoever starts to wait after the ladder has gone is told at once, with no further shot and no
  // frame in between.
  street.Link(触发类道具关联, ladder, above, "1");
  EXPECT_EQ(street.Heard(道具触发, ladder).size(), 2u);
}

TEST(SceneProps, AGateRollsAsideAndBackAndARadioDancesOnceItIsShot) {
  Street street;
  const ScenePropController& gate = street.Put("WireMesh");
  const ScenePropController& radio = street.Put("Radio");
  street.Frames(2);
  const SceneObject& mesh = *gate.Object().Descendant("whole");
  street.Link(MissionEventType::道具触发, gate, radio, "1");
  street.Advance(2);
  EXPECT_GT(mesh.Position().x, 2);
  street.Link(MissionEventType::道具触发, gate, radio, "2");
  street.ShootAt(radio);
  street.Advance(2);
  EXPECT_NEAR(mesh.Position().x, 0, 0.01);

  const SceneObject& box = *radio.Object().Descendant("whole");
  // The x part of the box's up axis is its sideways lean. It has to pass 0.05, about 3 degrees, on
  // both sides within sixty frames, so a box that merely tips over one way fails.
  float least = 0, most = 0;
  for (int frame = 0; frame < 60; ++frame) {
    street.Frames();
    least = std::min(least, box.Up().x);
    most = std::max(most, box.Up().x);
  }
  EXPECT_LT(least, -0.05);
  EXPECT_GT(most, 0.05);
}

}  // namespace
