/*
 * Checks the two ways in which a victim's belonging is shown: Keepsake::Lay puts it on the ground
 * beside a body that has fallen, and Keepsake::Drop lets it fall from his hand. Both take the
 * thing from mission->keepsake, which each test sets beforehand. The tests then search the mission
 * for what has appeared, by the name "Keepsake" or by counting rigid bodies, and measure where it
 * lies.
 */
#include "game/player/cameras/Keepsake.h"

#include <gtest/gtest.h>

#include "engine/animation/Animator.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Rigidbody.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Template.h"
#include "engine/storage/ResourceCache.h"
#include "game/core/Layers.h"
#include "game/npc/Tableau.h"
#include "tests/support/PeopleStage.h"

namespace {

using enum HumanBone;

class KeepsakeTest : public PeopleStage, public testing::Test {
 public:
  // Arranging the fall and laying the thing must use the same viewpoint, or the check of what
  // hides the face would mean nothing.
  static constexpr Vec3 kLens{0, 0.9f, 2.6f};

  // Null if it has found no place.
  const SceneObject* LayBeside(const NpcController& victim) {
    const Vec3 chest = victim.animator->Bone(Chest)->Position();
    Keepsake::Lay(victim, {kLens, Quat::LookRotation(chest - kLens), 0.5f, 1.78f});
    // Gives the thing time to settle before it is looked for.
    Advance(1);
    return mission->Object().Descendant("Keepsake");
  }

  NpcController& PlaceDead() {
    NpcController& victim = Place();
    Advance(0.2);
    victim.Succumb(HitType::Npc, Spine);
    Tableau::Arrange(victim, Tableau::Seen::Falling, kLens, Tableau::HeadAt::Left, 0);
    // The body must have come to rest first, because the place beside it is chosen from where it
    // lies.
    Advance(1);
    return victim;
  }

  // Held by the fixture, since the mission is given only the address of the template's root.
  std::shared_ptr<Template> suitcase = Resources().Load<Template>("art/props/hand/prop_case.glb");
};

TEST_F(KeepsakeTest, ComesToLieOnTheGroundBesideTheDeadAndHidesNoFace) {
  mission->keepsake = &suitcase->Root();
  const NpcController& victim = PlaceDead();
  const SceneObject* const thing = LayBeside(victim);
  ASSERT_TRUE(thing);
  const Bounds box = thing->FindBelow<MeshRenderer>()->WorldBounds();
  EXPECT_NEAR(box.min.y, 0, 0.03f);
  for (const HumanBone part : {Head, Chest, Hips, LeftHand, RightHand, LeftFoot, RightFoot}) {
    const Vec3 place = victim.animator->Bone(part)->Position();
    // Clamping a joint into the box gives the box's nearest point to it, and a joint inside the
    // box gives 0. With a box from x 1 to 2, a hand at 0.9 at the same height and depth is 0.1
    // away and passes.
    EXPECT_GT(Distance(Min(Max(place, box.min), box.max), place), 0.05f);
    EXPECT_LT(Distance(box.Center(), place), 3);
  }
  const Vec3 head = victim.animator->Bone(Head)->Position();
  const Vec3 way = Normalize(head - kLens);
  const float along = Dot(box.Center() - kLens, way);
  // The thing hides no face if it lies farther off than the head, or more than 0.15 to the side of
  // the line from lens to head.
  EXPECT_TRUE(along > Distance(kLens, head) || Distance(kLens + way * along, box.Center()) > 0.15f);
}

TEST_F(KeepsakeTest, FallsFromHisHandBeforeOnesEyesUnlessOneWouldHaveSeenItThere) {
  const NpcController& victim = Place();
  Advance(0.2);
  const std::size_t limbs = mission->Object().FindAllBelow<Rigidbody>().size();
  mission->keepsake = &suitcase->Root();
  Keepsake::Drop(victim);
  // The suitcase would have been noticed in his hand all along, so nothing may fall and the count
  // stays as it was.
  EXPECT_EQ(mission->Object().FindAllBelow<Rigidbody>().size(), limbs);

  const std::shared_ptr<Template> phone = Resources().Load<Template>("art/props/hand/prop_phone.glb");
  mission->keepsake = &phone->Root();
  Keepsake::Drop(victim);
  std::vector<Rigidbody*> fallen = mission->Object().FindAllBelow<Rigidbody>();
  // Counted before the victim's own bodies are struck from the list, for the comparison at the
  // end.
  const std::size_t bodies = fallen.size();
  std::erase_if(fallen, [&](const Rigidbody* body) { return body->Object().IsBelow(victim.Object()); });
  ASSERT_EQ(fallen.size(), 1);
  const Vec3 hand = victim.animator->Bone(RightHand)->Position();
  EXPECT_LT(Distance(fallen.front()->Object().Position(), hand), 0.1f);
  Advance(2);
  // The hand's place was copied before the two seconds passed, so the fall is measured from where
  // it began.
  EXPECT_LT(fallen.front()->Object().Position().y, hand.y / 2);

  Keepsake::Drop(victim);  // he had only one
  EXPECT_EQ(mission->Object().FindAllBelow<Rigidbody>().size(), bodies);
}

TEST_F(KeepsakeTest, StaysAwayWhereThereIsNoRoom) {
  mission->keepsake = &suitcase->Root();
  const NpcController& victim = PlaceDead();
  SceneObject& heap = mission->Object().AddChild("Heap");
  heap.layer = Layer_Scene;
  // Put up only after he has fallen, so that it fills the ground around him without changing the
  // fall itself.
  heap.Add<BoxCollider>().size = {8, 4, 8};
  EXPECT_FALSE(LayBeside(victim));
}

}  // namespace
