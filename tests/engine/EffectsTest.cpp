/*
 * Runs particle systems, lights, trails and decals in a test engine and judges them by their live
 * particles, by whether they still play and by where their triangles lie. Effects come from
 * MakeSystem() or a cloned template, Advance() or Simulate() moves them on, and Drawn() returns
 * the box around what they build for a fixed view. Expected sizes follow from speed, time, size
 * and scale, so a changed default in ParticleStream can shift them.
 */
#include "engine/base/Clock.h"
#include "engine/effects/DecalRenderer.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/effects/TrailRenderer.h"
#include "engine/render/Light.h"
#include "engine/render/ViewPoint.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "tests/support/AllocationCounter.h"
#include "tests/support/TestEngine.h"

namespace {

class EffectsTest : public testing::Test, public TestEngine {
 protected:
  static ParticleSystem& MakeSystem(const ParticleStream& stream) {
    ParticleSystem& system = Objects().Create("Effect").Add<ParticleSystem>();
    system.stream = stream;
    // The component was added with a default stream, so it has to begin again with this one.
    system.Restart();
    return system;
  }

  // Around the triangles that a camera would get.
  static Bounds Drawn(TriangleRenderer& renderer) {
    TriangleList triangles;
    renderer.Build({.position = {0, 0, -10}, .orthographic = true, .width = 1280, .height = 720}, triangles);
    Bounds bounds;
    for (const TriangleVertex& vertex : triangles.Vertices()) {
      bounds.Include(vertex.position);
      // So each use of Drawn() also checks that the renderer's own bounds are not too small.
      EXPECT_TRUE(renderer.WorldBounds().Contains(vertex.position));
    }
    return bounds;
  }
};

TEST_F(EffectsTest, AnExplosionFlashesAtOnceWaitsWithTheTimeEndsAndPlaysAgain) {
  SceneObject& blast = *CloneTemplate("particles/Scene/blast_drum");
  const std::vector<ParticleSystem*> systems = blast.FindAllBelow<ParticleSystem>();
  const Light& light = *blast.FindBelow<Light>();
  SetPace(0);
  // No game time passes at pace 0, yet the flash must already show its particle, and the light
  // must not burn down meanwhile.
  Advance(5);
  EXPECT_EQ(blast.Descendant("flash")->Find<ParticleSystem>()->ParticleCount(), 1);
  EXPECT_TRUE(light.IsRunning());

  SetPace(1);
  Advance(16);
  EXPECT_TRUE(std::ranges::none_of(systems, &ParticleSystem::IsPlaying));
  EXPECT_FALSE(light.IsRunning());
  blast.Child(0)->Find<ParticleSystem>()->Play();
  EXPECT_TRUE(std::ranges::all_of(systems, &ParticleSystem::IsPlaying));
  blast.SetActive(false);
  EXPECT_TRUE(std::ranges::none_of(systems, &ParticleSystem::IsPlaying));
}

TEST_F(EffectsTest, StreamsEmitAsAuthoredWhetherSteppedOrSimulated) {
  struct Case {
    ParticleStream stream;
    bool loop;
    int aliveAfterTwoSeconds;
  };
  // The counts fit a life of one second where none is given. Second case: 3 at once at 1.5 s, then
  // 0.5 s at 10 per second, makes 8. Third: emission ends at 1.5 s, and the 5 born after 1.0 s
  // still live at 2 s.
  const Case cases[] = {{{.rate = 10}, false, 10},
                        {{.start = 1.5f, .burst = 3, .rate = 10}, false, 8},
                        {{.rate = 10, .emit = 1.5f}, false, 5},
                        {{.burst = 4, .life = {0.7f, 0.7f}}, false, 0},
                        {{.burst = 4, .life = {0.7f, 0.7f}}, true, 4},
                        {{.burst = 1, .life = {}}, true, 1}};
  for (const Case& each : cases) {
    ParticleSystem& stepped = MakeSystem({});
    stepped.loop = each.loop;
    stepped.stream = each.stream;
    stepped.Restart();
    // Cloned before time moves, so both start alike, and counted before Advance() could carry it
    // further.
    ParticleSystem& simulated = Clone(stepped);
    simulated.Simulate(2);
    EXPECT_EQ(simulated.ParticleCount(), each.aliveAfterTwoSeconds) << &each - cases;
    Advance(2);
    EXPECT_EQ(stepped.ParticleCount(), each.aliveAfterTwoSeconds) << &each - cases;
  }
}

TEST_F(EffectsTest, ParticlesGrowWithTheirObjectAndFollowItOrStayBehind) {
  ParticleSystem& marker = MakeSystem({.burst = 1, .life = {}});
  ParticleSystem& smoke = MakeSystem({.burst = 1, .life = {}, .follows = false});
  for (ParticleSystem* system : {&marker, &smoke}) {
    // The particle is already out, so its size must follow the object's scale when drawn: nothing
    // at 0, 3 wide at 3. Depth is 0 because it faces a camera that looks along z.
    system->Object().SetLocalScale(Vec3::Zero);
    EXPECT_TRUE(Drawn(*system).IsEmpty());
    system->Object().SetLocalScale(Vec3::One * 3);
    system->Object().SetPosition({5, 0, 0});
    EXPECT_EQ(Drawn(*system).Size(), Vec3(3, 3, 0));
  }
  EXPECT_EQ(Drawn(marker).Center(), Vec3(5, 0, 0));
  EXPECT_EQ(Drawn(smoke).Center(), Vec3::Zero);
}

TEST_F(EffectsTest, FireRisesHoweverTheBodyTurnsOnWhichItBurns) {
  SceneObject& body = Objects().Create("Body");
  SceneObject& fire = *CloneTemplate("particles/Scene/fire_wreck", &body);
  Advance(3);
  // A quarter turn about z lays the body's upward axis flat; flames that turned with it would
  // stretch sideways.
  body.SetPose({5, 0, 0}, Quat::Euler({0, 0, 90}));
  Advance(0.1);
  const Bounds flames = Drawn(*fire.FindBelow<ParticleSystem>());
  EXPECT_GT(flames.max.y, 2);
  EXPECT_LT(flames.min.x, 5);
  EXPECT_GT(flames.max.x, 5);
  const Light& glow = *fire.FindBelow<Light>();
  EXPECT_GT(glow.Object().Position().y, 2);
}

TEST_F(EffectsTest, AFlameStandsOnItsParticleHoweverItWasBorn) {
  const ParticleStream flame{.burst = 1,
                             .life = {},
                             .speed = {0.01f, 0.01f},
                             .size = Vec3::One * 2,
                             .facing = ParticleFacing::Standing,
                             .stretch = 3};
  for (int i = 0; i < 8; ++i) {  // some of them are mirrored
    const Bounds drawn = Drawn(MakeSystem(flame));
    // The quad is 2 wide and 2 * 3 = 6 high, from -0.42 to 5.58, with the particle near its foot.
    EXPECT_NEAR(drawn.min.y, -0.42f, 0.01f);
    EXPECT_NEAR(drawn.max.y, 5.58f, 0.01f);
    EXPECT_NEAR(drawn.min.x, -1, 0.01f);
  }
}

TEST_F(EffectsTest, PuffsStayAlongTheWayOfAParticleThatFliesForHalfItsLife) {
  ParticleSystem& system = MakeSystem({.burst = 1, .life = {2, 2}, .speed = {10, 10}, .trail = 10});
  for (const float height : {4.89f, 8.63f, 8.63f}) {  // closer at first, when it is fastest
    // The 1 added below is the size of a puff. The last two heights agree because the flight is
    // over by 1.1 s, while the puffs stay.
    Advance(0.55);
    EXPECT_NEAR(Drawn(system).Size().y, height + 1, 0.01f);
  }
}

TEST_F(EffectsTest, AFireBurnsWithoutAllocatingAndDiesDownWhenStopped) {
  ParticleSystem& fire = *CloneTemplate("particles/Scene/fire_tall")->FindBelow<ParticleSystem>();
  // Lets the buffers grow to their full size before the counter is made.
  Advance(10);
  const AllocationCounter allocations;
  Advance(2);
  EXPECT_EQ(allocations.Count(), 0);
  fire.Stop();
  EXPECT_GT(fire.ParticleCount(), 0);
  Advance(3);
  EXPECT_FALSE(fire.IsPlaying());
}

TEST_F(EffectsTest, ATrailIsAsLongAsItsTimeAndCatchesUp) {
  TrailRenderer& trail = *CloneTemplate("Effects/Tracer")->Find<TrailRenderer>();
  trail.time = 0.26f;
  for (int frame = 0; frame < 60; ++frame) {
    // Half a unit per frame at 60 frames a second is 30 units a second, so 0.26 s of trail
    // measures 7.8.
    trail.Object().Move(Vec3::Right * 0.5f);
    Frames();
  }
  EXPECT_NEAR(Drawn(trail).Size().x, 30 * 0.26f, 0.02f);
  EXPECT_NEAR(Drawn(trail).max.x, 30, 0.02f);
  Advance(0.3);
  EXPECT_TRUE(Drawn(trail).IsEmpty());
}

TEST_F(EffectsTest, HolesLieOnTheirSurfaceGoWithItAndTheOldestGivesWay) {
  DecalRenderer& holes = *CloneTemplate("Effects/BulletHoles")->Find<DecalRenderer>();
  SceneObject& car = Objects().Create("Car");
  holes.Paint({1, 0, 0}, Vec3::Right, 0.1f, &car);
  // The car stood at the origin, so the hole moves from (1, 0, 0) to (1, 0, 7).
  car.SetPosition({0, 0, 7});
  EXPECT_LT(Distance(Drawn(holes).Center(), {1, 0, 7}), 0.01f);
  EXPECT_NEAR(Drawn(holes).Size().x, 0, 0.001f);
  Destroy(car);
  EXPECT_EQ(holes.MarkCount(), 0);

  holes.capacity = 2;
  // With room for two, the third mark pushes out the one at 10; 20 and 30 leave a middle of 25.
  for (float x : {10.0f, 20.0f, 30.0f}) holes.Paint({x, 0, 0}, Vec3::Up, 0.1f);
  EXPECT_NEAR(Drawn(holes).Center().x, 25, 0.1f);
}

}  // namespace
