/*
 * Passes the events of animation clips on to sound, the gun's effects and the ejected case.
 */
#include "game/player/weapons/WeaponAnimatorEvent.h"

#include "engine/scene/Clone.h"
#include "game/core/AudioManager.h"
#include "game/player/weapons/GunEffect.h"
#include "game/player/weapons/WeaponController.h"

void WeaponAnimatorEvent::Init(WeaponController& owner) { gun = &owner; }

void WeaponAnimatorEvent::PlayAudio(int index) { AudioManager::Instance().PlayGunReloadAudio(index); }

void WeaponAnimatorEvent::PlayReloadEffect() {
  // Until Init has set the gun, or when it has no gunEffect, the event does nothing.
  if (gun && gun->gunEffect) gun->gunEffect->PlayReloadEffects();
}

void WeaponAnimatorEvent::eject() {
  if (emptyCase && ejectPoint) Clone(*emptyCase, nullptr, ejectPoint->Position(), ejectPoint->Rotation());
}
