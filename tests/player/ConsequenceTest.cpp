/*
 * Checks when the kill camera films a shot because of what follows from it and not only because of
 * whom it hits. The first four tests fire the real gun: they let a small staged level settle, turn
 * the player's camera to a target, shoot, and half a second later compare film.IsLive() with what
 * is expected. The last two load whole missions and ask Foresight::ReachedBy about a hit put
 * together by hand, where a non-empty answer stands for a shot worth filming.
 */
#include <gmock/gmock.h>

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/scene/Template.h"
#include "game/combat/HitInfo.h"
#include "game/npc/props/PropBase.h"
#include "game/npc/props/PropCollider.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/CameraKill.h"
#include "game/player/cameras/Foresight.h"
#include "game/player/weapons/WeaponController.h"
#include "tests/support/LevelStage.h"

namespace {

TEST(Consequence, InTheMidstOfPlayItFilmsAShotThatMayWinByWhatComesOfIt) {
  // Only the mark's place differs between the rounds. At z 1.5 the drum's blast passes the
  // mission, at z 30 it leaves it at Sniping.
  for (const auto& [markAt, isFilmed] : {std::pair{"0 0 1.5", true}, {"0 0 30", false}}) {
    SCOPED_TRACE(markAt);
    LevelStage stage;
    stage.Play(R"(<PassElement Targets="**/Mark"/>)",
               LevelStage::Person("Mark", markAt) + R"(<object name="Drum" template="Props/PetrolDrum"/>)");
    stage.Advance(2);
    // The stage is built anew in each round, so these references must be taken again and end with
    // it.
    const PropBase& drum = *stage.mission->Object().FindBelow<PropBase>();
    const CameraKill& film = *stage.mission->cameraKill;
    PlayerController& player = *PlayerController::Instance;
    player.playerCamera->Object().LookAt(drum.Object().Position() + Vec3::Up * 0.4f);
    player.weaponCtrl->DoShoot();

    stage.Advance(0.5);
    EXPECT_EQ(film.IsLive(), isFilmed);
    // A filmed shot has not set the drum off yet after half a second, while an unfilmed one has.
    // So the filmed round expects a live film, an untriggered drum and the player's camera off,
    // and the other round expects the reverse of all three.
    EXPECT_EQ(drum.IsTrigger(), !isFilmed);
    EXPECT_NE(player.playerCamera->IsEnabled(), isFilmed);
    ASSERT_TRUE(stage.AdvanceUntil([&] { return drum.IsTrigger(); }, 5));
    // Leaves time for the blast to be counted and for the film to end, which the last line checks
    // in both rounds.
    stage.Advance(3);
    EXPECT_EQ(stage.State(), isFilmed ? MissionState::Pass : MissionState::Sniping);
    EXPECT_FALSE(film.IsLive());
  }
}

TEST(Consequence, FilmsWhoeverWearsABombAndTakesTheLastAlong) {
  LevelStage stage;
  // Both men are targets, and the bomb goes off at its wearer's death with a radius of 4. Mark
  // stands 2 away, so the one shot at Vest can finish both.
  stage.Play(R"(<PassElement Targets="**/Vest **/Mark"/>)",
             LevelStage::Person("Vest", "0 0 0",
                                R"(<Bomb><BombAction triggerEvents="death" ATKValue="999" ATKRadius="4"/></Bomb>)") +
                 LevelStage::Person("Mark", "2 0 0"));
  stage.Advance(2);
  PlayerController& player = *PlayerController::Instance;
  player.playerCamera->Object().LookAt(stage.Npc("Vest").BoneNode(HumanBone::Head)->Position());
  player.weaponCtrl->DoShoot();
  stage.Advance(0.5);
  EXPECT_TRUE(stage.mission->cameraKill->IsLive());
  // No shot is aimed at Mark, so reaching Pass shows that the bomb has killed him as well.
  EXPECT_TRUE(stage.AdvanceUntil([&] { return stage.State() == MissionState::Pass; }, 8));
}

TEST(Consequence, OfThingsThatHoldSomebodyBackFilmsTheLastAndGivesTheScopeBack) {
  LevelStage stage;
  // The mission passes by the prisoner's arrival, not by a kill, so the state is expected to stay
  // at Sniping even after the second lock.
  stage.Play(R"(<PassElement type="arrival" Targets="**/Prisoner"/>)",
             LevelStage::Person("Prisoner", "8 0 0") +
                 R"(<object name="FirstLock" position="-1 0 0"><PropDecorate id="260"/></object>)"
                 R"(<object name="SecondLock" position="1 0 0"><PropDecorate id="260"/></object>)");
  stage.Advance(2);
  const CameraKill& film = *stage.mission->cameraKill;
  PlayerController& player = *PlayerController::Instance;
  // The order of the rounds matters: isFilmed belongs to the turn and not to the lock. The first
  // shot leaves another lock in place, the second one opens the last.
  for (const auto& [lock, isFilmed] : {std::pair{"FirstLock", false}, {"SecondLock", true}}) {
    SCOPED_TRACE(lock);
    const PropBase& prop = *stage.mission->Object().Descendant(lock)->Find<PropBase>();
    // Aims at the place of the collider, because the prop's own position need not lie inside what
    // the bullet can hit.
    player.playerCamera->Object().LookAt(prop.Object().FindBelow<Collider>()->Placed().pose.position);
    player.weaponCtrl->DoShoot();
    stage.Advance(0.5);
    EXPECT_EQ(film.IsLive(), isFilmed);
    // Waits for the film's end as well as for the lock, or the next round would aim and shoot
    // while the film still runs.
    ASSERT_TRUE(stage.AdvanceUntil([&] { return prop.IsTrigger() && !film.IsLive(); }, 6));
    EXPECT_EQ(stage.State(), MissionState::Sniping);
    stage.Advance(4);  // until he may shoot again
  }
}

TEST(Consequence, TheLastGuardOfAGroupIsFilmedAndStaysInThePictureAsHeFalls) {
  LevelStage stage;
  // The two guards form one group, and neither is a target of the PassElement. What makes the
  // second shot special is that nobody else of the group is left.
  stage.Play(R"(<PassElement type="arrival" Targets="**/Prisoner"/>)",
             R"(<NpcGroup><GroupElement npcList="First Last"/></NpcGroup>)" + LevelStage::Person("Prisoner", "8 0 0") +
                 LevelStage::Person("First", "-2 0 0") + LevelStage::Person("Last", "1 0 0"));
  stage.Advance(2);
  const CameraKill& film = *stage.mission->cameraKill;
  PlayerController& player = *PlayerController::Instance;
  for (const auto& [name, isFilmed] : {std::pair{"First", false}, {"Last", true}}) {
    SCOPED_TRACE(name);
    const NpcController& guard = stage.Npc(name);
    player.playerCamera->Object().LookAt(guard.BoneNode(HumanBone::Spine)->Position());
    player.weaponCtrl->DoShoot();
    stage.Advance(0.5);
    EXPECT_EQ(film.IsLive(), isFilmed);
    ASSERT_TRUE(stage.AdvanceUntil([&] { return !guard.IsAlive(); }, 6));
    // Looks at each frame of the film, one at a time. In First's round no film is live, so the
    // loop is not entered.
    while (film.IsLive()) {
      for (const HumanBone bone : {HumanBone::Head, HumanBone::Hips}) {
        const Vec3 seen = film.camera->WorldToViewportPoint(guard.animator->Bone(bone)->Position());
        // Viewport coordinates run from 0 to 1, so a larger offset than 0.5 from the middle on
        // either axis is out of the picture. A head at (0.9, 0.3) gives 0.4 and passes, one at
        // (1.1, 0.3) gives 0.6 and fails.
        ASSERT_LT(std::max(std::abs(seen.x - 0.5f), std::abs(seen.y - 0.5f)), 0.5f) << static_cast<int>(bone);
      }
      stage.Frames(1);
    }
    if (isFilmed) {
      EXPECT_LT(guard.animator->Bone(HumanBone::Head)->Position().y, 0.5f) << "one sees him land";
    }
    stage.Advance(4);  // until he may shoot again
  }
}

// Whoever lures his man to a window needs the scope, not a film of the lure.
TEST(Consequence, ComesForAThingThatMayStrikeTheLastManDownAndForNoLure) {
  const struct {
    const char* mission;
    const char* thing;
    bool isFilmed;
  } shots[] = {{"Main_01_03", "Piano", true},
               {"Main_01_04", "Car", false},
               {"Main_01_09", "Hydrant", false},
               {"Main_02_10", "Pin", true},
               {"Main_03_06", "GeneralsTap", false}};
  for (const auto& [mission, thing, isFilmed] : shots) {
    SCOPED_TRACE(Format("{0}: {1}", mission, thing));
    GameTest game;
    game.PlayMission(mission);
    game.Frames(2);
    // No shot is fired here. The named thing's collider is put into the hit directly, so neither
    // aim nor obstacles play a part.
    PropCollider* const collider = MissionCtrl::Current()->Object().Descendant(thing)->FindBelow<PropCollider>();
    HitInfo hit;
    hit.hitAble = collider;
    hit.point = collider->Object().Position();
    EXPECT_EQ(!Foresight::ReachedBy(hit).empty(), isFilmed);
  }
}

// A bus that rolls on, or a man who is killed by what he has sent himself: nobody shoots these.
TEST(Consequence, ComesForTheLastShotBeforeWhatHappensByItself) {
  for (const auto& [mission, last] :
       {std::pair{"Main_04_05", "Pretzel"}, {"Main_04_06", "StopSign"}, {"Main_04_13", "Valve3"}}) {
    SCOPED_TRACE(mission);
    GameTest game;
    game.PlayMission(mission);
    game.Frames(2);
    const SceneObject& thing = *MissionCtrl::Current()->Object().Descendant(last);
    HitInfo hit;
    hit.hitAble = thing.FindBelow<PropCollider>();
    hit.point = thing.Position();
    // With the other props still untouched the same hit must reach nobody, or the film would come
    // before the last shot.
    EXPECT_TRUE(Foresight::ReachedBy(hit).empty()) << "there is more to shoot";
    for (const Ref<SceneObject>& target : MissionCtrl::Current()->LastTargets()) {
      auto* const other = target->Find<PropBase>();
      // Sets off every other target that is a prop. Targets without a PropBase are passed over,
      // and so is the thing under test. No frame runs before the question is asked again, so the
      // changed answer comes from the triggers alone and not from anything that has moved since.
      if (other && target.Get() != &thing) other->Trigger();
    }
    EXPECT_FALSE(Foresight::ReachedBy(hit).empty());
  }
}

}  // namespace
