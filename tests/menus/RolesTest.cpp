/*
 * Drives the home screen and the choice of a lead through real panels, then checks the scene and
 * the role manager. Figures are tapped through the preview camera, and two ids are compared: the
 * figure called forward and the lead actually played. Other tests follow the advertising tracks
 * and the home popups, whose state sits in singletons. The last three check which panels are
 * built, left open or remembered when the player moves between screens.
 */
#include <map>

#include "engine/scene/World.h"
#include "game/core/GameManager.h"
#include "game/core/TestNeed.h"
#include "game/menus/HomePanel.h"
#include "game/menus/HomePopups.h"
#include "game/menus/roles/RoleGuide.h"
#include "game/menus/stage/CameraPreview.h"
#include "game/menus/stage/PlayerNv.h"
#include "game/menus/stage/PreviewMgr.h"
#include "game/menus/stage/Souvenirs.h"
#include "game/progression/AdsRoleMgr.h"
#include "game/progression/PlayerRoleMgr.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/panels/ChooseLeadPanel.h"
#include "game/ui/panels/EquipmentPanel.h"
#include "game/ui/panels/GetLeadPanel.h"
#include "game/ui/panels/HomePanel.h"
#include "game/ui/panels/LeaderADSWindow.h"
#include "game/ui/panels/LevelUpPanel.h"
#include "game/ui/panels/WuqikuPanel.h"
#include "game/ui/records/GetLeadPanelBase.h"
#include "game/ui/records/WuqiKuWindowItem.h"
#include "tests/menus/Menus.h"

namespace {

using LeadState = PlayerNv::State;

class Leads : public Menus {
 protected:
  // Both guide tips are put on record before the home panel opens, and the closing wait gives the
  // tap time to open ChooseLeadPanel.
  void OpenChoice() {
    VariousTimesManager::Instance().SetGameTipTimes(RoleGuide::kWelcomeTip);
    VariousTimesManager::Instance().SetGameTipTimes(RoleGuide::kMissionTip);
    GoTo(PanelName::HomePanel);
    Tap(PanelName::HomePanel, "ggragh_touch");
    Advance(1.5f);
  }

  // The id must belong to a figure in the loaded scene, for the search result is dereferenced at
  // once.
  static PlayerNv& Figure(std::string_view id) {
    const std::vector<PlayerNv*> figures = Objects().FindAll<PlayerNv>();
    return **std::ranges::find(figures, id, &PlayerNv::RoleId);
  }

  void TapFigure(std::string_view id) {
    // The head is projected once and the finger rises at the same point, so a figure that moves in
    // between does not turn the tap into a drag.
    const Vec3 point = CameraPreview::Instance->camera->WorldToScreenPoint(Figure(id).Head()->Position());
    Input().FingerDown(0, {point.x, point.y});
    Frames();
    Input().FingerUp(0, {point.x, point.y});
    Frames();
  }

  PlayerRoleMgr& roles = PlayerRoleMgr::Instance();
  AdsRoleMgr& tracks = AdsRoleMgr::Instance();
};

TEST_F(Leads, ANewPlayerMeetsOnlyTheOneWhomHeIsToPlay) {
  GoTo(PanelName::HomePanel);
  const auto present = [] {
    std::vector<std::string> ids;
    for (const PlayerNv* figure : Objects().FindAll<PlayerNv>()) {
      if (figure->Object().IsActive()) ids.push_back(figure->RoleId());
    }
    return ids;
  };
  EXPECT_THAT(present(), testing::SizeIs(5));
  windows.ShowPanelNew(PanelName::ChooseLeadPanel);
  Frames();
  EXPECT_THAT(present(), testing::ElementsAre(RoleGuide::kRole));
  PreviewMgr::Instance().ResetRoleState();
  EXPECT_THAT(present(), testing::SizeIs(5));
}

TEST_F(Leads, NobodyFreezesHoweverLongThePlayerStays) {
  GoTo(PanelName::HomePanel);
  Advance(60);
  // The wait stands inside the loop, so each figure is measured over 1.3 seconds of its own, from
  // its own starting position.
  for (const PlayerNv* figure : Objects().FindAll<PlayerNv>()) {
    const Vec3 before = figure->Head()->Position();
    Advance(1.3f);
    EXPECT_GT(Length(figure->Head()->Position() - before), 1e-4f) << figure->RoleId();
  }
}

TEST_F(Leads, EachCanBeCalledForwardAndOnlyAnOwnedOneBecomesCurrent) {
  // Role 3 is unlocked without being selected, so role 1 is current at first. Tapping 2 leaves it
  // so, 3 takes over, 4 and 5 change nothing, and 1 returns.
  roles.RoleUnlock("3", PlayerRoleMgr::Select::No);
  OpenChoice();
  const std::pair<const char*, const char*> tappedAndCurrent[] = {
      {"2", "1"}, {"3", "3"}, {"4", "3"}, {"5", "3"}, {"1", "1"}};
  for (const auto& [tapped, current] : tappedAndCurrent) {
    TapFigure(tapped);
    EXPECT_EQ(roles.selectPlayerId, tapped);
    EXPECT_EQ(roles.curPlayerId, current);
    EXPECT_EQ(Child(PanelName::ChooseLeadPanel, "btn_cash").IsShown(), !roles.CheckRoleUnlock(tapped));
    // The next tap would be ignored while this figure is still walking.
    Advance(4);
  }
}

TEST_F(Leads, ThingsFromTheLatestMissionsLieOnTheirBenchBelowPhotographsOfAll) {
  PassUpTo(18);
  GoTo(PanelName::HomePanel);
  // A group that shows nothing gets no entry; operator[] then yields an empty list and the
  // comparison fails.
  std::map<std::string, std::vector<std::string>> shown;
  for (const Souvenirs* const group : Objects().FindAll<Souvenirs>()) {
    for (const SceneObject& thing : group->Object().Children()) {
      if (thing.IsActive()) shown[group->Object().name].push_back(thing.name);
    }
  }
  EXPECT_EQ(shown["Souvenirs"], (std::vector<std::string>{"Main_01_17", "Main_01_09"}));
  // Their string comes with the first of them.
  EXPECT_EQ(shown["PreviewPhotos"], (std::vector<std::string>{"Main_01_04", "Main_01_04", "Main_01_12"}));
}

TEST_F(Leads, HomeShowsThePlayersOwnLeadHoweverTheChoiceWasLeft) {
  OpenChoice();
  PreviewMgr::Instance().SelectPlayerRole("2");
  windows.HideAllGameOutPanel();
  windows.ShowPanelNew(PanelName::HomePanel);
  EXPECT_EQ(Figure("1").CurState(), LeadState::FIDLE);
  EXPECT_EQ(Figure("2").CurState(), LeadState::BIDLE);
}

TEST_F(Leads, NobodyIsCalledWhileTheOneInFrontWalksOrStrikesAPassingPose) {
  OpenChoice();
  TapFigure("1");
  EXPECT_EQ(Figure("1").CurState(), LeadState::POSE);
  TapFigure("4");
  EXPECT_EQ(roles.selectPlayerId, "1");

  Advance(3);
  TapFigure("4");
  TapFigure("5");
  EXPECT_EQ(roles.selectPlayerId, "4");

  // Once 4 has arrived, a second tap makes her pose. Five seconds later she is still in POSE, yet
  // 5 is accepted, so that state alone does not block a tap.
  Advance(4);
  TapFigure("4");
  Advance(5);
  EXPECT_EQ(Figure("4").CurState(), LeadState::POSE) << "hers is held";
  TapFigure("5");
  EXPECT_EQ(roles.selectPlayerId, "5");
}

TEST_F(Leads, TheTenthVideoGivesTheTracksOwnLeadAndTakesItOffTheHomeScreen) {
  GoTo(PanelName::HomePanel);
  const int coins = ItemManager::Instance().GetItem(ItemType::Coin);
  // The lock is checked at the top of each round, so nothing before the tenth video may give the
  // lead. Coins are compared with the starting sum: 0 more after the first video, 2000 after the
  // second and still 2000 after the tenth.
  for (int video = 1; video <= 10; ++video) {
    EXPECT_FALSE(roles.CheckRoleUnlock("3"));
    EXPECT_EQ(tracks.RemoveList(), std::nullopt);
    tracks.WatchAdsTime(1);
    tracks.TryToGetReward(video, 1);
    EXPECT_EQ(ItemManager::Instance().GetItem(ItemType::Coin), coins + (video < 2 ? 0 : 2000));
  }
  EXPECT_EQ(windows.LastRecord<GetLeadPanelBase>(PanelName::GetLeadPanel)->id, "3");
  EXPECT_EQ(roles.curPlayerId, "1");
  EXPECT_EQ(tracks.RemoveList(), 1);
  EXPECT_THAT(AdsRoleMgr::GetRoleRecomList(), testing::ElementsAre(0, 2));
  EXPECT_FALSE(tracks.IsClaimed(0, 0));
  EXPECT_EQ(Child<ui::List>(PanelName::HomePanel, "com_tracks/list_lead").Count(), 2);

  // With track 1 gone the list holds 0 and 2, so the second row must open the window for role 2
  // and not for the lead just won.
  Child<ui::List>(PanelName::HomePanel, "com_tracks/list_lead").Row(1).Click();
  EXPECT_EQ(TextOf(PanelName::LeaderADSWindow, "label_leadads/text_name"), PlayerRoleMgr::GetRoleName("2"));
}

TEST_F(Leads, HomeShowsOnePopupAVisitAndOnlyAsItComesUp) {
  PassUpTo(10);
  WeaponManager::Instance().UnlockWeapon("101");
  GameManager::Instance().AddExp(GameManager::Instance().GetNeedExp());
  const auto shows = [this](PanelName::Id popup) { return windows.PanelIsShow(popup); };
  bool isOfferOpen = false;
  // This offer has to wait behind the lead window: it stays closed through the first three visits
  // of the loop and opens on the fourth.
  HomePopups::Instance().Add([&] { isOfferOpen = true; });

  GoTo(PanelName::HomePanel);
  EXPECT_TRUE(shows(PanelName::LevelUpPanel));
  GameManager::Instance().SetRewardReceive();
  windows.HidePanelNew(PanelName::LevelUpPanel);
  windows.ShowPanelNew(PanelName::HomePanel);
  EXPECT_FALSE(shows(PanelName::LeaderADSWindow)) << "the sitting has only begun";
  Advance(10);
  EXPECT_FALSE(shows(PanelName::LeaderADSWindow)) << "the screen takes taps";
  for (int visit = 1; visit <= 4; ++visit) {
    EXPECT_FALSE(isOfferOpen);
    windows.ShowPanelNew(PanelName::HomePanel);
    EXPECT_EQ(shows(PanelName::LeaderADSWindow), visit <= 3) << "three times a day";
    windows.HidePanelNew(PanelName::LeaderADSWindow);
  }
  EXPECT_TRUE(isOfferOpen);
}

TEST_F(Menus, OnlyADeveloperWhoAsksForItGetsTheUnlockButton) {
  GoTo(PanelName::HomePanel);
  EXPECT_FALSE(Child(PanelName::HomePanel, "com_entries/btn_unlock").IsShown());

  TestNeed::Instance().offersUnlock = true;
  // The flag was set after the panel had been built, so the panel is destroyed and built anew.
  windows.DestroyPanel(PanelName::HomePanel);
  GoTo(PanelName::HomePanel);
  Tap(PanelName::HomePanel, "com_entries/btn_unlock");
  EXPECT_EQ(TestNeed::Instance().testLevel, TestNeed::kCanUnlock);
}

TEST_F(Menus, TheWayIntoTheShopLeavesNoScreenBehind) {
  GoTo(PanelName::EquipmentPanel);
  windows.ShowWeaponLibrary(TiaoZhuanType::EquipmentToWeapon, WeaponType::Sniper);
  ASSERT_TRUE(windows.PanelIsShow(PanelName::WuqikuPanel));
  windows.HideAllStopPanel();
  EXPECT_FALSE(windows.PanelIsShow(PanelName::WuqikuPanel));
  EXPECT_EQ(windows.StopPanel, PanelName::EquipmentPanel);
}

TEST_F(Menus, TheWayBackFromTheShopKeepsTheWindowsRecord) {
  const auto record = std::make_shared<WuqiKuWindowItem>();
  windows.ShowPanelNew(PanelName::HomePanel, record);
  windows.HideAllStopPanel();
  // No record is passed on the way back. Shared pointers are compared, so the panel must hold the
  // very same object, not an equal copy.
  windows.ShowStopPanel(windows.StopPanel);
  EXPECT_EQ(HomePanel::Instance->Argument<WuqiKuWindowItem>(), record);
}

}  // namespace
