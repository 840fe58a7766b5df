/*
 * Checks what frightens people and how they show it, with causes ranging from noises and wounds to
 * scripted events and the sight of a corpse. The tests place people, run a few frames, apply the
 * cause and then read the panic events a person raised, his panic state or the pose of his
 * animator. Events are compared as whole lists of their parameters, so a fright too many fails
 * just as a missing one does.
 */
#include <gmock/gmock.h>

#include "engine/animation/Animator.h"
#include "game/core/EventsManager.h"
#include "game/npc/PasserBy.h"
#include "game/npc/Startled.h"
#include "tests/support/PeopleStage.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using enum PanicLevel;
constexpr MissionEventType kPanicked = MissionEventType::受恐慌;

// Level_2 is the weakest panic that reaches him, so a Level_1 leaves him calm. Somebody placed
// without this setting ignores even Level_3.
NpcController& PlaceTimid(PeopleStage& stage, Vec3 position) {
  NpcController& npc = stage.Place(position);
  npc.affectedPanicLevel = Level_2;
  return npc;
}

TEST(NpcPanic, ComesOnceUnlessAStrongerOneMayOverrideIt) {
  PeopleStage stage;
  NpcController& calm = stage.Place();
  NpcController& once = PlaceTimid(stage, {2, 0, 0});
  NpcController& again = PlaceTimid(stage, {4, 0, 0});
  again.ablePanicOverride = true;
  stage.Frames(3);

  // For the timid pair, Level_1 is too weak and the first Level_2 counts, while its repeat adds
  // nothing. Level_3 then reaches only the one who allows an override, and its own repeat is no
  // stronger than what he already has.
  for (const PanicLevel level : {Level_1, Level_2, Level_2, Level_3, Level_3}) stage.mission->CreatePanic({}, 9, level);
  EXPECT_THAT(stage.Heard(kPanicked, calm), IsEmpty());
  EXPECT_THAT(stage.Heard(kPanicked, once), ElementsAre("Level_2"));
  EXPECT_THAT(stage.Heard(kPanicked, again), ElementsAre("Level_2", "Level_3"));
}

TEST(NpcPanic, APasserByTakesFrightAtEachFurtherShotOnceHeIsOverTheShock) {
  PeopleStage stage;
  NpcController& passerBy = PlaceTimid(stage, {});
  passerBy.Object().Add<PasserBy>();
  stage.Frames(3);
  // The pauses add up, so the shots come at 0, 1 and 4 seconds. The middle one falls within the
  // shock, which leaves two events for three shots.
  for (const double pause : {0.0, 1.0, 3.0}) {
    stage.Advance(pause);
    stage.mission->CreatePanic({}, 9, Level_2);
  }
  EXPECT_THAT(stage.Heard(kPanicked, passerBy), ElementsAre("Level_2", "Level_2"));
}

TEST(NpcPanic, WhoKeepsToHisPartLooksRoundForABulletAndGoesOnWithIt) {
  PeopleStage stage;
  NpcController& watcher = stage.Place();
  NpcController& dummy = stage.Place({2, 0, 0});
  dummy.keepsStill = true;
  stage.Frames(3);
  for (NpcController* const person : {&watcher, &dummy}) person->ChangeAnim("624");
  stage.Advance(0.5);
  for (NpcController* const person : {&watcher, &dummy}) Startled::Strike(*person, {4, 0, 1});
  stage.Advance(0.7);
  EXPECT_NE(watcher.animator->ClipName(), "624");
  EXPECT_EQ(dummy.animator->ClipName(), "624");
  // The glance replaces only the clip being played. curAnimId keeps the part he was given, and
  // that part is running again four seconds later.
  EXPECT_EQ(watcher.curAnimId, "624");
  stage.Advance(4);
  EXPECT_EQ(watcher.animator->ClipName(), "624");
}

TEST(NpcPanic, WhoHasHeardAShotDrawsInHisHeadForAWhileWhateverHeDoes) {
  PeopleStage stage;
  NpcController& near = stage.Place();
  NpcController& far = stage.Place({30, 0, 0});
  stage.Frames(3);
  // The chest's forward axis dips as he stoops, so its negated height grows with the stoop. From a
  // level chest, 0.15 is a lean of about 9 degrees.
  const auto bowed = [](const NpcController& person) { return -person.animator->Bone(HumanBone::Chest)->Forward().y; };
  const float atEase = bowed(far);
  stage.mission->CreatePanic({}, 9, Level_2);
  stage.Advance(3);
  EXPECT_GT(bowed(near), atEase + 0.15f);
  EXPECT_NEAR(bowed(far), atEase, 0.1f);
  stage.Advance(40);
  EXPECT_NEAR(bowed(near), atEase, 0.1f);
}

TEST(NpcPanic, AWoundFrightens) {
  PeopleStage stage;
  NpcController& npc = PlaceTimid(stage, {});
  stage.Frames(3);
  stage.Shoot(npc, HumanBone::LeftUpperArm, 10);
  EXPECT_THAT(stage.Heard(kPanicked, npc), ElementsAre("Level_3"));
}

TEST(NpcPanic, AScriptFrightensWhomItNamesOrAllButTheSourceAndTheDead) {
  PeopleStage stage;
  NpcController& source = PlaceTimid(stage, {1, 0, 0});
  NpcController& named = PlaceTimid(stage, {20, 0, 0});
  NpcController& other = PlaceTimid(stage, {40, 0, 0});
  NpcController& dead = PlaceTimid(stage, {60, 0, 0});
  stage.Frames(3);
  dead.Succumb(HitType::Gas, HumanBone::Head);
  const auto frighten = [&](SceneObject* whom, std::vector<std::string> parameters) {
    EventsManager::Instance().ThrowEvent(MissionEventType::制造恐慌, &source.Object(), whom, std::move(parameters));
  };

  // Neither call gives a valid level, so neither may frighten anybody, although a null target
  // addresses everyone. That other is still calm further down confirms it.
  frighten(nullptr, {});
  frighten(nullptr, {"Terror"});
  frighten(&named.Object(), {"Level_2"});
  EXPECT_TRUE(named.EffectedPanic());
  EXPECT_EQ(named.curEffectPanicSource, Vec3(1, 0, 0));
  EXPECT_FALSE(other.EffectedPanic());

  frighten(nullptr, {"Level_2"});
  EXPECT_TRUE(other.EffectedPanic());
  EXPECT_FALSE(source.EffectedPanic());
  EXPECT_FALSE(dead.EffectedPanic());
}

TEST(NpcPanic, ACorpseIsFoundByWhoeverSeesItOrIsWaryAndNearUntilItVanishes) {
  PeopleStage stage;
  NpcController& victim = stage.Place();
  victim.dieHide = true;
  // Everyone looks along +z at a body lying at the origin. It is about 9 degrees off facing's line
  // of sight but 45 off askance's, and tooFar looks straight at it from 11 away. wary and
  // turnedAway both have it close behind them, at 2.5 and about 2.2, so ableWarn alone separates
  // them.
  NpcController& facing = PlaceTimid(stage, {1, 0, -6});
  NpcController& wary = PlaceTimid(stage, {0, 0, 2.5f});
  wary.ableWarn = true;
  NpcController& turnedAway = PlaceTimid(stage, {1, 0, 2});
  NpcController& askance = PlaceTimid(stage, {4, 0, -4});
  NpcController& tooFar = PlaceTimid(stage, {0, 0, -11});
  stage.Frames(3);

  victim.Succumb(HitType::Gas, HumanBone::Head);
  stage.Advance(1);
  for (const NpcController* const finder : {&facing, &wary}) {
    EXPECT_THAT(stage.Heard(kPanicked, *finder), ElementsAre("Level_3"));
  }
  for (const NpcController* const blind : {&turnedAway, &askance, &tooFar}) EXPECT_FALSE(blind->EffectedPanic());

  stage.Advance(2.6);
  EXPECT_FALSE(victim.Object().IsActive());
  // He turns to the spot only after the body has been hidden, so his calm shows that an inactive
  // corpse no longer frightens.
  askance.LookAtTarget(Turning::AtOnce, Vec3::Zero);
  stage.Advance(1);
  EXPECT_FALSE(askance.EffectedPanic());
}

}  // namespace
