/*
 * Checks how loading a level recasts its people. A level names a kind for each person, and after
 * stage.Load that person's npcEntityId may be a different row with a different look. Three tests
 * write a small trial level, load it and compare the ids that come out; who is named in the
 * PassElement decides what is expected. The last test goes through the mission table and looks for
 * pairs who look alike and stand close together.
 */
#include <gtest/gtest.h>

#include <set>

#include "engine/base/Text.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/MissionEntity.h"
#include "game/data/rows/NpcEntity.h"
#include "tests/support/LevelStage.h"

namespace {

// What a level asks for, which need not be what a test reads back: loading can replace these ids.
constexpr const char* kMobster = "102";
constexpr const char* kBodyguard = "104";
constexpr const char* kManInSuit = "201";
constexpr const char* kYoungMan = "204";
constexpr const char* kYoungWoman = "304";

std::string Stand(std::string_view name, std::string_view kind, std::string_view kindOfStand = "Bystander") {
  return Format(R"(<object name="{0}" template="Npc/{2}"><NpcController npcEntityId="{1}"/></object>)", name, kind,
                kindOfStand);
}

}  // namespace

TEST(Casting, NobodyMeetsHisDoubleExceptAmongThoseWhomThePlayerMustTellApart) {
  LevelStage stage;
  std::string people = Stand("Sought", kYoungMan, "Person") + Stand("Known", kYoungWoman, "Person");
  for (const char* const name : {"A", "B", "C", "D", "E"}) people += Stand(name, kYoungWoman);
  for (const char* const name : {"F", "G"}) people += Stand(name, kYoungMan);
  // Sought is a target of kind kYoungMan, so F and G, asked for as the same kind, must keep his
  // look. No target is a kYoungWoman, so the six women have to come out as six different rows.
  LevelStage::Write(R"(<PassElement Targets="**/Sought"/>)", people);
  stage.Load();

  std::set<std::string> women;
  for (const char* const name : {"Known", "A", "B", "C", "D", "E"}) women.insert(stage.Npc(name).npcEntityId);
  EXPECT_EQ(women.size(), 6);
  EXPECT_EQ(stage.Npc("Known").npcEntityId, kYoungWoman);
  for (const char* const name : {"Sought", "F", "G"}) EXPECT_EQ(stage.Npc(name).npcEntityId, kYoungMan);
}

TEST(Casting, AllOfASoughtKindShareOneOfItsHeadsAndItFitsTheirHats) {
  LevelStage stage;
  // Boss makes kMobster a sought kind and Hatted does the same for kManInSuit, while nobody seeks
  // a bodyguard. So Boss and Twin must match, Bare must match Hatted, and Guard and Mate must
  // differ.
  LevelStage::Write(R"(<PassElement Targets="**/Boss **/Hatted"/>)",
                    Stand("Guard", kBodyguard, "Person") + Stand("Mate", kBodyguard, "Person") +
                        Stand("Boss", kMobster, "Person") + Stand("Twin", kMobster, "Person") +
                        Stand("Bare", kManInSuit, "Person") +
                        Format(R"(<object name="Hatted" template="Npc/Person">
                                    <NpcController npcEntityId="{0}" defaultEquips="4"/>
                                  </object>)",
                               kManInSuit));
  std::set<std::string> heads;
  // One level file is loaded under five mission ids, since the head may change with the mission. A
  // single load could not show that; more than one id in the set after five loads does.
  for (const char* const mission : {"Main_01_04", "Main_01_05", "Main_01_06", "Main_01_07", "Main_01_08"}) {
    stage.Load(mission);
    EXPECT_EQ(stage.Npc("Boss").npcEntityId, stage.Npc("Twin").npcEntityId);
    EXPECT_NE(stage.Npc("Guard").npcEntityId, stage.Npc("Mate").npcEntityId);
    const std::string& hatted = stage.Npc("Hatted").npcEntityId;
    EXPECT_EQ(stage.Npc("Bare").npcEntityId, hatted);
    EXPECT_FALSE(ConfigManager::Instance().GetNpcEntity(hatted)->hatted.empty());
    heads.insert(stage.Npc("Boss").npcEntityId);
  }
  EXPECT_GT(heads.size(), 1);
}

TEST(Casting, WhereEachOfAKindIsATargetTheyHaveAHeadEach) {
  LevelStage stage;
  std::string people;
  for (const char* const name : {"A", "B", "C"}) people += Stand(name, kBodyguard, "Person");
  // With three targets of one kind the shared head gives way: three ids in the set mean that no
  // target repeats another.
  LevelStage::Write(R"(<PassElement Targets="**/A **/B **/C"/>)", people);
  stage.Load();
  std::set<std::string> heads;
  for (const char* const name : {"A", "B", "C"}) heads.insert(stage.Npc(name).npcEntityId);
  EXPECT_EQ(heads.size(), 3);
}

TEST(Casting, InNoMissionDoTwoInTheSamePlainClothesStandTogetherUnlessThatIsTheRiddle) {
  constexpr float kTogether = 8;
  // Tourists, couriers, twins, seamen in the dark, dancers, adepts, detectives.
  const std::set<std::string> riddles{"Main_01_05", "Main_01_06", "Main_01_14", "Main_02_17",
                                      "Main_03_16", "Main_03_21", "Main_04_08"};
  LevelStage stage;
  // Who wears a uniform has nobody to stand in for him but his own other heads.
  std::set<std::string> plain;
  for (const NpcEntity& row : ConfigManager::Instance().lstNpcEntity) {
    if (row.standIns.empty() || row.standIns == row.heads) continue;
    plain.insert(row.id);
    for (const std::string& other : Split(row.standIns + "|" + row.heads, '|')) plain.insert(other);
  }
  std::string doubles;
  for (const MissionEntity& row : ConfigManager::Instance().lstMissionEntity) {
    if (riddles.contains(row.id)) continue;
    stage.Load(row.id, row.id);
    std::vector<NpcController*> people = stage.mission->Object().FindAllBelow<NpcController>();
    // Those marked invincible2All and those outside the plain set are dropped, so the search below
    // compares just the people whose likeness would matter.
    std::erase_if(people,
                  [&](const NpcController* one) { return one->invincible2All || !plain.contains(one->npcEntityId); });
    for (std::size_t i = 0; i < people.size(); ++i) {
      // Starting at i + 1 compares a pair once and nobody with himself. Exactly 8 apart still
      // counts as together.
      for (std::size_t j = i + 1; j < people.size(); ++j) {
        const NpcController& one = *people[i];
        const NpcController& other = *people[j];
        if (one.npcEntityId != other.npcEntityId || one.defaultEquips != other.defaultEquips ||
            Distance(one.Object().Position(), other.Object().Position()) > kTogether) {
          continue;
        }
        doubles += Format("{0}: {1} and {2} are both {3}\n", row.id, one.Name(), other.Name(), one.npcEntityId);
      }
    }
    // The mission goes, and a frame passes, before the next is loaded. The pointers in people lead
    // into it, so they must not be used after this.
    Destroy(stage.mission->Object());
    stage.Frames(1);
  }
  EXPECT_EQ(doubles, "");
  // Some people ride on what only their district has.
  for (const std::string& error : stage.TakeErrors()) EXPECT_NE(error.find("saddle"), std::string::npos) << error;
}
