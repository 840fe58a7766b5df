/*
 * Plays small levels made from strings and checks what comes of them: mission state, fail type,
 * camera, window and tallies. A case gives LevelStage its rules, its scene objects and at times
 * some mission settings, then strikes people or raises events and reads the state, or the history
 * kept in stage.states. A deed alone settles nothing at once, so the tests let frames or seconds
 * pass before they read a verdict. Most of the Campaign tests take Load and the entities-loaded
 * notification in separate steps instead of Play, because they look at what comes before play.
 */
#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/render/RenderWorld.h"
#include "engine/render/Renderer.h"
#include "game/core/EngineNotifications.h"
#include "game/core/EventsManager.h"
#include "game/core/GameController.h"
#include "game/core/Layers.h"
#include "game/core/notifications/MissionEntitiesLoaded.h"
#include "game/core/notifications/MissionFail.h"
#include "game/core/notifications/PlayerBulletExhaust.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/LevelEntity.h"
#include "game/data/rows/MissionEntity.h"
#include "game/mission/MissionJudgeController.h"
#include "game/player/cameras/CameraDeath.h"
#include "game/progression/ItemManager.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/ActivityWeaponWindow.h"
#include "game/ui/panels/CGMaskPanel.h"
#include "game/ui/panels/CGPanel.h"
#include "game/ui/panels/FightPanel.h"
#include "game/ui/panels/NewFailPanel.h"
#include "game/ui/panels/NewVictoryPanel.h"
#include "game/ui/panels/PreparePanel.h"
#include "tests/support/LevelStage.h"

namespace {

using enum MissionState;
using States = std::vector<MissionState>;

// The death camera stays on with this setting, so a bullet that kills the last target leads to
// DeathCam where it would otherwise lead to KillCam.
constexpr std::string_view kNoKillCam = R"(showKillCam="false")";
const std::string kKillA = R"(<PassElement Targets="**/A"/>)";
// One rule with two targets, parted by a space. Both have to die: with A alone dead the mission
// stays in Sniping.
const std::string kKillBoth = R"(<PassElement Targets="**/A **/B"/>)";
const std::string kTwoPeople = LevelStage::Person("A", "0 0 0") + LevelStage::Person("B", "30 0 0");

// Without targets the attribute is still written, only with nothing in it. The rules about
// bystanders, bullets and time are used that way.
std::string FailBy(std::string_view type, std::string_view targets = {}) {
  return Format(R"(<FailElement type="{0}" Targets="{1}"/>)", type, targets);
}

// The sender is the person's scene object, which ties the event to the rules that target him. The
// caller must let frames pass before it looks for a verdict.
void Throw(LevelStage& stage, MissionEventType type, std::string_view sender) {
  EventsManager::Instance().ThrowEvent(type, nullptr, &stage.Npc(sender).Object());
}

bool Shown(PanelName::Id panel) { return FairyUIManager::Instance().PanelIsShow(panel); }

// Each row has a stage of its own. Its deeds run in order with no frame between them unless it
// lists wait, so {shootA, shootB} falls into one frame while {shootA, wait, shootB} is spread over
// several. Both cameras are off, so a win goes to Pass without a film before it.
TEST(Verdict, FollowsTheLevelsRules) {
  using enum MissionFailType;
  using Deed = std::function<void(LevelStage&)>;
  // The deed runs long after this lambda has returned, so it copies what it needs. Of the name it
  // copies only the pointer, which is fine for literals.
  const auto kill = [](const char* name, HitType type) -> Deed {
    return [=](LevelStage& stage) { stage.Strike(name, type); };
  };
  const auto event = [](MissionEventType type, const char* name) -> Deed {
    return [=](LevelStage& stage) { Throw(stage, type, name); };
  };
  const Deed shootA = kill("A", HitType::Bullet);
  const Deed shootB = kill("B", HitType::Bullet);
  const Deed arriveA = event(MissionEventType::到达终点, "A");
  const Deed markB = event(MissionEventType::添加击杀目标, "B");
  // Only the notification is raised and no shot is fired, so a row can still let a bullet hit
  // after it in the same frame.
  const Deed lastBullet = [](LevelStage&) { EngineNotifications::RaisePlayerBulletExhaust(); };
  const Deed wait = [](LevelStage& stage) { stage.Frames(2); };
  // Both rules cover B, and the way he dies picks the fail type: a bullet gives 目标非意外死亡, while a
  // bomb satisfies only the first rule and gives 目标死亡.
  const std::string spareB = FailBy("death", "**/B") + FailBy("noAccident", "**/B");

  // Some rows settle which cause wins within one frame. A bystander's death beats the target's
  // death beside it, but a target's death beats the last bullet. A target added by event joins
  // those of the rules: with B marked, killing A no longer suffices, and without any rules B alone
  // decides.
  const struct {
    const char* story;
    std::string rules;
    std::vector<Deed> deeds;
    MissionState state;
    // Rows that end in Sniping or Pass leave this out, and the check then demands that no fail
    // type was set along the way.
    MissionFailType failType = MissionFailType::None;
  } cases[] = {
      {"one of two targets", kKillBoth, {shootA}, Sniping},
      {"both targets", kKillBoth, {shootA, wait, shootB}, Pass},
      {"no rules", "", {shootA, shootB}, Sniping},
      {"an escort arrives", R"(<PassElement type="arrival" Targets="**/A"/>)", {arriveA}, Pass},
      {"the target gets away", kKillA + FailBy("escape", "**/A"), {arriveA}, Fail, 目标抵达终点},
      {"a ward is shot", kKillA + spareB, {shootB}, Fail, 目标非意外死亡},
      {"a ward is blown up", kKillA + spareB, {kill("B", HitType::Bomb)}, Fail, 目标死亡},
      {"an accident as asked", kKillA + FailBy("noAccident", "**/A"), {kill("A", HitType::Drop)}, Pass},
      {"a rocket is the player's", kKillA + FailBy("shotByPlayer", "**/B"), {kill("B", HitType::RPG)}, Fail, 玩家击杀},
      {"target and bystander in one frame", kKillA + FailBy("bystanderDeath"), {shootA, shootB}, Fail, 非目标死亡},
      {"no bystanders without targets", FailBy("bystanderDeath"), {shootB}, Sniping},
      {"out of bullets", kKillA + FailBy("outOfBullets"), {lastBullet}, Fail, 子弹耗尽},
      {"the last bullet hits", kKillA + FailBy("outOfBullets"), {lastBullet, shootA}, Pass},
      {"an added target lives", kKillA, {markB, wait, shootA}, Sniping},
      {"an added target is the only one", "", {markB, wait, shootB}, Pass},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(one.story);
    LevelStage stage;
    stage.Play(one.rules, kTwoPeople, R"(showKillCam="false" showDeathCam="false")");
    for (const Deed& deed : one.deeds) deed(stage);
    stage.Frames(3);
    EXPECT_EQ(stage.State(), one.state);
    EXPECT_EQ(stage.mission->JudgeCtrl->CurFailType, one.failType);
  }
}

// Two escape rules cover B and only the later one has a reason, which must be found although the
// earlier rule matches him too. A is covered by the first rule alone, so his escape must not
// borrow B's reason.
TEST(Verdict, ARuleMayGiveAReasonForSomeOfItsTargets) {
  const std::string rules = kKillA + FailBy("escape", "**/A **/B") +
                            R"(<FailElement type="escape" reason="Main_03_20_lost" Targets="**/B"/>)";
  for (const auto& [who, reason] : {std::pair("A", ""), std::pair("B", "Main_03_20_lost")}) {
    LevelStage stage;
    stage.Play(rules, kTwoPeople, R"(showKillCam="false" showDeathCam="false")");
    Throw(stage, MissionEventType::到达终点, who);
    stage.Frames(3);
    EXPECT_EQ(stage.State(), Fail);
    EXPECT_EQ(stage.mission->JudgeCtrl->FailReason(), reason) << who;
  }
}

// The test strikes nothing itself. Vandal stands 30 from the drum with an attack radius of 40, so
// he can set it off from where he is.
TEST(Verdict, APropThatGoesOffWins) {
  LevelStage stage;
  stage.Play(R"(<PassElement type="setOff" Targets="**/Drum"/>)",
             R"(<object name="Drum" template="Props/OilDrum"/>
                <object name="Vandal" template="Npc/Person" position="0 0 30">
                  <Kill><KillAction type="Prop" killTargets="../Drum" attackRadius="40"/></Kill>
                </object>)",
             R"(showKillCam="false" showDeathCam="false")");
  // The mission must still be open here, which shows that the win comes from the drum going off
  // and not from the start of the level.
  stage.Advance(0.6);
  EXPECT_EQ(stage.State(), Sniping);
  EXPECT_TRUE(stage.AdvanceUntil([&] { return stage.State() == Pass; }, 2));
}

// A always dies by gas, two frames ahead, so only B's death can explain the different cameras. The
// last two rows override a camera setting: a bullet then falls back from KillCam to DeathCam, and
// an electric death goes to Pass with no film.
TEST(Verdict, TheLastDeathChoosesTheCameraIfThereIsOne) {
  const struct {
    HitType last;
    const char* settings;
    MissionState first;
  } cases[] = {{HitType::Bullet, "", KillCam},
               {HitType::Electric, "", DeathCam},
               {HitType::Drop, "", DeathCam},
               {HitType::Npc, "", DeathCam},
               {HitType::Bullet, R"(lstCamKill="")", DeathCam},
               {HitType::Electric, R"(lstCamDeath="")", Pass}};
  for (const auto& one : cases) {
    SCOPED_TRACE(Format("{0} {1}", one.last, one.settings));
    LevelStage stage;
    stage.Play(kKillBoth, kTwoPeople, one.settings);
    stage.Strike("A", HitType::Gas);
    stage.Frames(2);
    stage.Strike("B", one.last);
    ASSERT_TRUE(stage.AdvanceUntil([] { return Shown(PanelName::NewVictoryPanel); }, 20));
    // The history also holds what followed, so the first entry is the one that tells which camera
    // was chosen.
    EXPECT_EQ(stage.states.front(), one.first);
  }
}

// When somebody dies or escapes the film shows him. When bullets or time run out nobody has done
// anything, and it shows A, the target still alive.
TEST(Verdict, ALossShowsWhoDiedOrGetsAwayAndNobodyWaitsLongerForIt) {
  const struct {
    std::string rule;
    const char* shown;
    std::function<void(LevelStage&)> deed;
  } losses[] = {
      {FailBy("bystanderDeath"), "B", [](LevelStage& stage) { stage.Strike("B", HitType::Bullet); }},
      {FailBy("escape", "**/B"), "B", [](LevelStage& stage) { Throw(stage, MissionEventType::到达终点, "B"); }},
      {FailBy("outOfBullets"), "A", [](LevelStage&) { EngineNotifications::RaisePlayerBulletExhaust(); }},
      {FailBy("outOfTime"), "A", [](LevelStage& stage) { stage.mission->missionTime = 0.01f; }},
  };
  for (const auto& loss : losses) {
    SCOPED_TRACE(loss.rule);
    LevelStage stage;
    stage.Play(kKillA + loss.rule, kTwoPeople);
    stage.Advance(0.5);
    loss.deed(stage);
    stage.Frames(4);
    // The film runs within Fail: DeathCam must not appear in the history, even though the death
    // camera is live.
    EXPECT_EQ(stage.states, States{Fail});
    const CameraDeath& film = *stage.mission->cameraDeath;
    ASSERT_TRUE(film.IsLive());
    EXPECT_FALSE(Shown(PanelName::FightPanel));
    EXPECT_TRUE(film.CheckInView(stage.Npc(loss.shown).Object().Position(), 1, 1));
    for (const std::string name : {"A", "B"}) {
      const auto parts = stage.Npc(name).Object().FindAllBelow<Renderer>();
      // One renderer on the display layer is enough to count as keeping colours. The person shown
      // must have one and the other must have none.
      const bool keepsColours =
          std::ranges::any_of(parts, [](const Renderer* part) { return part->Object().layer == Layer_Display; });
      EXPECT_EQ(keepsColours, name == loss.shown);
    }
    // The same limit holds for all four losses, whether or not there is a death to show.
    EXPECT_TRUE(stage.AdvanceUntil([] { return Shown(PanelName::NewFailPanel); }, 2.1));
  }
}

// The pause comes before any frame has passed since the strike, so the verdict is still open when
// time stops. It must neither be given during the pause nor be lost by it: A's death leads to
// DeathCam and Pass after resuming, B's to Fail.
TEST(Verdict, SurvivesAPauseInTheFrameOfItsCause) {
  for (const auto& [victim, states] :
       {std::pair{"A", States{Paused, Sniping, DeathCam, Pass}}, std::pair{"B", States{Paused, Sniping, Fail}}}) {
    LevelStage stage;
    stage.Play(kKillA + FailBy("bystanderDeath"), kTwoPeople, kNoKillCam);
    stage.Strike(victim, HitType::Bullet);
    stage.mission->SetCurMissionState(Paused);
    stage.Advance(0.2);
    // The death must not set time going again while the game is paused.
    EXPECT_EQ(Time().Scale(), 0);
    stage.mission->SetCurMissionState(Sniping);
    stage.Frames(2);
    EXPECT_EQ(stage.states, states);
    EXPECT_EQ(Time().Scale(), 1);
    EXPECT_TRUE(EngineNotifications::IsKillShowNull());
  }
}

// With A dead by a bullet the mission is won. B's death and the reported failure would each lose
// it, but they come after play has resumed for a frame and must leave no Fail in the history.
TEST(Verdict, NothingDisturbsTheKillCamera) {
  LevelStage stage;
  stage.Play(kKillA + FailBy("bystanderDeath"), kTwoPeople);
  stage.Strike("A", HitType::Bullet);
  stage.mission->SetCurMissionState(Paused);
  stage.Frames(2);
  stage.mission->SetCurMissionState(Sniping);
  stage.Frames();
  stage.Strike("B", HitType::Npc);
  EngineNotifications::RaiseMissionFail(MissionFailType::玩家死亡);
  ASSERT_TRUE(stage.AdvanceUntil([] { return Shown(PanelName::NewVictoryPanel); }, 20));
  EXPECT_EQ(stage.states, (States{Paused, Sniping, KillCam, Pass}));
}

// The limit is 1 second. Play before and after the pause adds up to 0.8 + 0.1 = 0.9, so the
// mission is still open although 1.9 seconds have passed. Another 0.2 makes 1.1 and it is lost.
TEST(Verdict, TheLimitCountsOnlyPlayAndOneWindowFollows) {
  LevelStage stage;
  stage.Play(kKillA + FailBy("outOfTime"), kTwoPeople, R"(missionTime="1")");
  stage.Advance(0.8);
  stage.mission->SetCurMissionState(Paused);
  stage.Advance(1);
  stage.mission->SetCurMissionState(Sniping);
  stage.Advance(0.1);
  EXPECT_EQ(stage.State(), Sniping);
  stage.Advance(0.2);
  EXPECT_EQ(stage.mission->JudgeCtrl->CurFailType, MissionFailType::关卡超时);

  // The target dies after the loss. That must not turn it into a win or bring up the victory
  // window as well.
  stage.Strike("A", HitType::Bomb);
  stage.Advance(1.7);
  EXPECT_FALSE(Shown(PanelName::NewFailPanel));
  stage.Advance(1);
  EXPECT_TRUE(Shown(PanelName::NewFailPanel));
  EXPECT_FALSE(Shown(PanelName::NewVictoryPanel));
}

// The same blow to A wins or loses depending on the rule, so both verdicts are tried on the same
// scene. Afterwards people must still walk, take cues and panic, while kills, the extra task and
// the state stay as they were.
TEST(Verdict, LifeGoesOnBehindItAndChangesNothing) {
  const std::string walk = R"(<Move><MoveAction points="0 0 30"/></Move>)";
  // This walk begins only with A's death, the very event that ends the mission, so it proves that
  // cues still work behind the verdict.
  const std::string cued =
      R"(<Move><MoveAction triggerEvents="death@A" points="30 0 9" completeEvents="arrival"/></Move>)";
  // The trigger is filled in later: Busy is active from the start and Late only once A is dead.
  // Walker is well within the radius of 90 for both, and yet must live.
  const std::string thug =
      R"(<Kill><KillAction triggerEvents="{0}" type="Npc" killTargets="../Walker" attackRadius="90"/></Kill>)";
  for (const bool won : {true, false}) {
    SCOPED_TRACE(won);
    LevelStage stage;
    stage.Play((won ? kKillA : FailBy("death", "**/A")) +
                   "<ExtraTaskInfo><npcTriggerTask thisTask='true' npcs='**/Walker'/></ExtraTaskInfo>",
               LevelStage::Person("A", "0 0 -20") + LevelStage::Person("Walker", "0 0 0", walk) +
                   LevelStage::Person("Cued", "30 0 0", cued) +
                   LevelStage::Person("Busy", "60 0 0", Format(thug, "start")) +
                   LevelStage::Person("Late", "65 0 0", Format(thug, "death@A")));
    stage.Frames(2);
    stage.Strike("A", HitType::Bomb);
    stage.Frames(3);
    ASSERT_EQ(stage.State(), won ? Pass : Fail);
    const Vec3 left = stage.Npc("Walker").Object().Position();
    // Taken before the nine seconds of aftermath, so a kill by anyone in that time would show up
    // in the later comparison.
    const int kills = stage.mission->MissionKillNum;
    stage.Npc("Walker").TryEffectedByPanic(PanicLevel::Level_3, {});
    stage.Advance(9);
    EXPECT_GT(Distance(stage.Npc("Walker").Object().Position(), left), 5);
    // His walk ends at z = 9, so he has all but finished it.
    EXPECT_GT(stage.Npc("Cued").Object().Position().z, 8);
    EXPECT_TRUE(stage.Npc("Walker").IsAlive());
    const Vec3 fallen = stage.Npc("A").BoneNode(HumanBone::Hips)->Position();  // the blast has thrown him off
    EXPECT_TRUE(stage.mission->cameraDeath->CheckInView(fallen, 1, 1));
    if (won) {
      EXPECT_EQ(stage.mission->Earnings().extraTasksWon, 1);
    }

    stage.Strike("Cued", HitType::Vehicle);
    EXPECT_EQ(stage.mission->MissionKillNum, kills);
    EXPECT_EQ(stage.State(), won ? Pass : Fail);
  }
}

// The mission is cleared after the win but before its window opens. The three seconds that follow
// give a window still pending the time to appear.
TEST(Verdict, NoWindowFollowsAMissionThatWasLeft) {
  LevelStage stage;
  stage.Play(kKillA, kTwoPeople, kNoKillCam);
  stage.Strike("A", HitType::Bullet);
  stage.Advance(0.5);
  ASSERT_EQ(stage.State(), Pass);
  GameController::Instance().ClearMission();
  stage.Advance(3);
  EXPECT_FALSE(Shown(PanelName::NewVictoryPanel));
}

// Loading alone starts nothing: a full second passes in None until the entities are reported. The
// opening then plays in both cases, and an earlier pass decides whether Briefing or Sniping comes
// next.
TEST(Campaign, BeginsWhenLoadedAndOnlyItsFirstPlaySkipsTheBriefing) {
  for (const bool passed : {false, true}) {
    LevelStage stage;
    if (passed) MissionsManager::Instance().RegisterMainPass("Main_01_01");
    LevelStage::Write(kKillA, kTwoPeople);
    stage.Load("Main_01_01");
    stage.Advance(1);
    EXPECT_EQ(stage.State(), None);
    EngineNotifications::RaiseMissionEntitiesLoaded();
    stage.Advance(0.6);
    EXPECT_EQ(stage.State(), CG) << "its opening";
    EXPECT_TRUE(stage.AdvanceUntil([&] { return stage.State() == (passed ? Briefing : Sniping); }, 15));
    stage.Advance(0.1);
    EXPECT_EQ(Shown(PanelName::PreparePanel), passed);
    EXPECT_EQ(Shown(PanelName::FightPanel), !passed);
  }
}

TEST(Campaign, ReachesItsBriefingOverTheCurtainEvenWhenItsCutSceneIsMissing) {
  LevelStage stage;
  LevelStage::Write(kKillA, kTwoPeople);
  stage.Load();
  // A copy is changed, so the row held by the mission keeps its own cut scene.
  LevelEntity level = *stage.mission->levelEntity;
  level.cgStart = "99999";
  GameController::Instance().CurLevelEntity = &level;
  EngineNotifications::RaiseMissionEntitiesLoaded();
  ASSERT_TRUE(stage.AdvanceUntil([] { return Shown(PanelName::PreparePanel); }));
  // The missing cut scene doesn't skip the CG state. It is entered as usual and must then give way
  // to the briefing by itself.
  EXPECT_EQ(stage.states, (States{CG, Briefing}));
  EXPECT_TRUE(FairyUIManager::Instance().GetPanelObj(PanelName::CGPanel));
  EXPECT_FALSE(FairyUIManager::Instance().GetPanelVisible(PanelName::CGMaskPanel));
}

TEST(Campaign, LendsItsWeaponToWhoeverCarriesAnother) {
  for (const char* const carried : {"108", "104"}) {
    LevelStage stage;
    WeaponManager::Instance().SelectWeapon(carried);
    LevelStage::Write(kKillA, kTwoPeople);
    stage.Load("Main_01_25");
    // The test leans on the real level data. If the level lent another weapon, neither carried
    // weapon would mean what the loop assumes, so it stops here.
    ASSERT_EQ(stage.mission->levelEntity->trialWeapon, "104");
    EngineNotifications::RaiseMissionEntitiesLoaded();
    stage.Advance(0.6);
    EXPECT_TRUE(Shown(PanelName::PreparePanel));
    // The string_view makes this compare the text. Two plain char pointers would be compared by
    // address.
    EXPECT_EQ(Shown(PanelName::ActivityWeaponWindow), carried != std::string_view("104"));
  }
}

// The card has to be on the mission before Begin, where the refund is made. Starting with 3, the
// free entry ends at 3 + 1 = 4, and the other card, which also concerns power, leaves 3.
TEST(Campaign, AFreeEntryIsPaidBackWhenPlayBegins) {
  const std::pair<SettlementAdditionType, int> cards[] = {{SettlementAdditionType::挑战不消耗体力, 1},
                                                          {SettlementAdditionType::获得体力, 0}};
  for (const auto& [type, returned] : cards) {
    LevelStage stage;
    ItemManager::Instance().SetItem(ItemType::Power, 3);
    LevelStage::Write(kKillA, kTwoPeople);
    stage.Load(MissionsManager::Instance().GetSpecialRandom(1)->id);
    const auto card = std::make_shared<SettlementAddition>();
    card->type = type;
    stage.mission->CardEquiped = card;
    stage.Begin();
    EXPECT_EQ(ItemManager::Instance().GetItem(ItemType::Power), 3 + returned);
  }
}

TEST(Campaign, ItsFogEndsWithIt) {
  LevelStage stage;
  stage.Play(kKillA, kTwoPeople, R"(_applyCustomFog="true" _fogStartDistance="5" _fogEndDistance="60")");
  EXPECT_TRUE(RenderWorld::Current().fog.enabled);
  EXPECT_EQ(RenderWorld::Current().fog.end, 60);
  GameController::Instance().ClearMission();
  // The fog is checked one frame after the mission is cleared, not in the same instant.
  stage.Frames();
  EXPECT_FALSE(RenderWorld::Current().fog.enabled);
}

// B is hit on the head too, but by a bomb, so he counts as a prop kill and not as a head kill.
// Reporting A's death a second time adds nothing, and the total stays at 2.
TEST(Campaign, CountsKillsOnceAndKeepsTheHiddenDeadForTheJudge) {
  LevelStage stage;
  stage.Play(R"(<PassElement Targets="**/A **/B **/C"/>)", kTwoPeople + LevelStage::Person("C", "60 0 0"));
  stage.Strike("A", HitType::Bullet, HitPos::Head);
  stage.Strike("B", HitType::Bomb, HitPos::Head);
  stage.mission->RegisterBehaviorAbleDie(&stage.Npc("A"));
  stage.Npc("A").Hide();
  EXPECT_EQ(stage.mission->HeadKillNum, 1);
  EXPECT_EQ(stage.mission->PropKillNum, 1);
  EXPECT_EQ(stage.mission->MissionKillNum, 2);
  // Hiding A takes him off this list and leaves B. The judge must still count A as dead, or C's
  // death below could not complete the rule.
  EXPECT_EQ(stage.mission->DieNpcList.size(), 1u);

  stage.Strike("C", HitType::Drop);
  stage.Frames(2);
  EXPECT_EQ(stage.State(), Pass);
}

// The first pass pays 500 * 1.5 = 750. Once the mission is passed, 40 percent of that remains: 750
// * 0.4 = 300. A reward without an amount pays 0.
TEST(Campaign, PaysLessForAMissionPassedBefore) {
  GameTest game;
  MissionEntity row = *ConfigManager::Instance().GetMissionEntity("Main_01_02");
  row.rewards = "Coin,500";
  QZSDKManager::Instance().rewardCoefficient = 1.5f;
  QZSDKManager::Instance().rewardReduce = 40;
  EXPECT_EQ(MainController::MissionReward(row), 750);
  MissionsManager::Instance().RegisterMainPass(row.id);
  EXPECT_EQ(MainController::MissionReward(row), 300);
  row.rewards = "Coin";
  EXPECT_EQ(MainController::MissionReward(row), 0);
}

}  // namespace
