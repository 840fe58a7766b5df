/*
 * Tests the main fighting HUD as a player meets it: touches and the wheel go in, and gun, camera,
 * mission and the panel's own parts are read back. Showing the panel is what sets it up, so tests
 * change mode or progress first and then show it again. While it is open it follows notifications
 * for shots, wounds and extra tasks. The last tests look at it as a picture: reach of the thumbs,
 * contrast, and the cost of drawing.
 */
#include "engine/render/RenderWorld.h"
#include "engine/ui/paint/DrawList.h"
#include "engine/ui/paint/Painter.h"
#include "engine/ui/style/Style.h"
#include "game/combat/Blow.h"
#include "game/core/GameManager.h"
#include "game/core/TestNeed.h"
#include "game/core/notifications/MissionExtraTask.h"
#include "game/core/notifications/PlayerInjured.h"
#include "game/core/notifications/ShootEnter.h"
#include "game/mission/ExtraTaskJudgeCtrl.h"
#include "game/player/cameras/SightCtrl.h"
#include "game/progression/GameItemManager.h"
#include "game/ui/panels/FightPanel.h"
#include "game/ui/panels/LackGpsWindow.h"
#include "tests/hud/Hud.h"
#include "tests/support/AllocationCounter.h"

namespace {

TEST_F(Hud, AShotLeavesInTheFrameOfThePressAndTheClipIsCountedIntoTheGun) {
  Play();
  const int clip = Gun().CurClipSize();
  Press(Part("btn_reload"));
  EXPECT_FALSE(Gun().IsReloading()) << "the clip is full";

  // The button's centre is in interface units, while a finger is given in touch coordinates, hence
  // the conversion.
  const Vec2 trigger = Ui().RootToTouch(Part("btn_fire").CenterIn(Ui().Root()));
  Input().FingerDown(0, trigger);
  // One frame has to be enough: the shot belongs to the touch going down, not to its release or to
  // a later update.
  Frames();
  EXPECT_EQ(mission.ShootBulletNum, 1);
  EXPECT_EQ(Gun().CurBulletNum, clip - 1);
  EXPECT_EQ(Text("text_bullets"), ToText(clip - 1));
  Input().FingerUp(0, trigger);
  Advance(2);
  EXPECT_EQ(mission.ShootBulletNum, 1) << "lifting the finger is no second shot";

  Press(Part("btn_reload"));
  // The filling of the icon shows the progress of the reload, so half full means it is certainly
  // under way and the remaining time can be checked.
  ASSERT_TRUE(AdvanceUntil([&] { return Part<ui::Image>("btn_reload/icon_bullet").FillAmount() > 0.5f; }));
  EXPECT_TRUE(Part<ui::Text>("text_reloadtime").IsShown());
  ASSERT_TRUE(AdvanceUntil([&] { return !Gun().IsReloading(); }));
  EXPECT_EQ(Gun().CurBulletNum, clip);
  EXPECT_TRUE(Part("list_ammo").IsShown());
}

TEST_F(Hud, ItHidesForTheKillCameraGoesOnCountingAndComesBackFull) {
  Play();
  mission.SetCurMissionState(MissionState::Fail);
  EXPECT_TRUE(windows.PanelIsShow(PanelName::FightPanel));
  mission.SetCurMissionState(MissionState::KillCam);
  EXPECT_FALSE(windows.PanelIsShow(PanelName::FightPanel));

  // The panel is hidden but still listens, so the shot is taken from the clip all the same.
  // Showing it again fills the clip.
  EngineNotifications::RaiseShootEnter();
  EXPECT_EQ(Gun().CurBulletNum, Gun().CurClipSize() - 1);
  windows.ShowPanelNew(PanelName::FightPanel);
  EXPECT_EQ(Gun().CurBulletNum, Gun().CurClipSize());
}

TEST_F(Hud, TheSliderAndTheWheelRaiseTheScopeAndZoom) {
  Play();
  const float hipView = player.playerCamera->fieldOfView;
  const float greatest = Gun().weaponProperty.zoomLevels;
  Zoom(50);
  const float halfView = player.playerCamera->fieldOfView;
  EXPECT_TRUE(FightPanel::Instance->CheckTipCtrl());
  EXPECT_LT(halfView, hipView);
  // The slider runs from 0 to 100, so at 50 the number shown is half of the gun's greatest zoom.
  EXPECT_EQ(Text("slider_mirror/com_mirrornumber/text_number"), Format("{0:f1}", greatest / 2));

  Input().MouseWheel(100);
  Frames();
  EXPECT_LT(player.playerCamera->fieldOfView, halfView);

  Zoom(0);
  EXPECT_FALSE(FightPanel::Instance->CheckTipCtrl());
  EXPECT_FLOAT_EQ(player.playerCamera->fieldOfView, hipView);
  EXPECT_FLOAT_EQ(player.sightCtrl->ZoomFactor(), greatest) << "the reticle never gets a zoom of 0";
}

TEST_F(Hud, ButtonsAndGoalSuitTheModeAndThePlayersProgress) {
  Play();
  EXPECT_FALSE(Part("btn_back").IsShown());
  EXPECT_FALSE(Part("btn_gps").IsShown());
  EXPECT_FALSE(Part("btn_jump").IsShown());

  struct Case {
    MissionType type;
    bool pause, gps, goal;
  };
  Pass({"Main_01_03", "Main_01_05"});
  // Being told to skip guidance must make no difference to these buttons, so each mode is tried
  // both ways.
  for (const bool noGuid : {false, true}) {
    for (const Case& mode : {Case{MissionType::Main, true, true, true}, Case{MissionType::Pvp, false, false, false},
                             Case{MissionType::Target, true, false, false}}) {
      SCOPED_TRACE(NameOf(mode.type));
      TestNeed::Instance().noGuid = noGuid;
      GameController::Instance().missionType = mode.type;
      // The mode is read when the panel is shown, so it is set before this call.
      windows.ShowPanelNew(PanelName::FightPanel);
      EXPECT_EQ(Part("btn_back").IsShown(), mode.pause);
      EXPECT_EQ(Part("btn_gps").IsShown(), mode.gps);
      EXPECT_EQ(!Text("lable_task/lable_main/text_maingoal").empty(), mode.goal);
    }
  }
}

TEST_F(Hud, AMissionThatIsDecidedCannotBePausedBackIntoPlay) {
  Pass({"Main_01_03"});
  Play();
  Press(Part("btn_back"));
  EXPECT_EQ(mission.CurMissionState(), MissionState::Paused);
  // The mission is lost while it is paused. The same button would normally resume play, and doing
  // so now would undo the defeat.
  mission.SetCurMissionState(MissionState::Fail);
  Press(Part("btn_back"));
  EXPECT_EQ(mission.CurMissionState(), MissionState::Fail);
}

TEST_F(Hud, TheFirstTwoExtraTasksShowHowTheyStand) {
  ExtraTaskInfo task;
  task.bulletExtraTask.thisTask = true;
  task.bulletExtraTask.trans = "popup_yes";
  // The list holds three tasks although the panel has room for two. It is filled before the judge
  // is initialised and before the panel is shown, as both work from it.
  mission.ExtraInfos = {task, task, task};
  ExtraTaskJudgeCtrl& judge = mission.Object().FindOrAdd<ExtraTaskJudgeCtrl>();
  judge.Init(mission);
  Play();
  EXPECT_EQ(Part<ui::Label>("lable_task/lable_third").Title(), "Yes");

  judge.TaskPassList = {ExtraTaskState::进行中, ExtraTaskState::任务失败, ExtraTaskState::任务胜利};
  // The panel takes over the new states on this notification. Just the first two are shown: the
  // first gets an empty star and the second the mark for failure.
  EngineNotifications::RaiseMissionExtraTaskAction();
  EXPECT_EQ(Part<ui::Loader>("lable_task/lable_second/sign").Url(), "icons/star_empty");
  EXPECT_EQ(Part<ui::Loader>("lable_task/lable_third/sign").Url(), "icons/failed");
}

TEST_F(Hud, TheGpsCostsOneOnceAndItsLackNeverStopsTimeForGood) {
  GameItemManager& items = GameItemManager::Instance();
  const auto stock = [&] { return items.GetCountByLevel(GameItemType::Gps, 1); };
  Pass({"Main_01_05"});
  items.AddItem(GameItemType::Gps, 1, -stock());
  Play();

  Press(Part("btn_gps"));
  EXPECT_FALSE(mission.GpsEquiped);
  EXPECT_TRUE(windows.PanelIsShow(PanelName::LackGpsWindow));
  // Time may stand still only as long as the window is there to start it again.
  EXPECT_EQ(Time().Scale() == 0, windows.PanelIsShow(PanelName::LackGpsWindow));
  windows.DestroyPanel(PanelName::LackGpsWindow);

  items.AddItem(GameItemType::Gps, 1, 2);
  Press(Part("btn_gps"));
  // The GPS is already in use, so the second press takes nothing: 2 - 1 leaves 1, in the stock and
  // on the button.
  Press(Part("btn_gps"));
  EXPECT_TRUE(mission.GpsEquiped);
  EXPECT_EQ(stock(), 1);
  EXPECT_EQ(Part<ui::Label>("btn_gps/text_number").Title(), "1");
}

TEST_F(Hud, WoundsFlashAndOnlyTheWorstStays) {
  Play();
  const auto shown = [&] {
    std::string names;
    for (const ui::Object* overlay : Part("ggragh_effect_blood").Children()) {
      // Names come in the order of the children, each with a space after it, which is why the
      // expected texts end in one.
      if (overlay->IsShown()) names += overlay->name + " ";
    }
    return names;
  };
  const auto wound = [&](float health) {
    player.curHp = health * player.maxHp;
    EngineNotifications::RaisePlayerInjured();
    return shown();
  };
  const ui::Transition& warning = Child(PanelName::FightPanel, "FightLable").GetTransition("trans_injured");

  EXPECT_EQ(wound(0.8f), "slight ");
  EXPECT_EQ(wound(0.5f), "medium ");
  Advance(2);
  EXPECT_EQ(shown(), "");
  // A wound this deep sets off the medium flash as well as the serious overlay. Two seconds later
  // the flash has faded and only the serious one remains, together with its warning.
  EXPECT_EQ(wound(0.29f), "medium serious ");
  Advance(2);
  EXPECT_EQ(shown(), "serious ");
  EXPECT_TRUE(warning.IsPlaying());
  // Health has risen above the limit, so the lasting overlay and the warning end at once, without
  // waiting for a fade.
  EXPECT_EQ(wound(0.7f), "slight ");
  EXPECT_FALSE(warning.IsPlaying());
}

TEST_F(Hud, ThumbsReachEveryControlAndTheMiddleIsFreeOnEveryScreen) {
  constexpr float kThumbReach = 420;     // from a lower corner
  constexpr float kGlassShare = 0.965f;  // of the eyepiece; the rest is its tube
  Pass({"Main_01_03", "Main_01_05"});
  // With a time limit set, and with the missions above passed, the clock and the GPS button are on
  // screen and can be measured too.
  mission.missionTime = 600;
  Play();
  Zoom(50);
  for (const auto& [width, height] : {std::pair{1024, 768}, {1280, 720}, {2520, 1080}}) {
    for (const int layout : {0, 1}) {
      SCOPED_TRACE(Format("{0} x {1}, layout {2}", width, height, layout));
      Rendering().SetScreenSize(width, height);
      GameManager::Instance().SetGameLayout(layout);
      Frames(2);
      const Vec2 screen = Ui().Size();
      for (const std::string name : {"btn_fire", "btn_reload", "btn_gps", "slider_mirror/grip"}) {
        const Vec2 middle = Part(name).CenterIn(Ui().Root());
        // Layout 0 has the buttons on the right and the slider on the left, and layout 1 swaps
        // them. For btn_fire in layout 1 this is true == false, so it is looked for on the left.
        const bool onRight = name.starts_with("btn") == (layout == 0);
        // Finding the control itself at its centre shows that nothing lies over it and takes the
        // touch.
        EXPECT_EQ(Ui().ObjectAt(middle), &Part(name)) << name;
        EXPECT_LT(Distance(middle, {onRight ? screen.x : 0, screen.y}), kThumbReach) << name;
      }
      for (const float x : {0.3f, 0.5f, 0.7f}) {
        for (const float y : {0.1f, 0.5f, 0.9f}) EXPECT_EQ(Ui().ObjectAt(screen * Vec2{x, y}), nullptr);
      }
      EXPECT_GT(Part("eyepiece").Size().y, 0.9f * screen.y);
      for (const char* name :
           {"btn_fire", "btn_reload", "btn_gps", "list_ammo", "slider_mirror/com_mirrornumber", "com_timescore"}) {
        EXPECT_TRUE(Part(name).IsShown()) << name;
        // Treats the control as a circle as wide as itself and takes its edge nearest the middle
        // of the screen. For an eyepiece 700 wide that edge must be more than 0.965 * 350 = 337.75
        // away.
        const float gap = Distance(Part(name).CenterIn(Ui().Root()), screen / 2) - Part(name).Size().x / 2;
        EXPECT_GT(gap, kGlassShare * Part("eyepiece").Size().x / 2) << name << " lies in the scope";
      }
      EXPECT_EQ(Part("eyepiece").Size().x, Part("eyepiece").Size().y);
    }
  }
}

TEST_F(Hud, ItsGroundKeepsEveryInkReadableOverTheBrightestPaving) {
  constexpr float kPaving = 225.0f / 255;
  // Lays the colour over the paving by its alpha, turns each sRGB channel into linear light and
  // weighs them into one brightness. The 0.05 belongs to the usual contrast ratio. Bare paving
  // comes to about 0.80, on which even white (1.05) reaches a ratio of only 1.3. The ground must
  // bring that down to about 0.23 before white can reach the required 4.5.
  const auto brightness = [](Color color) {
    const auto light = [&](float channel) {
      return std::pow((Lerp(kPaving, channel, color.a) + 0.055f) / 1.055f, 2.4f);
    };
    return 0.2126f * light(color.r) + 0.7152f * light(color.g) + 0.0722f * light(color.b) + 0.05f;
  };
  const float ground = brightness(*ui::Style::Get()->FindColor("hud"));
  for (const char* ink : {"text", "text_soft", "danger", "reward", "done"}) {
    EXPECT_GE(brightness(*ui::Style::Get()->FindColor(ink)) / ground, 4.5f) << ink;
  }
}

TEST_F(Hud, ItTakesUnderTwentyDrawCallsAndAQuietFrameCostsNothing) {
  Pass({"Main_01_03", "Main_01_05"});
  NpcController& target = AddTarget({0, 0, 50});
  Play();
  target.ShowAsTarget();
  // Kept for the whole test, so that the buffers it has grown are used again by later paints.
  ui::Painter painter;
  const auto paint = [&] {
    painter.Begin(Ui().ScreenPixels(), Ui().PixelsPerUnit());
    Ui().Paint(painter);
    return painter.List().Batches().size();
  };

  for (const float zoom : {0.0f, 60.0f}) {
    Zoom(zoom);
    EXPECT_LT(paint(), 20u);
    // Counting starts after the first paint at this zoom, which may still allocate. From then on
    // 30 frames and another paint must get by with what is there.
    const AllocationCounter allocations;
    Frames(30);
    paint();
    EXPECT_EQ(allocations.Count(), 0);
  }

  target.HideAsTarget();
  Zoom(0);
  Advance(5);  // the hint that he could be searched for has gone
  // This paint settles whatever changed during the wait. After it a HUD in which nothing moves
  // must not ask to be painted again, even after 30 more frames.
  paint();
  Frames(30);
  EXPECT_FALSE(Ui().NeedsPaint());
}

}  // namespace
