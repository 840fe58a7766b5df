/*
 * Exercises the parts of rendering that work on plain data, with no window open: projection,
 * materials, merging of skinned pieces, thinner levels of a mesh, splitting and culling of large
 * meshes, and the placing of the shadow map. Tests that need scene objects start an engine of
 * their own first; the others work on meshes and values directly. Expected numbers are mostly
 * worked out by hand or taken from the unchanged mesh.
 */
#include <gmock/gmock.h>

#include "engine/render/Camera.h"
#include "engine/render/MeshLevels.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Neighbourhoods.h"
#include "engine/render/RenderWorld.h"
#include "engine/render/ShadowFocus.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/render/TriangleClusters.h"
#include "engine/scene/Clone.h"
#include "engine/scene/World.h"
#include "tests/support/TestEngine.h"

namespace {

TEST(Camera, ProjectsWithoutADisplayAndWhateverItsScale) {
  TestEngine test;
  Rendering().SetScreenSize(801, 400);
  Camera& camera = Objects().Create("Camera").Add<Camera>();
  camera.fieldOfView = 90;
  camera.Object().SetPose({10, 0, 0}, Quat::Euler(0, 90, 0));
  // A matrix with this scale has no inverse, so the view has to come from position and rotation
  // alone.
  camera.Object().SetLocalScale(Vec3::Zero);

  const Vec3 upperRight{20, 5, -10};
  EXPECT_LT(Distance(camera.WorldToScreenPoint(upperRight), {600.5f, 300, 10}), 0.01f);
  // A point behind the camera gets a negative depth and is mirrored: 5 up at depth -10 gives 200 -
  // 100. Callers tell it from a visible one by the sign of z.
  EXPECT_LT(Distance(camera.WorldToScreenPoint({0, 5, 0}), {400.5f, 100, -10}), 0.01f);
  // The centre is in whole pixels, so half of 801 is 400 here, although the projection above uses
  // 400.5.
  EXPECT_EQ(camera.ScreenCenter(), (Vec2{400, 200}));
  const Ray ray = camera.ScreenPointToRay({600.5f, 300});
  // The way back: going along the ray as far as the point is from its origin must arrive at the
  // point again.
  EXPECT_LT(Distance(ray.PointAt(Distance(ray.origin, upperRight)), upperRight), 0.001f);
  EXPECT_FALSE(camera.Render());
}

TEST(Material, KeepsItsValuesUnderAnotherShaderAndARenderersOwnAreCopies) {
  TestEngine test;
  MeshRenderer& original = Objects().Create("Thing").Add<MeshRenderer>();
  original.SetMaterial(Material::ForSurface("palette"));
  Material& own = original.OwnMaterial();
  own.SetFloat("_Value", 2);
  // The copy is made once and then handed out again, so values set through an earlier reference
  // stay in use.
  EXPECT_EQ(&own, &original.OwnMaterial());
  EXPECT_EQ(Material::ForSurface("palette")->GetFloat("_Value"), 1);

  // The clone must have a material of its own too. If it shared this one, the 3 set here would
  // show up instead of the 2 expected at the end.
  Clone(original.Object()).Find<MeshRenderer>()->OwnMaterial().SetFloat("_Value", 3);
  EXPECT_FALSE(own.HasProperty("_Threshold"));
  own.SetShader("Dissolve");
  EXPECT_TRUE(own.HasProperty("_Threshold"));
  EXPECT_EQ(own.GetFloat("_Value"), 2);
}

TEST(SkinnedMeshRenderer, MergesPiecesByTheNamesOfTheirBones) {
  TestEngine test;
  // Makes a quad that hangs with full weight on its single bone, index 0. All the pieces use that
  // index for different bones, so a merge that didn't renumber them would mix them up.
  const auto piece = [](const std::string& bone) {
    SkinnedMeshRenderer& renderer = Objects().Create("Piece").Add<SkinnedMeshRenderer>();
    renderer.mesh = Mesh::Load("Quad");
    renderer.mesh->skin.assign(renderer.mesh->positions.size(), {{0, 0, 0, 0}, {1, 0, 0, 0}});
    renderer.mesh->bindPoses.resize(1);
    renderer.bones = {&renderer.Object().AddChild(bone)};
    renderer.SetMaterial(std::make_shared<Material>());
    return &renderer;
  };
  SceneObject& skeleton = Objects().Create("Skeleton");
  SceneObject& head = skeleton.AddChild("hips").AddChild("head");
  SkinnedMeshRenderer& suit = skeleton.Add<SkinnedMeshRenderer>();

  const SkinnedMeshRenderer* fitting[] = {piece("hips"), piece("hips"), piece("head")};
  ASSERT_TRUE(suit.Merge(fitting, skeleton));
  // Both pieces on the hips share one bone after the merge, so three pieces need two bones.
  EXPECT_EQ(suit.bones.size(), 2u);
  EXPECT_EQ(suit.sharedMaterials[2], fitting[2]->sharedMaterials[0]);
  // Submeshes and materials keep the order of the pieces, so the third submesh is the one on the
  // head. Its first index leads to a vertex of that piece.
  const std::uint32_t vertexOfHat = suit.mesh->indices[suit.mesh->subMeshes[2].firstIndex];
  EXPECT_EQ(suit.bones[suit.mesh->skin[vertexOfHat].bones[0]], &head);

  // The skeleton has no bone called tail, and such a piece hangs on the skeleton's root instead of
  // making the merge fail. The second merge also replaces the result of the first, so the front
  // vertex is the tail's.
  const SkinnedMeshRenderer* foreign[] = {piece("tail"), piece("head")};
  ASSERT_TRUE(suit.Merge(foreign, skeleton));
  EXPECT_EQ(suit.bones[suit.mesh->skin.front().bones[0]], &skeleton);
  EXPECT_EQ(suit.bones[suit.mesh->skin.back().bones[0]], &head);
}

TEST(MeshLevels, ThinsOnlyAsFarAsTheToleranceAllows) {
  const std::shared_ptr<Mesh> ball = Mesh::Load("Sphere");
  // The tolerance decides the level: a tiny one must give back the full index count, a coarse one
  // less than half of it.
  const MeshLevels levels(*ball);
  EXPECT_EQ(levels.Choose(0, 0.0005f, MeshLevels::Keep::Look).indexCount, std::ssize(ball->indices));
  EXPECT_LT(levels.Choose(0, 0.2f, MeshLevels::Keep::Look).indexCount, std::ssize(ball->indices) / 2);
}

TEST(MeshLevels, AreTheSameFromBytesUnlessThoseAreOfAnotherMesh) {
  const std::shared_ptr<Mesh> ball = Mesh::Load("Sphere");
  MeshLevels made(*ball);
  const auto bytes = std::make_shared<std::string>(made.ToBytes(*ball));
  // Takes the indices of all levels out of the object. The ranges remain, so the levels can still
  // be chosen from below.
  const std::size_t corners = made.TakeIndices().size();
  const auto thinnest = [](const MeshLevels& levels) { return levels.Choose(0, 0.2f, MeshLevels::Keep::Look); };

  const std::shared_ptr<Mesh> cube = Mesh::Load("Cube");
  // Half of the bytes must not be used as they are: the levels have to come out as if made from
  // the mesh afresh.
  const std::string damaged = bytes->substr(0, bytes->size() / 2);
  for (const auto& [mesh, thinned] : {std::pair(ball, bytes), {ball, std::make_shared<std::string>(damaged)}}) {
    mesh->thinned = thinned;
    MeshLevels read(*mesh);
    EXPECT_EQ(thinnest(read).firstIndex, thinnest(made).firstIndex);
    EXPECT_EQ(thinnest(read).indexCount, thinnest(made).indexCount);
    EXPECT_EQ(read.TakeIndices().size(), corners);
  }
  cube->thinned = bytes;
  // The ball's bytes don't fit the cube and are passed over, which leaves the cube with nothing
  // but its own indices.
  EXPECT_EQ(MeshLevels(*cube).TakeIndices(), cube->indices);
}

TEST(Neighbourhoods, PartWhatLiesFarApartAndLeaveEachThingWhole) {
  TestEngine test;
  SceneObject& lamps = Objects().Create("Lamps");
  MeshRenderer& first = lamps.Add<MeshRenderer>();
  first.mesh = std::make_shared<Mesh>();
  for (const float x : {0.0f, 1.5f, 200.0f}) {  // the first lies across a border of squares
    Mesh ball = *Mesh::Load("Sphere");
    for (Vec3& position : ball.positions) position.x += x;
    first.mesh->Append(ball);
  }
  first.mesh->Finish();
  first.castShadows = false;
  // The balls at 0 and 1.5 may share a part or not; the one at 200 can't join them, as each part
  // must stay narrower than 30.
  SplitIntoNeighbourhoods(first, 30);

  const std::vector<MeshRenderer*> parts = lamps.FindAll<MeshRenderer>();
  const int ball = Mesh::Load("Sphere")->TriangleCount();
  int triangles = 0;
  for (const MeshRenderer* const part : parts) {
    // A remainder would mean that a ball was cut in two. Together with the sum after the loop,
    // this shows that none was lost or doubled.
    EXPECT_EQ(part->mesh->TriangleCount() % ball, 0);
    EXPECT_LT(part->mesh->LocalBounds().Size().x, 30);
    EXPECT_FALSE(part->castShadows);
    triangles += part->mesh->TriangleCount();
  }
  EXPECT_EQ(triangles, 3 * ball);
}

TEST(TriangleClusters, KeepAllThatIsSeenAndDropMostOfTheRest) {
  Mesh town;
  for (int house = 0; house < 3600; ++house) {
    Mesh cube = *Mesh::Load("Cube");
    // Sixty columns by sixty rows, 3 apart. The row comes from a whole-number division, so house
    // 61 stands in column 1 and row 1, at -87 both ways.
    for (Vec3& position : cube.positions) position += Vec3{house % 60 * 3.0f - 90, 0, house / 60 * 3.0f - 90};
    town.Append(cube);
  }
  const TriangleClusters clusters(town, {0, static_cast<int>(town.indices.size())});
  const ViewPoint view{.position = {0, 4, 0}, .halfHeight = 0.5f};
  std::vector<SubMesh> ranges;
  clusters.Select(Frustum(view), view.position, ranges);

  std::vector<bool> selected(town.indices.size());
  // The ranges are marked index by index, so overlapping ones wouldn't be counted twice.
  for (const SubMesh range : ranges) std::fill_n(selected.begin() + range.firstIndex, range.indexCount, true);
  EXPECT_LT(std::ranges::count(selected, true), std::ssize(town.indices) / 4);
  for (std::size_t index = 0; index < town.indices.size(); ++index) {
    const Vec3 corner = town.positions[town.indices[index]];
    const bool inView = Bounds{{0, 0, 1}, {1, 1, 1000}}.Contains(view.ToViewport(corner));
    // Only corners in view whose normal turns towards the eye have to be there. Whatever else a
    // cluster brings along is allowed, within the quarter above.
    if (inView && Dot(town.normals[town.indices[index]], view.position - corner) > 0) {
      ASSERT_TRUE(selected[index]) << ToText(corner);
    }
  }
  // The ray falls on the cube at x 3 and z 6, whose top is at 0.5, so it travels 9.5 from height
  // 10.
  EXPECT_NEAR(clusters.Trace(town, {{3.1f, 10, 6.2f}, -Vec3::Up}, 100), 9.5f, 0.001f);
}

TEST(ShadowFocus, StandsStillUnderASwayingViewAndMovesByWholeTexels) {
  const ShadowFocus focus = ShadowFocus().Following({{5, 0, 100}, 20});
  // Small changes of place and radius give back the very same focus, while a much smaller view in
  // the next line does draw it in.
  EXPECT_EQ(focus.Following({{6, 0.5f, 101}, 20.5f}), focus);
  EXPECT_LT(focus.Following({{5, 0, 100}, 6}).radius, 10);

  const ShadowFocus moved = focus.Following({{17.3f, 2, 91.7f}, 20});
  ASSERT_NE(moved, focus);
  // Where the world's origin falls on a shadow map of 1024 texels, counted in texels. If it shifts
  // by a fraction between two focuses, the edges of still shadows crawl as the view moves.
  const auto placeOfOrigin = [](ShadowFocus of) { return of.SunView({0.6f, 0.8f, 0}, 1024).ToViewport({}) * 1024; };
  const Vec3 shift = placeOfOrigin(moved) - placeOfOrigin(focus);
  EXPECT_NEAR(shift.x, std::round(shift.x), 0.01f);
  EXPECT_NEAR(shift.y, std::round(shift.y), 0.01f);
}

}  // namespace
