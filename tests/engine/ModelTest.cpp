/*
 * Loads models through templates and directly from bytes, and checks what survives: skin,
 * triangles, shared meshes and colliders. The first tests compare cloned objects, the next goes
 * through the whole list of models, and the last feeds damaged bytes to the parser and expects a
 * null result with one logged error.
 */
#include "engine/animation/Animator.h"
#include "engine/model/ModelFile.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/scene/Template.h"
#include "tests/support/TestEngine.h"

namespace {

class ModelTest : public testing::Test, public TestEngine {};

TEST_F(ModelTest, APersonIsTurnedOverWithSkinAndTrianglesIntact) {
  SceneObject& person = *CloneTemplate("Prefabs/NpcModel/abel");
  EXPECT_EQ(person.name, "abel");
  EXPECT_GT(person.Find<Animator>()->Bone(HumanBone::RightHand)->Position().x, 0.3f);

  const SkinnedMeshRenderer& body = *person.FindBelow<SkinnedMeshRenderer>();
  const Mesh& mesh = *body.mesh;
  ASSERT_EQ(body.bones.size(), mesh.bindPoses.size());
  // A bind pose takes a point from the mesh to the bone, and the resting bone takes it back to the
  // world. The two must cancel out, so any point will do.
  const Vec3 point{0.3f, 1.2f, 0.1f};
  for (size_t bone = 0; bone < body.bones.size(); ++bone) {
    ASSERT_TRUE(body.bones[bone]->IsBelow(person));
    EXPECT_LT(Distance(body.bones[bone]->ToWorld(mesh.bindPoses[bone].TransformPoint(point)), point), 0.001f);
  }

  int facingOut = 0;
  for (size_t i = 0; i < mesh.indices.size(); i += 3) {
    const auto corner = [&](int which) { return mesh.positions[mesh.indices[i + which]]; };
    // Compares the side given by the order of the corners with the stored normal; a mirrored model
    // whose triangles were not reversed would disagree nearly everywhere.
    facingOut += Dot(Cross(corner(1) - corner(0), corner(2) - corner(0)), mesh.normals[mesh.indices[i]]) > 0;
  }
  EXPECT_GT(facingOut, mesh.TriangleCount() * 0.95);
}

TEST_F(ModelTest, ATemplateBuildsOnAModelsNodes) {
  // The node element reaches into the model by name, so the template can switch on a collider that
  // is off in the plain prop.
  Files().Put("templates/Hydrant.xml", R"(<object template="Prefabs/Props/Model/Model_111">
      <node name="whole_col"><BoxCollider enabled="true"/></node></object>)");
  const SceneObject& hydrant = *CloneTemplate("Hydrant");
  const SceneObject& plain = *CloneTemplate("Prefabs/PropModel/hydrant");
  EXPECT_FALSE(hydrant.Child("broken")->IsActive());
  EXPECT_EQ(hydrant.Child("whole")->Find<MeshRenderer>()->mesh, plain.Child("whole")->Find<MeshRenderer>()->mesh);

  EXPECT_FALSE(hydrant.Child("whole_col")->Find<Renderer>());
  EXPECT_TRUE(hydrant.FindBelow<BoxCollider>()->IsEnabled());
  // The template gives no size, so this height comes from the model.
  EXPECT_NEAR(hydrant.FindBelow<BoxCollider>()->size.y, 0.82f, 0.01f);
  EXPECT_FALSE(plain.FindBelow<BoxCollider>()->IsEnabled());

  const SceneObject& pad = *CloneTemplate("art/weapons/pad.glb#gun");
  EXPECT_TRUE(pad.Child("screen"));
  EXPECT_FALSE(pad.Descendant("sleeves"));
}

TEST_F(ModelTest, EveryListedModelThatIsThereLoads) {
  // Models whose file isn't there are skipped, so the minimum at the end keeps the test from
  // passing on an empty list.
  int loaded = 0;
  for (const std::string& path : Resources().PathsOfKind("model")) {
    const std::vector<ResourceFile>& files = Resources().Locate(path, "model");
    // By its file: under the listed path may stand a template with the game's components.
    if (!files.empty() && Files().Exists(files.front().path)) loaded += LoadTemplate(files.front().path) != nullptr;
  }
  EXPECT_GT(loaded, 400);
}

TEST_F(ModelTest, BrokenFilesAreRefused) {
  const std::string sound = *Files().Read("art/props/props/hydrant.glb");
  const auto changed = [&](std::string_view from, std::string_view to) {
    std::string bytes = sound;
    // Overwrites as many bytes as the new text has, which keeps the file's length and offsets. If
    // the old text isn't found, replace() throws, so an unchanged file can't slip through.
    return bytes.replace(bytes.find(from), to.size(), to);
  };
  for (const std::string& bytes :
       {std::string(), sound.substr(0, sound.size() / 2), changed("\"mesh\":0", "\"mesh\":9"), changed("VEC3", "MAT4"),
        changed("\"POSITION\"", "\"ELSEWHERE")}) {
    EXPECT_EQ(ModelFile::Parse(bytes, "broken.glb"), nullptr);
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("broken.glb")));
  }
}

}  // namespace
