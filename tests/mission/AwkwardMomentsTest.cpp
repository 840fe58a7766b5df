/*
 * Lets pauses, shots, wins and losses fall close together and checks that the mission still
 * reaches one sensible outcome. Each test starts from a running mission whose single target has
 * one hit point left, then shoots, pauses or raises events in an awkward order. The results are
 * read from the recorded list of mission states, the panels on screen and the bodies and effects
 * in the scene.
 */
#include <gmock/gmock.h>

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "engine/input/InputState.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Camera.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "game/core/EventsManager.h"
#include "game/core/Layers.h"
#include "game/core/notifications/MissionFail.h"
#include "game/core/notifications/MissionPass.h"
#include "game/effects/EffectController.h"
#include "game/npc/NpcModelController.h"
#include "game/npc/props/PropBase.h"
#include "game/player/PlayerController.h"
#include "game/player/weapons/WeaponController.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/NewFailPanel.h"
#include "game/ui/panels/NewVictoryPanel.h"
#include "tests/support/LevelStage.h"

namespace {

using enum MissionState;

// A whole mission with its HUD and a real rifle. One shot kills A, and wins it.
class AwkwardMoments : public testing::Test, public LevelStage {
 protected:
  AwkwardMoments() {
    Play(R"(<PassElement Targets="**/A"/>)", Person("A", "0 0 0"));
    Advance(1);
    // With a single hit point left, the shot kills wherever it strikes him.
    Npc("A").curHp = 1;
  }

  PlayerController& Player() const { return *mission->PlayerCtrl(); }
  WeaponController& Gun() const { return *Player().weaponCtrl; }
  // Aims at where the spine is now and calls the gun directly, so it fires even after a verdict,
  // when the trigger key does nothing.
  void ShootA() const {
    Player().playerCamera->Object().LookAt(Npc("A").BoneNode(HumanBone::Spine)->Position());
    Gun().DoShoot();
  }
  void KillPlayer() const { Player().OnHit({.damage = Player().maxHp, .hitType = HitType::Npc}); }
  // As a button does it: inside a frame whose time has been counted already.
  void PauseInAFrame() {
    mission->After(Wait::NextFrame(), [this] { mission->SetCurMissionState(Paused); });
    AdvanceUntil([this] { return State() == Paused; }, 0.1);
  }
  // A body may go down as a ragdoll or by an animation whose id begins with 5; either counts.
  bool HasFallen(std::string_view name) const {
    return Npc(name).npcModelCtrl->state == RagdollState::Ragdolled || Npc(name).curAnimId.starts_with('5');
  }
  static bool Shown(PanelName::Id panel) { return FairyUIManager::Instance().PanelIsShow(panel); }
};

TEST_F(AwkwardMoments, NoPauseLocksTheGun) {
  for (int shot = 1; shot <= 2; ++shot) {
    Gun().DoShoot();
    ASSERT_EQ(mission->ShootBulletNum, shot);
    // Time passes only in frames that end paused, so every animation ends in one.
    for (const double end = Time().GameTime() + 4; Time().GameTime() < end;) {
      PauseInAFrame();
      mission->SetCurMissionState(Sniping);
    }
  }
}

TEST_F(AwkwardMoments, TheTriggerIsDeadWhileAWindowHoldsTheTimeAndAfterTheVerdict) {
  const auto pressSpace = [this] {
    Input().KeyDown(Key::Space);
    Frames();
  };
  mission->PauseGame();
  // This press must be lost, not saved up: after the time runs again, one further press brings the
  // count to 1 and not 2.
  pressSpace();
  EXPECT_EQ(mission->ShootBulletNum, 0);
  mission->UnPauseGame();
  pressSpace();
  EXPECT_EQ(mission->ShootBulletNum, 1);

  // One more shot could cost the extra task of winning with few.
  Advance(4);
  EngineNotifications::RaiseMissionPass();
  pressSpace();
  EXPECT_EQ(mission->ShootBulletNum, 1);
}

TEST_F(AwkwardMoments, ATargetShotAfterTheLossStillFallsAndWinsNothing) {
  EngineNotifications::RaiseMissionFail(MissionFailType::关卡超时);
  ShootA();
  Advance(3);
  EXPECT_TRUE(HasFallen("A"));
  EXPECT_THAT(states, testing::ElementsAre(Fail));
  EXPECT_FALSE(Shown(PanelName::NewVictoryPanel));
}

TEST_F(AwkwardMoments, ABulletThatArrivesAfterTheWinDoesNotKillThePlayer) {
  ShootA();
  ASSERT_TRUE(AdvanceUntil([this] { return State() == KillCam; }, 0.1));
  // One blow falls during the kill camera and one after Pass, both strong enough to kill at full
  // health.
  KillPlayer();
  ASSERT_TRUE(AdvanceUntil([this] { return State() == Pass; }, 8));
  KillPlayer();
  EXPECT_TRUE(Player().IsAlive());
}

TEST_F(AwkwardMoments, APauseRightAfterTheLastShotOnlyPutsOffTheKillCamera) {
  ShootA();
  mission->SetCurMissionState(Paused);
  // A second would be ample for the bullet to arrive, so A can be standing only because the pause
  // holds it back.
  Advance(1);
  EXPECT_FALSE(HasFallen("A"));
  mission->SetCurMissionState(Sniping);
  Advance(12);
  EXPECT_THAT(states, testing::ElementsAre(Paused, Sniping, KillCam, Pass));
  EXPECT_TRUE(HasFallen("A"));
  EXPECT_EQ(Time().Scale(), 1);
  EXPECT_TRUE(Shown(PanelName::NewVictoryPanel));
}

TEST_F(AwkwardMoments, ALossWaitsForTheLessonThatHasJustStoppedTheTime) {
  // PauseGame stops the time but leaves the mission state at Sniping, unlike
  // SetCurMissionState(Paused). The loss is held until UnPauseGame.
  mission->PauseGame();
  KillPlayer();
  Advance(3);
  EXPECT_EQ(State(), Sniping) << "the button that ends the lesson works only in play";
  mission->UnPauseGame();
  Advance(3);
  EXPECT_TRUE(Shown(PanelName::NewFailPanel));
}

TEST_F(AwkwardMoments, ATargetShotOnHisLastStepHasNotEscaped) {
  SceneObject* const target = &Npc("A").Object();
  mission->failElements.push_back({.type = MissionFailType::目标抵达终点, .Targets = {target}});
  // A second target keeps A's death from winning the mission. The state can then stay at Sniping,
  // which shows that his arrival has not counted as a loss either.
  mission->passElements.front().Targets.push_back(CloneTemplate("Npc/Person", mission->NpcContainer.Get()));
  ShootA();
  // He walks on until the tracer has reached him.
  EventsManager::Instance().ThrowEvent(MissionEventType::到达终点, nullptr, target);
  Advance(1);
  EXPECT_EQ(State(), Sniping);
}

TEST_F(AwkwardMoments, APaneStaysWholeUntilTheFilmedBulletHasPassed) {
  SceneObject& pane = Objects().Create("Pane");
  pane.layer = Layer_Scene;
  pane.tag = Tag_Glass;
  pane.SetPosition({0, 2, -5});
  pane.Add<BoxCollider>().size = {4, 4, 0.02f};
  // Looks for an effect within one unit of the pane's centre, the trace a bullet leaves on the
  // glass.
  const auto isMarked = [&] {
    return std::ranges::any_of(Objects().FindAll<EffectController>(), [&](const EffectController* effect) {
      return Distance(effect->Object().Position(), pane.Position()) < 1;
    });
  };
  ShootA();
  Advance(0.5);
  ASSERT_EQ(State(), KillCam);
  EXPECT_FALSE(isMarked());
  ASSERT_TRUE(AdvanceUntil([this] { return State() == Pass; }, 8));
  EXPECT_TRUE(isMarked());
}

TEST_F(AwkwardMoments, WhoFallsOnASlopeLiesAlongIt) {
  const Vec3 foot{0, 10, 0};
  const Quat slope = Quat::Euler(12, 0, 0);
  SceneObject& hill = Objects().Create("Hill");
  hill.layer = Layer_Scene;
  // The box is 2 high, so its centre goes one unit below the foot along the slope's normal and its
  // upper face passes through that point.
  hill.SetPose(foot - slope * Vec3::Up, slope);
  hill.Add<BoxCollider>().size = {20, 2, 20};
  Npc("A").Object().SetPosition(foot);
  Advance(0.1);
  ShootA();
  Advance(7);
  const auto heightOf = [&](HumanBone bone) {
    // Height is measured from the slope's surface along its normal. Head and foot then agree for a
    // body lying on the hill, while one lying level would differ.
    return Dot(Npc("A").animator->Bone(bone)->Position() - foot, slope * Vec3::Up);
  };
  EXPECT_NEAR(heightOf(HumanBone::Head), heightOf(HumanBone::LeftFoot), 0.2);
}

TEST_F(AwkwardMoments, AnOldKillIsNotFilmedWhenAPropWinsLater) {
  SceneObject& drum = *CloneTemplate("Props/OilDrum", &mission->Object());
  drum.SetPosition({50, 0, 0});
  // With this second condition A's death no longer wins by itself; the drum, struck three seconds
  // later, completes the mission.
  mission->passElements.push_back({.type = MissionPassType::道具触发, .Targets = {&drum}});
  ShootA();
  Advance(3);
  drum.Find<PropBase>()->OnHit(ByPlayer::No);
  Advance(1);
  EXPECT_THAT(states, testing::ElementsAre(DeathCam, Pass)) << "the prop is filmed, and not the dead";
}

}  // namespace
