/*
 * Ignores further requests until the callback given to DoShake clears the flag.
 */
#include "game/player/cameras/CameraUI.h"

void CameraUI::DoShake_GunUpgrade() {
  if (shake_GunUpgrade.shaking) return;
  shake_GunUpgrade.shaking = true;
  DoShake(shake_GunUpgrade, [this] { shake_GunUpgrade.shaking = false; });
}
