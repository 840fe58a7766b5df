/*
 * Checks how a role's dossier is filled from its own fields or from random lists, and how spin
 * flags are stored per mission. A role's range text holds flags divided by bars, which decide
 * field by field between the two sources. The first test supplies tiny lists so that random draws
 * have a known result; the second takes the lists from the game's content.
 */
#include <gmock/gmock.h>

#include <set>

#include "engine/storage/Preferences.h"
#include "game/data/ConfigManager.h"
#include "game/data/ParameterManager.h"
#include "game/data/PlayerPrefsMgr.h"
#include "game/data/rows/RoleEntity.h"
#include "tests/support/GameTest.h"
#include "tests/support/TestEngine.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::MatchesRegex;

RoleEntity RoleWithFlags(const std::string& range) {
  RoleEntity role;
  role.name = "Ida";
  role.identity = "mayor";
  role.organization = "council";
  role.Bank = "secret";
  role.range = range;
  return role;
}

TEST(DossierTest, TheFlagsSayWhatIsDrawn) {
  TestEngine engine;
  ParameterManager& parameters = ParameterManager::Instance();
  parameters.NpcNames = {"Kim", "never"};
  parameters.NpcSurnames = {"Wick"};
  parameters.npcRoleIdentities = {{"baker", "guild"}};

  // An empty range or all ones keeps the role as it is. Otherwise the first three flags keep name,
  // identity and group with 1 or draw them with 0, and the bank number is drawn in both mixed
  // cases here. Fields without a flag stay empty. Only Kim may appear, so the last of the first
  // names is not drawn.
  const std::pair<const char*, const char*> cases[] = {
      {"", "Ida/mayor/council/secret"},
      {"1|1|1|1", "Ida/mayor/council/secret"},
      {"1|0|1|1", "Ida/baker/council/[0-9]{1,5}"},
      {"0|1|0|0|0", "Kim·Wick/mayor/guild/[0-9]{1,5}"},
      {"0", "Kim·Wick///"},
      {"10", "Ida///"},
  };
  std::set<std::string> heads;
  for (const auto& [range, expected] : cases) {
    // Repeated because the draws are random; over all 60 of them both head images must turn up,
    // and no third.
    for (int draw = 0; draw < 10; ++draw) {
      const RoleData data = parameters.GetRoleRandomData(RoleWithFlags(range), "201");
      EXPECT_THAT(Format("{0}/{1}/{2}/{3}", data.name, data.identity, data.group, data.bankNum),
                  MatchesRegex(expected));
      heads.insert(data.headUrl);
    }
  }
  EXPECT_THAT(heads, ElementsAre("NpcHeadImage/201_1", "NpcHeadImage/201_2"));

  // With nothing to draw from, the identity must be empty and the draw must not fail.
  parameters.npcRoleIdentities.clear();
  EXPECT_EQ(parameters.GetRoleRandomData(RoleWithFlags("1|0"), "201").identity, "");
}

TEST(DossierTest, TheListsComeFromContent) {
  GameTest game;
  const ParameterManager& parameters = ParameterManager::Instance();
  EXPECT_THAT(parameters.GetRoleRandomData(RoleWithFlags("0"), "201").name, MatchesRegex(".+·.+"));
  EXPECT_THAT(parameters.GetWeaponUrl(NpcWeaponUrlType::手枪), HasSubstr("pistol"));
  EXPECT_EQ(parameters.GetWeaponUrl(NpcWeaponUrlType::None), "");
}

TEST(PlayerPrefsMgrTest, ASpinIsToBeHadUntilItsOwnFlagIsSet) {
  TestEngine engine;
  ConfigManager& config = ConfigManager::Instance();
  ASSERT_TRUE(config.Load());
  PlayerPrefsMgr& flags = PlayerPrefsMgr::Instance();
  const MissionEntity& ninth = *config.GetMissionEntity(1, 9);
  const MissionEntity& tenth = *config.GetMissionEntity(1, 10);

  // The normal spin and the other one have separate flags, so setting the first leaves the second
  // to be had. GetSpinisOver_Home is asked with the ninth mission but answers for the tenth, and
  // it is true while that spin is still open.
  flags.SetNormalSpinisOver(tenth);
  EXPECT_FALSE(flags.GetNormalSpinINotOver(tenth));
  EXPECT_TRUE(flags.GetSpinisOver_Home(ninth));
  flags.SetSpinIsOver(tenth);
  EXPECT_FALSE(flags.GetSpinisOver_Home(ninth));
  EXPECT_FALSE(flags.GetSpinisOver_Home(*config.GetMissionEntity(1, 40)));
  // Exactly two entries shows that the getters store nothing.
  EXPECT_EQ(Prefs().All(), (PreferenceValues{{"SPIN_Main_01_10", 1}, {"SPIN_NORMAL_OVERMain_01_10", 1}}));
}

}  // namespace
