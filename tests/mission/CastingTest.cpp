#include <gtest/gtest.h>

#include <set>

#include "tests/support/LevelStage.h"

namespace {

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
  LevelStage::Write(R"(<PassElement Targets="**/Sought"/>)", people);
  stage.Load();

  std::set<std::string> women;
  for (const char* const name : {"Known", "A", "B", "C", "D", "E"}) women.insert(stage.Npc(name).npcEntityId);
  EXPECT_EQ(women.size(), 6);
  EXPECT_EQ(stage.Npc("Known").npcEntityId, kYoungWoman);
  for (const char* const name : {"Sought", "F", "G"}) EXPECT_EQ(stage.Npc(name).npcEntityId, kYoungMan);
}
