/*
 * Checks how a mission's extra tasks are judged, both while it is played and when it is won.
 * PlayWith writes the tasks into a trial level with one target, Boss, and two helpers; the tests
 * then strike people or raise notifications and read the outcome as a string with one sign per
 * task, in the order written.
 */
#include <gmock/gmock.h>

#include "game/core/notifications/ExtraBulletTask.h"
#include "game/core/notifications/ExtraNpcTigger.h"
#include "game/core/notifications/ExtraPropTrigger.h"
#include "game/mission/ExtraTaskJudgeCtrl.h"
#include "game/mission/ExtraTaskMgr.h"
#include "tests/support/LevelStage.h"

namespace {

class ExtraTasks : public testing::Test, public LevelStage {
 protected:
  void PlayWith(std::initializer_list<std::string_view> tasks) {
    std::string rules = "<PassElement Targets='**/Boss'/>";
    for (const std::string_view task : tasks) rules += Format("<ExtraTaskInfo>{0}</ExtraTaskInfo>", task);
    Play(rules, Person("Boss", "0 0 50") + Person("Ann", "40 0 50") + Person("Bob", "80 0 50"));
  }

  ExtraTaskJudgeCtrl& Judge() const { return *mission->Object().Find<ExtraTaskJudgeCtrl>(); }

  // One sign for each task: open, won or failed.
  std::string States() const {
    // The state is used as an index into the signs, so it relies on open, won and failed having
    // the values 0, 1 and 2.
    std::string signs;
    for (const ExtraTaskState state : Judge().TaskPassList) signs += ".+-"[static_cast<int>(state)];
    return signs;
  }
};

TEST_F(ExtraTasks, AreWonAndFailedInPlay) {
  PlayWith({"<npcTasks thisTask='true' tarGetNum='2' npcs='**/Ann **/Bob' trans='extra_kills'/>",
            "<npcTasks thisTask='true' taskType='protect' tarGetNum='2' npcs='**/Ann **/Bob'/>",
            "<npcHitPosTasks thisTask='true' hitpos='Head' num='1'/>",
            "<propKillTasks thisTask='true' hitType='Bomb' hitNum='1'/>",
            "<bulletExtraTask thisTask='true' targetBullet='1' trans='extra_bullets'/>"});
  EXPECT_EQ(ExtraTaskMgr::GetDataTrans(mission->ExtraInfos.back()), "Use a single bullet");
  // The map reads them before anybody is on stage.
  const std::vector<std::string> announced = ExtraTaskMgr::ListOfLevel(kLevelName);
  ASSERT_EQ(announced.size(), 5);
  EXPECT_EQ(announced.front(), "Also stop 2 helpers");
  EXPECT_EQ(announced.back(), "Use a single bullet");

  EngineNotifications::RaiseExtraBulletTaskAction();
  Strike("Ann", HitType::Bullet, HitPos::Head);
  Advance(1);
  // Ann's death counts 1 of 2 for the first task, breaks the protection and wins the head shot.
  // One bullet is still within the limit of 1.
  EXPECT_EQ(States(), ".-+..");
  EXPECT_EQ(ExtraTaskMgr::GetProgressTrans(mission->ExtraInfos.front()), "Also stop 1/2 helpers");
  EngineNotifications::RaiseExtraBulletTaskAction();
  Strike("Bob", HitType::Bomb);
  Advance(1);
  // Bob completes the two kills and the bomb task, and the second bullet exceeds the limit.
  EXPECT_EQ(States(), "+-++-");
}

TEST_F(ExtraTasks, AWinSettlesThoseThatAreStillOpen) {
  PlayWith({"<npcTriggerTask thisTask='true' npcs='**/Ann'/>", "<npcTriggerTask thisTask='true' npcs='**/Bob'/>",
            "<bulletExtraTask thisTask='true' targetBullet='1'/>",
            "<npcTasks thisTask='true' taskType='protect' tarGetNum='1' npcs='**/Ann'/>",
            "<npcTasks thisTask='true' tarGetNum='1' npcs='**/Ann'/>",
            "<propTriggerTasks thisTask='true' hitType='oilDrum' triggerNum='2'/>"});
  // Bob's trigger fails the second task at once, so this kind is about keeping somebody from it.
  // Of the two props just the oil drum counts, which leaves the last task at 1 of 2.
  EngineNotifications::ExtraNpcTigger(&Npc("Bob"));
  EngineNotifications::RaiseExtraPropTriggerAction(ExtraPropType::油桶);
  EngineNotifications::RaiseExtraPropTriggerAction(ExtraPropType::电箱);
  EXPECT_EQ(States(), ".-....");

  // What was to be avoided or kept within a limit is now won: Ann has triggered nothing, no bullet
  // was counted and she lives. What still needed doing, her death and a second drum, is failed.
  Judge().EndExtraTask();
  EXPECT_EQ(States(), "+-++--");
}

}  // namespace
