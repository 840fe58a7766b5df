#pragma once

#include "engine/scene/Component.h"

// Keeps the ears where the player looks from: at the kill camera while that shows, else at the player.
class AudioListenerController : public Component {
 public:
  float interval = 3;  // seconds between two moves

  void OnLateFrame() override;

 private:
  float timer = 0;

  DESCRIBE(AudioListenerController, (Component), interval)
};
