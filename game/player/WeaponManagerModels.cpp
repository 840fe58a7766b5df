/*
 * Loads the models and sounds of weapons and dresses the models with the parts that the player has
 * bought. The overloads of `UpdateComponent` differ in what they dress: a gun in play, a display
 * model, a single mount point, or a preview at a given level that ignores the saved state. Display
 * models carry a `ShopItemSetting` with their id and mount points, and without one they are left
 * as they are. `PlayUpgradeHighlight` makes materials glow over several frames.
 */
#include "engine/audio/AudioClip.h"
#include "engine/base/Clock.h"
#include "engine/base/Text.h"
#include "engine/render/Material.h"
#include "engine/scene/Template.h"
#include "game/data/BundledTemplate.h"
#include "game/data/rows/WeaponEntity.h"
#include "game/player/weapons/Attachments.h"
#include "game/player/weapons/ShopItemSetting.h"
#include "game/player/weapons/WeaponController.h"
#include "game/progression/weapons/WeaponManager.h"

namespace {

const ShopItemSetting* GivenOrOwn(const ShopItemSetting* setting, const SceneObject& model) {
  // A setting passed in wins over the model's own. The result may still be null, so callers check
  // it.
  return setting ? setting : model.Find<ShopItemSetting>();
}

void FitToDisplay(const ShopItemSetting& setting, const UpgradeData& data) {
  using enum ComponentCategory;
  Attachments::Mount(setting.ammoPoint, data, ammo);
  Attachments::Mount(setting.clipPoint, data, clip);
  Attachments::Mount(setting.muzzlePoint, data, muzzle);
  // After the muzzle, because both use one mount point and the muffler must have the last word
  // there.
  Attachments::Mount(setting.muzzlePoint, data, muffler);
  Attachments::Mount(setting.scopePoint, data, scope);
}

// The mount point that changes when that part has been upgraded.
Ref<SceneObject> MountPointOf(const ShopItemSetting& setting, ComponentCategory category) {
  using enum ComponentCategory;
  switch (category) {
    case muffler:
    case muzzle: return setting.muzzlePoint;
    // Body and grip borrow the points of ammo and clip.
    case body: return setting.ammoPoint;
    case grip:
    case clip: return setting.clipPoint;
    case scope: return setting.scopePoint;
    default: return {};
  }
}

}  // namespace

SceneObject* WeaponManager::GetWeaponPrefab(const std::string& id, WeaponDisplayPos pos) {
  const WeaponEntity* const row = GetWeaponEntity(id);
  // Null for an id without a row. What comes back otherwise is a template, to be cloned and not
  // changed.
  if (!row) return nullptr;
  return LoadBundledTemplate(Format("Bundles/Weapons/{0}/", pos), Format("{0}_{1}", row->name, pos));
}

std::string WeaponManager::GetShopWeaponName(const std::string& id) { return GetWeaponName(id) + "_Shop"; }

SceneObject* WeaponManager::GetBullet_CameraKill() { return LoadTemplate("Prefabs/Bullet/bullet"); }

std::shared_ptr<AudioClip> WeaponManager::GetShootClip(const std::string& id) {
  const WeaponEntity* const row = GetWeaponEntity(id);
  // Silence is a valid answer: callers must expect null for an unknown id or a row without a
  // sound.
  if (!row || row->shootClip.empty()) return nullptr;
  return Resources().Load<AudioClip>("Audios/Gun/" + row->shootClip);
}

void WeaponManager::UpdateWeaponWithItem(SceneObject& model, const ShopItemSetting* setting) {
  setting = GivenOrOwn(setting, model);
  if (!setting) return;
  // Local values, so the result depends on the parent; attach the model before or after, but don't
  // expect a world pose.
  model.SetLocalPose(setting->originInfo.pos, Quat::Euler(setting->originInfo.rot));
  model.SetLocalScale(setting->originInfo.scale);
}

void WeaponManager::UpdateComponent(WeaponController& gun, const UpgradeData* data) {
  if (!data) return;
  // In play a gun shows its scope, muzzle and muffler; other parts change the stats without being
  // mounted here.
  Attachments::Mount(gun.scopePoint, *data, ComponentCategory::scope, GunScope::EquipPos::GAME);
  Attachments::Mount(gun.muzzlePoint, *data, ComponentCategory::muzzle);
  Attachments::Mount(gun.muzzlePoint, *data, ComponentCategory::muffler);
}

void WeaponManager::UpdateComponent(WeaponController& gun) const {
  if (gun.weaponEntity) UpdateComponent(gun, GetUpgradeData(gun.weaponEntity->id).get());
}

void WeaponManager::UpdateComponent(SceneObject& model, const ShopItemSetting* setting) const {
  setting = GivenOrOwn(setting, model);
  if (!setting) return;
  // Looks the record up by the setting's id, so a setting passed in also decides whose upgrades
  // are shown.
  if (const auto data = GetUpgradeData(setting->id)) FitToDisplay(*setting, *data);
}

void WeaponManager::UpdateComponent(const ShopItemSetting& setting, ComponentCategory category) const {
  const auto data = GetUpgradeData(setting.id);
  if (!data) return;
  // A muffler sits in the muzzle's place, and stays there when the muzzle is upgraded.
  const bool isCovered = category == ComponentCategory::muzzle && data->hasMuffler();
  // With a muffler fitted, an upgraded muzzle mounts the muffler again at the same point, so the
  // new muzzle doesn't replace it.
  Attachments::Mount(MountPointOf(setting, category), *data, isCovered ? ComponentCategory::muffler : category);
}

void WeaponManager::UpdateComponent(SceneObject& model, int level, const ShopItemSetting* setting) {
  setting = GivenOrOwn(setting, model);
  if (!setting) return;
  UpgradeData data = UpgradeData::AtLevel(setting->id, level);
  // The muffler has a single level, so a preview at level 3 shows it at 1, and one at level 0
  // leaves it off. The record is local and never saved.
  data.mufflerLevel = level > 0 ? 1 : 0;
  FitToDisplay(*setting, data);
}

void WeaponManager::PlayUpgradeHighlight(std::vector<std::shared_ptr<Material>> materials, std::function<void()> done) {
  // With no materials nothing starts, and `done` isn't called either.
  if (!materials.empty()) StartRoutine(Highlight(std::move(materials), std::move(done)));
}

Routine WeaponManager::Highlight(std::vector<std::shared_ptr<Material>> materials, std::function<void()> done) {
  // Capturing by reference works across the waits because the parameters are taken by value and
  // live in the routine's own frame.
  const auto glow = [&](float progress) {
    const float strength = highlightCurve.Evaluate(progress);
    for (const auto& material : materials) {
      // Materials whose shader lacks these properties are passed over. The rim colour fades with
      // the curve, while `_AddColor` is set to the full colour throughout.
      if (material->HasProperty("_AddColor")) {
        material->SetColor("_FresnerColor", Lerp(Color{0, 0, 0, 0}, highlightColor, strength));
        material->SetColor("_AddColor", highlightColor);
      }
      if (material->HasProperty("_AddValue")) material->SetFloat("_AddValue", strength * highlightValue);
    }
  };

  // `highlightSpeed` is in runs per second and must be above 0 for the loop to end: at 2 the glow
  // takes half a second.
  for (float progress = 0; progress < 1; progress += Time().Delta() * highlightSpeed) {
    glow(progress);
    co_await Wait::NextFrame();
  }
  glow(1);  // or a long last frame would leave them aglow
  if (done) done();
}
