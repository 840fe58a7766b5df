/*
 * Checks what a GameMode decides for the rest of the game: the row and level code that a boot by
 * name leads to, prices, cut scenes and captions, and the rules that people in the scene obey.
 * Most of it is read through CurrentMode(), which follows GameController's missionType, so the
 * tests switch that field and ask again. The last test registers a mode of its own in place of
 * Tower's to show that people take their rules from the mode object.
 */
#include "game/core/GameMode.h"

#include "engine/scene/World.h"
#include "engine/storage/FileStore.h"
#include "game/core/GameController.h"
#include "game/core/LoadingSceneManager.h"
#include "game/core/notifications/CardUsed.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/MissionEntity.h"
#include "game/mission/MissionDirector.h"
#include "game/npc/NpcController.h"
#include "game/progression/campaign/LevelCode.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/ui/FairyUIBase.h"
#include "tests/support/GameTest.h"
#include "tests/support/PeopleStage.h"

namespace {

class Modes : public testing::Test, public GameTest {
 protected:
  class OtherMission : public MissionDirector {
    std::string GetMissionID() const override { return "Other"; }
  };

  // As `--scene` does.
  bool BootInto(const std::string& mission) {
    // A new game replaces that of the previous boot, so a name that fails is judged from a fresh
    // start and not from the mission type that the case before it left.
    game.emplace(EngineSetup{.contentFolder = PackedFolderOfProgram()});
    return game->Boot(mission);
  }
};

TEST_F(Modes, TheGameStartsInTheRowOfAnyMode) {
  struct Case {
    std::string name;
    MissionType type;
    std::string prefab;
    int code;
  };
  // The part after the colon is the row's name for three of the modes, but a number for Pvp.
  for (const Case& c : {Case{"Pvp:2", MissionType::Pvp, "Pvp_Solo_01", LevelCode::kPvpSolo},
                        Case{"Tower:Tower_02_01", MissionType::Tower, "Tower_02_01", LevelCode::kTower},
                        Case{"Target:Target_02_01", MissionType::Target, "Target_02_01", LevelCode::kTarget},
                        Case{"Racing:Racing_01_02", MissionType::Racing, "Racing_01_02", LevelCode::kRacing}}) {
    SCOPED_TRACE(c.name);
    ASSERT_TRUE(BootInto(c.name));
    EXPECT_TRUE(LoadingSceneManager::IsLoading());
    EXPECT_EQ(GameController::Instance().missionType, c.type);
    EXPECT_EQ(CurrentMode().Content().prefab, c.prefab);
    EXPECT_EQ(GameController::Instance().GetMissionLevel(), c.code);
  }
  // A row that belongs to another mode, no row at all, and a mode that doesn't exist. Each must
  // leave the type at Main and an error that quotes the name.
  for (const std::string name : {"Tower:Target_01_01", "Tower:", "Chess:1"}) {
    EXPECT_FALSE(BootInto(name)) << name;
    EXPECT_EQ(GameController::Instance().missionType, MissionType::Main) << name;
    EXPECT_THAT(TakeErrors(), testing::Contains(testing::HasSubstr(name)));
  }
}

TEST_F(Modes, TheLastCampaignMissionCountsInNoOtherMode) {
  const std::string id = "Main_01_36";
  ASSERT_TRUE(GameMode::Of(MissionType::Main).Choose(id));
  const std::string level = CurrentMode().Content().prefab;
  // These two make sure that the campaign mission has a price and a cut scene of its own. Without
  // them the 0 and the empty text expected below would prove nothing.
  ASSERT_GT(CurrentMode().RestartPrice(), 0);
  ASSERT_NE(CurrentMode().CutScene(CGType::MissionStart), "");
  Objects().Create("Mission").Add<OtherMission>();

  using enum MissionType;
  for (const MissionType type : {Pvp, Agent, Tower, Target, Racing, Preview}) {
    SCOPED_TRACE(NameOf(type));
    // Just the type changes here. The campaign mission chosen above stays chosen, so a mode that
    // still looked at it would give itself away.
    GameController::Instance().missionType = type;
    EXPECT_EQ(CurrentMode().CampaignRow(), nullptr);
    EXPECT_NE(CurrentMode().Content().prefab, level);
    EXPECT_EQ(CurrentMode().RestartPrice(), 0);
    EXPECT_EQ(CurrentMode().CutScene(CGType::MissionStart), "");
    EXPECT_EQ(MissionCaption::Current().name, type == Tower ? FairyUIBase::TranslateText("chrisevent_title") : "");
  }
}

TEST_F(Modes, ACampaignTargetHasTheRowsDamageAsHitPointsUnlessHeIsABoss) {
  LoadMission("Main_01_05");
  const MissionCtrl& mission = *MissionCtrl::Current();
  const auto found =
      std::ranges::find_if(mission.AllNpcList, [&](const auto& npc) { return mission.CheckKillTarget(npc.Get()); });
  // Has to stop the test, as the end iterator is dereferenced on the next line.
  ASSERT_NE(found, mission.AllNpcList.end());
  NpcController& target = **found;
  EXPECT_EQ(target.curHp, CurrentMode().CampaignRow()->damage);

  // HitPointsOf looks at the type when it is called, so the same man now gets his own maxHp
  // instead of the row's damage.
  target.npcType = NpcType::Boss;
  target.maxHp = 1234;
  EXPECT_EQ(mission.HitPointsOf(target), 1234);
}

// What a new mode relies on: people follow its rules and cards, whatever its type.
TEST(ModeRules, TakeEffectForAModeThatPeopleDontKnow) {
  struct Invented : GameMode {
    Invented() : GameMode({.bossTakesAllWithHim = true}) {}
    float Buff(FightAdditionType type) const override { return type == FightAdditionType::敌人血量降低 ? 0.5f : 0; }
  };
  // The second pass leaves Tower's own mode in place, as a control: the same steps must then
  // neither weaken the henchman nor take him along.
  for (const bool isInvented : {true, false}) {
    PeopleStage stage;
    if (isInvented) GameMode::Register(MissionType::Tower, std::make_unique<Invented>());
    GameController::Instance().missionType = MissionType::Tower;
    NpcController& boss = stage.Place();
    NpcController& henchman = stage.Place({3, 0, 0});
    boss.npcType = NpcType::Boss;
    stage.Frames(3);

    // With the invented buff of 0.5 his 100 hit points drop to 50 when a card is used.
    EngineNotifications::RaiseCardUsed();
    EXPECT_EQ(henchman.curHp, isInvented ? 50 : 100);
    // The blows go to the boss alone, so a dead henchman can only come from bossTakesAllWithHim.
    for (int blow = 0; blow < 4; ++blow) boss.OnHit({.damage = 100, .hitType = HitType::RPG});
    EXPECT_EQ(henchman.IsAlive(), !isInvented);
  }
}

}  // namespace
