#include "game/modes/racing/zombies/RacingZombieCtrl.h"

#include "game/modes/racing/RacingCtrl.h"

void RacingZombieCtrl::Recycle() {
  if (RacingCtrl::Instance) RacingCtrl::Instance->RemoveZombie(*this);
  Destroy(Object());
}
