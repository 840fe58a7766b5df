#pragma once

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

// Plays the tween with which an attachment arrives on a display stand. Only the arsenal's own windows show it as it is
// authored: anywhere else the attachment goes to its mount point.
class WeaponComponetCtrl : public Component {
 public:
  Vec3 arrivesFrom;  // seen from its mount point

  void OnStart() override;
  // Before its start: it begins there. An attachment that is not lifted is in its place at once.
  void Lift();

  DESCRIBE(WeaponComponetCtrl, (Component), arrivesFrom)
};
