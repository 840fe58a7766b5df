/*
 * Places a chair and a tilted shadow by a dead man's hips and checks that knocking over furniture
 * topples the one and leaves the other.
 */
#include "game/npc/Furniture.h"

#include <gtest/gtest.h>

#include "engine/render/MeshRenderer.h"
#include "engine/scene/Clone.h"
#include "engine/scene/Template.h"
#include "engine/storage/ResourceCache.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "tests/support/PeopleStage.h"

namespace {

class FurnitureTest : public PeopleStage, public testing::Test {
 public:
  SceneObject& Put(std::string_view model, int layer) {
    SceneObject& thing = Clone(Resources().Load<Template>(model)->Root(), &mission->Object());
    GameObjectUtil::SetLayer(thing, layer);
    // Returns the object that carries the mesh, which may lie below the clone's root, so poses set
    // or read by the test are those of the visible part.
    return thing.FindBelow<MeshRenderer>()->Object();
  }
};

TEST_F(FurnitureTest, AChairInTheWayOfTheDeadFallsOverButNotTheirShadowOnASlope) {
  const SceneObject& chair = Put("art/props/props/cafe_chair.glb", Layer_Scene);
  SceneObject& shadow = Put("Prefabs/NpcModel/NpcShadow", Layer_Dead);
  shadow.SetLocalScale({1.2f, 1, 1.2f});
  const Vec3 place{0, 0.22f, 0};  // its low end is on the ground
  shadow.SetPose(place, Quat::Euler(0, 0, 25));
  const Vec3 hips{0, 0.3f, 0};
  EXPECT_TRUE(KnockOverFurniture({&hips, 1}, {0, 1, 4}));
  EXPECT_LT(chair.Up().y, 0.5f);
  // Tilted by 25 degrees, the shadow starts with an up component of cos 25 = 0.91, so staying
  // above 0.8 means that it was not tipped further.
  EXPECT_GT(shadow.Up().y, 0.8f);
  EXPECT_LT(Distance(shadow.Position(), place), 0.01f);
}

}  // namespace
