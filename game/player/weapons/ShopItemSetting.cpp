#include "game/player/weapons/ShopItemSetting.h"

void ShopItemSetting::Reset() {
  Object().SetLocalPose(Vec3::Zero, Quat());
  Object().SetLocalScale(Vec3::One);
  for (const Ref<SceneObject>& mount : {ammoPoint, bodyPoint, clipPoint, muzzlePoint, scopePoint}) {
    if (SceneObject* const attachment = mount ? mount->Child(0) : nullptr) Destroy(*attachment);
  }
}
