/*
 * Flies drones through small levels and checks their path, the change of view between rifle, pad
 * and gatling, the gun's damage, heat and recoil, and the complaints of the level check. Most
 * tests start a DroneStage and then wait for AwaitView, since the drone can't be used until its
 * mode is set. Input goes through the simulated keyboard and mouse and takes effect as the stage
 * advances. The last test plays nothing: it writes levels and hands them to CheckLevel.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/input/InputState.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"
#include "engine/storage/ResourceCache.h"
#include "engine/ui/Ui.h"
#include "game/core/notifications/MissionFail.h"
#include "game/mission/LevelCheck.h"
#include "game/mission/drone/CameraUavGatling.h"
#include "game/npc/NpcMissileCtrl.h"
#include "game/player/pad/FPlayer.h"
#include "game/player/pad/UavMgr.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/FightPanel.h"
#include "game/ui/panels/UAVShootPanel.h"
#include "tests/mission/drone/DroneStage.h"

namespace {

const std::string kGunDownA = R"(<GatlingPassElement Targets="**/A"/>)";

bool IsUp(PanelName::Id panel) { return FairyUIManager::Instance().GetPanelVisible(panel); }

// A single press, in contrast to HoldKey, which keeps firing. The half second lets the shot go off
// and land.
void PullOnce(DroneStage& stage) {
  Input().KeyDown(Key::Space);
  stage.Advance(0.5);
}

// The drone is followed by the index of the point it heads for. Loop goes from 2 back to 0,
// PingPong turns round to 1, and Once stops at 2, so its list never reaches six entries and the
// wait runs its full 30 seconds.
TEST(Drone, VisitsItsPointsAsItsMoveTypeSays) {
  const struct {
    const char* moveType;
    std::vector<int> approached;
    UavStateEnum atLast;
  } cases[] = {{"Once", {0, 1, 2}, UavStateEnum::Idle},
               {"Loop", {0, 1, 2, 0, 1, 2}, UavStateEnum::Move},
               {"PingPong", {0, 1, 2, 1, 0, 1}, UavStateEnum::Move}};
  for (const auto& [moveType, approached, atLast] : cases) {
    DroneStage stage;
    stage.Start("", DroneStage::Drone("Camera", Format(R"(<UavBase moveType="{0}" horizontalSpeed="4" rotateSpeed="10">
        <PathElement point="0 1 8"/><PathElement point="8 1 8"/><PathElement point="8 1 0"/></UavBase>)",
                                                       moveType)));
    // It starts with 0, the first point approached, because watch records only changes.
    std::vector<int> seen = {0};
    const auto watch = [&] {
      if (stage.Uav().nextPointIndex != seen.back()) seen.push_back(stage.Uav().nextPointIndex);
      return seen.size() == 6;
    };
    stage.AdvanceUntil(watch, 30);
    EXPECT_EQ(seen, approached) << moveType;
    EXPECT_EQ(stage.Uav().State(), atLast) << moveType;
  }
}

TEST(Drone, WaitsForThePlayerAndThenCarriesItsGunWithoutTurningIt) {
  DroneStage stage;
  stage.Start("", DroneStage::Drone("Gatling", R"(<UavBase horizontalSpeed="4" rotateSpeed="60">
      <PathElement point="100 6.2 0" speedRatio="0.5"/></UavBase>)"));
  ASSERT_TRUE(stage.AwaitView());
  stage.Advance(1.9);
  EXPECT_EQ(stage.Uav().Object().Position(), (Vec3{0, 1.2f, 0}));

  stage.Advance(5.1);
  const SceneObject& view = stage.Gatling().cameraUavGatling->Object();
  EXPECT_NEAR(view.Position().x, 10, 0.1f);
  EXPECT_NEAR(view.Position().y, 5.2f, 0.1f) << "it climbs to within a metre";
  EXPECT_NEAR(view.Forward().z, 1, 0.001f);
}

// Follows one whole visit: the pad is taken up, the gatling's view replaces both of the player's
// cameras, and once the last gatling target is dead the rifle returns.
TEST(Drone, TheViewGoesFromPadToGatlingAndBackToTheRifle) {
  DroneStage stage;
  stage.Start(kGunDownA + R"(<GatlingPassElement Targets="**/B"/>)",
              DroneStage::Drone("Gatling") + LevelStage::Person("A", "0 0 20") + LevelStage::Person("B", "9 0 20"));
  int passes = 0;
  UavMgr::Pass.Add(&stage, [&] { ++passes; });
  stage.Advance(2.2);
  EXPECT_EQ(stage.Player().fPlayer->CurState(), FPlayer::State::Operate);
  ASSERT_TRUE(stage.AwaitView());
  EXPECT_TRUE(IsUp(PanelName::UAVShootPanel));
  EXPECT_FALSE(stage.Player().fPlayer->m_Cam->IsEnabled());
  EXPECT_FALSE(stage.Player().playerCamera->IsEnabled());

  PullOnce(stage);
  EXPECT_FALSE(stage.Npc("A").IsAlive());
  // A is dead but B has a rule of his own, so the part isn't passed yet. It is announced when B
  // falls, and only once.
  EXPECT_EQ(passes, 0);
  stage.Strike("B", HitType::UavGatling);
  EXPECT_EQ(passes, 1);

  ASSERT_TRUE(stage.AdvanceUntil([] { return !IsUp(PanelName::UAVShootPanel); }));
  // He attacks before the rifle's panel is back and again afterwards. The second attack must still
  // get its marker.
  stage.Npc("Boss").ShowAsAttacker();
  ASSERT_TRUE(stage.AdvanceUntil([] { return IsUp(PanelName::FightPanel); }));
  stage.Npc("Boss").ShowAsAttacker();
  const ui::Panel& hud = *FairyUIManager::Instance().GetPanelObj(PanelName::FightPanel);
  EXPECT_FALSE(hud.Child("FightLable/markers").Children().empty()) << "an arrow points at him, though he hit before";
  EXPECT_FALSE(stage.Gatling().cameraUavGatling->IsLive());
  EXPECT_FALSE(stage.Uav().cameraTView->IsEnabled());
  EXPECT_TRUE(stage.Player().playerCamera->IsEnabled());
  // Shots from the gatling don't count as the rifle's bullets.
  EXPECT_EQ(stage.mission->ShootBulletNum, 0);
  stage.Strike("Boss", HitType::Bomb);
  // Boss is the rifle's target, so his death must not announce the drone's part a second time.
  EXPECT_EQ(passes, 1);
}

TEST(Drone, ThePadCanShowTheLastPictureOfAConnection) {
  DroneStage stage;
  stage.Start("", DroneStage::Drone("Gatling"));
  ASSERT_TRUE(stage.AwaitView());
  const FPlayer& arms = *stage.Player().fPlayer;
  const auto effects = [&] {
    int active = 0;
    // IsActive is added up as 0 or 1, so this counts the pad's active children. Both effects must
    // be off once a picture is set, or they would remain over it.
    for (const SceneObject& effect : arms.pad->Object().Children()) active += effect.IsActive();
    return active;
  };
  EXPECT_EQ(effects(), 2);
  const auto picture = LoadAsset<Texture>("icons/drone");
  arms.pad->UpdatePic(PadPicType::END_GATLING, picture);
  EXPECT_EQ(effects(), 0);
  EXPECT_EQ(arms.padContainer->Find<Renderer>()->sharedMaterials.at(0)->GetTexture("_MainTex"), picture);
}

// A hit takes 300 of 1000. First and Second stand in the line of fire and are both pierced. The
// wall's near face is at z = 29.5, where the shot ends: Near is about 1.3 from there and is hurt,
// Apart about 2.5 and is not. Covered is behind the wall.
TEST(Gatling, AShotGoesThroughPeopleAndStrikesThoseNearWhatItTouches) {
  DroneStage stage;
  const std::string tough = R"(<NpcController maxHp="1000"/>)";
  const std::string wall = R"(<object name="Wall" layer="Layer_Scene" tag="Tag_Building" position="0 0 30">
      <BoxCollider size="20 20 1"/></object>)";
  stage.Start("", DroneStage::Drone("Gatling") + wall + LevelStage::Person("First", "0 0 10", tough) +
                      LevelStage::Person("Second", "0 0 20", tough) + LevelStage::Person("Near", "1.2 0 29", tough) +
                      LevelStage::Person("Apart", "2.5 0 29", tough) + LevelStage::Person("Covered", "0 0 35", tough));
  ASSERT_TRUE(stage.AwaitView());
  PullOnce(stage);
  for (const char* hit : {"First", "Second", "Near"}) EXPECT_EQ(stage.Npc(hit).curHp, 700) << hit;
  for (const char* spared : {"Apart", "Covered"}) EXPECT_EQ(stage.Npc(spared).curHp, 1000) << spared;
}

// A has 15000 health so that he outlives the 40 * 300 = 12000 that he takes.
TEST(Gatling, FortyShotsLockItUntilItIsHalfCool) {
  DroneStage stage;
  stage.Start("", DroneStage::Drone("Gatling") + LevelStage::Person("A", "0 0 3", R"(<NpcController maxHp="15000"/>)"));
  ASSERT_TRUE(stage.AwaitView());
  const GatlingHeat& heat = stage.Gatling().heat;
  Input().HoldKey(Key::Space, true);
  ASSERT_TRUE(stage.AdvanceUntil([&] { return heat.OverHeat(); }, 4.5));
  stage.Advance(0.95);
  EXPECT_EQ(heat.Share(), 1);
  // That makes 1.9 seconds since the lock with the key still held, and the gun is still locked.
  // The health below shows that no shot got through in that time.
  stage.Advance(0.95);
  EXPECT_TRUE(heat.OverHeat());
  EXPECT_EQ(stage.Npc("A").curHp, 15000 - 40 * 300);

  Input().HoldKey(Key::Space, false);
  // Three seconds after the lock the gun is free again, with its heat under one half.
  stage.Advance(1.1);
  EXPECT_FALSE(heat.OverHeat());
  EXPECT_NEAR(heat.Share(), 0.4f, 0.01f) << "from 50 on it cools a fifth as fast";
}

// Shows the other side of the fight: one rocket is let through to wound the player, and the next
// is shot down on its way.
TEST(Gatling, RocketsChaseTheDroneUntilABulletStopsThem) {
  DroneStage stage;
  stage.Start(R"(<GatlingPassElement Targets="**/A **/B"/>)",
              DroneStage::Drone("Gatling") + LevelStage::Person("A", "0 0 -20") + LevelStage::Person("B", "3 0 30", R"(
                  <NpcController propId="221" defaultAnimId="117" maxHp="9000"/>
                  <RPG><RPGAction type="Player" attackAnimId="314" waitAnimId="117" attackInterval="4" attackToPlayer="30">
                    <missileParam maxVelocity="11"/></RPGAction></RPG>)"));
  ASSERT_TRUE(stage.AwaitView());
  // The panel is looked up anew on each call and has to exist, so this is used only after
  // AwaitView.
  const auto part = [](std::string_view name) -> ui::Panel& {
    return FairyUIManager::Instance().GetPanelObj(PanelName::UAVShootPanel)->Child(name);
  };
  EXPECT_EQ(part("com_left").As<ui::Label>().Title(), "2");
  stage.Strike("A", HitType::UavGatling);
  EXPECT_EQ(part("com_left").As<ui::Label>().Title(), "1");

  const PlayerController& player = stage.Player();
  // The bars stay hidden while the player is unhurt and appear with the first wound.
  EXPECT_FALSE(part("com_bars").IsShown());
  ASSERT_TRUE(stage.AdvanceUntil([&] { return player.curHp < player.maxHp; }, 12));
  EXPECT_TRUE(part("com_bars").IsShown());
  EXPECT_TRUE(part("wounds/slight").IsShown());

  // Gives an empty Ref when no rocket is flying, so it can be polled until the next one is
  // launched.
  const auto rocket = [] {
    const std::vector<NpcMissileCtrl*> rockets = Objects().FindAll<NpcMissileCtrl>();
    return Ref(rockets.empty() ? nullptr : rockets.front());
  };
  ASSERT_TRUE(stage.AdvanceUntil([&] { return rocket() != nullptr; }, 12));
  stage.Advance(1);
  const Ref<NpcMissileCtrl> next = rocket();
  const float health = player.curHp;
  next->OnHit({.damage = 300, .hitType = HitType::UavGatling});
  stage.Advance(0.1);
  // The Ref turns false when its rocket is gone. The player's unchanged health shows that it did
  // no harm as it went.
  EXPECT_FALSE(next);
  EXPECT_EQ(player.curHp, health);
}

// Heat stands in for shots here: if it is still 0 after the trigger was pulled, nothing was fired.
// That must hold in the pause and after a failure.
TEST(Gatling, IsSilentInThePauseAndAfterTheVerdictAndItsWindowEndsWithTheMission) {
  DroneStage stage;
  stage.Start("", DroneStage::Drone("Gatling"));
  ASSERT_TRUE(stage.AwaitView());
  stage.mission->SetCurMissionState(MissionState::Paused);
  PullOnce(stage);
  stage.mission->SetCurMissionState(MissionState::Sniping);
  EXPECT_EQ(stage.Gatling().heat.Share(), 0);

  EngineNotifications::RaiseMissionFail(MissionFailType::玩家死亡);
  Input().HoldKey(Key::Space, true);
  stage.Advance(1);
  EXPECT_EQ(stage.Gatling().heat.Share(), 0);
  stage.mission->SetCurMissionState(MissionState::None);
  // No frame has passed since the state was set, so the panel has to close with the change itself.
  EXPECT_FALSE(IsUp(PanelName::UAVShootPanel));
}

TEST(Gatling, ItsViewCanKickButOnlyWhileThePlayerHoldsIt) {
  DroneStage stage;
  stage.Start("", DroneStage::Drone("Gatling"));
  CameraUavGatling& view = *stage.Gatling().cameraUavGatling;
  // This kick comes before the player has the view. It must be dropped and not saved up, so the
  // angles are still zero after the view opens.
  view.StartRecoil();
  ASSERT_TRUE(stage.AwaitView());
  stage.Advance(0.1);
  EXPECT_EQ(view.CurrentAngles, Vec2());

  stage.Gatling().UpdateFov(0);  // a narrower lens kicks less
  view.StartRecoil();
  stage.Advance(0.1);
  // The view jumps by more than a degree, then swings back past its start: 0.6 seconds after the
  // kick it is at 0.25 on the other side.
  EXPECT_LT(view.CurrentAngles.x, -1);
  stage.Advance(0.5);
  EXPECT_NEAR(view.CurrentAngles.x, 0.25f, 0.02f);
  stage.Advance(1);
  EXPECT_NE(view.CurrentAngles.y, 0) << "it sways again";
}

TEST(Gatling, TheWheelZoomsItsOwnViewAlone) {
  DroneStage stage;
  stage.Start("", DroneStage::Drone("Gatling"));
  ASSERT_TRUE(stage.AwaitView());
  // Taken before the wheel turns, to show that the rifle's camera doesn't zoom along with the
  // drone's.
  const float rifleView = stage.Player().playerCamera->fieldOfView;
  Input().MouseWheel(30);
  stage.Frames(2);
  EXPECT_EQ(stage.Gatling().cameraUavGatling->FieldOfView(), 5);
  EXPECT_EQ(stage.Player().playerCamera->fieldOfView, rifleView);
}

// The check looks at whole paths, not just at starting places. A at x = 20 is out of the gun's
// range of turn until a move leads him in front of it. B at x = 14 is out of reach until a path
// point takes the drone to x = 9. A is too small at 40 until the monitor flies 20 nearer.
TEST(DroneCheck, NamesWhatWouldSpoilTheMission) {
  const std::string gatling = DroneStage::Drone("Gatling");
  const std::string inFront = LevelStage::Person("A", "0 0 20");
  const std::string guardB = R"(<FailElement type="death" Targets="**/B"/>)";
  const std::string markA = R"(<MonitorPassElement Targets="**/A"/>)";
  const std::string farOff =
      LevelStage::Person("A", "0 0 40", R"(<NpcController><monitorInfo id="110"/></NpcController>)");
  const struct {
    std::string rules;
    std::string objects;
    const char* complaint;  // null for none
  } cases[] = {
      {"", gatling, "never leaves the drone"},
      {"", DroneStage::Drone("Car"), "never leaves the drone"},
      {kGunDownA, inFront, "needs a drone"},
      {kGunDownA, gatling + LevelStage::Person("A", "20 0 5"), "can't turn to A"},
      {kGunDownA, gatling + LevelStage::Person("A", "20 0 5", R"(<Move><MoveAction points="0 0 20"/></Move>)"),
       nullptr},
      {kGunDownA + guardB, gatling + inFront + LevelStage::Person("B", "12 0 10"), "can reach B"},
      {kGunDownA + guardB, gatling + inFront + LevelStage::Person("B", "14 0 10"), nullptr},
      {kGunDownA + guardB,
       DroneStage::Drone("Gatling", R"(<UavBase><PathElement point="9 1 0"/></UavBase>)") + inFront +
           LevelStage::Person("B", "14 0 10"),
       "can reach B"},
      {kGunDownA + R"(<FailElement type="bystanderDeath"/>)", gatling + inFront, "A would die as a bystander"},
      {markA, DroneStage::Drone("Camera") + farOff, "A is too small"},
      {markA, DroneStage::Drone("Camera", R"(<UavBase><PathElement point="0 1 20"/></UavBase>)") + farOff, nullptr},
  };
  for (const auto& [rules, objects, complaint] : cases) {
    GameTest game;
    DroneStage::WriteLevel(rules, objects);
    CheckLevel(LevelStage::kLevelName);
    if (complaint) {
      // ElementsAre with one matcher demands exactly one error, so a second complaint about the
      // same level fails the row too.
      EXPECT_THAT(game.TakeErrors(), testing::ElementsAre(testing::HasSubstr(complaint)));
    }
  }
}

}  // namespace
