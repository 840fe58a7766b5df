/*
 * Drives the workshop scene through key presses, touches, button clicks and messages sent by name,
 * then waits for the state, pose or log line that should follow. The last two tests leave that
 * scene alone: they press the developers' buttons on the home screen and in running matches. Those
 * build their game as a local object instead of taking it from the fixture.
 */
#include <gmock/gmock.h>

#include "engine/animation/Animator.h"
#include "engine/input/InputState.h"
#include "engine/physics/Ragdoll.h"
#include "engine/render/Outline.h"
#include "engine/render/Renderer.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/World.h"
#include "engine/ui/objects/Object.h"
#include "engine/ui/stage/Probe.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/GameController.h"
#include "game/core/LoadingSceneManager.h"
#include "game/progression/GameItemManager.h"
#include "game/progression/ItemManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/HomePanel.h"
#include "tests/support/MatchStage.h"
#include "trials/workshop/TestNeedButtons.h"
#include "trials/workshop/bullet/SnipeFinalBullet.h"
#include "trials/workshop/bullet/Test_FinalBullet.h"
#include "trials/workshop/guns/Gun.h"
#include "trials/workshop/guns/Test_WeaponCtrl.h"

namespace {

class Workshop : public testing::Test, public GameTest {
 protected:
  Workshop() { Load("workshop"); }

  static SceneObject& Named(std::string_view name) { return *Objects().FindObject(name); }
  void Type(Key key) {
    Input().KeyDown(key);
    Frames(2);
  }
};

TEST_F(Workshop, TheFinalBulletCarriesTheCameraInSlowMotionAndGivesTheTimeBack) {
  Test_FinalBullet& trigger = *Test_FinalBullet::Instance;
  const Vec3 start = trigger.camera->Anchor();
  trigger.CreateFinalBullet();
  // The bullet is read again after it has landed, so it has to outlive its flight.
  const SnipeFinalBullet& bullet = *Objects().FindAll<SnipeFinalBullet>().at(0);
  Advance(1);
  EXPECT_EQ(Time().Scale(), 0.05f);
  EXPECT_TRUE(trigger.camera->Object().IsBelow(bullet.Object()));
  EXPECT_NEAR(trigger.camera->radialBlur->lerpFactor, 2, 0.01);
  Advance(1.2);
  EXPECT_EQ(Time().Scale(), 1);
  EXPECT_FALSE(bullet.IsFlying() || trigger.camera->radialBlur->IsEnabled());
  // Both distances are taken from where the camera stood before the shot, so this holds when the
  // bullet stops as far out as the hurt point.
  EXPECT_NEAR(Distance(bullet.Object().Position(), start), Distance(trigger.hurtPos, start), 0.01);

  // The scene goes away while a second bullet has just begun to fly, so the normal pace has to
  // come back without the flight reaching its end.
  trigger.CreateFinalBullet();
  Load("empty");
  EXPECT_EQ(Time().Scale(), 1);
}

TEST_F(Workshop, TheGunsGoThroughTheirClips) {
  const Gun& gun = *Named("HeldGun").Find<Gun>();
  Type(Key::Space);
  EXPECT_EQ(gun.CurState(), Gun::State::准备);
  Type(Key::Q);
  Type(Key::R);
  EXPECT_EQ(gun.CurState(), Gun::State::换弹);
  EXPECT_TRUE(AdvanceUntil([&] { return gun.CurState() == Gun::State::待机; }));
  EXPECT_EQ(gun.Object().LocalPosition(), gun.idleTransInfo.pos);

  const Test_WeaponCtrl& worked = *Named("WorkedGun").Find<Test_WeaponCtrl>();
  using enum WeaponState;
  // Each pair is a button and the state its clip ends in. The order matters: Fire comes back to
  // Open while the gun is lifted and to Idle once Down has been pressed.
  for (const auto& [button, rest] : {std::pair(Lift, Open), {Fire, Open}, {Down, Idle}, {Fire, Idle}, {Reload, Idle}}) {
    // The button's name in the window is the name of the state it starts, so the two must stay the
    // same.
    ui::FindShown(Format("GunButtons/{0}", button))->Click();
    EXPECT_EQ(worked.CurState(), button);
    ASSERT_TRUE(AdvanceUntil([&] { return worked.CurState() != button; }));
    EXPECT_EQ(worked.CurState(), rest);
    Frames(2);
  }
}

TEST_F(Workshop, AGunOnShowRunsOutAndTurnsBack) {
  const SceneObject& gun = Named("ShownGun");
  Input().FingerDown(1, {400, 400});
  Frames();
  Input().FingerMove(1, {420, 400});
  Frames();
  // The gun settles at 90 in the end, so 20 units of drag have put it 2 degrees off. Once released
  // it runs on to about 28 before it turns back.
  EXPECT_NEAR(gun.LocalAngles().y, 88, 0.01);
  Input().FingerUp(1, {420, 400});
  Advance(1.5);
  EXPECT_NEAR(gun.LocalAngles().y, 28, 4);
  Advance(2);
  EXPECT_NEAR(gun.LocalAngles().y, 90, 0.01);
}

TEST_F(Workshop, FiguresFallOpenAndGlow) {
  Named("Faller").Send("RagdollBtn");
  Named("Bench").Send("Test");
  Type(Key::Tab);
  EXPECT_TRUE(Named("Outlined").Find<Outline>()->IsOn());
  for (int round = 1; round <= 2; ++round) {
    Named("Patient").Send("ThresholdEditor");
    // The log keeps the lines of earlier rounds, so the second round passes only if the message is
    // written again.
    ASSERT_TRUE(AdvanceUntil([&] { return log.Count("恢复") == round; }));
  }
  EXPECT_EQ(Named("Patient").FindBelow<Renderer>()->sharedMaterials.at(0)->ShaderName(), "Lit");
  EXPECT_EQ(Time().Scale(), 1);
  EXPECT_LT(Named("Faller").Descendant("head")->Position().y, 0.5f);
  EXPECT_EQ(log.Count("DieDir: Back"), 1);
  EXPECT_EQ(Named("Jumper").Position(), Vec3(-3, 0, -62));
}

TEST(DevelopersButtons, EachCanBePressedOnTheHomeScreen) {
  GameTest game;
  // Goes through the registered functions of the class, so a newly registered button is pressed
  // without a change here.
  for (const RecordType::Function& button : Classes().Find("TestNeedButtons")->type->functions) {
    SCOPED_TRACE(button.name);
    FairyUIManager::Instance().ShowPanelNew(PanelName::HomePanel);
    TestNeedButtons::Instance().Object().Send(button.name);
    game.Frames(5);
    // Errors are taken after each press, so a failure is reported under the button that caused it.
    EXPECT_THAT(game.TakeErrors(), testing::IsEmpty());
    FairyUIManager::Instance().HideAllGameOutPanel();
  }
  // These amounts are what all presses together leave behind; a new button that gives coins or
  // items changes them.
  EXPECT_EQ(ItemManager::Instance().GetItem(ItemType::Coin), 1000);
  EXPECT_EQ(GameItemManager::Instance().GetCountByLevel(GameItemType::Gps, 1), 4);
  EXPECT_EQ(Objects().ActiveSceneName(), "CJ_01_Sunny");
  EXPECT_NEAR(TestNeedButtons::VectorAngle({1, 0}, {0, 1}), -90, 0.01);
}

TEST(DevelopersButtons, EndMissionsAndStartARace) {
  MatchStage game;
  TestNeedButtons& buttons = TestNeedButtons::Instance();
  // Windows open some time after the call, so this lets the game run until the named one is found.
  const auto shows = [&](std::string_view window) { return game.AdvanceUntil([&] { return ui::FindShown(window); }); };
  game.PlayMission("Main_01_02");
  buttons.PassMainLevel();
  EXPECT_TRUE(shows("NewVictoryPanel"));
  game.PlayMission("Main_01_02");
  buttons.FailMainLevel();
  EXPECT_TRUE(shows("NewFailPanel"));
  game.LoadMatch(MatchStage::kTeam);
  game.BeginPlay();
  buttons.PassPvpMulti();
  EXPECT_TRUE(shows("PvpAccomplishWindow"));
  // The mission to start is read from this field, so it is set before the call.
  buttons.racingMissionID = "Racing_01_01";
  buttons.StartRacingMission();
  EXPECT_TRUE(shows("PreparePanel"));
  EXPECT_EQ(GameController::Instance().missionType, MissionType::Racing);
}

}  // namespace
