/*
 * Checks the way between the menus and a mission, and what happens when a load goes wrong on it.
 * The tests start loads through LoadMission, GoTo or LoadingSceneManager, wait for the arrival,
 * and then look at the active scene, the MainController, the panels and the errors taken from the
 * log. The fixture counts each MissionEntitiesLoaded notification, which is raised on arriving in
 * the menus as well as in a mission. The last two tests cover the stage behind the menus, its
 * single construction and the walk of a chosen lead.
 */
#include <numeric>

#include "engine/audio/AudioSource.h"
#include "engine/scene/SceneLoader.h"
#include "engine/scene/World.h"
#include "game/core/AudioManager.h"
#include "game/core/notifications/MissionEntitiesLoaded.h"
#include "game/data/rows/MissionEntity.h"
#include "game/data/rows/PlayerRoleEntity.h"
#include "game/data/rows/TargetEntity.h"
#include "game/flow/MissionLoader.h"
#include "game/menus/LaunchMgr.h"
#include "game/menus/stage/CameraPreview.h"
#include "game/menus/stage/PlayerNv.h"
#include "game/menus/stage/PreviewMgr.h"
#include "game/mission/MainController.h"
#include "game/ui/panels/HomePanel.h"
#include "game/ui/panels/LoadingPanel.h"
#include "game/ui/panels/MapPanel.h"
#include "game/ui/panels/TipWindow.h"
#include "game/ui/panels/ZhuangTaiLanWindow.h"
#include "game/ui/panels/ZhuangtaiWindow.h"
#include "tests/menus/Menus.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

class Loading : public Menus {
 protected:
  Loading() {
    EngineNotifications::MissionEntitiesLoaded.Add(&windows, [this] { ++arrivals; });
  }

  // The instance is looked at first, since there may be no preview camera while a mission is
  // loaded.
  static bool IsStageLive() { return CameraPreview::Instance && CameraPreview::Instance->IsLive(); }

  int arrivals = 0;
};

TEST_F(Loading, AMissionTakesTheMenusPlaceAndTheMenusComeBack) {
  GoTo(PanelName::HomePanel);
  EXPECT_TRUE(IsStageLive());

  LoadMission("Main_01_02");
  // One arrival at the home screen and one in the mission.
  EXPECT_EQ(arrivals, 2);
  EXPECT_EQ(Scenes().ActiveName(), "CJ_01_Sunny");
  ASSERT_EQ(Objects().FindAll<MainController>().size(), 1);
  EXPECT_EQ(MainController::Instance->missionEntity, Mission(2));
  // Asks for the panel objects and not for their visibility: these windows must be destroyed,
  // while a hidden one would still be found.
  for (const PanelName::Id gone : {PanelName::HomePanel, PanelName::ZhuangtaiWindow, PanelName::LoadingPanel}) {
    EXPECT_FALSE(windows.GetPanelObj(gone)) << NameOf(gone);
  }

  GoTo(PanelName::MapPanel);
  EXPECT_FALSE(MainController::Instance);
  EXPECT_EQ(Scenes().ActiveName(), "hideout");
  EXPECT_FALSE(IsStageLive()) << "the map covers it";
  for (const PanelName::Id shown : {PanelName::MapPanel, PanelName::ZhuangTaiLanWindow, PanelName::ZhuangtaiWindow}) {
    EXPECT_TRUE(windows.PanelIsShow(shown)) << NameOf(shown);
  }
}

TEST_F(Loading, ARestartOutOfAPauseArrives) {
  LoadMission("Main_01_02");
  // The Ref turns false when its controller is destroyed, so the test can tell the old mission
  // from the new one, although both have the same id.
  const Ref<MainController> first = MainController::Instance;
  first->PauseGame();
  LoadMission("Main_01_02");
  EXPECT_EQ(arrivals, 2);
  EXPECT_FALSE(first);
  EXPECT_TRUE(MainController::Instance);
  // A time scale left over from the pause would hold up the restarted mission.
  EXPECT_EQ(Time().Scale(), 1);
}

TEST_F(Loading, AnAlarmThatWentOffAfterTheVerdictIsNotHeardInTheMenus) {
  AudioManager& audio = AudioManager::Instance();
  const std::shared_ptr<AudioClip> alarm = audio.GetGameClip(GameSound::JBCTrigger);
  const Ref<AudioSource> source = audio.PlaySound3D(alarm, Vec3::Zero, /*loop=*/true);
  ASSERT_TRUE(source && source->IsPlaying());
  GoTo(PanelName::MapPanel);
  // The source may have been given another sound by now, so it counts as the alarm only if it is
  // playing this same clip.
  EXPECT_FALSE(source->IsPlaying() && source->clip == alarm);
}

TEST_F(Loading, TheBarClimbsByTimeInStepsOfOnePerCentAndHoldsWhereTheLoadIs) {
  // The same half second must bring the bar to the same place at each frame rate. At 15 frames a
  // second it has 7 or 8 frames for 66 per cent, so one frame has to report more than eight steps
  // one by one.
  for (const int framesPerSecond : {15, 60, 120}) {
    const auto progress = std::make_shared<LoadProgress>();
    // The load is held here, so the bar may climb to 66 and no further until Finish is called.
    progress->Progress = LoadProgress::kUnderWay;
    std::vector<int> shown;
    const RoutineHandle bar =
        windows.StartRoutine(FollowLoad(progress, [&](int percent) { shown.push_back(percent); }));
    const auto pass = [&](float seconds) {
      for (int i = 0; i < ToInt(seconds * static_cast<float>(framesPerSecond)); ++i) {
        game->Frame(1.0 / framesPerSecond, Picture::Skip);
      }
    };
    pass(0.5f);
    EXPECT_EQ(shown.back(), 66) << framesPerSecond;

    progress->Finish();
    pass(0.5f);
    EXPECT_FALSE(bar.IsRunning()) << framesPerSecond;
    // The whole list is compared with 1 to 100, so a step that is skipped, repeated or out of
    // order fails, and so does a zero.
    std::vector<int> all(100);
    std::iota(all.begin(), all.end(), 1);
    EXPECT_EQ(shown, all);
  }
}

TEST_F(Loading, AMissionWithoutItsLevelEndsOnTheMapWithTheStaminaBack) {
  // The fixture has put this file there for mission 1-4, so the entity is known but its level
  // can't be read.
  Files().Remove(FileOf(4));
  // Nothing is paid here, as the test starts the load itself. The stamina given back therefore
  // shows as a rise from 5 to 6.
  ItemManager::Instance().SetItem(ItemType::Power, 5);
  GameController::Instance().SetCurMissionEntity(Mission(4));
  LoadingSceneManager::Instance().LoadScene(1);
  AwaitArrival();

  EXPECT_EQ(arrivals, 1) << "only that in the menus";
  EXPECT_TRUE(windows.PanelIsShow(PanelName::MapPanel));
  EXPECT_THAT(TextOf(PanelName::TipWindow, "box/Text_Title"), HasSubstr("could not be loaded"));
  EXPECT_EQ(Stamina(), 6);
  EXPECT_THAT(TakeErrors(), Contains(HasSubstr("关卡加载失败")));
}

TEST_F(Loading, AnotherModeWithoutItsTemplateEndsOnTheMap) {
  // A copy, so that the shared table keeps its row. The controller is given its address, so it has
  // to live until the load has ended.
  TargetEntity range = *ConfigManager::Instance().lstTargetEntity.begin();
  range.scene = "empty";
  range.prefab = "Nothing";
  GameController::Instance().SetCurTargetEntity(&range);
  LoadingSceneManager::Instance().LoadScene();

  EXPECT_TRUE(AdvanceUntil([&] { return windows.PanelIsShow(PanelName::MapPanel); }));
  EXPECT_TRUE(windows.PanelIsShow(PanelName::TipWindow));
  EXPECT_THAT(TakeErrors(), Contains(HasSubstr("Nothing")));
}

TEST_F(Loading, ALoaderInTheSceneLeavesACampaignMissionToTheLoadingScreen) {
  // Both the loader in this scene and the loading screen could create the mission. Exactly one
  // controller shows that one of them stood back.
  Files().Put("scenes/CJ_01_Sunny.xml", R"(<scene><object name="Loader"><MissionLoader/></object></scene>)");
  LoadMission("Main_01_01");
  EXPECT_EQ(Objects().FindAll<MainController>().size(), 1);
}

TEST_F(Loading, AModeThatAnnouncesItsArrivalEarlyClosesTheLoadingScreen) {
  GoTo(PanelName::HomePanel);
  GameController::Instance().SetCurMissionEntity(Mission(1));
  LoadingSceneManager::Instance().LoadScene();
  // The load is under way but not finished when the notification is raised by hand. It must end
  // the loading at once, and the next GoTo must still work.
  Frames(20);
  EngineNotifications::RaiseMissionEntitiesLoaded();
  EXPECT_FALSE(LoadingSceneManager::IsLoading());

  GoTo(PanelName::HomePanel);
  EXPECT_EQ(Scenes().ActiveName(), "hideout");
}

TEST_F(Loading, TheLaunchBuildsTheStageOnce) {
  const LoadRequest first = LaunchMgr::Instance().LaunchAsync();
  EXPECT_FALSE(first->IsDone);
  ASSERT_TRUE(AdvanceUntil([&] { return first->IsDone; }));
  // The second request is done as soon as it is returned. One PlayerNv for each role row proves
  // that the stage was not built twice.
  EXPECT_TRUE(LaunchMgr::Instance().LaunchAsync()->IsDone);
  EXPECT_EQ(Objects().FindAll<PlayerNv>().size(), ConfigManager::Instance().lstPlayerRoleEntity.size());
}

TEST_F(Loading, AChosenLeadWalksToTheFrontOfTheStage) {
  GoTo(PanelName::HomePanel);
  PreviewMgr& stage = PreviewMgr::Instance();
  PlayerNv& own = *stage.GetCurPlayerNv();
  // Copied now, because the lead who stands here walks away when another is chosen.
  const Vec3 front = own.Object().Position();

  stage.SelectPlayerRole("3");
  PlayerNv& chosen = *stage.GetCurPlayerNv();
  Advance(6);
  EXPECT_EQ(chosen.CurState(), PlayerNv::State::FIDLE);
  EXPECT_LT(Distance(chosen.Object().Position(), front), 0.01f);
  EXPECT_EQ(own.CurState(), PlayerNv::State::BIDLE);

  stage.ResetRoleState();
  // No time passes after the reset, so the own lead must be put at the front at once and not walk
  // there.
  EXPECT_EQ(stage.GetCurPlayerNv(), &own) << "the other is not owned";
  EXPECT_LT(Distance(own.Object().Position(), front), 0.01f);
}

}  // namespace
