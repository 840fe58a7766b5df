/*
 * Exercises props cloned from templates: drums and devices that go off, loads that drop or follow
 * a slide, a door, and groups that announce a completed set. A shot is delivered to the
 * PropCollider below the prop, which raises a trigger event if it accepts the hit. The
 * consequences unfold over time, so most tests advance the stage before they look at people,
 * objects or events. The fixture is itself the stage, and it also gathers the types reported
 * through ExtraPropTrigger.
 */
#include <gmock/gmock.h>

#include "engine/effects/DecalRenderer.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/Template.h"
#include "engine/storage/FileStore.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/EventsManager.h"
#include "game/core/notifications/ExtraPropTrigger.h"
#include "game/data/ConfigManager.h"
#include "game/npc/props/PropBomb.h"
#include "game/npc/props/PropCollider.h"
#include "game/npc/props/PropDC.h"
#include "game/npc/props/PropDoor.h"
#include "game/npc/props/PropGroup.h"
#include "tests/support/PeopleStage.h"

using testing::ElementsAre;
using testing::ElementsAreArray;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

class Props : public testing::Test, public PeopleStage {
 protected:
  Props() {
    EngineNotifications::ExtraPropTrigger.Add(&listener, [this](ExtraPropType type) { reported.push_back(type); });
  }

  // The kind must name a template whose clone carries a PropBase, because the results are
  // dereferenced directly.
  static PropBase& Put(const std::string& kind, Vec3 position = {}) {
    return *Clone(*LoadTemplate("Props/" + kind), nullptr, position).Find<PropBase>();
  }
  static void ShootAt(const PropBase& prop) {
    prop.Object().FindBelow<PropCollider>()->OnHit({.hitType = HitType::Bullet});
  }
  std::size_t TimesSetOff(const PropBase& prop) const { return Heard(MissionEventType::道具触发, prop).size(); }

  std::vector<ExtraPropType> reported;
  // Declared after reported and therefore destroyed before it; the callback registered with this
  // listener writes to that vector.
  Tracked listener;
};

TEST_F(Props, EachKindGoesOffOnceAndKillsOnlyWithinItsReach) {
  using enum ExtraPropType;
  const struct {
    const char* kind;
    bool kills;
    // Compared in order, so a petrol drum has to report 汽油桶 first and 油桶 second. An empty list
    // means that the kind must report nothing.
    std::vector<ExtraPropType> reports;
  } cases[] = {
      {"OilDrum", true, {油桶}},      {"PetrolDrum", true, {汽油桶, 油桶}},
      {"ControlPanel", true, {油桶}}, {"FireExtinguisher", true, {灭火器}},
      {"FuseBox", true, {电箱}},      {"GasTank", true, {}},
      {"AlarmCar", false, {警报车}},  {"Hydrant", false, {消防栓}},
      {"Loudspeaker", false, {}},
  };
  // The first prop stands at x = -32 and the next ones follow 8 apart. That is more than the 5.1
  // at which far has to survive, so one case does not reach into the next.
  for (Vec3 place{-40, 0, 0}; const auto& expected : cases) {
    SCOPED_TRACE(expected.kind);
    place.x += 8;
    reported.clear();
    const PropBase& prop = Put(expected.kind, place);
    const Ref part = prop.Object().FindBelow<PropCollider>();
    const NpcController& near = Place(place + Vec3{0, 0, 2.4f});
    const NpcController& far = Place(place + Vec3{0, 0, -5.1f});
    Frames(2);
    part->OnHit({.hitType = HitType::Bullet});
    // Repeats the hit on the same part. It must add neither a second trigger event nor further
    // reports.
    part->OnHit({.hitType = HitType::Bullet});
    Advance(0.6);
    EXPECT_EQ(TimesSetOff(prop), 1u);
    EXPECT_EQ(near.IsAlive(), !expected.kills);
    EXPECT_TRUE(far.IsAlive());
    EXPECT_THAT(reported, ElementsAreArray(expected.reports));
  }
}

TEST_F(Props, ABlastLightsItsNeighboursEvenShieldedOnesButNoneTwice) {
  PropBase& first = Put("OilDrum");
  PropBase& shielded = Put("OilDrum", {3, 0, 0});
  PropBase& shotMeanwhile = Put("OilDrum", {-3, 0, 0});
  shielded.shieldPlayer = true;
  Frames();
  // Its shield turns this bullet away, so it is still whole at 0.2 seconds. The blast from first
  // sets it off by 0.7 seconds, because the shield does not hold against a neighbour.
  ShootAt(shielded);
  ShootAt(first);
  // This drum is shot while the blast of first is also on its way to it. Two causes meet, and only
  // one trigger event may come of them.
  ShootAt(shotMeanwhile);
  Advance(0.2);
  EXPECT_FALSE(shielded.IsTrigger());
  Advance(0.5);
  EXPECT_THAT((std::array{TimesSetOff(first), TimesSetOff(shielded), TimesSetOff(shotMeanwhile)}),
              ElementsAre(1, 1, 1));
}

TEST_F(Props, ABlastLeavesSootOnTheGroundAndATornDrum) {
  PropBase& drum = Put("OilDrum");
  Frames();
  ShootAt(drum);
  Advance(0.2);  // once the fire covers it
  ASSERT_TRUE(drum.Object().Descendant("broken"));
  EXPECT_TRUE(drum.Object().Descendant("broken")->IsActive());
  const std::vector<DecalRenderer*> stains = Objects().FindAll<DecalRenderer>();
  // All the soot goes into a single renderer as separate marks, so the number of renderers stays
  // at one while the marks exceed ten.
  ASSERT_THAT(stains, SizeIs(1));
  EXPECT_GT(stains.front()->MarkCount(), 10);
}

TEST_F(Props, ADrumFliesApartInPiecesThatComeToRestOnTheGround) {
  const PropBase& drum = Put("OilDrum");
  Frames(2);
  ShootAt(drum);
  Advance(8);
  std::vector<const SceneObject*> pieces;
  // The pieces hang below the mission's object rather than below the drum, so they are looked for
  // there by name.
  for (const SceneObject& child : MissionCtrl::Current()->Object().Children()) {
    if (child.name == "Debris") pieces.push_back(&child);
  }
  ASSERT_GE(pieces.size(), 5u);
  for (const SceneObject* const piece : pieces) {
    EXPECT_TRUE(piece->Find<Rigidbody>()->IsSleeping());
    EXPECT_NEAR(piece->Position().y, 0, 0.6f);
  }
  // One may fly straight up.
  const auto hasFlownOff = [](const SceneObject* piece) { return Length(Flat(piece->Position())) > 0.3f; };
  EXPECT_GE(std::ranges::count_if(pieces, hasFlownOff), 4);
}

TEST_F(Props, ALoadIsHarmlessAtRestAndCrushesTheLivingOnItsWayDown) {
  // Overlaps the man standing at the same place. Contact with a load that is not falling must
  // neither kill him nor set the load off.
  const PropBase& resting = Put("Crate", {10, 0.5f, 0});
  const NpcController& brushing = Place({10, 0, 0});
  PropBase& crate = Put("Crate", {0, 22, 0});
  const NpcController& below = Place();
  auto& winch = dynamic_cast<PropDC&>(Put("Winch", {-10, 0, 0}));
  // This link is what lets a shot at the winch, ten units to the side, release the crate.
  winch.propDrop = dynamic_cast<PropDrop2*>(&crate);
  // The rope belongs to the crate, yet it must stay where it hangs while the crate falls. Its
  // position is therefore remembered before the drop and compared after the landing.
  const Ref rope = crate.Object().Descendant("rope");
  const Vec3 ropeAt = rope->Position();
  Advance(1);
  EXPECT_TRUE(brushing.IsAlive() && !resting.IsTrigger());
  EXPECT_EQ(crate.Object().Position().y, 22);

  ShootAt(winch);
  Advance(4);
  EXPECT_FALSE(below.IsAlive());
  const auto fromCrate = [&](const char* bone) {
    return Distance(below.Object().Descendant(bone)->Position(), crate.Object().Position());
  };
  EXPECT_LT(fromCrate("head"), 0.5f) << "he lies under it";
  EXPECT_GT(fromCrate("left_foot"), 1.2f) << "with his legs out";
  EXPECT_TRUE(crate.Object().Descendant("landed")->IsActive());
  EXPECT_EQ(mission->PropKillNum, 1);
  EXPECT_NEAR(crate.Object().Position().y, 0, 0.1f);
  EXPECT_EQ(rope->Position(), ropeAt);
}

TEST_F(Props, ABossWhoOutlivesALoadIsNotPressedFlatWhenHeDiesLater) {
  PropBase& crate = Put("Crate", {0, 8, 0});
  NpcController& boss = Place();
  boss.npcType = NpcType::Boss;
  Frames(2);
  ShootAt(crate);
  Advance(3);
  // Makes sure that the load really hit him. If it had missed, the scale check at the end would
  // pass without testing anything.
  ASSERT_LT(boss.curHp, boss.maxHp);
  while (boss.IsAlive()) Shoot(boss, HumanBone::Head, 100);
  Advance(1);
  // Being crushed would show as a smaller y scale. He dies of shots here, so the earlier hit by
  // the crate must not flatten him afterwards.
  EXPECT_EQ(boss.Object().LocalScale().y, 1);
}

TEST_F(Props, ALoadWithoutASlideFallsStraightDown) {
  for (Vec3 place; const char* const kind : {"Pipes", "Trolley"}) {
    place.x += 10;
    const PropBase& load = Put(kind, place + Vec3::Up * 6);
    const NpcController& below = Place(place);
    Frames(2);
    ShootAt(load);
    Advance(3);
    // Asks for the kind of hit and not just for his death, so that it is the falling load that
    // must have struck him.
    EXPECT_EQ(below.CurHitType(), HitType::Collide) << kind;
  }
}

TEST_F(Props, PipesFollowTheirSlideUntilTheyMeetSomebody) {
  // The path begins where the pipes hang, comes down to height 1 over the origin, where the victim
  // stands, and runs on to z = 6. Pipes that kept to it after hitting him would come to its far
  // end, so finding them short of z = 5 shows that they left it.
  Files().Put("templates/Slide.xml", R"(
    <object>
      <object name="Path">
        <Spline><points><item>0 6 -12</item><item>0 1 0</item><item>0 1 6</item></points></Spline>
      </object>
      <object name="Pipes" template="Props/Pipes" position="0 6 -12"><PropDrop _spline="../Path"/></object>
    </object>)");
  const NpcController& victim = Place();
  const PropBase& pipes = *CloneTemplate("Slide")->FindBelow<PropBase>();
  Frames();
  ShootAt(pipes);
  Advance(5);
  EXPECT_FALSE(victim.IsAlive());
  EXPECT_LT(pipes.Object().Position().z, 5) << "they left the path";
}

TEST_F(Props, ADoorTogglesAtItsOwnSwitchAndAtShotsOnlyIfItsLevelSaysSo) {
  auto& door = dynamic_cast<PropDoor&>(Put("SlidingDoor"));
  const SceneObject& leaf = *door.Object().Descendant("door");
  Frames(2);
  const Vec3 closed = leaf.Position();
  // The door comes from its template with the shield up, so this shot does nothing until the test
  // clears shieldPlayer.
  ShootAt(door);
  EXPECT_EQ(TimesSetOff(door), 0u);
  door.shieldPlayer = false;
  ShootAt(door);
  // Addressed to the mission instead of the door, so it must not count. If it did, the door would
  // have been toggled twice and the leaf would not stand 1.5 away from its closed place.
  EventsManager::Instance().ThrowEvent(MissionEventType::道具开关, nullptr, &mission->Object());
  Advance(2.1);
  EXPECT_NEAR(Distance(leaf.Position(), closed), 1.5f, 0.01f);

  EventsManager::Instance().ThrowEvent(MissionEventType::道具开关, nullptr, &door.Object());
  Advance(2.1);
  EXPECT_EQ(leaf.Position(), closed);
  EXPECT_EQ(TimesSetOff(door), 2u);
}

TEST_F(Props, AGroupAnnouncesEachCompleteSetOnce) {
  PropBase& one = Put("Loudspeaker");
  PropBase& other = Put("DishAerial", {5, 0, 0});
  PropGroup& group = Objects().Create("Group").Add<PropGroup>();
  // Set 0 needs both props, set 1 is empty and set 2 needs only other. Launching one completes
  // nothing. Launching other completes 0 and 2 together, hence the match in any order, and the
  // empty set is not announced.
  group.groupElementList = {{{&one, &other}}, {{}}, {{&other}}};
  Frames();
  one.Launched();
  EXPECT_THAT(Heard(MissionEventType::骇入成功, group), IsEmpty());
  other.Launched();
  // Launched a second time on purpose: the sets already announced and the prop's own event must
  // not come again.
  other.Launched();
  EXPECT_THAT(Heard(MissionEventType::骇入成功, group), testing::UnorderedElementsAre("0", "2"));
  EXPECT_THAT(Heard(MissionEventType::骇入成功, other), SizeIs(1));
}

TEST_F(Props, OneThatCodeGivesAnotherRowHasOnlyThatModel) {
  PropBase& prop = Put("OilDrum");
  // A Ref reads as false once its object is gone, which is how the test sees that Init has removed
  // the drum's former model.
  const Ref old = prop.Object().FindBelow<PropCollider>();
  prop.Init(*ConfigManager::Instance().GetPropEntity("102"));
  Frames(2);
  EXPECT_FALSE(old);
  EXPECT_TRUE(prop.id == "102" && prop.meshRenderer);
  ShootAt(prop);
  EXPECT_EQ(TimesSetOff(prop), 1u);
}

}  // namespace
