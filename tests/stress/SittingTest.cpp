#include <gmock/gmock.h>
#include <malloc.h>

#include "engine/base/TrackedCount.h"
#include "game/core/notifications/MissionPass.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/AgentEntity.h"
#include "game/data/rows/MissionEntity.h"
#include "game/data/rows/PvpEntity.h"
#include "game/data/rows/RacingEntity.h"
#include "game/data/rows/TargetEntity.h"
#include "game/data/rows/TowerDefenseEntity.h"
#include "tests/support/Visitor.h"

namespace {

class Sitting : public testing::Test, public Visitor {
 protected:
  struct Weight {
    double objects;
    double bytes;  // the address sanitizer has a heap of its own, which this doesn't see
  };

  // Every other one is the campaign's. A long run draws them freely, a short one takes the first of each mode.
  void Play(int number) {
    Random().Seed(choice + number);
    const ConfigManager& tables = ConfigManager::Instance();
    const auto enter = [&](MissionType mode, const auto& table) {
      const size_t place = IsLongRun() ? Random().Index(table.GetList().size()) : 0;
      const std::string& row = table.GetList()[place].id;
      SCOPED_TRACE(Announce(Format("{0} {1}", mode, row)));
      EXPECT_TRUE(Enter(mode, row));
    };
    switch (number % 10) {
      case 1: enter(MissionType::Pvp, tables.lstPvpEntity); break;
      case 3: enter(MissionType::Agent, tables.lstAgentEntity); break;
      case 5: enter(MissionType::Tower, tables.lstTowerEntity); break;
      case 7: enter(MissionType::Target, tables.lstTargetEntity); break;
      case 9: enter(MissionType::Racing, tables.lstRacingEntity); break;
      default: enter(MissionType::Main, tables.lstMissionEntity);
    }
    if (IsLongRun()) Wait(5);
    EngineNotifications::RaiseMissionPass();
    Wait(IsLongRun() ? 6 : 0.5);
    ASSERT_TRUE(GoHome());
    log.Clear();
  }

  Weight WeighAfter(int missions) {
    for (; played < missions - 1; ++played) Play(played);
    // Always the same one: its art stays loaded for whoever returns to it.
    Play(0);
    ++played;
    Wait(3);
    log.lines = std::vector<std::string>();
    const struct mallinfo2 heap = mallinfo2();
    const Weight weight{static_cast<double>(CountTracked()), static_cast<double>(heap.uordblks + heap.hblkhd)};
    Announce(Format("after {0} missions: {1} objects, {2} bytes", played, weight.objects, weight.bytes));
    return weight;
  }

  const uint64_t choice = whims.Bits();
  int played = 0;
};

TEST_F(Sitting, LeavesNoMoreBehindThanItsFirstMissions) {
  const Weight early = WeighAfter(IsLongRun() ? 20 : 10);
  const Weight late = WeighAfter(IsLongRun() ? 200 : 20);
  EXPECT_LE(late.objects, early.objects * 1.05);
  EXPECT_LE(late.bytes, early.bytes * 1.05);
}

}  // namespace
