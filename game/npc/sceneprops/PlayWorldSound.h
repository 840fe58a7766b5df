#pragma once

#include "game/combat/MissionCtrl.h"
#include "game/core/AudioManager.h"

// From its place while the player aims. Under a camera that films the scene it is heard from close by.
inline void PlayWorldSound(GameSound sound, Vec3 place) {
  if (MissionCtrl::IsSniping()) {
    AudioManager::Instance().PlaySound3D(sound, place);
  } else {
    AudioManager::Instance().PlaySound(sound);
  }
}
