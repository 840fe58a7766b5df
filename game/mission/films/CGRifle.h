#pragma once

#include "engine/scene/Component.h"

// Puts the gun that the player carries, with its attachments, into a cut-scene. It points forward, and whatever its
// length the mount of its scope is at this object's origin.
class CGRifle : public Component {
 public:
  void OnCreate() override;

  DESCRIBE(CGRifle, (Component))
};
