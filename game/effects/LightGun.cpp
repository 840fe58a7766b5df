/*
 * Limits both of the gun's lights to the weapon layer. The highlight is switched by the picture
 * quality once, on creation.
 */
#include "game/effects/LightGun.h"

#include "engine/scene/SceneObject.h"
#include "game/core/GameManager.h"
#include "game/core/Layers.h"

void LightGun::OnCreate() {
  TakeSceneParams(LightMgr::LightType::Weapon);
  OwnLight().cullingMask = LayerMask::Of({Layer_Weapon});
  if (!lightPoint) return;
  lightPoint->cullingMask = OwnLight().cullingMask;
  lightPoint->Object().SetActive(GameManager::Instance().PictureQuality() > PictureQualityType::Low);
}
