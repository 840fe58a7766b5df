/*
 * Pins down the life of scene objects: the order of their hooks, what destroying, hiding and
 * reparenting do in the midst of them, and how poses, messages and singletons behave. Witness
 * components report each hook through one static event; the fixture writes them down as
 * "object.hook" and may run an action inside the hook. Tests then compare the text from
 * TakeCalls(), which also empties the record, so calls left over from an earlier step would spoil
 * the next comparison.
 */
#include <gmock/gmock.h>

#include <thread>

#include "engine/base/Event.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/MessageQueue.h"
#include "engine/scene/TSingleton.h"
#include "engine/scene/Template.h"
#include "tests/support/AllocationCounter.h"
#include "tests/support/TestEngine.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// Tells of each of its hooks, and lets a test act inside them.
struct Witness : Component {
  // Static because templates create the components, which leaves no place to hand them a test's
  // event.
  inline static Event<Witness&, std::string_view> Called;

  void OnCreate() override { Called(*this, "create"); }
  void OnEnable() override { Called(*this, "enable"); }
  void OnStart() override { Called(*this, "start"); }
  void OnFrame() override { Called(*this, "frame"); }
  void OnLateFrame() override { Called(*this, "late"); }
  void OnDisable() override { Called(*this, "disable"); }
  void OnDestroy() override { Called(*this, "destroy"); }
  void Reply(const std::string& text) { Called(*this, text); }

  DESCRIBE(Witness, (Component), Reply)
};

class ObjectsTest : public testing::Test, public TestEngine {
 protected:
  ObjectsTest() {
    // Has to come before a template that names the class is cloned.
    Classes().Add<Witness>();
    // The child stands before the parent's own component, so the order of the text can't pass for
    // parents first.
    Files().Put("templates/Pair.xml", "<object name='a'><object name='b'><Witness/></object><Witness/></object>");
    Witness::Called.Add(&listener, [this](Witness& witness, std::string_view hook) {
      calls.push_back(Format("{0}.{1}", witness.Object().name, hook));
      // Taken out of the map before it runs, so an action that sets off the same hook again isn't
      // repeated.
      if (const auto action = actions.extract(calls.back())) action.mapped()(witness);
    });
  }

  std::string TakeCalls() { return Join(std::exchange(calls, {}), " "); }

  // The first frame gets the start hooks over with, and what was recorded is dropped.
  SceneObject& StartedPair() {
    SceneObject& pair = *CloneTemplate("Pair");
    Frames();
    TakeCalls();
    return pair;
  }

  std::vector<std::string> calls;
  std::map<std::string, std::function<void(Witness&)>> actions;  // by call; each runs once
  Tracked listener;
};

TEST_F(ObjectsTest, HooksComeInTheirOrderParentsFirst) {
  SceneObject& pair = *CloneTemplate("Pair");
  EXPECT_EQ(TakeCalls(), "a.create a.enable b.create b.enable");
  Frames();
  EXPECT_EQ(TakeCalls(), "a.start b.start a.frame b.frame a.late b.late");
  Destroy(pair);
  // Destroying twice must not bring the hooks twice.
  Destroy(pair);
  Frames();
  EXPECT_EQ(TakeCalls(), "a.disable a.destroy b.disable b.destroy");
}

TEST_F(ObjectsTest, WhatIsMadeInAFrameStartsInTheNext) {
  StartedPair();
  // Creation and enabling happen at once, inside the hook of a; start and the first frame wait for
  // the next round.
  actions["a.frame"] = [](Witness&) { Objects().Create("c").Add<Witness>(); };
  Frames();
  EXPECT_EQ(TakeCalls(), "a.frame c.create c.enable b.frame a.late b.late");
  Frames();
  EXPECT_EQ(TakeCalls(), "c.start a.frame b.frame c.frame a.late b.late c.late");
}

TEST_F(ObjectsTest, AnInactiveObjectIsCreatedWhenItIsHungOnAnActiveParent) {
  SceneObject& shelf = Objects().Create("shelf");
  shelf.SetActive(false);
  SceneObject& used = *CloneTemplate("Pair", &shelf);
  // Nothing under the inactive shelf was ever created, so this one gets no destroy hook either.
  Destroy(*CloneTemplate("Pair", &shelf));
  Frames();
  EXPECT_EQ(TakeCalls(), "");

  used.SetParent(nullptr);
  EXPECT_EQ(TakeCalls(), "a.create a.enable b.create b.enable");
}

TEST_F(ObjectsTest, SwitchingOffPutsOffTheStartAndNeverDoublesAHook) {
  SceneObject& pair = *CloneTemplate("Pair");
  pair.Child("b")->SetActive(false);
  Frames();
  TakeCalls();

  pair.Find<Witness>()->SetEnabled(false);
  // Off and on again brings one disable and one enable but no second start, which is still ahead
  // for b.
  pair.Find<Witness>()->SetEnabled(true);
  pair.Child("b")->SetActive(true);
  Frames();
  EXPECT_EQ(TakeCalls(), "a.disable a.enable b.enable b.start a.frame b.frame a.late b.late");
}

TEST_F(ObjectsTest, AVictimFinishesItsOwnHookAndIsGoneForEveryoneElse) {
  const Ref pair = &StartedPair();
  pair->SetPosition({5, 0, 0});
  const Ref child = pair->Child("b")->Find<Witness>();
  actions["a.frame"] = [&](Witness& self) {
    Destroy(self.Object());
    // References turn false at once and searches no longer find the child, yet the memory stays
    // usable until the running hook returns. After the frame, using the reference throws.
    EXPECT_FALSE(pair || child || Objects().FindObject("b"));
    EXPECT_EQ(child->Object().Position().x, 5);
  };
  Frames();
  EXPECT_EQ(TakeCalls(), "a.frame a.disable a.destroy b.disable b.destroy");
  EXPECT_THROW(pair->Position(), std::runtime_error);

  StartedPair();  // moves into the freed places
  // Old references must not take the new objects in the same places for their own.
  EXPECT_FALSE(pair || child);
}

TEST_F(ObjectsTest, DestroyingInACreationHookSparesTheRestTheirHooks) {
  // Since a was never enabled, it gets destroy without disable, and b, whose turn had not come,
  // gets no hook.
  actions["a.create"] = [](Witness& self) { Destroy(self.Object()); };
  EXPECT_TRUE(CloneTemplate("Pair")->IsDestroyed());
  Frames();
  EXPECT_EQ(TakeCalls(), "a.create a.destroy");
}

TEST_F(ObjectsTest, AParentMayRescueItsChildAndWhatIsHungOnTheDeadGoesWithThem) {
  SceneObject& pair = StartedPair();
  const Ref child = pair.Child("b");
  // The destroy hook of a parent runs before its children's, so it can still take a child out.
  actions["a.destroy"] = [&](Witness&) { child->SetParent(nullptr); };
  Destroy(pair);
  EXPECT_EQ(TakeCalls(), "a.disable a.destroy");
  ASSERT_TRUE(child);

  // The parent is already destroyed, so the child goes with it in the next frame.
  child->SetParent(&pair);
  Frames();
  EXPECT_EQ(TakeCalls(), "b.disable b.destroy");
}

TEST_F(ObjectsTest, AFailingHookIsLoggedOnceAndTheOthersGoOn) {
  StartedPair();
  Witness::Called.Add(&listener, [](Witness& witness, std::string_view hook) {
    // Using an empty reference throws, which makes this hook fail in both frames; the error is
    // logged for one of them.
    if (witness.Object().name == "a" && hook == "frame") Ref<SceneObject>()->SetActive(true);
  });
  Frames(2);
  EXPECT_EQ(TakeCalls(), "a.frame b.frame a.late b.late a.frame b.frame a.late b.late");
  EXPECT_THAT(TakeErrors(), ElementsAre("Witness::OnFrame of 'a' failed: an absent object was used"));
}

TEST_F(ObjectsTest, PosesFollowParentsAndSurviveReparenting) {
  SceneObject& tower = Objects().Create("tower");
  SceneObject& gun = tower.AddChild("gun");
  gun.SetLocalPosition({0, 0, 1});
  const std::uint32_t version = gun.PoseVersion();
  // The turn points the gun's offset of 1 along x and the scale doubles it: 10 + 2 = 12. The gun's
  // version changes although only its parent was touched.
  tower.SetPose({10, 0, 0}, Quat::Euler(0, 90, 0));
  tower.SetLocalScale(Vec3::One * 2);
  EXPECT_NE(gun.PoseVersion(), version);
  EXPECT_EQ(gun.Position(), (Vec3{12, 0, 0})) << "yaw turns right";
  EXPECT_EQ(tower.ToLocal(gun.Position()), Vec3::Forward);

  gun.LookAt({12, -1, 1});
  EXPECT_LT(Distance(gun.Angles(), {45, 0, 0}), 1e-3f) << "pitch looks down";
  // Reparenting keeps the place in the world, so the local pose takes over the tower's position
  // and scale.
  gun.SetParent(nullptr);
  EXPECT_EQ(gun.LocalPosition(), (Vec3{12, 0, 0}));
  EXPECT_EQ(gun.LocalScale(), Vec3::One * 2);

  tower.SetParent(&gun, Keep::LocalPose);
  // Refused, as the tower now hangs on the gun and this would close a circle.
  gun.SetParent(&tower);
  EXPECT_EQ(gun.Parent(), nullptr);
  EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("can't become a child")));
}

TEST_F(ObjectsTest, MessagesFromOtherThreadsReachHiddenReceiversInTheNextFrame) {
  StartedPair().SetActive(false);
  TakeCalls();
  // Joined before the check, so an empty record shows that nothing was delivered on the sender's
  // thread.
  std::thread([] {
    Messages().Send("nobody", "Reply", "lost");
    Messages().Send("b", "Reply", "hello");
  }).join();
  EXPECT_THAT(calls, IsEmpty());
  Frames();
  EXPECT_EQ(TakeCalls(), "b.hello");
}

struct Treasurer : TSingleton<Treasurer> {
  void OnDestroy() override;
};

struct Auditor : TSingleton<Auditor> {
  void OnDestroy() override { Treasurer::Instance(); }
};

// Defined down here because it needs the whole of Auditor. Each of the two asks for the other
// while it is destroyed, which could go on forever.
void Treasurer::OnDestroy() { Auditor::Instance(); }

TEST(Singletons, ThatNeedEachOtherToTheLastDontKeepTheGameFromEnding) {
  Ref<Auditor> auditor;
  {
    TestEngine engine;
    Objects().Create("one").Add<Treasurer>();
    Objects().Create("two").Add<Treasurer>();
    EXPECT_EQ(Treasurer::Instance().Object().name, "one");
    EXPECT_THAT(engine.TakeErrors(), ElementsAre("too mush_"));
    // No Auditor was added, so asking for it creates one.
    auditor = &Auditor::Instance();
  }
  EXPECT_FALSE(auditor);
}

struct Patrol : Component {
  Event<int> stepped;
  int steps = 0;

  void OnStart() override {
    stepped.Add(this, &Patrol::Count);
    StartRoutine(Blink(Object().AddChild("lamp").Add<Component>()));
  }
  void OnStep() override { stepped(1); }
  void OnFrame() override { Object().Move(Vec3::Forward * Time().Delta()); }
  void Count(int more) { steps += more; }
  static Routine Blink(Component& lamp) {
    // Runs on the patrol and not on the lamp, since switching off an object stops its routines.
    for (;;) {
      lamp.Object().SetActive(!lamp.Object().IsActive());
      co_await Wait::Seconds(0.05f);
    }
  }
};

TEST(AQuietFrame, AllocatesNothing) {
  TestEngine engine;
  const Patrol& patrol = Objects().Create("guard").Add<Patrol>();
  // A warm-up, in which containers may still grow. With the second that follows it makes two, so
  // 100 steps are 50 a second.
  engine.Advance(1);

  const AllocationCounter allocations;
  engine.Advance(1);
  EXPECT_EQ(allocations.Count(), 0);
  EXPECT_NEAR(patrol.steps, 100, 1);
}

}  // namespace
