/*
 * Checks the ragdoll fitted to an animated person: where its shapes sit while a clip plays, and
 * how the body falls once it is limp. MakePerson poses somebody by a clip, Shoot hands the body
 * over from the animator to physics and pushes one bone, and after some time the bones are
 * measured. Expected results are ranges rather than exact poses.
 */
#include <gmock/gmock.h>

#include "engine/animation/Animator.h"
#include "engine/physics/CharacterJoint.h"
#include "engine/physics/Ragdoll.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Template.h"
#include "game/core/AnimListener.h"
#include "tests/physics/PhysicsFixture.h"

namespace {

class RagdollTest : public PhysicsFixture {
 protected:
  RagdollTest() { Classes().Add<AnimListener>(); }  // the person's animator names it

  // Standing at `position` and facing along z, a second into a clip.
  Ragdoll& MakePerson(int animation, Vec3 position = {}) {
    SceneObject& person = *CloneTemplate("Prefabs/NpcModel/suit_man");
    person.SetPosition(position);
    auto& ragdoll = person.Add<Ragdoll>();
    ragdoll.Fit(Resources().Load<RagdollRig>("man"));
    auto& animator = *person.Find<Animator>();
    animator.controller = Resources().Load<AnimatorController>("animators/Person");
    // A clip number is split as 617 into StateID 6 and action 17. The action goes to all four
    // parameters, so it needn't be known which of them the state reads.
    animator.SetInteger("StateID", animation / 100);
    for (const char* variant : {"IdleAction", "WalkAction", "SpecialAction", "RunAction"}) {
      animator.SetInteger(variant, animation % 100);
    }
    Advance(1);
    return ragdoll;
  }

  static SceneObject& Bone(const Ragdoll& ragdoll, std::string_view name) { return *ragdoll.Object().Descendant(name); }

  static void Shoot(Ragdoll& ragdoll, std::string_view bone, Vec3 impulse) {
    // The animator is stopped first, since it would otherwise go on posing the bones that physics
    // is to move.
    ragdoll.Object().Find<Animator>()->SetEnabled(false);
    ragdoll.SetLimp(true);
    const Collider& struck = *Bone(ragdoll, bone).Find<Collider>();
    ragdoll.Push(struck, struck.Placed().pose.position, impulse);
  }

  // Degrees about the bone's y by which it is turned from rest.
  static float Bend(const SceneObject& bone) {
    const auto& joint = *bone.Find<CharacterJoint>();
    // The bone's x axis as seen from its rest pose, which follows the body it hangs on. At rest it
    // is (1, 0, 0), giving 0 degrees; (0, 0, -1) gives 90.
    const Vec3 along = Inverse(joint.connectedBody->Object().Rotation() * joint.RestRotation()) * bone.Right();
    return Degrees(std::atan2(-along.z, along.x));
  }
};

TEST_F(RagdollTest, TheHitShapesSitOnTheAnimatedBody) {
  Ragdoll& standing = MakePerson(107);
  ASSERT_EQ(standing.Colliders().size(), 13u);
  // There are fewer bodies than shapes, so some shapes share a body.
  EXPECT_EQ(standing.Object().FindAllBelow<Rigidbody>().size(), 11u);
  const auto metAt = [](Vec3 point) {
    // Comes from 200 metres in front of the person and looks back at him, so the nearest hit is
    // the foremost shape at that height.
    const auto hit = Physics().RayNearest({point + Vec3(0, 0, 200), -Vec3::Forward}, 500, LayerMask::All());
    return hit ? hit->object->name : "nothing";
  };
  EXPECT_EQ(metAt({0, 1.68f, 0}), "head");
  EXPECT_EQ(metAt({0, 1.35f, 0}), "chest");
  EXPECT_EQ(metAt({-0.1f, 0.3f, 0}), "left_lower_leg");
  EXPECT_EQ(metAt({0, 1.9f, 0}), "nothing");

  MakePerson(611, {5, 0, 0});
  EXPECT_EQ(metAt({5, 1.68f, 0}), "nothing");
  // In this clip the head is about half a metre lower, and the shapes must have gone down with it.
  EXPECT_EQ(metAt({5, 1.2f, 0}), "head");
}

TEST_F(RagdollTest, FallsWithThePushStaysWholeAndComesToRest) {
  MakeGround();
  const struct {
    int animation;
    const char* bone;
    Vec3 direction;
    float height;
  } cases[] = {{101, "chest", -Vec3::Forward, 0},       {201, "head", Vec3::Forward, 0},
               {605, "left_lower_arm", Vec3::Right, 0}, {105, "hips", -Vec3::Right, 0},
               {617, "chest", Vec3::Forward, 0},        {801, "right_lower_leg", -Vec3::Forward, 0},
               {101, "chest", Vec3::Right, 35}};
  for (const auto& [animation, bone, direction, height] : cases) {
    SCOPED_TRACE(Format("clip {0}, hit in the {1}", animation, bone));
    Ragdoll& ragdoll = MakePerson(animation, {20, height, 30});
    const Vec3 start = Bone(ragdoll, bone).Position();
    // The lower leg's offset from its parent is the length of the thigh. If it changed, the joint
    // would have come apart.
    const float thigh = Length(Bone(ragdoll, "left_lower_leg").LocalPosition());
    Shoot(ragdoll, bone, direction * 110);

    // The case that starts 35 metres up needs more time to reach the ground.
    Advance(height > 0 ? 6 : 3);
    const Vec3 landed = Bone(ragdoll, "head").Position();
    EXPECT_TRUE(AdvanceUntil([&] { return ragdoll.IsAtRest(); }, 3));
    // From here until it rests the head may move no more than three centimetres.
    EXPECT_LT(Distance(Bone(ragdoll, "head").Position(), landed), 0.03f);
    EXPECT_GT(Dot(Bone(ragdoll, bone).Position() - start, direction), 0.1f);
    EXPECT_NEAR(Length(Bone(ragdoll, "left_lower_leg").LocalPosition()), thigh, 0.01f);
    EXPECT_LT(landed.y, 0.35f);
    for (const Ref<Collider>& collider : ragdoll.Colliders()) EXPECT_GT(collider->Placed().pose.position.y, 0);
    for (const std::string side : {"left_", "right_"}) {
      // Knees and elbows bend in opposite senses: a bent knee is negative, a bent elbow positive.
      // The few degrees allow a slight give past straight.
      EXPECT_LT(Bend(Bone(ragdoll, side + "lower_leg")), 5);
      EXPECT_GT(Bend(Bone(ragdoll, side + "lower_arm")), -6);
    }
    // Clears the spot, as the next person is put there too.
    Destroy(ragdoll.Object());
  }
}

TEST_F(RagdollTest, TwoSecondsAfterAnyHitOneWhoStoodLies) {
  MakeGround();
  for (const int animation : {101, 105, 211, 616, 801}) {
    for (const char* bone : {"head", "chest", "hips", "left_lower_leg", "right_lower_arm"}) {
      // Shots from the front, the back and one side, all sloping down.
      for (const Vec3 shot : {Vec3{0, -0.5f, -1}, Vec3{0, -0.5f, 1}, Vec3{1, -0.5f, 0}}) {
        SCOPED_TRACE(Format("clip {0}, hit in the {1} along {2} {3}", animation, bone, shot.x, shot.z));
        Ragdoll& ragdoll = MakePerson(animation);
        Shoot(ragdoll, bone, Normalize(shot) * 110);
        Advance(2);
        const auto at = [&](const char* name) { return Bone(ragdoll, name).Position(); };
        EXPECT_LT(std::max(at("hips").y, at("head").y), 0.4f);
        // Low hips and a low head could also mean a heap; more than a metre from head to feet
        // means that he is stretched out.
        EXPECT_GT(Distance(at("head"), (at("left_foot") + at("right_foot")) / 2), 1);
        // Compares the way from hips to head with the way from head to eyes. Below zero, the head
        // would be folded back towards the body.
        const float upright = Dot(Normalize(at("head") - at("hips")), Normalize(at("eyes") - at("head")));
        EXPECT_GT(upright, 0) << "the head is tucked under the chest";
        Destroy(ragdoll.Object());
      }
    }
  }
}

TEST_F(RagdollTest, WhoFallsFarMovesHisLimbsUntilHeLies) {
  constexpr double kFrame = 1 / 60.0;
  MakeGround();
  Ragdoll& ragdoll = MakePerson(101, {0, 30, 0});
  Shoot(ragdoll, "chest", Vec3::Forward * 60);
  const auto limbs = [&] {
    std::vector<Vec3> places;
    for (const char* end : {"left_hand", "right_hand", "left_foot", "right_foot"}) {
      // Measured in the space of the hips, so the fall and the turning of the whole body don't
      // count as movement of the limbs.
      places.push_back(Bone(ragdoll, "hips").ToLocal(Bone(ragdoll, end).Position()));
    }
    return places;
  };
  const auto fall = [&](double seconds) {
    for (const double end = Time().GameTime() + seconds; Time().GameTime() < end; Advance(kFrame)) {
      // Has to be called anew each frame while he is in the air; near the ground it stops and
      // leaves him to land.
      if (Bone(ragdoll, "chest").Position().y > 2) ragdoll.FallFlat(kFrame);
    }
  };
  fall(0.8);
  // The looks cover the time from 0.8 to 2 seconds. A fall of 30 metres takes about 2.5, so he is
  // in the air throughout.
  for (int look = 0; look < 4; ++look) {
    const std::vector<Vec3> before = limbs();
    fall(0.3);
    float moved = 0;
    // Adds up the ways of both hands and both feet; no time passes while this runs.
    for (std::size_t i = 0; i < before.size(); ++i) moved += Distance(before[i], limbs()[i]);
    EXPECT_GT(moved, 0.3f) << "look " << look;
  }
  fall(3);
  EXPECT_LT(Bone(ragdoll, "left_lower_leg").Position().y, 0.45f);
  EXPECT_LT(std::max(Bone(ragdoll, "left_hand").Position().y, Bone(ragdoll, "right_hand").Position().y), 0.35f);
}

TEST_F(RagdollTest, KneesAndElbowsMayBendAsTheClipsBendThem) {
  const Ragdoll& sitting = MakePerson(611);
  for (const std::string side : {"left_", "right_"}) {
    for (const std::string bone : {"upper_leg", "lower_leg", "lower_arm"}) {
      const auto& joint = *Bone(sitting, side + bone).Find<CharacterJoint>();
      // A clip that bent a joint to its limit or beyond would fail here, so the limits must leave
      // room around the sitting pose.
      EXPECT_THAT(Bend(joint.Object()), testing::AllOf(testing::Gt(joint.lowLimits.y), testing::Lt(joint.highLimits.y)))
          << side << bone;
    }
  }
}

}  // namespace
