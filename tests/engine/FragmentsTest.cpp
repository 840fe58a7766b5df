/*
 * Breaks a cube and a ball into pieces and checks their geometry: that the outer surface is
 * neither lost nor doubled, that pieces put back by their middle lie where they were, and that
 * glass shards are flat. Fixed seeds make the two breakages repeatable.
 */
#include <gmock/gmock.h>

#include "engine/effects/Fragments.h"

namespace {

// Of what faces outwards: the rest is as dark as its inside.
float PaintedArea(const Mesh& mesh) {
  float area = 0;
  for (std::size_t i = 0; i + 2 < mesh.indices.size(); i += 3) {
    const std::uint32_t* const corner = &mesh.indices[i];
    // Inner faces are painted black by the test, so the first corner's colour tells them from the
    // outside.
    if (!mesh.colors.empty() && mesh.colors[corner[0]].x < 0.5f) continue;
    const Vec3 origin = mesh.positions[corner[0]];
    area += Length(Cross(mesh.positions[corner[1]] - origin, mesh.positions[corner[2]] - origin)) / 2;
  }
  return area;
}

TEST(Fragments, KeepAllOfTheSurfaceAndStayWhereItWas) {
  const std::shared_ptr<Mesh> whole = Mesh::Load("Cube");
  RandomGenerator chance(7);
  const std::vector<Fragment> fragments =
      BreakUp(*whole, {.pieces = 6, .thickness = 0.02f, .inside = {0, 0, 0, 1}}, chance);
  ASSERT_THAT(fragments, testing::SizeIs(6));
  float area = 0;
  for (const auto& [mesh, middle] : fragments) {
    area += PaintedArea(*mesh);
    EXPECT_LT(Length(mesh->LocalBounds().Center()), 0.05f);
    for (const Vec3 corner : mesh->positions) {
      // Each mesh is centred on itself; adding its middle puts it back into the cube, which
      // reaches 0.5 from the origin.
      const Vec3 place = Abs(corner + middle);
      EXPECT_LE(std::max({place.x, place.y, place.z}), 0.501f);
    }
  }
  EXPECT_NEAR(area, PaintedArea(*whole), 0.01f);
}

TEST(Fragments, OfGlassAreFlatWithFewStraightEdges) {
  const std::shared_ptr<Mesh> ball = Mesh::Load("Sphere");
  RandomGenerator chance(7);
  const std::vector<Fragment> shards = BreakUp(*ball, {.pieces = 20, .splinters = true}, chance);
  ASSERT_THAT(shards, testing::SizeIs(testing::Ge(15)));
  for (const auto& [mesh, middle] : shards) {
    ASSERT_THAT(mesh->positions, testing::SizeIs(testing::AllOf(testing::Ge(4), testing::Le(6))));
    // Four to six points with one triangle fewer than points fit a fan about an inner point, with
    // three to five outer edges.
    EXPECT_EQ(mesh->indices.size(), 3 * (mesh->positions.size() - 1));
    for (const Vec3 corner : mesh->positions) {
      EXPECT_NEAR(Dot(corner - mesh->positions[0], mesh->normals[0]), 0, 1e-4f);
    }
  }
}

TEST(Fragments, OfNothingAreNone) {
  RandomGenerator chance;
  EXPECT_THAT(BreakUp(Mesh(), {}, chance), testing::IsEmpty());
}

}  // namespace
