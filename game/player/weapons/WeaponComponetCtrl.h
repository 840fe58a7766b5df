#pragma once

#include "engine/scene/Component.h"

// Plays the tween with which an attachment arrives on a display stand. Only the arsenal's own windows show it as it is
// authored: anywhere else the attachment goes to its mount point.
class WeaponComponetCtrl : public Component {
 public:
  void OnStart() override;

  DESCRIBE(WeaponComponetCtrl, (Component))
};
