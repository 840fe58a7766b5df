/*
 * Checks how the dead come to lie, with poses picked to suit the ground, a wall or a rail beside
 * them. Tableau either arranges a victim at once or lets a limp one sink, LaidBody tries single
 * poses, and RestingLimbs and RestingHead correct hands, feet and head afterwards. The scenes are
 * built from boxes on Layer_Scene, and the results are read from bone positions once the stage has
 * advanced. Many tests need the victim at the moment of death, while he is still up, so the order
 * of placing, dying and arranging matters.
 */
#include "game/npc/Tableau.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/MeshRenderer.h"
#include "game/core/Layers.h"
#include "game/npc/LaidBody.h"
#include "game/npc/RestingHead.h"
#include "game/npc/RestingLimbs.h"
#include "tests/support/PeopleStage.h"

namespace {

using enum HumanBone;

class TableauTest : public PeopleStage, public testing::Test {
 public:
  // The position is the centre of the box, so a wall 3 high stands on the ground when it is put at
  // y = 1.5.
  void PutWall(Vec3 position, Vec3 size) {
    SceneObject& wall = mission->Object().AddChild("Wall");
    wall.layer = Layer_Scene;
    wall.SetPosition(position);
    wall.Add<BoxCollider>().size = size;
    wall.Add<MeshRenderer>();
  }

  // Returns at the moment of death, before any further time has passed, so the caller gets a body
  // that is limp but still up and decides how long it may fall.
  NpcController& PlaceDying(Vec3 position = Vec3::Zero) {
    NpcController& victim = Place(position);
    Advance(0.2);
    victim.Succumb(HitType::Npc, Spine);
    return victim;
  }

  static Vec3 At(const NpcController& person, HumanBone bone) { return person.animator->Bone(bone)->Position(); }
};

TEST_F(TableauTest, InTheOpenEachMissionHasItsOwnWayToLieOnTheGround) {
  std::set<std::pair<int, int>> ways;
  for (int taste = 0; taste < 12; ++taste) {
    SCOPED_TRACE(taste);
    NpcController& victim = PlaceDying();
    ASSERT_TRUE(Tableau::Arrange(victim, Tableau::Seen::Falling, {0, 1, 4}, Tableau::HeadAt::Left, taste));
    Advance(1);
    for (const HumanBone bone : {Head, Chest, Hips, LeftLowerArm, RightLowerArm, LeftHand, RightHand, LeftLowerLeg,
                                 RightLowerLeg, LeftFoot, RightFoot}) {
      EXPECT_GT(At(victim, bone).y, 0.02f);
      EXPECT_LT(At(victim, bone).y, 0.6f);
    }
    // Sums up a pose as two lengths, hand to hand and foot to head, in steps of 0.2: a span of
    // 0.93 gives 4.65 and counts as 5. Twelve tastes must yield at least ten different pairs, so
    // two may coincide with others.
    ways.emplace(RoundToInt(Distance(At(victim, LeftHand), At(victim, RightHand)) * 5),
                 RoundToInt(Distance(At(victim, LeftFoot), At(victim, Head)) * 5));
    // Taken away because the next victim is placed on the same spot.
    victim.Object().SetActive(false);
  }
  EXPECT_GE(ways.size(), 10u);
}

TEST_F(TableauTest, AcrossABankNoLimbEndsInTheGround) {
  const Vec3 place{0, 8, 0};
  const Quat slope = Quat::Euler(0, 0, 32);
  const Vec3 normal = slope * Vec3::Up;
  SceneObject& bank = mission->Object().AddChild("Bank");
  bank.layer = Layer_Scene;
  // The box is 1 thick, so setting its centre half a unit below the place, along the normal,
  // brings its surface exactly through it. The height of a bone above the bank is then its offset
  // from the place projected on the normal.
  bank.SetPose(place - normal / 2, slope);
  bank.Add<BoxCollider>().size = {20, 1, 20};
  NpcController& victim = PlaceDying(place);
  LaidBody body(victim);
  for (const Repose& repose : Repose::All()) {
    // The other poses need something to lean on or hang over, which this scene does not have.
    if (repose.held != Held::ByGround) continue;
    // The index of the pose, worked out from its address. This relies on All() giving out the same
    // array on every call.
    SCOPED_TRACE(&repose - Repose::All().data());
    body.Lay(repose, place, Vec3::Forward, 0);
    for (const HumanBone bone :
         {Head, Chest, Hips, LeftLowerArm, RightLowerArm, LeftHand, RightHand, LeftLowerLeg, RightLowerLeg}) {
      EXPECT_GT(Dot(At(victim, bone) - place, normal), 0) << static_cast<int>(bone);
    }
  }
}

TEST_F(TableauTest, ByAnEdgeNobodyLiesWithHisHeadInTheAir) {
  constexpr float kLength = 6;
  const Vec3 place{0, 8, 0};
  SceneObject& pier = mission->Object().AddChild("Pier");
  pier.layer = Layer_Scene;
  pier.Add<BoxCollider>().size = {kLength, 1, kLength};
  // Puts the pier's end at x and its top at the height of the place. With x = 3 the pier is
  // centred and reaches 3 to either side.
  const auto endPierAt = [&](float x) { pier.SetPosition({x - kLength / 2, place.y - 0.5f, 0}); };
  endPierAt(kLength / 2);
  NpcController& victim = PlaceDying(place);
  LaidBody body(victim);
  for (const Repose& repose : Repose::All()) {
    if (repose.held != Held::ByGround) continue;
    SCOPED_TRACE(&repose - Repose::All().data());
    endPierAt(kLength / 2);
    body.Lay(repose, place, Vec3::Right, 0);
    EXPECT_TRUE(body.Fits());
    // The edge is now 0.05 past the head bone, so the bone still has ground below it, but too
    // little for the head. The body is not laid again: Fits must look at the ground afresh and
    // refuse the pose it has just accepted.
    endPierAt(At(victim, Head).x + 0.05f);
    EXPECT_FALSE(body.Fits());
  }
}

TEST_F(TableauTest, NoHandOrFootIsSwallowedByWhatItLiesOn) {
  constexpr float kTop = 0.09f;
  // Covers both ways of coming to lie, by a clip played on the animator and by an arranged pose,
  // since the limbs must be corrected in either case.
  for (const bool isByClip : {false, true}) {
    for (const HumanBone end : {LeftHand, RightHand, LeftFoot, RightFoot}) {
      SCOPED_TRACE(testing::Message() << isByClip << " " << static_cast<int>(end));
      NpcController& victim = isByClip ? Place() : PlaceDying();
      if (isByClip) {
        Advance(0.2);
        victim.ChangeAnim("502");
        Advance(4);
      } else {
        ASSERT_TRUE(Tableau::Arrange(victim, Tableau::Seen::Falling, {0, 1, 4}, Tableau::HeadAt::Left, 0));
        Advance(1);
      }
      // A point 0.1 further out than the bone itself. The bone alone could clear the slab while
      // the rest of the hand or foot is still inside it.
      const auto tip = [&] { return At(victim, end) - victim.animator->Bone(end)->Right() * 0.1f; };
      SceneObject& slab = mission->Object().AddChild("Slab");
      slab.layer = Layer_Scene;
      // The slab is put where the limb already lies, so RestingLimbs starts with the limb sunk in
      // and has to lift it out, though by less than 0.3 above the top.
      slab.SetPosition({tip().x, kTop / 2, tip().z});
      slab.Add<BoxCollider>().size = {0.6f, kTop, 0.6f};
      victim.Object().Add<RestingLimbs>();
      Advance(0.2);
      EXPECT_GT(At(victim, end).y, kTop);
      EXPECT_GT(tip().y, kTop);
      EXPECT_LT(tip().y, kTop + 0.3f);
      slab.SetActive(false);
      victim.Object().SetActive(false);
    }
  }
}

TEST_F(TableauTest, WhoIsDownNeverRisesAgain) {
  // Compares the hips with the lowest point they have reached so far, not with where they began.
  // Hips that go from 0.9 to 0.2 and back to 0.24 rise by 0.04 and pass; going back to 0.26 would
  // fail.
  const auto expectNoRise = [this](const NpcController& victim, double seconds) {
    float lowest = At(victim, Hips).y;
    float rise = 0;
    for (const double end = Time().GameTime() + seconds; Time().GameTime() < end; Advance(1 / 60.0)) {
      lowest = std::min(lowest, At(victim, Hips).y);
      rise = std::max(rise, At(victim, Hips).y - lowest);
    }
    EXPECT_LT(rise, 0.05f);
  };
  int sunk = 0;
  for (const double seconds : {0.5, 0.7, 0.9, 1.2}) {
    for (const float side : {-4.0f, 4.0f}) {
      SCOPED_TRACE(testing::Message() << "limp for " << seconds << " s, seen from " << side);
      NpcController& victim = PlaceDying();
      Advance(seconds);
      // LetSink may refuse a body that is already down, so a refusal is no failure in itself. More
      // than three of the eight tries must be accepted, though, or the loop would hardly test it.
      if (Tableau::LetSink(victim, {side, 1, 0})) ++sunk;
      expectNoRise(victim, 1);
      victim.Object().SetActive(false);
    }
  }
  EXPECT_GT(sunk, 3);
  for (const char* const clip : {"502", "545", "548", "578"}) {
    SCOPED_TRACE(clip);
    NpcController& victim = Place();
    Advance(0.2);
    victim.ChangeAnim(clip);
    Advance(4);
    // He has been laid down by the clip alone, and going limp takes him out of its hold. That
    // change must not lift the hips either.
    victim.GoLimp(*victim.BoneNode(Spine), Vec3::Zero, 0);
    expectNoRise(victim, 1);
    victim.Object().SetActive(false);
  }
}

TEST_F(TableauTest, WhoFallsNextToAWallSinksDownAgainstIt) {
  PutWall({0, 1.5f, -0.9f}, {6, 3, 0.2f});
  NpcController& victim = PlaceDying();
  ASSERT_TRUE(Tableau::Arrange(victim, Tableau::Seen::Falling, {0, 1, 4}, Tableau::HeadAt::Left, 0));
  Advance(1);
  EXPECT_GT(At(victim, Head).y, 0.4f);
  EXPECT_LT(At(victim, Hips).y, 0.2f);
  // The wall is 0.2 thick around z = -0.9, so its near face is at -0.8. The head must stay in
  // front of that but close to it, and with the hips low and the head above 0.4 he is sitting
  // against the wall.
  EXPECT_GT(At(victim, Head).z, -0.8f);
  EXPECT_LT(At(victim, Head).z, -0.4f);
}

TEST_F(TableauTest, WhoFallsNextToARailHangsOverIt) {
  PutWall({0, 0.5f, -0.9f}, {6, 1, 0.06f});
  NpcController& victim = PlaceDying();
  ASSERT_TRUE(Tableau::Arrange(victim, Tableau::Seen::Falling, {0, 1, 4}, Tableau::HeadAt::Left, 0));
  Advance(1);
  // The rail's top is at 1 and its faces are at -0.87 and -0.93. Hips near the top on this side,
  // the head past the far face and a foot low down mean that he is folded over it.
  EXPECT_GT(At(victim, Hips).y, 0.9f);
  EXPECT_GT(At(victim, Hips).z, -0.87f);
  EXPECT_LT(At(victim, Head).z, -0.93f);
  EXPECT_LT(At(victim, LeftFoot).y, 0.4f);
}

TEST_F(TableauTest, WhoIsLimpButStillUpSinksUntilHeLiesAtFullLength) {
  NpcController& victim = PlaceDying();
  const float height = At(victim, Head).y;
  ASSERT_TRUE(Tableau::LetSink(victim, {0, 1, 4}));
  // The call only starts the sinking; the head has not moved until time passes.
  EXPECT_FLOAT_EQ(At(victim, Head).y, height);
  Advance(1);
  for (const HumanBone bone : {Head, Chest, Hips, LeftFoot, RightFoot}) {
    EXPECT_GT(At(victim, bone).y, 0.02f);
    EXPECT_LT(At(victim, bone).y, 0.4f);
  }
  // He lies at full length by now, so there is nothing left to sink and a second call must say so.
  EXPECT_FALSE(Tableau::LetSink(victim, {0, 1, 4}));
}

TEST_F(TableauTest, AtTheCutHisHeadIsTurnedAlreadyThoughAClipHasLaidHimDown) {
  NpcController& victim = Place();
  Advance(0.2);
  victim.ChangeAnim("502");
  Advance(4);
  const float away = PointsTo(victim, Head, Vec3::Forward).x > 0 ? -3 : 3;  // from where he looks
  const Vec3 eye = At(victim, Head) + Vec3{away, 0.5f, 0};
  const auto turned = [&] { return Dot(PointsTo(victim, Head, Vec3::Forward), Normalize(eye - At(victim, Head))); };
  // Confirms that he starts out turned away: a cosine below 0.6 is more than 53 degrees off. The
  // 0.8 asked for afterwards is within about 37.
  ASSERT_LT(turned(), 0.6f);
  bool isCut = false;
  // Turning him from a callback and checking as soon as it has run leaves no time for a gradual
  // turn. The check half a second later shows that the clip does not take the head back.
  victim.After(Wait::Frames(1), [&] {
    RestingHead::Turn(victim, eye);
    isCut = true;
  });
  ASSERT_TRUE(AdvanceUntil([&] { return isCut; }, 1));
  EXPECT_GT(turned(), 0.8f);
  Advance(0.5);
  EXPECT_GT(turned(), 0.8f);
}

TEST_F(TableauTest, InATightSpotHeStaysAsHeFell) {
  // The four walls are 0.2 thick and centred 0.5 away, which leaves a shaft 0.8 across, too narrow
  // for him to lie in.
  for (const Vec3 side : {Vec3::Forward, -Vec3::Forward, Vec3::Right, -Vec3::Right}) {
    PutWall(side * 0.5f + Vec3::Up, {side.x == 0 ? 1.2f : 0.2f, 2, side.z == 0 ? 1.2f : 0.2f});
  }
  NpcController& victim = PlaceDying();
  const Vec3 hand = At(victim, LeftHand);
  EXPECT_FALSE(Tableau::LetSink(victim, {0, 1, 4}));
  EXPECT_FALSE(Tableau::Arrange(victim, Tableau::Seen::Falling, {0, 1, 4}, Tableau::HeadAt::Left, 0));
  // Refusing is not enough: both calls must also leave the body as it was, so the hand is compared
  // with its place before them.
  EXPECT_LT(Distance(At(victim, LeftHand), hand), 0.001f);
}

}  // namespace
