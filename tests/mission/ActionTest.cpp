#include <gtest/gtest.h>

#include "engine/scene/ClassRegistry.h"
#include "engine/scene/World.h"
#include "game/core/GameController.h"
#include "game/npc/CurvesController.h"
#include "game/npc/IVehicle.h"
#include "game/npc/NpcBullet.h"
#include "game/npc/PathGrid.h"
#include "game/npc/PoolManager.h"
#include "game/npc/sceneprops/ScenePropController.h"
#include "game/player/PlayerController.h"
#include "tests/support/AllocationCounter.h"
#include "tests/support/LevelStage.h"

namespace {

class Actions : public testing::Test, public LevelStage {
 protected:
  void PlayAlone(std::string_view components) { Play("", Person("A", "0 0 0", components)); }
  Vec3 Where(std::string_view name = "A") const { return Npc(name).Object().Position(); }
  // Compares the whole log since the start of the level, not just its latest entry. A log that has
  // already grown past the words can no longer match, so the time runs out and the answer is
  // false.
  bool Hears(std::string_view words, double seconds = 20) {
    return AdvanceUntil([&] { return Signals() == words; }, seconds);
  }
  // Each animation that A begins within that time.
  std::string Watch(double seconds) {
    std::vector<std::string> seen;
    // Answers false so that AdvanceUntil runs for the full time and serves as a recorder. An id is
    // added when it differs from the last one, so an animation repeated back to back is listed
    // once.
    const auto note = [&] {
      if (seen.empty() || seen.back() != Npc("A").curAnimId) seen.push_back(Npc("A").curAnimId);
      return false;
    };
    Frames(2);
    AdvanceUntil(note, seconds);
    return Join(seen, " ");
  }
};

constexpr std::string_view kThreePoints = R"(
  <Waypoint position="0 0 2" onArrive="signal:a"/>
  <Waypoint position="2 0 4" onArrive="signal:b"/>
  <Waypoint position="4 0 4" onArrive="signal:c"/>)";

TEST(Routes, AreWalkedInTheOrderOfTheirMode) {
  const struct {
    const char* action;
    const char* mode;
    const char* visits;
  } cases[] = {{"Move", "Once", "abc!"},       {"Move", "Loop", "abcab"},      {"Move", "PingPong", "abcbab"},
               {"Move", "Reset", "abcab"},     {"SplineMove", "Once", "abc!"}, {"SplineMove", "PingPong", "abcbab"},
               {"SplineMove", "Loop", "abcab"}};
  for (const auto& [action, mode, visits] : cases) {
    // Each case gets a stage of its own, so its log starts empty. Once ends in "!" after c,
    // PingPong turns at c and again at a, which gives "abcbab", while Loop and Reset both go from
    // c to a.
    LevelStage stage;
    const std::string entry =
        Format(R"(<MoveAction mode="{0}" completeEvents="signal:!">{1}</MoveAction>)", mode, kThreePoints);
    stage.Play("", LevelStage::Person("A", "0 0 0", Format("<{0}>{1}</{0}>", action, entry)));
    const std::string_view expected = visits;
    // Waiting for the length and not for the text lets a wrong order show up at once in the
    // comparison below.
    stage.AdvanceUntil([&] { return stage.Signals().size() >= expected.size(); }, 30);
    EXPECT_EQ(stage.Signals(), expected) << action << ' ' << mode;
  }
}

TEST_F(Actions, AWalkerWaitsAtAPointAndStandsAtTheEnd) {
  PlayAlone(R"(<Move><MoveAction moveAnimId="211">
                 <Waypoint position="0 0 2" animElement="110:1"/><Waypoint position="0 0 4"/>
               </MoveAction></Move>)");
  EXPECT_EQ(Watch(5), "211 110 211 101");
  // The last point is at 4, and he is expected to stop about half a unit short of it.
  EXPECT_NEAR(Where().z, 3.5f, 0.1f);
}

TEST_F(Actions, AWalkerWhoPanicsFleesFromTheNearestPointAndHisErrandIsNeverDone) {
  PlayAlone(R"(<NpcController affectedPanicLevel="Level_2"/>
               <Move><MoveAction points="0 0 8" completeEvents="signal:done"/></Move>
               <Flee><FleeAction completeEvents="signal:!">
                 <Waypoint position="-9 0 0" onArrive="signal:a"/>
                 <Waypoint position="2 0 4" onArrive="signal:b"/>
                 <Waypoint position="8 0 4" animElement="617:1"/>
               </FleeAction></Flee>)");
  Advance(2);
  // Two waves that must not move him: the first is centred 5 away with a radius of 4.9, the second
  // is at his feet but passes his own object. He still walks with 201.
  mission->CreatePanic(Where() + Vec3{5, 0, 0}, 4.9f, PanicLevel::Level_2);
  mission->CreatePanic(Where(), 5, PanicLevel::Level_2, &Npc("A").Object());
  Frames(3);
  EXPECT_EQ(Npc("A").curAnimId, "201");
  // The same wave without his object makes him flee. He is on the line from z 0 to z 8, where the
  // point at (2, 0, 4) is at most about 4.5 away and the others at least 8. So he enters the route
  // at b, never signals a, and his walk never signals "done".
  mission->CreatePanic(Where(), 5, PanicLevel::Level_2);
  EXPECT_EQ(Watch(6), "801 617");
  EXPECT_EQ(Signals(), "b!");
}

TEST_F(Actions, AFlightFindsItsWayRoundAWallAndStandsStillInThePause) {
  Write("", Person("A", "0 0 -6", R"(<Flee><FleeAction triggerEvents="start" findPathMode="search" points="0 0 6"
                                                       completeEvents="signal:!"/></Flee>)") +
                R"(<object name="Grid" position="0 1 0"><PathController/></object>
                   <object name="Wall" layer="Layer_Scene"><BoxCollider size="10 6 1"/></object>)");
  Load();
  Begin();
  Advance(0.5);
  mission->SetCurMissionState(MissionState::Paused);
  const Vec3 paused = Where();
  Advance(0.5);
  EXPECT_EQ(Where(), paused);
  mission->SetCurMissionState(MissionState::Sniping);

  ASSERT_TRUE(AdvanceUntil([&] { return Where().z > 0; }));
  // The wall reaches from -5 to 5 along x, so whoever crosses z 0 beyond that has gone round it
  // and not through.
  EXPECT_GT(std::abs(Where().x), 5);
  EXPECT_TRUE(Hears("!"));
}

TEST_F(Actions, ChainFromActorToActorWithTheirDelays) {
  Play("", Person("A", "0 0 0", R"(<Anim><AnimAction delay="1" triggerEvents="start signal:again" animElement="110:1"
                                     completeEvents="signal:a signal:late+2"/></Anim>)") +
               Person("B", "5 0 0", R"(<Anim>
                 <AnimAction triggerEvents="signal:a" animElement="105:0.1" completeEvents="signal:wrong"/>
                 <AnimAction triggerEvents="signal:a@A" animElement="105:0.1" completeEvents="signal:overruled"/>
                 <AnimAction triggerEvents="signal:a@A" animElement="105:1" completeEvents="signal:b"/></Anim>)"));
  // A waits 1 second and plays for 1, so "a" comes at 2 and "late" at 4. At 2 the last of B's
  // entries starts and gives "b" at 3. The checks fall at 1.9, 3.8 and 4.2. Neither "wrong" nor
  // "overruled" may appear: of the two entries waiting for a@A, the later one wins.
  Advance(1.9);
  EXPECT_EQ(Signals(), "");
  Advance(1.9);
  EXPECT_EQ(Signals(), "ab");
  Advance(0.4);
  EXPECT_EQ(Signals(), "ablate");

  // The delay has been used up; and what still waits ends with the mission.
  Signal("A", "again");
  // The log gains "again" from the call and "a" after the animation's 1 second; a repeated delay
  // would make it 2 and miss the limit of 1.2. Clearing the mission then drops the "b" and "late"
  // that would have followed.
  EXPECT_TRUE(Hears("ablateagaina", 1.2));
  GameController::Instance().ClearMission();
  Advance(3);
  EXPECT_EQ(Signals(), "ablateagaina");
}

TEST_F(Actions, ASequenceLeavesOutWhatPlaysOnce) {
  PlayAlone(R"(<Anim><AnimAction animElement="105:0.5 106:0.5:once 110:0.5 for:3.5"/></Anim>)");
  // Seven steps of half a second fill the 3.5 seconds: one full round of three, then 105 and 110
  // twice more without 106.
  EXPECT_EQ(Watch(5), "105 106 110 105 110 105 110");
}

TEST_F(Actions, TheDeadDoNothing) {
  PlayAlone(R"(<Anim><AnimAction animElement="110:1" completeEvents="signal:a"/></Anim>
               <Move><MoveAction triggerEvents="death" points="0 0 1" completeEvents="signal:b"/></Move>)");
  Advance(0.5);
  Strike("A", HitType::Npc);
  Advance(2);
  EXPECT_EQ(Signals(), "");
}

TEST_F(Actions, AKillerWalksUpToHisVictimsInTurnAndThenShootsThePlayer) {
  Play("", Person("A", "0 0 0", R"(<Kill>
             <KillAction killTargets="../B ../C" attackRadius="1.5" killAnimId="312" completeEvents="signal:!"/>
             <KillAction triggerEvents="signal" type="Player" attackToPlayer="40"/></Kill>)") +
               Person("B", "0 0 5") + Person("C", "4 0 5"));
  ASSERT_TRUE(AdvanceUntil([&] { return !Npc("B").IsAlive(); }));
  // B stands at 5 and the attack radius is 1.5, so the killer stops at 3.5.
  EXPECT_NEAR(Where().z, 3.5f, 0.1f);
  EXPECT_TRUE(Npc("C").IsAlive());
  ASSERT_TRUE(Hears("!"));
  EXPECT_EQ(Npc("C").CurHitType(), HitType::Npc);

  Advance(1);
  // Within the first second exactly one shot of 40 has landed; further ones then bring the mission
  // to Fail.
  EXPECT_EQ(mission->PlayerCtrl()->curHp, mission->PlayerCtrl()->maxHp - 40);
  EXPECT_TRUE(AdvanceUntil([&] { return State() == MissionState::Fail; }, 3));
}

TEST_F(Actions, ASnipersHitWaitsForHisBullet) {
  Play("", R"(<object name="A" template="Npc/Marksman" position="0 0 100"/>)");
  mission->CreatePanic(Where(), 1, PanicLevel::Level_2);
  const PlayerController& player = *mission->PlayerCtrl();
  ASSERT_TRUE(AdvanceUntil([&] { return Npc("A").curAnimId == "303"; }));
  const auto bulletFlies = [] {
    return PoolManager::Instance().GetBulletVisableCount(PoolManager::NpcBulletTarget::Player,
                                                         PoolManager::NpcBulletType::Sniper) > 0;
  };
  ASSERT_TRUE(AdvanceUntil(bulletFlies, 2));
  // The bullet is in the air and the player still unhurt, so the damage cannot have been dealt at
  // the moment of firing.
  EXPECT_EQ(player.curHp, player.maxHp);
  ASSERT_TRUE(AdvanceUntil([&] { return player.curHp < player.maxHp; }, 2));
  EXPECT_EQ(player.curHp, player.maxHp - 10);
}

TEST_F(Actions, ALauncherFrightensUntilItsTargetIsDead) {
  Play("", Person("A", "0 0 0", R"(<RPG><RPGAction killTargets="../B" attackAnimId="301" waitAnimId="104"
                 attackInterval="1" panicLevel="Level_2" panicRadius="9" completeEvents="signal:!"/></RPG>)") +
               Person("B", "0 0 8", R"(<NpcController affectedPanicLevel="Level_2"/>)"));
  EXPECT_EQ(Watch(1.5), "101 301 104 301 104");
  // B is 8 away, inside the panic radius of 9. The launches frighten him but take no hit points,
  // so the action goes on until something else kills him.
  EXPECT_TRUE(Npc("B").EffectedPanic());
  EXPECT_EQ(Npc("B").curHp, Npc("B").maxHp);
  Strike("B", HitType::Drop);
  EXPECT_TRUE(Hears("!", 0.1));
}

TEST_F(Actions, ALauncherGoesForAScenePropWhichSendsNoWaveOnceItIsBroken) {
  Play("", Person("A", "0 0 0", R"(<RPG><RPGAction type="Prop" killTargets="../Bin" attackAnimId="301" waitAnimId="104"
                                                   attackInterval="1" completeEvents="signal:!"/></RPG>)") +
               R"(
    <object name="X" template="Npc/Person" active="false"/>
    <object name="Bin" template="SceneProps/Bin" position="0 0 8">
      <Spawn><SpawnAction triggerEvents="signal:!@A" allNpcList="../X" minNpcCount="1" maxNpcCount="1" maxWave="1"/></Spawn>
    </object>)");
  EXPECT_FALSE(Hears("!", 1.5));
  // One point of damage breaks the bin, which ends A's action. Its "!" is also the trigger of the
  // bin's own spawner, and that must stay silent because the bin is broken by then.
  mission->Object().FindBelow<ScenePropController>()->OnHit({.damage = 1});
  EXPECT_TRUE(Hears("!", 0.1));
  Advance(1);
  EXPECT_FALSE(mission->NpcContainer->Child("X-Bin-1"));
}

TEST_F(Actions, AWornGunFiresForOneWhoHoldsNothing) {
  Play("", Person("A", "0 0 0", R"(<NpcController defaultEquips="24"/>
         <Kill><KillAction killTargets="../B" killAnimId="301" attackRadius="20" attackToNpc="500"/></Kill>)") +
               Person("B", "0 0 8"));
  // B is within the radius of 20 from the start, and the bullet must exist as an object, which
  // shows that the worn gun was really fired.
  EXPECT_TRUE(AdvanceUntil([&] { return !Objects().FindAll<NpcBullet>().empty(); }, 3));
  Advance(2);
  EXPECT_FALSE(Npc("B").IsAlive());
}

TEST_F(Actions, ABombKillsItsBearerAndWhoeverIsInReach) {
  Play("", Person("A", "0 0 0", R"(<Bomb><BombAction originWaitTime="1" ATKValue="500" ATKRadius="4"
                                                     completeEvents="signal:!"/></Bomb>)") +
               Person("Near", "4 0 0") + Person("Far", "0 0 4.1"));
  // The checks at 0.9 and within 1.2 enclose the wait of 1 second. Near stands exactly at the
  // radius of 4 and dies, so the limit is inclusive; Far at 4.1 survives.
  Advance(0.9);
  EXPECT_TRUE(Npc("A").IsAlive());
  ASSERT_TRUE(Hears("!", 0.3));
  EXPECT_FALSE(Npc("A").IsAlive());
  EXPECT_EQ(Npc("Near").CurHitType(), HitType::NpcBomb);
  EXPECT_TRUE(Npc("Far").IsAlive());
}

TEST_F(Actions, WavesComeAfterTheLastHasDiedAndAllMustBeKilled) {
  const auto original = [](std::string_view name) {
    return Format(R"(<object name="{0}" template="Npc/Person" active="false">
      <Anim><AnimAction triggerEvents="spawned" animElement="105:0.1" completeEvents="becomeTarget"/></Anim></object>)",
                  name);
  };
  Play(R"(<PassElement Targets="**/Boss"/>)",
       original("X") + original("Y") + Person("Boss", "9 0 0") + R"(<object name="Door"><Spawn>
         <SpawnAction allNpcList="../X ../Y" minNpcCount="3" maxNpcCount="3" maxWave="2" spawnInterval="1"/>
       </Spawn></object>)");
  Advance(1);
  Strike("X-Door-1", HitType::Npc);
  Advance(2);
  // Boss and the first pair make three. The spawner asks for three people but has two originals,
  // and nobody is added while Y-Door-1 lives.
  EXPECT_EQ(mission->AllNpcList.size(), 3u);
  Strike("Y-Door-1", HitType::Npc);
  // The spawn interval of 1 second counts from the last death: nothing has come after 0.9, the
  // second wave is there after 1.5.
  Advance(0.9);
  EXPECT_FALSE(mission->NpcContainer->Child("X-Door-2"));
  Advance(0.6);
  // The mission names Boss alone as a target, but the spawned become targets when their first
  // animation ends, so the win has to wait for the third kill.
  for (const char* name : {"Boss", "X-Door-2", "Y-Door-2"}) {
    EXPECT_EQ(State(), MissionState::Sniping);
    Strike(name, HitType::Npc);
    Frames(2);
  }
  EXPECT_EQ(State(), MissionState::Pass);
}

TEST_F(Actions, HeClimbsJumpsUnshakenAndFallsToHisDeath) {
  Play("", Person("A", "0 0 0", R"(<NpcController affectedPanicLevel="Level_1"/>
    <Climb><ClimbAction points="0 3 0" moveAnimId="701" prop="../Top" completeEvents="signal:a"/></Climb>
    <Jump><JumpAction triggerEvents="signal:a" middlePoint="../Top" endPoint="../Ledge" completeEvents="signal:b"/></Jump>
    <Drop triggerEvents="signal:b" endPoint="../Pit" endAnimId="502" completeEvents="signal:c"/>)") +
               R"(<object name="Top" position="0 7 2"/><object name="Ledge" position="0 3 4"/>
                  <object name="Pit" position="0 -5 6"/>)");
  ASSERT_TRUE(Hears("a"));
  Advance(0.5);
  // With Top as the control point of a quadratic curve from height 3 to height 3, the highest
  // point is 0.25 * 3 + 0.5 * 7 + 0.25 * 3 = 5. He passes below Top, which stands at 7.
  EXPECT_NEAR(Where().y, 4.9f, 0.1f);
  mission->CreatePanic(Where(), 5, PanicLevel::Level_3);
  EXPECT_FALSE(Npc("A").EffectedPanic());
  ASSERT_TRUE(Hears("ab"));
  EXPECT_EQ(Where(), (Vec3{0, 3, 4}));
  ASSERT_TRUE(Hears("abc"));
  EXPECT_EQ(Where(), (Vec3{0, -5, 6}));
  EXPECT_EQ(Npc("A").CurHitType(), HitType::Drop);
}

TEST_F(Actions, ASecondTriggerInTheAirIsIgnored) {
  Play("", Person("A", "0 0 0", R"(<Jump>
             <JumpAction triggerEvents="signal:j" middlePoint="../End" endPoint="../End" completeEvents="signal:a"/></Jump>)") +
               Person("B", "5 9 0",
                      R"(<Drop triggerEvents="signal:j" endPoint="../End" dropTime="2" completeEvents="signal:b"/>)") +
               R"(<object name="End" position="0 0 4"/>)");
  Signal("A", "j");
  Advance(0.5);
  Signal("A", "j");
  Advance(3);
  // Two triggers give one "a" and one "b", the latter last because the drop takes 2 seconds.
  EXPECT_EQ(Signals(), "jjab");
  Signal("A", "j");
  EXPECT_TRUE(Hears("jjabjab")) << "on the ground they listen again";
}

TEST_F(Actions, WalkingWaitingAndPlayingAllocateNothing) {
  Play("", Person("A", "0 0 0", R"(<Move><MoveAction mode="Loop" points="0 0 1">
             <Waypoint position="2 0 1" animElement="105:0.5"/></MoveAction></Move>)") +
               Person("B", "9 0 0", R"(<Anim><AnimAction animElement="105:1 110:1 for:60"/></Anim>)"));
  // The first six seconds let both people go through their routines, so whatever is allocated once
  // is done before the counter starts. The looping route and the 60 seconds of animation keep them
  // busy throughout.
  Advance(6);
  const AllocationCounter allocations;
  Advance(6);
  EXPECT_EQ(allocations.Count(), 0);
}

// The least a vehicle needs for DriveAction: it joins the mission's list when created and
// remembers the last passenger and seat it was given, but neither moves nor takes damage.
class Cart : public Component, public IVehicle {
 public:
  Ref<SceneObject> rider;
  VehicleSeat riderSeat;

  void OnCreate() override { MissionCtrl::Current()->RegisterVehicle(this); }
  SceneObject& CurTransform() const override { return Object(); }
  void OnHit(const Blow&) override {}
  void AddBehaviorAble(SceneObject& passenger, const VehicleSeat& seat) override {
    rider = &passenger;
    riderSeat = seat;
  }
  bool Carries(const SceneObject& passenger) const override { return rider == &passenger; }
  float CruiseSpeed() const override { return 0; }
  void ChangeModelRandom() override {}

  DESCRIBE(Cart, (Component))
};

TEST_F(Actions, ADriverTakesHisSeat) {
  // The class must be known before Play reads the Cart element from the markup.
  Classes().Add<Cart>();
  Play("", R"(<object name="Cart"><Cart/></object>)" + Person("A", "0 0 0", R"(<Drive>
    <DriveAction vehicleCtrl="../Cart" isDriver="true" scale="0" driveAnim="611" completeEvents="signal:!"/></Drive>)"));
  const Cart& cart = *mission->AllVehicleList.at(0).As<Cart>();
  EXPECT_FALSE(cart.Carries(Npc("A").Object()));
  ASSERT_TRUE(Hears("!", 0.1));
  EXPECT_TRUE(cart.Carries(Npc("A").Object()));
  EXPECT_TRUE(cart.riderSeat.isDriver);
  // A scale of 0 in the markup means that the driver keeps his normal size.
  EXPECT_EQ(cart.riderSeat.scale, Vec3::One);
}

TEST(Curves, AllAdvanceWhileOthersEndAndStartNewOnes) {
  GameTest game;
  CurvesController& curves = CurvesController::Instance();
  SceneObject& slow = curves.Object().AddChild("Slow");
  SceneObject& gone = curves.Object().AddChild("Gone");
  int arrivals = 0;
  // Two curves of no length end together, and the first starts a new one from its callback, so the
  // collection grows while it is being worked through. The second callback must still run, exactly
  // once, although its object has been destroyed.
  curves.DoCurve(gone, {}, {}, {}, 0, [&] { curves.DoCurve(slow, {}, {0, 4, 0}, {8, 0, 0}, 1); });
  curves.DoCurve(gone, {}, {}, {}, 0, [&] { ++arrivals; });
  Destroy(gone);
  game.Frames(31);
  EXPECT_EQ(arrivals, 1);
  // Halfway along, the curve is at 0.25 * (0, 0, 0) + 0.5 * (0, 4, 0) + 0.25 * (8, 0, 0) = (2, 2,
  // 0).
  EXPECT_LT(Distance(slow.Position(), {2, 2, 0}), 0.01f);
}

TEST(PathGrid, LeavesOutTheFirstStepAndFindsNoWayThroughAWall) {
  using Path = std::vector<Vec3>;
  // Ten by ten cells around (5, 0, 5) have their centres at 0.5 to 9.5, and the row at z 7.5 is
  // blocked from side to side.
  const PathGrid grid({5, 0, 5}, {10, 10}, 1, [](Vec3 cell) { return cell.z == 7.5f; });
  const Vec3 start{0.5f, 0, 0.5f};
  // An empty path can mean that one is already there, that the goal is a single step away,
  // diagonals included, or, as at the end of this test, that there is no way.
  EXPECT_EQ(grid.FindPath(start, start), Path());
  EXPECT_EQ(grid.FindPath(start, {1.5f, 0, 1.5f}), Path());
  // The start lies outside and is taken as the nearest cell, (0.5, 0.5). The step to 1.5 is left
  // out, and after the goal's cell comes the exact goal with its own height of 2.
  EXPECT_EQ(grid.FindPath({-30, 0, -30}, {3.4f, 2, 0.4f}), (Path{{2.5f, 0, 0.5f}, {3.5f, 0, 0.5f}, {3.4f, 2, 0.4f}}));
  EXPECT_FALSE(grid.IsFree({3, 0, 7.5f}));
  EXPECT_EQ(grid.FindPath(start, {0.5f, 0, 9.5f}), Path());
}

}  // namespace
