#pragma once

#include "engine/scene/Component.h"

// Complains, once, when its object has nothing to be drawn with.
class BraskRenderQueue : public Component {
 public:
  bool autoPlay = true;

  void OnStart() override;

  DESCRIBE(BraskRenderQueue, (Component), autoPlay)
};
