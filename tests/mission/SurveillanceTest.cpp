/*
 * Plays the surveillance phase, in which targets are locked through fixed cameras before the rifle
 * is handed over. Watch builds a small level in text, starts it and waits for the monitor phase;
 * tests then move people, let time pass and tap HUD buttons by simulated touches. Results are read
 * from the shared MonitorMgr, from the judge and from the panel. Camera numbers follow the order
 * of the mission's monitor list. Later tests cover the change to the rifle, a verdict that falls
 * into it, and the next mission's fresh start.
 */
#include <gmock/gmock.h>

#include "engine/input/InputState.h"
#include "engine/ui/Ui.h"
#include "engine/ui/stage/Probe.h"
#include "game/core/notifications/MissionFail.h"
#include "game/effects/HighlightingCtrl.h"
#include "game/hud/surveillance/MonitorPanel.h"
#include "game/mission/surveillance/CameraMonitor.h"
#include "game/mission/surveillance/Monitor.h"
#include "game/mission/surveillance/MonitorJudgeCtrl.h"
#include "game/mission/surveillance/MonitorMgr.h"
#include "game/mission/surveillance/SurveillancePhase.h"
#include "game/npc/props/PropBase.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/CameraPlayer.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/FightPanel.h"
#include "game/ui/panels/NewFailPanel.h"
#include "tests/support/LevelStage.h"

namespace {

// Three cameras side by side, which look along z: at A, at B and at a door. A lock takes two seconds.
class Surveillance : public testing::Test, public LevelStage {
 protected:
  // The arguments are the extra pass rules, more objects and more rules, all as level text. A and
  // B each signal "m" when their marked event is thrown, which lets a test count the events
  // through Signals().
  void Watch(std::string_view task, std::string_view more = {}, std::string_view moreRules = {}) {
    const auto readable = [](std::string_view name, std::string_view position) {
      return Person(name, position, R"(<NpcController><monitorInfo id="101" lockDuration="2"/></NpcController>
        <Anim><AnimAction triggerEvents="marked" animElement="101:0.1" completeEvents="signal:m"/></Anim>)");
    };
    Play(Format(R"(<PassElement Targets="**/A"/>{0}{1})", task, moreRules),
         readable("A", "0 0 10") + readable("B", "20 0 10") + std::string(more) + R"(
           <object name="Door" template="Props/SlidingDoor" position="40 0 10">
             <PropDoor guideProp="true"><monitorInfo id="19" lockDuration="2"/></PropDoor></object>
           <object name="C0" template="Prefabs/Monitor" position="0 1 0"/>
           <object name="C1" template="Prefabs/Monitor" position="20 1 0"/>
           <object name="C2" template="Prefabs/Monitor" position="40 1 0"/>)",
         R"(monitorList="**/C0 **/C1 **/C2")");
    // A failed assertion here leaves only Watch, and the calling test would run on.
    ASSERT_TRUE(AdvanceUntil([] { return Phase().MonitorState(); }));
  }

  static SurveillancePhase& Phase() { return *SurveillancePhase::Current(); }
  static ui::Panel& Hud() { return MonitorPanel::Instance->GetChild("lable_monitor"); }
  static bool Shows(PanelName::Id panel) { return FairyUIManager::Instance().GetPanelVisible(panel); }
  static IMonitored* Target() { return MonitorMgr::Instance().curTarget.Get(); }
  CameraMonitor& Lens(int index) const { return *mission->monitorList[index]->cameraMonitor; }
  void Tap(std::string_view button) {
    ui::Object& object = Hud().Child(button);
    // The button's centre becomes a share of the screen, and y is flipped because the UI measures
    // from the top and fingers from the bottom. A share of (0.25, 0.1) on 1000 by 500 pixels gives
    // the point (250, 450). Frames pass after both touch and release, so that the two are handled
    // separately.
    const Vec2 share = object.ToRoot(object.Size() / 2) / Ui().Size();
    const Vec2 point = Vec2{share.x, 1 - share.y} * Ui().ScreenPixels();
    Input().FingerDown(1, point);
    Frames();
    Input().FingerUp(1, point);
    Frames();
  }
};

constexpr std::string_view kMarkBoth = R"(<MonitorPassElement Targets="**/A **/B"/>)";

TEST_F(Surveillance, ALockTakesItsTimeAnewAfterABreakAndIsMadeOnlyOnce) {
  Watch(kMarkBoth);
  Advance(1.8);
  // A fill of 0.75 stands for 1.5 of the 2 seconds, so about 0.3 of the 1.8 seconds pass before
  // the lock starts to count. A fresh lock thus takes about 2.3 seconds: after the break 1.8 is
  // too short and 2.5 is enough. Progress kept from before would have locked A at the first check.
  EXPECT_NEAR(Hud().Child<ui::Image>("centerframe/com_dataloading/virtual_bar").FillAmount(), 0.75f, 0.05f);
  Npc("A").Object().SetPosition({5, 0, 10});
  Advance(0.4);
  Npc("A").Object().SetPosition({0, 0, 10});
  Advance(1.8);
  EXPECT_EQ(Target(), nullptr);
  Advance(0.7);
  EXPECT_EQ(Target(), &Npc("A"));

  Npc("A").Object().SetPosition({5, 0, 10});
  Advance(1);
  EXPECT_EQ(Target(), nullptr);
  EXPECT_EQ(Hud().GetController("desc").Page(), 0);
  Npc("A").Object().SetPosition({0, 0, 10});
  Advance(0.4);
  EXPECT_EQ(Target(), &Npc("A")) << "one who has been locked is known at a glance";
  Advance(3);
  // A single "m" shows that finding A again did not throw the event a second time.
  EXPECT_EQ(Signals(), "m");
  EXPECT_EQ(Hud().Child<ui::Text>("com_desc/text_name").GetText(), "Edgar Stamm");
  EXPECT_FALSE(MonitorJudgeCtrl::HasPassed());
}

TEST_F(Surveillance, NobodyIsLockedThroughAnotherManOrBehindTheCamera) {
  Watch(kMarkBoth, Person("Screen", "0 0 5"));
  // B stands behind the first camera and the screen halfway before A. Four seconds would be ample
  // for a lock of two, so an empty list is no matter of time.
  Npc("B").Object().SetPosition({0, 0, -10});
  Advance(4);
  EXPECT_THAT(MonitorMgr::Instance().lockedList, testing::IsEmpty());
}

TEST_F(Surveillance, ByRayAGlanceIsEnoughAndThrowsNoEvent) {
  MonitorMgr::Instance().lockType = MonitorLockType::Ray;
  Watch(kMarkBoth);
  // With the ray, 0.7 seconds suffice although the lock duration is 2.
  Advance(0.7);
  EXPECT_EQ(Target(), &Npc("A"));
  EXPECT_EQ(Signals(), "");
}

TEST_F(Surveillance, CamerasGoRoundAndEachKeepsItsZoom) {
  Watch(kMarkBoth);
  Advance(1);
  MonitorMgr::MonitorCameraFovChanged(1);
  // Going left from the first camera wraps round to the last, and going right from there wraps
  // back. The label counts from one, so index 2 reads "Camera 3".
  Tap("btn_changel");
  EXPECT_TRUE(Lens(2).IsLive() && !Lens(0).IsLive());
  EXPECT_EQ(Hud().Child<ui::Text>("text_cameraserial").GetText(), "Camera 3");
  EXPECT_EQ(Lens(2).FieldOfView(), 60);
  EXPECT_FLOAT_EQ(MonitorMgr::Instance().lockHeight, 0.2f);
  Tap("btn_changer");
  EXPECT_TRUE(Lens(0).IsLive() && !Lens(2).IsLive());
  EXPECT_EQ(Lens(0).FieldOfView(), 40);
  // The lock height follows the zoom of the live camera: 0.2 at a view of 60 and 0.4 at 40. Both
  // it and the slider must be restored on return.
  EXPECT_FLOAT_EQ(MonitorMgr::Instance().lockHeight, 0.4f);
  EXPECT_EQ(Hud().Child<ui::Slider>("slider").Value(), 100);
}

TEST_F(Surveillance, DragsAndTheTriggerLeaveTheRifleAlone) {
  Watch(kMarkBoth);
  const CameraPlayer& sniper = *CameraPlayer::Instance;
  const Vec2 start = Ui().ScreenPixels() * Vec2{0.2f, 0.5f};
  Input().FingerDown(1, start);
  // Fifty moves of up to 4900 pixels push the view well beyond its range, so the angle must come
  // to rest at 45. The second camera and the rifle's view may not turn with it.
  for (float pixels = 0; pixels < 5000; pixels += 100) {
    Input().FingerMove(1, start + Vec2{pixels, 0});
    Frames();
  }
  Input().KeyDown(Key::Space);
  Advance(1);
  EXPECT_NEAR(Lens(0).CurrentAngles.y, 45, 0.01f);
  EXPECT_EQ(Lens(1).CurrentAngles, Vec2());
  EXPECT_EQ(sniper.CurrentAngles, Vec2());
  EXPECT_FALSE(sniper.IsLive());
  EXPECT_EQ(mission->ShootBulletNum, 0);
}

TEST_F(Surveillance, MarkingAndHackingThroughSeveralCamerasLeadsToTheRifle) {
  Watch(std::string(kMarkBoth) + R"(<MonitorPassElement type="hack" Targets="**/Door"/>)");
  const PropBase& door = *mission->GetGuideProp();
  for (int camera = 0; camera < 2; ++camera) {
    // Three seconds cover the two of the lock and the short delay before it. The loop deals with A
    // and B and leaves the third camera, which looks at the door, live.
    Advance(3);
    Tap("btn_launch");
    Tap("btn_changer");
  }
  Advance(1);
  Tap("btn_launch");
  EXPECT_FALSE(door.WasHacked()) << "it is not locked yet";
  Advance(2);
  EXPECT_FALSE(MonitorJudgeCtrl::HasPassed());
  Tap("btn_launch");
  EXPECT_TRUE(door.WasHacked());

  ASSERT_TRUE(AdvanceUntil([] { return Shows(PanelName::FightPanel); }));
  EXPECT_FALSE(MonitorPanel::Instance);
  EXPECT_TRUE(CameraPlayer::Instance->IsLive() && !Lens(2).IsLive());
  EXPECT_EQ(PlayerController::Instance->Occupation(), PlayerOccupation::Weapon);
}

TEST_F(Surveillance, NothingPointsAtADoorOnceItHasBeenHacked) {
  PlayMission("Main_02_36");
  ASSERT_TRUE(AdvanceUntil([] { return Phase().MonitorState(); }));
  PropBase& door = *MainController::Instance->GetGuideProp();
  const HighlightingCtrl& outline = *door.Object().FindBelow<HighlightingCtrl>();
  const auto arrow = [] { return ui::FindShown("MonitorPanel/lable_monitor/markers/Com_YellowArrowAni"); };
  Tap("btn_changer");
  // The door is made the target and outlined by hand, so the test need not wait for a lock. Both
  // hints must be seen before the hack, or their absence afterwards would mean nothing.
  MonitorMgr::Instance().UpdateTarget(&door);
  door.HandleOutline(true);
  EXPECT_TRUE(arrow() && outline.IsShown());
  Tap("btn_launch");
  EXPECT_TRUE(door.WasHacked());
  EXPECT_FALSE(arrow() || outline.IsShown());
}

TEST_F(Surveillance, AfterTheVerdictNoButtonActs) {
  Watch(R"(<MonitorPassElement type="hack" Targets="**/Door"/>)");
  // One step back from the first camera wraps to the door's, and three seconds lock it. The launch
  // button would therefore hack the door if the verdict did not prevent it.
  Phase().ChangeMonitor(-1);
  Advance(3);
  EngineNotifications::RaiseMissionFail(MissionFailType::关卡超时);
  for (const char* button : {"btn_launch", "btn_changer", "btn_back"}) Tap(button);
  EXPECT_FALSE(mission->GetGuideProp()->WasHacked());
  EXPECT_EQ(Phase().GetMonitorId(), 2);
  EXPECT_EQ(State(), MissionState::Fail);
}

// The parameter is the seconds from the task's end to the verdict: before, in and after the fade.
class SurveillanceHandOver : public Surveillance, public testing::WithParamInterface<double> {};

TEST_P(SurveillanceHandOver, AVerdictInItsMiddleOpensNoRifleHud) {
  Watch(R"(<MonitorPassElement Targets="**/A"/>)");
  ASSERT_TRUE(AdvanceUntil(MonitorJudgeCtrl::HasPassed));
  Advance(GetParam());
  // The verdict must fall before the rifle's HUD is up, or the case would not test the hand-over.
  ASSERT_FALSE(Shows(PanelName::FightPanel));
  EngineNotifications::RaiseMissionFail(MissionFailType::关卡超时);
  Advance(6);
  EXPECT_FALSE(Shows(PanelName::FightPanel));
  EXPECT_TRUE(Shows(PanelName::NewFailPanel));
  // Which camera is live depends on how far the fade had gone, but it must be exactly one of the
  // two: not both, and not neither.
  EXPECT_NE(CameraPlayer::Instance->IsLive(), Lens(0).IsLive());
}

INSTANTIATE_TEST_SUITE_P(Moments, SurveillanceHandOver, testing::Values(0.5, 1.2, 1.9));

TEST_F(Surveillance, TheNextMissionKnowsNobodyOfTheLast) {
  Watch(kMarkBoth);
  Advance(3);
  // Somebody must have been locked first, otherwise there would be nothing for the next mission to
  // forget.
  ASSERT_NE(Target(), nullptr);
  LoadMission("Main_01_02");
  EXPECT_TRUE(MonitorMgr::Instance().curTarget.IsEmpty());
  EXPECT_THAT(MonitorMgr::Instance().lockedList, testing::IsEmpty());
}

}  // namespace
