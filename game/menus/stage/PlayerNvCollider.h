#pragma once

#include "engine/scene/Component.h"

class PlayerNv;

// Marks a collider by which a lead on the stage is tapped.
class PlayerNvCollider : public Component {
 public:
  enum class ColliderType {
    B_IDLE,  // chooses him while he waits
    F_IDLE,  // makes him pose while he stands in front
  };

  Ref<PlayerNv> playerNV;
  ColliderType colliderType = ColliderType::B_IDLE;
  bool guidPlayer = false;  // the one whom a new player is told to choose
};
