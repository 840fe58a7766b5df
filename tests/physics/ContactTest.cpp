/*
 * Checks which contacts are reported for bodies that jump, fall or are moved by hand, and how
 * forces become motion. Witness turns the contacts it is told of into lines of text in a list that
 * the fixture holds, and Driver moves its object once a step. A test sets objects going, lets time
 * pass and compares the list.
 */
#include <gmock/gmock.h>

#include "engine/physics/Rigidbody.h"
#include "tests/physics/PhysicsFixture.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct Witness : Component {
  void OnTriggerContact(Collider& other) override { Note("trigger " + other.Object().name); }
  void OnSolidContact(Collider& other) override { Note("solid " + other.Object().name); }

  void Note(const std::string& contact) {
    seen->push_back(Object().name + ": " + contact);
    // The line is written before the object goes, so the contact that destroys it is still on
    // record.
    if (isFragile) Destroy(Object());
  }

  // Not owned. Note writes through it without asking, so it must be set before the first contact;
  // Watch does that.
  std::vector<std::string>* seen = nullptr;
  bool isFragile = false;
};

struct Driver : Component {
  void OnStep() override { Object().Move(way, Space::World); }

  // Distance per step, not per second.
  Vec3 way;
};

class ContactTest : public PhysicsFixture {
 protected:
  Witness& Watch(SceneObject& object) {
    auto& witness = object.Add<Witness>();
    witness.seen = &seen;
    return witness;
  }

  // A small ball that jumps 1.8 metres a step along z.
  static SceneObject& Launch(const std::string& name, Vec3 from = {}) {
    SceneObject& object = MakeBall(name, from, 0.05f).Object();
    object.Add<Rigidbody>().isKinematic = true;
    object.Add<Driver>().way = {0, 0, 1.8f};
    return object;
  }

  static BoxCollider& MakeGate(float z) {
    // Only a hundredth of a metre thick, so a ball that jumps 1.8 metres will as a rule lie before
    // it at one step and behind it at the next.
    auto& gate = Make<BoxCollider>("gate", {0, 0, z});
    gate.size = {2, 2, 0.01f};
    gate.isTrigger = true;
    return gate;
  }

  std::vector<std::string> seen;
};

TEST_F(ContactTest, AJumpPastAThinTriggerIsReportedOnceAndAJumpBesideItNever) {
  Watch(MakeGate(10).Object());
  Watch(Launch("missile"));
  // Starts five metres further back and so arrives after the missile, which fixes the order of the
  // list. The gate is told of it although it has no Witness.
  Launch("unwatched", {0.5f, 0, -5});
  // The gate ends at x = 1 and this ball begins at 1.1 - 0.05 = 1.05.
  Watch(Launch("beside", {1.1f, 0, 0}));
  Advance(0.5);
  EXPECT_THAT(seen, ElementsAre("gate: trigger missile", "missile: trigger gate", "gate: trigger unwatched"));
}

TEST_F(ContactTest, AJumpThroughTheGroundIsReportedToTheObjectThatHoldsTheBody) {
  MakeGround();
  SceneObject& person = Make<Rigidbody>("person", {3, 10, 1}).Object();
  person.Find<Rigidbody>()->isKinematic = true;
  // After 14 steps the foot is 0.2 above the ground, after 15 it is 0.5 below. With a radius of
  // 0.05 it touches at neither place, so the path between them has to count.
  person.Add<Driver>().way = {0, -0.7f, 0};
  auto& foot = person.AddChild("foot").Add<SphereCollider>();
  foot.radius = 0.05f;
  foot.isTrigger = true;
  Watch(person);
  Advance(1);
  EXPECT_THAT(seen, ElementsAre("person: trigger ground"));
}

TEST_F(ContactTest, NothingIsReportedWithoutABodyAcrossLayersOrForBeingPlacedAnew) {
  Watch(MakeGate(10).Object());
  Destroy(*Launch("bodiless").Find<Rigidbody>());
  Launch("other layer").layer = 3;
  // One step takes it from z = 5 to 55, across the gate, but a jump this long counts as being
  // placed anew.
  Launch("placed anew", {0, 0, -45}).Find<Driver>()->way = {0, 0, 50};
  Physics().touchingLayers = {};
  // Leaves layer 0 touching itself alone, which shuts out the ball on layer 3.
  Physics().touchingLayers.Allow(0, 0);
  Advance(0.5);
  EXPECT_THAT(seen, IsEmpty());
}

TEST_F(ContactTest, AMemberOfAGroupThatSeeksNothingIsStillToldAndTheDestroyedReportNoMore) {
  for (const float z : {10.0f, 10.2f}) {
    BoxCollider& gate = MakeGate(z);
    gate.seeksContacts = false;
    gate.Object().Add<ColliderGroup>().radius = 2;
    Watch(gate.Object());
  }
  Launch("unwatched");
  // The step from z = 9 to 10.8 crosses both gates, but the missile is destroyed at the first, so
  // the second reports nothing. The first gate is still told of it.
  Watch(Launch("missile", {0, 0, -9})).isFragile = true;
  Advance(0.5);
  EXPECT_THAT(seen, ElementsAre("missile: trigger gate", "gate: trigger missile"));
}

TEST_F(ContactTest, ACrateFallsFromARoofLandsOnceSleepsAndFallsAgainWhenTheGroundGoes) {
  SceneObject& ground = MakeGround().Object();
  auto& box = Make<BoxCollider>("crate", {5, 40, 1});
  box.size = {0.2f, 0.2f, 0.2f};
  auto& crate = box.Object().Add<Rigidbody>();
  Watch(crate.Object());

  ASSERT_TRUE(AdvanceUntil([&] { return crate.IsSleeping(); }));
  // The crate is 0.2 high, so its centre rests at 0.1.
  EXPECT_NEAR(crate.Object().Position().y, 0.1f, 0.01f);
  ASSERT_THAT(seen, testing::Contains("crate: solid ground"));
  seen.clear();
  Advance(1);
  EXPECT_THAT(seen, IsEmpty());

  Destroy(ground);
  Advance(1);
  // A free fall of one second is nearly five metres, so the sleeping crate must have woken as soon
  // as the ground went.
  EXPECT_LT(crate.Object().Position().y, -4);
}

TEST_F(ContactTest, ForcesAndHandMovesAgreeWithTheTransformAndFramesAreSmooth) {
  auto& body = Make<Rigidbody>("body", {});
  body.mass = 2;
  body.useGravity = false;
  body.movesAlong = {1, 0, 1};
  body.AddForce({4, 4, 0}, ForceMode::Impulse);
  body.AddExplosionForce(200, {-5, 0, 0}, 10);
  Advance(0.5);
  // The impulse gives 4 / 2 = 2 along x, and its y part is dropped by movesAlong. The explosion,
  // at half its radius, adds the remaining 1.
  EXPECT_LT(Distance(body.velocity, {3, 0, 0}), 1e-3f);

  body.MovePosition({0, 0, 7});
  Frames(3);
  for (int frame = 0; frame < 12; ++frame) {
    const Vec3 before = body.Object().Position();
    Frames();
    // Frames and physics steps need not coincide, yet each frame must show an even share of the
    // motion.
    EXPECT_NEAR(body.Object().Position().x - before.x, 3 * kFrameSeconds, 1e-3f);
  }
  EXPECT_NEAR(body.Object().Position().z, 7, 1e-4f);

  body.isKinematic = true;
  const Vec3 stopped = body.Object().Position();
  Advance(0.5);
  EXPECT_EQ(body.Object().Position(), stopped);
}

TEST_F(ContactTest, ACarThatIsMovedByHandPushesASleepingCrate) {
  MakeGround();
  auto& crate = Make<BoxCollider>("crate", {0, 0.5f, 3}).Object().Add<Rigidbody>();
  SceneObject& car = Make<BoxCollider>("car", {0, 0.6f, 0}).Object();
  ASSERT_TRUE(AdvanceUntil([&] { return crate.IsSleeping(); }));
  car.Add<Driver>().way = {0, 0, 0.1f};
  Advance(1);
  // Two boxes of size 1 that just touch are 1 apart; 0.8 allows for some overlap while pushing.
  EXPECT_GT(crate.Object().Position().z, car.Position().z + 0.8f);
}

}  // namespace
