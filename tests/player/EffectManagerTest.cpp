/*
 * Plays effects and emoji bubbles through the shared EffectManager and checks how long they live,
 * who owns them, which of them are used again and on which layer they are drawn. Reuse is told by
 * identity: the tests compare the controllers that successive plays return. PlayDust keeps effect,
 * place and scale the same, so only live time and parent differ between calls.
 */
#include "game/effects/EffectManager.h"

#include <gmock/gmock.h>

#include "engine/base/Clock.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/scene/World.h"
#include "game/core/Layers.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/EffectEntity.h"
#include "game/data/rows/EmojiEntity.h"
#include "game/effects/EmojiMgr.h"
#include "tests/support/GameTest.h"

namespace {

using testing::ElementsAre;
using testing::Test;

class EffectManagerTest : public Test, public GameTest {
 protected:
  EffectManagerTest() { Load("empty"); }

  static EffectManager& Effects() { return EffectManager::Instance(); }
  // A liveTime of 0 makes an effect that goes on until it is hidden.
  static ::Ref<EffectController> PlayDust(float liveTime, SceneObject* parent = nullptr) {
    return Effects().PlayEffect("103", parent, {1, 2, 3}, Vec3::Zero, 1, liveTime);
  }
};

TEST_F(EffectManagerTest, AnEffectEndsInGameTimeAndServesTheNextPlay) {
  const auto first = PlayDust(0.5f);
  const auto endless = PlayDust(0);
  EXPECT_NE(first, endless);
  EXPECT_EQ(first->Object().FindBelow<ParticleSystem>()->Object().layer, Layer_Particle);

  // At half pace, 0.5 seconds of game time take one real second. After 0.9 seconds 0.45 have
  // passed and the effect still shows; after 1.1 it is 0.55 and it is gone.
  SetPace(0.5f);
  Advance(0.9);
  EXPECT_TRUE(first->Object().IsActive());
  Advance(0.2);
  EXPECT_FALSE(first->Object().IsActive());
  EXPECT_TRUE(endless->Object().IsActive());

  // The ended effect comes back, not the endless one that is still in use, and it must emit
  // particles afresh.
  EXPECT_EQ(PlayDust(0.5f), first);
  Frames(3);
  EXPECT_GT(first->Object().FindBelow<ParticleSystem>()->ParticleCount(), 0);
}

TEST_F(EffectManagerTest, AParentOwnsTheEffectThatWasMadeForItAndMayTakeALentOneAlong) {
  SceneObject& car = Objects().Create("Car");
  car.SetPosition({10, 0, 0});
  const auto owned = PlayDust(0, &car);
  // The position given is an offset from the parent: 10 + 1, 0 + 2, 0 + 3.
  EXPECT_EQ(owned->Object().Position(), (Vec3{11, 2, 3}));
  owned->Hide();

  const auto pooled = PlayDust(0);
  // The owned effect is hidden and idle, yet a play without a parent must not take it away from
  // the car.
  EXPECT_NE(pooled, owned);
  pooled->Hide();
  // The other way round is allowed: an idle effect of the pool serves the car.
  EXPECT_EQ(PlayDust(0, &car), pooled);
  pooled->Hide();
  // Both effects have been played under the car when it goes. The next play must not trip over one
  // that was destroyed with it.
  Destroy(car);
  Frames();
  EXPECT_TRUE(PlayDust(0));
}

TEST_F(EffectManagerTest, EveryEffectAndEveryEmojiOfTheTablesPlays) {
  for (const EffectEntity& row : ConfigManager::Instance().lstEffectEntity) {
    EXPECT_TRUE(Effects().PlayEffect(row.id, nullptr, Vec3::Zero, Vec3::Zero, 1, 1)) << row.id;
  }
  for (const EmojiEntity& row : ConfigManager::Instance().lstEmojiEntity) {
    const int id = std::stoi(row.id);
    const EffectController* const bubble = Effects().PlayEmojiEffect(id, nullptr, Vec3::Zero, Vec3::Zero, 1, true);
    ASSERT_TRUE(bubble) << id;
    const SceneObject& picture = *bubble->Object().Child("guadian/duihuakuang");
    EXPECT_THAT(picture.Find<Renderer>()->sharedMaterials, ElementsAre(EmojiMgr::Instance().GetMaterial(id)));
    EXPECT_EQ(picture.layer, Layer_Special);
  }
  // An unknown effect id gives nothing, whereas an unknown emoji id below still gives a bubble and
  // reports an error.
  EXPECT_FALSE(Effects().PlayEffect("no such", nullptr, Vec3::Zero, Vec3::Zero, 1, 1));

  EXPECT_TRUE(Effects().CreateEmojiEffect(999, nullptr, Vec3::Zero, Vec3::Zero, 1, false));
  Frames(2);
  EXPECT_THAT(TakeErrors(), ElementsAre("Emoji id null:999"));
}

TEST_F(EffectManagerTest, AFilmShowsNoBubbleAlsoNoneThatComesUpMeanwhile) {
  const int id = std::stoi(ConfigManager::Instance().lstEmojiEntity.begin()->id);
  const auto speak = [id] { return Effects().PlayEmojiEffect(id, nullptr, Vec3::Zero, Vec3::Zero, 1, false); };
  const EffectController* const before = speak();
  const int usual = before->Object().layer;
  Effects().ShowBubbles(false);
  const EffectController* const meanwhile = speak();
  // Bubbles are not switched off but moved to another layer, and one that is made while they are
  // hidden must start there. Its usual layer is therefore known only from the bubble made before.
  for (const EffectController* const bubble : {before, meanwhile}) EXPECT_EQ(bubble->Object().layer, Layer_UI);
  Effects().ShowBubbles(true);
  for (const EffectController* const bubble : {before, meanwhile}) EXPECT_EQ(bubble->Object().layer, usual);
}

}  // namespace
