/*
 * Measures how much of the picture each weapon takes up when it is held at the hip. Silhouette
 * does all its work in the constructor: it projects every mesh below the weapon through the given
 * camera, fills the triangles into a grid of pixels, and keeps the highest y and the nearest
 * distance to the middle along the way. The test takes each weapon of the table at its highest
 * level and holds these figures against fixed limits.
 */
#include "engine/render/Camera.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/RenderWorld.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/WeaponEntity.h"
#include "tests/player/GunFixture.h"

namespace {

// The pixels that a weapon and its arms cover.
class Silhouette {
 public:
  Silhouette(const SceneObject& weapon, const Camera& eye)
      : eye(eye), size(eye.ScreenCenter() * 2), covered(static_cast<size_t>(size.x * size.y)) {
    for (const MeshRenderer* part : weapon.FindAllBelow<MeshRenderer>()) {
      Cover(*part->mesh, [&](size_t vertex) { return part->Object().ToWorld(part->mesh->positions[vertex]); });
    }
    for (const SkinnedMeshRenderer* arms : weapon.FindAllBelow<SkinnedMeshRenderer>()) {
      // Skinned vertices follow the bones and not the object's own transform, so their places must
      // be worked out one by one.
      Cover(*arms->mesh, [&](size_t vertex) { return Skinned(*arms, vertex); });
      hasArms = true;
    }
  }

  // Each pixel is only a flag, so triangles that overlap are counted once.
  float Share() const { return static_cast<float>(std::ranges::count(covered, true)) / (size.x * size.y); }

  bool hasArms = false;
  float top = 0;
  // Stays infinite if nothing is covered, which would pass the test's lower limit; the check of
  // the share catches that case.
  float fromCross = std::numeric_limits<float>::infinity();

 private:
  static Vec3 Skinned(const SkinnedMeshRenderer& arms, size_t vertex) {
    const Mesh& mesh = *arms.mesh;
    const auto& [bones, weights] = mesh.skin[vertex];
    Vec3 place;
    for (size_t i = 0; i < bones.size(); ++i) {
      // The bind pose takes the vertex into the bone's own space, and the bone then carries it to
      // where it is now. The results are mixed by weight: places at x 1 and 2 with weights 0.75
      // and 0.25 give 1.25.
      const Vec3 onBone = mesh.bindPoses[bones[i]].TransformPoint(mesh.positions[vertex]);
      place += arms.bones[bones[i]]->ToWorld(onBone) * weights[i];
    }
    return place;
  }

  void Cover(const Mesh& mesh, const std::function<Vec3(size_t)>& placeOf) {
    std::vector<Vec3> seen;
    for (size_t i = 0; i < mesh.positions.size(); ++i) seen.push_back(eye.WorldToScreenPoint(placeOf(i)));
    for (size_t i = 0; i < mesh.indices.size(); i += 3) {
      const Vec3 a = seen[mesh.indices[i]], b = seen[mesh.indices[i + 1]], c = seen[mesh.indices[i + 2]];
      // A triangle with a corner level with or behind the camera is left out whole, since such a
      // corner has no usable place on the screen.
      if (std::min({a.z, b.z, c.z}) > 0) Cover({a.x, a.y}, {b.x, b.y}, {c.x, c.y});
    }
  }

  void Cover(Vec2 a, Vec2 b, Vec2 c) {
    const Vec2 from = Max(Min(a, Min(b, c)), {0, 0});
    // The box around the triangle is cut to the screen and its upper end is excluded, which keeps
    // the index below in range. At 960 by 720 the last pixel is 719 * 960 + 959 = 691199 of
    // 691200.
    const Vec2 to = Min(Max(a, Max(b, c)), size);
    for (float y = std::ceil(from.y); y < to.y; ++y) {
      for (float x = std::ceil(from.x); x < to.x; ++x) {
        const auto isLeft = [&](Vec2 p, Vec2 q) { return (q.x - p.x) * (y - p.y) > (q.y - p.y) * (x - p.x); };
        // A pixel is inside if it lies on the same side of all three edges, so triangles of either
        // winding are filled.
        if (isLeft(a, b) != isLeft(b, c) || isLeft(b, c) != isLeft(c, a)) continue;
        covered[static_cast<size_t>(y * size.x + x)] = true;
        top = std::max(top, y);
        fromCross = std::min(fromCross, Distance(Vec2{x, y}, size / 2));
      }
    }
  }

  // The order of these members counts: covered gets its length from size, and members are
  // initialised in the order of their declaration.
  const Camera& eye;
  Vec2 size;
  std::vector<bool> covered;
};

using HipViewTest = GunFixture;

// At 4:3, where a weapon's share is greatest, and with the largest scope and the longest muzzle.
TEST_F(HipViewTest, EveryWeaponIsInSightButLeavesTheViewFree) {
  Rendering().SetScreenSize(960, 720);
  for (const WeaponEntity& row : ConfigManager::Instance().lstWeaponEntity) {
    SCOPED_TRACE(row.name);
    ASSERT_TRUE(player.ChangeWeapon(WeaponManager::Instance().InitWeaponData(row.id, WeaponManager::MAX_LEVEL)));
    Advance(1);
    const Silhouette seen(mission.Gun().Object(), *player.weaponCamera);
    EXPECT_TRUE(seen.hasArms);
    // Of 691200 pixels the limits allow more than 34560 and at most 69120.
    EXPECT_GT(seen.Share(), 0.05f);
    EXPECT_LE(seen.Share(), 0.1f);
    EXPECT_LT(seen.top, 360);
    EXPECT_GE(seen.fromCross, 150);
  }
}

}  // namespace
