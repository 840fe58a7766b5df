/*
 * Plays team matches in the running game, seen through the player's side, and checks the rules of
 * the mode: who can be harmed, who comes back, what is shown on screen and how the result is
 * scored. A match is loaded first, because the helpers reach it through the one PvpMultiCtrl
 * instance. Most tests then call BeginTruce and cause each kill themselves, while others let the
 * computer players fight it out. Time moves only when a test advances it, so the waits between two
 * checks are part of what is tested.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <ranges>
#include <set>

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "engine/render/Camera.h"
#include "engine/ui/Ui.h"
#include "engine/ui/stage/Probe.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/PvpRankEntity.h"
#include "game/modes/pvp/match/BornPoint.h"
#include "game/modes/pvp/match/PvpMultiCtrl.h"
#include "game/modes/pvp/match/PvpMultiVirtualPlayerCtrl.h"
#include "game/modes/pvp/match/PvpPlayerCtrl.h"
#include "game/modes/pvp/match/PvpScoreInfoPanel.h"
#include "game/modes/pvp/match/PvpVirtualPlayerEquipCtrl.h"
#include "game/modes/pvp/results/TierRange.h"
#include "game/npc/NpcModelController.h"
#include "game/player/PvpRealPlayerEquipCtrl.h"
#include "game/progression/modes/PvpMgr.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/FightPanel.h"
#include "game/ui/panels/PvpAccomplishWindow.h"
#include "game/ui/panels/PvpTabWindow.h"
#include "tests/support/MatchStage.h"

namespace {

// The list of computer players holds seven, with the four opponents first and the player's three
// mates behind them. That is why Foe counts from the front and Mate takes the last.
class TeamMatch : public testing::Test, public MatchStage {
 protected:
  static PvpMultiCtrl& Match() { return *PvpMultiCtrl::Instance; }
  static PvpMultiVirtualPlayerCtrl& Foe(int number = 0) { return *Match().virtualPlayerCtrlList.at(number); }
  static PvpMultiVirtualPlayerCtrl& Mate() { return *Match().virtualPlayerCtrlList.back(); }
  // No attacker is named, so a test that needs a killer to look at calls OnHit itself. The hit is
  // huge but can still be refused, and some tests rely on just that.
  static void KillPlayer() { Match().selfCtrl->OnHit({.damage = 1e6f, .hitType = HitType::Npc}); }

  static std::string WarningOnShow() {
    // A cast of null gives null, so a warning that is not on show ends up as the empty id.
    const auto* const text = dynamic_cast<ui::Text*>(ui::FindShown("PvpScoreInfoPanel/com_Warning/text_warning"));
    return text ? text->TextId() : "";
  }

  // Nobody fires but the test, and the player's first shield has run out.
  void BeginTruce() {
    LoadMatch(kTeam);
    // Set before any time passes, so that nobody loses health in the seconds that follow.
    for (const Ref<PvpMultiVirtualPlayerCtrl>& other : Match().virtualPlayerCtrlList) other->aiEntity.damage = 0;
    Advance(3.1);
    BeginPlay();
  }

  // Whether his side wins. He kills somebody whenever so many seconds of his life have passed.
  bool PlayOut(uint64_t seed, double secondsPerKill) {
    LoadMatch(kTeam, seed);
    BeginPlay();
    constexpr double kStep = 0.1;
    // The player's clock stands still while he is dead. With 10 seconds per kill, a kill falls due
    // after about a hundred steps of his life. The limit of 300 seconds keeps a match that does
    // not end from hanging the test.
    for (double aimed = 0, played = 0; MissionCtrl::IsSniping() && played < 300; played += kStep) {
      game->Frame(kStep, Picture::Skip);
      if (Match().selfCtrl->IsAlive()) aimed += kStep;
      // GetTarget takes the camp that is aimed at, not the one that aims. An infinite
      // secondsPerKill is never reached, so the player then does not shoot at all.
      SceneObject* const foe = aimed >= secondsPerKill ? Match().GetTarget(PvpCamp::Enemy) : nullptr;
      auto* const victim = foe ? foe->Find<PvpMultiVirtualPlayerCtrl>() : nullptr;
      // The time already aimed is kept here, so a kill that is due happens in the first step that
      // offers a victim who can be hurt.
      if (!victim || victim->IsInvincible()) continue;
      Shoot(*victim, victim->maxHp);
      aimed = 0;
    }
    EXPECT_FALSE(MissionCtrl::IsSniping()) << "it never ends";
    // The kills are counted twice, per player in the standings and per side in the match, and both
    // ways have to agree.
    const PvpStandings standings = Match().Standings();
    EXPECT_EQ(standings.Kills(PvpCamp::Allied), Match().alliedKillNum);
    EXPECT_EQ(standings.Kills(PvpCamp::Enemy), Match().enemyKillNum);
    return Match().CurMissionState() == MissionState::Pass;
  }
};

TEST_F(TeamMatch, ItEndsWithoutThePlayerAndAKillEveryTenSecondsWinsMostly) {
  // The player stands idle here. Who wins is left open, but both sides must score without him.
  PlayOut(1, kInfinity);
  EXPECT_GT(Match().alliedKillNum, 0);
  EXPECT_GT(Match().enemyKillNum, 0);

  int wins = 0;
  for (uint64_t seed = 1; seed <= 20; ++seed) wins += PlayOut(seed, 10);
  EXPECT_GT(wins, 10);
  RecordProperty("wins", wins);
}

TEST_F(TeamMatch, OnlyTheFirstOfEachSideEvolves) {
  // An attack interval of 77 serves as the mark by which an evolved player is recognised below. It
  // has to be set before the match is loaded, as the players are made then.
  PvpMgr::Instance().evolution = {.alliedOdds = 100, .enemyOdds = 100, .attributeList = {{.atkInterval = 77}}};
  LoadMatch(kTeam);
  for (int index = 0; const Ref<PvpMultiVirtualPlayerCtrl>& other : Match().virtualPlayerCtrlList) {
    // With four opponents in front, the first of each side are the entries 0 and 4.
    const bool isFirst = index++ % PvpMgr::PvpMultiEnemyNum == 0;
    EXPECT_EQ(other->aiEntity.atkInterval == 77, isFirst) << other->Object().name;
    EXPECT_TRUE(!isFirst || other->aiEntity.weapons.ends_with(other->player.weapon));
  }
}

TEST_F(TeamMatch, EveryTierIsDressedAndArmedAndFires) {
  for (const PvpRankEntity& tier : ConfigManager::Instance().lstPvpRankEntity) {
    SCOPED_TRACE(tier.level);
    // The lowest score of the tier is set before loading, so that the match is made up for this
    // tier. The level also serves as the seed.
    PvpMgr::SetScore(TierRange(tier).min, PvpMode::Multi);
    LoadMatch(kTeam, tier.level);
    BeginPlay();
    for (const Ref<PvpMultiVirtualPlayerCtrl>& other : Match().virtualPlayerCtrlList) {
      EXPECT_EQ(other->player.equipEntityList.size(), 4u);
      EXPECT_TRUE(other->npcModelCtrl->curPropCtrl) << other->player.weapon;
    }
    // The player does nothing, so a kill by either side within 40 seconds shows that the weapons
    // really hit.
    EXPECT_TRUE(AdvanceUntil([] { return Match().alliedKillNum + Match().enemyKillNum > 0; }, 40));
  }
}

TEST_F(TeamMatch, TeamMatesAndTheNewlyRevivedTakeNoHarm) {
  BeginTruce();
  Shoot(Mate(), 1e6f);
  EXPECT_EQ(Mate().curHp, Mate().maxHp);
  EXPECT_EQ(WarningOnShow(), "pvpwarning3_key");

  Shoot(Foe(), 1e6f, HitPos::Head);
  // The second shot meets a dead man and must count neither as a kill nor as a head shot.
  Shoot(Foe(), 1e6f, HitPos::Head);
  EXPECT_EQ(Match().selfKillNum, 1);
  EXPECT_EQ(Match().headShootNum, 1);
  // Counted from his fall, he is still dead at 4.9 seconds, alive but shielded at 7.9, and can be
  // hurt at 8.7.
  Advance(4.9);
  EXPECT_FALSE(Foe().IsAlive());
  EXPECT_EQ(WarningOnShow(), "");
  Advance(3);
  Shoot(Foe(), 1);
  EXPECT_EQ(Foe().curHp, Foe().maxHp);
  Advance(0.8);
  Shoot(Foe(), 1);
  EXPECT_EQ(Foe().curHp, Foe().maxHp - 1);

  // A set drops duplicates, so eight entries mean that the player and the seven others each have a
  // place of their own.
  std::set<SceneObject*> points{Match().selfCtrl->CurBornPoint.Get()};
  for (const auto& other : Match().virtualPlayerCtrlList) points.insert(other->CurBornPoint.Get());
  EXPECT_EQ(points.size(), 8u);
  std::set<const SceneObject*> figures;
  for (const auto& other : Match().virtualPlayerCtrlList) {
    figures.insert(PvpVirtualPlayerEquipCtrl::FigureOf(other->player.nickname));
  }
  EXPECT_EQ(figures.size(), 7u) << "no two look alike";
}

TEST_F(TeamMatch, WhomThePlayerRidsOfAnAttackerThanksHim) {
  BeginTruce();
  // This makes the opponent the mate's attacker, which is what earns the player the thanks.
  Foe().killTarget = &Mate().Object();
  Shoot(Foe(), 1e6f);
  const auto* const words = dynamic_cast<ui::Text*>(ui::FindShown("PvpScoreInfoPanel/com_Words/text_words"));
  ASSERT_TRUE(words);
  EXPECT_TRUE(words->GetText().starts_with(Mate().player.nickname));
  Advance(3.2);
  EXPECT_FALSE(ui::FindShown("PvpScoreInfoPanel/com_Words"));
}

TEST_F(TeamMatch, WhoKillsTwiceInALifeIsNamedAndMarkedUntilHeFalls) {
  BeginTruce();
  const auto isNamed = [] {
    const auto* const words = dynamic_cast<ui::Text*>(ui::FindShown("PvpScoreInfoPanel/com_Words/text_words"));
    return words && Contains(words->GetText(), Foe().player.nickname);
  };
  Foe().CountKillOf(Mate().player);
  Frames();
  // Neither may be true after a single kill. The frame before gives the mark time to follow the
  // count.
  EXPECT_FALSE(isNamed() || Foe().marks.target);
  Foe().CountKillOf(Mate().player);
  Frames();
  EXPECT_TRUE(isNamed() && Foe().marks.target);
  Advance(3);
  Shoot(Foe(), 1e6f);
  // Read before another frame has run, whereas the mark needs the next frame to go.
  EXPECT_TRUE(isNamed()) << "his end is told, too";
  Frames();
  EXPECT_FALSE(Foe().marks.target);
}

TEST_F(TeamMatch, InTheFirstSecondsOneOpponentAtATimeAimsAtThePlayer) {
  LoadMatch(kTeam);
  SceneObject* const player = &Match().selfCtrl->Object();
  const auto isChosen = [&] {
    // The target is drawn by lot, so one draw proves little. A hundred draws make it practically
    // certain that he turns up if he can be chosen, and below all hundred must pass him over.
    return std::ranges::any_of(std::views::iota(0, 100),
                               [&](int) { return Match().GetTarget(PvpCamp::Allied) == player; });
  };
  EXPECT_TRUE(isChosen());
  Foe().killTarget = player;
  EXPECT_FALSE(isChosen());
}

TEST_F(TeamMatch, ThePlayerBeginsBehindHisMatesOnBothSides) {
  std::set<std::string> sides;
  for (uint64_t seed = 1; seed <= 6; ++seed) {
    LoadMatch(kTeam, seed);
    const SceneObject& own = *Match().selfCtrl->CurBornPoint;
    // The first letter of the point's name tells the side of the map.
    sides.insert(own.name.substr(0, 1));
    const auto& ahead = own.Find<BornPoint>()->matesPoints;
    for (const Ref<PvpMultiVirtualPlayerCtrl>& other : Match().virtualPlayerCtrlList) {
      const bool isBefore = std::ranges::count(ahead, other->CurBornPoint) > 0;
      // Checked both ways: a mate who is missing from the points ahead fails, and so does an
      // opponent who stands on one.
      EXPECT_EQ(isBefore, other->camp == PvpCamp::Allied) << own.name << ", " << other->Object().name;
    }
  }
  EXPECT_EQ(sides.size(), 2u);
}

TEST_F(TeamMatch, ABoughtRevivalIsThePlayersAlone) {
  BeginTruce();
  EXPECT_FALSE(Match().CanRelive());
  Shoot(Foe(), 1e6f);
  KillPlayer();
  // The hit right after his own kill does nothing. Once the fire button is back, 1.4 seconds
  // later, the same hit is fatal.
  EXPECT_TRUE(Match().selfCtrl->IsAlive()) << "while he sees his rival fall";
  Advance(1.4);
  EXPECT_TRUE(ui::FindShown("FightPanel/FightLable/btn_fire"));
  KillPlayer();
  Advance(1);
  EXPECT_FALSE(FairyUIManager::Instance().GetPanelVisible(PanelName::FightPanel));
  EXPECT_TRUE(Match().CanRelive());
  // The score is level, with one fall on each side, so even two seconds before the end he may come
  // back. One more enemy kill breaks the tie and closes the offer.
  Match().timer = 2;
  EXPECT_TRUE(Match().CanRelive()) << "a tie is played on";
  ++Match().enemyKillNum;
  EXPECT_FALSE(Match().CanRelive()) << "nobody pays for two seconds";
  Match().timer = 60;

  Match().DoMyRelive();
  Advance(1);
  EXPECT_FALSE(Match().CanRelive());
  // Only about 3.4 seconds have passed since the opponent fell, less than his own wait, so he
  // would be up only if the purchase had revived him too.
  EXPECT_FALSE(Foe().IsAlive());
  EXPECT_TRUE(ui::FindShown("FightPanel/FightLable/btn_fire"));
  EXPECT_FALSE(ui::FindShown("FightPanel/FightLable/ggragh_effect_blood/serious"));
  KillPlayer();
  EXPECT_TRUE(Match().selfCtrl->CheckFullHp()) << "he is invincible";
}

TEST_F(TeamMatch, WhoFallsSeesHisKillerInSlowMotionAndThenTheMatch) {
  BeginTruce();
  Match().selfCtrl->OnHit({.damage = 1e6f, .hitType = HitType::Npc, .attacker = &Foe()});
  Advance(2);
  EXPECT_LT(Time().Scale(), 1);
  EXPECT_TRUE(ui::FindShown("PvpScoreInfoPanel/com_Words"));
  EXPECT_FALSE(FairyUIManager::Instance().GetPanelVisible(PanelName::PvpTabWindow));
  const PvpRealPlayerEquipCtrl& own = *Match().Object().FindAllBelow<PvpRealPlayerEquipCtrl>().front();
  EXPECT_LT(own.animator->Bone(HumanBone::Hips)->Position().y, own.Object().Position().y + 0.5f) << "he lies";
  for (const char* part : {"head", "hips"}) {
    // In the viewport 0.5 is the middle and a positive z lies in front of the camera. The killer
    // must be in the middle half across and anywhere within the picture's height.
    const Vec3 seen = own.m_Camera->WorldToViewportPoint(Foe().animator->Bone(part)->Position());
    EXPECT_GT(seen.z, 0);
    EXPECT_LT(std::abs(seen.x - 0.5f), 0.25f) << part;
    EXPECT_LT(std::abs(seen.y - 0.5f), 0.5f) << part;
  }

  Advance(1);
  EXPECT_EQ(Time().Scale(), 1);
  EXPECT_FALSE(ui::FindShown("PvpScoreInfoPanel/com_Words"));
  EXPECT_TRUE(FairyUIManager::Instance().GetPanelVisible(PanelName::PvpTabWindow));

  Advance(1);
  // Entry 4 is the first mate, right behind the four opponents.
  EXPECT_LT(Distance(own.m_Camera->Object().Position(), Match().virtualPlayerCtrlList.at(4)->Object().Position()), 5)
      << "he watches the match over a team-mate's shoulder";
}

TEST_F(TeamMatch, ATieIsPlayedOnAndNothingCountsAfterTheEnd) {
  BeginTruce();
  // Nobody has scored, so the clock runs out on a tie and the match goes into overtime, where the
  // first kill decides.
  Match().timer = 5;
  Advance(1);
  EXPECT_EQ(WarningOnShow(), "pvpwarning1_key");
  Advance(15);
  EXPECT_TRUE(Match().isOT && MissionCtrl::IsSniping());
  EXPECT_EQ(WarningOnShow(), "pvpwarning2_key");

  Shoot(Foe(), 1e6f);
  ASSERT_TRUE(AdvanceUntil([] { return !MissionCtrl::IsSniping(); }));
  // Both hits come after the end and must leave the enemy's count at zero.
  KillPlayer();
  Mate().OnHit({.damage = 1e6f, .hitType = HitType::Npc});
  Advance(4);
  EXPECT_EQ(Match().enemyKillNum, 0);
  EXPECT_EQ(PvpMgr::GetScore(PvpMode::Multi), 24);
}

TEST_F(TeamMatch, ThePlaceInTheTeamDecidesTheScore) {
  PvpMgr::SetScore(20, PvpMode::Multi);
  BeginTruce();
  // Now the mate leads with one kill, the other two have neither kills nor deaths, and the player
  // has only his death. That puts him fourth, which is index 3 counted from zero, and costs him 9
  // of his 20 points.
  Mate().killNum = 1;
  KillPlayer();
  Match().PvpEndTest(false);
  EXPECT_FALSE(Match().CanRelive());
  Advance(1);
  EXPECT_TRUE(ui::FindShown("PvpScoreInfoPanel/com_Words")) << "they see who was the best";
  Advance(3);
  // Among equal kills, who died less often comes first.
  EXPECT_EQ(PvpMgr::GetScore(PvpMode::Multi), 20 - 9);
  EXPECT_EQ(FairyUIManager::Instance().LastRecord<PvpResultItem>(PanelName::PvpAccomplishWindow)->rewardIndex, 3);
}

TEST_F(TeamMatch, TheFeedKeepsTheLastFourKillsAndShowsNamesAsTheyAre) {
  BeginTruce();
  Player killer;
  // Five kills for four lines: "a" drops out and the second name moves to the front. It looks like
  // markup and must appear letter by letter.
  for (const char* const name : {"a", "[size=200]", "c", "d", "e"}) {
    killer.nickname = name;
    Match().AnnounceKill(killer, Mate().player, PvpCamp::Enemy);
  }
  const auto& lines = Match().pvpScoreInfoPanel->GetChild("com_KillList/list_kill").Children();
  ASSERT_EQ(lines.size(), 4u);
  EXPECT_EQ(lines.front()->As<ui::Panel>().Child<ui::Text>("text_name1").GetText(), "[size=200]");
}

}  // namespace
