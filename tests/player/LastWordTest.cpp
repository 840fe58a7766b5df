/*
 * Checks how LastWord brings a bystander or a sign into the last picture of a dead victim. The
 * fixture lays out the body and keeps the guest far away; Film then asks LastWord::Give to fill
 * the view from a fixed lens. The tests add signs, walls or a second person before calling Film,
 * and read the outcome from positions, visibility and mission events.
 */
#include "game/player/cameras/LastWord.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

#include "engine/animation/Animator.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Clone.h"
#include "engine/scene/Template.h"
#include "engine/storage/ResourceCache.h"
#include "game/core/Layers.h"
#include "game/npc/Tableau.h"
#include "game/player/cameras/Keepsake.h"
#include "tests/support/PeopleStage.h"

namespace {

using enum HumanBone;

class LastWordTest : public PeopleStage, public testing::Test {
 public:
  static constexpr Vec3 kLens{0, 0.9f, 2.6f};
  static constexpr Vec3 kFarAway{30, 0, 30};

  LastWordTest() : dead(Place()), guest(Place(kFarAway, "Npc/Bystander")) {
    // Animation 635 is played first and 621 follows. A test relies on 635 still running right
    // after Film and on 621 having taken over 4 seconds later.
    FromText("635:2 621", guest.Object().Add<LastWord>().animElement);
    Advance(0.2);
    dead.Succumb(HitType::Npc, Spine);
    Tableau::Arrange(dead, Tableau::Seen::Falling, kLens, Tableau::HeadAt::Left, 0);
    Advance(1);
  }

  bool Film() {
    const Vec3 chest = dead.animator->Bone(Chest)->Position();
    // The lens looks at a point 30 cm above the chest. The result tells whether a guest was given
    // a place.
    return LastWord::Give(dead, {kLens, Quat::LookRotation(chest + Vec3::Up * 0.3f - kLens), 0.5f, 1.78f});
  }

  NpcController& dead;
  NpcController& guest;
};

TEST_F(LastWordTest, StandsBehindTheDeadAndDoesHisPartWhateverHeSeesThere) {
  ASSERT_TRUE(Film());
  const Vec3 place = guest.Object().Position();
  const Vec3 hips = dead.animator->Bone(Hips)->Position();
  EXPECT_NEAR(place.y, 0, 0.01f);
  // The lens is on the side of positive z, so a place more than a metre beyond the hips in z is
  // behind the body as the viewer sees it.
  EXPECT_LT(place.z, hips.z - 1);
  EXPECT_LT(Distance(place, hips), 8);
  EXPECT_GT(Dot(guest.Object().Forward(), Normalize(Flat(kLens - place))), 0.9f);
  // Compares the whole list, so the event has to be raised exactly once.
  EXPECT_EQ(Heard(MissionEventType::触发事件, guest), std::vector<std::string>{"lastWord"});
  EXPECT_EQ(guest.curAnimId, "635");  // he is in the midst of it
  Advance(4);                         // he has looked for a corpse meanwhile
  EXPECT_EQ(guest.curAnimId, "621");
  EXPECT_LT(Distance(guest.Object().Position(), place), 0.1f);
}

TEST_F(LastWordTest, ASignComesToStandBesideHimWithItsFrontToTheLens) {
  SceneObject& sign = mission->Object().AddChild("Sign");
  // Starts switched off, so that being active after Film shows that Give has switched it on.
  sign.SetActive(false);
  sign.Add<LastWord>();
  Clone(Resources().Load<Template>("art/props/props/plate_quiet.glb")->Root(), &sign);
  ASSERT_TRUE(Film());
  EXPECT_TRUE(sign.IsActive());
  const Vec3 toLens = kLens - sign.Position();
  EXPECT_GT(Dot(sign.Forward(), Normalize(Flat(toLens))), 0.99f);
  const Vec3 toGuest = kLens - guest.Object().Position();
  constexpr float kHalfSign = 0.75f;
  // x / z is how far to the side something appears from the lens. The two have to differ by more
  // than half the sign's width at its distance, or it would cover the guest: for a sign 5 m away
  // that is 0.75 / 5 = 0.15.
  EXPECT_GT(std::abs(toLens.x / toLens.z - toGuest.x / toGuest.z), kHalfSign / toLens.z);
}

TEST_F(LastWordTest, WhoFindsNoRoomStaysWhereHeIs) {
  SceneObject& wall = mission->Object().AddChild("Wall");
  wall.layer = Layer_Scene;
  BoxCollider& box = wall.Add<BoxCollider>();
  // Fills the ground behind the body from z -1 to -11 and 20 m to either side, so no place is left
  // there.
  box.center = {0, 2, -6};
  box.size = {40, 4, 10};
  EXPECT_FALSE(Film());
  EXPECT_LT(Distance(guest.Object().Position(), kFarAway), 0.5f);
  EXPECT_TRUE(Heard(MissionEventType::触发事件, guest).empty());
}

TEST_F(LastWordTest, NobodyStandsHalfHiddenBehindAnother) {
  for (const float side : {-1.0f, 1.0f}) {
    SceneObject& wall = mission->Object().AddChild("Wall");
    wall.layer = Layer_Scene;
    BoxCollider& box = wall.Add<BoxCollider>();
    // Each block's inner face is 60 cm from the middle. Only a passage 1.2 m wide is left behind
    // the body, so two people can stand there only one behind the other.
    box.center = {side * 5.6f, 2, -6};
    box.size = {10, 4, 10};
  }
  const auto isSeen = [](const NpcController& person) {
    return std::ranges::any_of(person.Object().FindAllBelow<Renderer>(), &Renderer::IsEnabled);
  };
  NpcController& behind = Place({0, 0, -9}, "Npc/Bystander");
  behind.Object().Add<LastWord>();
  Advance(0.2);
  // Makes sure that the second person was visible before, so that being hidden afterwards is the
  // work of Film.
  ASSERT_TRUE(isSeen(behind));
  ASSERT_TRUE(Film());
  EXPECT_TRUE(isSeen(guest));
  EXPECT_FALSE(isSeen(behind));
}

}  // namespace
