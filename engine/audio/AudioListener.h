#pragma once

#include "engine/scene/Component.h"

// The ears: spatial sources are heard as from its object. Of several, the one enabled last counts; without any, all
// sounds come from straight ahead.
class AudioListener : public Component {
 public:
  void OnEnable() override;
  void OnDisable() override;
};
