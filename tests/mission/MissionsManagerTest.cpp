/*
 * Tests the player's way through the campaign: which mission opens after a win, what survives a
 * restart, and what the map recommends. Win and WinUpTo pass missions by way of the managers, and
 * the tests then question MissionsManager and VariousTimesManager. A GameTest comes first where
 * saved progress matters, and its Restart shows what has been stored. The Requirements tests at
 * the end compare a weapon with a mission's demands and follow the map's choice as progress,
 * weapon and tips change.
 */
#include "game/progression/campaign/MissionsManager.h"

#include <gmock/gmock.h>

#include <set>

#include "game/core/GameController.h"
#include "game/core/TestNeed.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/LevelEntity.h"
#include "game/data/rows/MissionEntity.h"
#include "game/data/rows/TargetEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/VariousTimesManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/BOSSPanel.h"
#include "game/ui/records/BossPanelItemBase.h"
#include "tests/support/GameTest.h"

using testing::ElementsAre;

namespace {

MissionsManager& Missions() { return MissionsManager::Instance(); }

// Gives the mission on which the map then opens.
std::string Win(int chapter, int level) {
  const MissionEntity* mission = ConfigManager::Instance().GetMissionEntity(chapter, level);
  GameController::Instance().SetCurMissionEntity(mission);
  Missions().RegisterMainPass(mission->id);
  return FairyUIManager::Instance().curmissionEntity->id;
}

// Starts at level 1 whatever has been won before, so a later call with a higher number also
// replays the lower levels and raises their success counts.
void WinUpTo(int chapter, int lastLevel) {
  for (int level = 1; level <= lastLevel; ++level) Win(chapter, level);
}

}  // namespace

TEST(Campaign, TheLastBossOpensTheNextChapterAndReplaysNeverSetThePlayerBack) {
  GameTest game;
  EXPECT_EQ(Win(1, 1), "Main_01_02");
  WinUpTo(1, 34);
  EXPECT_EQ(Missions().GetMaxLevel(), 35);
  // Level 35 doesn't lead on by itself: the map stays there until level 40, the last boss, has
  // been won.
  EXPECT_EQ(Win(1, 35), "Main_01_35");
  WinUpTo(1, 39);
  EXPECT_EQ(Missions().GetPassMaxChapter(), 1);
  EXPECT_EQ(Missions().GetNowChapterShow(1), 4);
  EXPECT_EQ(Win(1, 40), "Main_02_01");
  EXPECT_EQ(Missions().GetChapterBossMaxLevel(1)->id, "Main_01_40");

  WinUpTo(2, 34);
  // Chapter 1 is replayed while chapter 2 stands at level 35. The first replay leads back to the
  // furthest mission; the second, of the last boss, opens on level 35 of its own chapter, yet the
  // highest chapter remains 2 after the restart.
  EXPECT_EQ(Win(1, 35), "Main_02_35");
  EXPECT_EQ(Win(1, 40), "Main_01_35");
  game.Restart();
  EXPECT_EQ(Missions().GetPassMaxChapter(), 2);
  EXPECT_EQ(Missions().GetMaxUnlockedLevel()->id, "Main_02_34");
  EXPECT_EQ(Missions().GetLastPlayChapterAndLevel(), MissionId::Main(1, 35));
  EXPECT_EQ(Missions().GetMaxLevelByChapter(2), 35);
  EXPECT_EQ(Missions().GetNowChapterMaxLevel(2), 34);
  // Won once on the way and once as a replay.
  EXPECT_EQ(VariousTimesManager::Instance().GetMissionSuccessTimes("Main_01_40"), 2);

  // Chapter 4 has no successor to open: its last boss leads back to its first mission and the
  // highest chapter stays 4.
  Missions().SetPassMaxChapter(4);
  EXPECT_EQ(Win(4, 40), "Main_04_01");
  EXPECT_EQ(Missions().GetPassMaxChapter(), 4);
}

TEST(Campaign, ABossVictoryIsAnnouncedUntilItHasBeenShown) {
  GameTest game;
  Win(1, 37);
  Missions().BossCheckShow();
  const auto notice = FairyUIManager::Instance().LastRecord<BossPanelItemBase>(PanelName::BOSSPanel);
  ASSERT_TRUE(notice);
  EXPECT_EQ(notice->curlevel, 37);
  // Marking the boss as shown has to outlast the restart, or the same victory would be announced
  // again.
  Missions().SetMissionShow(notice->bossEntity->id);
  game.Restart();
  Missions().BossCheckShow();
  EXPECT_FALSE(FairyUIManager::Instance().GetPanelObj(PanelName::BOSSPanel));
}

TEST(Campaign, EverySpecialMissionComesOnceBeforeAnyComesAgain) {
  GameTest game;
  const auto all = Missions().GetSpecialsByChapter(1);
  ASSERT_GT(all.size(), 1u);
  // A draw from another chapter comes first, to show that it doesn't disturb the round of chapter
  // 1.
  Missions().GetSpecialRandom(2);
  for (int round = 0; round < 2; ++round) {
    std::set<const MissionEntity*> drawn;
    // As many draws as there are missions fill the set just when none is repeated. The second
    // round shows that a finished round starts afresh.
    for (size_t draw = 0; draw < all.size(); ++draw) drawn.insert(Missions().GetSpecialRandom(1));
    EXPECT_EQ(drawn, std::set(all.begin(), all.end()));
  }
  EXPECT_EQ(Missions().GetSpecialRandom(9), nullptr);
}

TEST(Campaign, TheUnlockSwitchPassesEverythingAndStoresNothing) {
  if (!TestNeed::kCanUnlock) GTEST_SKIP();
  // The switch is set by the function given to GameTest, so it is on before the managers are
  // questioned.
  GameTest game([] { TestNeed::SetTestUnlockAllLevel(true); });
  EXPECT_TRUE(Missions().CheckMissionPass(3, 20));
  // The form that takes an id doesn't heed the switch and still finds no pass.
  EXPECT_FALSE(Missions().CheckMissionPass("Main_03_20"));
  VariousTimesManager::Instance().SetGameTipTimes("tip001");
  // With the switch on the counter answers -1; the count of 1 shows once it is off.
  EXPECT_EQ(VariousTimesManager::Instance().GetGameTipTimes("tip001"), -1);
  TestNeed::Instance().SetUnlocked(false);
  EXPECT_EQ(VariousTimesManager::Instance().GetGameTipTimes("tip001"), 1);
}

TEST(Campaign, TheContextFollowsTheRowChosenLast) {
  GameTest game;
  GameController& context = GameController::Instance();
  context.SetCurMissionEntity(ConfigManager::Instance().GetMissionEntity(2, 7));
  // A main mission gives chapter times 100 plus level, here 2 * 100 + 7.
  EXPECT_EQ(context.GetMissionLevel(), 207);
  context.SetCurTargetEntity(&ConfigManager::Instance().lstTargetEntity[0]);
  EXPECT_EQ(context.GetMissionLevel(), 21);
  // Choosing a target changes the mission level but leaves the level row of the mission chosen
  // before.
  EXPECT_EQ(context.CurLevelEntity->id, "Main_02_07");
  context.SetCurMissionEntity(Missions().GetSpecialRandom(1));
  EXPECT_EQ(context.missionType, MissionType::Special);
  EXPECT_EQ(context.GetMissionLevel(), 20);
}

TEST(Campaign, AFreeGpsComesOnceAMissionAndTwiceInAll) {
  GameTest game;
  VariousTimesManager& counters = VariousTimesManager::Instance();
  counters.canUseFreeGPS = true;
  // Level 7 gets none although nothing has been given yet. Level 6 gets one, but not a second
  // time; level 35 gets the other, and by level 36 both have been used.
  const std::pair<int, bool> losses[] = {{7, false}, {6, true}, {6, false}, {35, true}, {36, false}};
  for (const auto& [level, given] : losses) {
    GameController::Instance().SetCurMissionEntity(ConfigManager::Instance().GetMissionEntity(1, level));
    EXPECT_EQ(counters.CheckShowFailFreeGpsTip(), given) << level;
    if (!given) continue;
    // Asking doesn't count as giving, so the test books each free one itself, in the total and for
    // the level.
    counters.SetALLFreeGPSCpunt();
    counters.SetLevelFreeGPSCpuntByMissionId(VariousTimesManager::GetMissionId(1, level));
  }
}

TEST(Campaign, AnswersWhatNoWindowAsksYet) {
  GameTest game;
  Win(1, 1);
  // Asks about the mission before the one named: Main_01_01 has been won, but nothing in chapter
  // 2.
  EXPECT_TRUE(Missions().CheckMissionLastPass("Main_01_02"));
  EXPECT_FALSE(Missions().CheckMissionLastPass(2, 2));
  Missions().SetMissionPrograssShow(1, 1);
  EXPECT_TRUE(Missions().CheckMissionPrograssPass(1, 1));
  EXPECT_TRUE(Missions().CheckWeaponAccordLevel("108", "Main_01_01"));
  EXPECT_FALSE(Missions().CheckWeaponAccordLevel("108", "Main_04_35"));

  // Before a side mission has been saved, the answer is level 51 of chapter 1.
  EXPECT_EQ(Missions().GetLastPlaySideChapterAndLevel(), MissionId::Main(1, 51));
  Missions().SaveLastPlaySideChapterAndLevel(2, 53);
  game.Restart();
  EXPECT_EQ(Missions().GetLastPlaySideChapterAndLevel(), MissionId::Main(2, 53));

  Missions().missionSpriteList = {{.currChapterid = 2, .url = "city", .lightframeUrl = "frame"}};
  // Chapter 3 is not in the list and adds an empty string instead of failing.
  EXPECT_EQ(Missions().GetCityUrl(2) + Missions().GetFrameUrl(2) + Missions().GetCityUrl(3), "cityframe");
}

TEST(Campaign, BundlesAreNamedOnce) {
  GameTest game;
  EXPECT_THAT(Missions().GetMissionBundlesName("Main_02_05"), ElementsAre("scene_cj_02_night", "level_main_02"));
  // Missions of a chapter share scenes, so a scene's bundle appears once, however many missions
  // use it. An unknown mission gives an empty list.
  EXPECT_THAT(Missions().GetAgentNormalBundlesName(1),
              ElementsAre("scene_cj_01_sunny", "scene_cj_01_dusk", "scene_cj_01_night", "level_agent_all"));
  EXPECT_THAT(Missions().GetMissionBundlesName("Main_09_01"), ElementsAre());
}

TEST(Requirements, UnmetRowsComeFirstAndClassesKeepTheirOrder) {
  using enum CheckType;
  RequirementChecks checks;
  checks.fill(true);
  checks[Requirement::Armour] = checks[Requirement::Stability] = false;
  const auto rows = Requirements::List(checks, Requirements::RecommendedClasses("Sniper|Rifle"), false);
  std::vector<CheckType> order;
  for (const MapCheck& row : rows) order.push_back(row.type);
  // The two class rows stay in front in the order written, Sniper before Rifle. Stability, which
  // is unmet, then comes ahead of met rows such as Damage and Range, and isEnd marks the last
  // class row.
  EXPECT_THAT(order, ElementsAre(WeaponType, WeaponType, Stability, Hp, Weaponlevel, Damage, Range, Zoom, Clip));
  EXPECT_FALSE(rows[0].isEnd);
  EXPECT_TRUE(rows[1].isEnd);
  EXPECT_EQ(rows[1].classify, WeaponClassify::Rifle);
}

TEST(Requirements, BuffAndExemptionCountOnlyForTheCarriedWeapon) {
  GameTest game;
  WeaponManager::Instance().SelectWeapon("101");
  // A value equal to the demand is enough.
  EXPECT_TRUE(Missions().ContrastWeaponAndChapterData(1, 7)[Requirement::Stability]) << "33 of 33";
  EXPECT_FALSE(Missions().ContrastWeaponAndChapterData(1, 10)[Requirement::Stability]);
  // The reward lifts the carried weapon over the demand of level 10. The same weapon judged as a
  // new one, by the second function, still falls short, though it is the one in hand.
  ItemManager::Instance().AddAllReward("Role_2_1", Popup::No);
  EXPECT_TRUE(Missions().ContrastWeaponAndChapterData(1, 10)[Requirement::Stability]);
  EXPECT_FALSE(Missions().ContrastNewWeaponAndChapterData(1, 10, "101").back());

  WeaponManager::Instance().SelectWeapon("201");
  // The carried weapon passes on range where the same weapon, judged as a new one, does not.
  EXPECT_TRUE(Missions().ContrastWeaponAndChapterData(4, 35)[Requirement::Range]);
  EXPECT_FALSE(Missions().ContrastNewWeaponAndChapterData(4, 35, "201")[Requirement::Range]);
}

TEST(Requirements, TheMapOpensOnceOnWhatIsNewAndElseOnTheNextMission) {
  GameTest game;
  WeaponManager::Instance().SelectWeapon("101");
  EXPECT_EQ(Missions().JudgeSelectType(), SelectType::Main);
  // Six wins bring up the special missions, and the map keeps opening there until their tip is
  // recorded.
  WinUpTo(1, 6);
  EXPECT_EQ(Missions().JudgeSelectType(), SelectType::Special) << "to introduce them";
  VariousTimesManager::Instance().SetGameTipTimes("tip008");
  EXPECT_EQ(Missions().JudgeSelectType(), SelectType::Main);
  WinUpTo(1, 10);
  // A better weapon makes the first boss, Main_01_36, worth showing. Recording the tip under his
  // id ends that, and the map turns to Main_01_11, the mission after the ten won.
  WeaponManager::Instance().SelectWeapon("104");
  WeaponManager::Instance().curWeaponData->UpdateData(2);
  EXPECT_EQ(Missions().JudgeSelectType(), SelectType::Boss);
  EXPECT_EQ(CampaignRoute::MissionOfTheDay()->id, "Main_01_36") << "home names where its card leads";
  VariousTimesManager::Instance().SetGameTipTimes("Main_01_36");
  EXPECT_EQ(Missions().JudgeSelectType(), SelectType::Main);
  EXPECT_EQ(CampaignRoute::MissionOfTheDay()->id, "Main_01_11");
  // A beaten boss brings up the next, who counts as new until he too has been recorded.
  Missions().RegisterMainPass("Main_01_36");
  EXPECT_EQ(Missions().JudgeSelectType(), SelectType::Boss) << "the next one is new";
  VariousTimesManager::Instance().SetGameTipTimes("Main_01_37");
  EXPECT_EQ(Missions().JudgeSelectType(), SelectType::Main);
  for (const char* const boss : {"Main_01_37", "Main_01_38"}) Missions().RegisterMainPass(boss);
  WeaponManager::Instance().curWeaponData->UpdateData(5);
  // Makes sure that the weapon is good enough for Main_01_39, so that the choice below can't be
  // put down to it.
  ASSERT_TRUE(MissionsManager::WeaponCheckLevelMax(Missions().ContrastWeaponAndChapterData("Main_01_39")));
  EXPECT_EQ(Missions().JudgeSelectType(), SelectType::Main) << "the next one asks for armour";
  WinUpTo(1, 35);
  EXPECT_EQ(Missions().JudgeSelectType(), SelectType::Boss) << "nothing else is left";
}
