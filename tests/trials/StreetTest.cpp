/*
 * Shoots at people and glass in a loaded street scene and checks what the shots leave behind.
 * gtest builds a new fixture for each test, so each starts from a freshly loaded street that has
 * already run for half a second. Scene objects are found by name, so renaming one in the scene
 * breaks the tests that ask for it.
 */
#include <gmock/gmock.h>

#include "engine/district/District.h"
#include "engine/input/InputState.h"
#include "engine/physics/Ragdoll.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/World.h"
#include "game/core/Layers.h"
#include "tests/support/AllocationCounter.h"
#include "tests/support/GameTest.h"
#include "trials/StreetPerson.h"
#include "trials/StreetRifle.h"

namespace {

class StreetTest : public testing::Test, public GameTest {
 protected:
  StreetTest() {
    Load("street");
    Advance(0.5);
  }

  static SceneObject& Named(std::string_view name) { return *Objects().FindObject(name); }

  static void ShootAt(Vec3 point) {
    SceneObject& sniper = Named("Sniper");
    sniper.Find<StreetRifle>()->Fire({sniper.Position(), Normalize(point - sniper.Position())});
  }
};

TEST_F(StreetTest, WhoeverIsHitFallsAwayFromTheShotAndNobodyElse) {
  SceneObject& chest = *Named("Tourist").Descendant("chest");
  const Vec3 before = chest.Position();
  ShootAt(before);
  ASSERT_TRUE(AdvanceUntil([] { return Named("Tourist").Find<Ragdoll>()->IsAtRest(); }));

  EXPECT_THAT(chest.Position().y, testing::FloatNear(0.35f, 0.2f));
  // Projects the chest's shift onto the flattened direction of the shot: a fall sideways gives
  // about 0, one towards the rifle a negative number.
  EXPECT_GT(Dot(chest.Position() - before, Normalize(Flat(before - Named("Sniper").Position()))), 0.3f);
  EXPECT_EQ(std::ranges::count_if(Objects().FindAll<Ragdoll>(), &Ragdoll::IsLimp), 1);
}

TEST_F(StreetTest, EverybodyComesToRestAboveTheGroundAmongBenchesKerbsAndEachOther) {
  const std::vector<Ragdoll*> people = Named("People").FindAllBelow<Ragdoll>();
  ASSERT_EQ(people.size(), 30u);
  for (size_t i = 0; i < people.size(); ++i) {
    // The index wraps, so neighbours are struck on different parts: with 10 colliders, person 12
    // would get number 2.
    const Ref<Collider> struck = people[i]->Colliders()[i % people[i]->Colliders().size()];
    const Vec3 point = struck->Placed().pose.position;
    const Vec3 impulse = Normalize(point - Named("Sniper").Position()) * Named("Sniper").Find<StreetRifle>()->impulse;
    people[i]->Object().Find<StreetPerson>()->Fall({struck, &struck->Object(), point, Vec3::Up, 0}, impulse);
  }
  Advance(4.5);
  for (const Ragdoll* person : people) {
    SCOPED_TRACE(person->Object().name);
    EXPECT_TRUE(person->IsAtRest());
    for (const Ref<Collider>& collider : person->Colliders()) {
      // A body that sank through the street has no scene collider within 2 units below it, so its
      // ray finds nothing.
      EXPECT_TRUE(Physics().RayNearest({collider->Placed().pose.position, -Vec3::Up}, 2, LayerMask::Of({Layer_Scene})));
    }
  }
}

TEST_F(StreetTest, AShotBreaksAPaneUpToItsFrameAndMarksWhatIsBehindIt) {
  const Vec3 place = Named("Pane").Position();
  ShootAt(place);
  const Bounds pane = Named("Broken pane").Find<MeshRenderer>()->WorldBounds();
  // Clamps the aimed point to the box and measures what is left: for x from 0 to 2, an x of 3
  // becomes 2, at distance 1.
  EXPECT_LT(Distance(Max(pane.min, Min(place, pane.max)), place), 0.1f);
  EXPECT_THAT(pane.Size().y, testing::AllOf(testing::Gt(0.5f), testing::Lt(3.9f)));
  EXPECT_EQ(Named("BulletHoles").Find<DecalRenderer>()->MarkCount(), 1);
}

TEST_F(StreetTest, AQuietFrameAllocatesNothing) {
  Input().KeyDown(Key::Digit3);
  Advance(1);
  EXPECT_EQ(District::Instance->Scene(), "CJ_01_Night");

  // Counting starts a second after the key press, which keeps the scene change out of the zero.
  const AllocationCounter allocations;
  Advance(1);
  EXPECT_EQ(allocations.Count(), 0);
}

}  // namespace
