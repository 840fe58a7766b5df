/*
 * Covers the two ways in which parts of the game tell each other what happened: typed
 * notifications, some of them limited to certain mission types, and mission events that are
 * matched against patterns. Listeners are tied to a tracked object and write down what they hear.
 * The matching tests use real scene objects, because a destroyed sender must differ from one that
 * was never given.
 */
#include <gmock/gmock.h>

#include "engine/scene/World.h"
#include "game/core/EngineNotifications.h"
#include "game/core/EventsManager.h"
#include "game/core/GameController.h"
#include "game/core/notifications/AgentStatistics.h"
#include "game/core/notifications/KillItemHurtNumAction.h"
#include "game/core/notifications/KillShow.h"
#include "tests/support/GameTest.h"

using testing::ElementsAre;
using enum MissionEventType;

TEST(EngineNotifications, TheKillShowRunsWhatWaitedOnceAndForgetsTheRest) {
  using namespace EngineNotifications;
  const Tracked listener;
  std::vector<std::string> calls;
  KillShow.Add(&listener, [&](bool killCam) {
    calls.push_back(killCam ? "with camera" : "without");
    // Added while the list is being run, this listener is neither called in this round nor kept
    // for the next.
    KillShow.Add(&listener, [&] { calls.push_back("too late"); });
  });
  EXPECT_FALSE(IsKillShowNull());
  RaiseKill(true);
  RaiseKill(false);
  EXPECT_THAT(calls, ElementsAre("with camera"));

  // The error reaches the caller, but the list must be emptied all the same, or the broken
  // listener would be called again at the next kill.
  KillShow.Add(&listener, [] { throw std::runtime_error("broken"); });
  EXPECT_THROW(RaiseKill(true), std::runtime_error);
  EXPECT_TRUE(IsKillShowNull());
}

TEST(EngineNotifications, DamageNumbersAndStatisticsBelongToTheirModes) {
  using namespace EngineNotifications;
  GameTest game;
  const Tracked listener;
  std::vector<MissionType> numbers, statistics;
  // A reference, so each listener records the mission type in force when it is called.
  MissionType& mode = GameController::Instance().missionType;
  KillItemHurtNumAction.Add(&listener, [&] { numbers.push_back(mode); });
  AgentStatistics.Add(&listener, [&] { statistics.push_back(mode); });
  for (const MissionType type : EnumValues<MissionType>()) {
    mode = type;
    RaiseKillItemHurtNumAction(10, false, {});
    RaiseAgentStatistics({}, 1);
  }
  EXPECT_THAT(numbers, ElementsAre(MissionType::Pvp, MissionType::Agent));
  EXPECT_THAT(statistics, ElementsAre(MissionType::Agent));
}

TEST(EventsManager, APatternMatchesByTypeSenderAndLeadingParameters) {
  GameTest game;
  SceneObject* guard = &Objects().Create("Guard");
  SceneObject* boss = &Objects().Create("Boss");
  // This event serves as the pattern. Its target is not compared, its sender must agree, and its
  // parameters must open the other's list: {"1"} fits {"1", "x"} but not an empty list.
  const MissionEvent guardsDeath{目标死亡, boss, guard, {"1"}};
  EXPECT_TRUE(guardsDeath.VerifyTo({目标死亡, nullptr, guard, {"1", "x"}}));
  EXPECT_FALSE(guardsDeath.VerifyTo({目标死亡, nullptr, guard, {}}));
  EXPECT_FALSE(guardsDeath.VerifyTo({目标死亡, nullptr, guard, {"0"}}));
  EXPECT_FALSE(guardsDeath.VerifyTo({受恐慌, nullptr, guard, {"1"}}));
  // A pattern without sender and parameters fits each event of its type.
  EXPECT_TRUE(MissionEvent{目标死亡}.VerifyTo(guardsDeath));

  Destroy(*guard);
  EXPECT_FALSE(guardsDeath.VerifyTo({目标死亡, nullptr, boss, {"1"}})) << "a sender that is gone is not everybody";
}

TEST(EventsManager, BlanksAreFilledExceptWhereTheyMeanSomething) {
  GameTest game;
  SceneObject* own = &Objects().Create("Own");
  SceneObject* other = &Objects().Create("Other");
  MissionEvent events[] = {{目标死亡}, {目标死亡, other, other}, {制造恐慌}, {关卡开始}};
  EventsManager::InitEvents(events, own, own);
  // A death gets both blanks filled but keeps what was set. The panic event gets a target while
  // its sender stays empty, and the start of a mission keeps both blanks.
  const std::pair<SceneObject*, SceneObject*> expected[] = {{own, own}, {other, other}, {own, nullptr}, {}};
  for (int i = 0; i < std::ssize(events); ++i) {
    EXPECT_EQ(std::pair(events[i].target.Get(), events[i].sender.Get()), expected[i]) << i;
  }
}

TEST(EventsManager, ABrokenListenerDoesNotStopTheMission) {
  GameTest game;
  const Tracked listener;
  EventsManager& bus = EventsManager::Instance();
  std::vector<std::string> heard;
  // The error is logged, and the listener added after it still receives the parameters.
  bus.NotifEvent.Add(&listener, [] { throw std::runtime_error("broken"); });
  bus.NotifEvent.Add(&listener, [&](const MissionEvent& event) { heard = event.parameters; });
  bus.ThrowEvent(拍照成功, nullptr, nullptr, {"7"});
  EXPECT_THAT(heard, ElementsAre("7"));
  EXPECT_THAT(game.TakeErrors(), testing::ElementsAre(testing::HasSubstr("broken")));
}
