/*
 * Checks that an object with a LastTouch stays hidden until Begin, then comes to rest on the chest
 * of a body that Tableau has arranged. The test runs once for each value of perches, because the
 * two kinds arrive differently but end in the same place.
 */
#include "game/player/cameras/LastTouch.h"

#include <gtest/gtest.h>

#include "engine/animation/Animator.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Clone.h"
#include "engine/scene/Template.h"
#include "engine/storage/ResourceCache.h"
#include "game/npc/Tableau.h"
#include "tests/support/PeopleStage.h"

namespace {

using enum HumanBone;

class LastTouchTest : public PeopleStage, public testing::TestWithParam<bool> {};

TEST_P(LastTouchTest, RestsOnTheDeadOnceItHasComeDownUnlessItPerches) {
  constexpr Vec3 kLens{0, 0.9f, 2.6f};
  const std::shared_ptr<Template> pigeon = Resources().Load<Template>("art/props/props/pigeon.glb");
  SceneObject& thing = Clone(pigeon->Root(), &mission->Object());
  thing.SetActive(true);
  auto& touch = thing.Add<LastTouch>();
  touch.perches = GetParam();
  const auto* const shape = thing.FindBelow<MeshRenderer>();

  NpcController& victim = Place();
  Advance(0.2);
  EXPECT_FALSE(shape->IsEnabled());
  victim.Succumb(HitType::Npc, Spine);
  Tableau::Arrange(victim, Tableau::Seen::Falling, kLens, Tableau::HeadAt::Left, 0);
  Advance(1);

  LastTouch::Begin(victim, kLens, /*isCut=*/true);
  Advance(0.7);
  const Vec3 chest = victim.animator->Bone(Chest)->Position();
  // The one check in which the kinds differ: after 0.7 a thing that doesn't perch is still more
  // than 30 cm above the chest, while one that perches is already lower.
  EXPECT_EQ(thing.Position().y > chest.y + 0.3f, !touch.perches);
  Advance(2);
  EXPECT_TRUE(shape->IsEnabled());
  // At rest it lies within 1 cm of the chest seen from above, and between 0 and 25 cm over it.
  EXPECT_LT(Length(Flat(thing.Position() - chest)), 0.01f);
  EXPECT_GT(thing.Position().y, chest.y);
  EXPECT_LT(thing.Position().y, chest.y + 0.25f);
}

INSTANTIATE_TEST_SUITE_P(Perching, LastTouchTest, testing::Bool());

}  // namespace
