/*
 * Cuts skirts and coats out of the meshes of real people, then plays clips on them and measures
 * where the cloth hangs. The pattern tests look at the cut alone. The cloth tests step the engine
 * frame by frame, hand the current bones to the cloth and skin the pattern's vertices on the CPU,
 * since the distances to legs and ground are taken from those places. A place is therefore only as
 * fresh as the last call of Follow.
 */
#include "engine/render/SkirtCloth.h"

#include <gtest/gtest.h>

#include "engine/animation/Animator.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/scene/Template.h"
#include "engine/storage/ResourceCache.h"
#include "tests/support/TestEngine.h"

namespace {

struct Wearer {
  const char* person;
  const char* clip;
  float highest;        // of the hem
  bool clings = false;  // as on one who falls

  // GoogleTest finds this by argument lookup and names the wearer and clip in its output, instead
  // of dumping the bytes of the struct.
  friend void PrintTo(const Wearer& wearer, std::ostream* out) { *out << wearer.person << " in " << wearer.clip; }
};

struct SkirtPatternTest : testing::Test, TestEngine {};

// A coat that can close before its wearer covers what he wears at his hips, and tails don't.
TEST_F(SkirtPatternTest, OnlyWhatClosesBeforeItsWearerIsACoat) {
  for (const auto& [person, isCoat] : {std::pair("old_man", true), {"corde", false}, {"quist", false}}) {
    SceneObject& wearer = *CloneTemplate(std::string("Prefabs/NpcModel/") + person);
    const SkinnedMeshRenderer& body = *wearer.FindBelow<SkinnedMeshRenderer>();
    const auto pattern = SkirtPattern::Cut(*body.mesh, body.bones);
    ASSERT_TRUE(pattern) << person;
    EXPECT_EQ(pattern->Opens(), isCoat) << person;
  }
}

// Eyes lie in the same strip of the picture of folds as trousers, which are pushed in.
TEST_F(SkirtPatternTest, AboveTheWaistNothingMoves) {
  SceneObject& wearer = *CloneTemplate("Prefabs/NpcModel/old_man");
  const SkinnedMeshRenderer& body = *wearer.FindBelow<SkinnedMeshRenderer>();
  const auto pattern = SkirtPattern::Cut(*body.mesh, body.bones);
  ASSERT_TRUE(pattern);
  for (std::size_t vertex = 0; vertex < body.mesh->positions.size(); ++vertex) {
    const Vec3 place = body.mesh->positions[vertex];
    if (place.y > 1.1f) {
      // The comparison is exact and by index, so the cut must keep the body's vertices in their
      // order and leave those above 1.1 in the rest pose untouched.
      ASSERT_EQ(pattern->mesh.positions[vertex], place);
    }
  }
}

class SkirtClothTest : public testing::TestWithParam<Wearer>, public TestEngine {
 protected:
  // The members depend on each other in this order: the body is found in the clone, and the
  // pattern is cut from the body. The engine is a base class, so it is up before the first of them
  // is made.
  SceneObject& person = *CloneTemplate(std::string("Prefabs/NpcModel/") + GetParam().person);
  const SkinnedMeshRenderer& body = *person.FindBelow<SkinnedMeshRenderer>();
  std::shared_ptr<const SkirtPattern> pattern = SkirtPattern::Cut(*body.mesh, body.bones);
  SkirtCloth& cloth = person.Add<SkirtCloth>();
  std::vector<Mat4> bones;

  // Gives the animator a controller made from the clip's own file, so a clip can be played by name
  // whatever controller the person came with.
  void Play(const std::string& clip) {
    Animator& animator = *person.Find<Animator>();
    const std::string file = Resources().Locate(clip, "clip").front().path;
    animator.controller = AnimatorController::ForClips(Resources().Load<ClipSet>(file));
    animator.Play(clip);
  }

  // The order matters: the cloth is given the body's bones alone, and its own are appended
  // afterwards. With 50 bones in the body, index 50 in the pattern's skin would mean the first
  // bone of the cloth.
  void Follow() {
    bones.clear();
    for (std::size_t bone = 0; bone < body.bones.size(); ++bone) {
      bones.push_back(body.bones[bone]->WorldMatrix() * body.mesh->bindPoses[bone]);
    }
    cloth.Follow(pattern, bones);
    bones.insert(bones.end(), cloth.Bones().begin(), cloth.Bones().end());
  }

  // Blends the vertex as moved by each of its bones, by weight. It needs a pattern and a preceding
  // Follow, as the skin's indices reach into the list filled there.
  Vec3 PlaceOf(std::size_t vertex) const {
    const auto& [names, weights] = pattern->mesh.skin[vertex];
    Vec3 place;
    for (std::size_t slot = 0; slot < names.size(); ++slot) {
      place += bones[names[slot]].TransformPoint(pattern->mesh.positions[vertex]) * weights[slot];
    }
    return place;
  }

  // How near the cloth comes to the bone between two joints.
  float Clearance(HumanBone from, HumanBone to) const {
    const Animator& animator = *person.Find<Animator>();
    const Vec3 start = animator.Bone(from)->Position();
    const Vec3 way = animator.Bone(to)->Position() - start;
    float least = kInfinity;
    for (const std::size_t vertex : Outside()) {
      const Vec3 place = PlaceOf(vertex);
      // The share of the way from the first joint at which the vertex is nearest, held to 0 to 1
      // so that cloth beyond a joint is measured to the joint itself and not to the bone's endless
      // line.
      const float along = Clamp01(Dot(place - start, way) / LengthSquared(way));
      least = std::min(least, Distance(place, start + way * along));
    }
    return least;
  }

  // What hangs on knots alone, without pockets and linings.
  std::vector<std::size_t> Outside() const {
    std::vector<std::size_t> found;
    for (std::size_t vertex = 0; vertex < pattern->mesh.positions.size(); ++vertex) {
      // Just the fraction of the coordinate counts, so 1.9 and 0.9 both give 0.9 and fall in the
      // strip, while 0.95 is already outside it.
      const float fold = Repeat(pattern->mesh.uvs[vertex].y, 1);
      if (fold > 0.88f && fold < 0.948f && pattern->mesh.positions[vertex].y < 0.8f) found.push_back(vertex);
    }
    return found;
  }
};

TEST_P(SkirtClothTest, NoLegComesThroughAndNothingSinksIntoTheGround) {
  // Must come first, as the measurements below read the pattern without asking whether there is
  // one.
  ASSERT_TRUE(pattern);
  Play(GetParam().clip);
  cloth.clings = GetParam().clings;
  for (int frame = 0; frame < 90; ++frame) {
    Frames();
    Follow();
    // The cloth is moved in all 90 frames, because its state builds up from one to the next, but
    // measured in ten of them: 0, 9 and so on to 81.
    if (frame % 9 != 0) continue;
    SCOPED_TRACE(frame);
    using enum HumanBone;
    EXPECT_GT(Clearance(LeftUpperLeg, LeftLowerLeg), 0.015f);
    EXPECT_GT(Clearance(RightUpperLeg, RightLowerLeg), 0.015f);
    EXPECT_GT(Clearance(LeftLowerLeg, LeftFoot), 0.02f);
    EXPECT_GT(Clearance(RightLowerLeg, RightFoot), 0.02f);
    float hem = kInfinity;
    for (const std::size_t vertex : Outside()) hem = std::min(hem, PlaceOf(vertex).y);
    EXPECT_GT(hem, -0.04f);  // Person.glsl lifts the rest
    // Keeps the cloth from being flung or dragged up. It also fails if no vertex was found
    // outside, when the hem stays infinite and the clearances above would pass.
    EXPECT_LT(hem, GetParam().highest);
  }
}

INSTANTIATE_TEST_SUITE_P(People, SkirtClothTest,
                         testing::Values(Wearer{"patient_man", "201", 0.45f}, Wearer{"old_man", "803", 0.6f},
                                         Wearer{"moss", "611", 0.3f}, Wearer{"old_woman", "611", 0.5f},
                                         Wearer{"fenn", "627", 0.05f}, Wearer{"doctor", "586", 0.6f, true},
                                         Wearer{"gold_dress", "502", 0.5f, true}));

}  // namespace
