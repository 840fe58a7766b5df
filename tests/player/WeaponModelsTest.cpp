/*
 * Builds weapon models from the game's resources and checks what hangs on them, how their parts
 * glow and what the round counter shows. Parts are chosen by the levels in WeaponManager or by a
 * level passed in, and UpdateComponent swaps the objects at the mount points. The glow test has to
 * let time pass, because the effect fades over frames.
 */
#include <gmock/gmock.h>

#include "engine/effects/ParticleSystem.h"
#include "engine/scene/Clone.h"
#include "engine/scene/World.h"
#include "engine/storage/ResourceCache.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/player/weapons/GunEffect.h"
#include "game/player/weapons/GunMuzzle.h"
#include "game/player/weapons/GunScope.h"
#include "game/player/weapons/ShopItemSetting.h"
#include "game/progression/weapons/WeaponManager.h"
#include "tests/support/GameTest.h"

namespace {

using testing::Each;
using testing::ElementsAre;
using testing::Gt;
using testing::IsEmpty;
using testing::ResultOf;
using testing::Test;
using enum ComponentCategory;

class WeaponModelsTest : public Test, public GameTest {
 protected:
  static WeaponManager& Weapons() { return WeaponManager::Instance(); }

  static ShopItemSetting& Display(const std::string& id) {
    // Each call makes a fresh clone. The layer is set before the parts are hung, so whatever
    // UpdateComponent adds later has to take over the model's layer by itself.
    SceneObject& model = Clone(*WeaponManager::GetShopWeapon(id));
    GameObjectUtil::SetLayer(model, Layer_Weapon);
    Weapons().UpdateComponent(model);
    return *model.Find<ShopItemSetting>();
  }

  static std::vector<std::string> Hanging(const ::Ref<SceneObject>& mountPoint) {
    std::vector<std::string> names;
    for (const SceneObject& child : mountPoint->Children()) names.push_back(child.name);
    return names;
  }
};

TEST_F(WeaponModelsTest, EveryWeaponHasItsDisplayItsFittingsAndItsSound) {
  for (const auto& [id, weapon] : Weapons().weaponDataPool) {
    SCOPED_TRACE(id);
    const ShopItemSetting& setting = Display(id);
    EXPECT_EQ(setting.id, id);
    EXPECT_TRUE(WeaponManager::GetShootClip(id));
    // Other weapon types are held only to the display and the sound; the fittings below are
    // expected of sniper rifles.
    if (weapon->WeaponTypeGet() != WeaponType::Sniper) continue;
    for (int level = 0; level <= WeaponManager::MAX_LEVEL; ++level) {
      WeaponManager::UpdateComponent(setting.Object(), level);
      // Exactly one child may hang here, so a scope of the previous level that was not removed
      // fails the test.
      EXPECT_THAT(Hanging(setting.scopePoint), ElementsAre("scope_" + std::to_string(level)));
      EXPECT_TRUE(setting.muzzlePoint->FindBelow<GunMuzzle>()->fireEffectPoint);
    }
  }
}

TEST_F(WeaponModelsTest, AnUpgradeReplacesItsPartAndAMufflerKeepsTheMuzzlesPlace) {
  const ShopItemSetting& setting = Display("101");
  const auto upgrade = [&](ComponentCategory part) {
    Weapons().GetWeaponData("101")->Upgrade(part);
    Weapons().UpdateComponent(setting, part);
  };

  upgrade(muzzle);
  EXPECT_THAT(Hanging(setting.muzzlePoint), ElementsAre("muzzle_1"));
  EXPECT_EQ(setting.muzzlePoint->FindBelow<Renderer>()->Object().layer, Layer_Weapon);
  upgrade(muffler);
  // The muzzle's level still rises, but the muffler holds the mount point, so no muzzle_2 may
  // appear.
  upgrade(muzzle);
  EXPECT_THAT(Hanging(setting.muzzlePoint), ElementsAre("muffler_1"));

  EXPECT_THAT(Hanging(setting.ammoPoint), ElementsAre("ammo_0"));
  upgrade(body);
  // Raising the body takes the separate magazine off its mount point.
  EXPECT_THAT(Hanging(setting.ammoPoint), IsEmpty());
}

TEST_F(WeaponModelsTest, TwoPartsThatGlowTogetherBothGoDarkAndCanGlowAgain) {
  const SceneObject& model = Display("101").Object();
  const std::vector<GunPart*> parts = {model.FindBelow<GunScope>(), model.FindBelow<GunBody>()};
  const auto glow = [](GunPart* part) { return part->m_Renderer->OwnMaterial().GetFloat("_AddValue"); };

  // The second round shows that a finished effect leaves the parts ready to start again.
  for (int round = 0; round < 2; ++round) {
    for (GunPart* part : parts) part->PlayHighlightEffect();
    Advance(0.2);
    EXPECT_THAT(parts, Each(ResultOf(glow, Gt(0.1f))));
    Advance(1);
    EXPECT_THAT(parts, Each(ResultOf(glow, 0)));
  }

  parts.front()->PlayHighlightEffect();
  // The part goes while its glow is running. No expectation follows: the point is that time can
  // run past the end of the effect without reaching for the destroyed object.
  Destroy(parts.front()->Object());
  Advance(1.2);
}

TEST_F(WeaponModelsTest, TheRoundCounterTurnsFromGreenToRed) {
  SceneObject& gun = Objects().Create("Gun");
  GunEffect& effect = gun.Add<GunEffect>();
  const auto counter = [&](const char* colour) { return &gun.AddChild(colour).Add<ParticleSystem>(); };
  // Total and left share one particle system per colour, so the texture compared below is the one
  // that remains on it after both have been updated.
  effect.bulletTotalGreen = effect.bulletCountLeftGreen = counter("green");
  effect.bulletTotalYellow = effect.bulletCountLeftYellow = counter("yellow");
  effect.bulletTotalRed = effect.bulletCountLeftRed = counter("red");

  // Out of ten rounds, 3 is still red, 4 already yellow and 7 green. The last case jumps from
  // green straight to red, so the counter may not rely on passing through yellow.
  const std::pair<int, std::string> cases[] = {{3, "red"}, {4, "yellow"}, {7, "green"}, {0, "red"}};
  for (const auto& [left, colour] : cases) {
    effect.UpdateBulletCount(10, left);
    for (const SceneObject& child : gun.Children()) EXPECT_EQ(child.IsActive(), child.name == colour) << left;
    EXPECT_EQ(gun.Child(colour)->Find<Renderer>()->OwnMaterial().GetTexture("_MainTex"),
              Resources().Load<Texture>("Textures/Tex_num_0" + std::to_string(left)));
  }
}

}  // namespace
