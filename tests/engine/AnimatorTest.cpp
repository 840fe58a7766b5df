/*
 * Plays models under the test engine's clock and checks what their animators report, which state
 * or clip they choose and where the bones end up. Make clones a model, gives its animator a
 * controller and hangs a ClipWitness on the same object, which writes down listener calls and clip
 * events. Tests then steer through parameters, from which the controller picks its state, and let
 * time pass. The fixture's witness points to the one made last.
 */
#include "engine/animation/Animator.h"

#include "engine/base/Clock.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "game/core/AnimListener.h"
#include "tests/support/AllocationCounter.h"
#include "tests/support/TestEngine.h"

namespace {

using testing::ElementsAre;

// Writes down what an animator reports and calls.
struct ClipWitness : Component, IAnimListener {
  std::vector<std::string> heard;
  float progress = -1;
  std::function<void()> onEnd;
  std::function<void()> onShot;

  void OnAnimStart(int stateId) override { heard.push_back(Format("start {0}", stateId)); }
  void OnAnimUpdate(int, float value) override { progress = value; }
  void OnAnimEnd(int stateId) override {
    heard.push_back(Format("end {0}", stateId));
    if (onEnd) onEnd();
  }
  void PlayAudio(int index) { heard.push_back(Format("sound {0}", index)); }
  // The shot is noted before the callback, because onShot may destroy the object that carries this
  // witness; no member is touched afterwards.
  void DoShoot() {
    heard.push_back("shot");
    if (onShot) onShot();
  }

  // Described methods can be called by name, which is how clip events reach PlayAudio and DoShoot.
  DESCRIBE(ClipWitness, (Component), PlayAudio, DoShoot)
};

class AnimatorTest : public testing::Test, public TestEngine {
 protected:
  AnimatorTest() { Classes().Add<AnimListener, ClipWitness>(); }

  Animator& Make(std::string_view model, std::string_view controller) {
    SceneObject& object = *CloneTemplate(model);
    Animator& animator = object.FindOrAdd<Animator>();
    animator.controller = Resources().Load<AnimatorController>(controller);
    witness = &object.Add<ClipWitness>();
    AnimListener::ListenTo(animator, *witness);
    return animator;
  }

  Animator& MakePerson() { return Make("Prefabs/NpcModel/guard", "animators/Person"); }

  // Goes back to idle whenever a state ends, as the gun does.
  Animator& MakeGun(std::string_view model = "art/weapons/moor.glb") {
    Animator& gun = Make(model, "animators/Gun");
    // The lambda refers to the animator itself, not to the local name gun, so it stays usable
    // after the return for as long as the animator lives.
    witness->onEnd = [&gun] { gun.SetInteger("state", 0); };
    return gun;
  }

  ClipWitness* witness = nullptr;
};

TEST_F(AnimatorTest, ReportsAndEventsComeOnceAndInOrderAtAnyPace) {
  struct Pace {
    float timeScale, animatorSpeed, realSeconds;
  };
  // The wait is 0.8 s divided by both speeds: 0.8 / 0.01 = 80 s, and 0.8 / (0.01 * 100) = 0.8 s.
  // In the last case 0.8 / 100 = 0.008 s is shorter than a frame, so about one frame, 0.017 s, is
  // expected. Even then both sounds must come before the end.
  for (const Pace pace : {Pace{1, 1, 0.8f}, {0.01f, 1, 80}, {0.01f, 100, 0.8f}, {1, 100, 0.017f}}) {
    SCOPED_TRACE(Format("scale {0}, speed {1}", pace.timeScale, pace.animatorSpeed));
    SetPace(pace.timeScale);
    Animator& gun = MakeGun();
    gun.speed = pace.animatorSpeed;
    gun.SetInteger("state", 6);
    const double begin = Time().RealTime();

    ASSERT_TRUE(AdvanceUntil([&] { return gun.GetInteger("state") == 0; }, 200));
    EXPECT_NEAR(Time().RealTime() - begin, pace.realSeconds, pace.realSeconds * 0.03 + kFrameSeconds);
    Frames(5);
    EXPECT_THAT(witness->heard, ElementsAre("start 6", "sound 2", "sound 3", "end 6"));
    EXPECT_EQ(witness->progress, 1);
    EXPECT_EQ(gun.StateName(), "Idle");
    Destroy(gun.Object());
  }
}

TEST_F(AnimatorTest, StandsStillWithTheTimeAndGoesOnAfterwards) {
  Animator& gun = MakeGun();
  gun.SetInteger("state", 6);
  // After 0.4 s the action of 0.8 s is half done, with one sound heard and one still to come.
  Advance(0.4);
  SetPace(0);
  const float progress = witness->progress;
  const Vec3 bolt = gun.Bone("bolt")->Position();

  Advance(3);
  EXPECT_EQ(witness->progress, progress);
  EXPECT_EQ(gun.Bone("bolt")->Position(), bolt);
  EXPECT_THAT(witness->heard, ElementsAre("start 6", "sound 2"));

  SetPace(1);
  Advance(1);
  EXPECT_THAT(witness->heard, ElementsAre("start 6", "sound 2", "sound 3", "end 6"));
}

TEST_F(AnimatorTest, EveryActionOfEveryWeaponEndsEvenWithoutItsClip) {
  for (const std::string& file : Files().List("art/weapons/", ".glb")) {
    if (Split(file, '/').size() > 3) continue;
    Animator& gun = MakeGun(file);
    for (int state : {1, 2, 4, 5, 6, 7}) {
      witness->heard.clear();
      gun.SetInteger("state", state);
      EXPECT_TRUE(AdvanceUntil([&] { return gun.GetInteger("state") == 0; }, 4)) << file << " " << state;
      EXPECT_EQ(witness->heard.back(), Format("end {0}", state)) << file;
    }
    Destroy(gun.Object());
  }
}

TEST_F(AnimatorTest, AnInterruptedStateEndsBeforeTheNextStartsAndALateListenerHearsNothingOfIt) {
  // Make is used instead of MakeGun, whose callback would set the state back to 0 at "end 2" and
  // spoil the request for 4.
  Animator& gun = Make("art/weapons/moor.glb", "animators/Gun");
  gun.SetInteger("state", 2);
  Frames(3);
  gun.SetInteger("state", 4);
  Frames();
  EXPECT_THAT(witness->heard, ElementsAre("start 2", "end 2", "start 4"));

  Animator& arms = *CloneTemplate("art/weapons/arms.glb", &gun.Object())->Find<Animator>();
  arms.UseControllerOf(gun);
  arms.SetInteger("state", 2);
  Frames();
  // The listener joins while state 2 is running. It missed the start, so it must not get an "end
  // 2" when state 1 interrupts.
  ClipWitness& late = Objects().Create("Late").Add<ClipWitness>();
  AnimListener::ListenTo(arms, late);
  arms.SetInteger("state", 1);
  Frames();
  EXPECT_THAT(late.heard, ElementsAre("start 1"));
}

TEST_F(AnimatorTest, ArmsMoveWithTheirGunAndBothReloadAtThePaceSet) {
  Animator& gun = MakeGun();
  Animator& arms = *CloneTemplate("art/weapons/arms.glb", &gun.Object())->Find<Animator>();
  arms.UseControllerOf(gun);
  const Vec3 resting = arms.Bone("hand_l")->Position();
  for (Animator* animator : {&gun, &arms}) {
    animator->SetInteger("state", 5);
    // hd_speed adds to the normal pace: one second at 1 + 0.4 covers 1.4 s of 2.95 s, a progress
    // of about 0.47. Both animators get the same values because their bones are compared exactly.
    animator->SetFloat("hd_speed", 0.4f);
  }
  Advance(1);
  EXPECT_NEAR(witness->progress, 1.4 / 2.95, 0.02);
  EXPECT_GT(Distance(arms.Bone("hand_l")->Position(), resting), 0.05f);
  EXPECT_EQ(arms.Bone("hand_l")->Position(), gun.Bone("hand_l")->Position());
}

TEST_F(AnimatorTest, PeoplePlayEveryClipByItsId) {
  // A clip's id is its state times 100 plus its variant: 201 is StateID 2 with WalkAction 1. The
  // map names the parameter that takes the variant; states 1 and 21 share IdleAction.
  const std::map<int, std::string> variants = {
      {1, "IdleAction"},    {21, "IdleAction"}, {2, "WalkAction"}, {3, "AttackAction"}, {5, "DieAction"},
      {6, "SpecialAction"}, {7, "ClimbAction"}, {8, "RunAction"},  {9, "DropAction"},   {10, "JumpAction"}};
  Animator& person = MakePerson();
  const auto play = [&](int id) {
    person.SetInteger("StateID", id / 100);
    person.SetInteger(variants.at(id / 100), id % 100);
    person.Update(2);
    person.Update(0);
    return person.ClipName();
  };
  for (const AnimationClip& clip : person.controller->clips->Clips()) {
    const int id = ParseInt(clip.Name());
    if (variants.contains(id / 100)) {
      EXPECT_EQ(play(id), clip.Name());
    }
  }
  // There is no clip 299, so the state falls back to its variant 201.
  EXPECT_EQ(play(299), "201");
}

TEST_F(AnimatorTest, AShotIsFinishedBeforeIdlingRepeatsWhileAskedForAndBeginsAnewByItsTrigger) {
  Animator& person = MakePerson();
  person.SetInteger("StateID", 3);
  Frames();
  person.SetInteger("StateID", 1);
  // At 0.5 s the attack still runs although idle was asked for; at 1 s it is over.
  Advance(0.5);
  EXPECT_EQ(person.StateName(), "Attack");
  Advance(0.5);
  EXPECT_EQ(person.StateName(), "Idle");
  EXPECT_EQ(witness->heard.size(), 1u);

  person.SetInteger("StateID", 3);
  // Holding StateID at 3 adds three entries in 1.7 s without a new request. The trigger then
  // brings a fifth within 0.2 s.
  Advance(1.7);
  EXPECT_EQ(witness->heard.size(), 4u);
  person.SetTrigger("OnAttack");
  Advance(0.2);
  EXPECT_EQ(witness->heard.size(), 5u);
}

TEST_F(AnimatorTest, FadesNeverJumpEvenWhenTheyAreInterrupted) {
  Animator& person = MakePerson();
  Frames();
  const SceneObject& head = *person.Bone(HumanBone::Head);
  person.SetInteger("SpecialAction", 17);  // cowers on the ground
  float largestStep = 0;
  // State 6 is left after 9 frames and state 2 after 5, to catch fades that are still under way;
  // the last 40 frames let the pose settle.
  for (const auto& [family, frames] : {std::pair{6, 9}, {2, 5}, {6, 40}}) {
    person.SetInteger("StateID", family);
    for (int i = 0; i < frames; ++i) {
      const Vec3 before = head.Position();
      Frames();
      largestStep = std::max(largestStep, Distance(before, head.Position()));
    }
  }
  // The low head proves that the pose was reached, so the small steps do not come from a figure
  // that stood still.
  EXPECT_LT(head.Position().y, 1);
  EXPECT_LT(largestStep, 0.12f);
}

TEST_F(AnimatorTest, ADisabledOneLeavesItsBonesAloneAndTakesThemBack) {
  Animator& person = MakePerson();
  // At speed 0 the pose does not change with time, so it can be compared exactly once the animator
  // is enabled again.
  person.speed = 0;
  Frames();
  SceneObject& hips = *person.Bone(HumanBone::Hips);
  const Vec3 posed = hips.Position();
  person.SetEnabled(false);
  hips.SetPosition({3, 0, 0});
  Frames(2);
  EXPECT_EQ(hips.Position(), Vec3(3, 0, 0));
  person.SetEnabled(true);
  Frames();
  EXPECT_EQ(hips.Position(), posed);
}

TEST_F(AnimatorTest, AnEventMayDestroyTheAnimatorOrReplaceItsController) {
  for (bool destroys : {true, false}) {
    Animator& person = MakePerson();
    int shots = 0;
    witness->onShot = [&] {
      ++shots;
      // The return matters: person is gone after Destroy, so the lines below must not run.
      if (destroys) return Destroy(person.Object());
      person.controller = Resources().Load<AnimatorController>("animators/Organ");
      person.Play("Whole");
    };
    // At a hundredfold speed a single frame passes a long stretch of the clip. Exactly one shot
    // means that nothing more of the old clip is delivered once its event has destroyed the
    // animator or replaced the controller.
    person.speed = 100;
    person.SetInteger("StateID", 3);
    person.SetInteger("AttackAction", 3);
    Frames(5);
    EXPECT_EQ(shots, 1);
  }
}

TEST_F(AnimatorTest, AnOrganBurstsByItselfWhileTheSkeletonPlaysOn) {
  SceneObject& heart = *CloneTemplate("art/people/xray.glb")->Descendant("heart");
  Animator& organ = heart.Add<Animator>();
  organ.controller = Resources().Load<AnimatorController>("animators/Organ");
  ClipWitness& listener = heart.Add<ClipWitness>();
  AnimListener::ListenTo(organ, listener);
  const Vec3 whole = heart.Child(0)->LocalPosition();
  organ.SetInteger("state", 1);
  Advance(1.5);
  EXPECT_EQ(organ.ClipName(), "heart_hit");
  EXPECT_EQ(listener.progress, 1);
  EXPECT_NE(heart.Child(0)->LocalPosition(), whole);
}

TEST_F(AnimatorTest, PosesStandInForClips) {
  Files().Put("animators/Door.xml", R"(<AnimatorController><states>
      <AnimatorState name="Shut" when="!open" fade="1"/>
      <AnimatorState name="Open" when="open" fade="1"><poses><NodePose node="door" position="2 0 0"/></poses></AnimatorState>
      </states></AnimatorController>)");
  Animator& animator = Make("Prefabs/PropModel/sliding_door", "animators/Door");
  const SceneObject& door = *animator.Bone("door");
  const Vec3 shut = door.LocalPosition();
  Frames();
  animator.SetBool("open", true);
  // The fade takes 1 s, so after 0.5 s the door is halfway between its own place and 2. Shut has
  // no poses, and fading to it brings the door back to where the model put it.
  Advance(0.5);
  EXPECT_NEAR(door.LocalPosition().x, (shut.x + 2) / 2, 0.05);
  Advance(1);
  EXPECT_EQ(door.LocalPosition(), Vec3(2, 0, 0));
  animator.SetBool("open", false);
  Advance(1.1);
  EXPECT_EQ(door.LocalPosition(), shut);
}

TEST_F(AnimatorTest, FaultyControllersAreReported) {
  for (const char* fault : {R"(then="Nowhere")", R"(after="Nowhere")", R"(clip="999")", R"(seconds="0")",
                            R"(when="state==1")", R"(when="a |")"}) {
    log.Clear();
    const std::string path = Format("animators/Bad{0}", std::string_view(fault));
    Files().Put(path + ".xml", Format(R"(<AnimatorController clips="art/weapons/pad.glb">
        <states><AnimatorState name="Only" {0}/></states></AnimatorController>)",
                                      std::string_view(fault)));
    AnimatorController::Load(path);
    EXPECT_EQ(TakeErrors().size(), 1u) << fault;
  }
}

TEST_F(AnimatorTest, PosingAllocatesNothing) {
  Animator& person = MakePerson();
  person.SetInteger("StateID", 2);
  // The first second is not counted, so memory taken while the state starts does not matter.
  Advance(1);
  const AllocationCounter allocations;
  Advance(2);
  EXPECT_EQ(allocations.Count(), 0);
}

}  // namespace
