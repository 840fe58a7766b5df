/*
 * Asks the physics world about rays, lines and spheres, and a spline about its points, with shapes
 * placed so that the answers can be worked out by hand. NamesAlong gives the names a ray meets, in
 * the order reported, and leaves the full hits in the fixture for a closer look at distance, point
 * and normal.
 */
#include <gmock/gmock.h>

#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/Spline.h"
#include "tests/physics/PhysicsFixture.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class QueryTest : public PhysicsFixture {
 protected:
  // The hits are those of the latest call, so they must be read before the next one. A ray given
  // without a direction runs along z.
  std::vector<std::string> NamesAlong(Ray ray, float length = kInfinity, LayerMask layers = LayerMask::All()) {
    Physics().RayAll(ray, length, layers, hits);
    std::vector<std::string> names;
    for (const RayHit& hit : hits) names.push_back(hit.object->name);
    return names;
  }

  std::vector<RayHit> hits;
};

TEST_F(QueryTest, ARayMeetsAllOnItsLayersNearestFirstTriggersToo) {
  Make<BoxCollider>("far", {0, 0, 30}).Object().layer = 31;
  MakeBall("trigger", {0, 0, 10}, 1).isTrigger = true;
  Make<CapsuleCollider>("middle", {0, 0, 20});
  // The ray starts inside this box, and the box isn't reported.
  Make<BoxCollider>("around the start", {0, 0, 0});
  Make<BoxCollider>("behind", {0, 0, -5});
  Make<BoxCollider>("disabled", {0, 0, 5}).SetEnabled(false);

  EXPECT_THAT(NamesAlong({}), ElementsAre("trigger", "middle", "far"));
  EXPECT_FLOAT_EQ(hits[1].distance, 19.5f);
  EXPECT_EQ(hits[2].point, Vec3(0, 0, 29.5f));
  EXPECT_EQ(hits[2].normal, -Vec3::Forward);

  // The capsule's surface is met at 19.5, so a ray of 19 ends before it.
  EXPECT_THAT(NamesAlong({}, 19), ElementsAre("trigger"));
  EXPECT_THAT(NamesAlong({}, 100, LayerMask::Of({31})), ElementsAre("far"));
  EXPECT_THAT(NamesAlong({{}, Vec3::Zero}), IsEmpty());
}

TEST_F(QueryTest, ABoneIsMetWhereItWasPutInThisVeryFrame) {
  SceneObject& hips = Objects().Create("hips");
  auto& arm = hips.AddChild("arm").Add<CapsuleCollider>();
  arm.axis = CapsuleAxis::X;
  arm.center = {0.3f, 0, 0};
  arm.radius = 0.05f;
  arm.height = 0.6f;
  hips.Add<ColliderGroup>();
  // Lets the group be taken in at its first place. No frame runs after the moves below, so the
  // rays must find the new pose by themselves.
  Frames(2);

  hips.SetPosition({40, 0, 50});
  hips.SetLocalScale({2, 2, 2});
  arm.Object().SetLocalAngles({0, 0, 90});
  // Turned upright and doubled in size, the arm reaches from 0 to 2 * 0.6 = 1.2 in y: a ray at
  // 1.15 meets it and one at 1.25 doesn't. The ray at x = 41 would meet it had the turn been
  // missed.
  EXPECT_THAT(NamesAlong({{40, 1.15f, 0}}), ElementsAre("arm"));
  EXPECT_THAT(NamesAlong({{40, 1.25f, 0}}), IsEmpty());
  EXPECT_THAT(NamesAlong({{41, 0, 0}}), IsEmpty());

  Destroy(hips);
  EXPECT_THAT(NamesAlong({{40, 1.15f, 0}}), IsEmpty());
}

TEST_F(QueryTest, TheRimOfAHeadIsSharpAtAKilometre) {
  const Vec3 head{300, 20, 950};
  MakeBall("head", head, 0.12f);
  for (float degrees = 0; degrees < 360; degrees += 15) {
    // A direction square to the line of sight, turned around it, so the rays pass a millimetre
    // inside and outside the rim of 0.12.
    const Vec3 aside = Quat::LookRotation(head) * Quat::AngleAxis(degrees, Vec3::Forward) * Vec3::Right;
    EXPECT_TRUE(Physics().RayNearest({{}, head + aside * 0.119f}, 5000, LayerMask::All())) << degrees;
    EXPECT_FALSE(Physics().RayNearest({{}, head + aside * 0.121f}, 5000, LayerMask::All())) << degrees;
  }
}

TEST_F(QueryTest, AMeshIsMetFromBothSidesAndFollowsItsObject) {
  SceneObject& ground = MakeGround().Object();
  EXPECT_EQ(Physics().Between({3, 9, 3}, {3, -9, 3}, LayerMask::All())->normal, Vec3::Up);
  EXPECT_EQ(Physics().Between({3, -9, 3}, {3, 9, 3}, LayerMask::All())->normal, -Vec3::Up);
  EXPECT_FALSE(Physics().Between({3, 9, 3}, {3, 0.1f, 3}, LayerMask::All()));

  ground.SetLocalScale({0.1f, 2, 0.1f});
  ASSERT_THAT(NamesAlong({{9, 20, 0}, -Vec3::Up}), ElementsAre("ground"));
  // The surface is now at -5 + 5 * 2 = 5, and its edge at 100 * 0.1 = 10, between the two rays.
  EXPECT_NEAR(hits[0].point.y, 5, 1e-3f);
  EXPECT_THAT(NamesAlong({{11, 20, 0}, -Vec3::Up}), IsEmpty());
}

TEST_F(QueryTest, ASphereTouchesShapesNotTheirBounds) {
  MakeGround();
  Make<BoxCollider>("box", {0, 10, 0});
  const struct {
    Vec3 center;
    bool touches;
  } cases[] = {{{7, 0.49f, 3}, true},      {{7, 0.51f, 3}, false},    {{7, 0, 7}, true}, {{0.99f, 10, 0}, true},
               {{0.85f, 10.85f, 0}, true}, {{0.9f, 10.9f, 0}, false}, {{0, 10, 0}, true}};
  for (const auto& [center, touches] : cases) {
    EXPECT_EQ(Physics().SphereTouchesAny(center, 0.5f, LayerMask::All()), touches) << ToText(center);
  }
  std::vector<Ref<Collider>> touched;
  Physics().SphereAll({0, 5, 0}, 5.5f, LayerMask::All(), touched);
  // The ground is 5 away and the box's underside 4.5, both within 5.5.
  EXPECT_EQ(touched.size(), 2u);
}

TEST_F(QueryTest, ASplineKeepsAnEvenPaceAndFindsItsNearestPoint) {
  auto& spline = Make<Spline>("path", {100, 0, 0});
  spline.points = {{0, 0, 0}, {0, 0, 3}, {4, 0, 12}, {20, 2, 14}};
  EXPECT_EQ(spline.PositionAt(0), Vec3(100, 0, 0));
  // A parameter beyond 1 gives the end of the path, here moved by the object's 100 along x.
  EXPECT_LT(Distance(spline.PositionAt(7), {120, 2, 14}), 1e-3f);
  EXPECT_LT(Distance(spline.PositionAt(spline.NearestParameter({104, 0, 12})), {104, 0, 12}), 1e-3f);
  EXPECT_EQ(spline.NearestParameter({130, 2, 14}), 1);
  EXPECT_LT(Angle(spline.OrientationAt(0) * Vec3::Forward, Vec3::Forward), 1);
  for (float at = 0; at < 0.98f; at += 0.02f) {
    // Steps of 0.02 cut the path into 50 equal lengths although the points are spaced unevenly.
    EXPECT_NEAR(Distance(spline.PositionAt(at), spline.PositionAt(at + 0.02f)), spline.PathLength() / 50, 0.01f);
  }
  // Going back and forth, 1.25 is a quarter past the end and so 0.75; repeating, -0.25 wraps to
  // the same value.
  EXPECT_FLOAT_EQ(WrapParameter(1.25f, SplineWrap::PingPong), 0.75f);
  EXPECT_FLOAT_EQ(WrapParameter(-0.25f, SplineWrap::Repeat), 0.75f);
}

}  // namespace
