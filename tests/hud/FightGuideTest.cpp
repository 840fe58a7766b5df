/*
 * Plays missions that teach something and checks which lesson the HUD shows, what moves it on and
 * what must keep it away. The first mission walks through the steps of FightGuide, driven by
 * waiting, by the zoom, by where the cross points and by missed shots. Other lessons point at a
 * prop, hand out a free GPS or explain the drop of a bullet. The last two stop time, so those
 * tests also check that it runs again.
 */
#include "game/core/notifications/ShootEnter.h"
#include "game/hud/FightGuide.h"
#include "game/npc/props/PropBase.h"
#include "game/progression/GameItemManager.h"
#include "game/ui/GuidPanel.h"
#include "game/ui/panels/FightPanel.h"
#include "game/ui/panels/WindWindow.h"
#include "tests/hud/Hud.h"

namespace {

using Step = FightGuide::Step;

class Tutorial : public Hud {
 protected:
  // The controller's page number is taken as the step, so the pages must keep the order of the
  // enum.
  Step Shown() const { return static_cast<Step>(Page("guideOutState")); }
};

TEST_F(Tutorial, TheFirstMissionLeadsFromLookingToFiringAndBackWhenTheScopeGoesDown) {
  const NpcController& target = AddTarget({5, 0, 50});
  Play("Main_01_01");
  EXPECT_EQ(Shown(), Step::Look);
  Advance(5);
  EXPECT_EQ(Shown(), Step::Target);
  EXPECT_EQ(Part("markers").ChildCount(), 2) << "one arrow over him, and one towards him";
  Advance(5);
  // 24 isn't enough to end the zoom step but 40 is, so the limit lies between the two.
  Zoom(24);
  EXPECT_EQ(Shown(), Step::Zoom);
  Zoom(40);
  EXPECT_EQ(Shown(), Step::Aim);
  Advance(4);
  EXPECT_EQ(Shown(), Step::Aim) << "the cross isn't on him yet";
  const SceneObject& eye = player.playerCamera->Object();
  // Puts him straight ahead of the camera at 30 units. His position lies 1.2 below the line of
  // sight, so the cross meets his body and not the point he stands on.
  target.Object().SetPosition(eye.Position() + eye.Forward() * 30 - Vec3::Up * 1.2f);
  Frames(2);
  EXPECT_EQ(Shown(), Step::Fire);

  // Lowering the scope goes back only as far as the zoom. He is still under the cross, so zooming
  // in again leads straight to firing without another aim step.
  Zoom(0);
  EXPECT_EQ(Shown(), Step::Zoom);
  Zoom(40);
  EXPECT_EQ(Shown(), Step::Fire);

  EngineNotifications::RaiseShootEnter();
  Advance(1);
  EXPECT_EQ(Part<ui::Text>("com_texttip/text_tip").TextId(), "hud_guide_missed");
}

TEST_F(Tutorial, WhoMissesFromTheHipIsShownTheZoomFirst) {
  AddTarget({5, 0, 50});
  Play("Main_01_01");
  EngineNotifications::RaiseShootEnter();
  // After this wait the guide would otherwise have come to the target step. The miss has already
  // taken it on to the zoom, and the timed steps must not pull it back.
  Advance(5);
  EXPECT_EQ(Shown(), Step::Zoom) << "no earlier lesson comes after it";
  EXPECT_EQ(Part<ui::Text>("com_texttip/text_tip").TextId(), "hud_guide_missed_unzoomed");
  Zoom(40);
  EXPECT_EQ(Shown(), Step::Aim);
}

TEST_F(Tutorial, WhoHasZoomedAlreadyIsNotToldTo) {
  Play("Main_01_01");
  // Zooming during the first step must be remembered, since the guide gets to the zoom step only
  // later and then has to pass over it.
  Zoom(60);
  Advance(9);
  EXPECT_EQ(Shown(), Step::Aim);
}

TEST_F(Tutorial, TheArrowOverAPropAndItsTipGoWhenItIsSetOff) {
  PropBase& drum = *CloneTemplate("Props/OilDrum", &mission.Object())->FindBelow<PropBase>();
  drum.Object().SetPosition({0, 0, 50});
  drum.guideProp = true;
  Play("Main_01_03");
  Advance(1);
  EXPECT_EQ(Part<ui::Text>("com_texttip/text_tip").TextId(), "propkill_desc");
  EXPECT_EQ(Part("markers").ChildCount(), 2);

  drum.OnHit(ByPlayer::Yes);
  Frames();
  EXPECT_EQ(Part("markers").ChildCount(), 0);
  EXPECT_FALSE(Part("com_texttip").IsShown());
}

TEST_F(Tutorial, TheFirstGpsIsFreeAndTimeWaitsForIt) {
  GameItemManager& items = GameItemManager::Instance();
  // Adding the negative of the stock leaves exactly none, so a GPS that works must be the free
  // one.
  items.AddItem(GameItemType::Gps, 1, -items.GetCountByLevel(GameItemType::Gps, 1));
  Pass({"Main_01_03"});
  Play("Main_01_06");
  ui::Panel& button = Part("btn_gps");
  EXPECT_EQ(button.Child<ui::Label>("text_number").Title(), "Free");
  Advance(2);
  EXPECT_EQ(Time().Scale(), 0);
  Press(Part("btn_back"));
  EXPECT_EQ(mission.CurMissionState(), MissionState::Sniping) << "only the GPS can be pressed";

  Press(button);
  EXPECT_EQ(Time().Scale(), 1);
  EXPECT_TRUE(mission.GpsEquiped);
  EXPECT_EQ(Part<ui::Label>("btn_gps/text_number").Title(), "0");
  EXPECT_FALSE(Part("com_texttip").IsShown());

  // Showing the panel anew would start the lesson again if it were still due. Time would then stop
  // with a button that no longer does anything.
  windows.ShowPanelNew(PanelName::FightPanel);
  Advance(2);
  EXPECT_EQ(Time().Scale(), 1) << "the spent button could not end a second lesson";
}

TEST_F(Tutorial, WhoeverTapsHisWayOutOfTheGpsLessonPlaysOnAndKeepsItFree) {
  Pass({"Main_01_03"});
  Play("Main_01_06");
  Advance(2);
  ASSERT_EQ(Time().Scale(), 0);
  // The taps land on a button the lesson has blocked. They count towards the way out, and since
  // the GPS itself wasn't used, it stays free.
  for (int tap = 0; tap < GuidPanel::kTapsToEscape; ++tap) Press(Part("btn_back"));
  EXPECT_EQ(Time().Scale(), 1);
  EXPECT_FALSE(GuidPanel::instance);
  EXPECT_EQ(Part<ui::Label>("btn_gps/text_number").Title(), "Free");
}

TEST_F(Tutorial, TheMissionAfterTheGpsLessonOnlyRecommendsIt) {
  // Here 06 has been passed, so the tip appears while time runs on, unlike in the two tests
  // before.
  Pass({"Main_01_05", "Main_01_06"});
  Play("Main_01_07");
  Advance(2);
  EXPECT_EQ(Time().Scale(), 1);
  EXPECT_EQ(Part<ui::Text>("com_texttip/text_tip").TextId(), "loading_tip_4");
  Press(Part("btn_gps"));
  Frames();
  EXPECT_FALSE(Part("com_texttip").IsShown());
}

TEST_F(Tutorial, TheLessonOnDropStopsTimeUntilItIsClosed) {
  Play("Main_03_01");
  Advance(2.5);
  EXPECT_EQ(Time().Scale(), 0);
  EXPECT_EQ(Child<ui::Text>(PanelName::WindWindow, "label_wind/com_texttip/text_tip").TextId(), "fall_desc");
  Tap(PanelName::WindWindow, "label_wind/btn_quit");
  EXPECT_EQ(Time().Scale(), 1);
  EXPECT_FALSE(windows.PanelIsShow(PanelName::WindWindow));
}

TEST_F(Tutorial, NoLessonComesWhereItDoesNotBelong) {
  // Each change happens while the lesson is still waiting to appear. The case that passes the
  // mission must stay last: nothing in the loop takes that progress back, so a case after it would
  // find no lesson due and prove nothing.
  const std::pair<const char*, std::function<void()>> cases[] = {
      {"the mission is left", [&] { mission.SetCurMissionState(MissionState::None); }},
      {"it is lost", [&] { mission.SetCurMissionState(MissionState::Fail); }},
      {"another mode is played",
       [&] {
         GameController::Instance().missionType = MissionType::Target;
         windows.ShowPanelNew(PanelName::FightPanel);
       }},
      {"it has been passed",
       [&] {
         Pass({"Main_02_01"});
         windows.ShowPanelNew(PanelName::FightPanel);
       }},
  };
  for (const auto& [what, happen] : cases) {
    windows.HidePanelNew(PanelName::FightPanel);
    Play("Main_02_01");
    happen();
    Advance(3);
    EXPECT_FALSE(windows.GetPanelObj(PanelName::WindWindow)) << what;
    // An assertion and not an expectation, because time that stood still would spoil the cases
    // that follow.
    ASSERT_EQ(Time().Scale(), 1) << what;
  }
}

}  // namespace
